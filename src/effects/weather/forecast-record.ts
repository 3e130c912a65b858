/** The weather of one sortie, as the campaign record keeps it. */

import type { SeaStateName } from "../sea/sea-state.js";

export type ForecastKind = "clear" | "showers" | "rain" | "storm" | "patchySnow" | "snow";

export interface Forecast {
  kind: ForecastKind;
  /** The campaign day it was rolled for. */
  day: number;
  /** Blowing from `dir`, degrees in tens (10 to 360); knots; `gust` 0: no gusts. Older saves have none. */
  wind: { dir: number; kts: number; gust: number } | null;
  sea: SeaStateName;
  /** Altimeter setting, inches of mercury. */
  alt: number;
  /** The information letter's word. */
  letter: string;
  /** The one change partway, minutes after the launch. */
  change: { atMin: number; to: ForecastKind } | null;
}
