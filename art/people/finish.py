"""A portrait's last steps: background, tone, a light painterly touch; for one speaker the look of a bad broadcast."""

import cv2
import numpy as np

from common.tiling import bell, step


def blurred(picture, across, down=None):
    return cv2.GaussianBlur(picture.astype(np.float32), (0, 0), sigmaX=across, sigmaY=down or across)


def grey(picture, weights=(0.3, 0.59, 0.11)):
    return (picture @ np.array(weights, np.float32))[..., None]


def rolled_off(light):
    """Bright light runs softly to white."""
    return light * (1 + light / 9) / (1 + light)


def tone(light):
    """From linear light to a picture; a third of it keeps its hue where it is bright."""
    light = np.maximum(light, 0) * 1.35
    level = grey(light, (0.2126, 0.7152, 0.0722))
    kept = light * (rolled_off(level) / np.maximum(level, 1e-6))
    return np.clip(0.35 * kept + 0.65 * rolled_off(light), 0, 1) ** (1 / 2.2)


def grade(picture):
    """More contrast in the middle, a little less colour, cool shadows and warm lights."""
    picture = picture + 0.36 * np.sin((picture - 0.42) * np.pi * 1.4) * picture * (1 - picture)
    level = grey(picture)
    picture = level + (picture - level) * 0.90
    shadow, bright = 1 - step(0, 0.55, level), step(0.45, 1, level)
    return np.clip(picture + shadow * (-0.012, 0.002, 0.022) + bright * (0.018, 0.006, -0.022), 0, 1)


def painterly(picture, share=0.55):
    """Flattens small tones and keeps the edges, then sharpens a little."""
    flat = cv2.bilateralFilter((picture * 255).astype(np.uint8), 7, 22, 4)
    flat = cv2.edgePreservingFilter(flat, flags=1, sigma_s=6, sigma_r=0.12).astype(np.float32) / 255
    picture = picture * (1 - share) + flat * share
    return np.clip(picture + 0.45 * (picture - blurred(picture, 1.3)), 0, 1)


def television(picture):
    """An intercepted broadcast: little colour that bleeds, lines, two torn bands, noise."""
    height, width = picture.shape[:2]
    y = np.arange(height) / height
    level = grey(picture)
    picture = level * (0.90, 1.03, 1.06) + blurred(picture - level, width * 0.012) * 0.42
    torn = 0.0022 * np.sin(y * 37) + 0.030 * bell(y - 0.705, 0.010) + 0.014 * bell(y - 0.135, 0.006)
    picture = np.stack([np.roll(row, round(shift * width), 0) for row, shift in zip(picture, torn)])
    soft = blurred(picture, 1.6, 0.4)
    picture = soft + 0.5 * (picture - np.roll(soft, 3, 1))
    lines = 1 - 0.13 * (0.5 + 0.5 * np.cos(y * 2 * np.pi * 114))
    noise = blurred(np.random.default_rng(5).normal(size=(height, width)), 2, 0.4)
    noise *= 0.10 * (1 + 2 * bell(y - 0.705, 0.02))[:, None]
    return np.clip(picture * lines[:, None, None] * 1.10 + 0.03 + noise[..., None], 0, 1)


def finish(light, behind, broadcast=False):
    """`light` is linear and multiplied by its alpha, `behind` the backdrop's light."""
    height, width = light.shape[:2]
    whole = light[..., :3] + (1 - np.clip(light[..., 3:], 0, 1)) * behind
    glow = blurred(np.minimum(whole, 4), height * 0.012)
    picture = painterly(grade(tone(whole * 0.94 + glow * 0.06)))
    if broadcast:
        picture = television(picture)
    y, x = np.mgrid[0:height, 0:width]
    corner = ((x / width - 0.5) / 0.75) ** 2 + ((y / height - 0.46) / 0.8) ** 2
    grain = blurred(np.random.default_rng(2).normal(size=(height, width)), 0.6)
    picture = picture * (1 - 0.42 * np.clip(corner, 0, 1.2) ** 1.3)[..., None]
    return np.clip(picture + grain[..., None] * 0.011, 0, 1)
