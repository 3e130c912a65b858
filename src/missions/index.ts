/** The door to side missions and story scenes. */

export {
  activeMission,
  contestedSector,
  missionImpact,
  missionSawKill,
  missionSectorSecured,
  missionsNewSortie,
  missionUpdates,
  missionWaypoint,
  retakeWaypoint,
  sceneSaveDefaults,
  sceneThen,
  setMissionEnd,
  updateMissions,
} from "./pending.js";
export type { TaskingType } from "./tasking.js";
