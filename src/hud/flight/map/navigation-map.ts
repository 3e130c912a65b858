/** The navigation map: the theatre's relief moving under the jet, with the ways home and what is worth a strike. */

import { Container, Graphics, Sprite, Texture } from "pixi.js";
import { THEATER_SIZE } from "../../../core/constants.js";
import { player } from "../../../core/jet/player.js";
import { terrainMask } from "../../../core/screen/layers.js";
import type { Theatre } from "../../../core/world/theatre.js";
import { StampBatch } from "../../../effects/index.js";
import type { ReliefMap } from "../../../landscape/relief-map/relief-map.js";
import type { MapLine } from "../../symbols/map-line.js";
import { outlineLines } from "../../symbols/map-lines.js";
import { hudRangeFactor } from "../hud-range.js";
import { addPanel, type Display, GREEN, SH, WHITE } from "../hud-style.js";
import { addPainting, cssColour } from "../painting.js";
import { scopeRange } from "../receiver/scope.js";
import { addScrollingLines, type LineLook } from "../scrolling-lines.js";
import { drawBases, drawEnemies, drawFlight, MAP_HALF, map } from "./map-marks.js";

const SIDE = 2 * MAP_HALF;
const LEFT = 425;
const TOP = SH - 210;
/** World units across the map for a range factor of 1. */
export const RANGE = 125_000;
/** A winter's snow would outshine the symbols on it. */
const RELIEF_TINT = 0xb4b4b4;
/** The relief is clear where the sea is: ground below the display would look like land on it. */
const SEA = { color: 0x06141f, alpha: 0.7 } as const;
/** The map's picture shows this far inside the frame, px. */
const INSIDE_FRAME = 3;

const OUTLINES: readonly LineLook[] = [
  { kind: "border", colour: 0x1f3a1f, alpha: 0.8 },
  { kind: "coast", colour: 0xc2b280, alpha: 0.6 },
];

export function addNavigationMap(layer: Container): Display {
  const clipped = new Container();
  terrainMask.rect(INSIDE_FRAME, INSIDE_FRAME, SIDE - 2 * INSIDE_FRAME, SIDE - 2 * INSIDE_FRAME).fill(WHITE);
  clipped.mask = terrainMask;
  const sea = new Graphics().rect(0, 0, SIDE, SIDE).fill(SEA);
  const land = new Container({ position: { x: MAP_HALF, y: MAP_HALF } });
  const relief = addRelief(land);
  const outlines = addOutlines(land);
  const things = new Container({ position: { x: MAP_HALF, y: MAP_HALF } });
  clipped.addChild(sea, land, things);
  const marks = new StampBatch(things, "mapMarks");
  addPainting(things, SIDE, SIDE, paintOwnPlace);
  const content = new Container({ position: { x: LEFT, y: TOP } });
  content.addChild(clipped, terrainMask);
  const panel = addPanel(layer, LEFT, TOP, SIDE, SIDE, content);
  return {
    panel,
    update(theatre) {
      map.k = SIDE / (RANGE * hudRangeFactor());
      relief(theatre?.reliefCanvas ?? null);
      outlines(theatre);
      marks.begin();
      drawBases(marks);
      drawFlight(marks);
      drawEnemies(marks);
      marks.end();
    },
  };
}

/** The jet, and the warning receiver's reach round it: both zoom together. */
function paintOwnPlace(context: CanvasRenderingContext2D): void {
  context.strokeStyle = cssColour(GREEN, 0.55);
  context.lineWidth = 1;
  context.beginPath();
  context.arc(0, 0, (scopeRange() / hudRangeFactor()) * (SIDE / RANGE), 0, 2 * Math.PI);
  context.stroke();
  context.beginPath();
  context.arc(0, 0, 3, 0, 2 * Math.PI);
  context.fillStyle = cssColour(0x00e5ff);
  context.fill();
  context.strokeStyle = cssColour(0x003040);
  context.stroke();
}

/** The relief picture: with a mainland its larger version, which goes on past the theatre's edges. */
function addRelief(land: Container): (picture: ReliefMap | null) => void {
  const sprite = land.addChild(new Sprite({ visible: false, tint: RELIEF_TINT }));
  let shown: ReliefMap | null = null;
  let pad = 0;
  return (picture) => {
    if (picture !== shown) {
      if (shown) sprite.texture.destroy(true);
      shown = picture;
      pad = picture?.wide?.pad ?? 0;
      sprite.texture = picture ? Texture.from(picture.wide?.canvas ?? picture.canvas) : Texture.EMPTY;
      // The picture is shown much smaller than it is: without these its mountains would glitter as they move.
      sprite.texture.source.autoGenerateMipmaps = picture !== null;
      sprite.visible = picture !== null;
    }
    if (!picture) return;
    const pixel = (map.k * THEATER_SIZE) / picture.canvas.width;
    sprite.scale.set(pixel);
    sprite.position.set(-player.x * map.k - pad * pixel, -player.y * map.k - pad * pixel);
  };
}

function addOutlines(land: Container): (theatre: Theatre | null) => void {
  const shown = addScrollingLines(land, MAP_HALF, OUTLINES);
  let madeFor = 0;
  let lines: readonly MapLine[] = [];
  return (theatre) => {
    if (theatre && theatre.theatresMade !== madeFor) {
      madeFor = theatre.theatresMade;
      lines = outlineLines(theatre);
    }
    shown.update(lines, player, map);
  };
}
