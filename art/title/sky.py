"""The title's sky at dawn: light from any direction, and the same as a map for reflections and for Blender."""

import cv2
import numpy as np

from common.tiling import noise, sample, step
from title.camera import SUN


def rgb(*channels):
    return np.array(channels, np.float32)


CLOUDS = noise(2048, 1.62, 5, 2), noise(1024, 1.5, 25, 2, stretch=0.28)


def clouds(d):
    """Broken cloud over the horizon and thin streaks higher up: (cover, brightness of the lit side)."""
    z = np.maximum(d[..., 2], 0.004) + 0.035
    x, y = d[..., 0] / z, d[..., 1] / z
    low, high = CLOUDS
    a = sample(low, x * 0.028, y * 0.028)
    ahead = sample(low, x * 0.028 + SUN[0] * 0.006, y * 0.028 + SUN[1] * 0.006)
    streak = sample(high, (x * 0.8 + y * 0.6) * 0.02, (y * 0.8 - x * 0.6) * 0.02)
    cover = step(0.25, 1.15, a) * step(0.0, 0.05, d[..., 2]) * 0.95
    thin = step(0.2, 2.2, streak) * step(0.05, 0.25, d[..., 2]) * 0.55
    return cover, thin, np.clip(0.35 + (a - ahead) * 1.1, 0, 1.4)


def sky(d, disc=True):
    """Light from a direction (linear): gradient, sun glow, clouds lit from below."""
    up = np.clip(d[..., 2:3], 0, 1)
    angle = np.arccos(np.clip(d @ SUN.astype(np.float32), -1, 1))[..., None]
    flat = d[..., :2] / np.maximum(np.linalg.norm(d[..., :2], axis=-1, keepdims=True), 1e-6)
    toward = ((flat @ (SUN[:2] / np.linalg.norm(SUN[:2])).astype(np.float32))[..., None] * 0.5 + 0.5) ** 4
    rim = rgb(0.30, 0.29, 0.40) * (1 - toward) + rgb(1.10, 0.44, 0.17) * toward
    middle = rgb(0.17, 0.24, 0.41) * (1 - toward) + rgb(0.50, 0.36, 0.38) * toward
    color = rim + (middle - rim) * (1 - np.exp(-up * 9)) + (rgb(0.040, 0.080, 0.18) - middle) * (1 - np.exp(-up * 2.2))
    glow = rgb(0.95, 0.42, 0.13) * np.exp(-angle / 0.30) * 0.9 + rgb(1.0, 0.62, 0.26) * np.exp(-angle / 0.055) * 3.2
    color = color + glow
    cover, thin, lit = (a[..., None] for a in clouds(d))
    warm = toward * np.exp(-angle * 1.3)
    shade = rgb(0.105, 0.115, 0.165) + rgb(0.42, 0.16, 0.08) * warm
    edge = rgb(0.40, 0.33, 0.37) + rgb(2.3, 0.98, 0.42) * warm
    color = color * (1 - thin) + (rgb(0.42, 0.38, 0.44) + rgb(1.3, 0.55, 0.28) * warm) * thin
    color = color * (1 - cover) + (shade + (edge - shade) * np.clip(lit * (1.25 - cover), 0, 1)) * cover
    if disc:
        color = color + rgb(60, 34, 14) * step(0.0085, 0.0060, angle) * (1 - 0.9 * cover)
    return color.astype(np.float32)


def sky_map(width=2048, disc=False):
    """The upper sky as an equirectangular picture (row 0 = zenith, column 0 = yaw 0)."""
    yaw, up = np.meshgrid(
        (np.arange(width) + 0.5) / width * 2 * np.pi, np.pi / 2 - (np.arange(width // 2) + 0.5) / (width // 2) * np.pi
    )
    d = np.stack([np.sin(yaw) * np.cos(up), np.cos(yaw) * np.cos(up), np.sin(up)], -1).astype(np.float32)
    color = sky(np.stack([d[..., 0], d[..., 1], np.abs(d[..., 2])], -1), disc)
    water = (
        rgb(0.030, 0.050, 0.070)
        + sky(np.stack([d[..., 0], d[..., 1], np.abs(d[..., 2]) * 0.3 + 0.25], -1), False) * 0.14
    )
    return np.where(d[..., 2:3] > 0, color, water).astype(np.float32)


def map_sample(picture, d):
    h, w = picture.shape[:2]
    u = (np.arctan2(d[..., 0], d[..., 1]) / (2 * np.pi) % 1) * w - 0.5
    v = (0.5 - np.arcsin(np.clip(d[..., 2], -1, 1)) / np.pi) * h - 0.5
    return cv2.remap(
        picture, u.astype(np.float32), v.astype(np.float32), cv2.INTER_LINEAR, borderMode=cv2.BORDER_REPLICATE
    )
