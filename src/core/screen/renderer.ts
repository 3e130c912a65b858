/** The one 2D renderer and its screen: every display object of the game is drawn by `app` into `gameCanvas`. */

import { Application, Rectangle, Ticker, type WebGLRenderer } from "pixi.js";
import { chooseDrawingQuality, drawingQuality } from "./drawing-quality.js";

/** Height for which the HUD is laid out, px. */
export const HUD_DESIGN_H = 1080;
/** Shows where nothing else is drawn: a deep sea blue. */
const BACKGROUND = 0x003366;

/** Until the renderer stands, the screen has no size and nothing is drawn: the simulation also runs without one. */
class GameApplication extends Application<WebGLRenderer> {
  private readonly restingScreen = new Rectangle(0, 0, 0, 0);

  override get screen(): Rectangle {
    return this.renderer?.screen ?? this.restingScreen;
  }

  override render(): void {
    if (this.renderer) super.render();
  }
}

export const app = new GameApplication();

/** The page's canvas for the game; it stays hidden until the first launch. */
export const canvas = document.getElementById("gameCanvas") as HTMLCanvasElement;

const frame = document.getElementById("gameFrame") as HTMLElement;

/**
 * Makes the picture as large as the game's frame in the screen's own pixels. A scaled display packs more of them into
 * the page's; there all sizes are as on an unscaled display of that resolution.
 */
function fitCanvas(): void {
  const { width, height } = frame.getBoundingClientRect();
  const across = Math.round(width * devicePixelRatio);
  const down = Math.round(height * devicePixelRatio);
  if (across === app.screen.width && down === app.screen.height) return;
  app.renderer.resize(across, down);
  // The first picture also settles the textures per batch.
  app.render();
}

/** A window that moves to a display of another scale may keep its size on the page. */
function followScale(): void {
  fitCanvas();
  const scale = matchMedia(`(resolution: ${devicePixelRatio}dppx)`);
  scale.addEventListener("change", followScale, { once: true });
}

/** Starts the renderer on the page's canvas, drawing only when told to. */
export async function initRenderer(): Promise<void> {
  chooseDrawingQuality();
  // The page's own screens go without their costly looks as well.
  document.documentElement.classList.toggle("plain", !drawingQuality.farBlur);
  await app.init({
    canvas,
    preference: ["webgl"],
    background: BACKGROUND,
    // Only the sights' lines would gain by it, and those see to it themselves.
    antialias: false,
    // Of a laptop's two cards the strong one.
    powerPreference: "high-performance",
    autoStart: false,
  });
  // The renderer clears up in frames that it draws; by itself it would do so below the menus as well.
  Ticker.system.autoStart = false;
  Ticker.system.stop();
  app.renderer.limits.maxBatchableTextures = drawingQuality.texturesPerBatch;
  followScale();
  addEventListener("resize", fitCanvas);
}

/** The HUD's scale: it keeps the same share of the screen at every resolution. */
export function uiScale(): number {
  return app.screen.height > 0 ? app.screen.height / HUD_DESIGN_H : 1;
}
