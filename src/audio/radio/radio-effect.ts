/**
 * Makes a recording sound like a radio set: a narrow band, a cheap clipper, hiss, drop-outs and the squelch's tail. It is
 * made live, so that no call sounds like the one before. The chain also renders offline.
 */

import { asShare } from "../../core/numbers.js";
import { mulberry32 } from "../../core/seeded-random.js";
import { noiseOf } from "../mix/noise.js";

export interface RadioSettings {
  /** Signal quality, 0 clean to 1 barely readable. */
  noise: number;
  volume: number;
  /** Band edges and presence peak, Hz and dB. */
  low: number;
  high: number;
  mid: number;
  midGain: number;
  drive: number;
  /** Amplitude steps: fewer bits are grittier, 0 none. */
  bits: number;
  hiss: number;
  keyBurst: number;
  /** The squelch's tail, seconds and level; and the hiss before the voice, seconds. */
  tail: number;
  tailLevel: number;
  preroll: number;
  /** Drop-outs a second at full noise, their length in ms and the static in them. */
  dropRate: number;
  dropMs: readonly [number, number];
  dropHiss: number;
  warbleRate: number;
  warbleMs: readonly [number, number];
  warbleDepth: number;
  /** A fixed seed gives the same drop-outs every time. */
  seed?: number;
  /** Seconds before key-up. */
  delay: number;
}

export const RADIO_DEFAULTS: Readonly<RadioSettings> = {
  noise: 0.35,
  volume: 1,
  low: 380,
  high: 2800,
  mid: 1700,
  midGain: 6,
  drive: 2.4,
  bits: 6,
  hiss: 0.045,
  keyBurst: 0.32,
  tail: 0.2,
  tailLevel: 0.28,
  preroll: 0.12,
  dropRate: 0.6,
  dropMs: [30, 130],
  dropHiss: 0.22,
  warbleRate: 0.5,
  warbleMs: [90, 280],
  warbleDepth: 0.55,
  delay: 0,
};

export interface Transmission {
  /** When its hiss keys up and when its tail has ended, on the audio clock. */
  start: number;
  end: number;
  /** Resolves once it has ended and its nodes are released. */
  done: Promise<void>;
  /** Cuts it off with a short burst of static. */
  stop(): void;
}

/** Soft clipping with steps, the garble of a cheap set. */
const CURVE_POINTS = 4096;
const curves = new Map<string, Float32Array<ArrayBuffer>>();

function clipperCurve(drive: number, bits: number): Float32Array<ArrayBuffer> {
  const key = `${drive}/${bits}`;
  let curve = curves.get(key);
  if (curve) return curve;
  curve = new Float32Array(CURVE_POINTS);
  const steps = 2 ** (bits - 1);
  for (let i = 0; i < CURVE_POINTS; i++) {
    const clipped = Math.tanh(drive * ((i / (CURVE_POINTS - 1)) * 2 - 1)) / Math.tanh(drive);
    curve[i] = bits > 0 ? Math.floor(clipped * steps + 0.5) / steps : clipped;
  }
  curves.set(key, curve);
  return curve;
}

interface Chain {
  voice: AudioBufferSourceNode;
  hiss: AudioBufferSourceNode;
  tremolo: OscillatorNode;
  /** Levels that the events move: the voice's cut-out, its warble and the tremolo's depth, and the hiss. */
  cut: AudioParam;
  warble: AudioParam;
  depth: AudioParam;
  static: AudioParam;
  nodes: AudioNode[];
}

function buildChain(
  ctx: BaseAudioContext,
  destination: AudioNode,
  buffer: AudioBuffer,
  o: RadioSettings,
): Chain {
  const nodes: AudioNode[] = [];
  const keep = <T extends AudioNode>(node: T): T => {
    nodes.push(node);
    return node;
  };
  const filter = (type: BiquadFilterType, frequency: number, Q: number, gain = 0): BiquadFilterNode =>
    keep(new BiquadFilterNode(ctx, { type, frequency, Q, gain }));
  const level = (gain: number): GainNode => keep(new GainNode(ctx, { gain }));
  const inLine = (first: AudioNode, ...rest: AudioNode[]): AudioNode =>
    rest.reduce((from, to) => from.connect(to), first);

  // Everything passes the band limit last, or the clipper's harmonics would fizz above it.
  const out = level(o.volume);
  inLine(
    out,
    filter("highpass", o.low * 0.8, 1),
    filter("lowpass", o.high * 1.2, 1),
    filter("lowpass", o.high * 1.2, 1),
  ).connect(destination);

  const voice = keep(new AudioBufferSourceNode(ctx, { buffer }));
  const squeeze = { threshold: -28, knee: 6, ratio: 8, attack: 0.003, release: 0.12 };
  const warble = level(1);
  const cut = level(1);
  inLine(
    voice,
    keep(new DynamicsCompressorNode(ctx, squeeze)),
    filter("highpass", o.low, Math.SQRT1_2),
    filter("highpass", o.low, Math.SQRT1_2),
    filter("lowpass", o.high, Math.SQRT1_2),
    filter("lowpass", o.high, Math.SQRT1_2),
    filter("peaking", o.mid, 1.1, o.midGain),
    level(1.6),
    keep(new WaveShaperNode(ctx, { curve: clipperCurve(o.drive, o.bits) })),
    level(0.55),
    warble,
    cut,
    out,
  );
  const tremolo = keep(new OscillatorNode(ctx, { type: "square", frequency: 40 }));
  const depth = level(0);
  tremolo.connect(depth).connect(warble.gain);

  const hiss = keep(new AudioBufferSourceNode(ctx, { buffer: noiseOf(ctx), loop: true }));
  const hissLevel = level(0);
  inLine(hiss, filter("bandpass", 2300, 0.6), filter("lowpass", o.high * 1.1, Math.SQRT1_2), hissLevel, out);
  return {
    voice,
    hiss,
    tremolo,
    cut: cut.gain,
    warble: warble.gain,
    depth: depth.gain,
    static: hissLevel.gain,
    nodes,
  };
}

interface RadioEvent {
  kind: "drop" | "warble";
  at: number;
  seconds: number;
}

/** Drop-outs and warbles over a voice that lasts from `start`, in the order of time. */
export function planEvents(
  random: () => number,
  o: RadioSettings,
  noise: number,
  start: number,
  duration: number,
): RadioEvent[] {
  const span = duration - 0.35;
  const events: RadioEvent[] = [];
  const plan = (
    kind: RadioEvent["kind"],
    rate: number,
    wait: number,
    ms: readonly [number, number],
  ): void => {
    const mean = span * rate;
    const count = Math.floor(mean) + (random() < mean - Math.floor(mean) ? 1 : 0);
    for (let i = 0; i < count; i++) {
      const at = start + wait + random() * span;
      events.push({ kind, at, seconds: (ms[0] + random() * (ms[1] - ms[0])) / 1000 });
    }
  };
  plan("drop", o.dropRate * noise * noise * 1.2, 0.25, o.dropMs);
  plan("warble", o.warbleRate * noise, 0.15, o.warbleMs);
  events.sort((a, b) => a.at - b.at);
  let busyUntil = 0;
  return events.filter(({ at, seconds }) => {
    if (at < busyUntil + 0.12 || at + seconds > start + duration - 0.05) return false;
    busyUntil = at + seconds;
    return true;
  });
}

function scheduleDrop(
  chain: Chain,
  o: RadioSettings,
  bed: number,
  { at, seconds }: RadioEvent,
  r: number,
): void {
  const end = at + seconds;
  chain.cut.setValueAtTime(1, at);
  chain.cut.linearRampToValueAtTime(0, at + 0.004);
  chain.cut.setValueAtTime(0, end);
  chain.cut.linearRampToValueAtTime(1, end + 0.008);
  chain.static.setValueAtTime(bed, at);
  chain.static.linearRampToValueAtTime(o.dropHiss * (0.6 + 0.6 * r), at + 0.004);
  chain.static.setValueAtTime(o.dropHiss * 0.8, end);
  chain.static.linearRampToValueAtTime(bed, end + 0.012);
}

function scheduleWarble(chain: Chain, depth: number, hertz: number, { at, seconds }: RadioEvent): void {
  const end = at + seconds;
  chain.tremolo.frequency.setValueAtTime(hertz, at);
  // Centred, so that it dips and never boosts.
  for (const [param, rest, moved] of [
    [chain.depth, 0, depth],
    [chain.warble, 1, 1 - depth * 0.5],
  ] as const) {
    param.setValueAtTime(rest, at);
    param.linearRampToValueAtTime(moved, at + 0.02);
    param.setValueAtTime(moved, end - 0.03);
    param.linearRampToValueAtTime(rest, end);
  }
}

/** Plays one recording over the radio. */
export function transmit(
  ctx: BaseAudioContext,
  destination: AudioNode,
  buffer: AudioBuffer,
  settings: Partial<RadioSettings> = {},
): Transmission {
  const o = { ...RADIO_DEFAULTS, ...settings };
  const noise = asShare(o.noise);
  const random = mulberry32(o.seed ?? Math.floor(Math.random() * 2 ** 32));
  const start = ctx.currentTime + o.delay + 0.01;
  const voiceStart = start + o.preroll;
  const voiceEnd = voiceStart + buffer.duration;
  const end = voiceEnd + o.tail;
  const chain = buildChain(ctx, destination, buffer, o);
  const bed = o.hiss * (0.35 + 1.3 * noise);

  const hissFrom = random() * 1.5;
  chain.hiss.loopStart = hissFrom;
  chain.hiss.loopEnd = noiseOf(ctx).duration;
  chain.static.setValueAtTime(0, start);
  chain.static.linearRampToValueAtTime(o.keyBurst, start + 0.004);
  chain.static.setTargetAtTime(bed, start + 0.035, 0.02);
  for (const event of planEvents(random, o, noise, voiceStart, buffer.duration)) {
    if (event.kind === "drop") scheduleDrop(chain, o, bed, event, random());
    else scheduleWarble(chain, o.warbleDepth * (0.5 + 0.5 * random()), 25 + 45 * random(), event);
  }
  chain.static.setValueAtTime(bed, voiceEnd);
  chain.static.linearRampToValueAtTime(o.tailLevel, voiceEnd + 0.01);
  chain.static.setValueAtTime(o.tailLevel, end - 0.02);
  chain.static.linearRampToValueAtTime(0, end);

  chain.voice.start(voiceStart);
  chain.voice.stop(voiceEnd + 0.01);
  chain.tremolo.start(start);
  chain.tremolo.stop(end + 0.01);
  chain.hiss.start(start, hissFrom);
  chain.hiss.stop(end + 0.01);
  const done = new Promise<void>((resolve) => {
    chain.hiss.onended = () => {
      for (const node of chain.nodes) node.disconnect();
      resolve();
    };
  });
  return { start, end, done, stop: () => cutOff(ctx, chain, o.tailLevel) };
}

function cutOff(ctx: BaseAudioContext, chain: Chain, burst: number): void {
  const now = ctx.currentTime;
  for (const param of [chain.cut, chain.static, chain.depth, chain.warble]) param.cancelScheduledValues(now);
  chain.cut.setValueAtTime(0, now);
  chain.static.setValueAtTime(burst, now);
  chain.static.linearRampToValueAtTime(0, now + 0.08);
  for (const source of [chain.voice, chain.tremolo, chain.hiss]) source.stop(now + 0.09);
}
