/** Draws the enemy's units and compounds in view, once a frame. */

import { HEADING_FRAMES } from "../../core/constants.js";
import { isNearView } from "../../core/screen/camera.js";
import { targetsNearView } from "../../core/world/near-view.js";
import { kindOf, type TargetBody } from "../../core/world/target-kinds.js";
import type { Compound, LandUnit, Vessel, WorldTarget } from "../../core/world/world-target.js";
import { drawCompound, hideFarCompounds } from "../compounds/draw-compound.js";
import { HULL_KINDS } from "../sea/hull-kinds.js";
import { hullFrame } from "../sea/hull-points.js";
import { drawSeaWreck, VESSEL_SIZES } from "../sea/sea-wreck.js";
import { drawTank } from "../vehicles/tank-sprites.js";
import { drawVehicle } from "../vehicles/vehicle-sprites.js";
import { looksWhole } from "../wrecks.js";
import { beginUnits, endUnits, lookWhereItStands, showUnit } from "./unit-sprites.js";

/** A unit this far outside the view may still show, lifted into it by high ground, world units. */
const MARGIN = 1000;

function drawVessel(vessel: Vessel): void {
  if (!looksWhole(vessel)) {
    drawSeaWreck(vessel);
    return;
  }
  const { textures } = HULL_KINDS[vessel.type];
  if (textures.length < HEADING_FRAMES) return;
  showUnit(textures[hullFrame(vessel)], vessel, VESSEL_SIZES[vessel.type]);
}

type Draw = ((target: WorldTarget) => void) | null;
const drawLandUnit: Draw = (unit) => {
  if (!drawVehicle(unit as LandUnit)) drawTank(unit as LandUnit);
};

/** Aircraft and bridges have layers of their own, and a compound draws its parts. */
const DRAWINGS: Readonly<Record<TargetBody, Draw>> = {
  site: drawLandUnit,
  vehicle: drawLandUnit,
  tank: drawLandUnit,
  hull: (vessel) => drawVessel(vessel as Vessel),
  compound: (compound) => drawCompound(compound as Compound),
  part: null,
  fighter: null,
  drone: null,
  marked: null,
  bridge: null,
};

export function drawTargets(): void {
  beginUnits();
  for (const target of targetsNearView()) {
    if (!isNearView(target, MARGIN)) continue;
    lookWhereItStands(target);
    DRAWINGS[kindOf(target).body]?.(target);
  }
  endUnits();
  hideFarCompounds(MARGIN);
}
