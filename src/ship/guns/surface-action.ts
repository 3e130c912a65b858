/**
 * The ship's fight at sea: hulls that come near her are called and become a waypoint, and each that sinks is reported.
 * Side missions' boats are the player's own business.
 */

import { say } from "../../audio/index.js";
import { PIXELS_PER_MILE } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { carrierPivotWorld } from "../../core/ship/carrier.js";
import { type NamedPoint, requestWaypoint } from "../../core/sortie/waypoint.js";
import { laterInSortie } from "../../core/time/sortie-waits.js";
import { kindOf, plainName } from "../../core/world/target-kinds.js";
import { worldTargets } from "../../core/world/world-lists.js";
import type { WorldTarget } from "../../core/world/world-target.js";
import { isLeadAirborne } from "../../friendly/index.js";
import { showBanner } from "../../hud/index.js";

export const CONTACT_R = 5 * PIXELS_PER_MILE;
/** Farther off than this the last hulls have got away. */
const LOST_R = 20 * PIXELS_PER_MILE;
/** Ticks between the beginnings of two actions. */
const SURFACE_EVERY = 5 * 60 * 60;
const WAYPOINT = "MSN SURFACE";
/** Ms after a hull went down, and after the guns opened fire. */
const SUNK_AFTER = 2500;
const GUNS_AFTER = 1200;

interface SurfaceAction {
  hulls: Set<WorldTarget>;
  /** Those whose end has been reported, and whether the guns have. */
  sunk: Set<WorldTarget>;
  gunsCalled: boolean;
}
let action: SurfaceAction | null = null;
let begunAt = Number.NEGATIVE_INFINITY;

export function forgetSurfaceAction(): void {
  action = null;
  begunAt = Number.NEGATIVE_INFINITY;
}

/** From the ship, world units. */
export function awayFromShip({ x, y }: Readonly<Point>): number {
  const ship = carrierPivotWorld();
  return Math.sqrt((x - ship.x) ** 2 + (y - ship.y) ** 2);
}

const byDistance = (a: WorldTarget, b: WorldTarget): number => awayFromShip(a) - awayFromShip(b);

const isEnemyHull = (target: WorldTarget): boolean =>
  target.alive && !target.mission && kindOf(target).place === "sea";

/** The enemy's hulls near the ship, the nearest first. */
function contacts(): WorldTarget[] {
  return worldTargets
    .filter((target) => isEnemyHull(target) && awayFromShip(target) <= CONTACT_R)
    .sort(byDistance);
}

const afloat = ({ hulls }: SurfaceAction): WorldTarget[] => [...hulls].filter(({ alive }) => alive);

/** Each tick: who has sunk, and whether it is over. */
export function followAction(): void {
  if (!action) return;
  const left = afloat(action);
  for (const hull of action.hulls) {
    if (hull.alive || action.sunk.has(hull)) continue;
    action.sunk.add(hull);
    laterInSortie(SUNK_AFTER, () => {
      say("ship_sunk", { speaker: "daver", force: true, maxWait: 10 });
      showBanner(
        "SURFACE CONTACT",
        [`SUNK: ${left.length > 0 ? `${left.length} LEFT` : "THREAT CLEARED"}`],
        3000,
      );
    });
  }
  if (left.every((hull) => awayFromShip(hull) > LOST_R)) action = null;
}

function begin(hulls: readonly WorldTarget[], tick: number): void {
  action = { hulls: new Set(hulls), sunk: new Set(), gunsCalled: false };
  begunAt = tick;
  say("ship_contact", { speaker: "daver", force: true, maxWait: 10 });
  const one = `ENEMY ${plainName(hulls[0]).toUpperCase()}`;
  const what = hulls.length > 1 ? `${hulls.length} ENEMY CONTACTS` : one;
  const miles = Math.max(1, Math.round(awayFromShip(hulls[0]) / PIXELS_PER_MILE));
  showBanner("SURFACE CONTACT", [`${what} ${miles} MI FROM DAVER`, "SINK IT"], 4000);
  requestWaypoint(WAYPOINT);
}

/** Looks round the ship; the answer is the nearest hull. */
export function scanSea(tick: number): WorldTarget | null {
  const found = contacts();
  if (found.length === 0) return null;
  if (action) for (const hull of found) action.hulls.add(hull);
  else if (isLeadAirborne() && tick - begunAt >= SURFACE_EVERY) begin(found, tick);
  return found[0];
}

/** The guns have opened fire at a hull: Daver says so once in an action. */
export function callGuns(hull: WorldTarget): void {
  if (!action?.hulls.has(hull) || action.gunsCalled) return;
  action.gunsCalled = true;
  laterInSortie(
    GUNS_AFTER,
    () => hull.alive && say("ship_guns", { speaker: "daver", force: true, maxWait: 6 }),
  );
}

/** On the hull nearest to the ship; null without a fight. */
export function surfaceWaypoint(): NamedPoint | null {
  const nearest = action && afloat(action).sort(byDistance)[0];
  return nearest ? { name: WAYPOINT, x: nearest.x, y: nearest.y } : null;
}
