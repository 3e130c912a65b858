/**
 * The highways of a landmass. No map shows them, so nobody who waits for a theatre waits for them: they are planned when
 * the first ground is built, bit by bit like that, or at once for whoever asks before.
 */

import { finishNow, type Work } from "../../core/time/time-sliced-job.js";
import type { CanyonDeck, Landmass } from "../landmass/landmass.js";
import { canyonDecks } from "./canyon-bridges.js";
import type { Highway } from "./highway.js";
import { HighwayIndex } from "./highway-index.js";
import { planHighways } from "./plan-highways.js";
import { type BuiltUp, builtUpGround } from "./road-grid.js";

interface Highways {
  lines: Highway[];
  index: HighwayIndex;
  /** Their stretches over the canyon. */
  decks: CanyonDeck[];
}

export class HighwayPlan {
  private readonly highways: Highways = { lines: [], index: new HighwayIndex([]), decks: [] };
  private work: Work | null = null;

  /** They keep off what stands on the sectors now: balancing and the war take some of it away. */
  joinSectors(landmass: Landmass): void {
    this.work = this.plan(landmass, builtUpGround(landmass.islands));
  }

  /** What is left to plan. Several may work on it in turn. */
  *rest(): Work {
    while (this.work) {
      const unit = this.work.next();
      if (unit.done) this.work = null;
      else yield unit.value;
    }
  }

  get finished(): Highways {
    if (this.work) finishNow(this.rest());
    return this.highways;
  }

  private *plan(landmass: Landmass, builtUp: readonly BuiltUp[]): Work {
    const { relief } = landmass;
    const { highways } = this;
    highways.lines = yield* planHighways(landmass, builtUp);
    highways.decks = relief?.kind === "canyon" ? canyonDecks(highways.lines, relief) : [];
    yield "go on";
    highways.index = new HighwayIndex(highways.lines);
  }
}
