/**
 * Airfields and compounds' grounds as the land under them has them. They are painted for a green country: in winter
 * and high up what isn't cleared lies under the snow that falls there, and in a desert their grass is dry.
 */

import { defaultFilterVert, Filter, RenderTexture, Sprite, Texture } from "pixi.js";
import { THEATER_SIZE } from "../core/constants.js";
import type { Point } from "../core/geometry.js";
import { terrainImages } from "../core/pictures/sprite-registry.js";
import { app } from "../core/screen/renderer.js";
import { SEASON, WINTER } from "../landscape/ground/climate.js";
import { climateAt } from "../landscape/index.js";
import type { ReliefMap } from "../landscape/relief-map/relief-map.js";

/** The picture of a landing heading that has none of its own. */
const DEFAULT_PICTURE = 305;

/** Changes `plain` and `alpha`, a picture's colour and cover, after telling apart what is painted there. */
const repainted = (change: string): string => /* glsl */ `#version 300 es
precision highp float;
in vec2 vTextureCoord;
out vec4 finalColor;
uniform sampler2D uTexture;

void main() {
  vec4 painted = texture(uTexture, vTextureCoord);
  vec3 plain = painted.rgb / max(painted.a, 0.001);
  float alpha = painted.a;
  ${change}
  finalColor = vec4(plain * alpha, alpha);
}`;

/** An airfield's grass is half transparent, its trees' leaves are not. */
const LAWN = /* glsl */ `
  float lawn = smoothstep(0.06, 0.14, plain.g - plain.b) * step(plain.r - 0.04, plain.g) * (1.0 - smoothstep(0.88, 0.97, alpha));`;

/** The seven faintest steps of transparency mark its roofs, from sunlit to shaded. */
const ROOF = /* glsl */ `
  float shaded = (255.0 * (1.0 - alpha) - 1.0) / 6.0;
  float roof = step(-0.1, shaded) * step(shaded, 1.1);`;

/** A compound has bare earth between its slabs and roads, and grass along its fence. */
const YARD = /* glsl */ `
  float tone = max(plain.r, plain.g) - plain.b;
  float earth = smoothstep(0.05, 0.1, tone) * (1.0 - smoothstep(0.24, 0.32, tone));
  float grass = smoothstep(-0.02, 0.03, plain.g - plain.r);`;

type Ground = "snow" | "sand";
type Place = "airfield" | "pad";

const SHADERS: Readonly<Record<Ground, Record<Place, string>>> = {
  snow: {
    // Leaves are white with frost.
    airfield: repainted(/* glsl */ `${ROOF}${LAWN}
  float leaf = smoothstep(0.18, 0.32, (plain.g - plain.b) / max(plain.g, 0.02)) * step(plain.r, plain.g) * step(0.95, alpha);
  vec3 frost = vec3(0.15, 0.16, 0.17) + 1.5 * dot(plain, vec3(0.333));
  plain = mix(mix(plain, frost, leaf), vec3(0.47, 0.43, 0.35), lawn);
  alpha *= 1.0 - 0.75 * lawn;
  plain = mix(plain, mix(vec3(0.92, 0.94, 0.97), vec3(0.54, 0.61, 0.72), shaded), 0.94 * roof);
  alpha = max(alpha, roof);`),
    // Earth shows where lorries and boots have worn the snow off; slabs and roads are swept, not clean.
    pad: repainted(/* glsl */ `${YARD}
  float worn = 1.0 - smoothstep(0.36, 0.54, dot(plain, vec3(0.333)));
  plain = mix(plain, vec3(0.82, 0.86, 0.92), 0.12 * (1.0 - earth));
  alpha *= mix(1.0, (0.14 + 0.56 * worn) * (1.0 - grass), earth);`),
  },
  sand: {
    airfield: repainted(/* glsl */ `${LAWN}
  plain = mix(plain, vec3(0.58, 0.48, 0.31), lawn);
  alpha *= 1.0 - 0.6 * lawn;`),
    pad: repainted(/* glsl */ `${YARD}
  plain = mix(plain, plain * vec3(1.12, 1.0, 0.82), earth);
  alpha *= 1.0 - earth * mix(0.4, 0.9, grass);`),
  },
};

/** By the picture for a green country; made when a theatre first needs them. */
const pictures: Readonly<Record<Ground, Map<Texture, Texture>>> = { snow: new Map(), sand: new Map() };

/** The theatre's relief picture, which knows where high land is white in every season. */
let relief: ReliefMap | null = null;

export function setGroundRelief(picture: ReliefMap | null): void {
  relief = picture;
}

/** Pixels of the relief picture to either side of a point that are asked: about as wide as an airfield. */
const ASKED = 4;

/** How much of the land round a point is white in every season. */
function snowShare({ x, y }: Point): number {
  if (!relief) return 0;
  const { snowMask, canvas } = relief;
  const column = Math.floor((x / THEATER_SIZE) * canvas.width);
  const row = Math.floor((y / THEATER_SIZE) * canvas.width);
  let white = 0;
  for (let dy = -ASKED; dy <= ASKED; dy++)
    for (let dx = -ASKED; dx <= ASKED; dx++) if (snowMask[(row + dy) * canvas.width + column + dx]) white++;
  return white / (2 * ASKED + 1) ** 2;
}

function groundAt(at: Point): Ground | null {
  if (SEASON === WINTER || snowShare(at) > 0.5) return "snow";
  return climateAt(at).arid > 0.5 ? "sand" : null;
}

function repaint(picture: Texture, ground: Ground, place: Place): Texture {
  const sprite = new Sprite(picture);
  // A sheet's frame brings an anchor of its own.
  sprite.anchor.set(0);
  const name = `${place}-on-${ground}`;
  sprite.filters = [
    Filter.from({ gl: { vertex: defaultFilterVert, fragment: SHADERS[ground][place], name } }),
  ];
  const { width, height, source } = picture;
  const { resolution } = source;
  const target = RenderTexture.create({ width, height, resolution, autoGenerateMipmaps: true });
  app.renderer.render({ container: sprite, target });
  target.source.updateMipmaps();
  sprite.destroy();
  return target;
}

function pictureFor(picture: Texture, place: Place, at: Point): Texture {
  const ground = app.renderer && picture !== Texture.EMPTY ? groundAt(at) : null;
  if (!ground) return picture;
  const known = pictures[ground].get(picture) ?? repaint(picture, ground, place);
  pictures[ground].set(picture, known);
  return known;
}

/** The picture for an airfield; headings are in degrees. */
export function airfieldPicture(airfield: Point & { heading: number }): Texture {
  const { airports } = terrainImages;
  const picture = airports[airfield.heading] ?? airports[DEFAULT_PICTURE] ?? Texture.EMPTY;
  return pictureFor(picture, "airfield", airfield);
}

/** The picture of a compound's ground that stands at a point. */
export function padPicture(picture: Texture, at: Point): Texture {
  return pictureFor(picture, "pad", at);
}

/**
 * Repaints a speck for every ground, once, while the game loads: else the first theatre in snow or desert would wait for
 * the graphics driver to compile what paints it.
 */
export function warmUpPictures(): void {
  for (const ground of ["snow", "sand"] as const)
    for (const place of ["airfield", "pad"] as const) repaint(Texture.WHITE, ground, place).destroy(true);
}
