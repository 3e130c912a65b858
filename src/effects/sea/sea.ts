/** The sea's surface: whitecaps that build and break at random, over dark bands under the crests that break next. */

import { Texture, TilingSprite } from "pixi.js";
import { type AssetFiles, servedFiles } from "../../core/pictures/asset-files.js";
import { backgroundLayer, oceanSprite } from "../../core/screen/layers.js";
import { now } from "../../core/time/clock.js";
import { isSeaHidden } from "../../world/index.js";
import { CREST_VERSIONS, crestStrengths } from "./breaking-crests.js";
import { easeSea, SEA_STATES, sea, setSeaState, stepSeaState } from "./sea-state.js";
import { paintSeaTile, showSea, shrinkOceanToTile } from "./sea-tile.js";

/** Seconds from one version of the crests to the next. */
const STEP_SECONDS = 2;
/** The rough sea is greyer and darker: the ocean's tint there, by channel. */
const DEEP_TINT = [0.78, 0.84, 0.88] as const;
/** Fainter than this an overlay is hidden. */
const LEAST_ALPHA = 0.003;
/** Longest step of sea time, seconds: after a pause the sea goes on where it was. */
const LONGEST_STEP = 0.1;
const FIRST_STEP = 0.016;

const darkBands: TilingSprite[] = [];
const whitecaps: TilingSprite[] = [];
const strengths = new Float32Array(CREST_VERSIONS);
let lastTime: number | null = null;

/** Ten versions of one overlay, painted on the ocean's own tile. A picture that is missing stays empty. */
function addOverlays(name: string, sprites: TilingSprite[], files: AssetFiles): void {
  for (let version = 0; version < CREST_VERSIONS; version++) {
    const sprite = new TilingSprite({
      texture: Texture.EMPTY,
      width: 1,
      height: 1,
      alpha: 0,
      visible: false,
    });
    backgroundLayer.addChild(sprite);
    sprites.push(sprite);
    files.picture(`images/${name}-${version}.png`).then(
      (texture) => {
        sprite.texture = texture;
      },
      () => console.warn(`images/${name}-${version}.png is missing: the sea goes without these crests.`),
    );
  }
}

/** Once at boot, before the ocean's sprite is made. */
export function initSea(): void {
  const files = servedFiles(Date.now());
  addOverlays("sea-dark", darkBands, files);
  addOverlays("sea-caps", whitecaps, files);
  setSeaState("calm", true);
  Object.assign(globalThis, { sea: Object.assign(sea, { set: setSeaState, presets: SEA_STATES }) });
  window.addEventListener("keydown", (event) => {
    if (event.key !== "F6") return;
    event.preventDefault();
    stepSeaState();
  });
}

function tintOcean(): void {
  let tint = 0;
  for (const channel of DEEP_TINT) tint = tint * 256 + Math.round(255 * (1 + (channel - 1) * sea.cur.deep));
  oceanSprite.tint = tint;
}

/** Lays an overlay's versions on the ocean's crests, as strong as the moment asks. */
function showOverlays(sprites: readonly TilingSprite[], strength: number, moment: number): void {
  crestStrengths(moment, strengths);
  for (let version = 0; version < CREST_VERSIONS; version++) {
    const sprite = sprites[version];
    const alpha = strength > LEAST_ALPHA ? strength * strengths[version] : 0;
    sprite.alpha = alpha;
    sprite.visible = alpha > LEAST_ALPHA;
    if (!sprite.visible) continue;
    sprite.width = oceanSprite.width;
    sprite.height = oceanSprite.height;
    sprite.tilePosition.copyFrom(oceanSprite.tilePosition);
    sprite.tileScale.copyFrom(oceanSprite.tileScale);
  }
}

/** Each drawn frame, once the ocean's sprite lies under the camera. */
export function updateSea(): void {
  if (!oceanSprite || whitecaps.length === 0) return;
  if (backgroundLayer.children[0] !== oceanSprite) backgroundLayer.setChildIndex(oceanSprite, 0);
  const time = now() / 1000;
  easeSea(lastTime === null ? FIRST_STEP : Math.min(LONGEST_STEP, time - lastTime));
  lastTime = time;
  if (!showSea(!isSeaHidden())) return;
  tintOcean();
  shrinkOceanToTile();
  const moment = sea.t / STEP_SECONDS;
  showOverlays(whitecaps, sea.cur.caps, moment);
  // One step ahead: the crests that break next darken first.
  showOverlays(darkBands, sea.cur.dark, moment + 1);
  paintSeaTile();
}
