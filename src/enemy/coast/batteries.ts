/** The coastal batteries: while their radar and a launcher stand, they fire at the player's ship, a missile at a time. */

import { say } from "../../audio/index.js";
import { isSecured } from "../../core/campaign/mission.js";
import { PIXELS_PER_MILE } from "../../core/constants.js";
import { away, type Point } from "../../core/geometry.js";
import { carrier, carrierPivotWorld } from "../../core/ship/carrier.js";
import type { Island } from "../../core/world/island.js";
import { type Compound, type CompoundPart, radarStands } from "../../core/world/world-target.js";
import { showBanner } from "../../hud/index.js";
import { type AntiShipMissile, flyMissile, launchMissile, removeMissile } from "./anti-ship-missile.js";

/** World units. */
export const ASM_RANGE = 20 * PIXELS_PER_MILE;
/** Ticks from a battery's getting ready to its first shot, from one shot to the next, and between two calls of Magic's. */
export const FIRST_DELAY = 480;
export const SALVO_EVERY = 5400;
const CALL_GAP = 1800;

/** What a battery knows. */
interface Battery {
  /** When it fires next, in ticks of the sortie; null while it can't. */
  nextShot: number | null;
  shots: number;
  /** In the air, if it still is. */
  missile: AntiShipMissile | null;
}

let clock = 0;
let calledAt = -Infinity;
const batteries = new Map<Compound, Battery>();
let missiles: AntiShipMissile[] = [];

/** The launchers that can fire at a point: none without a radar. */
function launchersFor(battery: Compound, ship: Readonly<Point>): CompoundPart[] {
  if (!radarStands(battery) || away(ship, battery) > ASM_RANGE) return [];
  return battery.parts.filter(({ part, alive }) => part === "asm_launcher" && alive);
}

function updateBattery(compound: Compound, ship: Readonly<Point>): void {
  const battery = batteries.get(compound) ?? { nextShot: null, shots: 0, missile: null };
  batteries.set(compound, battery);
  const launchers = launchersFor(compound, ship);
  if (launchers.length === 0) {
    battery.nextShot = null;
    return;
  }
  if (battery.missile?.target.alive) return;
  battery.nextShot ??= clock + FIRST_DELAY;
  if (clock < battery.nextShot) return;
  battery.nextShot = clock + SALVO_EVERY;
  battery.missile = launchMissile(launchers[++battery.shots % launchers.length], ship);
  missiles.push(battery.missile);
  callLaunch();
}

function callLaunch(): void {
  if (clock - calledAt <= CALL_GAP) return;
  calledAt = clock;
  say("asm_launch", { speaker: "magic", force: true, maxWait: 6 });
  showBanner("VAMPIRE", ["ANTI-SHIP MISSILE INBOUND ON DAVER", "SHOOT IT DOWN"], 4000);
}

/** Once a tick; they fire only while the jet is in the air and could do something about it. */
export function updateCoastal(islands: readonly Island[], airborne: boolean): void {
  clock++;
  const ship = carrier.active && !carrier.deckClosed ? carrierPivotWorld() : null;
  if (ship && airborne)
    for (const { name, structures } of islands)
      for (const compound of structures)
        if (compound.type === "coastal_battery" && compound.alive && !isSecured(name))
          updateBattery(compound, ship);
  if (missiles.length === 0) return;
  // One that gets through closes the deck, and all the others have nothing left to strike.
  missiles = missiles.filter((missile) => flyMissile(missile, carrier.deckClosed ? null : ship));
}

/** Nothing is in the air at a launch. */
export function coastalNewSortie(): void {
  missiles.forEach(removeMissile);
  missiles = [];
  batteries.clear();
  clock = 0;
  calledAt = -Infinity;
}
