/** The flight's other aircraft: the wingman's one record and the player's two drones. */

import type { Point, Pose } from "../geometry.js";
import type { CanyonState } from "../jet/canyon-state.js";
import type { Island } from "../world/island.js";
import type { WorldTarget } from "../world/world-target.js";
import type { LandingRun, Stand } from "./landing-run.js";
import { CM_STOCK } from "./weapon-constants.js";

/**
 * What she does: closes on her slot, holds it, circles the field while the lead lands, circles over him once he is down,
 * attacks (three ways), searches a sector, goes to the tanker, goes home.
 */
export type WingmanTask =
  "join" | "wing" | "pattern" | "cover" | "sead" | "ground" | "air" | "search" | "fuel" | "rtb";

/** An order that she keeps on the wing: the next target for it that comes into reach is hers. */
export type Assignment = "sead" | "ground" | "air";

/** Her way out after a pass: a weaving run, on the afterburner at first. */
export interface Egress {
  /** Ticks flown, the whole length, and those on the afterburner. */
  t: number;
  len: number;
  ab: number;
  heading: number;
  /** The weave's width, degrees, and where it begins, radians. */
  amp: number;
  phase: number;
}

/** After an anti-radiation missile she turns away, then circles until it has arrived. */
export interface SeadRun {
  phase: "turn" | "loiter";
  t: number;
  heading: number;
}

/** Laps to be flown with the radar on. */
export interface SearchPlan {
  /** The sector's name, or the marked area's. */
  name: string;
  /** The sector; null: the circles round a side mission. */
  island: Island | null;
  /** Closed lists of map points. */
  laps: Point[][];
  /** The lap flown, the next point of it, and how many she has passed on it. */
  lap: number;
  idx: number;
  done: number;
  tick: number;
  /** It looks for radars alone. */
  sead: boolean;
}

/** What the wingman and the drones have in common: `x` and `y` are the middle of what is drawn. */
interface Companion extends Pose {
  prevX: number;
  prevY: number;
  prevHeading: number;
  /** World units a tick. */
  speed: number;
  /** Degrees, positive with the left wing down. */
  bank: number;
  /** How far off the heading that it wants it flies, to pass the peaks of the mountain wall. Degrees. */
  detour: number;
  /** Afterburner, 0 to 1. */
  ab: number;
  health: number;
  /** Share of a full tank. */
  fuel: number;
  /** Rounds left by weapon name. */
  weapons: Record<string, number>;
  /** How deep it is in the canyon. */
  cy?: CanyonState;
  /** Which side of the leader the slot lies on: 1 its own, −1 the other one, 0 behind him. */
  slotK: 1 | 0 | -1;
  /** Where it waits for the takeoff, or stands after its own landing. */
  parked: Stand | null;
  /** The landing place chosen for this way home. */
  home: Pick<Stand, "ap"> | null;
  landing: LandingRun | null;
}

export interface Wingman extends Companion {
  isWingman: true;
  type: "wingman";
  /** Flying; waiting parked for the lead; shot down; landed for the rest of the sortie. */
  active: boolean;
  pending: boolean;
  down: boolean;
  landed: boolean;
  /** Rounds for her cannon, which is not among `weapons`. */
  cannon: number;
  flares: number;
  chaff: number;
  /** A run at a radar needs the afterburner now. */
  seadAB: boolean;
  /** The refuelling probe, 0 in to 1 out. */
  probeOut: number;

  task: WingmanTask;
  target: WorldTarget | null;
  standing: Assignment | null;
  /** The lead went down while she flew. */
  leadLost: boolean;
  /** The middle of her circle while the lead is on the ground. */
  loiter: Point | null;
  egress: Egress | null;
  seadRun: SeadRun | null;
  /** The way out of an area with too many radars, and the ticks flown on it. */
  seadRetreat: { heading: number; t: number } | null;
  /** What she searches; the sweep for radars that she goes back to; the search that she left for an attack. */
  search: SearchPlan | null;
  seadPlan: SearchPlan | null;
  searchAttack: SearchPlan | null;

  /** Milliseconds of her last missile or bomb, and ticks into a burst of the gun. */
  lastShot: number;
  burst: number;
  /** Milliseconds of her last decoys, and ticks until their chaff. */
  lastFlare: number;
  chaffIn: number;
  /** Calls that she makes once a tank. */
  warned: { joker: boolean; fire: boolean; tankerVisual: boolean };
  /** She has lost sight of the lead; she has yet to call herself in; when she last did, ms. */
  blindCalled: boolean;
  joinCall: boolean;
  joinedAt: number;
  /** The order menu: open, the entry shown and when it was last pressed (ms). */
  menu: { open: boolean; idx: number; at: number };
}

/** Whole, full and with nothing to do: as she begins a sortie, but for her weapons. */
export function newWingman(): Wingman {
  return {
    isWingman: true,
    type: "wingman",
    active: false,
    pending: false,
    down: false,
    landed: false,
    x: 0,
    y: 0,
    prevX: 0,
    prevY: 0,
    prevHeading: 0,
    heading: 0,
    speed: 10,
    bank: 0,
    detour: 0,
    health: 100,
    fuel: 1,
    weapons: {},
    cannon: 0,
    flares: CM_STOCK,
    chaff: CM_STOCK,
    ab: 0,
    seadAB: false,
    probeOut: 0,
    cy: undefined,
    slotK: 1,
    task: "wing",
    target: null,
    standing: null,
    leadLost: false,
    loiter: null,
    egress: null,
    seadRun: null,
    seadRetreat: null,
    search: null,
    seadPlan: null,
    searchAttack: null,
    home: null,
    landing: null,
    parked: null,
    lastShot: Number.NEGATIVE_INFINITY,
    burst: 0,
    lastFlare: Number.NEGATIVE_INFINITY,
    chaffIn: 0,
    warned: { joker: false, fire: false, tankerVisual: false },
    blindCalled: false,
    joinCall: false,
    joinedAt: Number.NEGATIVE_INFINITY,
    menu: { open: false, idx: 0, at: 0 },
  };
}

export const wingman: Wingman = newWingman();

/** In the air and in the fight: from the beginning of her landing everybody passes her by. */
export function isWingmanUp(): boolean {
  return wingman.active && wingman.landing === null;
}

export type DroneId = "lead" | "wing";
export type DroneState = "off" | "parked" | "join" | "wing" | "fuel" | "rtb" | "landing" | "down" | "lost";

export interface CcaDrone extends Companion {
  id: DroneId;
  isDrone: true;
  state: DroneState;
  /** The rounds that it is rearmed with on the ground, by weapon name. */
  sortieLoad: Record<string, number>;
  /** It still had a round a tick ago: the last one sends it home. */
  hadWeapons: boolean;
  /** Its first hit has been called. */
  hitCalled: boolean;
  /** How far off its leader the slot is. */
  slotAway: number;
  /** Ticks in the tanker's station, and on the ground. */
  t: number;
  /** Down without a leader: it stays there. */
  stay: boolean;
}

/** As it stands ready for a sortie, but for its load. */
export function newDrone(id: DroneId): CcaDrone {
  return {
    id,
    isDrone: true,
    state: "off",
    x: 0,
    y: 0,
    prevX: 0,
    prevY: 0,
    prevHeading: 0,
    heading: 0,
    speed: 10,
    bank: 0,
    detour: 0,
    fuel: 1,
    health: 100,
    weapons: {},
    sortieLoad: {},
    hadWeapons: false,
    hitCalled: false,
    ab: 0,
    cy: undefined,
    slotK: 1,
    slotAway: Infinity,
    t: 0,
    parked: null,
    home: null,
    landing: null,
    stay: false,
  };
}

/** The player's drone and the wingman's, always visited in this order. */
export const drones: Readonly<Record<DroneId, CcaDrone>> = { lead: newDrone("lead"), wing: newDrone("wing") };
