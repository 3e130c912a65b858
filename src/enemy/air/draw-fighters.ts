/** Draws the enemy's jets among the aircraft, whole or coming down, with their shadows on the ground. */

import { Container, type Texture } from "pixi.js";
import { AIRCRAFT_SCALE, JET_GROUND_SCALE, SHADOW_OFFSET } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { asShare, lerp } from "../../core/numbers.js";
import { fighterPicture } from "../../core/pictures/fighter-sprites.js";
import { betweenTicks, headingBetweenTicks } from "../../core/run-flags.js";
import { isNearView } from "../../core/screen/camera.js";
import { jetLayer, shadowLayer } from "../../core/screen/layers.js";
import { kindOf } from "../../core/world/target-kinds.js";
import { worldTargets } from "../../core/world/world-lists.js";
import type { EnemyFighter } from "../../core/world/world-target.js";
import { canyonScale } from "../../flight/index.js";
import { terrainLiftAt } from "../../world/index.js";
import { SpritePool } from "../drawing/sprite-pool.js";
import { standing } from "../drawing/unit-sprites.js";
import { type FighterPiece, piecePicture } from "./break-up.js";
import type { Falling } from "./falling.js";
import { BANKED } from "./fighter-pose.js";
import { groundHeight } from "./ground-run.js";
import { wreckOf } from "./shot-down.js";

/** Outside the view by more, neither a jet nor its shadow shows, world units. */
const MARGIN = 1200;
/** Its size on the ground against that in flight. */
const GROUND_K = JET_GROUND_SCALE / AIRCRAFT_SCALE;
const CHARRED = 0x77706a;
const BLACK = 0x000000;

/** A shadow in flight: its size against the jet's and its darkness; high ground close below makes both grow. */
const FLYING_SHADOW = { size: 0.5, alpha: 0.2, growth: 0.6, darkening: 0.12 } as const;
/** On the runway it lies full size just beside the jet, world units. */
const STANDING_SHADOW = { alpha: 0.35, x: 4, y: 3 } as const;

let jets: SpritePool | null = null;
const shadows = new SpritePool(shadowLayer);

/** The enemy's lie below the player's own. */
function jetSprites(): SpritePool {
  if (!jets) {
    const layer = new Container({ label: "enemyJets" });
    jetLayer.addChildAt(layer, 0);
    jets = new SpritePool(layer);
  }
  return jets;
}

function showJet(texture: Texture, at: Readonly<Point>, scale: number, tint?: number): void {
  jetSprites().show(texture, at, standing(scale), tint);
}

function showShadow(texture: Texture, at: Readonly<Point>, scale: number, alpha: number): void {
  shadows.show(texture, at, standing(scale), BLACK, alpha);
}

function drawWhole(fighter: EnemyFighter): void {
  const { x, y, heading, bank, cy, prevX, prevY, prevHeading } = fighter;
  const texture = fighterPicture({
    isInterceptor: fighter.fast === true,
    bank: bank > BANKED ? "45" : bank < -BANKED ? "-45" : "0",
    pitch: cy?.pitch ?? 0,
    heading: headingBetweenTicks(prevHeading, heading),
  });
  if (!texture) return;
  const height = groundHeight(fighter);
  const low = 1 - height;
  const drawnX = betweenTicks(prevX, x);
  const drawnY = betweenTicks(prevY, y);
  const groundX = drawnX + SHADOW_OFFSET.x * height;
  const groundY = drawnY + SHADOW_OFFSET.y * height;
  const lift = terrainLiftAt(groundX, groundY);
  const near = asShare(lift / SHADOW_OFFSET.y);
  const scale = AIRCRAFT_SCALE * lerp(GROUND_K, 1, height) * canyonScale(cy);
  const flying = FLYING_SHADOW;
  showShadow(
    texture,
    { x: groundX + STANDING_SHADOW.x * low, y: groundY - lift + STANDING_SHADOW.y * low },
    lerp(scale, flying.size * AIRCRAFT_SCALE * (1 + flying.growth * near), height),
    lerp(STANDING_SHADOW.alpha, flying.alpha + flying.darkening * near, height),
  );
  showJet(texture, { x: drawnX, y: drawnY - lift * low }, scale);
}

/** What comes down meets its shadow, which grows and darkens meanwhile. */
function drawFalling(thing: Falling, texture: Texture, tint?: number): void {
  const { x, y, px, py, gx, gy, lift, h } = thing;
  const scale = FLYING_SHADOW.size * AIRCRAFT_SCALE * (1 + FLYING_SHADOW.growth * (1 - h));
  showShadow(texture, { x: gx, y: gy - lift }, scale, 0.15 + 0.15 * (1 - h));
  showJet(texture, { x: betweenTicks(px, x), y: betweenTicks(py, y) }, AIRCRAFT_SCALE, tint);
}

function drawPiece(piece: FighterPiece): void {
  const texture = piece.done ? null : piecePicture(piece);
  if (texture) drawFalling(piece, texture);
}

function drawWreck(fighter: EnemyFighter): void {
  const wreck = wreckOf(fighter);
  if (!wreck) return;
  if ("pieces" in wreck) {
    for (const piece of wreck.pieces) drawPiece(piece);
    return;
  }
  const { whole } = wreck;
  const texture = fighterPicture({
    isInterceptor: fighter.fast === true,
    bank: whole.spin > 0 ? "45" : "-45",
    pitch: 0,
    heading: headingBetweenTicks(whole.phd, whole.hd),
  });
  if (texture) drawFalling(whole, texture, CHARRED);
}

/** Once a frame. */
export function drawFighters(): void {
  jetSprites().begin();
  shadows.begin();
  for (let i = 0; i < worldTargets.length; i++) {
    const target = worldTargets[i];
    if (kindOf(target).body !== "fighter") continue;
    if (!target.alive) drawWreck(target as EnemyFighter);
    else if (isNearView(target, MARGIN)) drawWhole(target as EnemyFighter);
  }
  jetSprites().end();
  shadows.end();
}
