/** The sectors' names, each where it hides no other and, if it can, no symbol. */

import { gameState } from "../../core/campaign/game-state.js";
import type { Point } from "../../core/geometry.js";
import { carrier, carrierPivotWorld } from "../../core/ship/carrier.js";
import type { Island } from "../../core/world/island.js";
import { pointInPolygon } from "../../landscape/index.js";
import { contestedSector } from "../../missions/index.js";
import { isLand } from "./borders.js";
import type { Box } from "./map-key.js";
import { haloText, type MapView, setMapType } from "./map-view.js";

/** A label's height and its distance from the outline that it stands by. */
const HEIGHT = 12;
const GAP = 9;
const SIDE_GAP = 4;
/** Half a symbol's side, the player's marker's radius, and a name's least distance from its sector's border. */
const SYMBOL = 4;
const MARKER = 12;
const BORDER_GAP = 5;
/** Room for type's dark outline beside the key. */
const KEY_GAP = 3;

/** A spot for a name; a dearer one is worth it as far as it covers fewer marks. */
interface Spot extends Point {
  price: number;
}

/** The spots tried in a sector, from its middle outwards: steps of this size to the sides, and up and down. */
const STEP_X = 22;
const STEP_Y = 9;
/** To leave one more mark in sight a name moves this far. */
const FAR = 45;
const STEPS: readonly Spot[] = Array.from({ length: 9 * 15 }, (_, k) => {
  const x = STEP_X * ((k % 9) - 4);
  const y = STEP_Y * (Math.floor(k / 9) - 7);
  return { x, y, price: Math.hypot(x, y) / FAR };
}).sort((a, b) => a.price - b.price);

/** What it costs a name to reach over its sector's border, to either side. */
const OFF_LAND = 0.8;
/** What it costs a sea island's name to lie on another's land, for its middle and for either end. */
const ON_OTHER_LAND = 0.4;

/** What a name had better not cover, on the map. */
interface Mark extends Point {
  r: number;
}

function marksOnMap({ theater, scaleX, scaleY, iconK }: MapView, player: Point | null): Mark[] {
  const marks: Mark[] = [];
  const mark = ({ x, y }: Point, r: number): void => {
    marks.push({ x: x * scaleX, y: y * scaleY, r });
  };
  for (const { airports, structures } of theater.islands) {
    for (const compound of structures) if (!compound.unplaced) mark(compound, SYMBOL);
    for (const airport of airports) mark(airport, SYMBOL * iconK);
  }
  if (carrier.active) mark(carrierPivotWorld(), SYMBOL * iconK);
  if (player) mark(player, MARKER * iconK);
  return marks;
}

/** Below, above and beside an outline. */
function spotsAround({ x, y, points }: Island, { scaleX, scaleY, lineK }: MapView, width: number): Spot[] {
  let west = Infinity;
  let east = -Infinity;
  let north = Infinity;
  let south = -Infinity;
  for (const p of points) {
    west = Math.min(west, p.x);
    east = Math.max(east, p.x);
    north = Math.min(north, p.y);
    south = Math.max(south, p.y);
  }
  return [
    { x: x * scaleX, y: south * scaleY + GAP * lineK, price: 0 },
    { x: x * scaleX, y: north * scaleY - GAP * lineK, price: 0.3 },
    { x: east * scaleX + width / 2 + SIDE_GAP * lineK, y: y * scaleY, price: 0.6 },
    { x: west * scaleX - width / 2 - SIDE_GAP * lineK, y: y * scaleY, price: 0.9 },
  ];
}

function boxAt({ x, y }: Point, w: number, h: number): Box {
  return { x: x - w / 2, y: y - h / 2, w, h };
}

function grown({ x, y, w, h }: Box, by: number): Box {
  return { x: x - by, y: y - by, w: w + 2 * by, h: h + 2 * by };
}

function overlaps(a: Box, b: Box): boolean {
  return a.x < b.x + b.w && b.x < a.x + a.w && a.y < b.y + b.h && b.y < a.y + a.h;
}

function covers({ x, y, w, h }: Box, mark: Mark): boolean {
  return mark.x + mark.r > x && mark.x - mark.r < x + w && mark.y + mark.r > y && mark.y - mark.r < y + h;
}

/** What the names share the map with: its marks, its key and the names that stand already. */
interface Room {
  view: MapView;
  marks: readonly Mark[];
  taken: Box[];
}

/** The best of the spots with room for a name; they are sorted by price, to which `extra` may add. */
function bestSpot(
  { view: { w, h, lineK }, marks, taken }: Room,
  spots: readonly Spot[],
  width: number,
  extra: (spot: Point) => number = () => 0,
): Point | null {
  let best: Point | null = null;
  let least = Infinity;
  for (const spot of spots) {
    if (spot.price >= least) break;
    const box = boxAt(spot, width, HEIGHT * lineK);
    const isOnMap = box.x >= 0 && box.x + box.w <= w && box.y >= 0 && box.y + box.h <= h;
    if (!isOnMap || taken.some((other) => overlaps(box, other))) continue;
    const cost = spot.price + marks.filter((mark) => covers(box, mark)).length;
    if (cost >= least) continue;
    const fullCost = cost + extra(spot);
    if (fullCost >= least) continue;
    best = spot;
    least = fullCost;
  }
  return best;
}

/** In a sector: near its middle, and with both ends on its own land if that is wide enough. */
function spotInside(room: Room, { x, y, points }: Island, width: number): Point | null {
  const { scaleX, scaleY, lineK } = room.view;
  const reach = width / 2 + BORDER_GAP * lineK;
  const offLand = (px: number, py: number): number =>
    pointInPolygon(px / scaleX, py / scaleY, points) ? 0 : OFF_LAND;
  const spots = STEPS.map((step) => ({
    x: x * scaleX + step.x * lineK,
    y: y * scaleY + step.y * lineK,
    price: step.price,
  }));
  return bestSpot(
    room,
    spots,
    width,
    (spot) => offLand(spot.x - reach, spot.y) + offLand(spot.x + reach, spot.y),
  );
}

/** Beside a sea island, and not on its neighbour. */
function spotBeside(room: Room, island: Island, width: number): Point {
  const { theater, scaleX, scaleY } = room.view;
  const others = theater.islands.filter((other) => other !== island);
  const onOthers = ({ x, y }: Point): number =>
    [x - width / 2, x, x + width / 2].filter((at) =>
      others.some((other) => isLand(other, at / scaleX, y / scaleY)),
    ).length;
  const spots = spotsAround(island, room.view, width);
  return bestSpot(room, spots, width, (spot) => ON_OTHER_LAND * onOthers(spot)) ?? spots[0];
}

function writeName(view: MapView, name: string, { x, y }: Point): void {
  haloText(view, name, x, y, gameState.sectorsSecured.includes(name) ? "#ffe08a" : "#ffffff");
  if (!contestedSector(name)) return;
  setMapType(view, 9, 700);
  haloText(view, "CONTESTED", x, y + 11 * view.lineK, "#ffaa00");
}

/** `key`: the map's key, which hides what lies under it. */
export function drawSectorLabels(view: MapView, key: Box | null, player: Point | null): void {
  const { ctx, theater, lineK } = view;
  const room: Room = { view, marks: marksOnMap(view, player), taken: key ? [grown(key, KEY_GAP)] : [] };
  ctx.textAlign = "center";
  ctx.textBaseline = "middle";
  for (const island of theater.islands) {
    setMapType(view);
    const width = ctx.measureText(island.name).width + 4;
    const inside = island.landmass && spotInside(room, island, width);
    const spot = inside ?? spotBeside(room, island, width);
    room.taken.push(boxAt(spot, width, HEIGHT * lineK));
    writeName(view, island.name, spot);
  }
}
