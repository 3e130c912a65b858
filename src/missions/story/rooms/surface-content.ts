/** What each kind of surface in a room shows of the theatre: a briefing slide, a laptop's page, a print on the wall. */

import { gameState } from "../../../core/campaign/game-state.js";
import { isSecured } from "../../../core/campaign/mission.js";
import { newCanvas } from "../../../core/screen/new-canvas.js";
import { SeededRandom } from "../../../core/seeded-random.js";
import type { Island } from "../../../core/world/island.js";
import { shownName } from "../../../core/world/shown-name.js";
import { islandRemaining, printNames, theaterManager } from "../../../theatre/index.js";

type Surface = CanvasRenderingContext2D;

/** Every surface is laid out this wide, and then scaled to its place in the picture. */
const WIDTH = 1280;
/** Side of the map that the screens of a room share, and of the one that is printed. */
const MAP_PX = 720;
/** It is read from across the room: lines, symbols and type are larger than on the laptop. */
const MAP_LOOK = { noSelect: true, iconK: 2, lineK: 2 };
const FONT = '"DejaVu Sans", Arial, sans-serif';
const WHITE = "#e6ebf0";

export function newSurface(width: number, height: number): Surface {
  return newCanvas(width, height, { willReadFrequently: true });
}

export function theatreMap(unnamed = false): HTMLCanvasElement {
  const ctx = newSurface(MAP_PX, MAP_PX);
  theaterManager.drawMap(ctx, MAP_PX, MAP_PX, { ...MAP_LOOK, unnamed });
  return ctx.canvas;
}

function write(ctx: Surface, text: string, x: number, y: number, font: string, colour: string): void {
  ctx.font = `${font} ${FONT}`;
  ctx.fillStyle = colour;
  ctx.fillText(text, x, y);
}

function fillRect(ctx: Surface, colour: string, x: number, y: number, w: number, h: number): void {
  ctx.fillStyle = colour;
  ctx.fillRect(x, y, w, h);
}

function theatreName(): string {
  return theaterManager.theaterName.toUpperCase();
}

function sectorStatus(island: Island): [word: string, colour: string] {
  if (isSecured(island.name)) return ["SECURED", "#ffd66b"];
  return islandRemaining(island).length > 0 ? ["HOSTILE", "#ff5a4a"] : ["CLEARED", "#5fe07a"];
}

/** The sectors one below the other, from `top` on, each with its state at the line's right end. */
function listSectors(ctx: Surface, top: number, right: number, bottom: number): void {
  const { islands } = theaterManager;
  const row = Math.min(44, (bottom - top) / Math.max(1, islands.length));
  const font = `${Math.round(0.52 * row)}px`;
  islands.forEach((island, i) => {
    const y = top + (i + 0.6) * row;
    const [word, colour] = sectorStatus(island);
    fillRect(ctx, colour, 40, y - 0.36 * row, 0.36 * row, 0.36 * row);
    write(ctx, shownName(island.name).toUpperCase(), 40 + 0.6 * row, y, font, WHITE);
    ctx.textAlign = "right";
    write(ctx, word, right, y, font, colour);
    ctx.textAlign = "left";
  });
}

function drawSlide(ctx: Surface, map: HTMLCanvasElement): void {
  const { width, height } = ctx.canvas;
  const band = Math.round(0.05 * height);
  fillRect(ctx, "#0e1c30", 0, 0, width, height);
  for (const y of [0, height - band]) {
    fillRect(ctx, "#be1e1e", 0, y, width, band);
    ctx.textAlign = "center";
    ctx.textBaseline = "middle";
    const font = `bold ${Math.round(0.55 * band)}px`;
    write(ctx, "SECRET // REL COALITION", width / 2, y + band / 2 + 1, font, "#fff");
  }
  ctx.textAlign = "left";
  ctx.textBaseline = "alphabetic";
  const side = height - 2 * band - 40;
  const left = width - side - 28;
  ctx.drawImage(map, left, band + 20, side, side);
  ctx.strokeStyle = "rgba(255, 255, 255, 0.35)";
  ctx.lineWidth = 2;
  ctx.strokeRect(left, band + 20, side, side);
  write(ctx, "THEATER OVERVIEW", 40, band + 62, "bold 40px", WHITE);
  const secured = `${gameState.sectorsSecured.length} / ${theaterManager.islands.length} SECURED`;
  write(ctx, `${theatreName()} · ${secured}`, 40, band + 100, "24px", "#96aabe");
  listSectors(ctx, band + 140, left - 30, height - band - 30);
}

function drawPage(ctx: Surface, map: HTMLCanvasElement): void {
  const { width, height } = ctx.canvas;
  const bar = Math.round(0.045 * height);
  fillRect(ctx, "#0a121a", 0, 0, width, height);
  fillRect(ctx, "#1b2530", 0, 0, width, bar);
  ctx.textBaseline = "middle";
  const words = ["C2 MAP", "LAYERS", "TRACKS", theatreName()].join("  |  ");
  write(ctx, words, 16, bar / 2, `${Math.round(0.55 * bar)}px`, "#9fb0c0");
  const side = height - bar - 24;
  ctx.drawImage(map, (width - side) / 2, bar + 12, side, side);
}

/** The map as a cheap printer prints it: faded towards white, so that a dark sea doesn't come out black. */
function fadedPrint(map: HTMLCanvasElement): HTMLCanvasElement {
  const faded = newSurface(map.width, map.height);
  faded.drawImage(map, 0, 0);
  faded.fillStyle = "rgba(255, 255, 255, 0.55)";
  faded.fillRect(0, 0, map.width, map.height);
  return faded.canvas;
}

function speckle(ctx: Surface): void {
  const random = new SeededRandom("paper");
  const { width, height } = ctx.canvas;
  for (let i = 0; i < 2500; i++) {
    const shade = Math.round(random.next() * 22) - 14;
    const colour = `rgb(${226 + shade} ${214 + shade} ${184 + shade})`;
    fillRect(ctx, colour, random.next() * width, random.next() * height, 2, 2);
  }
}

/** The stamp in a print's corner: its letters' height, and its distance from the map's right and lower edge. */
const STAMP = { text: "CORRAK AO", px: 56, right: 20, below: 28 };
/** The print hangs on the far wall, where a small window leaves it little room. */
const PRINTED_NAMES = 3.4;

/** A print's names are inked on it: faded like the map below them they could not be read across the room. */
function drawPrint(ctx: Surface): void {
  const { width, height } = ctx.canvas;
  fillRect(ctx, "#e2d6b8", 0, 0, width, height);
  speckle(ctx);
  const side = height - 70;
  const left = (width - side) / 2;
  ctx.globalCompositeOperation = "multiply";
  ctx.filter = "saturate(0.7)";
  ctx.drawImage(fadedPrint(theatreMap(true)), left, 35, side, side);
  ctx.globalCompositeOperation = "source-over";
  ctx.filter = "none";
  ctx.strokeStyle = "rgba(60, 60, 80, 0.6)";
  ctx.lineWidth = 3;
  ctx.strokeRect(left, 35, side, side);
  ctx.translate(left, 35);
  ctx.textAlign = "right";
  const [right, base] = [side - STAMP.right, side - STAMP.below];
  write(ctx, STAMP.text, right, base, `italic bold ${STAMP.px}px`, "#b41414");
  const { width: w } = ctx.measureText(STAMP.text);
  printNames(theaterManager, ctx, side, PRINTED_NAMES, { x: right - w, y: base - STAMP.px, w, h: STAMP.px });
}

interface SurfaceKind {
  draw(ctx: Surface, map: HTMLCanvasElement): void;
  /** How much brighter the room's render shows this kind than the light pass tells. */
  gain: number;
}

const KINDS: Readonly<Record<string, SurfaceKind>> = {
  slide: { draw: drawSlide, gain: 0.9 },
  tv: { draw: drawSlide, gain: 1 },
  laptop: { draw: drawPage, gain: 1 },
  paper: { draw: drawPrint, gain: 1.12 },
};
const OTHER: SurfaceKind = { draw: drawPrint, gain: 1 };

export function surfaceGain(kind: string): number {
  return (KINDS[kind] ?? OTHER).gain;
}

/** Draws what a surface of that kind and shape (width / height) shows. */
export function surfaceContent(kind: string, aspect: number, map: HTMLCanvasElement): HTMLCanvasElement {
  const ctx = newSurface(WIDTH, Math.round(WIDTH / aspect));
  (KINDS[kind] ?? OTHER).draw(ctx, map);
  return ctx.canvas;
}
