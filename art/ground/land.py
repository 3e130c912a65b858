"""Sand, light grass and dark grass: the ground that fills an island's outline until its terrain is drawn."""

import numpy as np

from common.settings import game
from common.tiling import SUN, blur, even, halve, mix, noise, save, slope, step, warp

N, S = 1024, 2
CALM = 0.6  # quieter than what stands on it


def lit(height, strength):
    gx, gy = slope(height)
    return np.clip(1 - (gx * SUN[0] + gy * SUN[1]) * strength, 0.45, 1.5)[..., None]


def tufts(n, seed, kinds):
    """Thousands of round clumps as a height: (radius, number, weight) for each kind."""
    rng, h = np.random.default_rng(seed), np.zeros((n, n))
    for radius, number, weight in kinds:
        spots = np.zeros((n, n))
        y, x = (rng.random((2, number)) * n).astype(int)
        np.add.at(spots, (y, x), rng.random(number) * 0.8 + 0.2)
        b = blur(spots, radius * 0.42)
        h += weight * np.clip(b / (b.std() * 3), 0, 1.6)
    return h


def sand():
    """Dry sand: soft dunes, ripples in patches, darker damp spots, a little drift."""
    n = N * S
    dunes = noise(n, 1.7, 61, 6, 40)
    bend = noise(n, 2.0, 62, 4, 14) * 6 * S
    y, x = np.mgrid[0:n, 0:n]
    phase = 2 * np.pi * (x * 27 + y * 41) / n  # whole waves a tile, so the ripples tile too
    ripples = warp(np.sin(phase), bend, np.roll(bend, n // 3, 0))
    where = step(-0.3, 1.2, noise(n, 1.5, 63, 4, 16))
    grain = noise(n, 0.5, 64, 200, 900)
    tone = noise(n, 1.4, 65, 5, 90)
    h = dunes * 1.3 * S + ripples * (0.3 + 0.7 * where) * 0.30 * S + grain * 0.05 * S
    c = mix(np.array([0.765, 0.71, 0.535]), np.array([0.82, 0.765, 0.585]), step(-2, 2, tone + 0.5 * dunes))
    c = c * lit(h, 0.32) * (1 + 0.022 * grain)[..., None]
    drift = tufts(n, 66, ((2.2 * S, 500, 1),))
    return mix(c, np.array([0.52, 0.47, 0.33]), 0.35 * step(0.5, 1.2, drift))


def grass(dark):
    n = N * S
    patches, tone, fine = noise(n, 1.5, 71 + dark, 5, 40), noise(n, 1.3, 73 + dark, 14, 140), noise(n, 0.8, 75, 90, 700)
    wander = [noise(n, 1.9, 76 + i, 5, 50) * 9 * S for i in (0, 1)]
    tone = warp(tone, *wander)
    kinds = ((8 * S, 2600, 1.0), (4.5 * S, 12000, 0.65), (2.4 * S, 60000, 0.45))
    h = tufts(n, 78 + dark, kinds) * (0.85 + 0.15 * np.tanh(tone)) + 0.09 * fine
    if dark:
        low, high, dry = (0.17, 0.255, 0.115), (0.27, 0.37, 0.17), (0.40, 0.40, 0.24)
    else:
        low, high, dry = (0.28, 0.425, 0.18), (0.385, 0.545, 0.245), (0.47, 0.545, 0.27)
    c = mix(np.array(low), np.array(high), step(-1.6, 2.0, 0.7 * tone + 0.5 * (h - h.mean()) / h.std()))
    c = mix(c, np.array(dry), (0.28 if dark else 0.30) * step(0.2, 2.4, patches + 0.5 * tone))
    return c * lit(blur(h, 0.8 * S), 1.8 * S) * (1 + 0.035 * fine)[..., None]


FILLS = {  # mean colours: those of the drawn terrain, so that the change to it is small
    'sand': (sand, (202, 189, 146)),
    'lightgrass': (lambda: grass(0), (75, 99, 45)),
    'darkgrass': (lambda: grass(1), (50, 68, 35)),
}


def make_land():
    for name, (paint, target) in FILLS.items():
        c = halve(even(paint(), 45 * S), N)
        c = c * np.array(target) / 255 / c.mean((0, 1))
        c = c.mean((0, 1)) + CALM * (c - c.mean((0, 1)))
        save(c, game('images/%s.jpg' % name), quality=92, subsampling=0, optimize=True)
