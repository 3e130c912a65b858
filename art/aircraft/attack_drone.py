"""The enemy's one-way attack drone: a small delta with end plates and an open engine that drives a propeller behind."""

import math

from aircraft.paint import Skin, paints
from aircraft.shapes import Body, blurred_disc, box, fin, tube, wing

LEADING, TRAILING = [(0.2, 1.55), (2.15, -1.25)], [(0.2, -1.55), (2.15, -1.75)]
POINTS = {}
BONE, RED = (0.74, 0.72, 0.66), (0.72, 0.12, 0.06)

BODY = Body(
    [
        (2.6, 0.03, 0.0, 0.03, -0.03, 2),
        (2.3, 0.20, 0.0, 0.20, -0.20, 2),
        (1.6, 0.31, 0.0, 0.32, -0.30, 2.2),
        (0.0, 0.34, 0.0, 0.36, -0.32, 2.4),
        (-1.2, 0.30, 0.0, 0.30, -0.28, 2.3),
        (-1.6, 0.18, 0.0, 0.18, -0.18, 2),
    ],
    False,
)


def skin(belly):
    s = Skin(-2.4, 2.4, -2.2, 2.8, (0.64, 0.66, 0.66) if belly else BONE, 91 + belly)
    s.panels((0, 0.35, 0.9, 1.5, 2.3), (2.0, 1.0, 0.2, -0.6, -1.2, -2.0), 22)
    s.rim(LEADING, TRAILING, 0.12, 0.10)
    s.structure(LEADING, TRAILING, (0.8, 1.4), (0.4,), (0.6, 2.0, 0.80))
    s.patch((0.12, 0.12, 0.13), [[(0, 2.8), (0.4, 2.8), (0.4, 2.12), (0, 2.12)]])
    s.patch(
        RED, [[(0, 1.75), (0.5, 1.75), (0.5, 1.5), (0, 1.5)], [(1.75, -0.6), (1.95, -0.9), (1.95, -1.8), (1.75, -1.8)]]
    )
    for y in (1.0, 0.0):
        s.seam([(0, y), (0.4, y)], 0.05)
    s.soot(0, -0.7, 0.35, 1.0, 0.6)
    return s


def build():
    m = paints()
    skins = (skin(0).material('attackdrone-top', 0.55, 0.0), skin(1).material('attackdrone-belly', 0.55, 0.0))
    BODY.build(skins, 50, 28)
    wing(LEADING, TRAILING, (0.0, 0.0), (0.26, 0.10), skins)
    fin(2.15, -0.42, (-1.15, -1.8), (-1.35, -1.85), 0.95, 0, 0.05, m['white'])
    box((0, -1.45, 0.12), (0.42, 0.34, 0.34), m['frame'])
    for k in (1, -1):  # cylinders and exhausts
        tube([(k * 0.15, -1.45, 0.1), (k * 0.46, -1.45, 0.14)], 0.12, m['burnt'])
        tube([(k * 0.40, -1.52, 0.04), (k * 0.40, -1.85, -0.10)], 0.045, m['hot'])
    tube([(0, -1.6, 0), (0, -1.98, 0), (0, -2.08, 0)], [0.10, 0.10, 0.03], m['red'])
    blurred_disc((0, -1.92, 0), (0, 1, 0), 0.78, m['frame'], 2, math.radians(25))
    tube([(0, 2.2, 0.18), (0, 2.05, 0.32)], 0.06, m['glass'])
