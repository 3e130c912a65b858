/** Speaks the lines of the radio and the story: `npm run art -- voice LINE…` (see README.md). */

import { spawnSync } from "node:child_process";
import { existsSync, readdirSync, readFileSync } from "node:fs";
import { join } from "node:path";
import { fileURLToPath } from "node:url";
import { parseCSV } from "../../src/core/csv.js";
import { finished, GAME_FOLDER, keep, OUT_FOLDER, readOrder } from "../sound/common/workshop.js";
import { writeRecording } from "./recording.js";
import { SPEAKERS } from "./speakers.js";
import { loadSpeech, RATE, type Speak } from "./speech.js";

const MODEL = join(OUT_FOLDER, "voice/kokoro.onnx");
const THREADS = 3;
const URGENT = /urgent|shout|scream|panic|pained|alarm/i;
/** Urgent lines are spoken quicker. */
const HASTE = 1.12;
/** A word that is broken off loses its end, seconds. */
const CUT = 0.12;

function fetchModel(): void {
  console.log("Fetching the speech model (92 MB, once) …");
  const script = fileURLToPath(new URL("fetch_model.py", import.meta.url));
  if (spawnSync("python3", [script, MODEL], { stdio: "inherit" }).status !== 0)
    throw new Error("The speech model could not be fetched");
}

/** A whole line: its timed pauses ("[1.2s]") are silence; a word broken off with a dash is cut short. */
async function speakLine(speak: Speak, line: Readonly<Record<string, string>>): Promise<Float32Array> {
  const speaker = SPEAKERS[line.speaker];
  const speed = speaker.speed * (URGENT.test(line.direction) ? HASTE : 1);
  const parts: Float32Array[] = [];
  for (const [i, part] of line.text.split(/\[\s*([\d.]+)\s*s\s*\]/i).entries()) {
    if (i % 2) parts.push(new Float32Array(Number(part) * RATE));
    else if (part.trim()) parts.push(await speak(part.trim(), speaker, speed));
  }
  const whole = Float32Array.from(parts.flatMap((part) => [...part]));
  return /—\s*$/.test(line.text) ? whole.slice(0, -CUT * RATE) : whole;
}

const TABLES = join(GAME_FOLDER, "voice");
const lines = readdirSync(TABLES).flatMap((table) => parseCSV(readFileSync(join(TABLES, table), "utf8")));
const order = readOrder(
  process.argv.slice(2),
  lines.map(({ id }) => id),
);
if (order) {
  if (!existsSync(MODEL)) fetchModel();
  const speak = await loadSpeech(MODEL, THREADS);
  for (const line of lines.filter(({ id }) => order.names.includes(id))) {
    const file = finished(`audio/voice/${line.id}.mp3`);
    writeRecording(await speakLine(speak, line), file);
    if (order.keeps) keep([file]);
    console.log(`${line.id}: ${line.text}`);
  }
}
