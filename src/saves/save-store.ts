/** The saved campaigns: the three played last, each with its five newest saves. */

import type { DifficultyName } from "../core/campaign/difficulty.js";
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
/** A save this soon after the one that it goes on from replaces it: both tell of the same landing. */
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

/** For sorting. A clock can be set back: its time tells only saves of older versions apart, which came before all others. */
export function newestFirst(one: SaveRecord, other: SaveRecord): number {
  return (other.serial ?? 0) - (one.serial ?? 0) || other.at - one.at;
}

function nextSerial(campaigns: readonly CampaignRecord[]): number {
  return 1 + Math.max(0, ...campaigns.flatMap(({ saves }) => saves.map(({ serial = 0 }) => serial)));
}

/** Each mission of a campaign has an entry of its own. */
export function campaignId({ theaterMode, seed, campaign }: GameState): string {
  const id = `${theaterMode || "archipelago"}:${seed}`;
  return campaign ? `${id}:${campaign}` : id;
}

/** An older campaign is known by its difficulty alone. */
function isSameCampaign(one: GameState, other: GameState): boolean {
  return one.seed === other.seed && (one.campaign ?? one.difficulty) === (other.campaign ?? other.difficulty);
}

/** The save that the running campaign goes on from: its own last one, or the one that was loaded. */
let goesOnFrom: SaveRecord | null = null;

/** Makes room for the campaign that was just saved: its own earlier missions give way before anybody else's. */
function keepPlaces(campaigns: CampaignRecord[]): CampaignRecord[] {
  const [{ saves }] = campaigns;
  while (campaigns.length > MAX_CAMPAIGNS) {
    const own = campaigns.findLastIndex((other) => isSameCampaign(other.saves[0].data, saves[0].data));
    campaigns.splice(own > 0 ? own : campaigns.length - 1, 1);
  }
  return campaigns;
}

export function campaignTitle(campaign: CampaignRecord): string {
  return `${TERRAIN_NAMES.get(campaign.mode) ?? campaign.mode} · ${campaign.seed}`;
}

/** Records the state as its campaign's newest save. False: the storage did not take it. */
export function recordSave(state: GameState, extra: Partial<SaveSummary> = {}): boolean {
  if (!state.seed) return true;
  const at = Date.now();
  const id = campaignId(state);
  const campaigns = [...readCampaigns()];
  const serial = nextSerial(campaigns);
  const place = campaigns.findIndex((campaign) => campaign.id === id);
  const [played] = place < 0 ? [] : campaigns.splice(place, 1);
  const newest = played?.saves[0];
  const isSameLanding =
    newest !== undefined && newest.at === goesOnFrom?.at && Math.abs(at - newest.at) < MERGE_MS;
  const earlier = isSameLanding ? played.saves.slice(1) : (played?.saves ?? []);
  const save: SaveRecord = {
    at,
    serial,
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
  goesOnFrom = save;
  return writeCampaigns(keepPlaces([campaign, ...campaigns]));
}

/** The loaded save becomes its campaign's newest, and the campaign the one played last. Nothing is copied. */
export function recordResume(save: SaveRecord, difficulty: DifficultyName): void {
  const campaigns = [...readCampaigns()];
  const place = campaigns.findIndex(({ id }) => id === campaignId(save.data));
  if (place < 0) return;
  const [campaign] = campaigns.splice(place, 1);
  goesOnFrom = { ...save, data: { ...save.data, difficulty } };
  campaign.saves = [goesOnFrom, ...campaign.saves.filter(({ at }) => at !== save.at)];
  writeCampaigns([{ ...campaign, difficulty, updated: Date.now() }, ...campaigns]);
}

/** Where the campaign stands in the mission after this one; null if that has not begun. */
export function nextMissionSave(state: GameState): SaveRecord | null {
  const next = readCampaigns().find(
    ({ saves: [{ data }] }) => data.mission === state.mission + 1 && isSameCampaign(data, state),
  );
  return next?.saves[0] ?? null;
}

/** Changes the newest save of the state's campaign alone, where a whole save would record too much. */
export function patchLatest(state: GameState, change: (data: GameState) => void): void {
  const campaigns = readCampaigns();
  const campaign = campaigns.find(({ id }) => id === campaignId(state));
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
