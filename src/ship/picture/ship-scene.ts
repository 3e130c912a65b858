/** The ship's model under the game's own light, seen from the game's own angle and drawn on a canvas of its own. */

import type {
  Group,
  Material,
  Mesh,
  MeshStandardMaterial,
  OrthographicCamera,
  Scene,
  Texture,
  WebGLRenderer,
} from "three";
import { SUN_AZIMUTH, VIEW_ELEVATION } from "../../core/constants.js";
import { DEGREE, radians } from "../../core/geometry.js";
import { CANVAS_H, CANVAS_W, FRUSTUM, WORLD_UNITS_PER_MODEL_UNIT } from "../../core/ship/deck-geometry.js";
import { nextFrame } from "../../core/time/waits.js";
import type { RockPose } from "./rocking.js";

type Three = typeof import("three");

/** One pixel of the picture for each screen pixel at zoom 1. */
const PIXEL_RATIO = (WORLD_UNITS_PER_MODEL_UNIT * (FRUSTUM.right - FRUSTUM.left)) / CANVAS_W;
const SUN_HEIGHT = 48 * DEGREE;
const SUN = 2.4;
/** The sky's own light; what clouds take from the sun comes from all over the sky instead. */
const SKY = 0.9;
/** What the sun's shadow takes from the sea. */
const SEA_SHADOW = 0.32;
/** Distances of the sun and of the eye, model units. */
const SUN_DISTANCE = 6;
const EYE_DISTANCE = 8;
/** The room's light is softened by this much, and reflected at this strength. */
const ROOM_BLUR = 0.04;
const REFLECTION = 0.75;
/** The deck is painted a little lighter than its texture. */
const DECK_MATERIAL = "CV_Deck";
const DECK_LIGHT = 1.18;

export interface ShipScene {
  canvas: HTMLCanvasElement;
  /** Draws the ship at a heading (degrees), as she lies in the sea; `sunlight` 1 on a clear day, less below clouds. */
  draw(heading: number, rock: RockPose, sunlight: number): void;
  /** Draws a smaller picture from now on: 1 is one pixel for each screen pixel at zoom 1. */
  setPixelScale(scale: number): void;
  /** Waits until the last picture is really drawn. */
  finish(): void;
}

/** Loads the 3D renderer and the model, step by step: the main menu moves on in between. */
export async function loadShipScene(modelAddress: string): Promise<ShipScene> {
  const [three, { GLTFLoader }, { RoomEnvironment }] = await Promise.all([
    import("three"),
    import("three/addons/loaders/GLTFLoader.js"),
    import("three/addons/environments/RoomEnvironment.js"),
  ]);
  const canvas = document.createElement("canvas");
  // The drawn picture must still be there when it is copied.
  const renderer = new three.WebGLRenderer({
    canvas,
    alpha: true,
    antialias: true,
    preserveDrawingBuffer: true,
  });
  renderer.setPixelRatio(PIXEL_RATIO);
  renderer.setSize(CANVAS_W, CANVAS_H, false);
  renderer.setClearColor(0x000000, 0);
  renderer.shadowMap.enabled = true;
  renderer.shadowMap.type = three.PCFShadowMap;

  await nextFrame();
  const room = await reflectedRoom(three, renderer, new RoomEnvironment());
  const { scene, shine } = litSea(three, room);
  const model = (await new GLTFLoader().loadAsync(modelAddress)).scene;
  paintShip(model, room);
  const rocking = new three.Group().add(model);
  const ship = new three.Group().add(rocking);
  scene.add(ship);
  const eye = playersEye(three);
  await renderer.compileAsync(scene, eye);
  const gl = renderer.getContext();
  return {
    canvas,
    draw(heading, { roll, pitch, heave }, sunlight) {
      shine(sunlight);
      ship.rotation.y = radians(-heading);
      rocking.rotation.set(pitch, 0, roll);
      rocking.position.y = heave;
      renderer.render(scene, eye);
    },
    setPixelScale: (scale) => renderer.setPixelRatio(PIXEL_RATIO * scale),
    finish: () => gl.readPixels(0, 0, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, new Uint8Array(4)),
  };
}

/** The room that the ship's paint reflects. */
async function reflectedRoom(three: Three, renderer: WebGLRenderer, room: Scene): Promise<Texture> {
  // Its programs are those for a texture, not for the canvas.
  renderer.setRenderTarget(new three.WebGLRenderTarget<Texture>(1, 1));
  const compiled = renderer.compileAsync(room, new three.PerspectiveCamera());
  renderer.setRenderTarget(null);
  await compiled;
  return new three.PMREMGenerator(renderer).fromScene(room, ROOM_BLUR).texture;
}

/** The sun from the north-west, the sky's fill light, and a sea that shows only the shadows on it. */
function litSea(three: Three, room: Texture): { scene: Scene; shine(sunlight: number): void } {
  const scene = new three.Scene();
  scene.environment = room;

  const sun = new three.DirectionalLight(0xffffff, SUN);
  sun.position
    .set(
      Math.cos(SUN_AZIMUTH) * Math.cos(SUN_HEIGHT),
      Math.sin(SUN_HEIGHT),
      Math.sin(SUN_AZIMUTH) * Math.cos(SUN_HEIGHT),
    )
    .multiplyScalar(SUN_DISTANCE);
  sun.castShadow = true;
  sun.shadow.mapSize.set(2048, 2048);
  Object.assign(sun.shadow.camera, { left: -2, right: 2, top: 2, bottom: -2, near: 0.5, far: 14 });
  Object.assign(sun.shadow, { bias: -0.0004, normalBias: 0.004, radius: 2 });

  const water = new three.ShadowMaterial({ opacity: SEA_SHADOW });
  const sea = new three.Mesh(new three.PlaneGeometry(4, 5), water);
  sea.rotation.x = -Math.PI / 2;
  sea.receiveShadow = true;

  const sky = new three.HemisphereLight(0xd6e8ff, 0x2a4058, SKY);
  return {
    scene: scene.add(sun, sea, sky),
    shine(sunlight) {
      sun.intensity = SUN * sunlight;
      sky.intensity = SKY + SUN * Math.sin(SUN_HEIGHT) * (1 - sunlight);
      water.opacity = SEA_SHADOW * sunlight;
    },
  };
}

function paintShip(model: Group, room: Texture): void {
  const painted = new Set<Material>();
  model.traverse((part) => {
    if (!("isMesh" in part)) return;
    const mesh = part as Mesh<Mesh["geometry"], MeshStandardMaterial>;
    mesh.castShadow = true;
    mesh.receiveShadow = true;
    const { material } = mesh;
    if (painted.has(material)) return;
    painted.add(material);
    // The strength counts only for a map of the material's own.
    material.envMap = room;
    material.envMapIntensity = REFLECTION;
    if (material.name === DECK_MATERIAL) material.color.multiplyScalar(DECK_LIGHT);
  });
}

function playersEye(three: Three): OrthographicCamera {
  const { left, right, top, bottom } = FRUSTUM;
  const eye = new three.OrthographicCamera(left, right, top, bottom, 0.01, 20);
  eye.position.set(0, EYE_DISTANCE * Math.sin(VIEW_ELEVATION), EYE_DISTANCE * Math.cos(VIEW_ELEVATION));
  eye.lookAt(0, 0, 0);
  return eye;
}
