/** The jet's countermeasures: one press releases a flare at once and a bundle of chaff half a second later. */

import { audio } from "../../audio/index.js";
import { between, chance } from "../../core/chance.js";
import { FRAME_HEADINGS } from "../../core/constants.js";
import { DEGREE, type Point } from "../../core/geometry.js";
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
const CHAFF_COLOR = { r: 170, g: 170, b: 170, a: 0.6 };

/** Speeds along a compass heading in degrees. */
function thrown(heading: number, speed: number): { vx: number; vy: number } {
  const way = heading * DEGREE;
  return { vx: Math.sin(way) * speed, vy: -Math.cos(way) * speed };
}

/** A flare leaves an aircraft. */
export function ejectFlare({ x, y }: Readonly<Point>, heading: number): Particle {
  const way = thrown(heading, FLARE_SPEED);
  return addParticle("flare", { x, y, size: 6, lifespan: 120, ...way, color: FLARE_COLOR, shrinkRate: 0.02 });
}

function ejectPiece({ x, y }: Readonly<Point>, heading: number): Particle {
  const speed = CHAFF_SPEED * between(0.8, 1.2);
  const way = thrown(heading + between(-SCATTER, SCATTER), speed);
  return addParticle("chaff", { x, y, size: between(2, 4), lifespan: 300, ...way, color: CHAFF_COLOR });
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
