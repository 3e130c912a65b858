/** A line of the theatre's picture on a display. */

export type MapLineKind = "coast" | "river" | "border" | "rim" | "wall" | "hatch";

/** One run of a line, world units. */
export interface MapLine {
  /** Flat x, y. */
  pts: number[];
  /** Its box. */
  x0: number;
  y0: number;
  x1: number;
  y1: number;
  kind: MapLineKind;
}

export type AddLine = (pts: number[], kind: MapLineKind) => void;
