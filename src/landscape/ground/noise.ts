/** Seeded gradient noise and its fractal sums: the same land from the same seed, at any point, in any order. */

const GRADIENTS = 256;
/** Unit gradients, flat cosine, sine, by hash. */
const gradient_h = new Float64Array(GRADIENTS * 2);
for (let h = 0; h < GRADIENTS; h++) {
  // The offset keeps every gradient off the lattice's axes.
  const angle = (h / GRADIENTS) * 2 * Math.PI + 0.37;
  gradient_h[2 * h] = Math.cos(angle);
  gradient_h[2 * h + 1] = Math.sin(angle);
}

/** Noise this much stronger fills about −1 to 1. */
const GAIN = 1.4;

/** Numbers of a lattice square: its column and row, then the gradients at its corners, north-west to south-east. */
const SQUARE = 10;

/** Offset of a lattice corner's gradient, from its hashed column and row. */
function corner(column: number, row: number, seed: number): number {
  let h = column ^ row ^ seed;
  h = Math.imul(h ^ (h >>> 13), 1_274_126_177);
  return ((h ^ (h >>> 16)) & 255) << 1;
}

/** Fills in the square at `o`. */
function enter(squares: Float64Array, o: number, ix: number, iy: number, seed: number): void {
  const west = Math.imul(ix, 374_761_393);
  const east = Math.imul(ix + 1, 374_761_393);
  const north = Math.imul(iy, 668_265_263);
  const south = Math.imul(iy + 1, 668_265_263);
  const mixed = Math.imul(seed, 1_442_695_041);
  squares[o] = ix;
  squares[o + 1] = iy;
  setGradient(squares, o + 2, corner(west, north, mixed));
  setGradient(squares, o + 4, corner(east, north, mixed));
  setGradient(squares, o + 6, corner(west, south, mixed));
  setGradient(squares, o + 8, corner(east, south, mixed));
}

function setGradient(squares: Float64Array, o: number, gradient: number): void {
  squares[o] = gradient_h[gradient];
  squares[o + 1] = gradient_h[gradient + 1];
}

/** The noise at a point of the lattice square at `o`. */
function blend(squares: Float64Array, o: number, x: number, y: number): number {
  const fx = x - squares[o];
  const fy = y - squares[o + 1];
  // The quintic fade leaves no creases in the light along lattice lines.
  const ux = fx * fx * fx * (fx * (fx * 6 - 15) + 10);
  const uy = fy * fy * fy * (fy * (fy * 6 - 15) + 10);
  const a = squares[o + 2] * fx + squares[o + 3] * fy;
  const b = squares[o + 4] * (fx - 1) + squares[o + 5] * fy;
  const c = squares[o + 6] * fx + squares[o + 7] * (fy - 1);
  const d = squares[o + 8] * (fx - 1) + squares[o + 9] * (fy - 1);
  return GAIN * (a + (b - a) * ux + (c - a) * uy + (a - b - c + d) * ux * uy);
}

const anySquare = new Float64Array(SQUARE);

/** 2D gradient noise over a lattice of spacing 1, about −1 to 1. */
export function noise(x: number, y: number, seed: number): number {
  enter(anySquare, 0, Math.floor(x), Math.floor(y), seed);
  return blend(anySquare, 0, x, y);
}

/**
 * `fbm` for points asked for one beside the other, as when a grid is filled: each octave keeps the lattice square it is
 * in. All octaves stand in one array, since numbers handed from call to call would leave garbage.
 */
export class FbmField {
  private readonly squares: Float64Array;
  private readonly norm: number;

  constructor(
    octaves: number,
    private readonly seed: number,
  ) {
    this.squares = new Float64Array(octaves * SQUARE).fill(Number.NaN);
    this.norm = 1 - 0.5 ** octaves;
  }

  at(x: number, y: number): number {
    const { squares } = this;
    let sum = 0;
    let amplitude = 0.5;
    for (let o = 0, seed = this.seed; o < squares.length; o += SQUARE, seed += 31) {
      const ix = Math.floor(x);
      const iy = Math.floor(y);
      if (ix !== squares[o] || iy !== squares[o + 1]) enter(squares, o, ix, iy, seed);
      sum += amplitude * blend(squares, o, x, y);
      x = 2.03 * x + 17.1;
      y = 2.03 * y - 9.7;
      amplitude /= 2;
    }
    return sum / this.norm;
  }
}

/** Sharp crests, 0 to 1, for such points: finer ridges grow only where the coarser ones stand high. */
export class RidgedField {
  private readonly squares: Float64Array;
  private readonly norm: number;

  constructor(
    octaves: number,
    private readonly seed: number,
  ) {
    this.squares = new Float64Array(octaves * SQUARE).fill(Number.NaN);
    this.norm = 1 - 0.5 ** octaves;
  }

  at(x: number, y: number): number {
    const { squares } = this;
    let sum = 0;
    let amplitude = 0.5;
    let weight = 1;
    for (let o = 0, seed = this.seed; o < squares.length; o += SQUARE, seed += 57) {
      const ix = Math.floor(x);
      const iy = Math.floor(y);
      if (ix !== squares[o] || iy !== squares[o + 1]) enter(squares, o, ix, iy, seed);
      const crest = 1 - Math.abs(blend(squares, o, x, y));
      const n = crest * crest;
      sum += n * amplitude * weight;
      weight = Math.min(1, 1.6 * n);
      x = 2.1 * x + 5.3;
      y = 2.1 * y + 11.9;
      amplitude /= 2;
    }
    return sum / this.norm;
  }
}

/** Octaves of noise, each half as strong and about twice as fine, normalised to about −1 to 1. */
export function fbm(x: number, y: number, octaves: number, seed: number): number {
  let sum = 0;
  let norm = 0;
  let amplitude = 0.5;
  for (let octave = 0; octave < octaves; octave++) {
    sum += amplitude * noise(x, y, seed + 31 * octave);
    norm += amplitude;
    x = 2.03 * x + 17.1;
    y = 2.03 * y - 9.7;
    amplitude /= 2;
  }
  return sum / norm;
}

/** The noise seed of a text: FNV-1a over its UTF-16 units, unsigned. */
export function seedFromString(text: string): number {
  let hash = 2_166_136_261;
  for (let i = 0; i < text.length; i++) hash = Math.imul(hash ^ text.charCodeAt(i), 16_777_619);
  return hash >>> 0;
}

/** Smooth 2D value noise, 0 to 1, on a lattice of spacing 1; `seed` is any number. */
export function vnoise2(seed: number): (x: number, y: number) => number {
  const mixed = Math.imul(Math.floor(seed * 65_536), 1_442_695_041);
  const value = (column: number, row: number): number => {
    let h = column ^ row ^ mixed;
    h = Math.imul(h ^ (h >>> 13), 1_274_126_177);
    h = Math.imul(h ^ (h >>> 16), 2_246_822_519);
    return ((h ^ (h >>> 13)) >>> 0) / 4_294_967_296;
  };
  return (x, y) => {
    const ix = Math.floor(x);
    const iy = Math.floor(y);
    const fx = x - ix;
    const fy = y - iy;
    const ux = fx * fx * (3 - 2 * fx);
    const uy = fy * fy * (3 - 2 * fy);
    const west = Math.imul(ix, 374_761_393);
    const east = Math.imul(ix + 1, 374_761_393);
    const north = Math.imul(iy, 668_265_263);
    const south = Math.imul(iy + 1, 668_265_263);
    const a = value(west, north);
    const b = value(east, north);
    const c = value(west, south);
    const d = value(east, south);
    return a + (b - a) * ux + (c - a) * uy + (a - b - c + d) * ux * uy;
  };
}
