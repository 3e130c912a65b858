/** The flight's other aircraft: the wingman's one record and the player's two drones. */

import type { Point } from "../geometry.js";
import type { WorldTarget } from "../world/world-target.js";

export type WingmanTask =
  "join" | "wing" | "pattern" | "cover" | "sead" | "ground" | "air" | "search" | "fuel" | "rtb";

export interface Wingman {
  isWingman: true;
  type: "wingman";
  /** Flying; waiting parked for the lead; shot down; landed for the rest of the sortie. */
  active: boolean;
  pending: boolean;
  down: boolean;
  landed: boolean;
  x: number;
  y: number;
  prevX: number;
  prevY: number;
  prevHeading: number;
  heading: number;
  /** World units a tick. */
  speed: number;
  /** Degrees, positive with the left wing down. */
  bank: number;
  health: number;
  /** Share of a full tank. */
  fuel: number;
  /** Rounds left by weapon name, without the cannon. */
  weapons: Record<string, number>;
  cannon: number;
  flares: number;
  chaff: number;
  task: WingmanTask;
  target: WorldTarget | null;
  /** Afterburner, 0 to 1. */
  ab: number;
  /** Her own landing while it runs, and where she stopped after it. */
  landing: unknown;
  parkedAfter: Point | null;
  /** The order menu: open, the entry shown and when it was last pressed (ms). */
  menu: { open: boolean; idx: number; at: number };
}

export const wingman: Wingman = {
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
  health: 100,
  fuel: 1,
  weapons: {},
  cannon: 0,
  flares: 0,
  chaff: 0,
  task: "wing",
  target: null,
  ab: 0,
  landing: null,
  parkedAfter: null,
  menu: { open: false, idx: 0, at: 0 },
};

export type DroneId = "lead" | "wing";
export type DroneState = "off" | "parked" | "join" | "wing" | "fuel" | "rtb" | "landing" | "down" | "lost";

export interface CcaDrone {
  id: DroneId;
  isDrone: true;
  state: DroneState;
  x: number;
  y: number;
  prevX: number;
  prevY: number;
  prevHeading: number;
  heading: number;
  speed: number;
  bank: number;
  fuel: number;
  health: number;
  weapons: Record<string, number>;
  /** Afterburner, 0 to 1. */
  ab: number;
  landing?: { phase: "approach" | "final"; at?: Point };
}

function newDrone(id: DroneId): CcaDrone {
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
    fuel: 1,
    health: 100,
    weapons: {},
    ab: 0,
  };
}

/** The player's drone and the wingman's, always visited in this order. */
export const drones: Readonly<Record<DroneId, CcaDrone>> = { lead: newDrone("lead"), wing: newDrone("wing") };
