/** The door to the saves: the campaigns kept between runs, and how the running one goes in and out. */

export { setCampaignLost, setFlownSinceLoad } from "./campaign-flags.js";
export { loadGame, replaceCampaign } from "./load-game.js";
export { publishSavingFailed, saveForecast, saveGame, saveLoadouts, saveProgress } from "./save-game.js";
export {
  campaignId,
  campaignTitle,
  deleteCampaign,
  getSave,
  listCampaigns,
  newestFirst,
  nextMissionSave,
  patchLatest,
  recordResume,
} from "./save-store.js";
