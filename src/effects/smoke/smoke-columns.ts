/**
 * A kill leaves a column of smoke that lasts for minutes, thick and black at first, a pale wisp at the end. It ages
 * wherever the jet is but makes puffs only near the view, and stands there in full as soon as it comes into view.
 */

import { between, chance } from "../../core/chance.js";
import { isNearView } from "../../core/screen/camera.js";
import { ShortLived } from "../../core/short-lived.js";
import { groundLiftAt } from "../../world/index.js";
import { type ColorStop, colorAlong } from "../colors.js";
import { puff, puffKind, puffs } from "./puffs.js";

export type PlumeKind = "fuel" | "ammo" | "ship" | "building" | "armour" | "wreck" | "vehicle" | "small";

interface PlumeLook {
  minutes: number;
  /** Factor on the size of its puffs. */
  size: number;
  /** How many puffs it makes, and how dark. */
  str: number;
}

/** By what burns. */
const PLUME_KINDS: Readonly<Record<PlumeKind, PlumeLook>> = {
  fuel: { minutes: 15, size: 1.7, str: 1 },
  ammo: { minutes: 10, size: 1.5, str: 0.95 },
  ship: { minutes: 10, size: 1.4, str: 0.9 },
  building: { minutes: 9, size: 1.3, str: 0.85 },
  armour: { minutes: 7, size: 1, str: 0.8 },
  wreck: { minutes: 5, size: 0.9, str: 0.7 },
  vehicle: { minutes: 4, size: 0.75, str: 0.6 },
  small: { minutes: 3, size: 0.55, str: 0.45 },
};

/** A column as it is saved. Times are ticks. */
export interface SavedPlume {
  x: number;
  y: number;
  kind: PlumeKind;
  t: number;
  life: number;
  str: number;
  size: number;
}

export interface Plume extends SavedPlume {
  /** The share of the next puff that is due. */
  acc: number;
  /** The ground's lift at its base, once it was read. */
  lift: number;
  hasLift: boolean;
  /** It stands in full since it came into view. */
  warm: boolean;
  /** It burns on the water, and sinks before the next sortie. */
  isAfloat: boolean;
}

const TICKS_PER_MINUTE = 3600;
const MAX_PLUMES = 160;
/** A kill this near a column feeds it instead of starting its own, world units on each axis. */
const MERGE_R = 220;
/** A column that has burnt this share of its life is not fed any more. */
const LAST_FEED = 0.8;
const STRONGEST = 1.6;
const WIDEST = 2.4;
/** However often it is fed, a column has no more than this left. */
const LONGEST_REST = 30 * TICKS_PER_MINUTE;
/** Columns this far outside the view make puffs, and past the second margin they have to be filled in again. */
const PLUME_NEAR = 3600;
const PLUME_FAR = 5100;
/** The time between two sorties: four minutes. */
const SORTIE_GAP = 4 * TICKS_PER_MINUTE;
/** A column that comes into view is filled in with the puffs of this many ticks, thinned out a little. */
const FILLED_TICKS = 1500;
const FILLED_SHARE = 0.8;
/** The ground under a column may be built after it. */
const LIFT_TICKS = 240;
/** Share of its rise that a puff keeps each tick. */
const RISE_KEPT = 0.998;

const plumes = new ShortLived<Plume>(MAX_PLUMES);

function addPlume(saved: Readonly<SavedPlume>, t: number): Plume {
  return plumes.add({
    x: saved.x,
    y: saved.y,
    kind: saved.kind,
    t,
    life: saved.life,
    str: saved.str,
    size: saved.size,
    acc: chance(),
    lift: 0,
    hasLift: false,
    warm: false,
    isAfloat: false,
  });
}

/** A column that a new fire near it makes stronger, larger and longer-lived. */
function feed(plume: Plume, look: PlumeLook, life: number): void {
  plume.str = Math.min(STRONGEST, plume.str + 0.3 * look.str);
  plume.size = Math.min(WIDEST, Math.max(plume.size, look.size) + 0.12);
  const rest = Math.max(plume.life - plume.t, life);
  plume.life = plume.t + Math.min(LONGEST_REST, 1.1 * rest);
}

/** Starts a column at a map point, or feeds the one that burns there. Null for a kind that leaves none. */
export function smokePlume(
  x: number,
  y: number,
  kind: string,
  { t = 0, isAfloat = false }: { t?: number; isAfloat?: boolean } = {},
): Plume | null {
  if (!Object.hasOwn(PLUME_KINDS, kind)) return null;
  const look = PLUME_KINDS[kind as PlumeKind];
  const life = look.minutes * TICKS_PER_MINUTE * between(0.85, 1.15);
  for (let i = 0; i < plumes.count; i++) {
    const plume = plumes.all[i];
    const isNear = Math.abs(plume.x - x) < MERGE_R && Math.abs(plume.y - y) < MERGE_R;
    if (!isNear || plume.isAfloat !== isAfloat || plume.t > LAST_FEED * plume.life) continue;
    feed(plume, look, life);
    return plume;
  }
  const { str, size } = look;
  const plume = addPlume({ x, y, kind: kind as PlumeKind, t: 0, life, str, size }, t);
  plume.isAfloat = isAfloat;
  return plume;
}

/** What burnt at a map point is gone: no more smoke rises there. */
export function endPlume(x: number, y: number): void {
  for (let i = 0; i < plumes.count; i++) {
    const plume = plumes.all[i];
    if (Math.abs(plume.x - x) < 1 && Math.abs(plume.y - y) < 1) plume.life = plume.t;
  }
}

const TINTS: readonly ColorStop[] = [
  [0, 0x1a1918],
  [0.35, 0x3a3836],
  [0.75, 0x8a8884],
  [1, 0xcac8c4],
];

/** How thick the smoke is once a share of the column's life is over. */
function plumeAlpha(u: number): number {
  if (u < 0.35) return 0.6;
  if (u < 0.75) return 0.6 - (0.18 * (u - 0.35)) / 0.4;
  return 0.42 - (0.12 * (u - 0.75)) / 0.25;
}

/** Moves a new puff to where it would be had it left the column `age` ticks ago. */
function riseAtOnce(i: number, age: number): void {
  const kept = RISE_KEPT ** age;
  const z0 = puffs.z[i];
  puffs.z[i] += (puffs.vz[i] * (1 - kept)) / (1 - RISE_KEPT);
  puffs.vz[i] *= kept;
  puffs.t[i] = Math.min(age, puffs.life[i] - 1);
  const hold = Math.min(1.6, puffs.w0[i] + (z0 + puffs.z[i]) / 2 / puffs.wz[i]);
  puffs.x[i] += puffs.windX[i] * hold * age;
  puffs.y[i] += puffs.windY[i] * hold * age;
}

const columnPuff = puffKind({
  vzk: RISE_KEPT,
  drag: 0.995,
  // Little wind near the ground, more above; it stands over the wreck for some 8 s before it leans.
  w0: 0.1,
  wz: 500,
  wRamp: 480,
  hold: 0.22,
});

/** One puff of the column when a share `u` of its life was over, `age` ticks ago. */
function plumePuff(plume: Plume, u: number, age: number): void {
  const { size } = plume;
  const i = puff({
    ...columnPuff,
    x: plume.x + between(-14, 14) * size,
    y: plume.y + between(-9, 9) * size,
    lift: plume.lift,
    z: 5 * size,
    vx: between(-0.06, 0.06),
    vy: between(-0.06, 0.06),
    vz: between(1, 1.3) * (0.7 + 0.4 * (1 - u)) * (0.8 + 0.25 * size),
    // Narrow at the base, widening as it climbs; a thin column's few puffs still touch.
    s0: 26 * Math.sqrt(size) * (1 + 0.6 * u),
    s1: (360 + 300 * u) * size * between(0.8, 1.2),
    life: between(1500, 2400),
    tint: colorAlong(TINTS, u),
    a: plumeAlpha(u) * (0.75 + 0.35 * Math.min(1, plume.str)),
    thick: 90 * size,
  });
  if (age > 0) riseAtOnce(i, age);
}

/** The smoke that hangs over an older fire, all at once. */
function fillIn(plume: Plume, rate: number): void {
  const span = Math.min(FILLED_TICKS, plume.t);
  for (let left = Math.round(rate * span * FILLED_SHARE); left > 0; left--) {
    const age = between(0, span);
    plumePuff(plume, Math.max(0, (plume.t - age) / plume.life), age);
  }
}

function updatePlume(plume: Plume): boolean {
  plume.t++;
  if (plume.t >= plume.life) return false;
  if (!isNearView(plume, PLUME_NEAR)) {
    plume.warm &&= isNearView(plume, PLUME_FAR);
    return true;
  }
  if (!plume.hasLift || plume.t % LIFT_TICKS === 0) {
    plume.lift = groundLiftAt(plume.x, plume.y);
    plume.hasLift = true;
  }
  const u = plume.t / plume.life;
  // A thin column's small puffs follow each other more closely, or it falls into single balls.
  const rate = (plume.str * (1 - u) ** 0.7) / (10 * Math.min(1, plume.size));
  if (!plume.warm) fillIn(plume, rate);
  plume.warm = true;
  for (plume.acc += rate; plume.acc >= 1; plume.acc--) plumePuff(plume, u, 0);
  return true;
}

export function updatePlumes(): void {
  plumes.advance(updatePlume);
}

/** After all puffs have gone, each column fills itself in again when it is next in view. */
export function coolPlumes(): void {
  for (let i = 0; i < plumes.count; i++) plumes.all[i].warm = false;
}

export function clearPlumes(): void {
  plumes.clear();
}

const hundredths = (value: number): number => Math.round(100 * value) / 100;

export function plumeSave(): SavedPlume[] {
  const ashore = plumes.all.slice(0, plumes.count).filter(({ isAfloat }) => !isAfloat);
  return ashore.map(({ x, y, kind, t, life, str, size }) => ({
    x: Math.round(x),
    y: Math.round(y),
    kind,
    t: Math.round(t),
    life: Math.round(life),
    str: hundredths(str),
    size: hundredths(size),
  }));
}

/** Takes the columns of a save in place of all others, `gap` ticks older; what would have burnt out is left out. */
export function plumeLoad(saved: readonly unknown[], gap = 0): void {
  clearPlumes();
  for (const plume of saved as readonly SavedPlume[])
    if (plume.t + gap < plume.life) addPlume(plume, plume.t + gap);
}

/** At a launch the columns go on into the new sortie. */
export function plumesNewSortie(): void {
  plumeLoad(plumeSave(), SORTIE_GAP);
}
