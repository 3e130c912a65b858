/** Enemy guns: each a chain of its clips without a gap, as loud as it is near. */

import { cutOff, fadeAndStop, type PlayedSound, play, type SoundBoard } from "./sound-board.js";

/** Full to the first distance, faint at the second, silent from the third, world units. */
const GUN_FULL = 1900;
const GUN_FAINT = 4000;
const GUN_FAINT_V = 0.2;
const GUN_SILENT = 5000;
const INAUDIBLE = 0.003;
/** Clips are scheduled this far ahead and overlap a little, seconds. */
const AHEAD = 0.15;
const OVERLAP = 0.02;
const PLAIN_CLIP = "enemy-cannon-inter-1";

export interface EnemyGun {
  gain: GainNode;
  clips: Set<PlayedSound>;
  /** When the next clip is due, on the audio clock. */
  next: number;
}

/** An even fall in decibels, then a short fade to nothing. */
export function gunVolume(distance: number): number {
  if (distance <= GUN_FULL) return 1;
  if (distance >= GUN_SILENT) return 0;
  const fall = GUN_FAINT_V ** ((distance - GUN_FULL) / (GUN_FAINT - GUN_FULL));
  return fall * Math.min(1, (GUN_SILENT - distance) / (GUN_SILENT - GUN_FAINT));
}

function newGun({ mixer }: SoundBoard): EnemyGun {
  const gain = mixer.ctx.createGain();
  gain.gain.value = 0;
  gain.connect(mixer.effects);
  return { gain, clips: new Set(), next: mixer.ctx.currentTime };
}

/** Each tick for every gun; `distance` from the jet. */
export function soundGun(
  board: SoundBoard,
  guns: Map<string, EnemyGun>,
  id: string,
  isFiring: boolean,
  clip: string,
  distance: number,
): void {
  const { ctx } = board.mixer;
  const volume = isFiring ? gunVolume(distance) : 0;
  if (volume <= INAUDIBLE) {
    silenceGun(board, guns, id);
    return;
  }
  const name = board.sounds.has(clip) ? clip : PLAIN_CLIP;
  const buffer = board.sounds.get(name);
  if (!buffer) return;
  let gun = guns.get(id);
  let from = 0;
  if (!gun) {
    gun = newGun(board);
    guns.set(id, gun);
    // Somewhere in its clip: guns that open fire together would else roar as one.
    from = Math.random() * (buffer.duration - OVERLAP);
  }
  gun.gain.gain.setTargetAtTime(volume, ctx.currentTime, 0.03);
  while (gun.next < ctx.currentTime + AHEAD) {
    const at = Math.max(gun.next, ctx.currentTime);
    const played = play(board, name, { at, from, into: gun.gain });
    if (!played) return;
    const { clips } = gun;
    clips.add(played);
    played.source.onended = () => clips.delete(played);
    gun.next = at + buffer.duration - from - OVERLAP;
    from = 0;
  }
}

function silenceGun(board: SoundBoard, guns: Map<string, EnemyGun>, id: string): void {
  const gun = guns.get(id);
  if (!gun) return;
  guns.delete(id);
  gun.gain.gain.setTargetAtTime(0, board.mixer.ctx.currentTime, 0.1);
  for (const clip of gun.clips) fadeAndStop(board, clip, 0.1, 0.5);
}

/** At once, as for a pause. */
export function stopGuns(board: SoundBoard, guns: Map<string, EnemyGun>): void {
  for (const { clips } of guns.values()) for (const clip of clips) cutOff(board, clip);
  guns.clear();
}
