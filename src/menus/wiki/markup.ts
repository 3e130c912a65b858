/** What the articles are written with: figures, key caps, the controller's buttons, boxes of facts. */

import { keyFor, keyName } from "../../input/index.js";
import type { KeyAction } from "../../input/key-actions.js";

/** Names of keys, weapons and sectors are text, whatever they hold. */
export function plain(text: string): string {
  return text.replaceAll("&", "&amp;").replaceAll("<", "&lt;").replaceAll('"', "&quot;");
}

/** Another article's name. Only the contents lead there: in the text it stands out, no more. */
export function ref(id: string, name: string): string {
  return `<a data-wiki="${id}">${name}</a>`;
}

export function keys(...names: string[]): string {
  return names.map((name) => `<kbd>${plain(name)}</kbd>`).join(" ");
}

/** The key that does it now. */
export function kb(action: KeyAction): string {
  return keys(keyName(keyFor(action)));
}

const PAD_LABEL: Readonly<Record<string, string>> = { LS: "Left stick", RS: "Right stick" };

export function pad(...buttons: string[]): string {
  return buttons
    .map((name) => `<span class="pad pad-${name.toLowerCase()}">${PAD_LABEL[name] ?? name}</span>`)
    .join(" ");
}

/** The colours in which the displays speak. */
type HudColour = "red" | "orange" | "amber" | "green" | "cyan" | "yellow" | "white" | "grey";
export function colour(name: HudColour, text: string): string {
  return `<span class="hud-${name}">${text}</span>`;
}

const SYMBOLS = {
  triangle: '<path d="M12 4 20 19H4z"/>',
  "triangle-outline": '<path class="line" d="M12 4 20 19H4z"/>',
  "big-square": '<path d="M5 5h14v14H5z"/>',
  "small-square": '<path d="M8 8h8v8H8z"/>',
  "square-outline": '<path class="line" d="M3 6h18v12H3z"/>',
  dot: '<circle cx="12" cy="12" r="4"/>',
  hull: '<path d="M12 2 16 9v12H8V9z"/>',
  wedge: '<path class="faint" d="M12 22 2 3h20z"/><path class="dashed" d="M12 22V3"/>',
  line: '<path class="line" d="M4 20 20 4"/>',
  dashes: '<path class="dashed" d="M1 12h22"/>',
} as const;

/** A symbol as the displays draw it. */
export function symbol(shape: keyof typeof SYMBOLS, name: HudColour): string {
  return `<svg class="symbol hud-${name}" viewBox="0 0 24 24" aria-hidden="true">${SYMBOLS[shape]}</svg>`;
}

export function table(head: readonly string[], rows: readonly (readonly string[])[]): string {
  const cells = (tag: string, row: readonly string[]): string =>
    `<tr>${row.map((cell) => `<${tag}>${cell}</${tag}>`).join("")}</tr>`;
  return `<table>${cells("th", head)}${rows.map((row) => cells("td", row)).join("")}</table>`;
}

type Facts = readonly (readonly [label: string, value: string])[];

export function factRows(facts: Facts): string {
  return facts.map(([label, value]) => `<tr><th>${label}</th><td>${value}</td></tr>`).join("");
}

/** The box at the right with an article's facts; a picture may stand above them. */
export function infobox(title: string, facts: Facts, picture = ""): string {
  return `<table class="infobox"><caption>${title}</caption>${picture}${factRows(facts)}</table>`;
}

/** The pictures that have been taken, under `images/wiki/`. */
export const SHOTS: ReadonlySet<string> = new Set([
  "main",
  "hud_strip",
  "throttle",
  "mfd",
  "mfd_weapons",
  "mfd_waypoints",
  "mfd_wingman",
  "navmap",
  "rwr",
  "damage_light",
  "damage_black",
  "damage_fire",
  "takeoff",
  "landing",
  "refuel",
  "eject",
  "wingman",
  "v_q71",
  "v_fq42",
  "e_fighter",
  "e_interceptor",
  "e_sam_site",
  "e_sam_truck",
  "e_tank",
  "e_apc",
  "e_gun_truck",
  "e_jeep",
  "e_supply_truck",
  "e_boat",
  "e_warship",
  "e_radar_station",
  "e_airfield_sam",
  "e_shelters",
  "e_coastal_battery",
  "e_motor_pool",
  "e_ammo_storage",
  "e_supply_depot",
  "e_command_post",
  "e_port",
  "e_city_hq",
  "e_command_bunker",
  "e_drone_factory",
]);
/** Those of a single display. */
const SQUARE: ReadonlySet<string> = new Set([
  "throttle",
  "selector",
  "navmap",
  "waypoints",
  "wingman_menu",
  "rwr",
  "mfd",
  "mfd_weapons",
  "mfd_waypoints",
  "mfd_wingman",
]);

function figureForm(key: string): string {
  if (SQUARE.has(key)) return "square";
  if (key === "hud_strip") return "strip";
  return /^[ev]_/.test(key) ? "lead" : "plain";
}

/** A picture from the game; nothing where there is none yet. */
export function shot(key: string, caption: string): string {
  if (!SHOTS.has(key)) return "";
  return `<figure class="shot ${figureForm(key)}"><img src="images/wiki/${key}.jpg" alt=""><figcaption>${caption}</figcaption></figure>`;
}

/** A silent film that plays by itself. */
export function clip(path: string, caption: string): string {
  return `<figure class="shot clip"><video src="videos/${path}.webm" autoplay loop muted playsinline></video><figcaption>${caption}</figcaption></figure>`;
}
