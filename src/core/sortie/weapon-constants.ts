/** Ranges, speeds and racks of the weapons that more than one subsystem reasons about. */

import { PIXELS_PER_MILE } from "../constants.js";

/** SAM sites and trucks, warships and compound launchers fire within this many miles. */
export const SAM_RANGE_MI = 14;
/** Every missile flies this much faster than its table speed, turns as much harder and lives as much shorter. */
export const MISSILE_SPEED_K = 1.5;
/** Flares and chaff carried, each, by the jet and by the wingman. */
export const CM_STOCK = 30;
/** Campaign rank from which the lead and the wingman each have a drone. */
export const DRONE_RANK = 19;
/** Hardpoints in the drone's internal bay. */
export const DRONE_BAY = 6;
/** The radar's reach and the AIM-120's lock, miles. */
const RADAR_MI = 20;
const AMRAAM_MI = 10;
/** The radar's reach squared, world units squared. */
export const RADAR_SQ = (RADAR_MI * PIXELS_PER_MILE) ** 2;
/** Share of the jet's radar-guided missiles that cannot miss while the radar holds the lock. */
export const RADAR_AAM_PK = 0.9;
/** Such a missile turns this many times harder. */
export const RADAR_AAM_SURE_TURN = 3;

/** Enemy missiles that a radar guides; all others seek heat. */
export const RADAR_MISSILES: ReadonlySet<string> = new Set([
  "SAM-MISSLE",
  "SHIP-SAM",
  "STRUCT-SAM",
  "AA-RADAR",
]);

/** Share of enemy rounds reaching an aircraft that hit, by gun. */
export const GUN_HIT_P = { vehicle: 0.7, boat: 0.7, ship: 0.7, aa: 0.7 } as const;
export type GunKind = keyof typeof GUN_HIT_P;

/** What the drone carries per hardpoint. */
export const DRONE_RACK: Readonly<Record<string, number>> = {
  "AIM-260 JATM": 1,
  "MAKO A1 Mini": 1,
  "Advanced Emission Suppression Missile": 1,
  "AGM-179 JAGM": 2,
};
export const DRONE_WEAPONS: ReadonlySet<string> = new Set(Object.keys(DRONE_RACK));

/** Anti-radiation missiles: lock range in miles, seeker cone in degrees either side of the nose, speed in units a tick. */
export interface ArmWeapon {
  lockMi: number;
  cone: number;
  accuracy: number;
  speed: number;
}
export const ARM_WEAPONS: Readonly<Record<string, ArmWeapon>> = {
  "AGM-88 HARM": { lockMi: 16, cone: 30, accuracy: 0.95, speed: 20 },
  "Advanced Emission Suppression Missile": { lockMi: 20, cone: 40, accuracy: 0.95, speed: 25 },
};

/** Standoff missiles that lock an enemy compound. */
export interface StrikeWeapon {
  /** Units a tick, before `MISSILE_SPEED_K`. */
  speed: number;
  turnRate: number;
  lockMi: number;
  noTrail?: boolean;
  /** The speed leaving the rail, units a tick, and the ticks it takes to reach `speed`. */
  launch?: number;
  boost?: number;
  /** Drawn size and the motor's colour. */
  size?: number;
  glow?: number;
}
export const STRIKE_WEAPONS: Readonly<Record<string, StrikeWeapon>> = {
  "AGM-158 JASSM": { speed: 450 / 40 / MISSILE_SPEED_K, turnRate: 0.06, lockMi: 20, noTrail: true },
  "MAKO Hypersonic": { speed: 48, turnRate: 0.14, lockMi: 20, launch: 12, boost: 150 },
  "MAKO A1 Mini": {
    speed: 48 * 0.8,
    turnRate: 0.14,
    lockMi: 20,
    launch: 12,
    boost: 150,
    size: 0.5,
    glow: 0xe070ff,
  },
};

/** Radar-guided air-to-air missiles: lock range in miles, speed in units a tick, life in ticks. */
export interface RadarAam {
  lockMi: number;
  speed: number;
  life: number;
}
export const RADAR_AAMS: Readonly<Record<string, RadarAam>> = {
  "AIM-120D AMRAAM": { lockMi: AMRAAM_MI, speed: 20, life: 600 },
  "AIM-260 JATM": { lockMi: 20, speed: 26, life: 1000 },
};
