/**
 * The fixed tree of layers that gives the game its depth. A subsystem adds its display objects once to the layer
 * named for them and then only updates them; the order of the drawing calls means nothing.
 *
 * World layers are moved, scaled and squashed by the camera every frame; screen layers are not.
 */

import { AlphaFilter, BlurFilter, Container, Graphics, Sprite, Texture, TilingSprite } from "pixi.js";
import { VIEW_SQUASH } from "../constants.js";
import { drawingQuality } from "./drawing-quality.js";
import { app } from "./renderer.js";

/** Everything below the aircraft, under the tilt-shift blur. */
export const sceneLayer = new Container({ label: "sceneLayer" });
/** The sea, and the ground with everything on it, under the weather's grade. */
export const groundLayer = new Container({ label: "groundLayer" });
export const backgroundLayer = new Container({ label: "backgroundLayer" });
export const worldLayer = new Container({ label: "worldLayer" });
/** Fire and smoke over the ground, and falling bombs: the weather's grade would dull what shines by itself. */
export const blazeLayer = new Container({ label: "blazeLayer" });
/** Aircraft and all that flies: sharp above the blur and the fog. */
export const airLayer = new Container({ label: "airLayer" });
/** Ground that hides aircraft: bridges over the canyon, peaks. */
export const overAirLayer = new Container({ label: "overAirLayer" });
export const cloudScene = new Container({ label: "cloudScene" });
export const cloudLayer = new Container({ label: "cloudLayer" });
/** Rain, snow and lightning; hidden until the weather shows. */
export const weatherLayer = new Container({ label: "weatherLayer", visible: false });
export const uiLayer = new Container({ label: "uiLayer" });

// Inside the world layer, bottom to top.
export const terrainTileLayer = new Container({ label: "terrainTileLayer" });
export const peakLayer = new Container({ label: "peakLayer" });
export const compoundPadLayer = new Container({ label: "compoundPadLayer" });
export const airportLayer = new Container({ label: "airportLayer" });
export const vesselWakeLayer = new Container({ label: "vesselWakeLayer" });
export const airportLightLayer = new Container({ label: "airportLightLayer" });
export const bridgeLayer = new Container({ label: "bridgeLayer", sortableChildren: true });
export const targetLayer = new Container({ label: "targetLayer" });
/** The light that bad weather leaves to units on the ground: on a wet road they must still be found. */
export const unitLightLayer = new Container({ label: "unitLightLayer", blendMode: "add" });
export const treeShadowLayer = new Container({ label: "treeShadowLayer" });
export const treeLayer = new Container({ label: "treeLayer" });
export const structureLayer = new Container({ label: "structureLayer" });
/** What drives over the canyon's bridges, which hide the trees on its floor. */
export const canyonTrafficLayer = new Container({ label: "canyonTrafficLayer" });
export const carrierWakeLayer = new Container({ label: "carrierWakeLayer" });
export const carrierLayer = new Container({ label: "carrierLayer" });
export const shadowLayer = new Container({ label: "shadowLayer" });
export const groundEffectsLayer = new Container({ label: "groundEffectsLayer" });

// Inside the blaze layer, bottom to top, above the effects' own.
/** A cluster bomb's bomblets; whole bombs are drawn into the two layers above it. */
export const bombLayer = new Container({ label: "bombLayer" });
export const bombGraphics = new Graphics({ label: "bombGraphics" });
export const bombSpriteLayer = new Container({ label: "bombSpriteLayer" });
export const additiveParticleLayer = new Container({ label: "additiveParticleLayer" });

// Inside the air layer, bottom to top. Their owners reorder some of them while drawing.
export const reticleLayer = new Container({ label: "reticleLayer" });
export const landingGlowLayer = new Container({ label: "landingGlowLayer", alpha: 0.8 });
export const cannonAimGraphics = new Graphics({ label: "cannonAimGraphics" });
export const particleLayer = new Container({ label: "particleLayer" });
export const airGlowLayer = new Container({ label: "airGlowLayer" });
export const projectileGraphics = new Graphics({ label: "projectileGraphics" });
export const missileSpriteLayer = new Container({ label: "missileSpriteLayer" });
export const jetLayer = new Container({ label: "jetLayer" });
export const tankerLayer = new Container({ label: "tankerLayer" });
/** What the pilot must see whatever flies before it. */
export const targetMarkLayer = new Container({ label: "targetMarkLayer" });

// Never on the stage.
/** The terrain's pieces, rendered into tiles. */
export const islandLayer = new Container({ label: "islandLayer" });
/** The navigation map's mask; the HUD puts it into its own container. */
export const terrainMask = new Graphics({ label: "terrainMask" });

// The base sprites, made by `initBaseSprites`.
export let oceanSprite: TilingSprite;
export let carrierBodySprite: Sprite;
export let carrierShadowSprite: Sprite;
/** The landing lights' dot on the carrier's deck, red or green. */
export const carrierGuidanceLightSprite = new Graphics({ label: "carrierGuidanceLightSprite" });
export let jetSprite: Sprite;
export let playerShadowSprite: Sprite;

/** Joins the tree, once, before any subsystem sets up layers of its own. */
export function setupLayers(): void {
  worldLayer.scale.y = VIEW_SQUASH;
  worldLayer.addChild(
    terrainTileLayer,
    peakLayer,
    compoundPadLayer,
    airportLayer,
    vesselWakeLayer,
    airportLightLayer,
    bridgeLayer,
    targetLayer,
    unitLightLayer,
    treeShadowLayer,
    treeLayer,
    structureLayer,
    canyonTrafficLayer,
    carrierWakeLayer,
    carrierLayer,
    shadowLayer,
    groundEffectsLayer,
  );
  blazeLayer.addChild(bombLayer, bombGraphics, bombSpriteLayer, additiveParticleLayer);

  airLayer.addChild(
    reticleLayer,
    particleLayer,
    airGlowLayer,
    projectileGraphics,
    missileSpriteLayer,
    jetLayer,
    tankerLayer,
    targetMarkLayer,
  );
  // The landing indicator is drawn solid and blurred, so that overlapping strokes do not add up.
  landingGlowLayer.filters = [new BlurFilter({ strength: 10, quality: 5 })];
  reticleLayer.addChild(landingGlowLayer, cannonAimGraphics);
  if (drawingQuality.smoothMarks) reticleLayer.filters = [new AlphaFilter({ alpha: 1, antialias: "on" })];

  groundLayer.addChild(backgroundLayer, worldLayer);
  sceneLayer.addChild(groundLayer, blazeLayer);
  cloudScene.addChild(cloudLayer);
  app.stage.addChild(sceneLayer, airLayer, overAirLayer, cloudScene, weatherLayer, uiLayer);
}

/** A sprite that turns about its centre, without a picture yet. */
function centredSprite(label: string): Sprite {
  return new Sprite({ texture: Texture.EMPTY, anchor: 0.5, label });
}

/** A black silhouette on the ground. */
function shadowSprite(label: string, alpha: number): Sprite {
  const sprite = centredSprite(label);
  sprite.tint = 0x000000;
  sprite.alpha = alpha;
  return sprite;
}

/** Makes and places the sprites that are there from the first frame; their pictures come with the asset load. */
export function initBaseSprites(): void {
  oceanSprite = new TilingSprite({
    texture: Texture.EMPTY,
    width: window.innerWidth,
    height: window.innerHeight,
    tileScale: { x: 1, y: VIEW_SQUASH },
    label: "oceanSprite",
  });
  backgroundLayer.addChild(oceanSprite);

  carrierShadowSprite = shadowSprite("carrierShadowSprite", 0.3);
  carrierBodySprite = centredSprite("carrierBodySprite");
  carrierLayer.addChild(carrierShadowSprite, carrierBodySprite, carrierGuidanceLightSprite);

  jetSprite = centredSprite("jetSprite");
  jetLayer.addChild(jetSprite);
  playerShadowSprite = shadowSprite("playerShadowSprite", 0.2);
  shadowLayer.addChild(playerShadowSprite);
}
