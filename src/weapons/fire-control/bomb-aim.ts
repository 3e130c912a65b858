/** Shows where a free-fall bomb would land, or the zone that the cluster bomb would strike. */

import { weaponNamed } from "../../core/arsenal/arsenal.js";
import type { Point } from "../../core/geometry.js";
import { drawnJet } from "../../core/jet/drawn-jet.js";
import { player } from "../../core/jet/player.js";
import { bombIndicatorSprite, cannonAimGraphics } from "../../core/screen/layers.js";
import { onTerrain } from "../../world/index.js";
import { cbuZone } from "../blasts/cluster-zone.js";
import { bombReach, isCluster } from "../trigger/bomb-shots.js";
import { canAim, selectedWeapon } from "./aiming.js";

/** The zone as it lies ahead of a jet that flies north. */
function drawZone(): void {
  const { along, across } = cbuZone();
  for (const [width, alpha] of [
    [8, 0.1],
    [2, 0.65],
  ])
    cannonAimGraphics.rect(-across / 2, -along / 2, across, along).stroke({ color: 0x00ff00, width, alpha });
}

const impact: Point = { x: 0, y: 0 };

/** The answer is where the mark lies this frame. */
export function drawBombAim(): Readonly<Point> | null {
  const name = selectedWeapon();
  const isFreeFall = canAim() && name !== undefined && weaponNamed(name).family === "free-fall-bomb";
  const hasZone = isFreeFall && isCluster(name);
  if (bombIndicatorSprite) bombIndicatorSprite.visible = isFreeFall && !hasZone;
  cannonAimGraphics.visible = isFreeFall && hasZone;
  if (!isFreeFall) return null;
  const heading = (drawnJet.heading * Math.PI) / 180;
  const sin = Math.sin(heading);
  const cos = Math.cos(heading);
  const reach = bombReach(name, player.currentSpeed);
  impact.x = drawnJet.shadowX + sin * reach;
  impact.y = drawnJet.shadowY - cos * reach;
  impact.y = onTerrain(impact).y;
  if (hasZone) {
    if (cannonAimGraphics.context.instructions.length === 0) drawZone();
    cannonAimGraphics.position.copyFrom(impact);
    cannonAimGraphics.rotation = heading;
  } else bombIndicatorSprite?.position.copyFrom(impact);
  return impact;
}
