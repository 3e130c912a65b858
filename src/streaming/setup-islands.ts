/**
 * Lays the flown world out from the theatre: at a new game, a load, the next mission and every launch. The terrain
 * itself is built later, frame by frame. A launch over the same land keeps all ground that stands already.
 */

import { Sprite } from "pixi.js";
import type { Airport } from "../core/airfields/airport.js";
import { airportSpriteParams } from "../core/airfields/airport-geometry.js";
import { gameState } from "../core/campaign/game-state.js";
import { SHOW_ENEMIES, UNSQUASH } from "../core/constants.js";
import { player } from "../core/jet/player.js";
import { takeoffPoint } from "../core/jet/takeoff-point.js";
import { airportLayer } from "../core/screen/layers.js";
import type { Island } from "../core/world/island.js";
import type { Theatre } from "../core/world/theatre.js";
import { worldAirports, worldTargets } from "../core/world/world-lists.js";
import { fitSeaPatrol, preparePad, resetCompoundLayers, resetRoadnet } from "../enemy/index.js";
import { takeAllBack } from "../terrain/index.js";
import type { TerrainPiece } from "../terrain/terrain-piece.js";
import { holdsOut } from "../theatre/index.js";
import { builtIslands, terrainIslands } from "../world/ground-lift.js";
import {
  addPieceArt,
  airfieldPicture,
  clearBridges,
  clearPieceArt,
  clearTerrainTiles,
  clearTreeGrid,
  rebuildScenery,
  registerBridges,
  roadOptions,
  setGroundRelief,
  setLandShapes,
} from "../world/index.js";
import { clearTerrainBuilds, queueTerrain } from "./terrain-builds.js";

/** What the flown world is laid out from. */
type TheatreLand = Pick<Theatre, "islands" | "landmass" | "reliefCanvas">;

function piecesOf({ islands, landmass }: TheatreLand): TerrainPiece[] {
  const pieces: TerrainPiece[] = islands.flatMap((island): TerrainPiece[] => island.pieces ?? [island]);
  return [...pieces, ...(landmass?.outerPieces ?? [])].sort((a, b) => a.y - b.y);
}

/** A picture turned to the runway's heading; the flying lifts it onto the terrain every tick. */
function airfieldSprite(airport: Airport): Sprite {
  const { ax, ay, scale } = airportSpriteParams(airport.heading);
  const sprite = new Sprite(airfieldPicture(airport));
  sprite.anchor.set(ax, ay);
  sprite.scale.set(scale, scale * UNSQUASH);
  return sprite;
}

/** A field opens when its sector is clear, and stays open whatever has driven into it since. */
function openAirfields(island: Island): void {
  const { sectorsCleared, sectorsSecured } = gameState;
  const isWon = sectorsSecured.includes(island.name) || sectorsCleared?.includes(island.name);
  const isOpen = isWon || !holdsOut(island);
  for (const airport of island.airports) {
    airport.sprite = airfieldSprite(airport);
    airport.sprite.position.set(airport.x, airport.y);
    airportLayer.addChild(airport.sprite);
    if (isOpen && !airport.closed) airport.landingEnabled = true;
    airport.islandName = island.name;
    worldAirports.push(airport);
    if (player.isLandingAtAirport && takeoffPoint.airportId === airport.id) player.airportTarget = airport;
  }
}

/** Parts of an unplaced compound join when its city is built. */
function addTargets(island: Island): void {
  worldTargets.push(...island.groundTargets, ...island.samSites, ...island.seaTargets, ...island.airTargets);
  for (const structure of island.structures) {
    worldTargets.push(structure);
    preparePad(structure);
    if (!structure.unplaced) worldTargets.push(...structure.parts);
  }
}

function clearLand(): void {
  for (const piece of terrainIslands) clearPieceArt(piece);
  clearTerrainTiles();
  clearTerrainBuilds();
  clearTreeGrid();
  takeAllBack();
}

/** Every piece starts flat, with its build in the queue. */
function layPiece(piece: TerrainPiece): void {
  piece.terrain = null;
  piece.keep = null;
  piece.roadOpts = roadOptions;
  addPieceArt(piece);
  queueTerrain(piece);
}

export function setupIslands(theatre: TheatreLand): void {
  const pieces = piecesOf(theatre);
  const isSameLand =
    pieces.length > 0 &&
    pieces.length === terrainIslands.length &&
    pieces.every((piece, i) => piece === terrainIslands[i]);
  setLandShapes(theatre.islands);
  setGroundRelief(theatre.reliefCanvas);
  rebuildScenery();
  if (!isSameLand) clearLand();
  for (const { sprite } of worldAirports) sprite?.destroy();
  resetCompoundLayers();
  worldAirports.length = 0;
  worldTargets.length = 0;
  clearBridges();
  const afloat = theatre.islands.flatMap(({ seaTargets }) => seaTargets);
  for (const island of theatre.islands) {
    openAirfields(island);
    for (const vessel of island.seaTargets) fitSeaPatrol(vessel, afloat);
    if (SHOW_ENEMIES) addTargets(island);
  }
  resetRoadnet(isSameLand);
  if (isSameLand) {
    for (const piece of builtIslands) registerBridges(piece, piece.terrain!);
    return;
  }
  terrainIslands.length = 0;
  terrainIslands.push(...pieces);
  pieces.forEach(layPiece);
}
