/**
 * Magic, who watches the sky from afar: checks in once the flight is up, and calls out hostile sectors, radars and
 * fighters that turn towards it.
 */

import { say } from "../../audio/index.js";
import { isSecured } from "../../core/campaign/mission.js";
import { between } from "../../core/chance.js";
import { PIXELS_PER_MILE } from "../../core/constants.js";
import { away, compassWord, nearestOf } from "../../core/geometry.js";
import { playerCentre } from "../../core/jet/player.js";
import { wingman } from "../../core/sortie/wingman.js";
import { warTime } from "../../core/time/clock.js";
import { guidesMissiles } from "../../core/world/target-kinds.js";
import { worldAirports, worldTargets } from "../../core/world/world-lists.js";
import { type EnemyFighter, isPlaced, siteOf, type WorldTarget } from "../../core/world/world-target.js";
import { landNameAt } from "../../world/index.js";
import { fuelNewSortie, isWarnedOfFuel, watchFuel } from "./fuel-calls.js";
import { isInPicture } from "./reports.js";

/** Ms after the takeoff: he checks in with a lead who flies alone, at the latest with any, and begins to watch. */
const CHECKS_IN_ALONE = 10_000;
const CHECKS_IN_ANYWAY = 30_000;
const WATCHES = 15_000;
/** Ms after the wingman has called herself in. */
const AFTER_JOIN = { least: 1000, most: 4000 } as const;
/** Ticks between two looks for fighters, and between two for land and radars. */
const FIGHTERS_EVERY = 15;
const GROUND_EVERY = 60;
const RADAR_REACH = 20 * PIXELS_PER_MILE;
/** Fighters that turn in together make one call. The next waits so long, and tells of more until the second, ms. */
const BETWEEN_BANDITS = 20_000;
const MORE = 90_000;

const newWatch = () => ({
  /** When the jet came up; when he last called a fighter. Ms. */
  airborneAt: null as number | null,
  banditAt: Number.NEGATIVE_INFINITY,
  isCheckedIn: false,
  checkinDelay: between(AFTER_JOIN.least, AFTER_JOIN.most),
  ticks: 0,
  area: null as string | null,
  /** What he has called: fighters, radars and sectors, by id or name. */
  called: new Set<string>(),
});
let watch = newWatch();

export function magicNewSortie(): void {
  watch = newWatch();
  fuelNewSortie();
}

/**
 * Whether the pilot may be offered something: not before Magic has checked in, and not from the warning of low fuel
 * until he has taken some. A threat to the ship is his business all the same: she is where he lands.
 */
export function canTakeTasking(isAtShip = false): boolean {
  return watch.isCheckedIn && (isAtShip || !isWarnedOfFuel());
}

function mayCheckIn(airborneAt: number): boolean {
  const isAlone = !wingman.active && !wingman.pending;
  if (warTime() - airborneAt > (isAlone ? CHECKS_IN_ALONE : CHECKS_IN_ANYWAY)) return true;
  return wingman.joinedAt > airborneAt && warTime() - wingman.joinedAt > watch.checkinDelay;
}

/** A tasking's own raiders are no news: he has sent the jet against them. */
function isNewHot(target: WorldTarget): boolean {
  if (target.mission || watch.called.has(target.id)) return false;
  return isInPicture(target) && (target as EnemyFighter).isEngaging === true;
}

function watchFighters(): void {
  const quiet = warTime() - watch.banditAt;
  if (quiet < BETWEEN_BANDITS) return;
  const bandits = worldTargets.filter(isNewHot);
  const jet = playerCentre();
  const nearest = nearestOf(bandits, jet);
  if (!nearest) return;
  for (const { id } of bandits) watch.called.add(id);
  watch.banditAt = warTime();
  if (quiet < MORE) say("bandit_more", { speaker: "magic", force: true });
  else say("bandit", { speaker: "magic", force: true, dir: compassWord(jet, nearest) });
}

/** An island whose airfields are all open for landing is in friendly hands. */
function isHostile(area: string): boolean {
  if (isSecured(area)) return false;
  const fields = worldAirports.filter(({ islandName }) => islandName === area);
  return fields.length === 0 || fields.some(({ landingEnabled }) => !landingEnabled);
}

function watchLand(): void {
  const area = landNameAt(playerCentre());
  if (area && area !== watch.area && !watch.called.has(area) && isHostile(area)) {
    watch.called.add(area);
    say("new_area", { speaker: "magic", cooldown: 30 });
  }
  watch.area = area;
}

function watchRadars(): void {
  const jet = playerCentre();
  let isNew = false;
  for (const target of worldTargets) {
    if (!guidesMissiles(target) || !target.alive || !isPlaced(target) || away(target, jet) > RADAR_REACH)
      continue;
    // A whole compound counts as one radar.
    const { id } = siteOf(target);
    if (watch.called.has(id)) continue;
    watch.called.add(id);
    isNew = true;
  }
  if (isNew) say("sam_active", { speaker: "magic", cooldown: 45 });
}

/** Each tick of the jet's free flight. */
export function updateMagic(): void {
  watch.airborneAt ??= warTime();
  if (!watch.isCheckedIn) {
    if (!mayCheckIn(watch.airborneAt)) return;
    watch.isCheckedIn = true;
    say("checkin", { speaker: "magic", force: true });
  }
  if (warTime() - watch.airborneAt < WATCHES) return;
  watchFuel();
  watch.ticks++;
  if (watch.ticks % FIGHTERS_EVERY === 0) watchFighters();
  if (watch.ticks % GROUND_EVERY !== 0) return;
  watchLand();
  watchRadars();
}
