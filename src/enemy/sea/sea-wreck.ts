/**
 * A sunk ship or boat doesn't vanish: it breaks in half and goes down, or it rolls onto its side and burns on for the
 * rest of the sortie. The sheet shows each as a few stages that fade into each other.
 */

import type { Texture } from "pixi.js";
import { between, chance } from "../../core/chance.js";
import type { Point } from "../../core/geometry.js";
import { type AtlasFrame, type AtlasRow, atlasFrame } from "../../core/pictures/heading-atlas.js";
import type { Vessel } from "../../core/world/world-target.js";
import { burn, endPlume, puff, puffKind } from "../../effects/index.js";
import { showUnit, standing } from "../drawing/unit-sprites.js";
import { HULL_KINDS } from "./hull-kinds.js";

type Model = Vessel["type"];
/** The two halves, and the whole hull that rolls over. */
type HullSet = "bow" | "stern" | "roll";

export const VESSEL_SIZES: Readonly<Record<Model, Readonly<Point>>> = {
  boat: standing(HULL_KINDS.boat.scale),
  ship: standing(HULL_KINDS.ship.scale),
};

interface WreckData {
  headings: number;
  /** The "bow" pictures show the half that lies forward. */
  bowForward: boolean;
  /** By model and set: for each stage one row per heading. */
  sea: Record<Model, Record<HullSet, AtlasRow[][]>>;
}

interface WreckSheet {
  headings: number;
  bowForward: boolean;
  sea: Record<Model, Record<HullSet, AtlasFrame[][]>>;
}

/** None while not loaded: then a fire on the water is all that is left of a hull. */
let sheet: WreckSheet | null = null;

/** When each stage begins, ticks since the kill. */
const BREAK_AT = [0, 70, 190, 340, 500] as const;
const ROLL_AT = [0, 45, 110, 190, 290] as const;
/** Both halves are under. */
const BREAK_GONE = 660;
/** In so many ticks a stage covers the one before; the last comes at once. */
const FADE = 40;
/** The halves part for this long, and the bow half then lies this far ahead, world units; the stern a little less. */
const PARTING = 260;
const PARTED = 9;
const STERN_SHARE = 0.8;
/** The fire of a hull that floats outlasts the sortie. */
const HOUR = 216_000;
const FOAM = 0xeef4f6;

interface SeaWreck {
  breaks: boolean;
  /** Ticks since the kill. */
  t: number;
  /** Its heading's picture, and world units to a pixel of it. */
  frame: number;
  scale: number;
  stages: Record<HullSet, AtlasFrame[][]>;
  /** Where its bow points on the map. */
  forwardX: number;
  forwardY: number;
  /** How far the bow half has drifted ahead, world units. */
  parted: number;
  /** Where it burns. */
  fire: Point;
}

/** This sortie's. */
const wrecks = new Map<Vessel, SeaWreck>();

/** Cuts the hulls out of their picture. */
export function initWreckSprites(hulls: Texture, data: unknown): void {
  const { headings, bowForward, sea } = data as WreckData;
  const cut = (stages: AtlasRow[][]) => stages.map((rows) => rows.map((row) => atlasFrame(hulls, row)));
  const cutModel = ({ bow, stern, roll }: Record<HullSet, AtlasRow[][]>) => ({
    bow: cut(bow),
    stern: cut(stern),
    roll: cut(roll),
  });
  sheet = { headings, bowForward, sea: { boat: cutModel(sea.boat), ship: cutModel(sea.ship) } };
}

/** The sheet's first picture shows the bow to the south, the next ones turn clockwise. */
export function wreckFrame(rotation: number, headings: number): number {
  const turns = rotation / (2 * Math.PI) + 0.25;
  return (Math.round((turns - Math.floor(turns)) * headings) + headings / 2) % headings;
}

/** A vessel was sunk. False without pictures of its wreck. */
export function startSeaWreck(vessel: Vessel): boolean {
  if (!sheet) return false;
  const { x, y, type, rotation = 0 } = vessel;
  const { scale, breakFire, rollFire } = HULL_KINDS[type];
  const breaks = chance() < 0.5;
  const ahead = sheet.bowForward ? 1 : -1;
  const fire = breaks
    ? { fire: 0.7, fireTime: BREAK_GONE, size: breakFire }
    : { fire: 0.75, fireTime: HOUR, size: rollFire };
  const burning = { x, y };
  burn(x, y, { lift: 0, on: burning, ...fire });
  wrecks.set(vessel, {
    breaks,
    t: 0,
    frame: wreckFrame(rotation, sheet.headings),
    scale,
    stages: sheet.sea[type],
    forwardX: ahead * Math.cos(rotation),
    forwardY: ahead * Math.sin(rotation),
    parted: 0,
    fire: burning,
  });
  return true;
}

/** The flown world is set up anew. */
export function clearSeaWrecks(): void {
  wrecks.clear();
}

interface Froth {
  vz: number;
  from: number;
  to: number;
  life: number;
  a: number;
}
/** Where a half goes down, when it has gone, and along a hull that rolls. */
const BUBBLES: Froth = { vz: 0.05, from: 4, to: 14, life: 90, a: 0.45 };
const SWIRL: Froth = { vz: 0.1, from: 10, to: 34, life: 160, a: 0.5 };
const CHURN: Froth = { vz: 0.04, from: 5, to: 16, life: 80, a: 0.4 };

const foam = puffKind({ tint: FOAM, wind: 0.1 });

function froth(x: number, y: number, { vz, from, to, life, a }: Froth, scale: number): void {
  puff({
    ...foam,
    x,
    y,
    vz,
    s0: from * scale,
    s1: to * scale,
    life,
    a,
  });
}

function updateBreak({ x, y }: Vessel, wreck: SeaWreck): void {
  const { t, scale, forwardX, forwardY } = wreck;
  wreck.parted = Math.min(1, t / PARTING) * PARTED * scale;
  const astern = -STERN_SHARE * wreck.parted;
  wreck.fire.x = x + forwardX * astern;
  wreck.fire.y = y + forwardY * astern;
  if (t === BREAK_GONE) {
    froth(x, y, SWIRL, scale);
    endPlume(x, y);
  }
  if (t <= 60 || t >= BREAK_GONE || t % 5 > 0) return;
  const off = chance() < 0.5 ? wreck.parted : astern;
  const foamX = x + forwardX * off + between(-6, 6) * scale;
  froth(foamX, y + forwardY * off + between(-4, 4) * scale, BUBBLES, scale);
}

function updateRoll({ x, y }: Vessel, { t, scale }: SeaWreck): void {
  if (t >= ROLL_AT[ROLL_AT.length - 1] + FADE || t % 4 > 0) return;
  froth(x + between(-10, 10) * scale, y + between(-5, 5) * scale, CHURN, scale);
}

/** One tick of a sunk vessel. */
export function updateSeaWreck(vessel: Vessel): void {
  const wreck = wrecks.get(vessel);
  if (!wreck) return;
  wreck.t++;
  if (!wreck.breaks) updateRoll(vessel, wreck);
  else if (wreck.t <= BREAK_GONE) updateBreak(vessel, wreck);
}

/** What a wreck shows: a stage, how far it covers the one before, and how much of the last is still above water. */
export interface WreckStage {
  stage: number;
  covers: number;
  afloat: number;
}

export function wreckStage(t: number, breaks: boolean): Readonly<WreckStage> {
  const starts = breaks ? BREAK_AT : ROLL_AT;
  let stage = starts.length - 1;
  while (t < starts[stage]) stage--;
  const shown: WreckStage = { stage, covers: 1, afloat: 1 };
  if (stage === starts.length - 1) {
    if (breaks) shown.afloat = Math.max(0, (BREAK_GONE - t) / (BREAK_GONE - starts[stage]));
  } else if (stage > 0) {
    const fade = Math.min(FADE, starts[stage + 1] - starts[stage]);
    shown.covers = Math.min(1, (t - starts[stage]) / fade);
  }
  return shown;
}

/** Draws a hull or one half of it, which has drifted `off` units ahead. */
function drawHull({ x, y, type }: Vessel, wreck: SeaWreck, set: HullSet, off: number): void {
  const { stages, frame, forwardX, forwardY, t, breaks } = wreck;
  const { stage, covers, afloat } = wreckStage(t, breaks);
  const size = VESSEL_SIZES[type];
  const hull = { x: x + forwardX * off, y: y + forwardY * off };
  if (covers < 1) showUnit(stages[set][stage - 1][frame].tex, hull, size);
  if (covers > 0) showUnit(stages[set][stage][frame].tex, hull, size, undefined, covers * afloat);
}

/** Draws a sunk vessel in view among the living. */
export function drawSeaWreck(vessel: Vessel): void {
  const wreck = wrecks.get(vessel);
  if (!wreck) return;
  const { breaks, parted, t } = wreck;
  if (wreckStage(t, breaks).afloat === 0) return;
  if (breaks) {
    drawHull(vessel, wreck, "bow", parted);
    drawHull(vessel, wreck, "stern", -STERN_SHARE * parted);
  } else drawHull(vessel, wreck, "roll", 0);
}
