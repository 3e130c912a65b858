"""The carrier's ready room. The flight lead's chair stands alone in the middle: nobody has sat in it since the spring, and
everybody walks round it."""

import math
import random

import numpy as np
from mathutils import Matrix

from common.closeup import area_light, box, lathe, painted, pipe, place, worn_paint
from common.nodes import Graph
from common.scene import glowing, principled, reset, textured
from common.settings import texture
from desk.things import sheet
from rooms import aboard, fixtures
from rooms.building import HERE, Shell, heaven, look_from, masonry, slabs, turn
from rooms.materials import cloth, materials
from rooms.sample_maps import paper_map

ROOM = Shell(-3.2, 3.2, -2.0, 5.2, 2.46)
TUBES = [(x, y) for x in (-1.55, 1.45) for y in (-0.9, 0.95, 2.8, 4.5)]


def bulkhead():
    """Steel, painted again every year: pale above, blue below, a dark line between."""
    m = principled('bulkhead', (0.4, 0.4, 0.4), 0.4)
    g = Graph(m.node_tree)
    at = g('TexCoord', 'Object')
    height = g('SeparateXYZ', 'Z', Vector=at)
    soft = g.ramp(g('TexNoise', Vector=at, Scale=1.3, Detail=7), 0.3, 0.7)
    runs = g.ramp(g('TexNoise', Vector=g('Mapping', Vector=at, Scale=(6, 6, 0.35)), Scale=2, Detail=8), 0.56, 0.80)
    above = g.mix((0.40, 0.43, 0.41), (0.49, 0.52, 0.49), soft)
    above = g.mix(above, (0.25, 0.24, 0.20), g.math('MULTIPLY', runs, 0.4))
    below = g.mix((0.050, 0.082, 0.115), (0.072, 0.112, 0.150), soft)
    tone = g.mix(below, above, g.ramp(height, 0.899, 0.901))
    line = g.math('MULTIPLY', g.ramp(height, 0.879, 0.881), g.ramp(height, 0.903, 0.901))
    g.surface(Base_Color=g.mix(tone, (0.30, 0.20, 0.035), line))
    g.surface(Roughness=g('MapRange', Value=soft, To_Min=0.28, To_Max=0.46))
    dents = g.ramp(g('TexNoise', Vector=at, Scale=2.6, Detail=3), 0.2, 0.8)
    g.surface(Normal=g('Bump', Strength=0.25, Distance=0.010, Height=dents))
    return m


def hull(m):
    """Walls with their stiffeners, beams under the deck above, and all that runs along between them."""
    for name in ('far', 'left', 'right', 'near'):
        frame, length = ROOM.wall(name)
        masonry(frame, length, ROOM.high, (), m['bulkhead'])
        box(frame, (length, 0.03, 0.14), (length / 2, -0.012, 0.07), m['black'], 0.006)
        if name in ('left', 'right'):
            for x in np.arange(0.5, length, 0.92):
                box(frame, (0.012, 0.10, ROOM.high), (x, -0.05, ROOM.high / 2), m['bulkhead'], 0.002)
                box(frame, (0.07, 0.010, ROOM.high), (x, -0.10, ROOM.high / 2), m['bulkhead'], 0.002)
    slabs(ROOM, m['lino'], m['overhead'])
    box(HERE, (6.4, 7.2, 0.02), (0, 1.6, -0.012), m['lino'], 0)
    for y in np.arange(-1.4, 5.1, 0.925):
        box(HERE, (6.4, 0.012, 0.17), (0, y, ROOM.high - 0.085), m['overhead'], 0.002)
        box(HERE, (6.4, 0.085, 0.012), (0, y, ROOM.high - 0.17), m['overhead'], 0.002)
    aboard.overhead(ROOM, m)


def tubes(m):
    """The light comes from areas under the lamps, which have no noise."""
    for x, y in TUBES:
        lit = y < 4  # those before the slide are off
        box(HERE, (0.30, 1.16, 0.045), (x, y, ROOM.high - 0.205), m['white'], 0.008)
        for side in (-0.065, 0.065):
            pipe(
                HERE,
                [(x + side, y - 0.53, ROOM.high - 0.242), (x + side, y + 0.53, ROOM.high - 0.242)],
                0.013,
                m['tube'],
                False,
            )
        for across in np.linspace(-0.45, 0.45, 5):
            pipe(
                HERE,
                [
                    (x - 0.14, y + across, ROOM.high - 0.225),
                    (x - 0.12, y + across, ROOM.high - 0.268),
                    (x + 0.12, y + across, ROOM.high - 0.268),
                    (x + 0.14, y + across, ROOM.high - 0.225),
                ],
                0.002,
                m['steel'],
                False,
            )
        if lit:
            light = area_light((x, y, ROOM.high - 0.28), (x, y, 0), 0.28, 11, (0.88, 0.96, 1), 1.1)
            light.visible_camera = False


def spot(at, m):
    """One warm lamp that somebody turned to the lead's chair."""
    top = ROOM.high - 0.17
    lathe(
        HERE,
        [(0.05, 0.10), (0.055, 0.02), (0.075, -0.05), (0.070, -0.05), (0.045, 0.02)],
        (*at, top - 0.09),
        m['black'],
        sides=40,
    )
    light = area_light((*at, top - 0.13), (at[0], at[1] + 0.30, 0), 0.09, 9, (1, 0.78, 0.52))
    light.data.spread, light.visible_camera = math.radians(95), False


def far_wall(surfaces, m):
    frame = ROOM.wall('far')[0]
    slide = sheet(textured('slide', texture('briefing.png'), 0.6, 0.85), 2.32, 1.305)
    x, z = 2.86, 1.615
    box(frame, (2.40, 0.020, 1.385), (x, -0.010, z), m['black'], 0.005)
    surfaces.append(('slide', place(slide, frame, (x, -0.0215, z), (90, 0, 0))))
    box(frame, (1.16, 0.020, 0.94), (0.82, -0.010, 1.62), m['cork'], 0.003)
    surfaces.append(('paper', place(paper_map(1.06), frame, (0.82, -0.0215, 1.62), (90, 0, 0))))
    for i, (a, b) in enumerate(((-1, -1), (1, -1), (1, 1), (-1, 1))):
        fixtures.pin(frame, (0.82 + a * 0.505, -0.0215, 1.62 + b * 0.39), m['red' if i % 2 else 'steel'])
    aboard.launch_board(frame @ Matrix.Translation((4.63, 0, 1.58)), m)
    aboard.hatchway(frame @ Matrix.Translation((5.72, 0, 1.10)), m)


def seats(m):
    """Names stand on the covers. The lead's chair is in the way."""
    rows = (
        (0.95, ((-1.72, 'JOLLY'), (-1.02, 'PADDLES'), (1.72, 'SABRE'), (2.44, ''))),
        (2.25, ((-2.30, ''), (-1.60, 'MAGIC'), (1.78, 'SKIPPER'), (2.50, ''))),
        (3.40, ((-2.30, ''), (-1.60, ''), (1.78, ''), (2.50, ''))),
    )
    for y, seated in rows:
        for x, name in seated:
            aboard.seat(Matrix.Translation((x, y, 0)) @ turn(random.uniform(-5, 5)), name, m)
    lead = Matrix.Translation((0.06, 2.62, 0)) @ turn(-9)
    aboard.seat(lead, 'CORRAK 1', m)
    aboard.note(lead, m)


def build(_hour):
    scene = reset()
    random.seed(11)
    m, surfaces = materials(), []
    m.update(
        bulkhead=bulkhead(),
        lino=painted('lino', (0.040, 0.058, 0.078), 0.20, scale=1.4, dirt=0.3),
        overhead=painted('overhead', (0.42, 0.44, 0.42), 0.6, scale=1.2, dirt=0.15),
        seat_leather=painted('seat leather', (0.105, 0.030, 0.020), 0.38, grain=0.3, scale=4, dirt=0.3),
        cover=cloth('cover', (0.012, 0.040, 0.115), weave=420),
        seat_shell=worn_paint('seat shell', (0.060, 0.070, 0.078), 0.40, scale=5),
        thread=principled('thread', (0.72, 0.70, 0.60), 0.8),
        cable=painted('cable', (0.030, 0.031, 0.033), 0.55, scale=12),
        lagging=painted('lagging', (0.52, 0.52, 0.48), 0.8, scale=9, dirt=0.15),
        tube=glowing('tube', (0.90, 0.97, 1), 9),
    )
    heaven(scene, (0.6, 0.7, 0.8), (0.6, 0.7, 0.8), 0.02)
    hull(m)
    tubes(m)
    look_from(scene, (0.42, -1.22, 1.50), (-0.06, 5.2, 1.26), 26, focus=4.0)
    far_wall(surfaces, m)
    seats(m)
    spot((0.10, 2.30), m)
    aboard.helmet_rack(ROOM.wall('left')[0] @ Matrix.Translation((5.10, 0, 1.62)), m)
    aboard.coffee(Matrix.Translation((-2.86, 2.05, 0)), m)
    return scene, surfaces, dict(exposure=0.85)
