/** A missile as it leaves: its speed and life are its record's, before the guidance scales them. */

import { flightOf, sensorOf } from "../../core/arsenal/arsenal.js";
import { chance } from "../../core/chance.js";
import { PIXELS_PER_MILE } from "../../core/constants.js";
import { fromFrame } from "../../core/geometry.js";
import { newMissile } from "../../core/sortie/new-shot.js";
import type { Missile } from "../../core/sortie/projectile.js";
import { isWorldTarget } from "../../core/world/world-target.js";
import { tableDamage } from "../loadout/payload-manager.js";
import type { Shooter, ShooterPose } from "../shooter.js";

/** Share of radar missiles that cannot miss while the jet's radar holds the lock. */
const SURE_P = 0.9;

/** Hardly faster than the jet, a cruise missile would stay hidden under it: it is let go beside a wing, world units off. */
const PYLON = 66;

export function missileShot({ lock, rounds }: Shooter, name: string, from: Readonly<ShooterPose>): Missile {
  const { speed, turnRate, flyMi, accuracy, damage, hasJetEngine } = flightOf(name);
  const { target } = lock;
  const aside = hasJetEngine ? (rounds(name) % 2 === 0 ? PYLON : -PYLON) : 0;
  const pylon = fromFrame({ ahead: 0, right: aside }, from.heading);
  const velocity = fromFrame({ ahead: speed, right: 0 }, from.heading);
  return newMissile({
    name,
    x: from.x + pylon.x,
    y: from.y + pylon.y,
    vx: velocity.x,
    vy: velocity.y,
    target,
    turnRate,
    lifespan: Math.ceil((flyMi * PIXELS_PER_MILE) / speed),
    damage: damage ?? tableDamage(name),
    accuracy,
    pk: sensorOf(name) === "radar" && chance() < SURE_P,
    // Its arrival destroys the whole compound.
    strike: target !== null && isWorldTarget(target) && target.compound === true,
  });
}
