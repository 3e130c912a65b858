/**
 * Flies a whole sortie over each kind of theatre: takes off, passes over a coast, a town, down a river, over a base and the
 * farthest airfield, and comes home, at full speed. The ground has the few milliseconds a frame that the game gives it; what was
 * not finished when it came into view is told:
 *
 *   node --import ./tools/without-screen/browser-stand-in.mjs --import tsx src/streaming/sortie.soak.ts [seed difficulty]
 */

import {
  bootWithoutScreen,
  gameTime,
  pressKey,
  releaseKey,
  startCampaign,
  startSortie,
} from "../../tools/without-screen/game-in-node.js";
import { flyTo, groundPoint, takeOff } from "../../tools/without-screen/strike-pilot.js";
import type { DifficultyName } from "../core/campaign/difficulty.js";
import type { Point } from "../core/geometry.js";
import { player } from "../core/jet/player.js";
import { carrier } from "../core/ship/carrier.js";
import { setClock } from "../core/time/clock.js";
import { theaterManager } from "../theatre/index.js";
import { builtIslands } from "../world/ground-lift.js";
import { buildInFlight, terrainReadyNear, updateTerrainBuilds } from "./terrain-builds.js";

const THEATRES: readonly (readonly [seed: string, difficulty: DifficultyName])[] = [
  ["harbour", "ensign"],
  ["harbour", "lieutenant"],
  ["harbour", "ace"],
  ["m2-harbour", "lieutenant"],
  ["m3-harbour", "lieutenant"],
  ["m4-harbour", "lieutenant"],
];
/** From the view's middle to its corners, world units. */
const IN_VIEW = 2700;
/** Nearer stops than this are passed over already. */
const LEAST_WAY = 2500;
const LOAD_BUDGET = 150;

// The process's own time: a busy machine makes no difference.
const ownTime = (): number => process.cpuUsage().user / 1000;

function build(budgetMs?: number): void {
  setClock(ownTime);
  if (budgetMs === undefined) buildInFlight(groundPoint());
  else updateTerrainBuilds(groundPoint(), budgetMs);
  setClock(gameTime);
}

/** The nearest first. */
function byWay(points: readonly Point[]): Point[] {
  const from = groundPoint();
  const way = ({ x, y }: Point): number => Math.hypot(x - from.x, y - from.y);
  return points.filter((point) => way(point) > LEAST_WAY).sort((a, b) => way(a) - way(b));
}
const nearest = (points: readonly Point[]): Point[] => byWay(points).slice(0, 1);
const farthest = (points: readonly Point[]): Point[] => byWay(points).slice(-1);

function towns(): Point[] {
  return builtIslands.flatMap(({ x, y, terrain }) =>
    terrain!.sites.filter(({ kind }) => kind !== "village").map((site) => ({ x: x + site.x, y: y + site.y })),
  );
}

/** From the middle of the nearest river down to its mouth. */
function downRiver(): Point[] {
  const { islands, landmass } = theaterManager;
  const courses = [...(landmass?.rivers ?? []), ...islands.flatMap(({ rivers }) => rivers)].map(({ pts }) =>
    Array.from({ length: pts.length / 2 }, (_, i) => ({ x: pts[2 * i], y: pts[2 * i + 1] })),
  );
  const middles = courses.map((course) => course[course.length >> 1]);
  const [start] = nearest(middles);
  const course = courses[middles.indexOf(start)] ?? [];
  return course.slice(course.length >> 1).filter((_, i) => i % 8 === 0);
}

function flySortie(): void {
  const { islands } = theaterManager;
  const legs: Record<string, () => Point[]> = {
    coast: () => nearest(islands.flatMap(({ points }) => points)),
    town: () => nearest(towns()),
    river: downRiver,
    base: () => nearest(islands.flatMap(({ structures }) => structures)),
    airfield: () => farthest(islands.flatMap(({ airports }) => airports)),
    home: () => [home],
  };
  const home = carrier.active ? carrier : groundPoint();
  let ticks = 0;
  const eachTick = (): void => {
    player.health = Math.max(player.health, 100);
    player.fuel = Math.max(player.fuel, 10_000);
    build();
    const { x, y } = groundPoint();
    if (++ticks % 30 === 0 && !terrainReadyNear(x, y, IN_VIEW)) late.push(`${leg} after ${ticks / 60} s`);
  };
  const late: string[] = [];
  let leg = "takeoff";
  takeOff(eachTick);
  pressKey("w"); // The afterburner, for the whole way.
  releaseKey("w");
  for (const [name, stops] of Object.entries(legs)) {
    leg = name;
    for (const stop of stops()) flyTo(stop, eachTick);
  }
  console.log(`  ${Math.round(ticks / 60)} s of flight; unfinished in view: ${late.join(", ") || "nothing"}`);
  if (late.length > 0) process.exitCode = 1;
}

const [seed, difficulty] = process.argv.slice(2);
await bootWithoutScreen();
for (const theatre of seed ? [[seed, difficulty as DifficultyName] as const] : THEATRES) {
  console.log(theatre.join(", "));
  await startCampaign(...theatre);
  startSortie();
  const { x, y } = groundPoint();
  while (!terrainReadyNear(x, y)) build(LOAD_BUDGET);
  flySortie();
}
process.exit();
