/** What callers and the sound engine hand each other. */

/** Whose music plays. */
export type MusicScreen = "menu" | "laptop" | "cruise";

/** The sliders of the audio card, each 0 to 1. */
export interface Volumes {
  master: number;
  effects: number;
  voice: number;
  music: number;
}

/** A music track that sounds: its file and its player. */
export interface MusicTrack {
  path: string;
  player: HTMLAudioElement;
}

/** How a one-shot meets the others: as it is, or held down by one of the two limiters. */
export type Loudness = boolean | "hot";

/** A looped sound whose level its caller sets; `stop` fades it out. */
export interface SoundLoop {
  set(level: number): void;
  stop(): void;
}

/** A looping source with its level, as the weather keeps its rain. */
export interface GainedLoop {
  src: AudioBufferSourceNode;
  g: GainNode;
}

/** A voice file that plays without the radio's effect. */
export interface VoicePlayback {
  done: Promise<void>;
  /** Seconds. */
  duration: number;
  stop(): void;
}

export interface RadioOptions {
  /** Higher goes on the air first; 3 is urgent. */
  priority?: number;
  /** Seconds that the call may wait while the radio is free. */
  maxWait?: number;
  /** Called with the recording's length in seconds as the call goes on the air. */
  onStart?: (seconds: number) => void;
}

/** Friendly aircraft that are heard from the cockpit. */
export type EscortId = "wing" | "wingDrone" | "leadDrone";
export type ManoeuvreSound = "rollL" | "rollR" | "loop";

/** One radio line: a row of `voice/lines.csv`. */
export interface VoiceLine {
  id: string;
  speaker: string;
  event: string;
  /** Empty for a line that fits every direction. */
  dir: string;
  priority: string;
  text: string;
  direction: string;
}

export interface SayOptions {
  /** The wingman, "sabre", unless named. */
  speaker?: string;
  /** The variant wanted: a compass word, a clock position, a runway's number, a count. */
  dir?: string;
  priority?: number;
  /** Seconds before the same speaker says the same event again; 4 unless given. */
  cooldown?: number;
  /** Say it even while that time runs. */
  force?: boolean;
  /** Say nothing rather than a line that was heard within the last minute. */
  fresh?: boolean;
  /** Added to the caption, never spoken. */
  suffix?: string;
  /** Only these lines of the event. */
  ids?: readonly string[];
  /** Seconds that the call may wait while the radio is free; 3 unless given. */
  maxWait?: number;
  /** Called once when the call is over, also when nothing was said. */
  onEnd?: () => void;
}
