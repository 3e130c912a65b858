/** The door to the frame's drawing: the hub, particles, wakes, and trees in view. */

export {
  createParticleTextures,
  drawLongWake,
  drawParticles,
  emitCarrierWake,
  emitGunSmoke,
  emitVesselWake,
  emitWingVapor,
  prewarmChurn,
  render,
  resetVesselWakes,
  updateParticles,
  updateTrees,
  updateVesselWakes,
} from "./pending.js";
