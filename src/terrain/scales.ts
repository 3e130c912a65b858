/** Scales that the terrain's textures and their readers share. */

/** The road texture holds offsets to a road up to this far from it, world units. */
export const ROAD_RANGE = 112;
/** A landmass piece's mesh has one vertex every this many texels. */
export const SECTOR_VERTEX_STEP = 2;
