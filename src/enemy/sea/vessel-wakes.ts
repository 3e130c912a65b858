/** The wakes of warships and boats: long ones near the view, and foam at every moving stern. */

import { chance } from "../../core/chance.js";
import { VIEW_SQUASH } from "../../core/constants.js";
import { type Point, type Pose, pointAlong } from "../../core/geometry.js";
import { camera, isNearView, view } from "../../core/screen/camera.js";
import { headingOf } from "../../core/world/target-heading.js";
import { particles } from "../../core/world/world-lists.js";
import type { Vessel } from "../../core/world/world-target.js";
import { addParticle, addWakeRow, advanceWake, ageWake, layWakeBack, newWake } from "../../effects/index.js";
import type { LongWake } from "../../effects/sea/long-wake.js";
import { isOnLand } from "../../world/index.js";
import { HULL_KINDS } from "./hull-kinds.js";
import { vesselEmitterPos } from "./hull-points.js";

/** Hulls keep a long wake within this distance of the view's middle on both axes, world units. */
const NEAR_VIEW = 15_000;
const FOAM_SIZE = 45;
const FOAM_SPREAD = 6;
const FOAM_SPEED = 0.35;
const MAX_PARTICLES = 3000;
/** The bow wave begins so far along from the middle to the bow's end, and is made only this near the view, world units. */
const BOW = 0.9;
const BOW_SEEN = 500;
const BOW_SIZE = 26;
/** World units a tick. */
const BOW_SPEED = 0.5;

interface VesselWake {
  wake: LongWake;
  /** The stern in its last tick under way. */
  x: number;
  y: number;
  hasMoved: boolean;
}

/** The hulls that have a long wake. */
export const vesselWakes = new Map<Vessel, VesselWake>();

export function resetVesselWakes(): void {
  vesselWakes.clear();
}

/** Where its wake begins, and the way it heads. */
function sternOf(vessel: Vessel): Pose {
  const { x, y } = vesselEmitterPos(vessel, "wake");
  return { x, y, heading: headingOf(vessel) };
}

function isNearMiddle({ x, y }: Readonly<Point>): boolean {
  const dx = x - camera.x - view.w / 2;
  const dy = y - camera.y - view.h / VIEW_SQUASH / 2;
  return Math.abs(dx) <= NEAR_VIEW && Math.abs(dy) <= NEAR_VIEW;
}

/** Straight back over open water: no hull has come across land. */
function layBack(wake: LongWake, { x, y, heading }: Readonly<Pose>): void {
  layWakeBack(wake, (behind) => {
    const was = { ...pointAlong({ x, y }, heading, -behind), heading };
    if (isOnLand(was)) wake.count = 0;
    else addWakeRow(wake, was);
  });
}

function updateVesselWake(vessel: Vessel, stern: Readonly<Pose>): void {
  if (!isNearMiddle(stern)) {
    vesselWakes.delete(vessel);
    return;
  }
  let trail = vesselWakes.get(vessel);
  if (!trail) {
    trail = { wake: newWake(HULL_KINDS[vessel.type].wake), x: stern.x, y: stern.y, hasMoved: true };
    layBack(trail.wake, stern);
    vesselWakes.set(vessel, trail);
  }
  trail.wake.odo += Math.sqrt((stern.x - trail.x) ** 2 + (stern.y - trail.y) ** 2);
  trail.x = stern.x;
  trail.y = stern.y;
  trail.hasMoved = true;
  advanceWake(trail.wake, stern);
}

function addFoam(vessel: Vessel, { x, y }: Readonly<Point>): void {
  const { scale } = HULL_KINDS[vessel.type];
  const spread = FOAM_SPREAD * scale;
  const astern = (vessel.rotation ?? 0) + Math.PI;
  const size = FOAM_SIZE * scale;
  addParticle("foam", {
    x: x + (chance() - 0.5) * spread,
    y: y + (chance() - 0.5) * spread,
    size,
    lifespan: 360 + 120 * chance(),
    vx: FOAM_SPEED * Math.cos(astern) + (chance() - 0.5) * 0.2,
    vy: FOAM_SPEED * Math.sin(astern) + (chance() - 0.5) * 0.2,
  });
}

/** The water that the bow throws aside, each side's in turn: it drifts out and falls back along the hull. */
function addBowWave(vessel: Vessel, stern: Readonly<Point>): void {
  const { scale } = HULL_KINDS[vessel.type];
  const heading = vessel.hd;
  const side = chance() < 0.5 ? -1 : 1;
  // The bow lies as far ahead of the middle as the stern does behind it.
  const x = vessel.x + (vessel.x - stern.x) * BOW;
  const y = vessel.y + (vessel.y - stern.y) * BOW;
  const size = BOW_SIZE * scale * (0.7 + 0.6 * chance());
  const lifespan = 90 + 50 * chance();
  const out = heading + (side * Math.PI) / 2;
  const speed = BOW_SPEED * (0.8 + 0.4 * chance());
  addParticle("foam", { x, y, size, lifespan, vx: speed * Math.cos(out), vy: speed * Math.sin(out) });
}

/** The wake of one tick under way. */
export function emitVesselWake(vessel: Vessel): void {
  const stern = sternOf(vessel);
  updateVesselWake(vessel, stern);
  // The foam of hulls that nobody sees would crowd out that of those in view.
  if (!vesselWakes.has(vessel)) return;
  if (particles.count <= MAX_PARTICLES && isNearView(vessel, BOW_SEEN)) addBowWave(vessel, stern);
  if (particles.count <= MAX_PARTICLES && chance() < HULL_KINDS[vessel.type].foamRate) addFoam(vessel, stern);
}

/** Wakes of hulls that lie still fade; every tick, once the vessels have moved. */
export function updateVesselWakes(): void {
  if (vesselWakes.size === 0) return;
  for (const [vessel, trail] of vesselWakes) {
    if (!trail.hasMoved) {
      trail.wake.tick++;
      ageWake(trail.wake);
      if (trail.wake.count === 0) vesselWakes.delete(vessel);
    }
    trail.hasMoved = false;
  }
}
