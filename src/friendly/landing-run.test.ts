/*
 * Flies the landing run from 200 seeded entries, once to a field and once to a ship that steams
 * and turns under it. Each tick moves the shared carrier first, then the jet, and checks the jet's
 * step and turn against limits. After the loop come the order of the phases and the stand.
 */
import assert from "node:assert/strict";
import { test } from "node:test";
import { makeAirport } from "../core/airfields/airport-geometry.js";
import { headingDiff } from "../core/geometry.js";
import { SeededRandom } from "../core/seeded-random.js";
import { carrier, carrierLocalToWorld, placeCarrierPivot } from "../core/ship/carrier.js";
import type { LandingPhase } from "../core/sortie/landing-run.js";
import { LANDING_BEGINS, landingPlace, newLandingRun, standAfter, updateLandingRun } from "./landing-run.js";

const FIELD = makeAirport("field", 40_000, 40_000, 305);
/**
 * A run that never parks ends here and then fails on the list of phases, instead of looping for
 * ever.
 */
const MOST_TICKS = 6000;

/** The ship dashes, in her tightest turn. */
function steam(): void {
  carrier.heading = (carrier.heading + 0.019) % 360;
  carrier.x += Math.sin((carrier.heading * Math.PI) / 180);
  carrier.y -= Math.cos((carrier.heading * Math.PI) / 180);
}

for (const ap of [FIELD, null]) {
  test(`from every side it ends on its stand ${ap ? "at the field" : "on the turning ship"}, and never jumps`, () => {
    const dice = new SeededRandom("entries");
    for (let entry = 0; entry < 200; entry++) {
      // steam() moves the shared carrier on, so each entry puts her back first.
      placeCarrierPivot({ x: 40_000, y: 40_000 });
      const place = landingPlace(ap);
      const bearing = dice.range(0, 2 * Math.PI);
      const reach = dice.range(0.3, 1) * LANDING_BEGINS;
      const jet = {
        x: place.x + Math.sin(bearing) * reach,
        y: place.y - Math.cos(bearing) * reach,
        heading: dice.range(0, 360),
        speed: 12,
        bank: 0,
        detour: 0,
      };
      const run = newLandingRun(ap);
      const seen = new Set<LandingPhase>();
      for (let tick = 0; tick < MOST_TICKS && run.phase !== "parked"; tick++) {
        const { x, y, heading, speed } = jet;
        const wasOnFinal = run.phase === "final";
        steam();
        updateLandingRun(jet, run);
        seen.add(run.phase);
        const step = Math.hypot(jet.x - x, jet.y - y);
        assert.ok(step < Math.max(speed, jet.speed) + 2, `${run.phase}: ${step} units in a tick`);
        // Taxiing turns by up to 3 degrees a tick, but the parking tick by up to 180, so the nose
        // must have come round before it.
        assert.ok(headingDiff(heading, jet.heading) < 3.1, `${run.phase} turns too hard`);
        if (wasOnFinal && run.phase === "rollout")
          assert.ok(headingDiff(run.ap?.heading ?? jet.heading, jet.heading) < 1);
      }
      // A Set keeps the order of first sight, so a phase that is skipped or comes too early fails.
      assert.deepEqual([...seen], ["approach", "final", "rollout", "taxi", "parked"], `entry ${entry}`);
      const stand = standAfter(run, jet.heading);
      // On the ship the stand is in her own frame and must be turned into map coordinates to
      // compare.
      const standsAt = ap ? stand : carrierLocalToWorld(stand);
      assert.ok(Math.hypot(standsAt.x - jet.x, standsAt.y - jet.y) < 1e-6);
      if (!ap) assert.ok(Math.hypot(stand.x - carrier.wingSpot.x, stand.y - carrier.wingSpot.y) < 1e-6);
    }
  });
}
