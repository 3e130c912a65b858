/**
 * What shows of a piece until its terrain is built: flat outlines of shallows, beach, land and high ground, in the
 * colours that season and climate will give it.
 */

import { type FillInput, Graphics } from "pixi.js";
import { terrainImages } from "../../core/pictures/sprite-registry.js";
import { SEASON } from "../../landscape/ground/climate.js";
import { climateAt } from "../../landscape/index.js";
import type { Polygon } from "../../landscape/landmass/landmass.js";
import type { TerrainPiece } from "../../terrain/terrain-piece.js";

const SHALLOWS = { color: 0x00ffff, alpha: 0.2 };
/** Stand in for a picture that is missing. */
const SAND = 0xcabd92;
const LIGHT_GRASS = 0x4b632d;
const DARK_GRASS = 0x324423;

/** Lies over the summer's grass: nothing in summer, then autumn, winter and spring. */
const SEASON_VEILS = [
  null,
  { color: 0x6b6234, alpha: 0.7 },
  { color: 0xc9d0dc, alpha: 0.94 },
  { color: 0x55802c, alpha: 0.5 },
] as const;
const DESERT = 0xccb083;

export function flatArt(piece: TerrainPiece): Graphics {
  const graphics = new Graphics({ eventMode: "none" });
  const fill = (outline: Polygon, style: FillInput): void => {
    if (outline.length < 3) return;
    const local: number[] = [];
    for (const { x, y } of outline) local.push(x - piece.x, y - piece.y);
    graphics.poly(local).fill(style);
  };
  const { sand, lightgrass, darkgrass } = terrainImages;
  fill(piece.fringePoints, SHALLOWS);
  fill(piece.beachPoints, sand ? { texture: sand, textureSpace: "global" } : SAND);
  fill(piece.points, lightgrass ? { texture: lightgrass, textureSpace: "global" } : LIGHT_GRASS);
  fill(piece.highlandPoints, darkgrass ? { texture: darkgrass, textureSpace: "global" } : DARK_GRASS);

  const veil = SEASON_VEILS[SEASON];
  if (veil) fill(piece.points, veil);
  const { arid } = climateAt(piece);
  if (arid > 0) fill(piece.points, { color: DESERT, alpha: arid });
  return graphics;
}
