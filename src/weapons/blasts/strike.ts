/** A strike missile takes its whole compound down. */

import { audio } from "../../audio/index.js";
import { chance } from "../../core/chance.js";
import type { Compound } from "../../core/world/world-target.js";
import { explode } from "../../effects/index.js";
import { blastBuildings } from "./blast-damage.js";
import { killTarget } from "./kill.js";

const BUILDING_RADIUS = 700;
const BUILDING_DAMAGE = 3000;
const SECONDARIES = 6;

export function strikeCompound(compound: Compound, volume = 1): void {
  // An igloo killed here lights fuses on its standing neighbours, but this loop kills those as
  // well, and updateIglooChains drops a fuse whose igloo is dead.
  for (const part of compound.parts) if (part.alive) killTarget(part);
  const { x, y } = compound;
  // Town buildings feel half of this radius, 350 units.
  blastBuildings(x, y, BUILDING_RADIUS, BUILDING_DAMAGE);
  if (volume > 0.02) {
    audio.playOneShot("crash", 1.6 * volume);
    audio.playOneShot("thump-bomb", volume, true);
  }
  explode(x, y, "large", { size: 2.4, burn: 1 });
  for (let i = 0; i < SECONDARIES; i++) {
    const angle = chance() * 2 * Math.PI;
    const reach = 120 + 260 * chance();
    // The ring is flattened to three quarters along y. Delays overlap little: the first blast
    // waits 10 to 21 ticks, the sixth 80 to 91.
    explode(x + Math.cos(angle) * reach, y + Math.sin(angle) * reach * 0.75, i < 2 ? "large" : "medium", {
      size: 0.6 + 0.6 * chance(),
      delay: 10 + 14 * i + Math.floor(12 * chance()),
      burn: 0.6,
    });
  }
}
