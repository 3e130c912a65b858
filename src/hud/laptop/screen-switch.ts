/** Switches between the main menu and the laptop's three pages, and picks the music that belongs to them. */

import { audio, hideCaption } from "../../audio/index.js";
import { pageElement } from "../../core/screen/page.js";
import { setWingmanHudVisible } from "../../friendly/index.js";
import { payloadManager } from "../../weapons/index.js";
import { tickClock } from "./clock.js";
import { layoutLaptop } from "./laptop-layout.js";
import { refreshLoadoutSlots } from "./payload/payload-page.js";

export type ScreenName = "main" | "theater" | "payload" | "wiki";
type LaptopPage = Exclude<ScreenName, "main">;

/** Each page's element, its tab, and its address on the squadron's net; the wiki writes its own. */
const PAGES: Readonly<Record<LaptopPage, { page: string; tab: string; address?: string }>> = {
  theater: { page: "theaterMap", tab: "backToTheaterButton", address: "ops.daver.fleet/theatre" },
  payload: { page: "payloadMenu", tab: "showPayloadButton", address: "ops.daver.fleet/loadout" },
  wiki: { page: "wikiPage", tab: "wikiTab" },
};

/** What its owner does when a screen comes up, and when it gives way to another. */
export interface ScreenOwner {
  show(): void;
  leave?(): void;
}
const owners: Partial<Record<ScreenName, ScreenOwner>> = {};

export function ownScreen(name: ScreenName, owner: ScreenOwner): void {
  owners[name] = owner;
}

/** The flight lead's loadout shows at the first look at the payload page in each stay at the laptop. */
let isLeadDue = false;
let isVisiting = false;

function showPayloadSlots(): void {
  refreshLoadoutSlots();
  if (isLeadDue) payloadManager.setSlot("lead");
  isLeadDue = false;
}

function showLaptop(screen: LaptopPage): void {
  const laptop = pageElement("laptop");
  if (!isVisiting || laptop.hidden) isLeadDue = true;
  isVisiting = true;
  laptop.hidden = false;
  for (const [name, { page, tab, address }] of Object.entries(PAGES)) {
    pageElement(page).hidden = name !== screen;
    pageElement(tab).classList.toggle("active", name === screen);
    if (name === screen && address) pageElement("browserUrlText").textContent = address;
  }
  if (screen === "payload") showPayloadSlots();
  layoutLaptop();
  tickClock();
}

/** A hidden screen keeps the focus until the next frame: a key pressed before that would still press its button. */
function hideScreen(screen: HTMLElement): void {
  const focused = document.activeElement as HTMLElement | null;
  if (screen.contains(focused)) focused?.blur();
  screen.hidden = true;
}

function showMainMenu(isShown: boolean): void {
  const video = pageElement<HTMLVideoElement>("menuVideo");
  const menu = pageElement("menu");
  if (!isShown) {
    hideScreen(menu);
    owners.main?.leave?.();
    video.pause();
    return;
  }
  menu.hidden = false;
  isVisiting = false;
  hideScreen(pageElement("laptop"));
  owners.main?.show();
  video.play().catch(() => {}); // The title stands without its film.
}

export function showMenu(screen: ScreenName): void {
  setWingmanHudVisible(false);
  hideCaption();
  audio.stopEngine();
  showMainMenu(screen === "main");
  if (screen === "main") {
    audio.setMusic("menu");
    return;
  }
  showLaptop(screen);
  audio.setMusic("laptop");
  owners[screen]?.show();
}
