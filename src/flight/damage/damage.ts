/**
 * The jet's wounds. It smokes by its health; once shot down it burns: flames come and go, the controls fail for
 * moments, and small explosions go off aboard.
 */

import { between, chance } from "../../core/chance.js";
import { drawnJet } from "../../core/jet/drawn-jet.js";
import { player, playerCentre } from "../../core/jet/player.js";
import { explode } from "../../effects/index.js";

/** Health in percent at or below which each stage shows. */
export const DAMAGE_STAGES = { light: 75, black: 50, fire: 25 } as const;

/** A burst of flames: until when, and how strong. */
export interface FlameBurst {
  until: number;
  strength: number;
}
/** The stick freezes where it is, or the jet yanks to one side; degrees of bank. */
interface ControlFailure {
  until: number;
  bank: number;
}

/** Ticks count here, not the clock, so that the pause stops them. */
const damageState = {
  tick: 0,
  flames: null as FlameBurst | null,
  nextFlames: 0,
  failure: null as ControlFailure | null,
  nextFailure: 0,
};

/** The first control failure leaves the pilot this many ticks. */
const FIRST_FAILURE = 45;
/** How often the controls freeze instead of yanking. */
const FREEZE_CHANCE = 0.45;
/** Twice a second the wreck may blow up a little. */
const BLAST_EVERY = 30;
const BLAST_CHANCE = 0.12;

/** Shot down and still in the air; a jet out of fuel glides down whole. */
function isBurning(): boolean {
  return player.isCrashing && !player.isFlameout && !player.isExploded;
}

/** The failure that holds the controls now. */
export function controlFailure(): Readonly<ControlFailure> | null {
  return damageState.failure;
}
export function flameBurst(): Readonly<FlameBurst> | null {
  return damageState.flames;
}

function updateFlames(): void {
  const { tick, flames } = damageState;
  if (flames && tick >= flames.until) damageState.flames = null;
  if (damageState.flames || tick < damageState.nextFlames) return;
  const until = tick + between(20, 70);
  damageState.flames = { until, strength: between(0.9, 1.5) };
  damageState.nextFlames = until + between(60, 210);
}

function updateControlFailure(): void {
  const { tick, failure } = damageState;
  if (failure && tick >= failure.until) damageState.failure = null;
  if (damageState.failure || tick < damageState.nextFailure) return;
  const until = tick + between(25, 70);
  const side = chance() < 0.5 ? -1 : 1;
  const bank = chance() < FREEZE_CHANCE ? player.bankAngle : side * between(35, 70);
  damageState.failure = { until, bank };
  damageState.nextFailure = until + between(90, 300);
}

export function updateDamage(): void {
  damageState.tick++;
  if (!isBurning()) {
    damageState.flames = null;
    damageState.failure = null;
    damageState.nextFlames = damageState.tick;
    damageState.nextFailure = damageState.tick + FIRST_FAILURE;
    return;
  }
  player.crashTick++;
  updateFlames();
  updateControlFailure();
  if (player.crashTick % BLAST_EVERY === 0 && chance() < BLAST_CHANCE) {
    const jet = playerCentre();
    const x = jet.x + between(-10, 10);
    const y = jet.y - drawnJet.fieldLift + between(-10, 10);
    explode(x, y, "air", { size: between(0.22, 0.42) });
  }
}
