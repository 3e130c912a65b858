/** Draws the road bridges near the view from pre-angled spans and piers. */

import { Sprite, type Texture } from "pixi.js";
import { HEADING_FRAMES, UNITS_PER_METRE, UNSQUASH } from "../core/constants.js";
import type { Point } from "../core/geometry.js";
import { asShare } from "../core/numbers.js";
import {
  type AtlasFrame,
  frameAfter,
  type PagedRow,
  pagedAtlasFrame,
  turnsTo,
} from "../core/pictures/heading-atlas.js";
import { isNearView } from "../core/screen/camera.js";
import { bridgeLayer } from "../core/screen/layers.js";
import { warTime } from "../core/time/clock.js";
import type { BridgeTarget } from "../core/world/world-target.js";
import { explode } from "../effects/index.js";
import { SEASON, WINTER } from "../landscape/ground/climate.js";
import type { BridgeLayout } from "../world/bridges/bridge-layout.js";
import { bridges } from "../world/bridges/bridge-targets.js";
import { FALL_MS, type FallingSpan } from "../world/bridges/collapse.js";
import { bridgeLayout, collapseOf, pierVariant } from "../world/index.js";

/**
 * A span on its piers, a span on its way down, a whole pier and the stump left of one.
 */
type PieceName = "span" | "fall" | "pier" | "stub";
/** Per variant the headings' frames; a pier's variants are its heights in metres. */
interface BridgePiece {
  variants: number[];
  frames: AtlasFrame[][];
}
interface BridgeData {
  pieces: Record<PieceName, { variants: number[]; frames: PagedRow[][] }>;
}

let pieces: Record<PieceName, BridgePiece> | null = null;
/** The span's headings under winter's snow; empty while they are missing. */
let snowedSpan: AtlasFrame[] = [];

/**
 * Until this has run, drawBridges draws nothing. The data is cast, not checked, so it must hold
 * all four pieces, with one list of heading rows per variant.
 */
export function initBridgeSprites(pages: readonly Texture[], data: unknown): void {
  const cut = (name: PieceName): BridgePiece => {
    const { variants, frames } = (data as BridgeData).pieces[name];
    return { variants, frames: frames.map((rows) => rows.map((row) => pagedAtlasFrame(pages, row))) };
  };
  pieces = { span: cut("span"), fall: cut("fall"), pier: cut("pier"), stub: cut("stub") };
}

/**
 * Replaces the standing span alone; falling spans, piers and stumps keep their ordinary pictures
 * in winter.
 */
export function initSnowedBridges(pages: readonly Texture[], data: unknown): void {
  snowedSpan = (data as { span: PagedRow[] }).span.map((row) => pagedAtlasFrame(pages, row));
}

/** The sheet has 9 px to the metre. */
const SHEET_SCALE = UNITS_PER_METRE / 9;
/** Bridges this far outside the view are still drawn, world units. */
const MARGIN = 600;
/**
 * A white tint leaves a picture's own colours unchanged.
 */
const WHITE = 0xffffff;
const STUMP_TINT = 0xb8b8b4;
const SUNK_TINT = 0x9a9ea2;

/**
 * Sprites are handed out in drawing order and kept for later frames. The first `used` of them
 * belong to the current frame, so a sprite may show a pier now and a span in the next.
 */
const pool: Sprite[] = [];
let used = 0;

/** How a piece lies: its map angle, its lift (world-layer units) and its size. */
interface PiecePose {
  mapDegrees: number;
  lift: number;
  scale: number;
}

function headings(name: PieceName, variant: number): AtlasFrame[] | undefined {
  if (name === "span" && SEASON === WINTER && snowedSpan.length > 0) return snowedSpan;
  return pieces?.[name].frames[variant];
}

function drawPiece(
  name: PieceName,
  variant: number,
  part: Readonly<Point>,
  { mapDegrees, lift, scale }: Readonly<PiecePose>,
  tint = WHITE,
): void {
  // A missing picture returns before a sprite is taken, so it leaves no gap in the pool.
  const frame = headings(name, variant)?.[frameAfter(turnsTo(mapDegrees), HEADING_FRAMES)];
  if (!frame) return;
  let sprite = pool[used];
  if (!sprite) {
    sprite = new Sprite({ eventMode: "none" });
    bridgeLayer.addChild(sprite);
    pool.push(sprite);
  }
  used++;
  sprite.texture = frame.tex;
  // The anchor belongs to the picture, so both change together on a reused sprite.
  sprite.anchor.copyFrom(frame.anchor);
  sprite.position.set(part.x, part.y - lift);
  sprite.scale.set(scale, scale * UNSQUASH);
  // Set every time, or a reused sprite would keep the tint of a stump or a sunken span.
  sprite.tint = tint;
  // A span lies over its pier, the southern pieces over the northern ones.
  sprite.zIndex = part.y - (name === "pier" || name === "stub" ? 1 : 0);
  sprite.visible = true;
}

function drawFallingSpan(
  { deck, water, scale }: BridgeLayout,
  span: Readonly<Point>,
  standing: Readonly<PiecePose>,
  fall: FallingSpan,
): void {
  const rest = water - 2;
  const progress = asShare((warTime() - fall.t0) / FALL_MS);
  if (progress === 0) {
    drawPiece("span", 0, span, standing);
    return;
  }
  // The drop grows with the square of the time: halfway through, the span has sunk a quarter of
  // the way from deck to rest. A fall to the other side uses the same pictures turned by 180
  // degrees.
  const pose = {
    ...standing,
    lift: deck + (rest - deck) * progress * progress,
    mapDegrees: standing.mapDegrees + (fall.toward === 1 ? 0 : 180),
  };
  // The flag stays on the fall, so the splash comes once and later frames only draw the sunken
  // span. Before that the time picks one of three pictures: a progress of 0.5 gives floor(1.5),
  // variant 1.
  if (progress === 1 || fall.landed) {
    if (!fall.landed) explode(span.x, span.y, "water", { size: 0.9 * scale, crater: false, burn: 0 });
    fall.landed = true;
    drawPiece("fall", 0, span, pose, SUNK_TINT);
  } else drawPiece("fall", Math.min(2, Math.floor(3 * progress)), span, pose);
}

function drawBridge(bridge: BridgeTarget): void {
  const layout = bridgeLayout(bridge);
  const collapse = collapseOf(bridge);
  const pose = { mapDegrees: layout.mapDegrees, lift: layout.deck, scale: SHEET_SCALE * layout.scale };
  // The assertion holds because drawBridges checks `pieces` before it calls this.
  const variant = pierVariant(layout, pieces!.pier.variants);
  for (const pier of layout.piers) {
    // Pier i stands between spans i - 1 and i, so when span 3 falls, piers 3 and 4 become stumps.
    const isStump = collapse?.has(pier.i - 1) || collapse?.has(pier.i);
    if (isStump) drawPiece("stub", 0, pier, { ...pose, lift: layout.water }, STUMP_TINT);
    else drawPiece("pier", variant, pier, pose);
  }
  for (const span of layout.spans) {
    const fall = collapse?.get(span.i);
    if (fall) drawFallingSpan(layout, span, pose, fall);
    else drawPiece("span", 0, span, pose);
  }
}

function isShown({ x, y, ax, ay, bx, by }: BridgeTarget): boolean {
  // Half the sum of both extents is never less than half the bridge's length: ends 300 and 400
  // apart give 350, where 250 would reach them.
  return isNearView({ x, y }, (Math.abs(bx - ax) + Math.abs(by - ay)) / 2 + MARGIN);
}

/** Each drawn frame. */
export function drawBridges(): void {
  const before = used;
  used = 0;
  if (pieces) for (const bridge of bridges) if (isShown(bridge)) drawBridge(bridge);
  // Hides what the last frame used beyond this one: after 12 pieces and now 9, sprites 9 to 11 go.
  for (let i = used; i < before; i++) pool[i].visible = false;
}
