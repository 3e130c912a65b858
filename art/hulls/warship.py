"""The enemy's warship: a missile corvette of 98 metres with gun, launcher cells, tower mast and helicopter deck."""

import math

import numpy as np

from common.model import Model
from hulls.plating import Hull, dinghy, dome, facet, facets, hull_number, lap, letters, ring, tower

HULL = Hull(
    [
        (-49, 5.6, 5.1, 4.6, 2.6),
        (-40, 6.3, 5.9, 4.6, 3.6),
        (-15, 6.8, 6.5, 4.8, 4.2),
        (8, 6.8, 6.3, 5.1, 4.4),
        (22, 6.1, 4.9, 5.7, 4.4),
        (34, 4.4, 2.7, 6.6, 4.3),
        (43, 2.3, 0.95, 7.6, 4.0),
        (49, 0.12, 0.05, 8.4, 1.0),
    ],
    rake=4.5,
)
POINTS = {'cannon': (0, 41.6, 9.3), 'sam': (0, 23.6, 7.2), 'wake': (0, -49.5, 0)}  # muzzle, cells, stern


def hull(m):
    HULL.skin(m, lambda y: -0.98 * float(HULL.curves[3](y)), -0.5, 'bottom', 6)
    HULL.skin(m, -0.5, 0.75, 'boot', 3)
    HULL.skin(m, 0.75, HULL.deck, 'hull', 5)
    HULL.skin(m, lambda y: HULL.deck(y) - 0.22, lambda y: HULL.deck(y) + 0.20, 'pale', 2, 0.05)
    HULL.plank(m, 'deck', start=12)
    HULL.plank(m, 'flight_deck', end=-16)
    HULL.plank(m, 'deck', start=-17, end=13)
    lap(m, HULL, 0.9)
    hull_number(m, HULL, '431', 30, 3.6, 3.6, 'paint_white')
    for side in (-1, 1):  # openings, scuppers with their rust, the anchor
        for y in (-44, -37, -24):
            m.block(side * HULL.half(y, 3.2), y, 2.6, 0.24, 2.6, 1.1, 'dark')
        for y in (-30, -22.7, -15, -8.1, -0.8, 6.5, 13.8, 21.1, 38.2):
            m.block(side * (HULL.half(y, 3) + 0.03), y, 1.2, 0.16, 0.3, 2.6, 'girder')
        y = 41.5
        m.block(side * (HULL.half(y, 5.4) + 0.1), y, 4.3, 0.5, 1.5, 1.7, 'dark')


def gun(m, y=35.6):
    """A faceted turret with a long barrel on its ring."""
    z = HULL.deck(y) + 0.05
    with m.at(0, y, z):
        m.rod((0, 0, 0), (0, 0, 0.5), 2.3, 'hatch', 22)
        facet(m, (-1.7, 1.7, -2.3, 1.9, 0.5), (-1.0, 1.0, -1.7, 0.5, 2.9), 'house')
        m.block(0, 1.35, 1.35, 0.9, 1.0, 0.9, 'dark', 0.1)
        m.rod((0, 1.2, 1.9), (0, 6.0, 2.5), 0.21, 'pale', 8, 0.15)
        m.rod((0, 1.4, 1.93), (0, 3.0, 2.12), 0.34, 'hatch', 8)
        m.block(-0.55, -0.9, 2.9, 0.5, 0.7, 0.12, 'dark')


def foredeck(m):
    for side in (-1, 1):  # breakwater, capstans, chains, bollards
        with m.at(side * 1.35, 40.6, HULL.deck(40.6), side * 24):
            m.block(0, 0, 0, 2.9, 0.22, 0.95, 'pale')
        m.rod((side * 0.9, 43.2, HULL.deck(43)), (side * 0.9, 43.2, HULL.deck(43) + 0.9), 0.42, 'pale', 12)
        m.rod((side * 0.75, 43.6, HULL.deck(44) + 0.1), (side * 0.42, 46, HULL.deck(46) + 0.1), 0.13, 'dark', 5)
        for y in (45.2, 31, 20.5, -20, -46):
            x = side * (HULL.half(y) - 0.65)
            m.block(x, y, HULL.deck(y), 0.4, 1.2, 0.5, 'dark')
    m.rod((0, 48.2, HULL.deck(48)), (0, 48.7, HULL.deck(48) + 3), 0.09, 'pale', 5)
    m.block(0, 41.9, HULL.deck(42), 1.1, 1.1, 0.3, 'hatch')


def cells(m, y0=20.4, rows=4, columns=8):
    """Vertical launcher: a raised plinth of lids with light frames and an exhaust strip."""
    length = rows * 1.65
    z = HULL.deck(y0 + length / 2) + 0.05
    m.block(0, y0 + length / 2, z, 7.8, length + 0.8, 0.85, 'pale', 0.15)
    for i in range(columns):
        for j in range(rows):
            x, y = (i - (columns - 1) / 2) * 0.92, y0 + (j + 0.5) * 1.65
            m.block(x, y, z + 0.85, 0.72, 1.32, 0.13, 'hatch' if (i * 5 + j * 3) % 7 else 'house')
    for side in (-1, 1):
        m.block(side * 4.7, y0 + length / 2, z, 0.7, 3.2, 1.1, 'hatch', 0.1)


def superstructure(m):
    """Hull-wide house with leaning sides, bridge, hangar."""
    facet(m, (-6.5, 6.5, -29, 18.6, 4.5), (-5.5, 5.5, -28.6, 15.8, 9.6), 'house')
    for y, length in ((-22.1, 12.6), (-9.0, 13.2), (6.6, 17.6)):  # roof plating in other tones, seams between
        m.block(0, y, 9.56, 10.7, length, 0.10, 'hatch')
    facet(m, (-5.9, 5.9, 3.2, 15.2, 9.6), (-5.1, 5.1, 3.8, 12.6, 13.4), 'house')
    m.block(0, 8.1, 13.38, 9.6, 8.2, 0.10, 'hatch')
    for i in range(9):  # bridge windows on the leaning front, then on the sides
        x = (i - 4) * 1.14
        facet(m, (x - 0.46, x + 0.46, 13.0, 14.2, 11.4), (x - 0.44, x + 0.44, 13.0, 13.52, 12.6), 'glass')
    for x in (-3.9, 3.9):  # doors, lockers and a ladder on the sloping front
        m.block(x, 18.1, 5.6, 1.0, 0.5, 2.0, 'dark')
        m.block(x * 0.62, 17.5, 6.9, 1.5, 0.5, 0.7, 'hatch')
    m.block(0, 17.25, 5.6, 0.5, 0.9, 3.6, 'pale')
    for y in (12.3, 10.9, 9.5, 8.1):
        facets(m, (5, 5.62, y - 0.5, y + 0.5, 11.4), (5, 5.37, y - 0.5, y + 0.5, 12.6), 'glass')
    facets(m, (5, 7.1, 10.6, 13.2, 9.7), (5, 7.2, 10.6, 13.2, 10.9), 'house')
    for side in (-1, 1):
        m.block(side * 6.1, 11.9, 10.9, 1.8, 2.2, 0.08, 'deck')
        for y in (-24, -13, -1.5, 4.5):  # doors and red hose boxes along the walls
            m.block(side * 6.2, y, 5.2, 0.34, 1.1, 2.1, 'dark')
            m.block(side * 6.1, y + 1.5, 6.1, 0.4, 0.6, 0.7, 'paint_red')


def mast(m, x=0, y=6.4, z=13.4):
    """The tower mast with flat panels, a search radar, yards and whips."""
    facet(m, (-2.6, 2.6, y - 2.9, y + 2.9, z), (-1.5, 1.5, y - 1.7, y + 1.7, z + 6.4), 'house')
    facet(m, (-1.9, 1.9, y - 2.1, y + 2.1, z + 6.4), (-1.5, 1.5, y - 1.7, y + 1.7, z + 8.2), 'pale')
    for side in (-1, 1):
        m.rod((0, y, z + 9.2), (side * 4.3, y - 0.6, z + 9.6), 0.14, 'pale', 5)
        m.rod((side * 4.1, y - 0.6, z + 8.7), (side * 4.1, y - 0.6, z + 11.2), 0.10, 'pale', 5)
        m.rod((side * 2.3, y - 0.3, z + 9.2), (side * 2.3, y - 0.3, z + 10.6), 0.16, 'dark', 5)
    facets(m, (1.5, 2.35, y - 1.3, y + 1.3, z + 2.2), (1.2, 1.95, y - 1.1, y + 1.1, z + 4.8), 'hatch')
    facet(m, (-1.2, 1.2, y + 1.5, y + 2.45, z + 2.2), (-1.0, 1.0, y + 1.2, y + 2.05, z + 4.8), 'hatch')
    m.rod((0, y, z + 8.2), (0, y, z + 13.8), 0.24, 'pale', 8, 0.10)
    with m.at(0, y + 1.0, z + 8.2, 28):  # the turning aerial
        m.rod((0, 0, 0), (0, 0, 0.8), 0.35, 'hatch', 10)
        m.block(0, 0, 0.7, 5.0, 0.5, 1.1, 'pale', 0.08)
        m.block(0, -0.4, 0.9, 3.6, 0.3, 0.5, 'dark')
    m.rod((0, y, z + 12.2), (0, y, z + 12.9), 0.45, 'hatch', 10)


def funnel(m, y=-9.5, z=9.6):
    top = tower(m, 0, y, z, 6.6, 7.6, 4.4, 'house', 0.95, 0.5)
    m.block(0, y - 0.5, top - 0.02, 4.5, 5.5, 0.5, 'boot', 0.2)
    for x in (-1.0, 1.0):
        for dy in (-1.2, 1.2):
            m.rod((x, y - 0.5 + dy, top + 0.3), (x, y - 0.7 + dy, top + 1.1), 0.72, 'torn', 12, 0.66)
            m.rod((x, y - 0.7 + dy, top + 1.1), (x, y - 0.7 + dy, top + 1.13), 0.52, 'boot', 12)
    for side in (-1, 1):
        for i in range(4):
            m.block(side * 3.1, y - 1.8 + i * 1.2, z + 0.8, 0.34, 0.8, 1.5, 'dark')


def box_launchers(m, z=9.65):
    """Two crossed banks of four sea-skimming missiles in ribbed tubes."""
    for y, side in ((-2.9, 1), (0.6, -1)):
        with m.at(0, y, z + 0.5, side * 90), m.at(pitch=16):
            for i in range(2):
                for j in range(2):
                    x, up = (i - 0.5) * 1.16, j * 1.1 + 0.5
                    m.rod((x, -3.6, up), (x, 3.6, up), 0.50, 'pale', 10)
                    for end in (-3.65, 3.65):
                        m.rod((x, end - 0.05, up), (x, end + 0.05, up), 0.42, 'boot' if end > 0 else 'paint_red', 10)
                    for rib in (-2.2, 0, 2.2):
                        m.rod((x, rib - 0.1, up), (x, rib + 0.1, up), 0.58, 'house', 10)
        m.block(0, y, z, 4.6, 1.6, 1.0, 'hatch')


def close_guns(m, z=9.65):
    """A fast-firing gun on the hangar, decoy tubes and satellite domes."""
    with m.at(0, -24.8, z):
        m.rod((0, 0, 0), (0, 0, 0.7), 1.4, 'hatch', 18)
        facet(m, (-1.0, 1.0, -1.0, 1.0, 0.7), (-0.7, 0.7, -0.8, 0.6, 2.5), 'pale')
        m.rod((0, -0.7, 1.5), (0, -3.0, 1.9), 0.22, 'dark', 8)
        dome(m, 0, 0.2, 2.4, 0.62)
    for side in (-1, 1):
        dome(m, side * 3.7, -17.2, z, 1.25)
        dome(m, side * 4.2, 3.7, 13.4, 0.75)
        m.block(side * 3.9, -21, z, 1.6, 1.6, 0.5, 'hatch')
        for i in range(3):
            m.rod((side * 3.4, -21.5 + i * 0.5, z + 0.5), (side * 4.6, -21.5 + i * 0.5, z + 1.5), 0.2, 'dark', 6)
        for i in range(3):  # life rafts
            y = -15 + i * 1.75
            m.rod((side * 5.0, y - 0.7, z + 0.35), (side * 5.0, y + 0.7, z + 0.35), 0.42, 'paint_white', 10)


def boat_bays(m):
    """Open recesses in the house's sides with an orange boat under a crane in each."""
    for side in (-1, 1):
        m.block(side * 5.0, -6.9, 9.62, 2.6, 8.0, 0.12, 'dark')
        dinghy(m, side * 4.9, -7.0, 9.75, 6.6)
        m.rod((side * 3.9, -2.9, 9.6), (side * 3.9, -2.9, 12.6), 0.26, 'pale', 8)
        m.rod((side * 3.9, -2.9, 12.5), (side * 5.0, -7.4, 13.0), 0.18, 'pale', 6)


def flight_deck(m, y=-39.2):
    """Markings, nets, the hangar's door and the landing officer's cabin."""
    z = HULL.deck(y) + 0.08
    with m.at(0, y, z):
        ring(m, 4.5, 0.42, 'paint_white')
        m.block(0, 0, 0, 0.40, 16.6, 0.03, 'paint_white')
        m.block(0, 3.6, 0.01, 10.6, 0.36, 0.03, 'paint_white')
        ring(m, 1.5, 0.35, 'paint_yellow', 0.05)
        with m.at(0, -6.9, 0.04):
            letters(m, '31', 2.4, 'paint_white')
    for side in (-1, 1):  # the edge line and nets folded outwards
        for a in np.arange(-47.6, -30.5, 2.15):
            x = HULL.half(a + 1)
            m.block(side * (x - 0.55), a + 1, z, 0.26, 2.17, 0.03, 'paint_white')
            with m.at(side * x, a + 1, z, 0, 0, -side * 14):
                m.block(side * 0.75, 0, 0, 1.4, 1.9, 0.07, 'wire')
                m.block(side * 1.45, 0, 0, 0.12, 1.95, 0.10, 'pale')
    m.block(0, -28.95, 4.7, 7.4, 0.5, 4.2, 'pale')
    for i in range(6):
        m.block(0, -29.25, 4.85 + i * 0.68, 7.0, 0.16, 0.10, 'dark')
    m.block(4.5, -28.9, 7.6, 1.9, 0.6, 1.0, 'glass')


def helicopter(m, x=0.0, y=-38.4, turn=0.0):
    """A small naval helicopter, lashed down with its blades folded back."""
    with m.at(x, y, HULL.deck(y) + 0.1, turn):
        sections = (  # along, half width, belly, back
            (3.9, 0.25, 0.9, 1.5),
            (3.2, 0.75, 0.55, 2.0),
            (1.8, 1.05, 0.45, 2.7),
            (-1.2, 1.05, 0.5, 2.8),
            (-2.8, 0.55, 1.1, 2.6),
            (-7.2, 0.2, 1.9, 2.4),
        )
        circle = np.linspace(0, 2 * math.pi, 14, False)
        rings = [
            [(w * math.cos(a), b, (low + high) / 2 + (high - low) / 2 * math.sin(a)) for a in circle]
            for b, w, low, high in sections
        ]
        m.loft(rings, 'paint_white')
        m.block(0, 2.55, 1.7, 1.62, 1.2, 0.75, 'glass', 0.2)
        m.block(0, -0.2, 2.6, 1.1, 2.8, 0.6, 'house', 0.2)
        m.block(0, -0.9, 1.2, 2.16, 0.5, 1.0, 'paint_red')
        m.rod((0, 0, 3.1), (0, 0, 3.6), 0.2, 'dark', 8)
        for k, a in enumerate((-13, -4.5, 4.5, 13)):
            with m.at(0, 0, 3.5 - 0.03 * k, a):
                m.block(0, -3.7, 0, 0.36, 7.2, 0.07, 'dark')
        m.block(0, -7.1, 2.1, 0.14, 1.2, 1.9, 'paint_red', 0.02)
        for side in (-1, 1):
            m.rod((side * 1.35, 0.5, 0.35), (side * 1.15, 0.5, 0.35), 0.36, 'rubber', 10)
            m.block(side * 0.7, -6.3, 2.15, 1.3, 0.6, 0.08, 'paint_white')


def crew(m):
    """A few sailors: without them nobody sees how big she is."""
    r = np.random.default_rng(4)
    spots = [(-3.2, 30.5), (2.5, 29.8), (1.6, 38.9), (-4.5, -33), (4.4, -46), (-5.9, 20.6)]
    for x, y in spots:
        z = HULL.deck(y)
        m.block(x, y, z, 0.34, 0.30, 1.35, 'paint_blue' if r.random() < 0.6 else 'orange')
        m.block(x, y, z + 1.35, 0.26, 0.26, 0.30, 'skin')


def warship():
    m = Model(11)
    for part in (hull, gun, foredeck, cells, superstructure, mast, funnel, box_launchers, close_guns, boat_bays):
        part(m)
    for part in (flight_deck, helicopter, crew):
        part(m)
    HULL.rail(m, 19.5, 47.5, 0.075)
    HULL.rail(m, -28, 18, 0.075, inset=0.05)
    return m
