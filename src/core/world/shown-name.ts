/** What the player reads for a sector, an island or one of its airfields. Saves and ids go on using the old name. */

/** An island that its two draws named twice the same; no other can have the name that it is shown by. */
const NAMED_TWICE = "DELTA DELTA";
const SHOWN = "DELTA SHOALS";

export function shownName(name: string): string {
  return name.replace(NAMED_TWICE, SHOWN);
}
