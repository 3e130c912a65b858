/** One weapon of the weapon table, and how a loadout counts it. */

/** The kinds of hardpoint, in the order in which a loadout counts them. */
export const HARDPOINT_KINDS = ["wingtip", "door", "bay", "wing"] as const;
export type HardpointKind = (typeof HARDPOINT_KINDS)[number];
/** Counts by hardpoint kind. */
export type HardpointCounts = Record<HardpointKind, number>;

export type WeaponType =
  | "cannon"
  | "missile-air"
  | "bomb"
  | "bomb-glide"
  | "bomb-laser"
  | "bomb-gps"
  | "missile-radar"
  | "missile-ground"
  | "missile-hypersonic"
  | "bomb-cluster";

export interface WeaponRecord {
  /** Names the weapon everywhere: in loadouts, on the jet, in saves. */
  name: string;
  shortName: string;
  /** Pounds, alone and as loaded with its rack. */
  weight: number;
  mountedWeight: number;
  type: WeaponType;
  /** Of one shell, bomb or missile. */
  damage: number;
  /** Released from the start, as the table says. */
  csvUnlocked: boolean;
  /** Released now. */
  unlocked: boolean;
  /** The campaign rank that releases it. */
  unlockRank: number;
  /** How many one hardpoint of each kind holds. */
  rack: HardpointCounts;
  /** Its picture's file under `images/`, or empty. */
  image: string;
}
