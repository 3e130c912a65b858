/** The first use of the ground's programs, while the game loads. */

import { RenderTexture, type UniformGroup } from "pixi.js";
import { app } from "../../core/screen/renderer.js";
import { finishNow } from "../../core/time/time-sliced-job.js";
import { nextFrame } from "../../core/time/waits.js";
import type { TerrainData } from "../../terrain/terrain-data.js";
import type { GroundPatch, PieceGround } from "./drawn-ground.js";
import { destroyCopy, newCopy, showPatch } from "./ground-mesh.js";
import { groundProgram, type PlacedGrid, pieceTextures, pieceUniforms } from "./ground-programs.js";
import { dropRelief, reliefPrograms } from "./relief-sheets.js";
import { compileAhead, fail } from "./shader-check.js";

/** A texel of sea. */
const SPECK: PlacedGrid = {
  W: 1,
  H: 1,
  texel: 1,
  ox: 0,
  oy: 0,
  nox: 0,
  noy: 0,
  seed: 0,
  maxH: 1,
  treeTop: 0,
  fringe: 1,
  urbanScale: 1,
  owned: false,
  urbanGrids: [],
};

/** Compiles all of the ground's programs; resolves with the logs of those that failed. */
export async function compileGround(gl: WebGL2RenderingContext = app.renderer.gl): Promise<string> {
  if (!gl.getExtension("EXT_color_buffer_float")) return fail("This graphics card draws no half floats.");
  const programs = [groundProgram(true), groundProgram(false), ...reliefPrograms()];
  const logs = await Promise.all(programs.map((program) => compileAhead(gl, program)));
  return logs.join("");
}

/** Draws that speck with each program, once, while the game loads. The menu's frames go on in between. */
export async function warmUpGround(): Promise<void> {
  await nextFrame();
  if (await compileGround()) return;
  const packed = { pixels: new Uint8Array(4), sdScale: 1 };
  const textures = finishNow(pieceTextures(SPECK, packed));
  const ground: PieceGround = {
    data: SPECK as TerrainData,
    textures,
    pieceUniforms: pieceUniforms(SPECK, packed) as UniformGroup,
    patches: [],
    isCanyon: false,
    towers: [],
  };
  const copy = newCopy(ground, { occlusion: [0, 0, 0], peaks: [0, 0, 0] });
  const target = RenderTexture.create({ width: 1, height: 1 });
  const rect = { x0: 0, y0: 0, x1: 1, y1: 1 };
  for (const hasLand of [true, false]) {
    await nextFrame();
    const patch: GroundPatch = {
      x: 0,
      y: 0,
      side: 1,
      place: [0, 0, 1],
      rect,
      highest: 0,
      hasLand,
      relief: null,
    };
    showPatch(copy, patch, 0);
    app.renderer.render({ container: copy.container, target });
    dropRelief(patch);
  }
  destroyCopy(copy);
  target.destroy(true);
}
