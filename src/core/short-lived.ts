/** Short-lived things of one kind, oldest first. */
export class ShortLived<T> {
  readonly all: T[] = [];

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
    const { all } = this;
    const before = all.length;
    let kept = 0;
    for (let i = 0; i < all.length; i++) {
      // What a step adds has its own first one in the next tick.
      if (i >= before || step(all[i])) all[kept++] = all[i];
    }
    all.length = kept;
  }

  clear(): void {
    this.all.length = 0;
  }
}
