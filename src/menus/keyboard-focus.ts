/**
 * The keyboard reaches the screen in front alone: whatever that covers is inert. However a box closes, the focus is then
 * where it was below it.
 */

import { pageElement } from "../core/screen/page.js";
import { SCREEN_IDS, screenInFront } from "./pad-navigation/screens.js";
import { isShown } from "./pad-navigation/stops.js";

/** The screen that the keyboard was on at the last look, and what it stood on there. */
let here: HTMLElement | null = null;
let focus: HTMLElement | null = null;
/** The same of the screens that lie below it, and what can't be reached of them. */
const below = new Map<HTMLElement, HTMLElement>();
let inert: readonly HTMLElement[] = [];

/** The other screens; below a question that belongs to one of them, also the rest of that. */
function coveredBy(front: HTMLElement | null): HTMLElement[] {
  const screens = SCREEN_IDS.map((id) => pageElement(id));
  const covered = screens.filter((screen) => isShown(screen) && !screen.contains(front));
  for (let at = front; at && !screens.includes(at); at = at.parentElement)
    covered.push(
      ...([...(at.parentElement?.children ?? [])] as HTMLElement[]).filter((child) => child !== at),
    );
  return covered;
}

/** Where the keyboard begins on a question; on a whole screen it begins nowhere. */
function harmlessAnswer(front: HTMLElement): HTMLElement | null {
  return front.matches(".popup-overlay") ? front.querySelector<HTMLElement>("[data-pad-default]") : null;
}

function enterScreen(front: HTMLElement | null): void {
  if (here && focus) below.set(here, focus);
  for (const screen of below.keys()) if (!isShown(screen)) below.delete(screen);
  for (const element of inert) element.inert = false;
  inert = coveredBy(front);
  for (const element of inert) element.inert = true;
  // The browser itself would take the focus away only with the next frame.
  const focused = document.activeElement as HTMLElement | null;
  if (focused?.closest("[inert]")) focused.blur();
  here = front;
  focus = null;
  if (!front) return;
  (below.get(front) ?? harmlessAnswer(front))?.focus({ preventScroll: true });
  below.delete(front);
}

/** Once per drawn frame, and before the keyboard does anything. */
export function keepKeyboardInFront(): void {
  const front = screenInFront()?.root ?? null;
  if (front !== here) enterScreen(front);
}

/** Where the held key went down: on a screen that came up since, it must press nothing. */
let pressedOn: HTMLElement | null = null;

function pressKey(event: KeyboardEvent): void {
  keepKeyboardInFront();
  if (!event.repeat) pressedOn = here;
  else if (pressedOn !== here) event.preventDefault();
}

export function initKeyboardFocus(): void {
  enterScreen(null);
  addEventListener("keydown", pressKey, { capture: true });
  addEventListener("focusin", ({ target }) => {
    keepKeyboardInFront();
    focus = target as HTMLElement;
  });
}
