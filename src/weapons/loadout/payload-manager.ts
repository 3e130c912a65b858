/**
 * What the flight carries: the weapon table, the four loadouts with the rules of what fits where, and which weapons the
 * campaign has released. The payload page draws it and is told of every change.
 */

import { weaponNamed } from "../../core/arsenal/arsenal.js";
import { CANNON } from "../../core/arsenal/guns-and-bombs.js";
import { gameState } from "../../core/campaign/game-state.js";
import { allWeaponsUnlocked, campaignRank, cannonRounds } from "../../core/campaign/mission.js";
import { isUnlockAllSeed } from "../../core/campaign/test-seeds.js";
import { player } from "../../core/jet/player.js";
import { CM_STOCK, DRONE_BAY, DRONE_RANK } from "../../core/sortie/weapon-constants.js";
import { wingmanStillOut } from "../../friendly/index.js";
import {
  isDroneSlot,
  LOADOUT_SLOTS,
  type Loadout,
  type LoadoutSlot,
  noWeapons,
  readCounts,
  type SavedLoadout,
  totalOf,
} from "./loadout.js";
import {
  HARDPOINT_KINDS,
  type HardpointCounts,
  type HardpointKind,
  type WeaponRecord,
} from "./weapon-record.js";
import { parsePayloadsCsv } from "./weapon-table.js";

/** Once released it sits on both wingtips of both jets. */
export const FIXED_9X = "AIM-9X Sidewinder";

/** How many of a weapon one of the drone's hardpoints holds. */
const droneRack = (name: string): number => weaponNamed(name).droneRack ?? 0;

/** Where a weapon other than the wingtips' may go, in the order in which MAX deals it out. */
const LOADED_KINDS: readonly HardpointKind[] = ["door", "bay", "wing"];

type SavedLoadouts = Partial<Record<LoadoutSlot | "drone", SavedLoadout>>;

class PayloadManager {
  /** In the table's order, which is that of every list. */
  weapons: WeaponRecord[] = [];
  readonly loadouts: Readonly<Record<LoadoutSlot, Loadout>> = {
    lead: new Map(),
    wing: new Map(),
    leadDrone: new Map(),
    wingDrone: new Map(),
  };
  /** The loadout that the page shows and edits. */
  slot: LoadoutSlot = "lead";
  /** Hardpoints of each kind on a jet, and those taken in the shown loadout. */
  readonly hardpointSlots: Readonly<HardpointCounts> = { wingtip: 2, door: 2, bay: 2, wing: 4 };
  readonly usedSlots: HardpointCounts = noWeapons();
  /** Pounds, with racks. */
  readonly maxWeight = 22_000;
  currentWeight = 0;
  /** The weapon previewed on the page. */
  activeWeapon: string | null = null;
  /** Draws the page anew. */
  redraw: () => void = () => {};

  get selectedWeapons(): Loadout {
    return this.loadouts[this.slot];
  }

  get fixedCannonQty(): number {
    return cannonRounds();
  }

  /** Reads the weapon table. A missing or damaged one stops the boot: the jet would have its gun alone. */
  async loadPayloads(): Promise<void> {
    const response = await fetch(`payloads.csv?v=${Date.now()}`);
    if (!response.ok) throw new Error(`payloads.csv could not be loaded (${response.status})`);
    const text = await response.text();
    try {
      this.setWeapons(parsePayloadsCsv(text));
    } catch (cause) {
      throw new Error(`payloads.csv does not fit the game: ${(cause as Error).message}`, { cause });
    }
  }

  setWeapons(weapons: WeaponRecord[]): void {
    this.weapons = weapons;
    for (const slot of LOADOUT_SLOTS) {
      this.loadouts[slot].clear();
      for (const { name } of weapons) this.loadouts[slot].set(name, noWeapons());
    }
    this.refreshUnlocks();
    this.selectWeapon(CANNON);
  }

  weapon(name: string): WeaponRecord | undefined {
    return this.weapons.find((weapon) => weapon.name === name);
  }

  selectWeapon(name: string): void {
    this.activeWeapon = name;
    this.redraw();
  }

  // Who can be loaded.

  wingmanUnavailable(): boolean {
    return gameState.wingmanDown !== null || wingmanStillOut();
  }

  dronesUnlocked(): boolean {
    return isUnlockAllSeed() || campaignRank() >= DRONE_RANK;
  }

  /** Shows another loadout; one that is not available stays closed. */
  setSlot(slot: LoadoutSlot): void {
    if (this.wingmanUnavailable() && (slot === "wing" || slot === "wingDrone")) return;
    if (isDroneSlot(slot) && !this.dronesUnlocked()) return;
    this.slot = slot;
    if (isDroneSlot(slot) && !(this.activeWeapon && droneRack(this.activeWeapon))) {
      const first = this.weapons.find(({ name, unlocked }) => unlocked && droneRack(name) > 0);
      if (first) this.activeWeapon = first.name;
    }
    this.calculateStats();
  }

  // What fits where, in the shown loadout.

  totalQty(name: string, slot: LoadoutSlot = this.slot): number {
    const counts = this.loadouts[slot].get(name);
    return counts ? totalOf(counts) : 0;
  }

  rackOf(weapon: WeaponRecord, kind: HardpointKind): number {
    if (!isDroneSlot(this.slot)) return weapon.rack[kind];
    return kind === "bay" ? droneRack(weapon.name) : 0;
  }

  slotsOf(kind: HardpointKind): number {
    if (!isDroneSlot(this.slot)) return this.hardpointSlots[kind];
    return kind === "bay" ? DRONE_BAY : 0;
  }

  hpTypesFor(weapon: WeaponRecord): HardpointKind[] {
    const kinds = weapon.name === FIXED_9X ? (["wingtip"] as const) : LOADED_KINDS;
    return kinds.filter((kind) => this.rackOf(weapon, kind) > 0);
  }

  /** One more needs a free hardpoint only when the weapon's own are full. */
  roomOn(weapon: WeaponRecord, kind: HardpointKind): boolean {
    const rack = this.rackOf(weapon, kind);
    if (rack === 0) return false;
    const count = this.selectedWeapons.get(weapon.name)?.[kind] ?? 0;
    const needed = Math.ceil((count + 1) / rack) - Math.ceil(count / rack);
    return this.usedSlots[kind] + needed <= this.slotsOf(kind);
  }

  /** Why one more can't be loaded there; null when it can. */
  whyNotOne(weapon: WeaponRecord, kind: HardpointKind): "Stations full" | "Too heavy" | null {
    if (!this.roomOn(weapon, kind)) return "Stations full";
    return this.currentWeight + weapon.mountedWeight > this.maxWeight ? "Too heavy" : null;
  }

  canAddOne(weapon: WeaponRecord, kind: HardpointKind): boolean {
    return this.whyNotOne(weapon, kind) === null;
  }

  isFixed(name: string): boolean {
    return name === FIXED_9X && !isDroneSlot(this.slot);
  }

  /** Both jets carry the released AIM-9X on both wingtips, always. */
  syncFixed(): void {
    const missile = this.weapon(FIXED_9X);
    if (!missile) return;
    const wingtip = missile.unlocked ? missile.rack.wingtip * this.hardpointSlots.wingtip : 0;
    for (const slot of ["lead", "wing"] as const) {
      this.loadouts[slot].set(FIXED_9X, { ...noWeapons(), wingtip });
    }
  }

  /** Weighs the shown loadout and counts its hardpoints. */
  calculateStats(draw = true): void {
    this.syncFixed();
    this.currentWeight = 0;
    Object.assign(this.usedSlots, noWeapons());
    for (const weapon of this.weapons) {
      const counts = this.selectedWeapons.get(weapon.name);
      if (!counts || weapon.name === CANNON) continue;
      for (const kind of HARDPOINT_KINDS) {
        this.currentWeight += counts[kind] * weapon.mountedWeight;
        this.usedSlots[kind] += Math.ceil(counts[kind] / (this.rackOf(weapon, kind) || 1));
      }
    }
    if (draw) this.redraw();
  }

  // The page's controls.

  /** One more or one fewer of a weapon on a hardpoint kind, as far as the limits allow. */
  updateQty(name: string, kind: HardpointKind, delta: 1 | -1): void {
    const weapon = this.weapon(name);
    const counts = this.selectedWeapons.get(name);
    if (!weapon || !counts || name === CANNON || this.isFixed(name)) return;
    this.activeWeapon = name;
    const isAllowed = delta > 0 ? this.canAddOne(weapon, kind) : counts[kind] > 0;
    if (isAllowed) counts[kind] += delta;
    this.calculateStats();
  }

  /** As many more as fit, dealt out one at a time in turn over the hardpoint kinds. */
  maxWeapon(name: string): void {
    const weapon = this.weapon(name);
    const counts = this.selectedWeapons.get(name);
    if (!weapon || !counts || name === CANNON || this.isFixed(name)) return;
    this.activeWeapon = name;
    const kinds = this.hpTypesFor(weapon);
    let hasAdded = true;
    while (hasAdded) {
      hasAdded = false;
      for (const kind of kinds) {
        if (!this.canAddOne(weapon, kind)) continue;
        counts[kind]++;
        this.calculateStats(false);
        hasAdded = true;
      }
    }
    this.redraw();
  }

  emptyWeapon(name: string): void {
    if (name === CANNON || this.isFixed(name)) return;
    this.activeWeapon = name;
    this.selectedWeapons.set(name, noWeapons());
    this.calculateStats();
  }

  clearAll(): void {
    for (const { name } of this.weapons) {
      if (!this.isFixed(name)) this.selectedWeapons.set(name, noWeapons());
    }
    this.calculateStats();
  }

  // Releases.

  /** Releases what the campaign's rank or its save allows, never takes one back; the names released now. */
  refreshUnlocks(): string[] {
    const rank = campaignRank();
    const released = this.weapons.filter(
      (weapon) =>
        !weapon.unlocked && (rank >= weapon.unlockRank || gameState.unlockedWeapons.includes(weapon.name)),
    );
    for (const weapon of released) weapon.unlocked = true;
    return released.map(({ name }) => name);
  }

  /** A campaign begins or is resumed: the table's own releases, then what this campaign has earned. */
  resetUnlocks(): void {
    for (const weapon of this.weapons) weapon.unlocked = weapon.csvUnlocked || allWeaponsUnlocked();
    this.refreshUnlocks();
    if (this.activeWeapon && !this.weapon(this.activeWeapon)?.unlocked) this.activeWeapon = CANNON;
    this.calculateStats();
  }

  /** A new campaign keeps the loadouts of the last one, without the weapons it has yet to earn. */
  dropLockedWeapons(): void {
    for (const { name, unlocked } of this.weapons) {
      if (!unlocked) for (const slot of LOADOUT_SLOTS) this.loadouts[slot].set(name, noWeapons());
    }
    this.calculateStats();
  }

  /** Marks what was released since the last visit as new and previews the newest; false without news. */
  announceNewWeapons(): boolean {
    const names = gameState.newWeapons.filter((name) => this.weapon(name));
    gameState.newWeapons = [];
    const newest = names.at(-1);
    if (newest === undefined) return false;
    gameState.highlightWeapons = [...new Set([...gameState.highlightWeapons, ...names])];
    this.selectWeapon(newest);
    return true;
  }

  // Into and out of a save.

  exportLoadouts(): Record<LoadoutSlot, SavedLoadout> {
    const saved = (slot: LoadoutSlot): SavedLoadout =>
      Object.fromEntries(
        [...this.loadouts[slot]]
          .filter(([name, counts]) => name !== CANNON && totalOf(counts) > 0)
          .map(([name, counts]) => [name, { ...counts }]),
      );
    return {
      lead: saved("lead"),
      wing: saved("wing"),
      leadDrone: saved("leadDrone"),
      wingDrone: saved("wingDrone"),
    };
  }

  importLoadouts(saved: unknown): void {
    if (!saved) return;
    const loadouts = saved as SavedLoadouts;
    for (const slot of LOADOUT_SLOTS) {
      const loadout = this.loadouts[slot];
      for (const name of loadout.keys()) loadout.set(name, noWeapons());
      // Saves from before each drone had a loadout of its own hold one for both.
      const entries = loadouts[slot] ?? (isDroneSlot(slot) ? loadouts.drone : null) ?? {};
      let freeBays = DRONE_BAY;
      for (const [name, savedCounts] of Object.entries(entries)) {
        if (!this.weapon(name)?.unlocked || !loadout.has(name)) continue;
        const counts = readCounts(savedCounts);
        if (!isDroneSlot(slot)) {
          loadout.set(name, counts);
          continue;
        }
        const rack = droneRack(name);
        if (!rack) continue;
        const bay = Math.min(totalOf(counts), freeBays * rack);
        loadout.set(name, { ...noWeapons(), bay });
        freeBays -= Math.ceil(bay / rack);
      }
    }
    this.calculateStats(false);
  }

  // Onto the aircraft.

  /** Puts the flight lead's loadout on the jet. A weapon that only his drone carries stands there with no rounds. */
  applyToPlayer(): void {
    this.syncFixed();
    player.weapons = [CANNON];
    player.weaponQuantities = [cannonRounds()];
    player.weaponShortNames = ["CANNON"];
    const onDrone = this.dronesUnlocked() ? this.droneLoadout("lead") : {};
    for (const { name, shortName } of this.weapons) {
      const count = this.totalQty(name, "lead");
      if (name === CANNON || (count === 0 && !(name in onDrone))) continue;
      player.weapons.push(name);
      player.weaponQuantities.push(count);
      player.weaponShortNames.push(shortName);
    }
    player.flares = player.chaff = CM_STOCK;
    player.selectedWeaponIndex = 0;
  }

  /** Weapon name to count, without the gun. */
  wingmanLoadout(): Record<string, number> {
    this.syncFixed();
    return this.loadOf("wing", ({ name }) => name !== CANNON);
  }

  droneLoadout(id: "lead" | "wing" = "lead"): Record<string, number> {
    return this.loadOf(id === "wing" ? "wingDrone" : "leadDrone", ({ name }) => droneRack(name) > 0);
  }

  private loadOf(slot: LoadoutSlot, isCarried: (weapon: WeaponRecord) => boolean): Record<string, number> {
    const load: Record<string, number> = {};
    for (const weapon of this.weapons) {
      const count = this.totalQty(weapon.name, slot);
      if (count > 0 && isCarried(weapon)) load[weapon.name] = count;
    }
    return load;
  }
}

export const payloadManager = new PayloadManager();

/** Of one shell, bomb or missile. */
export function tableDamage(name: string): number {
  return payloadManager.weapon(name)?.damage ?? 0;
}
