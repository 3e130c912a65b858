/**
 * An hour at sea over each kind of theatre: half of it on patrol, then somebody fires every other minute, and all who hear
 * it come. Tells what nobody should see: hulls that slide sideways, overlap, touch land or go in circles.
 *
 *   node --import ./tools/without-screen/browser-stand-in.mjs --import tsx src/enemy/sea/sailing.soak.ts [minutes] [seed difficulty]
 */

import {
  bootWithoutScreen,
  CAMPAIGNS,
  startCampaign,
  startSortie,
} from "../../../tools/without-screen/game-in-node.js";
import type { DifficultyName } from "../../core/campaign/difficulty.js";
import { timeStep } from "../../core/constants.js";
import { SeededRandom } from "../../core/seeded-random.js";
import { passWarTime } from "../../core/time/clock.js";
import { tickCoastRun } from "../../missions/coast/coast-run.js";
import { reportDetection } from "../command.js";
import { hulls, vesselsTick } from "./hulls.js";
import { updateVessel } from "./patrol.js";
import { newSeaWatch, type SeaWatch, watchSea } from "./sea-watch.js";

const MINUTE = 3600;
const CALL_EVERY = 2 * MINUTE;

const [minutes = "60", seed, difficulty] = process.argv.slice(2);
const ticks = Number(minutes) * MINUTE;

function tell(what: string, { slide, gap, faults }: SeaWatch): void {
  console.log(
    `  ${what}: slide ${slide.toFixed(1)}° at most, ${gap.toFixed(0)} units between hulls at least`,
  );
  for (const [fault, who] of faults)
    console.log(`  ${who.size} ${fault}: ${[...who].slice(0, 4).join("; ")}`);
  if (faults.size > 0) process.exitCode = 1;
}

function sail(from: number, to: number, each: (tick: number) => void): SeaWatch {
  const watch = newSeaWatch();
  for (let tick = from; tick < to; tick++) {
    passWarTime(timeStep);
    each(tick);
    vesselsTick();
    hulls.forEach(updateVessel);
    tickCoastRun();
    watchSea(watch, hulls);
  }
  return watch;
}

await bootWithoutScreen();
for (const theatre of seed ? [[seed, difficulty as DifficultyName] as const] : CAMPAIGNS) {
  await startCampaign(...theatre);
  startSortie();
  const random = new SeededRandom(`${theatre[0]}-sea`);
  const patrol = sail(0, ticks / 2, () => {});
  console.log(`${theatre.join(", ")}: ${hulls.length} hulls`);
  tell("on patrol", patrol);
  const called = sail(ticks / 2, ticks, (tick) => {
    if (tick % CALL_EVERY === 0 && hulls.length > 0)
      reportDetection(hulls[Math.floor(random.next() * hulls.length)]);
  });
  tell("called together", called);
}
process.exit();
