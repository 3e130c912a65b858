/** Sends a call out: its recording through the radio's effect into the voice bus. */

import { waitInPlay } from "../../core/time/waits.js";
import { makeRoom } from "../mix/mixer.js";
import type { SoundBoard } from "../sounds/sound-board.js";
import { type Transmission, transmit } from "./radio-effect.js";
import type { Broadcast } from "./radio-queue.js";
import { voiceBuffer } from "./voice-files.js";

/** Some 8 dB over the cruise, and below the player's own bombs: a set in the helmet speaks, it never shouts. */
const VOLUME = 0.5;
/** A call that the audio clock doesn't carry to its end is given up so long after its length, ms. */
const OVERDUE = 2000;

/** The set in the helmet. */
export interface RadioSet {
  broadcast: Broadcast;
  /** Switches it off in mid-call; the next call is heard again. */
  cut(): void;
}

export function newRadioSet(board: SoundBoard): RadioSet {
  const { ctx, voice } = board.mixer;
  let current: Transmission | null = null;
  let cuts = 0;

  async function broadcast(source: string, { onStart }: Parameters<Broadcast>[1]): Promise<boolean> {
    const cutsBefore = cuts;
    const buffer = await voiceBuffer(board, source);
    if (!buffer || cuts > cutsBefore) return false;
    current = transmit(ctx, voice, buffer, { volume: VOLUME });
    const { done, start, end } = current;
    makeRoom(board.mixer, start, end);
    try {
      onStart?.(buffer.duration);
    } catch (error) {
      console.warn("radio onStart:", error);
    }
    // A suspended clock must not hold the radio up for good.
    await Promise.race([done, waitInPlay((end - start) * 1000 + OVERDUE)]);
    current = null;
    return true;
  }

  return {
    broadcast,
    cut() {
      cuts++;
      current?.stop();
    },
  };
}
