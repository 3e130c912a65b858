/** The landing indicator: a caret between two bars on the ground ahead, where a landing would touch down. */

import { type BlurFilter, Container, Rectangle, Texture } from "pixi.js";
import { UNSQUASH, VIEW_SQUASH } from "../../core/constants.js";
import { type Point, radians } from "../../core/geometry.js";
import { drawnJet } from "../../core/jet/drawn-jet.js";
import { landAimDist } from "../../core/jet/landing-aim.js";
import { isGearUp, player } from "../../core/jet/player.js";
import { camera } from "../../core/screen/camera.js";
import { landingGlowLayer, reticleLayer } from "../../core/screen/layers.js";
import { StampBatch } from "../../effects/index.js";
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
const GLOW_BLUR = 20;
/** In a small window the lines stay this wide, or the wake's foam breaks them up, screen px. */
const LEAST_CORE = 1.5;
const LEAST_GLOW = 7;
/** Without a dark rim white is lost over snow and foam; screen px on either side of a line. */
const RIM = { width: 1, tint: 0x000000, opacity: 0xa0 } as const;
/** The lines keep within this distance of the mark's middle, screen px at zoom 1. */
const REACH = 110;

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

/** A line on the screen, from the mark's middle. */
interface Line extends Point {
  length: number;
  turn: number;
}

/** Every line is as wide in one direction as in any other, and reaches half its width past its ends. */
function layLine(stamps: StampBatch, line: Line, width: number, tint?: number, opacity?: number): void {
  const stamp = stamps.next(Texture.WHITE, line, tint, opacity);
  stamp.scaleX = (line.length + width) / Texture.WHITE.width;
  stamp.scaleY = width / Texture.WHITE.height;
  stamp.rotation = line.turn;
}

/** The mark's lines for a heading's sine and cosine. */
function linesAlong(sin: number, cos: number): Line[] {
  return LINES.map(([fromAlong, fromAcross, toAlong, toAcross]) => {
    const along = toAlong - fromAlong;
    const across = toAcross - fromAcross;
    const dx = sin * along + cos * across;
    const dy = (sin * across - cos * along) * VIEW_SQUASH;
    return {
      x: sin * fromAlong + cos * fromAcross + dx / 2,
      y: (sin * fromAcross - cos * fromAlong) * VIEW_SQUASH + dy / 2,
      length: Math.sqrt(dx * dx + dy * dy),
      turn: Math.atan2(dy, dx),
    };
  });
}

function drawLines({ glow, core }: Mark, lines: readonly Line[]): void {
  const glowWidth = Math.max(GLOW_WIDTH, LEAST_GLOW / camera.zoom);
  const coreWidth = Math.max(CORE_WIDTH, LEAST_CORE / camera.zoom);
  glow.begin();
  core.begin();
  for (const line of lines) {
    layLine(glow, line, glowWidth);
    layLine(core, line, coreWidth + (2 * RIM.width) / camera.zoom, RIM.tint, RIM.opacity);
  }
  for (const line of lines) layLine(core, line, coreWidth);
  glow.end();
  core.end();
}

interface Mark {
  layer: Container;
  glow: StampBatch;
  core: StampBatch;
}

function newMark(): Mark {
  const layer = reticleLayer.addChild(new Container({ label: "landingIndicator" }));
  // The lines lie in the screen's proportions, and not squashed with the ground.
  landingGlowLayer.scale.y = layer.scale.y = UNSQUASH;
  landingGlowLayer.filterArea = new Rectangle(-REACH, -REACH, 2 * REACH, 2 * REACH);
  return { layer, glow: new StampBatch(landingGlowLayer, "glow"), core: new StampBatch(layer, "core") };
}

/** The glow is as soft beside its lines at every size of the window. */
function scaleGlow(): void {
  const [blur] = landingGlowLayer.filters as BlurFilter[];
  const strength = GLOW_BLUR * camera.zoom;
  if (blur.strength !== strength) blur.strength = strength;
}

let mark: Mark | null = null;

export function drawLandingIndicator(): void {
  mark ??= newMark();
  const { layer } = mark;
  layer.visible = landingGlowLayer.visible = isShown();
  if (!layer.visible) return;
  const heading = radians(drawnJet.heading);
  const sin = Math.sin(heading);
  const cos = Math.cos(heading);
  scaleGlow();
  drawLines(mark, linesAlong(sin, cos));
  const ahead = landAimDist();
  const drawn = onTerrain({ x: drawnJet.shadowX + sin * ahead, y: drawnJet.shadowY - cos * ahead });
  landingGlowLayer.position.copyFrom(drawn);
  layer.position.copyFrom(drawn);
}
