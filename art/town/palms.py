"""The four palms."""

import math

import numpy as np

from town.plants import UP, unit

PALM_GREEN = (0.135, 0.205, 0.045)


def palm_head(p, top, fronds, length, colour, lift=1.15, dead=3, nuts=True):
    """Arching fronds with leaflets on both sides, dead ones hanging, nuts between them."""
    r = p.random
    for i in range(fronds + dead):
        withered = i >= fronds
        a = 2.4 * i + r.normal(0, 0.16)
        rise = -0.9 if withered else lift - 1.65 * (i / fronds) ** 0.9 + r.normal(0, 0.08)
        n, size = 26, length * (0.62 if withered else r.uniform(0.85, 1.1))
        t = np.linspace(0, 1, n)
        pitch = rise - (1.5 if not withered else 0.5) * t**1.25
        steps = np.column_stack([np.cos(pitch) * math.cos(a), np.cos(pitch) * math.sin(a), np.sin(pitch)]) * size / n
        path = top + np.cumsum(steps, 0)
        shade = (0.30, 0.21, 0.10) if withered else np.array(colour) * r.uniform(0.82, 1.2)
        p.limb(path[::3], 0.055, 0.018, np.array(shade) * (1.5, 1.35, 1.2), 4)
        side = np.array([-math.sin(a), math.cos(a), 0])
        for s in (-1, 1):
            blade = 0.235 * length * np.sin(math.pi * (0.10 + 0.86 * t)) ** 0.55
            sag = 0.85 if withered else 0.42
            along = unit(side * s + unit(steps) * 0.65 - UP * sag)
            places = path + along * blade[:, None] * 0.5
            out = np.tile(unit(side * s * 0.5 + UP * 0.35), (n, 1))
            tint = p.dress(n, shade, 0.13) * (0.78 + 0.35 * t[:, None])
            p.leaves(places, out, blade * 0.62, tint, along, 0.17)
    for i in range(7 if nuts else 0):
        a = r.uniform(0, 6.3)
        c = top + (0.3 * math.cos(a), 0.3 * math.sin(a), r.uniform(-0.5, -0.15))
        p.limb([c - UP * 0.16, c - UP * 0.08, c + UP * 0.08, c + UP * 0.16], 0.15, 0.15, (0.27, 0.20, 0.07), 6)


def palm_trunk(p, lean, height, thick=0.21):
    """A ringed trunk that leans out and rises again; returns its top."""
    t = np.linspace(0, 1, 30)
    path = np.column_stack([lean[0] * np.sin(t * 1.45), lean[1] * np.sin(t * 1.45), -0.15 + height * t])
    p.limb(path[:3], thick * 1.75, thick * 1.05, (0.24, 0.20, 0.15), 9)
    p.limb(path[2:], thick * 1.05, thick * 0.72, (0.31, 0.265, 0.205), 8)
    return path[-1]


def tall_palm(p):
    palm_head(p, palm_trunk(p, (3.6, 0.8), 14.2), 21, 3.9, PALM_GREEN)


def medium_palm(p):
    palm_head(p, palm_trunk(p, (0.9, -0.5), 9.6, 0.24), 23, 3.9, (0.115, 0.185, 0.045))


def young_palm(p):
    palm_head(p, palm_trunk(p, (0.1, 0.1), 1.5, 0.30), 19, 3.5, (0.15, 0.235, 0.05), 1.3, 2, False)


def twin_palm(p):
    palm_head(p, palm_trunk(p, (2.7, 0.9), 12.0, 0.19), 19, 3.5, PALM_GREEN)
    palm_head(p, palm_trunk(p, (-2.5, -0.6), 9.4, 0.19), 18, 3.4, (0.125, 0.20, 0.045))
