/** A second graphics context for a moment, to try something out before the game's own renderer relies on it. */

/** Null where the machine gives no context of the version that the game draws with. */
export function withScratchContext<T>(use: (gl: WebGL2RenderingContext) => T): T | null {
  const gl = document.createElement("canvas").getContext("webgl2");
  if (!gl) return null;
  const result = use(gl);
  gl.getExtension("WEBGL_lose_context")?.loseContext();
  return result;
}
