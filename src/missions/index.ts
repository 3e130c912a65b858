/** The door to side missions and story scenes. */

export {
  activeMission,
  contestedSector,
  intruderEntered,
  missionImpact,
  missionNear,
  missionNeedsSearch,
  missionSawKill,
  missionSectorSecured,
  missionsNewSortie,
  missionUpdates,
  missionWaypoint,
  retakeWaypoint,
  sceneSaveDefaults,
  sceneThen,
  searchLaps,
  setMissionEnd,
  updateMissions,
} from "./pending.js";
export type { TaskingType } from "./tasking.js";
