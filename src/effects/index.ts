/** The door to effects: blasts, fire and smoke, particles, shots in flight, sea and sky. */

export { burn } from "./blasts/burn-sites.js";
export { explode, wreckEffects } from "./blasts/explode.js";
export { hitSparks, roundStrikes } from "./blasts/sparks.js";
export { clouds, initClouds } from "./clouds.js";
export { aircraftTint, drawHaze, hazeAt, newHaze, newTurn } from "./drawing/aircraft-haze.js";
export { drawFx } from "./drawing/draw-fx.js";
export { initFx } from "./drawing/effect-sets.js";
export { setupFxLayers } from "./drawing/fx-layers.js";
export { PlacedShape } from "./drawing/placed-shape.js";
export { StampBatch } from "./drawing/stamp-batch.js";
export { addEffectSamples } from "./drawing/warm-up.js";
export { drawEjection, initEjectionSprites } from "./ejection/draw-ejection.js";
export { pilotDown } from "./ejection/ejection.js";
export { hideHelicopter, newHelicopter, showHelicopter } from "./ejection/helicopter.js";
export { rescueActive, startRescue } from "./ejection/rescue-flight.js";
export { ejectionFocus, resetEjection, updateEjection } from "./ejection/update-ejection.js";
export { muzzleFlash } from "./ordnance/flames.js";
export { launchBlast } from "./ordnance/launch-blast.js";
export { contrailStep, endContrail } from "./ordnance/missile-trail.js";
export { beginOrdnance, drawOrdnance, endOrdnance, initOrdnanceSprites } from "./ordnance/weapon-sprites.js";
export { drawParticles } from "./particles/draw-particles.js";
export { addParticle, updateParticles } from "./particles/particle-list.js";
export { createParticleTextures } from "./particles/particle-textures.js";
export { rumble } from "./rumble.js";
export { clearFade, fadeThen } from "./screen-fade.js";
export { addWakeRow, advanceWake, ageWake, layWakeBack, newWake } from "./sea/long-wake.js";
export { initSea, updateSea } from "./sea/sea.js";
export { seaRock, seaWaveVolume } from "./sea/sea-state.js";
export { jetWash } from "./smoke/jet-wash.js";
export { puff, puffKind } from "./smoke/puffs.js";
export {
  clearPlumes,
  endPlume,
  plumeLoad,
  plumeSave,
  plumesNewSortie,
  smokePlume,
} from "./smoke/smoke-columns.js";
export { initTiltShift, updateTiltShift } from "./tilt-shift.js";
export { clearFx, fxCounts, updateFx } from "./update-fx.js";
export { ensureForecast, forecastLabel, lockNextForecast, setForecastKeeper } from "./weather/forecast.js";
export { forecastNewSortie, updateForecast } from "./weather/forecast-flight.js";
export { overlayGrade, setOverlayGradeBox } from "./weather/ground-grade.js";
export { initWeather, setWeatherClouds, sunlight, unitLight, updateWeather } from "./weather/weather.js";
