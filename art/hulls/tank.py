"""The enemy's battle tank: hull, turret and burnt wreck, made to fit on each other at every heading.

The front looks to +y. The turret turns about x = y = 0; both are modelled in the same coordinates.
"""

import math

import numpy as np

from common.model import Model
from common.ruins import rubble, ruin, scorch, turned

TURRET_Z = 1.42  # height of the turret's ring
POINTS = {'dirt': (0, -3.75, 0.1)}
WRECK_HEADING = 130
TURRET_POINTS = {'pivot': (0, 0, 0), 'cannon': (0, 6.35, 2.02)}


def tracks(m):
    """Road wheels, belts with their links, skirts in plates."""
    for side in (-1, 1):
        x = side * 1.45
        belt = [(-3.1, 0.08), (2.5, 0.08), (3.45, 0.62), (3.35, 0.98), (2.9, 1.08)]
        belt += [(-3.0, 1.08), (-3.5, 0.85), (-3.5, 0.5)]
        for (a, b), (c, d) in zip(belt, belt[1:] + belt[:1]):
            n = max(1, round(math.hypot(c - a, d - b) / 0.24))
            for i in range(n):
                t = (i + 0.5) / n
                with m.at(x, a + (c - a) * t, b + (d - b) * t, 0, math.degrees(math.atan2(d - b, c - a))):
                    m.block(0, 0, -0.05, 0.58, 0.19, 0.10, 'rubber')
        for y in np.linspace(-2.6, 2.2, 6):
            m.rod((x - 0.24, y, 0.44), (x + 0.24, y, 0.44), 0.36, 'army_plain', 14)
        for i, y in enumerate(np.linspace(-2.75, 2.45, 7)):
            m.block(side * 1.79, y, 0.50 if i % 3 else 0.56, 0.09, 0.83, 0.64, 'army')


def hull(m):
    """Wedge-shaped bow, fenders with stowage, engine deck with grilles."""
    m.prism([(-3.35, 0.45), (2.6, 0.42), (3.45, 0.86), (2.35, 1.38), (-2.2, 1.40), (-3.45, 1.30)], -1.14, 1.14, 'army')
    for side in (-1, 1):
        m.block(side * 1.46, -0.15, 1.12, 0.68, 6.7, 0.11, 'army')
        m.block(side * 1.46, 3.28, 0.92, 0.66, 0.36, 0.24, 'army_plain', 0.03)
        for y, length in ((-2.5, 1.1), (-1.25, 1.0), (0.0, 1.1), (1.3, 1.1)):
            m.block(side * 1.50, y, 1.22, 0.50, length, 0.24, 'army' if side > 0 else 'army_plain', 0.03)
        m.rod((side * 0.95, 2.95, 1.12), (side * 0.95, 3.1, 1.12), 0.12, 'paint_white', 10)
        m.rod((side * 0.62, -3.3, 1.55), (side * 1.55, -3.3, 1.55), 0.27, 'army_plain', 14)  # drums
        m.rod((side * 1.0, -3.3, 1.55), (side * 1.1, -3.3, 1.55), 0.29, 'dark', 14)
        m.block(side * 0.85, -3.5, 0.85, 0.2, 0.1, 0.16, 'paint_red')
    for i in range(7):  # engine grilles
        m.block(0, -2.95 + i * 0.20, 1.39, 1.75, 0.10, 0.06, 'dark' if i % 2 else 'army_plain')
    m.block(1.15, -2.6, 1.2, 0.35, 0.9, 0.3, 'girder')
    for i in range(3):  # reactive plates on the bow
        for j in range(5):
            with m.at((j - 2) * 0.44, 2.52 + i * 0.29, 1.34 - i * 0.135, 0, -25):
                m.block(0, 0, 0, 0.40, 0.26, 0.09, 'army')
    m.rod((0, 1.85, 1.38), (0, 1.85, 1.46), 0.30, 'army_plain', 14)
    m.block(0, 2.14, 1.36, 0.42, 0.12, 0.12, 'glass')
    m.rod((-1.05, -3.62, 1.02), (1.05, -3.62, 1.02), 0.16, 'wood', 9)  # the log
    m.rod((-0.4, 3.25, 0.98), (0.5, 2.75, 1.27), 0.035, 'steel', 6)


def turret(m, z=TURRET_Z):
    """Low rounded turret in wedge plates, long gun with sleeve, machine gun, stowage, smoke tubes."""
    with m.at(0, 0, z):
        m.rod((0, 0, -0.02), (0, 0, 0.12), 1.02, 'dark', 22)
        outline = [(0.46, 1.50), (1.28, 0.72), (1.36, -0.35), (1.02, -1.25), (0.60, -1.58)]
        low = outline + [(-x, y) for x, y in outline[::-1]]
        m.loft(
            [[(x * k, y * k, h) for x, y in low] for k, h in ((0.86, 0.10), (1.0, 0.34), (0.93, 0.58), (0.72, 0.78))],
            'army',
        )
        for side in (-1, 1):  # wedge armour beside the gun, plates on the cheeks
            for i in range(4):
                a, b = np.array(outline[0]), np.array(outline[1])
                x, y = a + (b - a) * (i + 0.5) / 4
                with m.at(side * (x + 0.08), y + 0.10, 0.2, side * -43):
                    m.block(0, 0, 0, 0.27, 0.30, 0.36, 'army', 0.04)
            for i in range(3):
                with m.at(side * 1.33, 0.35 - i * 0.42, 0.2, side * (4 + 5 * i)):
                    m.block(0, 0, 0, 0.16, 0.38, 0.32, 'army_plain', 0.02)
            for i in range(4):
                a = math.radians(52 + i * 9)
                root = np.array((side * 1.2 * math.sin(a), 1.25 * math.cos(a) + 0.1, 0.56))
                m.rod(root, root + (side * 0.26 * math.sin(a), 0.26 * math.cos(a), 0.12), 0.055, 'dark', 7)
        gun(m)
        roof(m)


def gun(m):
    m.block(0, 1.42, 0.30, 0.66, 0.55, 0.44, 'army_plain', 0.05)
    m.rod((0, 1.5, 0.54), (0, 6.3, 0.60), 0.083, 'army_plain', 10)
    for a, b in ((1.7, 2.6), (2.68, 3.5), (4.25, 5.2)):  # thermal sleeve
        m.rod((0, a, 0.542), (0, b, 0.556), 0.112, 'canvas', 10)
    m.rod((0, 3.55, 0.57), (0, 4.2, 0.575), 0.155, 'army', 12)
    m.rod((0, 6.12, 0.60), (0, 6.35, 0.603), 0.11, 'dark', 10)


def roof(m):
    """Hatches, sights, the heavy machine gun, bustle rack with rolled canvas, aerials."""
    m.rod((0.45, -0.15, 0.72), (0.45, -0.15, 0.92), 0.37, 'army_plain', 16)
    m.rod((0.45, -0.15, 0.92), (0.45, -0.15, 0.95), 0.27, 'dark', 14)
    m.rod((-0.48, -0.10, 0.72), (-0.48, -0.10, 0.84), 0.32, 'army', 16)
    m.block(-0.45, 0.62, 0.70, 0.34, 0.40, 0.30, 'army_plain', 0.03)
    m.block(-0.45, 0.83, 0.78, 0.24, 0.04, 0.16, 'glass')
    m.rod((0.45, 0.20, 1.12), (0.45, 1.45, 1.20), 0.04, 'dark', 7)
    m.block(0.45, 0.05, 1.02, 0.14, 0.55, 0.17, 'dark')
    m.block(0.66, 0.0, 0.98, 0.22, 0.3, 0.22, 'army_plain')
    m.block(0, -1.72, 0.18, 1.9, 0.46, 0.36, 'army_plain', 0.04)
    m.rod((-0.85, -1.72, 0.64), (0.85, -1.72, 0.64), 0.16, 'canvas', 10)
    for x in (-0.45, 0.45):
        m.rod((x - 0.05, -1.72, 0.64), (x + 0.05, -1.72, 0.64), 0.175, 'dark', 10)
    for side in (-1, 1):
        m.rod((side * 0.75, -1.1, 0.6), (side * 0.85, -1.3, 2.4), 0.025, 'dark', 5)
    for x in (-0.14, 0.14):  # the mark by which their own aircraft know them
        m.block(x, -0.78, 0.77, 0.12, 0.62, 0.03, 'paint_white')


def tank():
    m = Model(5)
    tracks(m)
    hull(m)
    return m


def turret_model():
    m = Model(6)
    turret(m)
    return m


def wreck():
    """Burnt out, the turret thrown off and lying askew over the engine, wheels and rubble around."""
    whole = tank()
    broken = ruin(whole, (0, 0, 1.2), 5.5, seed=8, char=0.62)
    blown = turret_model()
    for piece in blown.pieces:
        piece.points = turned(piece.points, np.array((0, 0, TURRET_Z)), (-10, 11, -62)) + (0.35, -0.55, 0.06)
    broken.pieces += blown.pieces
    for piece in broken.pieces:
        piece.soot = 1.25  # above 1 the paint goes altogether
    with broken.at(0, 0, TURRET_Z - 0.04):  # the open ring
        broken.rod((0, 0, 0), (0, 0, 0.05), 1.0, 'dark', 22)
    broken.pieces[-1].soot = 1
    rubble(broken, 7, 9, 0.25, 60, ('dark', 'steel', 'army_plain', 'rubber'), size=0.35)
    scorch(broken, 4.6, stretch=1.25)
    return broken
