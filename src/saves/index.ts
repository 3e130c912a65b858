/** The door to the saves: the campaigns kept between runs, and how the running one goes in and out. */

export { setCampaignLost, setFlownSinceLoad } from "./campaign-flags.js";
export { loadGame, replaceCampaign } from "./load-game.js";
export { saveGame, saveLoadouts, saveProgress, storeCampaign } from "./save-game.js";
export {
  type CampaignRecord,
  campaignId,
  campaignTitle,
  deleteCampaign,
  getSave,
  listCampaigns,
  MAX_CAMPAIGNS,
  MAX_SAVES,
  patchLatest,
  type SaveRecord,
} from "./save-store.js";
