/** Two facts about the running campaign that no save holds. */

/**
 * False from a new campaign, a new mission or a load until the next launch: until then the jet stands at its default
 * spot, so a save must keep the takeoff point that it found.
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
