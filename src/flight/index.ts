/** The door to flying: the jet, its takeoffs and landings, and sectors cleared and secured. */

export { isCrashOver } from "./damage/crash-glide.js";
export { boundaryCheck, takeRecall } from "./edge/boundary-check.js";
export { drawBoundary } from "./edge/draw-boundary.js";
export { emitGunSmoke } from "./exhaust/jet-emitters.js";
export { jetNozzle } from "./exhaust/nozzle.js";
export { gearState, isDrawnLevel, jetBankSlot, jetPitch } from "./jet/attitude.js";
export { setLastBombImpact, settleCamera, updateLookAhead } from "./jet/look-ahead.js";
export { updateEscortSounds, updateLoopSounds } from "./jet/loop-sounds.js";
export { washFromOthers } from "./jet/smoke-wash.js";
export { updateHeading } from "./jet/steering.js";
export { canyonFollow, canyonScale } from "./landform/canyon-flight.js";
export { drawCanyonBridges } from "./landform/draw-canyon-bridges.js";
export { drawPullUp } from "./landform/draw-pull-up.js";
export { updateLandform } from "./landform/landform-flight.js";
export { peaksNear, wallSteer } from "./landform/wall-flight.js";
export { wallRoute } from "./landform/wall-route.js";
export { drawAirfields } from "./landing/airfields.js";
export { updateGear } from "./landing/gear.js";
export { takeStandstill } from "./landing/glide.js";
export { drawLandingIndicator } from "./landing/landing-indicator.js";
export { maneuverEvades, maneuverLift, requestManeuver } from "./maneuvers/maneuver.js";
export { maneuverFrame, maneuverInverted } from "./maneuvers/maneuver-frame.js";
export { flightNewSortie } from "./new-sortie.js";
export { checkAirportUnlock } from "./sectors/clearing.js";
export { FLY_JET, TAKE_OFF_AND_LAND, TRAIL_SMOKE_AND_FIRE } from "./steps.js";
export { updateWaypoints } from "./waypoints.js";
