/** The carrier's wake: three kilometres of foam behind her, and the water that her screws churn up at the stern. */

import { carrier, carrierLocalToWorld, carrierPivotX, carrierPivotY } from "../../core/carrier.js";
import { chance } from "../../core/chance.js";
import type { Point, Pose } from "../../core/geometry.js";
import type { Particle } from "../../core/particle.js";
import { particles } from "../../core/world-lists.js";
import { carrierPathHeading, carrierPathX, holdPose } from "../../flight/index.js";
import { addParticle } from "../particles/particle-list.js";
import { addWakeRow, advanceWake, layWakeBack, newWake, ROW } from "./long-wake.js";

/** Slower than this she stands, units a tick. */
const STANDING = 0.05;
/** A stern this far from its newest foam has been put somewhere else, world units. */
const JUMP = 400;

/** Ticks that churned water shows. */
const CHURN_LIFE = 900;
/** Chance per emitter and tick at full speed, and the speed from which it is full. */
const CHURN_RATE = 0.06;
const FULL_CHURN = 0.25;
/** No churn is added beyond this many particles, and no whole patch of it beyond the second. */
const MAX_PARTICLES = 3000;
const MAX_FOR_FILL = 2500;
/** Ticks after which a ship under way has churned water behind her. */
const CHURN_SHOWS = 30;

export const carrierWake = newWake();
/** Ticks under way since she last stood. She is met steaming. */
let underWay = CHURN_LIFE;

/** From the turning point back to the stern, world units. */
const ASTERN = ((carrier.wakeEmitters[0].y - carrier.pivot.y) * carrier.height) / carrier.logicalHeight;

const stern: Point = { x: 0, y: 0 };

/** The stern of a ship whose turning point lies at a pose. Every call fills the same record. */
function sternOf({ x, y, heading }: Readonly<Pose>): Readonly<Point> {
  const course = (heading * Math.PI) / 180;
  stern.x = x - ASTERN * Math.sin(course);
  stern.y = y + ASTERN * Math.cos(course);
  return stern;
}

/** Where the turning point was `behind` world units ago. */
function poseBehind(here: Pose, behind: number): Pose {
  if (carrier.hold) return holdPose(carrier.hold, carrier.hold.s - behind);
  if (carrier.relocated) {
    const course = (here.heading * Math.PI) / 180;
    return {
      x: here.x - behind * Math.sin(course),
      y: here.y + behind * Math.cos(course),
      heading: here.heading,
    };
  }
  const y = here.y + behind;
  return { x: carrierPathX(y), y, heading: carrierPathHeading(y) };
}

const here: Pose = { x: 0, y: 0, heading: 0 };

/** Follows the ship, and lays the whole wake afresh when she has been put somewhere else. */
function updateLongWake(): void {
  if (carrier.speed < STANDING) carrierWake.tick++;
  here.x = carrierPivotX();
  here.y = carrierPivotY();
  here.heading = carrier.heading;
  if (isFarFromWake(sternOf(here))) layWakeAfresh();
  sternOf(here);
  advanceWake(carrierWake, stern.x, stern.y, carrier.heading, carrier.speed);
}

function layWakeAfresh(): void {
  layWakeBack(carrierWake, (behind) => {
    if (carrier.speed < STANDING) return;
    const pose = poseBehind(here, behind);
    const { x, y } = sternOf(pose);
    addWakeRow(carrierWake, x, y, pose.heading, -behind);
  });
}

function isFarFromWake({ x, y }: Readonly<Point>): boolean {
  const { rows, first, count, capacity } = carrierWake;
  if (count === 0) return true;
  const newest = ((first + count - 1) % capacity) * ROW.size;
  return (rows[newest + ROW.x] - x) ** 2 + (rows[newest + ROW.y] - y) ** 2 > JUMP ** 2;
}

const churnRate = (speed: number): number => CHURN_RATE * Math.min(1, speed / FULL_CHURN);

/** Water churned up `age` ticks ago. */
function addChurn(x: number, y: number, age = 0): void {
  const vx = (chance() - 0.5) * 0.2;
  const vy = (chance() - 0.5) * 0.2;
  const maxSize = 60 + 40 * chance();
  const life = CHURN_LIFE - age;
  const churn = addParticle(x + vx * age, y + vy * age, (maxSize * life) / CHURN_LIFE, life);
  churn.maxLifespan = CHURN_LIFE;
  churn.maxSize = maxSize;
  churn.vx = vx;
  churn.vy = vy;
  churn.isWake = true;
  churn.isExpandingWake = true;
}

/** Fills the water astern back as if nothing had cleared it; the oldest first, as the list wants it. */
function fillChurnBack(): void {
  const rate = churnRate(carrier.speed);
  const course = (carrier.heading * Math.PI) / 180;
  for (let age = Math.min(underWay, CHURN_LIFE) - 1; age > CHURN_SHOWS; age--) {
    for (const { x, y, zM } of carrier.wakeEmitters) {
      if (chance() >= rate) continue;
      const at = carrierLocalToWorld(x, y, carrier.x, carrier.y, zM);
      const astern = carrier.speed * age;
      addChurn(at.x - astern * Math.sin(course), at.y + astern * Math.cos(course), age);
    }
  }
}

const isOldChurn = ({ isWake, lifespan = 0 }: Particle): boolean =>
  isWake === true && lifespan < CHURN_LIFE - CHURN_SHOWS;

/** The ship's wake of one tick. */
export function emitCarrierWake(): void {
  updateLongWake();
  underWay = carrier.speed < STANDING ? 0 : underWay + 1;
  // A new sortie clears the sea. Old churn lies at the list's front, so looking for it costs nothing.
  if (underWay > 2 * CHURN_SHOWS && particles.length < MAX_FOR_FILL && !particles.some(isOldChurn))
    fillChurnBack();
  if (underWay === 0 || particles.length > MAX_PARTICLES) return;
  const rate = churnRate(carrier.speed);
  for (const { x, y, zM } of carrier.wakeEmitters) {
    if (chance() >= rate) continue;
    const at = carrierLocalToWorld(x, y, carrier.x, carrier.y, zM);
    addChurn(at.x, at.y);
  }
}
