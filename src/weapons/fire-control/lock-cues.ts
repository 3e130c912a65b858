/** Shows the selected weapon's lock: boxes round its target, and the words over the aiming point. */

import type { Text } from "pixi.js";
import { sensorOf, weaponNamed } from "../../core/arsenal/arsenal.js";
import type { Sensor } from "../../core/arsenal/weapon.js";
import { UNSQUASH, VIEW_SQUASH } from "../../core/constants.js";
import { pointAlong } from "../../core/geometry.js";
import { drawnJet } from "../../core/jet/drawn-jet.js";
import { camera } from "../../core/screen/camera.js";
import { uiScale } from "../../core/screen/renderer.js";
import type { WorldTarget } from "../../core/world/world-target.js";
import { hud } from "../../hud/index.js";
import { bodyOf, missileAim } from "../aim.js";
import type { Lock } from "../shooter.js";
import { playerShooter } from "../shooters.js";
import { isWaiting } from "../trigger/cooldown.js";
import { canAim, selectedWeapon } from "./aiming.js";
import { TARGET_GLOW } from "./green-lines.js";
import { boxRound, GreenMark } from "./green-marks.js";

/** The words stand this far ahead of the jet while there is nothing to hang them on, world units. */
const AHEAD = 850;
const BOX = 100;
const OUTER_BOX = 136;
const boxes = [boxRound(BOX), boxRound(OUTER_BOX)];
const HALF_DIAMOND = 35;
const diamond = new GreenMark((context) => {
  const high = HALF_DIAMOND * UNSQUASH;
  context.poly([0, -high, HALF_DIAMOND, 0, 0, high, -HALF_DIAMOND, 0]);
}, TARGET_GLOW);
/** FIRE stands this far below the box, screen px. */
const BELOW_BOX = 22;

/** The words and their two glows. */
const lockTexts = (): Text[] =>
  hud ? [hud.missileTargetText, hud.missileTargetTextGlow1, hud.missileTargetTextGlow2] : [];

/** Places the words at a world point, `down` px further down the screen. */
function showText(words: "FIRE" | "NO TARGET", x: number, y: number, down = 0): void {
  const left = ((x - camera.x) * camera.zoom) / uiScale();
  const top = ((y - camera.y) * VIEW_SQUASH * camera.zoom + down) / uiScale();
  for (const text of lockTexts()) {
    if (text.text !== words) text.text = words;
    text.position.set(left, top);
    text.visible = true;
  }
}

function showAhead(hasLock: boolean): void {
  const { x, y } = pointAlong(drawnJet, drawnJet.heading, AHEAD);
  showText(hasLock ? "FIRE" : "NO TARGET", x, y);
}

function hideText(): void {
  for (const text of lockTexts()) text.visible = false;
}

/** The double box, and FIRE below it as soon as the weapon would go. */
function showBoxed(target: WorldTarget, isReady: boolean): void {
  const body = bodyOf(target);
  for (const box of boxes) box.place(body);
  if (isReady) showText("FIRE", body.x, body.y + BOX / 2, BELOW_BOX);
  else hideText();
}

function showLock({ target, isReady }: Lock, sensor: Sensor | null, mustWait: boolean): void {
  if (sensor === "compound" || sensor === "emitter") showAhead(isReady);
  else if (sensor === "box" && target) showBoxed(target as WorldTarget, isReady && !mustWait);
  else if ((sensor === "box" || sensor === "radar") && !target) showAhead(false);
  else hideText();
  if (sensor === "heat" && target) diamond.place(missileAim(target));
}

export function drawLockCues(): void {
  if (!hud) return;
  const weapon = selectedWeapon();
  const sensor = canAim() && weapon !== undefined ? sensorOf(weapon) : null;
  showLock(playerShooter.lock, sensor, weapon !== undefined && isWaiting(playerShooter, weaponNamed(weapon)));
}
