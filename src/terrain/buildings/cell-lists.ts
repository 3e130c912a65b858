/** Lists of numbers by square of the map: chains in typed arrays, since a town has tens of thousands of entries. */

import { longer } from "../../core/longer.js";

/** Side of a square, world units. */
const CELL = 128;
/** The squares repeat after so many: what lies 8 km further on shares a list, and its place tells it apart. */
const SIDE = 64;

/** The column or row of squares that holds a coordinate. */
export function cellOf(v: number): number {
  return Math.floor(v / CELL);
}

export class CellLists {
  /** Each square's first link; 0 ends a list. */
  private readonly first_c = new Int32Array(SIDE * SIDE);
  private item_l: Int32Array;
  private next_l: Int32Array;
  private links = 1;

  /** With room for so many entries from the start. */
  constructor(room: number) {
    this.item_l = new Int32Array(room);
    this.next_l = new Int32Array(room);
  }

  clear(): void {
    this.first_c.fill(0);
    this.links = 1;
  }

  /** Lists an item in every square that lies within `reach` of a point, east and west, north and south. */
  add(item: number, x: number, y: number, reach: number): void {
    const lastColumn = cellOf(x + reach);
    const lastRow = cellOf(y + reach);
    for (let column = cellOf(x - reach); column <= lastColumn; column++)
      for (let row = cellOf(y - reach); row <= lastRow; row++) this.link(item, column, row);
  }

  private link(item: number, column: number, row: number): void {
    if (this.links === this.item_l.length) {
      this.item_l = longer(this.item_l);
      this.next_l = longer(this.next_l);
    }
    const cell = (column & (SIDE - 1)) * SIDE + (row & (SIDE - 1));
    const link = this.links++;
    this.item_l[link] = item;
    this.next_l[link] = this.first_c[cell];
    this.first_c[cell] = link;
  }

  /** The first link of a square's list, the latest entry; 0 where nothing is listed. */
  first(column: number, row: number): number {
    return this.first_c[(column & (SIDE - 1)) * SIDE + (row & (SIDE - 1))];
  }

  next(link: number): number {
    return this.next_l[link];
  }

  item(link: number): number {
    return this.item_l[link];
  }
}
