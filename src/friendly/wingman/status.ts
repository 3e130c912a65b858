/** What the flight display and the pause cockpit show of her. */

import { takeoffPoint } from "../../core/jet/takeoff-point.js";
import { type Assignment, type WingmanTask, wingman } from "../../core/sortie/wingman.js";
import { payloadManager } from "../../weapons/index.js";
import { jollyInAir } from "../rescue/update-rescue.js";
import { isAttack } from "./tasks.js";

export interface WingmanStatus {
  /** One line of text. */
  status: string;
  /** A short name and a count for each weapon she still has. */
  weapons: string[];
  /** Share of a full tank. */
  fuel: number;
  cannon: number;
  health: number;
  down: boolean;
  active: boolean;
  /** She belongs to this sortie's HUD. */
  present: boolean;
}

const TASK_LABEL: Readonly<Record<WingmanTask, string>> = {
  search: "SEARCHING",
  pattern: "HOLDING",
  cover: "COVERING",
  wing: "ON THE WING",
  sead: "SEAD",
  ground: "GROUND ATTACK",
  air: "AIR TO AIR",
  fuel: "TANKING",
  rtb: "RETURNING",
  join: "JOINING",
};
const STANDING_LABEL: Readonly<Record<Assignment, string>> = { sead: "SEAD", ground: "GROUND", air: "AIR" };
const RESCUE_LABEL: Readonly<Record<string, string>> = {
  back: "DOWN · JOLLY RETURNING",
  land: "DOWN · JOLLY RETURNING",
  hover: "DOWN · HOISTING",
};

function statusLine(): string {
  const { landing, down, landed, pending, task, standing } = wingman;
  if (landing) return "LANDING";
  if (down) return RESCUE_LABEL[jollyInAir()?.phase ?? ""] ?? "DOWN · JOLLY INBOUND";
  if (landed) return "ON DECK";
  if (pending) return takeoffPoint.isAirport ? "HOLDING SHORT" : "ON THE DECK";
  const label = TASK_LABEL[task];
  return standing && !isAttack(task) ? `${label} · ${STANDING_LABEL[standing]}` : label;
}

/** She belongs to the flight's displays. */
let isPresent = false;

export function setWingmanHudVisible(on: boolean): void {
  isPresent = on;
}

const weaponText = ([name, count]: [string, number]): string =>
  `${payloadManager.weapon(name)?.shortName ?? name} ${count}`;

export function wingmanStatus(): WingmanStatus {
  const { weapons, fuel, cannon, health, down, active } = wingman;
  return {
    status: statusLine(),
    weapons: Object.entries(weapons)
      .filter(([, count]) => count > 0)
      .map(weaponText),
    fuel,
    cannon,
    health,
    down,
    active,
    present: isPresent,
  };
}
