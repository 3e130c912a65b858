/** An evasive roll or loop, held in the jet's record while it flies. */
export interface Maneuver {
  kind: "rollL" | "rollR" | "loop";
  /** Ticks flown and the whole length. */
  t: number;
  dur: number;
  /** How far a loop has carried the jet along its heading, world units. */
  side: number;
  /** A loop's drawn climb this tick and last tick, world units. */
  lift: number;
  prevLift: number;
  /** A loop's radius, world units. */
  R: number;
}
