/** What a wounded jet trails: smoke that darkens with the damage, then fire. */

import { between, chance } from "../../core/chance.js";
import { AIRCRAFT_SCALE, HIGH_Z, LIFT_PER_HEIGHT, UNSQUASH } from "../../core/constants.js";
import { DEGREE, type Point, type Pose, radians } from "../../core/geometry.js";
import { drawnJet } from "../../core/jet/drawn-jet.js";
import { player, playerCentre } from "../../core/jet/player.js";
import { addParticle, puff, puffKind, rumble } from "../../effects/index.js";
import { maneuverNozzle } from "../exhaust/nozzle.js";
import { jetSpritePoint } from "../jet/sprite-points.js";
import { maneuverLift } from "../maneuvers/maneuver.js";
import { maneuverFrame } from "../maneuvers/maneuver-frame.js";
import { DAMAGE_STAGES, flameBurst } from "./damage.js";

/** Times a second that the burning jet shakes the controller. */
const BUZZ_CHANCE = 1 / 15;

const around = (middle: number, reach: number): number => middle + between(-reach, reach);

/** Where an aircraft burns, as drawn, and which way its fire and smoke leave it. */
interface Source extends Point {
  /** Its height there, height units, and the aircraft's drawn scale. */
  z: number;
  scale: number;
  /** World units a tick. */
  stream: Point;
}

/** The nozzle while the jet rolls or loops, else its middle. */
function burningPoint(): Point {
  const frame = maneuverFrame();
  if (frame?.points) return maneuverNozzle(frame);
  if (frame?.regularPoints) return jetSpritePoint(frame.regularPoints.afterburner);
  const { x, y } = playerCentre();
  return { x, y: y - drawnJet.fieldLift };
}

function jetSource(): Source {
  const { heading, currentSpeed, shadowOffsetMultiplier: height, visualScale: scale } = player;
  const { x, y } = burningPoint();
  const z = HIGH_Z * height + maneuverLift() / LIFT_PER_HEIGHT;
  return { x, y, z, scale, stream: streamOf(heading * DEGREE, currentSpeed, height) };
}

/** Fire and smoke leave the jet at least this fast, units a tick: a slow one would sit in a disc of them. */
const SLOWEST_STREAM = 8;
/** Smoke is braked by the air at once. */
const SMOKE_SHARE = 0.5;

/**
 * How they move on the map: left behind by a flying jet, and up from one that falls or stands. `height`: the share of the
 * flying height at which it flies.
 */
function streamOf(heading: number, ownSpeed: number, height: number): Point {
  const speed = Math.max(0, SLOWEST_STREAM - ownSpeed);
  const astern = speed * height;
  return {
    x: -Math.sin(heading) * astern,
    y: Math.cos(heading) * astern - (speed - astern) * UNSQUASH,
  };
}

const smokePuff = puffKind({ vz: 0.05, drag: 0.98, wind: 0.6, noWash: 60, air: true });

function smoke(source: Source, smallest: number, largest: number, tint: number, opacity: number): void {
  const size = between(smallest, largest);
  const { z, stream } = source;
  puff({
    ...smokePuff,
    x: around(source.x, 4),
    y: around(source.y, 4) + z * LIFT_PER_HEIGHT,
    z,
    vx: stream.x * SMOKE_SHARE + between(-0.15, 0.15),
    vy: stream.y * SMOKE_SHARE + between(-0.15, 0.15),
    s0: 2.4 * size,
    s1: 7 * size,
    life: between(220, 320),
    tint,
    a: opacity,
  });
}

const SPARK_COLORS = [
  { r: 255, g: 140, b: 0, a: 0.9 },
  { r: 255, g: 60, b: 0, a: 0.85 },
] as const;

/** The way of a glow: with what burns, and up to so much to either side. */
function drift({ stream }: Source, reach: number): { vx: number; vy: number } {
  return { vx: around(stream.x, reach), vy: around(stream.y, reach) };
}

function spark(source: Source): void {
  addParticle("flame", {
    x: around(source.x, 4),
    y: around(source.y, 4),
    size: between(0.5, 2),
    lifespan: 20,
    ...drift(source, 0.25),
    color: SPARK_COLORS[chance() < 0.5 ? 0 : 1],
    shrinkRate: 0.08,
  });
}

/** Dozens overlap: thicker or wider ones would add up to a yellow disc. */
const TONGUES = [
  { r: 255, g: 170, b: 40, a: 0.45 },
  { r: 255, g: 110, b: 20, a: 0.4 },
  { r: 230, g: 60, b: 10, a: 0.35 },
] as const;
const FLAME_CORE = { r: 255, g: 240, b: 180, a: 1 };

/** Three tongues round a bright core, at the place it smokes from. */
function emitFlames(source: Source, strength: number): void {
  const scale = source.scale / 0.5;
  for (const color of TONGUES)
    addParticle("flame", {
      x: around(source.x, 5 * scale),
      y: around(source.y, 5 * scale),
      size: between(1.5, 3.5) * strength * scale,
      lifespan: between(14, 28),
      ...drift(source, 0.35),
      color,
      shrinkRate: 0.06,
    });
  addParticle("flame", {
    x: source.x,
    y: source.y,
    size: between(1, 2) * strength * scale,
    lifespan: 8,
    ...drift(source, 0),
    color: FLAME_CORE,
    shrinkRate: 0.1,
  });
}

const healthPercent = (): number => (player.health / player.maxHealth) * 100;
const isShotDown = (): boolean => player.isCrashing && !player.isFlameout;

/** What the jet trails in one tick. */
export function trailJetWounds(): void {
  const health = healthPercent();
  if (!isShotDown()) {
    if (health <= DAMAGE_STAGES.light) trailByHealth(jetSource(), health);
    return;
  }
  const source = jetSource();
  smoke(source, 4, 10, 0x1c1c1c, 0.7);
  if (chance() < 0.5) smoke(source, 4, 10, 0x262626, 0.6);
  spark(source);
  const flames = flameBurst();
  if (flames && !player.isExploded) emitFlames(source, flames.strength);
}

/** Smoke pale grey at first, so that it reads over the sea, then black; a puff a tick, so that it is one thread. */
function trailByHealth(source: Source, health: number): void {
  if (health > DAMAGE_STAGES.light) return;
  if (health > DAMAGE_STAGES.black) {
    smoke(source, 4, 8, 0xdcdcdc, 0.28);
  } else if (health > DAMAGE_STAGES.fire) {
    smoke(source, 4, 9, 0x262626, 0.34);
  } else {
    smoke(source, 6, 12, 0x161616, 0.62);
    if (chance() < 0.5) smoke(source, 5, 11, 0x1c1c1c, 0.55);
    if (chance() < 0.35) emitFlames(source, 1.2);
  }
}

/** A damaged aircraft other than the player's, in flight: its smoke leaves it so far astern of its middle, world units. */
const ASTERN = 25;

export interface Wounded extends Pose {
  /** World units a tick. */
  speed: number;
  /** Percent. */
  health: number;
}

/** One tick of what it trails. */
export function trailWounds({ x, y, heading, speed, health }: Readonly<Wounded>): void {
  if (health > DAMAGE_STAGES.light) return;
  const course = radians(heading);
  const source = {
    x: x - Math.sin(course) * ASTERN,
    y: y + Math.cos(course) * ASTERN * UNSQUASH,
    z: HIGH_Z,
    scale: AIRCRAFT_SCALE,
    stream: streamOf(course, speed, 1),
  };
  trailByHealth(source, health);
}

/** The burning jet shakes in the pilot's hands. */
export function fireBuzz(): void {
  if (player.ejected || player.isExploded || player.alpha <= 0) return;
  if (player.isLanding || player.isTakingOff || healthPercent() > DAMAGE_STAGES.fire) return;
  if (chance() >= BUZZ_CHANCE) return;
  rumble(chance() < 0.3 ? between(0.08, 0.18) : 0, between(0.12, 0.3), between(60, 160));
}
