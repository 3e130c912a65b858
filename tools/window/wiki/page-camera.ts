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
  const { setWeather } = await import("../../../src/effects/weather/weather.js");
  setWeather("clear", true);
  for (const layer of [layers.uiLayer, layers.reticleLayer, layers.targetMarkLayer]) layer.renderable = marks;
  for (const element of document.getElementById("gameFrame")!.children as HTMLCollectionOf<HTMLElement>)
    if (element.id !== "gameCanvas") element.style.visibility = marks ? "" : "hidden";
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

/** One of a kind of enemy, alone in the picture: the first, unless another stands in a better light. */
export async function portray(kind: string, closeness: number, which = 0): Promise<void> {
  const { theaterManager } = await import("../../../src/theatre/index.js");
  const { terrainLiftAt } = await import("../../../src/world/index.js");
  const subjects = theaterManager.islands.flatMap((island): WorldTarget[] => {
    const units = [...island.groundTargets, ...island.samSites, ...island.seaTargets];
    const fighters = island.airTargets.filter(({ fast }) => Boolean(fast) === (kind === "interceptor"));
    if (kind === "fighter" || kind === "interceptor") return fighters;
    return [
      ...units.filter(({ type, vehicle }) => (vehicle ?? type) === kind),
      ...island.structures.filter(({ type }) => type === kind),
    ];
  });
  const subject = subjects[which];
  if (!subject) throw new Error(`There is no ${kind}`);
  await show(false, false);
  await stepBack();
  // A compound in a city takes its place only with the ground.
  for (let visit = 0; visit < 2; visit++) await goTo(subject);
  const lift = subject.type === "fighter" ? 0 : terrainLiftAt(subject.x, subject.y);
  await closeUp({ x: subject.x, y: subject.y - lift }, closeness);
}

/** The player's jet in the middle, over open water, after some seconds of flight in this health. */
export async function portrayJet(health: number, seconds: number, closeness: number): Promise<void> {
  const { carrierPivotWorld } = await import("../../../src/core/ship/carrier.js");
  const { player, playerCentre } = await import("../../../src/core/jet/player.js");
  await stepBack();
  await show(false, true);
  const ship = carrierPivotWorld();
  await goTo({ x: ship.x + 6000, y: ship.y });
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

/** The displays over a defended place, so many miles south of it, with the first missile on its way. */
export async function readDisplays(kind: string, miles: number): Promise<void> {
  const { PIXELS_PER_MILE } = await import("../../../src/core/constants.js");
  const { player } = await import("../../../src/core/jet/player.js");
  const { projectiles, worldTargets } = await import("../../../src/core/world/world-lists.js");
  const { spawnTankerOnDemand } = await import("../../../src/friendly/tanker/call-up.js");
  const subject = worldTargets.find(({ type, alive }) => alive && type === kind);
  if (!subject) throw new Error(`There is no ${kind}`);
  await stepBack();
  await show(true, true);
  player.heading = player.prevHeading = 0;
  player.health = 100;
  player.weapons = ["25MM CANNON", "AIM-9X Sidewinder", "Mk-82 Snakeye", "AGM-88 HARM"];
  player.weaponQuantities = [225, 2, 6, 2];
  spawnTankerOnDemand();
  await goTo({ x: subject.x, y: subject.y + miles * PIXELS_PER_MILE });
  const isComing = (): boolean =>
    projectiles.some((shot) => shot.type === "missile" && shot.target === player);
  for (let wait = 0; wait < 40 && !isComing(); wait++) await flyOn(1);
  await flyOn(3);
}

/** A call from Magic above the displays; its caption stays until the picture is taken. */
export async function hearMagic(): Promise<void> {
  const { showCaption } = await import("../../../src/audio/radio/caption/caption.js");
  const { linesOf } = await import("../../../src/audio/radio/voice-lines.js");
  const [{ speaker, text }] = linesOf("magic:sam_active");
  await show(true, true);
  showCaption(speaker, speaker, text, 60_000);
}

/** What a flight against an island's air defences carries, as the display names it. */
export async function carryWeapons(): Promise<void> {
  const { player } = await import("../../../src/core/jet/player.js");
  const { payloadManager } = await import("../../../src/weapons/index.js");
  const load = { "25MM CANNON": 225, "AIM-9X Sidewinder": 2, "Mk-82 Snakeye": 6, "AGM-88 HARM": 2 };
  player.weapons = Object.keys(load);
  player.weaponQuantities = Object.values(load);
  player.weaponShortNames = player.weapons.map((name) => payloadManager.weapon(name)!.shortName);
}

/** Presses one of the display's buttons so often. */
export async function pressDisplay(button: "weapon" | "waypoint" | "wingman", times: number): Promise<void> {
  const { mfdWaypointPress, mfdWeaponPress } = await import("../../../src/hud/index.js");
  const { wingmanMenuPress } = await import("../../../src/friendly/index.js");
  const presses = { weapon: mfdWeaponPress, waypoint: mfdWaypointPress, wingman: wingmanMenuPress };
  for (let i = 0; i < times; i++) presses[button]();
}

/** On the approach, astern of the ship, gear down. */
export async function onApproach(): Promise<void> {
  const { frameForHeading } = await import("../../../src/core/geometry.js");
  const { centreJet, player, playerCentre } = await import("../../../src/core/jet/player.js");
  const { landingAim } = await import("../../../src/core/jet/landing-aim.js");
  const { IDLE_SPEED } = await import("../../../src/core/jet/speeds.js");
  const ship = await import("../../../src/core/ship/carrier.js");
  const { uiLayer } = await import("../../../src/core/screen/layers.js");
  const heading = ship.carrierApproachHeading();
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
  // His aim lies on the deck's line, just past the ramp.
  const { a: ramp, b: bow } = ship.carrier.deckLine;
  const spot = ship.carrierLocalToWorld({
    x: ramp.x + 0.2 * (bow.x - ramp.x),
    y: ramp.y + 0.2 * (bow.y - ramp.y),
  });
  const aim = landingAim();
  const jet = playerCentre();
  centreJet({ x: jet.x + spot.x - aim.x, y: jet.y + spot.y - aim.y });
  player.prevX = player.x;
  player.prevY = player.y;
  await finishGround();
  uiLayer.renderable = false;
  const now = playerCentre();
  await closeUp({ x: (now.x + spot.x) / 2, y: (now.y + spot.y) / 2 }, 1.3);
}

/** The flight together: the wingman and the drones have joined up. */
export async function flyTogether(seconds: number): Promise<void> {
  await stepBack();
  await show(true, true);
  await flyOn(seconds);
}

/** She is on the wing over the first field, with the menu open on her first order. */
export async function callWingman(): Promise<void> {
  const { frameForHeading } = await import("../../../src/core/geometry.js");
  const { player } = await import("../../../src/core/jet/player.js");
  const { theaterManager } = await import("../../../src/theatre/index.js");
  Object.assign(player, { heading: 0, prevHeading: 0, currentFrame: frameForHeading(0) });
  await goTo(theaterManager.islands.flatMap(({ airports }) => airports)[0]);
  await flyTogether(30);
  await pressDisplay("wingman", 2);
}

/** The player's drone in the middle. */
export async function portrayDrone(closeness: number): Promise<void> {
  const { drones } = await import("../../../src/core/sortie/wingman.js");
  await flyTogether(40);
  await show(false, true);
  await closeUp(drones.lead, closeness);
}

/** Brings the jet to the tanker, puts its probe into the basket, and lets it settle there. */
export async function onDrogue(closeness: number): Promise<void> {
  const { frameForHeading } = await import("../../../src/core/geometry.js");
  const { centreJet, player, playerCentre } = await import("../../../src/core/jet/player.js");
  const { tanker } = await import("../../../src/core/sortie/tanker.js");
  const { gapToDrogue } = await import("../../../src/friendly/tanker/contact.js");
  const { spawnTankerOnDemand } = await import("../../../src/friendly/tanker/call-up.js");
  await stepBack();
  await show(false, true);
  spawnTankerOnDemand();
  for (let visit = 0; visit < 40 && !tanker.lock; visit++) {
    const { heading, speed } = tanker;
    const angle = (heading * Math.PI) / 180;
    Object.assign(player, {
      heading,
      prevHeading: heading,
      currentFrame: frameForHeading(heading),
      currentSpeed: speed,
    });
    // Near it first, until the hose has come out; then where the basket is.
    const gap = visit > 12 ? gapToDrogue() : null;
    const { x, y } = playerCentre();
    if (gap) centreJet({ x: x + gap.x, y: y + gap.y });
    else centreJet({ x: tanker.x - Math.sin(angle) * 400, y: tanker.y + Math.cos(angle) * 400 });
    player.prevX = player.x;
    player.prevY = player.y;
    await flyOn(visit > 12 ? 0.05 : 0.5);
  }
  if (!tanker.lock) throw new Error("The probe missed the basket");
  await flyOn(1.5);
  await closeUp(tanker, closeness);
}

/** Shot down over the sea, until the helicopter lifts the pilot out of his raft. */
export async function goDown(closeness: number): Promise<void> {
  const { player } = await import("../../../src/core/jet/player.js");
  const { carrierPivotWorld } = await import("../../../src/core/ship/carrier.js");
  const ejections = await import("../../../src/effects/ejection/ejection.js");
  const rescues = await import("../../../src/effects/ejection/rescue-flight.js");
  await stepBack();
  await show(false, true);
  const ship = carrierPivotWorld();
  await goTo({ x: ship.x + 6000, y: ship.y });
  player.health = 0;
  player.isCrashing = true;
  for (let wait = 0; wait < 60 && ejections.ejection?.phase !== "landed"; wait++) await flyOn(1);
  const pilot = ejections.ejection;
  if (!pilot) throw new Error("Nobody ejected");
  rescues.startRescue(ship, () => {});
  for (let wait = 0; wait < 60 && (rescues.rescueFlight?.pilotUp ?? 0) < 0.2; wait++) await flyOn(0.25);
  if (!rescues.rescueFlight) throw new Error("No helicopter came");
  const { x, y } = rescues.rescueFlight.drawn;
  await closeUp({ x: (x + pilot.drawn.x) / 2, y: (y + pilot.drawn.y) / 2 }, closeness);
}
