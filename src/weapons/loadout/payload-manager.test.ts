import assert from "node:assert/strict";
import { readFileSync } from "node:fs";
import { beforeEach, test } from "node:test";
import { WEAPONS } from "../../core/arsenal/arsenal.js";
import { gameState, newGameState } from "../../core/campaign/game-state.js";
import { player } from "../../core/jet/player.js";
import { payloadManager } from "./payload-manager.js";
import { parsePayloadsCsv, weaponPicture } from "./weapon-table.js";

const game = new URL("../../../game/", import.meta.url);
const table = readFileSync(new URL("payloads.csv", game), "utf8");

/** A campaign of this rank in mission 1, nothing loaded. */
function atRank(sectors: number, mission: 1 | 3 = 1): void {
  Object.assign(gameState, newGameState(), {
    seed: "test",
    mission,
    rankBase: mission === 3 ? 19 : 0,
    sectorsSecured: Array.from({ length: sectors }, (_, i) => `S${i}`),
  });
  payloadManager.setWeapons(parsePayloadsCsv(table));
  payloadManager.resetUnlocks();
  payloadManager.setSlot("lead");
}

beforeEach(() => atRank(0));

test("the shipped table fits what the rest of the game relies on", () => {
  const weapons = parsePayloadsCsv(table);
  const byName = new Map(weapons.map((weapon) => [weapon.name, weapon]));
  assert.deepEqual([...byName.keys()].sort(), [...WEAPONS.keys()].sort(), "a row and a record for each");
  assert.equal(new Set(weapons.map(({ shortName }) => shortName)).size, weapons.length);
  for (const weapon of weapons) {
    // Short names become ids of elements and articles.
    assert.match(weapon.shortName, /^[\w-]+$/);
    readFileSync(new URL(weaponPicture(weapon), game));
    const isCarried = Object.values(weapon.rack).some((count) => count > 0);
    assert.equal(isCarried, weapon.type !== "cannon", weapon.name);
  }
  // A new campaign has its gun and its first bomb.
  assert.deepEqual(
    weapons
      .filter(({ csvUnlocked, unlockRank }) => csvUnlocked || unlockRank === 0)
      .map(({ shortName }) => shortName),
    ["CANNON", "Mk-82"],
  );
  // Side missions against aircraft begin at rank 2.
  assert.ok(weapons.some(({ type, unlockRank }) => type === "missile-air" && unlockRank <= 2));
  const [mako, mini] = [byName.get("MAKO Hypersonic")!, byName.get("MAKO A1 Mini")!];
  assert.equal(mini.weight * 2, mako.weight);
  assert.equal(mini.damage, mako.damage * 0.75);
});

test("a damaged table stops the start, with the reason, before a save can forget a weapon", async (t) => {
  const cases: [text: string, status: number, reason: RegExp][] = [
    ["", 404, /payloads\.csv could not be loaded \(404\)/],
    ["", 200, /lacks the 25MM CANNON/],
    [table.replaceAll(",", ";"), 200, /lacks the 25MM CANNON/],
    [table.slice(0, table.indexOf("\nMAKO A1")), 200, /lacks the MAKO A1 Mini/],
    [table.slice(0, table.indexOf(",mako-mini")), 200, /row "MAKO A1 Mini" is damaged/],
    [table.replace("AGM-88 HARM,", "\0\0\0,"), 200, /does not fit the game: the row/],
    [table.replace(",2250,", ",2?50,"), 200, /row "AGM-158 JASSM" is damaged/],
  ];
  for (const [text, status, reason] of cases) {
    t.mock.method(globalThis, "fetch", async () => new Response(text, { status }));
    await assert.rejects(payloadManager.loadPayloads(), reason);
  }
});

test("MAX deals a weapon out over its hardpoints until weight or room ends", () => {
  atRank(2);
  for (const [name, bay, wing, weight] of [
    ["Mk-82 Snakeye", 4, 16, 13_000],
    ["Mk-84 General Purpose", 2, 4, 15_600],
    ["AGM-88 HARM", 0, 4, 4160],
  ] as const) {
    payloadManager.clearAll();
    payloadManager.maxWeapon(name);
    assert.deepEqual(payloadManager.selectedWeapons.get(name), { wingtip: 0, door: 0, bay, wing });
    // The released AIM-9X weighs in on both wingtips.
    assert.equal(payloadManager.currentWeight, weight + 2 * 247, name);
  }
});

test("a hardpoint holds one kind of weapon, as many as its rack", () => {
  atRank(3);
  payloadManager.updateQty("GBU-12 Paveway II", "bay", 1);
  payloadManager.updateQty("Mk-84 General Purpose", "bay", 1);
  const room = (name: string): boolean => payloadManager.roomOn(payloadManager.weapon(name)!, "bay");
  assert.equal(room("GBU-12 Paveway II"), true);
  assert.equal(room("Mk-84 General Purpose"), false);
  assert.equal(room("Mk-82 Snakeye"), false);
  payloadManager.updateQty("Mk-82 Snakeye", "bay", 1);
  payloadManager.updateQty("Mk-82 Snakeye", "bay", -1);
  assert.equal(payloadManager.totalQty("Mk-82 Snakeye"), 0);
});

test("the AIM-9X sits on both jets' wingtips once released, whatever is pressed", () => {
  const name = "AIM-9X Sidewinder";
  assert.equal(payloadManager.totalQty(name, "wing"), 0);
  atRank(1);
  payloadManager.updateQty(name, "wingtip", -1);
  payloadManager.emptyWeapon(name);
  payloadManager.clearAll();
  assert.deepEqual([payloadManager.totalQty(name, "lead"), payloadManager.totalQty(name, "wing")], [2, 2]);
  assert.deepEqual(payloadManager.wingmanLoadout(), { [name]: 2 });
});

test("releases follow the rank and the save, and only grow", () => {
  gameState.sectorsSecured = ["A", "B"];
  assert.deepEqual(payloadManager.refreshUnlocks(), [
    "Mk-84 General Purpose",
    "AIM-9X Sidewinder",
    "AGM-88 HARM",
  ]);
  gameState.sectorsSecured = [];
  gameState.unlockedWeapons = ["MAKO Hypersonic"];
  assert.deepEqual(payloadManager.refreshUnlocks(), ["MAKO Hypersonic"]);
  assert.equal(payloadManager.weapon("AGM-88 HARM")!.unlocked, true);
  payloadManager.resetUnlocks();
  assert.equal(payloadManager.weapon("AGM-88 HARM")!.unlocked, false);
});

test("a new campaign neither flies with weapons it has yet to earn nor shows one", () => {
  atRank(3);
  payloadManager.maxWeapon("Mk-84 General Purpose");
  payloadManager.updateQty("Mk-82 Snakeye", "bay", 1);
  payloadManager.selectWeapon("Mk-84 General Purpose");
  gameState.sectorsSecured = [];
  payloadManager.resetUnlocks();
  payloadManager.dropLockedWeapons();
  payloadManager.applyToPlayer();
  assert.deepEqual(player.weapons, ["25MM CANNON"]);
  assert.equal(payloadManager.activeWeapon, "25MM CANNON");
});

test("loadouts come back from a save as they were, without what is not released", () => {
  atRank(1);
  payloadManager.maxWeapon("Mk-84 General Purpose");
  const saved = JSON.parse(JSON.stringify(payloadManager.exportLoadouts()));
  saved.lead["AGM-88 HARM"] = { wing: 4 };
  saved.lead["No Such Weapon"] = { wing: 4 };
  saved.wing["Mk-82 Snakeye"] = { wing: "3", bay: -1, door: "x" };
  payloadManager.clearAll();
  payloadManager.importLoadouts(saved);
  payloadManager.applyToPlayer();
  assert.deepEqual(player.weapons, ["25MM CANNON", "Mk-84 General Purpose", "AIM-9X Sidewinder"]);
  assert.deepEqual(player.weaponQuantities, [225, 6, 2]);
  assert.equal(payloadManager.wingmanLoadout()["Mk-82 Snakeye"], 3);
});

test("drones share their bay, and an old save's one drone load goes to both", () => {
  atRank(8, 3);
  const [jatm, mini] = ["AIM-260 JATM", "MAKO A1 Mini"];
  payloadManager.importLoadouts({
    drone: { [jatm]: { door: 4 }, [mini]: { bay: 4 }, "Mk-82 Snakeye": { bay: 2 } },
  });
  assert.deepEqual(payloadManager.droneLoadout("wing"), { [jatm]: 4, [mini]: 2 });
  payloadManager.applyToPlayer();
  assert.equal(player.weaponQuantities[player.weapons.indexOf(mini)], 0);

  payloadManager.setSlot("leadDrone");
  payloadManager.clearAll();
  payloadManager.maxWeapon("AGM-179 JAGM");
  assert.equal(payloadManager.totalQty("AGM-179 JAGM"), 12);
});

test("a loadout that cannot fly cannot be chosen", () => {
  payloadManager.setSlot("leadDrone");
  assert.equal(payloadManager.slot, "lead");
  gameState.wingmanDown = { x: 0, y: 0 };
  payloadManager.setSlot("wing");
  assert.equal(payloadManager.slot, "lead");
});
