/** Every shot near the view, between its last two ticks: tracer streaks, missiles, and bombs with their shadows. */

import { type Graphics, Texture } from "pixi.js";
import { audio } from "../../audio/index.js";
import { explosiveNamed, flightOf } from "../../core/arsenal/arsenal.js";
import { VIEW_SQUASH } from "../../core/constants.js";
import { DEGREE, type Point } from "../../core/geometry.js";
import { particleTextures } from "../../core/pictures/sprite-registry.js";
import { betweenTicks } from "../../core/run-flags.js";
import { camera, view } from "../../core/screen/camera.js";
import {
  airLayer,
  bombGraphics,
  bombLayer,
  bombSpriteLayer,
  missileSpriteLayer,
  projectileGraphics,
} from "../../core/screen/layers.js";
import type { Bomb, Missile, Round } from "../../core/sortie/projectile.js";
import { projectiles } from "../../core/world/world-lists.js";
import { beginOrdnance, drawOrdnance, endOrdnance, StampBatch } from "../../effects/index.js";
import { isCluster } from "../trigger/bomb-shots.js";
import { bombInAir } from "./bombs.js";
import { startJassmSound } from "./jassm-sound.js";

const CULL_MARGIN = 100;
/** Ticks of travel that a tracer's streak shows. */
const OUR_STREAK = 2.4;
const ENEMY_STREAK = 3;
/**
 * A warm glow round a near-white core: deep enough in colour, and on every screen wide enough, to be seen on snow. Widths
 * in world units, and at least so many pixels; opacities of 255.
 */
const STREAK = [
  { color: 0xff7a10, width: 7, pixels: 5, opacity: 64 },
  { color: 0xff9a20, width: 3.5, pixels: 3, opacity: 170 },
  { color: 0xfff8d8, width: 0, pixels: 1, opacity: 255 },
] as const;
/** Between the tracers the other rounds are a thread of light. */
const THREAD = [{ color: 0xffd890, width: 2.2, pixels: 1, opacity: 90 }] as const;
/** A soft dot. Width in world units, opacity of 255. */
const BOMBLET = { color: 0xffaa00, width: 8, opacity: 255 } as const;
/** A bomb without a picture, world units. */
const PLAIN_BOMB = { length: 12, width: 4 } as const;

function isInView(at: Readonly<Point>): boolean {
  const left = at.x - camera.x;
  const top = (at.y - camera.y) * VIEW_SQUASH;
  return (
    left > -CULL_MARGIN && top > -CULL_MARGIN && left < view.w + CULL_MARGIN && top < view.h + CULL_MARGIN
  );
}

let batches: { tracers: StampBatch; bomblets: StampBatch } | null = null;

function beginBatches(): { tracers: StampBatch; bomblets: StampBatch } {
  batches ??= {
    tracers: new StampBatch(airLayer, "tracers", { index: airLayer.getChildIndex(projectileGraphics) }),
    bomblets: new StampBatch(bombLayer, "bomblets"),
  };
  batches.tracers.begin();
  batches.bomblets.begin();
  return batches;
}

function drawTracer(streaks: StampBatch, round: Round, { x, y }: Readonly<Point>): void {
  const { vx, vy, ox, oy, type, isTracer } = round;
  const speed = Math.sqrt(vx * vx + vy * vy) || 1;
  const ux = vx / speed;
  const uy = vy / speed;
  // A fresh round never streaks back from behind its gun.
  const flown = (x - ox) * ux + (y - oy) * uy;
  const length = Math.min(flown, speed * (type === "enemy-bullet" ? ENEMY_STREAK : OUR_STREAK));
  if (length <= 1) return;
  const turn = Math.atan2(vy, vx);
  const middle = { x: x - (ux * length) / 2, y: y - (uy * length) / 2 };
  for (const { color, width, pixels, opacity } of isTracer ? STREAK : THREAD) {
    const streak = streaks.next(Texture.WHITE, middle, color, opacity);
    streak.scaleX = length / Texture.WHITE.width;
    streak.scaleY = Math.max(width, pixels / camera.zoom) / Texture.WHITE.height;
    streak.rotation = turn;
  }
}

const WHITE = 0xffffff;
const BLACK = 0x000000;

/** A missile is heard when it is first seen. */
function playLaunch(missile: Missile): void {
  missile.hasPlayedAudio = true;
  const flight = missile.isEnemy ? null : flightOf(missile.name);
  if (flight?.hasJetEngine) {
    startJassmSound(missile);
    return;
  }
  audio.playOneShot("missile", 1.5);
  if (flight?.boosterLoudness) audio.playBurst("afterburner", flight.boosterLoudness, 1, 1);
}

function drawMissile(missile: Missile, { x, y }: Readonly<Point>): void {
  if (!missile.hasPlayedAudio) playLaunch(missile);
  const { name, isEnemy, vx, vy } = missile;
  const angle = Math.atan2(vy, vx);
  const scale = (!isEnemy && flightOf(name).size) || 1;
  const pose = { x, y, mapDegrees: angle / DEGREE, pitch: 0, scale, tint: WHITE, alpha: 1 };
  if (drawOrdnance(missileSpriteLayer, explosiveNamed(name).sprite, pose)) return;
  fillTurned(projectileGraphics, x, y, angle, 15, 4, 0xffffff, 1);
  projectileGraphics.circle(x, y, 10).fill({ color: 0xffffff, alpha: 0.2 });
}

function fillTurned(
  graphics: Graphics,
  x: number,
  y: number,
  angle: number,
  length: number,
  width: number,
  color: number,
  alpha: number,
): void {
  const ux = (Math.cos(angle) * length) / 2;
  const uy = (Math.sin(angle) * length) / 2;
  const nx = (-Math.sin(angle) * width) / 2;
  const ny = (Math.cos(angle) * width) / 2;
  graphics
    .poly([
      x + ux + nx,
      y + uy + ny,
      x + ux - nx,
      y + uy - ny,
      x - ux - nx,
      y - uy - ny,
      x - ux + nx,
      y - uy + ny,
    ])
    .fill({ color, alpha });
}

/** From the aircraft's height down onto the ground at its impact point, getting smaller on the way. */
function drawBomb(bomb: Bomb, bomblets: StampBatch): void {
  const fallen = 1 - bomb.lifespan / bomb.maxLifespan;
  const { x, y, shadowY } = bombInAir(bomb);
  const isCanister = isCluster(bomb.name);
  if (isCanister && bomb.spots && fallen >= 0.5) {
    drawBomblets(bomblets, bomb, y, 2 * (fallen - 0.5));
    return;
  }
  const { sprite } = explosiveNamed(bomb.name);
  const scale = 1 - 0.5 * fallen;
  const shade = 0.2 * (1 - fallen);
  const mapDegrees = bomb.heading - 90;
  const turned = { mapDegrees, pitch: isCanister ? Math.min(1, 2 * fallen) : fallen, scale };
  const shadow = { ...turned, x: bomb.x, y: shadowY, tint: BLACK, alpha: shade };
  const hasPicture = drawOrdnance(bombSpriteLayer, sprite, shadow);
  if (hasPicture && drawOrdnance(bombSpriteLayer, sprite, { ...turned, x, y, tint: WHITE, alpha: 1 })) return;
  const { length, width } = PLAIN_BOMB;
  const angle = mapDegrees * DEGREE;
  fillTurned(bombGraphics, bomb.x, shadowY, angle, length * scale, width * scale, 0x000000, shade);
  fillTurned(bombGraphics, x, y, angle, length * scale, width * scale, 0x333333, 1);
}

/** They spread fast at first and settle onto their spots; `t` is the way from the canister. */
function drawBomblets(bomblets: StampBatch, { x, spots = [] }: Bomb, y: number, t: number): void {
  const spread = 1 - (1 - t) ** 2;
  const dot = particleTextures.puff ?? Texture.WHITE;
  for (const spot of spots) {
    const at = { x: x + spot.x * spread, y: y + spot.y * spread };
    const bomblet = bomblets.next(dot, at, BOMBLET.color, BOMBLET.opacity);
    bomblet.scaleX = BOMBLET.width / dot.width;
    bomblet.scaleY = bomblet.scaleX;
  }
}

const ORDNANCE_LAYERS = [missileSpriteLayer, bombSpriteLayer];

function drawFlying(shot: Round | Missile, tracers: StampBatch): void {
  const drawn = { x: betweenTicks(shot.prevX, shot.x), y: betweenTicks(shot.prevY, shot.y) };
  if (!isInView(drawn)) return;
  if (shot.type === "missile") drawMissile(shot, drawn);
  else drawTracer(tracers, shot, drawn);
}

export function drawProjectiles(): void {
  if (projectileGraphics.context.instructions.length > 0) projectileGraphics.clear();
  if (bombGraphics.context.instructions.length > 0) bombGraphics.clear();
  const { tracers, bomblets } = beginBatches();
  beginOrdnance(ORDNANCE_LAYERS);
  for (let i = projectiles.length - 1; i >= 0; i--) {
    const shot = projectiles[i];
    if (shot.type !== "bomb") drawFlying(shot, tracers);
    else if (isInView(shot)) drawBomb(shot, bomblets);
  }
  tracers.end();
  bomblets.end();
  endOrdnance(ORDNANCE_LAYERS);
}
