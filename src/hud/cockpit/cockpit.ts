/**
 * The pause is a cockpit: a picture of the jet's covers the window, its pages lie on the picture's blank screens, and the
 * ground that was flown over lies beyond the canopy. It only reads the game, which is held meanwhile.
 */

import { player } from "../../core/jet/player.js";
import { inDesktopShell } from "../../core/screen/desktop-shell.js";
import { makeElement, pageElement } from "../../core/screen/page.js";
import { Watch } from "../flight/mfd/watch.js";
import { drawCanopy, snapshotGround } from "./canopy.js";
import { layoutCockpit } from "./layout.js";
import { CM } from "./pages/cm.js";
import { ENG } from "./pages/eng.js";
import { FUEL } from "./pages/fuel.js";
import { HSI } from "./pages/hsi.js";
import { ICAWS } from "./pages/icaws.js";
import { MSN } from "./pages/msn.js";
import { NAV } from "./pages/nav.js";
import { SMS } from "./pages/sms.js";
import { LEFT_STRIP, RIGHT_STRIP } from "./pages/strips.js";
import { TNKR } from "./pages/tnkr.js";
import { TSD1 } from "./pages/tsd1.js";
import { TSD2 } from "./pages/tsd2.js";
import { TWD } from "./pages/twd.js";
import { WING } from "./pages/wing.js";
import { addPortal, drawPortal, type Portal } from "./portal.js";

/** The display's two units: a strip, two large portals and four small ones each. */
const UNITS = [
  [LEFT_STRIP, TSD1, TWD, ENG, FUEL, CM, ICAWS],
  [RIGHT_STRIP, TSD2, SMS, NAV, TNKR, WING, MSN],
] as const;

/** Made at the first pause. */
const portals: Portal[] = [];
/** The ground as it was when the game was held. */
let still: HTMLCanvasElement | null = null;

function buildCockpit(): void {
  const display = pageElement("ckDisplay");
  for (const pages of UNITS) {
    const unit = display.appendChild(makeElement("div", "unit"));
    portals.push(...pages.map((page) => addPortal(unit, page, "display")));
  }
  portals.push(addPortal(pageElement("ckHsiQuad"), HSI, "hsi"));
  pageElement("ckPerf").hidden = !inDesktopShell;
  paintBackdrop().catch((error) => console.warn("cockpit: picture", error));
}

/** The picture itself, dimmed and so small that it is blurred: it fills what a window of another shape leaves. */
async function paintBackdrop(): Promise<void> {
  const picture = pageElement<HTMLImageElement>("ckPicture");
  await picture.decode();
  const backdrop = pageElement<HTMLCanvasElement>("ckBackdrop");
  const { width, height } = backdrop;
  const context = backdrop.getContext("2d");
  if (!context) return;
  context.globalAlpha = 0.45;
  context.drawImage(picture, 0, 0, width, height);
}

/** Takes the pause's buttons onto its keys. If it cannot be shown, the pause's own box stays, with them. */
export function showCockpit(): void {
  try {
    if (portals.length === 0) buildCockpit();
    still = snapshotGround();
    pageElement("pauseCockpit").hidden = false;
    showAll();
    whatChanged();
    pageElement("ckKeys").append(pageElement("dialogueButtons"));
  } catch (error) {
    console.error("cockpit:", error);
    hideCockpit();
  }
}

export function hideCockpit(): void {
  pageElement("pauseCockpit").hidden = true;
  still = null;
  const buttons = pageElement("dialogueButtons");
  if (pageElement("ckKeys").contains(buttons)) pageElement("dialogueMessage").after(buttons);
}

export function cockpitOpen(): boolean {
  return !pageElement("pauseCockpit").hidden;
}

function showAll(): void {
  layoutCockpit();
  try {
    drawCanopy(still);
  } catch (error) {
    console.error("cockpit: canopy", error);
  }
  drawPages();
}

function drawPages(): void {
  for (const portal of portals) drawPortal(portal);
}

const size = new Watch();
const selection = new Watch();
const clock = new Watch();

function whatChanged(): "size" | "selection" | "time" | null {
  size.see(innerWidth);
  size.see(innerHeight);
  size.see(devicePixelRatio);
  // The buttons that select them work in the pause, too.
  selection.see(player.selectedWeaponIndex);
  selection.see(player.selectedWaypointIndex);
  clock.see(Math.floor(Date.now() / 1000));
  const [isResized, isSelected, isLater] = [size, selection, clock].map((watch) => watch.hasChanged());
  if (isResized) return "size";
  if (isSelected) return "selection";
  return isLater ? "time" : null;
}

/** Once a frame while it is open: nothing is drawn again but what has changed. */
export function updateCockpit(): void {
  const change = whatChanged();
  if (change === "size") showAll();
  if (change === "selection") drawPages();
  if (change === "time") for (const portal of portals) if (portal.page === RIGHT_STRIP) drawPortal(portal);
}
