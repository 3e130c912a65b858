/**
 * Draws a pixel with each program that is first needed in flight. Graphics drivers compile a program for its first use:
 * the first trees below the jet, the first blast and the landing mark each held a frame up.
 */

import { Container, Graphics, GraphicsContext, RenderTexture, Sprite, Texture } from "pixi.js";
import { palmSprites } from "../core/pictures/palm-sprites.js";
import { landingGlowLayer } from "../core/screen/layers.js";
import { app } from "../core/screen/renderer.js";
import { addEffectSamples } from "../effects/index.js";
import { QuadMesh } from "./trees/quad-mesh.js";
import { newQuadList } from "./trees/tree-quads.js";

function addTree(layer: Container): void {
  const trees = new QuadMesh("sample", layer, palmSprites.tree, 1);
  trees.begin();
  trees.add(newQuadList(1), 0, { x: 0, y: 0 });
  trees.end(0, 0);
}

/** Large line drawings, such as the bridges over the canyon, have a program of their own. */
function addDrawing(layer: Container): void {
  const context = new GraphicsContext();
  context.batchMode = "no-batch";
  layer.addChild(new Graphics(context.rect(0, 0, 1, 1).fill(0xffffff)));
}

/** Once, when the pictures have come. */
export function warmUpFlight(): void {
  const samples = new Container();
  addEffectSamples(samples);
  if (palmSprites.tree.length > 0) addTree(samples);
  addDrawing(samples);
  const glow = samples.addChild(new Sprite(Texture.WHITE));
  glow.filters = [...landingGlowLayer.filters];
  const target = RenderTexture.create({ width: 1, height: 1 });
  app.renderer.render({ container: samples, target });
  samples.destroy({ children: true });
  target.destroy(true);
}
