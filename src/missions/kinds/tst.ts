/** A time-sensitive target: one marked house in a town. Whatever else is hit there warns the people in it. */

import { missionRank } from "../../core/campaign/mission.js";
import { between, chance } from "../../core/chance.js";
import { PIXELS_PER_MILE } from "../../core/constants.js";
import { away, type Point } from "../../core/geometry.js";
import { playerCentre } from "../../core/jet/player.js";
import { newTarget } from "../../core/world/new-target.js";
import type { WorldTarget } from "../../core/world/world-target.js";
import type { Settlement } from "../../terrain/terrain-data.js";
import type { TerrainPiece } from "../../terrain/terrain-piece.js";
import { builtIslands, houseIn } from "../../world/index.js";
import type { MarkedHouse } from "../../world/town-buildings.js";
import { enemySectorAt, hitsOneHouse } from "../flight-now.js";
import { GroundMark } from "../ground-marks.js";
import { enterWorld, leaveWorld, newUnitId } from "../mission-units.js";
import { newTasking, type Outcome, type Placing, type RunningTasking, type TaskingKind } from "../tasking.js";

/** From the jet, world units. */
const NEAR = 10 * PIXELS_PER_MILE;
const FAR = 25 * PIXELS_PER_MILE;
const AREA_R = 600;
/** Round the house's walls: where a hit counts as its own, and beyond that still as on target, world units. */
const WALL = 20;
const ON_TARGET = 60;
/** A town reaches a little beyond its own radius. */
const TOWN_REACH = 1.3;
const TOWN_MARGIN = 100;
/** Houses are looked for within this share of a settlement's radius. */
const OUTSKIRTS = 1.2;

interface TownTarget extends RunningTasking {
  key: WorldTarget;
  house: MarkedHouse;
  town: Point & { r: number };
}

/**
 * How far out in a settlement the house may stand, as a share of the radius: a beginner's at the edge or in a village, a
 * veteran's in the middle of a town. Null: not in this one.
 */
function shareIn({ kind }: Settlement): readonly [from: number, to: number] | null {
  const isVillage = kind === "village";
  if (missionRank() <= 4) return [isVillage ? 0 : 0.6, OUTSKIRTS];
  if (missionRank() === 5) return [0, OUTSKIRTS];
  return isVillage ? null : [0, 0.4];
}

interface Candidate {
  house: MarkedHouse;
  town: TownTarget["town"];
  sector: string;
}

/** Places looked at in one settlement before it is given up, and how near to one of them a house's middle must be, world units. */
const TRIES = 40;
const BESIDE = 80;

/** A house that fits in a settlement, drawn by chance; null when none of those looked at does. */
function pickHouse(
  piece: TerrainPiece,
  site: Settlement,
  shares: readonly [number, number],
): MarkedHouse | null {
  const jet = playerCentre();
  for (let tries = 0; tries < TRIES; tries++) {
    const angle = between(0, 2 * Math.PI);
    const reach = site.r * Math.sqrt(between(shares[0] ** 2, shares[1] ** 2));
    const x = site.x + Math.cos(angle) * reach;
    const y = site.y + Math.sin(angle) * reach;
    const near = piece.terrain!.buildings!.near({ x, y }, BESIDE);
    // The list also names houses of other towns, whose squares share a place in it.
    const place = { x: piece.x + x, y: piece.y + y };
    const houses = near
      .flatMap((index) => houseIn(piece, index) ?? [])
      .filter((house) => away(house, place) < BESIDE);
    const house = houses[Math.floor(chance() * houses.length)];
    if (!house || away(jet, house) < NEAR || away(jet, house) > FAR) continue;
    if (enemySectorAt(house)) return house;
  }
  return null;
}

/** The larger a settlement, the more often its house is the one: `seen` is the ground of all so far. */
function lookIn(piece: TerrainPiece, site: Settlement, seen: { area: number }): Candidate | null {
  const shares = site.r > 0 ? shareIn(site) : null;
  const town = { x: piece.x + site.x, y: piece.y + site.y, r: site.r };
  const distance = away(playerCentre(), town);
  const reach = OUTSKIRTS * site.r;
  if (!shares || distance < NEAR - reach || distance > FAR + reach) return null;
  const sector = enemySectorAt(town);
  if (!sector || !piece.terrain?.buildings) return null;
  seen.area += site.r ** 2;
  const house = chance() < site.r ** 2 / seen.area ? pickHouse(piece, site, shares) : null;
  return house && { house, town, sector };
}

function* place(): Placing<TownTarget> {
  const seen = { area: 0 };
  let found: Candidate | null = null;
  // The list may change between two ticks.
  for (const piece of [...builtIslands])
    for (const site of piece.terrain?.sites ?? []) {
      found = lookIn(piece, site, seen) ?? found;
      yield "go on";
    }
  if (!found) return null;
  const { house, town, sector } = found;
  const { x, y, health } = house;
  const key: WorldTarget = newTarget({
    id: newUnitId("tst"),
    type: "tst" as const,
    x,
    y,
    health,
    maxHealth: health,
    alive: true,
    preDestroyed: false,
    detection: 1,
    mission: true as const,
    revealed: true,
    hitR: house.half + WALL,
  });
  enterWorld([key]);
  return newTasking<TownTarget>({ type: "tst", units: [key], x, y, r: AREA_R, key, house, town, sector });
}

function tick({ key, house }: TownTarget): Outcome | null {
  if (key.alive && !house.isRuin()) return null;
  Object.assign(key, { alive: false, health: 0 });
  house.ruin();
  return { result: "success", lines: ["TARGET DESTROYED"] };
}

const isInTown = ({ town }: TownTarget, at: Readonly<Point>): boolean =>
  away(at, town) <= TOWN_REACH * town.r + TOWN_MARGIN;

function blast(tasking: TownTarget, at: Readonly<Point>, fell: number): Outcome | null {
  const { key, house } = tasking;
  if (!key.alive || house.isRuin()) return null;
  const isOnTarget = away(at, key) <= key.hitR! + ON_TARGET;
  if (isOnTarget || !isInTown(tasking, at)) return null;
  if (fell > 0) return { result: "wrong", lines: ["WRONG BUILDING"], call: { event: "msn_tst_wrong" } };
  const call = { event: "msn_tst_late", ids: ["magic_msn_tst_late_2"] };
  return { result: "failed", lines: ["TARGET HAS MOVED"], call };
}

/** The ring's room round what counts as a hit, world units; drawn for one size of house, and others stretch it. */
const RING_ROOM = 36;
const DRAWN_R = 136;
const mark = new GroundMark(4, [
  { radius: DRAWN_R, line: 14, color: 0xffaa00, alpha: 1, pulses: 0.2 },
  { radius: DRAWN_R - 28, line: 7, color: 0xffdd99, alpha: 0.8 },
]);

export const tst: TaskingKind<TownTarget> = {
  type: "tst",
  label: "Time-sensitive target",
  waypoint: "MSN TARGET",
  title: "TIME-SENSITIVE TARGET",
  rank: 3,
  canWait: true,
  isArmed: hitsOneHouse,
  whyNot: () => null,
  place,
  announce: () => ({
    lines: [
      "DESTROY THE MARKED BUILDING",
      "PRECISION WEAPONS ONLY: HIT ANYTHING ELSE IN THE TOWN AND THE TARGET MOVES",
    ],
    event: "msn_tst_roe",
  }),
  wingmanCall: "msn_tst_cover",
  tick,
  blast,
  isOffLimits: (tasking, target) => target !== tasking.key && isInTown(tasking, target),
  ended: ({ units }) => leaveWorld(units),
  draw: ({ key }) => mark.show(key, (key.hitR! + RING_ROOM) / DRAWN_R),
};
