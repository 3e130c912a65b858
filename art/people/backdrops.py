"""The dark, blurred place behind each person: soft glow, far lights, a hint of where he or she is."""

import cv2
import numpy as np

from common.tiling import step

LOOK = dict(  # background and tone of every speaker
    sabre=dict(scene='hangar', seed=3),
    skipper=dict(scene='hangar', seed=8),
    intel=dict(scene='screens', glow=(0.045, 0.075, 0.105), dim=0.55, seed=4),
    hatch=dict(scene='sky', top=(0.020, 0.040, 0.075), seed=2),
    halm=dict(scene='hills', glow=(0.07, 0.06, 0.05), seed=5),
    kaval=dict(tv=1, scene='hall'),
    voice_of_varossa=dict(
        scene='curtain', glow=(0.085, 0.035, 0.028), low=(0.024, 0.013, 0.012), top=(0.016, 0.009, 0.011)
    ),
    magic=dict(scene='screens', glow=(0.018, 0.055, 0.062), seed=7),
    daver=dict(scene='window', glow=(0.05, 0.07, 0.09), seed=1),
    paddles=dict(scene='sky', top=(0.050, 0.085, 0.125), seed=6),
    tower=dict(scene='window', glow=(0.06, 0.065, 0.06), warm=1, seed=2),
    jolly=dict(scene='sky', top=(0.040, 0.055, 0.075), warm=1, seed=9),
    survivor=dict(
        scene='forest', glow=(0.034, 0.064, 0.066), top=(0.010, 0.022, 0.024), low=(0.012, 0.018, 0.014), seed=3
    ),
)


def backdrop(h, w, s):
    """A dark, blurred place behind the person: soft glow, far lights, a hint of where he or she is."""
    y, x = np.mgrid[0:h, 0:w].astype(np.float32)
    x = x / h
    y = y / h
    r = np.random.default_rng(s.get('seed', 1))
    top, low, glow = [
        np.array(s.get(k, d), np.float32)
        for k, d in (('top', (0.010, 0.017, 0.030)), ('low', (0.020, 0.026, 0.034)), ('glow', (0.045, 0.078, 0.115)))
    ]
    k = s.get('scene')
    dim = s.get('dim', 1.0)
    A = lambda *c: np.array(c, np.float32)
    b = top + (low - top) * step(0, 1, y)[..., None]
    halo = glow * np.exp(-((x - s.get('gx', 0.40)) ** 2 / 0.10 + (y - 0.40) ** 2 / 0.13))[..., None]
    edge = lambda a, c, v, e=0.006: (step(a - e, a + e, v) * step(c + e, c - e, v))[..., None]
    warm = s.get('warm', 0)

    def lights(n, y0, y1, size, gain, cols=((0.35, 0.6, 1.0), (1.0, 0.62, 0.28), (0.8, 0.9, 1.0))):
        o = 0
        for i in range(n):
            cx, cy, rr = r.random() * 0.75, y0 + (y1 - y0) * r.random(), size * (0.5 + r.random())
            d = np.hypot(x - cx, y - cy)
            o = (
                o
                + np.array(cols[r.integers(len(cols))], np.float32)
                * (gain * (0.3 + r.random()))
                * (step(rr * 1.12, rr * 0.92, d) * (0.7 + 0.3 * d / rr))[..., None]
            )
        return o

    if k == 'hangar':
        f_ = s.get('seed', 1) % 2
        vx, vy, gate = (
            (0.52, 0.62, (0.44, 0.70)) if f_ else (0.16, 0.62, (0.02, 0.24))
        )  # ceiling beams and two rows of lamps running to a far bright door
        b = b + A(0.055, 0.085, 0.115) * edge(*gate, x, 0.02) * edge(0.44, 0.72, y, 0.02) * 0.8
        for i in range(7):
            t = 0.62**i
            yy = vy - 0.66 * t
            b = b * (1 - 0.35 * edge(yy - 0.018 * t, yy + 0.018 * t, y + 0.02 * x, 0.004))
        for sx in (-0.62, -0.12, 0.46) if f_ else (-0.30, 0.22, 0.80):
            for i in range(6):
                t = 0.64**i
                d = np.hypot((x - vx - sx * t) / 1.5, y - vy + 0.60 * t)
                b = b + A(0.30, 0.34, 0.36) * (step(0.020 * t + 0.004, 0.012 * t, d) * (0.25 + 0.5 * t))[..., None]
        b = b + halo * 0.9
    elif k == 'window':
        sky = (
            A(0.17, 0.22, 0.27) * (1 - 0.45 * step(0.50, 0.05, y))[..., None]
            + (A(0.16, 0.09, 0.02) * warm + 0.02) * np.exp(-(((y - 0.50) / 0.09) ** 2))[..., None]
        )
        pane = edge(0.07, 0.53, y + 0.05 * x)
        far = edge(0.475, 0.60, y + 0.05 * x + 0.008 * np.sin(x * 40) * np.sin(x * 13))
        sky = sky * (1 - 0.6 * far)
        bars = sum(edge(c, c + 0.022, x + 0.10 * (y - 0.3)) for c in (0.12, 0.385, 0.66))
        b = b + sky * pane * (1 - np.clip(bars, 0, 1)) * 0.85 + lights(9, 0.60, 0.74, 0.010, 0.10) + halo * 0.5
    elif k == 'screens':
        for i in range(7):
            cx, cy, ww, hh = (
                r.random() * 0.75,
                0.08 + 0.62 * r.random(),
                0.06 + 0.07 * r.random(),
                0.04 + 0.05 * r.random(),
            )
            m = edge(cx - ww, cx + ww, x) * edge(cy - hh, cy + hh, y)
            b = (
                b * (1 - m)
                + m
                * dim
                * A(*((0.020, 0.120, 0.130), (0.020, 0.075, 0.130), (0.10, 0.075, 0.025))[r.integers(3)])
                * (0.75 + 0.5 * np.sin(y * 330 + i) * np.sin(x * 60 + i * 2))[..., None]
            )
        b = b + lights(8, 0.1, 0.8, 0.008, 0.10) + halo
    elif k in ('sky', 'hills'):
        hor = 0.60
        g = step(0, hor, y)[..., None]
        b = (
            top
            + (
                A(0.21, 0.225, 0.235) * (1 - warm) + A(0.27, 0.175, 0.10) * warm
                if k == 'sky'
                else A(0.24, 0.145, 0.085)
            )
            * g**2.2
        )
        c = sum(np.sin(x * a * 9 + y * a * 31 + i * 2) / (i + 1) for i, a in enumerate((1, 1.7, 2.9)))
        b = b * (1 + 0.13 * c[..., None] * (y < hor)[..., None])
        if k == 'sky':
            b = (
                np.where(
                    (y > hor)[..., None],
                    A(0.035, 0.055, 0.070) * (1 + 0.25 * np.sin(y * 260 + 3 * np.sin(x * 9)))[..., None],
                    b,
                )
                * 0.8
            )
        else:
            for i, c0 in enumerate((0.47, 0.55, 0.65)):
                m = step(0, 0.006, y - c0 + 0.05 * np.sin(x * (5 + 2 * i) + i * 2.1) + 0.018 * np.sin(x * 17 + i))[
                    ..., None
                ]
                b = b * (1 - m) + m * (A(0.075, 0.060, 0.055), A(0.040, 0.036, 0.036), A(0.020, 0.020, 0.020))[i]
            b = b * 0.8
        b = b + halo * 0.35
    elif k == 'curtain':
        b = b + halo
        b = b * (1 + 0.38 * np.sin(x * 62 + 1.2 * np.sin(x * 17) + 0.4 * np.sin(y * 3)))[..., None]
    elif k == 'forest':
        b = b + halo * 1.2
        b = b * (1 - 0.55 * step(0.60, 0.72, y + 0.03 * np.sin(x * 14) + 0.02 * np.sin(x * 37)))[..., None]
        for i in range(13):
            c, ww, tl, t = (
                r.random() * 0.85 - 0.04,
                0.005 + 0.022 * r.random() ** 2,
                0.22 * (r.random() - 0.5),
                r.random(),
            )
            q = x + tl * (y - 0.5) + 0.006 * np.sin(y * 9 + i)
            b = b * (1 - (0.35 + 0.5 * t) * edge(c - ww * (1 + 0.6 * y), c + ww * (1 + 0.6 * y), q, 0.004))
            b = b * (
                1
                - 0.35
                * edge(-0.004, 0.004, q - c - (0.5 - 0.3 * t - y) * (1.2 if i % 2 else -1.1), 0.003)
                * edge(0.02, 0.5 - 0.3 * t, y)
            )
        leaf = sum(
            np.sin(x * a_ + 3 * np.sin(y * a_ * 0.7 + i)) * np.sin(y * a_ * 1.1 + i)
            for i, a_ in enumerate((23, 41, 67))
        )
        b = b * (1 - 0.45 * step(0.2, 1.2, leaf) * step(0.42, 0.05, y))[..., None]
    elif k == 'hall':
        b = A(0.05, 0.055, 0.06) + 2 * halo * 0.6
        b = b * (1 - 0.5 * sum(edge(c, c + 0.05, x) for c in (0.06, 0.62)))
    return cv2.GaussianBlur(np.clip(b, 0, 2).astype(np.float32), (0, 0), h * 0.0075)
