"""Steel halls of any size: warehouses, sheds, barracks, the factory. Their frame shows once the roof is gone."""

import math
from typing import NamedTuple

import numpy as np

from compounds.kinds import kind
from compounds.parts import army_truck, container, cooler, crate, drums, roller_door, soldier, window


class Hall(NamedTuple):
    """Half the width, the length along y, heights of eaves and ridge, spacing of the portals (metres); paints."""

    half: float
    length: float
    eave: float
    ridge: float
    bay: float
    wall: str = 'sheet_wall'
    roof: str = 'sheet'

    def height(self, x):
        """The roof's height at a distance from the ridge."""
        return self.ridge - (self.ridge - self.eave) * abs(x) / self.half

    def bays(self):
        return np.arange(-self.length / 2 + self.bay / 2, self.length / 2, self.bay)


def hall_frame(m, hall):
    """Steel portals at every bay, joined by purlins."""
    x, end = hall.half - 0.3, hall.length / 2
    with m.tagged('frame'):
        for y in np.arange(-end + 0.2, end + 0.1, hall.bay):
            for side in (-1, 1):
                m.rod((side * x, y, 0), (side * x, y, hall.eave - 0.3), 0.20, 'girder', 4)
                m.rod((side * x, y, hall.eave - 0.4), (0, y, hall.ridge - 0.4), 0.20, 'girder', 4)
        for x in np.linspace(-hall.half + 1, hall.half - 1, 8):
            z = hall.height(x) - 0.3
            for y in hall.bays():
                m.rod((x, y - hall.bay / 2, z), (x, y + hall.bay / 2, z), 0.10, 'girder', 4)


def hall_roof(m, hall, lights=True, fans=8.4):
    """Sheet panels with standing seams, roof lights, ridge cap, fans every so many metres, gutters."""
    reach, slope = hall.half + 0.5, math.atan((hall.ridge - hall.eave) / hall.half)
    panel = reach / math.cos(slope) / 3
    for side in (-1, 1):
        for bay, y in enumerate(hall.bays()):
            for row in range(3):
                x = reach * (row + 0.5) / 3
                light = lights and row == 1 and bay % 3 == 1
                with m.at(side * x, y, hall.height(x), roll=side * math.degrees(slope)):
                    with m.tagged('skin'):
                        m.block(
                            0,
                            0,
                            0,
                            panel + 0.06,
                            hall.bay,
                            0.18 if light else 0.12,
                            'paint_white' if light else hall.roof,
                        )
                    with m.tagged('detail'):
                        for seam in np.arange(-hall.bay / 2, hall.bay / 2 - 0.1, 1.4):
                            m.block(0, seam, 0.1, panel, 0.14, 0.08, hall.roof)
    with m.tagged('detail'):
        for y in hall.bays():
            m.block(0, y, hall.ridge + 0.02, 0.9, hall.bay + 0.05, 0.22, 'steel', 0.1)
            for side in (-1, 1):
                m.block(side * (reach + 0.05), y, hall.eave - 0.22, 0.28, hall.bay, 0.26, 'dark')
        for y in np.arange(-hall.length / 2 + fans / 2, hall.length / 2, fans):
            m.rod((0, y, hall.ridge + 0.2), (0, y, hall.ridge + 0.95), 0.55, 'steel', 14)
            m.rod((0, y, hall.ridge + 0.95), (0, y, hall.ridge + 1.3), 0.85, 'paint_white', 14, 0.25)


def hall_walls(m, hall, open_side=0):
    """Panels above a concrete plinth, stepped up to the ridge at the gables; open_side -1 or 1 leaves one side out."""
    low = 0.25 * min(hall.eave, 4.8)
    sides = [side for side in (-1, 1) if side != open_side]
    with m.tagged('skin'):
        for y in np.arange(-hall.length / 2 + 1.05, hall.length / 2, 2.1):
            for side in sides:
                m.block(side * hall.half, y, low, 0.16, 2.1, hall.eave - low, hall.wall)
                m.block(side * (hall.half + 0.08), y - 1.05, low, 0.12, 0.14, hall.eave - low - 0.2, 'steel')
        width = 2 * hall.half / round(hall.half / 1.1)
        for x in np.arange(-hall.half + width / 2, hall.half, width):
            for end in (-1, 1):
                top = hall.height(x) - 0.25 - low
                m.block(x, end * hall.length / 2, low, width, 0.16, top, hall.wall)
                m.block(x - width / 2, end * (hall.length / 2 + 0.08), low, 0.14, 0.12, top - 0.4, 'steel')
    with m.tagged('frame'):
        for side in sides:
            m.block(side * hall.half, 0, 0, 0.4, hall.length + 0.2, low, 'concrete')
        for end in (-1, 1):
            m.block(0, end * hall.length / 2, 0, 2 * hall.half, 0.4, low, 'concrete')


def hall_body(m, hall, **roof):
    with m.tagged('ground'):
        m.block(0, 0, 0, 2 * hall.half, hall.length, 0.12, 'dark')
    hall_frame(m, hall)
    hall_walls(m, hall)
    hall_roof(m, hall, **roof)


def dock(m, hall, length, doors, side=-1, paints=('paint_blue',)):
    """A loading platform along one side, with a canopy and a lamp at every door."""
    edge, face = side * hall.half, 'left' if side < 0 else 'right'
    with m.tagged('ground'):
        m.block(edge + side * 1.5, 0, 0, 3.0, length, 1.1, 'concrete')
        m.block(edge + side * 3.0, 0, 0.72, 0.2, length, 0.40, 'paint_yellow')
        for end in (-1, 1):
            for step in range(3):
                y = end * (length / 2 + 0.3 + step * 0.4)
                m.block(edge + side * 1.4, y, 0, 1.6, 0.4, 0.9 - step * 0.3, 'concrete')
    for number, y in enumerate(doors):
        roller_door(m, edge + side * 0.1, y, 1.1, 4.2, 4.0, face, paints[number % len(paints)])
        with m.tagged('detail'):
            m.block(edge + side * 1.3, y, 5.75, 2.6, 5.4, 0.16, 'paint_white')
            m.rod((edge, y + 3.6, 5.2), (edge + side * 0.6, y + 3.6, 5.1), 0.16, 'paint_yellow', 6)


BURNT_HALL = dict(blast=(2, 1, 8), reach=15, fallen=0.40, heap=170, paints=('sheet', 'dark', 'girder', 'wood'))


@kind('warehouse', (22, 42, 10), BURNT_HALL)
def warehouse(m):
    hall = Hall(11, 42, 7.0, 10.0, 4.2)
    hall_body(m, hall)
    dock(m, hall, 34, (-12.6, -4.2, 4.2, 12.6), -1, ('paint_blue', 'paint_blue', 'paint_red'))
    for y in (-10.5, 8.4):
        roller_door(m, 11.1, y, 0.1, 4.4, 4.8, 'right')
    roller_door(m, 0, -21.1, 0.1, 6.0, 5.4, 'front')
    for x in (-6.6, 6.6):
        window(m, x, -21.1, 4.2, 2.6, 1.0)
        window(m, x, 21.1, 4.2, 2.6, 1.0, 'back')
    crate(m, -12.3, -8.6, 1.1, 1.5, 1.5, 1.2)
    crate(m, -12.2, 8.5, 1.1, 1.3, 1.7, 1.0, 8, 'army_plain')
    soldier(m, -12.8, 0.2, 1.1, -70)


@kind('port_warehouse', (20, 40, 9), dict(BURNT_HALL, paints=('brick', 'dark', 'girder', 'wood')))
def port_warehouse(m):
    """Brick, with doors to the quay on its left and to the town on its right."""
    hall = Hall(10, 40, 6.4, 9.0, 4.0, 'brick')
    hall_body(m, hall)
    for side, face in ((-10.1, 'left'), (10.1, 'right')):
        for number, y in enumerate((-14, -4.7, 4.7, 14)):
            roller_door(m, side, y, 0.1, 4.0, 4.2, face, 'paint_red' if number == 1 else 'steel')
    roller_door(m, 0, -20.1, 0.1, 5, 5, 'front', 'steel')
    for x in (-6.4, 6.4):
        window(m, x, -20.1, 3.6, 2.4, 1.3)


@kind('vehicle_shed', (16, 30, 6), dict(BURNT_HALL, blast=(0, 3, 5), reach=11, heap=110))
def vehicle_shed(m):
    """Open towards its left side (-x): lorries stand under the roof with their noses out."""
    hall = Hall(8, 30, 5.0, 6.6, 5.0)
    with m.tagged('ground'):
        m.block(0, 0, 0, 16, 30, 0.12, 'roof_felt')
    hall_frame(m, hall)
    hall_walls(m, hall, open_side=-1)
    hall_roof(m, hall, lights=False)
    for y, paint in ((-12.5, 'army'), (-7.5, 'army_plain'), (2.5, 'army'), (7.5, 'army')):
        with m.at(-5.2, y, 0, -90):
            rear = army_truck(m, paint=paint)
            m.block(0, rear + 2.9, 1.0, 2.4, 5.4, 1.9, 'canvas', 0.12)


@kind('drone_store', (14, 20, 6), dict(BURNT_HALL, blast=(1, 0, 5), reach=10, heap=90))
def drone_store(m):
    hall = Hall(7, 20, 4.4, 6.2, 4.0, 'army_plain')
    hall_body(m, hall, lights=False)
    roller_door(m, 0, -10.1, 0.1, 7.5, 4.0, 'front', 'steel')
    for y in (-5, 1, 7):
        window(m, -7.1, y, 2.2, 1.8, 0.9, 'left')
        window(m, 7.1, y, 2.2, 1.8, 0.9, 'right')
    crate(m, -5.4, -11.2, 0, 2.6, 1.2, 1.0, 5)


@kind('barracks', (10, 24, 5), dict(BURNT_HALL, blast=(1, 2, 4), reach=9, heap=90, paints=('plaster', 'dark', 'wood')))
def barracks(m):
    """A long hut with a window in every bay, doors at both ends, stove pipes, a bench in front."""
    hall = Hall(4.6, 23.8, 3.2, 5.0, 3.4, 'plaster', 'brick')
    hall_body(m, hall, lights=False, fans=30)
    for y in hall.bays():
        window(m, -4.7, y, 1.35, 1.3, 1.15, 'left')
        window(m, 4.7, y, 1.35, 1.3, 1.15, 'right')
    with m.tagged('detail'):
        for end in (-1, 1):
            m.block(0, end * 12.0, 0.15, 1.4, 0.14, 2.2, 'paint_blue')
            m.block(0, end * 12.7, 2.5, 2.6, 1.5, 0.14, 'paint_white')
        for y in (-6.8, 3.4):
            m.rod((1.6, y, 4.0), (1.6, y, 5.8), 0.16, 'dark', 8)
    crate(m, -5.6, -8, 0, 2.2, 0.6, 0.5, 90)
    soldier(m, -5.8, -3, 0, -60)
    soldier(m, -6.3, -4.2, 0, 120)


@kind('factory_hall', (40, 60, 14), dict(BURNT_HALL, blast=(4, -4, 10), reach=24, heap=380))
def factory_hall(m):
    """Two naves side by side, offices along the front, a chimney and silos behind."""
    nave = Hall(9.8, 60, 8.6, 12.4, 5.0)
    for x in (-9.9, 9.9):
        with m.at(x):
            hall_body(m, nave, fans=12)
            roller_door(m, 0, -30.1, 0.1, 7.0, 6.0, 'front', 'paint_blue')
            for side in (-6.6, 6.6):
                window(m, side, -30.1, 6.2, 3.4, 1.3)
    for y in np.arange(-25, 26, 10):
        roller_door(m, -19.8, y, 0.1, 5.0, 5.0, 'left', 'paint_red' if y == -5 else 'paint_blue')
        window(m, 19.8, y, 4.2, 5.2, 1.6, 'right')
    m.rod((15, 25, 0), (15, 25, 22), 1.3, 'brick', 20, 0.9)
    m.rod((15, 25, 19), (15, 25, 20), 1.08, 'paint_white', 20)
    with m.tagged('detail'):
        for y in (-22, -17, 2):
            cooler(m, 0, y, 8.7, 2.6, 3.2, 1.6)
    for x in (-15, -11):
        container(m, x, -34, 0, 90, 'paint_red' if x == -15 else 'paint_blue')
    drums(m, 6, -33, 6)
