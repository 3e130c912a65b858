/** Synthesisers of our own. */

import { RATE, TAU } from "../../common/signal.js";
import { type Stereo, silence } from "../desk/sound.js";
import type { Note } from "../score/arrange.js";
import { around, hertz, played, type Stage } from "./stage.js";

/** What a falling edge needs to carry no false tones: a small curve round the jump. */
function edge(phase: number, step: number) {
  // Callers subtract this from a saw that runs from -1 to 1, with `step` the phase gained per
  // sample. Within one step after the jump it climbs from -1 to 0: at step 0.01 and phase 0.005 it
  // is -0.25, which lifts the saw from -0.99 to -0.74.
  if (phase < step) {
    const t = phase / step;
    return t + t - t * t - 1;
  }
  // The mirror image before the jump: phase 0.995 gives 0.25 and lowers the saw from 0.99 to 0.74.
  if (phase > 1 - step) {
    const t = (phase - 1) / step;
    return t * t + t + t + 1;
  }
  return 0;
}

/** Wide, slow chords: five slightly detuned saw waves a note, spread over the field. The desk moves the filter. */
export const pad =
  ({ rise = 0.9, fall = 1.1, cents = 9 }: { rise?: number; fall?: number; cents?: number } = {}) =>
  (notes: readonly Note[], stage: Stage): Stereo => {
    const out = silence(stage.samples);
    for (const n of played(notes, stage, { loose: 0 })) {
      const from = Math.round(n.start * RATE);
      const off = (n.end - n.start) * RATE;
      // Four time constants of `fall` leave under 2 percent of `level`, and the curve below
      // shrinks that much further, so the cut is not heard.
      const length = Math.min(off + 4 * fall * RATE, stage.samples - from);
      for (let v = 0; v < 5; v++) {
        // The five waves stand at -1, -0.5, 0, 0.5 and 1, which sets both their detuning and their
        // side: the lowest leans left, the highest right.
        const place = (v - 2) / 2;
        const step = (hertz(n.pitch) * 2 ** ((place * cents + around(stage.chance, 1.5)) / 1200)) / RATE;
        const left = Math.sqrt(0.5 - 0.42 * place) * n.strength * 0.1;
        const right = Math.sqrt(0.5 + 0.42 * place) * n.strength * 0.1;
        // Random phases keep the five waves from starting in step, which would give each note the
        // same hard onset.
        let phase = stage.chance();
        let level = 0;
        const up = 1 / (rise * RATE);
        const down = Math.exp(-1 / (fall * RATE));
        for (let i = 0; i < length; i++) {
          phase += step;
          if (phase >= 1) phase -= 1;
          // The release starts from whatever level was reached: with a rise of 0.9 s, a note of
          // 0.45 s only gets to 0.5.
          level = i < off ? Math.min(1, level + up) : level * down;
          // The last factors bend the straight rise into an S: level 0.25 sounds at 0.16, 0.5 at
          // 0.5.
          const s = (2 * phase - 1 - edge(phase, step)) * level * level * (3 - 2 * level);
          out[0][from + i] += s * left;
          out[1][from + i] += s * right;
        }
      }
    }
    return out;
  };

/**
 * One voice in the manner of the old analogue boards: saw and sub-octave sine through a resonant filter that an
 * envelope opens; notes that touch slide into each other.
 * @param sound hertz, hertz, seconds
 */
export const analogue =
  ({
    open,
    close,
    fade,
    sub,
    squeak = 0.35,
    glide = 0.03,
    hold = 6,
    late = 0,
  }: {
    open: number;
    close: number;
    fade: number;
    sub: number;
    squeak?: number;
    glide?: number;
    hold?: number;
    late?: number;
  }) =>
  (notes: readonly Note[], stage: Stage): Stereo => {
    const out = silence(stage.samples);
    const list = played(notes, stage, { loose: 3, late });
    // Phase, filter, pitch and level live outside the loop over notes, so each note takes over
    // where the last one stopped, without a click. This relies on `list` being in order of start.
    let phase = 0;
    let low = 0;
    let band = 0;
    let pitch = list[0]?.pitch ?? 40;
    let level = 0;
    list.forEach((n, i) => {
      const next = list[i + 1];
      const from = Math.round(n.start * RATE);
      // A note gives way as soon as the next begins, so of several with the same start only the
      // last is heard. The final one gets 0.6 s to die away.
      const until = Math.min(
        next ? Math.round(next.start * RATE) : from + (n.end - n.start + 0.6) * RATE,
        stage.samples,
      );
      const off = Math.max(0.05, n.end - n.start - 0.02) * RATE;
      // The interval is measured from where the slide stands now, not from the last written note.
      // A gap of 0.03 s or a leap of 8 semitones makes the pitch jump instead.
      const joined = i > 0 && n.start - list[i - 1].end < 0.03 && Math.abs(n.pitch - pitch) < 8;
      if (!joined) pitch = n.pitch;
      const slide = 1 - Math.exp(-1 / (glide * RATE));
      const swell = 1 - Math.exp(-1 / (0.004 * RATE));
      const damp = 1 - Math.exp(-1 / (0.035 * RATE));
      for (let k = from; k < until; k++) {
        const t = (k - from) / RATE;
        pitch += slide * (n.pitch - pitch);
        const step = hertz(pitch) / RATE;
        phase += step;
        if (phase >= 2) phase -= 2;
        const p = phase % 1;
        // After `off` the goal is zero and `level` sinks with a time constant of 35 ms, against 4
        // ms on the way up.
        const goal = k - from < off ? n.strength * Math.exp(-t / hold) : 0;
        level += (goal > level ? swell : damp) * (goal - level);
        // With `open` 2000, `close` 200 and strength 0.5 the cut-off starts at 1100 hertz and
        // sinks towards 200. The cap at 0.24 of the sample rate keeps this filter from running
        // away.
        const f =
          2 *
          Math.sin(
            Math.min(0.24, (close + (open - close) * n.strength * Math.exp(-t / fade)) / RATE) * Math.PI,
          );
        const x = 0.5 * (2 * p - 1 - edge(p, step));
        low += f * band;
        // This uses the `low` just updated, so the two lines must keep their order. A larger
        // `squeak` means less damping and more ring; it has to stay below 1.4.
        band += f * (x - low - (1.4 - squeak) * band);
        const v = (low + sub * Math.sin(TAU * p)) * level * 0.5;
        out[0][k] += v;
        out[1][k] += v;
      }
    });
    return out;
  };

/** Short glassy tones for running figures: each note its own small filter sweep and place in the field. */
export const pluck =
  ({ open = 3200, fade = 0.22, spread = 0.5 }: { open?: number; fade?: number; spread?: number } = {}) =>
  (notes: readonly Note[], stage: Stage): Stereo => {
    const out = silence(stage.samples);
    played(notes, stage, { loose: 3 }).forEach((n, i) => {
      const from = Math.round(n.start * RATE);
      // The length comes from `fade` alone, seven time constants or 1.54 s by default; the written
      // end of the note plays no part.
      const length = Math.min(Math.round(fade * 7 * RATE), stage.samples - from);
      const step = hertz(n.pitch) / RATE;
      // Notes alternate sides, the first to the left, each at half to all of `spread`. That must
      // not exceed 1, or the roots below could get a negative number.
      const place = spread * (i % 2 ? 1 : -1) * (0.5 + 0.5 * stage.chance());
      const left = Math.sqrt(0.5 - place / 2);
      const right = Math.sqrt(0.5 + place / 2);
      let p = stage.chance();
      // Both saws start together and drift apart by 0.32 percent of the pitch, a slow beat of
      // about 1.4 a second at 440 hertz.
      let q = p;
      let y = 0;
      let z = 0;
      for (let k = 0; k < length; k++) {
        const t = k / RATE;
        const c = 1 - Math.exp((-TAU * (260 + open * n.strength * Math.exp(-t / (fade * 0.5)))) / RATE);
        p = (p + step * 0.9984) % 1;
        q = (q + step * 1.0016) % 1;
        const x = 2 * p - 1 - edge(p, step) + 2 * q - 1 - edge(q, step) + 0.8 * Math.sin(TAU * p);
        y += c * (x - y);
        z += c * (y - z);
        const v = z * n.strength * 0.2 * Math.min(1, t / 0.002) * Math.exp(-t / fade);
        out[0][from + k] += v * left;
        out[1][from + k] += v * right;
      }
    });
    return out;
  };

/** A far, pure voice: a sine with a breath of overtones that slides between notes and trembles on the long ones. */
export function farVoice(notes: readonly Note[], stage: Stage): Stereo {
  const out = silence(stage.samples);
  const list = played(notes, stage, { late: 16, loose: 6 });
  let phase = 0;
  let level = 0;
  let pitch = list[0]?.pitch ?? 60;
  list.forEach((n, i) => {
    const from = Math.round(n.start * RATE);
    const until = Math.min(
      i + 1 < list.length ? Math.round(list[i + 1].start * RATE) : Infinity,
      from + (n.end - n.start + 1.5) * RATE,
      stage.samples,
    );
    // A note that is not tied starts 0.4 semitones low and slides up; a tied one starts from the
    // pitch where the last note ended.
    if (!n.legato) pitch = n.pitch - 0.4;
    for (let k = from; k < until; k++) {
      const t = (k - from) / RATE;
      // Before a tied note the tone is held to its full end, otherwise it lets go 60 ms early.
      const on = t < n.end - n.start - (list[i + 1]?.legato ? 0 : 0.06);
      pitch += (n.pitch - pitch) / (0.045 * RATE);
      level += ((on ? n.strength : 0) - level) / ((on ? 0.05 : 0.14) * RATE);
      // The tremble is absent for 0.3 s, then grows to 0.16 semitones either way at 1 s.
      phase += hertz(pitch + 0.16 * Math.min(1, Math.max(0, t - 0.3) / 0.7) * Math.sin(TAU * 5.1 * t)) / RATE;
      const a = TAU * phase;
      // Overtones grow with `level`, so louder notes are also brighter: the second one is at 0.21
      // for level 0.5 and 0.32 for level 1.
      const v =
        (Math.sin(a) +
          (0.1 + 0.22 * level) * Math.sin(2 * a) +
          0.16 * level * Math.sin(3 * a) +
          0.03 * Math.sin(5 * a)) *
        level *
        0.25;
      out[0][k] += v;
      out[1][k] += v;
    }
  });
  return out;
}
