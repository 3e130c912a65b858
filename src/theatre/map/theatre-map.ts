/** The campaign map: the whole theatre on one square, for the laptop, the cockpit and every wall. */

import { isSecured } from "../../core/campaign/mission.js";
import type { Island } from "../../core/world/island.js";
import type { Theatre } from "../../core/world/theatre.js";
import { contestedSector } from "../../missions/index.js";
import { outlinePaths } from "./borders.js";
import { drawCarrier, drawCarrierRoute, drawLiveMarks, drawPlayerMarker, playerPose } from "./friendlies.js";
import { drawGround } from "./ground-picture.js";
import { IconStamps } from "./map-icons.js";
import { drawMapKey } from "./map-key.js";
import { type MapOptions, type MapView, mapView } from "./map-view.js";
import { drawRemnantHints } from "./remnant-hints.js";
import { drawNames, placeNamesAndKey } from "./sector-labels.js";

const CONTESTED = "#ffaa00";
/** The dark edge of a white border, which keeps it readable on snow. */
const EDGE = "rgba(15, 25, 35, 0.5)";
const EDGE_WIDTH = 1;
const UNNAMED: ReturnType<typeof placeNamesAndKey> = { names: [], key: null };

export function drawTheaterMap(
  theater: Theatre,
  ctx: CanvasRenderingContext2D,
  w: number,
  h: number,
  options: MapOptions,
): void {
  const view = mapView(theater, ctx, w, h, options);
  const { live } = options;
  const selected = options.noSelect ? null : theater.selectedIsland;
  ctx.save();
  // The ground and the symbols are pictures made for these very pixels.
  ctx.imageSmoothingEnabled = false;
  if (drawGround(view)) {
    drawBorders(view, selected);
    drawSites(view);
    drawRemnantHints(view);
    drawCarrierRoute(view);
    drawCarrier(view);
    const player = playerPose(view);
    const { names, key } = options.unnamed ? UNNAMED : placeNamesAndKey(view, player);
    drawNames(view, names);
    if (live) drawLiveMarks(view);
    if (player) drawPlayerMarker(view, player);
    if (key) drawMapKey(ctx, key);
  }
  ctx.restore();
}

/** Sectors that are ours, contested or selected stand out over their neighbours' plain borders. */
function drawBorders(view: MapView, selected: Island | null): void {
  const { ctx, theater, lineK } = view;
  if (selected) {
    ctx.fillStyle = "rgba(255, 255, 255, 0.28)";
    ctx.fill(outlinePaths(view, selected).land);
  }
  ctx.lineJoin = "bevel";
  const stroke = (island: Island): void => {
    const isContested = contestedSector(island.name);
    const isOurs = isSecured(island.name);
    if (!isContested && !isOurs && island !== selected) return;
    const { border } = outlinePaths(view, island);
    const width = (isContested || isOurs ? 3 : 2) * lineK;
    ctx.strokeStyle = EDGE;
    ctx.lineWidth = width + 2 * EDGE_WIDTH;
    ctx.stroke(border);
    ctx.strokeStyle = isContested ? CONTESTED : "#fff";
    ctx.lineWidth = width;
    ctx.stroke(border);
  };
  for (const island of theater.islands) if (island !== selected) stroke(island);
  if (selected) stroke(selected);
}

/** The enemy's compounds as far as they have been located, and over them the airfields that they crowd round. */
function drawSites({ ctx, theater, sites, scaleX, scaleY, iconK, lineK }: MapView): void {
  const stamps = new IconStamps(ctx);
  for (const { icon, x, y, alive } of sites) stamps.draw(icon, x * scaleX, y * scaleY, alive, lineK);
  for (const { airports } of theater.islands)
    for (const { x, y } of airports) stamps.draw("airfield", x * scaleX, y * scaleY, true, iconK);
}
