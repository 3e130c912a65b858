/** The throttle and the fuel on two rings, with the speed below. */

import { Container, Graphics } from "pixi.js";
import { KNOTS_PER_SPEED } from "../../core/constants.js";
import { player } from "../../core/player.js";
import { AMBER, addPanel, GREEN, hudTriangle, type Panel, RED, SH } from "./hud-style.js";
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
const RING_SWEEP = (300 * Math.PI) / 180;
/** Military power's place on the throttle ring; the afterburner fills the rest. */
const MILITARY = 5 / 6;
/** Fuel warnings until the way home is known, as shares of a full tank. */
const PLAIN_BINGO = 0.15;
const PLAIN_JOKER = 0.25;
const THOUSANDS = new Intl.NumberFormat("en-US");
/** The fuel ring is drawn anew once it has changed by this share. */
const FUEL_STEP = 0.002;

function ringAngle(share: number): number {
  return RING_START + RING_SWEEP * Math.max(0, Math.min(1, share));
}

function strokeRing(
  ring: Graphics,
  radius: number,
  from: number,
  to: number,
  color: number,
  alpha: number,
): void {
  if (to <= from) return;
  const start = ringAngle(from);
  ring.moveTo(CX + Math.cos(start) * radius, CY + Math.sin(start) * radius);
  ring.arc(CX, CY, radius, start, ringAngle(to)).stroke({ color, width: RING_WIDTH, alpha });
}

/** White lines across a ring at every `1 / parts`; the ones named are longer. */
function markRing(ring: Graphics, radius: number, parts: number, long: readonly number[]): void {
  for (let i = 0; i <= parts; i++) {
    const angle = ringAngle(i / parts);
    const reach = RING_WIDTH / 2 + (long.includes(i) ? 3 : 0);
    const cos = Math.cos(angle);
    const sin = Math.sin(angle);
    ring
      .moveTo(CX + cos * (radius - reach), CY + sin * (radius - reach))
      .lineTo(CX + cos * (radius + reach), CY + sin * (radius + reach))
      .stroke({ color: 0xffffff, width: 2.2, alpha: 0.8 });
  }
}

/** Where the throttle stands: idle 0, military power 5/6, full afterburner 1. */
export function throttleShare(): number {
  if (player.airBrakeIntensity > 0) return MILITARY * (1 - player.airBrakeIntensity);
  return MILITARY + Math.min(1, player.afterburnerIntensity) / 6;
}

export function fuelColour(share: number): number {
  if (share < (player.bingoFuel || PLAIN_BINGO)) return RED;
  return share < (player.jokerFuel || PLAIN_JOKER) ? AMBER : GREEN;
}

export interface ThrottleGauge {
  panel: Panel;
  update(): void;
}

export function addThrottleGauge(layer: Container): ThrottleGauge {
  const rings = new Graphics();
  strokeRing(rings, THROTTLE_R, 0, MILITARY, GREEN, 0.7);
  strokeRing(rings, THROTTLE_R, MILITARY, 1, 0xff2a2a, 0.75);
  strokeRing(rings, FUEL_R, 0, 1, GREEN, 0.12);
  const fuelRing = new Graphics();
  const marks = new Graphics();
  markRing(marks, THROTTLE_R, 6, [0, 5, 6]);
  markRing(marks, FUEL_R, 8, [0, 4, 8]);
  hudTriangle(marks, 36, SH - 36, "down");
  const pointer = new Graphics()
    .rect(THROTTLE_R - 7, -6, 14, 12)
    .fill(0xffffff)
    .stroke({ color: 0x000000, width: 1.5, alpha: 0.6 });
  pointer.position.set(CX, CY);

  const content = new Container();
  content.addChild(rings, fuelRing, marks, pointer);
  const label = addWords(content, 12, 0.5, 1);
  setWords(label, "FUEL LBS");
  label.view.position.set(CX, CY - 2);
  const pounds = addWords(content, 16, 0.5, 0);
  pounds.view.position.set(CX, CY + 2);
  const speed = addWords(content, 16, 0.5, 1);
  speed.view.position.set(CX, TOP + SIDE - 8);

  const showPounds = numberWords(pounds, (value) => THOUSANDS.format(value));
  const showSpeed = numberWords(speed, (value) => `SPD ${String(value).padStart(3, "0")}`);
  let drawnShare = Number.NaN;
  let drawnColour = 0;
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
      fuelRing.clear();
      strokeRing(fuelRing, FUEL_R, 0, share, colour, 0.85);
      label.view.tint = colour;
      pounds.view.tint = colour;
    },
  };
}
