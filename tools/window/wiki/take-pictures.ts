/**
 * Takes the pictures and clips of the squadron's wiki from the running game, into `game/images/wiki/` and
 * `game/videos/reticles/`:
 *
 *   npm run wiki-pictures                    all of them
 *   npm run wiki-pictures -- e_port refuel   only these
 *
 * Road vehicles are too small here for a portrait: theirs come from the art workshop.
 */

import { mkdirSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { fileURLToPath } from "node:url";
import type { Remote } from "../../../desktop/browser/remote-control.js";
import { evaluate, GAME_ADDRESS, openPage } from "../../../desktop/page/game-page.js";
import { printPageMessages } from "../../../desktop/smoke-test.js";
import { flyOverScript, script } from "../fly-over.js";
import { openGameView, SILENT, takeHeld } from "../look.js";
import { FILMS, film, sizeWindow } from "./film.js";
import * as camera from "./page-camera.js";

const folder = fileURLToPath(new URL("../../../game/images/wiki", import.meta.url));
const VIEW = { width: 1920, height: 1080 } as const;
const QUALITY = 80;

/** A piece of the view, px, and how wide its picture is. */
interface Crop {
  x: number;
  y: number;
  width: number;
  height: number;
  out: number;
}
const WHOLE: Crop = { x: 0, y: 0, ...VIEW, out: 960 };
const display = (x: number): Crop => ({ x, y: 866, width: 208, height: 208, out: 416 });
const MFD = display(214);

interface Scene {
  /** What sets it up, in the page. */
  set: string;
  crop?: Crop;
}

const enemy = (kind: string, closeness: number, which = 0): Scene => ({
  set: `portray("${kind}", ${closeness}, ${which})`,
});

/** By mission, since each is a campaign of its own; within one in this order. */
const SCENES: Readonly<Record<number, Readonly<Record<string, Scene>>>> = {
  1: {
    e_fighter: enemy("fighter", 4),
    e_boat: enemy("boat", 6),
    e_warship: enemy("ship", 2.6),
    e_radar_station: enemy("radar_station", 2.6),
    e_airfield_sam: enemy("airfield_sam", 3.4),
    e_shelters: enemy("airfield_shelters", 1.5),
    e_coastal_battery: enemy("coastal_battery", 1.8),
    e_motor_pool: enemy("motor_pool", 2),
    e_ammo_storage: enemy("ammo_storage", 2),
    e_supply_depot: enemy("supply_depot", 2),
    e_command_post: enemy("command_post", 2),
    e_city_hq: enemy("city_hq", 2.4),
    v_q71: { set: "portrayJet(100, 1, 5)" },
    damage_light: { set: "portrayJet(70, 4, 3.2)" },
    damage_black: { set: "portrayJet(45, 4, 3.2)" },
    damage_fire: { set: "portrayJet(20, 4, 3.2)" },
    rwr: { set: 'readDisplays("sam", 12)', crop: { x: 1608, y: 768, width: 304, height: 304, out: 480 } },
    hud_strip: { set: "hearMagic()", crop: { x: 0, y: 744, width: 1920, height: 332, out: 1500 } },
    throttle: { set: "show(true, true)", crop: display(6) },
    navmap: { set: "show(true, true)", crop: display(421) },
    mfd: { set: "show(true, true)", crop: MFD },
    mfd_weapons: { set: 'carryWeapons().then(() => pressDisplay("weapon", 1))', crop: MFD },
    mfd_waypoints: { set: 'pressDisplay("waypoint", 1)', crop: MFD },
    mfd_wingman: { set: "callWingman()", crop: MFD },
    wingman: {
      set: "callWingman()",
      crop: { x: 0, y: 430, width: 1156, height: 650, out: 960 },
    },
    refuel: { set: "onDrogue(3)" },
    landing: { set: "onApproach()" },
    main: { set: "onCatapult(false, 5)" },
    takeoff: { set: "onCatapult(true, 5)" },
    eject: { set: "goDown(3.2)" },
  },
  2: {
    e_port: enemy("marina", 1.8),
    e_command_bunker: enemy("command_bunker", 2),
  },
  4: {
    v_fq42: { set: "portrayDrone(7)" },
    e_interceptor: enemy("interceptor", 4, 1),
    e_drone_factory: enemy("drone_factory", 2),
  },
};

async function take(page: Remote, key: string, { set, crop = WHOLE }: Scene): Promise<void> {
  await evaluate(page, script(set, Object.values(camera)));
  const { out, ...piece } = crop;
  const clip = { ...piece, scale: out / piece.width };
  const { data } = await takeHeld(page, () =>
    page.send("Page.captureScreenshot", { format: "jpeg", quality: QUALITY, clip }),
  );
  writeFileSync(join(folder, `${key}.jpg`), Buffer.from(data, "base64"));
}

/** One that fails holds up none of the others. */
async function attempt(key: string, work: () => Promise<void>): Promise<void> {
  const from = performance.now();
  try {
    await work();
    console.log(`${key}, ${((performance.now() - from) / 1000).toFixed(1)} s`);
  } catch (error) {
    console.error(`${key}: ${error}`);
    process.exitCode = 1;
  }
}

export async function takeWikiPictures(keys: readonly string[]): Promise<void> {
  mkdirSync(folder, { recursive: true });
  const view = await openGameView(VIEW.width, VIEW.height);
  try {
    printPageMessages(view.page);
    await view.page.send("Page.addScriptToEvaluateOnNewDocument", { source: SILENT });
    await openPage(view.page, GAME_ADDRESS);
    const isWanted = (key: string): boolean => keys.length === 0 || keys.includes(key);
    const clips = Object.keys(FILMS).filter(isWanted);
    for (const [mission, scenes] of Object.entries(SCENES)) {
      const wanted = Object.entries(scenes).filter(([key]) => isWanted(key));
      const films = mission === "1" ? clips : [];
      if (wanted.length + films.length === 0) continue;
      const campaign = { seed: "wiki", difficulty: "ensign", mission: Number(mission) } as const;
      await evaluate(view.page, flyOverScript({ ...campaign, place: "field" }));
      for (const [key, scene] of wanted) await attempt(key, () => take(view.page, key, scene));
      for (const stem of films) await attempt(stem, () => film(view.page, stem));
      await sizeWindow(view.page, VIEW);
    }
  } finally {
    await view.close();
  }
}
