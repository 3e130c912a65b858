import assert from "node:assert/strict";
import { readFileSync } from "node:fs";
import { beforeEach, test } from "node:test";
import { gameState, newGameState } from "../../core/campaign/game-state.js";
import { resetKeyBinds, setKeyBind } from "../../input/index.js";
import { payloadManager } from "../../weapons/index.js";
import { parsePayloadsCsv } from "../../weapons/loadout/weapon-table.js";
import { allArticles, wikiContents } from "./contents.js";
import { SHOTS } from "./markup.js";

payloadManager.weapons = parsePayloadsCsv(readFileSync("game/payloads.csv", "utf8"));

function release(rank: number): void {
  gameState.rankBase = rank;
  for (const weapon of payloadManager.weapons) weapon.unlocked = weapon.unlockRank <= rank;
}
const textOf = (id: string): string =>
  (allArticles().get(id)?.body() ?? "").replace(/<[^>]+>/g, " ").replace(/\s+/g, " ");

beforeEach(() => {
  Object.assign(gameState, newGameState(), { mission: 1 });
  release(99);
});

test("every name of another article leads to one, and every article stands in the contents", () => {
  const articles = allArticles();
  const listed = wikiContents().flatMap(({ items }) => items.map(({ id }) => id));
  assert.deepEqual([...articles.keys()].sort(), ["main", ...listed].sort());
  const weapons = payloadManager.weapons.length;
  assert.equal(articles.size, 41 + weapons, "the main page, 39 articles, the weapons and their overview");
  for (const { id, title, body } of articles.values()) {
    const markup = body();
    assert.ok(title && markup.length > 200, id);
    assert.doesNotMatch(markup, /undefined|NaN|null|Infinity|\[object/, id);
    for (const [, to] of markup.matchAll(/data-wiki="([^"]+)"/g))
      assert.ok(articles.has(to), `${id} names ${to}`);
  }
});

test("articles tell the numbers that rule the game", () => {
  const told: readonly (readonly [id: string, text: string])[] = [
    ["e-fighter", "At 320 knots"],
    ["e-interceptor", "At 480 knots"],
    ["e-interceptor", "from 14 miles, one every 25 seconds"],
    ["e-fighter", "nine times in ten, with your afterburner lit three times in ten"],
    ["e-boat", "at 40 knots, 2.3 miles off the coast and 0.7 miles clear of other hulls"],
    ["e-boat", "6° a second against 3,"],
    ["e-sam-site", "Radar missiles inside 14 miles. They reach about 16,"],
    ["e-ammo-storage", "reload in 70% of the time"],
    ["e-shelters", "a pair every 5 minutes"],
    ["e-coastal-battery", "8 seconds after she comes in range and then every 90 seconds"],
    ["throttle", "640 kt"],
    ["throttle", "2.7x military"],
    ["throttle", "reaches 432 NM at military power, or 259 on the afterburner"],
    ["throttle", "19,250 lbs"],
    ["landing", "Within 5 miles of the carrier or an open airfield, at 170 kt or slower"],
    ["refuel", "480 lbs a second: a full load in 40 seconds"],
    ["wingman", "15 miles and then 35 miles inside its edge"],
    ["countermeasures", "within 5° of 90°"],
    ["countermeasures", "½ second after it, in which a radar missile flies up to 1.4 miles"],
    ["countermeasures", "on the RWR's 5-mile range"],
    ["sectors", "at least 10 km from any land"],
    ["w-mk-84", "2,600 lbs mounted"],
    ["w-mk-84", "Outboard ×1, Wing ×1 per hardpoint"],
    ["w-aesm", "SAM radar within 20 miles, 40-degree cone"],
  ];
  for (const [id, text] of told) assert.ok(textOf(id).includes(text), `${id}: "${text}" in ${textOf(id)}`);
});

test("what is not released is classified, with the sectors still to be secured", () => {
  release(1);
  const [vehicles, , weapons] = wikiContents();
  assert.deepEqual(vehicles.items[1], { id: "drones", title: "Classified", locked: true });
  assert.deepEqual(
    weapons.items.map(({ id }) => id),
    ["weapons", "w-cannon", "w-mk-82", "w-mk-84", "w-aim-9x"],
  );
  assert.match(textOf("w-gbu-12"), /secured: 2 more\./);
  release(18);
  assert.match(textOf("drones"), /secured: 1 more\./);
  release(19);
  assert.equal(allArticles().get("drones")?.title, "ZA-42 CCA");
});

test("pages follow the keys and the mission", () => {
  assert.doesNotMatch(textOf("w-cannon"), /Improved Capacity\. /);
  gameState.mission = 3;
  assert.match(textOf("w-cannon"), /Rounds 450 .*Improved Capacity\. .*Radar Gunsight\. /);
  assert.doesNotMatch(textOf("w-cannon"), /Radar Fire-Control\. /);
  setKeyBind("flares", "<");
  assert.match(allArticles().get("countermeasures")?.body() ?? "", /<kbd>&lt;<\/kbd>/);
  resetKeyBinds();
});

test("every picture that an article shows has been taken", () => {
  for (const key of SHOTS) readFileSync(`game/images/wiki/${key}.jpg`);
});
