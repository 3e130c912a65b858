/** Where the next sortie takes off. Landings, loads and the laptop set it; the launch reads it. */

export interface TakeoffPoint {
  /** The corner of the jet's frame on the map; null: nothing recorded, so the ship starts anew with the jet on deck. */
  x: number | null;
  y: number | null;
  heading: number | null;
  /** From an airfield's runway, and its id. */
  isAirport: boolean;
  airportId: string | null;
}

export const takeoffPoint: TakeoffPoint = {
  x: null,
  y: null,
  heading: null,
  isAirport: false,
  airportId: null,
};

/** Forgets the place: a new campaign and a new mission start from their own. */
export function clearTakeoffPoint(): void {
  Object.assign(takeoffPoint, { x: null, y: null, heading: null, isAirport: false, airportId: null });
}
