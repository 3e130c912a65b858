/**
 * The photographer in the game's page: finds a subject, flies there and comes close. These functions are sent there as
 * text, together with those of `fly-over.ts`.
 */

import type { Point } from "../../../src/core/geometry.js";
import type { WorldTarget } from "../../../src/core/world/world-target.js";
import { finishGround, flyOn } from "../fly-over.js";

/** Everything that the pilot reads, and his own jet, step out of the picture or back into it. */
export async function show(marks: boolean, jet: boolean): Promise<void> {
  const layers = await import("../../../src/core/screen/layers.js");
  for (const layer of [layers.uiLayer, layers.reticleLayer, layers.targetMarkLayer]) layer.renderable = marks;
  for (const layer of [layers.weatherLayer, layers.cloudScene]) layer.renderable = false;
  for (const layer of [layers.jetSprite, layers.playerShadowSprite, layers.airGlowLayer])
    layer.renderable = jet;
}

/** Puts the jet over a point, with the ground below it finished. */
export async function goTo({ x, y }: Point): Promise<void> {
  const { VIEW_SQUASH } = await import("../../../src/core/constants.js");
  const { centreJet, player } = await import("../../../src/core/jet/player.js");
  const { camera } = await import("../../../src/core/screen/camera.js");
  const { placeCamera } = await import("../../../src/drawing/place-camera.js");
  centreJet({ x: x - camera.offsetX, y: y - camera.offsetY / VIEW_SQUASH });
  player.prevX = player.x;
  player.prevY = player.y;
  placeCamera();
  await finishGround();
}

/** Brings a point to the middle of the picture, so many times as large as in the game at 2160 lines. */
export async function closeUp({ x, y }: Point, closeness: number): Promise<void> {
  const { VIEW_SQUASH } = await import("../../../src/core/constants.js");
  const { camera } = await import("../../../src/core/screen/camera.js");
  const { app } = await import("../../../src/core/screen/renderer.js");
  const { width, height } = app.screen;
  const k = closeness / camera.zoom;
  app.stage.scale.set(k);
  app.stage.position.set(
    width / 2 - (x - camera.x) * camera.zoom * k,
    height / 2 - (y - camera.y) * VIEW_SQUASH * camera.zoom * k,
  );
}

export async function stepBack(): Promise<void> {
  const { app } = await import("../../../src/core/screen/renderer.js");
  app.stage.scale.set(1);
  app.stage.position.set(0, 0);
}

/** The n-th of a kind of enemy, alone in the picture. */
export async function portray(kind: string, n: number, closeness: number): Promise<void> {
  const { theaterManager } = await import("../../../src/theatre/index.js");
  const { terrainLiftAt } = await import("../../../src/world/index.js");
  const layers = await import("../../../src/core/screen/layers.js");
  const subjects = theaterManager.islands.flatMap((island): WorldTarget[] => {
    const units = [...island.groundTargets, ...island.samSites, ...island.seaTargets];
    const fighters = island.airTargets.filter(({ fast }) => Boolean(fast) === (kind === "interceptor"));
    if (kind === "fighter" || kind === "interceptor") return fighters;
    return [
      ...units.filter(({ type, vehicle }) => (vehicle ?? type) === kind),
      ...island.structures.filter(({ type }) => type === kind),
    ];
  });
  const subject = subjects[n];
  if (!subject) throw new Error(`There are only ${subjects.length} of ${kind}`);
  await show(false, false);
  await stepBack();
  // A compound in a city takes its place only with the ground.
  for (let visit = 0; visit < 2; visit++) await goTo(subject);
  const isUnit = !("parts" in subject) && subject.type !== "fighter";
  // Nobody parks where a photographer would like it.
  for (const layer of [layers.treeLayer, layers.treeShadowLayer]) layer.renderable = !isUnit;
  const lift = subject.type === "fighter" ? 0 : terrainLiftAt(subject.x, subject.y);
  await closeUp({ x: subject.x, y: subject.y - lift }, closeness);
}

/** The player's jet in the middle, after some seconds of flight in this health. */
export async function portrayJet(health: number, seconds: number, closeness: number): Promise<void> {
  const { player, playerCentre } = await import("../../../src/core/jet/player.js");
  await stepBack();
  await show(false, true);
  player.health = health;
  await flyOn(seconds);
  await closeUp(playerCentre(), closeness);
}

/** Aboard before the launch; with the afterburner lit the jet stands in its flame. */
export async function onCatapult(isLit: boolean, closeness: number): Promise<void> {
  const { prepareSortie } = await import("../../../src/campaign/launch/launch.js");
  const { player, playerCentre } = await import("../../../src/core/jet/player.js");
  const { setGameRunning } = await import("../../../src/core/run-flags.js");
  prepareSortie();
  setGameRunning(true);
  await stepBack();
  await show(false, true);
  player.isAfterburning = isLit;
  await flyOn(isLit ? 0.9 : 0.3);
  await closeUp(playerCentre(), closeness);
}

/** The displays after a flight of some seconds towards a kind of enemy, from so many miles away. */
export async function readDisplays(kind: string, miles: number, seconds: number): Promise<void> {
  const { PIXELS_PER_MILE } = await import("../../../src/core/constants.js");
  const { player } = await import("../../../src/core/jet/player.js");
  const { theaterManager } = await import("../../../src/theatre/index.js");
  const subject = theaterManager.islands
    .flatMap(({ samSites, structures }) => [...samSites, ...structures])
    .find(({ type }) => type === kind);
  if (!subject) throw new Error(`There is no ${kind}`);
  await stepBack();
  await show(true, true);
  player.heading = player.prevHeading = 0;
  player.health = 100;
  await goTo({ x: subject.x, y: subject.y + miles * PIXELS_PER_MILE });
  await flyOn(seconds);
}

/** Presses one of the display's buttons so often; the clock stands still, so that its list stays. */
export async function pressDisplay(button: "weapon" | "waypoint" | "wingman", times: number): Promise<void> {
  const { now, setClock } = await import("../../../src/core/time/clock.js");
  const { mfdWaypointPress, mfdWeaponPress } = await import("../../../src/hud/index.js");
  const { wingmanMenuPress } = await import("../../../src/friendly/index.js");
  const time = now();
  setClock(() => time);
  const presses = { weapon: mfdWeaponPress, waypoint: mfdWaypointPress, wingman: wingmanMenuPress };
  for (let i = 0; i < times; i++) presses[button]();
}

/** On the approach, astern of the ship, gear down. */
export async function onApproach(): Promise<void> {
  const { frameForHeading } = await import("../../../src/core/geometry.js");
  const { centreJet, player } = await import("../../../src/core/jet/player.js");
  const { IDLE_SPEED } = await import("../../../src/core/jet/speeds.js");
  const ship = await import("../../../src/core/ship/carrier.js");
  const heading = ship.carrierApproachHeading();
  const angle = (heading * Math.PI) / 180;
  const deck = ship.carrierLocalToWorld(ship.carrier.deckTouchdown);
  await stepBack();
  await show(true, true);
  await goTo(deck);
  Object.assign(player, {
    heading,
    prevHeading: heading,
    currentFrame: frameForHeading(heading),
    currentSpeed: IDLE_SPEED,
    gear: 1,
    gearTarget: 1,
    health: 100,
  });
  centreJet({ x: deck.x - Math.sin(angle) * 1100, y: deck.y + Math.cos(angle) * 1100 });
  player.prevX = player.x;
  player.prevY = player.y;
  await finishGround();
}
