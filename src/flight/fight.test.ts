import assert from "node:assert/strict";
import { test } from "node:test";
import { garbageOf } from "../../tools/measure/garbage.js";
import { beginFlightState } from "./flight-states.fixture.js";

/** Bytes. What a minute of such ticks leaves is cleared away in less than a millisecond. */
const MOST_GARBAGE = 4096;
/** Five minutes: until then the engine still compiles. */
const WARM_UP = 18_000;

test("a tick over the most heavily defended sector leaves little on the heap", async () => {
  const tick = await beginFlightState("fight");
  for (let left = WARM_UP; left > 0; left--) tick();
  const left = garbageOf(tick);
  assert.ok(left <= MOST_GARBAGE, `${left} bytes a tick`);
});
