/** Short-lived things of one kind, oldest first. */
export class ShortLived<T> {
  all: T[] = [];

  /** Past `limit` things the oldest makes room. */
  constructor(private readonly limit = Infinity) {}

  get count(): number {
    return this.all.length;
  }

  add(thing: T): T {
    if (this.count >= this.limit) this.all.shift();
    this.all.push(thing);
    return thing;
  }

  /** Moves everything on by one tick and drops those whose `step` says that they have ended. */
  advance(step: (thing: T) => boolean): void {
    const before = this.all;
    // What a step adds has its own first one in the next tick.
    this.all = [];
    const kept = before.filter(step);
    this.all = this.all.length > 0 ? kept.concat(this.all) : kept;
  }

  clear(): void {
    this.all = [];
  }
}
