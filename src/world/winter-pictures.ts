/** Airfields and compounds' grounds as winter has them: what isn't cleared lies under the snow that falls there. */

import { defaultFilterVert, Filter, RenderTexture, Sprite, Texture } from "pixi.js";
import { terrainImages } from "../core/pictures/sprite-registry.js";
import { app } from "../core/screen/renderer.js";
import { SEASON, WINTER } from "../landscape/ground/climate.js";

/** The picture of a landing heading that has none of its own. */
const DEFAULT_PICTURE = 305;

/** Turns `plain` and `alpha`, the summer picture's colour and cover, into the winter's. */
const inWinter = (change: string): string => /* glsl */ `#version 300 es
precision highp float;
in vec2 vTextureCoord;
out vec4 finalColor;
uniform sampler2D uTexture;

void main() {
  vec4 summer = texture(uTexture, vTextureCoord);
  vec3 plain = summer.rgb / max(summer.a, 0.001);
  float alpha = summer.a;
  ${change}
  finalColor = vec4(plain * alpha, alpha);
}`;

/** Green and half transparent is lawn, of which a little stays without its colour; solid leaves are white with frost. */
const AIRFIELD = inWinter(/* glsl */ `
  float leaf = smoothstep(0.18, 0.32, (plain.g - plain.b) / max(plain.g, 0.02)) * step(plain.r, plain.g) * step(0.95, alpha);
  float lawn = smoothstep(0.06, 0.14, plain.g - plain.b) * step(plain.r - 0.04, plain.g) * (1.0 - smoothstep(0.9, 1.0, alpha));
  vec3 frost = vec3(0.15, 0.16, 0.17) + 1.5 * dot(plain, vec3(0.333));
  plain = mix(mix(plain, frost, leaf), vec3(0.47, 0.43, 0.35), lawn);
  alpha *= 1.0 - 0.75 * lawn;`);

/** Earth shows where lorries and boots have worn the snow off, grass nowhere; slabs and roads are swept, not clean. */
const PAD = inWinter(/* glsl */ `
  float tone = max(plain.r, plain.g) - plain.b;
  float earth = smoothstep(0.05, 0.1, tone) * (1.0 - smoothstep(0.24, 0.32, tone));
  float worn = 1.0 - smoothstep(0.36, 0.54, dot(plain, vec3(0.333)));
  float grass = smoothstep(-0.02, 0.03, plain.g - plain.r);
  plain = mix(plain, vec3(0.82, 0.86, 0.92), 0.12 * (1.0 - earth));
  alpha *= mix(1.0, (0.14 + 0.56 * worn) * (1.0 - grass), earth);`);

/** By the summer's picture; made when a theatre first needs them. */
const winterPictures = new Map<Texture, Texture>();

function winterPicture(summer: Texture, fragment: string, name: string): Texture {
  const known = winterPictures.get(summer);
  if (known) return known;
  const picture = new Sprite({ texture: summer, anchor: 0 });
  picture.filters = [Filter.from({ gl: { vertex: defaultFilterVert, fragment, name } })];
  const { width, height, source } = summer;
  const winter = RenderTexture.create({
    width,
    height,
    resolution: source.resolution,
    autoGenerateMipmaps: true,
  });
  app.renderer.render({ container: picture, target: winter });
  winter.source.updateMipmaps();
  picture.destroy();
  winterPictures.set(summer, winter);
  return winter;
}

function isSnowed(picture: Texture): boolean {
  return SEASON === WINTER && Boolean(app.renderer) && picture !== Texture.EMPTY;
}

/** The picture for a runway's heading, in degrees. */
export function airfieldPicture(heading: number): Texture {
  const { airports } = terrainImages;
  const summer = airports[heading] ?? airports[DEFAULT_PICTURE] ?? Texture.EMPTY;
  return isSnowed(summer) ? winterPicture(summer, AIRFIELD, "airfield-in-winter") : summer;
}

/** A compound's ground as the season wants it. */
export function padPicture(summer: Texture): Texture {
  return isSnowed(summer) ? winterPicture(summer, PAD, "pad-in-winter") : summer;
}
