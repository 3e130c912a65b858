/** Draws the tanker with its shadow, before or behind the jet by which of them is nearer to the viewer. */

import { Container, Graphics, Sprite, Text } from "pixi.js";
import {
  AIRCRAFT_SCALE,
  AIRCRAFT_UPM,
  LIFT_PER_HEIGHT,
  SHADOW_OFFSET,
  UNSQUASH,
  VIEW_SQUASH,
} from "../../core/constants.js";
import { type Point, radians } from "../../core/geometry.js";
import { drawnJet } from "../../core/jet/drawn-jet.js";
import { player } from "../../core/jet/player.js";
import { asShare } from "../../core/numbers.js";
import type { AtlasFrame } from "../../core/pictures/heading-atlas.js";
import { betweenTicks, headingBetweenTicks } from "../../core/run-flags.js";
import { camera, isNearView } from "../../core/screen/camera.js";
import { MONO_FONT } from "../../core/screen/fonts.js";
import { airLayer, jetLayer, shadowLayer, tankerLayer, uiLayer } from "../../core/screen/layers.js";
import { uiScale } from "../../core/screen/renderer.js";
import { tanker } from "../../core/sortie/tanker.js";
import { wingman } from "../../core/sortie/wingman.js";
import { now } from "../../core/time/clock.js";
import { terrainLiftAt } from "../../world/index.js";
import { approachCue } from "./approach-cues.js";
import { drawDrogue, drawHose, drawProbe } from "./draw-hose.js";
import { add, type TankerPose } from "./geometry.js";
import { tankerPicture } from "./picture.js";
import { jetProbe, wingmanProbe } from "./probe.js";
import { isWingmanPluggedIn } from "./wingman-visit.js";

/**
 * How far outside the view the tanker's middle may be while it is still drawn; beyond that, body,
 * shadow, hose, drogue and cue are all left out together.
 */
const MARGIN = 1200;
/** It rides the air a little, metres and radians a second. */
const BOB = { height: 0.18, pace: 1.05 } as const;
/**
 * `size` and `alpha` hold over low ground; `growth` and `darkening` are added in full where the
 * terrain rises to the tanker, which gives 0.5 × 1.6 = 0.8 of the aircraft's scale and an opacity
 * of 0.32.
 */
const SHADOW = { size: 0.5, alpha: 0.2, growth: 0.6, darkening: 0.12 } as const;
/** The cue stands so far to the right of the drogue's way, clear of hose and jet, px of the HUD. */
const CUE_ASIDE = 44;

interface Display {
  group: Container;
  /**
   * Kept inside the group, so that it goes before or behind the jet together with the body.
   */
  hose: Graphics;
  /** The pictures on either side of its heading, one fading into the other. */
  first: Sprite;
  second: Sprite;
  shadow: Sprite;
  /** Before the jets: probes and drogue. */
  front: Graphics;
  cue: Text;
}

/**
 * Built the first time that a tanker or a probe has to be drawn, then kept for good: later it is
 * only hidden and shown again.
 */
let display: Display | null = null;

/**
 * The group goes into the jet's own parent, just below the jet. `orderByDepth` relies on both
 * being children of `airLayer`.
 */
function makeDisplay(): Display {
  const group = new Container({ label: "tanker" });
  const hose = new Graphics({ label: "hose" });
  const first = new Sprite({ label: "tankerFirst" });
  const second = new Sprite({ label: "tankerSecond" });
  const shadow = new Sprite({ label: "tankerShadow", tint: 0x000000 });
  const front = new Graphics({ label: "drogue" });
  const cue = new Text({
    text: "",
    style: {
      fontFamily: MONO_FONT,
      fontWeight: "bold",
      fontSize: 20,
      fill: 0x00ff00,
      stroke: { color: 0x001400, width: 3 },
      align: "center",
    },
  });
  group.addChild(hose, first, second);
  airLayer.addChildAt(group, airLayer.getChildIndex(jetLayer));
  shadowLayer.addChildAt(shadow, 0);
  tankerLayer.addChild(front);
  uiLayer.addChild(cue);
  return { group, hose, first, second, shadow, front, cue };
}

/**
 * The anchor belongs to the frame, so the two change together. The height is stretched by UNSQUASH
 * because the world is drawn squashed from north to south.
 */
function placeSprite(sprite: Sprite, { tex, anchor }: AtlasFrame, x: number, y: number, scale: number): void {
  if (sprite.texture !== tex) {
    sprite.texture = tex;
    sprite.anchor.copyFrom(anchor);
  }
  sprite.position.set(x, y);
  sprite.scale.set(scale, scale * UNSQUASH);
}

/** The later picture fades in over the first one until half way, then the first fades out over the later one. */
function drawBody({ group, first, second }: Display, pose: Readonly<TankerPose>): AtlasFrame | null {
  const picture = tankerPicture(pose.heading, pose.bank);
  if (!picture) return null;
  const { share } = picture;
  placeSprite(first, picture.first, pose.x, pose.y, AIRCRAFT_SCALE);
  placeSprite(second, picture.second, pose.x, pose.y, AIRCRAFT_SCALE);
  const isFirstBelow = share < 0.5;
  first.alpha = isFirstBelow ? 1 : 2 * (1 - share);
  second.alpha = isFirstBelow ? 2 * share : 1;
  const [below, above] = isFirstBelow ? [first, second] : [second, first];
  if (group.getChildIndex(below) > group.getChildIndex(above)) group.swapChildren(below, above);
  // The shadow doesn't fade between pictures: it takes the one that `share` is nearer to.
  return isFirstBelow ? picture.first : picture.second;
}

function drawShadow({ shadow }: Display, frame: AtlasFrame, { x, y }: Readonly<Point>): void {
  const groundX = x + SHADOW_OFFSET.x;
  const groundY = y + SHADOW_OFFSET.y;
  const lift = terrainLiftAt(groundX, groundY);
  // 0 over flat low ground, 1 where the terrain is as high as the shadow's offset. Half way up,
  // the shadow is 0.5 × 1.3 = 0.65 of the aircraft's scale and its opacity 0.26.
  const near = asShare(lift / SHADOW_OFFSET.y);
  placeSprite(
    shadow,
    frame,
    groundX,
    groundY - lift,
    SHADOW.size * AIRCRAFT_SCALE * (1 + SHADOW.growth * near),
  );
  shadow.alpha = SHADOW.alpha + SHADOW.darkening * near;
}

/** Whoever is farther south is nearer to the viewer. */
function orderByDepth(group: Container, y: number): void {
  // At the same y the tanker counts as behind.
  const isInFront = y > drawnJet.y;
  // The comparison of the two places is made first, then checked against `isInFront`; layers are
  // moved only when the order has to change.
  if (isInFront === airLayer.getChildIndex(group) > airLayer.getChildIndex(jetLayer)) return;
  airLayer.removeChild(group);
  // The jet's place is read after the removal, which may have shifted it. With the group at 2 and
  // the jet at 3, the jet drops to 2 and the group goes in at 3, right above it.
  airLayer.addChildAt(group, airLayer.getChildIndex(jetLayer) + (isInFront ? 1 : 0));
}

/** The store hangs under the left wing: flying east that is the far one, which hides the hose's root. */
function orderHose({ group, hose }: Display, heading: number): void {
  // Heading 90 gives a sine of 1 and puts the hose below both pictures; heading 270 gives -1 and
  // puts it on top. Due north and due south are meant to fall on the edge between the two.
  const isBehind = Math.sin(radians(heading)) > 0;
  const place = isBehind ? 0 : group.children.length - 1;
  if (group.getChildIndex(hose) !== place) group.setChildIndex(hose, place);
}

/** Draws the probes that are out; the answer is the tip that is in the drogue, if any. */
function drawProbes(front: Graphics): Point | null {
  let held: Point | null = null;
  // `probe` gives base and tip as offsets from the aircraft's middle, and `out` is the share of
  // the way between them that is drawn. When either offset is missing, nothing is drawn and
  // nothing is held.
  const draw = (middle: Readonly<Point>, out: number, probe: typeof jetProbe, isPluggedIn: boolean): void => {
    const base = out > 0 ? probe("base") : null;
    const tip = base && probe("tip");
    if (!base || !tip) return;
    const end = drawProbe(front, add(middle, base), add(middle, tip), out);
    if (isPluggedIn) held = end;
  };
  if (!player.maneuver && player.alpha > 0) draw(drawnJet, player.probeOut, jetProbe, tanker.lock !== null);
  if (wingman.active) {
    const middle = { x: betweenTicks(wingman.prevX, wingman.x), y: betweenTicks(wingman.prevY, wingman.y) };
    draw(middle, wingman.probeOut, wingmanProbe, isWingmanPluggedIn());
  }
  return held;
}

const STEADY = "STEADY";

/**
 * A reason to wait hides the advice on steering and speed. Otherwise LEFT and TOO FAST stand on
 * two lines, and STEADY appears when there is nothing to correct.
 */
function cueWords(): string | null {
  const cue = approachCue();
  if (!cue) return null;
  if (cue.wait) return cue.wait;
  return [cue.steer, cue.speed].filter((word) => word !== null).join("\n") || STEADY;
}

function drawCue(cue: Text, at: Readonly<Point>, heading: number): void {
  const words = cueWords();
  cue.visible = words !== null;
  if (words === null) return;
  // Pixi renders a text anew when it changes, so it is set only then.
  if (cue.text !== words) cue.text = words;
  const angle = radians(heading);
  const right = Math.cos(angle);
  const down = Math.sin(angle);
  const x = ((at.x - camera.x) * camera.zoom) / uiScale();
  // The HUD lies outside the squashed world, so the squash is applied here by hand.
  const y = ((at.y - camera.y) * VIEW_SQUASH * camera.zoom) / uiScale();
  // The text's near edge faces the drogue, whatever its length. Flying north the anchor is (0,
  // 0.5) and the text runs off to the right; flying east it is (0.5, 0) and hangs below.
  cue.anchor.set((1 - right) / 2, (1 - down) / 2);
  cue.position.set(x + right * CUE_ASIDE, y + down * CUE_ASIDE);
}

function hide({ group, shadow, front, cue }: Display): void {
  group.visible = shadow.visible = front.visible = cue.visible = false;
}

/** Each frame. */
export function drawTanker(): void {
  // A probe still on its way in goes on being drawn after the tanker has gone.
  const isOver = !tanker.active && player.probeOut === 0 && wingman.probeOut === 0;
  if (isOver) {
    if (display) hide(display);
    return;
  }
  display ??= makeDisplay();
  const { group, hose, shadow, front, cue } = display;
  front.visible = true;
  front.clear();
  // Both drawings are emptied before any early return, or the last frame's hose and drogue would
  // stay on the screen.
  hose.clear();
  // Probes come first: the drogue is placed by the tip that is in it, and is drawn over that tip.
  const held = drawProbes(front);
  const x = betweenTicks(tanker.prevX, tanker.x);
  const y = betweenTicks(tanker.prevY, tanker.y);
  const isSeen = tanker.active && isNearView({ x, y }, MARGIN);
  group.visible = shadow.visible = isSeen;
  cue.visible = false;
  if (!isSeen) return;
  // Only the picture, the hose and a free drogue ride this; the shadow and the order by depth use
  // the plain `y`.
  const bob = Math.sin((now() / 1000) * BOB.pace) * BOB.height * LIFT_PER_HEIGHT * AIRCRAFT_UPM;
  const heading = headingBetweenTicks(tanker.prevHeading, tanker.heading);
  const pose = { x, y: y + bob, heading, bank: betweenTicks(tanker.prevBank, tanker.bank) };
  const frame = drawBody(display, pose);
  if (frame) drawShadow(display, frame, { x, y });
  orderByDepth(group, y);
  const { drogue, hoseOut } = tanker;
  if (!drogue || hoseOut < 0.01) return;
  // The drogue's position is kept relative to the tanker, so it is added to the drawn place, bob
  // included.
  const hanging = {
    x: x + betweenTicks(drogue.prevX, drogue.x),
    y: pose.y + betweenTicks(drogue.prevY, drogue.y),
  };
  // A plugged-in probe decides where the drogue is, so that the two meet exactly in spite of the
  // bob.
  const at = held ?? hanging;
  orderHose(display, heading);
  drawHose(hose, pose, at);
  drawDrogue(front, at, heading);
  drawCue(cue, at, heading);
}
