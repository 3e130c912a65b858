/** Makes sounds and music: `npm run art -- sound NAME…` (see README.md). */

import { readFileSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { readSound } from "./common/files.js";
import { loudestMoment, loudness } from "./common/loudness.js";
import { finished, GAME_FOLDER, keep, readOrder } from "./common/workshop.js";
import { EFFECTS, makeEffect } from "./effects/make.js";
import { makeTrack, TRACKS } from "./music/make.js";

/** Adds what was made to a table of the game, in the order of names. */
function updateTable(name: string, made: Readonly<Record<string, unknown>>): string {
  // The table must already exist and hold valid JSON, or this throws. Its entries are spread
  // first, so one made now replaces the old one of the same key and the others stay.
  const before: unknown = JSON.parse(readFileSync(join(GAME_FOLDER, name), "utf8"));
  // Keys cannot repeat here, so the comparison needs no case for equals; `<` puts "rain" before
  // "rain-heavy".
  const entries = Object.entries({ ...(before as object), ...made }).sort(([a], [b]) => (a < b ? -1 : 1));
  // One entry a line, so that a remade sound changes only its own line.
  const lines = entries.map(([key, value]) => `  ${JSON.stringify(key)}: ${JSON.stringify(value)}`);
  const file = finished(name);
  writeFileSync(file, `{\n${lines.join(",\n")}\n}\n`);
  return file;
}

const order = readOrder(process.argv.slice(2), [...Object.keys(EFFECTS), ...TRACKS]);
if (order) {
  const loops: Record<string, unknown> = {};
  const beats: Record<string, unknown> = {};
  const files: string[] = [];
  for (const name of order.names) {
    const file = finished(`audio/${name}.mp3`);
    // Beats are keyed by the path of the audio, loops below by the bare name.
    if (TRACKS.includes(name)) beats[`audio/${name}.mp3`] = await makeTrack(name, file);
    else {
      const points = makeEffect(name, file);
      if (points) loops[name] = points;
    }
    files.push(file);
    // Measured from the written file, so the figures include what encoding did.
    const sound = readSound(file);
    const [whole, loudest] = [loudness(sound), loudestMoment(sound)].map((lufs) => lufs.toFixed(1));
    console.log(`${name}: ${whole} LUFS, ${loudest} at its loudest; ${file}`);
  }
  // A table is rewritten only when this run has entries for it.
  if (Object.keys(loops).length > 0) files.push(updateTable("audio/loops.json", loops));
  if (Object.keys(beats).length > 0) files.push(updateTable("audio/beats.json", beats));
  if (order.keeps) keep(files);
}
