/** How a compound's parts go up: once each, seen or not, by what they are made of. */

import { between } from "../../core/chance.js";
import { compoundSprites, type PartKind } from "../../core/pictures/compound-sprites.js";
import { isNearView } from "../../core/screen/camera.js";
import type { Compound, CompoundPart } from "../../core/world/world-target.js";
import { burn, explode, puff, puffKind } from "../../effects/index.js";
import { HIDDEN_AFTER } from "../wrecks.js";
import { partBase } from "./part-points.js";

/** A building with a longer side, metres, dies in a large blast. */
const LARGE = 18;
/** How loud a part of size 1 blows up. */
const LOUDNESS = 0.6;
/** Ticks until the blast, so that the shot is seen to land. */
const DELAY = 3;

const DUST_PUFFS = 16;
const DUST = 0x968b7b;

/** The fire that a part leaves; each metre of its longer side adds `perMetre` to its size, world units. */
const FUEL = { fire: 1, fireTime: 4800, size: 20, perMetre: 1.2 };
const BUILDING = { fire: 0.8, fireTime: 3000, size: 12, perMetre: 0.8 };
const SMALL = { fire: 0.7, fireTime: 2400, size: 12, perMetre: 0.6 };
/** A moored boat steams as well. */
const STEAM = { water: true, smoke: 0.22, smokeTime: 5400, smokeSize: 26 };

/** A compound is seen once its centre is this near to the view, world units. */
const SEEN_MARGIN = 700;
/** Compounds that have been in view since the flown world was set up. */
const seen = new Set<Compound>();

/** Once per tick: sets off the parts that have died. What was lost before the compound was first seen is cold. */
export function updateRuins(compound: Compound): void {
  if (!seen.has(compound)) {
    if (compound.unplaced || !isNearView(compound, SEEN_MARGIN)) return;
    seen.add(compound);
    for (const part of compound.parts) {
      part.wreckInitialized = false;
      part.preDestroyed = !part.alive;
    }
  }
  for (const part of compound.parts) {
    if (part.alive) continue;
    if (part.standing) part.standing--;
    if (part.wreckInitialized) continue;
    part.wreckInitialized = true;
    if (part.preDestroyed) continue;
    part.standing = DELAY + HIDDEN_AFTER;
    blowUp(part);
  }
}

export function clearRuins(): void {
  seen.clear();
}

function isBuilding({ cls }: PartKind): boolean {
  return cls === "building" || cls === "tall";
}

function blowUp(part: CompoundPart): void {
  const kind = compoundSprites.parts[part.part];
  if (!kind) return;
  const { x, y } = part;
  const side = Math.max(kind.size[0], kind.size[1]);
  const size = Math.min(1.4, 0.45 + side / 28);
  const lift = y - partBase(part).y;
  const isLarge = kind.fuel || (isBuilding(kind) && side > LARGE);
  explode(x, y, isLarge ? "large" : "medium", {
    size,
    lift,
    delay: DELAY,
    crater: false,
    burn: 0,
    onDeck: true,
    loudness: LOUDNESS * size,
  });
  if (isBuilding(kind) && !kind.fuel) {
    secondaries(part, side, lift);
    collapse(part, side, lift);
  }
  const { fire, fireTime, size: least, perMetre } = kind.fuel ? FUEL : isBuilding(kind) ? BUILDING : SMALL;
  burn(x, y, {
    fire,
    fireTime,
    size: least + perMetre * side,
    lift,
    ...(kind.cls === "boat" ? STEAM : null),
  });
}

/** Two quiet blasts run through a building after the first. */
function secondaries({ x, y }: CompoundPart, side: number, lift: number): void {
  for (const delay of [25, 55]) {
    const dx = between(-1.5, 1.5) * side;
    const dy = between(-1, 1) * side;
    explode(x + dx, y + dy, "medium", { size: 0.5, lift, delay, crater: false, burn: 0, onDeck: true });
  }
}

const dust = puffKind({ z: 3, vz: 0.1, drag: 0.975, tint: DUST, a: 0.7, hold: 0.3, wind: 0.5 });

/** Its walls come down in pale dust that rolls out over the yard; fuel leaves only fire and soot. */
function collapse({ x, y }: CompoundPart, side: number, lift: number): void {
  for (let i = 0; i < DUST_PUFFS; i++) {
    const angle = ((i + between(-0.4, 0.4)) / DUST_PUFFS) * 2 * Math.PI;
    const speed = between(1.6, 2.8) + 0.04 * side;
    puff({
      ...dust,
      x: x + Math.cos(angle) * side,
      y: y + Math.sin(angle) * side,
      lift,
      vx: Math.cos(angle) * speed,
      vy: Math.sin(angle) * speed,
      s0: 12 + side,
      s1: 60 + 3 * side,
      life: between(180, 300),
      delay: Math.floor(between(10, 30)),
    });
  }
}
