import assert from "node:assert/strict";
import test, { before } from "node:test";
import { loadGameData } from "../../../tools/without-screen/game-data.js";
import { newTheatre } from "../../../tools/without-screen/theatre-digest.js";
import { playerPose } from "./friendlies.js";
import { mapView } from "./map-view.js";
import { placeNamesAndKey, printNames } from "./sector-labels.js";

before(loadGameData);

/** Type as wide as the map's own. */
const surface = { font: "", measureText: (text: string) => ({ width: 7.1 * text.length }) };

test("names keep clear of one another and the key of every symbol, in small windows too", () => {
  for (const layout of ["archipelago", "coast", "interior"] as const)
    for (const side of [370, 490, 740]) {
      const view = mapView(newTheatre(layout, "soak7"), surface as never, side, side);
      const { names, key } = placeNamesAndKey(view, playerPose(view));
      assert.equal(names.length, 10, `${layout} ${side}`);
      for (const a of names)
        for (const b of names) {
          const isApart = Math.abs(a.x - b.x) >= (a.width + b.width) / 2 || Math.abs(a.y - b.y) >= 12;
          assert.ok(a === b || isApart, `${layout} ${side}: ${a.island.name}, ${b.island.name}`);
        }
      if (!key) continue;
      const marks = [...view.sites, ...view.theater.islands.flatMap(({ airports }) => airports)];
      for (const mark of marks) {
        const x = mark.x * view.scaleX - key.x;
        const y = mark.y * view.scaleY - key.y;
        assert.ok(x < 0 || x > key.w || y < 0 || y > key.h, `${layout} ${side}`);
      }
    }
});

test("a print bears every name, large, and none under its stamp", () => {
  const [side, size] = [930, 3.4];
  const stamp = { x: 540, y: 846, w: 370, h: 56 };
  for (const layout of ["archipelago", "coast", "inland", "interior"] as const) {
    const written: string[] = [];
    const paper = {
      font: "",
      measureText: (text: string) => ({ width: 7.1 * size * text.length }),
      strokeText() {},
      fillText(text: string, x: number, y: number) {
        written.push(text);
        const reach = (7.1 * size * text.length) / 2;
        const isClear = x + reach < stamp.x || y + 6 * size < stamp.y || y - 6 * size > stamp.y + stamp.h;
        assert.ok(isClear, `${layout}: ${text}`);
      },
    };
    const theater = newTheatre(layout, "soak7");
    printNames(theater, paper as never, side, size, stamp);
    assert.equal(written.length, theater.islands.length, layout);
  }
});

test("a new campaign's headquarters are on the map, each in the city that will stand there", () => {
  const theater = newTheatre("archipelago", "soak7");
  const view = mapView(theater, surface as never, 490, 490);
  const headquarters = view.sites.filter(({ icon }) => icon === "city_hq");
  const places = new Set(headquarters.map(({ x, y }) => `${x} ${y}`));
  assert.ok(headquarters.length > 4 && places.size === headquarters.length);
  assert.ok(theater.islands.every(({ x, y }) => !places.has(`${x} ${y}`)));
});
