/*
 * Drives the scene's controls with made-up pads and key events and notes which actions they call.
 * The controls keep their listeners and the pad's last look in module state, so each test ends
 * with stopListening, or the next would inherit them.
 */
import assert from "node:assert/strict";
import { test } from "node:test";
import { listenToPlayer, readScenePad, stopListening } from "./scene-controls.js";

const pad = (...down: number[]): Gamepad =>
  ({ buttons: Array.from({ length: 12 }, (_, i) => ({ pressed: down.includes(i) })) }) as unknown as Gamepad;

test("a button held since before the scene does nothing until it is pressed anew", () => {
  const heard: string[] = [];
  listenToPlayer({ next: () => heard.push("next"), skip: () => heard.push("skip") });
  // The first look only notes that button 0 is down, and the second sees no change. After the
  // release it counts once as next; then 4 does nothing, and 9 and 1 both skip.
  for (const look of [pad(0), pad(0), pad(), pad(0), pad(0), pad(4), pad(9), pad(1)]) readScenePad(look);
  assert.deepEqual(heard, ["next", "skip", "skip"]);
  stopListening();
  assert.equal(readScenePad(pad()), false, "without a scene the pad flies the jet");
});

test("a pad that appears in mid-scene, with its first press, is heard at once", () => {
  const heard: string[] = [];
  listenToPlayer({ next: () => heard.push("next"), skip: () => heard.push("skip") });
  // A look without a pad counts as one with no button down, so the first pad(0) is already a new
  // press. The later null and pad() release it, and the last look presses again.
  for (const look of [null, null, pad(0), pad(0), null, pad(), pad(0)]) readScenePad(look);
  assert.deepEqual(heard, ["next", "next"]);
  stopListening();
});

test("no key reaches the game behind the scene, and only some do something", () => {
  const heard: string[] = [];
  const game = (event: Event): number => heard.push(`game: ${(event as KeyboardEvent).key}`);
  const press = (key: string, repeat = false): boolean =>
    dispatchEvent(Object.assign(new Event("keydown", { cancelable: true }), { key, repeat }));
  listenToPlayer({ next: () => heard.push("next"), skip: () => heard.push("skip") });
  // Stands for the game's own key handler. It hears nothing until the scene's capturing listener,
  // which stops the event, is removed.
  addEventListener("keydown", game);
  for (const key of [" ", "Enter", "ArrowRight", "p", "Escape"]) press(key);
  // A held key repeats; it is kept from the game but must not run through the lines.
  press(" ", true);
  stopListening();
  press("p");
  removeEventListener("keydown", game);
  assert.deepEqual(heard, ["next", "next", "next", "skip", "game: p"]);
});

test("a scene keeps every key from the page, but leaves the window its own", () => {
  listenToPlayer({
    next: () => assert.fail("no line was asked for"),
    skip: () => assert.fail("nor the end"),
  });
  // dispatchEvent returns false when a listener has called preventDefault on a cancelable event,
  // hence the negation.
  const isPrevented = (key: string, held = {}): boolean =>
    !dispatchEvent(Object.assign(new Event("keydown", { cancelable: true }), { key, ...held }));
  assert.equal(isPrevented("Tab"), true);
  assert.equal(isPrevented("a", { ctrlKey: true }), true);
  assert.equal(isPrevented("F4", { altKey: true }), false);
  assert.equal(isPrevented("q", { metaKey: true }), false);
  stopListening();
});
