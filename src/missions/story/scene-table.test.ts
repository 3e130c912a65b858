import assert from "node:assert/strict";
import { existsSync, readFileSync } from "node:fs";
import { test } from "node:test";
import { roleOf } from "./cast.js";
import { readingTime } from "./player/scene-player.js";
import { readScenes } from "./scene-table.js";

const table = readScenes(readFileSync("game/voice/scenes.csv", "utf8"));
const scenes = [...table.missions.values()].flatMap((mission) => [...mission.values()]);
const lines = [...scenes.flat(), ...table.followUps.values()];

test("every mission has its scenes, from the opening to the last, and every tasking its follow-ups", () => {
  const numbers = [...table.missions].map(([mission, its]) => [mission, [...its.keys()]]);
  const upTo = (last: number): number[] => Array.from({ length: last + 1 }, (_, n) => n);
  assert.deepEqual(numbers, [
    [1, upTo(10)],
    [2, upTo(10)],
    [3, upTo(9)],
    [4, upTo(9)],
  ]);
  for (const scene of scenes) {
    assert.ok(scene[0].setting, `${scene[0].id} says when it is`);
    assert.ok(scene.filter(({ weather }) => weather).length <= 1);
  }
  const kinds = [
    "launcher",
    "tst",
    "tanker",
    "carrier",
    "boats",
    "csar",
    "convoy",
    "bridge",
    "retake",
    "swarm",
  ];
  const wanted = kinds.flatMap((kind) => [`tag_${kind}_success`, `tag_${kind}_failed`]);
  for (const id of [...wanted, "tag_tst_wrong", "tag_intruder_success", "tag_bay_carrier"])
    assert.ok(table.followUps.has(id), id);
});

test("every line of the scenes has its recording, and its speaker a portrait", () => {
  const silent = lines.filter(({ id }) => !existsSync(`game/audio/voice/${id}.mp3`)).map(({ id }) => id);
  assert.deepEqual(silent, []);
  const faceless = lines.filter(({ speaker }) => !existsSync(`game/images/portraits/${speaker}.jpg`));
  assert.deepEqual(faceless, []);
});

test("no card tells of the seat that Hatch is given at the end of mission 3", () => {
  const roles = ([2, 3, 4] as const).map((mission) => roleOf("hatch", mission).role);
  assert.deepEqual(roles, ["HATCH", "HATCH", "HATCH · CORRAK TWO"]);
});

test("rows of no scene are passed over; a line without a voice stays as long as it takes to read", () => {
  const head = "id,scene,trigger,setting,line,speaker,text,direction,weather";
  const rows = [
    "b,m2-03,,,2,sabre,B,,",
    "a,m2-03,,,1,sabre,A,,snow",
    "tag_x_y,,,,1,halm,X,,",
    "z,later,,,1,halm,Z,,",
  ];
  const { missions, followUps } = readScenes([head, ...rows].join("\r\n"));
  assert.deepEqual([...missions.keys()], [2]);
  assert.deepEqual(
    missions
      .get(2)
      ?.get(3)
      ?.map(({ id }) => id),
    ["a", "b"],
  );
  assert.deepEqual([...followUps.keys()], ["tag_x_y"]);
  assert.equal(readingTime({ text: "Come and see" }), 3000);
  assert.equal(readingTime({ text: "word ".repeat(20).trim() }), 7800);
});
