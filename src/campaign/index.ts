/** The door to the campaign's course: its start, the launch of a sortie and every way a sortie ends. */

export { buildAhead } from "./launch/build-ahead.js";
export { initLaunch, launchSortie } from "./launch/launch.js";
export { missionWon } from "./mission-start.js";
export { startNewGame } from "./new-game.js";
export { nextMission } from "./next-mission.js";
export { exitToMenu, hideDialogue, showDialogue } from "./pause.js";
export { resumeCampaign } from "./resume.js";
export { boundaryRelaunch, crashReturn, returnHome } from "./sortie-ends.js";
export { startAtSector } from "./takeoff-field.js";
