"""Glasses, peaked cap and beret."""

import numpy as np

from people.clothes import cloth
from people.materials import glass, metal, mid, plastic
from people.shapes import egg, join, lattice, path, shared


def specs(
    wear, frame=(0.03, 0.022, 0.018), lens=None, w=0.238, h=0.165, r=0.0135, metalf=False, drop=0.02, aviator=False
):
    S = lambda p: egg(p, (0, 0.30, 0), (1.15, 1.30, 2.2))
    x = lambda p: np.abs(p[0]) - 0.315
    q = (
        (lambda p: (np.abs(x(p) / w) ** 2.6 + np.abs((p[2] + drop) / h) ** 2.6) ** (1 / 2.6) - 1)
        if not aviator
        else (lambda p: np.sqrt((x(p) / w) ** 2 + ((p[2] + drop) / h) ** 2 + 0.5 * x(p) / w * (p[2] + drop) / h) - 1)
    )
    m = metal((0.55, 0.42, 0.20), 0.25) if metalf else plastic(frame, 0.25, 0.6)
    H = wear.head
    H(
        'frame',
        lambda p: np.minimum.reduce(
            [
                np.sqrt(S(p) ** 2 + (q(p) * h * 1.05) ** 2) - r,
                path([np.abs(p[0]), p[1], p[2]], [(0, -1.005, 0.06), (0.07, -0.995, 0.045)], r),
                path(
                    [np.abs(p[0]), p[1], p[2]],
                    [(0.315 + w * 0.98, -0.82, 0.04), (0.70, -0.46, 0.04), (0.785, 0.06, 0.02)],
                    r,
                ),
            ]
        ),
        (-0.95, -1.15, -0.35),
        (0.95, 0.2, 0.35),
        0.0105,
        m,
        smooth=1,
    )
    H(
        'lens',
        lambda p: np.maximum(np.abs(S(p)) - 0.008, q(p) * h),
        (-0.72, -1.15, -0.3),
        (0.72, -0.3, 0.3),
        0.0105,
        lens or glass('clear', (0.97, 0.98, 0.98), 0.0),
        smooth=5,
    ).visible_shadow = lens is not None


def peaked_cap(wear, color=(0.045, 0.050, 0.048), band=(0.20, 0.02, 0.02), badge=(0.55, 0.42, 0.18)):
    m = cloth('cap', color, 0.85, 130, 0.25)
    H = wear.head
    R = lambda p, a, b, y=0.0: np.sqrt((p[0] / a) ** 2 + ((p[1] - y) / b) ** 2)
    t = lambda p: p[2] + 0.10 * (p[1] + 0.2)  # band plane dips to the back
    H(
        'band',
        lambda p: shared(np.abs(R(p, 0.83, 1.10, 0.02) - 1) * 0.9 - 0.035, np.abs(t(p) - 0.56) - 0.17, 0.02),
        (-1, -1.3, 0.1),
        (1, 1.3, 1.0),
        0.020,
        m,
        color=mid(band),
    )

    def crown(p):
        z = t(p)
        u = np.clip((z - 0.70) / 0.34, 0, 1)
        k = R(p, 0.84 + 0.27 * u**0.7, 1.10 + 0.20 * u**0.7, 0.02)
        top = 1.10 - 0.34 * (p[1] + 0.1) * 0.55 - 0.10 * R(p, 1.1, 1.3) ** 2
        return shared((k - 1) * 0.9, np.maximum(0.70 - z, z - top), 0.07) - 0.012 * lattice(p, 2.5, 1)

    H('crown', crown, (-1.35, -1.6, 0.4), (1.35, 1.6, 1.9), 0.024, m)
    H(
        'piping',
        lambda p: np.sqrt(((R(p, 0.845, 1.115, 0.02) - 1) * 0.9) ** 2 + (t(p) - 0.72) ** 2) - 0.022,
        (-1, -1.3, 0.3),
        (1, 1.3, 1.1),
        0.018,
        metal(badge, 0.35),
    )
    H(
        'peak',
        lambda p: shared(
            np.abs(p[2] - 0.465 + 0.46 * (-p[1] - 1.02) + 0.26 * p[0] ** 2) - 0.018,
            np.maximum(np.sqrt((p[0] / 0.80) ** 2 + ((p[1] + 0.62) / 0.86) ** 2) - 1, R(p, 0.80, 1.06, 0.02) * -1 + 1)
            * 0.8,
            0.01,
        ),
        (-0.9, -1.6, -0.2),
        (0.9, -0.2, 0.6),
        0.014,
        plastic((0.010, 0.010, 0.011), 0.12, 1.0),
        smooth=3,
    )
    H(
        'cord',
        lambda p: shared(
            np.sqrt(((R(p, 0.87, 1.15, 0.02) - 1) * 0.9) ** 2 + (t(p) - 0.44 - 0.05 * np.abs(p[0])) ** 2) - 0.026,
            p[1] + 0.25,
            0.01,
        ),
        (-1, -1.35, 0.2),
        (1, -0.1, 0.8),
        0.014,
        metal(badge, 0.35),
    )
    star = lambda p: np.sqrt(p[0] ** 2 + (p[2] - 0.88) ** 2) * (1 + 0.16 * np.cos(8 * np.arctan2(p[0], p[2] - 0.88)))
    H(
        'badge',
        lambda p: shared(
            np.abs(p[1] + 1.22 + 0.25 * (p[2] - 0.88)) - 0.035 - 0.05 * np.clip(0.1 - star(p), 0, 1),
            star(p) - 0.135,
            0.015,
        ),
        (-0.25, -1.45, 0.65),
        (0.25, -1.0, 1.1),
        0.011,
        metal(badge, 0.3),
    )
    return m


def beret(wear, color=(0.05, 0.06, 0.045), badge=(0.45, 0.36, 0.2)):
    m = cloth('beret', color, 0.95, 150, 0.35, sheen=0.5)
    H = wear.head
    t = lambda p: p[2] + 0.12 * (p[1] + 0.3) - 0.05 * p[0]

    def f(p):
        a = egg(p, (-0.20, 0.08, 0.84), (0.99, 1.14, 0.33))
        b = egg(p, (0, 0.03, 0.10), (0.83, 1.09, 1.08))
        d = join(a, egg(p, (-0.86, 0.0, 0.62), (0.30, 0.66, 0.24)), 0.25)
        return shared(join(d, b, 0.12), np.maximum(0.50 - t(p), -9), 0.04) + 0.016 * lattice(p, 3.2, 2) - 0.01

    H('beret', f, (-1.5, -1.45, 0.2), (1.2, 1.5, 1.5), 0.022, m)
    H(
        'rim',
        lambda p: shared(
            np.abs(egg(p, (0, 0.03, 0.10), (0.85, 1.115, 1.10))) - 0.028, np.abs(t(p) - 0.50) - 0.055, 0.02
        ),
        (-1.1, -1.3, 0.1),
        (1.1, 1.3, 0.9),
        0.017,
        plastic((0.02, 0.02, 0.02), 0.6, 0),
    )
    d = lambda p: np.sqrt((p[0] - 0.33) ** 2 + (p[2] - 0.74) ** 2)
    H(
        'badge',
        lambda p: shared(
            np.abs(p[1] + 1.06 - 0.25 * (p[0] - 0.33) + 0.35 * (p[2] - 0.74)) - 0.05,
            np.maximum(d(p) - 0.095, 0.045 - np.abs(d(p) - 0.02)),
            0.01,
        ),
        (0.1, -1.4, 0.5),
        (0.6, -0.7, 1.0),
        0.011,
        metal(badge, 0.35),
    )
    return m
