/** What the pilot's left hand does on the glide: a few bursts of power, each fainter, then idle. It is only heard. */

import { chance } from "../../core/chance.js";
import type { ThrottleKnot } from "../../core/jet/player.js";
import { asShare, eased } from "../../core/numbers.js";

/** Share of the glide from which on the throttle stays at idle. */
const IDLE_FROM = 0.9;

/** `from`: how far the throttle was pulled back at the capture. */
export function landingEnginePlan(from: number): ThrottleKnot[] {
  const plan: ThrottleKnot[] = [[0, asShare(from)]];
  const count = chance() < 0.5 ? 3 : 4;
  for (let i = 1; i <= count; i++) {
    const progress = (IDLE_FROM * i) / (count + 1);
    const left = 1 - progress / IDLE_FROM;
    const isBurst = i % 2 === 1;
    const pulledBack = isBurst ? 1 - (0.25 + 0.35 * chance()) * (0.5 + left) : 1 - 0.12 * chance() * left;
    plan.push([progress + (chance() - 0.5) * 0.06, asShare(pulledBack)]);
  }
  plan.push([IDLE_FROM, 1]);
  return plan;
}

/** How far the throttle is pulled back at a share of the glide, eased from knot to knot. */
export function landingEngineAt(plan: readonly ThrottleKnot[], progress: number): number {
  for (let i = 1; i < plan.length; i++) {
    const [toProgress, to] = plan[i];
    if (progress >= toProgress) continue;
    const [fromProgress, from] = plan[i - 1];
    const u = asShare((progress - fromProgress) / (toProgress - fromProgress));
    return from + (to - from) * eased(u);
  }
  return 1;
}
