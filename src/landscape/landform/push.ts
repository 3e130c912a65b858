/** Where a push across the map starts, and which way it goes. */
export interface Push {
  /** The starting corner. */
  x: number;
  y: number;
  /** The unit diagonal from there into the map. */
  dx: number;
  dy: number;
}
