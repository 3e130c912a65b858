"""What people leave behind on a table or a sill."""

import math
import random

import bpy
import numpy as np
from mathutils import Matrix, Vector
from PIL import Image, ImageDraw

from common.closeup import box, lathe, pipe, place, plate
from common.scene import add, fix_normals, grid_faces, mesh, textured
from common.settings import texture
from common.studio import tube
from desk.laptop import DISPLAY, base, lid
from desk.things import sheet
from rooms.building import turn


def cup(frame, m, tea=None):
    """Enamel, with a blue rim; `tea` is how high it stands in it."""
    lathe(
        frame,
        [
            (0, 0.003),
            (0.036, 0),
            (0.040, 0.004),
            (0.042, 0.080),
            (0.043, 0.083),
            (0.0405, 0.083),
            (0.0385, 0.008),
            (0, 0.006),
        ],
        (0, 0, 0),
        m['enamel'],
        sides=56,
    )
    lathe(
        frame,
        [
            (0.0405, 0.080),
            (0.0440, 0.080),
            (0.0452, 0.0825),
            (0.0440, 0.085),
            (0.0405, 0.085),
            (0.0398, 0.0825),
            (0.0405, 0.080),
        ],
        (0, 0, 0),
        m['rim'],
        sides=56,
    )
    pipe(
        frame,
        [
            (0.040, 0, 0.070),
            (0.058, 0, 0.073),
            (0.072, 0, 0.060),
            (0.072, 0, 0.036),
            (0.060, 0, 0.020),
            (0.040, 0, 0.018),
        ],
        0.0042,
        m['rim'],
    )
    if tea:
        lathe(frame, [(0, 0), (0.0398, 0)], (0, 0, tea), m['tea'], sides=48)


def kettle(frame, m):
    lathe(
        frame,
        [
            (0, 0),
            (0.085, 0),
            (0.092, 0.006),
            (0.094, 0.030),
            (0.088, 0.075),
            (0.070, 0.108),
            (0.050, 0.122),
            (0.046, 0.122),
        ],
        (0, 0, 0),
        m['kettle'],
        sides=72,
    )
    lathe(
        frame,
        [
            (0.049, 0.121),
            (0.045, 0.130),
            (0.020, 0.139),
            (0.006, 0.141),
            (0.006, 0.148),
            (0.013, 0.152),
            (0.012, 0.163),
            (0, 0.166),
        ],
        (0, 0, 0),
        m['kettle'],
        sides=56,
    )
    spout = tube(
        'spout',
        [(0.078, 0, 0.050), (0.108, 0, 0.066), (0.128, 0, 0.096), (0.142, 0, 0.124), (0.154, 0, 0.134)],
        [0.025, 0.020, 0.0145, 0.0110, 0.0105],
        m['kettle'],
        24,
        smooth=60,
    )
    spout.matrix_world = frame
    pipe(
        frame,
        [
            (-0.066, 0, 0.108),
            (-0.078, 0, 0.170),
            (-0.040, 0, 0.215),
            (0.040, 0, 0.215),
            (0.078, 0, 0.170),
            (0.066, 0, 0.108),
        ],
        0.0036,
        m['steel'],
    )
    pipe(frame, [(-0.038, 0, 0.2045), (0, 0, 0.2075), (0.038, 0, 0.2045)], 0.0095, m['black'])


def telephone(frame, m):
    side = [(-0.105, 0), (0.100, 0), (0.100, 0.070), (0.060, 0.100), (0.010, 0.100), (-0.105, 0.036)]
    plate(frame, side, 0.165, (0, 0, 0), m['bakelite'], 0.010, (90, 0, 90))
    dial = frame @ Matrix.Translation((0, -0.050, 0.0685)) @ turn(29, 'X')
    lathe(
        dial,
        [(0, 0.010), (0.017, 0.010), (0.019, 0.008), (0.038, 0.007), (0.040, 0.003), (0.040, -0.004)],
        (0, 0, 0),
        m['steel'],
        sides=64,
    )
    for i in range(10):
        a = math.radians(60 + i * 30)
        lathe(
            dial, [(0, 0), (0.0056, 0)], (0.0285 * math.cos(a), 0.0285 * math.sin(a), 0.0079), m['bakelite'], sides=20
        )
    for x in (-0.055, 0.055):
        box(frame, (0.022, 0.055, 0.035), (x, 0.038, 0.110), m['bakelite'], 0.007)
    pipe(
        frame,
        [
            (-0.098, 0.038, 0.128),
            (-0.070, 0.038, 0.146),
            (0, 0.038, 0.152),
            (0.070, 0.038, 0.146),
            (0.098, 0.038, 0.128),
        ],
        0.0125,
        m['bakelite'],
    )
    for x in (-0.100, 0.100):
        lathe(
            frame,
            [(0, 0.034), (0.016, 0.033), (0.025, 0.022), (0.029, 0.004), (0.027, 0), (0, 0)],
            (x, 0.038, 0.106),
            m['bakelite'],
            sides=40,
        )
    way = np.array(
        [
            (-0.118, 0.038, 0.118),
            (-0.140, 0.036, 0.060),
            (-0.165, 0.020, 0.012),
            (-0.182, -0.030, 0.009),
            (-0.172, -0.082, 0.009),
            (-0.130, -0.085, 0.009),
            (-0.030, -0.050, 0.014),
        ]
    )
    t, knots = np.linspace(0, 6, 700), np.arange(7)
    line = np.stack(
        [
            np.convolve(np.pad(np.interp(t, knots, way[:, k]), 60, 'edge'), np.ones(121) / 121, 'valid')
            for k in range(3)
        ],
        1,
    )
    a = t * 30
    side = np.stack([-np.gradient(line[:, 1]), np.gradient(line[:, 0]), 0 * t], 1)
    side /= np.linalg.norm(side, axis=1)[:, None] + 1e-9
    line += 0.0055 * (np.cos(a)[:, None] * side + np.sin(a)[:, None] * np.array((0, 0, 1)))
    pipe(frame, [tuple(p) for p in line], 0.0019, m['bakelite'])


def wireless(frame, m):
    """A radio, out of the sun, where it throws no shade on the far wall; its dial still glows."""
    box(frame, (0.34, 0.13, 0.21), (0, 0, 0.105), m['boards'], 0.016)
    lathe(
        frame,
        [(0, 0.002), (0.068, 0.002), (0.070, 0.006), (0.076, 0.006), (0.078, 0)],
        (-0.075, -0.065, 0.115),
        m['black'],
        (90, 0, 0),
        48,
    )
    for i in range(9):
        box(
            frame,
            (0.004, 0.004, 2 * math.sqrt(0.066**2 - (0.0145 * (i - 4)) ** 2)),
            (-0.075 + 0.0145 * (i - 4), -0.068, 0.115),
            m['brushed'],
            0.001,
        )
    box(frame, (0.115, 0.004, 0.045), (0.085, -0.066, 0.145), m['dial'], 0.001)
    for x in (0.05, 0.12):
        lathe(
            frame,
            [(0, 0.018), (0.013, 0.018), (0.015, 0.015), (0.016, 0)],
            (x, -0.065, 0.075),
            m['black'],
            (90, 0, 0),
            32,
        )
    pipe(frame, [(0.13, 0.03, 0.20), (0.30, 0.04, 0.78)], 0.0025, m['steel'], False)


def lamp(frame, power, m):
    """A desk lamp with a green glass shade; no power puts it out."""
    lathe(
        frame,
        [(0, 0.026), (0.020, 0.026), (0.030, 0.020), (0.082, 0.016), (0.088, 0.011), (0.088, 0)],
        (0, 0, 0),
        m['shade'],
        sides=72,
    )
    pipe(frame, [(0, 0, 0.02), (0, 0, 0.36)], 0.0075, m['gold'], False)
    lathe(frame, [(0.0075, 0.150), (0.013, 0.146), (0.013, 0.134), (0.0075, 0.130)], (0, 0, 0), m['gold'], sides=32)
    bend = [math.radians(a) for a in range(11, 91, 4)]
    shade = [
        (r * math.sin(a), 0.292 + (r - 0.013) * math.cos(a))
        for r, way in ((0.125, 1), (0.121, -1))
        for a in bend[::way]
    ]
    lathe(frame, shade, (0, 0, 0), m['glow'], sides=80)
    lathe(
        frame,
        [(0.1200, 0.289), (0.1262, 0.289), (0.1268, 0.2925), (0.1255, 0.296), (0.1200, 0.2935)],
        (0, 0, 0),
        m['gold'],
        sides=80,
    )
    lathe(
        frame,
        [(0, 0.425), (0.008, 0.422), (0.010, 0.414), (0.024, 0.410), (0.026, 0.402), (0.022, 0.398)],
        (0, 0, 0),
        m['gold'],
        sides=40,
    )
    glass = [(0, 0.305), (0.020, 0.315), (0.026, 0.335), (0.014, 0.365)]
    lathe(frame, glass, (0, 0, 0), m['bulb' if power else 'white'], sides=32)
    if not power:
        return
    light = bpy.data.lights.new('bulb', 'POINT')
    light.energy, light.color, light.shadow_soft_size = power, (1, 0.60, 0.28), 0.028
    one = add('bulb light', light)
    one.matrix_world = frame @ Matrix.Translation((0, 0, 0.288))
    one.visible_camera = False


def laptop(frame, surfaces, m):
    hinge = frame @ Matrix.Translation((0, 0, 0.030))
    lean = hinge @ turn(-17, 'X') @ Matrix.Translation((0, -0.0035, 0.0245))
    lid(lean, m)
    base(hinge, m)
    page = sheet(textured('page', texture('page.png'), 0.3, 0.42), *DISPLAY)
    surfaces.append(('laptop', place(page, lean, (0, -0.0006, DISPLAY[1] / 2), (90, 0, 0))))


def link():
    """One oval ring of a chain."""
    points = []
    for i in range(17):
        a = 2 * math.pi * i / 16
        out = Vector((math.cos(a), 0, math.sin(a)))
        middle = Vector((0.0105 * math.cos(a), 0, 0.0185 * math.sin(a)))
        points += [
            middle + 0.0030 * (math.cos(b) * out + math.sin(b) * Vector((0, 1, 0))) for b in np.arange(8) * math.pi / 4
        ]
    thing = mesh('link', points, grid_faces(17, 8, True), smooth=180)
    fix_normals(thing)
    data = thing.data
    bpy.data.objects.remove(thing)
    return data


def snow_chains(frame, m):
    """A set of them, dropped on the table in loops; its end trails off."""
    data = link()
    data.materials.append(m['chain'])
    t = np.linspace(0, 1, 3000)
    a = t * 2 * math.pi * 7.6
    out = 0.085 + 0.022 * np.sin(a * 0.37 + 1) + 0.012 * np.sin(a * 1.71) + 0.55 * np.clip(t - 0.93, 0, 1)
    line = np.stack(
        [
            1.35 * out * np.cos(a) + 0.016 * np.sin(a * 0.23),
            out * np.sin(a) + 0.014 * np.cos(a * 0.31),
            0.008 + 0.034 * np.sin(np.pi * np.clip(t / 0.93, 0, 1)) ** 0.8 * (0.8 + 0.2 * np.sin(a * 2.3)),
        ],
        1,
    )
    way = np.concatenate([[0], np.cumsum(np.linalg.norm(np.diff(line, axis=0), axis=1))])
    for i, s in enumerate(np.arange(0, way[-1] - 0.03, 0.0290)):
        here, there = (Vector([np.interp(v, way, line[:, k]) for k in range(3)]) for v in (s, s + 0.01))
        one = add('link', data)
        lie = (there - here).to_track_quat('Z', 'Y').to_matrix().to_4x4() @ turn(
            90 * (i % 2) + 45 + random.uniform(-12, 12)
        )
        one.matrix_world = frame @ Matrix.Translation(here) @ lie


def form_picture():
    """A list of stores, each line signed for by the same neat hand."""
    image = Image.new('RGB', (840, 1188), (214, 205, 182))
    draw = ImageDraw.Draw(image)
    draw.rectangle([60, 60, 780, 130], outline=(60, 58, 66), width=4)
    draw.ellipse([600, 980, 760, 1140], outline=(150, 46, 60), width=8)
    for i in range(24):
        y = 190 + i * 34
        draw.line([(60, y), (780, y)], fill=(120, 116, 116), width=2)
        draw.rectangle([80, y - 20, 80 + random.randint(120, 300), y - 12], fill=(70, 68, 76))
        draw.rectangle([450, y - 20, 450 + random.randint(20, 60), y - 12], fill=(70, 68, 76))
        draw.line([(600 + k * 9, y - 16 + 8 * math.sin(k * 1.9)) for k in range(15)], fill=(36, 46, 118), width=3)
    image.save(texture('form.png'))


def pencil(frame, m):
    pipe(frame, [(-0.07, 0, 0.006), (0.06, 0, 0.006)], 0.0038, m['red'], False)
    lathe(frame, [(0.0038, 0), (0.0010, 0.013), (0, 0.014)], (0.06, 0, 0.006), m['tape'], (0, 90, 0), 12)


def geranium(frame, m):
    """In a food tin on the sill. Somebody watered it."""
    lathe(
        frame,
        [(0, 0), (0.052, 0), (0.052, 0.118), (0.054, 0.120), (0.050, 0.120), (0.049, 0.10), (0, 0.10)],
        (0, 0, 0),
        m['tin'],
        sides=48,
    )
    r = random.Random(8)
    for _ in range(13):
        a, out, high = r.uniform(0, 6.28), r.uniform(0.03, 0.13), r.uniform(0.16, 0.34)
        top = (out * math.cos(a), out * math.sin(a) * 0.8, high)
        pipe(frame, [(0, 0, 0.09), (top[0] * 0.3, top[1] * 0.3, high * 0.7), top], 0.0022, m['leaf'])
        for _ in range(4):
            size = r.uniform(0.020, 0.034)
            at = [v + r.uniform(-0.028, 0.028) for v in top]
            rim = [
                (
                    size * (1 + 0.12 * math.cos(7 * b)) * math.cos(b),
                    size * (1 + 0.12 * math.cos(7 * b)) * math.sin(b),
                    0.25 * size * math.cos(2 * b),
                )
                for b in np.linspace(0, 5.9, 22)
            ]
            leaf = mesh('leaf', [(0, 0, -0.004), *rim], [(0, i, i + 1) for i in range(1, 22)], m['leaf'], smooth=60)
            place(leaf, frame, at, (r.uniform(-50, 50), r.uniform(-50, 50), r.uniform(0, 360)))
    for x, y, z in ((0.03, 0.01, 0.40), (-0.06, -0.02, 0.36)):
        pipe(frame, [(0, 0, 0.1), (x * 0.6, y, z * 0.7), (x, y, z)], 0.0018, m['leaf'])
        for _ in range(16):
            at = [v + r.gauss(0, 0.010) for v in (x, y, z)]
            lathe(
                frame,
                [(0, 0.004), (0.008, 0.003), (0.009, 0)],
                at,
                m['petal'],
                (r.uniform(-90, 90), r.uniform(-90, 90), 0),
                7,
            )
