/**
 * The gamepad outside flight: the left stick or the D-pad moves a highlight, A presses what it stands on, B leads back,
 * LB and RB step through the laptop's pages. A and B act when they are let go, so that a press never reaches what it opens.
 */

import { startAtSector } from "../../campaign/index.js";
import { pageElement } from "../../core/screen/page.js";
import { now } from "../../core/time/clock.js";
import { isSetupUnsaved, padCapturing, pickPad } from "../../input/index.js";
import { theaterManager } from "../../theatre/index.js";
import { pressedDirection, pushedDirection, Repeat } from "./directions.js";
import {
  hideHighlight,
  highlight,
  isHeld,
  keepHighlight,
  moveHighlight,
  wakeHighlight,
} from "./highlight.js";
import { move } from "./move.js";
import { type PadScreen, screenInFront } from "./screens.js";
import { firstStop, isElement, isUsable, type Stop } from "./stops.js";

/** The buttons' numbers on a standard gamepad. */
const BUTTONS = { a: 0, b: 1, lb: 4, rb: 5 } as const;
type Button = keyof typeof BUTTONS;

/** The pad as it was at the last look; null when nothing was there to be driven. */
let before: { pad: number; down: ReadonlySet<Button> } | null = null;
const repeat = new Repeat();
/** Where A and B went down: they act only if they are let go there. */
let armedA: { root: Element; stop: Stop } | null = null;
let armedB: Element | null = null;

function buttonsDown({ buttons }: Gamepad): Set<Button> {
  return new Set((Object.keys(BUTTONS) as Button[]).filter((button) => buttons[BUTTONS[button]]?.pressed));
}

function forget(): void {
  before = null;
  repeat.held = null;
  armedA = armedB = null;
}

/** What a press opens or closes beside the button itself takes the highlight with it. */
const LEADS_TO: Readonly<Record<string, string>> = {
  "#startButton": "#shutdownButton",
  "#backToMainButton": "#menuNav .active",
  // An A that is then tried on the meters would begin to learn anew.
  "#padSetupAll, #padSetupDefault, #padSetupTable button": "#padSetupSave",
};

function isTyped(element: HTMLElement): boolean {
  return (
    element instanceof HTMLSelectElement || (element instanceof HTMLInputElement && element.type === "text")
  );
}

function press(stop: Stop): void {
  if (!isElement(stop)) {
    theaterManager.selectIsland(stop.sector);
    if (startAtSector(stop.sector)) theaterManager.selectIsland(stop.sector);
    return;
  }
  if (isTyped(stop)) stop.focus();
  else if (!stop.matches("input[type=range]")) stop.click();
  const from = Object.keys(LEADS_TO).find((selector) => stop.matches(selector));
  const next = from ? document.querySelector(LEADS_TO[from]) : null;
  if (isUsable(next)) moveHighlight(next);
}

function stepTabs(step: 1 | -1, laptop: Element): void {
  const tabs = [...laptop.querySelectorAll<HTMLElement>(".btab")].filter(isUsable);
  const at = tabs.findIndex((tab) => tab.classList.contains("active"));
  tabs.at(at < 0 ? 0 : (at + step) % tabs.length)?.click();
  moveHighlight(firstStop(laptop));
}

function pressA(root: Element): void {
  wakeHighlight();
  const { stop } = highlight;
  // The mouse may have learnt it: an A that tries it must not open another card.
  if (isSetupUnsaved() && !(isElement(stop) && pageElement("padSetup").contains(stop))) {
    moveHighlight(pageElement("padSetupSave"));
    return;
  }
  const isThere = isElement(stop)
    ? isHeld(stop, root)
    : stop !== null && root.contains(pageElement("mapCanvas"));
  if (isThere && stop) armedA = { root, stop };
  else moveHighlight(firstStop(root));
}

function readButtons({ root, back }: PadScreen, down: ReadonlySet<Button>, were: ReadonlySet<Button>): void {
  const isNew = (button: Button): boolean => down.has(button) && !were.has(button);
  if (isNew("a")) pressA(root);
  if (isNew("b")) {
    wakeHighlight();
    armedB = root;
  }
  if (!down.has("a")) {
    const pressed = armedA;
    armedA = null;
    if (pressed?.root === root && pressed.stop === highlight.stop) press(pressed.stop);
  }
  if (!down.has("b")) {
    const isLeft = armedB === root;
    armedB = null;
    if (isLeft) back();
  }
  if (root.id === "laptop" && (isNew("lb") || isNew("rb"))) {
    wakeHighlight();
    stepTabs(isNew("rb") ? 1 : -1, root);
  }
}

/** Once per drawn frame. */
export function navigateByPad(): void {
  const screen = screenInFront();
  if (!screen) keepHighlight(null);
  if (!screen || padCapturing()) {
    forget();
    return;
  }
  const pad = pickPad();
  if (!pad) {
    hideHighlight();
    forget();
    return;
  }
  const down = buttonsDown(pad);
  if (before?.pad !== pad.index) armedA = armedB = null;
  // What is held as a screen comes up was pressed for the one before it.
  const were = before?.down ?? down;
  before = { pad: pad.index, down };
  keepHighlight(screen.root);
  // A stick that was just learnt is tried on the meters.
  const pushed = isSetupUnsaved() ? null : pushedDirection(pad, repeat.held);
  const direction = pressedDirection(pad) ?? pushed;
  const due = repeat.step(direction, now());
  if (due === "first") wakeHighlight();
  if (direction && due) move(direction, screen.root);
  readButtons(screen, down, were);
  keepHighlight(screenInFront()?.root ?? null);
}

/** A page that moves below a resting mouse is no movement of the mouse. */
function mouseMoves({ movementX, movementY }: MouseEvent): void {
  if (movementX !== 0 || movementY !== 0) hideHighlight();
}

/** The keys that move the keyboard's own mark, which must be seen then. */
function keyMoves({ key }: KeyboardEvent): void {
  if (key === "Tab" || key.startsWith("Arrow")) hideHighlight();
}

export function initPadNavigation(): void {
  addEventListener("mousemove", mouseMoves);
  addEventListener("keydown", keyMoves, { capture: true });
}
