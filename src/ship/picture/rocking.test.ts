import assert from "node:assert/strict";
import { test } from "node:test";
import { Group, OrthographicCamera, Vector3 } from "three";
import { VIEW_ELEVATION } from "../../core/constants.js";
import { carrier, carrierLocalToWorld } from "../../core/ship/carrier.js";
import { FRUSTUM, projectModel } from "../../core/ship/deck-geometry.js";
import { deckRockOffset, shownRock } from "./rocking.js";

/** The ship's scene without its model: where the 3D view draws a point of the deck, in the picture's world units. */
function drawnAt(point: Vector3, heading: number): { x: number; y: number } {
  const eye = new OrthographicCamera(FRUSTUM.left, FRUSTUM.right, FRUSTUM.top, FRUSTUM.bottom, 0.01, 20);
  eye.position.set(0, 8 * Math.sin(VIEW_ELEVATION), 8 * Math.cos(VIEW_ELEVATION));
  eye.lookAt(0, 0, 0);
  eye.updateMatrixWorld();
  const rocking = new Group();
  rocking.rotation.set(shownRock.pitch, 0, shownRock.roll);
  rocking.position.y = shownRock.heave;
  const ship = new Group().add(rocking);
  ship.rotation.y = (-heading * Math.PI) / 180;
  ship.updateMatrixWorld(true);
  const place = rocking.localToWorld(point.clone()).project(eye);
  return { x: (place.x / 2) * carrier.width, y: (-place.y / 2) * carrier.height };
}

test("what stands on the deck is moved exactly as the drawn deck is", () => {
  const [starboard, forward] = [20, -60];
  const onModel = new Vector3((starboard + 6) * 0.01, 0.21, -(forward - 0.36) * 0.01);
  for (const heading of [0, 75, 200]) {
    carrier.heading = heading;
    Object.assign(shownRock, { roll: 0, pitch: 0, heave: 0 });
    const still = drawnAt(onModel, heading);
    const local = projectModel(starboard, forward, 21);
    const world = carrierLocalToWorld(local);
    const resting = deckRockOffset(world);
    assert.equal(Math.hypot(resting.dx, resting.dy), 0);

    Object.assign(shownRock, { roll: 0.05, pitch: -0.02, heave: 0.01 });
    const rocked = drawnAt(onModel, heading);
    const { dx, dy } = deckRockOffset(world);
    assert.ok(Math.hypot(rocked.x - still.x - dx, rocked.y - still.y - dy) < 0.01, `at heading ${heading}`);
  }
});
