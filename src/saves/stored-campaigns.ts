/**
 * The campaigns as they lie in the application's storage: one text under one key. It is read anew at every call, so
 * that it always says what is really stored; a text that has not changed is not parsed again, and a save's own text
 * is made only once, which keeps a landing free of hitches however full the store is.
 */

import type { DifficultyName, TheaterMode } from "../core/campaign/difficulty.js";
import type { GameState } from "../core/campaign/game-state.js";

export interface SaveSummary {
  /** Sectors secured, and of how many; old saves do not know the total. */
  secured: number;
  total?: number;
  at: "airfield" | "carrier";
}

export interface SaveRecord {
  /** Milliseconds since 1970; with the campaign's id it names the save. */
  at: number;
  /** Rises with every save, wherever the clock stands; those of older versions have none. */
  serial?: number;
  summary: SaveSummary;
  data: GameState;
}

export interface CampaignRecord {
  id: string;
  seed: string;
  mode: TheaterMode;
  difficulty: DifficultyName;
  /** When it was last saved, milliseconds since 1970. */
  updated: number;
  /** Newest first. */
  saves: SaveRecord[];
}

export const STORE_KEY = "q71.saves.v1";
/** Keeps a store that could not be read whole, before anything is written over it. */
export const UNREADABLE_KEY = "q71.saves.v1.unreadable";
/** The one save slot of older versions. */
const OLD_SLOT_KEY = "q71_save";

/** How often a write is tried while the storage is full, one save fewer each time. */
const MAX_TRIES = 20;

/** The store as last read or written, and its text. */
let known: { text: string; campaigns: CampaignRecord[] } | null = null;
/** Something in the stored text could not be read, so the text is worth keeping. */
let isDamaged = false;
const saveTexts = new WeakMap<SaveRecord, string>();

type Fields = Record<string, unknown>;

function isFields(value: unknown): value is Fields {
  return typeof value === "object" && value !== null && !Array.isArray(value);
}

export function saveSummary(state: GameState): SaveSummary {
  const place = state.landedLocation;
  return {
    secured: state.sectorsSecured?.length ?? 0,
    at: place?.airportId && place.isLandingAtAirport ? "airfield" : "carrier",
  };
}

function parse(text: string | null): unknown {
  if (text === null) return null;
  try {
    return JSON.parse(text);
  } catch {
    return null;
  }
}

function readSave(value: unknown): SaveRecord | null {
  if (!isFields(value) || typeof value.at !== "number" || !isFields(value.data)) return null;
  if (typeof value.data.seed !== "string") return null;
  const data = value.data as unknown as GameState;
  const summary = isFields(value.summary) ? (value.summary as unknown as SaveSummary) : saveSummary(data);
  const serial = Number.isSafeInteger(value.serial) ? (value.serial as number) : undefined;
  return { at: value.at, serial, summary, data };
}

function readCampaign(value: unknown): CampaignRecord | null {
  if (!isFields(value) || typeof value.id !== "string" || !Array.isArray(value.saves)) return null;
  const saves = value.saves.map(readSave).filter((save) => save !== null);
  if (saves.length < value.saves.length) isDamaged = true;
  if (saves.length === 0) return null;
  return {
    id: value.id,
    seed: String(value.seed ?? saves[0].data.seed),
    mode: (value.mode as TheaterMode) || "archipelago",
    difficulty: (value.difficulty as DifficultyName) || "ensign",
    updated: typeof value.updated === "number" ? value.updated : saves[0].at,
    saves,
  };
}

/** The old slot's save as a campaign of its own. */
function importOldSlot(): CampaignRecord[] {
  const data = parse(localStorage.getItem(OLD_SLOT_KEY));
  if (!isFields(data) || typeof data.seed !== "string" || !data.seed) return [];
  const state = data as unknown as GameState;
  const mode = state.theaterMode || "archipelago";
  const at = Date.now();
  return [
    {
      id: `${mode}:${state.seed}`,
      seed: data.seed,
      mode,
      difficulty: state.difficulty || "ensign",
      updated: at,
      saves: [{ at, summary: saveSummary(state), data: state }],
    },
  ];
}

/** Every campaign that can be read, the one played last first. Callers change them only to write them back. */
export function readCampaigns(): CampaignRecord[] {
  let text: string | null;
  try {
    text = localStorage.getItem(STORE_KEY);
  } catch (error) {
    console.warn("saves: the storage cannot be read", error);
    isDamaged = true;
    return [];
  }
  if (text !== null && text === known?.text) return known.campaigns;
  known = null;
  isDamaged = false;
  if (text === null) {
    const imported = importOldSlot();
    if (imported.length > 0) writeCampaigns(imported);
    return imported;
  }
  const store = parse(text);
  if (!isFields(store) || !Array.isArray(store.campaigns)) {
    isDamaged = true;
    return [];
  }
  const campaigns = store.campaigns.map(readCampaign).filter((campaign) => campaign !== null);
  if (campaigns.length < store.campaigns.length) isDamaged = true;
  known = { text, campaigns };
  return campaigns;
}

function textOf(save: SaveRecord): string {
  let text = saveTexts.get(save);
  if (text === undefined) {
    text = JSON.stringify(save);
    saveTexts.set(save, text);
  }
  return text;
}

function storeText(campaigns: readonly CampaignRecord[]): string {
  const texts = campaigns.map(({ saves, ...head }) => {
    const fields = JSON.stringify(head).slice(1, -1);
    return `{${fields},"saves":[${saves.map(textOf).join(",")}]}`;
  });
  return `{"campaigns":[${texts.join(",")}]}`;
}

/** Puts a text that could not be read whole out of harm's way. */
function keepUnreadable(): void {
  const text = localStorage.getItem(STORE_KEY);
  if (text === null) return;
  try {
    localStorage.setItem(UNREADABLE_KEY, text);
  } catch {
    // No room for both: it moves instead.
    localStorage.removeItem(STORE_KEY);
    localStorage.setItem(UNREADABLE_KEY, text);
  }
  console.warn(`saves: part of the saves could not be read; they are kept under "${UNREADABLE_KEY}"`);
}

/** Drops the oldest save of the campaign played longest ago that has more than one; false when none has. */
function dropOldestSave(campaigns: readonly CampaignRecord[]): boolean {
  const campaign = campaigns.findLast(({ saves }) => saves.length > 1);
  campaign?.saves.pop();
  return campaign !== undefined;
}

/** Stores the campaigns, with fewer old saves where there is no room for all. False: nothing was stored. */
export function writeCampaigns(campaigns: CampaignRecord[]): boolean {
  known = null;
  try {
    if (isDamaged) keepUnreadable();
    isDamaged = false;
    for (let tries = 0; tries < MAX_TRIES; tries++) {
      const text = storeText(campaigns);
      try {
        localStorage.setItem(STORE_KEY, text);
        known = { text, campaigns };
        return true;
      } catch {
        if (!dropOldestSave(campaigns)) break;
      }
    }
    console.warn("saves: storage full");
  } catch (error) {
    console.warn("saves: the storage cannot be written", error);
  }
  return false;
}
