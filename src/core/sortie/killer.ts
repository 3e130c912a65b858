/** Whose weapon is being resolved: every kill and every blast in a town asks. */

/** The player and his drone, the wingman and hers, or null: the enemy and the ship's guns. */
export type Killer = "lead" | "wing" | null;

export let killer: Killer = null;
export function setKiller(by: Killer): void {
  killer = by;
}
