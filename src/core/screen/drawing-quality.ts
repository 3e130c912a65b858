/** What the picture may cost: all of it on a graphics card, and what can be seen where a processor draws instead. */

export interface DrawingQuality {
  /** Smooth edges of shapes. */
  antialias: boolean;
  /** A processor pays for each texture that a batch may hold, on every pixel of a sprite. */
  texturesPerBatch: number;
  /** Ground and clouds blur towards the top of the screen. */
  farBlur: boolean;
  /** Share of the screen's resolution at which the clouds are drawn: they are soft. */
  cloudResolution: number;
  /** The same for the shadows of trees and houses. */
  shadowResolution: number;
}

const FULL: DrawingQuality = {
  antialias: true,
  texturesPerBatch: 16,
  farBlur: true,
  cloudResolution: 0.5,
  shadowResolution: 1,
};

const FOR_PROCESSORS: DrawingQuality = {
  antialias: false,
  texturesPerBatch: 1,
  farBlur: false,
  cloudResolution: 0.25,
  shadowResolution: 0.5,
};

/** Names under which a processor stands in for the graphics card. */
const SOFTWARE = /swiftshader|llvmpipe|software|basic render/i;

function hasGraphicsCard(): boolean {
  const gl = document.createElement("canvas").getContext("webgl2");
  const info = gl?.getExtension("WEBGL_debug_renderer_info");
  const name = info ? String(gl?.getParameter(info.UNMASKED_RENDERER_WEBGL)) : "";
  gl?.getExtension("WEBGL_lose_context")?.loseContext();
  return !SOFTWARE.test(name);
}

export let drawingQuality = FULL;

/** Once at boot, before the renderer starts. */
export function chooseDrawingQuality(): void {
  drawingQuality = hasGraphicsCard() ? FULL : FOR_PROCESSORS;
}
