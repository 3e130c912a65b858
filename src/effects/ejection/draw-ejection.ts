/** Draws the pilot on his way down, what falls with him, and the helicopter that fetches him. */

import { Container, Graphics, Sprite, type Texture } from "pixi.js";
import { chance } from "../../core/chance.js";
import { AIRCRAFT_SCALE, HIGH_Z, LIFT_PER_HEIGHT, UNSQUASH } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { asShare, lerp } from "../../core/numbers.js";
import { cutFrame } from "../../core/pictures/sheet-frames.js";
import { betweenTicks, headingBetweenTicks } from "../../core/run-flags.js";
import { shadowLayer, tankerLayer } from "../../core/screen/layers.js";
import { terrainLiftAt } from "../../world/index.js";
import { clearLanded, drawLanded, PILOT_SCALE } from "./draw-landed.js";
import { BURN_TICKS, type Ejection, ejection } from "./ejection.js";
import {
  cutHelicopter,
  type Helicopter,
  hideHelicopter,
  hookOf,
  newHelicopter,
  showHelicopter,
} from "./helicopter.js";
import { type RescueFlight, rescueFlight } from "./rescue-flight.js";

/** World units to a pixel of the parachute's pictures. */
const CHUTE_SCALE = 0.24;
const CHUTE_SIZE = { w: 248, h: 418 } as const;
/** The pilot's feet in each picture, px. */
const CHUTE_FEET = [97, 103.5, 109.5, 115.5, 121.5] as const;
const FEET_Y = 410;
/** The pictures in the order in which he sways, and the ticks of each. */
const SWAY = [0, 1, 2, 3, 4, 3, 2, 1] as const;
const SWAY_TICKS = 7;
/** After the landing the parachute falls over within so many ticks. */
const COLLAPSE = 45;
const SHADOW_R = 26;
const SHADOW_ALPHA = 0.16;
/** Map units from a thing at flying height to its shadow. */
const SHADOW_WAY = { x: 50, y: 10 } as const;
/** Where the hook takes hold of him, above his feet: on land, and sitting in the raft. */
const GRIP = { land: 6, water: 2 } as const;
/** The end of the cable that still hangs out when he is aboard. */
const STUB = 6;

let parachutes: readonly Texture[] = [];
let pilotTexture: Texture | null = null;

export function initEjectionSprites(
  pictures: readonly Texture[],
  helicopter: Texture | null,
  data: unknown,
): void {
  parachutes = pictures;
  pilotTexture = pictures.length > 0 ? cutFrame(pictures[2], 97, 346, 26, 66) : null;
  if (helicopter && data) cutHelicopter(helicopter, data);
}

export const hasParachutes = (): boolean => parachutes.length > 0;

/** Made with the first ejection and kept. */
interface Pictures {
  shadow: Graphics;
  /** The pilot on the cable. */
  hanging: Sprite;
  canopy: Graphics;
  seat: Graphics;
  inSeat: Graphics;
  glow: Graphics;
  chute: Sprite;
  cable: Graphics;
  helicopter: Helicopter;
  air: Container;
}
let pictures: Pictures | null = null;

/** The open parachute's shadow with its scalloped rim. */
function chuteShadow(): Graphics {
  const rim = Array.from({ length: 24 }, (_, i) => {
    const angle = (2 * Math.PI * i) / 24;
    const r = SHADOW_R * (1 - 0.07 * Math.abs(Math.sin(6 * angle)));
    return [Math.cos(angle) * r, Math.sin(angle) * r * 0.8];
  });
  return new Graphics({ label: "chuteShadow" }).poly(rim.flat()).fill({ color: 0, alpha: SHADOW_ALPHA });
}

/** What turns inside stays upright in the squashed world. */
const upright = (...shapes: Graphics[]): Container =>
  new Container({ children: shapes, scale: { x: 1, y: UNSQUASH } });

function makePictures(): Pictures {
  const shadow = shadowLayer.addChild(chuteShadow());
  const canopy = new Graphics().poly([-6, -3, 6, -3, 4, 3, -4, 3]).fill({ color: 0x8a7a40, alpha: 0.9 });
  const seat = new Graphics().rect(-3, -4, 6, 8).fill(0x2a2a2a);
  const inSeat = new Graphics().rect(-3, -5, 6, 10).fill(0x1e1e1e);
  const glow = new Graphics({ y: 7 }).circle(0, 0, 4).fill({ color: 0xffc060, alpha: 0.9 });
  const chute = new Sprite({ label: "parachute" });
  const cable = new Graphics({ label: "hoistCable" })
    .rect(-0.8, 0, 1.6, 1)
    .fill({ color: 0x111111, alpha: 0.9 });
  const hanging = new Sprite({ texture: pilotTexture!, label: "hoistedPilot", anchor: { x: 0.5, y: 0.15 } });
  hanging.scale.set(PILOT_SCALE, PILOT_SCALE * UNSQUASH);
  const air = new Container({ label: "ejection" });
  air.addChild(upright(canopy), upright(seat), upright(inSeat, glow), chute, cable, hanging);
  tankerLayer.addChild(air);
  const helicopter = newHelicopter("rescueHelicopter");
  return { shadow, hanging, canopy, seat, inSeat, glow, chute, cable, helicopter, air };
}

/** Shows what falls at its place in the picture. */
function place(shape: Graphics, x: number, y: number, turn = 0): void {
  shape.parent!.position.set(x, y);
  shape.rotation = turn;
  shape.visible = true;
}

function drawFalling({ canopy, seat }: Pictures, pilot: Readonly<Ejection>): void {
  canopy.visible = false;
  seat.visible = false;
  const glass = pilot.canopy;
  if (glass.z > pilot.ground) place(canopy, glass.x, glass.y - glass.z * LIFT_PER_HEIGHT, glass.rot);
  const empty = pilot.seat;
  if (empty) place(seat, empty.x, empty.y - empty.z * LIFT_PER_HEIGHT, empty.rot);
}

/** The parachute springs open a little too far and settles. */
function chuteWidth(open: number): number {
  const left = open - 1;
  return 0.12 + 0.88 * (1 + 2.2 * left ** 3 + 1.2 * left ** 2);
}

function drawChute(
  { chute }: Pictures,
  { t, open, phase, landT }: Readonly<Ejection>,
  at: Readonly<Point>,
): void {
  const fallen = phase === "landed" ? asShare(landT / COLLAPSE) : 0;
  const frame = SWAY[Math.floor(t / SWAY_TICKS) % SWAY.length];
  const height = (1.15 - 0.15 * Math.min(1, 1.4 * open)) * (1 - 0.75 * fallen);
  chute.texture = parachutes[frame];
  chute.anchor.set(CHUTE_FEET[frame] / CHUTE_SIZE.w, FEET_Y / CHUTE_SIZE.h);
  chute.position.copyFrom(at);
  chute.scale.set(CHUTE_SCALE * chuteWidth(open), CHUTE_SCALE * height * UNSQUASH);
  chute.rotation = 1.35 * fallen;
  chute.alpha = Math.min(1, 6 * open) * (1 - fallen);
  chute.visible = phase !== "seat" && chute.alpha > 0.01;
}

function drawShadow({ shadow }: Pictures, { t, x, y, z, ground, open, phase }: Readonly<Ejection>): void {
  shadow.visible = phase === "chute";
  const high = Math.max(0, z - ground) / HIGH_Z;
  const size = Math.max(0.2, open);
  shadow.position.set(x + SHADOW_WAY.x * high, y - ground * LIFT_PER_HEIGHT + SHADOW_WAY.y * high);
  shadow.scale.set(size * (1 + 0.25 * (1 - open)), size);
  shadow.rotation = 0.12 * Math.sin(0.09 * t);
}

function drawInSeat({ inSeat, glow }: Pictures, { phase, t }: Readonly<Ejection>, at: Readonly<Point>): void {
  inSeat.visible = phase === "seat";
  glow.visible = inSeat.visible && t < BURN_TICKS;
  if (!inSeat.visible) return;
  place(inSeat, at.x, at.y);
  glow.scale.set(1 + 0.5 * chance());
}

/** `hook`: where the hoist hangs from the helicopter. */
function drawHoist(
  { cable, hanging }: Pictures,
  flight: Readonly<RescueFlight>,
  hook: Readonly<Point>,
  pilot: Readonly<Ejection>,
  at: Readonly<Point>,
): void {
  const { pilotUp } = flight;
  cable.visible = flight.cable > 0;
  hanging.visible = pilotUp > 0 && pilotUp < 1;
  if (!cable.visible) return;
  const gripY = at.y - (pilot.water ? GRIP.water : GRIP.land);
  const endX = lerp(hook.x, at.x, pilotUp > 0 ? 1 - pilotUp : flight.cable);
  const endY = pilotUp > 0 ? lerp(gripY, hook.y + STUB, pilotUp) : lerp(hook.y, gripY, flight.cable);
  const length = Math.hypot(endX - hook.x, endY - hook.y);
  cable.position.copyFrom(hook);
  cable.scale.y = length;
  cable.rotation = Math.atan2(hook.x - endX, endY - hook.y);
  hanging.position.set(endX, endY);
}

function drawRescueFlight(shown: Pictures, pilot: Readonly<Ejection>, at: Readonly<Point>): void {
  if (!rescueFlight) {
    hideHelicopter(shown.helicopter);
    shown.cable.visible = false;
    shown.hanging.visible = false;
    return;
  }
  const { drawn, drawnBefore, x, y, z } = rescueFlight;
  const pose = {
    x: betweenTicks(drawnBefore.x, drawn.x),
    y: betweenTicks(drawnBefore.y, drawn.y),
    heading: headingBetweenTicks(drawnBefore.heading, drawn.heading),
  };
  const high = z / HIGH_Z;
  const shadowAt = { x: x + SHADOW_WAY.x * high, y: y - terrainLiftAt(x, y) + SHADOW_WAY.y * high };
  showHelicopter(shown.helicopter, pose, AIRCRAFT_SCALE, shadowAt);
  drawHoist(shown, rescueFlight, hookOf(pose), pilot, at);
}

/** Each frame. */
export function drawEjection(): void {
  if (!ejection) return;
  pictures ??= makePictures();
  const shown = pictures;
  const { drawn, drawnBefore } = ejection;
  const drawnPilot = { x: betweenTicks(drawnBefore.x, drawn.x), y: betweenTicks(drawnBefore.y, drawn.y) };
  shown.air.visible = true;
  drawFalling(shown, ejection);
  drawInSeat(shown, ejection, drawnPilot);
  drawChute(shown, ejection, drawnPilot);
  drawShadow(shown, ejection);
  if (ejection.phase === "landed") {
    const isWaiting = !rescueFlight || rescueFlight.pilotUp === 0;
    drawLanded(ejection, drawnPilot, isWaiting ? pilotTexture : null);
  }
  drawRescueFlight(shown, ejection, drawnPilot);
}

/** Nothing of the last ejection is left in the picture. */
export function clearEjectionPictures(): void {
  clearLanded();
  if (!pictures) return;
  pictures.air.visible = false;
  pictures.shadow.visible = false;
  hideHelicopter(pictures.helicopter);
}
