/** Where the swarms are built. */

import { enemy } from "./enemy.js";

export const droneFactory = enemy("drone_factory", "Drone factory", () => ({
  caption: "The sawtooth-roofed hall, launch rails and the drone store among the city.",
  description:
    "A long sawtooth-roofed factory hall, three launch rails and a drone store on a concrete yard with two AA guns, among the buildings of a major city.",
  purpose: "<p>Builds the drones of the swarm attacks. It counts toward clearing its sector.</p>",
  engagement: "<p>Every factory destroyed makes the swarms rarer and smaller.</p>",
}));
