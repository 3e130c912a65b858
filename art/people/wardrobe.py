"""Clothes that several people wear in their own colours, and the dirt of a bad landing."""

import numpy as np

from common.tiling import step
from people.clothes import cloth
from people.materials import metal, plastic
from people.shapes import lattice
from people.skin import blob, noise


def leather():
    return cloth('leather', (0.060, 0.030, 0.016), 0.48, 34, 0.35, 0.35, spec=0.5, sheen=0)


def shirt(wear, color, pins=None, o=0.0, up=0.38, drop=0.60, pockets=True):
    m = wear.top(color, thick=0.05, fold=0.8, o=o, back=0.22, drop=0.62)
    wear.fold_collar(m, up, drop, 0.30, 0.20, 0.09, 0.30, (0.045, 0.11), 1.06, 0.022, 0.03)
    wear.band(
        m,
        [(-0.085, 3.8), (0.085, 3.8), (0.085, 5.42), (-0.085, 5.42)],
        0.065,
        0.022,
        0.01,
        'placket',
        both=False,
        o=o,
        fold=0.8,
    )
    bt = plastic([c * 0.6 for c in color], 0.3)
    [
        wear.band(
            bt,
            [(-0.028 + 0.03 * np.cos(t), z + 0.03 * np.sin(t)) for t in np.linspace(0, 6, 9)],
            0.10,
            0.022,
            0.0,
            'button',
            both=False,
            h=0.010,
        )
        for z in (5.28, 4.95)
    ]
    if pockets:
        wear.band(
            m,
            [(0.42, 4.2), (1.05, 4.2), (1.05, 4.88), (0.735, 4.80), (0.42, 4.88)],
            0.075,
            0.030,
            0.02,
            'pocket',
            o=o,
            fold=0.8,
        )
    if pins:
        g = metal((0.60, 0.47, 0.20), 0.25)
        wear.band(g, pins, 0.175, 0.03, 0.01, 'pin', h=0.010)
    return m


def turtleneck(wear, color, o=0.0, height=0.36):
    m = wear.top(color, thick=0.04, fold=0.7, o=o, back=0.20, drop=0.40)
    a = np.linspace(0, 2 * np.pi, 64)
    wear.drape(m, a, wear.n[2] + height - 0.34 * (1 + np.cos(a)) / 2, 0.30, (0.045, 0.07), 0.04, 'neck', 1.05, 0.02)
    return m


def vest(wear, color, trim=None, o=0.0, top=5.62, off=0.14):
    m = cloth('vest', color, 0.85, 110, 0.4)
    wear.band(
        m,
        [
            (0.035, 3.8),
            (0.035, 5.12),
            (0.30, top - 0.2),
            (0.46, 6.1),
            (1.22, 6.1),
            (1.16, 5.3),
            (1.36, 4.8),
            (1.5, 3.8),
        ],
        off,
        0.06,
        0.03,
        'vest',
        back=True,
        o=o,
    )
    trim and wear.band(
        cloth('trim', trim, 0.6, 150, 0.2),
        [(0.56, 3.8), (0.80, 3.8), (0.86, 6.0), (0.64, 6.0)],
        off + 0.065,
        0.018,
        0.01,
        'trim',
        back=True,
        o=o,
    )
    return m


def man(old, seed, **more):
    return dict(sex='male', old=old, seed=seed, **more)


def woman(old, seed, **more):
    return dict(sex='female', old=old, seed=seed, **more)


def dirt(person, c):  # oil and earth on the skin, a graze on the cheekbone
    R = person.R
    q = R.T
    n = (
        0.5 * lattice(q, 1.3, 2)
        + 0.27 * lattice(q, 3.1, 5)
        + 0.15 * lattice(q, 7, 1)
        + 0.10 * lattice(q, 16, 3)
        + 0.16 * blob(R, (0.5, -1.2, 7.0), (0.4, 0.6, 0.3)) * (R[:, 0] > 0)
        + 0.14 * blob(R, (0.2, -1.5, 7.8), (0.6, 0.5, 0.25))
        + 0.12 * blob(R, (0, -1.5, 6.3), (0.5, 0.6, 0.2))
    )
    k = np.clip(step(0.44, 0.78, n) * 1.1 * (0.65 + 0.7 * lattice(q, 30, 7)), 0, 0.85) * (1 - 0.7 * person.lips)
    c = c * (1 - k[:, None] * (1 - np.array([0.26, 0.25, 0.24])))
    g = (
        np.exp(-((((R[:, 2] - 7.08) + 0.4 * (R[:, 0] + 0.45)) / 0.018) ** 2))
        * (R[:, 0] < 0)
        * step(0.12, 0.06, np.abs(R[:, 0] + 0.46))
        * (R[:, 1] < -0.9)
        * step(-0.6, 0.3, noise(R, 40, 3))
    )
    return c * (1 - g[:, None] * (1 - np.array([0.55, 0.12, 0.10])))
