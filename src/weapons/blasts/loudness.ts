/** How loud a missile's blast is heard from the jet. */

import { sensorOf } from "../../core/arsenal/arsenal.js";
import type { Sensor } from "../../core/arsenal/weapon.js";
import { VIEW_SQUASH } from "../../core/constants.js";
import { away } from "../../core/geometry.js";
import { playerCentre } from "../../core/jet/player.js";
import { camera, view } from "../../core/screen/camera.js";
import type { Missile } from "../../core/sortie/projectile.js";
import { wingAudible } from "../../friendly/index.js";

/** The long-range missiles are heard fading out to this distance, world units, and no fainter than this. */
const FAINTEST_AT = 20_000;
const FAINTEST = 0.2;
const LONG_RANGE: ReadonlySet<Sensor | null> = new Set(["emitter", "compound", "radar"]);

export function impactVol(missile: Missile): number {
  const { x, y, name, fromWingman } = missile;
  if (fromWingman) return wingAudible(x, y);
  if (!LONG_RANGE.has(sensorOf(name))) return 1;
  const right = camera.x + view.w;
  const bottom = camera.y + view.h / VIEW_SQUASH;
  const outside = Math.hypot(Math.max(camera.x - x, 0, x - right), Math.max(camera.y - y, 0, y - bottom));
  if (outside === 0) return 1;
  const distance = away(missile, playerCentre());
  const edge = Math.max(0, distance - outside);
  const share = Math.min(1, (distance - edge) / Math.max(1, FAINTEST_AT - edge));
  return 1 - (1 - FAINTEST) * share;
}
