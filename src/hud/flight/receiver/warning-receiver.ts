/** The warning receiver: at one glance the land, friends, threats and missiles round the jet. */

import { Container, Graphics } from "pixi.js";
import { VIEW_SQUASH } from "../../../core/constants.js";
import { playerCentre } from "../../../core/jet/player.js";
import { clamp } from "../../../core/numbers.js";
import { camera, view } from "../../../core/screen/camera.js";
import { StampBatch } from "../../../effects/index.js";
import type { MapLineKind } from "../../symbols/map-line.js";
import { coastLines } from "../../symbols/map-lines.js";
import { setRwrContacts } from "../cruise-music.js";
import { addPanel, type Display, GREEN, SH, WHITE } from "../hud-style.js";
import { addScrollingLines, type LineLook } from "../scrolling-lines.js";
import { stampLine } from "../symbol-sheet.js";
import { drawFriends, drawWaypoints } from "./friends.js";
import { SCOPE, scope, updateScope } from "./scope.js";
import { addScopeFace } from "./scope-face.js";
import { addSearchCircle } from "./search-circle.js";
import {
  drawContacts,
  drawGuidance,
  drawLocks,
  drawMissiles,
  drawNotchGuides,
  THIN_LINE,
} from "./threats.js";

/** Room between the square's centre and the screen's right and bottom edges, px. */
const INSET = 160;

/** The land's lines, the faint ones too with a rim that lets them show over a town. */
const landLine = (kind: MapLineKind, alpha: number): LineLook => ({
  kind,
  colour: WHITE,
  alpha,
  rim: 0.7 * alpha,
});
const LAND: readonly LineLook[] = [
  landLine("coast", 0.42),
  landLine("river", 0.14),
  landLine("border", 0.22),
  landLine("rim", 0.32),
  landLine("wall", 0.6),
  landLine("hatch", 0.13),
];

const holdInSquare = (value: number): number => clamp(value, -SCOPE, SCOPE);

/** What part of the land is on the screen. */
function drawViewBox(marks: StampBatch): void {
  const { k } = scope;
  const { x, y } = playerCentre();
  const left = holdInSquare((camera.x - x) * k);
  const top = holdInSquare((camera.y - y) * k);
  const right = holdInSquare((camera.x + view.w - x) * k);
  const bottom = holdInSquare((camera.y + view.h / VIEW_SQUASH - y) * k);
  if (right <= left || bottom <= top) return;
  const line = (x0: number, y0: number, x1: number, y1: number): void =>
    stampLine(marks, THIN_LINE, { x: x0, y: y0 }, { x: x1, y: y1 }, GREEN, 128);
  line(left, top, right, top);
  line(left, bottom, right, bottom);
  line(left, top, left, bottom);
  line(right, top, right, bottom);
}

/** `rightEdge` stands at the screen's upper right corner. */
export function addWarningReceiver(rightEdge: Container): Display {
  const square = new Container({ label: "rwr", position: { x: -INSET, y: SH - INSET } });
  const clipped = new Container();
  const mask = new Graphics().rect(-SCOPE, -SCOPE, 2 * SCOPE, 2 * SCOPE).fill(0xffffff);
  clipped.mask = mask;
  const land = addScrollingLines(clipped, SCOPE, LAND);
  const search = addSearchCircle(clipped);
  const [face, units, things, words] = Array.from({ length: 4 }, () => new Container());
  const faceParts = addScopeFace(clipped, face, words);
  const unitMarks = new StampBatch(units, "units");
  const marks = new StampBatch(things, "marks");
  const content = new Container();
  content.addChild(clipped, mask, face, units, things, words);
  const panel = addPanel(square, -SCOPE, -SCOPE, 2 * SCOPE, 2 * SCOPE, content);
  rightEdge.addChild(square);
  function drawMarks(): void {
    unitMarks.begin();
    marks.begin();
    drawViewBox(marks);
    const guided = drawGuidance(marks);
    drawNotchGuides(marks);
    drawLocks(marks);
    drawWaypoints(marks);
    drawFriends(marks);
    const contacts = drawContacts(marks, unitMarks);
    const missiles = drawMissiles(marks);
    unitMarks.end();
    marks.end();
    setRwrContacts(guided + contacts + missiles);
  }
  return {
    panel,
    update(theatre) {
      updateScope();
      land.update(coastLines(theatre), playerCentre(), scope);
      search();
      faceParts.update();
      drawMarks();
    },
  };
}
