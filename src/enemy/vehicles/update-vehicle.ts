/** A wheeled vehicle near the jet: it drives about unless it has other orders, and its turret rests between fights. */

import { between, chance } from "../../core/chance.js";
import { angleBetween } from "../../core/geometry.js";
import type { LandUnit } from "../../core/world/world-target.js";
import { addParticle } from "../../effects/index.js";
import { onGround } from "../../world/index.js";
import { isLauncherUp } from "../fire/sam-truck.js";
import { GUN_RANGE } from "../fire/unit-fire.js";
import { gunVictim, isInReach } from "../fire/victim.js";
import { isUnderOrders } from "../roads/orders/orders.js";
import { stroll } from "./stroll.js";

/** Radians a tick. */
const TURRET_TURN = 0.02;
/** Chance of a cloud of dust in a tick of driving, and how far behind the middle it rises, world units. */
const DUST_RATE = 0.08;
const TAIL = 14;
const DUST = { r: 170, g: 150, b: 110, a: 0.45 };

export function updateVehicle(vehicle: LandUnit): void {
  const { x, y } = vehicle;
  if (!vehicle.parked && !vehicle.halted && !isUnderOrders(vehicle) && typeof vehicle.road === "number")
    stroll(vehicle);
  if (vehicle.x !== x || vehicle.y !== y || vehicle.route) raiseDust(vehicle);
  if (!isEngaged(vehicle)) restTurret(vehicle);
}

/** Its fire lays the gun. */
function isEngaged(vehicle: LandUnit): boolean {
  if (isLauncherUp(vehicle)) return true;
  return !vehicle.unarmed && isInReach(vehicle) && gunVictim(vehicle, GUN_RANGE) !== null;
}

function restTurret(vehicle: LandUnit): void {
  const rest = vehicle.turretAim ?? vehicle.rotation ?? 0;
  const bearing = vehicle.turretRotation ?? rest;
  const off = angleBetween(bearing, rest);
  vehicle.turretRotation = Math.abs(off) < TURRET_TURN ? rest : bearing + Math.sign(off) * TURRET_TURN;
}

function raiseDust(vehicle: LandUnit): void {
  if (vehicle.halted || vehicle.fighting || chance() >= DUST_RATE) return;
  const { heading } = vehicle;
  const { x, y } = onGround({
    x: vehicle.x - Math.cos(heading) * TAIL,
    y: vehicle.y - Math.sin(heading) * TAIL,
  });
  addParticle("smoke", {
    x,
    y,
    size: between(2, 5),
    lifespan: 50,
    vx: between(-0.3, 0.3),
    vy: between(-0.3, 0.3),
    color: DUST,
    shrinkRate: -0.05,
  });
}
