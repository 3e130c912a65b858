/** The shaded relief picture of the whole theatre, under the campaign map, the room maps and the cockpit's. */

import { THEATER_SIZE } from "../../core/constants.js";
import { newCanvas } from "../../core/screen/new-canvas.js";
import type { Island } from "../../core/world/island.js";
import { rasterize } from "../grids/grid-fill.js";
import { islandClimate } from "../ground/climate.js";
import type { Landmass } from "../landmass/landmass.js";
import { islandHeightGrid, landmassHeights, landmassModel } from "../rivers/height-grid.js";
import type { River } from "../rivers/river.js";
import { canyonCut, heightsWithoutCanyon, insideCanyon } from "./canyon.js";
import { FineCells } from "./fine-ground.js";
import { paintRelief, type ReliefPicture, type ReliefSource } from "./land.js";
import { paintRivers } from "./rivers.js";

/** Side of the theatre's square in the picture, px. */
const RELIEF_PX = 1024;
/** With a mainland the picture reaches this much past each edge of the theatre, px. */
const PAD = RELIEF_PX / 2;

/** Clear over the sea, opaque on land. */
export interface ReliefMap {
  /** The theatre's square, `RELIEF_PX` a side. */
  canvas: HTMLCanvasElement;
  /** What was painted there, RGBA: a canvas takes long to hand it out again. */
  pixels: Uint8ClampedArray;
  /** One byte a pixel of `canvas`: 1 where it shows snow. */
  snowMask: Uint8Array;
  /** With a mainland. It is painted when it is first asked for: only the jet's map shows it. */
  readonly wide: WideMap | null;
}

/** The land past the map's edges too, `pad` px further on every side. */
interface WideMap {
  canvas: HTMLCanvasElement;
  pad: number;
}

/** Null where there is no page to paint on. */
export function buildReliefMap(islands: readonly Island[], landmass: Landmass | null): ReliefMap | null {
  if (typeof document === "undefined") return null;
  const land = landOf(islands, landmass);
  const px = THEATER_SIZE / RELIEF_PX;
  const { canvas, pixels, snowMask } = paintSquare(land, 0, px);
  if (!landmass) return { canvas, pixels, snowMask, wide: null };
  let wide: WideMap | null = null;
  return {
    canvas,
    pixels,
    snowMask,
    get wide() {
      wide ??= paintAround(land, canvas, px);
      return wide;
    },
  };
}

/** Sets the theatre's square into its surroundings. They are only seen from afar: half as fine will do. */
function paintAround(land: ReliefLand, square: HTMLCanvasElement, px: number): WideMap {
  const around = paintSquare(land, -PAD * px, 2 * px).canvas;
  const surface = newCanvas(RELIEF_PX + 2 * PAD, RELIEF_PX + 2 * PAD);
  const { canvas } = surface;
  surface.drawImage(around, 0, 0, canvas.width, canvas.width);
  surface.clearRect(PAD, PAD, RELIEF_PX, RELIEF_PX);
  surface.drawImage(square, PAD, PAD);
  return { canvas, pad: PAD };
}

/** What the picture shows: the coarse heights that rivers were planned on, and the rivers. */
interface ReliefLand {
  seaIslands: readonly ReliefSource[];
  landmass: Landmass | null;
  rivers: readonly River[];
}

function landOf(islands: readonly Island[], landmass: Landmass | null): ReliefLand {
  const seaIslands = islands.filter((island) => !island.landmass);
  return {
    seaIslands: seaIslands.map((island) => {
      island.heightGrid ??= islandHeightGrid(island);
      return { ...island.heightGrid, climate: islandClimate(island) };
    }),
    landmass,
    rivers: [...(landmass?.rivers ?? []), ...seaIslands.flatMap((island) => island.rivers)],
  };
}

/** Paints a square of the world, `RELIEF_PX` a side, from its top left corner. */
function paintSquare(
  { seaIslands, rivers, landmass }: ReliefLand,
  corner: number,
  px: number,
): Omit<ReliefMap, "wide"> {
  const size = RELIEF_PX;
  const ctx = newCanvas(size, size);
  const image = ctx.createImageData(size, size);
  const snow = new Uint8Array(size * size);
  const picture: ReliefPicture = { size, corner, px, pixels: image.data, snow };
  // Past the theatre's edges the planning grid's own cells are fine enough.
  const mainland = landmass && mainlandGround(picture, landmass, corner === 0);
  paintRelief(picture, mainland ? [...seaIslands, mainland] : seaIslands);
  paintRivers(picture, rivers);
  ctx.putImageData(image, 0, 0);
  return { canvas: ctx.canvas, pixels: image.data, snowMask: snow };
}

function mainlandGround(picture: ReliefPicture, landmass: Landmass, isFine: boolean): ReliefSource {
  const { size, px, corner } = picture;
  const { relief, outline, grid } = landmass;
  const { x0, y0, cs, G, land } = grid;
  const canyon = relief?.kind === "canyon" ? relief : null;
  const inside = canyon && insideCanyon(grid, canyon);
  const h = inside ? heightsWithoutCanyon(landmass, inside) : landmassHeights(landmass);
  const shore = rasterize(outline, size, size, px, corner, corner);
  if (!isFine) return { x0, y0, cs, W: G, H: G, land, h, shore, ...(inside && { cut: canyonCut(inside) }) };
  const cells = new FineCells(picture, grid);
  const ground = cells.raise(shore, h, landmassModel(landmass, canyon ? null : relief));
  return { ...ground, shore, ...(inside && { cut: canyonCut(cells.mix(inside)) }) };
}
