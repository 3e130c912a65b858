/** HUD, laptop and cockpit services that others already call and nobody has built yet. Each lets the game go on. */

import { type Graphics, Text } from "pixi.js";
import type { TheaterManager } from "../theatre/index.js";
import type { WeaponRecord } from "./payload/weapon-record.js";

// The flight HUD.
/** The one flight HUD. Others word, place and show its lock text. */
export class HUD {
  readonly missileTargetText = new Text({ text: "", visible: false });
  readonly missileTargetTextGlow1 = new Text({ text: "", visible: false });
  readonly missileTargetTextGlow2 = new Text({ text: "", visible: false });
  /** Draws everything anew, the last step of every frame. */
  update(_fps: number, _theatre: TheaterManager): void {}
}
/** The multi-function display. */
export const mfd: { page: "home" | "weapon" | "waypoint" } = { page: "home" };
/** The next weapon, or the one at a place in the jet's list. */
export function mfdWeaponPress(_place?: number): void {}
export function mfdWaypointPress(): void {}

export type TacticalIcon = "aircraft" | "ground" | "structure" | "sam" | "fighter" | "turret" | "dot";
/** The one set of map symbols, for the renderer's graphics and for a 2D canvas; angles in radians. */
export const TacticalIcons = {
  drawIconGraphics(
    _graphics: Graphics,
    _type: TacticalIcon,
    _x: number,
    _y: number,
    _rotation: number,
    _color: number,
    _size = 6,
    _alpha = 1,
    _bold = false,
  ): void {},
  drawIconSurface(
    _context: CanvasRenderingContext2D,
    _type: TacticalIcon,
    _x: number,
    _y: number,
    _rotation: number,
    _color: string,
    _size = 6,
  ): void {},
};

// Music for calm flying.
export function updateCruiseMusic(): void {}
export function resetCruiseMusic(): void {}
/** A side mission holds the music off. */
export function setCruiseHold(_on: boolean): void {}

// The pause cockpit.
export function showCockpit(_theatre: TheaterManager): void {}
export function hideCockpit(): void {}

// The laptop.
export type ScreenName = "main" | "theater" | "payload" | "wiki";
export function showMenu(_screen: ScreenName, _theatre: TheaterManager | null = null): void {}
/** Lifts the black that a sortie's end left. */
export function liftSortieFade(_ms = 1000): void {}
export function showBanner(_title: string, _lines: readonly string[] = [], _ms = 5000): void {}
export function hideBanner(): void {}
/** The theatre's briefing, weather and news, for the laptop's card. */
export function theatreCardContent(_theatreName: string, _push = "north"): DocumentFragment {
  return document.createDocumentFragment();
}
/** The class that colours a card by the mission's season. */
export function seasonClass(): string {
  return "season-1";
}

/** What the flight carries. */
class PayloadManager {
  weapons: WeaponRecord[] = [];
  async loadPayloads(): Promise<void> {}
  /** Puts the flight lead's load on the jet. */
  applyToPlayer(): void {}
  /** Releases what the rank allows; the names released now. */
  refreshUnlocks(): string[] {
    return [];
  }
  resetUnlocks(): void {}
  exportLoadouts(): unknown {
    return null;
  }
  importLoadouts(_saved: unknown): void {}
  /** Weapon name to count, without the cannon. */
  wingmanLoadout(): Record<string, number> {
    return {};
  }
  droneLoadout(_id: "lead" | "wing" = "lead"): Record<string, number> {
    return {};
  }
}
export const payloadManager = new PayloadManager();
