/** The ejection's tick, its end, and where the camera looks meanwhile. */

import type { Point } from "../../core/geometry.js";
import { eased, lerp } from "../../core/numbers.js";
import { removeFade } from "../screen-fade.js";
import { clearEjectionPictures, hasParachutes } from "./draw-ejection.js";
import { ejection, ejectWhenDue, forgetEjection, movePilot } from "./ejection.js";
import { cameraPull, endRescueFlight, flyRescueFlight, rescueFlight } from "./rescue-flight.js";

/** Each tick, also while nobody ejects. */
export function updateEjection(): void {
  ejectWhenDue(hasParachutes());
  if (!ejection) return;
  movePilot(ejection);
  if (rescueFlight) flyRescueFlight(rescueFlight, ejection);
}

/** The next sortie finds everything in its place. The end of a rescue that still flies does not come. */
export function resetEjection(): void {
  endRescueFlight();
  forgetEjection();
  clearEjectionPictures();
  removeFade();
}

const onTheWay = (from: Readonly<Point>, to: Readonly<Point>, share: number): Point => ({
  x: lerp(from.x, to.x, share),
  y: lerp(from.y, to.y, share),
});

/**
 * The map point on which the camera centres while the pilot is out: from the jet over to him, and a little towards the
 * helicopter. `share`: how far it is between the last two ticks.
 */
export function ejectionFocus(jet: Readonly<Point>, share: number): Point | null {
  if (!ejection) return null;
  const { drawn, drawnBefore, camBlend } = ejection;
  let focus = onTheWay(drawnBefore, drawn, share);
  if (rescueFlight) {
    const helicopter = onTheWay(rescueFlight.drawnBefore, rescueFlight.drawn, share);
    focus = onTheWay(focus, helicopter, cameraPull(rescueFlight));
  }
  return onTheWay(jet, focus, eased(camBlend));
}
