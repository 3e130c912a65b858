"""The open sea's tile, its ten sets of whitecaps and the dark bands under them: all from one field of waves."""

import numpy as np
from PIL import Image
from scipy import ndimage

from common.settings import game
from common.tiling import SUN, VIEW, blur, even, halve, mix, noise, save, slope, step, warp

N, S = 1024, 2
WIND = np.radians(28)  # the waves run to the lower right
CALM = 0.74
VERSIONS, EACH = 10, 24  # sets of whitecaps, crests in each


def spread(power, turn):
    return lambda kx, ky, k: np.abs(np.cos(np.arctan2(ky, kx) - WIND - turn)) ** power


def water(seed=56):
    """Height of the water and of its waves alone; three bands along one wind, evened out so that no wave stands out."""
    n = N * S
    swell = np.tanh(0.8 * noise(n, 1.6, 31, 6, 22, spread(5, 0)))
    chop = noise(n, 2.1, seed, 18, 150, spread(2.2, 0.35))
    chop = np.tanh(0.55 * chop / np.sqrt(blur(chop**2, 50 * S))) * 1.5
    breeze = np.tanh(noise(n, 1.2, 34, 4, 13, spread(1.5, 0.9)))  # rougher and smoother patches
    ripple = noise(n, 1.5, 33, 90, 420, spread(1, -0.5))
    h = 1.0 * swell + chop * (0.60 + 0.15 * breeze) + ripple * (0.05 + 0.025 * breeze)
    sx, sy = slope(blur(h, 2.2 * S))
    pull = 13 * S * S  # towards the crests, as real waves have them
    return warp(h, sx * pull, sy * pull), warp(0.6 * swell + chop, sx * pull, sy * pull)


def colour(h):
    gx, gy = slope(h)
    k = 2.3 * S
    normal = np.dstack([-gx * k, -gy * k, np.ones_like(h)])
    normal /= np.linalg.norm(normal, axis=2, keepdims=True)
    facing = np.clip(normal @ VIEW, 0, 1)
    mirror = 1.15 * (0.02 + 0.98 * (1 - facing) ** 5)
    sun = np.clip(normal @ SUN, 0, 1)
    half = (SUN + VIEW) / np.linalg.norm(SUN + VIEW)
    glint = np.clip(normal @ half, 0, 1)
    light = 0.60 * np.clip(sun - 0.48, 0, 1) + 0.10 * step(-0.6, 2.0, h)
    c = np.array([0.006, 0.048, 0.098]) + np.array([0.012, 0.20, 0.25]) * light[..., None]
    c = mix(c, np.array([0.32, 0.52, 0.70]), np.clip(mirror, 0, 1))
    return c + np.array([1, 0.95, 0.85]) * (0.03 * glint**40 + 0.25 * glint**260)[..., None]


def crests(height):
    """Numbered crest lines of the tile, those cut by its border joined, strongest first: [(middle, pixels)]."""
    n = height.shape[0]
    ahead = np.array([np.cos(WIND + 0.1), np.sin(WIND + 0.1)])
    smooth = blur(height, 2.1)
    gx, gy = slope(smooth)
    along = gx * ahead[0] + gy * ahead[1]
    ax, ay = slope(along)
    ridge = -(ax * ahead[0] + ay * ahead[1]) * 40 + 0.10 * smooth
    ridge /= ridge.std()
    marks, count = ndimage.label(ridge > np.quantile(ridge, 0.925), np.ones((3, 3)))
    name = np.arange(count + 1)
    for a, b in ((marks[0], marks[-1]), (marks[:, 0], marks[:, -1])):
        for i, j in zip(a, b):
            if i and j and name[i] != name[j]:
                name[name == name[j]] = name[i]
    marks = name[marks]
    found = []
    for i in np.unique(marks)[1:]:
        y, x = np.nonzero(marks == i)
        if 55 < len(x) < 600:
            turn = 2j * np.pi / n
            middle = [np.angle(np.exp(turn * v).mean()) % (2 * np.pi) * n / 2 / np.pi for v in (x, y)]
            found.append((ridge[y, x].sum(), middle, (y, x)))
    return [f[1:] for f in sorted(found, key=lambda f: -f[0])], ridge


def deal(found, n, each):
    """Ten sets of crests; each new one lies as far as possible from those its set has already."""
    left, sets, rng = list(found), [[] for _ in range(VERSIONS)], np.random.default_rng(5)
    for _ in range(each):
        for mine in sets:
            tries = rng.permutation(len(left))[:90]

            def room(i):
                gaps = [np.hypot(*[min(abs(p - q), n - abs(p - q)) for p, q in zip(left[i][0], m[0])]) for m in mine]
                return min(gaps, default=0)

            mine.append(left.pop(max(tries, key=room)))
    return sets


def trail(mask, reach, steps=14):
    """The mask drawn out behind the running crest, fading."""
    total = np.zeros_like(mask)
    for i in range(steps):
        t = i / (steps - 1)
        dx, dy = np.cos(WIND) * reach * t, np.sin(WIND) * reach * t
        total = np.maximum(total, warp(mask, np.full_like(mask, dx), np.full_like(mask, dy)) * (1 - t) ** 1.3)
    return total


def foam(mask, ridge, lace, torn):
    """How thick the foam lies: a bright torn lip on the crest, thin lace behind it."""
    lip = np.clip(blur(mask * np.clip(ridge - 1.2, 0, 2.2), 1.1), 0, 2) / 1.5
    behind = blur(trail(blur(mask, 1.8), 20), 1.5)
    return np.clip(lip * (0.55 + 0.6 * torn), 0, 1) * 0.9 + np.clip(behind * 1.2, 0, 1) * lace * 0.75


def paint(colour, alpha, path):
    """One colour in many strengths: 256 levels hold it without loss."""
    levels = (np.clip(alpha, 0, 1) * 255 + 0.5).astype(np.uint8)
    levels[levels < 3] = 0
    picture = Image.fromarray(levels, 'P')
    picture.putpalette(bytes(colour) * 256)
    picture.save(path, transparency=bytes(range(256)), optimize=True)


def water_tile(height):
    c = np.clip(halve(even(colour(height), 45 * S), N), 0, 1) ** (1 / 2.2)
    mean = c.mean((0, 1))
    save(mean + CALM * np.tanh((c - mean) / 0.16) * 0.16, game('images/sea-water-1024x1024.png'), optimize=True)


def whitecaps(waves):
    """Each set's foam, and the dark water before it."""
    found, ridge = crests(halve(waves, N).astype(float))
    folds = warp(noise(N, 1.2, 41, 40, 220), *(3 * noise(N, 1.5, 42 + i, 20, 120) for i in (0, 1)))
    lace, torn = step(0.15, 1.0, 1.25 - np.abs(folds) * 1.5), step(-0.9, 0.7, noise(N, 0.9, 45, 60, 400))
    for i, mine in enumerate(deal(found, N, EACH)):
        mask = np.zeros((N, N))
        for _, crest in mine:  # none may stand out: the eye would find it again in the next tile
            mask[crest] = np.clip(72 / np.clip(ridge[crest] - 1.2, 0, 2.2).sum(), 0.3, 1)
        ahead = [np.full((N, N), -v * 7) for v in (np.cos(WIND), np.sin(WIND))]
        dark = warp(blur(mask, 5), *ahead)
        paint((222, 234, 239), 0.8 * foam(mask, ridge, lace, torn), game('images/sea-caps-%d.png' % i))
        paint((6, 34, 58), np.clip(dark * 1.3, 0, 0.62), game('images/sea-dark-%d.png' % i))


def make_sea():
    height, waves = water()
    water_tile(height)
    whitecaps(waves)
