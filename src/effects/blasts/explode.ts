/** Every blast in the game is shown by one call: it sets off all parts of the show. It does no damage. */

import { audio } from "../../audio/index.js";
import { between, chance } from "../../core/chance.js";
import { isNearView } from "../../core/screen/camera.js";
import { ShortLived } from "../../core/short-lived.js";
import type { WorldTarget } from "../../core/world/world-target.js";
import { groundLiftAt, landAt } from "../../world/index.js";
import { effectSets } from "../drawing/effect-sets.js";
import type { BlastKind, BlastOptions } from "../effect-options.js";
import { puff, puffKind } from "../smoke/puffs.js";
import { type Blast, booms, decals, glows, rings, startRipple } from "./blast-parts.js";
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

/** The film of a small blast is turned by up to this, radians. */
const MOST_TURNED = 0.6;

/** The film covers its own cloud while it plays, so it counts as nearer by this, world units at strength 1. */
const FILM_NEARER = 45;
/** Weaker blasts send no ripple over the ground. */
const RIPPLE_STRENGTH = 0.9;
/** Bomblets and weaker blasts don't dig. */
const EARTH_STRENGTH = 0.5;
const SPRAY = 0xe8eef2;
const DUST = 0x6b5d4f;

/** Loudness of a unit of size 1 that cooks off. */
const COOK_OFF = 0.6;

/** A blast that waits for its moment. */
interface PendingBlast {
  x: number;
  y: number;
  kind: BlastKind;
  options: BlastOptions;
  t: number;
}
const pending = new ShortLived<PendingBlast>();

function film({ x, y, lift, k, inAir }: Blast, { set, scale }: BlastLook, size: number): void {
  const pictures = effectSets.get(set);
  if (!pictures) return;
  // Small blasts come in dozens: no two clouds are alike, nor begin together.
  const isOneOfMany = set === "exp_small";
  booms.add({
    set,
    x,
    y: y - lift,
    t: isOneOfMany ? between(0, 5) : 0,
    isMirrored: isOneOfMany && chance() < 0.5,
    turn: isOneOfMany ? between(-MOST_TURNED, MOST_TURNED) : 0,
    life: (pictures.frames.length * 60) / pictures.fps,
    size: scale * size * (isOneOfMany ? between(0.85, 1.2) : 1),
    air: inAir,
    depth: y + FILM_NEARER * k,
  });
}

function flash({ x, y, lift, strength, inAir }: Blast): void {
  glows.add({
    x,
    y: y - lift,
    r: 70 * strength,
    t: 0,
    life: 10 + 6 * strength,
    a: inAir ? 0.6 : 0.9,
    ground: !inAir,
  });
}

function shock({ x, y, lift, strength, onWater }: Blast): void {
  const ring = rings.add({
    x,
    y: y - lift,
    r0: 10 * strength,
    r1: 260 * strength,
    t: 0,
    life: 14 + 10 * strength,
    a: onWater ? 0.5 : 0.75,
  });
  if (strength >= RIPPLE_STRENGTH) startRipple(ring.x, ring.y, ring.r1, 22 + 10 * strength);
}

const rolling = puffKind({ z: 3, vz: 0.05, drag: 0.965, delay: 3 });

/** Dust or spray that rolls out over the ground. */
function dustRing({ x, y, lift, strength, k, onWater }: Blast): void {
  const count = Math.round(10 * k);
  for (let i = 0; i < count; i++) {
    const angle = (i / count) * 2 * Math.PI + between(0, 0.4);
    const speed = between(1.6, 2.6) * k;
    puff({
      ...rolling,
      x: x + Math.cos(angle) * 8 * strength,
      y: y + Math.sin(angle) * 8 * strength,
      lift,
      vx: Math.cos(angle) * speed,
      vy: Math.sin(angle) * speed,
      s0: 18 * strength,
      s1: 55 * strength,
      life: between(90, 150),
      tint: onWater ? SPRAY : DUST,
      a: onWater ? 0.5 : 0.42,
    });
  }
}

function crater({ x, y, lift, k }: Blast, radius: number): void {
  const craters = effectSets.get("craters");
  if (!craters) return;
  decals.add({
    f: Math.floor(craters.frames.length * chance()),
    x,
    y: y - lift,
    r: radius * k,
    flip: chance() < 0.5,
  });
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
  const { strength, onWater } = blast;
  shock(blast);
  dustRing(blast);
  if (onWater) {
    waterPlume(blast, Math.sqrt(columnStrength));
  } else {
    const { crater: leavesCrater = true, craterSize = 1 } = options;
    if (leavesCrater) {
      crater(blast, (kind === "small" ? 14 : 34) * craterSize);
      if (strength >= EARTH_STRENGTH) throwEarth(blast);
    }
    if (options.mushroom ?? true) mushroom(blast);
    throwDebris(blast);
  }
  if (!onWater || options.wreck) throwShrapnel(blast, options.shrapnel);
  linger(blast, options.burn ?? LOOKS[kind].burn, kind === "small");
}

/** A blast at a map point; an air burst at the point where it is drawn. */
export function explode(x: number, y: number, kind: BlastKind = "medium", options: BlastOptions = {}): void {
  if (!options.delay) {
    goOff(x, y, kind, options);
    return;
  }
  pending.add({ x, y, kind, options, t: options.delay });
}

function goOff(x: number, y: number, kind: BlastKind, options: BlastOptions): void {
  const { size = 1, loudness = 0 } = options;
  if (loudness > 0 && isNearView({ x, y }, 0)) audio.playOneShot("crash", loudness, true);
  const isInAir = kind === "air";
  const isDry = isInAir || kind === "small_air" || options.onDeck;
  const onWater = kind === "water" || (!isDry && !landAt(x, y));
  const shown = !onWater ? kind : kind === "small" || kind === "small_water" ? "small_water" : "water";
  const look = LOOKS[shown];
  const lift = isInAir ? 0 : (options.lift ?? groundLiftAt(x, y));
  const strength = look.strength * size;
  const blast: Blast = { x, y, lift, strength, k: Math.sqrt(strength), onWater, inAir: isInAir };

  film(blast, look, size);
  flash(blast);
  throwSparks(blast);
  if (isInAir) throwDebris(blast);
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

function waits(later: PendingBlast): boolean {
  if (--later.t > 0) return true;
  goOff(later.x, later.y, later.kind, later.options);
  return false;
}

/** Sets off the blasts whose moment has come. */
export function updatePendingBlasts(): void {
  pending.advance(waits);
}

export function clearPendingBlasts(): void {
  pending.clear();
}
