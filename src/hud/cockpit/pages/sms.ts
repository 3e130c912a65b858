/** SMS: the jet from above with its hardpoints, and the stores aboard. */

import { player } from "../../../core/jet/player.js";
import { payloadManager } from "../../../weapons/index.js";
import type { HardpointKind } from "../../../weapons/loadout/weapon-record.js";
import { type Glass, glowText, INK, stroke } from "../glass.js";
import type { CockpitPage } from "../page.js";

export const SMS: CockpitPage = {
  id: "ckSms",
  header: ["SMS", "A-S", "A-A", "CNTL>"],
  footer: ["WPN-A", "WPN-S"],
  paint: drawSms,
};

/** The right half's outline from the nose to the tail, in shares of the jet's size. */
const PLANFORM: readonly (readonly [number, number])[] = [
  [0, -1],
  [0.07, -0.78],
  [0.14, -0.5],
  [0.21, -0.3],
  [0.23, -0.12],
  [0.74, 0.27],
  [0.74, 0.42],
  [0.3, 0.42],
  [0.27, 0.56],
  [0.52, 0.78],
  [0.52, 0.92],
  [0.19, 0.9],
  [0.1, 1],
  [0, 1],
];

interface Station {
  kind: HardpointKind;
  /** Out from the middle, from the middle down to its top, and its length. */
  out: number;
  top: number;
  length: number;
}
const wingStation = (kind: HardpointKind, out: number): Station => ({
  kind,
  out,
  top: 0.14 + (out - 0.4) * 0.6,
  length: 0.22,
});
const STATIONS: readonly Station[] = [
  { kind: "door", out: 0.08, top: -0.2, length: 0.45 },
  { kind: "bay", out: 0.14, top: -0.2, length: 0.45 },
  wingStation("wing", 0.42),
  wingStation("wing", 0.58),
  wingStation("wingtip", 0.72),
];
const STATION_WIDTH = 4;

function drawSms(glass: Glass): void {
  const { context, w, h } = glass;
  const s = Math.min(0.42 * w, 0.3 * h);
  const y = s + 14;
  context.save();
  context.translate(w / 2, y);
  drawPlanform(context, s);
  for (const side of [-1, 1]) drawHardpoints(context, s, side);
  context.restore();
  drawStores(glass, y + 1.1 * s + 6);
  glowText(glass, "MASTER ARM", 8, 12, INK.green, 11, "left");
  glowText(glass, "ARM", w - 8, 12, INK.cyan, 11, "right");
}

function drawPlanform(context: CanvasRenderingContext2D, s: number): void {
  context.beginPath();
  for (const [x, y] of PLANFORM) context.lineTo(x * s, y * s);
  for (const [x, y] of [...PLANFORM].reverse()) context.lineTo(-x * s, y * s);
  context.closePath();
  context.shadowColor = INK.green;
  context.shadowBlur = 4;
  stroke(context, INK.green, 1.5);
  context.shadowBlur = 0;
}

/** Something that hangs there is still aboard. */
function isLoaded(kind: HardpointKind): boolean {
  const { lead } = payloadManager.loadouts;
  return player.weapons.some(
    (name, i) => player.weaponQuantities[i] > 0 && (lead.get(name)?.[kind] ?? 0) > 0,
  );
}

function drawHardpoints(context: CanvasRenderingContext2D, s: number, side: number): void {
  context.lineWidth = 1;
  context.strokeStyle = INK.dim;
  context.strokeRect(side * 0.05 * s, -0.27 * s, side * 0.13 * s, 0.6 * s);
  for (const { kind, out, top, length } of STATIONS) {
    const isLit = isLoaded(kind);
    const box = [side * out * s - STATION_WIDTH / 2, top * s, STATION_WIDTH, length * s] as const;
    context.strokeStyle = isLit ? INK.cyan : INK.dim;
    context.fillStyle = INK.cyan;
    if (isLit) context.fillRect(...box);
    context.strokeRect(...box);
  }
}

/** Lower rows than this cannot be read: then the list stands in two columns. */
const LEAST_ROW = 14;

function drawStores(glass: Glass, top: number): void {
  const { context, w, h, type } = glass;
  const { weapons, weaponShortNames, weaponQuantities, selectedWeaponIndex } = player;
  const room = h - top - 8;
  const columns = weapons.length * LEAST_ROW * type > room ? 2 : 1;
  const rows = Math.max(1, Math.ceil(weapons.length / columns));
  const height = Math.min(20 * type, room / rows);
  const width = columns === 1 ? 0.76 * w : 0.47 * w;
  const px = Math.max(10, Math.min(14, (0.7 * height) / type));
  weapons.forEach((name, i) => {
    const left = columns === 1 ? 0.12 * w : (0.02 + 0.49 * Math.floor(i / rows)) * w;
    const y = top + ((i % rows) + 0.5) * height;
    const count = weaponQuantities[i] ?? 0;
    const isSelected = i === selectedWeaponIndex;
    const colour = isSelected ? INK.cyan : count > 0 ? INK.green : INK.dim;
    if (isSelected) {
      context.beginPath();
      context.rect(left, y - height / 2 + 1, width, height - 2);
      stroke(context, INK.cyan, 1.5);
    }
    const inset = columns === 1 ? 0.04 * w : 0.015 * w;
    glowText(glass, weaponShortNames[i] || name, left + inset, y, colour, px, "left");
    glowText(glass, String(count), left + width - inset, y, colour, px, "right");
  });
}
