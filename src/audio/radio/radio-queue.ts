/**
 * One call at a time on the air, the most urgent first. A call is never cut off; one that has waited too long while the
 * radio was free is dropped, since old news misleads.
 */

import { warTime } from "../../core/time/clock.js";
import { waitInPlay } from "../../core/time/waits.js";
import type { RadioOptions } from "../sound-records.js";

/** Silence between two calls, ms, and what chance adds. */
const GAP_MS = 250;
const GAP_MORE_MS = 400;
/** What passes between a call and its turn on a free radio, ms, at most. */
const AT_ONCE_MS = 50;

/** Puts one call on the air; true once it has played to its end, false when it cannot be had. */
export type Broadcast = (source: string, options: RadioOptions) => Promise<boolean>;

interface Call {
  source: string;
  options: RadioOptions;
  priority: number;
  /** Milliseconds waited while the radio was free, and since when it waits. */
  waited: number;
  since: number;
  finish: (wasHeard: boolean) => void;
}

export class RadioQueue {
  private readonly waiting: Call[] = [];
  private current: Call | null = null;
  private isServing = false;

  constructor(private readonly broadcast: Broadcast) {}

  get isBusy(): boolean {
    return this.current !== null || this.waiting.length > 0;
  }

  /** True once the call has played to its end, false when it was dropped. */
  call(source: string, options: RadioOptions): Promise<boolean> {
    return new Promise((finish) => {
      const { priority = 1 } = options;
      const call = { source, options, priority, waited: 0, since: warTime(), finish };
      // Equals keep their order.
      const place = this.waiting.findIndex((other) => other.priority < priority);
      this.waiting.splice(place < 0 ? this.waiting.length : place, 0, call);
      this.wake();
    });
  }

  private wake(): void {
    if (this.isServing) return;
    this.isServing = true;
    // Calls of one moment are sorted before the first of them goes on the air.
    queueMicrotask(() => void this.serve());
  }

  /** Drops the waiting calls that match. */
  drop(matches: (source: string) => boolean): void {
    for (let i = this.waiting.length - 1; i >= 0; i--)
      if (matches(this.waiting[i].source)) this.waiting.splice(i, 1)[0].finish(false);
  }

  private async serve(): Promise<void> {
    for (let call = this.waiting.shift(); call; call = this.waiting.shift()) {
      const { maxWait = 4 } = call.options;
      const waited = call.waited + warTime() - call.since;
      if (waited > maxWait * 1000 + AT_ONCE_MS) {
        call.finish(false);
        continue;
      }
      this.current = call;
      for (const other of this.waiting) other.waited += warTime() - other.since;
      const wasHeard = await this.broadcast(call.source, call.options);
      for (const other of this.waiting) other.since = warTime();
      this.current = null;
      call.finish(wasHeard);
      if (!wasHeard) continue;
      void waitInPlay(GAP_MS + GAP_MORE_MS * Math.random()).then(() => this.wake());
      break;
    }
    this.isServing = false;
  }
}
