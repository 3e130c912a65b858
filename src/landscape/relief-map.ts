/** The shaded relief picture of the whole theatre, under the campaign map, the room maps and the cockpit's. */

import { THEATER_SIZE } from "../core/constants.js";
import type { Island } from "../core/island.js";
import { rasterize } from "./ground/grid-fill.js";
import type { Landmass } from "./landmass/landmass.js";
import { type CanyonGround, groundWithoutCanyon, paintCanyon } from "./relief-canyon.js";
import { paintRelief, ReliefPainter, type ReliefPicture, type ReliefSource } from "./relief-picture.js";
import { paintRivers } from "./relief-rivers.js";
import { islandHeightGrid, landmassHeights } from "./rivers/height-grid.js";
import type { River } from "./rivers/river.js";

/** Side of the theatre's square in the picture, px. */
export const RELIEF_PX = 1024;
/** With a mainland the picture reaches this much past each edge of the theatre, px. */
const PAD = RELIEF_PX / 2;

/** Clear over the sea, opaque on land. */
export interface ReliefMap {
  /** The theatre's square, `RELIEF_PX` a side. */
  canvas: HTMLCanvasElement;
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
  const { canvas, snow } = paintSquare(land, 0, px);
  if (!landmass) return { canvas, snowMask: snow, wide: null };
  let wide: WideMap | null = null;
  return {
    canvas,
    snowMask: snow,
    get wide() {
      wide ??= paintAround(land, canvas, px);
      return wide;
    },
  };
}

/** Sets the theatre's square into its surroundings. They are only seen from afar: half as fine will do. */
function paintAround(land: ReliefLand, square: HTMLCanvasElement, px: number): WideMap {
  const around = paintSquare(land, -PAD * px, 2 * px).canvas;
  const surface = newSurface(RELIEF_PX + 2 * PAD);
  const { canvas } = surface;
  surface.drawImage(around, 0, 0, canvas.width, canvas.width);
  surface.clearRect(PAD, PAD, RELIEF_PX, RELIEF_PX);
  surface.drawImage(square, PAD, PAD);
  return { canvas, pad: PAD };
}

function newSurface(size: number): CanvasRenderingContext2D {
  const canvas = document.createElement("canvas");
  canvas.width = size;
  canvas.height = size;
  return canvas.getContext("2d")!;
}

/** The theatre's land as the picture needs it: the coarse heights that rivers were planned on. */
interface ReliefLand {
  seaIslands: readonly ReliefSource[];
  rivers: readonly River[];
  landmass: Landmass | null;
  mainland: ReliefSource | null;
  canyon: CanyonGround | null;
}

function landOf(islands: readonly Island[], landmass: Landmass | null): ReliefLand {
  const seaIslands = islands.filter((island) => !island.landmass);
  const land: ReliefLand = {
    seaIslands: seaIslands.map((island) => {
      island.heightGrid ??= islandHeightGrid(island);
      return { ...island.heightGrid };
    }),
    rivers: [...(landmass?.rivers ?? []), ...seaIslands.flatMap((island) => island.rivers)],
    landmass,
    mainland: null,
    canyon: landmass?.relief?.kind === "canyon" ? groundWithoutCanyon(landmass, landmass.relief) : null,
  };
  if (!landmass) return land;
  const { x0, y0, cs, G, land: isLand } = landmass.grid;
  land.mainland = { x0, y0, cs, W: G, H: G, land: isLand, h: land.canyon?.h ?? landmassHeights(landmass) };
  return land;
}

/** Paints a square of the world, `RELIEF_PX` a side, from its top left corner. */
function paintSquare(
  { seaIslands, rivers, landmass, mainland, canyon }: ReliefLand,
  corner: number,
  px: number,
): { canvas: HTMLCanvasElement; snow: Uint8Array } {
  const size = RELIEF_PX;
  const ctx = newSurface(size);
  const image = ctx.createImageData(size, size);
  const snow = new Uint8Array(size * size);
  const picture: ReliefPicture = { size, corner, px, pixels: image.data, snow };
  const painter = new ReliefPainter(picture);
  paintRelief(picture, seaIslands, painter);
  if (landmass && mainland) {
    mainland.shore = rasterize(landmass.outline, size, size, px, corner, corner);
    paintRelief(picture, [mainland], painter);
  }
  if (landmass?.relief?.kind === "canyon" && canyon)
    paintCanyon(picture, landmass, landmass.relief, canyon, painter);
  paintRivers(picture, rivers);
  ctx.putImageData(image, 0, 0);
  return { canvas: ctx.canvas, snow };
}
