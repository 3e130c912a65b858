/** A highway of the landmass: flat world points, 150 units apart along the line. */
export interface Highway {
  pts: number[];
}
