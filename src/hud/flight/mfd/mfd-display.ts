/** The multi-function display: weapon, countermeasures, waypoint and wingman on one page, and the lists behind them. */

import { Container, Graphics } from "pixi.js";
import { wingmanName } from "../../../core/campaign/mission.js";
import { player } from "../../../core/jet/player.js";
import { activeWaypoints } from "../../../core/sortie/waypoint.js";
import { wingman } from "../../../core/sortie/wingman.js";
import { droneRounds, wingmanMenuItems, wingmanStatus } from "../../../friendly/index.js";
import {
  AMBER,
  addPanel,
  type Display,
  GREEN,
  HUD_FRAME,
  hudTriangle,
  LINE,
  MSN_COLOR,
  MSN_DIM,
  RED,
} from "../hud-style.js";
import { addPainting } from "../painting.js";
import { CHAR_WIDTH } from "../type/letters.js";
import { mfd, mfdPageShown } from "./mfd.js";
import {
  beginTexts,
  cut,
  endTexts,
  type ListRow,
  MFD,
  type MfdTexts,
  newMfdTexts,
  write,
  writeList,
} from "./mfd-texts.js";
import { Watch } from "./watch.js";

const EDGE = 9;
const RIGHT = MFD.width - EDGE;
const ROW_FILL = 0x00cc00;
const EMPTY_FILL = 0x009a00;
/** Countermeasures run low below this. */
export const FEW = 5;
/** Characters of a line of the wingman's weapons, and of each line those that end before the swap triangle and its tip. */
const STORES_LINE = 22;
const BESIDE_TRIANGLE = [STORES_LINE, 18, 17];

export function addMfd(layer: Container): Display {
  const content = new Container();
  const dividers = new Graphics();
  for (const y of [57, 89])
    dividers
      .moveTo(MFD.left + 6, MFD.top + y)
      .lineTo(MFD.left + 189, MFD.top + y)
      .stroke({ color: HUD_FRAME, width: LINE, alpha: 0.4 });
  const texts = newMfdTexts(content);
  const corner = new Container({ position: { x: MFD.left + MFD.width - 26, y: MFD.top + MFD.height - 26 } });
  const triangle = addPainting(corner, 44, 44, (context) => hudTriangle(context, 0, 0, "left")).sprite;
  const panel = addPanel(layer, MFD.left, MFD.top, MFD.width, MFD.height, dividers, content, corner);
  const watch = new Watch();
  return {
    panel,
    update() {
      const shown = mfdPageShown();
      const page = PAGES[shown];
      watch.see(shown);
      page.look(watch);
      if (!watch.hasChanged()) return;
      dividers.visible = shown === "home";
      beginTexts(texts);
      page.write(texts);
      endTexts(texts);
      triangle.visible = !texts.takesCorner;
    },
  };
}

interface Page {
  /** Sees everything that the page shows. */
  look(watch: Watch): void;
  write(texts: MfdTexts): void;
}

const PAGES: Readonly<Record<ReturnType<typeof mfdPageShown>, Page>> = {
  home: { look: lookHome, write: writeHome },
  weapon: { look: lookWeapons, write: writeWeapons },
  waypoint: { look: lookWaypoints, write: writeWaypoints },
  wingman: { look: lookOrders, write: writeOrders },
};

const flareWords = (count: number): string => `FLR ${count}`;
const chaffWords = (count: number): string => `CHF ${count}`;
const distanceWords = (miles: string): string => `${miles} NM`;

const NO_ROUNDS = "0";

/** Rounds on the jet, and on its drone behind a plus. */
function roundsOf(place: number): string {
  const onJet = player.weaponQuantities[place] ?? 0;
  const onDrone = droneRounds("lead", player.weapons[place]);
  return onDrone > 0 ? `${onJet}+${onDrone}` : String(onJet);
}

function shortName(place: number): string {
  return player.weaponShortNames[place] ?? player.weapons[place] ?? "";
}

/** A name on the left, cut to the room that the note on the right leaves. */
function writePair(texts: MfdTexts, name: string, note: string, y: number, size: number, fill: number): void {
  write(texts, note, RIGHT, y, size, fill, 1);
  write(texts, cut(name, MFD.width - 26, size, note.length), EDGE, y, size, fill);
}

function stockFill(count: number): number {
  if (count === 0) return RED;
  return count < FEW ? AMBER : GREEN;
}

function lookRounds(watch: Watch, place: number): void {
  watch.see(player.weapons[place]);
  watch.see(player.weaponQuantities[place]);
  watch.see(droneRounds("lead", player.weapons[place]));
}

function lookHome(watch: Watch): void {
  lookRounds(watch, player.selectedWeaponIndex);
  watch.see(player.flares);
  watch.see(player.chaff);
  const waypoint = activeWaypoints[player.selectedWaypointIndex];
  watch.see(waypoint);
  watch.see(waypoint?.dist);
  const { present, down, fuel, status, cannon, weapons } = wingmanStatus();
  watch.see(present);
  watch.see(down);
  watch.see(status);
  watch.see(Math.round(fuel * 100));
  watch.see(cannon);
  for (let i = 0; i < weapons.length; i++) watch.see(weapons[i]);
}

function writeHome(texts: MfdTexts): void {
  const { selectedWeaponIndex, flares, chaff } = player;
  const rounds = roundsOf(selectedWeaponIndex);
  writePair(texts, shortName(selectedWeaponIndex), rounds, 8, 20, rounds === NO_ROUNDS ? 0x00aa00 : GREEN);
  write(texts, flareWords(flares), EDGE, 34, 14, stockFill(flares));
  write(texts, chaffWords(chaff), RIGHT, 34, 14, stockFill(chaff), 1);
  const waypoint = activeWaypoints[player.selectedWaypointIndex];
  if (waypoint) {
    const fill = waypoint.type === "mission" ? MSN_COLOR : GREEN;
    writePair(texts, waypoint.name, distanceWords(waypoint.dist), 64, 16, fill);
  } else writePair(texts, "--", "-- NM", 64, 16, EMPTY_FILL);
  writeWingman(texts);
}

function writeWingman(texts: MfdTexts): void {
  const { present, down } = wingmanStatus();
  if (present || down) writeWingmanStatus(texts);
  else write(texts, "NO WINGMAN", EDGE, 96, 14, EMPTY_FILL);
}

function writeWingmanStatus(texts: MfdTexts): void {
  const { down, fuel, status, cannon, weapons } = wingmanStatus();
  write(texts, wingmanName().toUpperCase(), EDGE, 96, 14, down ? 0xff6060 : GREEN);
  const size = Math.min(14, Math.floor((MFD.width - 18) / (CHAR_WIDTH * Math.max(1, status.length))));
  write(texts, status, EDGE, 115, size, down ? 0xff9090 : 0xccffcc);
  if (down) return;
  const percent = Math.max(0, Math.round(fuel * 100));
  write(texts, `FUEL ${percent}%`, RIGHT, 96, 14, percent < 20 ? AMBER : GREEN, 1);
  const lines = [`GUN ${cannon}`];
  for (const weapon of weapons) {
    const joined = `${lines[lines.length - 1]}  ${weapon}`;
    if (joined.length <= STORES_LINE) lines[lines.length - 1] = joined;
    else lines.push(weapon);
  }
  lines.slice(0, BESIDE_TRIANGLE.length).forEach((line, i) => {
    write(texts, line, EDGE, 136 + 16 * i, 13, 0x9be89b);
    if (line.length > BESIDE_TRIANGLE[i]) texts.takesCorner = true;
  });
}

function lookWeapons(watch: Watch): void {
  watch.see(player.selectedWeaponIndex);
  for (let place = 0; place < player.weapons.length; place++) lookRounds(watch, place);
}

function writeWeapons(texts: MfdTexts): void {
  const rows = player.weapons.map((_, place): ListRow => {
    const rounds = roundsOf(place);
    const fill = rounds === NO_ROUNDS ? EMPTY_FILL : ROW_FILL;
    return { name: shortName(place), note: rounds, fill, bar: GREEN };
  });
  writeList(texts, rows, player.selectedWeaponIndex);
}

function lookWaypoints(watch: Watch): void {
  watch.see(mfd.order);
  watch.see(activeWaypoints[player.selectedWaypointIndex]);
  for (let i = 0; i < activeWaypoints.length; i++) {
    watch.see(activeWaypoints[i]);
    watch.see(activeWaypoints[i].dist);
  }
}

function writeWaypoints(texts: MfdTexts): void {
  const listed = (mfd.order ?? [])
    .map((name) => activeWaypoints.find((waypoint) => waypoint.name === name))
    .filter((waypoint) => waypoint !== undefined);
  const rows = listed.map(({ name, dist, type }): ListRow => {
    const isMission = type === "mission";
    return {
      name,
      note: distanceWords(dist),
      fill: isMission ? MSN_DIM : ROW_FILL,
      bar: isMission ? MSN_COLOR : GREEN,
    };
  });
  writeList(texts, rows, listed.indexOf(activeWaypoints[player.selectedWaypointIndex]));
}

function lookOrders(watch: Watch): void {
  watch.see(wingman.menu.idx);
  for (const order of wingmanMenuItems()) watch.see(order);
}

/** The wingman's orders; the blank one sends nothing. */
function writeOrders(texts: MfdTexts): void {
  const rows = wingmanMenuItems().map((order): ListRow => {
    if (order === "") return { name: "—", note: "WINGMAN", noteFill: GREEN, fill: ROW_FILL, bar: GREEN };
    const isTanker = order === "MQ-25";
    return { name: order, note: "", fill: isTanker ? AMBER : ROW_FILL, bar: isTanker ? AMBER : GREEN };
  });
  writeList(texts, rows, wingman.menu.idx);
}
