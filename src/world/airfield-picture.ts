/** An airfield's picture as the season wants it: its lawns are thin grass over the ground, and sink into the snow. */

import { defaultFilterVert, Filter, RenderTexture, Sprite, Texture } from "pixi.js";
import { terrainImages } from "../core/pictures/sprite-registry.js";
import { app } from "../core/screen/renderer.js";
import { SEASON } from "../landscape/ground/climate.js";

/** The picture of a landing heading that has none of its own. */
const DEFAULT_PICTURE = 305;
const WINTER = 2;

/** Green and half transparent is lawn: a little of it stays, without its colour. */
const SNOWED_UNDER = /* glsl */ `#version 300 es
precision highp float;
in vec2 vTextureCoord;
out vec4 finalColor;
uniform sampler2D uTexture;

void main() {
  vec4 colour = texture(uTexture, vTextureCoord);
  vec3 plain = colour.rgb / max(colour.a, 0.001);
  float lawn = smoothstep(0.06, 0.14, plain.g - plain.b) * step(plain.r - 0.04, plain.g) * (1.0 - smoothstep(0.9, 1.0, colour.a));
  colour.rgb = mix(colour.rgb, vec3(0.47, 0.43, 0.35) * colour.a, lawn) * (1.0 - 0.75 * lawn);
  finalColor = vec4(colour.rgb, colour.a * (1.0 - 0.75 * lawn));
}`;

/** By heading; made when a theatre first needs them. */
const winterPictures = new Map<number, Texture>();

function snowedUnder(summer: Texture): Texture {
  const picture = new Sprite(summer);
  picture.filters = [
    Filter.from({ gl: { vertex: defaultFilterVert, fragment: SNOWED_UNDER, name: "snowed-under" } }),
  ];
  const target = RenderTexture.create({ width: summer.width, height: summer.height });
  app.renderer.render({ container: picture, target });
  picture.destroy();
  return target;
}

/** The picture for a runway's heading, in degrees. */
export function airfieldPicture(heading: number): Texture {
  const { airports } = terrainImages;
  const summer = airports[heading] ?? airports[DEFAULT_PICTURE] ?? Texture.EMPTY;
  if (SEASON !== WINTER || !app.renderer || summer === Texture.EMPTY) return summer;
  const known = winterPictures.get(heading);
  if (known) return known;
  const winter = snowedUnder(summer);
  winterPictures.set(heading, winter);
  return winter;
}
