/** The seven weathers: what each looks like once it has fully come. */

export type WeatherName = "clear" | "cloudy" | "showers" | "rain" | "storm" | "flurries" | "snow";

/** Red, green and blue, 0 to 1; more brightens. */
export type Rgb = readonly [number, number, number];

/** What eases from one weather to the next. Shares and opacities go from 0 to 1. */
export interface WeatherNumbers {
  /** Haze over the land, thicker with distance. */
  haze: number;
  /** Banks of fog; `fogVar` 1: with clear gaps between them. */
  fog: number;
  fogVar: number;
  /** How much darker and greyer the ground is. */
  dark: number;
  desat: number;
  /** How much darker still it is below a cloud. */
  shade: number;
  /** Share of a clear day's sun that casts the shadows of trees and ships. */
  sun: number;
  /** Soaked ground, and ground under fresh snow. */
  wet: number;
  settle: number;
  /** Curtains of rain or snow. */
  sheets: number;
  /** Share of the drops that fall, their opacity, and 0 for rain or 1 for snow. */
  density: number;
  dropA: number;
  snow: number;
  /** Speed of the drops, px a second on a screen of 1080 lines. */
  fall: number;
  /** Drives clouds and fog over the land, and makes snow wander. */
  wind: number;
}

export interface WeatherColours {
  /** What is seen of fog, haze and curtains. */
  airCol: Rgb;
  /** The light on the land. */
  tint: Rgb;
  dropCol: Rgb;
  cloud: Rgb;
}

export interface WeatherPreset extends WeatherNumbers, WeatherColours {
  lightning?: true;
}

const WHITE: Rgb = [1, 1, 1];

const CLEAR: WeatherPreset = {
  haze: 0,
  fog: 0,
  fogVar: 1,
  dark: 0,
  desat: 0,
  shade: 0,
  sun: 1,
  wet: 0,
  settle: 0,
  sheets: 0,
  density: 0,
  dropA: 0,
  snow: 0,
  fall: 0,
  wind: 250,
  airCol: [0.62, 0.66, 0.72],
  tint: WHITE,
  dropCol: WHITE,
  cloud: WHITE,
};

/** In the order in which the development key steps through them. What a weather doesn't name is as in clear weather. */
export const WEATHER: Readonly<Record<WeatherName, Readonly<WeatherPreset>>> = {
  clear: CLEAR,
  cloudy: {
    ...CLEAR,
    haze: 0.06,
    desat: 0.12,
    shade: 0.4,
    sun: 0.7,
    tint: [0.94, 0.98, 1.04],
    cloud: [0.94, 0.95, 0.97],
  },
  showers: {
    ...CLEAR,
    haze: 0.1,
    fog: 0.05,
    dark: 0.04,
    desat: 0.14,
    shade: 0.4,
    sun: 0.6,
    wet: 0.5,
    sheets: 0.1,
    density: 0.5,
    dropA: 0.55,
    fall: 1000,
    airCol: [0.58, 0.63, 0.69],
    tint: [0.93, 0.98, 1.04],
    dropCol: [0.8, 0.86, 0.94],
    cloud: [0.78, 0.81, 0.86],
  },
  rain: {
    ...CLEAR,
    haze: 0.17,
    fog: 0.15,
    dark: 0.16,
    desat: 0.2,
    shade: 0.22,
    sun: 0.25,
    wet: 0.9,
    sheets: 0.14,
    density: 0.95,
    dropA: 0.65,
    fall: 1050,
    airCol: [0.5, 0.56, 0.62],
    tint: [0.92, 0.98, 1.04],
    dropCol: [0.78, 0.84, 0.92],
    cloud: [0.66, 0.69, 0.74],
  },
  storm: {
    ...CLEAR,
    haze: 0.24,
    fog: 0.12,
    dark: 0.28,
    desat: 0.26,
    shade: 0.22,
    sun: 0.25,
    wet: 1,
    sheets: 0.2,
    density: 1,
    dropA: 0.6,
    fall: 1450,
    wind: 420,
    airCol: [0.29, 0.33, 0.4],
    tint: [0.88, 0.98, 1.1],
    dropCol: [0.68, 0.76, 0.86],
    cloud: [0.34, 0.38, 0.44],
    lightning: true,
  },
  flurries: {
    ...CLEAR,
    haze: 0.12,
    fog: 0.05,
    dark: 0.05,
    desat: 0.18,
    shade: 0.27,
    sun: 0.6,
    settle: 0.4,
    sheets: 0.05,
    density: 0.6,
    dropA: 1,
    snow: 1,
    fall: 110,
    wind: 60,
    airCol: [0.72, 0.77, 0.84],
    tint: [0.94, 0.98, 1.04],
    cloud: [0.9, 0.92, 0.96],
  },
  snow: {
    ...CLEAR,
    haze: 0.24,
    fog: 0.16,
    dark: 0.08,
    desat: 0.24,
    shade: 0.14,
    sun: 0.25,
    settle: 0.85,
    sheets: 0.14,
    density: 1,
    dropA: 1,
    snow: 1,
    fall: 120,
    wind: 70,
    airCol: [0.77, 0.8, 0.85],
    tint: [0.94, 0.97, 1.03],
    cloud: [0.8, 0.83, 0.88],
  },
};

export const WEATHER_ORDER = Object.keys(WEATHER) as WeatherName[];
