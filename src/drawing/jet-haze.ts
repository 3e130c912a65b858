/** The air under the jet, which parts its grey from ground as grey as itself. */

import { Sprite } from "pixi.js";
import { drawnJet } from "../core/jet/drawn-jet.js";
import { unit } from "../core/numbers.js";
import { particleTextures } from "../core/pictures/sprite-registry.js";
import { jetLayer, jetSprite } from "../core/screen/layers.js";
import { opaque, setOpacity } from "../core/screen/opacity.js";
import { SEASON, WINTER } from "../landscape/ground/climate.js";
import { builtIslands } from "../world/index.js";

/**
 * A dark haze follows the jet's outline: faint copies of its silhouette, strewn over a disc, blur into one. Their
 * number, the darkness of each, and the disc's radius against the jet's picture.
 */
const COPIES = 24;
const COPY_ALPHA = 0.055;
const SPREAD = 0.14;
const DARK = 0x0a1018;
const GOLDEN_ANGLE = Math.PI * (3 - Math.sqrt(5));

/** Snowed roofs and black shadows hide the jet all the same: a mist as pale as the snow calms a town in winter. */
const MIST_COLOUR = 0xdde4ec;
const MIST_ALPHA = 0.55;
/** The mist's width against the jet's picture. */
const MIST_SIZE = 2.6;
/** It comes and goes over so many units outside a town, where nobody sees it on the snow. */
const TOWN_EDGE = 400;

function makeHaze() {
  const below = (tint: number): Sprite => {
    const sprite = new Sprite({ anchor: 0.5, tint });
    return jetLayer.addChildAt(sprite, jetLayer.getChildIndex(jetSprite));
  };
  const mist = { sprite: below(MIST_COLOUR), opacity: opaque() };
  const copies = Array.from({ length: COPIES }, (_, i) => {
    // Evenly strewn: each copy a golden angle on from the last one, and a little farther out.
    const reach = SPREAD * Math.sqrt((i + 0.5) / COPIES);
    const direction = i * GOLDEN_ANGLE;
    const [dx, dy] = [reach * Math.cos(direction), reach * Math.sin(direction)];
    return { sprite: below(DARK), opacity: opaque(), dx, dy };
  });
  return { mist, copies };
}

let haze: ReturnType<typeof makeHaze> | null = null;

/** 1 over a town, 0 over open country. */
function townShare(): number {
  let share = 0;
  for (const { terrain } of builtIslands) {
    if (!terrain) continue;
    for (const { x, y, r } of terrain.sites) {
      const away = Math.hypot(drawnJet.x - terrain.wx - x, drawnJet.y - terrain.wy - y) - r;
      share = Math.max(share, unit(1 - away / TOWN_EDGE));
    }
  }
  return share;
}

/** Follows the jet's picture as it is drawn now; `share` is 1 in flight and 0 on the ground. */
export function drawJetHaze(share: number): void {
  haze ??= makeHaze();
  const { texture, position, scale } = jetSprite;
  const width = texture.width * scale.x;
  const height = texture.width * scale.y;

  const { sprite: mist, opacity: mistOpacity } = haze.mist;
  const mistShare = SEASON === WINTER ? share * townShare() : 0;
  mist.visible = mistShare > 0;
  if (mist.visible && particleTextures.puff) {
    mist.texture = particleTextures.puff;
    mist.position.copyFrom(position);
    mist.setSize(MIST_SIZE * width, MIST_SIZE * height);
    setOpacity(mist, mistOpacity, MIST_ALPHA * mistShare);
  }

  for (const { sprite, opacity, dx, dy } of haze.copies) {
    sprite.texture = texture;
    sprite.position.set(position.x + dx * width, position.y + dy * height);
    sprite.scale.copyFrom(scale);
    setOpacity(sprite, opacity, COPY_ALPHA * share);
  }
}
