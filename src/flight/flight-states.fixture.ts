/** Everything that a jet can be in the middle of, each going on for as long as it is flown: for measurements. */

import {
  bootWithoutScreen,
  flyOneTick,
  pressKey,
  putInFlight,
  releaseKey,
  startCampaign,
  startSortie,
} from "../../tools/without-screen/game-in-node.js";
import type { DifficultyName } from "../core/campaign/difficulty.js";
import type { Point } from "../core/geometry.js";
import { player, playerCentre } from "../core/jet/player.js";
import { newRound } from "../core/sortie/new-shot.js";
import { drones, wingman } from "../core/sortie/wingman.js";
import { warTime } from "../core/time/clock.js";
import type { Island } from "../core/world/island.js";
import { newTarget } from "../core/world/new-target.js";
import { projectiles, worldTargets } from "../core/world/world-lists.js";
import { explode } from "../effects/index.js";
import { launchSam } from "../enemy/fire/shots.js";
import { sendTo } from "../enemy/index.js";
import { isMobile } from "../enemy/roads/orders/muster.js";
import { neighboursOf } from "../enemy/sectors.js";
import { spawnTankerOnDemand } from "../friendly/index.js";
import { startNow } from "../missions/test-menu/start-now.js";
import { terrainReadyNear, updateTerrainBuilds } from "../streaming/index.js";
import { theaterManager } from "../theatre/index.js";
import { requestManeuver, resetManeuver } from "./maneuvers/maneuver.js";

interface FlightState {
  theatre: readonly [seed: string, difficulty: DifficultyName];
  /** Where it is flown, and what else begins with it. */
  begin?(): void;
  /** What keeps it up, before every tick. */
  keepUp?(tick: number): void;
}

const PEACE = ["budget", "ensign"] as const;
const WAR = ["budget", "ace"] as const;

/** World units. */
const GUN_REACH = 1200;
/** The largest war is stirred up again this often, ticks. */
const ROUSE_EVERY = 3600;

const defenders = (island: Island): number =>
  island.groundTargets.length + island.samSites.length + island.seaTargets.length;

/** Over the most heavily defended sector. */
function flyToFight(): void {
  const target = theaterManager.islands.reduce((a, b) => (defenders(b) > defenders(a) ? b : a));
  putInFlight(target.x, target.y);
}

/** Over the place with the most guns round it. */
function flyToGuns(): void {
  const guns = worldTargets.filter(
    (target) => target.alive && (target.type === "ground" || target.type === "part"),
  );
  const near = (a: Point): number =>
    guns.filter((b) => Math.abs(a.x - b.x) < GUN_REACH && Math.abs(a.y - b.y) < GUN_REACH).length;
  const { x, y } = guns.reduce((a, b) => (near(b) > near(a) ? b : a));
  putInFlight(x, y);
}

/** Every sector's vehicles set out for the next one, its shelters wake, and a tanker and a tasking are there. */
function rouseAll(): void {
  const { islands } = theaterManager;
  islands.forEach((island, i) => {
    const { x, y } = neighboursOf(island)[0] ?? islands[(i + 1) % islands.length];
    sendTo([...island.groundTargets, ...island.samSites].filter(isMobile), x, y);
    for (const row of island.structures)
      if (row.type === "airfield_shelters" && row.parts.length > 0)
        Object.assign(row, { alertUntil: warTime() + 60_000, vector: { x: player.x, y: player.y } });
  });
  spawnTankerOnDemand(false);
  startNow("convoy");
}

/** Puts a weapon into the bay and holds the trigger. */
function loadAndFire(weapon: string): void {
  player.weapons[1] = weapon;
  player.selectedWeaponIndex = 1;
  pressKey(" ");
}

export const FLIGHT_STATES = {
  cruise: { theatre: PEACE },
  afterburner: {
    theatre: PEACE,
    keepUp() {
      player.isAfterburning = true;
    },
  },
  maneuver: {
    theatre: PEACE,
    keepUp(tick) {
      if (player.maneuver) return;
      resetManeuver();
      requestManeuver(tick % 2 ? "loop" : "roll");
    },
  },
  wounded: {
    theatre: PEACE,
    keepUp() {
      player.health = 20;
    },
  },
  shotDown: {
    theatre: PEACE,
    keepUp() {
      player.health = 0;
      player.isCrashing = true;
      player.currentSpeed = player.forwardSpeed;
    },
  },
  mountains: {
    theatre: ["m4-a", "ace"],
    begin() {
      const wall = theaterManager.landmass?.relief as unknown as { passPoints: { x: number; y: number }[] };
      const { x, y } = wall.passPoints[1];
      putInFlight(x + 6000, y - 3000);
    },
  },
  canyon: {
    theatre: ["m3-a", "ace"],
    begin: flyToFight,
  },
  fight: { theatre: WAR, begin: flyToFight },
  war: {
    theatre: ["m4-budget", "ace"],
    begin: flyToFight,
    keepUp(tick) {
      if (tick % ROUSE_EVERY === 0) rouseAll();
      for (const aircraft of [wingman, drones.lead, drones.wing]) aircraft.health = 100;
    },
  },
  underFire: { theatre: WAR, begin: flyToGuns },
  sams: {
    theatre: WAR,
    begin: flyToFight,
    keepUp(tick) {
      if (tick % 60 > 0) return;
      const site = worldTargets.find(({ type, alive }) => type === "sam" && alive)!;
      launchSam(site, "SAM-MISSLE", { x: player.x, y: player.y + 3000 }, player);
    },
  },
  gun: {
    theatre: WAR,
    begin() {
      flyToFight();
      player.selectedWeaponIndex = 0;
      pressKey(" ");
    },
    keepUp() {
      player.weaponQuantities[0] = 300;
    },
  },
  bombs: {
    theatre: WAR,
    begin() {
      flyToFight();
      loadAndFire("Mk-82 Snakeye");
    },
    keepUp() {
      player.weaponQuantities[1] = 4;
    },
  },
  blasts: {
    theatre: PEACE,
    keepUp(tick) {
      const { x, y } = playerCentre();
      if (tick % 60 === 0) explode(x, y, "medium");
    },
  },
  crowd: {
    theatre: WAR,
    begin() {
      flyToFight();
      for (let i = 0; worldTargets.length < 2500; i++) {
        const { x } = worldTargets[i];
        worldTargets.push(newTarget({ ...worldTargets[i], id: `more-${i}`, x: x + 100 }));
      }
    },
    keepUp() {
      for (let i = projectiles.length; i < 100; i++) {
        const round = newRound("bullet", player);
        round.vx = Math.cos(i) * 50;
        round.vy = Math.sin(i) * 50;
        round.lifespan = 60 + i;
        round.damage = 0;
        projectiles.push(round);
      }
    },
  },
  takeoff: {
    theatre: PEACE,
    begin() {
      startSortie();
    },
    keepUp() {
      player.isAfterburning = true;
      if (player.isTakingOff || player.isClimbing) return;
      player.isTakingOff = true;
      player.isForcedSprite = true;
      player.takeoffStartTime = 0;
    },
  },
} as const satisfies Record<string, FlightState>;

export type FlightStateName = keyof typeof FLIGHT_STATES;

/** Begins a state; the answer flies one tick of it, by a jet that nothing brings down. */
export async function beginFlightState(name: FlightStateName): Promise<() => void> {
  const { theatre, begin, keepUp }: FlightState = FLIGHT_STATES[name];
  await bootWithoutScreen();
  releaseKey(" ");
  await startCampaign(...theatre);
  startSortie();
  putInFlight(player.x, player.y);
  begin?.();
  while (!terrainReadyNear(player.x, player.y)) updateTerrainBuilds(player, 1000);
  let tick = 0;
  return () => {
    player.health = player.maxHealth;
    player.fuel = player.maxFuel;
    keepUp?.(tick++);
    if (!player.isTakingOff) player.heading = (player.heading + 0.4) % 360;
    flyOneTick();
  };
}
