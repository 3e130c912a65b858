/** The sectors' names: each takes the best spot that the others leave it, and none is left out. */

import { isSecured } from "../../core/campaign/mission.js";
import type { Point } from "../../core/geometry.js";
import { carrier, carrierPivotWorld } from "../../core/ship/carrier.js";
import type { Island } from "../../core/world/island.js";
import { shownName } from "../../core/world/shown-name.js";
import type { Theatre } from "../../core/world/theatre.js";
import { contestedSector } from "../../missions/index.js";
import { LABEL_RISE, liveMarks } from "./friendlies.js";
import { type Box, keyBox } from "./map-key.js";
import { haloText, type MapView, mapView, setMapType } from "./map-view.js";
import { boxAt, costAbroad, landOwners, type Spot, spotsBeside, spotsOnLand } from "./name-spots.js";
import { hintRadius } from "./remnant-hints.js";

/** What a name had better not cover, and what it costs to. */
interface Mark extends Box {
  price: number;
}

/** Half a symbol's side, and the player's marker's radius. The marker and the labels of those in the air hide names. */
const SYMBOL = 4;
const MARKER = 12;
const UNDER_MARKER = 5;
const UNDER_LABEL = 5;
/** Who looks for the last enemies looks for their circles. */
const OVER_HINT = 4;
/** To cover another name, or to lie under the key, costs more than anything else. */
const CLASH = 30;
/** Room for type's dark outline beside the key, and between two names: close together they would read as one. */
const KEY_GAP = 3;
const GAP_X = 7;
const GAP_Y = 4;

function marksOnMap(view: MapView, player: Point | null): Mark[] {
  const { ctx, theater, sites, hints, scaleX, scaleY, iconK, lineK, live } = view;
  const marks: Mark[] = [];
  const mark = ({ x, y }: Point, r: number, price = 1): void => {
    marks.push({ x: x * scaleX - r, y: y * scaleY - r, w: 2 * r, h: 2 * r, price });
  };
  for (const site of sites) mark(site, SYMBOL * lineK);
  for (const { airports } of theater.islands) for (const airport of airports) mark(airport, SYMBOL * iconK);
  for (const hint of hints) mark(hint, hintRadius(view), OVER_HINT);
  if (carrier.active) mark(carrierPivotWorld(), SYMBOL * iconK);
  if (player) mark(player, MARKER * iconK, UNDER_MARKER);
  if (live)
    for (const { x, y, label } of liveMarks()) {
      const w = ctx.measureText(label).width;
      const foot = y * scaleY - LABEL_RISE * lineK;
      marks.push({
        x: x * scaleX - w / 2,
        y: foot - HEIGHT * lineK,
        w,
        h: HEIGHT * lineK,
        price: UNDER_LABEL,
      });
    }
  return marks;
}

function grown({ x, y, w, h }: Box, dx: number, dy: number): Box {
  return { x: x - dx, y: y - dy, w: w + 2 * dx, h: h + 2 * dy };
}

function overlaps(a: Box, b: Box): boolean {
  return a.x < b.x + b.w && b.x < a.x + a.w && a.y < b.y + b.h && b.y < a.y + a.h;
}

/** How a name may be set: in one line, in two, and then in smaller letters, each the dearer. */
const SETTINGS = [
  { isSplit: false, size: 1, price: 0 },
  { isSplit: true, size: 1, price: 0.4 },
  { isSplit: true, size: 0.85, price: 3 },
  { isSplit: true, size: 0.7, price: 9 },
] as const;
/** A name's height, and each further line's. */
const HEIGHT = 12;
const LINE = 10.5;
/** Its outline's width on both sides together. */
const HALO = 4;
/** Stands below a contested sector's name. */
const CONTESTED = { text: "CONTESTED", px: 9, height: 11 };
/** What it costs a sea island's name to hide its own land. */
const ON_ISLAND = 7;

/** A name as it is set, and the spots for it, the cheapest first. */
interface Setting {
  lines: readonly string[];
  /** Its letters beside the map's other type. */
  size: number;
  w: number;
  h: number;
  price: number;
  spots: readonly Spot[];
}

function settings(view: MapView, owner_c: Uint8Array, island: Island): Setting[] {
  const { ctx, lineK } = view;
  const name = shownName(island.name);
  const isContested = contestedSector(island.name);
  const widthOf = (text: string): number => ctx.measureText(text).width;
  const onLand = spotsOnLand(view, owner_c, island);
  const onIsland = onLand.map((spot) => ({ ...spot, price: spot.price + ON_ISLAND }));
  return SETTINGS.map(({ isSplit, size, price }) => {
    const lines = isSplit ? name.split(" ") : [name];
    const wordsW = Math.max(...lines.map(widthOf)) * size;
    const w = Math.max(wordsW, isContested ? widthOf(CONTESTED.text) : 0) + HALO * lineK;
    const wordsH = (HEIGHT + (lines.length - 1) * LINE) * size;
    const h = (wordsH + (isContested ? CONTESTED.height : 0)) * lineK;
    const spots = island.landmass
      ? onLand
      : [...spotsBeside(view, island, w, h), ...onIsland].sort((a, b) => a.price - b.price);
    return { lines, size, w, h, price, spots };
  });
}

/** A name in its place. */
interface Name extends Box {
  island: Island;
  lines: readonly string[];
  size: number;
  cost: number;
}

/** What all names share the map with. */
interface Room {
  view: MapView;
  owner_c: Uint8Array;
  marks: readonly Mark[];
}

function isOnMap(view: MapView, { x, y, w, h }: Box): boolean {
  return x >= 0 && x + w < view.w && y >= 0 && y + h < view.h;
}

/** The best way to set a name beside what is taken. Without any it stands in the middle of its land. */
function bestName(
  { view, owner_c, marks }: Room,
  island: Island,
  ways: readonly Setting[],
  taken: readonly Box[],
): Name {
  const middle = { x: island.x * view.scaleX, y: island.y * view.scaleY };
  let best: Name = {
    ...boxAt(middle, ways[0].w, ways[0].h),
    island,
    lines: ways[0].lines,
    size: 1,
    cost: CLASH,
  };
  let least = Infinity;
  for (const { lines, size, w, h, price, spots } of ways)
    for (const spot of spots) {
      let cost = price + spot.price;
      if (cost >= least) break;
      const box = boxAt(spot, w, h);
      if (!isOnMap(view, box)) continue;
      if (island.landmass) cost += costAbroad(view, owner_c, island, box);
      for (const other of taken) if (overlaps(box, other)) cost += CLASH;
      if (cost >= least) continue;
      for (const mark of marks) if (overlaps(box, mark)) cost += mark.price;
      if (cost >= least) continue;
      best = { ...box, island, lines, size, cost };
      least = cost;
    }
  return best;
}

/** So much more than alone on the map each name may pay, before the places are given out again, at most so often. */
const FAIR = 1.5;
const TRIES = 8;

/**
 * Finds every name its place: one chooses after the other, and who comes off badly chooses earlier the next time.
 * `hidden`: what hides all that lies under it.
 */
function placeNames(view: MapView, player: Point | null, hidden: readonly Box[]): Name[] {
  const { theater, lineK } = view;
  setMapType(view);
  const room: Room = { view, owner_c: landOwners(theater.islands), marks: marksOnMap(view, player) };
  const choosers = theater.islands.map((island) => {
    const ways = settings(view, room.owner_c, island);
    return { island, ways, alone: bestName(room, island, ways, hidden).cost, grief: 0 };
  });
  let best: Name[] = [];
  let least = Infinity;
  for (let tries = 0, worst = Infinity; tries < TRIES && worst > FAIR; tries++) {
    const names: Name[] = [];
    const taken = [...hidden];
    worst = 0;
    for (const chooser of choosers) {
      const name = bestName(room, chooser.island, chooser.ways, taken);
      names.push(name);
      taken.push(grown(name, GAP_X * lineK, GAP_Y * lineK));
      chooser.grief += name.cost - chooser.alone;
      worst = Math.max(worst, name.cost - chooser.alone);
    }
    const cost = names.reduce((sum, name) => sum + name.cost, 0);
    if (cost < least) best = names;
    least = Math.min(least, cost);
    choosers.sort((a, b) => b.grief - a.grief);
  }
  return best;
}

/** The names and the key. A key that leaves a name without room is left out itself. */
export function placeNamesAndKey(view: MapView, player: Point | null): { names: Name[]; key: Box | null } {
  const key = view.live ? null : keyBox(view, player);
  if (!key) return { names: placeNames(view, player, view.covered), key };
  const hidden = grown(key, KEY_GAP, KEY_GAP);
  const names = placeNames(view, player, [...view.covered, hidden]);
  return names.some((name) => overlaps(name, hidden))
    ? { names: placeNames(view, player, view.covered), key: null }
    : { names, key };
}

function writeName(view: MapView, { x, y, w, lines, size }: Name, colour: string, halo?: string): void {
  setMapType(view, 11 * size);
  lines.forEach((line, i) => {
    haloText(view, line, x + w / 2, y + (HEIGHT / 2 + i * LINE) * size * view.lineK, colour, halo);
  });
}

export function drawNames(view: MapView, names: readonly Name[]): void {
  const { ctx, lineK } = view;
  ctx.textAlign = "center";
  ctx.textBaseline = "middle";
  for (const name of names) {
    writeName(view, name, isSecured(name.island.name) ? "#ffe08a" : "#ffffff");
    if (!contestedSector(name.island.name)) continue;
    setMapType(view, CONTESTED.px, 700);
    const y = name.y + name.h - (CONTESTED.height / 2) * lineK;
    haloText(view, CONTESTED.text, name.x + name.w / 2, y, "#ffaa00");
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
  const view = mapView(theater, ctx, side, side, { lineK: size });
  const names = placeNames(view, null, [taken]);
  ctx.textAlign = "center";
  ctx.textBaseline = "middle";
  for (const name of names) writeName(view, name, INK, PAPER);
}
