/** Sorts what is in view from north to south, so that what stands nearer covers what stands behind it. */

import { longer } from "../../core/longer.js";
import { clamp } from "../../core/numbers.js";

/** World units from the farthest to the nearest: the view with half its height more on either side, and tall smoke. */
const STEPS = 8192;

/**
 * A counting sort: it takes the same short time in whatever order the things come. Things are whole numbers whose meaning
 * is the caller's.
 */
export class DepthOrder {
  /** The things in order, once `sort` has run. */
  sorted = new Uint32Array(0);
  count = 0;
  private things = new Uint32Array(1024);
  private steps = new Uint16Array(1024);
  private readonly starts = new Uint32Array(STEPS + 1);
  private farthest = 0;

  /** Starts a frame whose farthest thing stands at a depth, world units. Depths grow southwards. */
  begin(farthest: number): void {
    this.farthest = farthest;
    this.count = 0;
    this.starts.fill(0);
  }

  add(thing: number, depth: number): void {
    if (this.count === this.things.length) {
      this.things = longer(this.things);
      this.steps = longer(this.steps);
    }
    const step = Math.floor(clamp(depth - this.farthest, 0, STEPS - 1));
    this.things[this.count] = thing;
    this.steps[this.count++] = step;
    this.starts[step + 1]++;
  }

  sort(): void {
    const { things, steps, starts, count } = this;
    if (this.sorted.length < things.length) this.sorted = new Uint32Array(things.length);
    for (let step = 0; step < STEPS; step++) starts[step + 1] += starts[step];
    for (let i = 0; i < count; i++) this.sorted[starts[steps[i]]++] = things[i];
  }
}
