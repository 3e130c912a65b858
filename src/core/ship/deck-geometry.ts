/**
 * The ship's deck, worked out once from the 3D model's metres through the model's fixed view: where the jet stops,
 * the wires, the catapults, the landing lens, the stern. Everything placed on the ship goes through these points.
 */

import { VIEW_ELEVATION, VIEW_SQUASH } from "../constants.js";
import type { Point } from "../geometry.js";

/** The orthographic view in model units (100 m each): room for the ship at any heading and its shadow. */
export const FRUSTUM = { left: -2.0, right: 2.0, top: 1.2, bottom: -1.12 } as const;
/** The picture's logical size, px. */
export const CANVAS_W = 2067;
export const CANVAS_H = 1200;
/** Drawn size: 4.2 world units a metre. */
export const WORLD_UNITS_PER_MODEL_UNIT = 420;
/** The flight deck's height above the waterline, metres. */
export const DECK_Z = 21;
/** The landing area's centre line: its start at the ramp (metres to starboard and forward) and its angle to port. */
const ANGLED_DECK = { x: -6, y: -163, angleDeg: 9 } as const;

/** The model's origin lies at the turning point; the ship was drawn with this offset, metres. */
const MODEL_OFFSET = { x: 6.0, y: -0.36 } as const;
/** The landing lens stands this high, metres. */
const LENS_Z = 23;
/** Arresting wires and the trapped jet's stop, metres up the angled deck. */
const WIRES_M = 45;
const STOP_M = 140;
/** Length over which the angled deck's line is measured, metres. */
const DECK_LINE_M = 150;
/** Share of the picture's width that the flat picture of the ship covers, model units. */
const FLAT_PICTURE_WIDTH = 2.1;

/** Where a stern wake is laid. */
export interface WakeEmitter extends Point {
  /** Metres above the waterline. */
  zM: number;
}

export interface DeckGeometry {
  /** The picture's size on the map, world units. */
  width: number;
  height: number;
  /** Width of the flat picture of the ship, world units. */
  spriteW: number;
  logicalWidth: number;
  logicalHeight: number;
  /** The turning point: the model's origin at the waterline. */
  pivot: Point;
  /** Logical px that a point rises on the screen per metre of height. */
  liftPerMetre: number;
  deckHeightM: number;
  /** The angled deck's heading relative to the ship's, degrees. */
  deckAngleOffset: number;
  /** The angled deck's centre line from the ramp. */
  deckLine: { a: Point; b: Point };
  deckTouchdown: Point;
  /** Where a trapped jet stops and a launch starts. */
  deckSpot: Point;
  /** The wingman's place before a launch, and her taxi after a trap. */
  wingSpot: Point;
  wingTaxi: Point[];
  droneSpots: { lead: Point; wing: Point };
  /** The rescue helicopter's spot. */
  jollySpot: Point;
  guidanceLight: Point & { zM: number };
  wakeEmitters: WakeEmitter[];
}

/** Logical px of a point on the model: metres to starboard, forward, and up from the waterline. */
export function projectModel(starboardM: number, forwardM: number, upM: number): Point {
  const x = (starboardM + MODEL_OFFSET.x) * 0.01;
  const y = upM * 0.01;
  const z = -(forwardM + MODEL_OFFSET.y) * 0.01;
  return projectModelUnits(x, y, z);
}

function projectModelUnits(x: number, y: number, z: number): Point {
  const up = y * Math.cos(VIEW_ELEVATION) - z * Math.sin(VIEW_ELEVATION);
  return {
    x: ((x - FRUSTUM.left) / (FRUSTUM.right - FRUSTUM.left)) * CANVAS_W,
    y: ((FRUSTUM.top - up) / (FRUSTUM.top - FRUSTUM.bottom)) * CANVAS_H,
  };
}

/** Logical px of a point `alongM` metres up the angled deck's centre line from the ramp. */
function angledDeckPoint(alongM: number): Point {
  const angle = (ANGLED_DECK.angleDeg * Math.PI) / 180;
  return projectModel(
    ANGLED_DECK.x - Math.sin(angle) * alongM,
    ANGLED_DECK.y + Math.cos(angle) * alongM,
    DECK_Z,
  );
}

const deckPoint = (starboardM: number, forwardM: number): Point => projectModel(starboardM, forwardM, DECK_Z);

/** Stern emitters, metres to starboard; the middle two lay the long wake. */
const STERN_X_M = [-15, -9, -3, 3, 9, 15];
const STERN_Y_M = -160;

function sternEmitter(starboardM: number): WakeEmitter {
  return {
    ...projectModel(starboardM, STERN_Y_M, 0),
    zM: 0,
  };
}

function measureDeck(): DeckGeometry {
  const width = (FRUSTUM.right - FRUSTUM.left) * WORLD_UNITS_PER_MODEL_UNIT;
  const height = ((FRUSTUM.top - FRUSTUM.bottom) * WORLD_UNITS_PER_MODEL_UNIT) / VIEW_SQUASH;
  const pivot = projectModelUnits(0, 0, 0);
  const ramp = angledDeckPoint(0);
  const lineEnd = angledDeckPoint(DECK_LINE_M);
  const portCatapultAngle = (ANGLED_DECK.angleDeg * Math.PI) / 180;
  return {
    width,
    height,
    spriteW: FLAT_PICTURE_WIDTH * WORLD_UNITS_PER_MODEL_UNIT,
    logicalWidth: CANVAS_W,
    logicalHeight: CANVAS_H,
    pivot,
    liftPerMetre: pivot.y - projectModelUnits(0, 0.01, 0).y,
    deckHeightM: DECK_Z,
    deckAngleOffset:
      (Math.atan2(((lineEnd.x - ramp.x) * width) / CANVAS_W, (-(lineEnd.y - ramp.y) * height) / CANVAS_H) *
        180) /
      Math.PI,
    deckLine: { a: ramp, b: lineEnd },
    deckTouchdown: angledDeckPoint(WIRES_M),
    deckSpot: angledDeckPoint(STOP_M),
    wingSpot: deckPoint(6, 56),
    wingTaxi: [deckPoint(-4, -55), deckPoint(2, 0), deckPoint(6, 38), deckPoint(6, 56)],
    droneSpots: {
      lead: deckPoint(-10, 54),
      wing: deckPoint(-32 - 10 * Math.sin(portCatapultAngle), -71 + 10 * Math.cos(portCatapultAngle)),
    },
    jollySpot: deckPoint(22.2, -150.5),
    guidanceLight: { ...projectModel(-48.95, -75, LENS_Z), zM: LENS_Z },
    wakeEmitters: STERN_X_M.map(sternEmitter),
  };
}

export const DECK_GEOMETRY: DeckGeometry = measureDeck();
