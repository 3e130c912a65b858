/** Our own on the theatre map: the ship and its course, the jet, the wingman, the rescue helicopter, the tanker. */

import { gameState } from "../../core/campaign/game-state.js";
import { carrierAnchored, wingmanName } from "../../core/campaign/mission.js";
import { THEATER_SIZE } from "../../core/constants.js";
import type { Point, Pose } from "../../core/geometry.js";
import { player, playerCentre } from "../../core/jet/player.js";
import { carrier, carrierPivotWorld } from "../../core/ship/carrier.js";
import { tanker } from "../../core/sortie/tanker.js";
import { jollyInAir, sabreOnMap } from "../../friendly/index.js";
import { TacticalIcons } from "../../hud/index.js";
import { carrierPathX } from "../../ship/index.js";
import { FRIENDLY, JOLLY, type MapIcon, mapIcon, ROUTE, TANKER, WINGMAN_DOWN } from "./map-icons.js";
import { haloText, type MapView, setMapType } from "./map-view.js";

/** Spacing of the drawn course, world units. */
const COURSE_STEP = 2000;

/** The ship's way ahead: what is left of a reroute, else its planned course. */
export function drawCarrierRoute({ ctx, scaleX, scaleY, lineK }: MapView): void {
  if (!carrier.active) return;
  const pivot = carrierPivotWorld();
  ctx.save();
  ctx.setLineDash([8 * lineK, 6 * lineK]);
  ctx.strokeStyle = ROUTE;
  ctx.lineWidth = 2.5 * lineK;
  ctx.beginPath();
  ctx.moveTo(pivot.x * scaleX, pivot.y * scaleY);
  for (const [x, y] of carrier.route?.pts.slice(carrier.route.i) ?? []) ctx.lineTo(x * scaleX, y * scaleY);
  if (!carrierAnchored() && !carrier.relocated) {
    // In mission 2 the ship goes no farther north than its holding point.
    const end = gameState.mission === 2 ? Math.min(pivot.y, THEATER_SIZE / 2) : 0;
    for (let y = pivot.y; y > end; y -= COURSE_STEP) ctx.lineTo(carrierPathX(y) * scaleX, y * scaleY);
    ctx.lineTo(carrierPathX(end) * scaleX, end * scaleY);
  }
  ctx.stroke();
  ctx.restore();
}

export function drawCarrier({ ctx, scaleX, scaleY, iconK }: MapView): void {
  if (!carrier.active) return;
  const { x, y } = carrierPivotWorld();
  mapIcon(ctx, "carrier", x * scaleX, y * scaleY, { heading: carrier.heading, scale: iconK });
}

interface LiveMark extends Point {
  icon: MapIcon;
  label: string;
  colour: string;
  heading?: number;
}

/** A label's foot above its symbol's middle. */
export const LABEL_RISE = 8;

/** Everyone else in the air, or waiting for the helicopter. */
export function liveMarks(): LiveMark[] {
  const marks: LiveMark[] = [];
  const sabre = sabreOnMap();
  const name = wingmanName().toUpperCase();
  if (sabre && "down" in sabre)
    marks.push({ icon: "sabre_down", x: sabre.x, y: sabre.y, label: `${name} (DOWN)`, colour: WINGMAN_DOWN });
  else if (sabre) marks.push({ icon: "sabre", ...sabre, label: name, colour: FRIENDLY });
  const jolly = jollyInAir();
  if (jolly) marks.push({ icon: "jolly", x: jolly.x, y: jolly.y, label: "JOLLY ONE", colour: JOLLY });
  if (tanker.active)
    marks.push({ icon: "tanker", x: tanker.x, y: tanker.y, label: "TANKER", colour: TANKER });
  return marks;
}

export function drawLiveMarks(view: MapView): void {
  const { ctx, scaleX, scaleY, lineK } = view;
  setMapType(view);
  ctx.textAlign = "center";
  ctx.textBaseline = "bottom";
  for (const { icon, x, y, label, colour, heading } of liveMarks()) {
    mapIcon(ctx, icon, x * scaleX, y * scaleY, { heading, scale: lineK });
    haloText(view, label, x * scaleX, y * scaleY - LABEL_RISE * lineK, colour);
  }
}

/** Where the player is: in flight on a live map, else where the last sortie ended. */
export function playerPose({ live, theater }: MapView): Pose | null {
  if (live) return { ...playerCentre(), heading: player.heading };
  const { isLandingAtAirport, airportId, heading } = gameState.landedLocation;
  if (!isLandingAtAirport) return { ...carrierPivotWorld(), heading: heading ?? 0 };
  const airport = theater.islands.flatMap(({ airports }) => airports).find(({ id }) => id === airportId);
  return airport ? { x: airport.x, y: airport.y, heading: heading ?? 0 } : null;
}

export function drawPlayerMarker({ ctx, scaleX, scaleY, iconK }: MapView, { x, y, heading }: Pose): void {
  ctx.save();
  ctx.translate(x * scaleX, y * scaleY);
  ctx.scale(iconK, iconK);
  ctx.beginPath();
  ctx.arc(0, 0, 12, 0, Math.PI * 2);
  ctx.fillStyle = "rgba(0, 0, 0, 0.65)";
  ctx.fill();
  ctx.beginPath();
  ctx.arc(0, 0, 9, 0, Math.PI * 2);
  ctx.strokeStyle = FRIENDLY;
  ctx.lineWidth = 2;
  ctx.stroke();
  TacticalIcons.drawIconSurface(ctx, "aircraft", 0, 0, (heading * Math.PI) / 180, FRIENDLY, 5);
  ctx.restore();
}
