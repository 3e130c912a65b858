/** The door to the enemy's forces. */

export { makeCityHQ, makeDroneFactory, placeCityHQ } from "./compounds/city-compounds.js";
export { buildCompound, newCompound, settleCompound, snapTo45 } from "./compounds/compound.js";
export { compoundSprites, initCompoundSprites } from "./compounds/compound-data.js";
export { partDestroyed, rearm } from "./compounds/compound-loss.js";
export {
  checkSector,
  cityBoxes,
  coastalNewSortie,
  compoundAttacked,
  drawDrones,
  droneGround,
  fightersLoad,
  fightersSave,
  groundHeight,
  gunVictim,
  initDroneSprites,
  initVehicleSprites,
  moveVessel,
  onKill,
  partBaseY,
  pieceRoadsIn,
  pieceRoadsOut,
  reachOf,
  reportDetection,
  resetCompoundLayers,
  resetRoadnet,
  sectorOf,
  sendNearestUnits,
  steerVessel,
  updateCoastal,
  updateSamTruck,
  updateShelters,
  updateTargetDetection,
  type Victim,
  vehicleLoad,
  vehicleSave,
  vehiclesNewSortie,
  vesselEmitterPos,
  vesselsTick,
} from "./pending.js";
export { assignGarrisons, townGarrison } from "./vehicles/garrisons.js";
export { newVehicle, spawnVehicles, vehicleCounts } from "./vehicles/spawn-vehicles.js";
