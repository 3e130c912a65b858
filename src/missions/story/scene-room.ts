/** The room in which a scene plays: aboard the ship, or at the airfield where the jet stands. */

import { gameState } from "../../core/campaign/game-state.js";

const SHIP_ROOM = "ship_day";
const FIELD_ROOMS = [
  "field_ops_morning",
  "field_ops_noon",
  "field_ops_dusk",
  "field_crew_day",
  "field_crew_evening",
  "field_crew_night",
] as const;
export type Room = typeof SHIP_ROOM | (typeof FIELD_ROOMS)[number];

/** An airfield always has the same room. */
export function sceneRoom(): Room {
  const { isLandingAtAirport, airportId } = gameState.landedLocation;
  if (!isLandingAtAirport || airportId === null) return SHIP_ROOM;
  let hash = 0;
  for (const letter of String(airportId)) hash = (hash * 31 + letter.charCodeAt(0)) >>> 0;
  return FIELD_ROOMS[hash % FIELD_ROOMS.length];
}

export function placeLine(room: Room): string {
  if (room === SHIP_ROOM) return "READY ROOM · DAVER";
  return `${room.startsWith("field_ops") ? "OPERATIONS" : "CREW"} ROOM · FORWARD AIRFIELD`;
}

/** When it is, from a scene's setting, which may name the ready room first. */
export function timeLine(setting: string): string {
  return setting.replace(/^ready room,?\s*/i, "").toUpperCase();
}
