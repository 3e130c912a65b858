"""What stands and hangs in a carrier's ready room."""

import math
import random

import numpy as np
from mathutils import Matrix
from PIL import Image, ImageDraw, ImageFont

from common.closeup import box, lathe, pipe, place, plate, rounded, text
from common.drawing import FONT, FONT_OBLIQUE
from common.scene import textured
from common.settings import texture
from desk.helmet import helmet
from desk.things import mug, sheet
from rooms.building import HERE, turn


def overhead(room, m):
    """Pipes, cable trays and the air duct, along the room above everybody's heads."""
    near, far, top = room.near, room.far, room.high
    for x, z, r, paint in (
        (-2.86, top - 0.27, 0.060, 'lagging'),
        (-2.66, top - 0.24, 0.028, 'red'),
        (-2.55, top - 0.24, 0.018, 'brushed'),
        (2.66, top - 0.26, 0.050, 'lagging'),
        (2.82, top - 0.25, 0.024, 'kettle'),
    ):
        pipe(HERE, [(x, near, z), (x, far, z)], r, m[paint], False)
        for y in np.arange(near + 0.4, far, 0.925):
            box(HERE, (2.4 * r, 0.022, 0.012), (x, y, z + r), m['iron'], 0.002)
            box(HERE, (2.3 * r + 0.01, 0.022, 0.008), (x, y, z - r - 0.002), m['iron'], 0.002)
    for tray, count in ((-0.35, 8), (0.42, 6)):
        for side in (-0.17, 0.17):
            box(HERE, (0.008, far - near, 0.045), (tray + side, (near + far) / 2, top - 0.235), m['iron'], 0.001)
        for y in np.arange(near, far, 0.31):
            box(HERE, (0.34, 0.025, 0.005), (tray, y, top - 0.255), m['iron'], 0)
        for i in range(count):
            x = tray - 0.14 + 0.28 * i / (count - 1)
            line = [
                (x + random.uniform(-0.010, 0.010), y, top - 0.235 + random.uniform(-0.004, 0.008))
                for y in np.arange(near, far + 0.3, 0.4)
            ]
            pipe(HERE, line, random.uniform(0.009, 0.016), m['cable' if i % 4 else 'lagging'])
    box(HERE, (0.56, far - near, 0.20), (2.24, (near + far) / 2, top - 0.27), m['overhead'], 0.012)
    for y in np.arange(near + 0.5, far, 1.25):
        box(HERE, (0.60, 0.035, 0.235), (2.24, y, top - 0.27), m['overhead'], 0.004)


def seat(frame, name, m):
    """High, heavy and worn: reclining back, arms, a blue cover with its owner's name behind the head."""
    lean = frame @ Matrix.Translation((0, -0.22, 0.44)) @ turn(11, 'X')
    box(frame, (0.50, 0.50, 0.15), (0, 0.03, 0.44), m['seat_leather'], 0.045, (4, 0, 0), 5)
    box(frame, (0.46, 0.44, 0.06), (0, 0.02, 0.33), m['seat_shell'], 0.010)
    box(lean, (0.50, 0.11, 0.70), (0, 0.02, 0.33), m['seat_leather'], 0.040, segments=5)
    box(lean, (0.50, 0.035, 0.66), (0, -0.050, 0.32), m['seat_shell'], 0.012)
    for x in (-0.12, 0.0, 0.12):
        box(lean, (0.006, 0.01, 0.50), (x, 0.074, 0.34), m['black'], 0.002)
    box(lean, (0.46, 0.165, 0.285), (0, 0.005, 0.725), m['cover'], 0.045, segments=5)
    box(lean, (0.30, 0.024, 0.20), (0, -0.072, 0.20), m['black'], 0.006)  # a pocket
    if name:
        text(lean, name, 0.062 if len(name) < 8 else 0.052, (0, -0.0785, 0.735), m['thread'], (90, 0, 0), raised=0.0008)
        place(
            sheet(m['tape'], 0.17, 0.24),
            lean,
            (random.uniform(-0.04, 0.04), -0.0735, 0.24),
            (90, 0, random.uniform(-4, 4)),
        )
    for side in (-1, 1):
        box(frame, (0.075, 0.44, 0.060), (side * 0.295, 0, 0.645), m['seat_leather'], 0.024, segments=4)
        box(frame, (0.030, 0.30, 0.24), (side * 0.295, 0, 0.50), m['seat_shell'], 0.008)
    lathe(
        frame,
        [(0, 0.30), (0.055, 0.30), (0.055, 0.03), (0.16, 0.022), (0.17, 0), (0, 0)],
        (0, 0.02, 0),
        m['brushed'],
        sides=40,
    )


def note(frame, m):
    """Stuck to the lead's chair, so that nobody has to say why it stays empty."""
    image = Image.new('RGB', (700, 460), (222, 212, 176))
    draw = ImageDraw.Draw(image)
    for words, size, at in (('BAD', 150, (345, 130)), ('SPRING', 150, (350, 300))):
        draw.text(at, words, font=ImageFont.truetype(FONT_OBLIQUE, size), fill=(40, 44, 60), anchor='mm')
    draw.line([(80, 396), (330, 388), (620, 400)], fill=(40, 44, 60), width=11, joint='curve')
    image.save(texture('spring.png'))
    lean = frame @ Matrix.Translation((0, -0.22, 0.44)) @ turn(11, 'X')
    place(sheet(textured('spring', texture('spring.png'), 0.8), 0.25, 0.165), lean, (0.01, -0.0870, 0.46), (90, 2, 0))
    for x in (-0.11, 0.12):
        place(sheet(m['paper_tape'], 0.05, 0.018), lean, (x, -0.0880, 0.54), (90, random.uniform(-30, 30), 0))


def launch_board(frame, m):
    """Who flies, written by hand. One line has been without a name for a long time."""
    image = Image.new('RGB', (960, 1200), (206, 210, 206))
    draw, r = ImageDraw.Draw(image), random.Random(3)
    bold = lambda size: ImageFont.truetype(FONT_OBLIQUE, size)
    draw.text((480, 84), 'CORRAK', font=ImageFont.truetype(FONT, 78), fill=(30, 62, 120), anchor='mm')
    for x in (60, 250, 560, 900):
        draw.line([(x, 150), (x, 1130)], fill=(90, 96, 102), width=4)
    rows = (
        ('1', '', ''),
        ('2', 'SABRE', '204'),
        ('3', 'SPARE', '211'),
        ('', 'TANKER', '0610'),
        ('', 'JOLLY', 'DECK'),
        ('', 'WX', 'SUN'),
        ('', 'PIE', 'TUE'),
    )
    for i, row in enumerate(rows):
        y = 150 + i * 140
        draw.line([(60, y), (900, y)], fill=(90, 96, 102), width=4)
        for x, words, colour in zip((155, 405, 730), row, ((30, 62, 120), (34, 36, 42), (150, 40, 36))):
            draw.text((x + r.randint(-8, 8), y + 70 + r.randint(-6, 6)), words, font=bold(62), fill=colour, anchor='mm')
    for _ in range(26):  # where names were wiped away
        x, y = 300 + r.randint(0, 220), 190 + r.randint(0, 60)
        draw.line([(x, y), (x + r.randint(30, 80), y + r.randint(-8, 8))], fill=(192, 196, 196), width=r.randint(6, 16))
    image.save(texture('launches.png'))
    box(frame, (0.86, 0.024, 1.06), (0, -0.012, 0), m['brushed'], 0.006)
    place(sheet(textured('launches', texture('launches.png'), 0.25), 0.82, 1.025), frame, (0, -0.0255, 0), (90, 0, 0))
    box(frame, (0.70, 0.07, 0.014), (0, -0.045, -0.53), m['brushed'], 0.003)
    for i, paint in enumerate(('red', 'ink', 'rim')):
        at = -0.22 + i * 0.12
        pipe(frame, [(at - 0.05, -0.05, -0.513), (at + 0.05, -0.05 + 0.004 * i, -0.513)], 0.008, m[paint], False)


def hatchway(frame, m):
    """The steel door to the passage, with its coaming and the levers that close it."""
    plate(
        frame,
        rounded(1.02, 1.92, 0.22, 12),
        0.05,
        (0, -0.012, 0),
        m['bulkhead'],
        0.008,
        (90, 0, 0),
        rounded(0.78, 1.68, 0.16, 12),
    )
    plate(frame, rounded(0.80, 1.70, 0.17, 12), 0.035, (0, -0.004, 0), m['overhead'], 0.010, (90, 0, 0))
    plate(frame, rounded(0.60, 0.50, 0.08, 8), 0.014, (0, -0.026, 0.42), m['overhead'], 0.006, (90, 0, 0))
    for side in (-1, 1):
        for z in (-0.62, 0, 0.62):
            pipe(frame, [(side * 0.43, -0.045, z), (side * 0.31, -0.060, z + 0.05)], 0.013, m['brushed'], False)
            lathe(
                frame,
                [(0, 0.03), (0.020, 0.03), (0.024, 0.02), (0.024, 0)],
                (side * 0.43, -0.03, z),
                m['brushed'],
                (90, 0, 0),
                24,
            )
    wheel = [(0.13 * math.cos(a), -0.095, -0.10 + 0.13 * math.sin(a)) for a in np.linspace(0, 2 * math.pi, 33)]
    pipe(frame, wheel, 0.010, m['red'], False)
    for a in (0.5, 2.6, 4.7):
        pipe(
            frame,
            [(0, -0.085, -0.10), (0.13 * math.cos(a), -0.095, -0.10 + 0.13 * math.sin(a))],
            0.007,
            m['red'],
            False,
        )
    pipe(frame, [(0, -0.01, -0.10), (0, -0.10, -0.10)], 0.016, m['brushed'], False)
    for i, words in enumerate(('READY ROOM 2', 'KEEP IT SHUT')):
        text(frame, words, 0.044 - 0.008 * i, (0, -0.0345, 0.47 - 0.085 * i), m['rim'], (90, 0, 0))


def helmet_rack(frame, m):
    """Four hooks and three helmets."""
    box(frame, (1.62, 0.30, 0.025), (0, -0.15, -0.10), m['cabinet'], 0.005)
    for x in (-0.72, 0.0, 0.72):
        box(frame, (0.02, 0.24, 0.16), (x, -0.12, -0.19), m['cabinet'], 0.003)
    for i, (x, name) in enumerate(((-0.60, 'SABRE'), (-0.20, 'JOLLY'), (0.20, 'CORRAK 1'), (0.60, 'SPARE'))):
        if name != 'CORRAK 1':
            helmet(
                frame @ Matrix.Translation((x, -0.16, 0.09)) @ turn(random.uniform(-20, 20)) @ Matrix.Scale(0.112, 4)
            )
        box(frame, (0.17, 0.004, 0.034), (x, -0.303, -0.10), m['tape'], 0.001)
        text(frame, name, 0.020, (x, -0.3060, -0.10), m['ink'], (90, 0, 0))
    pipe(frame, [(-0.8, -0.10, -0.26), (0.8, -0.10, -0.26)], 0.012, m['brushed'], False)


def coffee(frame, m):
    """The urn that never goes off, and the mugs."""
    box(frame, (0.62, 1.15, 0.84), (0, 0, 0.42), m['cabinet'], 0.012)
    box(frame, (0.66, 1.20, 0.03), (0, 0, 0.855), m['brushed'], 0.006)
    urn = [
        (0, 0.02),
        (0.125, 0.02),
        (0.132, 0.03),
        (0.132, 0.40),
        (0.138, 0.41),
        (0.130, 0.43),
        (0.05, 0.47),
        (0.016, 0.475),
        (0.018, 0.50),
        (0, 0.51),
    ]
    lathe(frame, urn, (-0.02, 0.30, 0.87), m['brushed'], sides=72)
    pipe(frame, [(0.10, 0.30, 0.98), (0.17, 0.30, 0.98), (0.17, 0.30, 0.945)], 0.010, m['brushed'], False)
    box(frame, (0.02, 0.02, 0.05), (0.14, 0.30, 1.01), m['black'], 0.004)
    for i, (x, y) in enumerate(((0.18, 0.02), (0.08, -0.09), (0.20, -0.18), (0.05, -0.30), (0.19, -0.42))):
        mug(frame, (x, y, 0.87), 40 + i * 71, m)
