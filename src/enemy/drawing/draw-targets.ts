/** Draws the enemy's units and compounds in view, once a frame. */

import { HEADING_FRAMES } from "../../core/constants.js";
import { boatAtlasTextures, shipAtlasTextures } from "../../core/pictures/sprite-registry.js";
import { isTargetNearView } from "../../core/screen/camera.js";
import { worldTargets } from "../../core/world/world-lists.js";
import type { Compound, LandUnit, Vessel, WorldTarget } from "../../core/world/world-target.js";
import { drawCompound, hideFarCompounds } from "../compounds/draw-compound.js";
import { hullFrame } from "../sea/hull-points.js";
import { drawSeaWreck, VESSEL_SIZES } from "../sea/sea-wreck.js";
import { drawTank } from "../vehicles/tank-sprites.js";
import { drawVehicle } from "../vehicles/vehicle-sprites.js";
import { looksWhole } from "../wrecks.js";
import { beginUnits, endUnits, showUnit } from "./unit-sprites.js";

/** A unit this far outside the view may still show, lifted into it by high ground, world units. */
const MARGIN = 1000;

function drawVessel(vessel: Vessel): void {
  if (!looksWhole(vessel)) {
    drawSeaWreck(vessel);
    return;
  }
  const isShip = vessel.type === "ship";
  const textures = isShip ? shipAtlasTextures : boatAtlasTextures;
  if (textures.length < HEADING_FRAMES) return;
  showUnit(textures[hullFrame(vessel)], vessel, VESSEL_SIZES[vessel.type]);
}

function drawTarget(target: WorldTarget): void {
  switch (target.type) {
    case "ground":
    case "sam":
      if (!drawVehicle(target as LandUnit)) drawTank(target as LandUnit);
      break;
    case "ship":
    case "boat":
      drawVessel(target as Vessel);
      break;
    default:
      if (target.compound === true) drawCompound(target as Compound);
  }
}

export function drawTargets(): void {
  beginUnits();
  for (let i = 0; i < worldTargets.length; i++) {
    const target = worldTargets[i];
    if (isTargetNearView(target, MARGIN)) drawTarget(target);
  }
  endUnits();
  hideFarCompounds(MARGIN);
}
