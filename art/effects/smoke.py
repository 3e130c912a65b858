"""The looping flames of a burn site and the 64 white puffs that the game tints, turns and piles up to all its smoke."""

import math

import numpy as np

from effects.blasts import ball_points, rows
from effects.volume import COS, SIN, Cloud, smooth

VIEWER = np.array([0, -COS, SIN])


def flame(x, y, width, tall, t, phase):
    """A cone of balls that leans to and fro; towards the tip it is ever looser, so that the billows tear it to tongues."""
    up = np.linspace(0, 1, 14)
    sway = 0.28 * up * np.sin(2 * math.pi * (2 * t + phase) - 3 * up)
    points = np.column_stack([x + sway, y + 0 * up, 0.55 + tall * up])
    return rows(
        points, width * (1 - up) ** 0.55 * (0.62 + 0.38 * smooth(0, 0.22, up)) + 0.16, 1.0 - 0.72 * up, 0.6 - 0.55 * up
    )


def fire_loop(t):
    """Burning fuel; the billows rise by whole tiles of noise, so that the last frame leads to the first."""
    tongues = (
        (0, 0, 0.95, 5.0, 0),
        (-0.95, 0.25, 0.6, 3.0, 0.35),
        (0.9, -0.2, 0.66, 3.5, 0.7),
        (0.3, -0.5, 0.6, 2.4, 0.2),
    )
    return Cloud(
        balls=np.vstack([flame(*f[:4], t, f[4]) for f in tongues]),
        smoke=(0.03, 0.02, 0.015),
        heat=-0.25,
        crease_heat=-0.13,
        thickness=3.0,
        feature=2.1,
        upright=0.42,
        loop=t,
        relief=1.0,
        edge=0.45,
        shadow=0,
    )


def smoke_puff(i):
    """One puff. The game turns it freely, so the light comes almost from the viewer and no side is the upper one."""
    rng = np.random.default_rng(500 + i)
    n = 16
    points = ball_points(rng, n, half=False) * rng.uniform(0.45, 0.78, n)[:, None]
    lumps = rows(points, rng.uniform(0.28, 0.46, n), 0.9)
    turn = rng.uniform(0, 2 * math.pi)
    aside = 0.75 * np.array([math.cos(turn), SIN * math.sin(turn), COS * math.sin(turn)])
    return Cloud(
        balls=np.vstack([rows(np.zeros((1, 3)), 0.74, 1.0), lumps]),
        smoke=(0.34, 0.333, 0.33),
        thickness=4.2,
        feature=0.95,
        boil=i * 1.7,
        relief=0.6,
        edge=0.6,
        on_ground=False,
        shadow=0,
        sun=(VIEWER + aside) / np.linalg.norm(VIEWER + aside),
        sky_depth=2.6,
    )


def whiten(picture):
    """Neutral grey from 0.5 in the creases to white, so that any tint keeps the puff's relief."""
    grey = picture[..., :3].mean(-1)
    low, high = np.percentile(grey[picture[..., 3] > 0.3], (3, 90))
    grey = 0.5 + 0.5 * np.clip((grey - low) / (high - low), 0, 1)
    return np.dstack([grey, grey, grey, picture[..., 3]])
