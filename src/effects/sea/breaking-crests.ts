/** Which painted version of the breaking crests shows when: shuffled rounds, each version fading into the next. */

import { eased } from "../../core/numbers.js";
import { mulberry32 } from "../../core/seeded-random.js";

export const CREST_VERSIONS = 10;
/** Rounds kept: the present one, its neighbours and a few spare. */
const ROUNDS_KEPT = 9;

const rounds = new Map<number, readonly number[]>();

/** The order of the versions in a round. None follows itself across the edge of two rounds. */
export function roundOrder(round: number): readonly number[] {
  const known = rounds.get(round);
  if (known) return known;
  const draw = mulberry32((Math.imul(round, 2_654_435_761) + 97) >>> 0);
  const order = Array.from({ length: CREST_VERSIONS }, (_, version) => version);
  for (let i = order.length - 1; i > 0; i--) {
    const j = Math.floor(draw() * (i + 1));
    [order[i], order[j]] = [order[j], order[i]];
  }
  if (round > 0 && order[0] === roundOrder(round - 1)[CREST_VERSIONS - 1]) {
    [order[0], order[1]] = [order[1], order[0]];
  }
  if (rounds.size >= ROUNDS_KEPT) rounds.delete(rounds.keys().next().value!);
  rounds.set(round, order);
  return order;
}

function versionAt(step: number): number {
  return roundOrder(Math.floor(step / CREST_VERSIONS))[step % CREST_VERSIONS];
}

/** Writes each version's strength at a moment, in steps since the start; they sum to 1. */
export function crestStrengths(moment: number, strengths: Float32Array): void {
  const step = Math.floor(moment);
  const next = eased(moment - step);
  strengths.fill(0);
  strengths[versionAt(step)] = 1 - next;
  strengths[versionAt(step + 1)] += next;
}
