/**
 * A question or an announcement over a screen. While it is up it alone has the keys: Tab stays inside, Enter presses the
 * focused button, and Esc gives the answer that changes nothing.
 */

let popup: HTMLElement | null = null;

function focusDefault(): void {
  popup?.querySelector<HTMLElement>("[data-pad-default]")?.focus();
}

function moveFocus(stops: readonly HTMLElement[], step: number): void {
  const at = stops.indexOf(document.activeElement as HTMLElement);
  stops[(Math.max(at, 0) + step + stops.length) % stops.length].focus();
}

function pressKey(event: KeyboardEvent): void {
  if (!popup?.checkVisibility()) return;
  event.preventDefault();
  event.stopImmediatePropagation();
  const buttons = [...popup.querySelectorAll<HTMLElement>("button")];
  if (event.key === "Tab") moveFocus(buttons, event.shiftKey ? -1 : 1);
  // What opened the popup may still be a held Enter key: its press must not answer at once.
  if (event.repeat) return;
  if (event.key === "Escape")
    popup.querySelector<HTMLElement>("[data-pad-back], [data-pad-default]")?.click();
  if (event.key !== "Enter" && event.key !== " ") return;
  const focused = buttons.find((button) => button === document.activeElement);
  if (focused) focused.click();
  else focusDefault();
}

export function openPopup(element: HTMLElement): void {
  popup = element;
  element.hidden = false;
  addEventListener("keydown", pressKey, true);
}

export function closePopup(element: HTMLElement): void {
  element.hidden = true;
  if (popup !== element) return;
  popup = null;
  removeEventListener("keydown", pressKey, true);
}
