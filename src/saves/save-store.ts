/** The saved campaigns: the three played last, each with its five newest saves. */

import type { TheaterMode } from "../core/campaign/difficulty.js";
import type { GameState } from "../core/campaign/game-state.js";
import {
  type CampaignRecord,
  readCampaigns,
  type SaveRecord,
  type SaveSummary,
  saveSummary,
  writeCampaigns,
} from "./stored-campaigns.js";

export type { CampaignRecord, SaveRecord, SaveSummary } from "./stored-campaigns.js";

export const MAX_CAMPAIGNS = 3;
export const MAX_SAVES = 5;
/** A save this soon after the campaign's newest replaces it: both tell of the same landing. */
const MERGE_MS = 90_000;

const TERRAIN_NAMES: ReadonlyMap<string, string> = new Map([
  ["archipelago", "Archipelago"],
  ["coast", "Coast"],
  ["bigisland", "Island"],
]);

/** Most recently played first. */
export function listCampaigns(): readonly CampaignRecord[] {
  return readCampaigns();
}

export function campaignId(mode: TheaterMode | undefined, seed: string | null): string {
  return `${mode || "archipelago"}:${seed}`;
}

export function campaignTitle(campaign: CampaignRecord): string {
  return `${TERRAIN_NAMES.get(campaign.mode) ?? campaign.mode} · ${campaign.seed}`;
}

/** Records the state as its campaign's newest save. False: the storage did not take it. */
export function recordSave(state: GameState, extra: Partial<SaveSummary> = {}): boolean {
  if (!state.seed) return true;
  const at = Date.now();
  const id = campaignId(state.theaterMode, state.seed);
  const campaigns = [...readCampaigns()];
  const place = campaigns.findIndex((campaign) => campaign.id === id);
  const [played] = place < 0 ? [] : campaigns.splice(place, 1);
  const newest = played?.saves[0];
  const earlier =
    newest && Math.abs(at - newest.at) < MERGE_MS ? played.saves.slice(1) : (played?.saves ?? []);
  const save: SaveRecord = {
    at,
    summary: { ...saveSummary(state), ...extra },
    data: JSON.parse(JSON.stringify(state)) as GameState,
  };
  const campaign: CampaignRecord = {
    id,
    seed: state.seed,
    mode: state.theaterMode || "archipelago",
    difficulty: state.difficulty || "ensign",
    updated: at,
    saves: [save, ...earlier].slice(0, MAX_SAVES),
  };
  return writeCampaigns([campaign, ...campaigns].slice(0, MAX_CAMPAIGNS));
}

/** Changes the newest save of the state's campaign alone, where a whole save would record too much. */
export function patchLatest(state: GameState, change: (data: GameState) => void): void {
  const campaigns = readCampaigns();
  const campaign = campaigns.find(({ id }) => id === campaignId(state.theaterMode, state.seed));
  if (!campaign) return;
  const data = structuredClone(campaign.saves[0].data);
  change(data);
  campaign.saves[0] = { ...campaign.saves[0], data };
  writeCampaigns(campaigns);
}

export function getSave(id: string, at: number): SaveRecord | null {
  const campaign = readCampaigns().find((entry) => entry.id === id);
  return campaign?.saves.find((save) => save.at === at) ?? null;
}

export function deleteCampaign(id: string): void {
  writeCampaigns(readCampaigns().filter((campaign) => campaign.id !== id));
}
