/** The deterministic generator behind everything that a theatre generates: same seed text, same theatre. */

/** The 31-multiplier hash of a text over its UTF-16 units, 0 to 2^31. Saves depend on every bit of it. */
export function hashString(text: string): number {
  let hash = 0;
  for (let i = 0; i < text.length; i++) hash = (Math.imul(hash, 31) + text.charCodeAt(i)) | 0;
  return Math.abs(hash);
}

/** One stream of numbers. Each feature draws from a stream of its own, named `<owner's seed>-<feature>`. */
export class SeededRandom {
  /** A whole number of 32 bits. */
  private state: number;

  constructor(seed: string) {
    this.state = hashString(seed);
  }

  /** The next number of the stream, 0 (included) to 1 (excluded). */
  next(): number {
    this.state = (Math.imul(this.state, 1_664_525) + 1_013_904_223) >>> 0;
    return this.state / 2 ** 32;
  }

  /** One draw between `min` and `max`. */
  range(min: number, max: number): number {
    return min + this.next() * (max - min);
  }
}

/** A small fast generator of numbers from 0 (included) to 1 (excluded), for what is drawn per terrain piece. */
export function mulberry32(seed: number): () => number {
  let state = seed | 0;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let t = Math.imul(state ^ (state >>> 15), state | 1);
    t = (t + Math.imul(t ^ (t >>> 7), t | 61)) ^ t;
    return ((t ^ (t >>> 14)) >>> 0) / 4_294_967_296;
  };
}
