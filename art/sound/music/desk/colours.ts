/** What gives a part its colour: tape, chorus, tremolo, width, echoes. */

import { biquad, filterOne } from "../../common/biquad.js";
import { seeded } from "../../common/chance.js";
import { RATE, TAU } from "../../common/signal.js";
import { type Stereo, silence } from "./sound.js";

/** Soft saturation at unchanged small-signal level; `drive` 1 is faint, 4 is warm, with a little of the even harmonics of tape. */
export function saturate(x: Stereo, drive: number) {
  const bias = 0.08;
  const zero = Math.tanh(bias);
  for (const c of x)
    for (let i = 0; i < c.length; i++) c[i] = (Math.tanh(drive * c[i] + bias) - zero) / drive;
  return x;
}

/** Tape that does not run quite evenly: slow wow, faint flutter; `cents` is the greatest pitch error. */
export function wow(x: Stereo, cents: number, seed = 1) {
  const chance = seeded(seed);
  const n = x[0].length;
  const phase = chance() * TAU;
  const slow = 0.43 + 0.2 * chance();
  const quick = 5.3;
  const part = 2 ** (cents / 1200) - 1;
  const depthSlow = (0.8 * part * RATE) / (TAU * slow);
  const depthQuick = (0.2 * part * RATE) / (TAU * quick);
  const middle = depthSlow + depthQuick + 2;
  for (const c of x) {
    const out = new Float32Array(n);
    for (let i = 0; i < n; i++) {
      const t = (TAU * i) / RATE;
      const p = i - middle - depthSlow * Math.sin(slow * t + phase) - depthQuick * Math.sin(quick * t);
      const k = Math.floor(p);
      const f = p - k;
      if (k > 0 && k < n - 2) {
        const a = c[k - 1];
        const b = c[k];
        const d = c[k + 1];
        const e = c[k + 2];
        out[i] = b + 0.5 * f * (d - a + f * (2 * a - 5 * b + 4 * d - e + f * (3 * (b - d) + e - a)));
      }
    }
    c.set(out);
  }
  return x;
}

/** Widens by two slowly moving copies, one a side. */
export function chorus(x: Stereo, amount: number, rate = 0.5) {
  const n = x[0].length;
  const mid = new Float32Array(n);
  for (let i = 0; i < n; i++) mid[i] = (x[0][i] + x[1][i]) / 2;
  for (let c = 0; c < 2; c++) {
    const out = x[c];
    for (let i = 0; i < n; i++) {
      const p = i - (0.011 + 0.0022 * Math.sin((TAU * rate * i) / RATE + c * 2.1)) * RATE;
      const k = Math.floor(p);
      const f = p - k;
      if (k > 0) out[i] = out[i] * (1 - 0.3 * amount) + amount * 0.6 * (mid[k] * (1 - f) + mid[k + 1] * f);
    }
  }
  return x;
}

/** The electric piano's tremolo, wandering from side to side. */
export function tremolo(x: Stereo, depth: number, hz: number) {
  for (let i = 0; i < x[0].length; i++) {
    const s = depth * Math.sin((TAU * hz * i) / RATE);
    x[0][i] *= 1 - depth + s;
    x[1][i] *= 1 - depth - s;
  }
  return x;
}

/** Scales the difference of the channels: 0 is mono, 1 unchanged. */
export function widen(x: Stereo, width: number) {
  for (let i = 0; i < x[0].length; i++) {
    const m = (x[0][i] + x[1][i]) / 2;
    const s = ((x[0][i] - x[1][i]) / 2) * width;
    x[0][i] = m + s;
    x[1][i] = m - s;
  }
  return x;
}

/** Removes what differs between the channels below `hz`: the bass stands in the middle. */
export function monoBelow(x: Stereo, hz: number) {
  const n = x[0].length;
  const side = new Float32Array(n);
  for (let i = 0; i < n; i++) side[i] = (x[0][i] - x[1][i]) / 2;
  filterOne(filterOne(side, biquad("high", hz)), biquad("high", hz * 0.7));
  for (let i = 0; i < n; i++) {
    const m = (x[0][i] + x[1][i]) / 2;
    x[0][i] = m + side[i];
    x[1][i] = m - side[i];
  }
  return x;
}

/** A fed-back echo that changes sides and gets duller. */
export function echo(x: Stereo, seconds: number, feedback: number, dullHz = 2600): Stereo {
  const n = x[0].length;
  const d = Math.round(seconds * RATE);
  const out = silence(n);
  const k = 1 - Math.exp((-TAU * dullHz) / RATE);
  const h = 1 - Math.exp((-TAU * 220) / RATE);
  let l = 0;
  let r = 0;
  let lowL = 0;
  let lowR = 0;
  for (let i = d; i < n; i++) {
    const inL = 0.5 * (x[0][i - d] + x[1][i - d]) + feedback * out[1][i - d];
    const inR = feedback * out[0][i - d];
    l += k * (inL - l);
    r += k * (inR - r);
    lowL += h * (l - lowL);
    lowR += h * (r - lowR);
    out[0][i] = l - lowL;
    out[1][i] = r - lowR;
  }
  return out;
}
