/** Silent clips of each weapon in use, into `game/videos/reticles/`. Needs `ffmpeg`. */

import { execFileSync } from "node:child_process";
import { mkdirSync } from "node:fs";
import { join } from "node:path";
import { fileURLToPath } from "node:url";
import type { Remote } from "../../../desktop/browser/remote-control.js";
import { evaluate } from "../../../desktop/page/game-page.js";
import { script } from "../fly-over.js";
import * as camera from "./page-camera.js";
import * as action from "./page-film.js";

const folder = fileURLToPath(new URL("../../../game/videos/reticles", import.meta.url));
/** Frames a second, and the ticks between two. */
const RATE = 12;
const TICKS = 60 / RATE;
/** A smaller window, since each frame is drawn anew, and the half of it over the jet's nose. */
const WINDOW = { width: 1280, height: 720, deviceScaleFactor: 1, mobile: false } as const;
const CLIP = { x: 320, y: 200, width: 640, height: 360, scale: 1 } as const;

/** By the stem of its file: the weapon, at what it is fired, from how many miles, and for how many seconds. */
export const FILMS: Readonly<Record<string, readonly [string, string, number, number]>> = {
  cannon: ["25MM CANNON", "ground", 2, 3],
  "mk-82": ["Mk-82 Snakeye", "ground", 2.2, 6],
  "mk-84": ["Mk-84 General Purpose", "supply_depot", 2.4, 6.5],
  "cbu-105": ["CBU-105 SFW", "ground", 2.6, 6.5],
  "gbu-12": ["GBU-12 Paveway II", "ground", 2, 6],
  "gbu-31": ["GBU-31 JDAM", "supply_depot", 2, 6],
  sdb: ["Small Diameter Bomb", "ground", 1.8, 6],
  "agm-179": ["AGM-179 JAGM", "ground", 2.2, 5],
  "agm-88": ["AGM-88 HARM", "sam", 3, 6],
  aesm: ["Advanced Emission Suppression Missile", "sam", 3, 6],
  "agm-158": ["AGM-158 JASSM", "supply_depot", 2.5, 7],
  mako: ["MAKO Hypersonic", "supply_depot", 3.2, 6],
  "aim-9x": ["AIM-9X Sidewinder", "fighter", 1.6, 5],
  "aim-120d": ["AIM-120D AMRAAM", "fighter", 2.4, 5],
  "aim-260": ["AIM-260 JATM", "fighter", 2.6, 5],
};

export async function film(page: Remote, stem: string): Promise<void> {
  const inPage = (call: string): Promise<unknown> =>
    evaluate(page, script(call, [...Object.values(camera), ...Object.values(action)]));
  const [weapon, kind, miles, seconds] = FILMS[stem];
  await page.send("Emulation.setDeviceMetricsOverride", WINDOW);
  await inPage(`takeAim("${weapon}", "${kind}", ${miles})`);
  const frames: Buffer[] = [];
  for (let frame = 0; frame < seconds * RATE; frame++) {
    await inPage(`advance(${TICKS})`);
    const { data } = await page.send("Page.captureScreenshot", { format: "jpeg", quality: 90, clip: CLIP });
    frames.push(Buffer.from(data, "base64"));
  }
  mkdirSync(folder, { recursive: true });
  const input = ["-f", "image2pipe", "-c:v", "mjpeg", "-r", String(RATE), "-i", "-"];
  const output = ["-c:v", "libvpx-vp9", "-crf", "40", "-b:v", "0", "-row-mt", "1", "-pix_fmt", "yuv420p"];
  execFileSync("ffmpeg", ["-v", "error", "-y", ...input, ...output, join(folder, `${stem}.webm`)], {
    input: Buffer.concat(frames),
  });
}
