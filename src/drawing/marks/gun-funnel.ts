/**
 * The cannon's sight: two lines ahead of the jet that close in towards it, their near ends swinging out of a turn.
 * It is drawn once for each bank and only turned and moved with the jet.
 */

import { Graphics } from "pixi.js";
import { CANNON } from "../../core/arsenal/guns-and-bombs.js";
import { radians } from "../../core/geometry.js";
import { drawnJet } from "../../core/jet/drawn-jet.js";
import { player } from "../../core/jet/player.js";
import { clamp } from "../../core/numbers.js";
import { camera } from "../../core/screen/camera.js";
import { reticleLayer } from "../../core/screen/layers.js";
import type { GlowLook } from "../../weapons/fire-control/green-lines.js";
import { canAim, selectedWeapon, strokeGlowing } from "../../weapons/index.js";

/** The far end of each line: units ahead of the jet and out to the side, far to near. */
const TOP = [
  [956, 54.75],
  [942, 50.25],
  [928, 47],
  [915, 44.5],
  [901, 42.5],
  [887, 41.5],
  [873, 40],
  [859, 38.75],
  [845, 37.5],
  [831, 36.5],
  [818, 35.5],
  [802, 34],
] as const;
/** The near end, and how far and how late a turn swings it. */
const LOW_AHEAD = 492;
const LOW_OUT = 21;
const BEND = 56;
const BEND_POWER = 1.7;
const LOW_POINTS = 10;
const LOOK: GlowLook = { widths: [10, 5, 2.5], alphas: [0.2, 0.4, 1] };
/** Smaller changes of the bend are not worth a new drawing. */
const BEND_STEP = 0.01;

let funnel: Graphics | null = null;
let drawnBend = Number.NaN;
let drawnZoom = 0;

/** One side's line, flat x, y: x ahead of the jet, y to its right. */
function sideLine(side: 1 | -1, bend: number): number[] {
  const points: number[] = [];
  for (const [ahead, out] of TOP) points.push(ahead, out * side);
  const [fromAhead, fromOut] = TOP[TOP.length - 1];
  for (let i = 1; i <= LOW_POINTS; i++) {
    const t = i / LOW_POINTS;
    points.push(
      fromAhead + (LOW_AHEAD - fromAhead) * t,
      side * (fromOut + (LOW_OUT - fromOut) * t) + bend * BEND * t ** BEND_POWER,
    );
  }
  return points;
}

export function drawGunFunnel(): void {
  const isShown = selectedWeapon() === CANNON && canAim();
  if (funnel) funnel.visible = isShown;
  if (!isShown) return;
  funnel ??= reticleLayer.addChild(new Graphics({ label: "gunFunnel" }));
  const bend = Math.round(clamp(player.bankAngle / 90, -1, 1) / BEND_STEP) * BEND_STEP;
  if (bend !== drawnBend || camera.zoom !== drawnZoom) {
    drawnBend = bend;
    drawnZoom = camera.zoom;
    funnel.clear();
    for (const side of [-1, 1] as const) {
      const points = sideLine(side, bend);
      strokeGlowing(funnel, (graphics) => graphics.poly(points, false), LOOK);
    }
  }
  funnel.position.set(drawnJet.x, drawnJet.y);
  funnel.rotation = radians(drawnJet.heading - 90);
}
