"""What lies round the laptop. Only the strips beside the display show, so these are few, well-known things."""

import math
import random

import numpy as np
from mathutils import Matrix, Vector
from PIL import Image, ImageDraw, ImageFont

from common.closeup import box, lathe, pipe, place
from common.drawing import FONT, FONT_NARROW, FONT_OBLIQUE
from common.scene import grid_faces, mesh, textured
from common.settings import texture
from desk.helmet import helmet
from desk.laptop import DISPLAY


def mug(desk, loc, turn, m):
    frame = desk @ Matrix.Translation(loc) @ Matrix.Rotation(math.radians(turn), 4, 'Z')
    lathe(
        frame,
        [
            (0, 0.004),
            (0.034, 0),
            (0.0385, 0.0015),
            (0.0405, 0.007),
            (0.0405, 0.092),
            (0.0398, 0.0945),
            (0.0382, 0.0945),
            (0.0372, 0.092),
            (0.0365, 0.012),
            (0.031, 0.007),
            (0, 0.007),
        ],
        (0, 0, 0),
        m['mug'],
        sides=96,
    )
    lathe(frame, [(0, 0), (0.0370, 0)], (0, 0, 0.0790), m['coffee'], sides=64)
    pipe(
        frame,
        [
            (0.0385, 0, 0.079),
            (0.052, 0, 0.083),
            (0.0665, 0, 0.072),
            (0.0670, 0, 0.046),
            (0.058, 0, 0.026),
            (0.0385, 0, 0.022),
        ],
        0.0047,
        m['mug'],
    )
    for z in (0.0135, 0.0835):  # two gold bands
        lathe(
            frame,
            [(0.04058, 0), (0.04072, 0.0003), (0.04072, 0.0022), (0.04058, 0.0025)],
            (0, 0, z),
            m['gold'],
            sides=96,
        )


def note_picture():
    """The yellow note's face: a launch time, written with a blue pen."""
    image = Image.new('RGB', (512, 512), (226, 186, 74))
    draw = ImageDraw.Draw(image)
    for words, size, y in (('CAT 2', 82, 110), ('06:10', 128, 250), ('CORRAK 1', 62, 392)):
        draw.text(
            (262 + y % 17, y), words, font=ImageFont.truetype(FONT_OBLIQUE, size), fill=(34, 44, 110), anchor='mm'
        )
    draw.line([(90, 328), (210, 334), (424, 322)], fill=(34, 44, 110), width=9, joint='curve')
    image.rotate(3, fillcolor=(226, 186, 74), resample=Image.BICUBIC).save(texture('note.png'))


def card_picture(name, title, seed):
    """A printed briefing card: a head, a table of the day's launches, notes."""
    r = random.Random(seed)
    image = Image.new('RGB', (840, 1188), (232, 229, 216))
    draw, small = ImageDraw.Draw(image), ImageFont.truetype(FONT_NARROW, 25)
    draw.rectangle([40, 40, 800, 108], fill=(44, 56, 72))
    draw.text((60, 74), title, font=ImageFont.truetype(FONT, 38), fill=(232, 229, 216), anchor='lm')
    columns = (40, 190, 330, 490, 640, 800)
    for row in range(19):
        y = 130 + row * 44
        draw.line([(40, y), (800, y)], fill=(120, 122, 124), width=2)
        words = (
            ('EVENT', 'SIDE', 'CALL', 'FUEL', 'REMARKS')
            if row == 0
            else (
                '%d%s' % (1 + row // 4, 'ABCD'[row % 4]),
                str(200 + r.randrange(14)),
                r.choice(('CORRAK', 'TALON', 'ANVIL')),
                '%d.%d' % (r.randrange(9, 19), r.randrange(10)),
                r.choice(('CAP', 'STRIKE', 'TANKER', 'ALERT 5', '', 'SEAD')),
            )
        )
        for x, word in zip(columns, words):
            draw.text((x + 10, y + 23), word, font=small, fill=(36, 40, 48), anchor='lm')
    for x in columns:
        draw.line([(x, 130), (x, 130 + 18 * 44)], fill=(120, 122, 124), width=2)
    for i, words in enumerate(
        (
            'RECOVERY CASE I  ·  MARSHAL 275 / 21',
            'DIVERT: AIRFIELD 35  ·  BINGO 4.2',
            'SAR ON STATION 0545 - 0930',
            'WX: SCT 025  WIND 240 / 14  SEA 3',
        )
    ):
        draw.text((50, 966 + i * 46), words, font=small, fill=(36, 40, 48), anchor='lm')
    image.save(texture(name + '.png'))


def sticky_note(frame):
    """A yellow note on the bezel's outer edge, its free end curling towards the viewer."""
    note_picture()
    size, n = 0.047, 14
    grid = [(x, z) for x in np.linspace(0, 1, n) for z in np.linspace(0, 1, n)]
    verts = [(x * size, -0.0034 - 0.012 * max(0, x - 0.25) ** 1.8 - 0.005 * (1 - z) ** 2, z * size) for x, z in grid]
    note = mesh('note', verts, grid_faces(n, n), textured('note', texture('note.png')), smooth=60)
    uv = note.data.uv_layers.new()
    for loop in note.data.loops:
        uv.data[loop.index].uv = grid[loop.vertex_index]
    place(note, frame, (DISPLAY[0] / 2 + 0.0050, 0, 0.118), (0, 2.5, 0))


def sheet(material, width, height):
    """A flat rectangle about the origin that shows a picture."""
    a, b = width / 2, height / 2
    made = mesh('sheet', [(-a, -b, 0), (a, -b, 0), (a, b, 0), (-a, b, 0)], [(0, 1, 2, 3)], material, smooth=0)
    for loop, at in zip(made.data.uv_layers.new().data, ((0, 0), (1, 0), (1, 1), (0, 1))):
        loop.uv = at
    return made


def papers(frame):
    """Briefing cards on the desk."""
    card_picture('card1', 'AIR PLAN  ·  DAY 1', 1)
    card_picture('card2', 'LAUNCH SEQUENCE', 2)
    paper = [textured(name, texture(name + '.png')) for name in ('card1', 'card2')]
    for i, (x, y, turn) in enumerate(((-0.36, 0.02, 17), (-0.30, 0.20, -11), (0.26, 0.06, -19), (0.30, 0.22, 8))):
        place(sheet(paper[i % 2], 0.21, 0.297), frame, (x, y, 0.0004 + 0.0007 * i), (0, 0, turn))


def pens(frame, m):
    """A steel cup of pens."""
    cup = frame @ Matrix.Translation((0.243, 0.205, 0))
    lathe(
        cup,
        [(0, 0.002), (0.027, 0), (0.029, 0.002), (0.029, 0.088), (0.0275, 0.088), (0.027, 0.004), (0, 0.004)],
        (0, 0, 0),
        m['brushed'],
        sides=64,
    )
    for i, (x, y, kind) in enumerate(
        (
            (0.012, 0.006, 'ink'),
            (-0.010, 0.010, 'gold'),
            (0.004, -0.012, 'red'),
            (-0.014, -0.006, 'steel'),
            (0.016, -0.004, 'lamp'),
        )
    ):
        foot, top = Vector((x * 0.4, y * 0.4, 0.006)), Vector((x * 1.7, y * 1.7, 0.135 + 0.008 * (i % 3)))
        pipe(cup, [foot, top], 0.0034, m[kind], False)
        pipe(
            cup, [foot.lerp(top, 0.74), foot.lerp(top, 0.985)], 0.0041, m['ink' if i % 2 else 'steel'], False
        )  # cap and ferrule


def desk_lamp(frame, m):
    foot = frame @ Matrix.Translation((0.330, 0.36, 0))
    lathe(
        foot, [(0, 0.018), (0.018, 0.018), (0.062, 0.013), (0.066, 0.009), (0.066, 0)], (0, 0, 0), m['lamp'], sides=64
    )
    pipe(foot, [(0, 0, 0.015), (0.010, 0.010, 0.170), (0.018, 0.018, 0.250)], 0.0055, m['steel'], False)
    lathe(
        foot,
        [(0.018, 0.060), (0.026, 0.055), (0.070, -0.035), (0.067, -0.035), (0.024, 0.050)],
        (0.010, 0.0, 0.262),
        m['lamp'],
        sides=64,
    )
    lathe(
        foot,
        [(0, -0.022), (0.016, -0.014), (0.022, 0.004), (0.014, 0.026), (0, 0.030)],
        (0.010, 0, 0.262),
        m['bulb'],
        sides=32,
    )


def lay_out(frame, m):
    """Everything on the desk; `frame` lies below the laptop's hinge."""
    mug(frame, (-0.262, 0.128, 0), 212, m)
    papers(frame)
    pens(frame, m)
    desk_lamp(frame, m)
    box(frame, (1.1, 0.42, 0.80), (-0.80, 1.22, -0.42), m['locker'], 0.010)  # carries the helmet
    head = frame @ Matrix.Translation((-0.700, 1.20, 0.140)) @ Matrix.Rotation(math.radians(16), 4, 'Z')
    helmet(head @ Matrix.Scale(0.112, 4))
