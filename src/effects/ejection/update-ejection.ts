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

const focus: Point = { x: 0, y: 0 };

/**
 * The map point on which the camera centres while the pilot is out: from the jet over to him, and a little towards the
 * helicopter. `share`: how far it is between the last two ticks. Every call fills the same record.
 */
export function ejectionFocus(jet: Readonly<Point>, share: number): Readonly<Point> | null {
  if (!ejection) return null;
  const { drawn, drawnBefore, camBlend } = ejection;
  focus.x = lerp(drawnBefore.x, drawn.x, share);
  focus.y = lerp(drawnBefore.y, drawn.y, share);
  if (rescueFlight) {
    const pull = cameraPull(rescueFlight);
    focus.x = lerp(focus.x, lerp(rescueFlight.drawnBefore.x, rescueFlight.drawn.x, share), pull);
    focus.y = lerp(focus.y, lerp(rescueFlight.drawnBefore.y, rescueFlight.drawn.y, share), pull);
  }
  const blend = eased(camBlend);
  focus.x = lerp(jet.x, focus.x, blend);
  focus.y = lerp(jet.y, focus.y, blend);
  return focus;
}
