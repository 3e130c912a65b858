/** What the reader is cleared for: the wiki tells of a weapon or of the drones once they have been released. */

import { CANNON } from "../../core/arsenal/guns-and-bombs.js";
import { campaignRank } from "../../core/campaign/mission.js";
import { isUnlockAllSeed } from "../../core/campaign/test-seeds.js";
import { DRONE_RANK } from "../../core/sortie/weapon-constants.js";
import type { WeaponRecord } from "../../weapons/loadout/weapon-record.js";

export const CLASSIFIED = "Classified";

/** The drones fly with us. */
export function cleared(): boolean {
  return isUnlockAllSeed() || campaignRank() >= DRONE_RANK;
}

export function available({ name, unlocked }: WeaponRecord): boolean {
  return name === CANNON || unlocked;
}

const BAR = "<i></i>";

/** What everybody else reads, with the sectors still to be secured. */
export function classifiedPage(rank: number): string {
  const more = Math.max(0, rank - campaignRank());
  return `
    <p class="note"><b>CLASSIFIED.</b> You do not have clearance for this article.</p>
    <p class="redacted">${BAR.repeat(5)}</p>
    <p class="redacted">${BAR.repeat(3)}</p>
    <p>Clearance is granted as sectors are secured${more > 0 ? `: ${more} more` : ""}.</p>`;
}
