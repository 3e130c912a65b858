/** What she leaves in the air: her afterburner's flame, vapour off her wingtips in hard turns, and smoke once she is hit. */

import { isRadarGuided } from "../../core/arsenal/arsenal.js";
import { between } from "../../core/chance.js";
import { FRAME_HEADINGS, HIGH_Z, JET_FLIGHT_SCALE, SHADOW_OFFSET, speedTurnK } from "../../core/constants.js";
import { frameForHeading, type Point } from "../../core/geometry.js";
import { player } from "../../core/jet/player.js";
import { wingman } from "../../core/sortie/wingman.js";
import { puff, puffKind } from "../../effects/index.js";
import { DAMAGE_STAGES } from "../../flight/damage/damage.js";
import { bankWings, emitFlame, emitWingVapor, trailWounds } from "../../flight/index.js";
import { TURN } from "../performance.js";
import { isBurning } from "./damage.js";
import { incoming } from "./evasion.js";
import { drawnAt, framePoints, shownBank } from "./picture.js";

const SPOOLING = 0.08;
const LIT = 0.05;

/** On the wing her burner follows the lead's; it is out while a missile comes that looks for its heat. */
function wantedBurner(): number {
  const { task, egress, seadAB, seadRetreat, landing } = wingman;
  const missile = incoming();
  if (landing || (missile && !isRadarGuided(missile.name))) return 0;
  if (task === "wing" || task === "join") return player.afterburnerIntensity;
  const isHurrying = (task === "rtb" && isBurning()) || (egress !== null && egress.t < egress.ab);
  return isHurrying || seadAB || seadRetreat ? 1 : 0;
}

export function trailAfterburner(): void {
  wingman.ab += (wantedBurner() - wingman.ab) * SPOOLING;
  if (wingman.ab <= LIT) return;
  const frame = frameForHeading(wingman.heading);
  const nozzle = framePoints(wingman.bank, frame)?.afterburner;
  if (!nozzle) return;
  const { x, y } = drawnAt(wingman, nozzle.x, nozzle.y);
  emitFlame({
    x,
    y,
    deg: FRAME_HEADINGS[frame],
    intensity: wingman.ab,
    scale: JET_FLIGHT_SCALE,
    speed: wingman.speed,
    stepX: wingman.x - wingman.prevX,
    stepY: wingman.y - wingman.prevY,
  });
}

/** Half her span and how far behind her middle the tips lie, metres. */
const SEMI_SPAN = 5.35;
const TIPS_AFT = 2;

function wingtipsAt(x: number, y: number, heading: number): readonly [Point, Point] | null {
  const wings = bankWings(shownBank(wingman.bank), frameForHeading(heading));
  if (!wings) return null;
  const at = { x, y };
  return [drawnAt(at, wings[0], wings[1]), drawnAt(at, wings[2], wings[3])];
}

export function trailVapour(): void {
  if (wingman.landing) return;
  emitWingVapor(wingman, SEMI_SPAN, TIPS_AFT, TURN * speedTurnK(wingman.speed), wingtipsAt);
}

/** A minute's trail hangs in the sky behind a damaged jet: one long puff every few ticks. */
const TRAIL_EVERY = 5;
const trailPuff = puffKind({
  z: HIGH_Z,
  vz: 0.02,
  drag: 0.98,
  wind: 0.5,
  life: 3600,
  hold: 0.1,
  air: true,
});
let ticks = 0;

function layTrail(): void {
  const isBlack = wingman.health <= DAMAGE_STAGES.black;
  puff({
    ...trailPuff,
    x: wingman.x + between(-3, 3),
    y: wingman.y + SHADOW_OFFSET.y + between(-3, 3),
    vx: between(-0.075, 0.075),
    vy: between(-0.075, 0.075),
    s0: isBlack ? 34 : 30,
    s1: isBlack ? 80 : 66,
    tint: isBurning() ? 0x161616 : isBlack ? 0x383838 : 0xb8b8b8,
    a: isBlack ? 0.3 : 0.22,
  });
}

export function trailDamage(): void {
  if (wingman.health > DAMAGE_STAGES.light) return;
  trailWounds(wingman);
  if (++ticks % TRAIL_EVERY === 0) layTrail();
}
