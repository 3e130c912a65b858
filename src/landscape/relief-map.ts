/** The shaded relief picture of the whole theatre, under the campaign map, the room maps and the cockpit's. */

/** Side of the theatre's square in the picture, px. */
export const RELIEF_PX = 1024;

/** Clear over the sea, opaque on land. */
export interface ReliefMap {
  /** The theatre's square, `RELIEF_PX` a side. */
  canvas: HTMLCanvasElement;
  /** One byte a pixel of `canvas`: 1 where it shows snow. */
  snowMask: Uint8Array;
  /** With a mainland: the land past the map's edges too, `pad` px further on every side. */
  wide: { canvas: HTMLCanvasElement; pad: number } | null;
}
