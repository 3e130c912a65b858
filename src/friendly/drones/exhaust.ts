/** What a drone leaves in the air: its afterburner's flame, vapour in hard turns, and smoke once it is hit. */

import { JET_FLIGHT_SCALE, speedTurnK } from "../../core/constants.js";
import { player } from "../../core/jet/player.js";
import { type CcaDrone, wingman } from "../../core/sortie/wingman.js";
import { emitFlame, emitWingVapor, trailWounds } from "../../flight/index.js";
import { TURN } from "../performance.js";
import { droneAirborne, isAloft } from "./flight.js";
import { droneNozzle } from "./picture.js";

const SPOOLING = 0.08;
const LIT = 0.05;
/** Alone it lights the burner above this speed, units a tick. */
const BURNER_SPEED = 10.5;
const FLAME_SCALE = JET_FLIGHT_SCALE / 2;
/** Half its span and how far behind its middle the tips lie, metres. */
const SEMI_SPAN = 4.2;
const TIPS_AFT = 2.3;

/** In its slot it follows the leader's. */
function wantedBurner(drone: CcaDrone): number {
  if (!isAloft(drone)) return 0;
  if (drone.state !== "wing") return drone.speed > BURNER_SPEED ? 1 : 0;
  return drone.id === "wing" ? wingman.ab : player.afterburnerIntensity;
}

function trailFlame(drone: CcaDrone): void {
  const nozzle = droneNozzle(drone.heading, drone.bank);
  if (!nozzle) return;
  emitFlame({
    x: drone.x + nozzle.x,
    y: drone.y + nozzle.y,
    deg: drone.heading,
    intensity: drone.ab,
    scale: FLAME_SCALE,
    speed: drone.speed,
    stepX: drone.x - drone.prevX,
    stepY: drone.y - drone.prevY,
  });
}

export function trailDrone(drone: CcaDrone): void {
  drone.ab += (wantedBurner(drone) - drone.ab) * SPOOLING;
  if (droneAirborne(drone)) trailWounds(drone);
  if (!isAloft(drone)) return;
  if (drone.ab > LIT) trailFlame(drone);
  emitWingVapor(drone, SEMI_SPAN, TIPS_AFT, TURN * speedTurnK(drone.speed));
}
