/** Sound files, read and written by ffmpeg. */

import { execFileSync } from "node:child_process";
import { RATE, type Samples } from "./signal.js";

/**
 * Room for about 46 minutes: two channels of 4-byte samples at 48 kHz take 384,000 bytes a second.
 * Without it execFileSync would stop at its far smaller default.
 */
const MAX_BYTES = 2 ** 30;

export interface Encoding {
  kbits: number;
  mono?: boolean;
  title?: string;
}

export function writeMp3(
  file: string,
  x: readonly Samples[],
  { kbits, mono = false, title }: Encoding,
): void {
  const channels = mono ? 1 : 2;
  // Even mono needs two channels in x, as it is their mean. The second must be as long as the
  // first, or the missing samples turn into NaN.
  const samples = new Float32Array(x[0].length * channels);
  for (let i = 0; i < x[0].length; i++) {
    if (mono) samples[i] = (x[0][i] + x[1][i]) / 2;
    else for (let c = 0; c < 2; c++) samples[2 * i + c] = x[c][i];
  }
  const input = ["-f", "f32le", "-ar", `${RATE}`, "-ac", `${channels}`, "-i", "pipe:0"];
  const output = ["-c:a", "libmp3lame", "-b:a", `${kbits}k`, "-map_metadata", "-1"];
  if (title) output.push("-metadata", `title=${title}`);
  execFileSync("ffmpeg", ["-v", "error", "-y", ...input, ...output, file], {
    input: new Uint8Array(samples.buffer),
  });
}

/** Any sound file; a single channel comes twice. */
export function readSound(file: string): [Float32Array, Float32Array] {
  const output = ["-f", "f32le", "-ar", `${RATE}`, "-ac", "2", "pipe:1"];
  const bytes = execFileSync("ffmpeg", ["-v", "error", "-i", file, ...output], { maxBuffer: MAX_BYTES });
  // A Float32Array has to start at a multiple of 4 bytes, which a Buffer's offset does not
  // promise, so the slice copies the bytes into memory of their own.
  const samples = new Float32Array(bytes.buffer.slice(bytes.byteOffset, bytes.byteOffset + bytes.length));
  const channel = (c: number): Float32Array =>
    Float32Array.from({ length: samples.length / 2 }, (_, i) => samples[2 * i + c]);
  return [channel(0), channel(1)];
}
