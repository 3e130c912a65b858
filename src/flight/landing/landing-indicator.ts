/** The landing indicator: a caret between two bars on the ground ahead, where a landing would touch down. */

import { UNSQUASH, VIEW_SQUASH } from "../../core/constants.js";
import { drawnJet } from "../../core/drawn-jet.js";
import { cannonAimGraphics, landingGlowGraphics } from "../../core/layers.js";
import { player } from "../../core/player.js";
import { terrainLiftAt } from "../../world/index.js";
import { landAimDist } from "./landing-aim.js";

/** The mark's lines from end to end, world units along and across the heading. */
const LINES = [
  [-16, -26, 14, 0],
  [14, 0, -16, 26],
  [0, -48, 0, -96],
  [0, 48, 0, 96],
] as const;
/** Screen px at zoom 1. */
const GLOW_WIDTH = 14;
const CORE_WIDTH = 2.5;
const GEAR_IS_OUT = 0.15;

function isShown(): boolean {
  return (
    player.gear > GEAR_IS_OUT &&
    player.alpha > 0 &&
    !player.isCrashing &&
    !player.isLanding &&
    !player.isTakingOff &&
    !player.isClimbing
  );
}

/** A line as a quad that is equally wide on the screen in every direction. Ends in screen proportions. */
function lineQuad(ax: number, ay: number, bx: number, by: number, width: number): number[] {
  const length = Math.hypot(bx - ax, by - ay);
  const alongX = (((bx - ax) / length) * width) / 2;
  const alongY = (((by - ay) / length) * width) / 2;
  return [
    ax - alongX + alongY,
    (ay - alongY - alongX) * UNSQUASH,
    bx + alongX + alongY,
    (by + alongY - alongX) * UNSQUASH,
    bx + alongX - alongY,
    (by + alongY + alongX) * UNSQUASH,
    ax - alongX - alongY,
    (ay - alongY + alongX) * UNSQUASH,
  ];
}

export function drawLandingIndicator(): void {
  if (!isShown()) return;
  const heading = (drawnJet.heading * Math.PI) / 180;
  const sin = Math.sin(heading);
  const cos = Math.cos(heading);
  const x = drawnJet.shadowX + sin * landAimDist();
  const groundY = drawnJet.shadowY - cos * landAimDist();
  const y = groundY - terrainLiftAt(x, groundY);
  landingGlowGraphics.visible = true;
  for (const [fromAlong, fromAcross, toAlong, toAcross] of LINES) {
    const ax = x + sin * fromAlong + cos * fromAcross;
    const ay = (y - cos * fromAlong + sin * fromAcross) * VIEW_SQUASH;
    const bx = x + sin * toAlong + cos * toAcross;
    const by = (y - cos * toAlong + sin * toAcross) * VIEW_SQUASH;
    landingGlowGraphics.poly(lineQuad(ax, ay, bx, by, GLOW_WIDTH)).fill(0xffffff);
    cannonAimGraphics.poly(lineQuad(ax, ay, bx, by, CORE_WIDTH)).fill(0xffffff);
  }
}
