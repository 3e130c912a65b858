/**
 * Short-lived things of one kind, oldest first. There are thousands a second, so the records of those that have ended
 * are used again, and the list never shrinks: one that does is laid out anew each time it grows.
 */
export class ShortLived<T> {
  /** The first `count` live; behind them lie the records that wait for the next ones. */
  readonly all: T[] = [];
  count = 0;

  /** `make` makes a record; past `limit` things the oldest makes room. */
  constructor(
    private readonly make: () => T,
    private readonly limit = Infinity,
  ) {}

  /** The record of a new thing. It still holds an older one's values: set every field. */
  add(): T {
    if (this.count >= this.limit) this.dropOldest();
    if (this.count === this.all.length) this.all.push(this.make());
    return this.all[this.count++];
  }

  /** Moves everything on by one tick and drops those whose `step` says that they have ended. */
  advance(step: (thing: T) => boolean): void {
    const { all, count } = this;
    let kept = 0;
    for (let i = 0; i < this.count; i++) {
      const thing = all[i];
      // What a step adds has its own first one in the next tick.
      if (i < count && !step(thing)) continue;
      all[i] = all[kept];
      all[kept++] = thing;
    }
    this.count = kept;
  }

  /** Somebody holds on to the record of a thing that ends: it is never used again. */
  letGo(thing: T): void {
    this.all[this.all.indexOf(thing)] = this.make();
  }

  clear(): void {
    this.count = 0;
  }

  private dropOldest(): void {
    const [oldest] = this.all;
    this.count--;
    for (let i = 0; i < this.count; i++) this.all[i] = this.all[i + 1];
    this.all[this.count] = oldest;
  }
}
