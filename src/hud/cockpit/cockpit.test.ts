import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import type { Airport } from "../../core/airfields/airport.js";
import { gameState } from "../../core/campaign/game-state.js";
import { PIXELS_PER_MILE } from "../../core/constants.js";
import { player, playerCentre } from "../../core/jet/player.js";
import { newMissile } from "../../core/sortie/new-shot.js";
import { tanker } from "../../core/sortie/tanker.js";
import { activeWaypoints } from "../../core/sortie/waypoint.js";
import type { Island } from "../../core/world/island.js";
import { newTarget } from "../../core/world/new-target.js";
import { projectiles, worldTargets } from "../../core/world/world-lists.js";
import type { WorldTarget } from "../../core/world/world-target.js";
import { theaterManager } from "../../theatre/index.js";
import { fitRoom } from "../room-picture.js";
import { cautions, damageState } from "./condition.js";
import type { Piece, Styled } from "./page.js";
import { writeCm } from "./pages/cm.js";
import { writeFuel } from "./pages/fuel.js";
import { sectorState } from "./pages/msn.js";
import { writeNav } from "./pages/nav.js";
import { writeLeftStrip } from "./pages/strips.js";
import { writeTnkr } from "./pages/tnkr.js";
import { TWD } from "./pages/twd.js";

const HEALTHY = {
  ...{ x: 0, y: 0, health: 100, isCrashing: false, fuel: 10_000, maxFuel: 10_000, bingoFuel: 0.15 },
  ...{ jokerFuel: 0.25, flares: 30, chaff: 30, selectedWaypointIndex: 0 },
};

beforeEach(() => {
  Object.assign(player, HEALTHY);
  projectiles.length = 0;
  activeWaypoints.length = 0;
  tanker.active = false;
});

/** What a piece says, gauges in percent. */
function wordsOf(piece: Piece): string {
  if (typeof piece === "string") return piece.replaceAll("\u00a0", " ");
  return "of" in piece ? piece.of.map(wordsOf).join("") : `[${Math.round(100 * piece.level)}]`;
}

test("damage and cautions: of each pair only the more urgent one", () => {
  const cases: [Partial<typeof player>, string, string][] = [
    [{}, "NO DAMAGE", ""],
    [{ isCrashing: true }, "ENGINE OUT", ""],
    [{ health: 25 }, "FIRE · RTB", "ENG FIRE,HYD PRESS"],
    [{ health: 50 }, "HEAVY DAMAGE", "HYD PRESS"],
    [{ health: 75, fuel: 2400 }, "LIGHT DAMAGE", "AIRFRAME DMG,FUEL LOW"],
    [{ fuel: 1000 }, "NO DAMAGE", "BINGO FUEL"],
    [{ flares: 0, chaff: 3 }, "NO DAMAGE", "CM LOW"],
    [{ flares: 0, chaff: 0 }, "NO DAMAGE", "CM EMPTY"],
  ];
  for (const [state, damage, said] of cases) {
    Object.assign(player, HEALTHY, state);
    assert.equal(damageState().text, damage);
    assert.equal(
      cautions()
        .map(({ text }) => text)
        .join(),
      said,
      damage,
    );
  }
});

test("a missile is called while it flies at the jet", () => {
  const flight = { x: 0, y: 0, vx: 0, vy: 0, turnRate: 0, lifespan: 60, damage: 0 };
  const missile = newMissile({ ...flight, name: "SAM-MISSLE", isEnemy: true, target: player });
  projectiles.push(missile);
  assert.deepEqual(cautions(), [{ text: "MISSILE", look: "red" }]);
  missile.lifespan = 0;
  assert.deepEqual(cautions(), []);
});

test("the waypoint page scrolls with the selection and says bearing and distance", () => {
  assert.deepEqual(writeNav().map(wordsOf), ["NO WAYPOINTS"]);
  const { y } = playerCentre();
  for (let i = 0; i < 10; i++)
    activeWaypoints.push({ name: `W${i}`, x: player.x + 1000 * i, y, dist: "", type: "airport" });
  const cases: [selected: number, first: string][] = [
    [0, "W0"],
    [4, "W3"],
    [9, "W6"],
  ];
  for (const [selected, first] of cases) {
    player.selectedWaypointIndex = selected;
    const rows = writeNav();
    assert.equal(rows.length, 4);
    assert.ok(wordsOf(rows[0]).startsWith(first));
    const looks = rows.map((row) => (row as Styled).look);
    assert.equal(rows.map(wordsOf)[looks.indexOf("row selected")].slice(0, 2), `W${selected}`);
  }
  assert.equal(wordsOf(writeNav()[3]), "W90909.0", "name, bearing, miles");
});

test("fuel, decoys and stores as figures", () => {
  assert.equal(
    wordsOf(writeFuel()[2]),
    `JOKER ${(2500).toLocaleString()} · BINGO ${(1500).toLocaleString()}`,
  );
  player.bingoFuel = Infinity;
  assert.match(wordsOf(writeFuel()[2]), /BINGO --$/, "no place to land");
  Object.assign(player, { flares: 10, chaff: 0 });
  assert.deepEqual(writeCm().map(wordsOf), ["FLR 10 [50]", "CHF  0 [0]", "1 FLR + 1 CHF / PROG"]);
  Object.assign(player, {
    weapons: ["25MM CANNON", "AIM-120D AMRAAM", "AIM-260 JATM", "AIM-9X Sidewinder", "Mk-82 Snakeye"],
    weaponQuantities: [180, 2, 2, 1, 6],
  });
  assert.equal(wordsOf(writeLeftStrip()[1]), "4 MRM1 SRM180GUN6 AS");
});

test("the receiver counts fighters at any distance, all else within ten miles", () => {
  const { x, y } = playerCentre();
  const cases: [type: WorldTarget["type"], miles: number, said: string][] = [
    ["fighter", 15, "1 CONTACT"],
    ["sam", 15, "CLEAN"],
    ["drone", 15, "CLEAN"],
    ["drone", 5, "1 CONTACT"],
  ];
  for (const [type, miles, said] of cases) {
    const at = { x: x + miles * PIXELS_PER_MILE, y };
    worldTargets.splice(0, Infinity, newTarget({ type, ...at, alive: true, detection: 1 } as WorldTarget));
    const words: string[] = [];
    const context = document.createElement("canvas").getContext("2d") as CanvasRenderingContext2D;
    context.fillText = (text) => words.push(text);
    TWD.paint?.({ context, w: 300, h: 300, type: 1, glow: 0 });
    assert.equal(words.at(-1), said, `${type}, ${miles} miles`);
  }
  worldTargets.length = 0;
});

test("the tanker's state and its hose", () => {
  assert.equal(wordsOf(writeTnkr()[0]), "MQ-25 NOT AIRBORNE");
  Object.assign(tanker, { active: true, mode: "pattern", lock: null, hoseOut: 1 });
  assert.deepEqual(
    [0, 2].map((i) => wordsOf(writeTnkr()[i])),
    ["MQ-25 ON STATION", "HOSE TRAILED"],
  );
  Object.assign(tanker, { mode: "rtb", lock: {} });
  assert.deepEqual(
    [0, 2].map((i) => wordsOf(writeTnkr()[i])),
    ["MQ-25 RTB", "CONTACT · FUEL FLOW"],
  );
  tanker.lock = null;
});

test("whose land lies below", () => {
  const sector = (name: string, ...open: boolean[]): Island =>
    ({ name, airports: open.map((landingEnabled) => ({ landingEnabled }) as Airport) }) as Island;
  theaterManager.islands = [sector("Open", true, true), sector("Half", true, false), sector("Bare")];
  gameState.sectorsSecured = ["Won"];
  const states = [null, "Won", "Open", "Half", "Bare"].map((name) => wordsOf(sectorState(name)));
  assert.deepEqual(states, ["FEET WET", "SECURED", "CLEARED", "HOSTILE", "HOSTILE"]);
  theaterManager.islands = [];
  gameState.sectorsSecured = [];
});

test("every window shows the screens of the picture whole", () => {
  const picture = { width: 2560, height: 1440 };
  const screens = [[430, 295] as const, [2130, 1430] as const];
  for (const [width, height] of [
    [1920, 1080],
    [1024, 768],
    [3440, 1440],
    [700, 1200],
  ]) {
    Object.assign(globalThis, { innerWidth: width, innerHeight: height });
    const { x, y, scale } = fitRoom(picture, screens);
    for (const [px, py] of screens) {
      const [left, top] = [x + px * scale, y + py * scale];
      assert.ok(left > 9.9 && left < width - 9.9 && top > 9.9 && top < height - 9.9, `${width} × ${height}`);
    }
  }
  Object.assign(globalThis, { innerWidth: 1920, innerHeight: 1080 });
  assert.equal(fitRoom(picture, screens).scale, 0.75, "it covers the window where it can");
});
