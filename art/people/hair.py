"""Scalp hair and beards, grown strand by strand over the head before it is turned."""

import numpy as np
from scipy.spatial import cKDTree

from common.tiling import bell, step
from people.body import joint, moved
from people.meshes import fine_bust, normals, unit
from people.skin import above_hairline, noise
from people.strands import hair_material, strands

GREY = (0.42, 0.42, 0.41)
THICK = 0.0021  # a strand's radius: finer ones would flicker


class Scalp:
    """The skin that hair grows on and lies on."""

    def __init__(self, person):
        self.person = person
        self.points, faces = fine_bust(person.unposed)
        self.normals = normals(self.points, faces)
        ears = self.points[(person.ears > 0.6) & (person.rest[:, 1] > -0.7)][::4]
        self.ears = cKDTree(ears)
        bare = person.ears < 0.3
        bare &= self.ears.query(self.points, distance_upper_bound=0.13, workers=3)[0] > 0.12
        self.under, self.out = self.points[bare][::2], self.normals[bare][::2]  # hair passes over the ears
        self.nearest = cKDTree(self.under)
        self.middle = joint(person.unposed, 'head') + (0, 0, 0.55)

    def roots(self, count, recede=0.0, soft=0.05, seed=1, share=1):
        """Chance points of the skin inside the hairline."""
        inside = above_hairline(self.person.rest, recede) + 0.035 * noise(self.person.rest, 14, 9)
        dense = step(-soft * 0.3, soft, inside) * (self.person.ears < 0.2) * (self.points[:, 2] > 6.3) * share
        return np.random.default_rng(seed).choice(len(dense), count, p=dense / dense.sum())

    def lay(self, p, height, held):
        """The points at a height over the skin, or, if they are not held, at least that high; and the skin's normals."""
        _, i = self.nearest.query(p, workers=3)
        out = self.out[i]
        rise = height - ((p - self.under[i]) * out).sum(1)
        return p + out * (rise if held else np.maximum(rise, 0))[:, None], out

    def grow(self, roots, way, length, height, steps=12, free=1.01, seed=0, uneven=0.10, wave=0.0, off_ears=0.035):
        """Strands from the roots. `way(p, out, t)` is where they run and `height(t)` how high over the skin, t from 0 at
        the root to 1; `length` may depend on p and t too. From `free` on the skin only keeps them out."""
        rng = np.random.default_rng(seed)
        p, out = self.points[roots] + rng.normal(size=(len(roots), 3)) * 0.006, self.normals[roots]
        chance, phase = rng.normal(size=p.shape) * uneven, rng.random(len(roots)) * 0.8 + noise(p, 3, seed) * 2
        line = [p]
        for i in range(1, steps):
            t = i / (steps - 1)
            ahead = way(p, out, t) + chance
            ahead = ahead + wave * np.sin(phase + t * 9)[:, None] * np.cross(out, (0, 0, 1.0))
            if t < free:
                ahead = ahead - out * (ahead * out).sum(1, keepdims=True)
            stride = (length(p, t) if callable(length) else length) / (steps - 1)
            p, out = self.lay(p + unit(ahead) * stride[:, None], height(t), t < free)
            line.append(p)
        line = np.stack(line, 1)
        far, _ = self.ears.query(line[:, 1:], distance_upper_bound=0.2, workers=3)
        return line[far.min(1) > off_ears]

    def put(self, name, line, material, thick=THICK):
        """Sets the strands on the turned head."""
        return strands(name, moved(line, self.person.head), thick, material, 0.6)


def flow(x, y, z):
    """Directions from numbers and arrays."""
    return np.stack(np.broadcast_arrays(x, y, z), -1)


def tied_back(person, count, hairline, height):
    """Combed back into a low bun, with a few loose hairs at the temples."""
    scalp, rng = Scalp(person), np.random.default_rng(3)
    roots, material = scalp.roots(count, hairline), hair_material(person.looks.hair, 0.32)
    knot = scalp.middle + (0, 1.02, -0.28)
    start = scalp.points[roots, 2]

    def way(p, _, t):
        over_forehead = 0.55 * bell(p[:, 1] - scalp.middle[1] + 0.9, 0.35) * (t < 0.3)
        over_ears = 1.6 * bell(p[:, 1] + 0.45, 0.30) * step(7.52, 7.36, p[:, 2])
        return unit(knot - p) + flow(0, 0, over_forehead + over_ears)

    def length(p, t):
        return np.linalg.norm(knot - p, axis=1) * 1.25 / max(1.02 - t, 0.12)

    high = 0.012 + height * rng.random(count) * np.clip((start - 6.9) / 0.9, 0.25, 1)
    line = scalp.grow(roots, way, length, lambda t: high * min(1, t * 3.5 + 0.1), steps=14, uneven=0.05)
    scalp.put('hair', line, material)
    scalp.put('bun', bun(rng) + knot + (0, 0.12, 0), material)
    edge = bell(above_hairline(person.rest, hairline), 0.06) * (person.rest[:, 2] > 7.35)
    loose = scalp.roots(260, hairline, 0.02, 5, edge)
    line = scalp.grow(
        loose,
        lambda p, _, t: flow(np.sign(p[:, 0]) * 0.3, 0.5, -0.3 - t),
        rng.uniform(0.15, 0.45, 260),
        lambda t: 0.02 + 0.03 * t,
        free=0.4,
        uneven=0.35,
    )
    scalp.put('loose', line, material, THICK * 0.7)


def bun(rng, count=5000):
    """Strands wound round a ball."""
    start = unit(rng.normal(size=(count, 3)))
    across = unit(np.cross(start, rng.normal(size=(count, 3)) * 0.35 + (0.3, 1, 0.2)))
    turn = np.linspace(0, 1.6, 10)[:, None]
    ring = start[:, None] * np.cos(turn) + across[:, None] * np.sin(turn)
    return ring * rng.uniform(0.27, 0.33, (count, 1, 1)) * (1.15, 0.85, 1)


def cut_short(person, hairline=0.0, grey=0.0, length=1.0, mess=0.15, count=36000, parting=0.28):
    """Short at the sides and longer on top, parted; `grey` hairs grow at the temples."""
    scalp, rng = Scalp(person), np.random.default_rng(3)
    roots = scalp.roots(count, hairline)
    high, start = rng.random(count), scalp.points[roots]
    on_top = step(7.55, 8.15, start[:, 2] + 0.12 * noise(start, 4, 2))
    length = (0.07 + 0.27 * on_top) * length * rng.uniform(0.75, 1.15, count)
    locks, aside, back = noise(start, 5, 6), mess * noise(start, 7, 7), mess * noise(start, 7, 8)

    def way(p, out, t):
        side = np.tanh((p[:, 0] - parting) / 0.2 + 0.5 * locks)
        top = step(7.6, 8.15, p[:, 2])[:, None]
        return flow(side * 0.75 + aside, back - 0.75, 0.15) * top + flow(0, 0.45, -1) * (1 - top) + out * 0.4 * (1 - t)

    rise = 0.015 + 0.35 * length * high
    line = scalp.grow(roots, way, length, lambda t: rise * np.sin(min(1, t * 1.4) * 1.5), steps=8, uneven=0.22)
    scalp.put('hair', line, hair_material(person.looks.hair, 0.32))
    if grey:
        grey_temples(scalp, int(count * grey), hairline, rng)


def bob(person, count, hairline, grey, parting):
    """Parted at the side, falling to the jaw."""
    scalp, rng = Scalp(person), np.random.default_rng(3)
    roots = scalp.roots(count, hairline)
    high, start = rng.random(count), scalp.points[roots]
    length = rng.uniform(1.45, 1.75, count) * (1 - 0.35 * step(7.6, 7.0, start[:, 2]))
    side = np.where(start[:, 0] > parting, 1.0, -1.0)

    def way(p, _, t):
        down = np.clip(t * 1.9 - 0.1, 0, 1)
        return (
            flow(side, 0.35, -0.15) * (1 - down) + flow(-0.10 * side * (t > 0.6), 0.10 - 0.25 * (t > 0.55), -1) * down
        )

    rise = 0.03 + 0.108 * high
    line = scalp.grow(
        roots, way, length, lambda t: rise * min(1, t * 4 + 0.15), 16, free=0.42, uneven=0.045, wave=0.05, off_ears=-1
    )
    scalp.put('hair', line, hair_material(person.looks.hair, 0.32))
    grey_temples(scalp, int(count * grey), hairline, rng)


def grey_temples(scalp, count, hairline, rng):
    rest = scalp.person.rest
    temples = step(7.95, 7.3, rest[:, 2]) * (np.abs(rest[:, 0]) > 0.4) + 0.02
    line = scalp.grow(
        scalp.roots(count, hairline, share=temples),
        lambda p, out, t: flow(0, 0.45, -1) + out * 0.3,
        0.10 * rng.uniform(0.7, 1.2, count),
        lambda t: 0.025 + 0.03 * t,
        steps=6,
        uneven=0.2,
    )
    scalp.put('grey', line, hair_material(GREY, 0.4))


def beard(person, count, full=True, grey=0.0):
    """A moustache, and a short full beard with it."""
    scalp, rng = Scalp(person), np.random.default_rng(8)
    x, y, z = np.abs(person.rest[:, 0]), person.rest[:, 1], person.rest[:, 2]
    lip = np.exp(-(((z - 6.80 + 0.16 * x) / 0.050) ** 4)) * step(0.32, 0.26, x) * (y < -1.2) * (1 - person.lips)
    dense = (lip * 1.6 + full * person.beard * (1 - lip)) * (1 - np.clip(person.lips * 3, 0, 1))
    roots = rng.choice(len(dense), count, p=dense / dense.sum())
    on_lip, side = lip[roots] > 0.4, np.sign(scalp.points[roots, 0])
    length = np.where(on_lip, 0.085, 0.11) * rng.uniform(0.6, 1.2, count)
    down = np.where(on_lip[:, None], flow(side * 0.9, 0, -0.8), flow(0, -0.15, -1))
    rise = 0.012 + 0.42 * length * rng.random(count)
    line = scalp.grow(
        roots,
        lambda p, out, t: down + out * 0.45 * (1 - t),
        length,
        lambda t: rise * np.sin(min(1, t * 1.3) * 1.5),
        steps=7,
        uneven=0.25,
    )
    old = rng.random(len(line)) < grey
    scalp.put('beard', line[~old], hair_material(person.looks.hair, 0.4), 0.0024)
    if old.any():
        scalp.put('grey beard', line[old], hair_material(GREY, 0.4), 0.0024)
