/**
 * Plans the land of two tiny theatres that nobody will see, once, while the game loads. Code that has run before runs
 * faster: the session's first theatre, for which the player waits, would take a fifth longer without this.
 */

import { setTheaterSize, THEATER_SIZE } from "../../core/constants.js";
import { nextFrame } from "../../core/time/waits.js";
import {
  addCanyonRivers,
  buildLandmass,
  interiorOutline,
  planCanyon,
  planLandmassRivers,
  RiverIndex,
  setClimate,
} from "../../landscape/index.js";

/** Side of one, world units: a fortieth of a real one's land, and still with ranges and rivers. */
const SIDE = 40_000;
const SECTORS = 2;

/** Call it before the first campaign. The menu's frames go on between the two, and find no land or climate of theirs. */
export async function warmUpTheatre(): Promise<void> {
  for (const seed of ["first", "second"]) {
    await nextFrame();
    const side = THEATER_SIZE;
    setTheaterSize(SIDE);
    planLand(seed);
    setTheaterSize(side);
    setClimate(null);
  }
}

/** The third mission's land, since it has the most to plan. */
function planLand(seed: string): void {
  setClimate(seed);
  const landmass = buildLandmass(seed, interiorOutline(), SIDE * SIDE, { count: SECTORS });
  landmass.relief = planCanyon(seed, { x: 0, y: 0, dx: Math.SQRT1_2, dy: Math.SQRT1_2 });
  landmass.edgeOutlets = true;
  landmass.rivers = addCanyonRivers(landmass, planLandmassRivers(landmass));
  landmass.riverIndex = new RiverIndex(landmass.rivers);
}
