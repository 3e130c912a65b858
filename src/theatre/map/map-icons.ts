/** The theatre map's symbols. The key shows the same ones. */

import { newCanvas } from "../../core/screen/new-canvas.js";

export type MapIcon =
  | "airfield"
  | "carrier"
  | "compound"
  | "city_hq"
  | "jet"
  | "sabre"
  | "sabre_down"
  | "jolly"
  | "tanker"
  | "route";

const MAP_RED = "#ff3030";
const MAP_DEAD = "rgba(150, 150, 150, 0.8)";
export const FRIENDLY = "#00ffcc";
export const WINGMAN_DOWN = "#ff9a3c";
export const JOLLY = "#7dff7a";
export const TANKER = "#4af";
export const ROUTE = "rgba(255, 60, 60, 0.9)";
const OUTLINE = "rgba(0, 0, 0, 0.75)";

function polygon(ctx: CanvasRenderingContext2D, points: readonly (readonly [number, number])[]): void {
  ctx.beginPath();
  for (const [x, y] of points) ctx.lineTo(x, y);
  ctx.closePath();
}

function disc(ctx: CanvasRenderingContext2D, radius: number): void {
  ctx.beginPath();
  ctx.arc(0, 0, radius, 0, Math.PI * 2);
}

const HULL = [
  [0, -7],
  [2.5, -3],
  [2.5, 6],
  [-2.5, 6],
  [-2.5, -3],
] as const;
const ARROW = [
  [0, -6],
  [4, 4],
  [-4, 4],
] as const;
const STAR = Array.from({ length: 10 }, (_, i) => {
  const angle = (i * Math.PI) / 5;
  const radius = i % 2 === 0 ? 5.5 : 2.4;
  return [Math.sin(angle) * radius, -Math.cos(angle) * radius] as const;
});

/** Filled symbols: their shape and their colour while they live. */
const SHAPES: Partial<Record<MapIcon, { colour: string; trace(ctx: CanvasRenderingContext2D): void }>> = {
  airfield: { colour: "#fff", trace: (ctx) => disc(ctx, 3.5) },
  carrier: { colour: "#fff", trace: (ctx) => polygon(ctx, HULL) },
  compound: {
    colour: MAP_RED,
    trace: (ctx) =>
      polygon(ctx, [
        [-3.5, -3.5],
        [3.5, -3.5],
        [3.5, 3.5],
        [-3.5, 3.5],
      ]),
  },
  city_hq: { colour: MAP_RED, trace: (ctx) => polygon(ctx, STAR) },
  jet: { colour: FRIENDLY, trace: (ctx) => disc(ctx, 4) },
  sabre: { colour: FRIENDLY, trace: (ctx) => polygon(ctx, ARROW) },
  sabre_down: { colour: WINGMAN_DOWN, trace: (ctx) => disc(ctx, 4) },
};

/** Symbols made of lines. */
function drawLines(ctx: CanvasRenderingContext2D, icon: MapIcon): void {
  ctx.lineWidth = 1.5;
  if (icon === "route") {
    ctx.lineWidth = 2.5;
    ctx.strokeStyle = ROUTE;
    ctx.setLineDash([5, 3]);
    ctx.beginPath();
    ctx.moveTo(-7, 0);
    ctx.lineTo(7, 0);
  } else {
    ctx.strokeStyle = icon === "jolly" ? JOLLY : TANKER;
    disc(ctx, 4.5);
    if (icon === "jolly") {
      ctx.moveTo(-2.5, 0);
      ctx.lineTo(2.5, 0);
      ctx.moveTo(0, -2.5);
      ctx.lineTo(0, 2.5);
    }
  }
  ctx.stroke();
}

export interface IconLook {
  /** Grey and crossed out when false. */
  live?: boolean;
  /** Clockwise from north, degrees. */
  heading?: number;
  scale?: number;
}

export function mapIcon(
  ctx: CanvasRenderingContext2D,
  icon: MapIcon,
  x: number,
  y: number,
  { live = true, heading = 0, scale = 1 }: IconLook = {},
): void {
  ctx.save();
  ctx.translate(x, y);
  ctx.scale(scale, scale);
  if (heading) ctx.rotate((heading * Math.PI) / 180);
  const shape = SHAPES[icon];
  if (!shape) drawLines(ctx, icon);
  else {
    shape.trace(ctx);
    ctx.fillStyle = live ? shape.colour : MAP_DEAD;
    ctx.fill();
    ctx.strokeStyle = OUTLINE;
    ctx.lineWidth = 1.2;
    ctx.stroke();
  }
  if (!live) {
    ctx.beginPath();
    ctx.moveTo(-4, -4);
    ctx.lineTo(4, 4);
    ctx.strokeStyle = "rgba(40, 40, 40, 0.9)";
    ctx.stroke();
  }
  ctx.restore();
}

/** Half a stamp's side: room for the largest symbol and its outline. */
const STAMP_HALF = 8;

/** Every stamp made so far, by symbol, state and size. */
const stamps = new Map<string, HTMLCanvasElement>();

/**
 * Draws symbols that never turn, by the hundred: each is painted once and then stamped. A stamp lies on whole device
 * pixels, so that its edges stay sharp wherever on the map it stands.
 */
export class IconStamps {
  /** Device pixels to the map's unit. */
  private readonly pixel: number;

  constructor(private readonly ctx: CanvasRenderingContext2D) {
    const { a, b } = ctx.getTransform();
    this.pixel = Math.hypot(a, b);
  }

  draw(icon: MapIcon, x: number, y: number, live: boolean, scale = 1): void {
    const { ctx, pixel } = this;
    const stamp = iconStamp(icon, live, scale * pixel);
    const side = stamp.width / pixel;
    const snapped = (v: number): number => Math.round((v - side / 2) * pixel) / pixel;
    ctx.drawImage(stamp, snapped(x), snapped(y), side, side);
  }
}

function iconStamp(icon: MapIcon, live: boolean, scale: number): HTMLCanvasElement {
  const name = `${icon} ${live} ${scale}`;
  const known = stamps.get(name);
  if (known) return known;
  const half = Math.ceil(STAMP_HALF * scale);
  const ctx = newCanvas(2 * half, 2 * half);
  mapIcon(ctx, icon, half, half, { live, scale });
  stamps.set(name, ctx.canvas);
  return ctx.canvas;
}
