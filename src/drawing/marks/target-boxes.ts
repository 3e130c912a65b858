/** Green boxes round the enemy's ground targets and hulls, with rings round those that the gun's radar has. */

import { Container, Graphics, GraphicsContext } from "pixi.js";
import { camera, isNearView, view } from "../../core/camera.js";
import { LIFT_PER_HEIGHT, TERRAIN_MAX_HEIGHT, VIEW_SQUASH } from "../../core/constants.js";
import { reticleLayer } from "../../core/layers.js";
import { player } from "../../core/player.js";
import { worldTargets } from "../../core/world-lists.js";
import type { CompoundPart, TargetType, WorldTarget } from "../../core/world-target.js";
import { bulletAimY } from "../../weapons/index.js";
import { strokeGlowing } from "./green-lines.js";

const BOXED: ReadonlySet<TargetType> = new Set(["ground", "sam", "part", "bridge", "tst", "boat", "ship"]);
/** Targets this far outside the view get no box, screen px at zoom 1. */
const MARGIN = 100;
/** A target this far outside it, world units, is not drawn in the view however high its ground. */
const FAR = MARGIN / VIEW_SQUASH + TERRAIN_MAX_HEIGHT * LIFT_PER_HEIGHT;
const BOX_SIDE = 100;
const RINGS = [78, 96];
const WIDTHS = [8, 4, 1.5] as const;
const ALPHAS = [0.15, 0.35, 1] as const;

/** The same two drawings serve every mark; a mark is only placed. */
const box = new GraphicsContext();
const ring = new GraphicsContext();
let drawnZoom = 0;

function drawForZoom(): void {
  if (camera.zoom === drawnZoom) return;
  drawnZoom = camera.zoom;
  const corner = -BOX_SIDE / 2;
  box.clear();
  strokeGlowing(box, (target) => target.rect(corner, corner, BOX_SIDE, BOX_SIDE), WIDTHS, ALPHAS);
  ring.clear();
  for (const radius of RINGS) strokeGlowing(ring, (target) => target.circle(0, 0, radius), WIDTHS, ALPHAS);
}

/** Marks of one kind: made as the busiest frame needs them, hidden when left over. */
class MarkPool {
  private readonly marks: Graphics[] = [];
  private used = 0;
  constructor(
    private readonly layer: Container,
    private readonly context: GraphicsContext,
  ) {}
  begin(): void {
    this.used = 0;
  }
  place(x: number, y: number): void {
    let mark = this.marks[this.used];
    if (!mark) {
      mark = this.layer.addChild(new Graphics(this.context));
      this.marks.push(mark);
    }
    this.used++;
    mark.visible = true;
    mark.position.set(x, y);
  }
  end(): void {
    for (let i = this.used; i < this.marks.length && this.marks[i].visible; i++)
      this.marks[i].visible = false;
  }
}

let pools: { boxes: MarkPool; rings: MarkPool } | null = null;

function newPools(): { boxes: MarkPool; rings: MarkPool } {
  const layer = reticleLayer.addChild(new Container({ label: "targetBoxes" }));
  return { boxes: new MarkPool(layer, box), rings: new MarkPool(layer, ring) };
}

/** A compound that waits for its island's ground has no place yet. */
function isPlaced(target: WorldTarget): boolean {
  return target.type === "part" ? !(target as CompoundPart).compound.unplaced : !target.unplaced;
}

function isBoxed(target: WorldTarget): boolean {
  return target.alive && BOXED.has(target.type) && target !== player.gbuTarget && isPlaced(target);
}

export function drawTargetBoxes(): void {
  pools ??= newPools();
  drawForZoom();
  const { boxes, rings } = pools;
  boxes.begin();
  rings.begin();
  if (player.alpha > 0 && !player.isCrashing) {
    for (let i = 0; i < worldTargets.length; i++) {
      const target = worldTargets[i];
      if (!isNearView(target.x, target.y, FAR) || !isBoxed(target)) continue;
      const y = bulletAimY(target);
      const left = target.x - camera.x;
      const top = (y - camera.y) * VIEW_SQUASH;
      if (left < -MARGIN || left > view.w + MARGIN || top < -MARGIN || top > view.h + MARGIN) continue;
      boxes.place(target.x, y);
      if (player.gunTargets.includes(target)) rings.place(target.x, y);
    }
  }
  boxes.end();
  rings.end();
}
