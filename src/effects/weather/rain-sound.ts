/** Rain on the canopy, heard while the jet's engine runs. */

import type { AudioManager } from "../../audio/audio-manager.js";
import { audio } from "../../audio/index.js";
import type { WeatherName } from "./presets.js";

type RainLoop = "rain" | "rain-heavy";

/** Least time constant of coming and going, seconds. */
const GLIDE = 1.2;
/** A loop this quiet ends once nobody wants it. */
const SILENT = 0.01;

const LEVELS: Readonly<Partial<Record<WeatherName, readonly [RainLoop, number]>>> = {
  showers: ["rain", 0.35],
  rain: ["rain", 0.55],
  storm: ["rain-heavy", 0.8],
};

/** What is asked of the loops. */
const wanted = { name: "rain" as RainLoop, level: 0 };

/** False while the same is wanted as before. Without a recording of heavy rain a storm has the plain one. */
function wantOther(kind: WeatherName, engine: AudioManager): boolean {
  const [loud, level] = LEVELS[kind] ?? ["rain", 0];
  const name = engine.sounds.has(loud) ? loud : "rain";
  const heard = engine.engineSource ? level : 0;
  if (name === wanted.name && heard === wanted.level) return false;
  wanted.name = name;
  wanted.level = heard;
  return true;
}

const levelOf = (name: string): number => (name === wanted.name ? wanted.level : 0);

function endSilent({ weatherLoops }: AudioManager, name: string): void {
  const { src, g } = weatherLoops[name];
  if (levelOf(name) > 0 || g.gain.value >= SILENT) return;
  src.stop();
  delete weatherLoops[name];
}

/** Each frame. Rain is heard as it is seen: `ease` is the time constant of its coming and going, seconds. */
export function updateRainSound(kind: WeatherName, ease: number, engine = audio): void {
  const { ctx } = engine;
  if (!ctx) return;
  const isMissing = wanted.level > 0 && !engine.weatherLoops[wanted.name];
  if (wantOther(kind, engine) || isMissing) {
    if (wanted.level > 0 && !engine.weatherLoops[wanted.name]) engine.startWeatherLoop(wanted.name);
    for (const [name, { g }] of Object.entries(engine.weatherLoops))
      g.gain.setTargetAtTime(levelOf(name), ctx.currentTime, Math.max(GLIDE, ease));
  }
  for (const name in engine.weatherLoops) endSilent(engine, name);
}
