/** Jolly One in the campaign's saves: the wingman's rescue in flight, and where he stands parked. */

import { gameState } from "../../core/campaign/game-state.js";
import { isPoint, type Point } from "../../core/geometry.js";
import { baseWithKey, parkedJollies } from "./bases.js";
import { coverParked, forgetCover } from "./rescue-cover.js";
import { rescue, setRescue, type WingmanRescue } from "./wingman-rescue.js";

interface SavedRescue extends Point {
  phase: WingmanRescue["phase"];
  hd: number;
  t: number;
  alt: number;
  smoke: boolean;
  from: Point | null;
  /** Base keys. */
  base: string;
  home: string | null;
}

const PHASES: readonly unknown[] = ["lift", "out", "hover", "back", "land"];

/** Bases are only known once the world is laid out: a loaded rescue waits for the first tick. */
let loaded: SavedRescue | null = null;

function savedRescue(): SavedRescue | null {
  if (!rescue) return loaded;
  const { phase, x, y, heading, t, alt, hasCalledSmoke, from, base, home } = rescue;
  return {
    phase,
    x,
    y,
    hd: heading,
    t,
    alt,
    smoke: hasCalledSmoke,
    from: phase === "land" ? from : null,
    base: base.key,
    home: home?.key ?? null,
  };
}

export function jollySave(): Record<string, unknown> | null {
  const parked = new Map(parkedJollies);
  const landed = coverParked();
  if (landed) parked.set(...landed);
  return { rescue: savedRescue(), parked: [...parked] };
}

/** A save that makes no sense is passed over: he sets out afresh. */
function isRescue(saved: unknown): saved is SavedRescue {
  if (!isPoint(saved)) return false;
  const { phase, hd, t, alt, from, base, home } = saved as Partial<SavedRescue> & Point;
  const isGoingHome = phase === "back" || phase === "land";
  return (
    PHASES.includes(phase) &&
    Number.isFinite(hd) &&
    Number.isInteger(t) &&
    t! >= 0 &&
    Number.isFinite(alt) &&
    alt! >= 0 &&
    alt! <= 1 &&
    typeof base === "string" &&
    (!isGoingHome || typeof home === "string") &&
    (phase !== "land" || isPoint(from))
  );
}

/** Another campaign, mission or save begins. */
export function jollyLoad(saved: unknown): void {
  const { rescue: flight, parked } = (saved ?? {}) as { rescue?: unknown; parked?: unknown };
  setRescue(null);
  forgetCover();
  loaded = isRescue(flight) ? flight : null;
  parkedJollies.clear();
  if (!Array.isArray(parked)) return;
  for (const entry of parked as unknown[]) {
    const [key, stand] = Array.isArray(entry) ? (entry as unknown[]) : [];
    const heading = (stand as { heading?: unknown } | null | undefined)?.heading;
    if (typeof key === "string" && Number.isFinite(heading))
      parkedJollies.set(key, { heading: heading as number });
  }
}

/** On the first tick after a load he flies on from where the save has him. */
export function resumeRescue(): void {
  if (!loaded) return;
  const { phase, x, y, hd: heading, t, alt, smoke, from, base, home } = loaded;
  loaded = null;
  if (!gameState.wingmanDown) return;
  setRescue({
    phase,
    x,
    y,
    heading,
    t,
    alt,
    before: { x, y, heading, alt },
    base: baseWithKey(base),
    home: home === null ? null : baseWithKey(home),
    hasCalledSmoke: smoke === true,
    from: from ?? { x, y },
    inboundAt: Number.NEGATIVE_INFINITY,
  });
}
