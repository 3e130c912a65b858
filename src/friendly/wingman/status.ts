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

const status: WingmanStatus = {
  status: "",
  weapons: [],
  fuel: 1,
  cannon: 0,
  health: 0,
  down: false,
  active: false,
  present: false,
};

export function setWingmanHudVisible(on: boolean): void {
  status.present = on;
}

/** Its words are made only when a count has changed: the display asks every frame. */
const words = new Map<string, { count: number; text: string }>();

function weaponText(name: string, count: number): string {
  let known = words.get(name);
  if (known?.count !== count) {
    known = { count, text: `${payloadManager.weapon(name)?.shortName ?? name} ${count}` };
    words.set(name, known);
  }
  return known.text;
}

/** One record, filled anew. */
export function wingmanStatus(): WingmanStatus {
  status.status = statusLine();
  status.weapons.length = 0;
  for (const name in wingman.weapons) {
    const count = wingman.weapons[name];
    if (count > 0) status.weapons.push(weaponText(name, count));
  }
  status.fuel = wingman.fuel;
  status.cannon = wingman.cannon;
  status.health = wingman.health;
  status.down = wingman.down;
  status.active = wingman.active;
  return status;
}
