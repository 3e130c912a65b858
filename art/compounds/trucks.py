"""The army's special lorries: command post, generator, radars, missile and drone launchers on one chassis."""

import numpy as np

from compounds.kinds import kind
from compounds.parts import army_truck, cooler, mast, outriggers, soldier

BURNT_TRUCK = dict(blast=(0, 1, 2), reach=5.5, fallen=0.5, sag=0.35, heap=14, char=0.8)


def shelter(m, front, back, height=2.0, paint='army'):
    """A box body with doors, vents and a ribbed roof."""
    middle, length = (front + back) / 2, back - front
    m.block(0, middle, 0.95, 2.5, length, height, paint)
    m.block(0, middle, 0.95 + height, 2.3, length - 0.2, 0.08, 'army_plain')
    with m.tagged('detail'):
        for side in (-1, 1):
            m.block(side * 1.27, front + 1.0, 1.2, 0.08, 0.9, 1.5, 'army_plain')
            m.block(side * 1.27, back - 1.2, 1.9, 0.08, 1.3, 0.5, 'dark')


@kind('command_truck', (2.7, 8, 3.6), BURNT_TRUCK)
def command_truck(m):
    """Box body with aerials and a dish; a tent under its own awning on one side."""
    rear = army_truck(m)
    shelter(m, rear + 0.2, 4.0)
    outriggers(m, -1.5, 3.7)
    cooler(m, 0, -1.0, 2.98, 1.5, 1.0, 0.5)
    mast(m, 0.9, 3.6, 2.9, 5.0)
    mast(m, -0.9, 3.6, 2.9, 3.6, 0.8)
    with m.at(0, 1.6, 3.0, 150, 35), m.tagged('detail'):
        m.lathe([(0.15, 0), (0.7, 0.16), (1.0, 0.44), (0.92, 0.44), (0.6, 0.22)], 'paint_white', 16)
    with m.tagged('skin'):
        m.prism([(-0.6, 0), (3.6, 0), (3.6, 1.9), (-0.6, 1.9)], 1.5, 4.2, 'canvas')
        m.prism([(-0.8, 1.9), (3.8, 1.9), (3.4, 2.6), (-0.4, 2.6)], 1.3, 4.4, 'net')
    soldier(m, 2.6, -1.3)


@kind('generator', (3, 6, 3), dict(BURNT_TRUCK, blast=(0, 0, 1), reach=4))
def generator(m):
    """A power set on a trailer: louvres, exhaust, fuel drum, cables."""
    for y in (-0.6, 0.6):
        for side in (-1, 1):
            m.rod((side * 0.9, y, 0.42), (side * 1.25, y, 0.42), 0.42, 'rubber', 14)
    m.block(0, 0, 0.6, 2.2, 5.0, 0.2, 'dark')
    m.block(0, 0.2, 0.8, 2.0, 4.2, 1.6, 'army_plain', 0.06)
    for side in (-1, 1):
        for i in range(6):
            m.block(side * 1.0, -1.2 + i * 0.5, 1.1, 0.12, 0.28, 0.9, 'dark')
    m.rod((0, -2.4, 0.7), (0, -3.2, 0.5), 0.1, 'dark', 6)
    cooler(m, 0, 1.2, 2.4, 1.6, 1.3, 0.25)
    m.rod((0.6, -0.9, 2.4), (0.6, -0.9, 3.2), 0.12, 'girder', 8)
    m.block(0, 2.4, 1.2, 1.2, 0.1, 0.6, 'paint_yellow')


@kind('fc_radar', (3, 9, 7), BURNT_TRUCK)
def fc_radar(m):
    """The coastal battery's radar: a flat aerial on a folding arm."""
    rear = army_truck(m, 9, (1.9, 3.3))
    shelter(m, rear + 0.2, 2.0)
    outriggers(m, -1.9, 4.1)
    m.rod((0, 3.4, 0.9), (0, 2.2, 4.6), 0.24, 'army_plain', 8)
    with m.at(0, 2.0, 5.4, 0, 12):
        m.block(0, 0, -1.1, 3.6, 0.4, 2.2, 'army')
        for x in np.linspace(-1.5, 1.5, 6):
            m.block(x, -0.24, -0.95, 0.4, 0.1, 1.9, 'paint_white')


def panel_turret(m):
    """A flat aerial as wide as its lorry, tilted back, turning on a drum."""
    m.rod((0, 0, -0.9), (0, 0, 0), 0.6, 'army_plain', 14)
    with m.at(0, 0.1, 1.3, 0, -14):
        m.block(0, 0.1, -1.3, 3.2, 0.5, 2.7, 'army')
        m.block(0, -0.2, -1.1, 2.8, 0.12, 2.3, 'paint_white')
        for x in np.linspace(-1.05, 1.05, 4):
            m.block(x, -0.29, -1.05, 0.08, 0.08, 2.2, 'steel')
    m.block(0, 0.8, 0, 1.2, 0.8, 1.0, 'army_plain')


@kind('tracking_radar', (3, 8, 6), BURNT_TRUCK, turret=panel_turret, pivot=(0, 1.4, 3.3), barrel=0)
def tracking_radar(m):
    rear = army_truck(m)
    shelter(m, rear + 0.2, 4.0, 1.5)
    outriggers(m, -1.6, 3.7)


@kind('asm_launcher', (3, 12, 4), dict(BURNT_TRUCK, reach=7))
def asm_launcher(m):
    """Four square canisters for sea-skimming missiles, raised over the tail."""
    rear = army_truck(m, 12, (-2.2, 2.6, 4.2))
    m.block(0, rear + 0.9, 0.95, 2.4, 1.4, 1.6, 'army_plain')
    outriggers(m, -1.5, 5.6)
    with m.at(0, 2.4, 2.2, 0, -14):
        for x in (-0.64, 0.64):
            for z in (0, 1.2):
                m.block(x, 0, z, 1.2, 7.4, 1.12, 'army')
                for y in (-3.7, 3.7):
                    m.block(x, y, z - 0.03, 1.26, 0.26, 1.18, 'paint_white' if y < 0 else 'army_plain')


@kind('lr_sam_launcher', (3, 11, 4), dict(BURNT_TRUCK, reach=6.5))
def lr_sam_launcher(m):
    """Four long tubes raised for launch behind the cab."""
    army_truck(m, 11, (-1.8, 2.2, 3.8))
    outriggers(m, -0.8, 5.2)
    m.block(0, 1.5, 0.95, 2.4, 7.0, 0.4, 'army_plain')
    with m.at(0, 4.6, 1.4, 0, 24):
        for x in (-0.58, 0.58):
            for y in (0, -1.15):
                m.rod((x, y, 0), (x, y, 7.4), 0.52, 'army', 14)
                m.rod((x, y, 7.3), (x, y, 7.6), 0.55, 'paint_white', 14)
                m.rod((x, y, 3.4), (x, y, 3.7), 0.56, 'army_plain', 14)


@kind('launch_rail', (3, 10, 3), dict(BURNT_TRUCK, reach=5))
def launch_rail(m):
    """A ramp on a trailer with an attack drone ready to go."""
    for y in (1.6, 2.8):
        for side in (-1, 1):
            m.rod((side * 0.95, y, 0.45), (side * 1.3, y, 0.45), 0.45, 'rubber', 14)
    m.block(0, 1.2, 0.6, 2.0, 6.4, 0.25, 'army_plain')
    with m.at(0, 0.4, 1.7, 0, -12):
        for side in (-0.4, 0.4):
            m.block(side, 0, 0, 0.18, 9.0, 0.22, 'steel')
        m.rod((0, -2.3, 0.7), (0, 1.6, 0.7), 0.28, 'paint_white', 10)
        m.rod((0, -2.3, 0.7), (0, -3.0, 0.68), 0.28, 'paint_red', 10, 0.05)
        for side in (-1, 1):
            wing = [(0, -1.9, 0.7), (side * 2.1, 1.3, 0.7), (side * 2.1, 1.8, 0.7), (0, 1.6, 0.7)]
            m.loft([wing, [(x, y, z + 0.1) for x, y, z in wing]], 'paint_white')
            m.block(side * 2.1, 1.5, 0.4, 0.08, 0.7, 0.9, 'paint_red')
    soldier(m, 1.9, -2.4, 0, -40)
