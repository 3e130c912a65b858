/** The door to the drawn frame of the world. */

export { initBridgeSprites, initSnowedBridges } from "./draw-bridges.js";
export { render, renderBelowLaptop } from "./frame.js";
export { followJet } from "./place-camera.js";
export { warmUpFlight } from "./warm-up.js";
