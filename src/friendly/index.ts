/** The door to the friendly side: wingman, drones, tanker, rescue helicopter, and the controllers on the radio. */

export { wingAudible } from "./audible.js";
export { awacsNewSortie, updateAwacs } from "./controllers/controllers.js";
export { daverWelcome, towerDone, towerWelcome } from "./controllers/welcome.js";
export {
  drawTanker,
  drawUavs,
  droneAirborne,
  droneFor,
  droneHit,
  droneRounds,
  dronesNewSortie,
  droneTake,
  holdOnTanker,
  initTankerSprites,
  initUavPitchSprites,
  initUavSprites,
  jollyInAir,
  jollyLoad,
  jollySave,
  magicAreaClear,
  magicSawKill,
  type ProbePoints,
  surfaceWaypoint,
  tankerHit,
  tankerOnScreen,
  updateTanker,
  updateUavs,
} from "./pending.js";
export { wingmanHit } from "./wingman/damage.js";
export { drawWingman } from "./wingman/draw-wingman.js";
export { wingmanAreaClear, wingmanSawKill } from "./wingman/kill-calls.js";
export { wingmanEngage, wingmanMenuItems, wingmanMenuPress } from "./wingman/orders.js";
export { sabreOnMap, wingmanLoad, wingmanNewSortie, wingmanStillOut } from "./wingman/sortie.js";
export { setWingmanHudVisible, wingmanStatus } from "./wingman/status.js";
export { updateWingman } from "./wingman/update-wingman.js";
