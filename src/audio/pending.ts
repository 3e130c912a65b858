/** Sounds and voices that others already call and nobody has built yet. Each does what lets the game go on. */

import type {
  EscortId,
  GainedLoop,
  Loudness,
  ManoeuvreSound,
  MusicScreen,
  MusicTrack,
  RadioOptions,
  SayOptions,
  SoundLoop,
  VoiceLine,
  VoicePlayback,
  Volumes,
} from "./sound-records.js";

/** The one sound engine. It has no audio context yet, so nothing can be heard. */
class AudioManager {
  ctx: AudioContext | null = null;
  /** The effects bus. */
  masterGain: GainNode | null = null;
  readonly sounds = new Map<string, AudioBuffer>();
  readonly volumes: Volumes = { master: 1, effects: 1, voice: 0.8, music: 0.9 };
  /** Set while the flight's loops play. */
  engineSource: AudioBufferSourceNode | null = null;
  cannonSource: AudioBufferSourceNode | null = null;
  /** Enemy guns that sound, by target id. */
  readonly m60Units = new Map<string, unknown>();
  readonly weatherLoops: Record<string, GainedLoop> = {};

  // Levels and music.
  setVolume(_kind: keyof Volumes, _level: number): void {}
  resetVolumes(): void {}
  /** Mutes everything while the game is paused. */
  toggleMute(_on: boolean): void {}
  /** The common fade of effects and voice; the music is not under it. */
  fadeTo(_level: number, _seconds = 0): void {}
  setMusic(_screen: MusicScreen | null, _fadeOut = 1, _fadeIn = 0): void {}
  newMusicQueue(): void {}
  musicTrack(): MusicTrack | null {
    return null;
  }
  /** A track's file and the seconds into it that are heard now. */
  musicPosition(_track?: MusicTrack | null): [path: string, seconds: number] | null {
    return null;
  }
  /** The mute of the laptop's music alone. */
  musicMuted(): boolean {
    return false;
  }
  setMusicMuted(_on: boolean): void {}
  async loadSound(_name: string, _url: string, _optional = false): Promise<void> {}

  // The flight's loops.
  startEngine(): void {}
  stopEngine(): void {}
  updateEngine(_afterburner: number, _brake = 0, _quick = false): void {}
  updateAirBrakeAudio(_intensity: number): void {}
  updateEscort(_id: EscortId, _distance: number, _afterburner: number, _loudness = 1): void {}
  updateTankerEngine(_distance: number): void {}
  updateCarrierAudio(_distance: number, _seaFactor = 1): void {}
  triggerCrashAudio(_flameout = false): void {}
  triggerExplosionAudio(): void {}
  startHeli(): void {}
  setHeliVolume(_level: number): void {}
  stopHeli(): void {}
  setJollyHeli(_level: number): void {}

  // Guns, weapons and single sounds.
  startCannon(): void {}
  stopCannon(): void {}
  startSidewinder(_level = 1): void {}
  stopSidewinder(): void {}
  updateGroundUnitM60(_id: string, _isAimed: boolean, _clip: string, _distance = 0): void {}
  stopAllM60s(): void {}
  playOneShot(_name: string, _volume: number, _loud: Loudness = false, _seconds = 0): void {}
  playBurst(_name: string, _volume: number, _hold: number, _fade: number, _rate = 1): void {}
  startLoop(_name: string, _volume: number, _rate = 1): SoundLoop | null {
    return null;
  }
  playManeuver(_kind: ManoeuvreSound, _seconds: number): void {}
  playGear(): void {}
  playLock(): void {}

  // The radio.
  /** True once the call has played to its end, false when it was dropped. */
  async radio(_source: string, _options?: RadioOptions): Promise<boolean> {
    return false;
  }
  async playDry(_path: string): Promise<VoicePlayback | null> {
    return null;
  }
  /** Resolves once the radio and the effects have fallen silent. */
  async quiet(): Promise<void> {}
}

export const audio = new AudioManager();

/** True once the first launch has woken the sound engine. */
export let isAudioStarted = false;
export function setAudioStarted(value: boolean): void {
  isAudioStarted = value;
}

/** Speaks one radio line of the event; null when nothing was said. */
export function say(_event: string, options?: SayOptions): VoiceLine | null {
  options?.onEnd?.();
  return null;
}
export async function loadVoiceLines(): Promise<void> {}
/** Takes the wingman off the radio while she is down. */
export function silenceSabre(_on: boolean): void {}
/** When the last radio caption was shown, ms of the game's clock. */
export function lastRadio(): number {
  return 0;
}
export function hideCaption(): void {}
