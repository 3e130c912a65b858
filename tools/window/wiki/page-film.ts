/** Films a weapon in use: the jet flies straight at one target, alone with it, and fires when the sight says so. */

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
  Object.assign(player, airborne(player, 0, JET_FLIGHT_SCALE), {
    currentFrame: frameForHeading(0),
    health: 100,
  });
  const isGun = weapon === "25MM CANNON";
  player.weapons = isGun ? [weapon] : ["25MM CANNON", weapon];
  player.weaponQuantities = isGun ? [225] : [225, 2];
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

/** Flies on for so many ticks, firing as the weapon is made to be aimed. */
export async function advance(ticks: number): Promise<void> {
  const { runTicks } = await import("../../../src/boot/main-loop.js");
  const { weaponNamed } = await import("../../../src/core/arsenal/arsenal.js");
  const { SHADOW_OFFSET, timeStep } = await import("../../../src/core/constants.js");
  const { player, playerCentre } = await import("../../../src/core/jet/player.js");
  const { setPaused } = await import("../../../src/core/run-flags.js");
  const { now, setClock } = await import("../../../src/core/time/clock.js");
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
  let time = now();
  setClock(() => time);
  setPaused(false);
  for (let tick = 0; tick < ticks; tick++) {
    time += timeStep;
    if (isAimed()) fireSelectedWeapon();
    runTicks(timeStep);
  }
  setPaused(true);
  await new Promise(requestAnimationFrame);
}
