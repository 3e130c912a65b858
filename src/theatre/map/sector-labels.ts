/** The sectors' names, each where it hides no other and, if it can, no symbol. */

import { isSecured } from "../../core/campaign/mission.js";
import type { Point } from "../../core/geometry.js";
import { carrier, carrierPivotWorld } from "../../core/ship/carrier.js";
import type { Island } from "../../core/world/island.js";
import { shownName } from "../../core/world/shown-name.js";
import type { Theatre } from "../../core/world/theatre.js";
import { pointInPolygon } from "../../landscape/index.js";
import { contestedSector } from "../../missions/index.js";
import { isLand } from "./borders.js";
import { type Box, keyBox } from "./map-key.js";
import { haloText, type MapView, mapView, setMapType } from "./map-view.js";

/** A label's height and its distance from the coast that it stands by. */
const HEIGHT = 12;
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
/** What it costs a sea island's name to lie on its own land, and to stand where it seems to be another's. */
const ON_OWN_LAND = 1.5;
const OTHERS_NAME = 6;
/** Another's coast is so many times as far away as its own. */
const OWN_NEARER = 1.6;

/** What a name had better not cover, on the map. */
interface Mark extends Point {
  r: number;
}

function marksOnMap({ theater, sites, scaleX, scaleY, iconK, lineK }: MapView, player: Point | null): Mark[] {
  const marks: Mark[] = [];
  const mark = ({ x, y }: Point, r: number): void => {
    marks.push({ x: x * scaleX, y: y * scaleY, r });
  };
  for (const site of sites) mark(site, SYMBOL * lineK);
  for (const { airports } of theater.islands) for (const airport of airports) mark(airport, SYMBOL * iconK);
  if (carrier.active) mark(carrierPivotWorld(), SYMBOL * iconK);
  if (player) mark(player, MARKER * iconK);
  return marks;
}

/** Ways round an island in which its name is tried, and their prices: below it, above it, to the east, to the west. */
const WAYS = 16;
const SIDES: readonly Spot[] = [
  { x: 0, y: 1, price: 0 },
  { x: 0, y: -1, price: 0.3 },
  { x: 1, y: 0, price: 0.6 },
  { x: -1, y: 0, price: 0.9 },
];
/** Steps in which a name moves off its island until it is clear of the coast. */
const OFF_STEP = 3;

/** How far a name lies from an island's coast on the map; 0 over its land. */
function coastDistance(island: Island, { x, y, w, h }: Box, { scaleX, scaleY }: MapView): number {
  if (isLand(island, (x + w / 2) / scaleX, (y + h / 2) / scaleY)) return 0;
  let least = Infinity;
  for (const point of island.points) {
    const dx = Math.max(x - point.x * scaleX, 0, point.x * scaleX - x - w);
    const dy = Math.max(y - point.y * scaleY, 0, point.y * scaleY - y - h);
    least = Math.min(least, dx * dx + dy * dy);
  }
  return Math.sqrt(least);
}

/** Round a coast, each as near to it as type may stand. */
function spotsAround(island: Island, view: MapView, width: number): Spot[] {
  const { scaleX, scaleY, lineK } = view;
  const spots: Spot[] = [];
  for (let way = 0; way < WAYS; way++) {
    const angle = (way / WAYS) * 2 * Math.PI;
    const dx = Math.cos(angle);
    const dy = Math.sin(angle);
    const spot = { x: island.x * scaleX, y: island.y * scaleY, price: 0 };
    while (coastDistance(island, boxAt(spot, width, HEIGHT * lineK), view) < SIDE_GAP * lineK) {
      spot.x += OFF_STEP * lineK * dx;
      spot.y += OFF_STEP * lineK * dy;
    }
    const prices = SIDES.map((side) => side.price + 1 - (side.x * dx + side.y * dy));
    spots.push({ ...spot, price: Math.min(...prices) });
  }
  return spots;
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

/** From an island's or a sector's middle outwards. */
function stepsFrom({ x, y }: Point, { scaleX, scaleY, lineK }: MapView): Spot[] {
  return STEPS.map((step) => ({
    x: x * scaleX + step.x * lineK,
    y: y * scaleY + step.y * lineK,
    price: step.price,
  }));
}

/** In a sector: near its middle, and with both ends on its own land if that is wide enough. */
function spotInside(room: Room, island: Island, width: number): Point | null {
  const { scaleX, scaleY, lineK } = room.view;
  const reach = width / 2 + BORDER_GAP * lineK;
  const offLand = (px: number, py: number): number =>
    pointInPolygon(px / scaleX, py / scaleY, island.points) ? 0 : OFF_LAND;
  return bestSpot(
    room,
    stepsFrom(island, room.view),
    width,
    (spot) => offLand(spot.x - reach, spot.y) + offLand(spot.x + reach, spot.y),
  );
}

/** By a sea island, and nearer to it than to any other; where the sea is too crowded, on its own land. */
function spotBeside(room: Room, island: Island, width: number): Point | null {
  const { view } = room;
  const others = view.theater.islands.filter((other) => other !== island);
  const reach = SIDE_GAP + OFF_STEP;
  const seemsOthers = (spot: Point): number => {
    const box = boxAt(spot, width, HEIGHT * view.lineK);
    const own = Math.min(coastDistance(island, box, view), reach * view.lineK);
    return others.some((other) => coastDistance(other, box, view) < OWN_NEARER * own) ? OTHERS_NAME : 0;
  };
  const onLand = stepsFrom(island, view).map((spot) => ({ ...spot, price: spot.price + ON_OWN_LAND }));
  const spots = [...spotsAround(island, view, width), ...onLand].sort((a, b) => a.price - b.price);
  return bestSpot(room, spots, width, seemsOthers);
}

function writeName(view: MapView, name: string, { x, y }: Point): void {
  haloText(view, shownName(name), x, y, isSecured(name) ? "#ffe08a" : "#ffffff");
  if (!contestedSector(name)) return;
  setMapType(view, 9, 700);
  haloText(view, "CONTESTED", x, y + 11 * view.lineK, "#ffaa00");
}

interface Name extends Point {
  island: Island;
  width: number;
}

/**
 * Finds every name its place, the sectors' first: they have only their own land. `key`: the map's key, which hides what
 * lies under it. A name without any room is left out.
 */
function placeNames(view: MapView, key: Box | null, player: Point | null): Name[] {
  const { ctx, theater, lineK } = view;
  const room: Room = { view, marks: marksOnMap(view, player), taken: key ? [grown(key, KEY_GAP)] : [] };
  const names: Name[] = [];
  setMapType(view);
  for (const island of theater.islands) {
    const width = ctx.measureText(shownName(island.name)).width + 4;
    const spot = (island.landmass && spotInside(room, island, width)) ?? spotBeside(room, island, width);
    if (!spot) continue;
    const lines = contestedSector(island.name) ? 2 : 1;
    room.taken.push({ ...boxAt(spot, width, HEIGHT * lineK), h: lines * HEIGHT * lineK });
    names.push({ island, width, x: spot.x, y: spot.y });
  }
  return names;
}

/** The names and the key. A key that leaves a name without room is left out itself. */
export function placeNamesAndKey(view: MapView, player: Point | null): { names: Name[]; key: Box | null } {
  const key = view.live ? null : keyBox(view, player);
  const names = placeNames(view, key, player);
  if (!key || names.length === view.theater.islands.length) return { names, key };
  return { names: placeNames(view, null, player), key: null };
}

export function drawNames(view: MapView, names: readonly Name[]): void {
  const { ctx } = view;
  ctx.textAlign = "center";
  ctx.textBaseline = "middle";
  for (const { island, x, y } of names) {
    setMapType(view);
    writeName(view, island.name, { x, y });
  }
}

/** On paper names are dark, and their outline is the paper. */
const INK = "#1d1710";
const PAPER = "rgba(236, 227, 203, 0.75)";

/** Writes the names on a print of the map, `size` times as large as on the laptop and clear of a place that is taken. */
export function printNames(
  theater: Theatre,
  ctx: CanvasRenderingContext2D,
  side: number,
  size: number,
  taken: Box,
): void {
  const view = mapView(theater, ctx, side, side, { live: true, lineK: size });
  const names = placeNames(view, taken, null);
  ctx.textAlign = "center";
  ctx.textBaseline = "middle";
  for (const { island, x, y } of names) haloText(view, shownName(island.name), x, y, INK, PAPER);
}
