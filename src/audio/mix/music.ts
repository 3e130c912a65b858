/**
 * The music: one shuffled queue of tracks for all screens. A track plays to its end; after a pause that suits the screen
 * the next one begins.
 */

import { readSetting, storeSetting } from "../../core/settings.js";
import type { MusicScreen, MusicTrack } from "../sound-records.js";
import { holdLevel, type Mixer, rampLevel } from "./mixer.js";

const TRACKS = Array.from({ length: 8 }, (_, n) => `audio/chill${n}.mp3`);
/** Pause between two tracks, ms. */
const GAPS: Readonly<Record<MusicScreen, number>> = { menu: 4000, laptop: 3000, cruise: 1500 };
const MUTE_KEY = "q71.laptopMusicMuted";
/** Of the platform's output, seconds, where it doesn't say. */
const PLAIN_LATENCY = 0.05;

interface Deck {
  path: string;
  player: HTMLAudioElement;
  gain: GainNode;
  stopTimer?: ReturnType<typeof setTimeout>;
}

interface MusicRequest {
  screen: MusicScreen | null;
  fadeOut: number;
  fadeIn: number;
}

/** A fresh order of so many tracks. The one that plays comes last in it, or it would start again. */
export function freshOrder(count: number, playing: number | null): number[] {
  const order = Array.from({ length: count }, (_, i) => i);
  for (let last = count - 1; last > 0; last--) {
    const other = Math.floor(Math.random() * (last + 1));
    [order[last], order[other]] = [order[other], order[last]];
  }
  return playing === null ? order : [...order.filter((track) => track !== playing), playing];
}

export class MusicPlayer {
  private decks: Deck[] = [];
  private order: number[] = [];
  private position = -1;
  /** The screen whose music is wanted, and the track that sounds. */
  private screen: MusicScreen | null = null;
  private playing: Deck | null = null;
  private gapTimer?: ReturnType<typeof setTimeout>;
  /** Keeps the laptop's mute on its track while that fades out. */
  private holdsMute = false;
  private readonly mute: GainNode;
  /** Asked for before the tracks are known. */
  private waiting: MusicRequest | null = null;
  private isHeld = false;
  private isReady = false;

  constructor(private readonly mixer: Mixer) {
    this.mute = mixer.ctx.createGain();
    this.mute.connect(mixer.music);
    void this.findTracks();
  }

  private async findTracks(): Promise<void> {
    const exist = await Promise.all(
      TRACKS.map((path) =>
        fetch(path, { method: "HEAD" }).then(
          ({ ok }) => ok,
          () => false,
        ),
      ),
    );
    this.decks = TRACKS.filter((_, n) => exist[n]).map((path) => this.newDeck(path));
    this.isReady = true;
    this.shuffle();
    const { waiting } = this;
    this.waiting = null;
    if (waiting) this.set(waiting.screen, waiting.fadeOut, waiting.fadeIn);
  }

  private newDeck(path: string): Deck {
    const player = new Audio(path);
    player.preload = "auto";
    const gain = this.mixer.ctx.createGain();
    gain.gain.value = 0;
    this.mixer.ctx.createMediaElementSource(player).connect(gain).connect(this.mute);
    const deck = { path, player, gain };
    player.addEventListener("ended", () => this.trackEnded(deck));
    player.addEventListener("error", () => this.trackEnded(deck));
    return deck;
  }

  shuffle(): void {
    this.order = freshOrder(this.decks.length, this.playing && this.decks.indexOf(this.playing));
    this.position = -1;
  }

  private trackEnded(deck: Deck): void {
    if (this.playing !== deck || !this.screen) return;
    clearTimeout(this.gapTimer);
    this.gapTimer = setTimeout(() => {
      if (this.playing === deck && this.screen && !this.isHeld) this.startNext(0);
    }, GAPS[this.screen]);
  }

  /** The track stops where it is, for a pause. */
  hold(): void {
    this.isHeld = true;
    this.playing?.player.pause();
  }

  letGo(): void {
    this.isHeld = false;
    const deck = this.playing;
    if (deck?.player.ended) this.trackEnded(deck);
    else deck?.player.play().catch(() => {});
  }

  private startNext(fadeIn: number): void {
    this.position = (this.position + 1) % this.order.length;
    const deck = this.decks[this.order[this.position]];
    this.playing = deck;
    clearTimeout(deck.stopTimer);
    const { ctx } = this.mixer;
    deck.gain.gain.cancelScheduledValues(ctx.currentTime);
    deck.gain.gain.setValueAtTime(fadeIn > 0 ? 0 : 1, ctx.currentTime);
    if (fadeIn > 0) deck.gain.gain.linearRampToValueAtTime(1, ctx.currentTime + fadeIn);
    deck.player.currentTime = 0;
    deck.player.play().catch(() => {
      // A track that cannot play counts as ended, or the music would stop for good.
      if (deck.player.error) this.trackEnded(deck);
      else this.playOnGesture(deck);
    });
  }

  /** The platform may refuse sound until the player has pressed something. */
  private playOnGesture(deck: Deck): void {
    const again = (): void => {
      if (this.playing === deck && deck.player.paused) deck.player.play().catch(() => {});
    };
    addEventListener("pointerdown", again, { once: true });
    addEventListener("keydown", again, { once: true });
  }

  private fadeOut(deck: Deck, seconds: number): void {
    rampLevel(this.mixer.ctx, deck.gain.gain, 0, seconds);
    clearTimeout(deck.stopTimer);
    deck.stopTimer = setTimeout(
      () => {
        if (this.playing !== deck) deck.player.pause();
      },
      seconds * 1000 + 100,
    );
  }

  /** The music of a screen, or none; the screen already current goes on with its track. */
  set(screen: MusicScreen | null, fadeOut = 1, fadeIn = 0): void {
    if (!this.isReady) {
      this.waiting = { screen, fadeOut, fadeIn };
      return;
    }
    if (this.decks.length === 0 || screen === this.screen) return;
    if (this.playing) this.fadeOut(this.playing, fadeOut);
    this.playing = null;
    clearTimeout(this.gapTimer);
    this.holdsMute = screen === null && (this.screen === "laptop" || this.holdsMute);
    this.screen = screen;
    this.applyMute();
    if (!screen) return;
    if (this.mixer.ctx.state === "suspended") this.mixer.ctx.resume().catch(() => {});
    this.startNext(fadeIn);
  }

  /** The laptop's speaker mutes the laptop's music alone. */
  get isMuted(): boolean {
    return readSetting(MUTE_KEY) === "1";
  }

  setMuted(on: boolean): void {
    storeSetting(MUTE_KEY, on ? "1" : "0");
    this.applyMute();
  }

  private applyMute(): void {
    const { currentTime } = this.mixer.ctx;
    const isSilent = (this.screen === "laptop" || this.holdsMute) && this.isMuted;
    holdLevel(this.mute.gain, currentTime);
    this.mute.gain.setTargetAtTime(isSilent ? 0 : 1, currentTime, 0.08);
  }

  get track(): MusicTrack | null {
    return this.screen && this.playing ? { path: this.playing.path, player: this.playing.player } : null;
  }

  /** A track's file and the seconds into it that the listener hears now. */
  heardPosition(track: MusicTrack | null = this.track): [path: string, seconds: number] | null {
    if (!track || this.isMuted || track.player.paused || track.player.ended) return null;
    const { outputLatency, baseLatency } = this.mixer.ctx;
    return [track.path, track.player.currentTime - (outputLatency || baseLatency || PLAIN_LATENCY)];
  }
}
