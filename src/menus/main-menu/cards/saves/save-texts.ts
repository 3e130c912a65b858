/** What the cards say of a save: when it was made, how far the campaign had come, and where the jet stood. */

import type { SaveRecord } from "../../../../saves/save-store.js";

export function plural(count: number, word: string): string {
  return `${count} ${word}${count === 1 ? "" : "s"}`;
}

/** How long ago a moment was, in words. */
export function ago(at: number, present = Date.now()): string {
  const minutes = Math.round((present - at) / 60_000);
  if (minutes < 1) return "just now";
  if (minutes < 60) return `${minutes} min ago`;
  const hours = Math.round(minutes / 60);
  return hours < 24 ? `${plural(hours, "hour")} ago` : `${plural(Math.round(hours / 24), "day")} ago`;
}

export function sectorsText({ summary }: SaveRecord): string {
  const of = summary.total ? ` of ${summary.total}` : "";
  return `${summary.secured ?? 0}${of} sectors secured`;
}

export function whereText({ summary }: SaveRecord): string {
  return summary.at === "airfield" ? "at an airfield" : "on the carrier";
}

export function saveTime({ at }: SaveRecord): string {
  return new Date(at).toLocaleString([], {
    weekday: "short",
    day: "numeric",
    month: "short",
    year: "numeric",
    hour: "2-digit",
    minute: "2-digit",
  });
}
