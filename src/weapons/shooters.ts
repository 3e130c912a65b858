/** The two who fire: the player in his jet, and the wingman in hers. */

import { CANNON } from "../core/arsenal/guns-and-bombs.js";
import { JET_FLIGHT_SCALE, PIXELS_PER_MILE, SHADOW_OFFSET } from "../core/constants.js";
import { away } from "../core/geometry.js";
import { player, playerCentre } from "../core/jet/player.js";
import { isOnScreen } from "../core/screen/camera.js";
import { wingman } from "../core/sortie/wingman.js";
import { jetHidden } from "../world/index.js";
import { newShooter, type ShooterPose } from "./shooter.js";

const newPose = (): ShooterPose => ({ x: 0, y: 0, heading: 0, speed: 0, gx: 0, gy: 0, size: 1 });

const jet = newPose();

function jetPose(): Readonly<ShooterPose> {
  const height = player.shadowOffsetMultiplier;
  Object.assign(jet, playerCentre());
  jet.heading = player.heading;
  jet.speed = player.currentSpeed;
  jet.gx = jet.x + SHADOW_OFFSET.x * height;
  jet.gy = jet.y + SHADOW_OFFSET.y * height;
  jet.size = player.visualScale / JET_FLIGHT_SCALE;
  return jet;
}

export const playerShooter = newShooter({
  by: "lead",
  pose: jetPose,
  rounds: (weapon) => player.weaponQuantities[player.weapons.indexOf(weapon)] ?? 0,
  take(weapon) {
    player.weaponQuantities[player.weapons.indexOf(weapon)]--;
  },
  // He sees through the helmet what the screen shows.
  sees: isOnScreen,
  isRadarBlind: jetHidden,
});

/** How far the wingman makes out a target by eye, world units. */
const WINGMAN_SIGHT = 3 * PIXELS_PER_MILE;

const hers = newPose();

function wingmanPose(): Readonly<ShooterPose> {
  const { x, y, heading, speed } = wingman;
  hers.x = x;
  hers.y = y;
  hers.heading = heading;
  hers.speed = speed;
  hers.gx = x + SHADOW_OFFSET.x;
  hers.gy = y + SHADOW_OFFSET.y;
  return hers;
}

export const wingmanShooter = newShooter({
  by: "wing",
  pose: wingmanPose,
  rounds: (weapon) => (weapon === CANNON ? wingman.cannon : (wingman.weapons[weapon] ?? 0)),
  take(weapon) {
    if (weapon === CANNON) wingman.cannon--;
    else wingman.weapons[weapon]--;
  },
  sees: (point, margin = 0) => away(point, wingman) <= WINGMAN_SIGHT + margin,
  isRadarBlind: () => false,
});
