/** Her sortie: parked beside the lead's takeoff, in the air once he is, and what a new campaign or a load makes of her. */

import { silenceSabre } from "../../audio/index.js";
import { gameState } from "../../core/campaign/game-state.js";
import { cannonRounds } from "../../core/campaign/mission.js";
import { isPoint, type Point, type Pose, radians } from "../../core/geometry.js";
import { isNearView } from "../../core/screen/camera.js";
import { carrier } from "../../core/ship/carrier.js";
import { newWingman, wingman } from "../../core/sortie/wingman.js";
import { payloadManager } from "../../weapons/index.js";
import { isLeadAirborne, leadPose } from "../lead.js";
import { drawnOnStand, waitingStand } from "../stands.js";
import { forgetFinds } from "./radar-sweep.js";
import { beginTask, isWithLead } from "./tasks.js";
import { resetCalls } from "./watch.js";

/** Off the runway's middle, metres: she holds short on the first connector. */
const CONNECTOR = 30;
/** She comes up from behind the lead and to his right, a little faster, once nobody sees where she stood. World units. */
const BEHIND = 2500;
const ASIDE = 1400;
const FASTER = 2;
const OUT_OF_VIEW = 300;

/** She flies on after the lead went down: the next sortie has her as she is. */
export function wingmanStillOut(): boolean {
  return wingman.active && wingman.leadLost && gameState.wingmanDown === null;
}

export function wingmanNewSortie(): void {
  if (wingmanStillOut()) {
    wingman.leadLost = false;
    wingman.menu.open = false;
    if (isWithLead() || wingman.task === "cover") beginTask("join");
  } else {
    Object.assign(wingman, newWingman());
    if (gameState.wingmanDown) wingman.down = true;
    else waitForTakeoff();
  }
  forgetFinds(false);
  resetCalls();
}

function waitForTakeoff(): void {
  wingman.pending = true;
  wingman.task = "join";
  wingman.weapons = payloadManager.wingmanLoadout();
  wingman.cannon = cannonRounds();
  wingman.parked = waitingStand(CONNECTOR, carrier.wingSpot);
}

/** Each tick while she waits. */
export function followIntoAir(): void {
  if (!wingman.pending || !isLeadAirborne()) return;
  const spot = wingman.parked && drawnOnStand(wingman.parked);
  if (!spot || !isNearView(spot, OUT_OF_VIEW)) spawn();
}

function spawn(): void {
  const lead = leadPose();
  const heading = radians(lead.heading);
  wingman.x = wingman.prevX = lead.x - Math.sin(heading) * BEHIND + Math.cos(heading) * ASIDE;
  wingman.y = wingman.prevY = lead.y + Math.cos(heading) * BEHIND + Math.sin(heading) * ASIDE;
  wingman.heading = wingman.prevHeading = lead.heading;
  wingman.speed = lead.speed + FASTER;
  wingman.parked = null;
  wingman.pending = false;
  wingman.active = true;
  wingman.joinCall = true;
  silenceSabre(false);
}

/** Another campaign, mission or save begins: she is as it has her, fit or down, and remembers nothing of the last. */
export function wingmanLoad(): void {
  if (!isPoint(gameState.wingmanDown)) gameState.wingmanDown = null;
  Object.assign(wingman, newWingman(), { down: gameState.wingmanDown !== null });
  forgetFinds(true);
  resetCalls();
}

/** Where she flies, or came down, for the campaign's map. */
export function sabreOnMap(): Pose | (Point & { down: true }) | null {
  const { active, x, y, heading } = wingman;
  if (active) return { x, y, heading };
  const { wingmanDown } = gameState;
  return wingmanDown && { ...wingmanDown, down: true };
}
