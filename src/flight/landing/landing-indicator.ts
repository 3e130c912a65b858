/** The landing indicator: a caret between two bars on the ground ahead, where a landing would touch down. */

import { Graphics } from "pixi.js";
import { UNSQUASH, VIEW_SQUASH } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { drawnJet } from "../../core/jet/drawn-jet.js";
import { landAimDist } from "../../core/jet/landing-aim.js";
import { isGearUp, player } from "../../core/jet/player.js";
import { landingGlowGraphics, reticleLayer } from "../../core/screen/layers.js";
import { onTerrain } from "../../world/index.js";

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
/** The lines are drawn anew once the jet has turned so far, degrees: else they are only placed. */
const HEADING_STEP = 0.5;

function isShown(): boolean {
  return (
    !isGearUp() &&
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

let core: Graphics | null = null;
let drawnHeading = Number.NaN;

/** The lines round the mark's middle. */
function drawLines(core: Graphics, heading: number): void {
  const sin = Math.sin((heading * Math.PI) / 180);
  const cos = Math.cos((heading * Math.PI) / 180);
  core.clear();
  landingGlowGraphics.clear();
  for (const [fromAlong, fromAcross, toAlong, toAcross] of LINES) {
    const ax = sin * fromAlong + cos * fromAcross;
    const ay = (sin * fromAcross - cos * fromAlong) * VIEW_SQUASH;
    const bx = sin * toAlong + cos * toAcross;
    const by = (sin * toAcross - cos * toAlong) * VIEW_SQUASH;
    landingGlowGraphics.poly(lineQuad(ax, ay, bx, by, GLOW_WIDTH)).fill(0xffffff);
    core.poly(lineQuad(ax, ay, bx, by, CORE_WIDTH)).fill(0xffffff);
  }
}

const touchdown: Point = { x: 0, y: 0 };

export function drawLandingIndicator(): void {
  core ??= reticleLayer.addChild(new Graphics({ label: "landingIndicator" }));
  core.visible = isShown();
  landingGlowGraphics.visible = core.visible;
  if (!core.visible) return;
  const { heading, shadowX, shadowY } = drawnJet;
  if (!(Math.abs(heading - drawnHeading) < HEADING_STEP)) {
    drawnHeading = heading;
    drawLines(core, heading);
  }
  const ahead = landAimDist();
  touchdown.x = shadowX + Math.sin((heading * Math.PI) / 180) * ahead;
  touchdown.y = shadowY - Math.cos((heading * Math.PI) / 180) * ahead;
  const drawn = onTerrain(touchdown);
  core.position.copyFrom(drawn);
  landingGlowGraphics.position.copyFrom(drawn);
}
