/** The jet's countermeasures: one press releases a flare at once and a bundle of chaff half a second later. */

import { audio } from "../../audio/index.js";
import { between, chance } from "../../core/chance.js";
import { FRAME_HEADINGS } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { player, playerCentre } from "../../core/jet/player.js";
import type { Particle } from "../../core/sortie/particle.js";
import { warTime } from "../../core/time/clock.js";
import { addParticle } from "../../effects/index.js";
import { jetNozzle } from "../../flight/index.js";
import { releaseCountermeasures } from "./lure.js";

/** From the flare to the chaff, and to the next programme, ticks. */
export const CHAFF_DELAY = 30;
const LOUDNESS = 5.5;

/** Behind the jet, 60 degrees to its left and to its right: from the nose, degrees. */
const FLARE_WAY = -120;
const CHAFF_WAY = -240;
/** World units a tick. */
const FLARE_SPEED = 5;
const CHAFF_SPEED = 4;
/** Pieces in a bundle: at least, and up to so many more. */
const LEAST_PIECES = 15;
const MORE_PIECES = 6;
/** How far they fan out to either side, degrees. */
const SCATTER = 14;
const FLARE_COLOR = { r: 255, g: 255, b: 0, a: 1 };
const CHAFF_COLOR = { r: 180, g: 180, b: 180, a: 0.6 };

/** A particle that leaves a point along a compass heading in degrees. */
function eject(
  { x, y }: Readonly<Point>,
  heading: number,
  speed: number,
  size: number,
  life: number,
): Particle {
  const way = (heading * Math.PI) / 180;
  const piece = addParticle(x, y, size, life);
  piece.vx = Math.sin(way) * speed;
  piece.vy = -Math.cos(way) * speed;
  return piece;
}

/** A flare leaves an aircraft. */
export function ejectFlare(from: Readonly<Point>, heading: number): Particle {
  const flare = eject(from, heading, FLARE_SPEED, 6, 120);
  flare.color = FLARE_COLOR;
  flare.shrinkRate = 0.02;
  flare.isGlow = true;
  flare.isFlareCore = true;
  return flare;
}

function ejectPiece(from: Readonly<Point>, heading: number): Particle {
  const speed = CHAFF_SPEED * between(0.8, 1.2);
  const piece = eject(from, heading + between(-SCATTER, SCATTER), speed, between(2, 4), 300);
  piece.color = CHAFF_COLOR;
  piece.isChaff = true;
  return piece;
}

/** A bundle of chaff leaves an aircraft. The piece handed back is the one that a missile takes for it. */
export function ejectChaff(from: Readonly<Point>, heading: number, pieces: number): Particle {
  const first = ejectPiece(from, heading);
  for (let left = pieces - 1; left > 0; left--) ejectPiece(from, heading);
  return first;
}

/** Releases one of them from the jet's nozzle, and gives every missile behind it its chance to follow. */
function releaseDecoy(kind: "flare" | "chaff"): void {
  const from = jetNozzle() ?? playerCentre();
  const nose = FRAME_HEADINGS[player.currentFrame];
  audio.playOneShot("flare", LOUDNESS, true);
  player[kind === "flare" ? "flares" : "chaff"]--;
  const pieces = LEAST_PIECES + Math.floor(MORE_PIECES * chance());
  const decoy =
    kind === "flare" ? ejectFlare(from, nose + FLARE_WAY) : ejectChaff(from, nose + CHAFF_WAY, pieces);
  const pose = { ...playerCentre(), heading: player.heading };
  releaseCountermeasures(player, pose, decoy, player.isAfterburning);
}

/** One press of the countermeasures control. */
export function deployFlares(): void {
  if (player.cmBusy > 0 || player.ejected) return;
  player.lastFlareTime = warTime();
  if (player.flares + player.chaff === 0) return;
  player.cmBusy = CHAFF_DELAY;
  player.chaffIn = player.chaff > 0 ? CHAFF_DELAY : 0;
  if (player.flares > 0) releaseDecoy("flare");
}

/** Once a tick, after the press. */
export function updateCountermeasures(): void {
  if (player.cmBusy > 0) player.cmBusy--;
  if (player.chaffIn > 0 && --player.chaffIn === 0 && player.chaff > 0 && !player.ejected)
    releaseDecoy("chaff");
}

/** A programme cut off by the end of its sortie does not run on in the next. */
export function stopCountermeasures(): void {
  player.cmBusy = player.chaffIn = 0;
}
