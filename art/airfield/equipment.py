"""What stands about on the airfield: vehicles, a transport aircraft, stores, lights, masts and the fence."""

import math

import numpy as np

from airfield.ground import FENCE
from airfield.plan import LIGHTS


def car(s, x, y, heading, colour, kind='car'):
    o = len(s.points)
    l, w, h = {
        'car': (2.2, 0.9, 0.9),
        'truck': (4.2, 1.25, 1.5),
        'bowser': (5, 1.3, 1.4),
        'fire': (4.6, 1.3, 1.6),
        'tug': (1.9, 1.1, 1.0),
    }[kind]
    s.box(-w, w, -l, l, 0.35, h, colour, 0.06)
    for a in (-l * 0.62, l * 0.62):
        s.box(-w - 0.06, w + 0.06, a - 0.4, a + 0.4, 0, 0.8, 'dark')
    if kind == 'car':
        s.box(-w + 0.1, w - 0.1, -l * 0.6, l * 0.35, h, h + 0.55, 'glass', 0.22)
        s.box(-w + 0.3, w - 0.3, -l * 0.42, l * 0.15, h + 0.55, h + 0.6, colour)
    else:
        s.box(-w, w, l - 1.9, l - 0.1, h, h + 1.25, colour, 0.12)
        s.box(-w + 0.15, w - 0.15, l - 0.32, l - 0.05, h + 0.25, h + 0.95, 'glass')
    if kind == 'truck':
        s.box(-w - 0.05, w + 0.05, -l, l - 2.2, h, h + 1.7, 'olive', 0.1)
    if kind == 'bowser':
        s.tube(0, h + 0.75, -l, l - 2.3, 1.15, 'white', 16, axis='y')
        s.box(-0.3, 0.3, -l + 0.4, l - 2.8, h + 1.85, h + 2, 'red')
    if kind == 'fire':
        s.box(-w, w, -l, l - 2.1, h, h + 1.2, 'red')
        s.box(-0.2, 0.2, -l + 0.3, l - 1, h + 1.25, h + 1.5, 'white')
        s.box(-w - 0.02, w + 0.02, -l, l, h - 0.3, h - 0.05, 'white')
    s.turn(o, x, y, heading)


def vehicles(s):
    """Cars in the car parks, tankers, tugs, fire engines and stores on the apron's edge."""
    r = np.random.default_rng(2)
    colours = ('white', 'grey', 'navy', 'red', 'blue', 'olive', 'grey', 'pale')
    for x, ys in ((218, range(209, 234, 5)), (240, range(209, 234, 5)), (240.5, range(114, 140, 5))):
        for y in ys:
            if r.random() < 0.78:
                car(
                    s,
                    x + r.normal(0, 0.3),
                    y + 0.2,
                    90 + 180 * (r.random() < 0.5) + r.normal(0, 2),
                    colours[r.integers(8)],
                )
    for x, y, h, c, k in (
        (146, 252, 90, 'olive', 'truck'),
        (144, 92, 20, 'yellow', 'tug'),
        (144, 88, 15, 'yellow', 'tug'),
        (182, 69, 270, 'red', 'fire'),
        (182, 77, 270, 'red', 'fire'),
        (182, 85, 268, 'red', 'fire'),
        (180, 44, 0, 'yellow', 'bowser'),
        (134.5, 74, 5, 'yellow', 'bowser'),
        (136, 150, 90, 'olive', 'truck'),
        (216, 72, 0, 'olive', 'truck'),
        (221, 72, 0, 'olive', 'truck'),
        (226, 72, 0, 'olive', 'truck'),
        (231, 72, 0, 'olive', 'truck'),
        (252.6, 176, 1, 'white', 'car'),
        (251, 110, 181, 'olive', 'truck'),
        (270, 243.5, 270, 'blue', 'car'),
    ):
        car(s, x, y, h, c, k)
    transport(s, 116, 80, 90)
    for x, y in ((134, 203), (134, 227), (134, 251), (133, 86), (108, 92)):
        s.box(x - 0.7, x + 0.7, y - 1.1, y + 1.1, 0.35, 1.5, 'yellow', 0.08)
        s.box(x - 0.75, x + 0.75, y - 0.8, y - 0.4, 0, 0.6, 'dark')
        s.box(x - 0.75, x + 0.75, y + 0.4, y + 0.8, 0, 0.6, 'dark')
        s.box(x - 1.4, x - 1.1, y - 4, y - 3.7, 0, 0.7, 'red')
    for i in range(34):
        x, y, w = (
            r.choice([137, 143.5]) + r.normal(0, 0.8),
            r.uniform(146, 154) if i % 2 else r.uniform(252, 259),
            r.uniform(0.5, 1.1),
        )
        s.box(
            x - w, x + w, y - w * 0.8, y + w * 0.8, 0, r.uniform(0.6, 1.8), ('olive', 'wall', 'orange', 'pale')[i % 4]
        )


# The transport's body from tail to nose: place along it, radius, height of its middle
TRANSPORT = [
    (-11, 0.25, 3.5),
    (-9.5, 0.55, 3.3),
    (-6, 1.15, 2.75),
    (-3, 1.4, 2.5),
    (5, 1.4, 2.5),
    (7.6, 1.25, 2.4),
    (9.4, 0.85, 2.2),
    (10.6, 0.35, 2.0),
    (10.9, 0.05, 1.95),
]


def wing(s, root, tip, paint):
    """A thin wing between two sections, each (across, front, back, height, thickness)."""
    points = []
    for x, front, back, z, thick in (root, tip):
        middle = (front + back) / 2
        points += [(x, front, z), (x, middle + 0.2, z + thick), (x, back, z), (x, middle, z - thick * 0.4)]
    s.skin(points, 2, 4, paint, True)


def engine(s, x):
    """Nacelle, spinner and three standing blades."""
    s.tube(x, 3.75, -0.6, 4.6, 0.55, 'white', 12, 0.42, 'y')
    s.tube(x, 3.75, 4.6, 5.1, 0.3, 'dark', 10, 0.05, 'y')
    for a in np.radians((0, 60, 120)):
        c, d = math.cos(a) * 1.9, math.sin(a) * 1.9
        s.sheet(
            [
                (x - c, 4.75, 3.75 - d),
                (x - c + 0.2, 4.85, 3.75 - d),
                (x + c + 0.2, 4.85, 3.75 + d),
                (x + c, 4.75, 3.75 + d),
            ],
            'dark',
        )


def transport(s, x, y, heading):
    """A twin-engined transport aircraft with a high wing, 22 m long."""
    start, n = len(s.points), 14
    ring = [(math.cos(2 * math.pi * i / n), math.sin(2 * math.pi * i / n)) for i in range(n)]
    s.skin([(r * c, q, z + r * d) for q, r, z in TRANSPORT for c, d in ring], len(TRANSPORT), n, 'white', True)
    for k in (-1, 1):
        wing(s, (0, 2.4, -0.5, 4.0, 0.3), (k * 12.6, 1.7, 0.2, 4.2, 0.1), 'pale')
        wing(s, (0, -8.7, -10.6, 6.9, 0.12), (k * 4.6, -9.5, -10.7, 6.9, 0.05), 'pale')
        engine(s, k * 4.1)
        s.box(k * 1.38 - 0.03, k * 1.38 + 0.05, -6, 7.2, 2.45, 2.8, 'blue')
        for q in np.arange(-4, 6, 1.15):
            s.box(k * 1.36 - 0.04, k * 1.36 + 0.06, q, q + 0.45, 2.9, 3.35, 'glass')
        s.box(k * 1.6 - 0.25, k * 1.6 + 0.25, -0.6, 0.5, 0, 1.2, 'dark')
        s.box(k * 12.05 - 0.45, k * 12.05 + 0.45, 0.3, 1.6, 4.28, 4.32, 'orange')
        fin = [(k * 0.1, -7, 3.7), (k * 0.1, -8.8, 7.2), (k * 0.1, -10.9, 7.2), (k * 0.1, -10.6, 3.6)]
        s.sheet(fin[::k], 'white')
    s.box(-0.14, 0.14, -10.85, -8.9, 6.1, 7.1, 'blue')
    s.box(-0.95, 0.95, 7.6, 8.7, 2.9, 3.45, 'glass', 0.2)
    s.box(-0.2, 0.2, 8, 8.5, 0, 1.4, 'dark')
    s.turn(start, x, y, heading)


def lights(s):
    """Edge lights, approach light masts, glide path lamps, flood lights, windsock, boards."""
    for y in range(0, 301, 20):
        for k in (-1, 1):
            s.box(k * 16.6 - 0.22, k * 16.6 + 0.22, y - 0.22, y + 0.22, 0, 0.5, 'lamp')
    for y in range(10, 296, 14):
        s.box(70.8, 71.15, y - 0.18, y + 0.18, 0, 0.45, 'blue')
    for x in np.arange(-14, 15, 3.5):
        s.box(x - 0.25, x + 0.25, -2.2, -1.7, 0, 0.5, 'lamp')
        s.box(x - 0.25, x + 0.25, 301.7, 302.2, 0, 0.5, 'red')
    for x, y in LIGHTS:
        w = 6 if y == -54 else 1.2
        s.box(x - w, x + w, y - 0.15, y + 0.15, 1.6, 1.85, 'orange')
        for a in np.arange(-w + 0.2, w, 1.1):
            s.box(x + a - 0.22, x + a + 0.22, y - 0.3, y + 0.12, 1.85, 2.3, 'lamp')
        for a in (-w * 0.8, w * 0.8):
            s.box(x + a - 0.08, x + a + 0.08, y - 0.08, y + 0.08, 0, 1.6, 'orange')
    for i in range(4):
        s.box(-24.2, -21.6, 34.6 + i * 1.9, 35.6 + i * 1.9, 0.3, 1.0, 'orange')
    for x, y in ((142.5, 70), (142.5, 148.5), (142.5, 262), (250, 106)):
        s.tube(x, y, 0, 17, 0.22, 'metal', 8, 0.14)
        s.box(x - 0.9, x + 0.5, y - 1.7, y + 1.7, 17, 17.5, 'grey')
        for a in (-1.2, 0, 1.2):
            s.box(x - 1.1, x - 0.7, y + a - 0.35, y + a + 0.35, 16.8, 17.4, 'lamp')
    x, y = 36, 66
    s.tube(x, y, 0, 7, 0.12, 'white', 8)
    for i in range(4):
        s.tube(
            y + 0.2,
            6.7 - i * 0.12,
            x + i * 0.95,
            x + 0.95 + i * 0.95,
            0.62 - 0.09 * i,
            'orange' if i % 2 == 0 else 'white',
            12,
            0.53 - 0.09 * i,
            axis='x',
        )
    for y in (60, 120, 180, 240):
        s.box(23.5, 23.8, y - 1.2, y + 1.2, 0.3, 1.8, 'dark')
        s.box(23.4, 23.5, y - 0.5, y + 0.5, 0.6, 1.5, 'white')


def fence(s):
    """Posts, wires and the gate with its guard house."""
    f = FENCE
    for a, b in zip(f, f[1:]):
        a, b = np.array(a, float), np.array(b, float)
        n = int(np.hypot(*(b - a)) / 4)
        d = (b - a) / n
        for i in range(n + 1):
            p = a + d * i
            if abs(p[1] - 242) < 6 and p[0] > 250:
                continue
            s.box(p[0] - 0.09, p[0] + 0.09, p[1] - 0.09, p[1] + 0.09, 0, 2.6, 'pale')
            if i < n and not (abs(p[1] + d[1] - 242) < 6 and p[0] > 250):
                t = np.array([-d[1], d[0]]) / np.hypot(*d) * 0.035
                q = p + d
                for z in (0.3, 1.2, 2.1, 2.5):
                    s.sheet([(*(p - t), z), (*(q - t), z), (*(q + t), z + 0.05), (*(p + t), z + 0.05)], 'grey')
    s.box(272, 276, 246.4, 250, 0, 3, 'pale')
    s.box(271.4, 276.6, 245.8, 250.6, 3, 3.3, 'red')
    s.box(271.9, 276.1, 247, 249.4, 1.2, 2.2, 'glass')
    s.box(270, 270.3, 237.6, 245.4, 1, 1.2, 'red')
    s.box(268, 279, 236, 249, 5.4, 5.8, 'tin')
    for x in (269, 278):
        for y in (237, 246):
            s.tube(x, y, 0, 5.4, 0.18, 'white', 8)
