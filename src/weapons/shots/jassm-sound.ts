/** The engine of the cruise missile, heard while it is near. */

import { audio } from "../../audio/index.js";
import type { SoundLoop } from "../../audio/sound-records.js";
import { PIXELS_PER_KM } from "../../core/constants.js";
import { player } from "../../core/jet/player.js";
import type { Missile } from "../../core/sortie/projectile.js";
import { projectiles } from "../../core/world/world-lists.js";

/** Playback rate and level of the jet's own engine sound, and how far it carries, world units. */
const JASSM_SOUND = { rate: 1.7, vol: 0.8, range: 3.5 * PIXELS_PER_KM } as const;
const SILENT = 0.003;

const jassmLoops: { missile: Missile; loop: SoundLoop }[] = [];

function jassmVol({ x, y }: Missile): number {
  const away = Math.hypot(x - player.x, y - player.y) / JASSM_SOUND.range;
  return JASSM_SOUND.vol * Math.max(0, 1 - away) ** 1.3;
}

export function startJassmSound(missile: Missile): void {
  const loop = audio.startLoop("engine", jassmVol(missile), JASSM_SOUND.rate);
  if (loop) jassmLoops.push({ missile, loop });
}

export function updateJassmSounds(): void {
  for (let i = jassmLoops.length - 1; i >= 0; i--) {
    const { missile, loop } = jassmLoops[i];
    const volume = jassmVol(missile);
    if (volume > SILENT && projectiles.includes(missile)) loop.set(volume);
    else {
      loop.stop();
      jassmLoops.splice(i, 1);
    }
  }
}

/** The sortie is over. */
export function stopJassmSounds(): void {
  for (const { loop } of jassmLoops) loop.stop();
  jassmLoops.length = 0;
}
