/** MSN: how far the mission is, and whose land lies below. */

import { gameState } from "../../../core/campaign/game-state.js";
import { isSecured } from "../../../core/campaign/mission.js";
import { playerCentre } from "../../../core/jet/player.js";
import { contestedSector } from "../../../missions/index.js";
import { islandNamed, theaterManager } from "../../../theatre/index.js";
import { landNameAt } from "../../../world/index.js";
import { as, bar, type CockpitPage, line, type Piece } from "../page.js";

export const MSN: CockpitPage = { id: "ckMsn", header: ["MSN", "SECT"], footer: ["PLAN"], write: writeMsn };

/** Sectors secured, and all there are. */
export const sectorCount = (): readonly [secured: number, total: number] => [
  gameState.sectorsSecured.length,
  theaterManager.islands.length,
];

/** Whose a sector is; null: the sea. */
export function sectorState(name: string | null): Piece {
  if (name === null) return as("dim", "FEET WET");
  if (contestedSector(name)) return as("red", "CONTESTED");
  if (isSecured(name)) return as("cyan", "SECURED");
  const airports = islandNamed(name)?.airports ?? [];
  const isCleared = airports.length > 0 && airports.every(({ landingEnabled }) => landingEnabled);
  return isCleared ? as("cyan", "CLEARED") : as("red", "HOSTILE");
}

export function writeMsn(): Piece[] {
  const [secured, total] = sectorCount();
  const name = landNameAt(playerCentre());
  return [
    line("SECTORS ", as("strong", `${secured}/${total}`)),
    line(bar(total ? secured / total : 0)),
    as("small", name?.toUpperCase() ?? "OVER WATER"),
    sectorState(name),
  ];
}
