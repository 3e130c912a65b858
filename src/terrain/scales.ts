/** Scales that the terrain's textures and their readers share. */

/** The road texture holds offsets to a road up to this far from it, world units. */
export const ROAD_RANGE = 112;
/** A landmass piece's mesh has one vertex every this many texels. */
export const SECTOR_VERTEX_STEP = 2;
/** The tree line on the mountain wall's map, height units. */
export const WALL_TREE_TOP = 440;
