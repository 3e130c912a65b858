import assert from "node:assert/strict";
import { afterEach, test } from "node:test";
import { setClock } from "../../core/time/clock.js";
import { type Turn, turnOver } from "./aircraft-haze.js";

afterEach(() => setClock());

test("over patches of snow and rock the jet is dark or pale, never in between for long", () => {
  let time = 0;
  setClock(() => time);
  const turn: Turn = { toDark: false, dark: 0, at: 0 };
  const flyOver = (pale_i: readonly number[]): number => {
    let dark = turn.dark;
    for (let frame = 0; frame < 60; frame++) {
      time += 1000 / 60;
      dark = turnOver(turn, pale_i[frame % pale_i.length]);
    }
    return dark;
  };
  assert.equal(flyOver([0.65]), 0);
  assert.equal(flyOver([0.9]), 1);
  assert.equal(flyOver([0.6, 0.9, 0.55, 0.7]), 1, "it doesn't flicker");
  assert.equal(flyOver([0.3]), 0);
});
