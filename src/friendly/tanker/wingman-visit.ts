/** The wingman at the tanker: she waits off its right wing until the lead has had his turn, then takes the drogue. */

import { audio } from "../../audio/index.js";
import { AIRCRAFT_UPM, PIXELS_PER_MILE } from "../../core/constants.js";
import { type Point, toFrame, turnTowards } from "../../core/geometry.js";
import { player, playerCentre } from "../../core/jet/player.js";
import { tanker, type WingmanVisit } from "../../core/sortie/tanker.js";
import { wingman } from "../../core/sortie/wingman.js";
import { TURN } from "../performance.js";
import { bankTo } from "../steering.js";
import { fuelHome } from "../wingman/fuel.js";
import { flyBesideTanker } from "./beside.js";
import { BESIDE_BANK, FUEL_RATE, freeDrogue, gapToDrogue, placeOnDrogue, seenLength } from "./contact.js";
import { holdDrogue, isHoseTrailed } from "./drogue.js";
import { add, minus } from "./geometry.js";
import { wingmanProbe } from "./probe.js";

/** Her slot, off the tanker's right wing. */
const SLOT = { right: 24 * AIRCRAFT_UPM, back: 4 * AIRCRAFT_UPM } as const;
/** The lead this near keeps her waiting, until he has been on the drogue. */
const LEAD_NEAR = 2 * PIXELS_PER_MILE;
/** Ticks in which he makes up his mind. */
const PATIENCE = 3600;
/** Ticks that he must be clear before she moves, and those that she takes to the drogue. */
export const WAIT = 120;
const EASE = 120;
/** A visit whose task hasn't flown it for so many ticks is over. */
const FORGOTTEN = 2;
/** Nearer to the drogue the lead is on his approach, not idling; world units on the screen. */
const APPROACHING = 600;

const LOUD = 0.6;
const AUDIBLE = 0.02;
const HEARD_WITHIN = 3 * PIXELS_PER_MILE;

function playNear(sound: string, { x, y }: Readonly<Point>): void {
  const jet = playerCentre();
  const loudness = 1 - Math.hypot(x - jet.x, y - jet.y) / HEARD_WITHIN;
  if (loudness > AUDIBLE) audio.playOneShot(sound, LOUD * loudness);
}

function release(): void {
  if (tanker.sabre?.phase === "lock") freeDrogue();
  tanker.sabre = null;
}

/** Each tick of the tanker: a new order, or the enemy, has taken her away. */
export function endForgottenVisit(): void {
  if (tanker.sabre && tanker.t > tanker.sabre.seen + FORGOTTEN) release();
}

/** While he only flies about she goes first, at once if her fuel wouldn't take her home. */
function isDoneWaiting({ waited }: WingmanVisit): boolean {
  const gap = gapToDrogue();
  if (gap && seenLength(gap) <= APPROACHING) return false;
  return waited > PATIENCE || wingman.fuel < fuelHome();
}

function isLeadFirst(visit: WingmanVisit): boolean {
  if (tanker.lock) {
    visit.leadWasOn = true;
    return true;
  }
  const lead = playerCentre();
  const isNear = Math.hypot(lead.x - tanker.x, lead.y - tanker.y) < LEAD_NEAR;
  return isNear && !visit.leadWasOn && !isDoneWaiting(visit);
}

function waitInSlot(visit: WingmanVisit): void {
  if (!flyBesideTanker(wingman, SLOT)) {
    visit.clear = 0;
    return;
  }
  visit.waited++;
  visit.clear = isLeadFirst(visit) ? 0 : visit.clear + 1;
  if (visit.clear < WAIT || !isHoseTrailed() || tanker.mode === "rtb") return;
  visit.phase = "lock";
  visit.t = 0;
  visit.from = toFrame(minus(wingman, tanker), tanker.heading);
}

function wanderOf(t: number): [ahead: number, right: number, up: number] {
  const s = t / 60;
  return [
    0.5 * Math.sin(0.8 * s + 1.3) + 0.2 * Math.sin(2.1 * s),
    0.4 * Math.sin(0.61 * s + 2.2),
    0.3 * Math.sin(1.13 * s),
  ];
}

function takeFuel(visit: WingmanVisit): "contact" | "full" | null {
  visit.t++;
  turnTowards(wingman, tanker.heading, TURN);
  wingman.speed = tanker.speed;
  bankTo(wingman, BESIDE_BANK * tanker.bank);
  const { x, y } = placeOnDrogue(visit.from, visit.t, EASE, wanderOf(visit.t));
  wingman.x = x;
  wingman.y = y;
  if (visit.t < EASE) return null;
  const tip = wingmanProbe();
  if (tip) holdDrogue(add(wingman, tip));
  if (visit.t === EASE) {
    playNear("tanker-contact", wingman);
    return "contact";
  }
  wingman.fuel = Math.min(1, wingman.fuel + FUEL_RATE / player.maxFuel);
  tanker.sabreFed = true;
  if (wingman.fuel < 1) return null;
  playNear("tanker-disconnect", tanker);
  release();
  return "full";
}

/** One tick of her visit; the answer is what has just happened there. */
export function sabreAtTanker(): "contact" | "full" | null {
  tanker.sabre ??= {
    phase: "slot",
    waited: 0,
    t: 0,
    clear: 0,
    seen: tanker.t,
    from: { ahead: 0, right: 0 },
    leadWasOn: false,
  };
  const visit = tanker.sabre;
  visit.seen = tanker.t;
  if (visit.phase === "lock") return takeFuel(visit);
  waitInSlot(visit);
  return null;
}

/** In her slot or on the drogue, however long the lead takes his time. */
export const isWingmanAtTanker = (): boolean => (tanker.sabre?.waited ?? 0) > 0;

/** Her probe is in the drogue. */
export function isWingmanPluggedIn(): boolean {
  return tanker.sabre?.phase === "lock" && tanker.sabre.t >= EASE;
}
