/** The warning receiver: at one glance the land, friends, threats and missiles round the jet. */

import { Container, Graphics } from "pixi.js";
import { camera, view } from "../../../core/camera.js";
import { VIEW_SQUASH } from "../../../core/constants.js";
import { playerCentreX, playerCentreY } from "../../../core/player.js";
import type { TheaterManager } from "../../../theatre/theater-manager.js";
import { coastLines } from "../../symbols/map-lines.js";
import { setRwrContacts } from "../cruise-music.js";
import { addPanel, GREEN, LINE, type Panel, SH } from "../hud-style.js";
import { beginMarks, endMarks, type Marks, newMarks, placeLine } from "../marks.js";
import { addScrollingLines } from "../scrolling-lines.js";
import { drawFriends, drawWaypoints } from "./friends.js";
import { RING, SCOPE, scopeRange } from "./scope.js";
import { addScopeFace } from "./scope-face.js";
import { drawContacts, drawGuidance, drawLocks, drawMissiles, drawNotchGuides } from "./threats.js";

/** Room between the square's centre and the screen's right and bottom edges, px. */
const INSET = 160;

export interface WarningReceiver {
  panel: Panel;
  update(theatre: TheaterManager | null, screenWidth: number): void;
}

function inSquare(v: number): number {
  return Math.max(-SCOPE, Math.min(SCOPE, v));
}

/** What part of the land is on the screen. */
function drawViewBox(marks: Marks): void {
  const k = RING / scopeRange();
  const x0 = inSquare((camera.x - playerCentreX()) * k);
  const x1 = inSquare((camera.x + view.w - playerCentreX()) * k);
  const y0 = inSquare((camera.y - playerCentreY()) * k);
  const y1 = inSquare((camera.y + view.h / VIEW_SQUASH - playerCentreY()) * k);
  if (x1 <= x0 || y1 <= y0) return;
  placeLine(marks, x0, y0, x1, y0, LINE, GREEN, 0.5);
  placeLine(marks, x0, y1, x1, y1, LINE, GREEN, 0.5);
  placeLine(marks, x0, y0, x0, y1, LINE, GREEN, 0.5);
  placeLine(marks, x1, y0, x1, y1, LINE, GREEN, 0.5);
}

export function addWarningReceiver(layer: Container): WarningReceiver {
  const scope = new Container({ label: "rwr" });
  const clipped = new Container();
  const square = new Graphics().rect(-SCOPE, -SCOPE, 2 * SCOPE, 2 * SCOPE).fill(0xffffff);
  clipped.mask = square;
  const land = addScrollingLines(clipped, SCOPE);
  const [face, units, things, words] = Array.from({ length: 4 }, () => new Container());
  const faceParts = addScopeFace(clipped, face, words);
  const unitMarks = newMarks(units);
  const marks = newMarks(things);
  const content = new Container();
  content.addChild(clipped, square, face, units, things, words);
  const panel = addPanel(scope, -SCOPE, -SCOPE, 2 * SCOPE, 2 * SCOPE, content);
  layer.addChild(scope);
  return {
    panel,
    update(theatre, screenWidth) {
      scope.position.set(screenWidth - INSET, SH - INSET);
      land.update(coastLines(theatre), playerCentreX(), playerCentreY(), RING / scopeRange());
      faceParts.update();
      beginMarks(unitMarks);
      beginMarks(marks);
      drawViewBox(marks);
      const guided = drawGuidance(marks);
      drawNotchGuides(marks);
      drawLocks(marks);
      drawWaypoints(marks);
      drawFriends(marks);
      const contacts = drawContacts(marks, unitMarks);
      const missiles = drawMissiles(marks);
      endMarks(unitMarks);
      endMarks(marks);
      setRwrContacts(guided + contacts + missiles);
    },
  };
}
