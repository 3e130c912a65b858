/** The controller's picture, with a line from each control to what it does in flight in the standard layout. */

import { makeElement } from "../../core/screen/page.js";

/** The drawing's own units. The picture lies in it at this point, reduced: its labels must be read in the smallest window. */
const BOX = { width: 1600, height: 640 } as const;
const PAD_OX = 465;
const PAD_OY = 110;
const PAD_SCALE = 0.82;

interface Callout {
  label: string;
  /** Where the label stands, and its baseline. */
  side: "left" | "right" | "top";
  y: number;
  /** The control in the picture, px. */
  control: readonly [x: number, y: number];
}

const PAD_CALLOUTS: readonly Callout[] = [
  { label: "Throttle back (squeeze)", side: "left", y: 60, control: [175, 30] },
  { label: "Afterburner (toggle)", side: "left", y: 150, control: [140, 122] },
  { label: "Steer", side: "left", y: 330, control: [140, 312] },
  { label: "D-pad: steer", side: "left", y: 480, control: [265, 405] },
  { label: "Fire", side: "right", y: 60, control: [690, 30] },
  { label: "Next weapon", side: "right", y: 150, control: [715, 122] },
  { label: "Map and RWR range", side: "right", y: 250, control: [693, 248] },
  { label: "Wingman menu, tanker", side: "right", y: 330, control: [747, 296] },
  { label: "Next waypoint", side: "right", y: 410, control: [607, 312] },
  { label: "Flares and chaff", side: "right", y: 490, control: [658, 355] },
  { label: "Left: loop · right: roll", side: "right", y: 565, control: [530, 445] },
  { label: "Pause, theatre map", side: "top", y: 40, control: [485, 300] },
];

/** Per side: where labels end or begin, where the line leaves them, and its knee. */
const SIDES = {
  left: { label: 425, line: 435, knee: 465, anchor: "end" },
  right: { label: 1175, line: 1165, knee: 1135, anchor: "start" },
} as const;

function shape(tag: string, attributes: Record<string, string | number>, text = ""): SVGElement {
  const element = document.createElementNS("http://www.w3.org/2000/svg", tag);
  for (const [name, value] of Object.entries(attributes)) element.setAttribute(name, String(value));
  element.textContent = text;
  return element;
}

function callout({ label, side, y, control }: Callout): SVGElement[] {
  const cx = control[0] * PAD_SCALE + PAD_OX;
  const cy = control[1] * PAD_SCALE + PAD_OY;
  const dot = shape("circle", { cx, cy, r: 7 });
  if (side === "top") {
    const leader = shape("polyline", { points: `${cx},${cy} ${cx},${y + 14}` });
    return [leader, dot, shape("text", { x: cx, y, "text-anchor": "middle" }, label)];
  }
  const { label: x, line, knee, anchor } = SIDES[side];
  const leader = shape("polyline", { points: `${line},${y - 12} ${knee},${y - 12} ${cx},${cy}` });
  return [leader, dot, shape("text", { x, y, "text-anchor": anchor }, label)];
}

/** A new diagram at each call. */
export function padDiagram(): HTMLElement {
  const picture = makeElement("img") as HTMLImageElement;
  picture.src = "images/controller.png";
  picture.alt = "Controller layout";
  const overlay = shape("svg", { viewBox: `0 0 ${BOX.width} ${BOX.height}`, "aria-hidden": "true" });
  overlay.append(...PAD_CALLOUTS.flatMap(callout));
  const box = makeElement("div", "pad-diagram-box");
  box.append(picture, overlay);
  const figure = makeElement("figure", "pad-diagram");
  figure.append(box);
  return figure;
}
