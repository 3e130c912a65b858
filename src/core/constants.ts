/** Units, the projection, the physics step and the small tables that every subsystem reads. */

import { clamp } from "./numbers.js";

/** World units to the mile: every range given in miles is multiplied by it. */
export const PIXELS_PER_MILE = 1000;
/** The same for ranges given in kilometres. */
export const PIXELS_PER_KM = PIXELS_PER_MILE / 1.609344;
/** World units to the metre of everything that stands on the ground at life size: roads, buildings, vehicles. */
export const UNITS_PER_METRE = 4.5;
/** World units to the metre of compounds and airfields, drawn 1.3 times life size so that they read from the air. */
export const COMPOUND_UPM = UNITS_PER_METRE * 1.3;
/** Side of the square theatre in new campaigns and missions, world units. */
export const NEW_THEATER_SIZE = 245_650;
/** Side of the flown theatre, world units. Saves from before the size was stored were played at 400,000. */
export let THEATER_SIZE = 400_000;
export function setTheaterSize(size: number): void {
  THEATER_SIZE = size;
}

/** The view looks down at this angle: an isometric camera, 35.26 degrees above the ground. */
export const VIEW_ELEVATION = Math.atan(1 / Math.SQRT2);
/** Soft cap of the terrain's height, height units; aircraft fly at about 430. */
export const TERRAIN_MAX_HEIGHT = 320;
/** A height h is drawn h × this screen px higher at zoom 1. */
export const TERRAIN_LIFT = Math.cos(VIEW_ELEVATION);
/** A north-south ground distance d spans d × this on the screen. */
export const TERRAIN_FORESHORTEN = Math.sin(VIEW_ELEVATION);
/** The world layer's vertical scale. */
export const VIEW_SQUASH = TERRAIN_FORESHORTEN;
/** Draws a sprite that was rendered at the view's angle upright inside the squashed world layer. */
export const UNSQUASH = 1 / VIEW_SQUASH;
/** A thing a height unit above the ground is drawn this much farther up in the world layer: √2. */
export const LIFT_PER_HEIGHT = TERRAIN_LIFT * UNSQUASH;
/** The world always shows what a screen of this height shows at zoom 1. */
export const VIEW_HEIGHT_PX = 2160;

/** Direction towards the sun on the map (x east, y south), radians: from the north-west. */
export const SUN_AZIMUTH = Math.atan2(-1.2, -1.5);
const SUN_ELEVATION = (32 * Math.PI) / 180;
/** Unit vector towards the sun (x east, y south, z up) for the terrain's shading. */
export const TERRAIN_SUN = [
  Math.cos(SUN_AZIMUTH) * Math.cos(SUN_ELEVATION),
  Math.sin(SUN_AZIMUTH) * Math.cos(SUN_ELEVATION),
  Math.sin(SUN_ELEVATION),
] as const;

/** How far an aircraft at full flying height is drawn above its ground point, screen px at zoom 1. */
const FLYING_HEIGHT_PX = 350;
/** The aircraft's flying height, height units. */
export const HIGH_Z = FLYING_HEIGHT_PX / TERRAIN_LIFT;
/** From a flying aircraft's drawn point to its ground point and shadow, world units. */
export const SHADOW_OFFSET = { x: 50, y: FLYING_HEIGHT_PX * UNSQUASH } as const;

/** The jet's drawn scale in flight. */
export const JET_FLIGHT_SCALE = 0.625;
/** The jet's drawn scale on deck or runway. */
export const JET_GROUND_SCALE = 0.32;
/** The scale of every other aircraft in flight. */
export const AIRCRAFT_SCALE = JET_FLIGHT_SCALE;
/** World units to the metre of an aircraft in flight: all their sheets have 13.4 px to the metre. */
export const AIRCRAFT_UPM = 13.4 * AIRCRAFT_SCALE;
/** Warships are drawn at this times their sheet: hull, wreck halves, emitter points, wake size. */
export const SHIP_SCALE = 2.3;
/** Side of the jet's square sprite frame, px. */
export const JET_FRAME_PX = 255;

/** The fixed physics step, milliseconds. */
export const timeStep = 1000 / 60;

/** Speeds are world units a tick; the airspeed shown is this many times that, in knots. */
export const KNOTS_PER_SPEED = 40;

/** Heading frames of every jet, hull and boat sheet. */
export const HEADING_FRAMES = 64;
/** Degrees between two heading frames. */
const HEADING_STEP = 360 / HEADING_FRAMES;

/** Rounds halves to the even neighbour, as the frames' names were made. */
function roundHalfEven(value: number): number {
  const floor = Math.floor(value);
  if (value - floor !== 0.5) return Math.round(value);
  return floor % 2 === 0 ? floor : floor + 1;
}

/** The world heading that each of the jet's frames shows, degrees. */
export const FRAME_HEADINGS: readonly number[] = Array.from({ length: HEADING_FRAMES }, (_, frame) =>
  roundHalfEven(frame * HEADING_STEP),
);
/** The frames' names in atlas order: "000", "006", "011" … */
export const SPRITE_ANGLES: readonly string[] = FRAME_HEADINGS.map((heading) =>
  String(heading).padStart(3, "0"),
);
/** The seven bank sets in atlas order; a frame of the jet's sheet is bank slot × 64 + heading slot. */
export const BANK_ANGLES = ["-90", "-60", "-30", "+00", "+30", "+60", "+90"] as const;

/** The factor on every aircraft's turn rate. */
export const AIR_TURN_K = 0.5 / 0.9;
/** Military power, units a tick: turn rates are given at this speed. */
const TURN_REF_SPEED = 10;
const TURN_SPEED_MIN = 0.4;
const TURN_SPEED_MAX = 1.4;

/** The speed's factor on a turn rate: it falls with speed, so the turning radius grows with its square. */
export function speedTurnK(speed: number): number {
  return clamp(TURN_REF_SPEED / Math.max(speed, 0.1), TURN_SPEED_MIN, TURN_SPEED_MAX);
}

/** No trees are placed when false. */
export const SHOW_TREES: boolean = true;
/** No town buildings are placed when false. */
export const SHOW_BUILDINGS: boolean = true;
/** Enemy units stay out of the flown world when false; sectors still own them, so airfields stay locked. */
export const SHOW_ENEMIES: boolean = true;
/** Offers every weapon whatever the rank; saves keep only the earned ones. */
export const UNLOCK_ALL_WEAPONS: boolean = false;
