/** Every second or third tracer that strikes glances off and arcs away with a whine. */

import { audio } from "../../audio/index.js";
import { chance } from "../../core/chance.js";
import { AIRCRAFT_UPM, LIFT_PER_HEIGHT, VIEW_SQUASH } from "../../core/constants.js";
import { DEGREE } from "../../core/geometry.js";
import { camera, view } from "../../core/screen/camera.js";
import type { Round } from "../../core/sortie/projectile.js";
import { wingAudible } from "../../friendly/index.js";

/** Hits until the next one glances off: two or three. */
const RICO_EVERY = [2, 3] as const;
/** Flown while the climb bends over: 400 m of the aircrafts' own scale, world units. */
const RICO_M = 400 * AIRCRAFT_UPM;
/** Share of the climb that gravity takes on that way. */
const RICO_SAG = 0.6;
/** It ends this far outside the view, or after this way at the latest, world units. */
const BEYOND_VIEW = 300;
const LONGEST = 12_000;
const WHINES = 7;

function drawNext(): number {
  return RICO_EVERY[Math.floor(chance() * RICO_EVERY.length)];
}

/** Each gun's strikes since its last ricochet. */
const guns = { lead: { struck: 0, next: 2 }, wing: { struck: 0, next: 3 } };

/** 10 to 25 degrees. */
function glance(): number {
  return (10 + 15 * chance()) * DEGREE;
}

/** A tracer struck at a point: now and then it goes on from there. */
export function ricochet(round: Round, x: number, y: number): void {
  const gun = guns[round.fromWingman ? "wing" : "lead"];
  if (++gun.struck < gun.next) return;
  gun.struck = 0;
  gun.next = drawNext();

  const sx = round.vx;
  const sy = round.vy * VIEW_SQUASH;
  const turn = glance() * (chance() < 0.5 ? -1 : 1);
  const climb = glance();
  const kept = 0.8 + 0.15 * chance();
  const along = kept * Math.cos(climb);
  round.vx = (sx * Math.cos(turn) - sy * Math.sin(turn)) * along;
  round.vyH = ((sx * Math.sin(turn) + sy * Math.cos(turn)) * along) / VIEW_SQUASH;
  round.rvz = Math.hypot(sx, sy) * kept * Math.sin(climb);
  const speed = Math.hypot(round.vx, round.vyH) || 1;
  round.rg = (round.rvz * RICO_SAG) / Math.max(2, (RICO_M * (0.4 + 0.6 * chance())) / speed);
  round.vy = round.vyH - round.rvz * LIFT_PER_HEIGHT;
  Object.assign(round, { x, y, prevX: x, prevY: y, ox: x, oy: y });
  round.ricochet = true;
  round.lifespan = Math.ceil(LONGEST / speed);
  const volume = round.fromWingman ? wingAudible(x, y) : 1;
  if (volume > 0.02) audio.playOneShot(`ricochet${1 + Math.floor(chance() * WHINES)}`, 0.9 * volume, true);
}

/** The arc of a round that glanced off, before its move. */
export function bendRicochet(round: Round): void {
  round.vy = round.vyH - round.rvz * LIFT_PER_HEIGHT;
  round.rvz -= round.rg;
  const x = round.x - camera.x;
  const y = (round.y - camera.y) * VIEW_SQUASH;
  if (x < -BEYOND_VIEW || y < -BEYOND_VIEW || x > view.w + BEYOND_VIEW || y > view.h + BEYOND_VIEW)
    round.lifespan = 0;
}
