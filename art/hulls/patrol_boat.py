"""The enemy's patrol boat: 27 metres, gun forward, wheelhouse with mast, a rubber boat on the stern ramp."""

from common.model import Model
from hulls.plating import Hull, dinghy, dome, facet, facets, hull_number, lap, tower

HULL = Hull(
    [
        (-13.3, 2.75, 2.45, 1.55, 0.9),
        (-8, 3.05, 2.75, 1.55, 1.2),
        (0, 3.10, 2.70, 1.65, 1.35),
        (6, 2.70, 1.95, 2.00, 1.35),
        (10, 1.85, 0.95, 2.45, 1.2),
        (13.3, 0.08, 0.03, 2.95, 0.4),
    ],
    step=0.5,
    rake=1.9,
)
POINTS = {'cannon': (0, 10.8, 3.5), 'wake': (0, -13.5, 0)}


def hull(m):
    HULL.skin(m, lambda y: -0.97 * float(HULL.curves[3](y)), -0.12, 'bottom', 5)
    HULL.skin(m, -0.12, 0.34, 'boot', 3)
    HULL.skin(m, 0.34, HULL.deck, 'hull', 5)
    HULL.skin(m, lambda y: HULL.deck(y) - 0.14, lambda y: HULL.deck(y) + 0.09, 'pale', 2, 0.06)
    HULL.plank(m, 'deck', inset=0.05)
    lap(m, HULL, 0.38)
    hull_number(m, HULL, '27', 7.3, 1.22, 1.35, 'paint_white')
    for side in (-1, 1):  # fenders, freeing ports, cleats, rust below the ports
        for y in (-11.2, -7.6, -4.0, 0.4):
            x = HULL.half(y, 1.0) + 0.12
            m.rod((side * x, y, 0.55), (side * x, y, 1.35), 0.17, 'rubber', 10)
        for y in (-9.4, -5.8, -1.8, 3.0):
            m.block(side * (HULL.half(y, 1.2) + 0.01), y, 1.12, 0.12, 0.7, 0.22, 'dark')
            m.block(side * (HULL.half(y, 0.8) + 0.02), y, 0.45, 0.07, 0.16, 0.7, 'girder')
        for y in (-12.2, -6.4, 4.6, 10.0):
            m.block(side * (HULL.half(y) - 0.34), y, HULL.deck(y), 0.18, 0.44, 0.26, 'dark')


def gun(m, y=8.0):
    """A small remote turret with its long thin barrel and ammunition boxes."""
    with m.at(0, y, HULL.deck(y) + 0.04):
        m.rod((0, 0, 0), (0, 0, 0.32), 0.95, 'hatch', 20)
        facet(m, (-0.72, 0.72, -0.95, 0.75, 0.32), (-0.45, 0.45, -0.7, 0.25, 1.42), 'house')
        m.rod((0, 0.5, 1.0), (0, 2.75, 1.28), 0.085, 'dark', 8, 0.06)
        m.rod((0, 0.5, 1.0), (0, 1.3, 1.1), 0.15, 'hatch', 8)
        m.block(0.56, -0.1, 1.0, 0.34, 0.5, 0.5, 'dark')
        m.block(-0.2, -0.35, 1.42, 0.3, 0.35, 0.2, 'glass')


def wheelhouse(m, z=1.55):
    tower(m, 0, -0.9, z, 4.3, 9.4, 2.0, 'house', 0.18)
    m.block(0, -3.4, z + 1.98, 3.7, 3.6, 0.07, 'hatch')
    facet(m, (-1.85, 1.85, -1.6, 3.35, z + 2.0), (-1.5, 1.5, -1.3, 2.35, z + 3.9), 'house')
    m.block(0, 0.45, z + 3.88, 3.4, 4.2, 0.13, 'pale', 0.04)
    for i in range(5):  # the front panes lean with the wall
        x = (i - 2) * 0.66
        facet(m, (x - 0.28, x + 0.28, 2.6, 2.98, z + 2.85), (x - 0.27, x + 0.27, 2.2, 2.55, z + 3.65), 'glass')
    for y in (1.95, 1.05, 0.15, -0.75):
        facets(m, (1.4, 1.73, y - 0.37, y + 0.37, z + 2.85), (1.3, 1.60, y - 0.37, y + 0.37, z + 3.65), 'glass')
    for side in (-1, 1):
        for y in (-4.6, -3.3, 1.2, 2.5):
            m.rod((side * 1.98, y, z + 1.25), (side * 2.09, y, z + 1.23), 0.20, 'glass', 12)
        m.block(side * 2.02, -1.0, z + 0.08, 0.2, 0.8, 1.75, 'dark')
        m.block(side * 2.0, 0.1, z + 0.9, 0.24, 0.36, 0.5, 'paint_red')
        with m.at(side * 1.82, -0.1, z + 2.45, 0, 0, 90):  # life ring
            m.rod((0, 0, -0.1), (0, 0, 0.1), 0.36, 'orange', 16)
        m.rod((side * 1.35, 2.6, z + 4.0), (side * 1.35, 2.3, z + 4.35), 0.16, 'paint_white', 8)


def mast(m, z=5.5):
    """A folding frame mast with radar, dome, lamps and whips."""
    for side in (-1, 1):
        m.rod((side * 0.85, -0.8, z), (side * 0.25, -1.5, z + 2.7), 0.08, 'pale', 6)
        m.rod((side * 0.9, -1.45, z + 2.2), (side * 1.0, -1.6, z + 4.4), 0.04, 'dark', 5)
    m.rod((0, -2.0, z - 1.4), (0, -1.5, z + 2.8), 0.08, 'pale', 6)
    m.block(0, -1.35, z + 2.15, 2.2, 0.16, 0.14, 'pale')
    m.block(0, -1.45, z + 2.72, 0.9, 0.8, 0.12, 'pale')
    with m.at(0, -1.3, z + 2.95, 24):
        m.block(0, 0, 0, 2.0, 0.26, 0.28, 'paint_white', 0.03)
    dome(m, 0, 0.9, z, 0.5)
    m.block(0, 2.0, z, 0.3, 0.3, 0.5, 'hatch')
    m.rod((0, -1.5, z + 3.2), (0, -1.5, z + 4.2), 0.05, 'pale', 5)
    m.block(0.0, -1.9, z + 3.55, 0.05, 0.9, 0.55, 'paint_red')  # the flag


def after_deck(m, z=1.58):
    """Ramp with the rubber boat, a machine gun on each side, crates, engine hatches, exhausts."""
    dinghy(m, 0, -10.2, z + 0.12, 5.0)
    for side in (-1, 1):
        m.block(side * 0.8, -10.2, z, 0.16, 5.2, 0.2, 'pale')
        with m.at(side * 2.25, -6.8, z, -side * 62):
            m.rod((0, 0, 0), (0, 0, 1.0), 0.11, 'dark', 8)
            m.block(0, -0.1, 0.95, 0.24, 0.9, 0.26, 'dark')
            m.rod((0, 0.3, 1.1), (0, 1.5, 1.16), 0.05, 'dark', 6)
            m.block(0, 0.25, 0.75, 0.9, 0.07, 0.6, 'house')
        m.block(side * 1.0, -6.9, z, 1.2, 1.0, 0.16, 'hatch')
        m.rod((side * 1.5, -13.25, 0.75), (side * 1.5, -13.6, 0.7), 0.24, 'boot', 10)
    m.block(1.0, -4.9, z + 2.0, 0.9, 1.3, 0.6, 'hatch', 0.05)
    m.rod((-1.1, -4.6, z + 2.3), (-1.1, -3.0, z + 2.3), 0.32, 'paint_white', 10)
    m.block(-0.9, -2.4, z + 2.0, 0.8, 0.7, 0.55, 'army_plain')
    for y in (10.9, 11.6):
        m.block(0, y, HULL.deck(y), 0.35, 0.3, 0.3, 'dark')
    m.rod((0, 6.2, HULL.deck(6)), (0, 6.2, HULL.deck(6) + 0.12), 0.42, 'hatch', 12)


def sailor(m, x, y, z, paint='paint_blue'):
    """A man of simple shapes: at this size only his colours show."""
    m.block(x, y, z, 0.34, 0.26, 0.8, 'dark')
    m.block(x, y, z + 0.8, 0.48, 0.28, 0.62, paint, 0.03)
    m.block(x, y, z + 1.45, 0.22, 0.22, 0.26, 'skin')


def patrol_boat():
    m = Model(27)
    for part in (hull, gun, wheelhouse, mast, after_deck):
        part(m)
    HULL.rail(m, -5.5, 12.4, 0.035, 0.95, 0.14, 1.5)
    for x, y, paint in ((-2.2, -5.6, 'paint_blue'), (1.3, 5.2, 'orange'), (2.55, -9.0, 'orange')):
        sailor(m, x, y, HULL.deck(y), paint)
    return m
