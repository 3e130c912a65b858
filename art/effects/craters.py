"""Bomb craters seen from straight above: a height field, burnt and lit. The game mirrors them, so the light is due north."""

import math

import numpy as np
from scipy.ndimage import gaussian_filter

from effects.volume import smooth

RADII = 3.2  # a frame is this many crater radii wide
LIGHT = np.array([0, math.cos(math.radians(38)), math.sin(math.radians(38))])


def rough(rng, size, power, low=1):
    """Noise with a power-law spectrum, mean 0, deviation 1."""
    f = np.fft.fftfreq(size) * size
    k = np.hypot(f[:, None], f[None, :])
    wave = np.where(k >= low, np.maximum(k, 1) ** -power, 0) * np.exp(2j * np.pi * rng.random((size, size)))
    n = np.fft.ifft2(wave).real
    return n / n.std()


def clods(rng, size, radius):
    """Lumps of earth thrown out, thickest on the rim: their height."""
    field = np.zeros((size, size))
    n = 900
    far = 1.0 + np.abs(rng.normal(0, 0.22, n))
    turn = rng.uniform(0, 2 * math.pi, n)
    x, y = (np.clip(size / 2 + radius * far * f(turn), 2, size - 3).astype(int) for f in (np.cos, np.sin))
    field[y, x] = rng.uniform(0.2, 1, n) ** 3
    return gaussian_filter(field, size / 380) * 14 + gaussian_filter(field**2, size / 170) * 30


def streaks(rng, turn, r):
    """What the blast threw out along straight lines: many thin rays, longer and shorter, 0 to 1."""
    rays = np.zeros_like(turn)
    for count, width in ((18, 0.12), (46, 0.05)):
        for a, far in zip(rng.uniform(-math.pi, math.pi, count), rng.uniform(0.2, 0.75, count)):
            off = np.angle(np.exp(1j * (turn - a))) / (width * (1.15 - 0.35 * r))
            rays = np.maximum(rays, np.exp(-off * off) * smooth(1.05 + far, 0.9, r))
    return rays


def crater(i, width):
    """Colour and opacity, 0 to 1, of crater number i."""
    rng, size = np.random.default_rng(900 + i), width * 2
    radius = size / RADII
    y, x = (np.mgrid[0:size, 0:size] + 0.5 - size / 2) / radius
    turn, uneven, blotch = np.arctan2(y, x), rough(rng, size, 2.0), rough(rng, size, 1.7, 5)
    wave = sum(rng.normal(0, 0.022) * np.cos(k * turn + rng.uniform(0, 6)) for k in range(2, 7))
    r = np.hypot(x, y) * (1 + wave) + 0.03 * uneven + 0.028 * blotch
    bowl = -0.62 * (0.5 + 0.5 * np.cos(math.pi * np.clip(r / 0.90, 0, 1))) - 0.14 * np.exp(-((r / 0.30) ** 2))
    rim = 0.26 * np.exp(-(((r - 0.98) / 0.12) ** 2)) * (1 + 0.35 * blotch) + 0.04 * np.exp(-np.abs(r - 1.04) / 0.25)
    lumps, rays = clods(rng, size, radius), streaks(rng, turn, r)
    height = (
        (bowl + rim) * radius
        + 0.010 * radius * rough(rng, size, 1.5, 6) * smooth(0.2, 0.9, r) * (r < 1.5)
        + lumps * 0.026 * radius
    )
    thrown = np.maximum(smooth(1.2, 0.98, r + 0.05 * blotch), 0.85 * rays)
    halo = 0.9 * smooth(1.5, 0.9, r + 0.07 * blotch + 0.06 * uneven)
    cover = np.maximum(np.maximum(thrown, halo), np.clip(lumps * 0.5, 0, 0.9) * (r < 1.5)) * smooth(
        1.58, 1.4, np.hypot(x, y)
    )
    soot = np.clip(
        0.97 * smooth(0.80, 0.10, r + 0.10 * blotch) + 1.1 * smooth(1.06, 1.3, r) * (1 - 0.75 * rays) + 0.16 * blotch,
        0,
        0.95,
    )
    return finish(earth(rng, soot, uneven, blotch), height, radius, cover)


def earth(rng, soot, uneven, blotch):
    """Fresh soil of uneven tone under soot."""
    tone = np.clip(1 + 0.2 * rough(rng, len(soot), 1.2, 8) + 0.1 * uneven + 0.22 * blotch, 0.3, 2)
    soil = np.array([0.150, 0.112, 0.073]) * tone[..., None]
    return soil * (1 - soot[..., None]) + np.array([0.017, 0.015, 0.0135]) * soot[..., None]


def finish(albedo, height, radius, cover):
    """Sun from the north, darker sky light in the hollow; drawn at double size and halved."""
    gy, gx = np.gradient(height)
    sun = np.clip((LIGHT[2] + LIGHT[1] * gy) / np.sqrt(1 + gx * gx + gy * gy), 0, 1)
    sky = np.clip(1 + 1.5 * (height - gaussian_filter(height, radius * 0.3)) / radius, 0.3, 1.4)
    light = sun[..., None] ** 1.7 * np.array([4.3, 3.9, 3.4]) + sky[..., None] * np.array([0.42, 0.5, 0.6])
    colour, half = np.clip(albedo * light * 0.75, 0, 1) ** (1 / 2.2), len(cover) // 2
    full = np.dstack([colour * cover[..., None], cover]).reshape(half, 2, half, 2, 4).mean((1, 3))
    return np.dstack([full[..., :3] / np.maximum(full[..., 3:], 1e-4), full[..., 3]]).astype(np.float32)
