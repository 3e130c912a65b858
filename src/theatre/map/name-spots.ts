/** Where a name may stand on the map: a sector's on its own land, a sea island's beside it. */

import { THEATER_SIZE } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import type { Island } from "../../core/world/island.js";
import { rasterize } from "../../landscape/index.js";
import { isLand } from "./borders.js";
import type { Box } from "./map-key.js";
import type { MapView } from "./map-view.js";

/** The middle of a name, and what it costs to set it there. */
export interface Spot extends Point {
  price: number;
}

/** The map in so many cells a side: `owner_c` holds whose land each one is, by islands' numbers from 1 on, or 0 for the sea. */
const CELLS = 80;

export function landOwners(islands: readonly Island[]): Uint8Array {
  const owner_c = new Uint8Array(CELLS * CELLS);
  islands.forEach(({ points }, i) => {
    const isInside_c = rasterize(points, CELLS, CELLS, THEATER_SIZE / CELLS);
    for (let c = 0; c < owner_c.length; c++) if (isInside_c[c]) owner_c[c] = i + 1;
  });
  return owner_c;
}

/** To stand nearer to the middle of its land by so much, a name covers one more symbol. */
const FAR = 45;

/** Everywhere on a sector's or an island's own land, from its middle outwards. */
export function spotsOnLand(view: MapView, owner_c: Uint8Array, island: Island): Spot[] {
  const { w, h, theater, scaleX, scaleY, lineK } = view;
  const own = theater.islands.indexOf(island) + 1;
  const spots: Spot[] = [];
  for (let c = 0; c < owner_c.length; c++) {
    if (owner_c[c] !== own) continue;
    const x = (((c % CELLS) + 0.5) / CELLS) * w;
    const y = ((Math.floor(c / CELLS) + 0.5) / CELLS) * h;
    const far = Math.hypot(x - island.x * scaleX, y - island.y * scaleY);
    spots.push({ x, y, price: far / (FAR * lineK) });
  }
  return spots.sort((a, b) => a.price - b.price);
}

/** What it costs a name to lie wholly over the sea, and wholly over a neighbour. It is looked at in so many points. */
const OVER_SEA = 1.5;
const OVER_NEIGHBOUR = 8;
const LOOKS_X = 7;
const LOOKS_Y = 2;

/** What a sector's name costs for reaching over the border. */
export function costAbroad(view: MapView, owner_c: Uint8Array, island: Island, box: Box): number {
  const own = view.theater.islands.indexOf(island) + 1;
  let cost = 0;
  for (let i = 0; i < LOOKS_X; i++)
    for (let j = 0; j < LOOKS_Y; j++) {
      const column = Math.floor(((box.x + (i / (LOOKS_X - 1)) * box.w) / view.w) * CELLS);
      const row = Math.floor(((box.y + (j / (LOOKS_Y - 1)) * box.h) / view.h) * CELLS);
      const owner = owner_c[row * CELLS + column];
      if (owner !== own) cost += owner === 0 ? OVER_SEA : OVER_NEIGHBOUR;
    }
  return cost / (LOOKS_X * LOOKS_Y);
}

/** Ways round an island in which its name is tried, and their prices: below it, above it, to the east, to the west. */
const WAYS = 16;
const SIDES: readonly Spot[] = [
  { x: 0, y: 1, price: 0 },
  { x: 0, y: -1, price: 0.3 },
  { x: 1, y: 0, price: 0.6 },
  { x: -1, y: 0, price: 0.9 },
];
/** The distance that type keeps from the coast, and the steps in which it moves off until it is there. */
const SIDE_GAP = 4;
const OFF_STEP = 3;
/** What it costs a name to lie as near to another island as to its own, and at most; it falls soon with the distance. */
const OTHERS_NAME = 9;
const MOST_OTHERS = 36;

export function boxAt({ x, y }: Point, w: number, h: number): Box {
  return { x: x - w / 2, y: y - h / 2, w, h };
}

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

/** Round a coast, each as near to it as a name of that size may stand. */
export function spotsBeside(view: MapView, island: Island, w: number, h: number): Spot[] {
  const { scaleX, scaleY, lineK } = view;
  const others = view.theater.islands.filter((other) => other !== island);
  const spots: Spot[] = [];
  for (let way = 0; way < WAYS; way++) {
    const angle = (way / WAYS) * 2 * Math.PI;
    const dx = Math.cos(angle);
    const dy = Math.sin(angle);
    const spot = { x: island.x * scaleX, y: island.y * scaleY, price: 0 };
    const toCoast = (): number => coastDistance(island, boxAt(spot, w, h), view);
    let own = toCoast();
    for (; own < SIDE_GAP * lineK; own = toCoast()) {
      spot.x += OFF_STEP * lineK * dx;
      spot.y += OFF_STEP * lineK * dy;
    }
    spot.price = Math.min(...SIDES.map((side) => side.price + 1 - (side.x * dx + side.y * dy)));
    const box = boxAt(spot, w, h);
    const nearest = Math.min(...others.map((neighbour) => coastDistance(neighbour, box, view)));
    spot.price += Math.min(MOST_OTHERS, OTHERS_NAME * (own / nearest) ** 2);
    spots.push(spot);
  }
  return spots.sort((a, b) => a.price - b.price);
}
