/** The carrier's wake: three kilometres of foam behind her, and the water that her screws churn up at the stern. */

import { chance } from "../../core/chance.js";
import { type Point, type Pose, pointAlong, radians } from "../../core/geometry.js";
import { asShare } from "../../core/numbers.js";
import { carrier, carrierLocalToWorld, carrierPivotWorld } from "../../core/ship/carrier.js";
import { PARTICLE_KINDS } from "../../core/sortie/particle.js";
import { particles } from "../../core/world/world-lists.js";
import { addParticle, addWakeRow, advanceWake, layWakeBack, newWake } from "../../effects/index.js";
import { ROW } from "../../effects/sea/long-wake.js";
import { holdPose } from "../course/holding-pattern.js";
import { carrierPathAt } from "../course/route-north.js";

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

/** From the turning point back to the stern's middle, and to starboard: the ship turns about a point of her port side. */
const ASTERN = ((carrier.wakeEmitters[0].y - carrier.pivot.y) * carrier.height) / carrier.logicalHeight;
const ABEAM =
  (((carrier.wakeEmitters[0].x + carrier.wakeEmitters[carrier.wakeEmitters.length - 1].x) / 2 -
    carrier.pivot.x) *
    carrier.width) /
  carrier.logicalWidth;

/** The stern's middle for a turning point and heading. */
function sternOf({ x, y, heading }: Readonly<Pose>): Pose {
  const course = radians(heading);
  return {
    x: x - ASTERN * Math.sin(course) + ABEAM * Math.cos(course),
    y: y + ASTERN * Math.cos(course) + ABEAM * Math.sin(course),
    heading,
  };
}

/** Where the turning point was `behind` world units ago. */
function poseBehind({ x, y, heading }: Readonly<Pose>, behind: number): Readonly<Pose> {
  if (carrier.hold) return holdPose({ ...carrier.hold, s: carrier.hold.s - behind });
  if (carrier.relocated) {
    return { ...pointAlong({ x, y }, heading, -behind), heading };
  }
  return carrierPathAt(y + behind);
}

/** Follows the ship, and lays the whole wake afresh when she has been put somewhere else. */
function updateLongWake(): void {
  if (carrier.speed < STANDING) carrierWake.tick++;
  const ship = { ...carrierPivotWorld(), heading: carrier.heading };
  const stern = sternOf(ship);
  if (isFarFromWake(stern)) layWakeAfresh(ship);
  carrierWake.odo += carrier.speed;
  advanceWake(carrierWake, stern);
}

function layWakeAfresh(ship: Readonly<Pose>): void {
  layWakeBack(carrierWake, (behind) => {
    if (carrier.speed < STANDING) return;
    addWakeRow(carrierWake, sternOf(poseBehind(ship, behind)));
  });
}

function isFarFromWake(stern: Readonly<Point>): boolean {
  const { rows, first, count, capacity } = carrierWake;
  if (count === 0) return true;
  const newest = ((first + count - 1) % capacity) * ROW.size;
  return (rows[newest + ROW.x] - stern.x) ** 2 + (rows[newest + ROW.y] - stern.y) ** 2 > JUMP ** 2;
}

const churnRate = (): number => CHURN_RATE * asShare(carrier.speed / FULL_CHURN);

/** Water churned up `age` ticks ago. */
function addChurn({ x, y }: Readonly<Point>, age = 0): void {
  const vx = (chance() - 0.5) * 0.2;
  const vy = (chance() - 0.5) * 0.2;
  const maxSize = 60 + 40 * chance();
  const lifespan = CHURN_LIFE - age;
  addParticle("churn", {
    x: x + vx * age,
    y: y + vy * age,
    size: (maxSize * lifespan) / CHURN_LIFE,
    maxSize,
    lifespan,
    maxLifespan: CHURN_LIFE,
    vx,
    vy,
  });
}

/** Fills the water astern back as if nothing had cleared it; the oldest first, as the list wants it. */
function fillChurnBack(): void {
  const rate = churnRate();
  for (let age = Math.min(underWay, CHURN_LIFE) - 1; age > CHURN_SHOWS; age--) {
    for (const screw of carrier.wakeEmitters) {
      if (chance() >= rate) continue;
      const at = carrierLocalToWorld(screw);
      addChurn(pointAlong(at, carrier.heading, -carrier.speed * age), age);
    }
  }
}

function hasOldChurn(): boolean {
  return particles.all.some(
    ({ kind, lifespan }) => kind === PARTICLE_KINDS.churn && lifespan < CHURN_LIFE - CHURN_SHOWS,
  );
}

/** Counts her time under way, and churns the water behind her anew when a new sortie has cleared the sea. */
function keepWaterChurned(): void {
  underWay = carrier.speed < STANDING ? 0 : underWay + 1;
  if (underWay > 2 * CHURN_SHOWS && particles.count < MAX_FOR_FILL && !hasOldChurn()) fillChurnBack();
}

function churnWater(): void {
  if (underWay === 0 || particles.count > MAX_PARTICLES) return;
  const rate = churnRate();
  for (const screw of carrier.wakeEmitters) if (chance() < rate) addChurn(carrierLocalToWorld(screw));
}

/** The ship's wake of one tick. */
export function emitCarrierWake(): void {
  if (!carrier.active) return;
  updateLongWake();
  keepWaterChurned();
  churnWater();
}
