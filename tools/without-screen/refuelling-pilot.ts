/**
 * A clumsy pilot who flies to the tanker by keyboard or gamepad. He sees everything late, corrects in coarse taps, and
 * near the drogue does what the word beside it says.
 */

import { KNOTS_PER_SPEED } from "../../src/core/constants.js";
import { toFrame, turnBetween } from "../../src/core/geometry.js";
import { player, playerCentre } from "../../src/core/jet/player.js";
import type { SeededRandom } from "../../src/core/seeded-random.js";
import { tanker } from "../../src/core/sortie/tanker.js";
import { approachCue } from "../../src/friendly/tanker/approach-cues.js";
import { minus } from "../../src/friendly/tanker/geometry.js";
import { handleGamepadInput } from "../../src/input/index.js";
import { flyOneTick, pressKey, releaseKey } from "./game-in-node.js";

/** Ticks between what he sees and what he does, and the shortest and longest tap of a key. */
const LATE = 40;
const TAP = { least: 15, most: 40 } as const;
/** He looks again after so many ticks. */
const LOOKS = 30;

type Key = "a" | "d" | "s";

/** What he wants to do now: steer, and hold the throttle back or not. */
interface Wish {
  steer: "a" | "d" | null;
  slower: boolean;
}

/** Far off he follows the tanker by eye, aiming astern of its left wing, and slows down as he comes near. */
function byEye(): Wish {
  const { ahead, right } = toFrame(minus(tanker, playerCentre()), tanker.heading);
  const astern = Math.max(0, ahead - 250);
  const wanted = tanker.heading + (Math.atan2(right - 25, astern + 350) * 180) / Math.PI;
  const turn = turnBetween(player.heading, wanted);
  const closing = (player.currentSpeed - tanker.speed) * KNOTS_PER_SPEED;
  return { steer: Math.abs(turn) < 4 ? null : turn < 0 ? "a" : "d", slower: closing > astern / 12 };
}

function wish(): Wish {
  const cue = approachCue();
  if (cue === null) return byEye();
  const steer = cue.steer && (cue.steer === "LEFT" ? "a" : "d");
  return { steer, slower: cue.wait !== null || cue.speed === "TOO FAST" || cue.speed === "DROP BACK" };
}

const byKeyboard = (key: Key, isHeld: boolean): void => (isHeld ? pressKey : releaseKey)(key);

/** By a gamepad, whose stick and trigger he pushes all the way. */
export function byGamepad(): typeof byKeyboard {
  const pad = {
    index: 0,
    id: "Pad",
    mapping: "standard",
    connected: true,
    axes: [0, 0, 0, 0],
    buttons: Array.from({ length: 17 }, () => ({ value: 0, pressed: false })),
  };
  Object.assign(navigator, { getGamepads: () => [pad] });
  handleGamepadInput();
  return (key, isHeld) => {
    if (key === "s") pad.buttons[6] = { value: Number(isHeld), pressed: isHeld };
    else pad.axes[0] = isHeld ? { a: -1, d: 1 }[key] : 0;
    handleGamepadInput();
  };
}

/** Ticks until he has contact, or null. */
export function refuelClumsily(hands: SeededRandom, mostTicks: number, move = byKeyboard): number | null {
  const held = new Map<Key, number>();
  const hold = (key: Key, ticks: number): void => {
    if (!held.has(key)) move(key, true);
    held.set(key, ticks);
  };
  const letGo = (key: Key): void => {
    if (held.delete(key)) move(key, false);
  };
  const seen: Wish[] = [];
  for (let tick = 0; tick < mostTicks; tick++) {
    if (tanker.lock) {
      for (const key of [...held.keys()]) letGo(key);
      return tick;
    }
    seen.push(wish());
    if (tick % LOOKS === 0 && seen.length > LATE) {
      const { steer, slower } = seen[seen.length - 1 - LATE];
      if (steer) hold(steer, hands.range(TAP.least, TAP.most));
      if (slower) hold("s", LOOKS + 1);
    }
    for (const [key, left] of [...held]) {
      if (left <= 0) letGo(key);
      else held.set(key, left - 1);
    }
    flyOneTick();
  }
  for (const key of [...held.keys()]) letGo(key);
  return null;
}
