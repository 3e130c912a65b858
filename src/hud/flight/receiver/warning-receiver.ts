/** The warning receiver: at one glance the land, friends, threats and missiles round the jet. */

import { Container, Graphics } from "pixi.js";
import { camera, view } from "../../../core/camera.js";
import { VIEW_SQUASH } from "../../../core/constants.js";
import { playerCentreX, playerCentreY } from "../../../core/player.js";
import type { TheaterManager } from "../../../theatre/theater-manager.js";
import { coastLines } from "../../symbols/map-lines.js";
import { setRwrContacts } from "../cruise-music.js";
import { addPanel, GREEN, type Panel, SH } from "../hud-style.js";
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

/** What part of the land is on the screen. */
function drawViewBox(marks: Marks): void {
  const k = RING / scopeRange();
  const held = (v: number): number => Math.max(-SCOPE, Math.min(SCOPE, v * k));
  const x0 = held(camera.x - playerCentreX());
  const x1 = held(camera.x + view.w - playerCentreX());
  const y0 = held(camera.y - playerCentreY());
  const y1 = held(camera.y + view.h / VIEW_SQUASH - playerCentreY());
  if (x1 <= x0 || y1 <= y0) return;
  placeLine(marks, x0, y0, x1, y0, 1, GREEN, 0.5);
  placeLine(marks, x0, y1, x1, y1, 1, GREEN, 0.5);
  placeLine(marks, x0, y0, x0, y1, 1, GREEN, 0.5);
  placeLine(marks, x1, y0, x1, y1, 1, GREEN, 0.5);
}

export function addWarningReceiver(layer: Container): WarningReceiver {
  const scope = new Container({ label: "rwr" });
  const clipped = new Container();
  const square = new Graphics().rect(-SCOPE, -SCOPE, 2 * SCOPE, 2 * SCOPE).fill(0xffffff);
  clipped.mask = square;
  const land = addScrollingLines(clipped, SCOPE);
  const face = new Container();
  const faceParts = addScopeFace(face, clipped);
  const content = new Container();
  const marks = newMarks(content);
  content.addChild(clipped, square, face);
  const panel = addPanel(scope, -SCOPE, -SCOPE, 2 * SCOPE, 2 * SCOPE, content);
  layer.addChild(scope);
  return {
    panel,
    update(theatre, screenWidth) {
      scope.position.set(screenWidth - INSET, SH - INSET);
      land.update(coastLines(theatre), playerCentreX(), playerCentreY(), RING / scopeRange());
      faceParts.update();
      beginMarks(marks);
      drawViewBox(marks);
      const guided = drawGuidance(marks);
      drawNotchGuides(marks);
      drawLocks(marks);
      drawWaypoints(marks);
      drawFriends(marks);
      const contacts = drawContacts(marks);
      const missiles = drawMissiles(marks);
      endMarks(marks);
      setRwrContacts(guided + contacts + missiles);
    },
  };
}
