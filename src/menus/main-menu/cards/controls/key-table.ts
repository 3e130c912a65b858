/** The Controls card's key table, and the capture of a new key. */

import { makeElement, pageElement } from "../../../../core/screen/page.js";
import { keyFor, keyName, keyOf, resetKeyBinds, setKeyBind } from "../../../../input/index.js";
import { KEY_ACTIONS, type KeyAction } from "../../../../input/key-actions.js";

const RESTING_HINT = "Click Change, then press the new key. Esc cancels.";
const CAPTURING_HINT = "Press the new key. Esc cancels.";
const FIXED_ROWS: readonly [label: string, keys: readonly string[]][] = [
  ["Pick weapon 1–4", ["1", "2", "3", "4"]],
  ["Pause and map", ["Esc"]],
];

/** The action that waits for its new key. */
let capturing: KeyAction | null = null;

export function isCapturingKey(): boolean {
  return capturing !== null;
}

function setCapture(action: KeyAction | null, hint: string): void {
  capturing = action;
  pageElement("keyHint").textContent = hint;
  renderKeys();
}

/** The next key belongs to the game again. */
export function endKeyCapture(): void {
  if (capturing) setCapture(null, RESTING_HINT);
}

function tableRow(label: string, keys: readonly string[], last: HTMLElement | string): HTMLElement {
  const row = makeElement("tr");
  const caps = makeElement("td");
  caps.append(...keys.map((key) => makeElement("kbd", "", key)));
  const end = makeElement("td");
  end.append(last);
  row.append(makeElement("td", "", label), caps, end);
  return row;
}

function actionRow({ key, label }: (typeof KEY_ACTIONS)[number]): HTMLElement {
  const isCapturing = capturing === key;
  const change = makeElement("button", "change-key", isCapturing ? "Cancel" : "Change") as HTMLButtonElement;
  change.type = "button";
  change.addEventListener("click", () => {
    if (isCapturing) setCapture(null, RESTING_HINT);
    else setCapture(key, CAPTURING_HINT);
  });
  const row = tableRow(label, [isCapturing ? "Press a key…" : keyName(keyFor(key))], change);
  row.classList.toggle("capturing", isCapturing);
  return row;
}

/** As the card opens, without what it said the last time. */
export function showKeys(): void {
  setCapture(null, RESTING_HINT);
}

export function renderKeys(): void {
  const head = makeElement("tr");
  head.append(makeElement("th", "", "Action"), makeElement("th", "", "Key"), makeElement("th"));
  pageElement("keyTable").replaceChildren(
    head,
    ...KEY_ACTIONS.map(actionRow),
    ...FIXED_ROWS.map(([label, keys]) => tableRow(label, keys, "fixed")),
  );
}

/** Takes every key press while an action waits for one. */
function captureKey(event: KeyboardEvent): void {
  if (!capturing) return;
  event.preventDefault();
  event.stopImmediatePropagation();
  // Still the key that pressed "Change".
  if (event.repeat) return;
  if (event.key === "Escape") {
    setCapture(null, "Cancelled.");
  } else if (setKeyBind(capturing, keyOf(event))) {
    const label = KEY_ACTIONS.find(({ key }) => key === capturing)?.label;
    setCapture(null, `${label}: ${keyName(keyFor(capturing))}. A key already in use swaps with it.`);
  } else {
    pageElement("keyHint").textContent = `${keyName(event.key)} is reserved. Pick another key.`;
  }
}

export function initKeyTable(): void {
  addEventListener("keydown", captureKey, true);
  pageElement("keyDefaults").addEventListener("click", () => {
    resetKeyBinds();
    setCapture(null, "Keyboard reset to defaults.");
  });
}
