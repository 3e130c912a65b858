/** Fighters go for the tanker. */

import { missionRank } from "../../core/campaign/mission.js";
import { between } from "../../core/chance.js";
import { PIXELS_PER_MILE } from "../../core/constants.js";
import { away, bearingTo } from "../../core/geometry.js";
import { playerCentre } from "../../core/jet/player.js";
import { isTankerUp, tanker } from "../../core/sortie/tanker.js";
import type { EnemyFighter } from "../../core/world/world-target.js";
import { isTankerHome, spawnTankerOnDemand, tankerStart } from "../../friendly/index.js";
import { hitsAircraft } from "../flight-now.js";
import { enterWorld, isAlive, missionFighter } from "../mission-units.js";
import { newTasking, type Outcome, type Placing, type RunningTasking, type TaskingKind } from "../tasking.js";

/** Beyond the tanker as the jet sees it, world units; an escort starts so much farther out. */
const NEAR = 18 * PIXELS_PER_MILE;
const FAR = 24 * PIXELS_PER_MILE;
const LAG = 3 * PIXELS_PER_MILE;
const SPREAD = 0.6;
const AREA_R = 3000;
/** A tanker farther from the jet would be down before its help arrives, world units. */
const IN_TIME = 50 * PIXELS_PER_MILE;
const ESCORT_RANK = 6;

interface TankerRaid extends RunningTasking {
  units: EnemyFighter[];
}

function* place(): Placing<TankerRaid> {
  if (tanker.lost) return null;
  const jet = playerCentre();
  if (away(jet, isTankerUp() ? tanker : tankerStart({ ...jet })) > IN_TIME) return null;
  if (!isTankerUp()) spawnTankerOnDemand(false);
  if (!tanker.active) return null;
  const beyond = Math.atan2(tanker.y - jet.y, tanker.x - jet.x) + between(-SPREAD, SPREAD);
  const reach = between(NEAR, FAR);
  const fighter = (farther: number, raid: boolean): EnemyFighter => {
    const x = tanker.x + Math.cos(beyond) * (reach + farther);
    const y = tanker.y + Math.sin(beyond) * (reach + farther);
    const heading = (bearingTo({ x, y }, tanker) + 360) % 360;
    return missionFighter({ x, y, heading, circle: { x, y }, radius: AREA_R, raid });
  };
  const raider = fighter(0, true);
  const units = missionRank() >= ESCORT_RANK ? [raider, fighter(LAG, false)] : [raider];
  enterWorld(units);
  const { x, y } = raider;
  return newTasking<TankerRaid>({ type: "tanker", units, x, y, r: AREA_R, key: raider });
}

/** Most often only the raider has been shot down by then, and he may have come alone. */
function saved({ units }: TankerRaid): Outcome {
  const isPairDown = units.length > 1 && !units.some(isAlive);
  return { result: "success", ending: isPairDown ? undefined : "tanker saved", lines: ["TANKER SAFE"] };
}

/** Whoever has flown off from it has neither saved it nor lost it. */
const LEFT_BEHIND: Outcome = {
  result: null,
  lines: ["TANKER LEFT BEHIND"],
  call: { event: "msn_expired" },
};

function tick(tasking: TankerRaid): Outcome | null {
  const { units } = tasking;
  const raider = units.find(({ alive, raid }) => alive && raid);
  if (tanker.lost) return { result: "failed", lines: ["TANKER LOST"], call: { event: "msn_tanker_failed" } };
  if (!raider) return saved(tasking);
  if (!tanker.active) {
    // The next one to come up is not his.
    raider.raid = false;
    return isTankerHome() ? saved(tasking) : LEFT_BEHIND;
  }
  tasking.x = raider.x;
  tasking.y = raider.y;
  return null;
}

export const tankerDefence: TaskingKind<TankerRaid> = {
  type: "tanker",
  label: "Tanker defence",
  waypoint: "MSN BANDITS",
  title: "TANKER DEFENCE",
  rank: 4,
  isArmed: hitsAircraft,
  whyNot: () => (tanker.lost ? "tanker lost" : null),
  place,
  announce: ({ units }) => ({
    lines: [
      "PROTECT THE TANKER",
      units.length > 1 ? "TWO BANDITS INBOUND, ONE HANGING BACK" : "ONE BANDIT INBOUND",
    ],
    event: "msn_tanker_task",
  }),
  tick,
};
