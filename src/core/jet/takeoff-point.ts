/** Where the next sortie takes off. Landings, loads and the laptop set it; the launch reads it. */

export interface TakeoffPoint {
  /** From an airfield's runway, and its id. */
  isAirport: boolean;
  airportId: string | null;
  /** The corner of the jet's frame on the map; null: nothing recorded, so the ship starts anew with the jet on deck. */
  x: number | null;
  y: number | null;
  heading: number | null;
}

export const takeoffPoint: TakeoffPoint = {
  isAirport: false,
  airportId: null,
  x: null,
  y: null,
  heading: null,
};

/** Forgets the place: a new campaign and a new mission start from their own. */
export function clearTakeoffPoint(): void {
  Object.assign(takeoffPoint, { isAirport: false, airportId: null, x: null, y: null, heading: null });
}
