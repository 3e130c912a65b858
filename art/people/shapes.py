"""Distance functions for clothes and head gear. Points come as three separate arrays, x, y and z, since a garment's
field is looked up by them."""

import numpy as np
from scipy.interpolate import CubicSpline
from scipy.ndimage import map_coordinates, zoom

from common import sculpt


def egg(p, c, r):
    q = [(p[i] - c[i]) / r[i] for i in range(3)]
    k = np.sqrt(q[0] ** 2 + q[1] ** 2 + q[2] ** 2)
    return k * (k - 1) / (np.sqrt(sum((q[i] / r[i]) ** 2 for i in range(3))) + 1e-9)


def box(p, c, h, r=0.03):
    q = [np.abs(p[i] - c[i]) - h[i] + r for i in range(3)]
    return np.sqrt(sum(np.maximum(a, 0) ** 2 for a in q)) + np.minimum(np.maximum(np.maximum(q[0], q[1]), q[2]), 0) - r


def rod(p, a, b, r, r2=None):
    a, b = np.array(a, float), np.array(b, float)
    d = b - a
    t = np.clip(sum((p[i] - a[i]) * d[i] for i in range(3)) / (d @ d), 0, 1)
    return np.sqrt(sum((p[i] - a[i] - d[i] * t) ** 2 for i in range(3))) - (r + ((r if r2 is None else r2) - r) * t)


def path(p, pts, r):
    return np.minimum.reduce([rod(p, a, b, r) for a, b in zip(pts, pts[1:])])


def curve(pts, n=14):  # smooth line through points
    q = np.array(pts, float)
    return CubicSpline(np.arange(len(q)), q)(np.linspace(0, len(q) - 1, n))


def join(a, b, k=0.05):
    return sculpt.join(a, b, k)


def shared(a, b, k=0.02):
    return sculpt.shared(a, b, k)


def cut(a, b, k=0.02):
    return sculpt.cut(a, b, k)


def outline(x, z, pts, r=0.0):  # signed distance to a flat outline
    d = np.full(np.shape(x), 1e9)
    s = np.ones(np.shape(x))
    P = np.array(pts, float)
    for a, b in zip(P, np.roll(P, -1, 0)):
        e = b - a
        wx, wz = x - a[0], z - a[1]
        t = np.clip((wx * e[0] + wz * e[1]) / (e @ e), 0, 1)
        d = np.minimum(d, (wx - e[0] * t) ** 2 + (wz - e[1] * t) ** 2)
        c1, c2, c3 = z >= a[1], z < b[1], e[0] * wz > e[1] * wx
        s = np.where((c1 & c2 & c3) | (~c1 & ~c2 & ~c3), -s, s)
    return s * np.sqrt(d) - r


# Smooth noise, 0 to 1, that repeats
LATTICE = zoom(np.pad(np.random.default_rng(4).random((24, 24, 24)).astype(np.float32), 4, mode='wrap'), 4, order=3)
LATTICE = LATTICE[16:-16, 16:-16, 16:-16]


def lattice(p, s, o=0.0):
    return map_coordinates(
        LATTICE,
        [(np.asarray(p[i]) * (s if np.isscalar(s) else s[i]) + o * (i + 1.7)) * 4 for i in range(3)],
        order=1,
        mode='grid-wrap',
    )


def folds(p, s=1.0, o=0.0):  # soft creases of cloth
    w = [p[0] + 0.5 * lattice(p, 1.1, o + 3), p[1], p[2] + 0.6 * lattice(p, 0.9, o + 7)]
    a = 1 - np.abs(2 * lattice(w, (1.5 * s, 1.2 * s, 2.6 * s), o) - 1)
    b = 1 - np.abs(2 * lattice(w, (3.4 * s, 2.2 * s, 3.0 * s), o + 5) - 1)
    return 0.075 * a**4 + 0.034 * b**3
