/**
 * Takes a save over as the running campaign. It is prepared and checked on a copy, so that a save that cannot be read
 * changes nothing, and nothing of the campaign played before reaches the loaded one.
 */

import { DIFFICULTY } from "../core/campaign/difficulty.js";
import { type GameState, gameState, newGameState } from "../core/campaign/game-state.js";
import { JET_FRAME_PX, JET_GROUND_SCALE } from "../core/constants.js";
import { takeoffPoint } from "../core/jet/takeoff-point.js";
import { carrier, carrierLocalToWorld } from "../core/ship/carrier.js";
import { plumeLoad } from "../effects/index.js";
import { jollyLoad, wingmanLoad } from "../friendly/index.js";
import { sceneSaveDefaults } from "../missions/index.js";
import { setCampaignLost, setFlownSinceLoad } from "./campaign-flags.js";

/** A save without one of these was made before it existed: its theatre is rebuilt the way it was then. */
const FORMAT_KEYS = [
  "carrierPath",
  "airportPairs",
  "airportHeadings",
  "militaryBases",
  "roadNet",
  "theaterSize",
] as const;

const LISTS = [
  "sectorsSecured",
  "recentlySecured",
  "destroyedTargets",
  "unlockedWeapons",
  "newWeapons",
  "highlightWeapons",
] as const;

/** The campaign that a save describes, complete and checked; throws when it describes none. */
function campaignFrom(save: GameState): GameState {
  const data = structuredClone(save);
  sceneSaveDefaults(data);
  const start = newGameState();
  for (const key of FORMAT_KEYS) delete start[key];
  const state = { ...start, ...data };
  state.theaterMode ||= "archipelago";
  state.mission ||= 1;
  if (typeof state.seed !== "string" || !state.seed) throw new Error("it has no seed");
  if (!(state.difficulty in DIFFICULTY)) throw new Error(`no difficulty "${state.difficulty}"`);
  if (![1, 2, 3, 4].includes(state.mission)) throw new Error(`no mission ${state.mission}`);
  for (const key of LISTS) if (!Array.isArray(state[key])) throw new Error(`${key} is no list`);
  state.landedLocation = { ...start.landedLocation, ...state.landedLocation };
  if (!state.landedLocation.isLandingAtAirport) state.landedLocation.airportId = null;
  state.carrier = { ...start.carrier, ...state.carrier };
  return state;
}

/** Puts another record's keys and values in place of the running campaign's, in the one shared record. */
export function replaceCampaign(state: GameState): void {
  for (const key of Object.keys(gameState)) delete (gameState as unknown as Record<string, unknown>)[key];
  Object.assign(gameState, state);
}

function placeTakeoff(): void {
  const { x, y, heading, isLandingAtAirport = false, airportId } = gameState.landedLocation;
  if (x !== null && y !== null) {
    Object.assign(takeoffPoint, { x, y, heading, isAirport: isLandingAtAirport, airportId });
    return;
  }
  const lens = carrierLocalToWorld(carrier.guidanceLight);
  const halfFrame = (JET_FRAME_PX * JET_GROUND_SCALE) / 2;
  Object.assign(takeoffPoint, {
    x: lens.x - halfFrame,
    y: lens.y - halfFrame,
    heading: carrier.heading,
    isAirport: false,
    airportId: null,
  });
}

/** False when the save cannot be used; the running campaign is then as it was. */
export function loadGame(save: GameState): boolean {
  let state: GameState;
  try {
    state = campaignFrom(save);
  } catch (error) {
    console.error("Failed to load game:", error);
    return false;
  }
  replaceCampaign(state);
  setFlownSinceLoad(false);
  setCampaignLost(false);
  plumeLoad(Array.isArray(state.smoke) ? state.smoke : []);
  jollyLoad(state.jolly);
  wingmanLoad();
  if (state.carrier.x !== null && state.carrier.y !== null) {
    carrier.x = state.carrier.x;
    carrier.y = state.carrier.y;
  }
  placeTakeoff();
  return true;
}
