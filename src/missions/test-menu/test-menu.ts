/** The developers' panel for side missions: F10 in a campaign on a test seed. */

import { missionRank } from "../../core/campaign/mission.js";
import type { TaskingType } from "../../core/campaign/mission-record.js";
import { isTestSeed } from "../../core/campaign/test-seeds.js";
import { pointAlong } from "../../core/geometry.js";
import { player, playerCentre } from "../../core/jet/player.js";
import { makeElement } from "../../core/screen/page.js";
import { sendNearestUnits } from "../../enemy/index.js";
import { KINDS } from "../kinds/kinds.js";
import { isSavedAlive, ring } from "../retake/ring.js";
import { runningTasking } from "../running.js";
import { FIRST_RANK, schedule } from "../schedule.js";
import { labelOf, menuTypes, whyNot } from "./eligible.js";
import { CONSOLE_HOOKS, startNow } from "./start-now.js";

const REFRESH_MS = 500;
const AHEAD = 2000;
/**
 * In ticks of 60 a second, as footer counts them: 5400 ticks left are shown as 1.5 min.
 */
const MINUTE = 3600;

/**
 * Also the flag for an open menu: draw returns early on null, and pressKey then leaves every key
 * but F10 alone.
 */
let panel: HTMLElement | null = null;
let refreshing: ReturnType<typeof setInterval> | undefined;
/**
 * Kept outside the panel because each draw rebuilds its content; open empties it.
 */
let message = "";

function open(): void {
  panel = makeElement("div");
  panel.id = "missionDebug";
  message = "";
  (document.getElementById("gameFrame") ?? document.body).append(panel);
  refreshing = setInterval(draw, REFRESH_MS);
  // The interval's first run comes only after REFRESH_MS, so the panel is filled once by hand.
  draw();
}

function close(): void {
  // The timer must go with the panel, or each reopening would leave one more running.
  clearInterval(refreshing);
  panel?.remove();
  panel = null;
}

function act(answer: string): void {
  message = answer;
  draw();
}

function sendAhead(): string {
  const { x, y } = pointAlong(playerCentre(), player.heading, AHEAD);
  const sent = sendNearestUnits(x, y);
  return `${sent} vehicles sent to 2 mi ahead`;
}

function row(type: TaskingType, i: number): HTMLElement {
  const reasons = whyNot(type);
  const line = makeElement("div", reasons.length > 0 ? "mission-row" : "mission-row fits");
  line.append(
    makeElement("span", "", `${i + 1}`),
    makeElement("span", "mission-label", labelOf(type)),
    makeElement("span", "mission-why", reasons.join(", ") || "eligible"),
  );
  // A row with reasons can be clicked too, since startNow does not consult whyNot.
  line.addEventListener("click", () => act(startNow(type)));
  return line;
}

function footer(): string {
  const running = runningTasking();
  const { next, due, flight } = schedule();
  const seconds = Math.round((running?.ticks ?? 0) / 60);
  const now = running
    ? `Running: ${labelOf(running.type)} (${seconds} s${running.isAccepted ? ", accepted" : ""})`
    : "None running";
  const hint = next?.hint ? ` (hinted on the laptop${next.sector ? `, ${next.sector}` : ""})` : "";
  // Once the flight has passed the due time the difference is negative, and it is shown as 0.0.
  const minutes = (Math.max(0, due - flight) / MINUTE).toFixed(1);
  const none = missionRank() < FIRST_RANK ? ` (none before rank ${FIRST_RANK})` : "";
  return `${now} · Next: ${next ? labelOf(next.type) + hint : "-"} · Offer in ${minutes} min of flying${none}`;
}

function draw(): void {
  if (!panel) return;
  const types = menuTypes();
  const title = makeElement("h2", "", "SIDE MISSIONS");
  title.append(
    makeElement("small", "", `F10 · 1-${types.length} or click to start · V: 5 vehicles to 2 mi ahead · Esc`),
  );
  const standing = ring();
  const left = standing?.units.filter(isSavedAlive).length;
  // Replaces everything in one call, so the rows and their click listeners are made afresh at each
  // refresh.
  panel.replaceChildren(
    title,
    ...types.map(row),
    ...(standing ? [makeElement("p", "", `Ring around ${standing.field}: ${left} left`)] : []),
    makeElement("p", "", footer()),
    ...(message ? [makeElement("p", "mission-message", message)] : []),
  );
}

/** True for a key that the menu takes. */
function takesKey(key: string): boolean {
  const kind = /^[1-9]$/.test(key) ? KINDS[Number(key) - 1] : undefined;
  if (kind) act(startNow(kind.type));
  else if (key.toLowerCase() === "v") act(sendAhead());
  else if (key === "Escape") close();
  else return false;
  return true;
}

function pressKey(event: KeyboardEvent): void {
  if (event.key === "F10") {
    event.preventDefault();
    if (panel) close();
    else if (isTestSeed()) open();
  } else if (panel && takesKey(event.key)) {
    event.preventDefault();
    // Otherwise a key taken here, such as V or Escape, could act in the game as well. Keys that
    // the menu does not take pass on.
    event.stopImmediatePropagation();
  }
}

/** Once at boot, before the game listens to its own keys. */
export function initMissionMenu(): void {
  // The capture phase puts this ahead of listeners on elements further in, and being registered
  // first puts it ahead of later ones on the window; pressKey relies on both to hold keys back.
  addEventListener("keydown", pressKey, { capture: true });
  Object.assign(globalThis, CONSOLE_HOOKS);
}
