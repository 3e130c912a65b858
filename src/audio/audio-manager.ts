/** The one sound engine: every sound of the game is asked for here. Without an audio device all of it stays silent. */

import { clamp } from "../core/numbers.js";
import { wait } from "../core/time/waits.js";
import { applyLevels, type Mixer, newMixer, rampLevel } from "./mix/mixer.js";
import { MusicPlayer } from "./mix/music.js";
import { DEFAULT_VOLUMES, storedVolumes, storeVolumes } from "./mix/volumes.js";
import { newRadioSet } from "./radio/on-air.js";
import { RadioQueue } from "./radio/radio-queue.js";
import { playDry } from "./radio/voice-files.js";
import type {
  EscortId,
  GainedLoop,
  Loudness,
  ManoeuvreSound,
  MusicScreen,
  MusicTrack,
  RadioOptions,
  SoundLoop,
  VoicePlayback,
  Volumes,
} from "./sound-records.js";
import { type EnemyGun, soundGun, stopGuns } from "./sounds/enemy-guns.js";
import * as flight from "./sounds/flight-loops.js";
import { newOneShots, type OneShots, playBurst, playOnce, playRush, startLoop } from "./sounds/one-shots.js";
import { playPullUp } from "./sounds/pull-up.js";
import { newRotor, type Rotor, setRotorLevel, stopRotor } from "./sounds/rotor.js";
import {
  cutOff,
  fadeAll,
  fadeAndStop,
  loadSound,
  loopSeconds,
  type PlayedSound,
  play,
  type SoundBoard,
} from "./sounds/sound-board.js";

const CANNON = 0.8;
const GEAR = 0.9;
const LOCK = 0.6;
/** A muted bus has faded after this, ms. */
const MUTED_MS = 150;
/** How long the flight's sounds take to fade at its end, and when nothing is left of them, seconds. */
const FLIGHT_FADE = 0.5;
const FLIGHT_GONE = 0.6;
/** How often `quiet` looks, ms. */
const QUIET_CHECK = 100;

export class AudioManager {
  /** Decoded sounds by name; one that isn't here plays nothing. */
  readonly sounds = new Map<string, AudioBuffer>();
  readonly volumes: Volumes = storedVolumes();
  /** Enemy guns that sound, by target id. */
  private readonly m60Units = new Map<string, EnemyGun>();
  /** The weather's rain loops; they end with the flight's. */
  weatherLoops: Record<string, GainedLoop> = {};

  private readonly mixer: Mixer | null = newMixer();
  private readonly board: SoundBoard | null = this.mixer && {
    mixer: this.mixer,
    sounds: this.sounds,
    playing: new Set(),
  };
  private readonly music = this.mixer && new MusicPlayer(this.mixer);
  private readonly shots: OneShots | null = this.board && newOneShots(this.board);
  private readonly radioSet = this.board && newRadioSet(this.board);
  private readonly calls = this.radioSet && new RadioQueue(this.radioSet.broadcast);
  private loops: flight.FlightLoops | null = null;
  private cannon: PlayedSound | null = null;
  private seeker: PlayedSound | null = null;
  private readonly missileLoops = new Set<SoundLoop>();
  private heli: Rotor | null = null;
  private jollyHeli: Rotor | null = null;
  private isMuted = false;

  constructor() {
    this.applyVolumes();
  }

  get ctx(): AudioContext | null {
    return this.mixer?.ctx ?? null;
  }

  /** The effects bus. */
  get masterGain(): GainNode | null {
    return this.mixer?.effects ?? null;
  }

  // Levels.

  private applyVolumes(): void {
    if (this.mixer) applyLevels(this.mixer, this.volumes, this.isMuted);
  }

  setVolume(kind: keyof Volumes, level: number): void {
    this.volumes[kind] = clamp(level, 0, 1);
    storeVolumes(this.volumes);
    this.applyVolumes();
  }

  resetVolumes(): void {
    Object.assign(this.volumes, DEFAULT_VOLUMES);
    storeVolumes(null);
    this.applyVolumes();
  }

  /** A pause mutes everything and holds it where it is: a call goes on where it was, and so does the music. */
  toggleMute(on: boolean): void {
    this.isMuted = on;
    this.applyVolumes();
    if (!on) this.letGo();
    else void wait(MUTED_MS).then(() => this.isMuted && this.hold());
  }

  private hold(): void {
    this.ctx?.suspend().catch(() => {});
    this.music?.hold();
  }

  private letGo(): void {
    this.ctx?.resume().catch(() => {});
    this.music?.letGo();
  }

  /** The common fade of effects and voice; the music is not under it. */
  fadeTo(level: number, seconds = 0): void {
    if (this.mixer) rampLevel(this.mixer.ctx, this.mixer.fade.gain, level, seconds);
  }

  /** Effects and voice come back once the last of the flight has faded, unless another fade comes first. */
  soundBack(): void {
    this.mixer?.fade.gain.setValueAtTime(1, this.mixer.ctx.currentTime + FLIGHT_GONE);
  }

  async loadSound(name: string, url: string, optional = false): Promise<void> {
    if (this.board) await loadSound(this.board, name, url, optional);
  }

  // Music.

  /** The music of a screen, or none; the fades are in seconds. */
  setMusic(screen: MusicScreen | null, fadeOut = 1, fadeIn = 0): void {
    this.music?.set(screen, fadeOut, fadeIn);
  }

  newMusicQueue(): void {
    this.music?.shuffle();
  }

  musicTrack(): MusicTrack | null {
    return this.music?.track ?? null;
  }

  /** A track's file and the seconds into it that are heard now. */
  musicPosition(track?: MusicTrack | null): [path: string, seconds: number] | null {
    return this.music?.heardPosition(track ?? undefined) ?? null;
  }

  /** The mute of the laptop's music alone. */
  musicMuted(): boolean {
    return this.music?.isMuted ?? false;
  }

  setMusicMuted(on: boolean): void {
    this.music?.setMuted(on);
  }

  // The flight's loops, from a sortie's start to the next menu screen.

  /** Set while the flight's loops play. */
  get engineSource(): AudioBufferSourceNode | null {
    return this.loops?.engine.source ?? null;
  }

  /** Starts a loop for the weather, silent and somewhere in its recording. */
  startWeatherLoop(name: string): void {
    const buffer = this.sounds.get(name);
    if (!this.board || !buffer) return;
    const from = Math.random() * loopSeconds(name, buffer);
    const loop = play(this.board, name, { level: 0, loops: true, from });
    if (loop) this.weatherLoops[name] = { src: loop.source, g: loop.gain };
  }

  startEngine(): void {
    if (this.board && !this.loops) this.loops = flight.startLoops(this.board);
  }

  /** The flight is over: all that still sounds of it fades out, rain and thunder too. */
  stopEngine(): void {
    this.stopWeapons();
    this.stopHeli();
    this.setJollyHeli(0);
    if (!this.board || !this.loops) return;
    fadeAll(this.board, FLIGHT_FADE);
    this.loops = null;
    this.weatherLoops = {};
  }

  updateEngine(afterburner: number, brake = 0, quick = false): void {
    if (this.board && this.loops) flight.followEngine(this.board, this.loops, afterburner, brake, quick);
  }

  updateAirBrakeAudio(intensity: number): void {
    if (this.board && this.loops) flight.followAirBrake(this.board, this.loops, intensity);
  }

  updateEscort(id: EscortId, distance: number, afterburner: number, loudness = 1): void {
    if (this.board && this.loops)
      flight.followEscort(this.board, this.loops, id, distance, afterburner, loudness);
  }

  updateTankerEngine(distance: number): void {
    if (this.board && this.loops) flight.followTanker(this.board, this.loops, distance);
  }

  updateCarrierAudio(distance: number, seaFactor = 1): void {
    if (this.board && this.loops) flight.followShip(this.board, this.loops, distance, seaFactor);
  }

  /** The jet goes down, with a flameout because its fuel is out. */
  triggerCrashAudio(flameout = false): void {
    if (this.board && this.loops) flight.crash(this.board, this.loops, flameout);
  }

  /** The jet hits the ground. */
  triggerExplosionAudio(): void {
    if (this.board && this.loops) flight.hush(this.board, this.loops);
    this.playOneShot("crash", 1);
  }

  // Helicopters.

  startHeli(): void {
    if (this.board && this.loops) flight.stillWind(this.board, this.loops);
    if (this.board) this.heli ??= newRotor(this.board);
  }

  setHeliVolume(level: number): void {
    if (this.board && this.heli) setRotorLevel(this.board, this.heli, level);
  }

  stopHeli(): void {
    if (this.board && this.heli) stopRotor(this.board, this.heli);
    this.heli = null;
  }

  /** The rescue helicopter Jolly One; 0 while it isn't heard. */
  setJollyHeli(level: number): void {
    if (!this.board) return;
    if (level > 0) {
      this.jollyHeli ??= newRotor(this.board);
      setRotorLevel(this.board, this.jollyHeli, level);
    } else if (this.jollyHeli) {
      stopRotor(this.board, this.jollyHeli);
      this.jollyHeli = null;
    }
  }

  // Guns and the seeker's tone.

  /** Set while the jet's gun sounds. */
  get cannonSource(): AudioBufferSourceNode | null {
    return this.cannon?.source ?? null;
  }

  startCannon(): void {
    if (this.board) this.cannon ??= play(this.board, "cannon", { level: CANNON, loops: true });
  }

  stopCannon(): void {
    if (this.board && this.cannon) fadeAndStop(this.board, this.cannon, 0.05, 0.1);
    this.cannon = null;
  }

  /** The heat-seeker sees something; called again, it only changes the level. */
  startSidewinder(level = 1): void {
    if (!this.board) return;
    this.seeker ??= play(this.board, "sidewinder", { level, loops: true });
    this.seeker?.gain.gain.setTargetAtTime(level, this.board.mixer.ctx.currentTime, 0.06);
  }

  stopSidewinder(): void {
    if (this.board && this.seeker) cutOff(this.board, this.seeker);
    this.seeker = null;
  }

  /** Each tick for every enemy gun; `distance` from the jet. */
  updateGroundUnitM60(id: string, isAimed: boolean, clip: string, distance = 0): void {
    if (this.board) soundGun(this.board, this.m60Units, id, isAimed, clip, distance);
  }

  stopAllM60s(): void {
    if (this.board) stopGuns(this.board, this.m60Units);
  }

  /** Guns, the seeker's tone and missiles' engines: no tick follows them once the sortie is over. */
  stopWeapons(): void {
    this.stopCannon();
    this.stopAllM60s();
    this.stopSidewinder();
    for (const loop of this.missileLoops) loop.stop();
    this.missileLoops.clear();
  }

  // Single sounds.

  playOneShot(name: string, volume: number, loud: Loudness = false, seconds = 0): void {
    if (this.shots) playOnce(this.shots, name, volume, loud, seconds);
  }

  /** It rolls for so long that nobody waits for its end. */
  playThunder(name: string, level: number): void {
    if (this.board) play(this.board, name, { level });
  }

  playBurst(name: string, volume: number, hold: number, fade: number, rate = 1): void {
    if (this.board) playBurst(this.board, name, volume, hold, fade, rate);
  }

  /** A missile's engine, until its caller or the sortie's end stops it. */
  startLoop(name: string, volume: number, rate = 1): SoundLoop | null {
    const loop = this.board && startLoop(this.board, name, volume, rate);
    if (loop) this.missileLoops.add(loop);
    return loop;
  }

  playManeuver(kind: ManoeuvreSound, seconds: number): void {
    if (this.board) playRush(this.board, kind, seconds);
  }

  playGear(): void {
    this.playOneShot("landing-gear", GEAR);
  }

  playLock(): void {
    this.playOneShot("lock", LOCK);
  }

  playPullUp(): void {
    if (this.board) playPullUp(this.board);
  }

  // The radio.

  /** True once the call has played to its end, false when it was dropped. */
  async radio(source: string, options: RadioOptions = {}): Promise<boolean> {
    return (await this.calls?.call(source, options)) ?? false;
  }

  /** Whoever leaves a sortie hears no more of it. */
  leaveRadio(): void {
    this.dropRadio(() => true);
    this.radioSet?.cut();
  }

  /** Drops the calls that wait and match. */
  dropRadio(matches: (source: string) => boolean): void {
    this.calls?.drop(matches);
  }

  /** A line without the radio's effect; null when it cannot be had. */
  async playDry(path: string): Promise<VoicePlayback | null> {
    // While the sound is held, the line waits.
    if (!this.isMuted) this.ctx?.resume().catch(() => {});
    return this.board && playDry(this.board, path);
  }

  private get isSounding(): boolean {
    return (this.calls?.isBusy ?? false) || (this.ctx?.currentTime ?? 0) < (this.shots?.end ?? 0);
  }

  /** Resolves once radio and effects have been silent for `hold` seconds, or after `most` seconds. */
  async quiet(most = 15, hold = 0.6): Promise<void> {
    let silent = 0;
    for (let waited = 0; waited < most * 1000 && silent < hold * 1000; waited += QUIET_CHECK) {
      await wait(QUIET_CHECK);
      silent = this.isSounding ? 0 : silent + QUIET_CHECK;
    }
  }
}

export const audio = new AudioManager();

/** True once the first launch has woken the sound engine. */
export let isAudioStarted = false;
export function setAudioStarted(value: boolean): void {
  isAudioStarted = value;
}
