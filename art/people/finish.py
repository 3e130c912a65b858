"""A portrait's last steps: background, tone, a light painterly touch; for one speaker the look of a bad broadcast."""

import cv2
import numpy as np

from common.tiling import step
from people.backdrops import backdrop


def tone(c, exposure=1.0):
    c = np.maximum(c, 0) * exposure
    L = (c @ np.array([0.2126, 0.7152, 0.0722], np.float32))[..., None]
    f = lambda x: x * (1 + x / 9.0) / (1 + x)
    a = c * (f(L) / np.maximum(L, 1e-6))
    b = f(c)
    c = np.clip(0.35 * a + 0.65 * b, 0, 1) ** (1 / 2.2)
    return np.clip(c, 0, 1)


def grade(c, s):
    c = c + 0.10 * s.get('contrast', 1) * np.sin((c - 0.42) * np.pi * 1.4) * c * (1 - c) * 4 * 0.9
    L = (c @ np.array([0.3, 0.59, 0.11], np.float32))[..., None]
    c = L + (c - L) * s.get('sat', 0.90)
    sh = 1 - step(0, 0.55, L)
    hi = step(0.45, 1, L)
    c = c + sh * np.array([-0.012, 0.002, 0.022], np.float32) + hi * np.array([0.018, 0.006, -0.022], np.float32)
    return np.clip(c, 0, 1)


def painterly(c, k):  # flatten small tones, keep edges, then a little crispness
    if k <= 0:
        return c
    q = (c * 255).astype(np.uint8)
    p = cv2.bilateralFilter(q, 7, 22, 4)
    p = cv2.edgePreservingFilter(p, flags=1, sigma_s=6, sigma_r=0.12).astype(np.float32) / 255
    o = c * (1 - k) + p * k
    return np.clip(o + 0.45 * (o - cv2.GaussianBlur(o, (0, 0), 1.3)), 0, 1)


def television(o):  # an intercepted picture: little colour, lines, a torn band, bleeding edges
    h, w = o.shape[:2]
    r = np.random.default_rng(5)
    L = (o @ np.array([0.3, 0.59, 0.11]))[..., None]
    ch = cv2.GaussianBlur((o - L).astype(np.float32), (0, 0), w * 0.012)
    o = L * np.array([0.90, 1.03, 1.06]) + ch * 0.42
    y = np.arange(h)
    sh = np.round(
        w
        * (
            0.0022 * np.sin(y / h * 37)
            + 0.030 * np.exp(-(((y / h - 0.705) / 0.010) ** 2))
            + 0.014 * np.exp(-(((y / h - 0.135) / 0.006) ** 2))
        )
    ).astype(int)
    o = np.stack([np.roll(o[i], sh[i], 0) for i in y])
    g = cv2.GaussianBlur(o.astype(np.float32), (0, 0), sigmaX=1.6, sigmaY=0.4)
    o = g + 0.5 * (o - np.roll(g, 3, 1))
    o = o * (1 - 0.13 * (0.5 + 0.5 * np.cos(y * 2 * np.pi / (h / 114)))[:, None, None]) * 1.10 + 0.03
    n = cv2.GaussianBlur(r.normal(size=(h, w)).astype(np.float32), (0, 0), sigmaX=2, sigmaY=0.4)[..., None]
    return np.clip(o + n * 0.10 * (1 + 2 * np.exp(-(((y / h - 0.705) / 0.02) ** 2)))[:, None, None], 0, 1)


def finish(light, look):
    """`light`: linear, multiplied by alpha; `look`: the speaker's place and tone."""
    rgb, a = light[..., :3], np.clip(light[..., 3:], 0, 1)
    h, w = a.shape[:2]
    o = rgb + (1 - a) * backdrop(h, w, look)
    glow = cv2.GaussianBlur(np.minimum(o, 4), (0, 0), h * 0.012)
    o = grade(tone(o * 0.94 + glow * 0.06, look.get('exposure', 1.35)), look)
    o = painterly(o, look.get('paint', 0.55))
    y, x = np.mgrid[0:h, 0:w]
    corner = ((x / w - 0.5) / 0.75) ** 2 + ((y / h - 0.46) / 0.8) ** 2
    if look.get('tv'):
        o = television(o)
    o = o * (1 - 0.42 * np.clip(corner, 0, 1.2) ** 1.3)[..., None]
    grain = cv2.GaussianBlur(np.random.default_rng(2).normal(size=(h, w)), (0, 0), 0.6)
    return np.clip(o + grain[..., None] * 0.011, 0, 1)
