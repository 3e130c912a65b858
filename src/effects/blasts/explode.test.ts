/*
 * Sets off blasts on a made-up square of land or in the sea beside it, then counts the records in
 * each effect list. Land shapes and pictures are set up once for the whole run, while the effects
 * are cleared before each test. Blasts draw on chance, so the tests compare counts and states, not
 * positions.
 */
import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import { Texture, TextureSource } from "pixi.js";
import type { Island } from "../../core/world/island.js";
import { setLandShapes } from "../../world/land-queries.js";
import { initFx } from "../drawing/effect-sets.js";
import type { BlastKind, BlastOptions } from "../effect-options.js";
import { clearFx, updateFx } from "../update-fx.js";
import { booms, decals, haze, rings } from "./blast-parts.js";
import { fires } from "./burn-sites.js";
import { debris } from "./debris.js";
import { explode } from "./explode.js";
import { shrapnel } from "./shrapnel.js";
import { sparks } from "./sparks.js";

const LAND = [10, 10];
const SEA = [-500, 10];

const square = [
  { x: 0, y: 0 },
  { x: 1000, y: 0 },
  { x: 1000, y: 1000 },
  { x: 0, y: 1000 },
];
setLandShapes([{ points: square, name: "test", riverIndex: null, landmass: null } as unknown as Island]);

/**
 * One row of a single 8 by 8 frame serves all three sets; the tests look at a film's name, not its
 * picture.
 */
const row = { frames: [[0, 0, 0, 8, 8, 0, 0]], fw: 8, fh: 8, anchor: [4, 4], pxPerMetre: 5, fps: 30 };
const page = new Texture({ source: new TextureSource({ width: 8, height: 8 }) });
initFx([page], { effects: { exp_large: row, exp_water: row, craters: row } });

beforeEach(clearFx);

function parts() {
  const film = booms.count > 0 ? booms.all[0].set : "";
  // The order of the lists is the order of the columns in the cases below.
  const counts = [rings, decals, debris, shrapnel, sparks, fires].map((list) => list.count);
  return [film, ...counts, haze.now !== null];
}

test("each blast has the parts of its kind and of the ground under it", () => {
  type Case = [BlastKind, BlastOptions, number[], ReturnType<typeof parts>];
  const cases: Case[] = [
    // film, rings, craters, debris, shrapnel, sparks, fires, ripple
    ["large", {}, LAND, ["exp_large", 1, 1, 24, 50, 21, 1, true]],
    ["large", {}, SEA, ["exp_water", 1, 0, 0, 0, 4, 0, true]],
    ["large", { wreck: true }, SEA, ["exp_water", 1, 0, 0, 30, 4, 0, true]],
    ["medium", { onDeck: true, crater: false, burn: 0 }, SEA, ["", 1, 0, 16, 30, 14, 0, true]],
    ["small", { crater: false, shrapnel: 3 }, LAND, ["", 1, 0, 9, 6, 8, 1, false]],
    ["air", {}, LAND, ["", 0, 0, 9, 0, 13, 0, false]],
  ];
  // Debris can be checked exactly because chance shapes the chunks but not their number: 16 times
  // k on a surface, 10 times k in the air. A k of 1.5 gives the large blast its 24.
  for (const [kind, options, [x, y], expected] of cases) {
    clearFx();
    explode(x, y, kind, options);
    assert.deepEqual(parts(), expected, `${kind} ${JSON.stringify(options)} at ${x}`);
  }
});

test("a fire asked for at sea steams without flames", () => {
  explode(SEA[0], SEA[1], "medium", { burn: 0.7 });
  assert.deepEqual([fires.count, fires.all[0].fire, fires.all[0].water], [1, 0, true]);
  // With fire at 0 the site lasts only by its steam, which has barely thinned after one tick.
  updateFx();
  assert.equal(fires.count, 1);
});

test("a delayed blast comes in its tick, and never once the effects were cleared", () => {
  explode(LAND[0], LAND[1], "large", { delay: 3 });
  // The count is read after each update, so a delay of 3 shows its ring on the third.
  const rows = [1, 2, 3].map(() => {
    updateFx();
    return rings.count;
  });
  assert.deepEqual(rows, [0, 0, 1]);
  explode(LAND[0], LAND[1], "large", { delay: 1 });
  clearFx();
  updateFx();
  assert.equal(rings.count, 0);
});

test("shrapnel lies on land for a while and sinks at sea", () => {
  explode(LAND[0], LAND[1], "small");
  // A wreck is needed here: in the cases above, a large blast at sea throws 30 pieces with one and
  // none without.
  explode(SEA[0], SEA[1], "small", { wreck: true });
  for (let tick = 0; tick < 185; tick++) updateFx();
  // Only the first `count` entries are live. The length check below matters, since `every` also
  // holds for an empty list.
  const lying = shrapnel.all.slice(0, shrapnel.count);
  assert.ok(lying.length > 0 && lying.every((piece) => piece.landed > 0 && !piece.sea));
  for (let tick = 0; tick < 60; tick++) updateFx();
  assert.equal(shrapnel.count, 0);
});
