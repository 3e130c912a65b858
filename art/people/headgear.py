"""Helmets and headset. In the head's frame the eyes' height is z = 0, the forehead y = -1."""

import numpy as np

from common.tiling import step
from people.base import mesh, unit
from people.clothes import cloth
from people.materials import mid, plastic, rubber
from people.shapes import box, curve, cut, egg, join, lattice, outline, path, shared


def helmet(
    wear,
    base=(0.36, 0.38, 0.39),
    stripe=(0.03, 0.10, 0.30),
    stripe2=None,
    cover=None,
    dual=False,
    boom=False,
    roll=(0.018, 0.018, 0.02),
    visor=(0.10, 0.05, 0.012),
    emblem=None,
    edge=0.42,
    strap=True,
):
    dome = lambda p, e=0.0: join(
        egg(p, (0, 0.08, 0.12), (0.99 + e, 1.22 + e, 1.17 + e)),
        np.minimum(
            egg(p, (0.80, 0.12, -0.40), (0.32 + e, 0.54 + e, 0.58 + e)),
            egg(p, (-0.80, 0.12, -0.40), (0.32 + e, 0.54 + e, 0.58 + e)),
        ),
        0.22,
    )
    hole = lambda p: box(p, (0, -1.55, edge - 1.45), (0.685, 1.33, 1.45), 0.42)

    def shell(p):
        d = cut(cut(dome(p), egg(p, (0, 0.03, 0.0), (0.82, 1.08, 1.10)), 0.05), hole(p), 0.04)
        return shared(d, 0.70 * np.clip(p[1] - 0.45, 0, 1) - (p[2] + 0.98), 0.05)

    def paint(p, c):
        x, z = np.abs(p[0]), p[2]
        b = np.array(cover if cover is not None else base) * np.ones_like(c)
        b = b * (0.92 + 0.16 * lattice(p, 1.3, 3))[:, None]
        if stripe is not None:
            w = step(0.012, -0.012, np.abs(x - 0.235) - 0.060) * (z > 0.1)
            b = b * (1 - w[:, None]) + np.array(stripe) * w[:, None]
        if stripe2 is not None:
            w = step(0.012, -0.012, x - 0.10) * (z > 0.1)
            b = b * (1 - w[:, None]) + np.array(stripe2) * w[:, None]
        if emblem is not None:
            w = step(
                0.012,
                -0.012,
                outline(p[0], z, [(-0.30, 0.74), (0, 1.02), (0.30, 0.74), (0.30, 0.66), (0, 0.90), (-0.30, 0.66)]),
            ) * (p[1] < -0.2)
            b = b * (1 - w[:, None]) + np.array(emblem) * w[:, None]
        ch = step(0.70, 0.76, lattice(p, 9, 1)) * step(0.5, 0.62, lattice(p, 1.7, 2))
        return b * (1 - 0.25 * ch[:, None])

    m = plastic(base)
    r = rubber()
    H = wear.head
    H('shell', shell, (-1.3, -1.3, -1.1), (1.3, 1.45, 1.4), 0.022, m, color=paint if cover is None else None)
    H(
        'roll',
        lambda p: shared(
            np.sqrt(hole(p) ** 2 + np.minimum(dome(p) + 0.045, 0) ** 2 * 0.5 + np.maximum(dome(p) + 0.045, 0) ** 2)
            - 0.040,
            -(p[2] + 0.80),
            0.02,
        ),
        (-0.85, -1.35, -0.95),
        (0.85, 0.1, 0.6),
        0.016,
        r,
        color=mid(roll),
    )
    vz = edge + 0.06

    def cov(p):
        e = egg(p, (0, 0.10, 0.16), (1.065, 1.335, 1.23))
        lo = vz + 0.10 * np.clip(p[1] + 0.75, 0, 2) + 0.07 * np.cos(p[0] * 2.2)
        d = shared(np.abs(e) - 0.032, np.maximum(lo - p[2], p[1] - 0.45 - 0.25 * p[2]), 0.035)
        k = shared(
            np.abs(e - 0.03) - 0.035, np.maximum(np.abs(p[0]) - 0.085, np.maximum(lo + 0.03 - p[2], p[1] - 0.45)), 0.03
        )
        return join(d, k, 0.03)

    H('cover', cov, (-1.25, -1.4, 0.3), (1.25, 0.95, 1.5), 0.018, m, color=paint)
    H(
        'visor',
        lambda p: shared(
            np.abs(egg(p, (0, 0.10, 0.16), (1.035, 1.30, 1.195))) - 0.010,
            np.maximum(
                np.maximum(
                    vz
                    - 0.13
                    + 0.10 * np.clip(p[1] + 0.75, 0, 2)
                    + 0.04 * np.cos(p[0] * 2.2)
                    + 0.05 * np.exp(-((p[0] / 0.2) ** 2))
                    - p[2],
                    p[2] - vz - 0.25,
                ),
                p[1] - 0.1,
            ),
            0.008,
        ),
        (-1.2, -1.35, 0.1),
        (1.2, 0.2, 0.95),
        0.015,
        plastic(visor, 0.06, 1.0),
        smooth=4,
    )
    H(
        'knob',
        lambda p: np.minimum.reduce(
            [shared(egg(p, (s * 1.07, -0.10, 0.40), (0.10, 0.17, 0.17)), np.abs(p[0]) - 1.13, 0.02) for s in (1, -1)]
        ),
        (-1.25, -0.4, 0.1),
        (1.25, 0.2, 0.7),
        0.02,
        r,
    )
    if strap:
        chin_strap(wear, cloth('strap', (0.05, 0.052, 0.045), 0.8, 140, 0.3), (0.84, -0.18, -0.66))
    if boom:
        boom_mic(wear, r, -1.02)
    return m


def chin_strap(wear, m, top, wide=0.062):  # a ribbon lying on the jaw, from cup to cup
    q = curve(
        [
            (s * x, y, z)
            for s, L in (
                (1, [top, (0.66, -0.38, -0.86), (0.40, -0.72, -1.06)]),
                (-1, [(0.40, -0.72, -1.06), (0.66, -0.38, -0.86), top]),
            )
            for x, y, z in L
        ][:3]
        + [(0, -0.84, -1.12)]
        + [(-0.40, -0.72, -1.06), (-0.66, -0.38, -0.86), (-top[0], top[1], top[2])],
        60,
    )
    p = q @ wear.H[:3, :3].T + wear.H[:3, 3]
    _, i = wear.P.tree.query(p)
    n = wear.P.TN[i]
    w = step(0, 0.16, np.linspace(0, 1, 60)) * step(1, 0.84, np.linspace(0, 1, 60))
    p = p + (wear.P.V[::3][i] + n * 0.03 - p) * w[:, None]
    for _ in range(8):
        p[1:-1] = (p[:-2] + 2 * p[1:-1] + p[2:]) / 4
        n[1:-1] = unit(n[:-2] + 2 * n[1:-1] + n[2:])
    b = unit(np.cross(np.gradient(p, axis=0), n)) * wide
    V = np.stack([p - b + n * 0.01, p + n * 0.02, p + b + n * 0.01], 1).reshape(-1, 3)
    i = np.arange(59 * 3).reshape(59, 3)[:, :2].ravel()
    o = mesh(
        'strap', V, np.stack([i, i + 1, i + 4, i + 3], 1), m, {'Col': np.tile(np.array(tuple(m['c'])), (len(V), 1))}
    )
    q = o.modifiers.new('t', 'SOLIDIFY')
    q.thickness = 0.035
    q.offset = 0


def boom_mic(wear, m, x=-0.98, mouth=(0.27, -1.24, -0.79)):
    s = np.sign(x)
    mouth = (s * mouth[0], *mouth[1:])
    q = curve(
        [
            (x, -0.12, -0.45),
            (x * 0.97, -0.50, -0.66),
            (s * 0.68, -0.96, -0.84),
            (mouth[0] + s * 0.10, mouth[1] + 0.02, mouth[2] - 0.02),
        ],
        16,
    )
    wear.head(
        'boom',
        lambda p: join(path(p, q, 0.018), egg(p, mouth, (0.105, 0.062, 0.066)), 0.02),
        (-1.2, -1.5, -1.0),
        (1.2, 0.1, -0.3),
        0.013,
        m,
    )


def headset(wear, color=(0.02, 0.021, 0.023), cup=(0.035, 0.037, 0.04), boom=-1, big=1.0, top=1.25, band=True):
    m = rubber()
    H = wear.head
    a = plastic(cup, 0.35)
    H(
        'pads',
        lambda p: np.minimum.reduce(
            [
                shared(egg(p, (s * 0.88, 0.06, -0.16), (0.15, 0.31 * big, 0.37 * big)), np.abs(p[0]) - 0.93, 0.03)
                for s in (1, -1)
            ]
        ),
        (-1.15, -0.4, -0.7),
        (1.15, 0.55, 0.4),
        0.02,
        m,
    )
    H(
        'cups',
        lambda p: np.minimum.reduce(
            [
                shared(egg(p, (s * 0.93, 0.06, -0.16), (0.20 * big, 0.27 * big, 0.33 * big)), 0.91 - np.abs(p[0]), 0.03)
                for s in (1, -1)
            ]
        ),
        (-1.3, -0.4, -0.7),
        (1.3, 0.55, 0.4),
        0.018,
        a,
    )
    if band:
        H(
            'band',
            lambda p: shared(
                np.maximum(
                    np.abs(np.sqrt((p[0] / 1.0) ** 2 + (p[2] / top) ** 2) - 1) - 0.024,
                    np.abs(p[1] - 0.06 - 0.05 * p[2]) - 0.095,
                ),
                0.02 - p[2],
                0.02,
            ),
            (-1.2, -0.3, -0.1),
            (1.2, 0.5, 1.45),
            0.018,
            m,
        )
    if boom:
        boom_mic(wear, m, boom * 1.0)


def cranial(wear, color=(0.50, 0.50, 0.48), goggles=True):
    m = plastic(color, 0.5, 0.05)
    c = cloth('soft', [x * 0.55 for x in color], 0.9, 130, 0.4)
    H = wear.head
    E = lambda p, e=0: egg(p, (0, 0.02, 0.08), (0.86 + e, 1.10 + e, 1.12 + e))
    low = lambda p: 0.34 - p[2] - 0.55 * np.clip(p[1] + 0.45, 0, 0.9)
    H('soft', lambda p: shared(np.abs(E(p)) - 0.04, low(p), 0.03), (-1.05, -1.3, -0.4), (1.05, 1.3, 1.35), 0.022, c)
    H(
        'plate',
        lambda p: shared(
            np.abs(E(p, 0.055)) - 0.035, np.maximum(low(p) + 0.06, np.maximum(p[1] + 0.12, np.abs(p[0]) - 0.70)), 0.05
        ),
        (-1.1, -1.35, 0.2),
        (1.1, 0, 1.4),
        0.018,
        m,
    )
    H(
        'plate2',
        lambda p: shared(
            np.abs(E(p, 0.055)) - 0.035, np.maximum(low(p) + 0.06, np.maximum(0.10 - p[1], np.abs(p[0]) - 0.70)), 0.05
        ),
        (-1.1, 0, -0.3),
        (1.1, 1.35, 1.4),
        0.022,
        m,
    )
    chin_strap(wear, c, (0.80, -0.10, -0.42), 0.06)
    if goggles:
        S = lambda p, e=0: egg(p, (0, 0.02, 0.10), (0.97 + e, 1.21 + e, 1.2 + e))
        o = lambda p: outline(
            np.abs(p[0]),
            p[2],
            [(0, 0.50), (0.10, 0.50), (0.22, 0.42), (0.52, 0.44), (0.62, 0.60), (0.56, 0.78), (0, 0.80)],
            0.04,
        )
        H(
            'goggles',
            lambda p: shared(np.abs(S(p)) - 0.10, np.maximum(np.abs(o(p)) - 0.045, p[1] + 0.3), 0.03),
            (-0.85, -1.5, 0.3),
            (0.85, -0.2, 1.0),
            0.016,
            rubber(),
        )
        H(
            'lens',
            lambda p: shared(np.abs(S(p, 0.02)) - 0.02, np.maximum(o(p), p[1] + 0.3), 0.01),
            (-0.85, -1.5, 0.3),
            (0.85, -0.2, 1.0),
            0.015,
            plastic((0.16, 0.07, 0.015), 0.05, 1.0),
            smooth=3,
        )
        H(
            'elastic',
            lambda p: shared(
                np.abs(egg(p, (0, 0.02, 0.10), (0.945, 1.19, 1.2))) - 0.03,
                np.maximum(np.abs(p[2] - 0.62 + 0.25 * (p[1] + 0.6)) - 0.085, -0.70 - p[1]),
                0.02,
            ),
            (-1.1, -0.9, -0.2),
            (1.1, 1.3, 1.0),
            0.02,
            rubber(),
        )
