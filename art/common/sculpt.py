"""Sculpting with distance functions: each tells for points (..., 3) how far they lie from a shape, inside negative."""

import math

import numpy as np
from skimage.measure import marching_cubes

from common.scene import mesh


def egg(p, at, size):
    """An ellipsoid; the distance is rough."""
    q = (p - np.array(at)) / np.array(size)
    k = np.sqrt((q**2).sum(-1))
    return k * (k - 1) / (np.sqrt(((q / np.array(size)) ** 2).sum(-1)) + 1e-9)


def rod(p, a, b, start, end=None):
    """A round bar between two points, from one radius to another."""
    a, b = np.array(a, float), np.array(b, float)
    t = np.clip(((p - a) @ (b - a)) / ((b - a) @ (b - a)), 0, 1)
    return np.sqrt(((p - a - t[..., None] * (b - a)) ** 2).sum(-1)) - (
        start + ((start if end is None else end) - start) * t
    )


def box(p, at, half, rounding, turn=0.0):
    """A box with rounded edges, turned about z."""
    q = turned(p, at, 'z', turn) - np.array(at) if turn else p - np.array(at)
    q = np.abs(q) - (np.array(half) - rounding)
    return np.sqrt((np.maximum(q, 0) ** 2).sum(-1)) + np.minimum(q.max(-1), 0) - rounding


def turned(p, about, axis, degrees):
    """The points as a shape sees them that is turned about an axis through a point."""
    i, j = {'x': (1, 2), 'y': (2, 0), 'z': (0, 1)}[axis]
    c, s = math.cos(math.radians(degrees)), math.sin(math.radians(degrees))
    q = p - np.array(about)
    out = q.copy()
    out[..., i], out[..., j] = c * q[..., i] + s * q[..., j], c * q[..., j] - s * q[..., i]
    return out + np.array(about)


def join(a, b, soft=0.1):
    """Both shapes, melted together where they meet."""
    h = np.clip(0.5 + 0.5 * (b - a) / soft, 0, 1)
    return b + (a - b) * h - soft * h * (1 - h)


def cut(a, b, soft=0.1):
    """a without b."""
    return -join(-a, b, soft)


def shared(a, b, soft=0.1):
    """Only what lies in both."""
    return -join(-a, -b, soft)


def carve(name, shape, low, high, step, material, even=6):
    """The shape's surface as a mesh; `even` times smoothed."""
    axes = [np.arange(a, b + step, step) for a, b in zip(low, high)]
    p = np.stack(np.meshgrid(*axes, indexing='ij'), -1)
    points, faces, _, _ = marching_cubes(shape(p), 0, spacing=(step,) * 3)
    made = mesh(name, points + np.array(low), faces[:, ::-1], material, smooth=180)
    smooth = made.modifiers.new('even', 'SMOOTH')
    smooth.factor, smooth.iterations = 0.5, even
    return made
