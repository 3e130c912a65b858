/**
 * What wakes a sector's shelters, and the pairs of fighters that they then send: soon after its radar station sees the
 * jet, a minute after an attack or a detection, and every five minutes while the alarm lasts. A sector that has lost
 * its shelters is helped by its neighbours.
 */

import { say } from "../../audio/index.js";
import { between } from "../../core/chance.js";
import { PIXELS_PER_MILE, SHOW_ENEMIES } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { warTime } from "../../core/time/clock.js";
import type { Island } from "../../core/world/island.js";
import { worldTargets } from "../../core/world/world-lists.js";
import { type Compound, type CompoundPart, radarStands } from "../../core/world/world-target.js";
import { sectorAt, whoseAirspace } from "../../theatre/index.js";
import { neighboursOf } from "../sectors.js";
import { startGroundRun } from "./ground-run.js";
import { takeArrivalsIn } from "./homeward.js";
import {
  buryLine,
  hasShelter,
  isReady,
  isShelter,
  isShelterRow,
  lineOf,
  setLine,
  sheltersOf,
} from "./shelters.js";

/** How far a radar station watches for the jet, squared, world units. */
export const ALERT_SQ = (30 * PIXELS_PER_MILE) ** 2;
const MINUTE = 3600;
/** Ticks from the alarm to the first pair: called by the radar station, and by anything else. */
export const RADAR_DELAY = 300;
export const ATTACK_DELAY = MINUTE;
const ATTACK_HOLD = 10 * MINUTE;
const PAIR = 2;
export const PAIR_EVERY = 5 * MINUTE;
/** A neighbour's time between two pairs, ticks. */
export const REINFORCE_MIN = 15 * MINUTE;
export const REINFORCE_MAX = 18 * MINUTE;
/** How long a scrambled fighter stays up, ticks. */
export const SORTIE = 10 * MINUTE;
/** How long it keeps to the place that it was sent to, ms: one where somebody fired, and a sector that needs help. */
const SPOT_MS = 180_000;
const HELP_MS = 600_000;
/** Magic calls one scramble a minute, ticks. */
const CALL_GAP = MINUTE;

/** Every sector's alarm is looked at once in so many ticks, a share of them in each. */
const LOOK_EVERY = 10;
let turn = 0;

/** A sector's alarm. All numbers are ticks left. */
interface Alarm {
  /** An attack on one of its compounds keeps it on. */
  attack: number;
  /** Until its next pair, which waits at 0 until somebody is ready; null while nobody has been called. */
  pair: number | null;
  /** Until each neighbour's next pair. */
  help: Map<Island, number>;
}
const alarms = new WeakMap<Island, Alarm>();

function alarmOf(island: Island): Alarm {
  let alarm = alarms.get(island);
  if (!alarm) {
    alarm = { attack: 0, pair: null, help: new Map() };
    alarms.set(island, alarm);
  }
  return alarm;
}

/** Until Magic may call the next scramble. */
let callWait = 0;

export function radarStation({ structures }: Island): Compound | null {
  return structures.find(({ type }) => type === "radar_station") ?? null;
}

/** Its radar station sees the jet in its own sector: over another one, that one's alarm counts. */
function radarSees(island: Island, jet: Readonly<Point>): boolean {
  const station = radarStation(island);
  if (!station || (station.x - jet.x) ** 2 + (station.y - jet.y) ** 2 > ALERT_SQ) return false;
  return radarStands(station) && whoseAirspace(jet) === island;
}

/** A detection wakes a row for a minute, and until the pair that it called has gone. */
function isAlerted({ alertUntil = 0, vector }: Compound, { pair, help }: Alarm): boolean {
  return alertUntil > warTime() || (Boolean(vector) && (pair !== null || help.size > 0));
}

/** Rows that sleep again forget the spot of their detection; true while one is awake. */
function watchRows({ structures }: Island, alarm: Alarm): boolean {
  let isAwake = false;
  for (const row of structures) {
    if (!isShelterRow(row)) continue;
    if (isAlerted(row, alarm)) isAwake = true;
    else row.vector = null;
  }
  return isAwake;
}

/** A fighter, or an interceptor, from another shelter than the last one, if there is such a choice. */
function chooseShelter(island: Island, last: CompoundPart | null, wantsFast: boolean): CompoundPart | null {
  const ready = sheltersOf(island).filter(isReady);
  const others = ready.filter((shelter) => shelter !== last);
  return others.find(({ fighter }) => Boolean(fighter?.fast) === wantsFast) ?? others[0] ?? ready[0] ?? null;
}

/** The fighter at the door taxies out; false when its row has lost its airfield. */
function launch(shelter: CompoundPart, island: Island, help: Readonly<Point> | null): boolean {
  const row = shelter.compound;
  const airfield = island.airports.find(({ id }) => id === row.airport);
  if (!airfield) return false;
  const [fighter, ...rest] = lineOf(shelter);
  setLine(
    shelter,
    rest.filter(({ alive }) => alive),
  );
  startGroundRun(fighter, shelter, row, airfield);
  const spot = help ?? row.vector;
  const until = warTime() + (help ? HELP_MS : SPOT_MS);
  fighter.vector = spot ? { x: spot.x, y: spot.y, until } : null;
  fighter.isEngaging = false;
  // Whoever is called up is told where to fly by the sector's radar, as long as it stands.
  fighter.station ??= radarStation(island);
  fighter.sortieLeft = SORTIE;
  island.airTargets.push(fighter);
  if (SHOW_ENEMIES && !worldTargets.includes(fighter)) worldTargets.push(fighter);
  return true;
}

/** A sector sends a pair, to a place in a neighbour's sector when that one needs `help`. */
function scramblePair(island: Island, help: Readonly<Point> | null = null): void {
  let last: CompoundPart | null = null;
  for (let sent = 0; sent < PAIR; sent++) {
    const shelter = chooseShelter(island, last, sent === 1);
    if (!shelter) break;
    last = shelter;
    if (!launch(shelter, island, help) || callWait > 0) continue;
    callWait = CALL_GAP;
    say(help ? "scramble_neighbour" : "scramble", { speaker: "magic" });
  }
}

/** The spot of a detection is the first pair's alone. */
function forgetSpots({ structures }: Island): void {
  for (const structure of structures) if (isShelterRow(structure)) structure.vector = null;
}

function sendOwn(island: Island, alarm: Alarm, delay: number): void {
  const isSomebodyReady = hasShelter(island, isReady);
  if (alarm.pair === null) {
    if (isSomebodyReady) alarm.pair = delay;
    return;
  }
  alarm.pair = Math.max(0, alarm.pair - LOOK_EVERY);
  if (alarm.pair > 0) return;
  // Whoever comes home later, with the pair still due, takes off again at once, but for no old spot.
  if (isSomebodyReady) {
    alarm.pair = PAIR_EVERY;
    scramblePair(island);
  }
  forgetSpots(island);
}

function sendNeighbours(island: Island, { help }: Alarm, delay: number): void {
  const place = island.airports[0] ?? island;
  for (const neighbour of neighboursOf(island)) {
    const isSomebodyReady = hasShelter(neighbour, isReady);
    if (!help.has(neighbour) && !isSomebodyReady) continue;
    const left = Math.max(0, (help.get(neighbour) ?? delay + LOOK_EVERY) - LOOK_EVERY);
    help.set(neighbour, left);
    if (left > 0) continue;
    if (isSomebodyReady) {
      help.set(neighbour, Math.round(between(REINFORCE_MIN, REINFORCE_MAX)));
      scramblePair(neighbour, place);
    }
    forgetSpots(island);
  }
}

function updateAlarm(island: Island, jet: Readonly<Point>, isJetUp: boolean): void {
  const alarm = alarmOf(island);
  alarm.attack = Math.max(0, alarm.attack - LOOK_EVERY);
  const isSeen = isJetUp && radarSees(island, jet);
  if (!watchRows(island, alarm) && !isSeen && alarm.attack === 0) {
    alarm.pair = null;
    alarm.help.clear();
    return;
  }
  const delay = isSeen ? RADAR_DELAY : ATTACK_DELAY;
  if (hasShelter(island, ({ alive }) => alive)) sendOwn(island, alarm, delay);
  else sendNeighbours(island, alarm, delay);
}

/** Once a tick, before the fighters fly; `engageable`: the jet is up and whole. */
export function updateShelters(islands: readonly Island[], jet: Readonly<Point>, engageable: boolean): void {
  takeArrivalsIn(islands);
  if (callWait > 0) callWait--;
  turn = (turn + 1) % LOOK_EVERY;
  for (let i = turn; i < islands.length; i += LOOK_EVERY)
    if (islands[i].structures.some(isShelterRow)) updateAlarm(islands[i], jet, engageable);
}

/** Any damage to a compound's part wakes its sector for ten minutes; a lost shelter takes its fighters along. */
export function compoundAttacked(part: CompoundPart): void {
  if (!part.alive && isShelter(part)) buryLine(part);
  const island = sectorAt(part);
  if (!island) return;
  const alarm = alarmOf(island);
  if (alarm.attack === 0) alarm.attack = ATTACK_HOLD;
}
