/** The gamepad flies the jet: once per drawn frame its controls are read through its bindings and act. */

import { audio } from "../../audio/index.js";
import { KNOTS_PER_SPEED } from "../../core/constants.js";
import { player } from "../../core/jet/player.js";
import { isGameRunning, isPaused } from "../../core/run-flags.js";
import { requestManeuver } from "../../flight/index.js";
import { wingmanMenuPress } from "../../friendly/index.js";
import { cycleHudRange, mfdWaypointPress, mfdWeaponPress } from "../../hud/index.js";
import { readScenePad } from "../../missions/index.js";
import { fireSelectedWeapon } from "../../weapons/index.js";
import { keyHeld } from "../key-bindings.js";
import { steerByHeldKey, toggleAfterburner, togglePause } from "../keyboard.js";
import { bindValue, button } from "./binding.js";
import { held, PRESSED, pressedNow, readButtons } from "./buttons.js";
import { pickPad } from "./pads.js";
import { type ProfileInUse, profileFor } from "./profiles.js";
import { isSetupOpen, updateSetupNotice } from "./setup/controller-setup.js";

/** The cannon's place in the load. */
const CANNON = 0;
/** Nothing moves within this of a control's rest. */
const STICK_REST = 0.1;
const THROTTLE_REST = 0.05;
const TRIGGER_REST = 0.1;
/** The evasion stick asks beyond the first, and may ask again once back within the second. */
const EVADE_PUSH = 0.7;
const EVADE_BACK = 0.3;
/** Above this speed the stick asks for steeper banks, the steepest first. */
const HARD_TURN_KTS = 120;
const STICK_BANKS = [
  { from: 0.95, bank: 90 },
  { from: 0.7, bank: 60 },
] as const;
const FIRST_BANK = 30;
const [DPAD_LEFT, DPAD_RIGHT] = [button(14), button(15)];

let mayEvade = false;

function triggerValue(pad: Gamepad, { bind, armed }: ProfileInUse, action: "throttle" | "fire"): number {
  const value = bindValue(pad, bind[action]);
  if (value < TRIGGER_REST) armed.add(action);
  return armed.has(action) ? value : 0;
}

/** One push, one manoeuvre: a loop to the left, a snap roll to the right. */
function askForManeuver(pad: Gamepad, { bind }: ProfileInUse): void {
  const push = bindValue(pad, bind.evadeX, true);
  if (Math.abs(push) <= EVADE_BACK) mayEvade = true;
  if (!mayEvade || Math.abs(push) <= EVADE_PUSH) return;
  mayEvade = false;
  requestManeuver(push < 0 ? "loop" : "roll");
}

function stickValue(pad: Gamepad, { bind, dpad }: ProfileInUse): number {
  if (dpad && bindValue(pad, DPAD_RIGHT) > PRESSED) return 1;
  if (dpad && bindValue(pad, DPAD_LEFT) > PRESSED) return -1;
  return bindValue(pad, bind.steer, true);
}

function steer(stick: number): void {
  const { turnState } = player;
  const deflection = Math.abs(stick);
  if (deflection > STICK_REST) {
    const isFast = player.currentSpeed * KNOTS_PER_SPEED > HARD_TURN_KTS;
    const steep = isFast && STICK_BANKS.find(({ from }) => deflection >= from);
    const bank = steep ? steep.bank : FIRST_BANK;
    turnState.isTurning = true;
    turnState.lastInputSource = "gamepad";
    turnState.direction = stick < 0 ? "left" : "right";
    player.targetBank = stick < 0 ? bank : -bank;
  } else if (turnState.lastInputSource === "gamepad") {
    turnState.isTurning = false;
    player.targetBank = 0;
    steerByHeldKey();
  }
}

function pullThrottle(pull: number): void {
  if (pull > THROTTLE_REST) {
    player.isAirBraking = true;
    player.airBrakeIntensity = pull;
  } else if (!keyHeld("throttle")) {
    player.isAirBraking = false;
    player.airBrakeIntensity = 0;
  }
}

function pullTrigger(pull: number): void {
  if (pull > TRIGGER_REST) fireSelectedWeapon();
  else if (player.selectedWeaponIndex === CANNON && !player.autoGun && !keyHeld("fire")) audio.stopCannon();
}

/** What works at any time in the air, also while a manoeuvre flies. */
function pressButtons(): void {
  if (pressedNow.has("afterburner")) toggleAfterburner();
  if (pressedNow.has("weapon")) mfdWeaponPress();
  player.isHoldingFlares = held.has("flares") || keyHeld("flares");
  if (pressedNow.has("range")) cycleHudRange();
  if (pressedNow.has("waypoint")) mfdWaypointPress();
  if (pressedNow.has("wingman")) wingmanMenuPress();
}

let wasHere = false;

/** A pad that is unplugged in flight, or whose battery is empty, leaves the jet to the keyboard. */
function letGoOfPad(): void {
  steer(0);
  pullThrottle(0);
  pullTrigger(0);
  player.isHoldingFlares = keyHeld("flares");
}

export function handleGamepadInput(): void {
  if (isSetupOpen()) return;
  const pad = pickPad();
  updateSetupNotice(pad);
  if (!pad && wasHere) letGoOfPad();
  wasHere = pad !== null;
  if (readScenePad(pad) || !pad) return;
  const profile = profileFor(pad);
  readButtons(pad, profile);
  const pauses = pressedNow.has("pause") && isGameRunning;
  if (pauses) togglePause();
  if (pauses || !isGameRunning || isPaused || player.isLanding) return;
  if (player.isTakingOff) {
    if (pressedNow.has("afterburner")) toggleAfterburner();
    return;
  }
  askForManeuver(pad, profile);
  pressButtons();
  if (player.maneuver) return;
  steer(stickValue(pad, profile));
  pullThrottle(triggerValue(pad, profile, "throttle"));
  pullTrigger(triggerValue(pad, profile, "fire"));
}
