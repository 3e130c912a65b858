/**
 * A binary heap of grid cells, the least key on top. Equal keys keep a fixed order (a cell only passes one whose key
 * is strictly larger), because rivers and highways follow the order in which cells come off it.
 */

import { longer } from "../../core/longer.js";

export class CellHeap {
  private cell_k = new Int32Array(1024);
  private key_k = new Float64Array(1024);
  private count = 0;

  get empty(): boolean {
    return this.count === 0;
  }

  /** The top cell's key; the heap must not be empty. */
  get least(): number {
    return this.key_k[0];
  }

  clear(): void {
    this.count = 0;
  }

  push(cell: number, key: number): void {
    if (this.count === this.cell_k.length) {
      this.cell_k = longer(this.cell_k);
      this.key_k = longer(this.key_k);
    }
    const { cell_k, key_k } = this;
    let k = this.count++;
    while (k > 0) {
      const parent = (k - 1) >> 1;
      if (key_k[parent] <= key) break;
      cell_k[k] = cell_k[parent];
      key_k[k] = key_k[parent];
      k = parent;
    }
    cell_k[k] = cell;
    key_k[k] = key;
  }

  /** Takes the top cell off; the heap must not be empty. */
  pop(): number {
    const { cell_k, key_k } = this;
    const top = cell_k[0];
    const count = --this.count;
    const cell = cell_k[count];
    const key = key_k[count];
    let k = 0;
    for (let child = 1; child < count; child = 2 * k + 1) {
      if (child + 1 < count && key_k[child + 1] < key_k[child]) child++;
      if (key_k[child] >= key) break;
      cell_k[k] = cell_k[child];
      key_k[k] = key_k[child];
      k = child;
    }
    cell_k[k] = cell;
    key_k[k] = key;
    return top;
  }
}
