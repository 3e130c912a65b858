/** The relief picture's colours: by height, tinted by climate and season. Colours are red, green, blue in 0..1. */

import { TERRAIN_MAX_HEIGHT } from "../../core/constants.js";
import { asShare } from "../../core/numbers.js";
import type { GroundRow } from "../ground/ground-row.js";
import { smooth } from "../noise/smooth.js";

type Colour = readonly [number, number, number];

/** Height and colour of each stop; heights between two take their mixture. */
const RAMP: readonly (readonly [number, Colour])[] = [
  [0, [0.72, 0.67, 0.5]],
  [10, [0.3, 0.46, 0.21]],
  [70, [0.36, 0.5, 0.24]],
  [130, [0.47, 0.49, 0.31]],
  [190, [0.5, 0.45, 0.39]],
  [235, [0.6, 0.57, 0.54]],
  [250, [0.9, 0.92, 0.95]],
  [400, [0.95, 0.96, 0.98]],
];
const TOP = 400;

const SAND: Colour = [0.78, 0.64, 0.43];
const DESERT_ROCK: Colour = [0.56, 0.47, 0.38];
const HIGHLAND: Colour = [0.2, 0.32, 0.2];
const SNOW: Colour = [0.92, 0.94, 0.97];

/** What a season mixes in: how much of it, on high ground too or only below the rocks. */
interface SeasonTint {
  colour: Colour;
  share: number;
  everywhere?: boolean;
}
const SEASONS: readonly (SeasonTint | null)[] = [
  null,
  { colour: [0.45, 0.42, 0.24], share: 0.35 },
  { colour: [0.86, 0.88, 0.92], share: 0.78, everywhere: true },
  { colour: [0.34, 0.56, 0.22], share: 0.3 },
];

/** Steps of coldness that the palette is worked out for; colours between two are mixed. */
const COLD_STEPS = 16;

function rampColour(height: number): Colour {
  let stop = 0;
  while (stop + 2 < RAMP.length && height > RAMP[stop + 1][0]) stop++;
  const [from, low] = RAMP[stop];
  const [to, high] = RAMP[stop + 1];
  const t = asShare((height - from) / (to - from));
  const mixed = (c: 0 | 1 | 2): number => low[c] + (high[c] - low[c]) * t;
  return [mixed(0), mixed(1), mixed(2)];
}

/**
 * Millions of pixels ask for their colour, so everything that depends on height and coldness alone is worked out
 * beforehand: the tints of cold and season keep a share of the colour before them and add one of their own.
 */
export class ReliefPalette {
  /** The ramp's colour by height unit. */
  private readonly ramp_h = new Float32Array((TOP + 1) * 3);
  /** How much sand covers a desert's ground by height unit. */
  private readonly sand_h = new Float32Array(TOP + 1);
  /** By coldness step and height unit: the share kept, and the red, green and blue added. */
  private readonly tint_ch = new Float32Array((COLD_STEPS + 1) * (TOP + 1) * 4);

  constructor(season: number) {
    const tint = SEASONS[season];
    for (let h = 0; h <= TOP; h++) {
      this.ramp_h.set(rampColour(h), h * 3);
      this.sand_h[h] = 1 - smooth(130, 190, h);
      const below = 1 - smooth(190, 240, h);
      const turned = tint ? tint.share * (tint.everywhere ? 1 : below) : 0;
      for (let c = 0; c <= COLD_STEPS; c++) {
        const cold = c / COLD_STEPS;
        const green = 0.5 * cold * below;
        // Snow lies lower down in the highlands.
        const line = 0.74 - 0.17 * cold;
        const snow = cold > 0 ? smooth(line, line + 0.05, h / TERRAIN_MAX_HEIGHT) : 0;
        const at = (c * (TOP + 1) + h) * 4;
        this.tint_ch[at] = (1 - green) * (1 - snow) * (1 - turned);
        for (let k = 0; k < 3; k++) {
          const highland = HIGHLAND[k] * green * (1 - snow) + SNOW[k] * snow;
          this.tint_ch[at + 1 + k] = highland * (1 - turned) + (tint ? tint.colour[k] * turned : 0);
        }
      }
    }
  }

  /** Fills in the red, green and blue of a row of ground, whose heights, from 0 up, and climate stand in it. */
  colourRow({ count, height_i, arid_i, cold_i }: GroundRow, colour_i: Float32Array): void {
    const { ramp_h, sand_h, tint_ch } = this;
    for (let i = 0; i < count; i++) {
      const h = Math.min(TOP, Math.round(height_i[i]));
      // Towards a desert the heights are bare before the sand begins.
      const steppe = smooth(0, 0.25, arid_i[i]);
      const cold = cold_i[i] * (1 - steppe) * COLD_STEPS;
      const step = Math.min(COLD_STEPS - 1, Math.floor(cold));
      const t = cold - step;
      const a = (step * (TOP + 1) + h) * 4;
      const b = a + (TOP + 1) * 4;
      const kept = tint_ch[a] + (tint_ch[b] - tint_ch[a]) * t;
      // Sand and desert rock come before the tints of cold and season.
      const dry = smooth(0.25, 0.7, arid_i[i]);
      const sand = dry * sand_h[h];
      const rock = h > 190 ? steppe : 0;
      for (let k = 0; k < 3; k++) {
        const ground = ramp_h[h * 3 + k];
        const dried = (ground + (SAND[k] - ground) * sand) * (1 - rock) + DESERT_ROCK[k] * rock;
        const tint = tint_ch[a + 1 + k] + (tint_ch[b + 1 + k] - tint_ch[a + 1 + k]) * t;
        colour_i[i * 3 + k] = dried * kept + tint;
      }
    }
  }
}
