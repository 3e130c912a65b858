"""The dark, blurred place behind each person: soft glow, far lights, a hint of where he or she is.

Heights and widths are shares of the picture's height, y from the top; colours are linear light.
"""

from functools import partial

import cv2
import numpy as np

from common.tiling import bell, step

LAMPS = ((0.35, 0.6, 1.0), (1.0, 0.62, 0.28), (0.8, 0.9, 1.0))
SCREENS = ((0.020, 0.120, 0.130), (0.020, 0.075, 0.130), (0.10, 0.075, 0.025))


def light(*colour):
    return np.array(colour, np.float32)


def strip(low, high, value, soft=0.006):
    """1 between two values, as a mask over colours."""
    return (step(low - soft, low + soft, value) * step(high + soft, high - soft, value))[..., None]


class Place:
    """What the painters of places share: coordinates, chance, and a soft glow behind the head."""

    def __init__(self, height, width, seed=1, glow=(0.045, 0.078, 0.115), top=None, low=None):
        y, x = np.mgrid[0:height, 0:width].astype(np.float32)
        self.x, self.y, self.rng = x / height, y / height, np.random.default_rng(seed)
        top, low = light(*(top or (0.010, 0.017, 0.030))), light(*(low or (0.020, 0.026, 0.034)))
        self.top, self.dark = top, top + (low - top) * step(0, 1, self.y)[..., None]
        near = np.exp(-((self.x - 0.40) ** 2) / 0.10 - (self.y - 0.40) ** 2 / 0.13)
        self.glow = light(*glow) * near[..., None]

    def lamps(self, count, top, bottom, size):
        """Small round lights out of focus, brightest at their edges."""
        out, rng = 0, self.rng
        for _ in range(count):
            x, y, radius = rng.random() * 0.75, top + (bottom - top) * rng.random(), size * (0.5 + rng.random())
            far = np.hypot(self.x - x, self.y - y) / radius
            colour = light(*LAMPS[rng.integers(len(LAMPS))]) * 0.10 * (0.3 + rng.random())
            out = out + colour * (step(1.12, 0.92, far) * (0.7 + 0.3 * far))[..., None]
        return out


def hangar(place, door=(0.02, 0.24), vanishing=0.16, rows=(-0.30, 0.22, 0.80)):
    """Ceiling beams and rows of lamps that run to a far bright door."""
    x, y = place.x, place.y
    out = place.dark + light(0.044, 0.068, 0.092) * strip(*door, x, 0.02) * strip(0.44, 0.72, y, 0.02)
    for i in range(7):
        near = 0.62**i
        beam = 0.62 - 0.66 * near
        out = out * (1 - 0.35 * strip(beam - 0.018 * near, beam + 0.018 * near, y + 0.02 * x, 0.004))
    for row in rows:
        for i in range(6):
            near = 0.64**i
            far = np.hypot((x - vanishing - row * near) / 1.5, y - 0.62 + 0.60 * near)
            lamp = step(0.020 * near + 0.004, 0.012 * near, far) * (0.25 + 0.5 * near)
            out = out + light(0.30, 0.34, 0.36) * lamp[..., None]
    return out + place.glow * 0.9


def hangar_door(place):
    """The same hangar from its other side."""
    return hangar(place, (0.44, 0.70), 0.52, (-0.62, -0.12, 0.46))


def window(place, warm=0):
    """A wide pane over the sea, and desk lamps below it."""
    x, y = place.x, place.y
    slant = y + 0.05 * x
    sky = light(0.17, 0.22, 0.27) * (1 - 0.45 * step(0.50, 0.05, y))[..., None]
    sky = sky + (light(0.16, 0.09, 0.02) * warm + 0.02) * bell(y - 0.50, 0.09)[..., None]
    sky = sky * (1 - 0.6 * strip(0.475, 0.60, slant + 0.008 * np.sin(x * 40) * np.sin(x * 13)))
    bars = sum(strip(at, at + 0.022, x + 0.10 * (y - 0.3)) for at in (0.12, 0.385, 0.66))
    pane = sky * strip(0.07, 0.53, slant) * (1 - np.clip(bars, 0, 1)) * 0.85
    return place.dark + pane + place.lamps(9, 0.60, 0.74, 0.010) + place.glow * 0.5


def screens(place, bright=1.0):
    x, y, rng, out = place.x, place.y, place.rng, place.dark
    for i in range(7):
        at_x, at_y = rng.random() * 0.75, 0.08 + 0.62 * rng.random()
        width, height = 0.06 + 0.07 * rng.random(), 0.04 + 0.05 * rng.random()
        inside = strip(at_x - width, at_x + width, x) * strip(at_y - height, at_y + height, y)
        lines = (0.75 + 0.5 * np.sin(y * 330 + i) * np.sin(x * 60 + i * 2))[..., None]
        out = out * (1 - inside) + inside * bright * light(*SCREENS[rng.integers(3)]) * lines
    return out + place.lamps(8, 0.1, 0.8, 0.008) + place.glow


def evening(place, horizon):
    """A sky that grows lighter towards the horizon, with long clouds."""
    x, y = place.x, place.y
    clouds = sum(np.sin(x * a * 9 + y * a * 31 + i * 2) / (i + 1) for i, a in enumerate((1, 1.7, 2.9)))
    out = place.top + horizon * step(0, 0.60, y)[..., None] ** 2.2
    return out * (1 + 0.13 * clouds * (y < 0.60))[..., None]


def sea(place, warm=0):
    """Open sea below the sky."""
    x, y = place.x, place.y
    out = evening(place, light(0.27, 0.175, 0.10) if warm else light(0.21, 0.225, 0.235))
    water = light(0.035, 0.055, 0.070) * (1 + 0.25 * np.sin(y * 260 + 3 * np.sin(x * 9)))[..., None]
    return np.where((y > 0.60)[..., None], water, out) * 0.8 + place.glow * 0.35


def hills(place):
    x, y = place.x, place.y
    out = evening(place, light(0.24, 0.145, 0.085))
    for i, (top, colour) in enumerate(
        ((0.47, (0.075, 0.060, 0.055)), (0.55, (0.040, 0.036, 0.036)), (0.65, (0.02,) * 3))
    ):
        ridge = y - top + 0.05 * np.sin(x * (5 + 2 * i) + i * 2.1) + 0.018 * np.sin(x * 17 + i)
        inside = step(0, 0.006, ridge)[..., None]
        out = out * (1 - inside) + inside * light(*colour)
    return out * 0.8 + place.glow * 0.35


def curtain(place):
    folds = np.sin(place.x * 62 + 1.2 * np.sin(place.x * 17) + 0.4 * np.sin(place.y * 3))
    return (place.dark + place.glow) * (1 + 0.38 * folds)[..., None]


def forest(place):
    """Dark ground, leaning trunks with a branch each, leaves above."""
    x, y, rng = place.x, place.y, place.rng
    ground = step(0.60, 0.72, y + 0.03 * np.sin(x * 14) + 0.02 * np.sin(x * 37))
    out = (place.dark + place.glow * 1.2) * (1 - 0.55 * ground)[..., None]
    for i in range(13):
        at, wide, lean, near = (
            rng.random() * 0.85 - 0.04,
            0.005 + 0.022 * rng.random() ** 2,
            0.22 * (rng.random() - 0.5),
            rng.random(),
        )
        off = x + lean * (y - 0.5) + 0.006 * np.sin(y * 9 + i) - at
        wide, fork = wide * (1 + 0.6 * y), 0.5 - 0.3 * near
        out = out * (1 - (0.35 + 0.5 * near) * strip(-wide, wide, off, 0.004))
        branch = strip(-0.004, 0.004, off - (fork - y) * (1.2 if i % 2 else -1.1), 0.003)
        out = out * (1 - 0.35 * branch * strip(0.02, fork, y))
    leaves = [np.sin(x * a + 3 * np.sin(y * a * 0.7 + i)) * np.sin(y * a * 1.1 + i) for i, a in enumerate((23, 41, 67))]
    return out * (1 - 0.45 * step(0.2, 1.2, sum(leaves)) * step(0.42, 0.05, y))[..., None]


def hall(place):
    pillars = sum(strip(at, at + 0.05, place.x) for at in (0.06, 0.62))
    return (light(0.05, 0.055, 0.06) + 1.2 * place.glow) * (1 - 0.5 * pillars)


BEHIND = {  # who sits before what, and how that place differs
    'sabre': (hangar_door, dict(seed=3)),
    'skipper': (hangar, dict(seed=8)),
    'intel': (partial(screens, bright=0.55), dict(seed=4, glow=(0.045, 0.075, 0.105))),
    'hatch': (sea, dict(top=(0.020, 0.040, 0.075))),
    'halm': (hills, dict(glow=(0.07, 0.06, 0.05))),
    'kaval': (hall, {}),
    'voice_of_varossa': (
        curtain,
        dict(glow=(0.085, 0.035, 0.028), low=(0.024, 0.013, 0.012), top=(0.016, 0.009, 0.011)),
    ),
    'magic': (screens, dict(seed=7, glow=(0.018, 0.055, 0.062))),
    'daver': (window, dict(glow=(0.05, 0.07, 0.09))),
    'paddles': (sea, dict(top=(0.050, 0.085, 0.125))),
    'tower': (partial(window, warm=1), dict(seed=2, glow=(0.06, 0.065, 0.06))),
    'jolly': (partial(sea, warm=1), dict(top=(0.040, 0.055, 0.075))),
    'survivor': (
        forest,
        dict(seed=3, glow=(0.034, 0.064, 0.066), top=(0.010, 0.022, 0.024), low=(0.012, 0.018, 0.014)),
    ),
}


def backdrop(speaker, height, width):
    paint, place = BEHIND[speaker]
    return cv2.GaussianBlur(np.clip(paint(Place(height, width, **place)), 0, 2), (0, 0), height * 0.0075)
