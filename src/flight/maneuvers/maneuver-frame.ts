/** What the jet is drawn with while it rolls or loops. Points are px in its 255 px frame. */

import type { Texture } from "pixi.js";
import type { JetFramePoints } from "../../core/sprite-registry.js";

export interface ManeuverFrame {
  texture: Texture;
  /** Nozzle x, y and nose x, y of a frame from the manoeuvre sheet. */
  points: readonly number[] | null;
  /** A regular frame's own points. */
  regularPoints: JetFramePoints | null;
  /** Left wingtip x, y and right wingtip x, y. */
  wings: readonly number[] | null;
  /** Drawn size: a loop's top is nearer the camera. */
  scale: number;
}
