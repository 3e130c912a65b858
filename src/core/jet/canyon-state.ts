/** How deep an aircraft is in the canyon. */
export interface CanyonState {
  /** 0 up to 1 fully down. */
  k: number;
  /** The pitched frames drawn: −5 dropping in, +5 climbing out, 0 level. */
  pitch: -5 | 0 | 5;
  /** Ticks of nose movement left before the size changes. */
  nose: number;
  /** 1 dropping in, −1 climbing out, 0 settled. */
  dir: -1 | 0 | 1;
}

/** Drawn size of an aircraft that is fully down. */
export const CANYON_SCALE = 0.8;

export function newCanyonState(): CanyonState {
  return { k: 0, pitch: 0, nose: 0, dir: 0 };
}

/** The player's jet. */
export const canyon: CanyonState = newCanyonState();
