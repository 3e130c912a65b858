import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import { Container } from "pixi.js";
import { gameState } from "../../core/campaign/game-state.js";
import { bearingTo, DEGREE, headingDiff } from "../../core/geometry.js";
import { landingAim } from "../../core/jet/landing-aim.js";
import { player, playerCentre } from "../../core/jet/player.js";
import {
  carrier,
  carrierApproachHeading,
  carrierLocalToWorld,
  carrierPivotWorld,
} from "../../core/ship/carrier.js";
import { newMissile } from "../../core/sortie/new-shot.js";
import { activeWaypoints, type Waypoint } from "../../core/sortie/waypoint.js";
import { wingman } from "../../core/sortie/wingman.js";
import { passWarTime } from "../../core/time/clock.js";
import { newTarget } from "../../core/world/new-target.js";
import { offNose } from "../../core/world/target-heading.js";
import { projectiles, worldTargets } from "../../core/world/world-lists.js";
import type { WorldTarget } from "../../core/world/world-target.js";
import { StampBatch } from "../../effects/index.js";
import { setWingmanHudVisible } from "../../friendly/index.js";
import { AMBER, GREEN, RED } from "./hud-style.js";
import { mfd, mfdPageShown, mfdWaypointPress, mfdWeaponPress } from "./mfd/mfd.js";
import { addMfd } from "./mfd/mfd-display.js";
import { cut } from "./mfd/mfd-texts.js";
import { placeOnScope } from "./receiver/friends.js";
import { RING, SCOPE, scopeRange, toScopeHeld, toScopeRing, updateScope } from "./receiver/scope.js";
import { drawContacts, drawNotchGuides } from "./receiver/threats.js";
import { fuelColour, throttleShare } from "./throttle-gauge.js";

beforeEach(() => {
  passWarTime(10_000);
  activeWaypoints.length = 0;
  worldTargets.length = 0;
  Object.assign(player, { x: 0, y: 0, selectedWaypointIndex: 0, selectedWeaponIndex: 0 });
  mfdPageShown();
});

const waypoint = (name: string): Waypoint => ({ name, x: 0, y: 0, dist: "1.0", type: "airport" });
const selected = (): string => activeWaypoints[player.selectedWaypointIndex].name;

test("the throttle's and the fuel's places on their rings", () => {
  Object.assign(player, { airBrakeIntensity: 1, afterburnerIntensity: 0, bingoFuel: 0.2, jokerFuel: 0.3 });
  assert.equal(throttleShare(), 0);
  Object.assign(player, { airBrakeIntensity: 0 });
  assert.equal(throttleShare(), 5 / 6);
  player.afterburnerIntensity = 1;
  assert.ok(Math.abs(throttleShare() - 1) < 1e-9);
  assert.deepEqual([0.19, 0.2, 0.3].map(fuelColour), [RED, AMBER, GREEN]);
});

test("waypoint presses step through the order of the first press, though the list sorts itself anew", () => {
  activeWaypoints.push(waypoint("A"), waypoint("B"), waypoint("C"));
  mfdWaypointPress();
  assert.equal(selected(), "B");
  activeWaypoints.reverse();
  player.selectedWaypointIndex = 1;
  mfdWaypointPress();
  assert.equal(selected(), "C");
  activeWaypoints.push(waypoint("D"));
  mfdWaypointPress();
  assert.equal(selected(), "D", "one newly listed comes after the others");
  passWarTime(1501);
  assert.equal(mfdPageShown(), "home");
  assert.equal(mfd.order, null);
});

function wordsOn(layer: Container): string[] {
  return layer.children.flatMap((child) => {
    if (!child.visible) return [];
    return child.label ? [child.label] : wordsOn(child);
  });
}

test("the display shows each change of what it shows in the next frame", () => {
  const near = { ...waypoint("A"), dist: "9.9" };
  activeWaypoints.push(near);
  Object.assign(player, {
    weapons: ["X"],
    weaponShortNames: ["X"],
    weaponQuantities: [7],
    flares: 30,
    chaff: 30,
  });
  const layer = new Container();
  const display = addMfd(layer);
  display.update(null);
  const changes: [change: () => void, words: string][] = [
    [() => player.weaponQuantities[0]--, "6"],
    [() => player.flares--, "FLR 29"],
    [() => player.chaff--, "CHF 29"],
    [() => Object.assign(near, { dist: "9.8" }), "9.8 NM"],
    [() => activeWaypoints.pop(), "-- NM"],
  ];
  for (const [change, words] of changes) {
    change();
    display.update(null);
    assert.ok(wordsOn(layer).includes(words), words);
  }
});

test("the display names all that the wingman carries", () => {
  setWingmanHudVisible(true);
  Object.assign(wingman, { cannon: 225, weapons: { "AIM-9X": 2, "AGM-88": 4, "AIM-120": 2, "GBU-31": 2 } });
  const layer = new Container();
  addMfd(layer).update(null);
  const words = wordsOn(layer);
  for (const line of ["GUN 225  AIM-9X 2", "AGM-88 4  AIM-120 2", "GBU-31 2"])
    assert.ok(words.includes(line), line);
  setWingmanHudVisible(false);
});

function isAhead(place: Waypoint): boolean {
  const { x, y } = placeOnScope(place);
  return Math.hypot(x, y) > 5 && headingDiff(bearingTo({ x: 0, y: 0 }, { x, y }), player.heading) < 1;
}

test("runway and deck show straight ahead of the jet while the landing mark lies on them", () => {
  player.shadowOffsetMultiplier = 1;
  updateScope();
  for (const heading of [0, 90, 200]) {
    player.heading = heading;
    const runway = { ...waypoint("A"), ...landingAim(), dir: { x: 0, y: 1 } };
    assert.ok(isAhead(runway), `runway, on course ${heading}`);

    carrier.heading = heading;
    player.heading = carrierApproachHeading();
    const [mark, wires] = [landingAim(), carrierLocalToWorld(carrier.deckTouchdown)];
    carrier.x += mark.x - wires.x;
    carrier.y += mark.y - wires.y;
    const ship: Waypoint = { ...waypoint("CVN-78"), ...carrierPivotWorld(), type: "carrier" };
    assert.ok(isAhead(ship), `deck, on course ${heading}`);
  }
});

test("a long weapon list is scrolled to the selection, and a key past its end takes the last", () => {
  player.weapons = Array.from({ length: 12 }, (_, i) => `W${i}`);
  player.weaponShortNames = [...player.weapons];
  player.weaponQuantities = player.weapons.map(() => 2);
  const layer = new Container();
  const display = addMfd(layer);
  mfdWeaponPress(10);
  display.update(null);
  const words = wordsOn(layer);
  assert.ok(words.includes("W2") && words.includes("W10") && !words.includes("W1") && !words.includes("W11"));
  mfdWeaponPress(30);
  assert.equal(player.selectedWeaponIndex, 11);
});

test("names that are too long stay known, and a sector's two airfields told apart", () => {
  const names = [
    "BLACK VALLEY-AP1",
    "BLACK VALLEY-AP2",
    "PHANTOM HILLS-AP1",
    "CVN-78 CARRIER",
    "SURFACE GROUP",
    "KESTREL",
  ];
  const short = ["BLACK V1", "BLACK V2", "PHANTO H1", "CVN-78", "SURFACE.", "KESTREL"];
  assert.deepEqual(
    names.map((name) => cut(name, 90, 16)),
    short,
  );
});

test("what lies beyond the scope is held where its kind belongs", () => {
  const range = scopeRange();
  const far = { x: 50 * range, y: 0 };
  updateScope();
  assert.deepEqual([toScopeHeld(far).x, toScopeRing(far).x], [SCOPE, RING]);
  const target = (id: string, type: WorldTarget["type"], x: number, y: number, detection = 1): WorldTarget =>
    newTarget({ id, type, x, y, detection, health: 1, maxHealth: 1, alive: true, preDestroyed: false });
  worldTargets.push(
    target("a fighter far away", "fighter", far.x, 0),
    target("an unknown one", "fighter", 0, 0, 0),
    target("a tank in the corner", "ground", 0.98 * range, 0.98 * range),
    target("a tank too far north", "ground", 0, -1.3 * range),
    target("a waypoint's", "ground", 100, 100),
  );
  activeWaypoints.push({ ...waypoint("MISSION"), x: 100, y: 100 });
  const marks = new StampBatch(new Container(), "marks");
  assert.equal(drawContacts(marks, marks), 2);
});

test("a beginner who flies along the dashed line flies square to the radar", () => {
  gameState.difficulty = "ensign";
  const { x, y } = playerCentre();
  const radar = { x: x + 7000, y: y - 3000 };
  const missile = newMissile({
    name: "SAM-MISSLE",
    isEnemy: true,
    target: player,
    ...radar,
    vx: 0,
    vy: -20,
    turnRate: 0.04,
    lifespan: 600,
    damage: 40,
  });
  projectiles.splice(0, Infinity, Object.assign(missile, { siteX: radar.x, siteY: radar.y }));
  const guide = { rotation: 0 };
  drawNotchGuides({ next: () => guide } as unknown as StampBatch);
  projectiles.length = 0;
  // The line lies from left to right before it is turned.
  const heading = guide.rotation / DEGREE + 90;
  assert.ok(Math.abs(offNose({ x, y, heading }, radar) - 90) < 1);
});
