/** From speech to a recording at the loudness that all voices share. */

import { spawnSync } from "node:child_process";
import { renameSync } from "node:fs";
import { RATE } from "./speech.js";

/** LUFS. */
const LOUDNESS = -16;
const KBITS = 48;
/** Below a voice there is only rumble. */
const CLEAN = "highpass=f=80";

function ffmpeg(samples: Float32Array, filters: string, output: readonly string[]): string {
  const input = ["-f", "f32le", "-ar", `${RATE}`, "-ac", "1", "-i", "pipe:0"];
  const { stderr, status } = spawnSync(
    "ffmpeg",
    ["-hide_banner", "-nostats", "-y", ...input, "-af", filters, ...output],
    {
      input: new Uint8Array(samples.buffer, samples.byteOffset, samples.byteLength),
      encoding: "utf8",
    },
  );
  if (status !== 0) throw new Error(`ffmpeg: ${stderr}`);
  return stderr;
}

export function writeRecording(samples: Float32Array, file: string): void {
  // Repeated for the measurement, which needs at least 400 ms.
  const heard = ffmpeg(samples, `${CLEAN},aloop=loop=3:size=240000,ebur128`, ["-f", "null", "-"]);
  const loudness = Number(heard.match(/I:\s+(-?[\d.]+) LUFS(?![\s\S]*I:)/)?.[1]);
  const level = `volume=${LOUDNESS - loudness}dB,alimiter=limit=0.89:level=0`;
  const encoding = ["-c:a", "libmp3lame", "-b:a", `${KBITS}k`, "-f", "mp3"];
  ffmpeg(samples, `${CLEAN},${level}`, [...encoding, `${file}.part`]);
  // A run broken off leaves no half file behind.
  renameSync(`${file}.part`, file);
}
