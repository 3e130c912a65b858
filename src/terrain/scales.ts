/** Numbers that the terrain's grids and textures share with their readers. */

/** The road texture holds offsets to a road up to this far from it, world units. */
export const ROAD_RANGE = 112;
/** The distance to a river's bank where a piece has no rivers, world units. */
export const NO_RIVER = 10_000;
/** A landmass piece's mesh has one vertex every this many texels. */
export const SECTOR_VERTEX_STEP = 2;
/**
 * A yard in a town is open ground that lies so many steps of the paved distance off its paving: too near for the crags of
 * high land, and nobody's garden.
 */
export const YARD_STEPS = 12;
