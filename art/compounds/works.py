"""Bunkers, shelters, masts, tanks, the harbour's walls and its patrol boat."""

import math

import numpy as np

from common.model import Model
from common.ruins import rubble
from compounds.kinds import GUN_SCALE, kind, twin_cannon
from compounds.layout import HESCO, QUAY
from compounds.parts import (
    container,
    cooler,
    crate,
    drums,
    lattice,
    mast,
    railing,
    roller_door,
    sandbags,
    soldier,
    tank_shell,
    window,
)

BURNT_BUNKER = dict(reach=11, fallen=0.55, heap=150, paints=('concrete', 'dark', 'earth', 'concrete'))

# ---------------------------------------------------------------- bunkers


def bunker(m, width, length, height, rise=1.2):
    """A thick slab in panels on a concrete box, with earth heaped against its sides and back."""
    with m.tagged('ground'):
        for side in (-1, 1):
            with m.at(side * width / 2):
                m.prism(
                    [
                        (-length / 2 + 2, 0),
                        (length / 2, 0),
                        (length / 2 - 1, height * 0.55),
                        (-length / 2 + 3, height * 0.55),
                    ],
                    -1.6,
                    1.6,
                    'turf',
                )
        m.block(0, 0, 0, width - 1, length - 1, 0.2, 'dark')
    with m.tagged('frame'):
        for side in (-1, 1):
            m.block(side * (width / 2 - 0.8), 0, 0, 0.8, length - 1.6, height - 0.9, 'concrete')
            m.block(0, side * (length / 2 - 0.8), 0, width - 2.4, 0.8, height - 0.9, 'concrete')
    columns, rows = round(width / 3), round(length / 3)
    with m.tagged('skin'):
        for i in range(columns):
            for j in range(rows):
                x, y = (i + 0.5 - columns / 2) * width / columns, (j + 0.5 - rows / 2) * length / rows
                inner = 0 < i < columns - 1 and 0 < j < rows - 1
                m.block(x, y, height - 0.9, width / columns, length / rows, 0.9 + rise * inner, 'camouflaged')


def blast_door(m, y, width=3.4, height=2.9):
    """A recessed steel door with a yellow sill between wing walls."""
    with m.tagged('skin'):
        m.block(0, y - 0.1, 0, width + 1.6, 0.5, height + 0.8, 'concrete')
        for side in (-1, 1):
            m.block(side * width / 4, y - 0.42, 0.1, width / 2 - 0.06, 0.2, height, 'paint_blue')
            m.block(side * (width / 2 + 1.2), y - 1.6, 0, 0.6, 3.2, 2.2, 'concrete')
    m.block(0, y - 1.2, 0, width, 2.0, 0.08, 'paint_yellow')


@kind('hq_bunker', (18, 22, 5), dict(BURNT_BUNKER, blast=(1, -2, 4)))
def hq_bunker(m):
    """The command post: low, netted, bristling with aerials."""
    bunker(m, 15, 20, 3.6, 0.9)
    blast_door(m, -10)
    for x, y in ((-3.6, 5.2), (3.8, 4.6)):
        cooler(m, x, y, 4.5, 2.0, 1.6, 1.1)
    for x, y, h in ((-4.8, -5.5, 6.5), (4.9, -6.0, 8.0), (0, 7.0, 5.0)):
        mast(m, x, y, 4.4, h, 1.6)
    with m.at(1.2, 0.6, 5.0, 150, 35), m.tagged('detail'):
        m.lathe([(0.3, -0.5), (0.25, 0), (1.2, 0.28), (1.75, 0.78), (1.62, 0.78), (1.1, 0.4)], 'paint_white', 20)
    with m.at(5.2, -11.2):
        sandbags(m, 1.5, 3, 90)
        soldier(m, 0, 0)


@kind('deep_bunker', (24, 30, 5), dict(BURNT_BUNKER, blast=(0, 0, 4), reach=15, heap=260))
def deep_bunker(m):
    """The strongest of all: a double slab, a wide portal, air shafts."""
    bunker(m, 22, 28, 4.2, 1.6)
    blast_door(m, -14, 6.0, 3.6)
    for x in (-6.5, 0, 6.5):
        with m.tagged('detail'):
            m.rod((x, 7, 5.6), (x, 7, 7.4), 0.7, 'steel', 14)
            m.rod((x, 7, 7.4), (x, 7, 7.9), 1.15, 'army_plain', 14, 0.4)
    for x in (-7.5, 7.5):
        m.block(x, -8, 5.0, 2.4, 2.4, 1.6, 'concrete', 0.3)
        m.block(x, -9.15, 5.8, 1.6, 0.2, 0.35, 'dark')
    mast(m, 8.6, 9.5, 5.0, 8, 1.8)


@kind('has', (24, 28, 9), dict(BURNT_BUNKER, blast=(2, -2, 8), reach=14, heap=220))
def has(m):
    """A hardened shelter: an arch of thick concrete segments, its steel doors slid apart."""
    segments, rows, radius = 13, 7, 11.0
    with m.tagged('ground'):
        m.block(0, -1, 0, 21, 28, 0.1, 'dark')
    with m.tagged('skin'):
        for j in range(rows):
            y = -12 + (j + 0.5) * 24 / rows
            for i in range(segments):
                angle = math.pi * (i + 0.5) / segments
                x, z = radius * math.cos(angle), 8.4 * math.sin(angle) ** 0.85
                with m.at(x, y, z - 0.5, roll=math.degrees(math.atan2(x / radius, math.sin(angle) * 1.2))):
                    m.block(0, 0, 0, 3.1, 24 / rows + 0.02, 0.8, 'camouflaged')
        for x in np.arange(-9.5, 10, 1.9):
            m.block(x, 11.8, 0, 1.9, 0.7, 8.4 * math.sqrt(max(0.05, 1 - (x / 11) ** 2)), 'concrete')
        for side in (-1, 1):
            for i in range(3):
                m.block(side * (7.6 + i * 2.0), -12.9, 0, 1.9, 0.7, 6.4 - i * 0.9, 'paint_blue')
            m.block(side * 10.6, -13.6, 0, 0.9, 2.0, 4.2, 'concrete')
    m.block(0, -12.9, 0.02, 22, 0.5, 0.12, 'paint_yellow')
    for x in (-8.4, 8.4):
        crate(m, x, -15.2, 0, 1.8, 1.2, 1.0, 10, 'army_plain')


# ---------------------------------------------------------------- masts and towers


def broken_mast():
    """The mast snapped above its first sections, the rest across the yard."""
    m = Model(4)
    mast_foot(m)
    lattice(m, (0, 0, 0.5), (0.4, 0.2, 7), 1.5, 4, 'paint_red', 0.12)
    lattice(m, (0.6, 0.3, 6.6), (9.5, -5.5, 0.9), 1.4, 7, 'paint_white', 0.12)
    for piece in m.pieces:
        piece.soot = float(np.clip(m.random.normal(0.65, 0.2), 0.3, 1))
    rubble(m, 5, 5, 0.6, 30, ('steel', 'dark', 'concrete'), size=0.5)
    return m


def mast_foot(m):
    with m.tagged('ground'):
        m.block(0, 0, 0, 5, 5, 0.4, 'concrete')
    m.block(-1.6, -1.4, 0.4, 1.4, 1.6, 1.9, 'army_plain')
    cooler(m, -1.6, 0.6, 0.4, 1.2, 1.2, 1.0)


@kind('comms_mast', (5, 5, 25), broken_mast)
def comms_mast(m):
    """A lattice in red and white bands with drums and dipoles."""
    mast_foot(m)
    for i in range(6):
        lattice(
            m,
            (0, 0, 0.4 + i * 3.7),
            (0, 0, 0.4 + (i + 1) * 3.7),
            1.5 - 0.08 * i,
            2,
            'paint_white' if i % 2 else 'paint_red',
            0.12,
        )
    mast(m, 0, 0, 22.4, 4.0, 1.8)
    for z, turn in ((21, 20), (18.6, 140), (15.4, -60)):
        with m.at(0, 0, z, turn):
            m.rod((0, -0.9, 0), (0, -1.5, 0), 0.85, 'paint_white', 16)
            m.rod((0, -1.5, 0), (0, -1.56, 0), 0.7, 'steel', 16)


@kind('control_tower', (8, 8, 20), dict(BURNT_BUNKER, blast=(1, -1, 15), reach=12, heap=60))
def control_tower(m):
    """A shaft in storeys under a glass cab."""
    for z in range(0, 15, 3):
        with m.tagged('skin'):
            for side in (-1, 1):
                m.block(side * 2.4, 0, z, 0.4, 5.2, 3, 'plaster')
                m.block(0, side * 2.4, z, 4.4, 0.4, 3, 'plaster')
        with m.tagged('frame'):
            m.block(0, 0, z + 2.7, 4.6, 4.6, 0.25, 'concrete')
            for x, y in ((-2, -2), (2, -2), (2, 2), (-2, 2)):
                m.rod((x, y, z), (x, y, z + 3), 0.32, 'concrete', 4)
        window(m, 0, -2.6, z + 0.9, 1.6, 1.3)
    m.block(0, 0, 15, 7.4, 7.4, 0.5, 'concrete')
    with m.tagged('skin'):
        m.block(0, 0, 15.5, 5.6, 5.6, 0.9, 'paint_white')
        m.block(0, 0, 16.4, 5.9, 5.9, 1.7, 'glass', -0.25)
        m.block(0, 0, 18.1, 7.0, 7.0, 0.4, 'paint_red')
    railing(m, [(-3.6, -3.6, 15.5), (3.6, -3.6, 15.5), (3.6, 3.6, 15.5), (-3.6, 3.6, 15.5), (-3.6, -3.6, 15.5)])
    mast(m, 1.8, 1.8, 18.5, 5, 1.6)


def early_warning_turret(m):
    """A reflector 9 m wide of bars on curved ribs, with its row of horns."""
    m.rod((0, 0, -0.9), (0, 0, 0.5), 0.7, 'steel', 14)
    for x in np.linspace(-4.4, 4.4, 12):
        y = 1.5 - 0.075 * x * x
        m.rod((x, y, 0.6), (x, y - 0.5, 4.6), 0.09, 'paint_white', 4)
    for z in np.linspace(0.7, 4.5, 8):
        points = [(x, 1.5 - 0.075 * x * x - 0.125 * (z - 0.6), z) for x in np.linspace(-4.5, 4.5, 9)]
        for a, b in zip(points, points[1:]):
            m.rod(a, b, 0.085, 'paint_white', 4)
    for side in (-1, 1):
        m.rod((side * 0.5, 0, 0.4), (side * 0.5, -2.6, 1.6), 0.11, 'paint_red', 6)
    m.block(0, -2.7, 1.4, 3.2, 0.4, 0.5, 'paint_red')


@kind(
    'ew_radar',
    (8, 8, 12),
    dict(BURNT_BUNKER, blast=(0, 0, 5), reach=7, heap=50),
    turret=early_warning_turret,
    pivot=(0, 0, 7.6),
    barrel=0,
)
def ew_radar(m):
    """A braced steel tower on an equipment room."""
    with m.tagged('skin'):
        for side in (-1, 1):
            m.block(side * 2.8, 0, 0.2, 0.3, 6, 3.0, 'plaster')
            m.block(0, side * 2.8, 0.2, 5.3, 0.3, 3.0, 'plaster')
        m.block(0, 0, 3.2, 6.4, 6.4, 0.3, 'concrete')
    with m.tagged('ground'):
        m.block(0, 0, 0, 8, 8, 0.2, 'concrete')
    lattice(m, (0, 0, 3.5), (0, 0, 6.6), 2.4, 2, 'paint_red', 0.16)
    m.block(0, 0, 6.6, 3.6, 3.6, 0.2, 'steel')
    railing(m, [(-1.8, -1.8, 6.8), (1.8, -1.8, 6.8), (1.8, 1.8, 6.8), (-1.8, 1.8, 6.8), (-1.8, -1.8, 6.8)])
    roller_door(m, 0, -3.0, 0.2, 1.6, 2.2, 'front')
    cooler(m, 2.0, 2.0, 3.5)


# ---------------------------------------------------------------- fuel and freight


@kind('fuel_tank_big', (14, 14, 9), dict(blast=(1, -1, 10), reach=8, fallen=0.5, heap=70, char=0.75))
def fuel_tank_big(m):
    """An upright tank in rings of plates, with a stair, in its bund."""
    with m.tagged('ground'):
        m.block(0, 0, 0, 14, 14, 0.15, 'concrete')
        for side in (-1, 1):
            m.block(side * 6.85, 0, 0.15, 0.3, 14, 1.0, 'concrete')
            m.block(0, side * 6.85, 0.15, 13.4, 0.3, 1.0, 'concrete')
    plates = 18
    with m.tagged('skin'):
        for course in range(4):
            for i in range(plates):
                with m.at(0, 0, 0.2 + course * 2, 360 * (i + 0.5 * (course % 2)) / plates):
                    m.block(
                        0,
                        -5.1,
                        0,
                        2 * 5.1 * math.tan(math.pi / plates) + 0.05,
                        0.16,
                        2.0,
                        'paint_red' if course == 2 else 'paint_white',
                    )
        for i in range(plates):
            a, b = (2 * math.pi * k / plates for k in (i, i + 1))
            wedge = [
                (0, 0, 8.9),
                (5.2 * math.cos(a), 5.2 * math.sin(a), 8.15),
                (5.2 * math.cos(b), 5.2 * math.sin(b), 8.15),
            ]
            m.loft([[(x, y, z - 0.1) for x, y, z in wedge], wedge], 'paint_white')
    with m.tagged('detail'):
        for i in range(26):
            a = math.radians(-150 + i * 5)
            m.block(5.7 * math.cos(a), 5.7 * math.sin(a), 0.4 + i * 0.3, 0.6, 0.6, 0.1, 'paint_yellow')
        m.rod((0, 0, 8.8), (0, 0, 9.4), 0.5, 'steel', 12)
        m.rod((-5, -3.5, 0.7), (-6.8, -5, 0.7), 0.2, 'paint_red', 8)
    ring = [(5.1 * math.cos(a), 5.1 * math.sin(a), 8.15) for a in np.linspace(0, 2 * math.pi, 13)]
    railing(m, ring, 0.9)


@kind('fuel_point', (6, 10, 4), dict(blast=(0, 0, 2), reach=6, fallen=0.5, heap=36, char=0.75))
def fuel_point(m):
    """Two pumps under a roof, a small tank behind."""
    with m.tagged('ground'):
        m.block(0, 0, 0, 6, 10, 0.15, 'concrete')
    for y in (-3.8, 0.2):
        m.rod((0, y, 0.15), (0, y, 3.6), 0.16, 'paint_white', 8)
        with m.tagged('detail'):
            m.block(0, y + 1.0, 0.15, 0.8, 0.6, 1.5, 'paint_red')
            m.block(0, y + 1.0, 1.2, 0.84, 0.3, 0.3, 'paint_white')
    with m.tagged('skin'):
        for i in range(3):
            m.block(0, -4.0 + i * 2.0, 3.6, 5.4, 2.0, 0.3, 'paint_white')
        m.block(0, -5.05, 3.5, 5.5, 0.12, 0.5, 'paint_red')
    with m.at(0, 3.6, 1.5, 90):
        tank_shell(m, 5.4, 1.1)
    drums(m, 2.0, 1.4)


@kind('containers', (12, 12, 5), dict(blast=(1, 0, 2), reach=8, fallen=0.6, heap=50, char=0.6))
def containers(m):
    """Two layers of boxes of the port."""
    paints = ('paint_blue', 'girder', 'paint_red', 'army_plain', 'paint_white', 'paint_blue', 'paint_yellow', 'girder')
    for i in range(4):
        for j in range(2):
            container(m, -4.0 + i * 2.65, -3.2 + j * 6.4, 0, m.random.normal(0, 0.8), paints[(i + 3 * j) % 8])
    for n, (i, j) in enumerate(((0, 0), (1, 0), (2, 1), (0, 1))):
        container(m, -4.0 + i * 2.65, -3.2 + j * 6.4, 2.62, m.random.normal(0, 1.2), paints[(n * 3 + 2) % 8])


# ---------------------------------------------------------------- walls and water


@kind('hesco', (HESCO, 1.5, 2.2))
def hesco(m):
    """Seven wire baskets lined with cloth and filled with earth, along x."""
    size = HESCO / 7
    for i in range(7):
        x = (i - 3) * size
        m.block(x, 0, 0, size - 0.06, 1.4, 2.0 + m.random.normal(0, 0.04), 'sandbag', 0.04)
        m.block(x, 0, 1.95, size - 0.3, 1.15, 0.2, 'earth', 0.2)
        m.block(x - size / 2, -0.72, 0, 0.1, 0.08, 2.0, 'steel')


@kind('quay', (QUAY, 4, 2))
def quay(m):
    """A stretch of quay wall along x, its face to the water, with bollards and tyres as fenders."""
    for i in range(5):
        m.block((i - 2) * QUAY / 5, 0, 0, QUAY / 5, 3.2, 0.7, 'concrete')
    m.block(0, -1.5, 0.7, QUAY, 0.35, 0.16, 'paint_yellow')
    for x in np.arange(-8.5, 9, 4.25):
        m.rod((x, -0.8, 0.7), (x, -0.8, 1.2), 0.24, 'dark', 10, 0.32)
        m.rod((x + 2, -1.62, 0.25), (x + 2, -1.9, 0.25), 0.5, 'rubber', 14)


@kind('pier', (6, 26, 2))
def pier(m):
    """Planks on piles, running out from the land (+y) to the water."""
    for y in np.arange(-12.6, 13, 0.6):
        m.block(0, y, 0.9, 4.2 + m.random.normal(0, 0.05), 0.54, 0.16, 'wood')
    for y in np.arange(-12, 13, 4):
        for side in (-1, 1):
            m.rod((side * 2.1, y, -0.2), (side * 2.1, y, 1.7), 0.24, 'girder', 8)
    crate(m, -1.1, 6, 1.06)
    drums(m, 1.0, -5, 2)


def boat_gun(m):
    with m.at(scale=GUN_SCALE * 0.9):
        twin_cannon(m)


@kind(
    'patrol_boat',
    (6, 24, 8),
    dict(blast=(0, 2, 3), reach=9, fallen=0.5, sag=0.7, heap=30, char=0.7),
    turret=boat_gun,
    pivot=(0, -6.2, 3.0),
    barrel=4.1,
    afloat=True,
)
def patrol_boat(m):
    """A fast gunboat from the waterline up: hull, deckhouse, bridge, mast."""
    rings = []
    for y in np.linspace(-11.5, 11.5, 24):
        t = (11.5 - y) / 23  # 0 at the stern, 1 at the bow
        beam = max(0.05, 2.9 * (1 - max(0, (t - 0.45) / 0.55) ** 2.3))
        deck = 1.4 + 1.1 * max(0, (t - 0.35) / 0.65) ** 1.7
        rings.append([(-beam * 0.86, y, 0), (-beam, y, deck), (beam, y, deck), (beam * 0.86, y, 0)])
    m.loft(rings, 'steel')
    m.block(0, 2.0, 1.35, 3.6, 8.0, 2.0, 'army_plain', 0.1)
    m.block(0, -0.2, 3.3, 3.1, 3.8, 1.7, 'paint_white', 0.2)
    m.block(0, -0.3, 3.9, 3.0, 3.9, 0.6, 'glass')
    m.block(0, -0.2, 5.0, 3.3, 4.1, 0.14, 'steel')
    mast(m, 0, 1.4, 5.0, 3.6, 2.2)
    m.rod((0, -0.4, 5.1), (0, -0.4, 5.7), 0.5, 'paint_white', 16, 0.35)
    for side in (-1, 1):
        m.rod((side * 1.5, 8.2, 1.9), (side * 1.5, 4.8, 2.4), 0.42, 'army_plain', 12)
        railing(m, [(side * 2.6, 11, 1.4), (side * 2.75, 3, 1.4), (side * 2.7, -2, 1.5)], 0.9, 'paint_white')
    crate(m, 0, 9.6, 1.4, 2.2, 1.5, 0.8, 0, 'army_plain')
