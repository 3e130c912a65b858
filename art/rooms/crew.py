"""The crew room of an airfield: a hut of boards in which people slept until yesterday. Somebody taught a dog to sit here,
dried his socks, and left a game of patience that would have come out."""

import math
import random

import numpy as np
from mathutils import Matrix

from common.closeup import area_light, box, painted, place
from common.scene import reset
from rooms import bunks, camp, fixtures, things
from rooms.building import (
    HERE,
    Shell,
    far_away,
    heaven,
    look_from,
    masonry,
    planks,
    skylight,
    slabs,
    turn,
    window,
)
from rooms.materials import cloth, materials, panelling
from rooms.sample_maps import paper_map

ROOM = Shell(-2.25, 2.25, -1.5, 3.9, 2.38)
TABLE = 0.70
WINDOW = (2.62, 3.36, 1.08, 1.92)  # in the far wall: from, to, sill, top
BESIDE = (3.35, 4.70, 0.95, 2.05)  # in the right wall, beside the camera

# Each hour's sky in the two windows, what lies outside, and the lights inside
HOURS = dict(
    day=dict(
        sky=(120, (0.86, 0.93, 1)),
        heaven=((0.78, 0.84, 0.90), (0.62, 0.70, 0.80), 0.55),
        outside=((0.24, 0.28, 0.32), (0.070, 0.082, 0.085), (0.27, 0.31, 0.34)),
        bulb=0,
        stove=0.6,
        lantern=0,
        look=dict(exposure=1.35),
    ),
    evening=dict(
        sky=(5, (0.36, 0.50, 1)),
        heaven=((0.55, 0.34, 0.30), (0.10, 0.17, 0.38), 0.42),
        outside=((0.085, 0.090, 0.15), (0.020, 0.024, 0.042), (0.13, 0.11, 0.15)),
        bulb=46,
        stove=5,
        lantern=0,
        look=dict(exposure=1.15),
    ),
    night=dict(
        sky=(2.6, (0.30, 0.48, 1)),
        heaven=((0.050, 0.085, 0.18), (0.016, 0.030, 0.085), 0.55),
        outside=((0.016, 0.026, 0.055), (0.005, 0.007, 0.015), (0.026, 0.042, 0.085)),
        bulb=0,
        stove=10,
        lantern=30,
        look=dict(exposure=1.5),
    ),
)


def building(m):
    for name in ('far', 'left', 'right', 'near'):
        frame, length = ROOM.wall(name)
        masonry(frame, length, ROOM.high, dict(far=(WINDOW,), right=(BESIDE,)).get(name, ()), m['panelling'])
        box(frame, (length, 0.024, 0.09), (length / 2, -0.010, 0.045), m['boards'], 0.006)
        box(frame, (length, 0.030, 0.11), (length / 2, -0.012, ROOM.high - 0.055), m['boards'], 0.006)
    window(ROOM.wall('far')[0], WINDOW, m, taped=False)
    planks(ROOM, m['floor'], 0.17)
    planks(ROOM, m['boards'], 0.15, ROOM.high + 0.012)
    slabs(ROOM, m['black'], m['black'])
    for y in np.arange(-0.6, 3.9, 0.92):
        box(HERE, (4.5, 0.09, 0.15), (0, y, ROOM.high - 0.075), m['boards'], 0.008)


def outside(scene, hour):
    """A shed, poles with wires, and hills."""
    heaven(scene, *HOURS[hour]['heaven'])
    hills, dark, mist = HOURS[hour]['outside']
    far = Matrix.Translation((4, 0, -1))
    ridge = [(x, 0, 7.0 + 2.6 * math.sin(x * 0.07 + 2) + 1.2 * math.sin(x * 0.19)) for x in range(-90, 91, 3)]
    shed = [(-4, 0, 0), (-4, 0, 3.2), (-0.5, 0, 4.6), (3, 0, 3.2), (3, 0, 0)]
    pole = [
        (0, 0, 0),
        (0, 0, 5.2),
        (-0.7, 0, 5.2),
        (-0.7, 0, 5.35),
        (0.9, 0, 5.35),
        (0.9, 0, 5.2),
        (0.2, 0, 5.2),
        (0.2, 0, 0),
    ]
    for across, back, colour, outline in (
        (0, 110, hills, [(-90, 0, -8), *ridge, (90, 0, -8)]),
        (2.5, 26, dark, shed),
        (0.6, 21, dark, pole),
        (0, 25, dark, [(-90, 0, -8), (-90, 0, 1.1), (90, 0, 1.1), (90, 0, -8)]),
    ):
        far_away(far @ Matrix.Translation((across, back, 0)), outline, colour, mist)


def lights(hour):
    power, colour = HOURS[hour]['sky']
    skylight(ROOM.wall('right')[0], BESIDE, power, colour)
    skylight(ROOM.wall('far')[0], WINDOW, power * 0.3, colour)
    behind = area_light((-0.8, -1.4, 1.7), (0, 2.0, 0.7), 1.4, power * 0.07, colour, 1.0)
    behind.visible_camera = behind.visible_glossy = False


def far_wall(surfaces, m):
    frame = ROOM.wall('far')[0]
    x, z, wide = 1.56, 1.60, 1.46
    surfaces.append(('paper', place(paper_map(wide), frame, (x, -0.006, z), (90, 0, 0))))
    for i, (a, b) in enumerate(((-1, -1), (1, -1), (1, 1), (-1, 1))):
        at = x + a * (wide / 2 - 0.03), -0.006, z + b * (wide / 2.56 - 0.03)
        fixtures.pin(frame, at, m['red' if i % 2 else 'steel'])
    camp.curtain(frame, WINDOW, m)
    camp.lead(frame @ Matrix.Translation((3.62, -0.03, 1.62)), m)


def table(surfaces, m):
    middle, long = -0.42, 1.86
    for i in range(4):
        box(
            HERE,
            (long + random.uniform(-0.03, 0.03), 0.196, 0.034),
            (middle, 0.62 + i * 0.20, TABLE - 0.017),
            m['boards'],
            0.005,
        )
    for x in (middle - 0.62, middle + 0.62):
        box(HERE, (0.42, 0.60, 0.32), (x, 0.92, 0.165), m['crate'], 0.008)
        box(HERE, (0.42, 0.60, 0.32), (x, 0.92, 0.500), m['crate'], 0.008, (0, 0, random.uniform(-4, 4)))

    def at(x, y, degrees=0.0):
        return Matrix.Translation((x, y, TABLE)) @ turn(degrees)

    things.laptop(at(-0.80, 1.17, 30), surfaces, m)
    camp.carving(at(0.02, 0.70, 4), m)
    camp.patience(at(-0.13, 1.02, 7), m)
    things.cup(at(0.34, 0.98, 30), m, 0.030)
    camp.jam(at(0.30, 1.20), m)
    camp.log_book(at(-0.44, 0.82, -14), m)


def build(hour):
    scene = reset()
    random.seed(6)
    m, surfaces = materials(), []
    m.update(
        panelling=panelling(),
        crate=painted('crate', (0.085, 0.095, 0.050), 0.6, scale=5, dirt=0.3),
        wool=cloth('wool', (0.105, 0.095, 0.075), (0.20, 0.045, 0.030)),
        grey_wool=cloth('grey wool', (0.16, 0.16, 0.155)),
        linen=cloth('linen', (0.44, 0.41, 0.34), weave=500),
        leather=painted('leather', (0.085, 0.035, 0.015), 0.45, scale=14, dirt=0.4),
        bark=painted('bark', (0.085, 0.050, 0.030), 0.9, scale=30, dirt=0.6),
        split=painted('split', (0.42, 0.28, 0.15), 0.8, scale=40, dirt=0.25),
        soot=painted('soot', (0.020, 0.019, 0.018), 0.5, scale=8, dirt=0.4),
    )
    building(m)
    outside(scene, hour)
    lights(hour)
    look_from(scene, (0.30, -0.95, 1.17), (-0.10, 3.9, 1.06), 26)
    far_wall(surfaces, m)
    table(surfaces, m)
    bunks.double_bunk(Matrix.Translation((-1.80, 2.42, 0)), m)
    bunks.bed(Matrix.Translation((1.80, 1.92, 0)), m)
    camp.stove(Matrix.Translation((1.46, 3.38, 0)) @ turn(-14), ROOM.high, HOURS[hour]['stove'], m)
    camp.dog_corner(Matrix.Translation((0.86, 2.72, 0)), m)
    camp.washing((0.50, 3.55, 2.14), (1.42, 1.35, 2.10), m)
    camp.lantern((0.19, 3.08, ROOM.high - 0.15), HOURS[hour]['lantern'], m)
    camp.bulb((0.02, 2.05, ROOM.high - 0.15), HOURS[hour]['bulb'], m)
    return scene, surfaces, HOURS[hour]['look']
