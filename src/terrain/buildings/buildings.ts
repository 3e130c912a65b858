/** A piece's town buildings, column by column, since a theatre has half a million. Places are local to the piece. */

import { UNITS_PER_METRE } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { longer } from "../../core/longer.js";
import { BUILDING_TYPES, type BuildingType } from "../building-types.js";
import { CellLists, cellOf } from "./cell-lists.js";
import { overlap, type Rectangle } from "./rectangles.js";

/** A house on a street: its front lies along (ux, uy) and faces (nx, ny). */
export interface Building extends Rectangle {
  type: BuildingType;
  /** The picture that shows it from its side: its rotation frame, 0 to 15. */
  k: number;
}

/** The pictures show 16 fronts, this far apart; the first points here, radians from east with y south. */
export const FRONT_STEP = Math.PI / 8;
export const FIRST_FRONT = 0.75 * Math.PI;

/** The unit vectors that the pictures' fronts face along, flat x, y. */
const facing_k = Float64Array.from({ length: 32 }, (_, i) => {
  const angle = FIRST_FRONT - (i >> 1) * FRONT_STEP;
  return i % 2 === 0 ? Math.cos(angle) : Math.sin(angle);
});

const TYPES = Object.keys(BUILDING_TYPES) as BuildingType[];
/** Half extents by type, flat along the street and back from it, world units. */
const half_t = Float64Array.from(
  TYPES.flatMap((type) => [BUILDING_TYPES[type].w, BUILDING_TYPES[type].d]),
  (metres) => (metres * UNITS_PER_METRE) / 2,
);

/** A type's number, for the columns. */
export function typeNumber(type: BuildingType): number {
  return TYPES.indexOf(type);
}

/** From a building's middle back to its rear wall, world units. */
export function halfDepth(t: number): number {
  return half_t[2 * t + 1];
}

/** A building at a place, `t` being its type's number. */
export function buildingAt({ x, y }: Readonly<Point>, t: number, k: number): Building {
  const nx = facing_k[2 * k];
  const ny = facing_k[2 * k + 1];
  return { x, y, ux: -ny, uy: nx, nx, ny, hu: half_t[2 * t], hn: half_t[2 * t + 1], type: TYPES[t], k };
}

/** Room from the start: few cities are larger. */
const USUAL = 9000;

export class Buildings {
  count = 0;
  /** So many, from the first on, are what saves remember; those after them are scenery, as trees are. */
  lasting = 0;
  /** Flat x, y. */
  private place_b = new Float64Array(2 * USUAL);
  private type_b = new Uint8Array(USUAL);
  private k_b = new Uint8Array(USUAL);
  /** Where its entry stands in the list of its tree grid's cell, and the damage it has taken: the flown world's own. */
  entry_b = new Int32Array(USUAL);
  damage_b = new Float32Array(USUAL);
  /** 1 once it has fallen. */
  ruined_b = new Uint8Array(USUAL);
  /** Who reaches into a square. */
  private readonly cells = new CellLists(2 * USUAL);

  add({ x, y, hu, hn, type, k }: Readonly<Building>): void {
    if (this.count === this.k_b.length) this.makeRoom();
    const b = this.count++;
    this.place_b[2 * b] = x;
    this.place_b[2 * b + 1] = y;
    this.type_b[b] = typeNumber(type);
    this.k_b[b] = k;
    this.cells.add(b, x, y, hu + hn);
  }

  /** Puts another building on a part of a standing one's ground, in its place of the list. */
  replace(b: number, { x, y, type, k }: Readonly<Building>): void {
    this.place_b[2 * b] = x;
    this.place_b[2 * b + 1] = y;
    this.type_b[b] = typeNumber(type);
    this.k_b[b] = k;
  }

  private makeRoom(): void {
    this.place_b = longer(this.place_b);
    this.type_b = longer(this.type_b);
    this.k_b = longer(this.k_b);
    this.entry_b = longer(this.entry_b);
    this.damage_b = longer(this.damage_b);
    this.ruined_b = longer(this.ruined_b);
  }

  at(b: number): Building {
    const { place_b, type_b, k_b } = this;
    return buildingAt({ x: place_b[2 * b], y: place_b[2 * b + 1] }, type_b[b], k_b[b]);
  }

  /** True on a footprint grown by `margin`. */
  cover({ x, y }: Readonly<Point>, margin: number): boolean {
    const { cells, place_b, type_b, k_b } = this;
    for (let link = cells.first(cellOf(x), cellOf(y)); link > 0; link = cells.next(link)) {
      const b = cells.item(link);
      const dx = x - place_b[2 * b];
      const dy = y - place_b[2 * b + 1];
      const nx = facing_k[2 * k_b[b]];
      const ny = facing_k[2 * k_b[b] + 1];
      if (
        Math.abs(dy * nx - dx * ny) < half_t[2 * type_b[b]] + margin &&
        Math.abs(dx * nx + dy * ny) < half_t[2 * type_b[b] + 1] + margin
      )
        return true;
    }
    return false;
  }

  /** True when one of them stands within `margin` of another that is planned. */
  touch(planned: Readonly<Building>, margin: number): boolean {
    const { cells, place_b, type_b } = this;
    const { x, y } = planned;
    const reach = planned.hu + planned.hn + margin;
    const lastColumn = cellOf(x + reach);
    const lastRow = cellOf(y + reach);
    for (let column = cellOf(x - reach); column <= lastColumn; column++)
      for (let row = cellOf(y - reach); row <= lastRow; row++)
        for (let link = cells.first(column, row); link > 0; link = cells.next(link)) {
          const b = cells.item(link);
          const t = type_b[b];
          const apart = reach + half_t[2 * t] + half_t[2 * t + 1];
          const square = (place_b[2 * b] - x) ** 2 + (place_b[2 * b + 1] - y) ** 2;
          // Farther apart, some axis separates them at any turn.
          if (square < 2 * apart * apart && overlap(planned, this.at(b), margin)) return true;
        }
    return false;
  }

  /** Those that reach into the squares within `radius` of a point. */
  near({ x, y }: Readonly<Point>, radius: number): number[] {
    const { cells } = this;
    const near = new Set<number>();
    const lastColumn = cellOf(x + radius);
    const lastRow = cellOf(y + radius);
    for (let column = cellOf(x - radius); column <= lastColumn; column++)
      for (let row = cellOf(y - radius); row <= lastRow; row++)
        for (let link = cells.first(column, row); link > 0; link = cells.next(link))
          near.add(cells.item(link));
    return [...near];
  }
}

/** True on a building's footprint grown by `margin`. */
export function buildingBlocked(
  { buildings }: { buildings?: Buildings },
  at: Readonly<Point>,
  margin = 6,
): boolean {
  return buildings?.cover(at, margin) ?? false;
}
