"""The airfield's buildings and their paint. Everything is placed by (right of the runway, along it, height) in metres."""

import math

import numpy as np

from airfield.site import grime
from common.scene import principled


def paints():
    """The materials by name."""
    g = lambda n, a, b, scale=0.5, rough=0.75, **o: grime(n, a, b, scale, rough, **o)
    p = {
        'wall': g('wall', (0.52, 0.47, 0.38), (0.30, 0.26, 0.20)),
        'pale': g('pale', (0.62, 0.62, 0.59), (0.38, 0.37, 0.33)),
        'brick': g('brick', (0.30, 0.16, 0.11), (0.17, 0.095, 0.07)),
        'metal': g('metal', (0.40, 0.43, 0.44), (0.24, 0.22, 0.19), 0.4, 0.5, metal=0.2),
        'green': g('green', (0.13, 0.19, 0.12), (0.075, 0.105, 0.065)),
        'roof': g('roof', (0.25, 0.25, 0.245), (0.13, 0.13, 0.125), 0.6, streak=False),
        'tin': g('tin', (0.36, 0.40, 0.42), (0.24, 0.19, 0.14), 0.35, 0.45, metal=0.35, streak=False),
        'red': g('red', (0.50, 0.055, 0.03), (0.30, 0.05, 0.03)),
        'white': g('white', (0.72, 0.72, 0.70), (0.48, 0.47, 0.43), 0.8),
        'yellow': g('yellow', (0.62, 0.40, 0.04), (0.42, 0.27, 0.05)),
        'olive': g('olive', (0.14, 0.145, 0.075), (0.085, 0.085, 0.05)),
        'concrete': g('concrete', (0.40, 0.39, 0.36), (0.24, 0.235, 0.21), streak=False),
        'tile': g('tile', (0.36, 0.15, 0.09), (0.21, 0.09, 0.06), 0.8, streak=False),
        'orange': principled('orange', (0.75, 0.20, 0.02), 0.6),
    }
    for n, c, r in (
        ('glass', (0.020, 0.032, 0.042), 0.08),
        ('dark', (0.016, 0.017, 0.018), 0.7),
        ('blue', (0.03, 0.10, 0.34), 0.35),
        ('lamp', (0.9, 0.85, 0.7), 0.3),
        ('grey', (0.22, 0.23, 0.24), 0.5),
        ('navy', (0.03, 0.04, 0.07), 0.5),
    ):
        p[n] = principled(n, c, r)
    return p


def hangar(s, x0, x1, y0, y1, h, open_doors=False):
    """Arched hangar with ribs and roof lights, its doors towards the apron (-x)."""
    m, r, n = (y0 + y1) / 2, (y1 - y0) / 2, 18
    arc = [
        (m - r * math.cos(math.pi * i / n), 4.5 + (h - 4.5) * math.sin(math.pi * i / n) ** 0.85) for i in range(n + 1)
    ]
    s.box(x0 + 0.3, x1, y0, y1, 0, 4.5, 'pale')
    s.skin([(x, y, z) for x in (x0, x1) for y, z in arc], 2, n + 1, 'tin')
    s.sheet([(x1, y, z) for y, z in arc], 'pale')
    s.sheet([(x0 + 0.3, y, z) for y, z in arc[::-1]], 'pale')
    for x in np.arange(x0, x1 + 0.1, (x1 - x0) / 8):  # ribs
        s.skin(
            [(q, y * 1.0 + (y - m) * 0.012, z + 0.22) for q in (x - 0.22, x + 0.22) for y, z in arc],
            2,
            n + 1,
            'metal',
        )
    for i in (6, 11):
        for x in np.arange(x0 + 3, x1 - 3, 4.2):
            a, b = arc[i], arc[i + 1]
            s.sheet(
                [
                    (x, a[0], a[1] + 0.12),
                    (x + 2.6, a[0], a[1] + 0.12),
                    (x + 2.6, b[0], b[1] + 0.12),
                    (x, b[0], b[1] + 0.12),
                ],
                'glass',
            )
    w = (y1 - y0 - 5) / 6
    top = 8.6
    for i in range(6):
        a = y0 + 2.5 + i * w
        if open_doors and i in (2, 3):
            s.box(x0 - 0.05, x0 + 0.4, a, a + w, 0, top, 'dark')
            continue
        s.box(x0 - 0.15 - 0.14 * (i % 2), x0 + 0.3, a + 0.08, a + w - 0.08, 0, top, 'green')
        s.box(x0 - 0.4, x0, a + w * 0.25, a + w * 0.75, 6.2, 7.5, 'glass')
        for z in (2, 4, 5.8):
            s.box(x0 - 0.36, x0, a + 0.2, a + w - 0.2, z, z + 0.12, 'metal')
    s.box(x0 - 0.6, x0 + 0.3, y0 + 1.5, y1 - 1.5, top, top + 0.7, 'yellow')
    s.box(x0 - 0.4, x0 + 0.35, m - 2.2, m + 2.2, top + 1.4, top + 3.4, 'white')
    for y in (y0 - 3.4, y1):
        s.box(x0 + 6, x1 - 4, y, y + 3.4, 0, 3.4, 'wall')
        s.box(x0 + 5.8, x1 - 3.8, y - 0.1, y + 3.5, 3.4, 3.65, 'roof')
    for x in np.arange(x0 + 8, x1 - 5, 3.2):
        s.box(x, x + 1.3, y0 - 3.5, y0 - 3.3, 1.2, 2.4, 'glass')
        s.box(x, x + 1.3, y1 + 3.3, y1 + 3.5, 1.2, 2.4, 'glass')


def house(s, x0, x1, y0, y1, floors, wall='wall', gable=False):
    """A plain service building: windows with sills, doors, flat roof with machines or a ridge."""
    h = floors * 3.2
    s.box(x0, x1, y0, y1, 0, h, wall)
    s.box(x0 - 0.1, x1 + 0.1, y0 - 0.1, y1 + 0.1, 0, 0.5, 'concrete')
    r = np.random.default_rng(int(x0 * 7 + y0))
    for f in range(floors):
        z = f * 3.2 + 1.1
        for a, b, k in ((x0, x1, 0), (y0, y1, 1)):
            n = max(1, int((b - a) / 2.8))
            for i in range(n):
                u = a + (i + 0.5) * (b - a) / n
                for e in ((y0, -1), (y1, 1)) if k == 0 else ((x0, -1), (x1, 1)):
                    door = f == 0 and i == n // 2
                    q = (u - 0.75, u + 0.75, *sorted((e[0] - 0.1 * e[1], e[0] + 0.05 * e[1])))
                    sill = (u - 0.9, u + 0.9, *sorted((e[0], e[0] + 0.25 * e[1])))
                    if k:
                        q, sill = (*q[2:], *q[:2]), (*sill[2:], *sill[:2])
                    s.box(*q, 0.1 if door else z, 2.4 if door else z + 1.4, 'navy' if door else 'glass')
                    s.box(*sill, z - 0.14 if not door else 2.5, z if not door else 2.7, 'white')
    if gable:  # the ridge runs along the longer side
        o, long_x = len(s.points), x1 - x0 > y1 - y0
        l, w, e = (x1 - x0, y1 - y0, 0.7) if long_x else (y1 - y0, x1 - x0, 0.7)
        l, w = l / 2, w / 2
        for k in (-1, 1):
            q = [
                (k * (w + e), -l - e, h - 0.3),
                (k * (w + e), l + e, h - 0.3),
                (0, l + e, h + w * 0.55),
                (0, -l - e, h + w * 0.55),
            ]
            s.sheet(q if k > 0 else q[::-1], gable)
            s.sheet([(-w, k * l, h), (w, k * l, h), (0, k * l, h + w * 0.5)], wall)
        s.box(-0.2, 0.2, -l - e, l + e, h + w * 0.55 - 0.05, h + w * 0.55 + 0.2, 'metal')
        for q in np.arange(-l + 3, l, 11):
            s.box(w * 0.45 - 0.4, w * 0.45 + 0.4, q - 0.4, q + 0.4, h, h + w * 0.55 + 0.7, 'brick')
        s.turn(o, (x0 + x1) / 2, (y0 + y1) / 2, 90 if long_x else 0)
        return
    s.box(x0 - 0.25, x1 + 0.25, y0 - 0.25, y1 + 0.25, h, h + 0.5, 'white')
    s.box(x0 + 0.1, x1 - 0.1, y0 + 0.1, y1 - 0.1, h + 0.5, h + 0.56, 'roof')
    for _ in range(int((x1 - x0) * (y1 - y0) / 45) + 1):
        x, y, w = r.uniform(x0 + 1, x1 - 3), r.uniform(y0 + 1, y1 - 3), r.uniform(0.8, 2)
        s.box(x, x + w, y, y + 1.2, h + 0.56, h + 0.56 + r.uniform(0.7, 1.5), 'metal')
        s.tube(x + w / 2, y + 0.6, h + 1.2, h + 2.15, 0.35, 'dark', 10)


def tower(s, x, y):
    """Control tower: shaft with stairs' windows, gallery, slanted glass cab, aerials."""
    house(s, x - 9, x + 9, y - 8, y + 8, 2, 'pale')
    s.box(x - 3.4, x + 3.4, y - 3.4, y + 3.4, 6, 19, 'pale', 0.25)
    for z in np.arange(8, 18, 2.4):
        s.box(x - 3.45, x - 3.1, y - 0.5, y + 0.5, z, z + 1.3, 'glass')
        s.box(x - 0.5, x + 0.5, y - 3.45, y - 3.1, z, z + 1.3, 'glass')
    for k in (-1, 1):
        s.box(x + k * 3.3 - 0.2, x + k * 3.3 + 0.2, y + 1.6, y + 2.5, 6, 19, 'red')
        s.box(x + 1.6, x + 2.5, y + k * 3.3 - 0.2, y + k * 3.3 + 0.2, 6, 19, 'red')
    s.box(x - 5, x + 5, y - 5, y + 5, 19, 19.5, 'concrete')
    s.box(x - 3.9, x + 3.9, y - 3.9, y + 3.9, 19.5, 20.6, 'white')
    s.box(x - 4, x + 4, y - 4, y + 4, 20.6, 23.6, 'glass', -0.65)
    for k in np.linspace(-1, 1, 6):
        for a in (-1, 1):
            s.box(x + k * 4.3 - 0.1, x + k * 4.3 + 0.1, y + a * 4.4 - 0.12, y + a * 4.4 + 0.12, 20.6, 23.6, 'white')
            s.box(x + a * 4.4 - 0.12, x + a * 4.4 + 0.12, y + k * 4.3 - 0.1, y + k * 4.3 + 0.1, 20.6, 23.6, 'white')
    s.box(x - 5.2, x + 5.2, y - 5.2, y + 5.2, 23.6, 24.3, 'white')
    s.box(x - 4.6, x + 4.6, y - 4.6, y + 4.6, 24.3, 24.5, 'roof')
    s.box(x - 1.6, x + 1.6, y - 1.6, y + 1.6, 24.5, 26, 'red')
    for a, b, h in ((-3.5, 3, 6), (3.3, -3.4, 7), (3, 3.2, 5), (0, 0, 9)):
        s.tube(x + a, y + b, 24.5, 24.5 + h, 0.09, 'white', 6)
    for k in (-1, 1):
        for z in (20, 20.5):
            s.box(x + k * 4.9 - 0.05, x + k * 4.9 + 0.05, y - 4.9, y + 4.9, z, z + 0.08, 'white')
            s.box(x - 4.9, x + 4.9, y + k * 4.9 - 0.05, y + k * 4.9 + 0.05, z, z + 0.08, 'white')


def fuel(s):
    """Tanks in their basins, pipes, pumps and a loading roof."""
    for i, (x, y, r, h) in enumerate(((151, 17, 5, 7.5), (151, 31, 5, 7.5), (165, 17, 5.5, 8.5), (165, 31, 4, 6))):
        s.tube(x, y, 0, h, r, 'white', 32)
        s.tube(x, y, h, h + 0.7, r, 'pale', 32, 0.5)
        s.tube(x, y, h - 0.5, h - 0.2, r + 0.1, 'red', 32)
        s.box(x - r - 0.5, x - r + 0.1, y - 0.5, y + 0.5, 0, h + 0.8, 'metal')
        for a in range(0, 360, 30):
            s.tube(
                x + r * 0.93 * math.cos(math.radians(a)),
                y + r * 0.93 * math.sin(math.radians(a)),
                h,
                h + 1,
                0.05,
                'yellow',
                4,
            )
    for q in (
        (143, 173, 9.4, 9.8),
        (143, 173, 38.2, 38.6),
        (143, 143.4, 9.4, 38.6),
        (172.6, 173, 9.4, 38.6),
        (157.8, 158.2, 9.4, 38.6),
    ):
        s.box(*q, 0, 1.3, 'concrete')
    for y in (14, 24, 34):
        s.box(157, 182, y, y + 0.3, 0.5, 0.8, 'yellow')
    s.box(176, 188, 16, 32, 5, 5.5, 'tin')
    for x in (177, 187):
        for y in (17, 31):
            s.tube(x, y, 0, 5, 0.18, 'white', 8)
    for y in (19, 24, 28):
        s.box(181, 183, y, y + 1.2, 0, 1.9, 'red')


def buildings(s):
    """Nothing tall may stand near the helicopter's circle or the stands: from the south it would cover them, and the game
    draws aircraft on top. A thing of height h covers 1.4 h metres of ground behind it."""
    hangar(s, 160, 194, 160, 196, 14, True)
    hangar(s, 160, 194, 207, 243, 14)
    tower(s, 222, 126)
    house(s, 184, 200, 64, 90, 1, 'brick')
    for y in (66, 74, 82):
        s.box(183.7, 184.1, y, y + 5, 0.1, 4, 'white')
    s.box(183.8, 200.2, 63.8, 90.2, 3.2, 5.2, 'brick')
    s.box(183.5, 200.5, 63.5, 90.5, 5.2, 5.6, 'roof')
    s.box(192, 196, 86, 90, 5.6, 13, 'brick')
    s.box(191.6, 196.4, 85.6, 90.4, 13, 13.4, 'white')  # fire station
    for y in (152, 166, 180):
        house(s, 214, 244, y, y + 9, 2, 'wall', 'tin' if y != 166 else 'tile')
    house(s, 181, 199, 110, 140, 2, 'pale')
    house(s, 212, 244, 78, 90, 1, 'green', 'tin')
    house(s, 258, 268, 190, 214, 1, 'wall', 'tile')
    house(s, 258, 267, 110, 140, 1, 'brick', 'tin')
    house(s, 142, 152, 268, 284, 1, 'pale')
    for y in (268, 280):
        s.box(170, 196, y, y + 8, 0, 3.6, 'olive', 0.4)
        s.box(172, 194, y + 1, y + 7, 3.6, 4.0, 'green', 0.5)
    x, y = 205, 48
    for a in (-1.6, 1.6):
        for b in (-1.6, 1.6):
            s.tube(x + a, y + b, 0, 13, 0.2, 'red', 6)
    s.box(x - 2.3, x + 2.3, y - 2.3, y + 2.3, 13, 13.5, 'white')
    for z in (3, 6, 9):
        for b in (-1.6, 1.6):
            s.box(x - 1.7, x + 1.7, y + b - 0.1, y + b + 0.1, z, z + 0.25, 'white')
    s.box(x - 4.2, x + 4.2, y - 0.3, y + 0.3, 14.6, 17.2, 'orange', 0.4)
    s.tube(x, y, 13.5, 15, 0.5, 'grey', 10)
    s.tube(262, 160, 0, 15, 0.9, 'white', 14)
    s.tube(262, 160, 15, 17, 0.9, 'white', 24, 4.2)
    s.tube(262, 160, 17, 21.5, 4.2, 'white', 24)
    s.tube(262, 160, 19, 19.9, 4.26, 'red', 24)
    s.tube(262, 160, 21.5, 23, 4.2, 'pale', 24, 0.4)  # water tower
