/** Two facts about the running campaign that no save holds. */

/**
 * False from a new campaign, a new mission, a load or a sortie that was broken off until the next launch: the jet is
 * then not where the next sortie starts, so a save must keep the takeoff point that it found.
 */
export let flownSinceLoad = false;
export function setFlownSinceLoad(value: boolean): void {
  flownSinceLoad = value;
}

/** An Ace campaign is over: nothing of it is saved any more. */
export let campaignLost = false;
export function setCampaignLost(value: boolean): void {
  campaignLost = value;
}
