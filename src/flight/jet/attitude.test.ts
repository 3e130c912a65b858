import assert from "node:assert/strict";
import { beforeEach, test } from "node:test";
import { BANK_ANGLES } from "../../core/constants.js";
import { player, resetPlayerState } from "../../core/jet/player.js";
import { jetBankSlot, jetPitch } from "./attitude.js";

beforeEach(() => {
  resetPlayerState();
  player.isTakingOff = false;
});

test("half way between two banks the gentler one is drawn, and a rolling-out jet stands level", () => {
  for (const [bank, name] of [
    [0, "+00"],
    [-15, "+00"],
    [-15.1, "-30"],
    [45, "+30"],
    [75, "+60"],
    [76, "+90"],
    [-90, "-90"],
  ] as const) {
    player.bankAngle = bank;
    assert.equal(BANK_ANGLES[jetBankSlot()], name, `${bank} degrees`);
  }
  player.isLanding = true;
  player.landingProgress = 1;
  assert.equal(BANK_ANGLES[jetBankSlot()], "+00");
});

test("the nose dips into the glide, rises for the flare and comes down with the wheels", () => {
  player.isLanding = true;
  const pitches = [0.1, 0.4, 0.7, 1].map((progress) => {
    player.landingProgress = progress;
    return jetPitch();
  });
  assert.deepEqual(pitches, [-5, 0, 5, 0]);
});
