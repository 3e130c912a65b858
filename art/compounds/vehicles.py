"""The enemy's road vehicles: hull and turret at 16 headings, 12 pixels a metre, pivots where the data file has them."""

import math

from compounds.kinds import kind, missile_rails, twin_cannon
from compounds.parts import army_truck, axle, crate, lattice, soldier, wheel

SHEET = dict(scale=12, headings=16, shade=1.3)
BED = 1.3  # metres above the road


def apc_turret(m):
    """A low conical turret with a heavy machine gun; its commander looks out of the hatch."""
    m.lathe([(0.92, -0.30), (0.86, -0.05), (0.62, 0.34), (0.2, 0.36)], 'army', 22)
    m.block(0, -0.72, -0.12, 0.46, 0.5, 0.34, 'army_plain')
    m.rod((0, -0.9, 0.05), (0, -1.75, 0.07), 0.065, 'dark', 8)
    m.rod((0, -0.85, 0.05), (0, -1.2, 0.055), 0.11, 'dark', 8)
    m.rod((0.17, -0.8, 0.02), (0.17, -1.25, 0.03), 0.045, 'dark', 6)
    m.rod((-0.30, 0.25, 0.30), (-0.30, 0.25, 0.42), 0.30, 'army_plain', 14)
    m.rod((-0.30, 0.25, 0.42), (-0.30, 0.25, 0.44), 0.22, 'dark', 14)
    with m.at(-0.30, 0.25, -0.95):
        soldier(m, 0, 0)
    m.block(0.36, -0.2, 0.32, 0.28, 0.34, 0.24, 'dark')
    for side in (-1, 1):
        for i in range(3):
            a = math.radians(28 + i * 17)
            x, y = side * math.sin(a), -math.cos(a)
            m.rod((0.80 * x, 0.80 * y, 0.06), (1.04 * x, 1.04 * y, 0.2), 0.06, 'dark', 6)
    m.rod((0.45, 0.55, 0.2), (0.5, 0.75, 2.2), 0.03, 'dark', 4)


def ring(y, keel, waist, roof, low=0.62, middle=1.12, high=1.95):
    """One cross-section of the hull: half widths at the keel, the waist and the roof with their heights."""
    half = [(keel, low), (waist, middle), (waist, middle + 0.16), (roof, high)]
    return [(-x, y, z) for x, z in half] + [(x, y, z) for x, z in half[::-1]]


@kind('apc', (2.9, 7.7, 2.34), None, turret=apc_turret, pivot=(0, -0.7, 2.25), barrel=1.6, **SHEET)
def apc(m):
    """An eight-wheeled carrier with a boat-shaped hull."""
    m.loft(
        [
            ring(-3.82, 0.70, 0.98, 0.92, 0.95, 1.12, 1.32),
            ring(-3.15, 0.95, 1.30, 1.12, 0.62, 1.08, 1.52),
            ring(-2.05, 1.0, 1.34, 1.05),
            ring(2.9, 1.0, 1.34, 1.05),
            ring(3.72, 0.95, 1.22, 1.0, 0.8, 1.1, 1.80),
        ],
        'army',
    )
    for y in (-2.55, -1.22, 0.78, 2.12):
        for side in (-1, 1):
            m.block(side * 1.12, y, 0.55, 0.58, 1.22, 0.74, 'dark', 0.06)
            wheel(m, side * 1.45, y, 0.57, 0.42)
            m.block(side * 1.30, y, 1.22, 0.34, 1.30, 0.07, 'army_plain')
    fittings(m)


def fittings(m):
    """What the eye reads at a glance: hatches, lamps, exhaust, stowage, tow cable, number."""
    for side in (-1, 1):
        m.block(side * 0.92, -3.72, 1.18, 0.26, 0.16, 0.20, 'paint_white')
        m.block(side * 0.42, -2.35, 1.80, 0.52, 0.30, 0.20, 'glass')
        m.rod((side * 0.55, -1.72, 1.95), (side * 0.55, -1.72, 2.03), 0.27, 'army_plain', 14)
        m.block(side * 0.58, 2.45, 1.95, 0.62, 1.0, 0.09, 'army_plain')
        m.block(side * 0.98, 3.74, 1.0, 0.2, 0.1, 0.2, 'paint_red')
        m.block(side * 1.23, -0.22, 1.28, 0.12, 0.62, 0.48, 'army_plain')
        m.block(side * 1.16, -0.22, 1.74, 0.14, 0.34, 0.14, 'dark')
    m.rod((1.22, 1.2, 1.62), (1.22, 2.7, 1.62), 0.13, 'girder', 10)
    m.rod((-1.16, 0.9, 1.72), (-1.16, 2.7, 1.72), 0.17, 'canvas', 10)
    for y in (1.2, 1.8, 2.4):
        m.rod((-1.16, y - 0.04, 1.72), (-1.16, y + 0.04, 1.72), 0.185, 'dark', 10)
    m.block(0, 1.15, 1.95, 1.5, 0.8, 0.06, 'dark')
    for i in range(5):
        m.block(0, 0.85 + i * 0.15, 1.98, 1.4, 0.07, 0.07, 'army_plain')
    m.block(0, 3.82, 0.95, 1.2, 0.34, 0.62, 'canvas', 0.05)
    for x in (-0.36, 0, 0.36):
        m.block(x, 3.3, 1.94, 0.30, 0.42, 0.36, 'army_plain', 0.03)
    m.block(0, -3.30, 1.46, 1.25, 0.55, 0.07, 'army_plain')
    m.rod((-0.8, -3.1, 1.62), (0.8, -3.1, 1.62), 0.05, 'steel', 6)
    m.block(0.78, 0.2, 1.96, 0.34, 0.62, 0.05, 'paint_white')
    m.rod((-0.88, 2.9, 1.9), (-0.95, 3.1, 4.0), 0.035, 'dark', 4)


# ---------------------------------------------------------------- lorries


def flatbed(m, length=6.87, boards=0.5):
    """An army lorry with a planked bed and low sides; returns the bed's front and back."""
    rear, back = army_truck(m, length, (length / 2 - 2.3, length / 2 - 1.0)) + 0.15, length / 2
    m.block(0, (rear + back) / 2, BED - 0.25, 2.5, back - rear, 0.22, 'wood')
    for side in (-1, 1):
        m.block(side * 1.24, (rear + back) / 2, BED - 0.2, 0.1, back - rear, boards, 'army_plain')
    m.block(0, back - 0.05, BED - 0.2, 2.4, 0.1, boards, 'army_plain')
    return rear, back


def stowage(m):
    """Lockers and a spare wheel between the axles."""
    for side in (-1, 1):
        m.block(side * 1.08, -0.55, 0.5, 0.36, 1.1, 0.5, 'army_plain')
        m.rod((side * 1.0, 0.35, 0.75), (side * 1.28, 0.35, 0.75), 0.3, 'steel', 12)


@kind('supply_truck', (4.9, 7.29, 3.0), None, **SHEET)
def supply_truck(m):
    """A cargo lorry under canvas on hoops, open at the tail."""
    front, back = flatbed(m, 7.29)
    arch = [(-1.2, 0), (-1.2, 1.2), (-0.75, 1.75), (0.75, 1.75), (1.2, 1.2), (1.2, 0)]
    m.loft([[(x, y, BED + z) for x, z in arch] for y in (front + 0.1, back - 0.7)], 'canvas')
    for i in range(5):
        y = front + 0.15 + i * (back - front - 0.95) / 4
        m.loft([[(x * 1.03, y + d, BED + z * 1.03) for x, z in arch] for d in (0, 0.09)], 'army_plain')
    crate(m, 0, back - 0.4, BED, 1.6, 0.6, 0.6)


def gun_truck_turret(m):
    with m.at(scale=0.62):
        twin_cannon(m)


@kind('gun_truck', (2.72, 6.87, 3.0), None, turret=gun_truck_turret, pivot=(0, 0.7, 2.585), barrel=2.1, **SHEET)
def gun_truck(m):
    """Plates along the bed, a gun on a pedestal between ammunition boxes."""
    front, back = flatbed(m, boards=0.95)
    m.rod((0, 0.7, BED), (0, 0.7, 2.2), 0.42, 'army_plain', 12, 0.28)
    for x, y in ((-0.75, 2.4), (0.0, 2.6), (0.75, 2.4), (-0.8, front + 0.5)):
        crate(m, x, y, BED, 0.62, 0.42, 0.4, 8, 'army_plain')
    for i in range(5):
        m.block(-1.0 + i * 0.5, front + 0.12, BED, 0.48, 0.34, 0.5, 'sandbag', 0.06)


def sam_truck_turret(m):
    with m.at(0, 0, 0.45, scale=0.74):
        missile_rails(m)


@kind('sam_truck', (2.8, 6.87, 3.27), None, turret=sam_truck_turret, pivot=(0, 1.4, 1.36), barrel=2.2, **SHEET)
def sam_truck(m):
    front, _ = flatbed(m, boards=0.3)
    m.block(0, front + 0.45, BED, 2.2, 0.7, 1.1, 'army')
    stowage(m)


def crane_boom(m):
    """The slewing cab and the boom, laid over the lorry's cab with its hook."""
    m.block(0, 0.4, 0, 2.0, 2.2, 0.5, 'paint_yellow')
    m.block(0.65, -0.3, 0.5, 0.7, 1.1, 1.0, 'glass')
    m.block(0.65, -0.3, 1.5, 0.8, 1.2, 0.08, 'paint_yellow')
    m.block(0, 1.45, 0.3, 1.9, 0.5, 0.7, 'dark')
    lattice(m, (-0.2, 0.6, 0.9), (-0.2, -5.2, 2.1), 0.5, 7, 'paint_yellow', 0.07)
    m.rod((-0.2, -5.2, 1.9), (-0.2, -5.2, 0.9), 0.03, 'dark', 4)
    m.block(-0.2, -5.2, 0.6, 0.24, 0.24, 0.35, 'paint_red')


@kind('crane', (5.1, 6.87, 3.0), None, turret=crane_boom, pivot=(0, 1.0, 1.36), barrel=0, **SHEET)
def crane(m):
    flatbed(m, boards=0.15)
    stowage(m)


# ---------------------------------------------------------------- jeep


def jeep_gun(m):
    """A heavy machine gun on a post, with the man who serves it."""
    m.rod((0, 0, -0.75), (0, 0, -0.05), 0.06, 'dark', 6)
    m.block(0, 0.05, -0.08, 0.17, 0.7, 0.2, 'dark')
    m.rod((0, -0.3, 0.03), (0, -1.75, 0.05), 0.05, 'dark', 8)
    m.block(0.2, 0, -0.1, 0.2, 0.34, 0.22, 'army_plain')
    m.block(0, -0.42, -0.2, 0.7, 0.05, 0.5, 'army')
    soldier(m, 0, 0.62, -0.95)


@kind('jeep', (1.55, 3.43, 1.51), None, turret=jeep_gun, pivot=(0, 0.95, 1.587), barrel=1.75, **dict(SHEET, shade=0.8))
def jeep(m):
    """Open, with a folded screen, a driver, a spare wheel and cans at the back."""
    m.block(0, 0, 0.42, 1.35, 3.3, 0.28, 'army')
    m.block(0, -1.05, 0.70, 1.2, 1.15, 0.26, 'army', 0.06)
    for side in (-1, 1):
        m.block(side * 0.66, 0.65, 0.68, 0.1, 1.9, 0.28, 'army')
        m.block(side * 0.62, -1.15, 0.72, 0.3, 0.85, 0.08, 'army_plain')
        m.block(side * 0.45, -1.66, 0.72, 0.2, 0.06, 0.17, 'paint_white')
        m.block(side * 0.33, 0.25, 0.68, 0.46, 0.45, 0.22, 'canvas')
    m.block(0, -0.42, 0.94, 1.25, 0.07, 0.42, 'glass')
    for y in (-1.08, 1.05):
        axle(m, y, 1.5, 0.37, 0.22)
    m.rod((0, 1.70, 0.85), (0, 1.84, 0.85), 0.33, 'rubber', 14)
    m.block(0.45, 1.74, 0.62, 0.22, 0.16, 0.4, 'army_plain')
    soldier(m, -0.33, 0.3, 0.4, 0, True)
