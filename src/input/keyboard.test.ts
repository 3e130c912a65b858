import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import { player, resetPlayerState } from "../core/jet/player.js";
import { isPaused, setDialogueActive, setGameRunning, setPaused } from "../core/run-flags.js";
import { passWarTime, warTime } from "../core/time/clock.js";
import { requestManeuver } from "../flight/maneuvers/maneuver.js";
import { hudRangeFactor } from "../hud/flight/hud-range.js";
import { actionForKey, keyFor, keyHeld, resetKeyBinds, setKeyBind } from "./key-bindings.js";
import { letGoOfTappedKeys, listenToKeys } from "./keyboard.js";

listenToKeys();

function send(type: "keydown" | "keyup", key: string, fields: object = {}): void {
  dispatchEvent(Object.assign(new Event(type), { key, repeat: false }, fields));
}
const press = (key: string, fields?: object): void => send("keydown", key, fields);
/** Lets go of a key that the tick has seen. */
function release(key: string): void {
  letGoOfTappedKeys();
  send("keyup", key);
}

beforeEach(() => {
  dispatchEvent(new Event("blur"));
  resetKeyBinds();
  resetPlayerState();
  setDialogueActive(false);
  setPaused(false);
  setGameRunning(true);
});

test("a key that is taken swaps, and the game's own keys stay free", () => {
  assert.equal(setKeyBind("left", "Q"), true);
  assert.deepEqual([keyFor("left"), keyFor("wingman")], ["q", "a"]);
  for (const key of ["Escape", "3", "F6", ""]) assert.equal(setKeyBind("fire", key), false);
  assert.equal(setKeyBind("fire", "f"), true);
  assert.equal(actionForKey("F"), "fire");
});

test("the turn goes to the steering key pressed last, and back", () => {
  const { turnState } = player;
  const begun = warTime();
  press("a");
  passWarTime(2000);
  press("a", { repeat: true });
  assert.deepEqual([turnState.direction, turnState.startTime], ["left", begun]);
  press("D");
  assert.equal(turnState.direction, "right");
  passWarTime(1000);
  release("D");
  assert.deepEqual(
    [turnState.isTurning, turnState.direction, turnState.startTime],
    [true, "left", begun + 3000],
  );
  release("a");
  assert.equal(turnState.isTurning, false);
});

test("a steering key takes over from a centred stick, not from one that steers", () => {
  Object.assign(player.turnState, { lastInputSource: "gamepad", isTurning: true, direction: "right" });
  press("a");
  assert.equal(player.turnState.direction, "right");
  release("a");
  player.turnState.isTurning = false;
  press("a");
  assert.deepEqual([player.turnState.direction, player.turnState.lastInputSource], ["left", "keyboard"]);
});

test("flight keys wait for a running sortie and leave text alone; a release always counts", () => {
  press("s");
  press("w");
  assert.deepEqual([player.isAirBraking, player.isAfterburning], [true, true]);
  press("Escape");
  assert.equal(isPaused, true);
  press("w");
  assert.equal(player.isAfterburning, true);
  const range = hudRangeFactor();
  press("t");
  assert.notEqual(hudRangeFactor(), range, "the displays work in the pause");
  release("s");
  assert.equal(player.isAirBraking, false);
  press("Escape");
  assert.equal(isPaused, false);

  setGameRunning(false);
  press("f");
  assert.equal(player.isHoldingFlares, false);
  setGameRunning(true);
  const field = Object.assign(new Event("keydown"), { key: "w", repeat: false });
  Object.defineProperty(field, "target", { value: { tagName: "INPUT", type: "text" } });
  dispatchEvent(field);
  assert.equal(player.isAfterburning, true);
});

test("a key held through a pause or a manoeuvre acts again when it is over", () => {
  press("Escape");
  press("a");
  assert.equal(player.turnState.isTurning, false);
  press("Escape");
  press("a", { repeat: true });
  assert.equal(player.turnState.isTurning, true);

  Object.assign(player, { isTakingOff: false, gear: 0, currentSpeed: player.forwardSpeed });
  assert.ok(requestManeuver("roll"));
  press("s");
  assert.equal(player.isAirBraking, false);
  player.maneuver = null;
  press("s", { repeat: true });
  assert.equal(player.isAirBraking, true);
});

test("a key tapped between two ticks is held for one", () => {
  press(" ");
  press("a");
  send("keyup", " ");
  send("keyup", "a");
  assert.deepEqual([keyHeld("fire"), player.turnState.isTurning], [true, true]);
  letGoOfTappedKeys();
  assert.deepEqual([keyHeld("fire"), player.turnState.isTurning], [false, false]);
});

test("Shift changes the name of no key that is held", () => {
  setKeyBind("right", ".");
  setKeyBind("fire", "Shift");
  press(".", { code: "Period" });
  press("Shift", { code: "ShiftLeft", shiftKey: true });
  assert.deepEqual([keyHeld("right"), keyHeld("fire")], [true, true]);
  letGoOfTappedKeys();
  send("keyup", ">", { code: "Period", shiftKey: true });
  assert.deepEqual([keyHeld("right"), player.turnState.isTurning], [false, false]);
  press(">", { code: "Period", shiftKey: true });
  assert.equal(player.turnState.direction, "right");
  // Bound with Shift held, it acts with Shift held.
  setKeyBind("left", "<");
  press(",", { code: "Comma" });
  press("<", { code: "Comma", shiftKey: true });
  assert.equal(player.turnState.direction, "left");
  // An on-screen keyboard's keys have no place.
  press("t", { code: "" });
  press("F", { code: "", shiftKey: true });
  assert.equal(player.isHoldingFlares, true);
});

test("under another script the key's place counts, unless the player has bound its own name", () => {
  const cases: [key: string, code: string, isHeld: "left" | "afterburner" | "fire" | "loop" | null][] = [
    ["ф", "KeyA", "left"],
    ["Φ", "KeyA", "left"],
    ["ち", "KeyA", "left"],
    ["Process", "KeyA", "left"],
    ["Process", "Space", "fire"],
    ["ю", "Period", "loop"],
    ["q", "KeyA", null], // A French keyboard is Latin: its letters are where they are.
    ["é", "KeyA", null],
    ["ц", "KeyA", "afterburner"],
  ];
  setKeyBind("loop", ".");
  setKeyBind("wingman", "n");
  setKeyBind("afterburner", "ц");
  for (const [key, code, action] of cases) {
    press(key, { code });
    const held = (["left", "afterburner", "fire", "loop"] as const).filter(keyHeld);
    assert.deepEqual(held, action ? [action] : [], `${key} at ${code}`);
    letGoOfTappedKeys();
    send("keyup", key, { code });
  }
});

test("1 to 4 choose a weapon, on the row of digits under any layout and on the keypad", () => {
  const cases: [key: string, code: string, place: number][] = [
    ["3", "Digit3", 2],
    ["2", "Numpad2", 1],
    ["'", "Digit4", 3],
    ["1", "", 0],
  ];
  player.weapons = ["A", "B", "C", "D"];
  for (const [key, code, place] of cases) {
    press(key, { code });
    assert.equal(player.selectedWeaponIndex, place, `${key} at ${code}`);
  }
});

test("another window lets go of every key", () => {
  press(" ");
  press("f");
  dispatchEvent(new Event("blur"));
  assert.deepEqual([keyHeld("fire"), player.isHoldingFlares], [false, false]);
});
