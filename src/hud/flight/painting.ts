/**
 * Pictures that the HUD paints itself, at their size on the screen: their lines are smooth also where the renderer
 * draws hard edges. They are painted again when the screen's size changes.
 */

import { CanvasSource, type Container, Sprite, Texture } from "pixi.js";
import { uiScale } from "../../core/screen/renderer.js";

/** Draws in the HUD's px round the picture's middle. */
export type Paint = (context: CanvasRenderingContext2D) => void;

/** A soft dark rim round every line: over a town or surf the panels' shade alone is too thin. */
const RIM = { colour: "black", blur: 3 } as const;

/** What turns or slides is painted this much finer than the screen, so that its lines stay even on the way. */
const FINER = 2;

/** Dots of a canvas to a px of the HUD. */
export function paintDensity(isMoving: boolean): number {
  return isMoving ? FINER * uiScale() : uiScale();
}

/** A side of a picture in dots: an even number, so that its middle lies between two. */
export function evenDots(px: number, density: number): number {
  return 2 * Math.ceil((px * density) / 2);
}

/** A canvas that the processor draws on: a graphics card may leave out what makes its lines smooth. */
export function newCanvasSource(): CanvasSource {
  const canvas = document.createElement("canvas");
  canvas.getContext("2d", { willReadFrequently: true });
  return new CanvasSource({ resource: canvas, resolution: 1 });
}

/** The canvas first: a source that changes its size hands its canvas to the graphics card at once. */
export function resizeSource(source: CanvasSource, width: number, height: number, density: number): void {
  const canvas = source.resource;
  const across = Math.round(width * density);
  const down = Math.round(height * density);
  if (canvas.width === across && canvas.height === down && source.resolution === density) return;
  if (canvas.width !== across) canvas.width = across;
  if (canvas.height !== down) canvas.height = down;
  source.resize(width, height, density);
}

/** Lays the rim under everything on a canvas: the shadow that a copy beside it throws, twice for thin lines' sake. */
export function paintRims({ context2D: context }: CanvasSource, density: number): void {
  context.save();
  context.resetTransform();
  context.globalCompositeOperation = "destination-over";
  context.shadowColor = RIM.colour;
  context.shadowBlur = RIM.blur * density;
  context.shadowOffsetX = context.canvas.width;
  for (let i = 0; i < 2; i++) context.drawImage(context.canvas, -context.canvas.width, 0);
  context.restore();
}

export interface PaintingOptions {
  /** It turns or slides. */
  isMoving?: boolean;
  /** Costs too much for what is painted again in flight. */
  hasRim?: boolean;
}

export interface Painting {
  sprite: Sprite;
  /** After a change of what it shows. */
  repaint(): void;
}

const paintings: Painting[] = [];

/** A picture `width` × `height` px with its middle on its place; it is first painted with all others. */
export function addPainting(
  layer: Container,
  width: number,
  height: number,
  paint: Paint,
  { isMoving = false, hasRim = true }: PaintingOptions = {},
): Painting {
  const source = newCanvasSource();
  // Dynamic: the sprite follows its texture's size.
  const texture = new Texture({ source, dynamic: true });
  const sprite = layer.addChild(new Sprite({ texture, anchor: 0.5, roundPixels: !isMoving }));
  const repaint = (): void => {
    const density = paintDensity(isMoving);
    const [across, down] = [evenDots(width, density), evenDots(height, density)];
    resizeSource(source, across / density, down / density, density);
    const context = source.context2D;
    context.resetTransform();
    context.clearRect(0, 0, across, down);
    context.setTransform(density, 0, 0, density, across / 2, down / 2);
    paint(context);
    if (hasRim) paintRims(source, density);
    source.update();
  };
  const painting = { sprite, repaint };
  paintings.push(painting);
  return painting;
}

/** Paints everything for the screen's size. */
export function fitPaintings(): void {
  for (const { repaint } of paintings) repaint();
}

export function cssColour(colour: number, alpha = 1): string {
  return `rgba(${colour >> 16}, ${(colour >> 8) & 0xff}, ${colour & 0xff}, ${alpha})`;
}
