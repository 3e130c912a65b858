/** The one 2D renderer and its screen: every display object of the game is drawn by `app` into `gameCanvas`. */

import { Application, type ApplicationOptions, Rectangle, type WebGLRenderer } from "pixi.js";

/** Height for which the HUD is laid out, px. */
export const HUD_DESIGN_H = 1080;
/** Shows where nothing else is drawn: a deep sea blue. */
const BACKGROUND = 0x003366;
/** Without a graphics card every sprite pixel pays for each texture slot of a batch; four are plenty here. */
const TEXTURES_PER_BATCH = 4;

/** The screen has no size until the renderer stands, so the simulation can also run without one. */
class GameApplication extends Application<WebGLRenderer> {
  private readonly restingScreen = new Rectangle(0, 0, 0, 0);

  override get screen(): Rectangle {
    return this.renderer?.screen ?? this.restingScreen;
  }
}

export const app = new GameApplication();

/** The page's canvas for the game; it stays hidden until the first launch. */
export const canvas = document.getElementById("gameCanvas") as HTMLCanvasElement;

/** Names under which a processor stands in for the graphics card. */
const SOFTWARE = /swiftshader|llvmpipe|software|basic render/i;

function hasGraphicsCard(): boolean {
  const gl = document.createElement("canvas").getContext("webgl2");
  const info = gl?.getExtension("WEBGL_debug_renderer_info");
  const name = info ? String(gl?.getParameter(info.UNMASKED_RENDERER_WEBGL)) : "";
  gl?.getExtension("WEBGL_lose_context")?.loseContext();
  return !SOFTWARE.test(name);
}

/** Starts the renderer on the page's canvas, as large as the game's frame, drawing only when told to. */
export async function initRenderer(): Promise<void> {
  const frame = document.getElementById("gameFrame") as HTMLElement;
  const options: Partial<ApplicationOptions> = {
    canvas,
    preference: ["webgl"],
    background: BACKGROUND,
    // A processor would spend most of a frame on smooth edges.
    antialias: hasGraphicsCard(),
    autoStart: false,
  };
  try {
    await app.init({ ...options, resizeTo: frame });
  } catch (error) {
    if (!String(error).includes("resize")) throw error;
    console.warn("The renderer's resize option failed; trying without it", error);
    await app.init(options);
    app.resizeTo = frame;
  }
  app.renderer.limits.maxBatchableTextures = TEXTURES_PER_BATCH;
}

/** The HUD's scale: it keeps the same share of the screen at every resolution. */
export function uiScale(): number {
  return app.screen.height > 0 ? app.screen.height / HUD_DESIGN_H : 1;
}
