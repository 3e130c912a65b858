"""The ready room behind the laptop. It is far out of focus: walls, chairs, the lit slide and the lamps carry it."""

import numpy as np
from mathutils import Matrix
from PIL import Image, ImageDraw, ImageFont

from common.closeup import area_light, box, painted, pipe
from common.drawing import FONT_NARROW
from common.scene import glowing, principled, textured
from common.settings import texture
from desk.things import sheet

WIDE, NEAR, FAR, HIGH = 3.3, -1.6, 8.2, 2.45  # metres: half its width, its ends, its ceiling
HERE = Matrix()
SECTORS = ('NORTH SECTOR', 'HARBOUR', 'AIRFIELD 35', 'RIDGE LINE', 'STRAITS')


def slide_picture():
    """The day's briefing: a list of sectors beside a chart."""
    image = Image.new('RGB', (1280, 720), (18, 28, 42))
    draw, font = ImageDraw.Draw(image), ImageFont.truetype(FONT_NARROW, 30)
    draw.rectangle([640, 0, 1280, 720], fill=(34, 70, 104))
    for x, y, r, colour in (
        (860, 300, 120, (122, 134, 88)),
        (1080, 440, 150, (132, 130, 92)),
        (1010, 190, 60, (112, 126, 84)),
    ):
        draw.ellipse([x - r, y - r * 0.7, x + r, y + r * 0.7], fill=colour)
    for i, words in enumerate(SECTORS):
        y = 160 + i * 84
        draw.ellipse([40, y, 76, y + 36], fill=((255, 214, 107), (255, 90, 74), (95, 224, 122))[i % 3])
        draw.text((100, y), words, font=font, fill=(200, 210, 220))
    image.save(texture('slide.png'))


def walls(m):
    middle, long = (NEAR + FAR) / 2, FAR - NEAR
    for x in (-WIDE, WIDE):
        box(HERE, (0.1, long, HIGH), (x, middle, HIGH / 2), m['wall'], 0)
        box(HERE, (0.14, long, 0.95), (x, middle, 0.475), m['dado'], 0.01)
    for y in (NEAR, FAR):
        box(HERE, (2 * WIDE, 0.1, HIGH), (0, y, HIGH / 2), m['wall'], 0)
    box(HERE, (2 * WIDE, long, 0.1), (0, middle, -0.05), m['floor'], 0)
    box(HERE, (2 * WIDE, long, 0.1), (0, middle, HIGH + 0.05), m['ceiling'], 0)
    for x, r, paint in ((-2.9, 0.06, 'white'), (-2.7, 0.035, 'red'), (2.55, 0.085, 'white'), (2.8, 0.045, 'green')):
        pipe(HERE, [(x, NEAR, 2.14), (x, FAR, 2.14)], r, m[paint], False)


def chair(x, y, m):
    """A leather seat with arms, and the squadron's blue cover over its head rest."""
    for size, at, turn, paint in (
        ((0.54, 0.52, 0.17), (0, 0.02, 0.46), 4, 'leather'),
        ((0.54, 0.17, 0.74), (0, -0.27, 0.86), -11, 'leather'),
        ((0.52, 0.19, 0.30), (0, -0.37, 1.28), -11, 'cover'),
        ((0.10, 0.10, 0.36), (0, 0, 0.19), 0, 'steel'),
    ):
        box(HERE, size, (x + at[0], y + at[1], at[2]), m[paint], 0.045, (turn, 0, 0), 5)
    for side in (-1, 1):
        box(HERE, (0.085, 0.46, 0.075), (x + side * 0.315, y, 0.66), m['leather'], 0.03)


def lamps(m):
    """Two rows of tubes; the light comes from areas under them, which have no noise."""
    for x in (-1.15, 1.15):
        for y in (0.35, 2.85, 5.35, 7.2):
            box(HERE, (0.25, 1.08, 0.03), (x, y, 2.17), m['tube'], 0.01)
            area_light((x, y, 2.12), (x, y, 0), 0.25, 24 if y < 6 else 17, (0.93, 0.97, 1), 1.05)


def room():
    m = dict(
        wall=painted('wall', (0.52, 0.55, 0.52), 0.5, scale=0.7, dirt=0.15),
        dado=painted('dado', (0.16, 0.22, 0.27), 0.5, scale=0.8, dirt=0.2),
        floor=painted('floor', (0.055, 0.085, 0.13), 0.22, scale=1.6, dirt=0.3),
        ceiling=painted('ceiling', (0.46, 0.48, 0.47), 0.7, scale=0.8, dirt=0.15),
        leather=painted('leather', (0.13, 0.030, 0.022), 0.42, scale=3, dirt=0.3),
        cover=principled('cover', (0.030, 0.10, 0.30), 0.7),
        steel=principled('chair steel', (0.46, 0.48, 0.50), 0.35, 0.8),
        white=principled('pipe white', (0.78, 0.78, 0.76), 0.5),
        red=principled('pipe red', (0.55, 0.03, 0.02), 0.35),
        green=principled('pipe green', (0.10, 0.22, 0.14), 0.5),
        table=painted('table', (0.20, 0.22, 0.23), 0.38, scale=2.2, dirt=0.2),
        tube=glowing('tube', (0.92, 0.97, 1), 7),
    )
    walls(m)
    for y in (3.55, 4.85, 6.15):
        for x in (-1.75, -1.08, 0.35, 1.02, 1.69):
            chair(x, y, m)
    lamps(m)
    slide_picture()
    slide = sheet(textured('slide', texture('slide.png'), glow=1.7), 2.4, 1.35)
    slide.matrix_world = Matrix.Translation((0.1, FAR - 0.08, 1.42)) @ Matrix.Rotation(np.pi / 2, 4, 'X')
    box(HERE, (2.3, 0.86, 0.045), (0, 0.62, 0.755), m['table'], 0.012)
