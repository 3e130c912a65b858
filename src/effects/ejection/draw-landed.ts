/** What lies round a pilot who has come down: his collapsed parachute on land; raft, dye and sodden cloth at sea. */

import { Container, Graphics, Sprite, type Texture } from "pixi.js";
import { between, chance } from "../../core/chance.js";
import { UNSQUASH } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { asShare } from "../../core/numbers.js";
import { carrierLayer, worldLayer } from "../../core/screen/layers.js";
import { type Ejection, WIND } from "./ejection.js";
import { raggedOutline } from "./ragged-outline.js";

const DOWNWIND = Math.atan2(WIND.y, WIND.x);
const ORIGIN: Readonly<Point> = { x: 0, y: 0 };
/** The cloth has settled after so many ticks; at sea it has sunk after so many. */
const SETTLED = 45;
const SUNK = 900;
/** The heap of cloth lies there, of this radius; world units. */
const HEAP = { x: 22, y: 2 } as const;
const HEAP_R = 13;
/** Its lumps: along and across the heap and their size, in its radii. */
const LUMPS = [
  { along: -0.55, across: 0.05, r: 0.62, color: 0xcfd1df },
  { along: 0.05, across: -0.15, r: 0.72, color: 0xe2772f },
  { along: 0.62, across: 0.2, r: 0.5, color: 0xc6c8d8 },
  { along: 0.2, across: 0.45, r: 0.38, color: 0xd06a28 },
] as const;
const FOLDS = 6;
const LINES = 4;
const SODDEN = { x: 24, y: 4 } as const;
const SODDEN_ALPHA = 0.32;
/** The dye's radius at first and at last, and its growth a tick; world units. */
const DYE = { least: 12, most: 60, growth: 0.12 } as const;
const DYE_SLICKS = 6;
const DYE_PATCHES = 4;
/** Half length and half width of the raft's tube and of its floor, world units. */
const TUBE = { length: 8, width: 4.6 } as const;
const FLOOR = { length: 5.4, width: 2.6 } as const;

/** World units to a pixel of the pilot's picture. Sitting in the raft he is so much lower. */
export const PILOT_SCALE = 0.228;
const SITTING = 0.45;

/** Everything round him; only what belongs to where he came down is there. */
interface Landed {
  all: Container;
  /** Standing on the ground or sitting in the raft. */
  figure: Sprite;
  heap?: Graphics;
  lines?: Graphics;
  dye?: Graphics;
  sodden?: Graphics;
}
let landed: Landed | null = null;

function drawHeap(): Graphics {
  const heap = new Graphics({ position: HEAP });
  const lumps = LUMPS.map(({ along, across, r, color }) => {
    const at = {
      x: (along + between(-0.1, 0.1)) * 1.3 * HEAP_R,
      y: (across + between(-0.125, 0.125)) * 0.7 * HEAP_R,
    };
    const angle = 0.15 + 0.2 * between(0, 3);
    const look = { radius: r * HEAP_R, ragged: 0.32, harmonics: 4, angle, stretch: 1.3, points: 22 };
    return { color, outline: raggedOutline(at, look) };
  });
  for (const { outline } of lumps)
    heap.poly(outline.map((value, i) => value + (i % 2 === 0 ? 3 : 2.5))).fill({ color: 0, alpha: 0.12 });
  for (const { outline, color } of lumps)
    heap.poly(outline).fill({ color, alpha: 0.97 }).stroke({ color: 0x8a8aa6, width: 0.9, alpha: 0.75 });
  for (let i = 0; i < FOLDS; i++) {
    const angle = between(-0.8, 0.8);
    const length = between(0.45, 0.95);
    const bend = between(-0.35, 0.35);
    const from = { x: -0.9 * HEAP_R, y: 4 * bend };
    const to = {
      x: Math.cos(angle) * 1.2 * HEAP_R * length,
      y: Math.sin(angle) * 0.55 * HEAP_R * length,
    };
    heap
      .moveTo(from.x, from.y)
      .quadraticCurveTo((from.x + to.x) / 2, (from.y + to.y) / 2 + 6 * bend, to.x, to.y)
      .stroke({ color: 0x7c7c98, width: 1.3, alpha: 0.7 });
  }
  return heap;
}

/** From his harness to the cloth. */
function drawLines(): Graphics {
  const lines = new Graphics();
  for (let i = 0; i < LINES; i++) lines.moveTo(1, -3).lineTo(HEAP.x - 1.1 * HEAP_R, HEAP.y - 3 + 2 * i);
  return lines.stroke({ color: 0x5a5a64, width: 0.5, alpha: 0.7 });
}

/** At its full size, with the wind along x: it grows and is drawn out as a whole. */
function drawDye(): Graphics {
  const r = DYE.most;
  const dye = new Graphics({ rotation: DOWNWIND });
  // Slick upon slick: it is thickest at the raft and thins out to its rim.
  for (let i = 0; i < DYE_SLICKS; i++) {
    const radius = r * (1.15 - (0.75 * i) / DYE_SLICKS);
    const look = { radius, ragged: 0.22, harmonics: 4, stretch: 1.2, points: 56 };
    dye
      .poly(raggedOutline(ORIGIN, look))
      .fill({ color: i < DYE_SLICKS / 2 ? 0xa8d850 : 0xc8f060, alpha: 0.09 });
  }
  for (let i = 0; i < DYE_PATCHES; i++) {
    const angle = between(-0.6, 0.6);
    const away = between(0.55, 1.05) * r;
    const at = { x: Math.cos(angle) * away * 1.3, y: Math.sin(angle) * away };
    const look = {
      radius: between(0.2, 0.4) * r,
      ragged: 0.25,
      harmonics: 2,
      angle,
      stretch: 1.6,
      points: 16,
    };
    dye.poly(raggedOutline(at, look)).fill({ color: 0xb8e060, alpha: 0.1 });
  }
  return dye;
}

function drawSodden(): Graphics {
  const look = { radius: 15, ragged: 0.28, harmonics: 3, angle: DOWNWIND + 0.3, stretch: 1.5, points: 22 };
  return new Graphics({ position: SODDEN }).poly(raggedOutline(ORIGIN, look)).fill(0xdfe4f0);
}

/** A hull with a pointed bow. */
function hull({ length, width }: Readonly<{ length: number; width: number }>, heading: number): number[] {
  return Array.from({ length: 20 }, (_, i) => {
    const turn = (2 * Math.PI * i) / 20;
    const cos = Math.cos(turn);
    const along = cos * length * (cos > 0 ? 1 + 0.25 * cos ** 4 : 1);
    const across = Math.sin(turn) * width;
    return [
      along * Math.cos(heading) - across * Math.sin(heading),
      (along * Math.sin(heading) + across * Math.cos(heading)) * 0.62 * UNSQUASH,
    ];
  }).flat();
}

function drawRaft(): Graphics {
  const heading = chance() * Math.PI;
  return new Graphics({ y: -1 })
    .poly(hull(TUBE, heading))
    .fill(0xff6a10)
    .stroke({ color: 0x8a3000, width: 1 })
    .poly(hull(FLOOR, heading))
    .fill(0x5a2a10);
}

function layOut(isWater: boolean): Landed {
  const all = new Container({ label: "landedPilot" });
  // The ship passes over it.
  worldLayer.addChildAt(all, worldLayer.getChildIndex(carrierLayer));
  const figure = new Sprite({ anchor: { x: 0.5, y: isWater ? 0.55 : 1 }, y: isWater ? -1 : 0 });
  figure.scale.set(PILOT_SCALE, PILOT_SCALE * UNSQUASH * (isWater ? SITTING : 1));
  if (isWater) {
    const dye = all.addChild(drawDye());
    const sodden = all.addChild(drawSodden());
    all.addChild(drawRaft(), figure);
    return { all, figure, dye, sodden };
  }
  const lines = all.addChild(drawLines());
  const heap = all.addChild(drawHeap());
  all.addChild(figure);
  return { all, figure, lines, heap };
}

function spreadDye(dye: Graphics, ticks: number): void {
  const size = Math.min(1, (DYE.least + DYE.growth * ticks) / DYE.most);
  const stretch = 1 + Math.min(0.8, ticks / SUNK);
  const adrift = (stretch - 1) * size * DYE.most * 0.6;
  dye.scale.set(size * stretch, size);
  dye.position.set(Math.cos(DOWNWIND) * adrift, Math.sin(DOWNWIND) * adrift);
}

/** Each frame since he came down, at his drawn place; without his picture he hangs on the hoist or is gone. */
export function drawLanded(
  { water, landT }: Readonly<Ejection>,
  at: Readonly<Point>,
  pilot: Texture | null,
): void {
  landed ??= layOut(water);
  const { all, figure, heap, lines, dye, sodden } = landed;
  figure.visible = pilot !== null;
  if (pilot) figure.texture = pilot;
  const settled = asShare(landT / SETTLED);
  all.position.copyFrom(at);
  heap?.scale.set(settled);
  if (lines) lines.visible = settled > 0.3;
  if (dye) spreadDye(dye, landT);
  sodden?.scale.set(settled);
  if (sodden) sodden.alpha = SODDEN_ALPHA * asShare(1 - landT / SUNK);
}

export function clearLanded(): void {
  landed?.all.destroy({ children: true });
  landed = null;
}
