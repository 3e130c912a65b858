/** The door to the friendly side: wingman, drones, tanker, rescue helicopter, and the controllers on the radio. */

export { wingAudible } from "./audible.js";
export { canTakeTasking } from "./controllers/magic.js";
export { magicAreaClear, magicSawKill } from "./controllers/reports.js";
export { awacsNewSortie, updateAwacs } from "./controllers/update-awacs.js";
export { daverWelcome, towerDone, towerWelcome } from "./controllers/welcome.js";
export { droneHit } from "./drones/damage.js";
export { drawUavs } from "./drones/draw-drones.js";
export { droneAirborne } from "./drones/flight.js";
export { initUavPitchSprites, initUavSprites } from "./drones/picture.js";
export { droneFor, droneRounds, droneTake } from "./drones/rounds.js";
export { dronesNewSortie } from "./drones/sortie.js";
export { updateUavs } from "./drones/update-uavs.js";
export { isLeadAirborne } from "./lead.js";
export { drawRescue } from "./rescue/draw-jolly.js";
export {
  coverJollyAbort,
  coverJollyClear,
  coverJollyFree,
  coverJollyInfo,
  coverJollyNewSortie,
  coverJollyStart,
} from "./rescue/rescue-cover.js";
export { jollyLoad, jollySave } from "./rescue/saved-jolly.js";
export { jollyInAir, updateRescue } from "./rescue/update-rescue.js";
export { isNearDrogue } from "./tanker/approach-cues.js";
export { spawnTankerOnDemand, tankerOnScreen } from "./tanker/call-up.js";
export { holdOnTanker, isTakingFuel } from "./tanker/contact.js";
export { drawTanker } from "./tanker/draw-tanker.js";
export { initTankerSprites } from "./tanker/picture.js";
export { isTankerHome } from "./tanker/racetrack.js";
export { tankerStart } from "./tanker/start-point.js";
export { tankerHit, updateTanker } from "./tanker/update-tanker.js";
export { wingmanHit } from "./wingman/damage.js";
export { drawWingman } from "./wingman/draw-wingman.js";
export { wingmanAreaClear, wingmanSawKill } from "./wingman/kill-calls.js";
export { wingmanEngage, wingmanMenuItems, wingmanMenuPress } from "./wingman/orders.js";
export { sabreOnMap, wingmanLoad, wingmanNewSortie, wingmanStillOut } from "./wingman/sortie.js";
export { setWingmanHudVisible, wingmanStatus } from "./wingman/status.js";
export { updateWingman } from "./wingman/update-wingman.js";
