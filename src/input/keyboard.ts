/**
 * The keyboard flies the jet. Most keys act at once; two are read by the tick: the fire key while it is held, and
 * the countermeasures key through the flag it leaves. The bank of a held steering key grows in the tick, too.
 */

import { audio } from "../audio/index.js";
import { player } from "../core/jet/player.js";
import { dialogueActive, isGameRunning, isPaused } from "../core/run-flags.js";
import { warTime } from "../core/time/clock.js";
import { requestManeuver } from "../flight/index.js";
import { wingmanMenuPress } from "../friendly/index.js";
import { cycleHudRange, hideDialogue, holdFlight, mfdWaypointPress, mfdWeaponPress } from "../hud/index.js";
import { keys } from "./held-keys.js";
import type { KeyAction } from "./key-actions.js";
import { actionForKey, keyHeld, keyOf } from "./key-bindings.js";
import { learnLayout } from "./keyboard-layout.js";

interface KeyRule {
  press?(): void;
  release?(): void;
  /** It acts again and again while the key is held, so it also takes up again after a pause or a manoeuvre. */
  repeats?: boolean;
  /** It serves the displays, which the pause shows too. */
  worksInPause?: boolean;
}

const KEY_RULES: Readonly<Record<KeyAction, KeyRule>> = {
  left: { press: () => takeTurn("left"), release: passTurnOn, repeats: true },
  right: { press: () => takeTurn("right"), release: passTurnOn, repeats: true },
  throttle: {
    press() {
      // The landing has its own hand on the throttle.
      if (player.maneuver || player.isLanding) return;
      player.isAirBraking = true;
      player.airBrakeIntensity = 1;
    },
    release() {
      player.isAirBraking = false;
      player.airBrakeIntensity = 0;
    },
    repeats: true,
  },
  afterburner: { press: toggleAfterburner },
  fire: {},
  weapon: { press: () => mfdWeaponPress(), repeats: true, worksInPause: true },
  flares: {
    press() {
      player.isHoldingFlares = true;
    },
    release() {
      player.isHoldingFlares = false;
    },
    repeats: true,
  },
  range: { press: cycleHudRange, repeats: true, worksInPause: true },
  waypoint: { press: mfdWaypointPress, repeats: true, worksInPause: true },
  // The cockpit does not show the orders: in the pause she would be sent off unseen.
  wingman: { press: wingmanMenuPress, repeats: true },
  loop: { press: () => requestManeuver("loop") },
  roll: { press: () => requestManeuver("roll") },
};

export function toggleAfterburner(): void {
  if (player.isLanding) return;
  player.isAfterburning = !player.isAfterburning;
  audio.playOneShot("switch", 0.8);
}

/** Holds the game, or lets it go on. */
export function togglePause(): void {
  if (dialogueActive) hideDialogue();
  else holdFlight();
}

/** A steering key turns the jet unless the gamepad's stick does so now. */
function takeTurn(direction: "left" | "right"): void {
  const { turnState } = player;
  const isTurningSo = turnState.isTurning && turnState.direction === direction;
  if (isTurningSo || (turnState.isTurning && turnState.lastInputSource === "gamepad")) return;
  turnState.isTurning = true;
  turnState.direction = direction;
  turnState.lastInputSource = "keyboard";
  turnState.startTime = warTime();
}

/** A released steering key hands the turn to the other one when that is still held. */
function passTurnOn(): void {
  if (player.turnState.lastInputSource === "keyboard") {
    player.turnState.isTurning = false;
    player.targetBank = 0;
  }
  steerByHeldKey();
}

/** Whoever still holds a steering key gets the turn: after the other key, and after the gamepad's stick. */
export function steerByHeldKey(): void {
  if (keyHeld("left")) takeTurn("left");
  else if (keyHeld("right")) takeTurn("right");
}

/** What is typed into a text field is not for the jet. */
function isTyping(event: KeyboardEvent): boolean {
  const field = event.target as Partial<HTMLInputElement> | null;
  return (
    field?.tagName === "TEXTAREA" || (field?.tagName === "INPUT" && TEXT_INPUTS.has(field.type ?? "text"))
  );
}
const TEXT_INPUTS: ReadonlySet<string> = new Set(["text", "search", "number"]);

/** Each selects the weapon at its place in the load. */
const WEAPON_KEYS = ["1", "2", "3", "4"];

/** Keys that act and that no tick has seen yet, and those of them that have been let go already. */
const unseen = new Set<string>();
const tapped = new Set<string>();

/** After each tick. A key is held for a tick at least, so that a short tap counts at any frame rate. */
export function letGoOfTappedKeys(): void {
  if (unseen.size === 0) return;
  unseen.clear();
  for (const key of tapped) releaseKey(key);
  tapped.clear();
}

/** What the key at each place of the keyboard is called without Shift. */
const plainNames = new Map<string, string>();

/** One key keeps its name while Shift is held, so that "." steers on beside a trigger on Shift. */
function nameOf(event: KeyboardEvent): string {
  const { code, shiftKey } = event;
  const name = keyOf(event);
  if (!code) return name; // Typed by a program: an on-screen keyboard, a macro.
  if (shiftKey) return actionForKey(name) ? name : (plainNames.get(code) ?? name);
  plainNames.set(code, name);
  return name;
}

function pressKey(event: KeyboardEvent): void {
  if (isTyping(event)) return;
  const key = nameOf(event);
  keys[key] = true;
  if (key === "Escape" && !event.repeat) togglePause();
  if (!isGameRunning) return;
  const place = WEAPON_KEYS.indexOf(key);
  if (place >= 0) mfdWeaponPress(place);
  const action = actionForKey(key);
  if (!action) return;
  const rule = KEY_RULES[action];
  if (event.repeat && !rule.repeats) return;
  if (isPaused && !rule.worksInPause) return;
  if (!isPaused) unseen.add(key);
  tapped.delete(key);
  rule.press?.();
}

function liftKey(event: KeyboardEvent): void {
  const key = nameOf(event);
  if (unseen.has(key)) tapped.add(key);
  else releaseKey(key);
}

function releaseKey(key: string): void {
  keys[key] = false;
  const action = actionForKey(key);
  if (action) KEY_RULES[action].release?.();
}

/** Another window takes the keys, and this one never hears that they are let go. */
function releaseAllKeys(): void {
  unseen.clear();
  tapped.clear();
  for (const key of Object.keys(keys)) if (keys[key]) releaseKey(key);
}

/** Starts listening to the keys of the game's window. */
export function listenToKeys(): void {
  addEventListener("keydown", pressKey);
  addEventListener("keyup", liftKey);
  addEventListener("blur", releaseAllKeys);
  // Another layout may have been chosen meanwhile.
  addEventListener("focus", learnLayout);
  void learnLayout();
}
