/**
 * The controller setup screen: binds each action to the control that the player moves for it, and shows what every
 * binding reads. It lies over the pause, or sits in the menu's Controls card.
 */

import { audio } from "../../../audio/index.js";
import { makeElement, pageElement, updateText } from "../../../core/screen/page.js";
import { now } from "../../../core/time/clock.js";
import { PAD_ACTIONS, type PadActionRow } from "../actions.js";
import { bindValue, type PadBinding } from "../binding.js";
import { settlePad } from "../buttons.js";
import { padDiagram } from "../pad-diagram.js";
import { pickPad } from "../pads.js";
import { defaultProfile, type PadProfile, profileFor, profileKey, storeProfile } from "../profiles.js";
import { type Capture, newCapture, stepCapture } from "./capture.js";
import { bindLabel, NOT_SET, padLine, promptLine, rawLine, rowLabel } from "./setup-labels.js";

const NO_PAD = "NO CONTROLLER FOUND";
/** A controller may lack what is asked for: so long without a movement and the question goes. */
const GIVE_UP_MS = 10_000;
const CONNECT = "CONNECT A CONTROLLER AND PRESS ANY BUTTON ON IT (BROWSERS ONLY SHOW IT AFTER A PRESS).";

interface Row {
  action: PadActionRow;
  element: HTMLElement;
  binding: HTMLElement;
  bar: HTMLElement;
}

let rows: Row[] | null = null;
let isOpen = false;
let isEmbedded = false;
let frame = 0;

/** The pad being set up and the bindings being made for it. */
let pad: Gamepad | null = null;
let work: PadProfile | null = null;
/** Something was learnt that only Save keeps. */
let isUnsaved = false;
let capture: Capture | null = null;
let askedAt = 0;
let queue: PadActionRow[] = [];
let message = "";

export function isSetupOpen(): boolean {
  return isOpen;
}
/** The controls moved now are being learnt: they steer no menu. */
export function padCapturing(): boolean {
  return capture !== null;
}

/** The pad is now tried on the meters: it must not steer away from Save. */
export function isSetupUnsaved(): boolean {
  return isUnsaved;
}

function makeRow(action: PadActionRow): Row {
  const binding = makeElement("td", "binding");
  const bar = makeElement("i");
  const meter = makeElement("div", action.kind === "stick" ? "meter stick" : "meter");
  meter.append(bar);
  const set = makeElement("button", "", "Set") as HTMLButtonElement;
  set.type = "button";
  set.addEventListener("click", () => startCaptures([action]));
  const element = makeElement("tr");
  const cells = [meter, set].map((content) => {
    const cell = makeElement("td");
    cell.append(content);
    return cell;
  });
  element.append(makeElement("td", "", rowLabel(action)), binding, ...cells);
  return { action, element, binding, bar };
}

function buildScreen(): Row[] {
  const made = PAD_ACTIONS.map(makeRow);
  pageElement("padSetupTable").append(...made.map(({ element }) => element));
  pageElement("padSetupDiagram").append(padDiagram());
  const buttons: Record<string, () => void> = {
    padSetupAll: () => startCaptures(PAD_ACTIONS),
    padSetupSkip: skip,
    padSetupDefault: resetToDefaults,
    padSetupSave: save,
    padSetupCancel: () => (isEmbedded ? revert() : closeControllerSetup()),
  };
  for (const [id, act] of Object.entries(buttons)) pageElement(id).addEventListener("click", act);
  // Before every other listener: Esc here neither ends the pause nor leaves the menu.
  addEventListener("keydown", cancelByKey, { capture: true });
  return made;
}

function cancelByKey(event: KeyboardEvent): void {
  if (!isOpen || event.key !== "Escape" || (isEmbedded && !capture)) return;
  event.preventDefault();
  event.stopImmediatePropagation();
  if (capture) dropCaptures("CANCELLED.");
  else closeControllerSetup();
}

function dropCaptures(next = ""): void {
  capture = null;
  queue = [];
  message = next;
}

function startCaptures(actions: readonly PadActionRow[]): void {
  if (!pad) return;
  dropCaptures();
  queue = [...actions];
  nextCapture();
}

function skip(): void {
  if (!capture) return;
  message = "";
  nextCapture();
}

function askFor(action: PadActionRow): void {
  capture = newCapture(action);
  askedAt = now();
}

function nextCapture(): void {
  const action = queue.shift();
  if (action) askFor(action);
  else capture = null;
  if (!action) message = `${message} DONE. CHECK THE METERS, THEN SAVE.`.trim();
}

/** One input does one job: whatever had it loses it. */
function bind({ key, label }: PadActionRow, binding: PadBinding): void {
  if (!work) return;
  for (const { key: other } of PAD_ACTIONS) {
    const taken = work.bind[other];
    if (taken?.s === binding.s && taken.i === binding.i) delete work.bind[other];
  }
  work.bind[key] = binding;
  isUnsaved = true;
  work.alt = {};
  work.dpad = false;
  message = `${label}: ${bindLabel(pad, binding)}.`;
  nextCapture();
}

function resetToDefaults(): void {
  if (!pad) return;
  const defaults = defaultProfile(pad);
  work = defaults;
  isUnsaved = true;
  dropCaptures(defaults.needsSetup ? "DEFAULTS LOADED. TRIGGERS STILL NEED SETTING." : "DEFAULTS LOADED.");
}

function revert(): void {
  dropCaptures("CHANGES DISCARDED.");
  pad = null;
}

function save(): void {
  if (!pad || !work) return;
  storeProfile(pad, work);
  isUnsaved = false;
  updateSetupNotice(pad);
  if (isEmbedded) dropCaptures("SAVED.");
  else closeControllerSetup();
}

/** Takes over the pad in use; another pad starts from its own bindings. */
function followPad(): void {
  const inUse = pickPad();
  const isSame = inUse && pad && inUse.index === pad.index && inUse.id === pad.id;
  if (!isSame) isUnsaved = false;
  // Also of the same pad: one that its trigger has woken gets its triggers' bindings once that is let go.
  if (inUse && !isUnsaved) {
    const { bind, alt, dpad } = profileFor(inUse);
    work = structuredClone({ bind, alt, dpad });
  }
  // What was being learnt was learnt from the other pad.
  if (pad && !isSame) dropCaptures();
  pad = inUse;
}

function tick(): void {
  frame = requestAnimationFrame(tick);
  const hadPad = pad !== null;
  followPad();
  if (!pad && !hadPad) return; // The screen waits as it stands.
  if (pad && capture) {
    const result = stepCapture(capture, pad);
    if (result === "tooLittle") {
      message = "TOO LITTLE MOVEMENT, TRY AGAIN.";
      askFor(capture.row);
    } else if (result) bind(capture.row, result);
    else if (capture.phase === "detect" && now() - askedAt > GIVE_UP_MS) {
      message = `${capture.row.label}: NOTHING MOVED.`;
      nextCapture();
    }
  }
  show();
}

function show(): void {
  updateText(pageElement("padSetupName"), pad ? padLine(pad, profileFor(pad)) : NO_PAD);
  updateText(pageElement("padSetupPrompt"), pad ? promptLine(capture, message) : CONNECT);
  updateText(pageElement("padSetupRaw"), pad ? rawLine(pad) : "");
  for (const { action, element, binding, bar } of rows ?? []) {
    const bound = work?.bind[action.key];
    const label = pad ? bindLabel(pad, bound) : "";
    element.classList.toggle("active", capture?.row === action);
    updateText(binding, label);
    binding.classList.toggle("unset", label === NOT_SET);
    bar.style.scale = `${pad ? bindValue(pad, bound, action.kind === "stick") : 0} 1`;
  }
}

/** Opens the screen in an element of the menu, or over everything. */
export function openControllerSetup(host?: HTMLElement): void {
  rows ??= buildScreen();
  isOpen = true;
  isEmbedded = host !== undefined;
  pad = null;
  work = null;
  dropCaptures();
  const overlay = pageElement("padSetupOverlay");
  const screen = pageElement("padSetup");
  (host ?? overlay).append(screen);
  overlay.hidden = isEmbedded;
  screen.hidden = false;
  screen.classList.toggle("embedded", isEmbedded);
  pageElement("padSetupCancel").textContent = isEmbedded ? "Revert" : "Cancel";
  audio.stopCannon();
  cancelAnimationFrame(frame);
  followPad();
  show();
  frame = requestAnimationFrame(tick);
}

export function closeControllerSetup(): void {
  if (!isOpen) return;
  isOpen = isUnsaved = false;
  dropCaptures();
  cancelAnimationFrame(frame);
  pageElement("padSetup").hidden = true;
  pageElement("padSetupOverlay").hidden = true;
  settlePad();
}

let isNoticeDue = false;

/** Marks the buttons that lead here while the pad in use still lacks its triggers. */
export function updateSetupNotice(inUse: Gamepad | null): void {
  const isDue = inUse !== null && profileFor(inUse).needsSetup;
  if (isDue === isNoticeDue) return;
  isNoticeDue = isDue;
  for (const id of ["padSetupButton", "pausePadSetupButton"])
    pageElement(id).classList.toggle("needs", isDue);
}

/** What the pad reads through its bindings, for a developer's console. */
export function padStatus(): object | null {
  const inUse = pickPad();
  if (!inUse) return null;
  const { bind, saved, needsSetup } = profileFor(inUse);
  const values = PAD_ACTIONS.map(({ key, kind }) => [
    key,
    Number(bindValue(inUse, bind[key], kind === "stick").toFixed(2)),
  ]);
  const capturing = capture && { action: capture.row.key, phase: capture.phase };
  return {
    id: inUse.id,
    key: profileKey(inUse),
    saved,
    needsSetup,
    values: Object.fromEntries(values),
    isOpen,
    capturing,
  };
}
