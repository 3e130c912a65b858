/**
 * Compiles the ground's programs ahead of their first use: graphics drivers take seconds over one this long. Where the
 * driver can, it does so beside the page, whose menu moves on; the renderer then finds the same text compiled. By itself
 * the renderer would merely log a failure, which would leave the ground invisible.
 */

import type { GlProgram } from "pixi.js";
import { nextFrame } from "../../core/time/waits.js";

let failure = "";

/** The log of a failed compile or link; empty when the programs work. */
export function terrainShaderError(): string {
  return failure;
}

/** From now on the ground keeps its flat art. */
export function fail(log: string): string {
  failure = log;
  return log;
}

function startShader(gl: WebGL2RenderingContext, type: GLenum, text: string): WebGLShader {
  const shader = gl.createShader(type)!;
  gl.shaderSource(shader, text);
  gl.compileShader(shader);
  return shader;
}

/** Resolves with the log of a failure, or with nothing. Any question but "are you done?" would make the page wait. */
export async function compileAhead(
  gl: WebGL2RenderingContext,
  { vertex = "", fragment = "" }: GlProgram,
): Promise<string> {
  const parallel = gl.getExtension("KHR_parallel_shader_compile");
  const program = gl.createProgram();
  const shaders = [startShader(gl, gl.VERTEX_SHADER, vertex), startShader(gl, gl.FRAGMENT_SHADER, fragment)];
  for (const shader of shaders) gl.attachShader(program, shader);
  gl.linkProgram(program);
  const isDone = (): boolean => !parallel || gl.getProgramParameter(program, parallel.COMPLETION_STATUS_KHR);
  while (!gl.isContextLost() && !isDone()) await nextFrame();
  if (gl.isContextLost() || gl.getProgramParameter(program, gl.LINK_STATUS)) return "";
  const logs = [gl.getProgramInfoLog(program), ...shaders.map((shader) => gl.getShaderInfoLog(shader))];
  return fail(logs.join("\n"));
}
