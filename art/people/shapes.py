"""More distance functions for clothes and head gear, beside common.sculpt; points are (..., 3)."""

import numpy as np
from scipy.interpolate import CubicSpline
from scipy.ndimage import map_coordinates, zoom

from common.sculpt import rod


def xyz(p):
    return np.moveaxis(p, -1, 0)


def mirrored(p):
    """The points as a shape sees them that is alike on both sides."""
    return np.concatenate([np.abs(p[..., :1]), p[..., 1:]], -1)


def ring(p, wide, long, back=0.0):
    """1 on an upright oval tube round the head, less inside."""
    return np.hypot(p[..., 0] / wide, (p[..., 1] - back) / long)


def path(p, points, radius):
    """A round rod from point to point."""
    return np.minimum.reduce([rod(p, a, b, radius) for a, b in zip(points, points[1:])])


def curve(points, count=14):
    """A smooth line through points."""
    return CubicSpline(np.arange(len(points)), np.array(points, float))(np.linspace(0, len(points) - 1, count))


def outline(x, y, corners, rounding=0.0):
    """How far flat points lie from an outline, inside negative."""
    nearest, side = np.full(np.shape(x), 1e9), np.ones(np.shape(x))
    corners = np.array(corners, float)
    for (ax, ay), (bx, by) in zip(corners, np.roll(corners, -1, 0)):
        ex, ey, px, py = bx - ax, by - ay, x - ax, y - ay
        t = np.clip((px * ex + py * ey) / (ex * ex + ey * ey), 0, 1)
        nearest = np.minimum(nearest, np.hypot(px - ex * t, py - ey * t))
        up, down, left = y >= ay, y < by, ex * py > ey * px
        side = np.where((up & down & left) | ~(up | down | left), -side, side)  # another edge crossed on the way out
    return side * nearest - rounding


def repeating_noise():
    chance = np.random.default_rng(4).random((24, 24, 24)).astype(np.float32)
    return zoom(np.pad(chance, 4, mode='wrap'), 4, order=3)[16:-16, 16:-16, 16:-16]


NOISE = repeating_noise()


def lattice(p, size, seed=0.0):
    """Smooth chance from 0 to 1; `size` may differ along x, y and z."""
    at = (p * size + seed * np.array((1.7, 2.7, 3.7))) * 4
    return map_coordinates(NOISE, xyz(at), order=1, mode='grid-wrap')


def folds(p, size=1.0, seed=0.0):
    """Soft creases of cloth."""
    warped = p + np.stack(
        [0.5 * lattice(p, 1.1, seed + 3), np.zeros(p.shape[:-1]), 0.6 * lattice(p, 0.9, seed + 7)], -1
    )
    long = 1 - np.abs(2 * lattice(warped, np.array((1.5, 1.2, 2.6)) * size, seed) - 1)
    short = 1 - np.abs(2 * lattice(warped, np.array((3.4, 2.2, 3.0)) * size, seed + 5) - 1)
    return 0.075 * long**4 + 0.034 * short**3
