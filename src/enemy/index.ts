/** The door to the enemy: compounds, vehicles, ships and fighters, their fire, and the radar picture of them. */

export { initFighterWreckSprites } from "./air/break-up.js";
export { drawFighters } from "./air/draw-fighters.js";
export { fighterLift } from "./air/ground-run.js";
export { fightersLoad, fightersSave } from "./air/saved-fighters.js";
export { compoundAttacked, updateShelters } from "./air/scrambles.js";
export { giveShelter, isShelter } from "./air/shelters.js";
export { clearFighterWrecks } from "./air/shot-down.js";
export { coastalNewSortie, updateCoastal } from "./coast/batteries.js";
export { onKill, sendNearestUnits } from "./command.js";
export { newCityCompound, placeCityCompound } from "./compounds/city-compounds.js";
export {
  berthPort,
  buildCompound,
  layoutCompound,
  newCompound,
  settleCompound,
  snapTo45,
} from "./compounds/compound.js";
export { cityBoxes, preparePad } from "./compounds/draw-compound.js";
export { partBase } from "./compounds/part-points.js";
export { isOnQuay } from "./compounds/quays.js";
export { resetCompoundLayers } from "./compounds/reset-compounds.js";
export { drawTargets } from "./drawing/draw-targets.js";
export { drawDrones, initDroneSprites } from "./drones/draw-drones.js";
export { droneGround } from "./drones/low-drone.js";
export { locksOnJet } from "./fire/lock-on.js";
export { radarNewSortie } from "./radar-picture.js";
export { keepRight } from "./roads/driving/drive-on.js";
export { isBridgeDown } from "./roads/network/fallen-bridges.js";
export { landOf } from "./roads/network/lands.js";
export { lineLength } from "./roads/network/lines.js";
export { seekRoad } from "./roads/network/nearest-road.js";
export { pieceRoadsIn, pieceRoadsOut, resetRoadnet } from "./roads/network/network-roads.js";
export { sendColumnOver, sendOverLine } from "./roads/orders/column.js";
export { putAlong } from "./roads/orders/half-way.js";
export { driveForTasking, stopForGood, vehiclesNewSortie } from "./roads/orders/orders.js";
export { vehicleLoad, vehicleSave } from "./roads/orders/saved-units.js";
export { clearRoadsOf, sendTo } from "./roads/orders/send-units.js";
export { isCutOff } from "./roads/routes/route-planner.js";
export { wayFrom } from "./roads/routes/way-from.js";
export { anyOf, byLength, placesAt, searchWays } from "./roads/routes/ways.js";
export { vesselsTick } from "./sea/hulls.js";
export { sailOn } from "./sea/patrol.js";
export { fitSeaPatrol } from "./sea/patrol-fit.js";
export { clearSeaWrecks, initWreckSprites } from "./sea/sea-wreck.js";
export { moveVessel, steerVessel } from "./sea/steer-vessel.js";
export { emitVesselWake, resetVesselWakes, updateVesselWakes } from "./sea/vessel-wakes.js";
export { takeOut } from "./take-out.js";
export { updateTargetDetection } from "./update-targets.js";
export { assignGarrisons, townGarrison } from "./vehicles/garrisons.js";
export { speedOf } from "./vehicles/on-the-road.js";
export { newVehicle, spawnVehicles, vehicleCounts } from "./vehicles/spawn-vehicles.js";
export { initVehicleSprites } from "./vehicles/vehicle-sprites.js";
