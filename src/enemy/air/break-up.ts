/** A fighter that breaks up: its nose, middle, one wing and tail come down each by itself, whirling and on fire. */

import type { Texture } from "pixi.js";
import { between, chance } from "../../core/chance.js";
import type { OwnWay } from "../../core/geometry.js";
import { type AtlasRow, atlasFrame, frameForCompass } from "../../core/pictures/heading-atlas.js";
import type { EnemyFighter } from "../../core/world/world-target.js";
import { explode, puff, puffKind, smokePlume } from "../../effects/index.js";
import { landAt } from "../../world/index.js";
import { burnOn, burnPoint, type Falling, fall, startFalling } from "./falling.js";

const PIECES = ["nose", "centre", "wingR", "tail"] as const;
type PieceName = (typeof PIECES)[number];

/** The broken edge from which each burns: metres ahead of the whole aircraft's middle and to its right. */
const BURN_AT: Readonly<Record<PieceName, Readonly<OwnWay>>> = {
  nose: { ahead: 3.5, right: 0 },
  centre: { ahead: -4, right: 0 },
  wingR: { ahead: 0.5, right: 4.5 },
  tail: { ahead: -6.5, right: 0 },
};
const PIECE_DRAG = 0.995;
const BEND = 1.4;
/** World units from one puff of its smoke to the next. */
const SMOKE_GAP = 12;

export interface FighterPiece extends Falling {
  name: PieceName;
  /** Degrees a tick. */
  spin: number;
  /** The way through its tumbling attitudes. */
  tdir: 1 | -1;
  /** Where its wander begins, radians. */
  wob: number;
  /** Where its last puff of smoke lies. */
  smokeX: number;
  smokeY: number;
  done: boolean;
}

/** By name: the attitudes of its tumble, each at every heading. */
let pieceFrames: Record<PieceName, Texture[][]> | null = null;

interface WreckData {
  fighter?: Partial<Record<PieceName, AtlasRow[][]>>;
}

/** Cuts the pieces out of their picture; without all four of them a fighter falls whole. */
export function initFighterWreckSprites(page: Texture | null, data: unknown): void {
  const rows = (data as WreckData).fighter ?? {};
  if (!page || !PIECES.every((name) => rows[name])) return;
  const cut = (name: PieceName): Texture[][] =>
    rows[name]!.map((headings) => headings.map((row) => atlasFrame(page, row).tex));
  pieceFrames = { nose: cut("nose"), centre: cut("centre"), wingR: cut("wingR"), tail: cut("tail") };
}

export function hasFighterPieces(): boolean {
  return pieceFrames !== null;
}

export function breakFighter(fighter: EnemyFighter): FighterPiece[] {
  return PIECES.map((name) => {
    const whole = startFalling(fighter, between(150, 248));
    return {
      ...whole,
      name,
      vx: whole.vx * between(0.85, 1) + between(-1.2, 1.2),
      vy: whole.vy * between(0.85, 1) + between(-1.2, 1.2),
      hd: fighter.heading + between(-60, 60),
      spin: between(0.5, 1.6) * (chance() < 0.5 ? 1 : -1),
      tdir: chance() < 0.5 ? 1 : -1,
      wob: between(0, 2 * Math.PI),
      smokeX: whole.x,
      smokeY: whole.y,
      done: false,
    };
  });
}

const smoke = puffKind({
  vz: 0.05,
  s0: 20,
  s1: 95,
  tint: 0x050404,
  a: 0.8,
  drag: 0.98,
  wind: 0.6,
  delay: 4,
  air: true,
});

/** A trail without gaps, however the piece whirls. */
function layTrail(piece: FighterPiece): void {
  const { x, y } = burnPoint(piece, BURN_AT[piece.name], 1);
  const wayX = x - piece.smokeX;
  const wayY = y - piece.smokeY;
  const puffs = Math.floor(Math.hypot(wayX, wayY) / SMOKE_GAP);
  for (let i = 1; i <= puffs; i++) {
    puff({
      ...smoke,
      x: piece.smokeX + (wayX * i) / puffs,
      y: piece.smokeY + (wayY * i) / puffs,
      vx: between(-0.2, 0.2),
      vy: between(-0.2, 0.2),
      life: between(412, 562),
    });
  }
  if (puffs === 0) return;
  piece.smokeX = x;
  piece.smokeY = y;
}

/** The middle is the heaviest: it makes the kill's second, main blast. */
function strikeGround({ name, gx, gy }: FighterPiece): void {
  const isMain = name === "centre";
  if (landAt(gx, gy)) {
    explode(gx, gy, "medium", {
      size: isMain ? 1.1 : 0.5,
      burn: isMain ? 0.85 : 0.65,
      loudness: isMain ? 0.7 : 0.3,
    });
    if (isMain) smokePlume(gx, gy, "wreck");
  } else explode(gx, gy, "water", { size: isMain ? 1.1 : 0.55, burn: 0, loudness: isMain ? 0.5 : 0 });
}

/** One tick of a piece until it is down. */
export function updateFighterPiece(piece: FighterPiece): void {
  if (piece.done) return;
  const { t, wob } = piece;
  piece.vx += 0.06 * Math.sin(0.11 * t + wob);
  piece.vy += 0.06 * Math.cos(0.09 * t + 1.7 * wob);
  fall(piece, PIECE_DRAG, BEND);
  piece.hd += piece.spin * (1 + t / 400);
  layTrail(piece);
  burnOn(piece, BURN_AT[piece.name]);
  if (piece.t < piece.dur) return;
  piece.done = true;
  strikeGround(piece);
}

/** Every attitude shows once, evenly over its fall. */
export function piecePicture({ name, t, dur, tdir, hd }: FighterPiece): Texture | null {
  if (!pieceFrames) return null;
  const attitudes = pieceFrames[name];
  const step = Math.min(attitudes.length - 1, Math.floor((t / dur) * attitudes.length));
  const headings = attitudes[tdir === 1 ? step : attitudes.length - 1 - step];
  return headings[frameForCompass(hd, headings.length)];
}
