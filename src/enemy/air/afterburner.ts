/** The flames of a fighter's two engines on the afterburner. */

import { between, chance } from "../../core/chance.js";
import { AIRCRAFT_SCALE, AIRCRAFT_UPM } from "../../core/constants.js";
import { fromFrame } from "../../core/geometry.js";
import { isNearView } from "../../core/screen/camera.js";
import type { EnemyFighter } from "../../core/world/world-target.js";
import { addParticle } from "../../effects/index.js";

/** The nozzles: metres behind its middle, and to either side. */
const AFT = 9 * AIRCRAFT_UPM;
const ASIDE = 0.7 * AIRCRAFT_UPM;
/** Flames a tick from each at full burner. */
const RATE = 10;
/** Below this the engine only glows inside. */
const LIT = 0.1;
/** Outside the view by more, none are made. World units. */
const MARGIN = 1500;
const FLAME = { r: 255, g: 175, b: 0, a: 0.8 };

export function emitFighterAfterburner(fighter: EnemyFighter): void {
  if (fighter.ab <= LIT || !isNearView(fighter, MARGIN)) return;
  const { x, y } = fromFrame({ ahead: 1, right: 0 }, fighter.heading);
  burn(fighter, x, y, -ASIDE);
  burn(fighter, x, y, ASIDE);
}

/** One engine, `aside` to the right of its middle; `fx`, `fy`: the way that the fighter points. */
function burn(fighter: EnemyFighter, fx: number, fy: number, aside: number): void {
  const { x, y, prevX, prevY, ab } = fighter;
  const nozzleX = x - fx * AFT - fy * aside;
  const nozzleY = y - fy * AFT + fx * aside;
  const stepX = x - prevX;
  const stepY = y - prevY;
  for (let left = Math.floor(RATE * ab); left > 0; left--) {
    const speed = between(0.5, 2) * ab * AIRCRAFT_SCALE;
    // Spread along the way that the nozzle flew in this tick, so that the flame is one piece.
    const back = chance();
    const flameX = nozzleX - (stepX + fx * speed) * back;
    const flameY = nozzleY - (stepY + fy * speed) * back;
    addParticle("flame", {
      x: flameX,
      y: flameY,
      size: between(1, 3) * AIRCRAFT_SCALE,
      lifespan: between(4, 12),
      prevX: flameX - stepX,
      prevY: flameY - stepY,
      vx: -fx * speed,
      vy: -fy * speed,
      color: FLAME,
      shrinkRate: 0.2 * AIRCRAFT_SCALE,
    });
  }
}
