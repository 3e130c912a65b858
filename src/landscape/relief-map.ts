/** The shaded relief picture of the whole theatre, under the campaign map, the room maps and the cockpit's. */

import { THEATER_SIZE } from "../core/constants.js";
import type { Island } from "../core/island.js";
import { rasterize } from "./ground/grid-fill.js";
import type { Landmass } from "./landmass/landmass.js";
import { groundWithoutCanyon, paintCanyon } from "./relief-canyon.js";
import { paintRelief, ReliefPainter, type ReliefPicture, type ReliefSource } from "./relief-picture.js";
import { paintRivers } from "./relief-rivers.js";
import { islandHeightGrid, landmassHeights } from "./rivers/height-grid.js";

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
  /** With a mainland: the land past the map's edges too, `pad` px further on every side. */
  wide: { canvas: HTMLCanvasElement; pad: number } | null;
}

/** Null where there is no page to paint on. */
export function buildReliefMap(islands: readonly Island[], landmass: Landmass | null): ReliefMap | null {
  if (typeof document === "undefined") return null;
  const pad = landmass ? PAD : 0;
  const size = RELIEF_PX + 2 * pad;
  const px = THEATER_SIZE / RELIEF_PX;
  const seaIslands = islands.filter((island) => !island.landmass);
  const [canvas, ctx] = newCanvas(size);
  const image = ctx.createImageData(size, size);
  const snow = new Uint8Array(size * size);
  const picture: ReliefPicture = { size, corner: -pad * px, px, pixels: image.data, snow };
  paintLand(picture, seaIslands, landmass);
  paintRivers(picture, [...(landmass?.rivers ?? []), ...seaIslands.flatMap((island) => island.rivers)]);
  ctx.putImageData(image, 0, 0);
  if (!landmass) return { canvas, snowMask: snow, wide: null };

  const [middle, middleCtx] = newCanvas(RELIEF_PX);
  middleCtx.putImageData(image, -pad, -pad);
  return { canvas: middle, snowMask: middleOf(snow, pad), wide: { canvas, pad } };
}

function newCanvas(size: number): [HTMLCanvasElement, CanvasRenderingContext2D] {
  const canvas = document.createElement("canvas");
  canvas.width = size;
  canvas.height = size;
  return [canvas, canvas.getContext("2d")!];
}

/** Paints the sea islands and the mainland from the coarse heights that rivers were planned on. */
function paintLand(picture: ReliefPicture, seaIslands: readonly Island[], landmass: Landmass | null): void {
  const sources: ReliefSource[] = seaIslands.map((island) => {
    island.heightGrid ??= islandHeightGrid(island);
    return island.heightGrid;
  });
  if (!landmass) {
    paintRelief(picture, sources);
    return;
  }
  const { size, corner, px } = picture;
  const { x0, y0, cs, G, land } = landmass.grid;
  const canyon = landmass.relief?.kind === "canyon" ? landmass.relief : null;
  const ground = canyon && groundWithoutCanyon(landmass, canyon);
  const h = ground?.h ?? landmassHeights(landmass);
  const shore = rasterize(landmass.outline, size, size, px, corner, corner);
  paintRelief(picture, [...sources, { x0, y0, cs, W: G, H: G, land, h, shore }]);
  if (ground) paintCanyon(picture, landmass, canyon, ground, new ReliefPainter(picture));
}

/** The theatre's own part of a wide picture's mask. */
function middleOf(snow: Uint8Array, pad: number): Uint8Array {
  const middle = new Uint8Array(RELIEF_PX * RELIEF_PX);
  for (let y = 0; y < RELIEF_PX; y++) {
    const from = (y + pad) * (RELIEF_PX + 2 * pad) + pad;
    middle.set(snow.subarray(from, from + RELIEF_PX), y * RELIEF_PX);
  }
  return middle;
}
