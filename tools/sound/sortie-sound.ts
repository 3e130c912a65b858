/**
 * A scripted sortie as the game's own sound engine plays it, rendered faster than it is heard. These functions run in
 * the game's page and are sent there as text, so they use nothing but each other and the game's modules: from the page's
 * address, too, the way up from this folder ends at the root.
 */

import type { AudioManager } from "../../src/audio/audio-manager.js";

/** What is heard alone, to be measured against the rest. */
export type Stem = "flight" | "warnings" | "radio" | "music" | "helicopter";

export interface RenderedSortie {
  /** Left and right of all together, and the middle of each stem: 32-bit samples in base64. */
  all: [left: string, right: string];
  stems: Record<Stem, string>;
  /** How far the two stored copies of every loop's join are apart, dB: what a listener hears as a click at its seam. */
  joins: Record<string, number>;
}

type Cue = [second: number, play: (audio: AudioManager) => unknown];

/** Launch and cruise until the engine's loop has passed its seam; then guns, bombs, manoeuvres, a missile and the landing. */
function flightCues(seconds: number): Cue[] {
  const cues: Cue[] = [
    [0, (audio) => audio.startEngine()],
    [14, (audio) => audio.startCannon()],
    [15.5, (audio) => audio.stopCannon()],
    [17, (audio) => audio.playOneShot("missile", 0.8)],
    [18, (audio) => audio.playOneShot("bombsgone", 0.8)],
    // A stick of bombs, each as loud as the game plays it.
    ...[20, 20.1, 20.2, 20.3, 20.4].flatMap((second): Cue[] => [
      [second, (audio) => audio.playOneShot("crash", 1.6)],
      [second, (audio) => audio.playOneShot("thump-bomb", 1, true)],
    ]),
    [23, (audio) => audio.playManeuver("rollL", 1.6)],
    [25, (audio) => audio.playManeuver("loop", 3)],
    // A missile comes into view, flares and chaff go out for as long as the button is held, and it hits all the same.
    [29.5, (audio) => audio.playOneShot("missile", 1.5)],
    ...[29, 29.5, 30, 30.5, 31, 31.5].map(
      (second): Cue => [second, (audio) => audio.playOneShot("flare", 5.5, true)],
    ),
    [32, (audio) => audio.playOneShot("crash", 0.8)],
    [32, (audio) => audio.playOneShot("cannon-impact", 1)],
    [32, (audio) => audio.playOneShot("thump-bomb", 1, true)],
    [37, (audio) => audio.playGear()],
    [40, (audio) => audio.playOneShot("landing", 1)],
  ];
  for (let second = 0.2; second < seconds; second += 0.2)
    cues.push([second, (audio) => followFlight(audio, second, seconds)]);
  return cues;
}

/** What the tick tells the engine all the time. */
function followFlight(audio: AudioManager, second: number, seconds: number): void {
  const burner = Math.max(0, Math.min(1, second / 2, (8 - second) / 2));
  const brake = Math.max(0, Math.min(1, (second - 34) / 2));
  const isUnderFire = second > 14 && second < 17;
  audio.updateEngine(burner, brake);
  audio.updateAirBrakeAudio(brake);
  audio.updateCarrierAudio(Math.min(second, seconds - second) * 300);
  audio.updateEscort("wing", 600 + 20 * second, burner);
  audio.updateGroundUnitM60("tank", isUnderFire, "enemy-cannon-inter-1", 1500);
  audio.updateGroundUnitM60("jeep", isUnderFire, "enemy-cannon-inter-2", 3000);
}

/** A radio line; the sound waits until it is on the air. */
function radioCall(second: number, line: string): Cue {
  return [
    second,
    (audio) =>
      new Promise<void>((onAir) => {
        const options = { maxWait: Number.POSITIVE_INFINITY, onStart: () => onAir() };
        void audio.radio(`audio/voice/${line}.mp3`, options).then(() => onAir());
      }),
  ];
}

/** A storm stands over the whole sortie, and lightning strikes a mile away. */
function weatherCues(): Cue[] {
  return [
    [
      0.4,
      async (audio) => {
        const { updateRainSound } = await import("../../src/effects/weather/rain-sound.js");
        updateRainSound("storm", 0, audio);
      },
    ],
    [
      10.5,
      async (audio) => {
        const { thunder } = await import("../../src/effects/weather/lightning.js");
        thunder(1.6, audio);
      },
    ],
  ];
}

function sortieCues(seconds: number): Record<Stem | "weather", Cue[]> {
  return {
    flight: flightCues(seconds),
    weather: weatherCues(),
    warnings: [
      [4, (audio) => audio.playLock()],
      [10, (audio) => audio.playOneShot("missile-warning", 1.5)],
      [16, (audio) => audio.playOneShot("missile-warning", 1.5)],
      // One launch in a quiet moment, one among the flares against the first.
      [12, (audio) => audio.playPullUp()],
      [12.5, (audio) => audio.playPullUp()],
      [27.5, (audio) => audio.playOneShot("missile-warning", 1.5)],
      [30, (audio) => audio.playOneShot("missile-warning", 1.5)],
    ],
    radio: [
      radioCall(1, "daver_launch_1"),
      radioCall(6, "magic_checkin_1"),
      radioCall(14, "sabre_sam_launch_1"),
      radioCall(21.5, "magic_picture_clean_1"),
      radioCall(34, "paddles_contact_1"),
      radioCall(38, "paddles_roger_ball_1"),
    ],
    // The flight's music plays throughout.
    music: [],
    // A rescue that hovers overhead; the sortie above brings its pilot home.
    helicopter: [
      [0.1, (audio) => audio.startHeli()],
      [0.2, (audio) => audio.setHeliVolume(1)],
    ],
  };
}

/** Lets the engine's music players play one track into the recording: their own wait for loudspeakers. */
async function musicInto(ctx: OfflineAudioContext): Promise<void> {
  const response = await fetch("audio/chill1.mp3");
  const buffer = await ctx.decodeAudioData(await response.arrayBuffer());
  Object.assign(ctx, {
    createMediaElementSource: () => {
      const track = new AudioBufferSourceNode(ctx, { buffer, loop: true });
      track.start();
      return track;
    },
  });
}

/** A sound engine that plays into a recording: it opens a context of its own, and gets this one. */
async function engineInto(ctx: OfflineAudioContext, sounds: Map<string, AudioBuffer>): Promise<AudioManager> {
  const engine = await import("../../src/audio/audio-manager.js");
  const { SOUND_FILES } = await import("../../src/assets/sound-list.js");
  const { AudioContext } = window;
  await musicInto(ctx);
  Object.assign(window, {
    AudioContext: function OpenedContext() {
      return ctx;
    },
  });
  const audio = new engine.AudioManager();
  window.AudioContext = AudioContext;
  if (sounds.size === 0) {
    await Promise.all(
      SOUND_FILES.map(({ name, file, optional }) => audio.loadSound(name, `audio/${file}`, optional)),
    );
    for (const [name, sound] of audio.sounds) sounds.set(name, sound);
  } else for (const [name, sound] of sounds) audio.sounds.set(name, sound);
  return audio;
}

/** Plays cues at their time. The clock can only be held between blocks of 128 samples, once at each. */
function schedule(ctx: OfflineAudioContext, audio: AudioManager, cues: readonly Cue[]): void {
  const steps = new Map<number, Cue[1][]>();
  for (const [second, play] of cues) {
    const step = Math.max(1, Math.ceil((second * ctx.sampleRate) / 128));
    steps.set(step, [...(steps.get(step) ?? []), play]);
  }
  for (const [step, plays] of steps)
    void ctx.suspend((step * 128) / ctx.sampleRate).then(async () => {
      for (const play of plays) await play(audio);
      await ctx.resume();
    });
}

function packed(samples: Float32Array): string {
  const bytes = new Uint8Array(samples.buffer, samples.byteOffset, samples.byteLength);
  let text = "";
  for (let i = 0; i < bytes.length; i += 32768) text += String.fromCharCode(...bytes.subarray(i, i + 32768));
  return btoa(text);
}

function middleOf(sound: AudioBuffer): Float32Array {
  const [left, right] = [0, 1].map((channel) => sound.getChannelData(channel));
  return left.map((sample, i) => (sample + right[i]) / 2);
}

async function loopJoins(
  sounds: ReadonlyMap<string, AudioBuffer>,
  rate: number,
): Promise<Record<string, number>> {
  const response = await fetch("audio/loops.json");
  const points: Record<string, { start: number; end: number }> = await response.json();
  const joins: Record<string, number> = {};
  for (const [name, { start, end }] of Object.entries(points)) {
    const samples = sounds.get(name)?.getChannelData(0);
    if (!samples) continue;
    const [from, to] = [Math.round(start * rate), Math.round(end * rate)];
    let apart = 0;
    let power = 0;
    for (let i = -480; i < 480; i++) {
      apart += (samples[from + i] - samples[to + i]) ** 2;
      power += samples[from + i] ** 2;
    }
    joins[name] = 10 * Math.log10(apart / power);
  }
  return joins;
}

async function renderSortie(seconds: number, rate: number): Promise<RenderedSortie> {
  const { player } = await import("../../src/core/jet/player.js");
  const { mulberry32 } = await import("../../src/core/seeded-random.js");
  const cues = sortieCues(seconds);
  const sounds = new Map<string, AudioBuffer>();
  const render = async (...stems: (Stem | "weather")[]): Promise<AudioBuffer> => {
    // The same hiss and drop-outs in each, so that a stem is exactly its share of the whole.
    Math.random = mulberry32(1);
    const ctx = new OfflineAudioContext(2, seconds * rate, rate);
    const audio = await engineInto(ctx, sounds);
    if (stems.includes("music")) audio.setMusic("cruise");
    while (stems.includes("music") && !audio.musicTrack())
      await new Promise((resolve) => setTimeout(resolve, 10));
    schedule(
      ctx,
      audio,
      stems.flatMap((stem) => cues[stem]),
    );
    return ctx.startRendering();
  };
  player.isCrashing = false;
  const all = await render("flight", "weather", "warnings", "radio", "music");
  const stems = {
    flight: packed(middleOf(await render("flight"))),
    warnings: packed(middleOf(await render("warnings"))),
    radio: packed(middleOf(await render("radio"))),
    music: packed(middleOf(await render("music"))),
    helicopter: packed(middleOf(await render("helicopter"))),
  };
  return {
    all: [packed(all.getChannelData(0)), packed(all.getChannelData(1))],
    stems,
    joins: await loopJoins(sounds, rate),
  };
}

/** The script that renders the sortie in the page; its value is a `RenderedSortie`. */
export function sortieScript(seconds: number, rate: number): string {
  const parts = [
    flightCues,
    followFlight,
    weatherCues,
    radioCall,
    sortieCues,
    musicInto,
    engineInto,
    schedule,
    packed,
    middleOf,
    loopJoins,
    renderSortie,
  ];
  // The compiler marks functions with their names by a helper that the page lacks.
  return `(() => { const __name = (it) => it; ${parts.join("\n")}; return renderSortie(${seconds}, ${rate}); })()`;
}
