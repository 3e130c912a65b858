import assert from "node:assert/strict";
import { test } from "node:test";
import { newGameState } from "../../../../core/campaign/game-state.js";
import { pageElement } from "../../../../core/screen/page.js";
import { listCampaigns, recordResume } from "../../../../saves/index.js";
import { recordSave } from "../../../../saves/save-store.js";
import { openCard } from "../../cards.js";
import { initSaveList } from "./save-list.js";

const HOUR = 3_600_000;

const wordsIn = (element: Element): string =>
  [element.textContent, ...[...element.children].map(wordsIn)].join(" ");

test("the newest save stays the latest, also once an older one was taken up", (t) => {
  localStorage.clear();
  t.mock.timers.enable({ apis: ["Date"], now: 1e12 });
  for (const sectorsSecured of [["A"], ["A", "B"], ["A", "B", "C"]]) {
    recordSave({ ...newGameState(), seed: "reef", sectorsSecured });
    // The clock was set back: the time tells nothing.
    t.mock.timers.setTime(Date.now() - HOUR);
  }
  recordResume(listCampaigns()[0].saves[2], "ensign");
  initSaveList();
  openCard("loadGameCard");
  const [head, ...rows] = pageElement("saveList").children[0].children;
  assert.match(wordsIn(head), /3 sectors/);
  assert.deepEqual(
    rows.map(wordsIn).map((words) => [/\d sectors/.exec(words)![0], words.includes("latest")]),
    [
      ["3 sectors", true],
      ["2 sectors", false],
      ["1 sectors", false],
    ],
  );
});
