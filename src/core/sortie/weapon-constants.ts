/** Ranges, speeds and racks of the weapons that more than one subsystem reasons about, and the difficulties. */

/** SAM sites and trucks, warships and compound launchers fire within this many miles. */
export const SAM_RANGE_MI = 14;
/** Every missile flies this much faster than its table speed, turns as much harder and lives as much shorter. */
export const MISSILE_SPEED_K = 1.5;
/** Flares and chaff carried, each, by the jet and by the wingman. */
export const CM_STOCK = 30;
/** The rescue helicopter's cruise, units a tick; the coastal batteries' cruise missiles fly at it too. */
export const JOLLY_SPEED = 3.6;
/** Campaign rank from which the lead and the wingman each have a drone. */
export const DRONE_RANK = 19;
/** Hardpoints in the drone's internal bay. */
export const DRONE_BAY = 6;
/** The radar's reach, the AIM-120's lock and the JAGM's release, miles. */
export const RADAR_MI = 20;
export const AMRAAM_MI = 10;
export const JAGM_MI = 3;
/** The radar's reach squared, world units squared. */
export const RADAR_SQ = (RADAR_MI * 1000) ** 2;
/** Share of the jet's radar-guided missiles that cannot miss while the radar holds the lock. */
export const RADAR_AAM_PK = 0.9;
/** Such a missile turns this many times harder. */
export const RADAR_AAM_SURE_TURN = 3;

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

export type DifficultyName = "ensign" | "lieutenant" | "ace";
export type TheaterMode = "archipelago" | "coast" | "bigisland" | "inland" | "interior" | "bay";

/** How a difficulty changes the enemy's strength and mission 1's layout. */
export interface Difficulty {
  /** Factors on enemy fighters, other units, and SAM sites and trucks. */
  fighters: number;
  more: number;
  sams: number;
  /** SAM sites in the southern zone too. */
  earlySam: boolean;
  /** Losing the jet ends the campaign and deletes it. */
  permadeath: boolean;
  /** Mission 1's layout. */
  terrain: TheaterMode;
  /** Health that an enemy missile's hit takes off the jet or the wingman. */
  missileDamage: number;
}
export const DIFFICULTY: Readonly<Record<DifficultyName, Difficulty>> = {
  ensign: {
    fighters: 1,
    more: 1,
    sams: 1,
    earlySam: false,
    permadeath: false,
    terrain: "archipelago",
    missileDamage: 30,
  },
  lieutenant: {
    fighters: 1.5,
    more: 1.15,
    sams: 2,
    earlySam: false,
    permadeath: false,
    terrain: "bigisland",
    missileDamage: 50,
  },
  ace: {
    fighters: 2,
    more: 1.15 * 1.15,
    sams: 2 * 1.25,
    earlySam: true,
    permadeath: true,
    terrain: "coast",
    missileDamage: 50,
  },
};

/** The faster enemy jet: speed in units a tick, reach of its radar missile in miles, at most one missile per `everyMs`. */
export const INTERCEPTOR = { speed: 12, fireMi: 14, everyMs: 25_000 } as const;
