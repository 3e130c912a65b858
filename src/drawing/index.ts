/** The door to the frame's drawing: the hub, particles, wakes, and trees in view. */

export { initBridgeSprites } from "./draw-bridges.js";
export { render, renderBelowLaptop } from "./frame.js";
