/** The door to side missions and story scenes. */

export { intruderEntered } from "./kinds/intruder.js";
export { missionsLoad, missionsNewSortie } from "./new-sortie.js";
export { missionUpdates } from "./news.js";
export { missionSectorSecured } from "./retake/fallen-sectors.js";
export { contestedSector, retakeWaypoint } from "./retake/ring.js";
export { drawMissionMarks, missionWaypoint, runningTasking as activeMission } from "./running.js";
export { updateMissions } from "./scheduler.js";
export {
  isOffLimits,
  missionImpact,
  missionNear,
  missionNeedsSearch,
  missionSawKill,
  searchedArea,
  searchLaps,
} from "./seen.js";
export { sceneSaveDefaults } from "./story/due-scene.js";
export { readScenePad } from "./story/player/scene-controls.js";
export { holdUnseenScene } from "./story/player/scene-player.js";
export { connectStory, sceneThen } from "./story/scene-then.js";
export type { TaskingType } from "./tasking.js";
export { initMissionMenu } from "./test-menu/test-menu.js";
