/** Recordings by their path: fetched and decoded once. The radio's are kept, since its calls come again. */

import type { VoicePlayback } from "../sound-records.js";
import { cutOff, type SoundBoard } from "../sounds/sound-board.js";
import { unhurried } from "./unhurried.js";

const cache = new Map<string, Promise<AudioBuffer | null>>();

async function load(ctx: BaseAudioContext, path: string): Promise<AudioBuffer | null> {
  try {
    const response = await fetch(path);
    if (!response.ok) throw new Error(String(response.status));
    return await ctx.decodeAudioData(await response.arrayBuffer());
  } catch (error) {
    console.warn("radio: failed to load", path, error);
    return null;
  }
}

/** A loaded sound's buffer, or a recording's; null when it cannot be had. */
export function voiceBuffer(
  { mixer: { ctx }, sounds }: SoundBoard,
  source: string,
): Promise<AudioBuffer | null> {
  const sound = sounds.get(source);
  if (sound) return Promise.resolve(sound);
  let pending = cache.get(source);
  if (!pending) {
    pending = load(ctx, source);
    cache.set(source, pending);
  }
  return pending;
}

/** Plays a recording as it is said in a room, without the radio. */
export async function playDry(board: SoundBoard, path: string): Promise<VoicePlayback | null> {
  const { ctx, voice } = board.mixer;
  const spoken = await voiceBuffer(board, path);
  if (!spoken) return null;
  // What is said in a room is said once, and a scene's recordings take some 7 MB.
  cache.delete(path);
  const buffer = unhurried(ctx, spoken);
  const source = new AudioBufferSourceNode(ctx, { buffer });
  const gain = new GainNode(ctx);
  source.connect(gain).connect(voice);
  const done = new Promise<void>((resolve) => {
    source.onended = () => resolve();
  });
  source.start();
  return { done, duration: buffer.duration, stop: () => cutOff(board, { source, gain }) };
}
