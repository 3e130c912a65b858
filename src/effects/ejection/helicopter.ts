/** The rescue helicopter's picture at every heading, with its shadow and its rotor. */

import { Graphics, GraphicsContext, Sprite, type Texture } from "pixi.js";
import { AIRCRAFT_SCALE, AIRCRAFT_UPM, UNSQUASH } from "../../core/constants.js";
import { type Point, type Pose, radians } from "../../core/geometry.js";
import { type AtlasRow, atlasFrame, frameForCompass } from "../../core/pictures/heading-atlas.js";
import { shadowLayer, tankerLayer } from "../../core/screen/layers.js";
import { now } from "../../core/time/clock.js";

/** The main rotor's radius at its flying size, world units. */
const HELI_ROTOR_R = 8.2 * AIRCRAFT_UPM;
/** The rotor turns by so many radians a millisecond. */
const SPIN = 0.021;
const BLADES = 4;
const SHADOW_ALPHA = 0.28;
const SHADOW_SIZE = 0.9;

/** One heading; `hub` and `hook` are relative to the anchor, frame px. */
interface HeliFrame {
  tex: Texture;
  anchor: Readonly<Point>;
  hub: Point;
  hook: Point;
}

let frames: HeliFrame[] = [];

export function cutHelicopter(page: Texture, data: unknown): void {
  const { rows } = data as { rows: AtlasRow[] };
  frames = rows.map((row) => {
    const [anchorX, anchorY, hubX, hubY, hookX, hookY] = row.slice(8);
    return {
      ...atlasFrame(page, row),
      hub: { x: hubX - anchorX, y: hubY - anchorY },
      hook: { x: hookX - anchorX, y: hookY - anchorY },
    };
  });
}

export const hasHelicopter = (): boolean => frames.length > 0;

/** Null without the sheet. */
function heliFrameFor(heading: number): HeliFrame | null {
  return hasHelicopter() ? frames[frameForCompass(heading, frames.length)] : null;
}

/** A blade as it lies round the hub, `turn` radians behind the first. */
function addBlade(context: GraphicsContext, turn: number, length: number): void {
  context.moveTo(0, 0).lineTo(Math.cos(turn) * length, Math.sin(turn) * length);
}

function addBlades(context: GraphicsContext, behind: number, length: number): GraphicsContext {
  for (let i = 0; i < BLADES; i++) addBlade(context, (i / BLADES) * 2 * Math.PI - behind, length);
  return context;
}

/** A faint disc, and each blade with the two places where the eye still has it. */
function spinningRotor(): GraphicsContext {
  const context = new GraphicsContext()
    .circle(0, 0, HELI_ROTOR_R)
    .fill({ color: 0x202020, alpha: 0.09 })
    .stroke({ color: 0x303030, width: 1.2, alpha: 0.18 });
  for (const [behind, alpha] of [
    [0, 0.32],
    [0.09, 0.22],
    [0.18, 0.12],
  ])
    addBlades(context, behind, HELI_ROTOR_R).stroke({ color: 0x1a1a1a, width: 3, alpha });
  return context;
}

const stillRotor = (): GraphicsContext =>
  addBlades(new GraphicsContext(), 0, 0.95 * HELI_ROTOR_R).stroke({
    color: 0x24272b,
    width: 3.5,
    alpha: 0.75,
  });

/** Made with the first helicopter that is drawn. */
let rotors: Record<"spinning" | "still", GraphicsContext> | null = null;

export interface Helicopter {
  body: Sprite;
  shadow: Sprite;
  rotor: Graphics;
}

/** A helicopter in the air layer, hidden for now. */
export function newHelicopter(label: string): Helicopter {
  rotors ??= { spinning: spinningRotor(), still: stillRotor() };
  const shadow = new Sprite({ label: `${label}Shadow`, tint: 0x000000, alpha: SHADOW_ALPHA, visible: false });
  shadowLayer.addChild(shadow);
  const body = new Sprite({ label, visible: false });
  const rotor = new Graphics({ context: rotors.spinning, label: `${label}Rotor`, visible: false });
  tankerLayer.addChild(body, rotor);
  return { body, shadow, rotor };
}

export function hideHelicopter({ body, shadow, rotor }: Helicopter): void {
  body.visible = false;
  shadow.visible = false;
  rotor.visible = false;
}

function place(sprite: Sprite, { tex, anchor }: HeliFrame, at: Readonly<Point>, scale: number): void {
  sprite.texture = tex;
  sprite.anchor.copyFrom(anchor);
  sprite.position.set(at.x, at.y);
  sprite.scale.set(scale, scale * UNSQUASH);
  sprite.visible = true;
}

/** Shows it at its drawn place; `shadow` is where its shadow lies, or null for one that stands with its rotor still. */
export function showHelicopter(
  { body, shadow, rotor }: Helicopter,
  pose: Readonly<Pose>,
  scale: number,
  shadowAt: Readonly<Point> | null,
): void {
  const frame = heliFrameFor(pose.heading);
  if (!frame || !rotors) return;
  place(body, frame, pose, scale);
  if (shadowAt) place(shadow, frame, shadowAt, scale * SHADOW_SIZE);
  else shadow.visible = false;
  rotor.context = shadowAt ? rotors.spinning : rotors.still;
  rotor.position.set(pose.x + frame.hub.x * scale, pose.y + frame.hub.y * scale * UNSQUASH);
  rotor.rotation = shadowAt ? (SPIN * now()) % (2 * Math.PI) : radians(pose.heading) + Math.PI / 4;
  rotor.scale.set(scale / AIRCRAFT_SCALE);
  rotor.visible = true;
}

/** Where the hoist hangs from a helicopter drawn there at flying size. */
export function hookOf({ x, y, heading }: Readonly<Pose>): Point {
  const frame = heliFrameFor(heading);
  return {
    x: x + (frame?.hook.x ?? 0) * AIRCRAFT_SCALE,
    y: y + (frame?.hook.y ?? 0) * AIRCRAFT_SCALE * UNSQUASH,
  };
}
