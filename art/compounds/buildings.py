"""The buildings of the compounds and the harbour crane, each with the ruin it leaves."""

import numpy as np

from common.model import Model
from common.ruins import rubble, turned
from compounds.kinds import kind
from compounds.parts import car, cooler, lattice, mast, railing, window

# ---------------------------------------------------------------- headquarters

TOWER_HALF_X, TOWER_HALF_Y, STOREYS, TOWER_ROOF = 12.4, 10, 9, 30.8
STOREY = TOWER_ROOF / STOREYS


def tower_wall(m, face, half, depth, bays, storey):
    """One storey of one side: panels with recessed glass between upright fins."""
    turn = {'front': 0, 'right': 90, 'back': 180, 'left': -90}[face]
    z, bay = storey * STOREY, 2 * half / bays
    with m.at(0, 0, z, turn), m.tagged('skin'):
        for i in range(bays):
            x = -half + (i + 0.5) * bay
            m.block(x, -depth + 0.1, 0, bay, 0.4, 1.3, 'plaster')
            m.block(x, -depth - 0.14, 1.22, bay - 0.5, 0.3, 0.16, 'paint_white')
            m.block(x, -depth + 0.3, 1.3, bay, 0.12, STOREY - 1.3, 'glass')
            for post in (-0.25, 0.25):
                m.block(x + post * bay, -depth + 0.2, 1.3, 0.14, 0.16, STOREY - 1.3, 'paint_white')
            if m.random.random() < 0.30:
                m.block(x, -depth + 0.2, 1.9 + m.random.random(), bay * 0.8, 0.10, STOREY - 2.1, 'plaster')
            if m.random.random() < 0.14:
                m.block(x + 0.6, -depth - 0.2, 0.35, 1.1, 0.6, 0.75, 'steel')
        for i in range(bays + 1):
            m.block(-half + i * bay, -depth - 0.05, 0, 0.42, 0.5, STOREY, 'concrete')


def tower_roof(m):
    """A parapet, stair head, dishes and coolers; the northern half stays free for the guns."""
    for side in (-1, 1):
        m.block(side * (TOWER_HALF_X - 0.1), 0, TOWER_ROOF, 0.5, 2 * TOWER_HALF_Y + 0.3, 0.95, 'concrete')
        m.block(0, side * (TOWER_HALF_Y - 0.1), TOWER_ROOF, 2 * TOWER_HALF_X - 0.7, 0.5, 0.95, 'concrete')
    m.block(8.2, -5.6, TOWER_ROOF, 4.6, 4.6, 2.4, 'plaster')
    m.block(8.2, -5.6, TOWER_ROOF + 2.4, 5.0, 5.0, 0.25, 'concrete')
    for x in (-9.4, -7.2, -5.0):
        cooler(m, x, -6.7, TOWER_ROOF, 1.7, 1.5, 1.1)
    with m.tagged('detail'):
        for x, y in ((-1.6, -6.2), (2.0, -6.6)):
            m.rod((x, y, TOWER_ROOF), (x, y, TOWER_ROOF + 0.9), 0.14, 'steel', 6)
            with m.at(x, y, TOWER_ROOF + 0.8, 150, 38):
                m.lathe([(0.2, 0), (0.9, 0.22), (1.35, 0.62), (1.25, 0.62), (0.8, 0.32)], 'paint_white', 18)
    mast(m, 9.5, -6.8, TOWER_ROOF + 2.6, 6.5, 2.0)
    mast(m, 7.2, -4.4, TOWER_ROOF + 2.6, 4.2, 1.2)


def broken_tower():
    """The tower gutted by fire: its south-eastern corner has come down, the roof under the guns still stands."""
    m = Model(11)
    hq_tower(m)
    r = np.random.default_rng(4)
    kept = []
    for piece in m.pieces:
        x, y, z = piece.middle
        torn = (x - y) / 21 + z / TOWER_ROOF * 0.62  # grows towards the upper south-east
        inner = piece.paint == 'dark' and piece.tag == 'frame'
        if piece.tag == 'crew' or torn > (0.52 if inner else 1.08 + r.normal(0, 0.04)) and piece.tag != 'ground':
            continue
        if (
            piece.tag in ('skin', 'detail')
            and (piece.paint == 'glass' or torn > 0.80 + r.normal(0, 0.08))
            and r.random() < 0.9
        ):
            continue
        if piece.tag == 'frame' and not inner and torn > 0.75:
            piece.points = turned(piece.points, piece.middle, r.normal(0, 4, 3)) - (0, 0, r.uniform(0, 0.8))
        piece.soot = float(np.clip(0.15 + 0.75 * torn + r.normal(0, 0.18), 0.1, 1))
        kept.append(piece)
    m.pieces = kept
    rubble(m, 19, 15, 7.5, 420, ('concrete', 'plaster', 'dark', 'concrete'), size=1.5, x=8, y=-9)
    return m


@kind('hq_tower', (25, 20, 30.8), broken_tower)
def hq_tower(m):
    with m.tagged('frame'):
        for storey in range(STOREYS):
            z = storey * STOREY
            for x in np.arange(-9.15, 9.2, 6.1):  # the slab in squares, so that a corner can break off
                for y in np.arange(-7.2, 7.3, 4.8):
                    m.block(
                        x, y, z + STOREY - 0.35, 6.1, 4.8, 0.35, 'roof_felt' if storey == STOREYS - 1 else 'concrete'
                    )
                    m.block(x, y, z, 5.6, 4.4, STOREY - 0.4, 'dark')
                    m.rod((x + 2.7, y - 2.0, z), (x + 2.7, y - 2.0, z + STOREY - 0.3), 0.28, 'concrete', 4)
    for storey in range(STOREYS):
        for face, half, depth, bays in (
            ('front', TOWER_HALF_X, TOWER_HALF_Y, 7),
            ('back', TOWER_HALF_X, TOWER_HALF_Y, 7),
            ('left', TOWER_HALF_Y, TOWER_HALF_X, 6),
            ('right', TOWER_HALF_Y, TOWER_HALF_X, 6),
        ):
            tower_wall(m, face, half, depth, bays, storey)
    tower_roof(m)
    with m.tagged('ground'):
        m.block(0, 0, 0, 24.6, 20.6, 0.3, 'concrete')
        m.block(0, -11.4, 0, 9, 3.4, 0.35, 'concrete')
    m.block(0, -11.0, 3.5, 9.4, 3.4, 0.4, 'concrete')
    for x in (-4.2, 4.2):
        m.rod((x, -12.3, 0), (x, -12.3, 3.5), 0.28, 'paint_white', 10)
        with m.tagged('detail'):
            m.block(x * 1.62, -10.42, 7.5, 2.3, 0.10, 13.5, 'paint_red')
            m.block(x * 1.62, -10.50, 18.2, 2.3, 0.10, 1.0, 'paint_yellow')


# ---------------------------------------------------------------- harbour crane


def crane(m, boom=0.0, lean=0.0):
    """A quay crane: portal on four legs, boom towards the water (-y) raised by boom degrees, lean tips it over."""
    with m.at(0, 3, 0, pitch=lean):
        for x in (-4.4, 4.4):
            for y in (-7.5, 4.5):
                m.rod((x, y, 1.3), (x * 0.82, y * 0.9, 17.4), 0.48, 'paint_yellow', 4)
                m.block(x, y, 0, 1.0, 3.4, 1.3, 'steel', 0.1)
            m.rod((x, -7.5, 3.2), (x, 4.5, 3.2), 0.36, 'paint_yellow', 4)
            m.rod((x * 0.9, -7.0, 9), (x * 0.95, 4.4, 4), 0.18, 'paint_yellow', 4)
            m.block(x * 0.82, -1.3, 17.2, 0.8, 13.5, 0.9, 'paint_yellow')
        for y in (-7.0, 4.2):
            m.block(0, y, 17.2, 7.6, 0.8, 0.9, 'paint_yellow')
        m.block(0, 3.4, 18.1, 5.4, 5.2, 3.0, 'paint_white')
        m.block(0, 3.4, 21.1, 5.8, 5.6, 0.2, 'steel')
        cooler(m, -1.2, 3.8, 21.3, 1.6, 1.3, 0.7)
        for x in (-1.5, 1.5):
            m.rod((x, -6.0, 18.0), (x * 0.4, -4.6, 27.6), 0.26, 'paint_red', 4)
            m.rod((x, 2.2, 19.0), (x * 0.4, -4.5, 27.6), 0.16, 'paint_red', 4)
        railing(m, [(-3.9, -8, 18.1), (3.9, -8, 18.1)], paint='paint_white')
        with m.at(0, -6.2, 18.6, pitch=-boom):
            lattice(m, (0, 0, 0), (0, -17, 0), 1.7, 9, 'paint_yellow', 0.17, 'body')
            m.block(0, -3.2, -2.9, 1.9, 2.0, 2.0, 'paint_white')
            m.block(0, -4.25, -2.2, 1.7, 0.12, 1.1, 'glass')
            m.block(0, -12, -1.2, 1.9, 1.6, 0.5, 'paint_red')
            if not lean:
                for x in (-0.45, 0.45):
                    m.rod((x, -12, -1.2), (x * 0.6, -12, -11.5), 0.06, 'dark', 4)
                m.block(0, -12, -12.4, 1.1, 0.9, 0.9, 'paint_yellow')
        if not lean:
            for y in (-14, -22):
                m.rod((0, -4.6, 27.5), (0, y, 19.5), 0.08, 'dark', 4)


def broken_crane():
    """The crane sunk sideways on buckled legs, its boom broken down to the quay."""
    m = Model(6)
    crane(m, boom=-48, lean=6)
    for piece in m.pieces:
        p = piece.points + m.random.normal(0, 0.12, piece.points.shape) * (1, 1, 0.3)
        height = np.clip(p[:, 2], 0, None)
        p[:, 0] += 0.010 * height**2 + 0.18 * height
        p[:, 2] = height * (1 - 0.016 * height)
        piece.points, piece.soot = p, float(np.clip(m.random.normal(0.8, 0.15), 0.5, 1))
    rubble(m, 12, 18, 0.9, 90, ('steel', 'dark', 'paint_yellow'), size=0.9)
    return m


@kind('harbour_crane', (10, 20, 28), broken_crane)
def harbour_crane(m):
    crane(m)


# ---------------------------------------------------------------- office


@kind(
    'office',
    (12, 14, 4),
    dict(blast=(1, 0, 3.5), reach=7, fallen=0.5, heap=80, paints=('concrete', 'plaster', 'dark', 'wood')),
)
def office(m):
    """One storey with a flat roof, door and flag towards the front."""
    with m.tagged('ground'):
        m.block(0, 0, 0, 8.8, 14.8, 0.18, 'concrete')
    with m.tagged('skin'):
        for y in np.arange(-6, 7, 2):
            for side in (-1, 1):
                m.block(side * 3.85, y, 0.18, 0.3, 2.0, 3.4, 'plaster')
        for x in (-2.67, 0, 2.67):
            for side in (-1, 1):
                m.block(x, side * 6.85, 0.18, 2.67, 0.3, 3.4, 'plaster')
            for y in np.arange(-5.8, 6, 2.32):
                m.block(x, y, 3.5, 2.67, 2.32, 0.22, 'roof_felt')
    with m.tagged('frame'):
        m.block(0, 0, 0.18, 7.3, 13.3, 0.1, 'dark')
        for side in (-1, 1):
            m.block(side * 3.95, 0, 3.5, 0.4, 14.2, 0.65, 'concrete')
            m.block(0, side * 6.95, 3.5, 7.6, 0.4, 0.65, 'concrete')
    for y in (-4.6, -1.6, 1.6, 4.6):
        window(m, -4.0, y, 1.3, 1.5, 1.2, 'left')
        window(m, 4.0, y, 1.3, 1.5, 1.2, 'right')
    window(m, 2.2, -7.0, 1.3, 1.5, 1.2)
    window(m, 0, 7.0, 1.3, 2.4, 1.2, 'back')
    with m.tagged('detail'):
        m.block(-1.2, -7.05, 0.2, 1.3, 0.12, 2.3, 'paint_red')
        m.block(-1.2, -7.9, 2.75, 2.4, 1.8, 0.15, 'paint_white')
        m.rod((2.2, 4.6, 3.7), (2.2, 4.6, 5.3), 0.95, 'paint_blue', 16)
    with m.tagged('ground'):
        m.block(6.6, 0, 0, 4.4, 13, 0.06, 'roof_felt')
    with m.tagged('body'):
        car(m, 6.7, -4.6, 92)
        car(m, 6.6, -1.5, 88, 'paint_white')
        car(m, 6.8, 4.4, 91, 'army')
    cooler(m, -1.8, -3.6, 3.72)
    cooler(m, -1.8, -1.6, 3.72)
    mast(m, 2.9, -5.6, 3.7, 5.5)
