/** The effect atlas: films of blasts, flames, puffs of smoke and craters, each drawn at its real size. */

import type { Texture, TextureSource } from "pixi.js";
import { COMPOUND_UPM } from "../../core/constants.js";
import type { PageRow } from "../../core/pictures/sheet-frames.js";

/** A picture on a sheet, ready to be laid down by its anchor. */
export interface Picture {
  source: TextureSource;
  /** Left, top, width and height as shares of the sheet. */
  u: number;
  v: number;
  uWidth: number;
  vHeight: number;
  /** From the anchor to the left top corner, and the size, px. */
  left: number;
  top: number;
  width: number;
  height: number;
  /** What has the colours of fire in it is fire. */
  hasFire: boolean;
}

export interface EffectSet {
  frames: Picture[];
  /** World units to the px. */
  scale: number;
  /** Frames a second. */
  fps: number;
  /** Width of the full frame, px. */
  fw: number;
}

interface EffectRecord {
  frames: PageRow[];
  fw: number;
  fh: number;
  anchor: readonly [x: number, y: number];
  pxPerMetre: number;
  fps: number;
}

/** Films that show nothing that burns, though they may be as white as what does. */
const COLD = ["exp_water", "smoke_puffs", "craters"];

/** By name; empty until the atlas has loaded. */
export const effectSets = new Map<string, EffectSet>();

/** The picture in a sheet's rectangle, laid down by a point given from its left top corner. */
export function cutPicture(
  source: TextureSource,
  x: number,
  y: number,
  width: number,
  height: number,
  anchorX = width / 2,
  anchorY = height / 2,
): Picture {
  return {
    source,
    u: x / source.width,
    v: y / source.height,
    uWidth: width / source.width,
    vHeight: height / source.height,
    left: -anchorX,
    top: -anchorY,
    width,
    height,
    hasFire: false,
  };
}

/** Takes over the loaded atlas. */
export function initFx(pages: readonly Texture[], data: unknown): void {
  const { effects } = data as { effects: Record<string, EffectRecord> };
  for (const [name, { frames, fw, fps, anchor, pxPerMetre }] of Object.entries(effects)) {
    const [anchorX, anchorY] = anchor;
    effectSets.set(name, {
      frames: frames.map(([page, x, y, w, h, trimX, trimY]) => {
        const picture = cutPicture(pages[page].source, x, y, w, h, anchorX - trimX, anchorY - trimY);
        picture.hasFire = !COLD.includes(name);
        return picture;
      }),
      scale: COMPOUND_UPM / pxPerMetre,
      fps,
      fw,
    });
  }
}
