/** The three difficulties, and the layouts that a campaign's theatres have. */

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
  /** From one fighter's missile at somebody to the next one's, ms: his turn to attack. */
  missilePause: number;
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
    missilePause: 10_000,
  },
  lieutenant: {
    fighters: 1.5,
    more: 1.15,
    sams: 2,
    earlySam: false,
    permadeath: false,
    terrain: "bigisland",
    missileDamage: 50,
    missilePause: 8000,
  },
  ace: {
    fighters: 2,
    more: 1.15 * 1.15,
    sams: 2 * 1.25,
    earlySam: true,
    permadeath: true,
    terrain: "coast",
    missileDamage: 50,
    missilePause: 6000,
  },
};
