/*
 * Pins which scene is due for a count of secured sectors, how a save without a list of scenes gets
 * one, and which room a landing place shows. The tests write straight into the shared gameState
 * before they call the functions, so it is renewed before each of them. The theatre's islands are
 * not renewed; the helper that needs them sets them anew on every call.
 */
import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import { type GameState, gameState, type Mission, newGameState } from "../../core/campaign/game-state.js";
import type { Island } from "../../core/world/island.js";
import { theaterManager } from "../../theatre/index.js";
import { dueScene, sceneSaveDefaults } from "./due-scene.js";
import { placeLine, sceneRoom, timeLine } from "./scene-room.js";

/**
 * Numbers run from 0 to last, so last + 1 scenes. Their line lists may be empty, because dueScene
 * only asks whether a list is there.
 */
const scenes = (last: number) => new Map(Array.from({ length: last + 1 }, (_, number) => [number, []]));

function standAt(mission: Mission, secured: number, sectors: number, seen: number[] = []): void {
  const names = Array.from({ length: sectors }, (_, i) => `S${i}`);
  theaterManager.islands = names.map((name) => ({ name }) as Island);
  Object.assign(gameState, { mission, sectorsSecured: names.slice(0, secured), scenesSeen: seen });
}

beforeEach(() => Object.assign(gameState, newGameState()));

test("the N-th sector brings the N-th scene, and the last one the mission's end", () => {
  // In mission 3, three secured sectors bring scene 2: the number comes from missionRank, not from
  // the count of sectors. Once all are secured the highest number counts instead, so 7 of 7 gives
  // 10.
  const cases: [mission: Mission, secured: number, sectors: number, last: number, wanted: number | null][] = [
    [1, 0, 10, 10, 0],
    [1, 4, 10, 10, 4],
    [1, 10, 10, 10, 10],
    [3, 3, 10, 9, 2],
    [3, 10, 10, 9, 9],
    // A small theatre ends early, a large one not before all of it is won.
    [2, 7, 7, 10, 10],
    [2, 10, 12, 10, null],
    [2, 12, 12, 10, 10],
  ];
  for (const [mission, secured, sectors, last, wanted] of cases) {
    standAt(mission, secured, sectors);
    assert.equal(
      dueScene(scenes(last))?.number ?? null,
      wanted,
      `${secured} of ${sectors} in mission ${mission}`,
    );
  }
  // Scene 4 would be due by its number, but it is on the list of those seen.
  standAt(1, 4, 10, [0, 1, 2, 3, 4]);
  assert.equal(dueScene(scenes(10)), null, "a sector won back tells nothing new");
});

test("a save from before the scenes is past those of its sectors", () => {
  const save: Partial<GameState> = { sectorsSecured: ["a", "b"] };
  sceneSaveDefaults(save);
  assert.deepEqual(save.scenesSeen, [0, 1, 2]);
  // The two sectors would give 0, 1 and 2 again; a list that exists must stay as it is, however
  // short.
  save.scenesSeen = [0];
  sceneSaveDefaults(save);
  assert.deepEqual(save.scenesSeen, [0]);
});

test("an airfield always has the same room, and the ship her own", () => {
  assert.equal(sceneRoom(), "ship_day");
  const rooms = new Set<string>();
  for (let field = 0; field < 40; field++) {
    Object.assign(gameState.landedLocation, { isLandingAtAirport: true, airportId: `S${field}-airport-0` });
    rooms.add(sceneRoom());
  }
  assert.equal(rooms.size, 6);
  // isLandingAtAirport stays true from the loop above, so only the id changes here.
  Object.assign(gameState.landedLocation, { airportId: "ab" }); // 97 × 31 + 98 = 3105 = 6 × 517 + 3
  assert.equal(sceneRoom(), "field_crew_day");
  assert.equal(placeLine("field_crew_day"), "CREW ROOM · FORWARD AIRFIELD");
  assert.equal(timeLine("Ready room, week four"), "WEEK FOUR");
});
