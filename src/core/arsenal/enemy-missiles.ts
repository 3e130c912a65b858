/** The missiles that come for us: what guides them, and how their energy runs out. */

import type { Explosive } from "./weapon.js";

/** Speeds in world units a tick, the burn in ticks, drags as shares of speed lost a tick. */
export interface MissileEnergy {
  /** Speed leaving the launcher; a fighter's missile leaves with the fighter's. */
  launch?: number;
  boost: number;
  vMax: number;
  drag: number;
  /** Lost on top while it turns as hard as it can. */
  turnDrag: number;
  /** Slower than this it has spent itself. */
  vMin: number;
}

export interface EnemyMissile extends Explosive {
  /** Flares draw the heat seekers, chaff the others. */
  guidedBy: "heat" | "radar";
  /** It leaves its launcher pointing north, wherever the target is. */
  isSurfaceLaunched: boolean;
  energy: MissileEnergy;
}

/** Every missile flies this much faster than its table speed, turns as much harder and lives as much shorter. */
export const MISSILE_SPEED_K = 1.5;

/** Everything faster and shorter by the same factor, so that each flies as far, sooner. */
function sped({ launch, boost, vMax, drag, turnDrag, vMin }: MissileEnergy): MissileEnergy {
  const k = MISSILE_SPEED_K;
  return {
    ...(launch !== undefined && { launch: launch * k }),
    boost: Math.round(boost / k),
    vMax: vMax * k,
    drag: drag * k,
    turnDrag: turnDrag * k,
    vMin: vMin * k,
  };
}

const charge = { scale: 1, loudness: 0.8 } as const;

const SURFACE: EnemyMissile = {
  guidedBy: "radar",
  isSurfaceLaunched: true,
  energy: sped({ launch: 8, boost: 260, vMax: 32, drag: 0.0021, turnDrag: 0.006, vMin: 9 }),
  charge,
  sprite: "aim120d",
};

/** By the names that their launchers give them. */
export const ENEMY_MISSILES = {
  "SAM-MISSLE": SURFACE,
  "SHIP-SAM": SURFACE,
  "STRUCT-SAM": SURFACE,
  "AA-MISSILE": {
    guidedBy: "heat",
    isSurfaceLaunched: false,
    energy: sped({ boost: 120, vMax: 30, drag: 0.005, turnDrag: 0.008, vMin: 10 }),
    charge,
    sprite: "aim9x",
  },
  "AA-RADAR": {
    guidedBy: "radar",
    isSurfaceLaunched: false,
    energy: sped({ boost: 200, vMax: 34, drag: 0.0022, turnDrag: 0.006, vMin: 10 }),
    charge,
    sprite: "aim120d",
  },
} as const satisfies Record<string, EnemyMissile>;
