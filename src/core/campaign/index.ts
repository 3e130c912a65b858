/** The door to the campaign's course: its start, its saves, the launch of a sortie and every way a sortie ends. */

export { campaignId, deleteCampaign, listCampaigns, patchLatest } from "../saves/save-store.js";
export {
  boundaryRelaunch,
  crashReturn,
  hideDialogue,
  launchSortie,
  nextMission,
  returnHome,
  saveGame,
  saveProgress,
  showDialogue,
  startAtSector,
  startNewGame,
} from "./pending.js";
