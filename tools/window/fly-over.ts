/**
 * Puts the jet over a place of a new campaign, with the ground below it finished and the game held there. These
 * functions run in the game's page and are sent there as text, so they use nothing but each other.
 */

import type { DifficultyName } from "../../src/core/campaign/difficulty.js";
import type { Point } from "../../src/core/geometry.js";
import type { Player } from "../../src/core/jet/player.js";
import type { Island } from "../../src/core/world/island.js";
import type { Theatre } from "../../src/core/world/theatre.js";
import type { Canyon } from "../../src/landscape/landform/canyon.js";

export interface Flight {
  /** What to fly over; `look.ts` says what there is. */
  place: string;
  seed: string;
  difficulty: DifficultyName;
  /** 0: the mission that has such a place. */
  mission: number;
}

/** A place, and the heading at which it is best flown over. */
interface Spot extends Point {
  heading?: number;
}

/** What the game calls a kind that players call otherwise. */
function gameName(name: string): string {
  const names: Readonly<Record<string, string>> = {
    port: "marina",
    city: "city_hq",
    tank: "ground",
    warship: "ship",
  };
  return names[name] ?? name;
}

/** The middle of a line of flat x, y that lies on the map, and the heading along it there. */
function middleOf(points: readonly number[], mapSize: number): Spot {
  const inside: number[] = [];
  for (let i = 2; i < points.length; i += 2)
    if (Math.min(points[i], points[i + 1]) > 0 && Math.max(points[i], points[i + 1]) < mapSize)
      inside.push(i);
  const at = inside[inside.length >> 1] ?? (points.length >> 2) << 1;
  const [x, y] = [points[at], points[at + 1]];
  const heading = (Math.atan2(x - points[at - 2], points[at - 1] - y) * 180) / Math.PI;
  return { x, y, heading: (heading + 360) % 360 };
}

/** Where the canyon's floor and its wall are both in view. */
function canyonSide(canyon: Canyon, mapSize: number): Spot {
  const { x, y, heading = 0 } = middleOf(canyon.pts, mapSize);
  const right = ((heading + 90) * Math.PI) / 180;
  const s = canyon.s[canyon.pts.indexOf(x) >> 1];
  const out = canyon.rimAt(s, 1) - 300;
  return { x: x + out * Math.sin(right), y: y - out * Math.cos(right), heading };
}

/** Compounds in a city stand nowhere before its ground is built. */
async function standUp(island: Island, isWaiting: () => boolean): Promise<void> {
  const { terrainReadyNear, updateTerrainBuilds } = await import("../../src/streaming/index.js");
  const pieces = [...(island.pieces ?? [island])].sort((a, b) => b.size - a.size);
  for (const piece of pieces)
    while (isWaiting() && !terrainReadyNear(piece.x, piece.y, 1)) updateTerrainBuilds(piece, 100, 1);
}

async function findTarget(island: Island, name: string): Promise<Point | null> {
  const { groundTargets, samSites, seaTargets, airTargets, structures } = island;
  const compound = structures.find(({ type }) => type.includes(name));
  if (compound) {
    await standUp(island, () => compound.unplaced === true);
    return compound;
  }
  const parts = structures.filter(({ unplaced }) => !unplaced).flatMap((structure) => structure.parts);
  return (
    [...groundTargets, ...samSites, ...seaTargets, ...airTargets].find(
      ({ type, vehicle }) => type === name || vehicle?.includes(name),
    ) ??
    parts.find(({ part }) => part.includes(name)) ??
    null
  );
}

/** Null when the theatre that stands has no such place. */
async function findPlace(place: string, theatre: Theatre): Promise<Spot | null> {
  const { carrier, carrierPivotWorld } = await import("../../src/core/ship/carrier.js");
  const { THEATER_SIZE } = await import("../../src/core/constants.js");
  const [name, sector = ""] = place.toLowerCase().split("@");
  const islands = theatre.islands.filter((island) => island.name.toLowerCase().includes(sector));
  const { landmass } = theatre;
  const [x, y] = name.split(",").map(Number);
  if (Number.isFinite(x) && Number.isFinite(y)) return { x, y };
  if (name === "ship") return carrier.active ? { ...carrierPivotWorld(), heading: carrier.heading } : null;
  const relief = landmass?.relief;
  if (name === "canyon") return relief?.kind === "canyon" ? canyonSide(relief, THEATER_SIZE) : null;
  if (name === "wall") return relief?.kind === "wall" ? middleOf(relief.pts, THEATER_SIZE) : null;
  if (name === "pass") return relief?.kind === "wall" ? relief.passPoints[0] : null;
  if (name === "river") {
    const rivers = [...(landmass?.rivers ?? []), ...islands.flatMap((island) => island.rivers)];
    const longest = rivers.sort((a, b) => b.pts.length - a.pts.length)[0];
    return longest ? middleOf(longest.pts, THEATER_SIZE) : null;
  }
  if (name === "field") return islands.flatMap(({ airports }) => airports)[0] ?? null;
  const named = islands.find((island) => island.name.toLowerCase() === name);
  if (named) return named;
  for (const island of islands) {
    const target = await findTarget(island, gameName(name));
    // Where it heads itself is no way to fly over it.
    if (target) return { x: target.x, y: target.y };
  }
  return null;
}

/** Ends the scene with which a campaign opens, as a player would, and waits until the laptop has come up behind it. */
async function skipScene(): Promise<void> {
  const { classList } = document.getElementById("scenePlayer")!;
  dispatchEvent(new KeyboardEvent("keydown", { key: "Escape" }));
  while (classList.contains("show")) await new Promise((next) => setTimeout(next, 50));
}

/** Begins a campaign in which there is such a place, unless the one that stands will do. */
async function startWhere({ place, seed, difficulty, mission }: Flight): Promise<Spot> {
  const { gameState } = await import("../../src/core/campaign/game-state.js");
  const { startNewGame } = await import("../../src/campaign/index.js");
  const { theaterManager } = await import("../../src/theatre/index.js");
  const { SeededRandom } = await import("../../src/core/seeded-random.js");
  const { setChance } = await import("../../src/core/chance.js");
  const isStanding =
    gameState.seed?.endsWith(seed) &&
    gameState.difficulty === difficulty &&
    (!mission || gameState.mission === mission);
  const there = isStanding ? await findPlace(place, theaterManager) : null;
  if (there) return there;
  for (const number of mission ? [mission] : [1, 2, 3, 4]) {
    setChance(new SeededRandom(seed));
    await startNewGame(mission || number > 1 ? `m${number}-${seed}` : seed, difficulty);
    await skipScene();
    const spot = await findPlace(place, theaterManager);
    if (spot) return spot;
  }
  const sectors = theaterManager.islands.map(({ name }) => name).join(", ");
  throw new Error(`Nothing is called "${place}" there. The last theatre's sectors: ${sectors}`);
}

/** Builds the ground round the jet. */
async function buildGround(): Promise<void> {
  const { view } = await import("../../src/core/screen/camera.js");
  const { playerCentre } = await import("../../src/core/jet/player.js");
  const { terrainReadyNear, updateTerrainBuilds } = await import("../../src/streaming/index.js");
  const { x, y } = playerCentre();
  while (!terrainReadyNear(x, y, view.w)) updateTerrainBuilds({ x, y }, 200, view.w);
}

/** Builds the ground and draws frames until all of it shows; what still changes after a while is no ground. */
export async function finishGround(): Promise<void> {
  const { terrainTilesSettled } = await import("../../src/world/index.js");
  await buildGround();
  const end = performance.now() + 20_000;
  for (let settled = 0; settled < 3 && performance.now() < end; ) {
    await new Promise(requestAnimationFrame);
    settled = terrainTilesSettled() ? settled + 1 : 0;
  }
}

/** What a jet that stands ready is like once it flies, at military power; `scale` is that at which it is drawn then. */
export function airborne(
  { forwardSpeed }: Readonly<Player>,
  heading: number,
  scale: number,
): Partial<Player> {
  return {
    heading,
    prevHeading: heading,
    isTakingOff: false,
    isForcedSprite: false,
    currentSpeed: forwardSpeed,
    visualScale: scale,
    shadowOffsetMultiplier: 1,
    shadowScale: 1,
    gear: 0,
    gearTarget: 0,
  };
}

/** A new sortie that is in the air already, with the place in the middle of the view. */
async function takeOff({ x, y, heading = 0 }: Spot): Promise<void> {
  const { prepareSortie } = await import("../../src/campaign/launch/launch.js");
  const { JET_FLIGHT_SCALE, VIEW_SQUASH } = await import("../../src/core/constants.js");
  const { frameForHeading } = await import("../../src/core/geometry.js");
  const { centreJet, player } = await import("../../src/core/jet/player.js");
  const { setGameRunning, setPaused } = await import("../../src/core/run-flags.js");
  const { camera } = await import("../../src/core/screen/camera.js");
  const { placeCamera } = await import("../../src/drawing/place-camera.js");
  const { settleCamera } = await import("../../src/flight/index.js");
  const { surveyTheatre } = await import("../../src/hud/index.js");
  const { prepareCarrierRoutes } = await import("../../src/ship/index.js");
  const { theaterManager } = await import("../../src/theatre/index.js");
  prepareSortie();
  surveyTheatre(theaterManager);
  prepareCarrierRoutes();
  Object.assign(player, airborne(player, heading, JET_FLIGHT_SCALE), {
    currentFrame: frameForHeading(heading),
  });
  placeCamera();
  settleCamera();
  centreJet({ x: x - camera.offsetX, y: y - camera.offsetY / VIEW_SQUASH });
  player.prevX = player.x;
  player.prevY = player.y;
  placeCamera();
  setPaused(true);
  setGameRunning(true);
}

async function flyOver(flight: Flight): Promise<string> {
  const { gameLoaded } = await import("../../src/assets/load-behind-menu.js");
  const { gameState } = await import("../../src/core/campaign/game-state.js");
  await gameLoaded();
  const spot = await startWhere(flight);
  const { x, y } = spot;
  await takeOff(spot);
  for (const id of ["menu", "laptop", "scenePlayer"]) {
    const screen = document.getElementById(id);
    if (screen) screen.hidden = true;
  }
  document.getElementById("gameCanvas")!.hidden = false;
  await finishGround();
  return `over ${flight.place} at ${Math.round(x)},${Math.round(y)}, seed ${gameState.seed}`;
}

/** Flies on for some seconds of the game's time, as quickly as the machine can, and holds the game again. */
export async function flyOn(seconds: number): Promise<void> {
  const { runTicks } = await import("../../src/boot/main-loop.js");
  const { timeStep } = await import("../../src/core/constants.js");
  const { setPaused } = await import("../../src/core/run-flags.js");
  const { now, setClock } = await import("../../src/core/time/clock.js");
  for (let left = Math.round(seconds * 60); left > 0; ) {
    let time = now();
    setClock(() => time);
    setPaused(false);
    // A second at a time, so that the ground keeps up.
    for (let tick = Math.min(left, 60); tick > 0; tick--, left--) {
      time += timeStep;
      runTicks(timeStep);
    }
    setPaused(true);
    // It goes on by itself again: the ground is built against the clock.
    const ahead = time - performance.now();
    setClock(() => performance.now() + ahead);
    await buildGround();
  }
  await finishGround();
}

async function letGo(): Promise<void> {
  const { setPaused } = await import("../../src/core/run-flags.js");
  setPaused(false);
}

const FUNCTIONS = [
  gameName,
  middleOf,
  canyonSide,
  standUp,
  findTarget,
  findPlace,
  skipScene,
  startWhere,
  buildGround,
  finishGround,
  airborne,
  takeOff,
  flyOver,
  flyOn,
  letGo,
];

/** A script that calls one of them in the page, or one of `more`, which may use them. */
export function script(call: string, more: readonly ((...args: never[]) => unknown)[] = []): string {
  // The compiler marks functions with their names by a helper that the page lacks.
  return `(() => { const __name = (it) => it; ${[...FUNCTIONS, ...more].join("\n")}; return ${call}; })()`;
}

export const flyOverScript = (flight: Flight): string => script(`flyOver(${JSON.stringify(flight)})`);
export const flyOnScript = (seconds: number): string => script(`flyOn(${seconds})`);
export const letGoScript = (): string => script("letGo()");
