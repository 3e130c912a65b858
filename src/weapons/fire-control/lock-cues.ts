/** Shows the selected weapon's lock: boxes round its target, and the words over the aiming point. */

import { VIEW_SQUASH } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { drawnJet } from "../../core/jet/drawn-jet.js";
import { player } from "../../core/jet/player.js";
import { camera } from "../../core/screen/camera.js";
import { uiScale } from "../../core/screen/renderer.js";
import type { HUD } from "../../hud/index.js";
import { bodyOf } from "../aim.js";
import { boxRound } from "./green-marks.js";
import { aimingFamily, findLocks } from "./locks.js";

/** The words stand this far ahead of the jet while there is nothing to hang them on, world units. */
const AHEAD = 850;
const BOX = 100;
const OUTER_BOX = 136;
const boxes = [boxRound(BOX), boxRound(OUTER_BOX)];
/** FIRE stands this far below the box, screen px. */
const BELOW_BOX = 22;

/** Places the words at a world point, `down` px further down the screen. */
function showText(hud: HUD, words: "FIRE" | "NO TARGET", x: number, y: number, down = 0): void {
  const left = ((x - camera.x) * camera.zoom) / uiScale();
  const top = ((y - camera.y) * VIEW_SQUASH * camera.zoom + down) / uiScale();
  for (const text of [hud.missileTargetText, hud.missileTargetTextGlow1, hud.missileTargetTextGlow2]) {
    if (text.text !== words) text.text = words;
    text.position.set(left, top);
    text.visible = true;
  }
}

function showAhead(hud: HUD, hasLock: boolean): void {
  const heading = (drawnJet.heading * Math.PI) / 180;
  const x = drawnJet.x + Math.sin(heading) * AHEAD;
  showText(hud, hasLock ? "FIRE" : "NO TARGET", x, drawnJet.y - Math.cos(heading) * AHEAD);
}

function hideText(hud: HUD): void {
  hud.missileTargetText.visible = false;
  hud.missileTargetTextGlow1.visible = false;
  hud.missileTargetTextGlow2.visible = false;
}

/** The middle of the target's drawn body. */
const body: Point = { x: 0, y: 0 };

/** The double box, and FIRE below it once the bomb can reach. */
function showGuidedTarget(hud: HUD): void {
  const target = player.gbuTarget;
  if (!target) {
    showAhead(hud, false);
    return;
  }
  body.x = target.x;
  body.y = bodyOf(target).y;
  for (const box of boxes) box.place(body);
  if (player.gbuFireReady) showText(hud, "FIRE", body.x, body.y + BOX / 2, BELOW_BOX);
  else hideText(hud);
}

export function drawLockCues(hud: HUD | null): void {
  findLocks();
  if (!hud) return;
  switch (aimingFamily()) {
    case "strike":
      showAhead(hud, player.strikeTarget !== null);
      break;
    case "anti-radiation":
      showAhead(hud, player.lockedTarget !== null);
      break;
    case "guided-bomb":
    case "jagm":
      showGuidedTarget(hud);
      break;
    case "radar-missile":
      if (player.amraamTarget) hideText(hud);
      else showAhead(hud, false);
      break;
    default:
      hideText(hud);
  }
}
