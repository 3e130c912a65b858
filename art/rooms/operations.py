"""The operations room of an airfield that its owners left yesterday. Two of six cups stand by the kettle, one drunk and
one not; a set of snow chains lies beside the list that somebody signed line by line; the telephone will ring."""

import math
import random

import numpy as np
from mathutils import Matrix

from common.closeup import area_light, box, lathe, pipe, place
from common.scene import reset, textured
from common.settings import texture
from desk.things import sheet
from rooms import fixtures, things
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
    sunlight,
    turn,
    window,
)
from rooms.materials import lit_glass, materials, wall_paint
from rooms.sample_maps import paper_map

ROOM = Shell(-3.1, 3.1, -1.6, 5.2, 2.85)
TABLE = 0.76
# Windows as (from, to, sill, top) along the left wall; they share one sun
WINDOWS = ((4.6, 6.0, 0.95, 2.3), (2.75, 4.15, 0.95, 2.3))
DOOR = (1.30, 1.58, 0.0, 2.05)  # it stands ajar behind the camera: the early sun comes in there

# Each hour's sun as (way, strength, colour), the sky in the windows, what lies outside, and the lamp on the table
HOURS = dict(
    morning=dict(
        sun=((0.10, 1, -0.165), 7, (1, 0.66, 0.38)),
        sky=(62, (0.60, 0.74, 1)),
        heaven=((0.60, 0.69, 0.80), (0.40, 0.52, 0.68), 0.62),
        outside=((0.32, 0.37, 0.44), (0.13, 0.165, 0.21), (0.36, 0.42, 0.49)),
        lamp=9,
        behind=(5, (0.70, 0.80, 1)),
        look=dict(exposure=0.95),
    ),
    noon=dict(
        sun=((1, -0.20, -0.34), 28, (1, 0.92, 0.78)),
        sky=(70, (0.78, 0.88, 1)),
        heaven=((0.92, 0.97, 1.0), (0.50, 0.68, 0.95), 1.5),
        outside=((0.52, 0.68, 0.80), (0.30, 0.32, 0.29), (0.85, 0.93, 0.98)),
        lamp=0,
        behind=(18, (0.95, 0.96, 1)),
        look=dict(exposure=0.8),
    ),
    dusk=dict(
        sun=((1, 0.40, -0.13), 8.5, (1, 0.50, 0.21)),
        sky=(38, (0.66, 0.76, 1)),
        heaven=((1.0, 0.43, 0.16), (0.50, 0.44, 0.50), 0.7),
        outside=((0.46, 0.26, 0.20), (0.115, 0.075, 0.075), (0.62, 0.33, 0.19)),
        lamp=20,
        behind=(4, (0.62, 0.70, 1)),
        look=dict(exposure=0.85, dusty=(1.05, 0.74, 0.44)),
    ),
)


def building(hour, m):
    paint, portrait = wall_paint(), wall_paint((4.25, 4.75, 1.52, 2.18))
    for name in ('far', 'left', 'right', 'near'):
        frame, length = ROOM.wall(name)
        holes = dict(left=WINDOWS, near=(DOOR,) if hour == 'morning' else ()).get(name, ())
        masonry(frame, length, ROOM.high, holes, portrait if name == 'far' else paint)
        if name != 'near':
            box(frame, (length, 0.03, 0.11), (length / 2, -0.010, 0.055), m['boards'], 0.008)  # skirting
    frame = ROOM.wall('left')[0]
    for i, hole in enumerate(WINDOWS):  # the nearer window's dust would pass before the camera
        window(frame, hole, m, shine=HOURS[hour]['sun'][0] if hour == 'dusk' and i == 0 else None)
    planks(ROOM, m['floor'])
    slabs(ROOM, m['black'], m['ceiling'])


def outside(scene, hour):
    """Hangars, a tower and a wind sock before far hills."""
    heaven(scene, *HOURS[hour]['heaven'])
    hills, dark, mist = HOURS[hour]['outside']
    far = Matrix.Translation((-60, 52, 0)) @ turn(48)
    ridge = [(x, 0, 3.4 + 1.8 * math.sin(x * 0.05) + 1.0 * math.sin(x * 0.13 + 1)) for x in range(-90, 91, 3)]
    roof = [(7 * math.cos(a), 0, 5.6 * math.sin(a)) for a in np.linspace(0, math.pi, 32)]
    half = [(0, 0), (0, 7.4), (-1.1, 8.2), (-1.1, 10.6), (1.4, 10.6), (1.4, 13.5)]
    tower = [(5.2 + x, 0, z) for x, z in half] + [(9.1 - x, 0, z) for x, z in half[::-1]]
    sock = [(0, 0, 0), (0, 0, 6), (2.6, 0, 5.5), (2.6, 0, 5.0), (0.15, 0, 5.1), (0.15, 0, 0)]
    ground = [(-90, 0, -8), (-90, 0, 0.2), (90, 0, 0.2), (90, 0, -8)]
    pale = tuple((a + b) / 2 for a, b in zip(hills, dark))
    for across, back, colour, outline in (
        (0, 120, hills, [(-90, 0, -8), *ridge, (90, 0, -8)]),
        (-22, 80, pale, roof),
        (-6, 62, dark, roof),
        (0, 60, dark, tower),
        (-16, 50, dark, sock),
        (0, 58, dark, ground),
    ):
        far_away(far @ Matrix.Translation((across, back, 0)), outline, colour, mist)


def lights(hour):
    light = HOURS[hour]
    sunlight(*light['sun'])
    frame = ROOM.wall('left')[0]
    for hole in WINDOWS:
        skylight(frame, hole, *light['sky'])
    behind = area_light((0.4, -1.45, 1.9), (0.6, 2.0, 0.7), 1.6, *light['behind'], 1.2)
    behind.visible_camera = behind.visible_glossy = False


def map_board(frame, at, surfaces, m):
    """The squadron's own print, pinned over what hung on the cork before."""
    x, z = at
    box(frame, (1.98, 0.020, 1.59), (x, -0.008, z), m['boards'], 0.006)
    box(frame, (1.91, 0.010, 1.52), (x, -0.016, z), m['cork'], 0.002)
    surfaces.append(('paper', place(paper_map(1.80), frame, (x, -0.0235, z), (90, 0, 0))))
    for i, (a, b) in enumerate(((-1, -1), (1, -1), (1, 1), (-1, 1))):
        fixtures.pin(frame, (x + a * 0.875, -0.0235, z + b * 0.678), m['red' if i % 2 else 'steel'])


def hooks(frame, at, m):
    """Six hooks, four cups: the other two stand on the table."""
    x, z = at
    box(frame, (1.10, 0.022, 0.095), (x, -0.010, z), m['boards'], 0.006)
    for i in range(6):
        a = x - 0.45 + i * 0.18
        bend = [(a, -0.02, z), (a, -0.050, z - 0.004), (a, -0.066, z + 0.004), (a, -0.066, z + 0.022)]
        pipe(frame, bend, 0.0032, m['steel'])
        if i not in (2, 3):
            lean = random.uniform(-14, 14)
            hang = Matrix.Translation((a + 0.045, -0.066, z - 0.080)) @ turn(lean) @ turn(-102 + lean * 0.5, 'Y')
            things.cup(frame @ hang @ Matrix.Scale(1.3, 4), m)


def far_wall(surfaces, m):
    frame, length = ROOM.wall('far')
    map_board(frame, (1.57, 1.70), surfaces, m)
    hooks(frame, (3.42, 1.56), m)
    nail = [(0, 0.03), (0.006, 0.03), (0.004, 0.026), (0.004, 0)]
    lathe(frame, nail, (4.50, 0, 2.13), m['steel'], (90, 0, 0), 12)
    fixtures.calendar_picture()
    calendar = sheet(textured('calendar', texture('calendar.png'), 0.6), 0.34, 0.487)
    place(calendar, frame, (5.10, -0.008, 1.74), (90, 0, -1.2))
    for z, r in ((2.60, 0.028), (2.50, 0.018)):
        pipe(frame, [(0, -0.07, z), (length, -0.07, z)], r, m['frame'], False)
        for x in np.arange(0.5, length, 1.3):
            box(frame, (0.03, 0.09, 2.6 * r), (x, -0.045, z), m['iron'], 0.004)
    fixtures.clock(frame @ Matrix.Translation((3.42, 0, 2.14)), m)
    fixtures.wiring(frame, 2.74, 2.50, 1.34, m)
    fixtures.extinguisher(frame @ Matrix.Translation((2.78, -0.10, 0.72)), m)


def left_wall(m):
    frame = ROOM.wall('left')[0]
    box(frame, (0.46, 0.24, 0.024), (6.38, -0.12, 0.938), m['boards'], 0.004)
    for x in (6.22, 6.54):
        box(frame, (0.02, 0.16, 0.14), (x, -0.08, 0.856), m['boards'], 0.004)
    things.wireless(frame @ Matrix.Translation((6.38, -0.125, 0.95)) @ turn(-14), m)
    for x0, x1, *_ in WINDOWS:
        fixtures.radiator(frame @ Matrix.Translation(((x0 + x1) / 2, -0.10, 0)), m)
    things.geranium(frame @ Matrix.Translation((5.50, 0.02, 0.956)), m)


def table(surfaces, hour, m):
    middle, long = 0.98, 2.62
    for i in range(6):
        box(HERE, (long, 0.178, 0.036), (middle, 0.62 + i * 0.18, TABLE - 0.018), m['boards'], 0.004)
    for x in (middle - long / 2 + 0.10, middle + long / 2 - 0.10):
        for y in (0.60, 1.50):
            box(HERE, (0.07, 0.07, TABLE - 0.04), (x, y, TABLE / 2 - 0.02), m['boards'], 0.006)
    box(HERE, (long - 0.2, 0.025, 0.09), (middle, 1.52, TABLE - 0.08), m['boards'], 0.004)

    def at(x, y, degrees=0.0):
        return Matrix.Translation((x, y, TABLE)) @ turn(degrees)

    things.laptop(at(0.10, 1.22, 36), surfaces, m)
    things.lamp(at(1.42, 1.47), HOURS[hour]['lamp'], m)
    things.kettle(at(1.03, 1.36, 200), m)
    things.cup(at(1.135, 1.08, -35), m, 0.072)
    things.cup(at(1.255, 1.185, 215), m, 0.014)
    for x, y in ((0.97, 1.10), (0.92, 1.16)):  # where cups stood
        lathe(at(x, y), [(0.0360, 0.0006), (0.0405, 0.0006)], (0, 0, 0), m['stain'], sides=64)
    things.telephone(at(1.505, 1.15, -22), m)
    things.snow_chains(at(0.63, 1.22, 20), m)
    things.form_picture()
    form = textured('form', texture('form.png'), 0.8)
    for i, (x, y, degrees) in enumerate(((0.66, 0.92, 16), (0.72, 0.95, 5))):
        place(sheet(form, 0.21, 0.297), at(x, y), (0, 0, 0.0006 + 0.0006 * i), (0, 0, degrees))
    things.pencil(at(0.76, 0.93, 62), m)


def build(hour):
    scene = reset()
    random.seed(4)
    m, surfaces = materials(), []
    m['glow'] = lit_glass(HOURS[hour]['lamp'] / 20)
    building(hour, m)
    outside(scene, hour)
    lights(hour)
    look_from(scene, (1.30, -0.25, 1.20), (-0.47, 5.2, 1.08), 27)
    far_wall(surfaces, m)
    left_wall(m)
    table(surfaces, hour, m)
    fixtures.chair(Matrix.Translation((0.16, 2.25, 0)) @ turn(-28), m)
    fixtures.cabinet(Matrix.Translation((2.18, 4.88, 0)), surfaces, m)
    fixtures.hanging_lamp((-0.35, 3.5, ROOM.high), 0.67, m)
    return scene, surfaces, HOURS[hour]['look']
