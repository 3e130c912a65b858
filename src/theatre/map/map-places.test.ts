import assert from "node:assert/strict";
import test, { before } from "node:test";
import { loadGameData } from "../../../tools/without-screen/game-data.js";
import { LAYOUTS, newTheatre } from "../../../tools/without-screen/theatre-digest.js";
import type { Point } from "../../core/geometry.js";
import type { Island } from "../../core/world/island.js";
import { shownName } from "../../core/world/shown-name.js";
import { pointInPolygon } from "../../landscape/index.js";
import { playerPose } from "./friendlies.js";
import type { Box } from "./map-key.js";
import { type MapOptions, type MapView, mapView } from "./map-view.js";
import { placeNamesAndKey, printNames } from "./sector-labels.js";

before(loadGameData);

/** Type as wide as the map's own, at the size that the map has set. */
function textWidth(font: string, text: string): number {
  return 0.645 * Number.parseFloat(font.split(" ")[1]) * text.length;
}

const surface = {
  font: "",
  measureText(text: string) {
    return { width: textWidth(this.font, text) };
  },
};

function middle({ x, y, w, h }: Box): Point {
  return { x: x + w / 2, y: y + h / 2 };
}

/** Names that stand where a player would look for another sector or island. */
function misplaced(
  { theater, scaleX, scaleY }: MapView,
  names: readonly (Box & { island: Island })[],
): string[] {
  const away = ({ points }: Island, { x, y, w, h }: Box): number =>
    Math.min(
      ...points.map((point) => {
        const dx = Math.abs(point.x * scaleX - x - w / 2) - w / 2;
        const dy = Math.abs(point.y * scaleY - y - h / 2) - h / 2;
        return Math.hypot(Math.max(dx, 0), Math.max(dy, 0));
      }),
    );
  const isOn = ({ points }: Island, { x, y }: Point): boolean =>
    pointInPolygon(x / scaleX, y / scaleY, points);
  const isMisplaced = (name: Box & { island: Island }): boolean => {
    const { island } = name;
    if (isOn(island, middle(name))) return false;
    if (island.landmass) return true;
    const others = theater.islands.filter((other) => other !== island);
    return others.some((other) => isOn(other, middle(name)) || away(other, name) <= away(island, name));
  };
  return names.filter(isMisplaced).map(({ island }) => island.name);
}

/** The print on a room's wall. */
const PRINT_SIDE = 930;
const PRINT_SIZE = 3.4;

/** The laptop's map and the cockpit's, in a window of 1280 x 720 and in larger ones, and the printed one. */
const MAPS: readonly [side: number, options: MapOptions][] = [
  [530, {}],
  [655, {}],
  [394, { live: true, lineK: 1.3 }],
  [394, { live: true }],
  [PRINT_SIDE, { live: true, lineK: PRINT_SIZE }],
];

test("a sector's name stands on its own land, an island's by its own coast, and none hides another", () => {
  for (const layout of LAYOUTS) {
    const theater = newTheatre(layout, "soak7");
    for (const [side, options] of MAPS) {
      const view = mapView(theater, surface as never, side, side, options);
      const { names, key } = placeNamesAndKey(view, playerPose(view));
      const where = `${layout} ${side} ${view.lineK}`;
      assert.equal(names.length, 10, where);
      assert.deepEqual(misplaced(view, names), [], where);
      const boxes: Box[] = key ? [...names, key] : names;
      for (const a of boxes)
        for (const b of boxes) {
          const isApart = a.x + a.w <= b.x || b.x + b.w <= a.x || a.y + a.h <= b.y || b.y + b.h <= a.y;
          assert.ok(a === b || isApart, where);
        }
      if (!key) continue;
      const marks = [...view.sites, ...theater.islands.flatMap(({ airports }) => airports)];
      for (const mark of marks) {
        const x = mark.x * view.scaleX - key.x;
        const y = mark.y * view.scaleY - key.y;
        assert.ok(x < 0 || x > key.w || y < 0 || y > key.h, where);
      }
    }
  }
});

test("a print bears every name, and none under its stamp", () => {
  const stamp = { x: 540, y: 846, w: 370, h: 56 };
  for (const layout of ["archipelago", "interior"] as const) {
    const written: string[] = [];
    const paper = {
      ...surface,
      strokeText() {},
      fillText(text: string, x: number, y: number) {
        written.push(text);
        const reach = this.measureText(text).width / 2;
        const isClear = x + reach < stamp.x || y + 20 < stamp.y || y - 20 > stamp.y + stamp.h;
        assert.ok(isClear, `${layout}: ${text}`);
      },
    };
    const theater = newTheatre(layout, "soak7");
    printNames(theater, paper as never, PRINT_SIDE, PRINT_SIZE, stamp);
    const names = theater.islands.map(({ name }) => shownName(name));
    assert.deepEqual(written.join(" ").split(" ").sort(), names.join(" ").split(" ").sort(), layout);
  }
});

test("a new campaign's headquarters are on the map, each in the city that will stand there", () => {
  const theater = newTheatre("archipelago", "soak7");
  const view = mapView(theater, surface as never, 490, 490);
  const headquarters = view.sites.filter(({ icon }) => icon === "city_hq");
  const places = new Set(headquarters.map(({ x, y }) => `${x} ${y}`));
  assert.ok(headquarters.length > 4 && places.size === headquarters.length);
  assert.ok(theater.islands.every(({ x, y }) => !places.has(`${x} ${y}`)));
});
