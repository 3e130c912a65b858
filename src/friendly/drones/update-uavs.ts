/** The drones' tick. */

import { drones } from "../../core/sortie/wingman.js";
import { trailDrone } from "./exhaust.js";
import { flyDrone } from "./flight.js";

export function updateUavs(): void {
  // Flight goes before the trail: the flame's step is x less prevX, both set there.
  flyDrone(drones.lead);
  trailDrone(drones.lead);
  flyDrone(drones.wing);
  trailDrone(drones.wing);
}
