/** Sends a call out: its recording through the radio's effect into the voice bus. */

import { wait } from "../../core/time/waits.js";
import { makeRoom } from "../mix/mixer.js";
import type { SoundBoard } from "../sounds/sound-board.js";
import { transmit } from "./radio-effect.js";
import type { Broadcast } from "./radio-queue.js";
import { voiceBuffer } from "./voice-files.js";

/** Some 8 dB over the cruise, and below the player's own bombs: a set in the helmet speaks, it never shouts. */
const VOLUME = 0.5;
/** A call that the audio clock doesn't carry to its end is given up so long after its length, ms. */
const OVERDUE = 2000;

export function broadcastOn(board: SoundBoard): Broadcast {
  const { ctx, voice } = board.mixer;
  return async (source, { onStart }) => {
    const buffer = await voiceBuffer(board, source);
    if (!buffer) return false;
    const { done, start, end } = transmit(ctx, voice, buffer, { volume: VOLUME });
    makeRoom(board.mixer, start, end);
    try {
      onStart?.(buffer.duration);
    } catch (error) {
      console.warn("radio onStart:", error);
    }
    // A suspended clock must not hold the radio up for good.
    await Promise.race([done, wait((end - start) * 1000 + OVERDUE)]);
    return true;
  };
}
