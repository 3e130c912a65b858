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
  searchLaps,
  updateMissions,
} from "./pending.js";
export { sceneSaveDefaults } from "./story/due-scene.js";
export { readScenePad } from "./story/player/scene-controls.js";
export { connectStory, sceneThen } from "./story/scene-then.js";
export type { TaskingType } from "./tasking.js";
