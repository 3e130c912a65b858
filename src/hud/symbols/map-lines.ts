/**
 * The theatre's line picture for the warning receiver: coasts, river banks, sector borders, and the canyon's rims or the
 * mountain wall. It is worked out once for each theatre made, in short pieces that a display picks from.
 */

import { THEATER_SIZE } from "../../core/constants.js";
import type { Island } from "../../core/world/island.js";
import type { Theatre } from "../../core/world/theatre.js";
import type { Polygon } from "../../landscape/landmass/landmass.js";
import type { River } from "../../landscape/rivers/river.js";
import { lakeSlit, landAt } from "../../world/index.js";
import { landformLines } from "./landform-lines.js";
import type { AddLine, MapLine, MapLineKind } from "./map-line.js";

/** Longer runs are cut, so that a display only touches what lies near. */
const RUN_POINTS = 24;
/** Half the width of a river whose own isn't known. */
const PLAIN_RIVER = 20;
/** Land this far on both sides makes an edge a border. */
const BESIDE = 60;
/** An edge this near to the map's edge lies on it. */
const ON_EDGE = 2;

const cache: { made: number; lines: MapLine[] } = { made: 0, lines: [] };

/** The lines of the theatre as it is now; the flown world must have been set up from it. */
export function coastLines(theatre: Theatre | null): readonly MapLine[] {
  if (!theatre || theatre.theatresMade === 0) return [];
  if (cache.made !== theatre.theatresMade) {
    cache.made = theatre.theatresMade;
    cache.lines = makeLines(theatre);
  }
  return cache.lines;
}

function makeLines({ islands, landmass }: Theatre): MapLine[] {
  const lines: MapLine[] = [];
  const add: AddLine = (pts, kind) => {
    for (let k = 0; k + 2 < pts.length; k += 2 * (RUN_POINTS - 1))
      lines.push(lineOf(pts.slice(k, k + 2 * RUN_POINTS), kind));
  };
  const seaIslands = islands.filter((island) => !island.landmass);
  for (const run of edgeRuns(landmass?.outline ?? [], isShore)) add(run, "coast");
  for (const { points } of seaIslands) for (const run of edgeRuns(points)) add(run, "coast");
  for (const river of landmass?.rivers ?? []) addBanks(river, add);
  for (const { rivers } of seaIslands) for (const river of rivers) addBanks(river, add);
  for (const sector of islands) if (sector.landmass) addBorders(sector, add);
  landformLines(add);
  return lines;
}

/** Whole outlines for the navigation map: a sector's is a border, a sea island's a coast. */
export function outlineLines({ islands }: Theatre): MapLine[] {
  return islands.flatMap(({ points, landmass }) =>
    edgeRuns(points, landmass ? isShore : undefined).map((run) => lineOf(run, landmass ? "border" : "coast")),
  );
}

function lineOf(pts: number[], kind: MapLineKind): MapLine {
  const line: MapLine = { pts, kind, x0: Infinity, y0: Infinity, x1: -Infinity, y1: -Infinity };
  for (let k = 0; k < pts.length; k += 2) {
    line.x0 = Math.min(line.x0, pts[k]);
    line.x1 = Math.max(line.x1, pts[k]);
    line.y0 = Math.min(line.y0, pts[k + 1]);
    line.y1 = Math.max(line.y1, pts[k + 1]);
  }
  return line;
}

type Corner = Polygon[number];

/** The mainland's outline runs round a lake through a slit that no map shows. */
function isShore(a: Corner, b: Corner): boolean {
  return !lakeSlit(a, b);
}

/** The closed outline's edges that count, joined into runs: flat x, y. */
function edgeRuns(outline: Polygon, counts?: (a: Corner, b: Corner) => boolean): number[][] {
  const runs: number[][] = [];
  let run: number[] = [];
  outline.forEach((a, i) => {
    const b = outline[(i + 1) % outline.length];
    if (counts && !counts(a, b)) {
      run = [];
      return;
    }
    if (run.length === 0) {
      run.push(a.x, a.y);
      runs.push(run);
    }
    run.push(b.x, b.y);
  });
  return runs;
}

/** Both banks of a river. */
function addBanks({ pts, hw }: River, add: AddLine): void {
  const last = pts.length / 2 - 1;
  const left: number[] = [];
  const right: number[] = [];
  for (let i = 0; i <= last; i++) {
    const from = 2 * Math.max(0, i - 1);
    const to = 2 * Math.min(last, i + 1);
    const dx = pts[to] - pts[from];
    const dy = pts[to + 1] - pts[from + 1];
    const aside = (hw[i] || PLAIN_RIVER) / (Math.hypot(dx, dy) || 1);
    left.push(pts[2 * i] - dy * aside, pts[2 * i + 1] + dx * aside);
    right.push(pts[2 * i] + dy * aside, pts[2 * i + 1] - dx * aside);
  }
  add(left, "river");
  add(right, "river");
}

function isOnMapEdge(a: Corner, b: Corner): boolean {
  return [0, THEATER_SIZE].some(
    (edge) =>
      (Math.abs(a.x - edge) < ON_EDGE && Math.abs(b.x - edge) < ON_EDGE) ||
      (Math.abs(a.y - edge) < ON_EDGE && Math.abs(b.y - edge) < ON_EDGE),
  );
}

/** A sector's edges against its neighbours and the map's edge; its shores are the coast's. */
function addBorders({ points }: Island, add: AddLine): void {
  const isBorder = (a: Corner, b: Corner): boolean => {
    if (!isShore(a, b)) return false;
    if (isOnMapEdge(a, b)) return true;
    const length = Math.hypot(b.x - a.x, b.y - a.y) || 1;
    const nx = (-(b.y - a.y) / length) * BESIDE;
    const ny = ((b.x - a.x) / length) * BESIDE;
    const x = (a.x + b.x) / 2;
    const y = (a.y + b.y) / 2;
    return landAt(x + nx, y + ny) && landAt(x - nx, y - ny);
  };
  for (const run of edgeRuns(points, isBorder)) add(run, "border");
}
