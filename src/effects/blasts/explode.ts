/** Every blast in the game is shown by one call: it sets off all parts of the show. It does no damage. */

import { audio } from "../../audio/index.js";
import { between, chance } from "../../core/chance.js";
import { isNearView } from "../../core/screen/camera.js";
import type { WorldTarget } from "../../core/world/world-target.js";
import { groundLiftAt, landAt } from "../../world/index.js";
import { addCapped, advanceAll } from "../advance.js";
import { effectSets } from "../drawing/effect-sets.js";
import type { BlastKind, BlastOptions } from "../effect-options.js";
import { puff } from "../smoke/puffs.js";
import { booms, decals, glows, haze, rings } from "./blast-parts.js";
import { burn } from "./burn-sites.js";
import { throwDebris } from "./debris.js";
import { mushroom } from "./mushroom.js";
import { throwShrapnel } from "./shrapnel.js";
import { throwSparks } from "./sparks.js";
import { throwEarth } from "./thrown-earth.js";
import { waterPlume } from "./water-column.js";

interface BlastLook {
  strength: number;
  /** The film of its fireball, and the film's size. */
  set: string;
  scale: number;
  /** How much fire lingers unless the caller says so. */
  burn: number;
}

const LOOKS: Readonly<Record<BlastKind, BlastLook>> = {
  small: { strength: 0.35, set: "exp_small", scale: 1, burn: 0.15 },
  small_water: { strength: 0.35, set: "exp_water", scale: 0.45, burn: 0 },
  small_air: { strength: 0.3, set: "exp_small", scale: 0.9, burn: 0 },
  medium: { strength: 1, set: "exp_medium", scale: 1, burn: 0.6 },
  large: { strength: 2.2, set: "exp_large", scale: 1, burn: 1 },
  air: { strength: 0.9, set: "exp_air", scale: 1, burn: 0 },
  water: { strength: 1, set: "exp_water", scale: 1, burn: 0 },
};
/** The column of water knows how heavy the bomb was, whatever else a blast at sea looks like. */
const COLUMN_STRENGTH: Readonly<Partial<Record<BlastKind, number>>> = { small: 0.35, large: 2.2 };

/** The film covers its own cloud while it plays, so it counts as nearer by this, world units at strength 1. */
const FILM_NEARER = 45;
const MAX_DECALS = 160;
/** Weaker blasts send no ripple over the ground. */
const RIPPLE_STRENGTH = 0.9;
/** Bomblets and weaker blasts don't dig. */
const EARTH_STRENGTH = 0.5;
const SPRAY = 0xe8eef2;
const DUST = 0x6b5d4f;

/** Loudness of a unit of size 1 that cooks off. */
const COOK_OFF = 0.6;

/** A blast that goes off now. (x, y) is its map point and `k` the root of its strength. */
interface Blast {
  x: number;
  y: number;
  lift: number;
  strength: number;
  k: number;
  onWater: boolean;
}

/** A blast that waits for its moment. */
interface PendingBlast {
  x: number;
  y: number;
  kind: BlastKind;
  options: BlastOptions;
  t: number;
}
const pending: PendingBlast[] = [];

function flash({ x, y, lift, strength }: Blast, isInAir: boolean): void {
  glows.push({
    x,
    y: y - lift,
    r: 70 * strength,
    t: 0,
    life: 10 + 6 * strength,
    a: isInAir ? 0.6 : 0.9,
    ground: !isInAir,
  });
}

function shock({ x, y, lift, strength, onWater }: Blast): void {
  const drawnY = y - lift;
  const reach = 260 * strength;
  const a = onWater ? 0.5 : 0.75;
  rings.push({ x, y: drawnY, r0: 10 * strength, r1: reach, t: 0, life: 14 + 10 * strength, a });
  if (strength >= RIPPLE_STRENGTH) haze.now = { x, y: drawnY, t: 0, life: 22 + 10 * strength, r: reach };
}

/** Dust or spray that rolls out over the ground. */
function dustRing({ x, y, lift, strength, k, onWater }: Blast): void {
  const count = Math.round(10 * k);
  for (let i = 0; i < count; i++) {
    const angle = (i / count) * 2 * Math.PI + between(0, 0.4);
    const speed = between(1.6, 2.6) * k;
    puff(x + Math.cos(angle) * 8 * strength, y + Math.sin(angle) * 8 * strength, lift, {
      z: 3,
      vx: Math.cos(angle) * speed,
      vy: Math.sin(angle) * speed,
      vz: 0.05,
      drag: 0.965,
      s0: 18 * strength,
      s1: 55 * strength,
      life: between(90, 150),
      delay: 3,
      tint: onWater ? SPRAY : DUST,
      a: onWater ? 0.5 : 0.42,
    });
  }
}

function crater({ x, y, lift, k }: Blast, radius: number): void {
  const craters = effectSets.get("craters");
  if (!craters) return;
  const f = Math.floor(craters.frames.length * chance());
  addCapped(decals, { x, y: y - lift, r: radius * k, f, flip: chance() < 0.5 }, MAX_DECALS);
}

/** What is left when the blast is over: a fire on land, steam on the water. */
function linger({ x, y, lift, k, onWater }: Blast, strength: number, isSmall: boolean): void {
  if (strength <= 0) return;
  burn(x, y, {
    lift,
    fire: onWater ? 0 : strength,
    fireTime: onWater ? 0 : (900 + 900 * strength) * (isSmall ? 0.4 : 1),
    size: 24 * k,
    smoke: 0.12 + 0.25 * strength,
    smokeTime: 1800 + 3600 * strength,
    smokeSize: 34 * k,
    water: onWater,
  });
}

/** What a blast does to the ground or the water under it. */
function strikeGround(blast: Blast, kind: BlastKind, columnStrength: number, options: BlastOptions): void {
  const { x, y, lift, k, strength, onWater } = blast;
  shock(blast);
  dustRing(blast);
  if (onWater) {
    waterPlume(x, y, lift, Math.sqrt(columnStrength));
  } else {
    const { crater: leavesCrater = true, craterSize = 1 } = options;
    if (leavesCrater) {
      crater(blast, (kind === "small" ? 14 : 34) * craterSize);
      if (strength >= EARTH_STRENGTH) throwEarth(x, y, lift, k);
    }
    if (options.mushroom ?? true) mushroom(x, y, lift, strength);
    throwDebris(x, y, lift, k, false);
  }
  if (!onWater || options.wreck) throwShrapnel(x, y, lift, strength, onWater, options.shrapnel);
  linger(blast, options.burn ?? LOOKS[kind].burn, kind === "small");
}

/** A blast at a map point; an air burst at the point where it is drawn. */
export function explode(x: number, y: number, kind: BlastKind = "medium", options: BlastOptions = {}): void {
  const { size = 1, delay = 0, loudness = 0 } = options;
  if (delay) {
    pending.push({ x, y, kind, options: { ...options, delay: 0 }, t: delay });
    return;
  }
  if (loudness > 0 && isNearView(x, y, 0)) audio.playOneShot("crash", loudness, true);
  const isInAir = kind === "air";
  const isDry = isInAir || kind === "small_air" || options.onDeck;
  const onWater = kind === "water" || (!isDry && !landAt(x, y));
  const shown = !onWater ? kind : kind === "small" || kind === "small_water" ? "small_water" : "water";
  const look = LOOKS[shown];
  const strength = look.strength * size;
  const k = Math.sqrt(strength);
  const lift = isInAir ? 0 : (options.lift ?? groundLiftAt(x, y));
  const blast: Blast = { x, y, lift, strength, k, onWater };

  const film = effectSets.get(look.set);
  if (film) {
    const life = (film.frames.length * 60) / film.fps;
    const { set, scale } = look;
    const depth = y + FILM_NEARER * k;
    booms.push({ set, x, y: y - lift, t: 0, life, size: scale * size, air: isInAir, depth });
  }
  flash(blast, isInAir);
  throwSparks(x, y - lift, k, onWater, isInAir);
  if (isInAir) throwDebris(x, y, lift, k, true);
  else strikeGround(blast, shown, (COLUMN_STRENGTH[kind] ?? 1) * size, options);
}

/** A destroyed unit on the ground cooks off and burns. Returns the ticks until it does. */
export function wreckEffects(target: WorldTarget, size = 1): number {
  if (target.preDestroyed) return 0;
  const delay = 4 + Math.floor(16 * chance());
  const loudness = COOK_OFF * size;
  explode(target.x, target.y, "medium", { size, delay, crater: false, burn: 0, onDeck: true, loudness });
  burn(target.x, target.y, { lift: null, fire: 0.7, fireTime: 2400 + between(0, 1200), size: 16 * size });
  return delay;
}

function waits(blast: PendingBlast): boolean {
  if (--blast.t > 0) return true;
  explode(blast.x, blast.y, blast.kind, blast.options);
  return false;
}

/** Sets off the blasts whose moment has come. */
export function updatePendingBlasts(): void {
  advanceAll(pending, waits);
}

export function clearPendingBlasts(): void {
  pending.length = 0;
}
