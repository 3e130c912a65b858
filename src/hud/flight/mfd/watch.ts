/** Tells a display whether anything that it shows has changed, so that it is written only then. */

export class Watch {
  private readonly seen: unknown[] = [];
  private next = 0;
  private count = 0;
  private isNew = false;

  /** Values are handed over in the same order at each look. */
  see(value: unknown): void {
    if (this.seen[this.next] !== value) {
      this.seen[this.next] = value;
      this.isNew = true;
    }
    this.next++;
  }

  /** Ends a look. */
  hasChanged(): boolean {
    const isNew = this.isNew || this.next !== this.count;
    this.count = this.next;
    this.next = 0;
    this.isNew = false;
    return isNew;
  }
}
