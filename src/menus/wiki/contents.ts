/** Every article of the wiki, and the groups in which the contents list them. */

import type { TargetType, VehicleKey } from "../../core/world/target-kinds.js";
import { payloadManager } from "../../weapons/index.js";
import type { WikiArticle } from "./article.js";
import { airfieldSam } from "./articles/enemies/airfield-sam.js";
import { ammoStorage } from "./articles/enemies/ammo-storage.js";
import { apc } from "./articles/enemies/apc.js";
import { boat } from "./articles/enemies/boat.js";
import { cityHq } from "./articles/enemies/city-hq.js";
import { coastalBattery } from "./articles/enemies/coastal-battery.js";
import { commandBunker } from "./articles/enemies/command-bunker.js";
import { commandPost } from "./articles/enemies/command-post.js";
import { droneFactory } from "./articles/enemies/drone-factory.js";
import { fighter } from "./articles/enemies/fighter.js";
import { gunTruck } from "./articles/enemies/gun-truck.js";
import { interceptor } from "./articles/enemies/interceptor.js";
import { jeep } from "./articles/enemies/jeep.js";
import { motorPool } from "./articles/enemies/motor-pool.js";
import { ENEMY_OVERVIEW } from "./articles/enemies/overview.js";
import { port } from "./articles/enemies/port.js";
import { radarStation } from "./articles/enemies/radar-station.js";
import { samSite } from "./articles/enemies/sam-site.js";
import { samTruck } from "./articles/enemies/sam-truck.js";
import { shelters } from "./articles/enemies/shelters.js";
import { supplyDepot } from "./articles/enemies/supply-depot.js";
import { supplyTruck } from "./articles/enemies/supply-truck.js";
import { tank } from "./articles/enemies/tank.js";
import { warship } from "./articles/enemies/warship.js";
import { mainPage } from "./articles/main-page.js";
import { countermeasures } from "./articles/procedures/countermeasures.js";
import { eject } from "./articles/procedures/eject.js";
import { landing } from "./articles/procedures/landing.js";
import { refuel } from "./articles/procedures/refuel.js";
import { sectors } from "./articles/procedures/sectors.js";
import { takeoff } from "./articles/procedures/takeoff.js";
import { wingman } from "./articles/procedures/wingman.js";
import { damage } from "./articles/systems/damage.js";
import { hud } from "./articles/systems/hud.js";
import { navmap } from "./articles/systems/navmap.js";
import { rwr } from "./articles/systems/rwr.js";
import { selector } from "./articles/systems/selector.js";
import { throttle } from "./articles/systems/throttle.js";
import { FQ42 } from "./articles/vehicles/drones.js";
import { Q71 } from "./articles/vehicles/q71.js";
import { weaponsOverview } from "./articles/weapons/overview.js";
import { weaponArticle } from "./articles/weapons/weapon.js";
import { available, cleared } from "./clearance.js";

interface WikiEntry {
  id: string;
  title: string;
  /** Not for this reader yet: it still opens its page. */
  locked: boolean;
}

export interface WikiGroup {
  key: string;
  title: string;
  items: readonly WikiEntry[];
}

const SYSTEMS: readonly WikiArticle[] = [hud, throttle, selector, navmap, rwr, damage];
const PROCEDURES: readonly WikiArticle[] = [
  takeoff,
  landing,
  refuel,
  wingman,
  eject,
  countermeasures,
  sectors,
];
/** What is told of each kind, in the contents' order: nothing of those that only some tasking brings. */
const TOLD_OF: Readonly<Record<TargetType | VehicleKey, readonly WikiArticle[]>> = {
  fighter: [fighter, interceptor],
  sam: [samSite],
  sam_truck: [samTruck],
  ground: [tank],
  apc: [apc],
  gun_truck: [gunTruck],
  jeep: [jeep],
  supply_truck: [supplyTruck],
  boat: [boat],
  ship: [warship],
  radar_station: [radarStation],
  airfield_sam: [airfieldSam],
  airfield_shelters: [shelters],
  coastal_battery: [coastalBattery],
  motor_pool: [motorPool],
  ammo_storage: [ammoStorage],
  supply_depot: [supplyDepot],
  command_post: [commandPost],
  marina: [port],
  city_hq: [cityHq],
  command_bunker: [commandBunker],
  drone_factory: [droneFactory],
  crane: [],
  drone: [],
  tst: [],
  bridge: [],
  part: [],
};
const ENEMIES = Object.values(TOLD_OF).flat();

/** By id, those of weapons not yet released among them. */
export function allArticles(): ReadonlyMap<string, WikiArticle> {
  const articles = [
    mainPage,
    Q71,
    FQ42,
    ...SYSTEMS,
    ENEMY_OVERVIEW,
    ...ENEMIES,
    ...PROCEDURES,
    ...payloadManager.weapons.map(weaponArticle),
    weaponsOverview,
  ];
  return new Map(articles.map((article) => [article.id, article]));
}

function entry({ id, title }: WikiArticle, locked = false): WikiEntry {
  return { id, title, locked };
}

export function wikiContents(): readonly WikiGroup[] {
  const entries = (articles: readonly WikiArticle[]): WikiEntry[] =>
    articles.map((article) => entry(article));
  const overview = ({ id }: WikiArticle): WikiEntry => ({ id, title: "Overview", locked: false });
  const released = payloadManager.weapons.filter(available).map(weaponArticle);
  return [
    { key: "vehicles", title: "Vehicles", items: [entry(Q71), entry(FQ42, !cleared())] },
    { key: "systems", title: "Systems", items: entries(SYSTEMS) },
    { key: "weapons", title: "Weapons", items: [overview(weaponsOverview), ...entries(released)] },
    { key: "enemies", title: "Enemy forces", items: [overview(ENEMY_OVERVIEW), ...entries(ENEMIES)] },
    { key: "procedures", title: "Procedures", items: entries(PROCEDURES) },
  ];
}
