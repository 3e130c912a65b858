/** What the enemy builds beside a runway: a row of shelters with most of the island's fighters, and a SAM site. */

import { AIRPORT_UPM } from "../../core/airfields/airfield-scales.js";
import type { Airport } from "../../core/airfields/airport.js";
import { inAirport, runwayCoords, runwayPoint } from "../../core/airfields/airport-geometry.js";
import { gameState } from "../../core/campaign/game-state.js";
import { compoundSprites } from "../../core/pictures/compound-sprites.js";
import type { Compound, CompoundPart, EnemyFighter } from "../../core/world/world-target.js";
import { buildCompound, giveShelter, isShelter, newCompound, snapTo45 } from "../../enemy/index.js";
import { interceptorShare, sectorZone } from "../balance/zones.js";
import type { IslandCounts } from "./island-counts.js";
import { extraSamSites } from "./reinforcements.js";
import { hasLayout, type Site } from "./site.js";

/** Places beside the runway in the order in which they are tried, metres: along from its middle, then across. */
const SHELTER_ALONG = [-95, 95, -60, 60];
const SHELTER_ACROSS = [-118, -135];
const SAM_ALONG = [95, 170, -95, -170, 20, -20];
const SAM_ACROSS = [-130, -160];
/** From the threshold to the runway's middle, metres. */
const HALF_RUNWAY = 150;
/** A taxiway ends this far left of the runway's centre line, metres. */
const TAXIWAY_END = -12;

/** Ground kept free round a pad: metres round its corners, and world units round its own and others' middles. */
const PAD_MARGIN_M = 6;
const PAD_MARGIN = 60;
const OTHER_COMPOUND_R = 650;
const AIRFIELD_MARGIN = 20;

type AirfieldCompound = "airfield_shelters" | "airfield_sam";

/** Builds a compound beside a runway at the first place that has room. */
function placeBesideRunway(
  site: Site,
  airport: Airport,
  type: AirfieldCompound,
  suffix: number,
  destroyed: ReadonlySet<string>,
): Compound | null {
  const [alongs, acrosses] =
    type === "airfield_shelters" ? [SHELTER_ALONG, SHELTER_ACROSS] : [SAM_ALONG, SAM_ACROSS];
  const pad = compoundSprites.layouts[type]?.pad;
  if (!pad) return null;
  const landing = (Math.atan2(airport.dir.y, airport.dir.x) * 180) / Math.PI;
  const clearR = (Math.hypot(pad.w, pad.h) / 2) * AIRPORT_UPM + PAD_MARGIN;
  for (const along of alongs)
    for (const across of acrosses) {
      const spot = runwayPoint(airport, (HALF_RUNWAY + along) * AIRPORT_UPM, across * AIRPORT_UPM);
      const rotDeg = snapTo45(landing);
      if (!hasRoomForPad(site, spot.x, spot.y, rotDeg, pad, clearR)) continue;
      const id = `${site.island.name}-${type}-${suffix}`;
      const compound = newCompound(type, id, spot.x, spot.y, 0, destroyed);
      Object.assign(compound, { rotDeg, clearR, airport: airport.id });
      buildCompound(compound, destroyed, site.zone);
      site.island.structures.push(compound);
      return compound;
    }
  return null;
}

function hasRoomForPad(
  site: Site,
  x: number,
  y: number,
  rotDeg: number,
  pad: { w: number; h: number },
  clearR: number,
): boolean {
  const turn = (rotDeg * Math.PI) / 180;
  const halfW = (pad.w / 2 + PAD_MARGIN_M) * AIRPORT_UPM;
  const halfH = (pad.h / 2 + PAD_MARGIN_M) * AIRPORT_UPM;
  for (const [u, v] of [
    [0, 0],
    [-1, -1],
    [1, -1],
    [1, 1],
    [-1, 1],
  ]) {
    const px = x + u * halfW * Math.cos(turn) - v * halfH * Math.sin(turn);
    const py = y + u * halfW * Math.sin(turn) + v * halfH * Math.cos(turn);
    if (!site.isInland(px, py) || !site.isDry(px, py, PAD_MARGIN)) return false;
    if (site.island.airports.some((airport) => inAirport(airport, px, py, AIRFIELD_MARGIN))) return false;
  }
  return site.island.structures.every(
    (other) =>
      other.unplaced || Math.hypot(other.x - x, other.y - y) > clearR + (other.clearR ?? OTHER_COMPOUND_R),
  );
}

/** The way to the runway runs from the gate straight across. Returns where it meets it, from the threshold. */
function connectToRunway(compound: Compound, airport: Airport): number {
  const gate = compound.gate ?? compound;
  const { along } = runwayCoords(airport, gate.x, gate.y);
  const end = runwayPoint(airport, along, TAXIWAY_END * AIRPORT_UPM);
  compound.taxiway = { kind: "taxiway", pts: [gate.x, gate.y, end.x, end.y] };
  return along;
}

/** Gives an island's airfields their shelters and one of them a SAM site of its own. */
export function placeAirbase(site: Site, counts: IslandCounts): void {
  const { airports } = site.island;
  if (site.held || !gameState.militaryBases || counts.fighters === 0 || !hasLayout("airfield_shelters"))
    return;
  const rows: { row: Compound; airport: Airport }[] = [];
  airports.forEach((airport, i) => {
    const row = placeBesideRunway(site, airport, "airfield_shelters", i + 1, site.destroyed);
    if (!row) return;
    row.entry = { along: connectToRunway(row, airport) };
    rows.push({ row, airport });
  });
  shelterFighters(site, rows);
  if (rows.length > 0 && counts.sams + extraSamSites(site, counts) > 0)
    moveSamToAirfield(site, rows[0].airport);
}

/** Most fighters wait in the shelters; one, or two of four and more, stay on patrol. */
function shelterFighters(site: Site, rows: readonly { row: Compound; airport: Airport }[]): void {
  const { airTargets } = site.island;
  const shelters = rows.flatMap(({ row, airport }) =>
    row.parts.filter(isShelter).map((shelter) => ({ shelter, airport })),
  );
  if (shelters.length === 0) return;
  const count = airTargets.length >= 4 ? airTargets.length - 2 : airTargets.length - 1;
  for (let i = 0; i < count; i++) {
    const { shelter, airport } = shelters[i % shelters.length];
    const fighter = airTargets.pop()!;
    giveShelter(fighter, shelter, airport);
    if (!shelter.alive) Object.assign(fighter, { alive: false, health: 0, preDestroyed: true });
  }
}

/**
 * The island's last SAM site stands at the airfield instead; if it was destroyed, so is the new one. In old saves a won
 * sector lacks the difficulty's sites, but what stood at its airfield stays, as a ruin: roads lead round it.
 */
function moveSamToAirfield(site: Site, airport: Airport): void {
  const { samSites, name } = site.island;
  const isLost = !samSites.at(-1)?.alive;
  const destroyed = isLost ? new Set([`${name}-airfield_sam-1`]) : site.destroyed;
  const launchers = placeBesideRunway(site, airport, "airfield_sam", 1, destroyed);
  if (!launchers) return;
  connectToRunway(launchers, airport);
  samSites.pop();
}

/** A sector's sheltered fighters in the order in which they scramble: every door, then every second in line … */
function scrambleOrder(structures: readonly Compound[]): EnemyFighter[] {
  const lines = structures
    .flatMap(({ parts }) => parts)
    .filter((part): part is CompoundPart & { fighter: EnemyFighter } => Boolean(part.fighter))
    .map((part) => [part.fighter, ...(part.queue ?? [])]);
  const order: EnemyFighter[] = [];
  for (let place = 0; lines.some((line) => place < line.length); place++)
    for (const line of lines) if (place < line.length) order.push(line[place]);
  return order;
}

/** Spreads the interceptors' slots evenly over a line of fighters. */
function markInterceptors(fighters: readonly EnemyFighter[], share: number): void {
  fighters.forEach((fighter, i) => {
    if (Math.floor((i + 1) * share) > Math.floor(i * share)) fighter.fastSlot = fighter.fast = true;
  });
}

/** In the later missions some of a sector's fighters are interceptors. */
export function assignInterceptors({ island, sector, held }: Site): void {
  if (!sector || held) return;
  const share = interceptorShare(gameState.mission, sectorZone(island.x, island.y));
  markInterceptors(scrambleOrder(island.structures), share.shelters);
  markInterceptors(island.airTargets, share.patrols);
}
