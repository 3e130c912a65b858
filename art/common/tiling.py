"""Tools for pictures that tile: noise, blur and warping that wrap round, and views at the game's size."""

import cv2
import numpy as np
from PIL import Image

from common.view import HEIGHT, NORTH, SEA_SUN, SQUASH, to_sun

SUN = to_sun(SEA_SUN) * (1, -1, 1)
VIEW = np.array([0, HEIGHT, NORTH])  # to the viewer; both x right, y down, z up


def waves(n):
    f = np.fft.fftfreq(n) * n
    kx, ky = np.meshgrid(f, f)
    return kx, ky, np.hypot(kx, ky)


def noise(n, slope, seed, low=1, high=1e9, shape=None, stretch=1.0):
    """Random field with a power-law spectrum between two wave numbers (waves a tile), mean 0, deviation 1.

    `shape` favours some of the waves (kx, ky, k); `stretch` draws the field out along x.
    """
    kx, ky, k = waves(n)
    if stretch != 1:
        k = np.hypot(kx * stretch, ky)
    k[0, 0] = 1
    size = k**-slope * ((k >= low) & (k <= high))
    if shape is not None:
        size = size * shape(kx, ky, k)
    z = np.fft.ifft2(size * np.exp(2j * np.pi * np.random.default_rng(seed).random((n, n)))).real
    return ((z - z.mean()) / z.std()).astype(np.float32)


def blur(a, sigma):
    kx, ky, k = waves(a.shape[0])
    return np.fft.ifft2(np.fft.fft2(a) * np.exp(-2 * (np.pi * sigma / a.shape[0]) ** 2 * k**2)).real


def warp(a, dx, dy):
    n = a.shape[0]
    y, x = np.mgrid[0:n, 0:n].astype(np.float32)
    wrapped = np.pad(a, ((0, 1), (0, 1)), mode='wrap').astype(np.float32)
    return cv2.remap(wrapped, ((x + dx) % n).astype(np.float32), ((y + dy) % n).astype(np.float32), cv2.INTER_LINEAR)


def sample(tile, u, v):
    """The tile at any places, given in tiles: it repeats for ever."""
    n = tile.shape[0]
    padded = cv2.copyMakeBorder(tile, 0, 1, 0, 1, cv2.BORDER_WRAP)
    return cv2.remap(padded, ((u % 1) * n).astype(np.float32), ((v % 1) * n).astype(np.float32), cv2.INTER_LINEAR)


def slope(h):
    return (np.roll(h, -1, 1) - np.roll(h, 1, 1)) / 2, (np.roll(h, -1, 0) - np.roll(h, 1, 0)) / 2


def step(a, b, x):
    t = np.clip((x - a) / (b - a), 0, 1)
    return t * t * (3 - 2 * t)


def bell(x, width=1.0):
    """1 at 0, fading softly to both sides."""
    return np.exp(-((x / width) ** 2))


def mix(a, b, t):
    return a + (b - a) * (t[..., None] if np.ndim(t) == 2 else t)


def even(c, sigma, amount=1.0):
    """Takes the broad light and dark out of a picture: they are what the eye finds again from tile to tile."""
    mean = c.mean((0, 1))
    broad = np.dstack([blur(c[..., i], sigma) for i in range(3)])
    return c * (1 - amount + amount * mean / np.maximum(broad, 1e-3))


def halve(c, n):
    return cv2.resize(c.astype(np.float32), (n, n), interpolation=cv2.INTER_AREA)


def save(c, path, **options):
    Image.fromarray((np.clip(c, 0, 1) * 255 + 0.5).astype(np.uint8)).save(path, **options)


def seam(a):
    """How much the step across the border exceeds the ordinary step between neighbours (1 = no seam)."""
    a = a.astype(np.float32)
    found = []
    for axis in (0, 1):
        inside = np.abs(np.diff(a, axis=axis)).mean() + 1e-6
        found.append(np.abs(a.take(0, axis) - a.take(-1, axis)).mean() / inside)
    return max(found)


def on_screen(tile, width, height, zoom, at=(0, 0)):
    """The tile repeated as the game draws it: bilinear, without smaller copies of the texture."""
    n = tile.shape[0]
    x = (np.arange(width) + 0.5) / zoom + at[0]
    y = (np.arange(height) + 0.5) / zoom / SQUASH + at[1]
    gx, gy = np.meshgrid((x - 0.5) % n, (y - 0.5) % n)
    wrapped = np.pad(tile, ((0, 1), (0, 1), (0, 0)), mode='wrap')
    return cv2.remap(wrapped, gx.astype(np.float32), gy.astype(np.float32), cv2.INTER_LINEAR)
