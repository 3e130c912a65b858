/**
 * Recordings are spoken for the radio, where nobody wastes a second. In a room people leave a moment between two
 * sentences: there the same recordings get longer full stops.
 */

/** Looked at in stretches of this many seconds; one whose samples all stay below the level is silent. */
const STRETCH = 0.01;
const SILENT = 0.012;
/** The silence after a sentence, seconds: a comma's is shorter, and a longer one is a pause that was written. */
const FULL_STOP = { from: 0.18, to: 0.55 };
/** What it gets longer by, seconds. */
const MOMENT = 0.22;

/** The quietest places between the sentences, as sample numbers. */
export function fullStops(samples: Float32Array, rate: number): number[] {
  const step = Math.round(STRETCH * rate);
  const stops: number[] = [];
  let from = 0;
  let [quietest, least] = [0, Infinity];
  for (let at = 0; at + step <= samples.length; at += step) {
    let peak = 0;
    for (let i = at; i < at + step; i++) peak = Math.max(peak, Math.abs(samples[i]));
    if (peak < SILENT) {
      if (peak < least) [quietest, least] = [at, peak];
      continue;
    }
    const seconds = (at - from) / rate;
    if (from > 0 && seconds >= FULL_STOP.from && seconds <= FULL_STOP.to) stops.push(quietest);
    from = at + step;
    least = Infinity;
  }
  return stops;
}

/** The recording as it is said in a room. */
export function unhurried(ctx: BaseAudioContext, spoken: AudioBuffer): AudioBuffer {
  const { sampleRate } = spoken;
  const samples = spoken.getChannelData(0);
  const stops = fullStops(samples, sampleRate);
  const moment = Math.round(MOMENT * sampleRate);
  const calm = ctx.createBuffer(1, samples.length + stops.length * moment, sampleRate);
  [0, ...stops].forEach((from, i) => {
    calm.copyToChannel(samples.subarray(from, stops[i]), 0, from + i * moment);
  });
  return calm;
}
