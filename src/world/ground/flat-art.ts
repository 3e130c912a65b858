/** What shows of a piece until its terrain is built: flat outlines of shallows, beach, land and high ground. */

import { type FillInput, Graphics } from "pixi.js";
import { terrainImages } from "../../core/sprite-registry.js";
import type { Polygon } from "../../landscape/landmass/landmass.js";
import type { TerrainPiece } from "../../terrain/terrain-piece.js";

const SHALLOWS = { color: 0x00ffff, alpha: 0.2 };
/** Stand in for a picture that is missing. */
const SAND = 0xcabd92;
const LIGHT_GRASS = 0x59823a;
const DARK_GRASS = 0x3e562a;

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
  return graphics;
}
