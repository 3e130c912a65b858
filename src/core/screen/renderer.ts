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

/** Starts the renderer on the page's canvas, as large as the game's frame, drawing only when told to. */
export async function initRenderer(): Promise<void> {
  chooseDrawingQuality();
  // The page's own screens go without their costly looks as well.
  document.documentElement.classList.toggle("plain", !drawingQuality.farBlur);
  await app.init({
    canvas,
    preference: ["webgl"],
    background: BACKGROUND,
    antialias: drawingQuality.antialias,
    autoStart: false,
  });
  // The renderer clears up in frames that it draws; by itself it would do so below the menus as well.
  Ticker.system.autoStart = false;
  Ticker.system.stop();
  app.renderer.limits.maxBatchableTextures = drawingQuality.texturesPerBatch;
  // Not among the options: taking its size, the renderer draws, and the first draw settles the textures per batch.
  app.resizeTo = document.getElementById("gameFrame") as HTMLElement;
}

/** The HUD's scale: it keeps the same share of the screen at every resolution. */
export function uiScale(): number {
  return app.screen.height > 0 ? app.screen.height / HUD_DESIGN_H : 1;
}
