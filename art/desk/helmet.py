"""A pilot's helmet with its dark visor, sculpted about the middle of the head; a unit is 11 cm."""

import numpy as np

from common.closeup import painted
from common.scene import principled
from common.sculpt import box, carve, cut, egg, join, shared


def dome(p):
    """The padded shell, with a bulge over each ear."""
    skull = join(egg(p, (0, 0.12, 0.24), (1.24, 1.48, 1.30)), egg(p, (0, 0.30, -0.45), (1.16, 1.15, 1.05)), 0.35)
    ears = [egg(p, (side * 1.05, 0.12, -0.42), (0.34, 0.62, 0.66)) for side in (-1, 1)]
    return join(skull, np.minimum(*ears), 0.16)


def shell(p):
    hollow = cut(dome(p), egg(p, (0, 0.06, 0.05), (1.07, 1.34, 1.30)), 0.06)
    return shared(cut(hollow, box(p, (0, -1.5, -0.62), (0.93, 1.25, 1.08), 0.42), 0.10), -(p[..., 2] + 1.42), 0.08)


def visor(p):
    x, y, z = np.moveaxis(p, -1, 0)
    glass = np.abs(egg(p, (0, 0.10, 0.17), (1.30, 1.60, 1.25))) - 0.022
    low = -0.36 + 0.30 * np.exp(-((x / 0.33) ** 2)) - 0.10 * np.clip(np.abs(x) - 0.5, 0, 1)  # room for the nose
    return shared(glass, np.maximum(np.maximum(low - z, z - 0.66), y + 0.12), 0.03)


def cover(p):
    """The visor's housing on the forehead, with its knobs."""
    y, z = p[..., 1], p[..., 2]
    rim = np.maximum(np.maximum(0.58 - z, y - 0.62), z - 1.62)
    housing = shared(np.abs(egg(p, (0, 0.12, 0.22), (1.335, 1.60, 1.345))) - 0.05, rim, 0.05)
    knobs = [egg(p, (side * 1.27, -0.05, 0.52), (0.12, 0.20, 0.20)) for side in (-1, 1)]
    return join(housing, np.minimum(*knobs), 0.05)


def stripe(p, middle, half):
    """A band of paint from the forehead over the crown."""
    band = np.abs(np.abs(p[..., 0]) - middle) - half
    skin = np.abs(egg(p, (0, 0.12, 0.22), (1.40, 1.665, 1.41))) - 0.012
    return np.maximum(np.maximum(skin, band), 0.60 - p[..., 2])


def helmet(frame):
    white = painted('helmet', (0.50, 0.52, 0.53), 0.3, scale=6, dirt=0.15)
    blue, dark = principled('stripe', (0.05, 0.16, 0.42), 0.3), principled('middle stripe', (0.03, 0.035, 0.05), 0.3)
    glass = principled('visor', (0.05, 0.028, 0.006), 0.04, 0.9)
    low, high = (-1.6, -1.8, -1.6), (1.6, 1.8, 1.75)
    for name, shape, material in (
        ('shell', shell, white),
        ('visor', visor, glass),
        ('cover', cover, white),
        ('side stripes', lambda p: stripe(p, 0.30, 0.07), blue),
        ('middle stripe', lambda p: stripe(p, 0, 0.13), dark),
    ):
        carve(name, shape, low, high, 0.03, material, 10 if name == 'visor' else 4).matrix_world = frame
