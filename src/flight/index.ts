/** The door to flying: the jet, its landings, the carrier's course and deck, keyboard and gamepad. */

export { updateCarrier } from "./carrier/carrier-movement.js";
export { carrierSawKill, carrierToLastSector, prepareCarrierRoutes } from "./carrier/carrier-orders.js";
export { holdPose } from "./carrier/holding-pattern.js";
export {
  carrierPathAt,
  carrierPathDistance,
  carrierPathHeading,
  carrierPathX,
  setCarrierPath,
} from "./carrier/route-north.js";
export { deckRockOffset } from "./carrier/view/rocking.js";
export {
  getCarrierMesh,
  isCarrier3DReady,
  renderCarrier3D,
  setupCarrier3D,
} from "./carrier/view/ship-view.js";
export { drawBoundary } from "./edge/draw-boundary.js";
export { cycleHudRange, hudRangeFactor } from "./input/hud-range.js";
export { keyFor, keyHeld, keyName, resetKeyBinds, setKeyBind } from "./input/key-bindings.js";
export { listenToKeys } from "./input/keyboard.js";
export { padDiagram } from "./input/pad/diagram/pad-diagram.js";
export { handleGamepadInput } from "./input/pad/gamepad.js";
export { listenToPads, pickPad } from "./input/pad/pads.js";
export {
  closeControllerSetup,
  openControllerSetup,
  padCapturing,
  padStatus,
} from "./input/pad/setup/controller-setup.js";
export { padTraceDump } from "./input/pad/trace.js";
export { bingoFuel } from "./jet/fuel.js";
export { setLastBombImpact, settleCamera } from "./jet/look-ahead.js";
export { APPROACH_KTS } from "./jet/speeds.js";
export { jetSpriteY } from "./jet/sprite-points.js";
export { canyonFollow, canyonScale, jetHidden, onRim, seesIntoCanyon } from "./landform/canyon-flight.js";
export { drawCanyonBridges } from "./landform/draw-canyon-bridges.js";
export { drawPullUp } from "./landform/draw-pull-up.js";
export { jetGround } from "./landform/jet-ground.js";
export { peaksNear, radarBlocked, wallSteer } from "./landform/wall-flight.js";
export { wallRoute } from "./landform/wall-route.js";
export { drawAirfields } from "./landing/airfields.js";
export { deckAim, isOnApproach, landingAim } from "./landing/landing-aim.js";
export { drawLandingIndicator } from "./landing/landing-indicator.js";
export { maneuverEvades, maneuverLift, requestManeuver } from "./maneuvers/maneuver.js";
export { bankWings, maneuverFrame, maneuverInverted } from "./maneuvers/maneuver-frame.js";
export { flightNewSortie } from "./new-sortie.js";
export { checkAirportUnlock } from "./sectors/clearing.js";
export { endSortie } from "./sectors/sortie-end.js";
export { updatePhysics } from "./tick.js";
export { requestWaypoint } from "./waypoints.js";
