/**
 * Draws compounds: the pad on the ground and every part and fence on it, the nearer over the farther. What stands in
 * a city takes its place among the houses; every other compound stands above the trees.
 */

import { Container, Sprite } from "pixi.js";
import { UNSQUASH } from "../../core/constants.js";
import { inDegrees } from "../../core/geometry.js";
import { compoundSprites, type PartKind } from "../../core/pictures/compound-sprites.js";
import { type AtlasFrame, frameAfter, turnsTo } from "../../core/pictures/heading-atlas.js";
import { isNearView } from "../../core/screen/camera.js";
import { compoundPadLayer, structureLayer, treeLayer } from "../../core/screen/layers.js";
import { COMPOUND_KINDS } from "../../core/world/target-kinds.js";
import type { Compound, CompoundPart, CompoundPlace } from "../../core/world/world-target.js";
import { SEASON, WINTER } from "../../landscape/ground/climate.js";
import { onTerrain, padPicture } from "../../world/index.js";
import { looksWhole } from "../wrecks.js";
import { partBase, partPivot } from "./part-points.js";

/** What stands on a roof is drawn after everything on the ground. */
const ROOF_DEPTH = 100_000;

/** One drawn thing: a part, or a piece of scenery without one. */
interface Piece {
  place: CompoundPlace;
  part: CompoundPart | null;
  kind: PartKind;
  /** Its frames while it stands. */
  whole: readonly AtlasFrame[];
  hull: Sprite;
  turret: Sprite | null;
}
interface CompoundView {
  compound: Compound;
  box: Container;
  pad: Sprite | null;
  pieces: Piece[];
}

/** Made when a compound first comes into view. */
const views: CompoundView[] = [];

/** The containers of compounds among a town's houses, drawn in the trees' order of depth. */
export const cityBoxes: { box: Container; y: number }[] = [];

function depth({ y, z }: CompoundPlace): number {
  return z === 0 ? y : y + ROOF_DEPTH;
}

function addSprite(box: Container): Sprite {
  const sprite = new Sprite();
  const { partScale } = compoundSprites;
  sprite.scale.set(partScale, partScale * UNSQUASH);
  box.addChild(sprite);
  return sprite;
}

function addPiece(box: Container, place: CompoundPlace, key: string, part: CompoundPart | null): Piece[] {
  const kind = compoundSprites.parts[key];
  if (!kind || kind.hull.length === 0) return [];
  const hull = addSprite(box);
  const whole = SEASON === WINTER && kind.snowed.length > 0 ? kind.snowed : kind.hull;
  return [{ place, part, kind, whole, hull, turret: part && kind.turret.length > 0 ? addSprite(box) : null }];
}

/** Paints the ground that a compound stands on, so that it needn't be done when the jet first sees it. */
export function preparePad(compound: Compound): void {
  const frame = compoundSprites.pads[compound.type];
  if (frame) padPicture(frame.tex, compound);
}

function makePad(compound: Compound): Sprite | null {
  const { type, x, y, rot } = compound;
  const frame = compoundSprites.pads[type];
  if (!frame) return null;
  const pad = new Sprite({
    texture: padPicture(frame.tex, compound),
    anchor: frame.anchor,
    scale: compoundSprites.padScale,
    rotation: rot,
    position: { x, y },
  });
  compoundPadLayer.addChild(pad);
  return pad;
}

function makeView(compound: Compound): CompoundView {
  const box = new Container({ label: compound.type });
  if (COMPOUND_KINDS[compound.type].isInCity) {
    treeLayer.addChild(box);
    cityBoxes.push({ box, y: compound.y });
  } else structureLayer.addChild(box);
  const places: [CompoundPlace, string, CompoundPart | null][] = [
    ...compound.decor.map((decor): [CompoundPlace, string, null] => [decor, decor.key, null]),
    ...compound.parts.map((part): [CompoundPlace, string, CompoundPart] => [part, part.part, part]),
  ];
  const pieces = places
    .sort(([a], [b]) => depth(a) - depth(b))
    .flatMap(([place, key, part]) => addPiece(box, place, key, part));
  const view = { compound, box, pad: makePad(compound), pieces };
  views.push(view);
  return view;
}

function viewOf(compound: Compound): CompoundView {
  for (const view of views) if (view.compound === compound) return view;
  return makeView(compound);
}

function setFrame(sprite: Sprite, { tex, anchor }: AtlasFrame): void {
  if (sprite.texture === tex) return;
  sprite.texture = tex;
  sprite.anchor.copyFrom(anchor);
}

function drawPiece({ place, part, kind, whole, hull, turret }: Piece): void {
  const isRuin = part !== null && !looksWhole(part);
  setFrame(hull, (isRuin && kind.ruin[place.j]) || whole[place.j]);
  hull.position.copyFrom(partBase(place));
  if (!turret || !part) return;
  turret.visible = !isRuin;
  if (part.alive) turn(turret, part, kind);
}

function turn(turret: Sprite, part: CompoundPart, kind: PartKind): void {
  const aim = inDegrees((part.turretRotation ?? 0) - Math.PI / 2);
  setFrame(turret, kind.turret[frameAfter(turnsTo(aim), kind.turret.length)]);
  turret.position.copyFrom(partPivot(part, kind));
}

function setVisible({ box, pad }: CompoundView, isVisible: boolean): void {
  box.visible = isVisible;
  if (pad) pad.visible = isVisible;
}

/** Draws a compound in view. */
export function drawCompound(compound: Compound): void {
  if (compound.unplaced) return;
  const view = viewOf(compound);
  setVisible(view, true);
  const { pad, pieces } = view;
  pad?.position.copyFrom(onTerrain(compound));
  for (const piece of pieces) drawPiece(piece);
}

/** Once per frame: compounds farther than `margin` outside the view keep their sprites, hidden. */
export function hideFarCompounds(margin: number): void {
  for (const view of views) if (!isNearView(view.compound, margin)) setVisible(view, false);
}

/** The flown world is set up anew: every compound is drawn afresh when it next comes into view. */
export function clearCompoundViews(): void {
  for (const { box, pad } of views) {
    box.destroy({ children: true });
    pad?.destroy();
  }
  views.length = 0;
  cityBoxes.length = 0;
}
