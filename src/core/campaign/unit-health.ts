/** How much each kind of unit withstands, read once at boot from the balance table. */

import { parseCSV } from "../csv.js";

/** Unit type to health; empty until `loadBalance` has run. A missing type takes the fallback its reader names. */
export const unitHealth: Record<string, number | undefined> = {};

export function readBalance(text: string): void {
  for (const { type, health } of parseCSV(text)) {
    const value = Number.parseInt(health, 10);
    if (Number.isFinite(value)) unitHealth[type.trim()] = value;
  }
}

/** Loads the balance table. A missing one stops the boot: without it every unit would have the wrong health. */
export async function loadBalance(): Promise<void> {
  const response = await fetch(`balance.csv?v=${Date.now()}`);
  if (!response.ok) throw new Error(`balance.csv could not be loaded (${response.status})`);
  readBalance(await response.text());
}
