/** The multi-function display's state and its two buttons: weapons and waypoints. */

import { audio } from "../../../audio/index.js";
import { player } from "../../../core/jet/player.js";
import { activeWaypoints, requestWaypoint } from "../../../core/sortie/waypoint.js";
import { wingman } from "../../../core/sortie/wingman.js";
import { warTime } from "../../../core/time/clock.js";

/** The display goes back to its home page this long after the last press, ms. */
export const MFD_MS = 1500;

export type MfdPage = "home" | "weapon" | "waypoint";

export interface Mfd {
  page: MfdPage;
  /** The last press, ms. */
  at: number;
  /** The waypoints' order, held while their page is open: the list below it sorts itself anew each tick. */
  order: string[] | null;
}

export const mfd: Mfd = { page: "home", at: 0, order: null };

/** A page left open would list the last sortie's places. */
export function mfdNewSortie(): void {
  Object.assign(mfd, { page: "home", order: null });
}

function openPage(page: MfdPage): void {
  // The wingman's order menu gives way without sending anything.
  wingman.menu.open = false;
  mfd.page = page;
  mfd.at = warTime();
}

/** The page to draw now; the wingman's orders lie over the others. */
export function mfdPageShown(): MfdPage | "wingman" {
  if (mfd.page !== "home" && warTime() - mfd.at > MFD_MS) {
    mfd.page = "home";
    mfd.order = null;
  }
  return wingman.menu.open ? "wingman" : mfd.page;
}

/** The next weapon, or the one at a place in the jet's list. */
export function mfdWeaponPress(place?: number): void {
  const count = player.weapons.length;
  if (count === 0) return;
  player.selectedWeaponIndex =
    place === undefined ? (player.selectedWeaponIndex + 1) % count : Math.min(place, count - 1);
  openPage("weapon");
  audio.playOneShot("switch", 0.8);
  audio.stopCannon();
}

/** The next waypoint, in the order that the page shows. */
export function mfdWaypointPress(): void {
  if (activeWaypoints.length === 0) return;
  const names = activeWaypoints.map(({ name }) => name);
  const held = mfdPageShown() === "waypoint" ? mfd.order : null;
  mfd.order = held ? [...held, ...names.filter((name) => !held.includes(name))] : names;
  const rotation = mfd.order.filter((name) => names.includes(name));
  const selected = activeWaypoints[player.selectedWaypointIndex]?.name;
  const next = rotation[(rotation.indexOf(selected) + 1) % rotation.length];
  player.selectedWaypointIndex = names.indexOf(next);
  requestWaypoint(null);
  openPage("waypoint");
  audio.playOneShot("switch", 0.8);
}
