import assert from "node:assert/strict";
import { test } from "node:test";
import type { Container } from "pixi.js";
import { deckAim } from "../../core/jet/landing-aim.js";
import { player } from "../../core/jet/player.js";
import { isGameRunning } from "../../core/run-flags.js";
import { uiLayer } from "../../core/screen/layers.js";
import { carrierApproachHeading } from "../../core/ship/carrier.js";
import { activeWaypoints } from "../../core/sortie/waypoint.js";
import { fly, newSortie, takeOff } from "../../flight/test-pilot.fixture.js";
import { HUD } from "./hud.js";
import { placeOnScope } from "./receiver/friends.js";

const MINUTE = 3600;
/** Miles: the way out, the last straight behind the ship, and how near to its start is near enough. */
const WAY_OUT = 60;
const FINAL = 8;
const GATE = 0.7;
/** On that line the pilot steers for a point this far ahead. */
const LOOK_AHEAD = 1.5;
/** The landing mark shows how far it is from the deck's centre line once it lies this near to the ship, world units. */
const IN_SIGHT = 1200;

const MILES = /^([\d.]+) NM$/m;

/** Words are labelled with what they say, and have their letters below them. */
function readings(layer: Container): string[] {
  const shown = layer.children.filter(({ visible, children }) => visible && children.length > 0);
  return shown.flatMap((child) => [child.label, ...readings(child)]);
}

/** The number that the HUD shows where the words fit. */
function read(words: RegExp): number {
  const match = words.exec(readings(uiLayer).join("\n"));
  return Number(match?.[1] ?? assert.fail(`no ${words} on the HUD`));
}

const turnTo = (course: number): number => ((course - read(/^HDG\n(\d{3})$/m) + 540) % 360) - 180;

/** Banks towards a course by the stick. */
function steer(course: number): void {
  player.turnState.lastInputSource = "gamepad";
  player.targetBank = Math.max(-60, Math.min(60, -3 * turnTo(course)));
}

/** The ship as the receiver's mark and the waypoint's miles show it, miles east and south of the jet. */
function shipFromJet(): { x: number; y: number } {
  const mark = placeOnScope(activeWaypoints[player.selectedWaypointIndex]);
  const away = read(MILES);
  const bearing = Math.atan2(mark.y, mark.x);
  return { x: away * Math.cos(bearing), y: away * Math.sin(bearing) };
}

const courseTo = (x: number, y: number): number => ((Math.atan2(x, -y) * 180) / Math.PI + 360) % 360;

test("a pilot who reads nothing but the HUD flies 60 miles out over open sea, finds the ship and traps", () => {
  newSortie();
  const hud = new HUD();
  /** Looks at the instruments six times a second, until `each` has seen enough. */
  const flyOn = (minutes: number, each: () => boolean): void => {
    for (let looks = minutes * 360; looks > 0; looks--) {
      hud.update(60, null);
      if (each()) return;
      fly(10);
    }
  };
  takeOff();
  flyOn(5, () => {
    steer(235);
    return read(MILES) >= WAY_OUT;
  });
  assert.equal(read(MILES), WAY_OUT);

  // The mark's arrow shows where landing jets come from: first to the start of that line, then along it.
  const landing = carrierApproachHeading();
  const course = (landing * Math.PI) / 180;
  let isOnFinal = false;
  flyOn(10, () => {
    const ship = shipFromJet();
    const behind = isOnFinal ? Math.max(0, Math.hypot(ship.x, ship.y) - LOOK_AHEAD) : FINAL;
    const x = ship.x - Math.sin(course) * behind;
    const y = ship.y + Math.cos(course) * behind;
    isOnFinal ||= Math.hypot(x, y) < GATE;
    Object.assign(player, { isAirBraking: isOnFinal, airBrakeIntensity: Number(isOnFinal) });
    const { along, cross } = deckAim();
    const isInSight = isOnFinal && Math.hypot(along, cross) < IN_SIGHT;
    steer(isInSight ? landing - cross / 10 : courseTo(x, y));
    return player.isLanding;
  });
  assert.ok(player.isLanding, "the deck takes the jet");
  fly(MINUTE, () => !isGameRunning);
  assert.equal(player.isCrashing, false);
  assert.equal(isGameRunning, false, "the sortie ends on the deck");
});
