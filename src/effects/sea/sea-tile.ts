/**
 * Joins the sea's layers in one tile, as large as it shows on the screen, and covers the screen with that. Tile beside
 * tile the same whitecaps would stand in rows, so every stretch of water shows another part of the tile.
 */

import { Geometry, GlProgram, Mesh, RenderTexture, Shader, type TextureSource } from "pixi.js";
import { backgroundLayer, groundLayer, oceanSprite } from "../../core/screen/layers.js";
import { app } from "../../core/screen/renderer.js";
import { noiseTexture } from "../../world/index.js";

/** The noise that tells one stretch of water from another repeats after this many tiles: some 24 screens. */
const NOISE_TILES = 96;

const VERTEX = `#version 300 es
in vec2 aPosition;
out vec2 vTile;
uniform mat3 uProjectionMatrix;
uniform mat3 uWorldTransformMatrix;
uniform mat3 uTransformMatrix;
uniform vec2 uCorner;
uniform vec2 uExtent;

void main() {
  vTile = uCorner + aPosition * uExtent;
  gl_Position = vec4((uProjectionMatrix * uWorldTransformMatrix * uTransformMatrix * vec3(aPosition, 1.0)).xy, 0.0, 1.0);
}`;

/** Stretches are the steps of a slow noise. Where two meet, the higher crests win, so that none is seen through another. */
const FRAGMENT = `#version 300 es
precision highp float;
precision highp sampler2D;
in vec2 vTile;
out vec4 finalColor;
uniform sampler2D uTile;
uniform sampler2D uNoise;

vec3 water(float stretch) {
  return textureLod(uTile, vTile + fract(stretch * vec2(0.754878, 0.569840)), 0.0).rgb;
}

/** Gusts ruffle the water in wide patches, deep blue between paler ones where it lies smooth. */
vec3 underGusts(vec3 water, vec2 at) {
  float gust = 0.6 * textureLod(uNoise, at, 0.0).y + 0.4 * textureLod(uNoise, 3.0 * at.yx, 0.0).z;
  return mix(0.8 * water + vec3(0.04, 0.10, 0.13), 1.25 * water - vec3(0.09, 0.13, 0.14), smoothstep(0.36, 0.62, gust));
}

void main() {
  vec2 at = vTile / ${NOISE_TILES.toFixed(1)};
  float wander = 7.0 * textureLod(uNoise, 2.0 * at, 0.0).x, stretch = floor(wander);
  vec3 here = water(stretch), next = water(stretch + 1.0);
  float crests = dot(next - here, vec3(1.0));
  vec3 colour = mix(here, next, smoothstep(0.35, 0.65, wander - stretch + 0.4 * crests));
  finalColor = vec4(underGusts(colour, at), 1.0);
}`;

interface JoinedSea {
  tile: RenderTexture;
  mesh: Mesh<Geometry, Shader>;
}
let joined: JoinedSea | null = null;

/** Water from a tile over a square of one unit. */
export function openSea(tile: TextureSource): Mesh<Geometry, Shader> {
  const geometry = new Geometry({
    attributes: { aPosition: { buffer: new Float32Array([0, 0, 1, 0, 1, 1, 0, 1]), format: "float32x2" } },
    indexBuffer: new Uint32Array([0, 1, 2, 0, 2, 3]),
  });
  const shader = new Shader({
    glProgram: GlProgram.from({ name: "open-sea", vertex: VERTEX, fragment: FRAGMENT }),
    resources: {
      uTile: tile,
      uNoise: noiseTexture(),
      place: {
        uCorner: { value: new Float32Array(2), type: "vec2<f32>" },
        uExtent: { value: new Float32Array(2), type: "vec2<f32>" },
      },
    },
  });
  return new Mesh({ geometry, shader, label: "openSea", eventMode: "none" });
}

/** Shows the joined sea in the place of its layers, which leave the stage. */
function takePlace(): JoinedSea {
  const tile = RenderTexture.create({
    width: 1,
    height: 1,
    resolution: 1,
    antialias: false,
    addressMode: "repeat",
  });
  const mesh = openSea(tile.source);
  groundLayer.addChildAt(mesh, groundLayer.getChildIndex(backgroundLayer));
  groundLayer.removeChild(backgroundLayer);
  return { tile, mesh };
}

/** Over land that fills the screen the sea need not be drawn. Returns what it was told. */
export function showSea(isVisible: boolean): boolean {
  if (joined) joined.mesh.visible = isVisible;
  return isVisible;
}

/** Lays the joined sea where the ocean's sprite lies, and shrinks that to one tile of whole pixels. */
export function shrinkOceanToTile(): void {
  joined ??= takePlace();
  const { texture, tileScale, tilePosition, width, height } = oceanSprite;
  const shownWidth = texture.width * tileScale.x;
  const shownHeight = texture.height * tileScale.y;
  const tileWidth = Math.max(1, Math.round(shownWidth));
  const tileHeight = Math.max(1, Math.round(shownHeight));
  const { tile, mesh } = joined;
  if (tile.width !== tileWidth || tile.height !== tileHeight) tile.resize(tileWidth, tileHeight);

  mesh.scale.set(width, height);
  const { uCorner, uExtent } = mesh.shader!.resources.place.uniforms as Record<string, Float32Array>;
  // Whole rounds of the noise are left out: a graphics card has too few digits for far places.
  uCorner[0] = (-tilePosition.x / shownWidth) % NOISE_TILES;
  uCorner[1] = (-tilePosition.y / shownHeight) % NOISE_TILES;
  uExtent[0] = width / shownWidth;
  uExtent[1] = height / shownHeight;

  oceanSprite.setSize(tileWidth, tileHeight);
  tilePosition.set(0, 0);
  tileScale.set(tileWidth / texture.width, tileHeight / texture.height);
}

/** Paints the layers into the tile, once they lie like the ocean's sprite. */
export function paintSeaTile(): void {
  if (joined) app.renderer.render({ container: backgroundLayer, target: joined.tile });
}
