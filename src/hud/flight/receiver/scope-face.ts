/** What stands still on the warning receiver: rings, marks, figures, and the sweep that turns with the jet. */

import { type Container, Graphics } from "pixi.js";
import { PIXELS_PER_MILE } from "../../../core/constants.js";
import { player } from "../../../core/player.js";
import { GREEN, hudTriangle, LINE } from "../hud-style.js";
import { addWords, numberWords, setWords } from "../type/words.js";
import { RING, SCOPE, scopeRange } from "./scope.js";

/** Half the radar's sweep, radians. */
const HALF_SWEEP = Math.PI / 6;
/** The sweep's arms reach past the square's corners, which cut them. */
const ARM = SCOPE * Math.SQRT2;
const RANGE_FIGURES = [20, 10, 5] as const;

function drawRings(face: Graphics): void {
  face.circle(0, 0, RING).stroke({ color: GREEN, width: LINE, alpha: 0.5 });
  for (let i = 0; i < 24; i++) {
    const start = (i * Math.PI) / 12;
    const r = RING / 2;
    face.moveTo(Math.cos(start) * r, Math.sin(start) * r);
    face.arc(0, 0, r, start, start + (0.6 * Math.PI) / 12).stroke({ color: GREEN, width: LINE, alpha: 0.5 });
  }
  for (let i = 0; i < 36; i++) {
    const angle = (i * Math.PI) / 18;
    const inner = RING - (i % 3 === 0 ? 6 : 3);
    face
      .moveTo(Math.cos(angle) * RING, Math.sin(angle) * RING)
      .lineTo(Math.cos(angle) * inner, Math.sin(angle) * inner)
      .stroke({ color: GREEN, width: LINE, alpha: 0.4 });
  }
  hudTriangle(face, SCOPE - 26, SCOPE - 26, "down");
  face.circle(0, 0, 3).fill(GREEN);
}

/** The radar's cone, pointing right, with the heading line down its middle. */
function drawSweep(sweep: Graphics): void {
  const x = Math.cos(HALF_SWEEP) * ARM;
  const y = Math.sin(HALF_SWEEP) * ARM;
  sweep.poly([0, 0, x, -y, ARM, -y, ARM, y, x, y]).fill({ color: GREEN, alpha: 0.08 });
  sweep.moveTo(x, -y).lineTo(0, 0).lineTo(x, y).stroke({ color: GREEN, width: LINE, alpha: 0.6 });
  for (let at = 6; at < ARM; at += 10)
    sweep
      .moveTo(at, 0)
      .lineTo(at + 6, 0)
      .stroke({ color: GREEN, width: LINE, alpha: 0.65 });
}

export interface ScopeFace {
  update(): void;
}

/** `clipped` lies under the square's mask, `face` below and `words` above everything that moves. */
export function addScopeFace(clipped: Container, face: Container, words: Container): ScopeFace {
  const rings = new Graphics();
  drawRings(rings);
  face.addChild(rings);
  const sweep = new Graphics();
  drawSweep(sweep);
  clipped.addChild(sweep);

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
  return {
    update() {
      sweep.rotation = ((player.heading - 90) * Math.PI) / 180;
      const miles = scopeRange() / PIXELS_PER_MILE;
      for (let i = 0; i < figures.length; i++) figures[i].alpha = RANGE_FIGURES[i] === miles ? 1 : 0.35;
      showHeading(Math.floor(player.heading) % 360);
    },
  };
}
