/** What Magic reports as it happens: kills, cleared areas, and who went down. */

import { say } from "../../audio/index.js";
import { PIXELS_PER_MILE } from "../../core/constants.js";
import { player, playerCentre, playerEngageable } from "../../core/jet/player.js";
import type { Killer } from "../../core/sortie/killer.js";
import { wingman } from "../../core/sortie/wingman.js";
import { laterInSortie } from "../../core/time/sortie-waits.js";
import { COMPOUND_KINDS, isBandit } from "../../core/world/target-kinds.js";
import { worldTargets } from "../../core/world/world-lists.js";
import { isPart, type WorldTarget } from "../../core/world/world-target.js";
import { activeMission } from "../../missions/index.js";

/** Fighters within this are part of the picture. */
const PICTURE = 40 * PIXELS_PER_MILE;

/** Ms after what they are about. */
const AFTER = {
  splash: 3500,
  clean: 4500,
  areaClear: 4500,
  compound: 5000,
  tanker: 1500,
  twoDown: 4000,
  leadDown: 3500,
} as const;

function magic(event: string, options = {}): void {
  say(event, { speaker: "magic", force: true, ...options });
}

export function isInPicture(target: Readonly<WorldTarget>): boolean {
  if (!target.alive || !isBandit(target)) return false;
  const jet = playerCentre();
  return (target.x - jet.x) ** 2 + (target.y - jet.y) ** 2 < PICTURE ** 2;
}

function confirmSplash(): void {
  magic("splash_confirm", { force: false, cooldown: 6 });
  laterInSortie(AFTER.clean, () => {
    if (playerEngageable() && !worldTargets.some(isInPicture))
      magic("picture_clean", { force: false, cooldown: 30 });
  });
}

export function magicSawKill(target: WorldTarget, killer: Killer): void {
  if (isPart(target)) {
    const { alive, type } = target.compound;
    const { magicOnLoss } = COMPOUND_KINDS[type];
    if (!alive && magicOnLoss) laterInSortie(AFTER.compound, () => magic(magicOnLoss));
  } else if (isBandit(target) && killer) laterInSortie(AFTER.splash, confirmSplash);
}

export function magicAreaClear(): void {
  laterInSortie(AFTER.areaClear, () => playerEngageable() && magic("area_clear"));
}

/** It has been shot down: whoever reckons with it hears so at once. In the tasking that defends it he is told anyway. */
export function magicTankerLost(): void {
  if (activeMission()?.type === "tanker") return;
  laterInSortie(AFTER.tanker, () => playerEngageable() && magic("no_tanker", { force: false }));
}

export function magicTwoDown(): void {
  laterInSortie(AFTER.twoDown, () => wingman.down && magic("two_down"));
}

let isLeadDown = false;

export function reportsNewSortie(): void {
  isLeadDown = false;
}

/** Each tick: the player's own ejection. */
export function watchLead(): void {
  if (!player.ejected || isLeadDown) return;
  isLeadDown = true;
  laterInSortie(AFTER.leadDown, () => magic("lead_down"));
}
