/** The door to the campaign's course: its start, the launch of a sortie and every way a sortie ends. */

export { buildAhead } from "./launch/build-ahead.js";
export { initLaunch, launchSortie } from "./launch/launch.js";
export { startNewGame } from "./new-game.js";
export { leadToNextMission } from "./next-mission.js";
export { resumeCampaign } from "./resume.js";
export { exitToMenu, returnHome, returnHomeAtOnce, updateSortieEnds } from "./sortie-ends.js";
export { startAtSector } from "./takeoff-field.js";
