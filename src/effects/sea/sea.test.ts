/*
 * Checks which sea state is taken up and how it eases in, then the shuffled order and blending of
 * the crests. The tests share the one `sea` object, so it is reset after each.
 */
import assert from "node:assert/strict";
import { afterEach, test } from "node:test";
import { gameState } from "../../core/campaign/game-state.js";
import { CREST_VERSIONS, crestStrengths, roundOrder } from "./breaking-crests.js";
import { easeSea, sea, seaRock, seaWaveVolume, setSeaState, stepSeaState } from "./sea-state.js";

afterEach(() => {
  sea.manual = false;
  setSeaState("calm", true);
});

test("the sea stays calm unless the development key chose another state", () => {
  setSeaState("rough", true);
  assert.equal(gameState.seaState, "calm");
  assert.equal(seaRock(), 0.45);

  stepSeaState();
  // Four seconds is one time constant, so `a` covers 1 - 1/e, about 0.63, of its way from 0 to 1.
  easeSea(4);
  assert.ok(Math.abs(sea.cur.a - (1 - Math.exp(-1))) < 1e-9, "slight eases in over four seconds");
  // The step before set `manual`, so from here on the asked state is taken.
  setSeaState("slight", true);
  assert.deepEqual([seaRock(), seaWaveVolume()], [1, 1]);
  setSeaState("rough", true);
  assert.deepEqual([seaRock(), seaWaveVolume()], [1.6, 1.8]);
  stepSeaState();
  assert.equal(sea.kind, "calm");
});

test("the crests never break in the same places twice running, and always show one version's worth", () => {
  const strengths = new Float32Array(CREST_VERSIONS);
  // Kept across rounds, so that the edge between two rounds is compared too.
  let previous = -1;
  for (let round = 0; round < 40; round++) {
    assert.equal(new Set(roundOrder(round)).size, CREST_VERSIONS);
    for (const version of roundOrder(round)) {
      assert.notEqual(version, previous);
      previous = version;
    }
    crestStrengths(round * 10.37, strengths);
    assert.ok(Math.abs(strengths.reduce((sum, strength) => sum + strength) - 1) < 1e-6);
  }
});
