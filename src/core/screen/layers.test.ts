import assert from "node:assert/strict";
import { test } from "node:test";
import type { Container } from "pixi.js";
import * as layers from "./layers.js";
import { app, uiScale } from "./renderer.js";

const names = (layer: Container): string[] => layer.children.map(({ label }) => label);

test("the stage has its six layers in order, and later parts find their neighbours", () => {
  layers.setupLayers();
  layers.initBaseSprites();
  assert.deepEqual(names(app.stage), [
    "sceneLayer",
    "airLayer",
    "overAirLayer",
    "cloudScene",
    "weatherLayer",
    "uiLayer",
  ]);
  // Weather greys the ground, and fire lies above that.
  assert.deepEqual(names(layers.sceneLayer), ["groundLayer", "blazeLayer"]);
  // A 3D carrier goes between these two, so the guidance light stays on top.
  assert.deepEqual(names(layers.carrierLayer).slice(-2), ["carrierBodySprite", "carrierGuidanceLightSprite"]);
  assert.equal(names(layers.airLayer)[0], "reticleLayer");
  assert.equal(names(layers.airLayer).at(-1), "targetMarkLayer");
});

test("the HUD's scale follows the screen's height and is 1 without a screen", () => {
  assert.equal(uiScale(), 1);
  app.screen.height = 2160;
  assert.equal(uiScale(), 2);
  app.screen.height = 0;
});
