import assert from "node:assert/strict";
import { test } from "node:test";
import { carrier, carrierPivotWorld } from "../ship/carrier.js";
import { gameState } from "./game-state.js";
import {
  cannonRadar,
  carrierAbsent,
  setBaySector,
  setCarrierAnchor,
  syncCarrierPresence,
} from "./mission.js";

test("the ship comes to its anchorage when the bay is secured", () => {
  Object.assign(gameState, { mission: 4, sectorsSecured: [] });
  setBaySector("KESH");
  setCarrierAnchor({ x: 50_000, y: 60_000 });
  syncCarrierPresence();
  assert.ok(carrierAbsent() && !carrier.active && carrierPivotWorld().x < -1_000_000);
  gameState.sectorsSecured.push("KESH");
  syncCarrierPresence();
  assert.ok(carrier.active);
  assert.equal(Math.round(carrierPivotWorld().x), 50_000);
  assert.equal(carrier.prevX, carrier.x);
  assert.equal(cannonRadar(), 2);
  setCarrierAnchor(null);
  setBaySector(null);
});
