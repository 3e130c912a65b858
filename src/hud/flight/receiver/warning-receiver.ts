/** The warning receiver: at one glance the land, friends, threats and missiles round the jet. */

import { Container, Graphics } from "pixi.js";
import { VIEW_SQUASH } from "../../../core/constants.js";
import type { Point } from "../../../core/geometry.js";
import { playerCentre } from "../../../core/jet/player.js";
import { clamp } from "../../../core/numbers.js";
import { camera, view } from "../../../core/screen/camera.js";
import { StampBatch } from "../../../effects/index.js";
import type { MapLineKind } from "../../symbols/map-line.js";
import { coastLines } from "../../symbols/map-lines.js";
import { setRwrContacts } from "../cruise-music.js";
import { addPanel, type Display, GREEN, SH, WHITE } from "../hud-style.js";
import { addScrollingLines, type LineLook } from "../scrolling-lines.js";
import { addSearchCircle } from "../search-circle.js";
import { stampLine } from "../symbol-sheet.js";
import { drawFriends, drawWaypoints } from "./friends.js";
import { SCOPE, scope, updateScope } from "./scope.js";
import { addScopeFace } from "./scope-face.js";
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

/** Moves a point of the display that lies outside its square to the nearest edge. */
function holdInSquare(point: Point): void {
  point.x = clamp(point.x, -SCOPE, SCOPE);
  point.y = clamp(point.y, -SCOPE, SCOPE);
}

/** The view box's corners. */
const upperLeft = { x: 0, y: 0 };
const upperRight = { x: 0, y: 0 };
const lowerLeft = { x: 0, y: 0 };
const lowerRight = { x: 0, y: 0 };

/** What part of the land is on the screen. */
function drawViewBox(marks: StampBatch): void {
  const { k } = scope;
  const { x, y } = playerCentre();
  upperLeft.x = (camera.x - x) * k;
  upperLeft.y = (camera.y - y) * k;
  lowerRight.x = (camera.x + view.w - x) * k;
  lowerRight.y = (camera.y + view.h / VIEW_SQUASH - y) * k;
  holdInSquare(upperLeft);
  holdInSquare(lowerRight);
  if (lowerRight.x <= upperLeft.x || lowerRight.y <= upperLeft.y) return;
  upperRight.x = lowerRight.x;
  upperRight.y = upperLeft.y;
  lowerLeft.x = upperLeft.x;
  lowerLeft.y = lowerRight.y;
  stampLine(marks, THIN_LINE, upperLeft, upperRight, GREEN, 128);
  stampLine(marks, THIN_LINE, lowerLeft, lowerRight, GREEN, 128);
  stampLine(marks, THIN_LINE, upperLeft, lowerLeft, GREEN, 128);
  stampLine(marks, THIN_LINE, upperRight, lowerRight, GREEN, 128);
}

/** `rightEdge` stands at the screen's upper right corner. */
export function addWarningReceiver(rightEdge: Container): Display {
  const square = new Container({ label: "rwr", position: { x: -INSET, y: SH - INSET } });
  const clipped = new Container();
  const mask = new Graphics().rect(-SCOPE, -SCOPE, 2 * SCOPE, 2 * SCOPE).fill(0xffffff);
  clipped.mask = mask;
  const land = addScrollingLines(clipped, SCOPE, LAND);
  const search = addSearchCircle(clipped, SCOPE);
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
  // Called from a list, each is compiled by itself, as the frame's turns are.
  const parts: readonly (() => void)[] = [faceParts.update, drawMarks];
  return {
    panel,
    update(theatre) {
      updateScope();
      land.update(coastLines(theatre), playerCentre(), scope);
      search(playerCentre(), scope);
      for (let i = 0; i < parts.length; i++) parts[i]();
    },
  };
}
