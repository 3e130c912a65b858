/** Silent clips for the wiki: each weapon in use, and the notch. Needs `ffmpeg`. */

import { execFileSync } from "node:child_process";
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { dirname, join } from "node:path";
import { fileURLToPath } from "node:url";
import type { Remote } from "../../../desktop/browser/remote-control.js";
import { evaluate } from "../../../desktop/page/game-page.js";
import type { Point } from "../../../src/core/geometry.js";
import { script } from "../fly-over.js";
import * as camera from "./page-camera.js";
import * as action from "./page-film.js";

const folder = fileURLToPath(new URL("../../../game/videos", import.meta.url));
/** Frames a second, and the ticks between two. */
const RATE = 12;
const TICKS = 60 / RATE;
/** A smaller window, since each frame is drawn anew. */
const WINDOW = { width: 1280, height: 720 } as const;
/** The half of it over the jet's nose. */
const AHEAD = { x: 320, y: 200, width: 640, height: 360 } as const;
/** What is seen round a jet that turns, and the receiver's scope for the picture's corner. */
const ROUND = { width: 640, height: 360 } as const;
const SCOPE = { x: 1072, y: 512, width: 203, height: 203 } as const;

interface Film {
  /** In the game's videos. */
  file: string;
  seconds: number;
  /** In the page: what sets it up, and what flies it on from frame to frame. */
  set: string;
  go: string;
  hasScope?: boolean;
}

/** A weapon, at what it is fired, from how many miles, and for how many seconds. */
const use = (weapon: string, kind: string, miles: number, seconds: number): Omit<Film, "file"> => ({
  seconds,
  set: `takeAim("${weapon}", "${kind}", ${miles})`,
  go: `attack(${TICKS})`,
});

const WEAPONS: Readonly<Record<string, Omit<Film, "file">>> = {
  cannon: use("25MM CANNON", "ground", 2, 3),
  "mk-82": use("Mk-82 Snakeye", "ground", 2.2, 6),
  "mk-84": use("Mk-84 General Purpose", "supply_depot", 2.4, 6.5),
  "cbu-105": use("CBU-105 SFW", "ground", 2.6, 6.5),
  "gbu-12": use("GBU-12 Paveway II", "ground", 2, 6),
  "gbu-31": use("GBU-31 JDAM", "supply_depot", 2, 6),
  sdb: use("Small Diameter Bomb", "ground", 1.8, 6),
  "agm-179": use("AGM-179 JAGM", "ground", 2.2, 5),
  "agm-88": use("AGM-88 HARM", "sam", 3, 6),
  aesm: use("Advanced Emission Suppression Missile", "sam", 3, 6),
  "agm-158": use("AGM-158 JASSM", "supply_depot", 2.5, 7),
  mako: use("MAKO Hypersonic", "supply_depot", 3.2, 6),
  "aim-9x": use("AIM-9X Sidewinder", "fighter", 1.6, 5),
  "aim-120d": use("AIM-120D AMRAAM", "fighter", 2.4, 5),
  "aim-260": use("AIM-260 JATM", "fighter", 2.6, 5),
};

/** By the name that they are asked for. */
export const FILMS: Readonly<Record<string, Film>> = {
  ...Object.fromEntries(
    Object.entries(WEAPONS).map(([stem, film]) => [stem, { ...film, file: `reticles/${stem}.webm` }]),
  ),
  notch: {
    file: "wiki/notch.webm",
    seconds: 5.5,
    set: 'drawFire("sam", 13.5, 9.5)',
    go: `evade(${TICKS})`,
    hasScope: true,
  },
};

/** A piece of the window of this size round a point, as far as the window goes. */
function round({ x, y }: Point): typeof ROUND & Point {
  const within = (at: number, size: number, all: number): number =>
    Math.round(Math.max(0, Math.min(all - size, at - size / 2)));
  return {
    ...ROUND,
    x: within(x, ROUND.width, WINDOW.width),
    y: within(y, ROUND.height, WINDOW.height),
  };
}

/** The scope's frames lie in the corner of the others. */
const WITH_SCOPE = "[0][1]overlay=W-w-8:H-h-8";

export function sizeWindow(page: Remote, size: { width: number; height: number }): Promise<unknown> {
  return page.send("Emulation.setDeviceMetricsOverride", { ...size, deviceScaleFactor: 1, mobile: false });
}

export async function film(page: Remote, name: string): Promise<void> {
  const inPage = (call: string): Promise<unknown> =>
    evaluate(page, script(call, [...Object.values(camera), ...Object.values(action)]));
  const { file, seconds, set, go, hasScope } = FILMS[name];
  const frames = mkdtempSync(join(tmpdir(), "vornhawk-film-"));
  const take = async (to: string, clip: Point & { width: number; height: number }): Promise<void> => {
    const options = { format: "jpeg", quality: 90, clip: { ...clip, scale: 1 } } as const;
    const { data } = await page.send("Page.captureScreenshot", options);
    writeFileSync(join(frames, to), Buffer.from(data, "base64"));
  };
  try {
    await sizeWindow(page, WINDOW);
    await inPage(set);
    for (let frame = 0; frame < seconds * RATE; frame++) {
      const jet = (await inPage(go)) as Point | undefined;
      await take(`view${frame}.jpg`, jet ? round(jet) : AHEAD);
      if (hasScope) await take(`scope${frame}.jpg`, SCOPE);
    }
    const path = join(folder, file);
    mkdirSync(dirname(path), { recursive: true });
    const input = (kind: string): string[] => [
      "-framerate",
      String(RATE),
      "-i",
      join(frames, `${kind}%d.jpg`),
    ];
    const inputs = hasScope
      ? [...input("view"), ...input("scope"), "-filter_complex", WITH_SCOPE]
      : input("view");
    const output = ["-c:v", "libvpx-vp9", "-crf", "40", "-b:v", "0", "-row-mt", "1", "-pix_fmt", "yuv420p"];
    execFileSync("ffmpeg", ["-v", "error", "-y", ...inputs, ...output, path]);
  } finally {
    rmSync(frames, { recursive: true });
  }
}
