/** One weapon's page, from the weapon table, its record in the arsenal and its history. */

import { weaponNamed } from "../../../../core/arsenal/arsenal.js";
import { CANNON } from "../../../../core/arsenal/guns-and-bombs.js";
import { cannonRadar, cannonRounds, SMALL_DRUM } from "../../../../core/campaign/mission.js";
import { weaponPicture } from "../../../../weapons/index.js";
import {
  HARDPOINT_KINDS,
  type HardpointKind,
  type WeaponRecord,
  type WeaponType,
} from "../../../../weapons/loadout/weapon-record.js";
import type { WikiArticle } from "../../article.js";
import { available, CLASSIFIED, classifiedPage } from "../../clearance.js";
import { clip, factRows, infobox, plain } from "../../markup.js";
import { infoOf } from "./weapon-info.js";

const HP: Readonly<Record<HardpointKind, string>> = {
  wingtip: "Wingtip",
  door: "Inboard",
  bay: "Outboard",
  wing: "Wing",
};

export const TYPE: Readonly<Partial<Record<WeaponType, string>>> = {
  cannon: "Internal cannon",
  "missile-air": "Air-to-air missile",
  bomb: "Unguided bomb",
  "bomb-glide": "Guided glide bomb",
  "bomb-laser": "Laser-guided bomb",
  "bomb-gps": "GPS-guided bomb",
  "missile-radar": "Anti-radiation missile",
  "missile-ground": "Air-to-ground missile",
  "missile-hypersonic": "Hypersonic missile",
  "bomb-cluster": "Cluster bomb",
};

/** Those whose clip is another's. */
const CLIP_NAME: Readonly<Record<string, string>> = { "MAKO A1 Mini": "mako" };
/** The clips that have been taken, under `videos/reticles/`. */
const CLIPS: ReadonlySet<string> = new Set([
  "aesm",
  "agm-158",
  "agm-179",
  "agm-88",
  "aim-120d",
  "aim-260",
  "aim-9x",
  "cannon",
  "cbu-105",
  "gbu-12",
  "gbu-31",
  "mako",
  "mk-82",
  "mk-84",
  "sdb",
]);

export function weaponId({ shortName }: WeaponRecord): string {
  return `w-${shortName.toLowerCase()}`;
}

function mounts({ rack }: WeaponRecord): string {
  const kinds = HARDPOINT_KINDS.filter((kind) => rack[kind] > 0);
  return `${kinds.map((kind) => `${HP[kind]} ×${rack[kind]}`).join(", ") || "–"} per hardpoint`;
}

function weaponBox(weapon: WeaponRecord): string {
  const path = weaponPicture(weapon);
  const picture = `<tr class="portrait"><td colspan="2">${path ? `<img src="${path}" alt="">` : ""}<span>No image</span></td></tr>`;
  const load: [string, string][] =
    weapon.name === CANNON
      ? [["Rounds", String(cannonRounds())]]
      : [
          ["Weight", `${weapon.mountedWeight.toLocaleString()} lbs mounted`],
          ["Mounts", mounts(weapon)],
        ];
  const facts: [string, string][] = [
    ["Type", TYPE[weapon.type] ?? plain(weapon.type)],
    ...load,
    ["Damage", String(weapon.damage)],
  ];
  return infobox(plain(weapon.name), facts, picture);
}

/** What the later missions have made of the gun. */
function gunUpgrades(): string {
  const rounds = cannonRounds();
  const radar = cannonRadar();
  const texts = [
    rounds > SMALL_DRUM &&
      `<b>Improved Capacity.</b> A larger ammunition drum doubles the gun's load from ${SMALL_DRUM} to ${rounds} rounds, for you and for your wingman.`,
    radar >= 1 &&
      "<b>Radar Gunsight.</b> The radar ranges every boxed ground target on screen against the gun line. A double green circle round a box says that rounds fired now will meet it. A moving target is led: it is circled where the rounds will reach it.",
    radar === 2 &&
      "<b>Radar Fire-Control.</b> With the cannon selected the gun fires by itself while the double circles are on a target, and stops when they are gone. The trigger still works as before. It fires only at what a cannon can damage and leaves hardened bunkers and bridges alone, but it will spend rounds on anything else that crosses the gun line.",
  ];
  return texts.map((text) => (text ? `<p>${text}</p>` : "")).join("");
}

function weaponPage(weapon: WeaponRecord): string {
  const [lead, ...use] = weaponNamed(weapon.name).text.split("\n\n");
  const { history, specs } = infoOf(weapon.name);
  const stem = CLIP_NAME[weapon.name] ?? weapon.image.replace(/\.[^.]*$/, "");
  return `
    ${weaponBox(weapon)}
    <p class="opening">${lead}</p>
    <h2>History</h2>${history.map((text) => `<p>${text}</p>`).join("")}
    <h2>Specifications</h2><table class="specs">${factRows(specs)}</table>
    <h2>Employment</h2>
    ${use.map((text) => `<p>${text}</p>`).join("")}
    ${weapon.name === CANNON ? gunUpgrades() : ""}
    ${CLIPS.has(stem) ? clip(`reticles/${stem}`, `The ${plain(weapon.shortName)} in use.`) : ""}`;
}

export function weaponArticle(weapon: WeaponRecord): WikiArticle {
  const isOpen = available(weapon);
  return {
    id: weaponId(weapon),
    title: isOpen ? weapon.name : CLASSIFIED,
    body: () => (isOpen ? weaponPage(weapon) : classifiedPage(weapon.unlockRank)),
  };
}
