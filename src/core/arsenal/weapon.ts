/** What a weapon is. Each has one record that says all of it, in `guns-and-bombs.ts` or `missiles.ts`. */

/** What finds a weapon's target: the heat seeker, the radar, and those for compounds, for radars, and for what is in sight. */
export type Sensor = "heat" | "radar" | "compound" | "emitter" | "box";

/** How it is aimed: by a sensor's lock, so many degrees either side of the nose, or by a mark in the pilot's view. */
export type Sight = { by: Sensor; cone: number } | { by: "funnel" | "reticle" | "zone" };

/** What its blast does. */
export interface Charge {
  /** Radius and damage as a share of a plain missile's. From 2 on it breaks igloos and deep bunkers. */
  scale: number;
  loudness: number;
  thump?: "thump-bomb" | "thump-bomb-40";
}

/** What flies to its target and bursts there. */
export interface Explosive {
  /** Its model in the weapons' sheet, and its picture's name. */
  sprite: string;
  charge: Charge;
}

/** How a missile of ours flies. Every missile is `MISSILE_SPEED_K` times as fast as said here, and turns as much harder. */
export interface MissileFlight {
  /** World units a tick, and radians a tick. */
  speed: number;
  turnRate: number;
  /** How far its fuel lasts, miles. */
  flyMi: number;
  /** The speed leaving the rail, units a tick, and the ticks it takes to full speed. */
  boost?: { from: number; ticks: number };
  /** Its chance to hit, where that is not certain. */
  accuracy?: number;
  /** It leaves the rail sooner and turns harder at once. */
  isQuick?: boolean;
  /** Its hit's damage where that isn't the table's. */
  damage?: number;
  /** It flies on a jet engine, heard for as long as it is near, and leaves no trail. */
  hasJetEngine?: boolean;
  /** Its booster is heard on top of the launch, this loud. */
  boosterLoudness?: number;
  /** Drawn size, and the motor's colour. */
  size?: number;
  glow?: number;
}

interface AnyWeapon {
  sight: Sight;
  madeFor: "aircraft" | "radars" | "compounds" | "ground";
  /** From how far it is fired, miles. */
  reachMi: number;
  /**
   * Off its rail it flies straight before it turns: it hits what lies within so many degrees of the nose, and all else
   * only from so many miles on.
   */
  turnsIn?: { ahead: number; fromMi: number };
  /** How many one hardpoint of a drone holds; without it drones don't carry it. */
  droneRack?: number;
  /** What the laptop says: the first paragraph is the overview, the others tell how it is used. */
  text: string;
}

export interface Gun extends AnyWeapon {
  family: "cannon";
}

export interface MissileWeapon extends AnyWeapon, Explosive {
  family: "missile";
  flight: MissileFlight;
}

export interface BombWeapon extends AnyWeapon, Explosive {
  family: "guided-bomb" | "free-fall-bomb";
}

export type Weapon = Gun | MissileWeapon | BombWeapon;
