import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import { player, resetPlayerState } from "../../core/jet/player.js";
import { setGameRunning, setPaused } from "../../core/run-flags.js";
import { PAD_ACTIONS } from "./actions.js";
import { bindValue, type PadBinding } from "./binding.js";
import { handleGamepadInput } from "./gamepad.js";
import { listenToPads, pickPad } from "./pads.js";
import { profileFor, storeProfile } from "./profiles.js";
import { newCapture, stepCapture } from "./setup/capture.js";

interface FakePad {
  index: number;
  id: string;
  mapping: string;
  connected: boolean;
  axes: number[];
  buttons: { value: number; pressed: boolean }[];
}
let pads: FakePad[] = [];
Object.assign(navigator, { getGamepads: () => pads });
listenToPads();

let made = 0;
function connect(mapping = "standard", trigger = 0): FakePad {
  const pad: FakePad = {
    index: made,
    id: `Pad ${made++}`,
    mapping,
    connected: true,
    axes: [0, 0, 0, 0],
    buttons: Array.from({ length: 17 }, () => ({ value: 0, pressed: false })),
  };
  pad.buttons[6].value = pad.buttons[7].value = trigger;
  pads.push(pad);
  dispatchEvent(Object.assign(new Event("gamepadconnected"), { gamepad: pad }));
  return pad;
}
const asPad = (pad: FakePad): Gamepad => pad as unknown as Gamepad;
function press(pad: FakePad, i: number, value = 1): void {
  pad.buttons[i] = { value, pressed: value > 0 };
}

beforeEach(() => {
  pads = [];
  resetPlayerState();
  player.isTakingOff = false;
  player.currentSpeed = 10;
  setGameRunning(true);
  setPaused(false);
});

test("the stick's push decides the bank, steeper only in fast flight, and lets go at rest", () => {
  const pad = connect();
  const cases: [stick: number, speed: number, bank: number][] = [
    [-0.69, 10, 30],
    [-0.7, 10, 60],
    [0.95, 10, -90],
    [1, 2.5, -30],
    [0.05, 10, 0],
  ];
  for (const [stick, speed, bank] of cases) {
    pad.axes[0] = stick;
    player.currentSpeed = speed;
    handleGamepadInput();
    assert.equal(player.targetBank, bank, `stick ${stick} at speed ${speed}`);
  }
  assert.equal(player.turnState.isTurning, false);
});

test("a press acts once, also one that began outside the flight", () => {
  const pad = connect();
  setGameRunning(false);
  press(pad, 4);
  handleGamepadInput();
  setGameRunning(true);
  handleGamepadInput();
  assert.equal(player.isAfterburning, false);
  press(pad, 4, 0);
  handleGamepadInput();
  press(pad, 4);
  handleGamepadInput();
  handleGamepadInput();
  assert.equal(player.isAfterburning, true);
});

test("an untouched trigger that reads one half is not squeezed, and a trigger must be seen let go first", () => {
  const pad = connect("standard", 0.5);
  assert.equal(profileFor(asPad(pad)).needsSetup, false);
  handleGamepadInput();
  assert.equal(player.isAirBraking, false);
  press(pad, 6, 0.8);
  handleGamepadInput();
  assert.equal(player.airBrakeIntensity, 0.8);

  const wrong = connect();
  const throttle: PadBinding = { s: "b", i: 6, rest: -1, full: 1 };
  storeProfile(asPad(wrong), { bind: { throttle }, alt: {}, dpad: false });
  press(pad, 6, 0);
  press(wrong, 0);
  handleGamepadInput();
  assert.equal(player.isAirBraking, false, "a wrong rest holds nothing open");
});

test("the pad in use is the one that was touched last, as long as it is there", () => {
  const [first, second] = [connect(), connect()];
  assert.equal(pickPad()?.index, first.index);
  press(second, 3);
  assert.equal(pickPad()?.index, second.index);
  press(second, 3, 0);
  assert.equal(pickPad()?.index, second.index);
  first.axes[1] = -0.8;
  assert.equal(pickPad()?.index, first.index);
  second.axes[1] = 0.3;
  assert.equal(pickPad()?.index, first.index, "a worn stick touches nothing");
  press(second, 0);
  assert.equal(pickPad()?.index, second.index);
  second.connected = false;
  assert.equal(pickPad()?.index, first.index);
});

test("a throttle whose switch is left on gives way to the pad that is pressed", () => {
  const [throttle, pad] = [connect(""), connect()];
  press(throttle, 12);
  assert.equal(pickPad()?.index, throttle.index);
  press(pad, 0);
  assert.equal(pickPad()?.index, pad.index);
  press(pad, 0, 0);
  assert.equal(pickPad()?.index, pad.index);
  press(throttle, 3);
  assert.equal(pickPad()?.index, throttle.index);
});

test("a pad that goes silent in a turn leaves the jet to the keyboard", () => {
  const pad = connect();
  handleGamepadInput();
  pad.axes[0] = 1;
  press(pad, 6);
  press(pad, 0);
  handleGamepadInput();
  assert.deepEqual([player.targetBank, player.isAirBraking, player.isHoldingFlares], [-90, true, true]);
  pads = [];
  handleGamepadInput();
  assert.deepEqual([player.targetBank, player.isAirBraking, player.isHoldingFlares], [0, false, false]);
  assert.equal(player.turnState.isTurning, false);
});

test("a pad woken by its trigger has that trigger once it is let go", () => {
  const pad = connect();
  press(pad, 7);
  assert.equal(profileFor(asPad(pad)).needsSetup, true);
  press(pad, 7, 0);
  assert.equal(profileFor(asPad(pad)).needsSetup, false);
});

type Move = (pad: FakePad, reading: number) => void;

/** Plays an input's readings to a capture. */
function learn(action: string, move: Move, steps: readonly [frames: number, reading: number][]) {
  const pad = connect("");
  const row = PAD_ACTIONS.find(({ key }) => key === action);
  assert.ok(row);
  const learning = newCapture(row);
  for (const [frames, reading] of steps) {
    move(pad, reading);
    for (let i = 0; i < frames; i++) {
      const result = stepCapture(learning, asPad(pad));
      if (result) return result;
    }
  }
  return null;
}

/** At rest, moved, and at rest again. */
const capture = (action: string, move: Move, rest: number, full: number) =>
  learn(action, move, [
    [25, rest],
    [5, full],
    [20, rest],
  ]);

const axis =
  (i: number): Move =>
  (pad, value) => {
    pad.axes[i] = value;
  };

test("the setup learns a control from its movement", () => {
  const trigger = (pad: FakePad, value: number): void => press(pad, 7, value);
  assert.deepEqual(capture("fire", axis(3), -1, 1), { s: "a", i: 3, rest: -1, full: 1 });
  assert.deepEqual(capture("fire", trigger, 0, 1), { s: "b", i: 7, rest: 0, full: 1 });
  assert.deepEqual(capture("steer", axis(0), 0, -1), { s: "a", i: 0, rest: 0, full: -1 });
  assert.deepEqual(
    capture("steer", (pad, v) => press(pad, 3, v), 0.5, 1),
    { s: "b", i: 3, rest: 0.5, full: 1 },
  );
  assert.equal(capture("weapon", axis(1), 0, 1), null, "a stick is no button");
});

test("a stick that was pushed too early is asked for again", () => {
  const result = learn("steer", axis(0), [
    [25, -1],
    [250, 0],
  ]);
  assert.equal(result, "tooLittle");
});

test("an untouched axis that rests at its end reads as let go", () => {
  const pad = connect("");
  const trigger: PadBinding = { s: "a", i: 2, rest: -1, full: 1 };
  assert.equal(bindValue(asPad(pad), trigger), 0);
  pad.axes[2] = -1;
  assert.equal(bindValue(asPad(pad), trigger), 0);
  pad.axes[2] = 0;
  assert.equal(bindValue(asPad(pad), trigger), 0.5);
});
