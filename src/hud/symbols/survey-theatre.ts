/** What the displays show of a theatre is worked out when it has been made, not in the first frame that needs it. */

import type { Theatre } from "../../core/world/theatre.js";
import { surveyGround } from "./ground-under.js";
import { coastLines } from "./map-lines.js";

/** Call it where nobody waits for a frame, once the flown world is set up; costs nothing for a theatre that is known. */
export function surveyTheatre(theatre: Theatre): void {
  coastLines(theatre);
  surveyGround(theatre.reliefCanvas);
}
