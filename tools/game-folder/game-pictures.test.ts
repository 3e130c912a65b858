import assert from "node:assert/strict";
import { existsSync, readFileSync } from "node:fs";
import { test } from "node:test";
import { WEAPONS } from "../../src/core/arsenal/arsenal.js";
import { ENEMY_MISSILES } from "../../src/core/arsenal/enemy-missiles.js";
import { VEHICLE_KINDS } from "../../src/core/world/target-kinds.js";
import { BUILDING_KEYS, BUILDING_TYPES } from "../../src/terrain/building-types.js";
import { parsePayloadsCsv, weaponPicture } from "../../src/weapons/loadout/weapon-table.js";
import { type Pixels, pictureSize, pngPixels, type Size } from "./picture-files.js";

const GAME = new URL("../../game/", import.meta.url);
const file = (path: string): Buffer => readFileSync(new URL(path, GAME));
const data = (path: string) => JSON.parse(file(path).toString("utf8"));

/** Data file, how many frames it must hold, and its pictures: one, or numbered pages named by every frame. */
const SHEETS: readonly [name: string, frames: number, picture: string][] = [
  ["mq25", 5 * 64, "mq25-atlas.png"],
  ["fighter", 3 * 64, "fighter-atlas.png"],
  ["fighter-pitch", 2 * 64, "fighter-pitch-atlas.png"],
  ["interceptor", 3 * 64, "interceptor-atlas.png"],
  ["interceptor-pitch", 2 * 64, "interceptor-pitch-atlas.png"],
  ["fq42", 7 * 64, "fq42-atlas.png"],
  ["fq42-pitch", 2 * 64, "fq42-pitch-atlas.png"],
  ["drone", 32, "drone-atlas.png"],
  ["heli", 32, "heli-atlas.png"],
  ["q71-pitch", 6 * 64, "q71-pitch-#.png"],
  ["q71-gear", 2 * 7 * 64, "q71-gear-#.png"],
  ["q71-mv", 22 * 64, "q71-mv-#.png"],
  ["weapons", (8 + 6 * 7) * 64, "weapons-#.png"],
  ["bridges", (1 + 3 + 4 + 1) * 64, "bridges-#.png"],
  ["bridges-winter", 64, "bridges-winter-#.png"],
  ["compound-winter", 27 * 8, "compound-winter-#.png"],
];

/** All frames' rows in a data file: lists of seven numbers or more, but for the bombs' pitches. */
function* frameRows(node: unknown): Generator<number[]> {
  if (node === null || typeof node !== "object") return;
  if (Array.isArray(node) && typeof node[0] === "number") {
    if (node.length >= 7) yield node;
    return;
  }
  for (const [key, part] of Object.entries(node)) if (key !== "pitches") yield* frameRows(part);
}

/** A frame lies inside its page; its visible part, its anchor and its points lie inside the full frame. */
function checkRow(row: readonly number[], page: Size, frame?: Size): void {
  const [x, y, w, h, trimX, trimY, frameW = frame?.width ?? 0, frameH = frame?.height ?? 0, ...points] = row;
  assert.ok(x >= 0 && y >= 0 && x + w <= page.width && y + h <= page.height, `${row} leaves its page`);
  assert.ok(trimX >= 0 && trimY >= 0 && trimX + w <= frameW && trimY + h <= frameH, `${row} is cut off`);
  points.forEach((at, i) => {
    assert.ok(at >= 0 && at <= (i % 2 ? frameH : frameW), `a point of ${row} lies outside the frame`);
  });
}

function checkSheet(rows: readonly number[][], picture: string, pages = 1, frame?: Size): void {
  const sizes = Array.from({ length: pages }, (_, i) => pictureSize(file(picture.replace("#", `${i}`))));
  const isPaged = picture.includes("#");
  for (const row of rows) checkRow(isPaged ? row.slice(1) : row, sizes[isPaged ? row[0] : 0], frame);
}

for (const [name, frames, picture] of SHEETS)
  test(`the frames of ${name} lie in their pictures`, () => {
    const { pages, frame, ...sheet } = data(`sprites/${name}-data.json`);
    const rows = [...frameRows(sheet)];
    assert.equal(rows.length, frames);
    checkSheet(rows, `sprites/${picture}`, pages, frame && { width: frame, height: frame });
  });

test("compounds, vehicles, wrecks, effects and the town lie in their pictures", () => {
  const { pages, parts, pads, layouts } = data("sprites/compound-data.json");
  checkSheet([...frameRows([parts, pads])], "sprites/compound-atlas-#.png", pages);
  checkSheet([...frameRows(data("sprites/vehicle-data.json").vehicles)], "sprites/vehicle-atlas.png");
  const wrecks = data("sprites/wreck-data.json");
  for (const kind of ["sea", "fighter"])
    checkSheet([...frameRows(wrecks[kind])], `sprites/${kind}-wreck-atlas.png`);
  const effects = data("sprites/fx-data.json");
  for (const { frames, fw, fh } of Object.values<{ frames: number[][]; fw: number; fh: number }>(
    effects.effects,
  ))
    checkSheet(frames, "sprites/fx-#.webp", effects.pages, { width: fw, height: fh });
  const town = Object.values<{ building: number[][]; shadow: number[][] }>(
    data("sprites/town-data.json").buildings,
  );
  for (const sheet of ["town-atlas", "town-winter-atlas"])
    checkSheet(
      town.flatMap(({ building }) => building),
      `sprites/${sheet}.png`,
    );
  checkSheet(
    town.flatMap(({ shadow }) => shadow),
    "sprites/town-shadow-atlas.png",
  );
  // A kind that is missing would be left out of every theatre without a word.
  const kinds = Object.values<{ parts: { key: string }[] }>(layouts).flatMap((layout) => layout.parts);
  assert.deepEqual(
    [...new Set(kinds.map(({ key }) => key))].filter((key) => !(key in parts)),
    [],
  );
  assert.equal(Object.keys(layouts).length, 12);
});

test("hull sheets divide into 8 by 8 frames that hold their named points", () => {
  for (const name of ["boat", "ship", "tank", "turret"]) {
    const { width, height } = pictureSize(file(`sprites/${name}-atlas.png`));
    assert.deepEqual([width % 8, height % 8], [0, 0], name);
    for (const points of Object.values<Record<string, { x: number; y: number }>>(
      data(`sprites/${name}-data.json`),
    ))
      for (const { x, y } of Object.values(points))
        assert.ok(x >= 0 && y >= 0 && x <= width / 8 && y <= height / 8, `${name}: ${x}, ${y}`);
  }
});

test("every building, vehicle and weapon that the code names has its picture", () => {
  const { vehicles } = data("sprites/vehicle-data.json");
  assert.deepEqual(Object.keys(vehicles).sort(), Object.keys(VEHICLE_KINDS).sort());
  const { buildings } = data("sprites/town-data.json");
  assert.deepEqual(Object.keys(buildings), BUILDING_KEYS);
  for (const [key, { w, d, h }] of Object.entries(BUILDING_TYPES))
    assert.deepEqual(buildings[key].size, [w, d, h], key);
  const pictures = parsePayloadsCsv(file("payloads.csv").toString("utf8")).map(weaponPicture);
  assert.deepEqual(
    pictures.filter((path) => path && !existsSync(new URL(path, GAME))),
    [],
  );
  const { weapons } = data("sprites/weapons-data.json");
  for (const [name, weapon] of [...WEAPONS, ...Object.entries(ENEMY_MISSILES)])
    if ("sprite" in weapon) assert.ok(weapon.sprite in weapons, `${name} in flight`);
});

test("the laptop's and the cockpit's corners belong to their pictures", () => {
  for (const [corners, picture] of [
    ["images/rooms/desk_day.json", "images/rooms/desk_day.jpg"],
    ["images/cockpit/cockpit.json", "images/cockpit/cockpit.webp"],
  ]) {
    const { w, h } = data(corners);
    assert.deepEqual(pictureSize(file(picture)), { width: w, height: h });
  }
});

/** The summed difference between two rows, or two columns, of a square picture. */
function step({ width, channels, samples }: Pixels, a: number, b: number, isRow: boolean): number {
  const [line, next] = isRow ? [width * channels, channels] : [channels, width * channels];
  let total = 0;
  for (let i = 0; i < width; i++)
    for (let c = 0; c < channels; c++)
      total += Math.abs(samples[a * line + i * next + c] - samples[b * line + i * next + c]);
  return total;
}

test("the sea and its crests repeat without a seam", () => {
  const overlays = ["caps", "dark"].flatMap((kind) => [0, 9].map((i) => `images/sea-${kind}-${i}.png`));
  for (const path of ["images/sea-water-1024x1024.png", ...overlays]) {
    const tile = pngPixels(file(path));
    for (const isRow of [true, false]) {
      const steps = Array.from({ length: tile.width / 8 }, (_, i) => step(tile, 8 * i, 8 * i + 1, isRow));
      const border = step(tile, 0, tile.width - 1, isRow);
      assert.ok(border <= 1.1 * Math.max(...steps), `${path} has a seam`);
    }
  }
});
