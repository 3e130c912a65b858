/** The jet is lost over land, sea, town and ship: the pilot comes home each time, and the next takeoff is a whole one. */

import assert from "node:assert/strict";
import { before, beforeEach, test } from "node:test";
import { returnHome, returnHomeAtOnce } from "../../src/campaign/index.js";
import { gameState } from "../../src/core/campaign/game-state.js";
import { SHADOW_OFFSET, VIEW_SQUASH } from "../../src/core/constants.js";
import type { Point } from "../../src/core/geometry.js";
import { player, playerCentre } from "../../src/core/jet/player.js";
import { isGameRunning } from "../../src/core/run-flags.js";
import { camera, view } from "../../src/core/screen/camera.js";
import { carrier, carrierLocalToWorld, worldToCarrierLocal } from "../../src/core/ship/carrier.js";
import { projectModel } from "../../src/core/ship/deck-geometry.js";
import { type Ejection, ejection } from "../../src/effects/ejection/ejection.js";
import { pilotDown, rescueActive } from "../../src/effects/index.js";
import { listCampaigns } from "../../src/saves/save-store.js";
import { theaterManager } from "../../src/theatre/index.js";
import { bootWithoutScreen, flyOneTick, putInFlight, startCampaign, startSortie } from "./game-in-node.js";
import { takeOff } from "./strike-pilot.js";

/** Half the ship's beam and length in her picture, px. */
const HULL = { beam: 215, length: 600 } as const;

before(bootWithoutScreen);
beforeEach(async () => {
  await startCampaign("harbour", "ensign");
  startSortie();
});

const middleOfView = (): Point => ({ x: camera.x + view.w / 2, y: camera.y + view.h / VIEW_SQUASH / 2 });

/** The jet is hit above a point and is already slow. He is followed until the laptop opens; the answer is his landing. */
function loseJetOver({ x, y }: Readonly<Point>, eachTick?: (pilot: Ejection) => void): Ejection {
  putInFlight(x - SHADOW_OFFSET.x, y - SHADOW_OFFSET.y);
  flyOneTick();
  player.currentSpeed = 7.5;
  player.isCrashing = true;
  let seen: Point | null = null;
  let sawHelicopter = false;
  let landed: Ejection | null = null;
  for (let tick = 0; tick < 3600 && isGameRunning; tick++) {
    flyOneTick();
    if (!ejection) continue;
    eachTick?.(ejection);
    const view = middleOfView();
    const jump = seen ? Math.hypot(view.x - seen.x, view.y - seen.y) : 0;
    assert.ok(jump < 25, `the view jumps by ${jump.toFixed()} units, ${ejection.phase}`);
    seen = view;
    sawHelicopter ||= rescueActive();
    if (pilotDown()) landed = ejection;
  }
  assert.equal(isGameRunning, false, "he is home");
  assert.ok(sawHelicopter && landed);
  return landed;
}

function nextTakeoffIsWhole(): void {
  startSortie();
  assert.deepEqual(
    [ejection, player.ejected, player.isCrashing, rescueActive()],
    [null, false, false, false],
  );
  takeOff();
  assert.equal(player.isCrashing, false);
  const { x, y } = playerCentre();
  const seen = middleOfView();
  assert.ok(Math.hypot(seen.x - x, seen.y - y) < 1500, "the view is on the jet again");
}

test("over land he stands beside his parachute, over the sea he sits in the raft; both times he comes home", () => {
  const [island] = theaterManager.islands;
  assert.equal(loseJetOver(island).water, false);
  nextTakeoffIsWhole();
  assert.equal(loseJetOver({ x: island.x, y: island.y + island.size + 6000 }).water, true);
  nextTakeoffIsWhole();
});

test("wherever he ejects over the ship, she never touches his raft", () => {
  for (const [starboard, forward] of [
    [0, 0],
    [30, 120],
    [-30, -120],
    [10, 260],
  ]) {
    startSortie();
    const over = projectModel(starboard, forward, 0);
    let nearest = Infinity;
    const pilot = loseJetOver(carrierLocalToWorld({ ...over, zM: 0 }), ({ phase, x, y }) => {
      if (phase !== "landed") return;
      const raft = worldToCarrierLocal({ x, y });
      const isAbeam = Math.abs(raft.y - carrier.pivot.y) < HULL.length;
      if (isAbeam) nearest = Math.min(nearest, Math.abs(raft.x - carrier.pivot.x));
    });
    assert.equal(pilot.water, true);
    assert.ok(nearest > HULL.beam, `${nearest.toFixed()} px from her middle`);
  }
  nextTakeoffIsWhole();
});

test("a game that has to start anew takes the pilot home without the helicopter, and saves what he did", () => {
  const { x, y } = theaterManager.islands[0];
  putInFlight(x, y);
  flyOneTick();
  player.currentSpeed = 6;
  player.isCrashing = true;
  while (!rescueActive()) flyOneTick();
  returnHome();
  assert.equal(isGameRunning, true, "the pause leaves the helicopter to its work");
  gameState.sectorsSecured = ["Kestrel"];
  returnHomeAtOnce();
  assert.deepEqual([isGameRunning, rescueActive()], [false, false]);
  assert.deepEqual(listCampaigns()[0].saves[0].data.sectorsSecured, ["Kestrel"]);
});
