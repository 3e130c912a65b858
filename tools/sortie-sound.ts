/**
 * A scripted sortie as the game's own sound engine plays it, rendered faster than it is heard. The function runs in the
 * game's page and is sent there as text, so it uses nothing from outside itself.
 */

/** What is heard alone, to be measured against the rest. */
export type Stem = "flight" | "warnings" | "radio";

export interface RenderedSortie {
  /** Left and right of all together, and the middle of each stem: 32-bit samples in base64. */
  all: [left: string, right: string];
  stems: Record<Stem, string>;
  /** How far the two stored copies of every loop's join are apart, dB: what a listener hears as a click at its seam. */
  joins: Record<string, number>;
}

export async function renderSortie(seconds: number, rate: number): Promise<RenderedSortie> {
  const load = (path: string): Promise<unknown> => import(`/src/${path}`);
  const [{ AudioManager }, { SOUND_FILES }, { player }, { mulberry32 }] = (await Promise.all([
    load("audio/audio-manager.js"),
    load("assets/sound-list.js"),
    load("core/player.js"),
    load("core/seeded-random.js"),
  ])) as [
    typeof import("../src/audio/audio-manager.js"),
    typeof import("../src/assets/sound-list.js"),
    typeof import("../src/core/player.js"),
    typeof import("../src/core/seeded-random.js"),
  ];
  type Engine = InstanceType<typeof AudioManager>;
  type Cue = [second: number, play: (audio: Engine) => unknown];

  /** Launch and cruise until the engine's loop has passed its seam; then guns, bombs, manoeuvres and the landing. */
  const flightCues: Cue[] = [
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
    [29, (audio) => audio.playGear()],
    [32, (audio) => audio.playOneShot("landing", 1)],
  ];
  for (let second = 0.2; second < seconds; second += 0.2)
    flightCues.push([
      second,
      (audio) => {
        const burner = Math.max(0, Math.min(1, second / 2, (8 - second) / 2));
        const brake = Math.max(0, Math.min(1, (second - 26) / 2));
        const isUnderFire = second > 14 && second < 17;
        audio.updateEngine(burner, brake);
        audio.updateAirBrakeAudio(brake);
        audio.updateCarrierAudio(Math.min(second, seconds - second) * 300);
        audio.updateEscort("wing", 600 + 20 * second, burner);
        audio.updateGroundUnitM60("tank", isUnderFire, "enemy-cannon-inter-1", 1500);
        audio.updateGroundUnitM60("jeep", isUnderFire, "enemy-cannon-inter-2", 3000);
      },
    ]);
  const call = (second: number, line: string): Cue => [
    second,
    (audio) =>
      new Promise<void>((onAir) => {
        const options = { maxWait: Number.POSITIVE_INFINITY, onStart: () => onAir() };
        void audio.radio(`audio/voice/${line}.mp3`, options).then(() => onAir());
      }),
  ];
  const cues: Record<Stem, Cue[]> = {
    flight: flightCues,
    warnings: [
      [4, (audio) => audio.playLock()],
      [10, (audio) => audio.playOneShot("missile-warning", 0.8)],
      [16, (audio) => audio.playOneShot("missile-warning", 0.8)],
    ],
    radio: [
      call(1, "daver_launch_1"),
      call(6, "magic_checkin_1"),
      call(14, "sabre_sam_launch_1"),
      call(21.5, "magic_picture_clean_1"),
      call(26, "paddles_contact_1"),
      call(30, "paddles_roger_ball_1"),
    ],
  };

  const sounds = new Map<string, AudioBuffer>();
  async function render(stems: readonly Stem[]): Promise<AudioBuffer> {
    const ctx = new OfflineAudioContext(2, seconds * rate, rate);
    const plain = { AudioContext: window.AudioContext, random: Math.random };
    // The engine opens its own context; here it gets one that doesn't wait for loudspeakers, and no music.
    Object.assign(ctx, { createMediaElementSource: () => ctx.createGain() });
    function OpenedContext(): OfflineAudioContext {
      return ctx;
    }
    Object.assign(window, { AudioContext: OpenedContext });
    Math.random = mulberry32(1);
    const audio = new AudioManager();
    window.AudioContext = plain.AudioContext;
    if (sounds.size === 0) {
      await Promise.all(
        SOUND_FILES.map(({ name, file, optional }) => audio.loadSound(name, `audio/${file}`, optional)),
      );
      for (const [name, sound] of audio.sounds) sounds.set(name, sound);
    } else for (const [name, sound] of sounds) audio.sounds.set(name, sound);

    // The clock can only be held between blocks of 128 samples, once at each.
    const steps = new Map<number, Cue[1][]>();
    for (const [second, play] of stems.flatMap((stem) => cues[stem])) {
      const step = Math.max(1, Math.ceil((second * rate) / 128));
      steps.set(step, [...(steps.get(step) ?? []), play]);
    }
    for (const [step, plays] of steps)
      void ctx.suspend((step * 128) / rate).then(async () => {
        for (const play of plays) await play(audio);
        await ctx.resume();
      });
    const rendered = await ctx.startRendering();
    Math.random = plain.random;
    return rendered;
  }

  function packed(samples: Float32Array): string {
    const bytes = new Uint8Array(samples.buffer, samples.byteOffset, samples.byteLength);
    let text = "";
    for (let i = 0; i < bytes.length; i += 32768)
      text += String.fromCharCode(...bytes.subarray(i, i + 32768));
    return btoa(text);
  }
  const middle = (sound: AudioBuffer): Float32Array => {
    const [left, right] = [0, 1].map((channel) => sound.getChannelData(channel));
    return left.map((sample, i) => (sample + right[i]) / 2);
  };

  player.isCrashing = false;
  const all = await render(["flight", "warnings", "radio"]);
  const stems = {
    flight: packed(middle(await render(["flight"]))),
    warnings: packed(middle(await render(["warnings"]))),
    radio: packed(middle(await render(["radio"]))),
  };

  const points: Record<string, { start: number; end: number }> = await (
    await fetch("audio/loops.json")
  ).json();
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
  return { all: [packed(all.getChannelData(0)), packed(all.getChannelData(1))], stems, joins };
}
