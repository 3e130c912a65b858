/** The bindings of each kind of gamepad: the player's own, stored, or those of the standard layout. */

import { readSettingFields, storeSetting } from "../../core/settings.js";
import { PAD_ACTIONS, type PadAction } from "./actions.js";
import { axis, button, isCentredButton, type PadBinding, rawOf } from "./binding.js";

export type PadBindings = Partial<Record<PadAction, PadBinding>>;

export interface PadProfile {
  bind: PadBindings;
  /** A second control for an action. */
  alt: PadBindings;
  /** The D-pad steers too. */
  dpad: boolean;
}

export interface ProfileInUse extends PadProfile {
  saved: boolean;
  /** The triggers have no binding yet. */
  needsSetup: boolean;
  /** Triggers once seen let go: a wrong rest must never hold the guns open. */
  armed: Set<PadAction>;
}

const STORAGE_KEY = "q71.padProfiles.v1";
/** Standard buttons with a meaning of their own here. */
const B = 1;
const LT = 6;
const RT = 7;
const TRIGGER_AT_REST = 0.05;

/** Browsers number the controls of the same pad differently. */
export function hostFamily(): "firefox" | "other" {
  return /firefox/i.test(navigator.userAgent) ? "firefox" : "other";
}

export function profileKey(pad: Gamepad): string {
  return `${hostFamily()}|${pad.id}`;
}

function isBinding(value: unknown): value is PadBinding {
  const { s, i, rest, full } = (value ?? {}) as Partial<PadBinding>;
  return (s === "a" || s === "b") && Number.isInteger(i) && Number.isFinite(rest) && Number.isFinite(full);
}

/** Keeps what makes sense of a stored table. A button's reading only rises, so one that falls is a misreading. */
function readBindings(stored: unknown, key: string): PadBindings {
  const table = (typeof stored === "object" && stored !== null ? stored : {}) as Record<string, unknown>;
  const bindings: PadBindings = {};
  for (const { key: action } of PAD_ACTIONS) {
    // The range button was called "tanker" once.
    const binding = table[action] ?? (action === "range" ? table.tanker : undefined);
    if (!isBinding(binding)) continue;
    const { s, i, rest, full } = binding;
    const isMisread = s === "b" && !isCentredButton(binding) && full <= rest;
    if (isMisread)
      console.warn(
        `Pad binding ${key} ${action}: button ${i} had rest ${rest} / full ${full}, reset to 0 / 1`,
      );
    bindings[action] = isMisread ? button(i) : { s, i, rest, full };
  }
  return bindings;
}

function loadProfiles(): Map<string, PadProfile> {
  const profiles = new Map<string, PadProfile>();
  for (const [key, stored] of Object.entries(readSettingFields(STORAGE_KEY))) {
    if (typeof stored !== "object" || stored === null) continue;
    const { bind, alt, dpad } = stored as Partial<PadProfile>;
    profiles.set(key, { bind: readBindings(bind, key), alt: readBindings(alt, key), dpad: dpad === true });
  }
  return profiles;
}

const storedProfiles = loadProfiles();
/** The profiles worked out in this run. */
const inUse = new Map<string, ProfileInUse>();

export function hasStoredProfile(pad: Gamepad): boolean {
  return storedProfiles.has(profileKey(pad));
}

/** Stores a pad's bindings. */
export function storeProfile(pad: Gamepad, { bind, alt, dpad }: PadProfile): void {
  storedProfiles.set(profileKey(pad), structuredClone({ bind, alt, dpad }));
  inUse.delete(profileKey(pad));
  storeSetting(STORAGE_KEY, JSON.stringify(Object.fromEntries(storedProfiles)));
}

/** Both triggers read as the standard layout has them, let go. */
function showsTriggers(pad: Gamepad): boolean {
  return (
    pad.mapping === "standard" &&
    hostFamily() === "other" &&
    rawOf(pad, button(LT)) < TRIGGER_AT_REST &&
    rawOf(pad, button(RT)) < TRIGGER_AT_REST
  );
}

/** The bindings for a pad that nobody has set up. */
export function defaultProfile(pad: Gamepad): ProfileInUse {
  const bind: PadBindings = { steer: axis(0) };
  if (pad.mapping !== "standard")
    return { bind, alt: {}, dpad: false, saved: false, needsSetup: true, armed: new Set() };
  const isFirefox = hostFamily() === "firefox";
  Object.assign(bind, {
    afterburner: button(4),
    weapon: button(5),
    flares: button(0),
    range: button(isFirefox ? 2 : 3),
    waypoint: button(isFirefox ? 3 : 2),
    wingman: button(B),
    pause: button(9),
  });
  const hasTriggers = showsTriggers(pad);
  if (hasTriggers) Object.assign(bind, { throttle: button(LT), fire: button(RT), evadeX: axis(2) });
  return {
    bind,
    alt: { pause: button(8) },
    dpad: true,
    saved: false,
    needsSetup: !hasTriggers,
    armed: new Set(),
  };
}

const isButton = (binding: PadBinding | undefined, i: number): boolean =>
  binding?.s === "b" && binding.i === i;

/** Profiles from before the wingman's menu and the evasive manoeuvres gain their controls where those are surely free. */
function laterControls(pad: Gamepad, stored: PadBindings): PadBindings {
  if (pad.mapping !== "standard") return {};
  const taken = Object.values(stored);
  const usesB = taken.some((binding) => isButton(binding, B));
  const usesRightStick = taken.some(({ s, i }) => s === "a" && (i === 2 || i === 3));
  const hasTriggers = isButton(stored.throttle, LT) && isButton(stored.fire, RT);
  return {
    ...(!usesB && { wingman: button(B) }),
    ...(hasTriggers && !usesRightStick && { evadeX: axis(2) }),
  };
}

export function profileFor(pad: Gamepad): ProfileInUse {
  const key = profileKey(pad);
  const stored = storedProfiles.get(key);
  let profile = inUse.get(key);
  // A pad may be woken by a squeeze of its trigger, which only then is let go.
  if (profile && !(profile.needsSetup && showsTriggers(pad))) return profile;
  if (stored) {
    const bind = { ...laterControls(pad, stored.bind), ...stored.bind };
    profile = { ...stored, bind, saved: true, needsSetup: false, armed: new Set() };
  } else {
    profile = defaultProfile(pad);
    const note = profile.needsSetup ? ", triggers need CONTROLLER SETUP" : "";
    console.log(`Gamepad "${pad.id}" mapping="${pad.mapping}": standard defaults${note}.`);
  }
  inUse.set(key, profile);
  return profile;
}
