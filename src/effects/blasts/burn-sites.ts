/** Fires that go on burning after a blast, and the steam over what has sunk. */

import { between } from "../../core/chance.js";
import type { Point } from "../../core/geometry.js";
import { isNearView } from "../../core/screen/camera.js";
import { ShortLived } from "../../core/short-lived.js";
import { groundLiftAt } from "../../world/index.js";
import type { BurnOptions } from "../effect-options.js";
import { puff, puffKind } from "../smoke/puffs.js";

const MAX_SITES = 400;
/** Sites farther than this outside the view only burn down, world units. */
const AWAKE = 900;
/** The ground under a site may be built after it. */
const LIFT_TICKS = 120;
/** One flame for this much of a site's size. */
const FLAME_SPACE = 16;
/** While the fire is this strong the steam rises faster and thicker. */
const HOT = 0.15;
const STEAM_GREY = 0x8a8a8a;

export interface Flame {
  /** From the site's point, world units. */
  dx: number;
  dy: number;
  /** How far its loop of pictures is ahead, frames. */
  ahead: number;
  scale: number;
}

export interface Fire {
  x: number;
  y: number;
  /** It moves with this point. */
  on: Readonly<Point> | null;
  /** The ground's lift, once it was read near the view; on the water it is known once and for all. */
  lift: number;
  hasLift: boolean;
  isLiftFixed: boolean;
  /** Strength now and at the start. */
  fire: number;
  fire0: number;
  /** Ticks until it has burnt down, and until its steam has thinned out. */
  fireTime: number;
  smokeTime: number;
  /** Spread of the flames, world units. */
  size: number;
  /** Steam at the start, and the size of its puffs. */
  smoke: number;
  smokeSize: number;
  water: boolean;
  /** Age in ticks, and the share of the next steam puff that is due. */
  t: number;
  acc: number;
  flames: Flame[];
}

export const fires = new ShortLived<Fire>(MAX_SITES);

const newFlame = (size: number): Flame => ({
  dx: between(-0.45, 0.45) * size,
  dy: between(-0.3, 0.3) * size,
  ahead: between(0, 100),
  scale: between(0.7, 1.15),
});

/** Starts a fire at a map point. */
export function burn(x: number, y: number, options: BurnOptions): void {
  const { fire = 0.5, size = 20 } = options;
  fires.add({
    x,
    y,
    on: options.on ?? null,
    hasLift: options.lift !== null,
    lift: options.lift === undefined ? groundLiftAt(x, y) : (options.lift ?? 0),
    isLiftFixed: options.lift === 0,
    fire,
    fire0: fire,
    fireTime: options.fireTime ?? 1800,
    size,
    smoke: options.smoke ?? 0.2,
    smokeTime: options.smokeTime ?? 3600,
    smokeSize: options.smokeSize ?? 30,
    water: options.water ?? false,
    t: 0,
    acc: 0,
    flames: Array.from({ length: Math.max(1, Math.round(size / FLAME_SPACE)) }, () => newFlame(size)),
  });
}

/** Only water steams: on land the long smoke columns are the smoke of a kill. */
function steamStrength({ water, smoke, t, smokeTime }: Fire): number {
  return water ? smoke * Math.max(0, 1 - t / smokeTime) ** 1.5 : 0;
}

const steamPuff = puffKind({ tint: STEAM_GREY });

function steam(site: Fire, strength: number): void {
  const isHot = site.fire > HOT;
  const size = site.smokeSize * (0.6 + 0.6 * Math.min(1, strength / 0.3));
  puff({
    ...steamPuff,
    x: site.x + between(-0.3, 0.3) * site.size,
    y: site.y + between(-0.2, 0.2) * site.size,
    lift: site.lift,
    z: site.size * (isHot ? 0.9 : 0.3),
    vx: between(-0.1, 0.1),
    vy: between(-0.1, 0.1),
    vz: between(0.45, 0.8) * (isHot ? 1.2 : 0.8),
    s0: size * 0.5,
    s1: size * between(2.2, 3.2),
    life: between(260, 420),
    a: isHot ? 0.6 : 0.42,
  });
}

function updateFire(site: Fire): boolean {
  site.t++;
  if (site.on) {
    site.x = site.on.x;
    site.y = site.on.y;
  }
  site.fire = site.fireTime > 0 ? site.fire0 * Math.max(0, 1 - site.t / site.fireTime) : 0;
  const strength = steamStrength(site);
  if (strength <= 0 && site.fire <= 0) return false;
  if (!isNearView(site, AWAKE)) return true;
  if (!site.hasLift || (!site.isLiftFixed && site.t % LIFT_TICKS === 0)) {
    site.lift = groundLiftAt(site.x, site.y);
    site.hasLift = true;
  }
  for (site.acc += strength; site.acc >= 1; site.acc--) steam(site, strength);
  return true;
}

export function updateFires(): void {
  fires.advance(updateFire);
}
