/** At every launch the last sortie's side missions are over, and what the campaign remembers of them is back in the world. */

import { worldAirports, worldTargets } from "../core/world/world-lists.js";
import { coverJollyNewSortie } from "../friendly/index.js";
import { placeCoastRun } from "./coast/coast-run.js";
import { placeConvoySams } from "./convoy-sams.js";
import { incursionsNewSortie } from "./incursions.js";
import { intrudersNewSortie } from "./kinds/intruder.js";
import { swarmNewSortie } from "./kinds/swarm.js";
import { leaveWorld } from "./mission-units.js";
import { checkMissionRecord } from "./record.js";
import { placeFallen } from "./retake/fallen-sectors.js";
import { placeRetake } from "./retake/ring.js";
import { dropTasking } from "./running.js";
import { forgetSearch } from "./scheduler.js";

export function missionsNewSortie(): void {
  dropTasking();
  forgetSearch();
  coverJollyNewSortie();
  leaveWorld(worldTargets.filter(({ mission }) => mission));
  placeConvoySams();
  // What a swarm closed has been repaired.
  for (const airport of worldAirports)
    if (airport.closed) Object.assign(airport, { closed: false, landingEnabled: true });
  placeRetake();
  placeFallen();
  placeCoastRun();
  intrudersNewSortie();
  incursionsNewSortie();
  swarmNewSortie();
}

/** Once a loaded campaign's theatre is made: its maps must tell who holds what. */
export function missionsLoad(): void {
  checkMissionRecord();
  placeRetake();
  placeFallen();
}
