/** The two who fire: the player in his jet, and the wingman in hers. */

import { CANNON } from "../core/arsenal/guns-and-bombs.js";
import { JET_FLIGHT_SCALE, PIXELS_PER_MILE, SHADOW_OFFSET } from "../core/constants.js";
import { away } from "../core/geometry.js";
import { player, playerCentre } from "../core/jet/player.js";
import { isOnScreen } from "../core/screen/camera.js";
import { wingman } from "../core/sortie/wingman.js";
import { jetHidden } from "../world/index.js";
import { newShooter, type ShooterPose } from "./shooter.js";

function jetPose(): ShooterPose {
  const { heading, currentSpeed, shadowOffsetMultiplier: height, visualScale } = player;
  const { x, y } = playerCentre();
  const gx = x + SHADOW_OFFSET.x * height;
  const gy = y + SHADOW_OFFSET.y * height;
  return { x, y, heading, speed: currentSpeed, gx, gy, size: visualScale / JET_FLIGHT_SCALE };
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

function wingmanPose(): ShooterPose {
  const { x, y, heading, speed } = wingman;
  return { x, y, heading, speed, gx: x + SHADOW_OFFSET.x, gy: y + SHADOW_OFFSET.y, size: 1 };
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
