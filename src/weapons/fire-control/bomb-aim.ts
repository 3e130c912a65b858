/** Shows where a free-fall bomb would land, or the zone that the cluster bomb would strike. */

import { weaponNamed } from "../../core/arsenal/arsenal.js";
import { type Point, pointAlong, radians } from "../../core/geometry.js";
import { drawnJet } from "../../core/jet/drawn-jet.js";
import { player } from "../../core/jet/player.js";
import { camera } from "../../core/screen/camera.js";
import { cannonAimGraphics } from "../../core/screen/layers.js";
import { onGround } from "../../world/index.js";
import { cbuZone } from "../blasts/cluster-zone.js";
import { playerShooter } from "../shooters.js";
import { bombReach, isCluster } from "../trigger/bomb-shots.js";
import { isWaiting } from "../trigger/cooldown.js";
import { canAim, selectedWeapon } from "./aiming.js";
import { type GlowLook, strokeGlowing } from "./green-lines.js";
import { GreenMark } from "./green-marks.js";

/** Of a free-fall bomb: a ring with a cross in it. */
const aimMark = new GreenMark(
  (context) => context.circle(0, 0, 30).moveTo(0, -27).lineTo(0, 27).moveTo(-27, 0).lineTo(27, 0),
  { widths: [10, 5, 2.5], alphas: [0.15, 0.3, 1] },
);

const ZONE_GLOW: GlowLook = { widths: [8, 4, 2], alphas: [0.1, 0.2, 0.85] };
/** Of either mark while the racks are not ready. */
const DIM = 0.3;
let drawnZoom = 0;

/** The zone as it lies ahead of a jet that flies north. */
function drawZone(): void {
  if (camera.zoom === drawnZoom) return;
  drawnZoom = camera.zoom;
  cannonAimGraphics.clear();
  const { along, across } = cbuZone();
  strokeGlowing(cannonAimGraphics, (zone) => zone.rect(-across / 2, -along / 2, across, along), ZONE_GLOW);
}

/** The answer is where the mark lies this frame. It is dim until the next bomb can go. */
export function drawBombAim(): Readonly<Point> | null {
  const name = selectedWeapon();
  const isFreeFall = canAim() && name !== undefined && weaponNamed(name).family === "free-fall-bomb";
  const hasZone = isFreeFall && isCluster(name);
  cannonAimGraphics.visible = isFreeFall && hasZone;
  if (!isFreeFall) return null;
  const { heading, shadowX, shadowY } = drawnJet;
  const aim = pointAlong({ x: shadowX, y: shadowY }, heading, bombReach(name, player.currentSpeed));
  const impact = { x: aim.x, y: onGround(aim).y };
  const alpha = isWaiting(playerShooter, weaponNamed(name)) ? DIM : 1;
  if (hasZone) {
    drawZone();
    cannonAimGraphics.position.copyFrom(impact);
    cannonAimGraphics.rotation = radians(heading);
    cannonAimGraphics.alpha = alpha;
  } else aimMark.place(impact).alpha = alpha;
  return impact;
}
