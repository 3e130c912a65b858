"""What hangs on a room's walls and stands along them."""

import math
import random

import numpy as np
from mathutils import Matrix
from PIL import Image, ImageDraw, ImageFont

from common.closeup import box, lathe, pipe, place
from common.drawing import FONT_NARROW
from common.scene import grid_faces, mesh, textured
from common.settings import texture
from common.studio import tube
from desk.things import sheet
from rooms.building import turn


def pin(frame, at, material):
    lathe(frame, [(0, 0.012), (0.007, 0.011), (0.008, 0.006), (0.004, 0.003), (0.004, 0)], at, material, (90, 0, 0), 16)


def clock(frame, m):
    """A wall clock that nobody has wound since they left."""
    rim = [(0, 0.03), (0.150, 0.03), (0.152, 0.052), (0.162, 0.056), (0.170, 0.045), (0.172, 0)]
    lathe(frame, rim, (0, 0, 0), m['bakelite'], (90, 0, 0), 72)
    lathe(frame, [(0, 0.032), (0.150, 0.032)], (0, 0, 0), m['enamel'], (90, 0, 0), 72)
    face = frame @ Matrix.Translation((0, -0.034, 0)) @ turn(90, 'X')
    for i in range(60):
        a, long = math.radians(i * 6), 0.018 if i % 5 == 0 else 0.007
        at = (0.136 - long / 2) * math.sin(a), (0.136 - long / 2) * math.cos(a), 0
        box(face, (0.005 if i % 5 == 0 else 0.002, long, 0.001), at, m['ink'], 0, (0, 0, -i * 6))
    for degrees, long, wide in ((-48, 0.078, 0.010), (133, 0.118, 0.007)):
        a = math.radians(degrees)
        middle = 0.40 * long * math.sin(a), 0.40 * long * math.cos(a), 0.003
        box(face, (wide, long, 0.002), middle, m['ink'], 0.0005, (0, 0, -degrees))


def wiring(frame, x, top, bottom, m):
    """A cable in its clips, from the pipes down to a switch."""
    sag = [(x + 0.006 * math.sin(z * 7), -0.010, z) for z in np.linspace(top, bottom, 14)]
    pipe(frame, sag, 0.0055, m['frame'])
    for z in np.arange(bottom + 0.2, top, 0.28):
        box(frame, (0.026, 0.016, 0.012), (x + 0.006 * math.sin(z * 7), -0.009, z), m['iron'], 0.002)
    box(frame, (0.085, 0.030, 0.085), (x, -0.015, bottom - 0.03), m['bakelite'], 0.008)
    box(frame, (0.016, 0.022, 0.030), (x, -0.036, bottom - 0.03), m['white'], 0.004, (20, 0, 0))
    box(frame, (0.11, 0.045, 0.11), (x, -0.022, top - 0.22), m['iron'], 0.008)


def extinguisher(frame, m):
    """It hangs on its bracket; nobody needed it."""
    body = [(0, -0.25), (0.060, -0.25), (0.072, -0.235), (0.072, 0.13), (0.062, 0.165), (0.030, 0.185), (0.022, 0.20)]
    lathe(frame, body, (0, 0, 0), m['red'], sides=48)
    lathe(frame, [(0.022, 0.19), (0.026, 0.20), (0.026, 0.225), (0, 0.23)], (0, 0, 0), m['brushed'], sides=32)
    pipe(frame, [(0, 0, 0.23), (0.02, -0.01, 0.25), (0.09, -0.01, 0.265)], 0.006, m['black'], False)
    pipe(frame, [(-0.02, 0, 0.21), (-0.085, 0, 0.20), (-0.095, 0, 0.08), (-0.080, 0, -0.14)], 0.009, m['black'])
    lathe(frame, [(0.0725, 0), (0.0732, 0.002), (0.0732, 0.098), (0.0725, 0.10)], (0, 0, -0.05), m['tape'], sides=48)


def radiator(frame, m):
    """Cast iron ribs, with the pipe that feeds them."""
    for i in range(17):
        x = -0.46 + i * 0.0575
        for y in (-0.032, 0.032):
            tube(
                'rib',
                [(x, y, 0.16), (x, y, 0.20), (x, y, 0.70), (x, y, 0.74)],
                [0.012, 0.021, 0.021, 0.012],
                m['iron'],
                12,
                smooth=60,
            ).matrix_world = frame
        box(frame, (0.044, 0.11, 0.060), (x, 0, 0.735), m['iron'], 0.020)
        box(frame, (0.044, 0.11, 0.060), (x, 0, 0.170), m['iron'], 0.020)
    pipe(frame, [(0.46, 0, 0.17), (0.58, 0, 0.17), (0.58, 0.02, 0)], 0.013, m['iron'], False)
    lathe(
        frame,
        [(0, 0.05), (0.026, 0.05), (0.028, 0.03), (0.014, 0.02), (0.014, 0)],
        (0.53, 0, 0.18),
        m['bakelite'],
        sides=24,
    )


def hanging_lamp(at, drop, m):
    """A dark enamel shade on its cable."""
    x, y, z = at
    pipe(Matrix(), [at, (x, y, z - drop + 0.14)], 0.004, m['black'], False)
    shade = [(0.02, 0.16), (0.035, 0.15), (0.045, 0.10), (0.17, 0.02), (0.18, 0), (0.165, 0.018), (0.04, 0.09)]
    lathe(Matrix(), shade, (x, y, z - drop), m['shade'], sides=64)


def cabinet(frame, surfaces, m):
    """Steel drawers, one left open, and the squadron's own display on top."""
    for i in range(3):
        out = 0.17 if i == 2 else 0.0
        box(frame, (0.50, 0.03, 0.30), (0, -0.29 - out, 0.20 + i * 0.32), m['cabinet'], 0.006)
        pipe(
            frame,
            [(-0.06, -0.322 - out, 0.25 + i * 0.32), (0.06, -0.322 - out, 0.25 + i * 0.32)],
            0.007,
            m['steel'],
            False,
        )
        box(frame, (0.10, 0.004, 0.045), (0, -0.307 - out, 0.30 + i * 0.32), m['tape'], 0.001)
    for x in (-0.235, 0.235):
        box(frame, (0.012, 0.17, 0.22), (x, -0.37, 0.82), m['cabinet'], 0.002)
    for i in range(9):
        box(
            frame,
            (0.42, 0.004, 0.25),
            (random.uniform(-0.01, 0.01), -0.44 + i * 0.016, 0.84),
            m['tape' if i % 3 else 'cork'],
            0.001,
            (random.uniform(-5, 5), 0, 0),
        )
    box(frame, (0.54, 0.56, 1.04), (0, 0, 0.52), m['cabinet'], 0.008)
    screen = frame @ Matrix.Translation((0.0, 0.02, 1.04)) @ turn(-9)
    box(screen, (0.20, 0.16, 0.012), (0, 0, 0.006), m['black'], 0.004)
    box(screen, (0.05, 0.03, 0.10), (0, 0.03, 0.05), m['black'], 0.006)
    box(screen, (0.59, 0.035, 0.355), (0, 0, 0.265), m['black'], 0.007)
    slide = sheet(textured('slide', texture('briefing.png'), 0.3, 0.42), 0.56, 0.315)
    surfaces.append(('tv', place(slide, screen, (0, -0.0180, 0.268), (90, 0, 0))))


def chair(frame, m):
    """Steel tube and bent plywood, as it was pushed back."""
    for x in (-0.20, 0.20):
        pipe(
            frame,
            [
                (x, -0.20, 0),
                (x, -0.19, 0.30),
                (x, -0.18, 0.445),
                (x, 0.05, 0.445),
                (x, 0.17, 0.45),
                (x, 0.20, 0.60),
                (x, 0.25, 0.90),
            ],
            0.0115,
            m['iron'],
        )
        pipe(frame, [(x, 0.13, 0.44), (x, 0.24, 0)], 0.0115, m['iron'], False)
    box(frame, (0.42, 0.40, 0.014), (0, -0.01, 0.463), m['boards'], 0.006)
    across, up = np.linspace(-1, 1, 17), np.linspace(0, 1, 5)
    points = [(0.215 * a, 0.215 + 0.05 * v - 0.035 * a * a + 0.030, 0.70 + 0.19 * v) for v in up for a in across]
    back = mesh('back', points, grid_faces(5, 17), m['boards'], smooth=60)
    thick = back.modifiers.new('thick', 'SOLIDIFY')
    thick.thickness = 0.012
    edge = back.modifiers.new('edge', 'BEVEL')
    edge.width, edge.segments = 0.004, 2
    back.matrix_world = frame


def calendar_picture():
    """A lake under a mountain; the days are crossed out as far as they got."""
    image = Image.new('RGB', (600, 860), (222, 214, 196))
    draw, font = ImageDraw.Draw(image), ImageFont.truetype(FONT_NARROW, 34)
    draw.rectangle([24, 24, 576, 400], fill=(150, 176, 190))
    draw.polygon(
        [(24, 300), (150, 170), (240, 240), (360, 90), (500, 250), (576, 200), (576, 310), (24, 310)],
        fill=(92, 106, 122),
    )
    draw.polygon([(310, 152), (360, 90), (412, 150), (380, 172), (356, 150), (336, 176)], fill=(232, 234, 236))
    draw.rectangle([24, 306, 576, 400], fill=(74, 112, 124))
    for day in range(1, 32):
        x, y = 62 + (day + 2) % 7 * 79, 462 + (day + 2) // 7 * 76
        draw.text((x, y), str(day), font=font, fill=(150, 40, 34) if (day + 2) % 7 == 6 else (52, 52, 56), anchor='mm')
        if day < 18:
            draw.line([(x - 26, y - 22), (x + 24, y + 24)], fill=(38, 50, 120), width=6)
            draw.line([(x + 25, y - 24), (x - 24, y + 22)], fill=(38, 50, 120), width=6)
    image.save(texture('calendar.png'))
