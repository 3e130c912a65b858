/** The game's one window: how it opens, fills the screen and comes forward, and what it remembers of itself. */

import type { Browser } from "../browser/browser.js";
import { evaluate } from "../page/game-page.js";
import {
  type Bounds,
  centred,
  readWindowState,
  seenBounds,
  type WindowState,
  writeWindowState,
} from "./window-state.js";

const MIN_WIDTH = 800;
const MIN_HEIGHT = 450;
const TEST_WIDTH = 1920;
const TEST_HEIGHT = 1080;
/** The browser tells nothing when its window is moved, so it is asked this often, ms. */
const LOOK_EVERY = 500;

export interface WindowOptions {
  profileFolder: string;
  /** What the command line asks for; null: as it was. */
  fullscreen: boolean | null;
  /** A window of exactly 1920 × 1080 that leaves no trace. */
  test1080p: boolean;
}

export interface GameWindow {
  toggleFullscreen(): Promise<void>;
  /** Restores the window if it is minimised, and gives it the focus. */
  bringForward(): Promise<void>;
  /** Writes down where the window stood. */
  remember(): void;
}

interface ScreenInfo {
  isPrimary: boolean;
  availLeft: number;
  availTop: number;
  availWidth: number;
  availHeight: number;
}
const THIS_SCREEN = `(({ availLeft, availTop, availWidth, availHeight }) =>
  ({ isPrimary: true, availLeft, availTop, availWidth, availHeight }))(screen)`;

/** The work areas of every display, the primary one first. */
async function workAreas({ page }: Browser): Promise<Bounds[]> {
  // Browsers of before 2025 know only the display on which the page stands.
  const { screenInfos } = await page
    .send("Emulation.getScreenInfos")
    .catch(async () => ({ screenInfos: [(await evaluate(page, THIS_SCREEN)) as ScreenInfo] }));
  return [...screenInfos]
    .sort((a, b) => Number(b.isPrimary) - Number(a.isPrimary))
    .map((screen) => ({
      x: screen.availLeft,
      y: screen.availTop,
      width: screen.availWidth,
      height: screen.availHeight,
    }));
}

export async function openGameWindow(browser: Browser, options: WindowOptions): Promise<GameWindow> {
  const { remote, page, targetId } = browser;
  const { windowId } = await remote.send("Browser.getWindowForTarget", { targetId });
  const setState = (windowState: "normal" | "maximized" | "fullscreen"): Promise<void> =>
    remote.send("Browser.setWindowBounds", { windowId, bounds: { windowState } });
  const setBounds = ({ x, y, width, height }: Bounds): Promise<void> =>
    remote.send("Browser.setWindowBounds", { windowId, bounds: { left: x, top: y, width, height } });

  const saved = options.test1080p ? null : readWindowState(options.profileFolder);
  const areas = await workAreas(browser);
  const state: WindowState = {
    fullscreen: options.fullscreen ?? saved?.fullscreen ?? true,
    maximized: saved?.maximized ?? false,
    bounds: seenBounds(saved?.bounds, areas),
  };

  // The browser opens its window fullscreen; a windowed start leaves that at once, while the page is still black.
  if (options.test1080p) {
    await setState("normal");
    await remote.send("Browser.setContentsSize", { windowId, width: TEST_WIDTH, height: TEST_HEIGHT });
    const { bounds } = await remote.send("Browser.getWindowBounds", { windowId });
    await setBounds(centred(areas[0], bounds.width ?? TEST_WIDTH, bounds.height ?? TEST_HEIGHT));
  } else if (!state.fullscreen) {
    await setState("normal");
    await setBounds(state.bounds);
    if (state.maximized) await setState("maximized");
  } else {
    await setState("fullscreen");
  }

  let lastSize = "";
  let wasMinimised = false;
  const look = async (): Promise<void> => {
    const { bounds } = await remote.send("Browser.getWindowBounds", { windowId });
    const { windowState, left: x = 0, top: y = 0, width = 0, height = 0 } = bounds;
    // A window that comes back may leave the keyboard outside its page until it is clicked.
    if (wasMinimised && windowState !== "minimized") await page.send("Page.bringToFront");
    wasMinimised = windowState === "minimized";
    if (wasMinimised) return;
    state.fullscreen = windowState === "fullscreen";
    if (!state.fullscreen) state.maximized = windowState === "maximized";
    if (windowState !== "normal") return;
    state.bounds = { x, y, width, height };
    // Too small a window is put right once the player lets go of its edge.
    const size = `${width} ${height}`;
    if (size === lastSize && (width < MIN_WIDTH || height < MIN_HEIGHT))
      await setBounds({ x, y, width: Math.max(width, MIN_WIDTH), height: Math.max(height, MIN_HEIGHT) });
    lastSize = size;
  };
  const looking = setInterval(() => void look().catch(() => clearInterval(looking)), LOOK_EVERY);
  looking.unref();

  return {
    async toggleFullscreen() {
      await look();
      if (!state.fullscreen) return setState("fullscreen");
      const { maximized } = state;
      // The display where the window stood may be gone since.
      const bounds = seenBounds(state.bounds, await workAreas(browser));
      await setState("normal");
      await setBounds(bounds);
      if (maximized) await setState("maximized");
    },
    async bringForward() {
      const { bounds } = await remote.send("Browser.getWindowBounds", { windowId });
      if (bounds.windowState === "minimized") await setState("normal");
      await page.send("Page.bringToFront");
    },
    remember() {
      if (!options.test1080p) writeWindowState(options.profileFolder, state);
    },
  };
}
