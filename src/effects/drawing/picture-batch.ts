/**
 * Lays down thousands of pictures in their order, in a handful of drawing calls. A run of pictures from the same page
 * of the atlas is one call; the painted sheet is at hand in every run. Sizes are given as seen on the screen at
 * zoom 1: the batch undoes the world layer's squash itself, after turning a picture.
 *
 * What lies over the ground has the weather's light and air as the ground has, but for what burns in it: that is as bright
 * in a storm.
 */

import {
  Buffer,
  BufferUsage,
  Container,
  Geometry,
  GlProgram,
  Mesh,
  Rectangle,
  Shader,
  type TextureSource,
} from "pixi.js";
import { UNSQUASH } from "../../core/constants.js";
import type { Point } from "../../core/geometry.js";
import { asShare } from "../../core/numbers.js";
import { packedColour } from "../colors.js";
import { inputs, THROUGH_AIR } from "../weather/inputs.js";
import { skyMap } from "../weather/sky-map.js";
import type { Picture } from "./effect-sets.js";

const VERTEX = /* glsl */ `#version 300 es
precision highp float;
in vec2 aCorner;
in vec4 aBox;
in vec4 aPicture;
in vec3 aPlace;
in vec4 aColour;
in vec4 aKind;
out vec2 vUV;
/** Its own colour, and what the weather leaves of that and adds to it. */
out vec4 vColour;
out vec3 vDulled, vAir;
flat out vec4 vKind;
uniform mat3 uProjectionMatrix;
uniform mat3 uWorldTransformMatrix;
uniform mat3 uTransformMatrix;
uniform sampler2D uSky;
uniform vec2 uScreen, uFlashPos;
uniform float uFlash;
${THROUGH_AIR}

void main() {
  vUV = aPicture.xy + aCorner * aPicture.zw;
  vColour = vec4(aColour.rgb * aColour.a, aColour.a);
  vKind = aKind;
  vec2 corner = aBox.xy + aCorner * aBox.zw;
  float c = cos(aPlace.z);
  float s = sin(aPlace.z);
  vec2 turned = vec2(c * corner.x - s * corner.y, (s * corner.x + c * corner.y) * ${UNSQUASH});
  vec3 place = uWorldTransformMatrix * uTransformMatrix * vec3(aPlace.xy + turned, 1.0);
  gl_Position = vec4((uProjectionMatrix * place).xy, 0.0, 1.0);

  vec4 sky = textureLod(uSky, place.xy / uScreen, 0.0);
  vec3 air = throughAir(vec3(0.0), 0.0, sky);
  vec3 dulled = throughAir(aColour.rgb, lum(aColour.rgb), sky) - air;
  // Lightning bends everything over towards white, as it does the ground.
  vec2 away = (uFlashPos - place.xy) / uScreen.y;
  vec3 flash = aColour.rgb * vec3(0.80, 0.90, 1.10) + 0.2 + 0.5 * sky.g;
  flash *= uFlash * exp(-0.9 * dot(away, away));
  vDulled = dulled * aColour.a / (1.0 + flash);
  vAir = (air + flash) * aColour.a / (1.0 + flash);
}`;

/** Light adds to what lies below: it is drawn with colour but without cover. */
const FRAGMENT = /* glsl */ `#version 300 es
precision highp float;
in vec2 vUV;
in vec4 vColour;
in vec3 vDulled, vAir;
flat in vec4 vKind;
out vec4 finalColor;
uniform sampler2D uPage;
uniform sampler2D uPainted;

/** Fire is white-hot, or far redder than any smoke. */
float fireIn(vec4 c) {
  return clamp(max(6.0 * c.r - 5.0 * c.a, 4.0 * (c.r - c.b) - c.a) / max(c.a, 0.01), 0.0, 1.0);
}

void main() {
  vec4 texel = vKind.y < 0.5 ? texture(uPage, vUV) : texture(uPainted, vUV);
  vec3 dulled = texel.rgb * vDulled + texel.a * vKind.x * vAir;
  float heat = max(vKind.z, vKind.w * fireIn(texel));
  finalColor = vec4(mix(dulled, texel.rgb * vColour.rgb, heat), texel.a * vColour.a * vKind.x);
}`;

/** Numbers per picture: its box, its place on the sheet, point and turn, colour and opacity, and its kind. */
const STRIDE = 13;
const COLOUR = 11;
const KIND = 12;
const COVERS = 0xff;
const IS_PAINTED = 0xff00;
/** A picture's heat, 0 to 255, counts in this. */
const HEAT = 0x10000;
const HAS_FIRE = 0xff000000;
const WHITE = 0xffffff;
/** Room for this many pictures at first; it doubles when they run out. */
const FIRST_CAPACITY = 64;
/** An empty run is hidden after so many frames: the renderer sorts its whole scene anew whenever one comes or goes. */
const IDLE_FRAMES = 600;

/** Pictures of one page that follow each other. */
class Run {
  readonly mesh: Mesh<Geometry, Shader>;
  page: TextureSource | null = null;
  data = new Float32Array(FIRST_CAPACITY * STRIDE);
  /** The same memory, for the colours. */
  bytes = new Uint32Array(this.data.buffer);
  private count = 0;
  /** Frames for which it has been empty. */
  private idle = IDLE_FRAMES;
  private readonly buffer: Buffer;

  constructor(painted: TextureSource) {
    this.buffer = new Buffer({
      data: this.data,
      usage: BufferUsage.VERTEX | BufferUsage.COPY_DST,
      shrinkToFit: false,
    });
    const perPicture = (format: "float32x4" | "float32x3" | "unorm8x4", offset: number) => ({
      buffer: this.buffer,
      format,
      stride: STRIDE * 4,
      offset: offset * 4,
      instance: true,
    });
    const geometry = new Geometry({
      attributes: {
        aCorner: { buffer: new Float32Array([0, 0, 1, 0, 1, 1, 0, 1]), format: "float32x2" },
        aBox: perPicture("float32x4", 0),
        aPicture: perPicture("float32x4", 4),
        aPlace: perPicture("float32x3", 8),
        aColour: perPicture("unorm8x4", COLOUR),
        aKind: perPicture("unorm8x4", KIND),
      },
      indexBuffer: new Uint32Array([0, 1, 2, 0, 2, 3]),
    });
    const glProgram = GlProgram.from({ name: "effect-pictures", vertex: VERTEX, fragment: FRAGMENT });
    const shader = new Shader({
      glProgram,
      resources: { uPage: painted, uPainted: painted, uSky: skyMap(), inputs },
    });
    this.mesh = new Mesh({ geometry, shader, eventMode: "none" });
    // It is always in view when it has pictures, and its corners say nothing about where.
    this.mesh.boundsArea = new Rectangle(0, 0, 1, 1);
  }

  begin(): void {
    this.count = 0;
    this.page = null;
  }

  /** Makes room for one more picture; returns where its numbers start. */
  take(): number {
    const at = this.count * STRIDE;
    if (at === this.data.length) this.grow();
    this.count++;
    return at;
  }

  /** The last picture brightens instead of covering. */
  makeLight(): void {
    this.bytes[(this.count - 1) * STRIDE + KIND] &= ~COVERS;
  }

  private grow(): void {
    const { data } = this;
    this.data = new Float32Array(2 * data.length);
    this.data.set(data);
    this.bytes = new Uint32Array(this.data.buffer);
  }

  /** Shows the pictures; their places count from a world point. */
  end(origin: Readonly<Point>): void {
    const { mesh, count } = this;
    this.idle = count > 0 ? 0 : this.idle + 1;
    mesh.visible = this.idle < IDLE_FRAMES;
    mesh.geometry.instanceCount = count;
    if (count === 0) return;
    mesh.position.copyFrom(origin);
    if (this.page) mesh.shader!.resources.uPage = this.page;
    this.buffer.setDataWithSize(this.data, count * STRIDE, true);
  }
}

/** Where and how a picture is laid down. */
export interface Placing extends Point {
  /** The world point of its anchor is `x`, `y`. */
  scaleX: number;
  scaleY: number;
  alpha: number;
  /** About its anchor, radians. */
  turn: number;
  tint?: number;
  /** How much of it shines by itself, 0 to 1: weather doesn't dull that. */
  heat?: number;
}

export class PictureBatch {
  readonly layer: Container;
  private readonly runs: Run[] = [];
  /** The run that takes the next picture. */
  private run: Run;
  private used = 0;
  private readonly origin: Point = { x: 0, y: 0 };

  /** `painted` is the sheet that every run can mix with its page; `isInWeather`: the ground's weather dulls it. */
  constructor(
    label: string,
    private readonly painted: TextureSource,
    private readonly isInWeather = false,
  ) {
    this.layer = new Container({ label });
    this.run = this.startRun();
  }

  /** Starts a frame; the origin is a world point near what will be drawn, which keeps the numbers exact. */
  begin({ x, y }: Readonly<Point>): void {
    this.origin.x = x;
    this.origin.y = y;
    for (const run of this.runs) run.begin();
    this.used = 0;
    this.run = this.startRun();
  }

  /** Lays a picture over what is there. */
  cover(picture: Picture, placing: Readonly<Placing>): void {
    const { x, y, scaleX, scaleY, alpha, turn, tint = WHITE, heat = 0 } = placing;
    const at = this.takePlace(picture);
    const { data, bytes } = this.run;
    data[at] = picture.left * scaleX;
    data[at + 1] = picture.top * scaleY;
    data[at + 2] = picture.width * scaleX;
    data[at + 3] = picture.height * scaleY;
    data[at + 8] = x - this.origin.x;
    data[at + 9] = y - this.origin.y;
    data[at + 10] = turn;
    bytes[at + COLOUR] = packedColour(tint, Math.round(255 * asShare(alpha)));
    bytes[at + KIND] |= HEAT * (this.isInWeather ? Math.round(255 * heat) : 255);
  }

  /** The same for a light: it brightens what is there. */
  shine(picture: Picture, placing: Readonly<Placing>): void {
    this.cover(picture, placing);
    this.run.makeLight();
  }

  end(): void {
    for (const run of this.runs) run.end(this.origin);
  }

  /** Finds the run for a picture and notes where it lies on its sheet; returns where its numbers start. */
  private takePlace(picture: Picture): number {
    const isPainted = picture.source === this.painted;
    if (!isPainted && picture.source !== this.run.page) this.turnTo(picture.source);
    const { run } = this;
    const at = run.take();
    const { data, bytes } = run;
    data[at + 4] = picture.u;
    data[at + 5] = picture.v;
    data[at + 6] = picture.uWidth;
    data[at + 7] = picture.vHeight;
    bytes[at + KIND] = COVERS | (isPainted ? IS_PAINTED : 0) | (picture.hasFire ? HAS_FIRE : 0);
    return at;
  }

  /** A run takes the first page that it is given; another page needs the next run. */
  private turnTo(page: TextureSource): void {
    if (this.run.page) this.run = this.startRun();
    this.run.page = page;
  }

  private startRun(): Run {
    let run = this.runs[this.used];
    if (!run) {
      run = new Run(this.painted);
      this.runs.push(run);
      this.layer.addChild(run.mesh);
    }
    this.used++;
    return run;
  }
}
