import assert from "node:assert/strict";
import { test } from "node:test";
import { TICK_GARBAGE } from "../../tools/measure/budgets.js";
import { garbageOf } from "../../tools/measure/garbage.js";
import { beginFlightState } from "./flight-states.fixture.js";

/** Five minutes: until then the program has yet to reach its full speed, and leaves more. */
const WARM_UP = 18_000;

test("a tick over the most heavily defended sector leaves little on the heap", async () => {
  const tick = await beginFlightState("fight");
  for (let left = WARM_UP; left > 0; left--) tick();
  const left = garbageOf(tick);
  assert.ok(left <= TICK_GARBAGE, `${left} bytes a tick`);
});
