/** The laptop's Weapons & Payload page: draws the loadout model and hands it every press. */

import { weaponNamed } from "../../../core/arsenal/arsenal.js";
import { CANNON } from "../../../core/arsenal/guns-and-bombs.js";
import { gameState } from "../../../core/campaign/game-state.js";
import { cannonRadar, cannonRounds, SMALL_DRUM, wingmanName } from "../../../core/campaign/mission.js";
import { makeElement, pageElement } from "../../../core/screen/page.js";
import { isDroneSlot, payloadManager, weaponPicture } from "../../../weapons/index.js";
import { LOADOUT_SLOTS, type LoadoutSlot } from "../../../weapons/loadout/loadout.js";
import { FIXED_9X } from "../../../weapons/loadout/payload-manager.js";
import type { HardpointKind, WeaponRecord } from "../../../weapons/loadout/weapon-record.js";

const HP_LABELS: Readonly<Record<HardpointKind, string>> = {
  wingtip: "WINGTIP",
  door: "INBOARD",
  bay: "OUTBOARD",
  wing: "WING",
};

function hardpointLabel(kind: HardpointKind): string {
  return kind === "bay" && isDroneSlot(payloadManager.slot) ? "INTERNAL BAY" : HP_LABELS[kind];
}

function slotButton(slot: LoadoutSlot): HTMLButtonElement {
  return pageElement(`${slot}LoadoutButton`);
}

function whoseLoadout(slot: LoadoutSlot): string {
  const pilot = wingmanName();
  if (slot === "lead") return "Flight lead: Corrak One (you)";
  if (slot === "wing") return `Wingman: Corrak Two, "${pilot}"`;
  if (slot === "leadDrone") return "Your ZA-42 CCA: on your left wing";
  return `${pilot}'s ZA-42 CCA: on the right wing`;
}

// The list.

/** A button of a weapon's row; a press does not also count as one on the row. */
function rowButton(id: string, text: string, className: string, press: () => void): HTMLButtonElement {
  const button = makeElement("button", className, text) as HTMLButtonElement;
  button.type = "button";
  button.id = id;
  button.addEventListener("click", (event) => {
    event.stopPropagation();
    press();
  });
  return button;
}

function weaponRow(name: string, title: string, line: string, total: number): HTMLElement {
  const row = makeElement("div", "weapon-row");
  const heading = makeElement("div", "weapon-name", title);
  const label = makeElement("div", "weapon-label");
  row.dataset.weapon = name;
  row.classList.toggle("active", name === payloadManager.activeWeapon);
  row.addEventListener("click", () => payloadManager.selectWeapon(name));
  if (gameState.highlightWeapons.includes(name)) {
    row.classList.add("new-weapon");
    label.append(makeElement("span", "new-tag", "NEW"));
  }
  if (total > 0) heading.append(" ", makeElement("b", "", `×${total}`));
  label.append(heading, makeElement("div", "weapon-line", line));
  row.append(label);
  return row;
}

/** A row that shows what is always aboard: a stop for the controller, without buttons. */
function fixedRow(id: string, row: HTMLElement, label: string, count: number): HTMLElement {
  row.id = id;
  row.classList.add("fixed");
  row.dataset.pad = "";
  const group = makeElement("div", "hardpoint");
  if (label) group.append(makeElement("span", "hardpoint-name", label));
  group.append(makeElement("span", "qty-box", String(count)));
  row.append(group);
  return row;
}

function cannonRow(): HTMLElement {
  const radar = cannonRadar();
  const upgrades = ["", " (Radar Gunsight)", " (Radar Fire-Control)"];
  const upgrade = upgrades[radar] || (cannonRounds() > SMALL_DRUM ? " (Improved Capacity)" : "");
  const row = weaponRow(CANNON, CANNON + upgrade, "FIXED INTERNAL", 0);
  row.hidden = isDroneSlot(payloadManager.slot);
  return fixedRow("cannonRow", row, "", payloadManager.fixedCannonQty);
}

/** ▼, the count and ▲ for one hardpoint kind. Greyed arrows stay clickable: a press previews the weapon. */
function hardpointGroup(weapon: WeaponRecord, kind: HardpointKind): HTMLElement {
  const { name, shortName } = weapon;
  const count = payloadManager.selectedWeapons.get(name)?.[kind] ?? 0;
  const whyNot = payloadManager.whyNotOne(weapon, kind);
  const arrow = (id: string, text: string, delta: 1 | -1, isGrey: boolean): HTMLElement => {
    const press = (): void => payloadManager.updateQty(name, kind, delta);
    return rowButton(`${id}-${shortName}-${kind}`, text, isGrey ? "arrow-btn disabled" : "arrow-btn", press);
  };
  const more = arrow("inc", "▲", 1, whyNot !== null);
  more.title = whyNot ?? "";
  const box = makeElement("span", "qty-box", String(count));
  box.classList.toggle("full", !payloadManager.roomOn(weapon, kind));
  const controls = makeElement("div", "hardpoint-count");
  controls.append(arrow("dec", "▼", -1, count === 0), box, more);
  const group = makeElement("div", "hardpoint");
  group.append(makeElement("span", "hardpoint-name", hardpointLabel(kind)), controls);
  return group;
}

function loadableRow(weapon: WeaponRecord): HTMLElement {
  const { name, shortName, mountedWeight, damage } = weapon;
  const total = payloadManager.totalQty(name);
  const kinds = payloadManager.hpTypesFor(weapon);
  const row = weaponRow(name, name, `${mountedWeight} LBS | DMG: ${damage}`, total);
  const max = rowButton(`max-${shortName}`, "MAX", "quick-btn", () => payloadManager.maxWeapon(name));
  const clear = rowButton(`empty-${shortName}`, "CLEAR", "quick-btn", () => payloadManager.emptyWeapon(name));
  const obstacles = kinds.map((kind) => payloadManager.whyNotOne(weapon, kind));
  max.disabled = !obstacles.includes(null);
  max.title = max.disabled ? (obstacles.find((why) => why === "Too heavy") ?? "Stations full") : "";
  clear.disabled = total === 0;
  const quick = makeElement("div", "quick");
  quick.append(max, clear);
  row.append(quick, ...kinds.map((kind) => hardpointGroup(weapon, kind)));
  return row;
}

function releasedRow(weapon: WeaponRecord): HTMLElement {
  if (!payloadManager.isFixed(weapon.name)) return loadableRow(weapon);
  const row = weaponRow(weapon.name, weapon.name, `FIXED WINGTIPS | ${weapon.mountedWeight} LBS EACH`, 0);
  return fixedRow("aim9xRow", row, HP_LABELS.wingtip, payloadManager.totalQty(weapon.name));
}

function clearAllBar(): HTMLElement {
  const bar = makeElement("div", "weapon-clear-all");
  const button = rowButton("clearAllWeapons", "CLEAR ALL", "quick-btn", () => payloadManager.clearAll());
  button.disabled = !payloadManager.weapons.some(
    ({ name }) => name !== CANNON && name !== FIXED_9X && payloadManager.totalQty(name) > 0,
  );
  bar.append(button);
  return bar;
}

function listedWeapons(): WeaponRecord[] {
  const onDrone = isDroneSlot(payloadManager.slot);
  return payloadManager.weapons.filter(
    ({ name, unlocked }) =>
      unlocked && name !== CANNON && (!onDrone || weaponNamed(name).droneRack !== undefined),
  );
}

// The rest of the page.

function drawPreview(): void {
  const name = payloadManager.activeWeapon;
  if (name === null) return;
  const weapon = payloadManager.weapon(name);
  pageElement("previewWeaponName").textContent = name;
  pageElement("previewWeaponDesc").textContent = weaponNamed(name).text.split("\n\n")[0];
  pageElement("previewWeaponMore").dataset.weapon = weapon
    ? `w-${weapon.shortName.toLowerCase()}`
    : "weapons";
  const path = weapon ? weaponPicture(weapon) : "";
  const picture = pageElement<HTMLImageElement>("previewWeaponImage");
  if (path && picture.getAttribute("src") !== path) picture.src = path;
  picture.hidden = !path;
  pageElement("previewWeaponPlaceholder").hidden = path !== "";
}

function drawWeight(): void {
  const { currentWeight, maxWeight } = payloadManager;
  pageElement("totalWeight").textContent = currentWeight.toLocaleString();
  pageElement("weightGauge").style.scale = `${currentWeight / maxWeight} 1`;
}

/** The wingman's buttons follow whether she can fly, the drones' whether they are released. */
function drawSlotButtons(): void {
  const isAway = payloadManager.wingmanUnavailable();
  const hasDrones = payloadManager.dronesUnlocked();
  const pilot = wingmanName();
  const reason = gameState.wingmanDown
    ? `${pilot} is down: Jolly One is still bringing her back`
    : `${pilot} is still out on her task: she keeps the weapons she has left`;
  for (const slot of LOADOUT_SLOTS) {
    const button = slotButton(slot);
    button.classList.toggle("active", slot === payloadManager.slot);
    if (isDroneSlot(slot)) button.hidden = !hasDrones;
    if (slot === "lead" || slot === "leadDrone") continue;
    button.disabled = isAway;
    button.classList.toggle("unavailable", isAway);
    button.title = isAway ? reason : "";
  }
  pageElement("loadoutSlots").classList.toggle("no-drones", !hasDrones);
  pageElement("payloadWho").textContent = whoseLoadout(payloadManager.slot);
}

/**
 * Draws the page anew. The list scrolls with its card, which stays, so it keeps its place; a button that has just been
 * pressed keeps the keyboard's focus.
 */
export function renderPayloadPage(): void {
  const focused = document.activeElement?.id;
  drawSlotButtons();
  drawWeight();
  drawPreview();
  pageElement("weaponList").replaceChildren(clearAllBar(), cannonRow(), ...listedWeapons().map(releasedRow));
  if (focused) document.getElementById(focused)?.focus({ preventScroll: true });
}

/** A loadout that can no longer be chosen gives way to the flight lead's. */
export function refreshLoadoutSlots(): void {
  const { slot } = payloadManager;
  const isWingmans = slot === "wing" || slot === "wingDrone";
  const isClosed =
    (isWingmans && payloadManager.wingmanUnavailable()) ||
    (isDroneSlot(slot) && !payloadManager.dronesUnlocked());
  payloadManager.setSlot(isClosed ? "lead" : slot);
}

/** Shows what was released since the last visit; true when there was news. */
export function announceNewWeapons(): boolean {
  if (!payloadManager.announceNewWeapons()) return false;
  const row = pageElement("weaponList").querySelector(".weapon-row.active");
  row?.scrollIntoView({ block: "nearest" });
  return true;
}
