/*
 * Plays short histories of saving, loading, patching and deleting against localStorage and checks
 * which campaigns and saves are left, and in what order. States go in through recordSave and come
 * back through listCampaigns; some tests edit the stored text in between. Storage is emptied
 * before each test, but the save that play goes on from, held inside save-store, outlives it.
 * Where the spacing of saves matters, the clock is mocked and moved by hand.
 */
import assert from "node:assert/strict";
import { beforeEach, type TestContext, test } from "node:test";
import { type GameState, newGameState } from "../core/campaign/game-state.js";
import {
  deleteCampaign,
  getSave,
  listCampaigns,
  newestFirst,
  nextMissionSave,
  patchLatest,
  recordResume,
  recordSave,
} from "./save-store.js";
import { STORE_KEY, UNREADABLE_KEY } from "./stored-campaigns.js";

const MINUTE = 60_000;

function campaign(seed: string, fields: Partial<GameState> = {}): GameState {
  return { ...newGameState(), seed, ...fields };
}

/** The storage takes this many characters in all; the rest it refuses, as a full one does. */
function limitStorage(t: TestContext, room: number): void {
  // Taken before the mock is in place; called by name inside the mock, setItem would call itself
  // without end.
  const setItem = localStorage.setItem.bind(localStorage);
  t.mock.method(localStorage, "setItem", (key: string, value: string) => {
    if (value.length > room) throw new Error("QuotaExceededError");
    setItem(key, value);
  });
}

beforeEach(() => localStorage.clear());

test("a save soon after the newest replaces it, a later one joins it, and five stay", (t) => {
  t.mock.timers.enable({ apis: ["Date"], now: 1e12 });
  // Gaps count from the save before. 1 minute is 60,000 ms, under the merge window of 90,000, so
  // the count stays at 1; 1.66 minutes is 99,600 ms, so each further save joins until a sixth
  // pushes the oldest out.
  const counts = [0, 1, 1.66, 1.66, 1.66, 1.66, 1.66].map((minutes) => {
    t.mock.timers.tick(minutes * MINUTE);
    recordSave(campaign("alpha"));
    return listCampaigns()[0].saves.length;
  });
  assert.deepEqual(counts, [1, 1, 2, 3, 4, 5, 5]);
});

test("the three campaigns played last are kept, the latest first", () => {
  for (const seed of ["a", "b", "c", "a", "d"]) recordSave(campaign(seed));
  assert.deepEqual(
    listCampaigns().map(({ seed }) => seed),
    ["d", "a", "c"],
  );
  deleteCampaign("archipelago:a");
  assert.deepEqual(
    listCampaigns().map(({ seed }) => seed),
    ["d", "c"],
  );
});

test("campaigns on one seed stay apart, and going on costs a campaign its own won missions first", (t) => {
  t.mock.timers.enable({ apis: ["Date"], now: 1e12 });
  const played = (): string[] =>
    listCampaigns().map(({ saves: [{ data }] }) => `${data.campaign ?? data.difficulty} ${data.mission}`);
  const mission2 = { mission: 2, theaterMode: "inland" } as const;
  const old = campaign("shop", { difficulty: "ensign" });
  recordSave(campaign("shop", { campaign: "ace", difficulty: "ace", theaterMode: "coast" }));
  recordSave(campaign("shop", { campaign: "other" }));
  recordSave(old);
  assert.equal(nextMissionSave(old), null);
  // An older campaign is named after its difficulty once it goes on.
  recordSave(campaign("shop", { ...mission2, campaign: "ensign" }));
  // The fourth entry displaced ensign's own mission 1, although ace was played longest ago:
  // without a campaign name the old save is matched by its difficulty.
  assert.deepEqual(played(), ["ensign 2", "other 1", "ace 1"]);
  recordSave(campaign("shop", { ...mission2, campaign: "ace", difficulty: "ace" }));
  assert.deepEqual(played(), ["ace 2", "ensign 2", "other 1"]);
  assert.equal(nextMissionSave(old)?.data.campaign, "ensign");
});

test("taking up an earlier save copies nothing and costs no landing", (t) => {
  t.mock.timers.enable({ apis: ["Date"], now: 1e12 });
  const state = campaign("alpha");
  for (let landing = 0; landing < 5; landing++) {
    t.mock.timers.tick(2 * MINUTE);
    recordSave(state);
  }
  const landings = listCampaigns()[0].saves;
  const times = landings.map(({ at }) => at);
  // By index the order goes from 0 1 2 3 4 to 3 0 1 2 4, then 1 3 0 2 4, then 3 1 0 2 4. Saves are
  // matched by time, so taking up the same record twice leaves no double.
  for (const save of [landings[3], landings[1], landings[3]]) recordResume(save, "ensign");
  const { saves } = listCampaigns()[0];
  assert.equal(saves[0].at, times[3]);
  assert.deepEqual(
    saves
      .map(({ at }) => at)
      .sort()
      .reverse(),
    times,
  );
  // The last landing was a moment ago, but the flight that follows does not go on from it.
  recordSave(state);
  assert.ok(listCampaigns()[0].saves.some(({ at }) => at === times[0]));
});

test("after the clock was set back the newest save is still known, also beside those of older versions", (t) => {
  t.mock.timers.enable({ apis: ["Date"], now: 1e12 });
  const save = (sector: string): boolean => {
    t.mock.timers.tick(2 * MINUTE);
    return recordSave(campaign("alpha", { sectorsSecured: [sector] }));
  };
  save("old 1");
  save("old 2");
  // An older version wrote no numbers, and the game reads what is stored.
  localStorage.setItem(STORE_KEY, localStorage.getItem(STORE_KEY)!.replace(/"serial":\d+,/g, ""));
  // The changed text is parsed anew into records without a serial. They count as 0 when the next
  // number is worked out, so new 1 gets 1.
  recordResume(listCampaigns()[0].saves[1], "ensign");
  t.mock.timers.setTime(1e12 - 60 * MINUTE);
  save("new 1");
  save("new 2");
  localStorage.setItem(STORE_KEY, `${localStorage.getItem(STORE_KEY)} `);
  // This puts new 1, with serial 1, in front of new 2. The next number is one above the highest,
  // not above the first, so new 3 gets 3.
  recordResume(listCampaigns()[0].saves[1], "ensign");
  save("new 3");
  assert.deepEqual(
    listCampaigns()[0]
      .saves.toSorted(newestFirst)
      .map(({ data }) => data.sectorsSecured[0]),
    ["new 3", "new 2", "new 1", "old 2", "old 1"],
  );
});

test("a save is a copy of its own, and only the newest is patched", () => {
  const state = campaign("alpha", { newWeapons: ["Mk-84 General Purpose"] });
  recordSave(state);
  // recordSave stored a copy, so this push stays out of it; patchLatest uses the state only to
  // find the campaign.
  state.newWeapons.push("later");
  patchLatest(state, (data) => data.newWeapons.push("patched"));
  const [{ id, saves }] = listCampaigns();
  assert.deepEqual(getSave(id, saves[0].at)?.data.newWeapons, ["Mk-84 General Purpose", "patched"]);
  assert.equal(getSave(id, 1), null);
});

test("a full storage costs old saves, never a campaign's newest", (t) => {
  t.mock.timers.enable({ apis: ["Date"], now: 1e12 });
  const heavy = { destroyedTargets: ["x".repeat(10_000)] };
  const save = (seed: string): boolean => {
    t.mock.timers.tick(2 * MINUTE);
    return recordSave(campaign(seed, heavy));
  };
  for (const seed of ["old", "old", "new", "new"]) save(seed);
  // Five saves of over 10,000 characters each do not fit, four do. The one dropped comes from the
  // campaign played longest ago that still has more than one, here old.
  limitStorage(t, 50_000);
  assert.equal(save("new"), true);
  assert.deepEqual(
    listCampaigns().map(({ seed, saves }) => [seed, saves.length]),
    [
      ["new", 3],
      ["old", 1],
    ],
  );
});

test("a storage without room refuses the save and keeps what it held", (t) => {
  recordSave(campaign("alpha"));
  const before = localStorage.getItem(STORE_KEY);
  limitStorage(t, 10);
  t.mock.method(console, "warn", () => {});
  assert.equal(recordSave(campaign("beta")), false);
  assert.equal(localStorage.getItem(STORE_KEY), before);
  assert.equal(listCampaigns().length, 1);
});

test("what cannot be read is kept before anything is written over it", (t) => {
  t.mock.method(console, "warn", () => {});
  recordSave(campaign("whole"));
  const whole = JSON.parse(localStorage.getItem(STORE_KEY) as string).campaigns[0];
  // Two entries are unreadable as a whole; the third loses only its save "?" and stays, which
  // gives the 1 below.
  const broken = JSON.stringify({ campaigns: [{ id: 7 }, null, { ...whole, saves: ["?", ...whole.saves] }] });
  for (const [stored, readable] of [
    ["{not json", 0],
    ["null", 0],
    ['{"campaigns":7}', 0],
    [broken, 1],
  ] as const) {
    localStorage.clear();
    localStorage.setItem(STORE_KEY, stored);
    assert.equal(listCampaigns().length, readable, stored);
    recordSave(campaign("next"));
    assert.equal(localStorage.getItem(UNREADABLE_KEY), stored);
    assert.equal(listCampaigns().length, readable + 1, stored);
  }
});

test("the old slot is imported once, never again", () => {
  localStorage.setItem("q71_save", JSON.stringify({ seed: "veteran", sectorsSecured: ["Reef"] }));
  const [imported] = listCampaigns();
  assert.equal(imported.id, "archipelago:veteran");
  assert.deepEqual(imported.saves[0].summary, { secured: 1, at: "carrier" });
  // Leaves an empty list under STORE_KEY. The old slot is read only while that key is absent, so
  // it is not imported again though its text is still there.
  deleteCampaign(imported.id);
  assert.equal(listCampaigns().length, 0);
});
