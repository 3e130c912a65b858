/** White noise, from which radio hiss and rotors are made: one recording for each audio context. */

const SECONDS = 2;

const noises = new WeakMap<BaseAudioContext, AudioBuffer>();

export function noiseOf(ctx: BaseAudioContext): AudioBuffer {
  let buffer = noises.get(ctx);
  if (buffer) return buffer;
  buffer = ctx.createBuffer(1, SECONDS * ctx.sampleRate, ctx.sampleRate);
  const samples = buffer.getChannelData(0);
  for (let i = 0; i < samples.length; i++) samples[i] = 2 * Math.random() - 1;
  noises.set(ctx, buffer);
  return buffer;
}
