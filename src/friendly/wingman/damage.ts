/** What hits do to her, and her way out when it was one too many. */

import { audio, silenceSabre } from "../../audio/index.js";
import { gameState } from "../../core/campaign/game-state.js";
import { isInvulnerableSeed } from "../../core/campaign/test-seeds.js";
import { SHADOW_OFFSET } from "../../core/constants.js";
import { type Point, pointAlong } from "../../core/geometry.js";
import { isWingmanUp, wingman } from "../../core/sortie/wingman.js";
import { laterInSortie } from "../../core/time/sortie-waits.js";
import { explode } from "../../effects/index.js";
import { DAMAGE_STAGES } from "../../flight/damage/damage.js";
import { showBanner } from "../../hud/index.js";
import { wingAudible } from "../audible.js";
import { magicTwoDown } from "../controllers/reports.js";
import { answer, answerLater, tell } from "./radio.js";
import { beginTask } from "./tasks.js";

const HIT_LOUDNESS = 0.35;
const AUDIBLE = 0.02;
/** A missile's hit is worth a call, a round's is not. */
const HARD_HIT = 30;
/** Her chute comes down so far ahead, her jet so far and so much later, world units and ms. */
const CHUTE_DRIFT = 250;
const WRECK_DRIFT = 600;
const WRECK_FALLS = 2500;
/** From the first flames to her word that she goes home, ms. */
const FIRE_OUT_LOUD = 4000;
/** From the ejection to her call from the ground, ms. */
const ON_THE_GROUND = 9000;

export const isBurning = (): boolean => wingman.health <= DAMAGE_STAGES.fire;

/** A missile or a round has reached her. */
export function wingmanHit(damage: number): void {
  if (!isWingmanUp() || isInvulnerableSeed()) return;
  wingman.health -= damage;
  const loudness = wingAudible(wingman.x, wingman.y);
  if (loudness > AUDIBLE) audio.playOneShot("cannon-impact", HIT_LOUDNESS * loudness);
  if (wingman.health <= 0) shotDown();
  else if (isBurning() && !wingman.warned.fire) catchFire();
  else if (damage >= HARD_HIT) tell("hit", { cooldown: 2, priority: 3 });
}

/** While it still flies she takes the jet home; the lead may order her back. */
function catchFire(): void {
  wingman.warned.fire = true;
  answer("damage_report", { priority: 3 });
  beginTask("rtb");
  answerLater(FIRE_OUT_LOUD, "rtb_damaged", () => wingman.active && wingman.task === "rtb");
}

/** The ground so far ahead of the point below her. */
function groundAhead(distance: number): Point {
  const below = { x: wingman.x + SHADOW_OFFSET.x, y: wingman.y + SHADOW_OFFSET.y };
  return pointAlong(below, wingman.heading, distance);
}

/** She ejects, hit or out of fuel; from here on the rescue has her. */
export function shotDown(): void {
  wingman.active = false;
  wingman.down = true;
  wingman.health = 0;
  wingman.landing = null;
  wingman.menu.open = false;
  const chute = groundAhead(CHUTE_DRIFT);
  gameState.wingmanDown = { x: Math.round(chute.x), y: Math.round(chute.y) };
  explode(wingman.x, wingman.y, "air", { size: 0.9 });
  const wreck = groundAhead(WRECK_DRIFT);
  laterInSortie(WRECK_FALLS, () => explode(wreck.x, wreck.y, "large", { size: 0.8 }));
  silenceSabre(true);
  answer("eject", { priority: 3 });
  magicTwoDown();
  showBanner("CORRAK TWO DOWN", ["PILOT EJECTED", "JOLLY ONE LAUNCHING"]);
  answerLater(ON_THE_GROUND, "on_ground", () => gameState.wingmanDown !== null);
}
