/**
 * The end of an enemy fighter, which comes in one of three ways: caught on the ground it blows up where it stands; in
 * the air a fighter breaks up into burning pieces, and an interceptor spins down whole.
 */

import { between, chance } from "../../core/chance.js";
import { away } from "../../core/geometry.js";
import { player, playerCentre } from "../../core/jet/player.js";
import type { EnemyFighter } from "../../core/world/world-target.js";
import { explode, puff, puffKind, rumble, smokePlume } from "../../effects/index.js";
import { breakFighter, type FighterPiece, hasFighterPieces, updateFighterPiece } from "./break-up.js";
import { burnOn, burnPoint, type Falling, fall, startFalling } from "./falling.js";

/** Below this share of its climb it is as good as on the ground. */
const LOW = 0.4;
/** A fighter that blows up this near shakes the jet, world units. */
const NEAR_BLAST = 200;
const FALL_DRAG = 0.985;
const FALL_BEND = 1.6;

/** A whole aircraft that spins down, to its right or left. */
interface SpinDown extends Falling {
  spin: 1 | -1;
}
type Wreck = { pieces: FighterPiece[] } | { whole: SpinDown };

/** What is still in the air of this sortie's. */
const wrecks = new Map<EnemyFighter, Wreck>();

export function wreckOf(fighter: EnemyFighter): Wreck | undefined {
  return wrecks.get(fighter);
}

/** The flown world is set up anew. */
export function clearFighterWrecks(): void {
  wrecks.clear();
}

function shakeJet(fighter: EnemyFighter): void {
  if (player.isLanding || player.isTakingOff || player.ejected || player.alpha <= 0) return;
  if (away(fighter, playerCentre()) <= NEAR_BLAST) rumble(1, 0.8, 450);
}

function blowUpOnGround(x: number, y: number): void {
  explode(x, y, "medium", { size: 0.8, burn: 0.7, loudness: 0.6 });
  smokePlume(x, y, "wreck");
}

/** The kill itself. */
function burst(fighter: EnemyFighter): void {
  const { x, y, ground, fast } = fighter;
  shakeJet(fighter);
  if (ground && ground.k < LOW) {
    blowUpOnGround(x, y);
    return;
  }
  explode(x, y, "air", { size: 0.9, loudness: 0.6 });
  if (hasFighterPieces() && !fast) wrecks.set(fighter, { pieces: breakFighter(fighter) });
  else
    wrecks.set(fighter, {
      whole: { ...startFalling(fighter, between(140, 180)), spin: chance() < 0.5 ? 1 : -1 },
    });
}

const smoke = puffKind({
  vz: 0.1,
  drag: 0.98,
  s0: 16,
  s1: 70,
  tint: 0x141312,
  a: 0.7,
  wind: 0.6,
  air: true,
});
/** Its engines and one wing burn, at the edges, where its own body doesn't hide the fire. */
const ENGINES = { ahead: -6.5, right: 0 } as const;
const WING = { ahead: -1.5, right: 4 } as const;

/** One tick of an ever faster spin; false once it is down. */
function spinDown(whole: SpinDown): boolean {
  fall(whole, FALL_DRAG, FALL_BEND);
  whole.hd += whole.spin * (2 + whole.t / 30);
  const { x, y } = burnPoint(whole, ENGINES, 1);
  puff({
    ...smoke,
    x,
    y,
    vx: between(-0.2, 0.2),
    vy: between(-0.2, 0.2),
    life: between(280, 400),
  });
  burnOn(whole, ENGINES);
  burnOn(whole, WING);
  if (whole.t < whole.dur) return true;
  blowUpOnGround(whole.gx, whole.gy);
  return false;
}

/** Once a tick for a dead fighter. */
export function fighterDestroyed(fighter: EnemyFighter): void {
  if (!fighter.wreckInitialized) {
    fighter.wreckInitialized = true;
    if (!fighter.preDestroyed) burst(fighter);
    return;
  }
  const wreck = wrecks.get(fighter);
  if (!wreck) return;
  if ("whole" in wreck) {
    if (!spinDown(wreck.whole)) wrecks.delete(fighter);
    return;
  }
  for (const piece of wreck.pieces) updateFighterPiece(piece);
  if (wreck.pieces.every(({ done }) => done)) wrecks.delete(fighter);
}
