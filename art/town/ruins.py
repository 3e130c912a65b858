"""The five ruins that town buildings fall to: burnt walls of uneven height round broken floors and rubble."""

import math

import numpy as np

from common.model import Model
from common.ruins import scorch
from town.facades import POST, TURNS, wall

FOOTPRINTS = {'shack': (6.95, 6), 'house': (8.85, 8.85), 'row': (12, 8), 'block': (16, 12.75), 'tower': (16, 12)}
# height of the highest corner, storey, window axis, wall, rubble's paints
FORMS = {
    'house': (7.4, 3.1, 1.8, 'red_brick', ('red_brick', 'brick', 'wood', 'concrete')),
    'row': (4.9, 3.6, 2.4, 'stucco', ('stucco', 'concrete', 'brick', 'wood')),
    'block': (10.5, 3.7, 2.3, 'limestone', ('limestone', 'concrete', 'concrete', 'steel')),
    'tower': (16.5, 3.2, 2.0, 'yellow_brick', ('yellow_brick', 'concrete', 'concrete', 'panel')),
}


def skyline(r, w, d, high):
    """What is left standing: a function of the place, high towards one corner and low where the blast was."""
    waves = [(r.uniform(0.5, 1.9), r.uniform(0, 6.3), r.uniform(0, 6.3), 0.11 * high) for _ in range(5)]

    def height(x, y):
        slope = 0.52 + 0.36 * (-x / (w / 2)) * 0.9 + 0.30 * (y / (d / 2))
        rough = sum(a * math.sin(k * (x * math.cos(t) + y * math.sin(t)) + f) for k, t, f, a in waves)
        return float(np.clip(slope * high + rough, 0.35, high))

    return height


def stump(m, x0, x1, z0, left, right, depth, paint, soot, y=0):
    """A piece of wall whose broken top slants from one height to another."""
    y0, y1 = y, y + depth
    points = [
        (x0, y0, z0),
        (x1, y0, z0),
        (x1, y1, z0),
        (x0, y1, z0),
        (x0, y0, left),
        (x1, y0, right),
        (x1, y1, right),
        (x0, y1, left),
    ]
    m.add(points, [(3, 2, 1, 0), (4, 5, 6, 7), (0, 1, 5, 4), (1, 2, 6, 5), (2, 3, 7, 6), (3, 0, 4, 7)], paint)
    m.pieces[-1].soot = soot


def broken_wall(m, length, bay, storey, height, paint):
    """Piers and the bands between empty windows, each as high as the skyline leaves it."""
    r, count = m.random, max(1, round((length - 2 * POST) / bay))
    bay = (length - 2 * POST) / count
    for i in range(-1, count):  # the first one is the corner
        x = -length / 2 + POST + i * bay
        pier = (x if i >= 0 else -length / 2, x + bay * 0.42 if i >= 0 else -length / 2 + POST)
        top = max(0.3, height(sum(pier) / 2) + r.normal(0, 0.3))
        stump(m, *pier, 0, top + r.normal(0, 0.13), top + r.normal(0, 0.13), POST, paint, r.uniform(0.4, 0.85))
        if i < 0:
            continue
        a, b = pier[1], x + bay
        z, rest = 0, min(height(a), height(b))
        while z < rest:
            low = z + 0.9
            top = [min(low, max(z + 0.1, height(q) + r.normal(0, 0.2))) for q in (a, b)]
            stump(m, a, b, z, *top, POST - 0.02, paint, r.uniform(0.3, 0.8), 0.01)
            if rest > z + storey + 0.45:  # the band above the window is black from the fire
                stump(m, a, b, z + storey - 0.55, z + storey - 0.01, z + storey - 0.01, POST - 0.02, paint, 1.0, 0.01)
            z += storey


def broken_floors(m, w, d, storey, height):
    """Slabs where enough stands below them; those at the edge hang down, with bars sticking out."""
    r, cell = m.random, 1.55
    columns, rows = int((w - 0.8) / cell), int((d - 0.8) / cell)
    for i in range(columns):
        for j in range(rows):
            x, y = (i + 0.5) / columns * (w - 0.8) - (w - 0.8) / 2, (j + 0.5) / rows * (d - 0.8) - (d - 0.8) / 2
            z = storey
            while z < height(x, y) - 0.3:
                edge = height(x, y) - z < 1.5
                tilt = r.normal(0, 9, 2) if edge else (0, 0)
                with m.at(x, y, z - (0.2 if edge else 0), pitch=tilt[0], roll=tilt[1]):
                    m.block(0, 0, -0.2, (w - 0.8) / columns + 0.02, (d - 0.8) / rows + 0.02, 0.22, 'concrete')
                    m.pieces[-1].soot = r.uniform(0.35, 0.9)
                    if edge:
                        for _ in range(2):
                            a = r.uniform(0, 6.3)
                            m.rod(
                                (0, 0, -0.05),
                                (1.35 * math.cos(a), 1.35 * math.sin(a), r.uniform(-0.5, 0.4)),
                                0.045,
                                'girder',
                                4,
                            )
                z += storey
            if (i + j) % 3 == 0 and height(x, y) > 2.5:  # inner columns and walls
                m.block(x, y, 0, 0.4, 0.4 if i % 2 else 1.5, height(x, y) - r.uniform(0, 0.8), 'concrete')
                m.pieces[-1].soot = r.uniform(0.4, 0.9)


def debris(m, w, d, height, paints, size):
    """Rubble that lies deepest where least stands, and over the pavement."""
    r = m.random
    for _ in range(int(w * d * 3.4)):
        x, y = r.uniform(-0.54, 0.54) * w, r.uniform(-0.54, 0.54) * d
        inside = max(0, 1 - max(abs(x) / (w / 2), abs(y) / (d / 2)) ** 3)
        top = inside * (0.5 + 0.9 * size) * (1.25 - min(1, height(x, y) / 9))
        s = size * r.uniform(0.2, 1.0) ** 1.6 + 0.16
        with m.at(x, y, top * r.uniform(0.2, 1), *r.uniform(-50, 50, 3)):
            m.block(0, 0, -s / 4, s * r.uniform(0.8, 2), s, s * r.uniform(0.3, 0.8), paints[r.integers(len(paints))])
        m.pieces[-1].soot = float(r.uniform(0.05, 0.75))


def masonry(m, w, d, kind):
    high, storey, bay, paint, paints = FORMS[kind]
    height = skyline(m.random, w, d, high)
    m.block(0, 0, 0, w - 0.7, d - 0.7, 0.25, 'concrete')
    m.pieces[-1].soot = 0.8
    for side, turn in TURNS.items():
        a = math.radians(turn)
        out = d / 2 if side in ('front', 'back') else w / 2
        with wall(m, side, w, d) as length:
            # the wall's own x back to the model's axes
            local = lambda x: height(x * math.cos(a) + out * math.sin(a), x * math.sin(a) - out * math.cos(a))
            broken_wall(m, length, bay, storey, local, paint)
    broken_floors(m, w, d, storey, height)
    debris(m, w, d, height, paints, {'house': 0.6, 'row': 0.55}.get(kind, 0.85))
    r = m.random
    for _ in range(int(w * 0.7)):  # girders and beams across the heap
        x, y, a = r.uniform(-0.3, 0.42) * w, r.uniform(-0.42, 0.3) * d, r.uniform(0, 6.3)
        l = r.uniform(1.2, 2.6)
        m.rod(
            (x - l * math.cos(a), y - l * math.sin(a), 0.8),
            (x + l * math.cos(a), y + l * math.sin(a), r.uniform(1, 2.4)),
            0.09,
            'girder' if kind != 'house' else 'wood',
            4,
        )
        m.pieces[-1].soot = 0.6
    scorch(m, w * 0.80, stretch=d / w)


def burnt_shack(m, w, d, kind):
    """Charred posts, a fallen tin roof and the stove's pipe."""
    r = m.random
    for side in TURNS:
        with wall(m, side, w - 1.2, d - 1.2) as length:
            for x in np.arange(-length / 2 + 0.2, length / 2, 0.36):
                high = abs(r.normal(0.9, 0.8)) * (1.7 if side in ('left', 'back') else 0.7)
                stump(m, x, x + 0.3, 0, high, high + r.normal(0, 0.2), 0.1, 'board', r.uniform(0.6, 1))
    for x in (-2.6, 0, 2.6):
        for y in (-2.1, 2.1):
            m.rod((x, y, 0), (x + r.normal(0, 0.2), y + r.normal(0, 0.2), r.uniform(1.2, 2.9)), 0.1, 'wood', 5)
            m.pieces[-1].soot = 1.0
    for _ in range(9):  # sheets of the roof
        with m.at(
            r.uniform(-2.1, 2.1), r.uniform(-1.7, 1.7), r.uniform(0.4, 1.1), *r.normal(0, 17, 2), r.uniform(0, 180)
        ):
            m.block(0, 0, 0, r.uniform(1.2, 2.2), r.uniform(0.8, 1.3), 0.06, ('rust_sheet', 'sheet')[r.integers(2)])
            m.pieces[-1].soot = r.uniform(0.1, 0.6)
    for _ in range(12):
        a, x, y = r.uniform(0, 6.3), r.uniform(-2.4, 2.4), r.uniform(-2, 2)
        m.rod((x, y, 0.2), (x + 1.8 * math.cos(a), y + 1.8 * math.sin(a), r.uniform(0.3, 1.5)), 0.08, 'wood', 4)
        m.pieces[-1].soot = r.uniform(0.6, 1)
    m.block(1.7, 1.2, 0, 0.8, 0.8, 3.1, 'brick')
    m.pieces[-1].soot = 0.55
    debris(m, w - 0.6, d - 0.6, lambda x, y: 6, ('board', 'wood', 'brick'), 0.32)
    scorch(m, 5.2, stretch=0.9)


def town_ruin(kind):
    """The model of a ruin class."""
    m = Model(sum(map(ord, kind)) + 3)
    (burnt_shack if kind == 'shack' else masonry)(m, *FOOTPRINTS[kind], kind)
    return m
