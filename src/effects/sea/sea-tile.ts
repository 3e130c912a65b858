/**
 * Joins the sea's layers in one tile, as large as it shows on the screen, and covers the screen with that. A processor
 * then blends them on a tenth of the pixels.
 */

import { RenderTexture, TilingSprite } from "pixi.js";
import { backgroundLayer, oceanSprite, sceneLayer } from "../../core/layers.js";
import { app } from "../../core/renderer.js";

let joined: TilingSprite | null = null;

/** Shows the joined sea in the place of its layers, which leave the stage. */
function takePlace(): TilingSprite {
  const texture = RenderTexture.create({ width: 1, height: 1, resolution: 1, antialias: false });
  const sprite = new TilingSprite({ texture, label: "joinedSea" });
  sceneLayer.addChildAt(sprite, sceneLayer.getChildIndex(backgroundLayer));
  sceneLayer.removeChild(backgroundLayer);
  return sprite;
}

/** Lays the joined sea where the ocean's sprite lies, and shrinks that to one tile of whole pixels. */
export function shrinkOceanToTile(): void {
  joined ??= takePlace();
  const { texture, tileScale, tilePosition } = oceanSprite;
  const width = Math.max(1, Math.round(texture.width * tileScale.x));
  const height = Math.max(1, Math.round(texture.height * tileScale.y));
  const tile = joined.texture as RenderTexture;
  if (tile.width !== width || tile.height !== height) tile.resize(width, height);
  joined.setSize(oceanSprite.width, oceanSprite.height);
  joined.tilePosition.copyFrom(tilePosition);
  joined.tileScale.set((texture.width * tileScale.x) / width, (texture.height * tileScale.y) / height);

  oceanSprite.setSize(width, height);
  tilePosition.set(0, 0);
  tileScale.set(width / texture.width, height / texture.height);
}

/** Paints the layers into the tile, once they lie like the ocean's sprite. */
export function paintSeaTile(): void {
  if (joined) app.renderer.render({ container: backgroundLayer, target: joined.texture });
}
