"""Steam that leaks from the catapult's track and drifts aft, lit from behind."""

import cv2
import numpy as np

from common.tiling import noise, step
from title.camera import EYE, LOOP, axes
from title.sky import rgb

STEAM = dict(track=((-9.9, 52.0), (-8.3, 132.0)), height=21.1, puffs=170, drift=(1.9, -6.0, 0.95))  # metres, m/s


def steam(picture, t, view, depth):
    """Steam that leaks from the catapult's track and drifts aft, lit from behind: soft puffs, each living half or all
    of a loop. `depth` (half size) hides what is behind jets and people."""
    h, w = picture.shape[:2]
    right, up, ahead = axes(*view[:2])
    grain = PUFFS
    r = np.random.default_rng(11)
    layer = np.zeros((h // 2, w // 2), np.float32)
    (x0, y0), (x1, y1) = STEAM['track']
    for i in range(STEAM['puffs']):
        born, along, life, size, turn = (
            r.random(),
            r.random() ** 1.7,
            (LOOP, LOOP / 2)[i % 2],
            r.uniform(0.7, 1.5),
            int(r.integers(len(grain))),
        )
        age = (t / life + born) % 1
        seconds = age * life
        place = np.array([x0 + (x1 - x0) * along, y0 + (y1 - y0) * along, STEAM['height']]) + np.array(
            STEAM['drift']
        ) * seconds * (0.45 + 0.55 * age)
        q = place - EYE
        z = q @ ahead
        x, y = (0.5 + q @ right / z * view[2]) * w / 2, h / 4 - q @ up / z * view[2] * w / 2
        radius = (0.5 + 3.4 * age**0.7) * size / z * view[2] * w / 2
        strength = 0.24 * min(1, age * 9) * (1 - age) ** 1.6 / (0.6 + age)
        stamp(layer, grain[turn], x, y, radius, strength, depth, np.linalg.norm(q))
    layer = cv2.resize(
        1 - np.exp(-cv2.GaussianBlur(layer, (0, 0), max(0.6, w / 2600))), (w, h), interpolation=cv2.INTER_LINEAR
    )[..., None]
    return picture * (1 - layer) + STEAM_LIGHT * layer


STEAM_LIGHT = rgb(1.15, 0.80, 0.62)


def puff_pictures(n=96, count=8):
    """Ragged round puffs."""
    y, x = (np.mgrid[0:n, 0:n] + 0.5) / n * 2 - 1
    return [
        np.clip((1 - np.hypot(x, y)) * 1.5 + noise(128, 1.7, 40 + i, 2)[:n, :n] * 0.30 - 0.35, 0, 1)
        * step(1, 0.75, np.hypot(x, y))
        for i in range(count)
    ]


PUFFS = puff_pictures()


def stamp(layer, puff, x, y, radius, strength, depth, away):
    """Adds a puff, scaled to its radius, at (x, y) with sub-pixel care; it fades softly into what stands before it."""
    x0, y0, x1, y1 = int(x - radius) - 1, int(y - radius) - 1, int(x + radius) + 2, int(y + radius) + 2
    x0, y0, x1, y1 = max(x0, 0), max(y0, 0), min(x1, layer.shape[1]), min(y1, layer.shape[0])
    if x1 - x0 < 2 or y1 - y0 < 2:
        return
    s = puff.shape[0] / (2 * radius)
    u, v = np.meshgrid(
        (np.arange(x0, x1) + 0.5 - x + radius) * s - 0.5, (np.arange(y0, y1) + 0.5 - y + radius) * s - 0.5
    )
    seen = np.clip((depth[y0:y1, x0:x1] - away) / 1.6 + 0.4, 0, 1)
    layer[y0:y1, x0:x1] += (
        strength
        * seen
        * cv2.remap(puff.astype(np.float32), u.astype(np.float32), v.astype(np.float32), cv2.INTER_LINEAR)
    )
