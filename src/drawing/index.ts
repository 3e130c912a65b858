/** The door to the frame's drawing: the hub, particles, wakes, and trees in view. */

export { render, renderBelowLaptop } from "./frame.js";
export { drawParticles } from "./particles/draw-particles.js";
export { emitAfterburnerParticles, emitGunSmoke } from "./particles/jet-emitters.js";
export { jetNozzle, maneuverNozzle } from "./particles/nozzle.js";
export { createParticleTextures } from "./particles/particle-textures.js";
export { emitVaporParticles, emitWingVapor } from "./particles/wing-vapor.js";
export { StampBatch } from "./stamp-batch.js";
export { emitCarrierWake } from "./wakes/carrier-wake.js";
export { emitVesselWake, resetVesselWakes, updateVesselWakes } from "./wakes/vessel-wakes.js";
