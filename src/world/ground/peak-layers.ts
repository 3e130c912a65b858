/**
 * The mountain wall's peaks, drawn live. They rise above the aircraft: the ground over a threshold is left out of the
 * cached tiles and drawn every frame, leaning out from the view's middle like a nearer thing; and what of it stands
 * south of the jet is drawn once more over the aircraft, since the camera looks north and such a peak hides them.
 * Both run the ground's dear program, so at half resolution and the second only in a box round the aircraft.
 */

import { type Bounds, Container, defaultFilterVert, Filter, Rectangle, Sprite, Texture } from "pixi.js";
import { SHADOW_OFFSET, VIEW_SQUASH } from "../../core/constants.js";
import { player } from "../../core/jet/player.js";
import { camera, view } from "../../core/screen/camera.js";
import { airLayer, jetLayer, overAirLayer, peakLayer } from "../../core/screen/layers.js";
import { app } from "../../core/screen/renderer.js";
import type { TerrainPiece } from "../../terrain/terrain-piece.js";
import type { GroundCopy, GroundPatch } from "./drawn-ground.js";
import { destroyCopy, hidePatches, newCopy, showPatch } from "./ground-mesh.js";
import type { PartDrawn } from "./ground-programs.js";

/** The weather's haze over the ground, for a second frame that covers only a part of the screen. */
export interface GroundGrade {
  overlayGrade(): Filter | null;
  setOverlayGradeBox(x: number, y: number, width: number, height: number): void;
}

/** Height from which the wall's core is drawn live; its flanks stay below. */
const PEAKS_FROM = 380;
/** Just above the aircraft: what is higher can hide them. */
const HIDES_FROM = 430;
/** Share of the screen's resolution. */
const RESOLUTION = 0.5;
/** How much lower than the height asked for a patch's texels may be and still have ridges above it. */
const RIDGE_SLACK = 60;

/** Sorts rows of patches before the patches of one row: wider than a view and its margins, world units. */
const ROW_ORDER = 1e4;

/** `from` 0: no peaks in this theatre. `parallax`: how far a height unit above it leans out. */
const peaks = { from: 0, parallax: 2e-4 };

interface LiveCopy extends GroundCopy {
  piece: TerrainPiece;
  /** Those with ground high enough. */
  patches: readonly GroundPatch[];
}
const peakCopies: LiveCopy[] = [];
const hidingCopies: LiveCopy[] = [];

/** The theatre has a mountain wall, or none. Set before any terrain is built. */
export function setPeakLayer(isWall: boolean): void {
  peaks.from = isWall ? PEAKS_FROM : 0;
  Object.assign(globalThis, { peakParallax });
  // The first peak to come near would else hold up its frame.
  if (isWall && app.renderer) prepareLayers();
}

/** The height above which the cached ground draws nothing; 0 without peaks. */
export function peaksStartAt(): number {
  return peaks.from;
}

/** A hook on the global object, for tuning how far the peaks lean while the game runs. */
function peakParallax(parallax: number): void {
  peaks.parallax = parallax;
  for (const { part } of [...peakCopies, ...hidingCopies])
    (part.uniforms.uPeak as Float32Array)[2] = parallax;
}

const copyFragment = /* glsl */ `#version 300 es
precision highp float;
in vec2 vTextureCoord;
out vec4 finalColor;
uniform sampler2D uTexture;
void main() { finalColor = texture(uTexture, vTextureCoord); }`;

/** Draws its layer unchanged at half resolution. */
function halfResolution(): Filter {
  return Filter.from({
    gl: { vertex: defaultFilterVert, fragment: copyFragment, name: "half-resolution" },
    resolution: RESOLUTION,
  });
}

/** The patches of a piece with ground above a height; null when there are none. */
function liveCopy(piece: TerrainPiece, height: number, occlusion: PartDrawn["occlusion"]): LiveCopy | null {
  const ground = piece.groundMesh!;
  const patches = ground.patches.filter(({ highest }) => highest > height - RIDGE_SLACK);
  if (patches.length === 0) return null;
  const copy = newCopy(ground, { occlusion, peaks: [2, peaks.from, peaks.parallax] });
  copy.container.position.set(piece.x, piece.y);
  return { ...copy, piece, patches };
}

/** Holds what is drawn over the aircraft, with the weather's grade so that it stands in the same haze. */
let overBox: Container | null = null;
let boxHalf: Filter | null = null;
let boxGrade: Filter | null = null;

function prepareLayers(): void {
  if (overBox) return;
  peakLayer.filters = [halfResolution()];
  peakLayer.sortableChildren = true;
  boxHalf = halfResolution();
  overBox = new Container({
    filters: [boxHalf],
    eventMode: "none",
    interactiveChildren: false,
    visible: false,
  });
  overAirLayer.addChild(overBox);
}

/** A finished piece's high ground joins the live layers. */
export function addPeakOverlay(piece: TerrainPiece): void {
  if (peaks.from === 0 || !piece.groundMesh) return;
  prepareLayers();
  const highest = piece.groundMesh.data.hHi ?? 0;
  const peak = highest > peaks.from ? liveCopy(piece, peaks.from, [0, 0, 0]) : null;
  if (peak) {
    peak.container.zIndex = piece.y;
    peakLayer.addChild(peak.container);
    peakCopies.push(peak);
  }
  const hiding = highest > HIDES_FROM ? liveCopy(piece, HIDES_FROM, [1, -1e9, HIDES_FROM]) : null;
  if (!hiding) return;
  overBox!.addChild(hiding.container);
  hidingCopies.push(hiding);
}

/** Takes a piece's copies away. Their textures go with the piece's own mesh. */
export function dropPeakOverlay(piece: TerrainPiece): void {
  for (const copies of [peakCopies, hidingCopies])
    for (let i = copies.length - 1; i >= 0; i--) {
      if (copies[i].piece !== piece) continue;
      destroyCopy(copies[i]);
      copies.splice(i, 1);
    }
}

/**
 * Shows the patches near the view, leaning away from its middle. `margin` and `south` give that room, world units. They
 * stand row by row from the north, in each row from the outside: a peak leans outwards over the next patch, and what lies
 * behind it there must not be drawn over it.
 */
function showNear(copy: LiveCopy, margin: number, south: number, southOf = -Infinity): void {
  const { piece, part, patches } = copy;
  const x0 = camera.x - margin - piece.x;
  const y0 = Math.max(camera.y - margin, southOf) - piece.y;
  const x1 = camera.x + view.w + margin - piece.x;
  const y1 = camera.y + view.h / VIEW_SQUASH + south - piece.y;
  const middle = part.uniforms.uView as Float32Array;
  middle[0] = camera.x + view.w / 2 - piece.x;
  middle[1] = camera.y + view.h / VIEW_SQUASH / 2 - piece.y;
  hidePatches(copy);
  for (const patch of patches) {
    const { rect } = patch;
    if (rect.x0 >= x1 || rect.x1 <= x0 || rect.y0 >= y1 || rect.y1 <= y0) continue;
    const away = Math.abs(patch.x + patch.side / 2 - middle[0]);
    showPatch(copy, patch, patch.place[1] * ROW_ORDER - away);
  }
}

function isDrawn(child: Container): boolean {
  if (!(child instanceof Sprite) || !child.visible || child.alpha <= 0) return false;
  return Boolean(child.texture) && child.texture !== Texture.EMPTY;
}

function isOnScreen({ minX, minY, maxX, maxY }: Bounds): boolean {
  return maxX >= 0 && maxY >= 0 && minX <= app.screen.width && minY <= app.screen.height;
}

/** Room round the aircraft, screen px. */
const BOX_PAD = 40;

/** The box round every aircraft on the screen, px; null when there is none. */
function boxAircraft(): Rectangle | null {
  const aircraft = [...airLayer.children, ...(jetLayer.visible ? jetLayer.children : [])];
  const bounds = aircraft
    .filter(isDrawn)
    .map((child) => child.getBounds())
    .filter(isOnScreen);
  if (bounds.length === 0) return null;
  const x = Math.max(0, Math.min(...bounds.map(({ minX }) => minX)) - BOX_PAD);
  const y = Math.max(0, Math.min(...bounds.map(({ minY }) => minY)) - BOX_PAD);
  const right = Math.min(app.screen.width, Math.max(...bounds.map(({ maxX }) => maxX)) + BOX_PAD);
  const bottom = Math.min(app.screen.height, Math.max(...bounds.map(({ maxY }) => maxY)) + BOX_PAD);
  return new Rectangle(x, y, right - x, bottom - y);
}

/** Draws the over box only within the aircraft's box, in the same haze as the ground. */
function limitOverBox(over: Container, box: Rectangle, weather: GroundGrade): void {
  const grade = weather.overlayGrade();
  if (grade !== boxGrade) {
    boxGrade = grade;
    over.filters = grade ? [grade, boxHalf!] : [boxHalf!];
  }
  weather.setOverlayGradeBox(box.x, box.y, box.width, box.height);
  const corner = over.toLocal(box);
  const opposite = over.toLocal({ x: box.right, y: box.bottom });
  over.filterArea = new Rectangle(corner.x, corner.y, opposite.x - corner.x, opposite.y - corner.y);
}

/** Each drawn frame, once the camera has its place. */
export function updatePeakOverlays(weather: GroundGrade): void {
  if (peakCopies.length > 0) {
    for (const copy of peakCopies) showNear(copy, 1000, 3000);
    // In the layer's own units; without it the renderer would measure every peak.
    peakLayer.filterArea = new Rectangle(camera.x, camera.y, view.w, view.h / VIEW_SQUASH);
  }
  if (!overBox || hidingCopies.length === 0) return;
  const box = boxAircraft();
  overBox.visible = box !== null;
  if (!box) return;
  limitOverBox(overBox, box, weather);
  const jetGround = player.y + (player.height * player.visualScale) / 2 + SHADOW_OFFSET.y;
  for (const copy of hidingCopies) {
    (copy.part.uniforms.uOccl as Float32Array)[1] = jetGround - copy.piece.y;
    showNear(copy, 500, 2500, jetGround);
  }
}
