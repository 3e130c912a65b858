/** Magic's words about fuel: that the jet runs low, where it gets some, and where the tanker is. */

import { say } from "../../audio/index.js";
import type { SayOptions } from "../../audio/sound-records.js";
import { isDeckOpen, type LandingPlace, nearestLanding } from "../../core/airfields/nearest-landing.js";
import { bearingTo, headingDiff } from "../../core/geometry.js";
import { player, playerCentre } from "../../core/jet/player.js";
import { isTankerUp, tanker } from "../../core/sortie/tanker.js";
import { laterInSortie } from "../../core/time/sortie-waits.js";
import { spawnTankerOnDemand } from "../tanker/call-up.js";
import { getsJetHome, isTankerForJet } from "../tanker/reach.js";

/** So much of a tank taken on, and he may warn of low fuel again. */
const REFUELLED = 0.1;
/** He doesn't say twice in so many s where the jet gets its fuel. */
const JUST_SAID = 2;
/** Ms from a call for the tanker to his answer. */
const ANSWERS = 1500;
/** Off the nose, degrees. */
const AHEAD = 45;

interface FuelWarning {
  /** Share of a tank. */
  fuel: number;
  /** Where the jet was to land; null: none was open, or it was to go to the tanker. */
  home: LandingPlace | null;
  wasInReach: boolean;
}
/** What held when he warned the pilot; null: he hasn't, or it no longer holds. */
let warning: FuelWarning | null = null;

export function fuelNewSortie(): void {
  warning = null;
}

export const isWarnedOfFuel = (): boolean => warning !== null;

function magic(event: string, options: SayOptions): void {
  say(event, { speaker: "magic", ...options });
}

const jetFuel = (): number => player.fuel / player.maxFuel;

/** It has closed since; or the ship has, and the pilot took too long to find another runway. */
function isHomeLost({ home, wasInReach }: FuelWarning): boolean {
  if (!home) return false;
  const isOpen = home.ap?.landingEnabled ?? isDeckOpen();
  return !isOpen || (wasInReach && !getsJetHome() && !isDeckOpen());
}

function sendForFuel(): void {
  const isTankerNearer = isTankerForJet();
  const home = isTankerNearer ? null : nearestLanding(playerCentre());
  warning = { fuel: jetFuel(), home, wasInReach: getsJetHome() };
  magic("fuel", { ids: [isTankerNearer ? "magic_fuel_1" : "magic_fuel_2"], cooldown: JUST_SAID });
}

/** Each tick of free flight, once he has checked in. */
export function watchFuel(): void {
  if (warning) {
    // How far it is now to the next open place is known from the next tick on.
    if (jetFuel() > warning.fuel + REFUELLED || isHomeLost(warning)) warning = null;
    return;
  }
  if (jetFuel() >= player.jokerFuel) return;
  // With its landing place closed the jet may no longer get home: then the tanker comes unasked.
  if (!getsJetHome() && !isTankerUp()) spawnTankerOnDemand();
  sendForFuel();
}

/**
 * The tanker has been called: he says where it is, if the jet is to go there. The lead's own call is always answered;
 * one for somebody else is no reason to speak of his fuel.
 */
export function magicTanker(isForLead: boolean): void {
  laterInSortie(ANSWERS, () => {
    if (!isTankerUp()) return;
    if (!isTankerForJet()) {
      if (isForLead) sendForFuel();
      return;
    }
    const isAhead = headingDiff(player.heading, bearingTo(playerCentre(), tanker)) < AHEAD;
    const ids = isAhead ? ["magic_tanker_1"] : ["magic_tanker_2", "magic_tanker_3"];
    magic("tanker", { ids, force: isForLead });
  });
}
