"""The ground's grain, one material a channel: the light on tufts of grass, the light on broken stone, and foam."""

import numpy as np

from common.settings import game
from common.tiling import SUN, blur, noise, save, slope, step, warp

SIZE = 1024  # px, one world unit each


def lit(height, relief):
    """The sun's light on a height field, 0.5 on level ground."""
    gx, gy = slope(height * relief)
    length = np.sqrt(gx * gx + gy * gy + 1)
    return 0.5 * (-gx * SUN[0] - gy * SUN[1] + SUN[2]) / length / SUN[2]


def turf():
    tufts = noise(SIZE, 0.6, 3, low=40, high=190)
    clumps = noise(SIZE, 1.0, 4, low=9, high=60)
    height = np.maximum(tufts + 0.9 * clumps, -0.4)
    light = lit(blur(height, 0.8), 1.5)
    bare = step(0.9, 2.0, noise(SIZE, 1.2, 5, low=6, high=90))
    earth = 0.47 + 0.05 * noise(SIZE, 0.4, 6, low=30, high=300)
    tufted = light * (0.86 + 0.10 * clumps)
    return tufted + 0.7 * bare * (earth - tufted)


def cells(count, seed):
    """Distances to the nearest and the second nearest of scattered points, in cells' widths."""
    rng = np.random.default_rng(seed)
    points = (np.stack(np.meshgrid(np.arange(count), np.arange(count)), -1) + rng.random((count, count, 2))) / count
    y, x = np.mgrid[0:SIZE, 0:SIZE] / SIZE
    cx, cy = (x * count).astype(int), (y * count).astype(int)
    first = np.full((SIZE, SIZE), 9.0)
    second = first.copy()
    for j in (-2, -1, 0, 1, 2):
        for i in (-2, -1, 0, 1, 2):
            p = points[(cy + j) % count, (cx + i) % count]
            dx, dy = np.abs(p[..., 0] - x), np.abs(p[..., 1] - y)
            d = np.hypot(np.minimum(dx, 1 - dx), np.minimum(dy, 1 - dy)) * count
            second = np.minimum(second, np.maximum(first, d))
            first = np.minimum(first, d)
    return first, second


def stone():
    height = np.zeros((SIZE, SIZE))
    for count, tall, seed in ((14, 9.0, 11), (38, 4.0, 12), (90, 1.6, 13)):
        near, next_ = cells(count, seed)
        height += tall * np.minimum(next_ - near, 0.35) / 0.35 * (1 - 0.5 * near)
    height = warp(height, 7 * noise(SIZE, 1.6, 14, low=4), 7 * noise(SIZE, 1.6, 15, low=4))
    height += 0.8 * noise(SIZE, 1.0, 16, low=30)
    return lit(blur(height, 0.9), 0.55)


def foam():
    """Threads between bubbles of clear water, torn open in places."""
    web = np.zeros((SIZE, SIZE))
    for count, seed, strength in ((24, 21, 1.0), (52, 22, 0.8)):
        near, next_ = cells(count, seed)
        web = np.maximum(web, strength * (1 - step(0.02, 0.24, next_ - near)))
    bend = [7 * noise(SIZE, 2.5, seed, low=4, high=40) for seed in (23, 24)]
    torn = noise(SIZE, 1.8, 25, low=4, high=60)
    return np.clip(blur(warp(web, *bend), 0.8) * (0.75 + 0.25 * torn) + 0.06 * torn, 0, 1)


def centred(a, spread):
    return 0.5 + (a - a.mean()) / a.std() * spread


def make_grain():
    picture = np.dstack([centred(turf(), 0.15), centred(stone(), 0.15), foam()])
    save(picture, game('images/ground-grain.jpg'), quality=90, subsampling=0, optimize=True)
