"""Beds and cloth: what people sleep in, and what they hang up."""

import math

import numpy as np
from mathutils import Matrix

from common.closeup import box, place
from common.scene import grid_faces, mesh
from common.sculpt import carve, egg, join
from rooms.building import turn


def hanging(frame, wide, drop, material, folds=7, deep=0.025, seed=0, slope=0.0):
    """Cloth that hangs from a line along x, in folds that grow downwards; its far end may hang lower."""
    across, down = np.linspace(0, 1, 90), np.linspace(0, 1, 26)
    r = np.random.default_rng(seed)
    shift = r.uniform(0, 6.28, 3)
    points = []
    for v in down:
        for u in across:
            wave = math.sin(u * folds * 6.28 + shift[0]) + 0.5 * math.sin(u * folds * 2.3 * 6.28 + shift[1] + 2 * v)
            ragged = 0.02 * math.sin(u * 5 + shift[2]) + slope * u
            points.append((u * wide, deep * (0.35 + 0.65 * v) * wave, -v * (drop + ragged)))
    cloth = mesh('cloth', points, grid_faces(len(down), len(across)), material, smooth=180)
    cloth.modifiers.new('thick', 'SOLIDIFY').thickness = 0.006
    cloth.matrix_world = frame
    return cloth


def rumpled(frame, wide, long, high, material, seed=0, over=0.16, even=0.5):
    """A blanket over a mattress: it lies unevenly and falls over the sides."""
    r = np.random.default_rng(seed)
    hills = [(r.uniform(-wide / 2, wide / 2), r.uniform(-long / 2, long / 2), r.uniform(0.05, 0.16)) for _ in range(34)]
    creases = [(r.uniform(0, 6.28), r.uniform(14, 34), r.uniform(0, 6.28)) for _ in range(5)]
    x, y = np.linspace(-wide / 2 - over, wide / 2 + over, 64), np.linspace(-long / 2, long / 2, 110)
    points = []
    for b in y:
        for a in x:
            out = max(0, abs(a) - wide / 2)
            up = sum(0.030 * math.exp(-((a - p) ** 2 + (b - q) ** 2) / s**2) for p, q, s in hills) * even
            up += sum(0.0030 * math.sin((a * math.cos(t) + b * math.sin(t)) * f + s) for t, f, s in creases)
            side = math.copysign(min(abs(a), wide / 2 + 0.015 + 0.3 * up), a)
            points.append((side, b, high + up - out * 1.0))
    blanket = mesh('blanket', points, grid_faces(len(y), len(x)), material, smooth=180)
    blanket.modifiers.new('thick', 'SOLIDIFY').thickness = 0.012
    blanket.matrix_world = frame


def pillow(frame, at, m, lean=0.0):
    def shape(p):
        return join(egg(p, (0, 0, 0), (0.27, 0.17, 0.062)), egg(p, (0.05, 0.02, 0.01), (0.20, 0.15, 0.07)), 0.05)

    place(carve('pillow', shape, (-0.32, -0.2, -0.1), (0.32, 0.2, 0.1), 0.016, m['linen'], 3), frame, at, (lean, 0, 5))


def bedstead(frame, levels, post, m, wide=0.86, long=1.88):
    """Posts, rails and boards; `levels` are the heights of the boards that one lies on."""
    for x in (-wide / 2, wide / 2):
        for y in (-long / 2, long / 2):
            box(frame, (0.066, 0.066, post), (x, y, post / 2), m['boards'], 0.006)
    for z in levels:
        for x in (-wide / 2, wide / 2):
            box(frame, (0.030, long, 0.13), (x, 0, z), m['boards'], 0.004)
        for y in (-long / 2, long / 2):
            for up in (0.0, 0.24):
                box(frame, (wide, 0.026, 0.11), (0, y, z + up), m['boards'], 0.004)
        for y in np.arange(-long / 2 + 0.12, long / 2, 0.21):
            box(frame, (wide - 0.04, 0.10, 0.018), (0, y, z + 0.035), m['boards'], 0.002)
        box(frame, (wide - 0.06, long - 0.08, 0.10), (0, 0, z + 0.10), m['linen'], 0.035, segments=5)


def double_bunk(frame, m):
    """One is made as it was taught; in the other somebody slept until they all had to leave."""
    bedstead(frame, (0.40, 1.36), 1.92, m)
    rumpled(frame, 0.80, 1.72, 0.560, m['wool'], 1, 0.14, 1.0)
    rumpled(frame @ Matrix.Translation((0, -0.1, 0)), 0.80, 1.42, 1.518, m['grey_wool'], 2, 0.10, 0.25)
    pillow(frame, (0, 0.70, 0.62), m, 12)
    pillow(frame, (0, 0.74, 1.58), m, 6)
    hanging(frame @ Matrix.Translation((0.47, -0.55, 1.46)) @ turn(90), 0.42, 0.50, m['linen'], 2, 0.014, 4)
    for i in range(4):  # a ladder
        box(frame, (0.030, 0.34, 0.035), (0.475, -0.70, 0.32 + i * 0.29), m['boards'], 0.004)
    for y in (-0.86, -0.54):
        box(frame, (0.034, 0.034, 1.42), (0.470, y, 0.71), m['boards'], 0.004)


def bed(frame, m):
    """A low one by the stove, its blanket thrown back."""
    bedstead(frame, (0.28,), 0.62, m)
    rumpled(frame @ Matrix.Translation((0.02, -0.10, 0)), 0.82, 1.50, 0.440, m['wool'], 5, 0.15, 1.2)
    pillow(frame, (0.02, 0.74, 0.50), m, 14)
