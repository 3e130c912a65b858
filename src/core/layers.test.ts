import assert from "node:assert/strict";
import { test } from "node:test";
import { Texture } from "pixi.js";
import * as layers from "./layers.js";
import { app, uiScale } from "./renderer.js";

test("the stage has its six layers in order, and later parts find their neighbours", () => {
  layers.setupLayers();
  layers.initBaseSprites();
  assert.deepEqual(
    app.stage.children.map((layer) => layer.label),
    ["sceneLayer", "airLayer", "overAirLayer", "cloudScene", "weatherLayer", "uiLayer"],
  );
  // A 3D carrier goes between these two, so the guidance light stays on top.
  assert.deepEqual(layers.carrierLayer.children, [
    layers.carrierBodySprite,
    layers.carrierGuidanceLightSprite,
  ]);
  assert.deepEqual(layers.shadowLayer.children, [layers.carrierShadowSprite, layers.playerShadowSprite]);
  assert.equal(layers.airLayer.children[0], layers.reticleLayer);
  assert.equal(layers.airLayer.children.at(-1), layers.targetBoxGraphics);

  const ocean = new Texture();
  layers.setBackgroundImage(ocean);
  assert.equal(layers.oceanSprite.texture, ocean);
});

test("the HUD's scale follows the screen's height and is 1 without a screen", () => {
  assert.equal(uiScale(), 1);
  app.screen.height = 2160;
  assert.equal(uiScale(), 2);
  app.screen.height = 0;
});
