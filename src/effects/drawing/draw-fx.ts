/** Draws every effect of the flown world once a frame. */

import { LIFT_PER_HEIGHT, VIEW_SQUASH } from "../../core/constants.js";
import { betweenTicks } from "../../core/run-flags.js";
import { camera, isNearView, view } from "../../core/screen/camera.js";
import { now } from "../../core/time/clock.js";
import { type BlastFlash, type BlastFlipbook, booms, decals, glows, rings } from "../blasts/blast-parts.js";
import { type Fire, fires } from "../blasts/burn-sites.js";
import { type DebrisChunk, debris } from "../blasts/debris.js";
import { type Spark, sparks } from "../blasts/sparks.js";
import { drawFlames } from "../ordnance/flames.js";
import { NO_PUFF, nextPuff, oldestPuff, puffs } from "../smoke/puffs.js";
import { DepthOrder } from "./depth-order.js";
import { drawPuff } from "./draw-puffs.js";
import { drawShrapnel } from "./draw-shrapnel.js";
import { effectSets } from "./effect-sets.js";
import {
  fxAddLayer,
  fxAirLayer,
  fxGroundLayer,
  fxLayer,
  fxLayers,
  keepMarksOnTop,
  painted,
} from "./fx-layers.js";
import { drawHeatHaze } from "./heat-haze.js";

/** Effects this far outside the view may still reach into it, world units. */
const MARGIN = 500;
/** A fire weaker than this shows no flames. */
const LEAST_FIRE = 0.02;
/** Ticks in which a fire's flames grow. */
const FLAMES_GROW = 60;
/** A crater's picture is this many crater radii wide. */
const CRATER_WIDTH = 3.2;

/** What an entry of the depth order is: its list's number times `LIST`, and its place in that list. */
const LIST = 0x10000;
const BOOM = 0;
const FIRE = LIST;
const PUFF = 2 * LIST;
const CHUNK = 3 * LIST;

const order = new DepthOrder();

function drawCraters(): void {
  const craters = effectSets.get("craters");
  if (!craters) return;
  for (let i = 0; i < decals.count; i++) {
    const { x, y, r, f, flip } = decals.all[i];
    if (!isNearView({ x, y }, MARGIN)) continue;
    const scale = (r * CRATER_WIDTH) / craters.fw;
    const scaleX = flip ? -scale : scale;
    fxGroundLayer.cover(craters.frames[f], {
      x,
      y,
      scaleX,
      scaleY: scale * VIEW_SQUASH,
      alpha: 0.92,
      turn: 0,
    });
  }
}

/** A flash on the ground spreads while it fades; in the air it only fades. */
function drawFlash({ x, y, r, t, life, a, ground }: BlastFlash): void {
  if (!isNearView({ x, y }, MARGIN)) return;
  const rest = 1 - t / life;
  const scale = ((2 * r) / painted.glow.width) * (ground ? 1 + 0.3 * (1 - rest) : 1);
  const scaleY = ground ? scale * VIEW_SQUASH : scale;
  (ground ? fxLayer : fxAirLayer).shine(painted.glow, {
    x,
    y,
    scaleX: scale,
    scaleY,
    alpha: a * rest,
    turn: 0,
    heat: 1,
  });
}

/** Smoke covers those on the ground; an air burst's lies over its fireball. */
function drawFlashes(onGround: boolean): void {
  for (let i = 0; i < glows.count; i++) if (glows.all[i].ground === onGround) drawFlash(glows.all[i]);
}

/** Smoke is judged where it is drawn: a tall column still shows when its foot has left the view. */
function listPuffs(): void {
  const { x, y, z, lift, t, air } = puffs;
  const height = view.h / VIEW_SQUASH;
  const left = camera.x - view.w / 2;
  const right = camera.x + 1.5 * view.w;
  const top = camera.y - height / 2;
  const bottom = camera.y + 1.5 * height;
  for (let i = oldestPuff(); i !== NO_PUFF; i = nextPuff(i)) {
    if (t[i] < 0 || x[i] < left || x[i] > right) continue;
    const drawnY = y[i] - lift[i] - z[i] * LIFT_PER_HEIGHT;
    if (drawnY <= top || drawnY >= bottom) continue;
    // The map point of what flies lies far south of where it is seen among bursts and missiles.
    order.add(PUFF + i, air[i] ? drawnY : y[i] - 0.25 * z[i]);
  }
}

/** Gathers what stands in view; of things at the same depth the later listed covers the earlier. */
function listStanding(): void {
  order.begin(camera.y - view.h / VIEW_SQUASH / 2);
  for (let i = 0; i < booms.count; i++) {
    const { x, depth } = booms.all[i];
    if (isNearView({ x, y: depth }, MARGIN)) order.add(BOOM + i, depth);
  }
  for (let i = 0; i < fires.count; i++) {
    const { x, y, hasLift, fire } = fires.all[i];
    if (fire > LEAST_FIRE && hasLift && isNearView({ x, y }, MARGIN)) order.add(FIRE + i, y + 1);
  }
  listPuffs();
  for (let i = 0; i < debris.count; i++) {
    const { x, y } = debris.all[i];
    if (isNearView({ x, y }, MARGIN)) order.add(CHUNK + i, y);
  }
  order.sort();
}

/** The film of a fireball. It fades over its end: on the ground while the smoke takes over, in the air slowly. */
function drawBoom({ set, x, y, t, size, air, isMirrored, turn }: BlastFlipbook): void {
  const film = effectSets.get(set);
  if (!film) return;
  const { length } = film.frames;
  const frame = Math.min(length - 1, Math.floor((t * film.fps) / 60));
  const scale = film.scale * size;
  (air ? fxAirLayer : fxLayer).cover(film.frames[frame], {
    x,
    y,
    scaleX: isMirrored ? -scale : scale,
    scaleY: scale,
    alpha: (length - frame) / ((air ? 0.6 : 0.25) * length),
    turn,
  });
}

/** The flames rise out of the blast that lit them. */
function drawFire({ x, y, lift, size, fire, t, flames }: Fire): void {
  const film = effectSets.get("fire_loop");
  if (!film) return;
  const grown = Math.min(1, t / FLAMES_GROW);
  const strength = film.scale * (size / 18) * (0.35 + 0.65 * Math.min(1, fire / 0.5)) * grown;
  const played = (now() / 1000) * film.fps;
  for (const { dx, dy, ahead, scale } of flames) {
    fxLayer.cover(film.frames[Math.floor(played + ahead) % film.frames.length], {
      x: x + dx,
      y: y + dy - lift,
      scaleX: strength * scale,
      scaleY: strength * scale,
      alpha: 1,
      turn: 0,
    });
  }
}

function drawChunk(chunk: DebrisChunk): void {
  const picture = painted.chunks[chunk.tex];
  const z = betweenTicks(chunk.pz, chunk.z);
  const scale = chunk.s / picture.width;
  (chunk.air ? fxAirLayer : fxLayer).cover(picture, {
    x: betweenTicks(chunk.px, chunk.x),
    y: betweenTicks(chunk.py, chunk.y) - chunk.lift - z * LIFT_PER_HEIGHT,
    scaleX: scale,
    scaleY: scale,
    alpha: (chunk.life - chunk.t) / 60,
    turn: chunk.rot,
  });
}

function drawStanding(): void {
  const smoke = effectSets.get("smoke_puffs");
  for (let n = 0; n < order.count; n++) {
    const thing = order.sorted[n];
    if (thing < FIRE) drawBoom(booms.all[thing]);
    else if (thing < PUFF) drawFire(fires.all[thing - FIRE]);
    else if (thing >= CHUNK) drawChunk(debris.all[thing - CHUNK]);
    else if (smoke) drawPuff(smoke, thing - PUFF);
  }
}

/** The flickering light of a fire on the ground round it. */
function drawFireGlow({ x, y, lift, hasLift, size, fire, water }: Fire): void {
  if (fire < LEAST_FIRE || water || !hasLift || !isNearView({ x, y }, MARGIN)) return;
  const flicker = 0.8 + 0.2 * Math.sin(now() / 70 + x) * Math.sin(now() / 113 + y);
  const scale = (5 * size * flicker) / painted.glow.width;
  fxAddLayer.shine(painted.glow, {
    x,
    y: y - lift,
    scaleX: scale,
    scaleY: 0.7 * scale * VIEW_SQUASH,
    alpha: 0.35 * Math.min(1, fire / 0.4) * flicker,
    turn: 0,
    heat: 1,
  });
}

function drawRings(): void {
  for (let i = 0; i < rings.count; i++) {
    const { x, y, r0, r1, t, life, a } = rings.all[i];
    if (!isNearView({ x, y }, r1)) continue;
    const u = t / life;
    const radius = r0 + (r1 - r0) * (1 - (1 - u) ** 2);
    const scale = (2 * radius) / painted.ring.width;
    const alpha = a * (1 - u) ** 1.5;
    fxAddLayer.shine(painted.ring, { x, y, scaleX: scale, scaleY: scale * VIEW_SQUASH, alpha, turn: 0 });
  }
}

/** A streak along its way over the screen. */
function drawSpark({ x, y, px, py, vx, vy, s, t, life, air }: Spark): void {
  if (!isNearView({ x, y }, MARGIN)) return;
  const vyDrawn = vy * VIEW_SQUASH;
  const speed = Math.sqrt(vx * vx + vyDrawn * vyDrawn);
  (air ? fxAirLayer : fxAddLayer).shine(painted.glow, {
    x: betweenTicks(px, x),
    y: betweenTicks(py, y),
    scaleX: (s + 1.6 * speed) / painted.glow.width,
    scaleY: s / painted.glow.width,
    alpha: 1 - t / life,
    turn: Math.atan2(vyDrawn, vx),
    heat: 1,
  });
}

/** What glows lies over all smoke. */
function drawLights(): void {
  for (let i = 0; i < fires.count; i++) drawFireGlow(fires.all[i]);
  drawFlashes(false);
  drawRings();
  for (let i = 0; i < sparks.count; i++) drawSpark(sparks.all[i]);
  drawFlames();
}

/** Without the atlas nothing is drawn here, and the game goes on with its particles. */
export function drawFx(): void {
  if (effectSets.size === 0) return;
  keepMarksOnTop();
  for (const layer of fxLayers) layer.begin(camera);
  // From the ground up.
  drawCraters();
  drawFlashes(true);
  listStanding();
  drawStanding();
  drawShrapnel();
  drawLights();
  for (const layer of fxLayers) layer.end();
  drawHeatHaze();
}
