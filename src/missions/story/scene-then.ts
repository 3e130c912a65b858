/**
 * Between two sorties the scene that is due plays first, then the campaign goes on: to the laptop, or to the next mission
 * once every sector is secured. Whatever becomes of the scene, the way on is the same.
 */

import { type GameState, gameState } from "../../core/campaign/game-state.js";
import { lockNextForecast } from "../../effects/index.js";
import { dueScene } from "./due-scene.js";
import { playScene, type Scene } from "./player/scene-player.js";
import { roomImage } from "./rooms/room-image.js";
import { sceneRoom } from "./scene-room.js";
import { type SceneLine, sceneTable } from "./scene-table.js";

interface Campaign {
  /** Begins the next mission when this one is won; answers whether it does. */
  leadToNextMission(): boolean;
  /** Changes the newest save alone. */
  patchSave(change: (save: GameState) => void): void;
}

let campaign: Campaign = { leadToNextMission: () => false, patchSave() {} };

export function connectStory(to: Campaign): void {
  campaign = to;
}

/** A scene counts as seen even when the game stops during it. */
function noteSeen(scene: number): void {
  gameState.scenesSeen = [...(gameState.scenesSeen ?? []), scene];
  if (gameState.missions) delete gameState.missions.tag;
  const { scenesSeen, forecast, forecastLock } = gameState;
  try {
    campaign.patchSave((save) => {
      Object.assign(save, { scenesSeen, forecast, forecastLock });
      if (save.missions) delete save.missions.tag;
    });
  } catch (error) {
    console.warn("The next save records the scene as seen.", error);
  }
}

/** What the last tasking left to be said, and the scene. */
async function sceneLines(lines: readonly SceneLine[]): Promise<SceneLine[]> {
  const followUp = (await sceneTable()).followUps.get(gameState.missions?.tag ?? "");
  return followUp ? [followUp, ...lines] : [...lines];
}

interface ReadyScene extends Scene {
  number: number;
  isLast: boolean;
}

/** The scene that is due, with its room lit; null when the campaign goes on at once. */
async function readyScene(): Promise<ReadyScene | null> {
  const due = dueScene((await sceneTable()).missions.get(gameState.mission));
  if (!due) return null;
  const lines = await sceneLines(due.lines);
  const weather = due.lines.find((line) => line.weather)?.weather;
  if (weather) lockNextForecast(weather);
  // A mission's last scene is over only with what follows it: broken off, it plays again.
  if (!due.isLast) noteSeen(due.number);
  const room = sceneRoom();
  return { ...due, lines, room, picture: await roomImage(room), setting: due.lines[0].setting };
}

/** Runs the continuation once the scene that is due has played. Resolves as soon as either is on the screen. */
export async function sceneThen(continuation: () => void): Promise<void> {
  let scene: ReadyScene | null = null;
  const goOn = (): void => {
    if (campaign.leadToNextMission()) return;
    if (scene?.isLast) noteSeen(scene.number);
    continuation();
  };
  try {
    scene = await readyScene();
    if (scene) {
      playScene(scene, goOn);
      return;
    }
  } catch (error) {
    console.error("The scene cannot be played:", error);
  }
  goOn();
}
