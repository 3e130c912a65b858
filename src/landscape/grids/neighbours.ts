/** The eight neighbours of a grid's cell, in the order in which they are tried: straight ones, then diagonal ones. */

export const STEP_X = [1, -1, 0, 0, 1, 1, -1, -1] as const;
export const STEP_Y = [0, 0, 1, -1, 1, -1, 1, -1] as const;
/** Steps from this index on are diagonal. */
export const FIRST_DIAGONAL = 4;
