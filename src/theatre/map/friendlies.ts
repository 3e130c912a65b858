/** Our own on the theatre map: the ship and its course, the jet, the wingman, the rescue helicopter, the tanker. */

import { carrier, carrierPivotWorld } from "../../core/carrier.js";
import { THEATER_SIZE } from "../../core/constants.js";
import { gameState } from "../../core/game-state.js";
import type { Pose } from "../../core/geometry.js";
import { carrierAnchored, wingmanName } from "../../core/mission.js";
import { player, playerCentreX, playerCentreY } from "../../core/player.js";
import { tanker } from "../../core/tanker.js";
import { carrierPathX } from "../../flight/index.js";
import { jollyInAir, sabreOnMap } from "../../friendly/index.js";
import { TacticalIcons } from "../../hud/index.js";
import { FRIENDLY, JOLLY, mapIcon, ROUTE, TANKER, WINGMAN_DOWN } from "./map-icons.js";
import { haloText, LABEL_FONT, type MapView } from "./map-view.js";

/** Spacing of the drawn course, world units. */
const COURSE_STEP = 2000;

/** The ship's way ahead: what is left of a reroute, else its planned course. */
export function drawCarrierRoute({ ctx, scaleX, scaleY }: MapView): void {
  if (!carrier.active) return;
  const pivot = carrierPivotWorld();
  ctx.save();
  ctx.setLineDash([8, 6]);
  ctx.strokeStyle = ROUTE;
  ctx.lineWidth = 2.5;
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

/** Everyone else in the air, or waiting for the helicopter. */
export function drawLiveMarks({ ctx, scaleX, scaleY }: MapView): void {
  ctx.font = LABEL_FONT;
  ctx.textAlign = "center";
  ctx.textBaseline = "bottom";
  const sabre = sabreOnMap();
  if (sabre) {
    const isDown = "down" in sabre;
    const x = sabre.x * scaleX;
    const y = sabre.y * scaleY;
    mapIcon(ctx, isDown ? "sabre_down" : "sabre", x, y, { heading: isDown ? 0 : sabre.heading });
    const name = wingmanName().toUpperCase();
    haloText(ctx, isDown ? `${name} (DOWN)` : name, x, y - 8, isDown ? WINGMAN_DOWN : FRIENDLY);
  }
  const jolly = jollyInAir();
  if (jolly) {
    mapIcon(ctx, "jolly", jolly.x * scaleX, jolly.y * scaleY);
    haloText(ctx, "JOLLY ONE", jolly.x * scaleX, jolly.y * scaleY - 7, JOLLY);
  }
  if (tanker.active) {
    mapIcon(ctx, "tanker", tanker.x * scaleX, tanker.y * scaleY);
    haloText(ctx, "TANKER", tanker.x * scaleX, tanker.y * scaleY - 7, TANKER);
  }
}

/** Where the player is: in flight on a live map, else where the last sortie ended. */
export function playerPose({ live, theater }: MapView): Pose | null {
  if (live) return { x: playerCentreX(), y: playerCentreY(), heading: player.heading };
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
