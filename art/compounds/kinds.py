"""The installations of the enemy's compounds: what each is made of, and how it looks when destroyed.

KINDS holds for each key its size in metres (across, along, height), its builder, its ruin and, where a part turns
on its own, the turret's builder with its pivot and the reach of its barrel.
"""

import math

import numpy as np

from common.model import Model
from common.ruins import rubble, ruin, scorch
from compounds.parts import axle, cab, chassis, cooler, crate, missile, railing, sandbags, soldier, tank_shell

KINDS = {}


def kind(key, size, wreck=None, **more):
    """Registers a builder; wreck holds the ruin maker's measures, or is a builder of its own."""

    def register(build):
        KINDS[key] = dict(size=size, build=build, wreck=wreck, **more)
        return build

    return register


def make_hull(key):
    m = Model(sum(map(ord, key)))
    KINDS[key]['build'](m)
    return m


def make_ruin(key):
    """The broken and burnt model of a kind on its scorched ground, or None for scenery."""
    entry = KINDS[key]
    wreck, (width, length, _) = entry['wreck'], entry['size']
    if wreck is None:
        return None
    if callable(wreck):
        broken = wreck()
    else:
        whole = make_hull(key)
        if 'turret' in entry:  # knocked off its pivot
            x, y, z = entry['pivot']
            with whole.at(x + 0.3, y, z * 0.72, 35, 12, 24), whole.tagged('body'):
                entry['turret'](whole)
        heap = wreck.get('heap', 0)
        broken = ruin(whole, **{k: v for k, v in wreck.items() if k not in ('heap', 'paints')})
        rubble(
            broken,
            width,
            length,
            0.5 + heap / 90,
            heap,
            wreck.get('paints', ('dark', 'steel', 'concrete')),
            size=0.3 + min(width, length) / 34,
        )
    if not entry.get('afloat'):
        spread = 2.6 + 0.13 * length
        scorch(broken, width / 2 + spread, stretch=(length / 2 + spread) / (width / 2 + spread))
    return broken


# ---------------------------------------------------------------- weapons and sensors

AIM = -12  # degrees: barrels raised by some 35 would point at the viewer and vanish at one heading
GUN_SCALE = 1.35  # the small weapons stand larger than life: they must be told apart at 30 pixels


def aa_turret(m):
    """Twin cannon between two ammunition boxes, with its gunner; raised little, see AIM."""
    with m.at(scale=GUN_SCALE):
        twin_cannon(m)


def twin_cannon(m):
    m.rod((0, 0, -0.7), (0, 0, -0.1), 0.5, 'army_plain', 12, 0.36)
    m.block(0, 0.3, -0.15, 1.7, 1.9, 0.18, 'army_plain')
    with m.at(0, 0, 0.45, pitch=AIM):
        m.block(0, 0.45, -0.28, 0.80, 1.9, 0.55, 'army_plain')
        for side in (-0.27, 0.27):
            m.rod((side, -0.3, 0), (side, -3.3, 0), 0.115, 'dark', 8)
            m.rod((side, -0.4, 0), (side, -1.5, 0), 0.17, 'steel', 8)
            m.rod((side, -3.1, 0), (side, -3.5, 0), 0.17, 'steel', 8, 0.13)
    for side in (-1, 1):
        m.block(side * 0.95, 0.1, -0.05, 0.55, 1.2, 0.75, 'army_plain')
        m.block(side * 0.80, -0.72, -0.1, 0.85, 0.14, 1.15, 'army_plain')
    soldier(m, 0, 1.45, -0.1, 0, True)


@kind(
    'aa_gun',
    (6, 6, 3),
    dict(blast=(0.8, -0.8, 1), reach=3.4, fallen=0.45, heap=8, char=0.7),
    turret=aa_turret,
    pivot=(0, 0, 1.5),
    barrel=4.6,
)
def aa_gun(m):
    """A ring of sandbags round a planked floor and the gun's base."""
    with m.at(scale=1.2):
        gun_pit(m)


def gun_pit(m):
    with m.tagged('ground'):
        m.lathe([(2.6, 0), (2.5, 0.06)], 'earth', 24)
    for turn in (45, 135):
        with m.at(0, 0, 0.1, turn):
            m.block(0, 0, 0, 0.22, 3.3, 0.18, 'army_plain')
    m.rod((0, 0, 0.1), (0, 0, 0.42), 0.62, 'army_plain', 14, 0.5)
    sandbags(m, 2.45, 2)
    crate(m, -1.35, 0.85, 0.1, 0.95, 0.5, 0.45, 20, 'army_plain')
    crate(m, 1.35, 1.0, 0.1, 0.95, 0.5, 0.45, -35, 'army_plain')
    soldier(m, 1.25, 0.1, 0.1, 60)


def sam_turret(m):
    """Four missiles on raised rails above a slewing drum."""
    with m.at(scale=GUN_SCALE):
        missile_rails(m)


def missile_rails(m):
    m.rod((0, 0, -0.75), (0, 0, 0), 0.62, 'army_plain', 14, 0.52)
    for side in (-0.62, 0.62):
        m.block(side, 0.15, -0.2, 0.16, 0.9, 1.25, 'army')
    with m.at(0, 0.1, 0.85, pitch=AIM):
        m.block(0, 0.2, -0.16, 1.5, 1.5, 0.28, 'army')
        for side in (-0.78, -0.26, 0.26, 0.78):
            m.block(side, -0.1, 0.10, 0.14, 3.0, 0.14, 'steel')
            with m.at(side, -0.35, 0.40):
                missile(m, 4.1, 0.20)


@kind(
    'sam_launcher',
    (6, 6, 4),
    dict(blast=(0.8, -0.8, 1), reach=3.6, fallen=0.5, heap=10, char=0.7),
    turret=sam_turret,
    pivot=(0, 0, 1.5),
    barrel=3.2,
)
def sam_launcher(m):
    """A slewing ring on four outriggers, with its control box and a low wall of sandbags."""
    with m.at(scale=1.2):
        launcher_base(m)


def launcher_base(m):
    with m.tagged('ground'):
        m.block(0, 0, 0, 4.4, 4.4, 0.12, 'concrete')
    for turn in (45, 135):
        with m.at(0, 0, 0.12, turn):
            m.block(0, 0, 0.12, 0.34, 4.5, 0.24, 'army')
            for end in (-2.15, 2.15):
                m.rod((0, end, 0), (0, end, 0.2), 0.34, 'steel', 10)
                m.rod((0, end, 0.2), (0, end, 0.75), 0.08, 'steel', 6)
    m.rod((0, 0, 0.2), (0, 0, 0.6), 0.85, 'army', 16, 0.7)
    with m.tagged('detail'):
        m.block(1.75, -0.1, 0.12, 0.7, 1.1, 0.95, 'army_plain')
        m.block(1.75, -0.1, 1.07, 0.5, 0.8, 0.05, 'dark')
        m.rod((1.4, -0.1, 0.2), (0.4, 0, 0.2), 0.05, 'dark', 5)
    sandbags(m, 2.5, 2, 120)
    soldier(m, -1.65, 1.15, 0.12, 150)


def radar_turret(m):
    """A curved reflector 5.4 m wide, of upright slats on two bows, with its feed horn in front."""
    m.rod((0, 0, -1.2), (0, 0, 0.1), 0.26, 'steel', 10)
    m.block(0, 0.35, 0, 0.9, 0.8, 0.6, 'army')
    for x in np.linspace(-2.6, 2.6, 14):
        y, half = 0.42 - 0.12 * x * x, 1.15 - 0.055 * x * x
        with m.at(x, y, 1.25, math.degrees(math.atan(-0.24 * x)), 8):
            m.block(0, 0, -half, 0.27, 0.07, 2 * half, 'paint_white')
    for z in (0.75, 1.75):
        for x in np.linspace(-2.5, 2.1, 12):
            a, b = x, x + 0.4
            m.rod((a, 0.53 - 0.12 * a * a, z), (b, 0.53 - 0.12 * b * b, z), 0.07, 'army_plain', 4)
    m.rod((0, 0.3, 0.3), (0, -1.55, 0.95), 0.08, 'army_plain', 6)
    m.block(0, -1.6, 0.85, 0.5, 0.3, 0.36, 'paint_red')


@kind(
    'radar',
    (3, 8, 6),
    dict(blast=(0, 1.5, 3), reach=5, fallen=0.45, sag=0.3, heap=14, char=0.8),
    turret=radar_turret,
    pivot=(0, 2.2, 4.1),
    barrel=0,
)
def radar(m):
    chassis(m, -3.6, 4.0)
    for y in (-2.75, 1.6, 2.95):
        axle(m, y)
    rear = cab(m, -4.0)
    m.block(0, rear + 2.95, 0.95, 2.5, 5.5, 1.95, 'army')
    m.block(0, rear + 2.95, 2.9, 2.3, 5.3, 0.08, 'army_plain')
    m.rod((0, 2.2, 2.95), (0, 2.2, 3.5), 0.75, 'army', 14, 0.5)
    for side in (-1, 1):
        with m.tagged('detail'):
            m.block(side * 1.27, 0.4, 1.2, 0.08, 0.9, 1.5, 'army_plain')
            m.block(side * 1.27, 2.5, 1.9, 0.08, 1.3, 0.5, 'dark')
        for y in (-1.6, 3.7):
            m.rod((side * 1.2, y, 0.7), (side * 1.9, y, 0.1), 0.09, 'steel', 6)
            m.rod((side * 1.9, y, 0), (side * 1.9, y, 0.1), 0.3, 'steel', 10)
    cooler(m, 0, -0.8, 2.98, 1.5, 1.0, 0.5)


# ---------------------------------------------------------------- stores


@kind('fuel_tanks', (8, 14, 5), dict(blast=(0, 0, 2), reach=9, fallen=0.5, sag=1.1, heap=36, char=0.7))
def fuel_tanks(m):
    with m.tagged('ground'):
        m.block(0, 0, 0, 8, 14, 0.14, 'concrete')
        for side in (-1, 1):
            m.block(side * 3.86, 0, 0.14, 0.28, 14, 0.75, 'concrete')
            m.block(0, side * 6.86, 0.14, 7.44, 0.28, 0.75, 'concrete')
    for side in (-1, 1):
        for y in (-3.6, 0, 3.6):
            m.block(side * 1.85, y, 0.14, 2.3, 0.6, 1.2, 'concrete', 0.1)
        with m.at(side * 1.85, 0, 2.35):
            tank_shell(m, 11.2, 1.52)
            for y in (-3.2, 2.4):
                m.rod((0, y, 1.4), (0, y, 1.75), 0.34, 'steel', 12)
        m.rod((side * 1.85, -5.9, 1.0), (side * 0.5, -6.3, 0.6), 0.13, 'paint_red', 8)
    m.block(0, 0, 3.78, 0.9, 11.0, 0.10, 'steel')
    railing(m, [(-0.45, -5.5, 3.88), (-0.45, 5.5, 3.88)])
    railing(m, [(0.45, -5.5, 3.88), (0.45, 5.5, 3.88)])
    for z in np.arange(0.3, 3.8, 0.38):
        m.block(0, 5.75 - 0.0 * z, z, 0.7, 0.1, 0.07, 'paint_yellow')
    with m.tagged('detail'):
        m.block(0, -6.25, 0.14, 1.5, 0.8, 1.15, 'paint_red')
        m.block(0, -6.67, 0.6, 0.9, 0.06, 0.45, 'paint_white')


def open_igloo():
    """An igloo after its stock went up: a crater in the mound, the headwall torn apart, earth thrown out."""
    m = Model(3)
    mound(m, crater=True)
    front = Model(4)
    headwall(front)
    m.pieces += ruin(front, (0, -9, 2.5), 7.5, 8, 0.75).pieces
    rubble(m, 17, 20, 1.2, 150, ('concrete', 'earth', 'dark', 'earth'), size=1.0, y=-4)
    return m


def mound(m, crater=False):
    """Earth and turf over a vault 16 m wide, steep at the front, running out at the back."""
    across, along = 33, 41
    noise = np.random.default_rng(2).normal(0, 0.09, (along, across))
    points = []
    for j, y in enumerate(np.linspace(-9.6, 11, along)):
        for i, x in enumerate(np.linspace(-8, 8, across)):
            run_out = np.clip((11 - y - 4 * (x / 8) ** 4) / 5.5, 0, 1)
            height = 5.7 * (1 - abs(x / 8) ** 2.3) * math.sin(run_out * math.pi / 2)
            if crater:
                hole = abs(math.hypot(x / 5.6, (y + 2.5) / 8.2) + noise[j, i] * 0.5)
                height = height * min(1, hole**2.2) * 0.85 + 0.8 * math.exp(-(((hole - 1.05) / 0.22) ** 2))
            points.append((x, y, max(0, height) + noise[j, i] * min(1, height)))
    faces = [
        (j * across + i, j * across + i + 1, (j + 1) * across + i + 1, (j + 1) * across + i)
        for j in range(along - 1)
        for i in range(across - 1)
        if max(points[j * across + i][2], points[(j + 1) * across + i + 1][2]) > 0.12
    ]
    with m.tagged('ground'):
        m.add(points, faces, 'earth' if crater else 'turf', 0)
    m.pieces[-1].soot = 0.75 if crater else 0


def headwall(m):
    """The concrete front: stepped wall, wings, steel doors with their hazard sign."""
    with m.tagged('skin'):
        for x in np.arange(-6.75, 7, 1.5):
            m.block(x, -9.75, 0, 1.5, 0.7, 6.3 - 0.36 * max(0, abs(x) - 3.2), 'concrete')
            m.block(x, -9.75, 6.3 - 0.36 * max(0, abs(x) - 3.2), 1.5, 0.95, 0.24, 'concrete')
        for side in (-1, 1):
            for i in range(3):
                m.block(side * (7.2 + i * 0.35), -10.4 - i * 1.1, 0, 0.5, 1.2, 3.4 - i * 1.0, 'concrete')
            m.block(side * 1.15, -10.2, 0.1, 2.2, 0.26, 3.9, 'paint_blue')
            m.block(side * 1.15, -10.36, 1.9, 2.2, 0.08, 0.35, 'paint_yellow')
            m.block(side * 2.6, -10.2, 0, 0.5, 0.4, 4.3, 'concrete')
    m.block(0, -10.2, 4.05, 5.7, 0.5, 0.45, 'concrete')
    with m.tagged('detail'):
        m.block(3.9, -10.14, 1.8, 1.1, 0.08, 1.1, 'paint_red')
        m.block(-4.1, -10.14, 2.6, 1.5, 0.08, 0.8, 'paint_white')
        m.rod((0, -10.5, 4.7), (0, -10.9, 4.6), 0.22, 'paint_white', 8)


@kind('ammo_igloo', (16, 22, 6), open_igloo)
def ammo_igloo(m):
    mound(m)
    headwall(m)
    with m.tagged('ground'):
        m.block(0, -11.6, 0, 9, 3.1, 0.08, 'concrete')
    with m.tagged('detail'):
        for y in (-5, 1.5):
            m.rod((0, y, 5.4), (0, y, 6.7), 0.34, 'steel', 12)
            m.rod((0, y, 6.7), (0, y, 6.95), 0.58, 'army_plain', 12, 0.2)
        m.rod((-5.8, -9.7, 5.2), (-5.8, -9.7, 8.6), 0.07, 'steel', 5)
    crate(m, 5.2, -11.4, 0, 1.8, 1.2, 1.0, 12)
    crate(m, 5.0, -11.5, 1.0, 1.5, 1.0, 0.8, -6, 'army_plain')
