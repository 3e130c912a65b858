/**
 * The 3D ship in the 2D picture. Drawing her and copying the picture is dear, so it happens about seven times a
 * second, always for a moment just ahead; every frame fades between the last two pictures, which are less than a
 * pixel apart.
 */

import { CanvasSource, type Container, Texture } from "pixi.js";
import { asShare } from "../../core/numbers.js";
import { camera } from "../../core/screen/camera.js";
import { app } from "../../core/screen/renderer.js";
import { carrier } from "../../core/ship/carrier.js";
import { now as clockNow } from "../../core/time/clock.js";
import { nextFrame } from "../../core/time/waits.js";
import { sunlight } from "../../effects/index.js";
import { type CrossfadeMesh, makeCrossfadeMesh } from "./crossfade-mesh.js";
import { type RockPose, rockPoseAt, shownRock } from "./rocking.js";
import { loadShipScene, type ShipScene } from "./ship-scene.js";

/** Time between two pictures, ms; more on a machine that draws them slowly. */
let keyMs = 150;
/** A picture that takes longer is drawn by the processor, for want of a graphics card. */
const SLOW_MS = 30;
/** There the ship may take this share of the time, at half her size. */
const SLOW_SHARE = 0.2;
const SLOW_PIXEL_SCALE = 0.5;
/** A small screen would show only some of the picture's pixels, and the deck's lines in pieces. */
const PIXELS_PER_SCREEN_PIXEL = 2;

/** One picture of the ship: when she lies so, and which texture shows it. */
interface ViewKey {
  t: number;
  rock: RockPose;
  texture: 0 | 1;
}

let scene: ShipScene | null = null;
/** The picture's size against the full one: the most that the machine draws in time, and now. */
let maxPixelScale = 1;
let pixelScale = 1;
let fade: CrossfadeMesh | null = null;
let textures: readonly [Texture, Texture] | null = null;
let last: ViewKey | null = null;
let next: ViewKey | null = null;

/** Gives the ship's texture, or null where she cannot be drawn in 3D. */
export async function setupCarrier3D(modelAddress: string): Promise<Texture | null> {
  try {
    const loaded = await loadShipScene(modelAddress);
    await spareSlowMachine(loaded);
    textures = [canvasTexture(loaded.canvas), canvasTexture(loaded.canvas)];
    fade = makeCrossfadeMesh(...textures);
    scene = loaded;
    renderCarrier3D(clockNow(), true);
    return textures[0];
  } catch (error) {
    console.error("Carrier 3D setup failed; falling back to the static carrier sprite.", error);
    scene = null;
    return null;
  }
}

/** Times a picture; the first one also prepares the graphics card and does not count. */
async function spareSlowMachine(ship: ShipScene): Promise<void> {
  let start = 0;
  for (let i = 0; i < 2; i++) {
    await nextFrame();
    start = clockNow();
    ship.draw(carrier.heading, shownRock, sunlight());
    ship.finish();
  }
  const cost = clockNow() - start;
  await nextFrame();
  if (cost < SLOW_MS) return;
  maxPixelScale = SLOW_PIXEL_SCALE;
  keyMs = Math.max(keyMs, (cost * SLOW_PIXEL_SCALE) / SLOW_SHARE);
}

/** Each texture keeps what was on the canvas when it was last copied. */
function canvasTexture(canvas: HTMLCanvasElement): Texture {
  const source = new CanvasSource({ resource: canvas, autoGarbageCollect: false });
  app.renderer.texture.initSource(source);
  return new Texture({ source });
}

export function isCarrier3DReady(): boolean {
  return scene !== null;
}

export function getCarrierMesh(): Container | null {
  return fade?.mesh ?? null;
}

function fitToScreen(): void {
  const scale = Math.min(maxPixelScale, PIXELS_PER_SCREEN_PIXEL * camera.zoom);
  if (scale === pixelScale) return;
  pixelScale = scale;
  scene?.setPixelScale(scale);
}

function drawKey(key: ViewKey): void {
  fitToScreen();
  scene?.draw(carrier.heading, key.rock, sunlight());
  copyTo(key.texture);
}

function copyTo(texture: 0 | 1): void {
  textures?.[texture].source.update();
}

/** Shows the ship as she lies now; `force`: drawn anew, whatever was there. */
export function renderCarrier3D(now: number, force = false): void {
  if (!scene || !fade) return;
  if (force || !last || !next || now > next.t + 2 * keyMs || now < last.t) {
    const rock = rockPoseAt(now);
    last = { t: now, rock, texture: 0 };
    next = { t: now, rock, texture: 1 };
    drawKey(last);
    copyTo(next.texture);
  } else if (now >= next.t) {
    const t = Math.max(next.t + keyMs, now + keyMs / 2);
    const key: ViewKey = { t, rock: rockPoseAt(t), texture: last.texture };
    drawKey(key);
    last = next;
    next = key;
  }
  const f = next.t > last.t ? asShare((now - last.t) / (next.t - last.t)) : 1;
  fade.setMix(next.texture === 1 ? f : 1 - f);
  shownRock.roll = last.rock.roll + (next.rock.roll - last.rock.roll) * f;
  shownRock.pitch = last.rock.pitch + (next.rock.pitch - last.rock.pitch) * f;
  shownRock.heave = last.rock.heave + (next.rock.heave - last.rock.heave) * f;
}
