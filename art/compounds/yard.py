"""What stands about in the compounds' yards: articulated lorries, the gate's booth, open stores, the fence."""

import math

from compounds.kinds import kind
from compounds.layout import FENCE
from compounds.parts import axle, cab, chassis, container, crate, drums, forklift, soldier, tank_shell

# ---------------------------------------------------------------- lorries

LORRY_RUIN = dict(blast=(0, 1, 1.5), reach=7, fallen=0.5, sag=0.45, heap=16, char=0.85)


def tractor(m, paint):
    """A road tractor with tanks and a fifth wheel, its bumper at the vehicle's front."""
    chassis(m, -7.7, -1.9)
    rear = cab(m, -8.2, paint, 2.5, 2.3, 0.8, 3.3)
    for y in (-7.0, -3.6, -2.4):
        axle(m, y, 2.5)
    for side in (-1, 1):
        m.rod((side * 0.95, rear + 0.2, 0.75), (side * 0.95, rear + 1.5, 0.75), 0.34, 'steel', 12)
        m.rod((side * 0.9, rear + 0.15, 1.0), (side * 0.9, rear + 0.15, 3.6), 0.10, 'steel', 8)


def trailer(m):
    for side in (-0.5, 0.5):
        m.block(side, 2.0, 1.0, 0.18, 12.2, 0.35, 'dark')
    for y in (4.3, 5.6, 6.9):
        axle(m, y, 2.5)
    for side in (-1, 1):
        m.rod((side * 0.8, -1.0, 0.1), (side * 0.8, -1.0, 1.1), 0.10, 'steel', 6)
        m.block(side * 1.05, 8.1, 0.75, 0.4, 0.1, 0.2, 'paint_red')


@kind('semi_box', (2.6, 16.5, 4), LORRY_RUIN)
def semi_box(m):
    tractor(m, 'paint_blue')
    trailer(m)
    with m.tagged('skin'):
        for i in range(6):
            m.block(0, -3.0 + i * 2.05, 1.35, 2.55, 2.04, 2.65, 'paint_white')
            m.block(0, -4.0 + i * 2.05, 1.35, 2.64, 0.10, 2.7, 'steel')
        for side in (-1, 1):
            m.block(side * 1.29, 2.1, 2.1, 0.06, 11.9, 0.75, 'paint_blue')
    m.block(0, -4.1, 3.0, 1.7, 0.5, 0.8, 'steel')


@kind('semi_tanker', (2.6, 16.5, 4), dict(LORRY_RUIN, sag=0.8))
def semi_tanker(m):
    tractor(m, 'paint_red')
    trailer(m)
    with m.at(0, 2.1, 2.55):
        tank_shell(m, 12.2, 1.22, 'paint_white')
    with m.tagged('detail'):
        m.block(0, 2.1, 3.72, 0.7, 11, 0.1, 'steel')
        for y in (-1.5, 2.1, 5.6):
            m.rod((0, y, 3.8), (0, y, 4.0), 0.36, 'dark', 12)
        m.block(0, 8.15, 1.5, 0.8, 0.1, 0.7, 'paint_yellow')


@kind('semi_flatbed', (2.6, 16.5, 3.4), dict(LORRY_RUIN, fallen=0.8))
def semi_flatbed(m):
    tractor(m, 'army')
    trailer(m)
    m.block(0, 2.1, 1.35, 2.55, 12.3, 0.16, 'wood')
    for y in (-2.6, -0.4):
        crate(m, 0, y, 1.5, 2.1, 1.9, 1.35, 0, 'wood')
    with m.tagged('skin'):
        m.prism([(1.2, 1.5), (5.2, 1.5), (5.0, 3.0), (4.1, 3.35), (2.3, 3.2), (1.4, 2.9)], -1.15, 1.15, 'canvas')
        for y in (2.0, 3.2, 4.4):
            m.rod((-1.2, y, 3.2), (1.2, y, 3.2), 0.07, 'paint_yellow', 4)
    for x in (-0.7, 0, 0.7):
        m.rod((x, 5.7, 1.85), (x, 8.0, 1.85), 0.33, 'steel', 10)


# ---------------------------------------------------------------- scenery


@kind('guard_booth', (3, 3, 3))
def guard_booth(m):
    """The gatekeeper's box with a striped barrier, raised, and sandbags in front."""
    m.block(0, 0, 0, 3.2, 3.2, 0.2, 'concrete')
    m.block(0, 0, 0.2, 2.4, 2.4, 1.1, 'paint_white')
    m.block(0, 0, 1.3, 2.25, 2.25, 1.0, 'glass')
    for x in (-1.1, 1.1):
        for y in (-1.1, 1.1):
            m.block(x, y, 0.2, 0.22, 0.22, 2.2, 'paint_white')
    m.block(0, 0, 2.4, 3.1, 3.1, 0.22, 'paint_red')
    with m.at(-2.4, -0.3, 1.0, roll=58):
        for i in range(6):
            m.block(-0.6 - i * 1.05, 0, 0, 1.05, 0.22, 0.22, 'paint_red' if i % 2 else 'paint_white')
    m.block(-2.4, -0.3, 0, 0.5, 0.5, 1.1, 'paint_yellow')
    soldier(m, -1.9, -1.9, 0, 10)


@kind('crates', (15, 9, 5))
def crates(m):
    """An open store: containers, stacked crates, loads under canvas, drums, and a forklift at work."""
    container(m, -5.9, 1.2, 0, 2, 'paint_blue')
    container(m, -3.2, 1.3, 0, -1, 'girder')
    container(m, -4.5, 1.0, 2.62, 1, 'army_plain')
    for x, y, z, w, l, h, turn, paint in (
        (-0.4, 2.6, 0, 2.0, 1.6, 1.3, 4, 'wood'),
        (-0.4, 0.8, 0, 2.0, 1.6, 1.3, -3, 'wood'),
        (-0.3, 1.7, 1.3, 1.9, 1.5, 1.1, 12, 'wood'),
        (1.9, 2.7, 0, 1.9, 1.5, 1.2, 2, 'wood'),
        (1.9, 0.9, 0, 1.8, 1.4, 1.1, 8, 'army_plain'),
        (1.9, 2.6, 1.2, 1.6, 1.2, 0.9, -8, 'army_plain'),
        (-6.6, -3.3, 0, 1.6, 1.2, 1.0, 14, 'wood'),
        (-4.9, -3.5, 0, 1.5, 1.2, 0.9, -9, 'army_plain'),
    ):
        crate(m, x, y, z, w, l, h, turn, paint)
    for x, turn in ((4.8, 3), (7.0, -2)):
        with m.at(x, 1.8, 0, turn):
            m.prism([(-2.1, 0), (2.1, 0), (1.95, 1.6), (0.9, 2.1), (-0.8, 1.95), (-1.9, 1.5)], -0.95, 0.95, 'canvas')
            for y in (-1.0, 1.0):
                m.rod((-1.0, y, 1.9), (1.0, y, 1.9), 0.06, 'paint_yellow', 4)
    for x in (4.4, 6.4):
        m.block(x, -2.6, 0, 1.7, 1.7, 0.16, 'wood')
        with m.at(x - 0.33, -2.95, 0.16):
            drums(m, 0, 0)
    forklift(m, 0.6, -2.2, 25)
    soldier(m, 2.5, -2.9, 0, -60)


@kind('fence', (FENCE, 0.6, 2.8))
def fence(m):
    """Posts, mesh and a coil of wire, along x; the front looks outwards."""
    m.block(0, 0, 0, FENCE, 0.34, 0.28, 'concrete')
    m.block(0, 0, 0.28, FENCE, 0.05, 2.0, 'wire')
    for z in (0.9, 2.3):
        m.rod((-FENCE / 2, 0, z), (FENCE / 2, 0, z), 0.06, 'steel', 4)
    for i in range(5):
        x = (i - 2) * FENCE / 4 * 0.985
        m.rod((x, 0, 0), (x, 0, 2.4), 0.10, 'steel', 6)
        m.rod((x, 0, 2.4), (x, -0.4, 2.85), 0.08, 'steel', 6)
    turns = 30
    for i in range(turns):
        a, b = [
            (-FENCE / 2 + FENCE * k / turns, -0.25 + 0.26 * math.cos(k * 2.2), 2.6 + 0.26 * math.sin(k * 2.2))
            for k in (i, i + 1)
        ]
        m.rod(a, b, 0.035, 'steel', 3)
