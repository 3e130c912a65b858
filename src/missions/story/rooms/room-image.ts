/** A scene's room with the campaign's map, as it stands today, on its screens, its boards and its walls. */

import type { Corner, Quad } from "../../../hud/index.js";
import { theaterManager } from "../../../theatre/index.js";
import { laySurface } from "./lit-surface.js";
import { newSurface, surfaceContent, surfaceGain, theatreMap } from "./surface-content.js";

const FOLDER = "images/rooms/";
/** A surface's texture is so much finer than its place in the picture. */
const FINER = 1.5;
const LEAST_PX = 8;

interface RoomSurface {
  /** Its corners as shares of the picture's size. */
  quad: Quad;
  kind: string;
  /** Width / height. */
  aspect: number;
  /** From the camera. */
  dist: number;
}

/** A room's surface file; the passes are pictures beside it. */
interface RoomFile {
  surfaces?: RoomSurface[];
  light?: string;
  black?: string;
  /** The grey of the light pass's surfaces. */
  grey?: number;
}

async function loadPicture(name: string): Promise<CanvasRenderingContext2D> {
  const picture = new Image();
  picture.src = FOLDER + name;
  await picture.decode();
  const ctx = newSurface(picture.naturalWidth, picture.naturalHeight);
  ctx.drawImage(picture, 0, 0);
  return ctx;
}

/** Scales a surface's content to its place. It is halved step by step: one large reduction would skip pixels. */
function scaled(source: HTMLCanvasElement, width: number, height: number): ImageData {
  let from = source;
  while (from.width / 2 >= width && from.height / 2 >= height) {
    const half = newSurface(Math.round(from.width / 2), Math.round(from.height / 2));
    half.drawImage(from, 0, 0, half.canvas.width, half.canvas.height);
    from = half.canvas;
  }
  const ctx = newSurface(width, height);
  ctx.imageSmoothingQuality = "high";
  ctx.drawImage(from, 0, 0, width, height);
  return ctx.getImageData(0, 0, width, height);
}

function edge([ax, ay]: Corner, [bx, by]: Corner): number {
  return Math.hypot(bx - ax, by - ay);
}

/** A texture's side for the longer of the two edges that it spans. */
function textureSide(one: number, other: number): number {
  return Math.max(LEAST_PX, Math.ceil(FINER * Math.max(one, other)));
}

/** Lays the map on one surface of the room, in the light of the two passes. */
function showMap(
  { quad, kind, aspect }: RoomSurface,
  map: HTMLCanvasElement,
  [picture, light, black]: CanvasRenderingContext2D[],
  grey: number,
): void {
  const { width, height } = picture.canvas;
  const corners = quad.map(([x, y]): Corner => [x * width, y * height]);
  const [xs, ys] = [corners.map(([x]) => x), corners.map(([, y]) => y)];
  const [left, top] = [Math.max(0, Math.floor(Math.min(...xs))), Math.max(0, Math.floor(Math.min(...ys)))];
  const right = Math.min(width, Math.ceil(Math.max(...xs)) + 1);
  const bottom = Math.min(height, Math.ceil(Math.max(...ys)) + 1);
  if (right <= left || bottom <= top) return;
  const [topLeft, topRight, bottomRight, bottomLeft] = corners;
  const texture = scaled(
    surfaceContent(kind, aspect, map),
    textureSide(edge(topLeft, topRight), edge(bottomLeft, bottomRight)),
    textureSide(edge(topLeft, bottomLeft), edge(topRight, bottomRight)),
  );
  const stretch = (ctx: CanvasRenderingContext2D): ImageData =>
    ctx.getImageData(left, top, right - left, bottom - top);
  const changed = stretch(picture);
  const place = corners.map(([x, y]): Corner => [x - left, y - top]) as unknown as Quad;
  laySurface(changed, stretch(light), stretch(black), texture, place, surfaceGain(kind) / grey / 255);
  picture.putImageData(changed, left, top);
}

/** Draws the map on every surface that the room's file names; a room without one stays as it is. */
async function showMaps(room: string, picture: CanvasRenderingContext2D): Promise<void> {
  const answer = await fetch(`${FOLDER}${room}.json`);
  if (!answer.ok) return;
  const { surfaces = [], light, black, grey = 0.5 } = (await answer.json()) as RoomFile;
  if (surfaces.length === 0 || !light || !black) return;
  const passes = await Promise.all([light, black].map(loadPicture));
  const map = theatreMap();
  // The nearest last: it covers those behind it.
  for (const surface of surfaces.toSorted((a, b) => b.dist - a.dist))
    showMap(surface, map, [picture, ...passes], grey);
}

/** A room's picture; without its surfaces or a theatre it is the plain one, and null when there is none at all. */
export async function roomImage(room: string): Promise<HTMLCanvasElement | null> {
  const picture = await loadPicture(`${room}.jpg`).catch(() => null);
  if (!picture || theaterManager.islands.length === 0) return picture?.canvas ?? null;
  try {
    await showMaps(room, picture);
  } catch (error) {
    console.warn("room map", room, error);
  }
  return picture.canvas;
}
