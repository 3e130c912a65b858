/**
 * Compiles the ground's programs once before anything relies on them. The renderer itself compiles a program when it
 * first draws with it and merely logs a failure, which would leave the ground invisible.
 */

import { withScratchContext } from "./scratch-context.js";
import { groundFragment } from "./shading/ground-fragment.js";
import { liftedVertex } from "./shading/lifted-vertex.js";

let result: string | null = null;

function compileAndLink(gl: WebGL2RenderingContext): string {
  const program = gl.createProgram();
  const logs: string[] = [];
  for (const [type, text] of [
    [gl.VERTEX_SHADER, liftedVertex],
    [gl.FRAGMENT_SHADER, groundFragment()],
  ] as const) {
    const shader = gl.createShader(type)!;
    gl.shaderSource(shader, text);
    gl.compileShader(shader);
    if (!gl.getShaderParameter(shader, gl.COMPILE_STATUS)) logs.push(gl.getShaderInfoLog(shader) ?? "no log");
    gl.attachShader(program, shader);
  }
  if (logs.length === 0) {
    gl.linkProgram(program);
    if (!gl.getProgramParameter(program, gl.LINK_STATUS))
      logs.push(gl.getProgramInfoLog(program) ?? "no log");
  }
  return logs.join("\n");
}

/** The log of a failed compile or link; empty when the programs work. */
export function terrainShaderError(): string {
  if (result === null) {
    try {
      result = withScratchContext(compileAndLink) ?? "WebGL 2 is unavailable";
    } catch (error) {
      result = String(error);
    }
  }
  return result;
}
