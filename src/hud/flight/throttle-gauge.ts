/** The throttle and the fuel on two rings, with the speed below. */

import { Container } from "pixi.js";
import { KNOTS_PER_SPEED } from "../../core/constants.js";
import { DEGREE } from "../../core/geometry.js";
import { player } from "../../core/jet/player.js";
import { asShare } from "../../core/numbers.js";
import { AMBER, addPanel, type Display, GREEN, hudTriangle, RED, SH, WHITE } from "./hud-style.js";
import { addPainting, cssColour } from "./painting.js";
import { addWords, numberWords, setWords } from "./type/words.js";

const SIDE = 200;
const LEFT = 10;
const TOP = SH - 210;
const CX = 110;
const CY = SH - 122;
/** Radii of the rings' middle lines and their width. */
const THROTTLE_R = 70;
const FUEL_R = 55;
const RING_WIDTH = 8;
/** The rings are open at the top: they run clockwise over 300 degrees from 30 degrees right of it. */
const RING_START = -Math.PI / 3;
const RING_SWEEP = 300 * DEGREE;
/** Military power's place on the throttle ring; the afterburner fills the rest. */
export const MILITARY = 5 / 6;
/** Fuel warnings until the way home is known, as shares of a full tank. */
const PLAIN_BINGO = 0.15;
const PLAIN_JOKER = 0.25;
const THOUSANDS = new Intl.NumberFormat("en-US");
/** The fuel ring is drawn anew once it has changed by this share. */
const FUEL_STEP = 0.002;

function ringAngle(share: number): number {
  return RING_START + RING_SWEEP * asShare(share);
}

function paintRing(
  context: CanvasRenderingContext2D,
  radius: number,
  from: number,
  to: number,
  colour: string,
): void {
  if (to <= from) return;
  context.beginPath();
  context.arc(0, 0, radius, ringAngle(from), ringAngle(to));
  context.strokeStyle = colour;
  context.lineWidth = RING_WIDTH;
  context.stroke();
}

/** White lines across a ring at every `1 / parts`; the ones named are longer. */
function paintMarks(
  context: CanvasRenderingContext2D,
  radius: number,
  parts: number,
  long: readonly number[],
): void {
  context.beginPath();
  for (let i = 0; i <= parts; i++) {
    const angle = ringAngle(i / parts);
    const reach = RING_WIDTH / 2 + (long.includes(i) ? 3 : 0);
    const cos = Math.cos(angle);
    const sin = Math.sin(angle);
    context.moveTo(cos * (radius - reach), sin * (radius - reach));
    context.lineTo(cos * (radius + reach), sin * (radius + reach));
  }
  context.strokeStyle = cssColour(WHITE, 0.8);
  context.lineWidth = 2.2;
  context.stroke();
}

/** Where the throttle stands: idle 0, military power 5/6, full afterburner 1. */
export function throttleShare(): number {
  if (player.airBrakeIntensity > 0) return MILITARY * (1 - player.airBrakeIntensity);
  return MILITARY + Math.min(1, player.afterburnerIntensity) / 6;
}

/** Shares of a full tank below which the fuel is red and amber. */
export const bingoShare = (): number => player.bingoFuel || PLAIN_BINGO;
export const jokerShare = (): number => player.jokerFuel || PLAIN_JOKER;

export function fuelColour(share: number): number {
  if (share < bingoShare()) return RED;
  return share < jokerShare() ? AMBER : GREEN;
}

function paintRings(context: CanvasRenderingContext2D): void {
  paintRing(context, THROTTLE_R, 0, MILITARY, cssColour(GREEN, 0.7));
  paintRing(context, THROTTLE_R, MILITARY, 1, cssColour(0xff2a2a, 0.75));
  paintRing(context, FUEL_R, 0, 1, cssColour(GREEN, 0.12));
  hudTriangle(context, 36 - CX, SH - 36 - CY, "down");
}

/** A white block across the throttle's ring. */
function paintPointer(context: CanvasRenderingContext2D): void {
  context.fillStyle = "white";
  context.fillRect(THROTTLE_R - 7, -6, 14, 12);
  context.strokeStyle = "rgba(0, 0, 0, 0.6)";
  context.lineWidth = 1.5;
  context.strokeRect(THROTTLE_R - 7, -6, 14, 12);
}

export function addThrottleGauge(layer: Container): Display {
  const content = new Container({ position: { x: CX, y: CY } });
  let drawnShare = 0;
  let drawnColour = 0;
  addPainting(content, SIDE, SIDE + 24, paintRings);
  const fuelRing = addPainting(
    content,
    2 * THROTTLE_R,
    2 * THROTTLE_R,
    (context) => paintRing(context, FUEL_R, 0, drawnShare, cssColour(drawnColour, 0.85)),
    { hasRim: false },
  );
  addPainting(content, SIDE, SIDE, (context) => {
    paintMarks(context, THROTTLE_R, 6, [0, 5, 6]);
    paintMarks(context, FUEL_R, 8, [0, 4, 8]);
  });
  const pointer = addPainting(content, SIDE, SIDE, paintPointer, { isMoving: true }).sprite;
  const label = addWords(content, 12, 0.5, 1);
  setWords(label, "FUEL LBS");
  label.view.position.set(0, -2);
  const pounds = addWords(content, 16, 0.5, 0);
  pounds.view.position.set(0, 2);
  const speed = addWords(content, 16, 0.5, 1);
  speed.view.position.set(0, TOP + SIDE - 8 - CY);

  const showPounds = numberWords(pounds, (value) => THOUSANDS.format(value));
  const showSpeed = numberWords(speed, (value) => `SPD ${String(value).padStart(3, "0")}`);
  return {
    panel: addPanel(layer, LEFT, TOP, SIDE, SIDE, content),
    update() {
      pointer.rotation = ringAngle(throttleShare());
      showSpeed(Math.floor(player.currentSpeed * KNOTS_PER_SPEED));
      const fuel = Math.max(0, player.fuel);
      showPounds(Math.floor(fuel));
      const share = fuel / (player.maxFuel || 1);
      const colour = fuelColour(share);
      if (colour === drawnColour && Math.abs(share - drawnShare) < FUEL_STEP) return;
      drawnShare = share;
      drawnColour = colour;
      fuelRing.repaint();
      label.view.tint = colour;
      pounds.view.tint = colour;
    },
  };
}
