/**
 * Drops and flakes, over aircraft and clouds. Each is a small quad of its own, worked out where it stands: only what it
 * covers is painted.
 */

import { Geometry, GlProgram, Mesh, Shader } from "pixi.js";
import { weatherLayer } from "../../core/screen/layers.js";
import { DROP_LAYERS, inputs, NOISE } from "./inputs.js";

/** After so many cells the drops repeat. */
export const CELLS_ROUND = 256;
/** One drop to a cell; its side by layer, px on a screen of 1080 lines. */
export const CELL_PX = [34, 74, 148] as const;
/** Cells beyond the screen's edges, for drops that reach in. */
const MARGIN = 2;
/** The game is never wider. */
const DESIGN_WIDTH = 1920;
const DESIGN_HEIGHT = 1080;

const list = (values: readonly number[]): string =>
  `float[${values.length}](${values.map((value) => value.toFixed(2)).join(", ")})`;

const DROP_VERTEX = /* glsl */ `#version 300 es
precision highp float;
in vec3 aCell;
in vec2 aCorner;
/** From the drop's axis and from its tail, px; and its length, radius and light. */
out vec2 vAt;
out vec3 vDrop;
uniform mat3 uProjectionMatrix;
uniform vec4 uFall[${DROP_LAYERS}];
uniform vec2 uScreen;
uniform float uScale, uTime, uSnow, uDensity, uExpo;

const float CELL[] = ${list(CELL_PX)};
const float RAIN_RADIUS[] = ${list([0.8, 1.4, 2.4])};
const float SNOW_RADIUS[] = ${list([2, 3.6, 6])};
const float SHARE[] = ${list([1, 0.85, 0.55])};
const float LIGHT[] = ${list([0.55, 1, 0.75])};
const float SWAY[] = ${list([5, 10, 20])};
${NOISE}
void main() {
  int layer = int(aCell.z);
  float side = CELL[layer];
  vec2 moved = uFall[layer].xy, speed = uFall[layer].zw;
  vec2 cell = floor(-moved / side) + aCell.xy;
  vec2 id = mod(cell, ${CELLS_ROUND.toFixed(1)}) + 31.0 * aCell.z;

  // A cell's drop lives for a moment, then another falls elsewhere in it: no pattern is seen to move.
  float begun = h12(1.37 * id + 3.1);
  float age = uTime * mix(1.6, 0.22, uSnow) + 7.0 * begun;
  float turn = floor(age);
  vec2 head = (cell + h22(id + 0.193 * turn)) * side + moved;
  head.x += uSnow * SWAY[layer] * sin(uTime * (0.9 + 0.8 * begun) + 6.2831853 * begun);

  float isThere = step(h12(id + 0.731 * turn), uDensity * SHARE[layer]);

  float radius = mix(RAIN_RADIUS[layer], SNOW_RADIUS[layer], uSnow) * (0.75 + 0.5 * begun);
  float way = max(length(speed), 1.0);
  vec2 along = speed / way;
  float size = way * uExpo;
  vAt = vec2(radius * aCorner.x, mix(-radius, size + radius, aCorner.y));
  vDrop = vec3(size, radius, sin(3.14159265 * (age - turn)) * LIGHT[layer] * (0.55 + 0.45 * h12(id + 9.7)));
  vec2 at = head + along * (vAt.y - size) + vec2(-along.y, along.x) * vAt.x;
  gl_Position = vec4((uProjectionMatrix * vec3(mix(vec2(-9.0), at * uScale, isThere), 1.0)).xy, 0.0, 1.0);
}`;

const DROP_FRAGMENT = /* glsl */ `#version 300 es
precision highp float;
in vec2 vAt;
in vec3 vDrop;
out vec4 finalColor;
uniform vec3 uDropCol;
uniform float uDropA, uSnow, uFlash;

void main() {
  float size = vDrop.x, radius = vDrop.y;
  float along = clamp(vAt.y, 0.0, size);
  float cover = 1.0 - smoothstep(radius * 0.35, radius, length(vec2(vAt.x, vAt.y - along)));
  // Rain is brightest at its head.
  cover *= mix(0.25 + 0.75 * along / max(size, 0.01), 1.0, uSnow);
  float alpha = min(1.0, cover * vDrop.z * uDropA * (1.0 + 1.2 * uFlash));
  finalColor = vec4(uDropCol * (1.0 + 0.6 * uFlash), 1.0) * alpha;
}`;

/** A quad for each cell that the screen can show, layer by layer. */
function dropGeometry(): Geometry {
  const cells: number[] = [];
  const corners: number[] = [];
  const indices: number[] = [];
  CELL_PX.forEach((side, layer) => {
    for (let row = -MARGIN; row <= DESIGN_HEIGHT / side + MARGIN; row++)
      for (let column = -MARGIN; column <= DESIGN_WIDTH / side + MARGIN; column++) {
        const first = corners.length / 2;
        for (let corner = 0; corner < 4; corner++) cells.push(column, row, layer);
        corners.push(-1, 0, 1, 0, 1, 1, -1, 1);
        indices.push(first, first + 1, first + 2, first, first + 2, first + 3);
      }
  });
  return new Geometry({
    attributes: {
      aCell: { buffer: new Float32Array(cells), format: "float32x3" },
      aCorner: { buffer: new Float32Array(corners), format: "float32x2" },
    },
    indexBuffer: new Uint32Array(indices),
  });
}

/** Made with the first weather: clear skies never need them. */
export function newDrops(): Mesh<Geometry, Shader> {
  const glProgram = GlProgram.from({ name: "weather-drops", vertex: DROP_VERTEX, fragment: DROP_FRAGMENT });
  const shader = new Shader({ glProgram, resources: { inputs } });
  return new Mesh({ geometry: dropGeometry(), shader, label: "weather-drops", eventMode: "none" });
}

/** The share of drops that fall decides whether there is anything to see. */
export function showDrops(density: number): void {
  weatherLayer.visible = density > 0.003;
  if (weatherLayer.visible && weatherLayer.children.length === 0) weatherLayer.addChild(newDrops());
}
