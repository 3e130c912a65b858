/**
 * Lets the game fly for hours without a screen, with careless hands on every key, and reports what a long evening
 * would bring to light: errors, numbers that stop being numbers, lists and memory that only grow.
 *
 *   npm run soak -- 60        minutes of game time for each mission, 30 unless given
 */

import { gameState } from "../../src/core/campaign/game-state.js";
import { player } from "../../src/core/jet/player.js";
import { isGameRunning } from "../../src/core/run-flags.js";
import { SeededRandom } from "../../src/core/seeded-random.js";
import { particles, projectiles, worldTargets } from "../../src/core/world/world-lists.js";
import { spawnTankerOnDemand } from "../../src/friendly/index.js";
import { theaterManager } from "../../src/theatre/index.js";
import {
  bootWithoutScreen,
  flyOneTick,
  pressKey,
  putInFlight,
  releaseKey,
  startCampaign,
  startSortie,
} from "./game-in-node.js";

/** The last two missions with some sectors won: drones fly along, and side missions are offered. */
const SEEDS = ["soak", "m2-soak", "qox304", "qox404"];
const KEYS = ["a", "d", "s", "w", " ", "e", "f", "t", "r", "q", "x", "c", "1", "2", "3", "4"];
const SORTIE_MINUTES = 10;
const TICKS_PER_MINUTE = 3600;
/** More than this in one list means that nobody takes anything out of it. */
const MAX_LISTED = 20_000;
/** Memory may grow by this much from one campaign's first sortie to its last, MB. */
const MAX_GROWTH = 150;

const problems = new Map<string, number>();
const note = (problem: string): void => void problems.set(problem, (problems.get(problem) ?? 0) + 1);

/** Each key changes hands about every two seconds. */
function useKeys(hands: SeededRandom): void {
  if (hands.next() > KEYS.length / 120) return;
  const key = KEYS[Math.floor(hands.next() * KEYS.length)];
  if (hands.next() < 0.5) pressKey(key);
  else releaseKey(key);
}

function lookForRot(): void {
  for (const [field, value] of Object.entries(player))
    if (typeof value === "number" && Number.isNaN(value)) note(`player.${field} is no number`);
  const glowing = particles.all.slice(0, particles.count);
  for (const [name, list] of Object.entries({ particles: glowing, projectiles, worldTargets })) {
    if (list.length > MAX_LISTED) note(`${name} holds more than ${MAX_LISTED}`);
    if (list.some(({ x, y }) => Number.isNaN(x + y))) note(`something in ${name} is nowhere`);
  }
}

function flySortie(hands: SeededRandom): void {
  startSortie();
  const { islands } = theaterManager;
  const target = islands[Math.floor(hands.next() * islands.length)];
  putInFlight(target.x, target.y, hands.range(0, 360));
  spawnTankerOnDemand();
  for (let tick = 0; tick < SORTIE_MINUTES * TICKS_PER_MINUTE && isGameRunning; tick++) {
    useKeys(hands);
    try {
      flyOneTick();
    } catch (error) {
      note((error as Error).stack?.split("\n").slice(0, 3).join(" ") ?? String(error));
    }
    if (tick % 60 === 0) lookForRot();
  }
}

function memoryMB(): number {
  globalThis.gc?.();
  return process.memoryUsage().heapUsed / 1e6;
}

const sorties = Math.max(1, Math.round(Number(process.argv[2] ?? 30) / SORTIE_MINUTES));
await bootWithoutScreen();
for (const seed of SEEDS) {
  await startCampaign(seed, "lieutenant");
  const hands = new SeededRandom(`${seed}-hands`);
  const started = performance.now();
  let first = 0;
  for (let sortie = 0; sortie < sorties; sortie++) {
    flySortie(hands);
    if (sortie === 0) first = memoryMB();
  }
  const growth = memoryMB() - first;
  if (growth > MAX_GROWTH) note(`memory grew by ${growth.toFixed(0)} MB in mission ${gameState.mission}`);
  const seconds = ((performance.now() - started) / 1000).toFixed(0);
  console.log(
    `mission ${gameState.mission}: ${sorties} sorties in ${seconds} s, memory ${first.toFixed(0)} MB ${growth < 0 ? "-" : "+"} ${Math.abs(growth).toFixed(0)} MB`,
  );
}
for (const [problem, times] of problems) console.log(`${times} × ${problem}`);
console.log(problems.size === 0 ? "Nothing went wrong." : `${problems.size} problems.`);
process.exit(problems.size === 0 ? 0 : 1);
