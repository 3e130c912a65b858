/** The story as it is written in `voice/scenes.csv`: the scenes of each mission, and single lines that follow up a tasking. */

import { parseCSV } from "../../core/csv.js";

export interface SceneLine {
  /** Also the name of its recording. */
  id: string;
  /** Time and place; on a scene's first line. */
  setting: string;
  speaker: string;
  text: string;
  /** Its place in the scene. */
  line: number;
  /** The forecast that the scene fixes for the next sortie; empty: none. */
  weather: string;
}

export interface SceneTable {
  /** The lines of each scene, by mission and by the scene's number. */
  missions: Map<number, Map<number, SceneLine[]>>;
  /** By their ids. */
  followUps: Map<string, SceneLine>;
}

/** "03" is mission 1's third scene, "m2-03" mission 2's. */
const SCENE_NAME = /^(?:m([2-4])-)?(\d+)$/;

/** The value under a key, made when it is missing. */
function entry<Key, Value>(map: Map<Key, Value>, key: Key, make: () => Value): Value {
  let value = map.get(key);
  if (value === undefined) {
    value = make();
    map.set(key, value);
  }
  return value;
}

export function readScenes(text: string): SceneTable {
  const table: SceneTable = { missions: new Map(), followUps: new Map() };
  for (const { scene, line, ...row } of parseCSV(text)) {
    const said = { ...row, line: Number(line) } as SceneLine;
    const name = scene?.match(SCENE_NAME);
    if (name) {
      const mission = entry(table.missions, Number(name[1] ?? 1), () => new Map<number, SceneLine[]>());
      entry(mission, Number(name[2]), () => [] as SceneLine[]).push(said);
    } else if (row.id?.startsWith("tag_")) table.followUps.set(row.id, said);
  }
  for (const mission of table.missions.values())
    for (const lines of mission.values()) lines.sort((a, b) => a.line - b.line);
  return table;
}

let loading: Promise<SceneTable> | null = null;

async function load(): Promise<SceneTable> {
  try {
    const response = await fetch(`voice/scenes.csv?v=${Date.now()}`);
    if (!response.ok) throw new Error(String(response.status));
    return readScenes(await response.text());
  } catch (error) {
    console.warn("scenes.csv", error);
    return readScenes("");
  }
}

/** Fetched once; without the file the campaign has no scenes. */
export function sceneTable(): Promise<SceneTable> {
  loading ??= load();
  return loading;
}
