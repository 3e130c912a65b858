/**
 * Films the jet at work, alone with one target: it flies straight at it and fires when the sight says so, or lets it
 * fire first and notches the missile.
 */

import type { Point } from "../../../src/core/geometry.js";
import type { WorldTarget } from "../../../src/core/world/world-target.js";
import { airborne } from "../fly-over.js";
import { goTo, show, stepBack } from "./page-camera.js";

/** So many miles short of the first target of a kind, with the weapon selected. */
export async function takeAim(weapon: string, kind: string, miles: number): Promise<void> {
  const { JET_FLIGHT_SCALE, PIXELS_PER_MILE, SHADOW_OFFSET } = await import("../../../src/core/constants.js");
  const { frameForHeading } = await import("../../../src/core/geometry.js");
  const { centreJet, player } = await import("../../../src/core/jet/player.js");
  const { worldTargets } = await import("../../../src/core/world/world-lists.js");
  const { prepareSortie } = await import("../../../src/campaign/launch/launch.js");
  const { setGameRunning } = await import("../../../src/core/run-flags.js");
  const { settleCamera } = await import("../../../src/flight/index.js");
  prepareSortie();
  setGameRunning(true);
  const prey = worldTargets.find((target) => target.alive && (target.vehicle ?? target.type) === kind);
  if (!prey) throw new Error(`There is no ${kind}`);
  const { parts = [] } = prey as { parts?: WorldTarget[] };
  worldTargets.splice(0, Number.POSITIVE_INFINITY, prey, ...parts);
  await stepBack();
  await show(true, true);
  // Calls are heard, not read.
  document.getElementById("radioCaption")!.style.visibility = "hidden";
  Object.assign(player, airborne(player, 0, JET_FLIGHT_SCALE), {
    currentFrame: frameForHeading(0),
    health: 100,
  });
  const isGun = weapon === "25MM CANNON";
  player.weapons = isGun ? [weapon] : ["25MM CANNON", weapon];
  player.weaponQuantities = isGun ? [225] : [225, 1];
  player.selectedWeaponIndex = isGun ? 0 : 1;
  // What is dropped falls below the jet's shadow, not below the jet.
  const aside = prey.type === "fighter" ? 0 : SHADOW_OFFSET.x;
  const from = { x: prey.x - aside, y: prey.y + miles * PIXELS_PER_MILE };
  settleCamera();
  await goTo(from);
  centreJet(from);
  player.prevX = player.x;
  player.prevY = player.y;
}

/** Runs so many ticks by the game's own time, with something done before each. */
export async function eachTick(ticks: number, act: () => void): Promise<void> {
  const { runTicks } = await import("../../../src/boot/main-loop.js");
  const { timeStep } = await import("../../../src/core/constants.js");
  const { setPaused } = await import("../../../src/core/run-flags.js");
  const { now, setClock } = await import("../../../src/core/time/clock.js");
  let time = now();
  setClock(() => time);
  setPaused(false);
  for (let tick = 0; tick < ticks; tick++) {
    time += timeStep;
    act();
    runTicks(timeStep);
  }
  setPaused(true);
  await new Promise(requestAnimationFrame);
}

/** Flies on for so many ticks, firing as the weapon is made to be aimed. */
export async function attack(ticks: number): Promise<void> {
  const { weaponNamed } = await import("../../../src/core/arsenal/arsenal.js");
  const { SHADOW_OFFSET } = await import("../../../src/core/constants.js");
  const { player, playerCentre } = await import("../../../src/core/jet/player.js");
  const { worldTargets } = await import("../../../src/core/world/world-lists.js");
  const { fireSelectedWeapon } = await import("../../../src/weapons/index.js");
  const { bombReach } = await import("../../../src/weapons/trigger/bomb-shots.js");
  const name = player.weapons[player.selectedWeaponIndex];
  const { sight } = weaponNamed(name);
  const isAimed = (): boolean => {
    if ("cone" in sight) return true;
    const [prey] = worldTargets;
    const away = playerCentre().y + SHADOW_OFFSET.y - prey.y;
    if (sight.by === "funnel") return away > 700 && away < 1400;
    return Math.abs(away - bombReach(name, player.currentSpeed)) < 20;
  };
  await eachTick(ticks, () => {
    if (isAimed()) fireSelectedWeapon();
  });
}

/** Flies at a radar until its missile is so many miles away. */
export async function drawFire(kind: string, from: number, missileAt: number): Promise<void> {
  const { PIXELS_PER_MILE } = await import("../../../src/core/constants.js");
  const { playerCentre } = await import("../../../src/core/jet/player.js");
  const { projectiles } = await import("../../../src/core/world/world-lists.js");
  const { reticleLayer, uiLayer } = await import("../../../src/core/screen/layers.js");
  await takeAim("25MM CANNON", kind, from);
  reticleLayer.renderable = false;
  // Of the displays only the warning receiver, which stands at the right edge.
  for (const display of uiLayer.children) display.renderable = display.label === "rightEdge";
  const isNear = ({ x, y }: Point): boolean =>
    Math.hypot(x - playerCentre().x, y - playerCentre().y) < missileAt * PIXELS_PER_MILE;
  for (let wait = 0; wait < 1200 && !projectiles.some(isNear); wait++) await eachTick(3, () => {});
}

/**
 * Turns square to the missile's radar, and releases flare and chaff once it is near enough to see them. Gives the jet's
 * place on the screen.
 */
export async function evade(ticks: number): Promise<Point> {
  const { VIEW_SQUASH } = await import("../../../src/core/constants.js");
  const { bearingTo, turnBetween } = await import("../../../src/core/geometry.js");
  const { player, playerCentre } = await import("../../../src/core/jet/player.js");
  const { camera } = await import("../../../src/core/screen/camera.js");
  const { projectiles, worldTargets } = await import("../../../src/core/world/world-lists.js");
  const { CM_RANGE, NOTCH_DEGREES } = await import("../../../src/weapons/decoys/lure.js");
  const [site] = worldTargets;
  player.turnState.lastInputSource = "gamepad";
  await eachTick(ticks, () => {
    const jet = playerCentre();
    const off = turnBetween(player.heading, bearingTo(jet, site) + 90);
    player.targetBank = Math.max(-90, Math.min(90, -8 * off));
    const isSeen = projectiles.some(({ x, y }) => Math.hypot(x - jet.x, y - jet.y) < CM_RANGE);
    player.isHoldingFlares = isSeen && Math.abs(off) < NOTCH_DEGREES;
  });
  if (player.health < 100) throw new Error("The missile was not fooled: once more");
  const { x, y } = playerCentre();
  return { x: (x - camera.x) * camera.zoom, y: (y - camera.y) * VIEW_SQUASH * camera.zoom };
}
