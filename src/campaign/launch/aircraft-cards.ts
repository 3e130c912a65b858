/** The cards of the takeoff's loading screen: who takes off, and with what. */

import { wingmanName } from "../../core/campaign/mission.js";
import { player } from "../../core/jet/player.js";
import { makeElement } from "../../core/screen/page.js";
import { type CcaDrone, drones, wingman } from "../../core/sortie/wingman.js";
import { payloadManager } from "../../weapons/index.js";

type LoadItem = [shortName: string, count: number];

function shortNameOf(weapon: string): string {
  return payloadManager.weapons.find(({ name }) => name === weapon)?.shortName ?? weapon;
}

function loadItems(weapons: Readonly<Record<string, number>>): LoadItem[] {
  return Object.entries(weapons).map(([name, count]) => [shortNameOf(name), count]);
}

function card(title: string, role: string, load: readonly LoadItem[]): HTMLElement {
  const name = makeElement("div", "name", title);
  name.append(makeElement("span", "role", role));
  const loadLine = makeElement("div", "load");
  for (const [shortName, count] of load) {
    if (count <= 0) continue;
    const item = makeElement("span", "", `${shortName} `);
    item.append(makeElement("b", "", String(count)));
    loadLine.append(item);
  }
  if (loadLine.childElementCount === 0) loadLine.append(makeElement("span", "unarmed", "UNARMED"));
  const element = makeElement("div", "card");
  element.append(name, loadLine);
  return element;
}

function droneCard(drone: CcaDrone, title: string, role: string): HTMLElement[] {
  return drone.state === "off" ? [] : [card(title, role, loadItems(drone.weapons))];
}

export function aircraftCards(): HTMLElement[] {
  const leadLoad = player.weapons.map(
    (weapon, i): LoadItem => [player.weaponShortNames[i] || shortNameOf(weapon), player.weaponQuantities[i]],
  );
  const cards = [card("CORRAK ONE", "FLIGHT LEAD (YOU)", leadLoad)];
  const hasWingman = wingman.pending && !wingman.down;
  const pilot = wingmanName().toUpperCase();
  if (hasWingman) {
    const load: LoadItem[] = [["CANNON", wingman.cannon], ...loadItems(wingman.weapons)];
    cards.push(card("CORRAK TWO", `WINGMAN · ${pilot}`, load));
  }
  cards.push(...droneCard(drones.lead, "CORRAK 1 CCA", "ON YOUR LEFT WING"));
  if (hasWingman) cards.push(...droneCard(drones.wing, "CORRAK 2 CCA", `ON ${pilot}'S RIGHT WING`));
  return cards;
}
