/** What stands still on the warning receiver: rings, marks, figures, and the sweep that turns with the jet. */

import type { Container } from "pixi.js";
import { PIXELS_PER_MILE } from "../../../core/constants.js";
import { radians } from "../../../core/geometry.js";
import { player } from "../../../core/jet/player.js";
import { GREEN, hudTriangle, LINE } from "../hud-style.js";
import { addPainting, cssColour } from "../painting.js";
import { addWords, numberWords, setWords } from "../type/words.js";
import { RING, SCOPE, scopeRange } from "./scope.js";

/** Half the radar's sweep, radians. */
const HALF_SWEEP = Math.PI / 6;
/** The sweep's arms reach past the square's corners, which cut them. */
const ARM = SCOPE * Math.SQRT2;
const RANGE_FIGURES = [20, 10, 5] as const;

function paintRings(context: CanvasRenderingContext2D): void {
  context.lineWidth = LINE;
  context.strokeStyle = cssColour(GREEN, 0.5);
  context.beginPath();
  context.arc(0, 0, RING, 0, 2 * Math.PI);
  for (let i = 0; i < 24; i++) {
    const start = (i * Math.PI) / 12;
    const r = RING / 2;
    context.moveTo(Math.cos(start) * r, Math.sin(start) * r);
    context.arc(0, 0, r, start, start + (0.6 * Math.PI) / 12);
  }
  context.stroke();
  context.strokeStyle = cssColour(GREEN, 0.4);
  context.beginPath();
  for (let i = 0; i < 36; i++) {
    const angle = (i * Math.PI) / 18;
    const inner = RING - (i % 3 === 0 ? 6 : 3);
    context.moveTo(Math.cos(angle) * RING, Math.sin(angle) * RING);
    context.lineTo(Math.cos(angle) * inner, Math.sin(angle) * inner);
  }
  context.stroke();
  hudTriangle(context, SCOPE - 26, SCOPE - 26, "down");
  context.fillStyle = cssColour(GREEN);
  context.beginPath();
  context.arc(0, 0, 3, 0, 2 * Math.PI);
  context.fill();
}

/** The radar's cone, pointing right, with the heading line down its middle. */
function paintSweep(context: CanvasRenderingContext2D): void {
  const x = Math.cos(HALF_SWEEP) * ARM;
  const y = Math.sin(HALF_SWEEP) * ARM;
  context.lineWidth = LINE;
  context.beginPath();
  context.moveTo(x, -y);
  context.lineTo(0, 0);
  context.lineTo(x, y);
  context.strokeStyle = cssColour(GREEN, 0.6);
  context.stroke();
  context.beginPath();
  for (let at = 6; at < ARM; at += 10) {
    context.moveTo(at, 0);
    context.lineTo(at + 6, 0);
  }
  context.strokeStyle = cssColour(GREEN, 0.65);
  context.stroke();
  context.fillStyle = cssColour(GREEN, 0.08);
  context.beginPath();
  context.moveTo(0, 0);
  context.arc(0, 0, 2 * ARM, -HALF_SWEEP, HALF_SWEEP);
  context.fill();
}

export interface ScopeFace {
  update(): void;
}

/** `clipped` lies under the square's mask, `face` below and `words` above everything that moves. */
export function addScopeFace(clipped: Container, face: Container, words: Container): ScopeFace {
  addPainting(face, 2 * SCOPE, 2 * SCOPE, paintRings);
  const sweep = addPainting(clipped, 2 * ARM, 2 * ARM, paintSweep, { isMoving: true }).sprite;

  const figures = RANGE_FIGURES.map((miles, i) => {
    const figure = addWords(words, 16);
    setWords(figure, String(miles));
    figure.view.position.set(6 - SCOPE, 5 + 18 * i - SCOPE);
    return figure.view;
  });
  const label = addWords(words, 16, 0, 1);
  setWords(label, "HDG");
  label.view.position.set(6 - SCOPE, SCOPE - 24);
  const heading = addWords(words, 16, 0, 1);
  heading.view.position.set(6 - SCOPE, SCOPE - 5);
  const showHeading = numberWords(heading, (value) => String(value).padStart(3, "0"));
  let brightMiles = 0;
  function brighten(miles: number): void {
    brightMiles = miles;
    for (let i = 0; i < figures.length; i++) figures[i].alpha = RANGE_FIGURES[i] === miles ? 1 : 0.6;
  }
  return {
    update() {
      sweep.rotation = radians(player.heading - 90);
      const miles = scopeRange() / PIXELS_PER_MILE;
      if (miles !== brightMiles) brighten(miles);
      showHeading(Math.floor(player.heading) % 360);
    },
  };
}
