"""The title's sea: waves in the ship's frame that make whole periods in a loop, with the sky, the ship and the sun in them."""

import math

import cv2
import numpy as np

from common.settings import texture
from common.tiling import noise, sample, step
from title.camera import EYE, LOOP, SPEED, SUN, direction
from title.sky import map_sample, rgb, sky_map

SLOPE = 0.105  # how steep the waves are (root mean square)
HULL_X, HULL_Y, HULL_STEP = -100, 220, 0.5  # the waterline mask's left and forward edge, metres a pixel


class Waves:
    """One tile of sea, in the ship's frame: every wave makes whole periods in a loop, so that the loop closes."""

    def __init__(self, size, n, longest, shortest, slope, seed, wind=205):
        self.size, self.n = size, n
        k1 = np.fft.fftfreq(n, 1 / n) * 2 * np.pi / size
        self.ky, self.kx = np.meshgrid(k1, k1, indexing='ij')
        k = np.maximum(np.hypot(self.kx, self.ky), 1e-9)
        w = direction(wind, 0)
        along = (self.kx * w[0] + self.ky * w[1]) / k
        amp = (
            np.exp(-0.5 * (longest * k / 2 / np.pi) ** -2)
            * k**-2.0
            * (np.abs(along) ** 1.5 * np.where(along > 0, 1, 0.25) + 0.06)
        )
        amp *= np.exp(-((shortest * k / 2 / np.pi) ** 4)) * (k > np.pi / size)
        r = np.random.default_rng(seed)
        self.h0 = amp * (r.normal(size=k.shape) + 1j * r.normal(size=k.shape))
        self.h0 *= slope / math.sqrt((np.abs(self.h0) ** 2 * k**2).sum())
        pace = np.sqrt(9.81 * k) - SPEED * self.ky  # the water runs aft past the ship
        self.pace = np.round(pace * LOOP / 2 / np.pi) * 2 * np.pi / LOOP

    def at(self, t):
        """Height and both slopes, as a pyramid of ever coarser tiles, with the slope variance lost in each."""
        h = self.h0 * np.exp(-1j * self.pace * t)
        s = self.n**2
        height = np.fft.ifft2(h).real * s
        dx, dy = np.fft.ifft2(1j * self.kx * h).real * s, np.fft.ifft2(1j * self.ky * h).real * s
        tile = np.dstack([height, dx, dy]).astype(np.float32)
        levels, whole = [], float((tile[..., 1:] ** 2).sum(2).mean())
        while tile.shape[0] >= 16:
            levels.append((tile, max(0.0, whole - float((tile[..., 1:] ** 2).sum(2).mean()))))
            tile = cv2.resize(tile, None, fx=0.5, fy=0.5, interpolation=cv2.INTER_AREA)
        return levels


def sample_waves(waves, levels, x, y, foot):
    """Height, slopes and lost variance at points; `foot` (one a row) is a pixel's size on the water in metres."""
    out, lost = np.zeros((*x.shape, 3), np.float32), np.zeros(x.shape, np.float32)
    level = np.clip(np.log2(np.maximum(foot * waves.n / waves.size, 1)), 0, len(levels) - 1.001)
    for i, (tile, gone) in enumerate(levels):
        share = np.clip(1 - np.abs(level - i), 0, 1).astype(np.float32)
        rows = np.nonzero(share > 0)[0]
        if len(rows):
            a, b = rows[0], rows[-1] + 1
            out[a:b] += sample(tile, x[a:b] / waves.size, y[a:b] / waves.size) * share[a:b, None, None]
            lost[a:b] += gone * share[a:b, None]
    return out, lost


def hull_distance(step=0.5):
    """Distance (m) from the ship's waterline on a grid, from the mask that screens_ship.py writes."""
    mask = cv2.imread(texture('title-waterline.png'), 0)
    return None if mask is None else cv2.distanceTransform((mask < 128).astype(np.uint8), cv2.DIST_L2, 5) * step


class Sea:
    def __init__(self):
        self.waves = [Waves(236, 1024, 34, 1.0, SLOPE * 0.8, 1), Waves(41, 512, 2.6, 0.22, SLOPE * 0.75, 2, 190)]
        self.map = cv2.GaussianBlur(sky_map(), (0, 0), 2.0)
        self.foam = noise(512, 1.15, 21, 3)
        self.hull = hull_distance()

    def shade(self, d, t, ship=None):
        """The colour of the water along rays that go down; `ship(slope x, slope y, distance)` gives its mirror image."""
        d = d.astype(np.float32)
        far = (EYE[2] / np.maximum(-d[..., 2], 1e-4)).astype(np.float32)
        pixel = np.abs(np.arcsin(d[1, 0, 2]) - np.arcsin(d[0, 0, 2]))
        reach = far.mean(1)
        foot = reach * pixel * np.sqrt(np.clip(reach / EYE[2], 1, 60)) * 0.55
        levels = [w.at(t) for w in self.waves]
        x, y = EYE[0] + d[..., 0] * far, EYE[1] + d[..., 1] * far
        for _ in range(2):  # meet the waves' surface, not the flat plane: crests hide troughs
            swell, _lost = sample_waves(self.waves[0], levels[0], x, y, foot)
            hit = (EYE[2] - swell[..., 0]) / np.maximum(-d[..., 2], 1e-4)
            x, y = EYE[0] + d[..., 0] * hit, EYE[1] + d[..., 1] * hit
        swell, lost = sample_waves(self.waves[0], levels[0], x, y, foot)
        ripple, lost2 = sample_waves(self.waves[1], levels[1], x, y, foot)
        gust = 0.75 + 0.5 * step(-1, 1.2, sample(self.foam, x / 900, y / 900))
        sx, sy = swell[..., 1] + ripple[..., 1] * gust, swell[..., 2] + ripple[..., 2] * gust
        lost = (lost + lost2)[..., None]
        # unresolved facets that face the eye show most: lean the normal towards it
        flat = -d[..., :2] / np.maximum(np.linalg.norm(d[..., :2], axis=-1, keepdims=True), 1e-6)
        lean = flat * np.sqrt(lost) * 0.95
        n = np.dstack([-sx + lean[..., 0], -sy + lean[..., 1], np.ones_like(sx)])
        n /= np.linalg.norm(n, axis=-1, keepdims=True)
        facing = np.clip(-(d * n).sum(-1, keepdims=True), 0.02, 1)
        r = d + 2 * facing * n
        r[..., 2] = np.abs(r[..., 2]) + 0.004
        r /= np.linalg.norm(r, axis=-1, keepdims=True)
        fresnel = 0.02 + 0.98 * (1 - facing) ** 5
        fresnel = fresnel * (1 - 0.35 * np.clip(np.sqrt(lost) * 6, 0, 1))
        mirror = map_sample(self.map, r)
        spread = 2 * np.sqrt(lost) * 0.8 + 0.011  # the sun's glitter, widened by unresolved ripples
        off = np.arccos(np.clip(r @ SUN.astype(np.float32), -1, 1))[..., None]
        glitter = rgb(1, 0.56, 0.24) * np.exp(-0.5 * (off / spread) ** 2) * np.minimum(0.0042 / spread**2, 26)
        if ship is not None:
            image = ship(sx, sy, hit)
            mirror = mirror * (1 - image[..., 3:]) + image[..., :3]
            glitter = glitter * (1 - image[..., 3:])
        deep = rgb(0.006, 0.020, 0.030) + rgb(0.010, 0.030, 0.030) * np.clip(swell[..., :1] * 0.9 + 0.4, 0, 2)
        color = deep * (1 - fresnel) + (mirror + glitter) * fresnel
        foam = self.whitewater(x, y, t, swell[..., 0], foot)[..., None]
        color = color * (1 - foam) + (rgb(0.30, 0.32, 0.38) + rgb(0.28, 0.15, 0.09)) * foam
        haze = (1 - np.exp(-hit / 5200))[..., None] * 0.85
        return (
            color * (1 - haze)
            + map_sample(self.map, np.dstack([d[..., 0], d[..., 1], np.full_like(far, 0.012)])) * haze
        )

    def whitewater(self, x, y, t, height, foot):
        """Crests that break, the white along the hull, the wake: noise that runs aft by whole tiles a loop."""
        run = SPEED * t
        fine = sample(self.foam, x / 25, (y + run) / 25) * 0.6 + sample(self.foam, x / 100 + 0.3, (y + run) / 100) * 0.7
        caps = step(1.55, 2.3, fine * 0.62 + height / 0.42) * 0.55
        if self.hull is None:
            return caps
        u, v = (x - HULL_X) / HULL_STEP, (HULL_Y - y) / HULL_STEP
        away = cv2.remap(self.hull, u.astype(np.float32), v.astype(np.float32), cv2.INTER_LINEAR, borderValue=200)
        aft = np.clip((165 - y) / 330, 0, 1.4)
        width = 2.0 + 10 * np.exp(-(((aft - 0.06) / 0.07) ** 2)) + 9 * aft**1.3
        side = (
            np.clip(1.15 - away / width, 0, 1) ** 0.7
            * step(1.05, 0.1, away / width - fine * 0.50)
            * (0.62 + 0.38 * step(-0.8, 0.9, fine))
        )
        arm = np.abs(away - 95 * np.maximum(aft - 0.02, 0)) / (2.5 + 14 * aft)  # the bow wave's arm, spreading aft
        side = np.maximum(side, np.exp(-(arm**2)) * step(-0.2, 1.4, fine) * np.exp(-aft * 1.9) * 0.75 * (aft > 0.02))
        return np.clip(np.maximum(caps, side * 0.92), 0, 1)
