import assert from "node:assert/strict";
import { test } from "node:test";
import { pageElement } from "../../../../core/screen/page.js";
import { keyFor } from "../../../../input/key-bindings.js";
import { leaveMenu, openCard } from "../../cards.js";
import { initKeyTable, renderKeys } from "./key-table.js";

/** Presses a key; true when it reached the game. */
function press(key: string, repeat = false): boolean {
  let hasReached = false;
  const game = (): void => {
    hasReached = true;
  };
  addEventListener("keydown", game);
  dispatchEvent(Object.assign(new Event("keydown", { cancelable: true }), { key, repeat }));
  removeEventListener("keydown", game);
  return hasReached;
}

/** The Change button of the first row: "Steer left". */
function changeSteerLeft(): void {
  const row = pageElement("keyTable").children[1];
  (row.children[2].children[0] as HTMLElement).click();
}

test("a new key is taken from the game only while the Controls card waits for it", () => {
  initKeyTable();
  openCard("controlsCard");
  renderKeys();
  assert.equal(press("j"), true);

  changeSteerLeft();
  assert.equal(press("Enter", true), false, "still held from pressing Change");
  assert.equal(press("1"), false, "a reserved key leaves the question open");
  assert.equal(press("j"), false);
  assert.equal(keyFor("left"), "j");

  for (const leave of [() => openCard("loadGameCard"), leaveMenu]) {
    openCard("controlsCard");
    changeSteerLeft();
    leave();
    assert.equal(press("k"), true);
    assert.equal(keyFor("left"), "j");
  }
});
