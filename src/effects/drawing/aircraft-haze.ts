/** Parts an aircraft of ours from the ground: it is dark over pale land, and over the rest pale in a dark haze. */

import { Container, type PointData, Sprite } from "pixi.js";
import { asShare, lerp } from "../../core/numbers.js";
import { particleTextures } from "../../core/pictures/sprite-registry.js";
import { now } from "../../core/time/clock.js";
import { SEASON, WINTER } from "../../landscape/ground/climate.js";
import { smooth } from "../../landscape/index.js";
import { builtIslands, paleGround } from "../../world/index.js";
import { lerpC } from "../colors.js";

/**
 * The haze follows the aircraft's outline: faint copies of its silhouette, strewn over a disc, blur into one. Their
 * number, the strength of each, and the disc's radius against the aircraft's picture.
 */
const COPIES = 24;
const COPY_ALPHA = 0.055;
const SPREAD = 0.14;
const DARK = 0x0a1018;
const GOLDEN_ANGLE = Math.PI * (3 - Math.sqrt(5));

/**
 * Among roofs and their shadows that isn't enough: a mist calms the town below, as pale as the snow in winter and else as
 * dark as a cloud's shade. `size`: its width against the aircraft's picture.
 */
const SNOW_MIST = { tint: 0xdde4ec, alpha: 0.55, size: 2.6 } as const;
const SHADE = { tint: 0x10161c, alpha: 0.48, size: 2.2 } as const;
/** It comes and goes over so many units outside a town. */
const TOWN_EDGE = 400;
/** What its own grey is dimmed to over pale land. */
const DIMMED = 0x727c88;
const OWN_GREY = 0xffffff;
/** It turns between these shares of pale land. */
const STAYS = 0.4;
const TURNED = 0.75;
/**
 * Half dimmed it would be lost among snow and rock, so it is one or the other and turns quickly: dark from the first share of
 * `paleBelow` on and back below the second. Over ground between the two it keeps what it is, and doesn't flicker.
 */
const TURNS_DARK = 0.8;
const TURNS_BACK = 0.5;
const TURN_MS = 200;

/** How an aircraft turns: which way, how far it has come, 0 to 1, and when. */
export interface Turn {
  toDark: boolean;
  dark: number;
  at: number;
}

export const newTurn = (): Turn => ({ toDark: false, dark: 0, at: now() });

export interface AircraftHaze {
  aircraft: Sprite;
  layer: Container;
  mist: Sprite;
  /** `dx`, `dy`: off the aircraft's middle, as shares of its picture. */
  copies: readonly { sprite: Sprite; dx: number; dy: number }[];
  turn: Turn;
}

/** Lays a haze right below an aircraft's sprite, which stands in its layer already. */
export function newHaze(aircraft: Sprite): AircraftHaze {
  const layer = new Container({ label: "aircraftHaze" });
  aircraft.parent?.addChildAt(layer, aircraft.parent.getChildIndex(aircraft));
  const wisp = (): Sprite => layer.addChild(new Sprite({ anchor: 0.5, tint: DARK }));
  const mist = wisp();
  const copies = Array.from({ length: COPIES }, (_, i) => {
    // Evenly strewn: each copy a golden angle on from the last one, and a little farther out.
    const reach = SPREAD * Math.sqrt((i + 0.5) / COPIES);
    const direction = i * GOLDEN_ANGLE;
    return { sprite: wisp(), dx: reach * Math.cos(direction), dy: reach * Math.sin(direction) };
  });
  return { aircraft, layer, mist, copies, turn: newTurn() };
}

/** 1 over a town, 0 over open country and, except in winter, over pale sand at a town's edge. */
function townShare(at: PointData): number {
  let share = 0;
  for (const { terrain } of builtIslands) {
    if (!terrain) continue;
    for (const { x, y, r } of terrain.sites) {
      const dx = at.x - terrain.wx - x;
      const dy = at.y - terrain.wy - y;
      const outside = Math.sqrt(dx * dx + dy * dy) - r;
      share = Math.max(share, asShare(1 - outside / TOWN_EDGE));
    }
  }
  return share === 0 || SEASON === WINTER ? share : share * (1 - smooth(TURNS_DARK, 1, paleGround(at)));
}

/** How much of its haze an aircraft keeps at a height, from 0 on the ground to 1: it goes only over the runway itself. */
export const hazeAt = (height: number): number => 1 - (1 - height) ** 4;

/** How pale it is below an aircraft, 0 to 1. Over a town, as far as `town` says, that is the mist. */
function paleBelow(at: PointData, town: number): number {
  return smooth(STAYS, TURNED, lerp(paleGround(at), SEASON === WINTER ? 1 : 0, town));
}

/** Turns an aircraft dark over pale ground and back over other, and answers how far it has come. */
export function turnOver(turn: Turn, pale: number): number {
  if (pale > TURNS_DARK) turn.toDark = true;
  else if (pale < TURNS_BACK) turn.toDark = false;
  const time = now();
  const step = (time - turn.at) / TURN_MS;
  turn.at = time;
  turn.dark = asShare(turn.dark + (turn.toDark ? step : -step));
  return turn.dark;
}

/** Of an aircraft of ours: `share` is 1 in flight and 0 on the ground, `town` 1 over a town and 0 off it. */
export function aircraftTint(turn: Turn, share: number, at: PointData, town = townShare(at)): number {
  return lerpC(OWN_GREY, DIMMED, share * turnOver(turn, paleBelow(at, town)));
}

/** Follows the aircraft's picture as it is drawn now; `share` is 1 in flight and 0 on the ground. */
export function drawHaze({ aircraft, layer, mist, copies, turn }: AircraftHaze, share: number): void {
  layer.visible = share > 0;
  const { texture, position, scale } = aircraft;
  const town = townShare(position);
  aircraft.tint = aircraftTint(turn, share, position, town);
  if (!layer.visible) return;
  const width = texture.width * scale.x;
  const height = texture.width * scale.y;

  const mistShare = share * town;
  mist.visible = mistShare > 0;
  if (mist.visible && particleTextures.puff) {
    mist.texture = particleTextures.puff;
    mist.position.copyFrom(position);
    const { tint, alpha, size } = SEASON === WINTER ? SNOW_MIST : SHADE;
    mist.tint = tint;
    mist.setSize(size * width, size * height);
    mist.alpha = alpha * mistShare;
  }

  const alpha = COPY_ALPHA * share * (1 - turn.dark);
  for (const { sprite, dx, dy } of copies) {
    sprite.texture = texture;
    sprite.position.set(position.x + dx * width, position.y + dy * height);
    sprite.scale.copyFrom(scale);
    sprite.alpha = alpha;
  }
}
