"""Facades, roofs and street details from which all town buildings are made.

A building stands on z = 0 around its footprint's middle, its front towards -y, in metres.
"""

import math
from contextlib import contextmanager
from dataclasses import dataclass

import numpy as np

from common.paints import PALETTE

PALETTE.update(
    {
        'red_brick': ((0.36, 0.165, 0.105), (0.20, 0.105, 0.075), 0.9, 0),
        'brown_brick': ((0.30, 0.205, 0.145), (0.17, 0.12, 0.09), 0.9, 0),
        'yellow_brick': ((0.55, 0.43, 0.27), (0.33, 0.25, 0.16), 0.9, 0),
        'sandstone': ((0.33, 0.215, 0.155), (0.20, 0.13, 0.10), 0.9, 0),
        'limestone': ((0.66, 0.60, 0.48), (0.39, 0.35, 0.27), 0.85, 0),
        'stucco': ((0.70, 0.66, 0.56), (0.42, 0.38, 0.30), 0.9, 0),
        'ochre': ((0.62, 0.44, 0.22), (0.38, 0.27, 0.15), 0.9, 0),
        'rose': ((0.60, 0.36, 0.28), (0.36, 0.23, 0.18), 0.9, 0),
        'mint': ((0.42, 0.55, 0.47), (0.26, 0.33, 0.28), 0.9, 0),
        'panel': ((0.55, 0.55, 0.52), (0.33, 0.32, 0.29), 0.8, 0),
        'teal': ((0.09, 0.20, 0.22), (0.07, 0.13, 0.14), 0.35, 0.1),
        'alloy': ((0.52, 0.55, 0.57), (0.34, 0.34, 0.33), 0.4, 0.3),
        'slate': ((0.155, 0.165, 0.185), (0.09, 0.09, 0.09), 0.7, 0),
        'tile': ((0.43, 0.17, 0.095), (0.24, 0.11, 0.075), 0.85, 0),
        'copper': ((0.23, 0.42, 0.35), (0.14, 0.23, 0.19), 0.7, 0),
        'gravel': ((0.36, 0.35, 0.32), (0.21, 0.20, 0.18), 1, 0),
        'tar': ((0.15, 0.15, 0.15), (0.09, 0.088, 0.085), 0.9, 0),
        'rust_sheet': ((0.34, 0.20, 0.125), (0.19, 0.10, 0.065), 0.75, 0.1),
        'board': ((0.36, 0.28, 0.19), (0.20, 0.15, 0.10), 0.9, 0),
        'curtain': ((0.50, 0.46, 0.37), (0.30, 0.27, 0.22), 0.9, 0),
        'lamplight': ((0.62, 0.44, 0.19), (0.42, 0.28, 0.12), 0.6, 0),
        'awning_red': ((0.50, 0.055, 0.04), (0.29, 0.05, 0.04), 0.8, 0),
        'awning_green': ((0.065, 0.22, 0.12), (0.05, 0.13, 0.08), 0.8, 0),
        'awning_blue': ((0.05, 0.14, 0.32), (0.05, 0.09, 0.17), 0.8, 0),
        'awning_cream': ((0.74, 0.68, 0.52), (0.45, 0.40, 0.30), 0.8, 0),
        'gold': ((0.75, 0.47, 0.08), (0.45, 0.28, 0.08), 0.5, 0),
    }
)
AWNINGS = ('awning_red', 'awning_green', 'awning_blue', 'awning_cream')
CARS = ('paint_white', 'awning_red', 'awning_blue', 'dark', 'alloy', 'gold')
TURNS = {'front': 0, 'right': 90, 'back': 180, 'left': 270}
POST = 0.3  # metres: side of the solid corners, depth of the walls


@dataclass
class Look:
    """How a storeyed wall is divided: window axes every `bay`, panes of a size above a sill, paints."""

    wall: str = 'red_brick'
    trim: str = 'limestone'
    bay: float = 2.0
    pane: tuple = (1.1, 1.7)
    sill: float = 0.8
    pier: float = 0.02  # how far the piers stand out before the bands under the windows
    band: str = ''  # paint of these bands, if not the wall's
    frame: str = 'paint_white'
    coolers: float = 0.12
    curtains: float = 0.3


@contextmanager
def wall(m, side, w, d):
    """Inside it x runs along that wall, -y leads out of it and y = 0 is its face; yields its length."""
    along, out = (w, d) if side in ('front', 'back') else (d, w)
    with m.at(turn=TURNS[side]), m.at(0, -out / 2):
        yield along


def window(m, x, z, look):
    """A recessed pane with frame, sill, and now and then a curtain or an air conditioner."""
    w, h = look.pane
    r = m.random
    lit = r.random()
    m.block(x, 0.2, z, w + 0.2, 0.06, h + 0.1, 'lamplight' if lit > 0.97 else 'glass')
    if lit < look.curtains:
        part = r.choice((0.35, 0.5, 1.0))
        m.block(x, 0.16, z + h * (1 - part), w, 0.03, h * part, 'curtain')
    if look.frame:
        m.block(x, 0.13, z, 0.08, 0.04, h, look.frame)
        m.block(x, 0.135, z + h * 0.55, w, 0.04, 0.08, look.frame)
    if look.trim:
        m.block(x, 0, z - 0.14, w + 0.3, 0.3, 0.14, look.trim)
    if r.random() < look.coolers:
        m.block(x, -0.12, z + 0.02, 0.7, 0.5, 0.45, 'alloy')


def storeys(m, w, d, z, floors, height, look, blind=()):
    """Walls of so many floors with windows on all but the blind sides; returns the height of their top."""
    storey = height / floors
    m.block(0, 0, z, w - 0.5, d - 0.5, height - 0.02, 'dark')
    for i, j in ((-1, -1), (1, -1), (1, 1), (-1, 1)):
        m.block(i * (w - POST) / 2, j * (d - POST) / 2, z, POST + 0.01, POST + 0.01, height, look.wall)
    for side in TURNS:
        with wall(m, side, w, d) as length:
            run = length - 2 * POST
            if side in blind:
                m.block(0, POST / 2, z, run, POST, height, look.wall)
                continue
            count = max(1, round(run / look.bay))
            bay, (pane, high) = run / count, look.pane
            lows = [z + f * storey + look.sill for f in range(floors)]
            for a, b in zip([z] + [q + high for q in lows], lows + [z + height]):
                m.block(0, POST / 2, a, run, POST, b - a, look.band or look.wall)
            for i in range(count + 1):
                x, width = -run / 2 + i * bay, bay - pane
                if i in (0, count):
                    width /= 2
                    x += width / 2 if i == 0 else -width / 2
                m.block(x, POST / 2 - look.pier, z, width, POST, height + look.pier / 2, look.wall)
            for q in lows:
                for i in range(count):
                    window(m, -run / 2 + (i + 0.5) * bay, q, look)
    return z + height


def ledge(m, w, d, z, out=0.25, height=0.35, paint='limestone', x=0, y=0):
    """A course of stone around the building."""
    m.block(x, y, z, w + 2 * out, d + 2 * out, height, paint)


def cornice(m, w, d, z, paint='limestone', out=0.4):
    """Two courses with brackets under them."""
    ledge(m, w, d, z - 0.55, out * 0.4, 0.2, paint)
    ledge(m, w, d, z - 0.2, out, 0.3, paint)
    for side in ('front', 'right', 'back', 'left'):
        with wall(m, side, w, d) as length:
            for x in np.arange(-length / 2 + 0.4, length / 2, 0.9):
                m.block(x, -out * 0.4, z - 0.5, 0.2, out * 0.8, 0.3, paint)


def awning(m, x, z, width, paint, out=0.85):
    """A sloping striped cloth over a shop window."""
    count = max(2, round(width / 0.55))
    step = width / count
    for i in range(count):
        a = x - width / 2 + i * step
        m.prism(
            [(0, z), (0, z + 0.08), (-out, z - 0.42), (-out, z - 0.62)][::-1],
            a,
            a + step,
            paint if i % 2 else 'awning_cream',
        )


def shops(m, length, height, names, door='wood'):
    """Shop windows side by side on a wall: plinth, glass, goods, fascia with lettering, awning."""
    width = length / len(names)
    r = m.random
    for i, paint in enumerate(names):
        x = -length / 2 + (i + 0.5) * width
        m.block(x, -0.03, 0, width - 0.3, 0.1, 0.45, 'dark')
        m.block(x, -0.04, 0.45, width - 0.4, 0.08, height - 1.25, 'glass')
        for k in range(3):
            m.block(x + (k - 1) * width * 0.27, -0.07, 0.45, 0.07, 0.1, height - 1.25, 'paint_white')
        for k in range(4):
            m.block(x + (k - 1.5) * width * 0.2, -0.09, 0.5, 0.35, 0.03, r.uniform(0.3, 0.9), AWNINGS[r.integers(4)])
        m.block(x + width * 0.3, -0.1, 0, 0.9, 0.08, 2.1, door)
        m.block(x, -0.08, height - 0.8, width - 0.15, 0.24, 0.75, paint)
        for k in range(int(width / 0.5) - 2):  # lettering
            m.block(x + (k - (int(width / 0.5) - 3) / 2) * 0.42, -0.22, height - 0.58, 0.26, 0.05, 0.34, 'paint_white')
        if r.random() < 0.75:
            awning(m, x, height - 0.85, width - 0.35, paint)


def entrance(m, x=0, height=2.4, width=1.4, steps=0, paint='wood', trim='limestone'):
    """A door in a stone frame with steps before it."""
    base = steps * 0.2
    m.block(x, 0, base, width + 0.5, 0.24, height + 0.35, trim)
    m.block(x, -0.1, base, width, 0.1, height, paint)
    m.block(x, -0.15, base + height - 0.5, width, 0.04, 0.35, 'glass')
    for i in range(steps):
        m.block(x, -(steps - i) * 0.14 - 0.02, i * 0.2, width + 0.6, (steps - i) * 0.28, 0.2, trim)


def fire_escape(m, x, floors, z, storey, width=2.6):
    """Iron platforms with rails and stairs on a wall."""
    for f in range(floors):
        q = z + f * storey
        m.block(x, -0.45, q, width, 0.8, 0.07, 'dark')
        m.block(x, -0.85, q + 0.8, width, 0.07, 0.08, 'dark')
        for k in np.linspace(-width / 2, width / 2, 6):
            m.block(x + k, -0.85, q, 0.05, 0.05, 0.85, 'dark')
        if f:
            s = 1 if f % 2 else -1
            m.rod((x - s * width * 0.4, -0.6, q - storey), (x + s * width * 0.3, -0.6, q), 0.07, 'dark', 4)


# Things on roofs: each stands on the point where the model is placed


def cooler(m):
    w = m.random.uniform(0.9, 1.5)
    m.block(0, 0, 0.12, w, 0.95, 0.85, 'alloy')
    m.rod((0, 0, 0.97), (0, 0, 1.05), 0.36, 'dark', 12)
    m.rod((w * 0.4, 0.5, 0.25), (w * 0.4, 1.1, 0.25), 0.1, 'steel', 6)


def vent(m):
    m.rod((0, 0, 0), (0, 0, 0.9), 0.16, 'steel', 8)
    m.rod((0, 0, 0.9), (0, 0, 1.15), 0.3, 'alloy', 10, 0.08)
    m.block(0.7, 0.3, 0, 0.35, 0.35, 0.6, 'brick')


def stair_house(m, paint='stucco'):
    m.block(0, 0, 0, 2.1, 2.3, 2.3, paint)
    m.block(0, 0, 2.3, 2.4, 2.6, 0.14, 'tar')
    m.block(0.2, -1.17, 0, 0.85, 0.08, 1.95, 'awning_green')


def water_tank(m):
    """The wooden barrel on legs that every old roof carries."""
    for i, j in ((-1, -1), (1, -1), (1, 1), (-1, 1)):
        m.rod((i * 0.75, j * 0.75, 0), (i * 0.65, j * 0.65, 1.5), 0.08, 'steel', 5)
    m.block(0, 0, 1.45, 2, 2, 0.12, 'steel')
    m.lathe([(1.0, 1.57), (1.03, 2.3), (0.97, 3.5)], 'wood', 18)
    for z in (1.8, 2.4, 3.0):
        m.lathe([(1.05, z), (1.05, z + 0.07)], 'dark', 18)
    m.lathe([(1.15, 3.5), (0.04, 4.2)], 'slate', 18)


def skylight(m):
    m.block(0, 0, 0, 1.5, 2.1, 0.3, 'panel')
    m.prism([(-0.95, 0.3), (0.95, 0.3), (0, 0.85)], -0.65, 0.65, 'glass')
    for x in (-0.6, 0, 0.6):
        m.prism([(-1.0, 0.3), (1.0, 0.3), (0, 0.92)], x - 0.04, x + 0.04, 'paint_white')


def mast(m):
    m.rod((0, 0, 0), (0, 0, 3.4), 0.05, 'alloy', 5)
    for z, s in ((2.4, 0.9), (2.8, 0.7), (3.2, 0.5)):
        m.block(0, 0, z, 2 * s, 0.05, 0.05, 'alloy')
    m.lathe([(0.1, 0.9), (0.45, 1.15)], 'paint_white', 12)


def garden(m):
    m.block(0, 0, 0, 1.9, 1.3, 0.12, 'wood')
    for x, y in ((-0.7, 0.4), (-0.2, 0.45), (0.4, 0.4), (0.75, -0.3)):
        m.lathe([(0.2, 0.12), (0.32, 0.4), (0.1, 0.8)], 'turf', 7)
        with m.at(x, y):
            m.lathe([(0.16, 0.12), (0.3, 0.45), (0.05, 0.85)], 'turf', 7)
    m.block(0.1, -0.3, 0.12, 0.7, 0.5, 0.3, 'awning_cream')


def laundry(m):
    for x in (-1, 1):
        m.rod((x, 0, 0), (x, 0, 1.8), 0.05, 'steel', 5)
    m.block(0, 0, 1.7, 2, 0.04, 0.04, 'steel')
    for i in range(5):
        m.block(
            -0.75 + i * 0.38, 0, 1.1, 0.3, 0.05, 0.62, ('paint_white', 'awning_cream', 'awning_blue', 'rose')[i % 4]
        )


def flat_roof(m, w, d, z, things=(), trim='limestone', parapet=0.8, floor='gravel', x=0, y=0):
    """Roofing in strips behind a parapet, with things spread over it, the first ones in the middle of the roof."""
    with m.at(x, y, z):
        m.block(0, 0, 0, w - 0.1, d - 0.1, 0.05, floor)
        rows = max(2, int((w - 1) / 1.6))
        for i in range(rows):
            a = (w - 0.7) / rows
            m.block(-w / 2 + 0.35 + (i + 0.5) * a, 0, 0.05, a - 0.06, d - 0.7, 0.05 + 0.01 * (i % 2), floor)
        for side in TURNS:
            with wall(m, side, w, d) as length:
                trimmed = 0 if side in ('front', 'back') else 0.5
                m.block(0, 0.125, 0, length - trimmed, 0.27, parapet, trim)
        spread(m, w - 1.2, d - 1.2, things)


def spread(m, w, d, things):
    """Puts things on an even grid of places in a random order."""
    if not things:
        return
    columns = max(1, min(len(things), round(math.sqrt(len(things) * w / d))))
    rows = math.ceil(len(things) / columns)
    places = [((i + 0.5) / columns - 0.5, (j + 0.5) / rows - 0.5) for i in range(columns) for j in range(rows)]
    m.random.shuffle(places)
    for thing, (u, v) in zip(things, places):
        with m.at(u * w, v * d, 0.1, turn=m.random.choice((0, 90, 180, 270)) if thing is not stair_house else 0):
            thing(m)


def gable_roof(m, w, d, z, rise, paint='tile', wall_paint='stucco', eaves=0.35, row=0.5, x=0, y=0, turn=0):
    """A ridged roof along x in rows of tiles or sheets, each row with its own tone, over two gable walls."""
    with m.at(x, y, z, turn=turn):
        m.prism([(-d / 2, 0), (d / 2, 0), (0, rise)], -w / 2, w / 2, wall_paint)
        slope = rise / (d / 2)
        count = max(2, round((d / 2 + eaves) * math.hypot(1, slope) / row))
        parts = max(1, round(w / 2.5))
        for side in (1, -1):
            with m.at(turn=0 if side > 0 else 180):
                for i in range(count):
                    a, b = [(-d / 2 - eaves) * (1 - q / count) for q in (i, i + 1)]
                    low, high = rise + a * slope, rise + b * slope
                    outline = [(a, low + 0.02), (b, high + 0.02), (b, high + 0.09), (a, low + 0.18)]
                    for k in range(parts):
                        ends = [-w / 2 - eaves + (w + 2 * eaves) * q / parts for q in (k, k + 1)]
                        m.prism(outline, *ends, paint)
        m.block(0, 0, rise + 0.02, w + 2 * eaves + 0.04, 0.3, 0.18, paint)


def sheet_ribs(m, length, height, paint, step=0.42):
    """Corrugated sheets on a wall: a rib every now and then, each with its own tone."""
    for x in np.arange(-length / 2 + step / 2, length / 2, step):
        m.block(x, -0.02, 0, step * 0.62, 0.1, height, paint)


def chimney(m, x, y, z, height=1.2, paint='brick'):
    m.block(x, y, z, 0.6, 0.6, height, paint)
    m.block(x, y, z + height, 0.75, 0.75, 0.14, 'concrete')
    m.rod((x, y, z + height), (x, y, z + height + 0.4), 0.13, 'tile', 7)


def car(m, paint):
    """A parked car, its nose towards -y."""
    m.block(0, 0, 0.25, 1.7, 4.1, 0.6, paint)
    m.block(0, 0.2, 0.85, 1.5, 2.3, 0.5, 'glass', 0.22)
    m.block(0, 0.25, 1.34, 1.1, 1.5, 0.05, paint)
    for i in (-0.75, 0.75):
        for j in (-1.3, 1.3):
            m.block(i, j, 0, 0.25, 0.6, 0.5, 'rubber')


def sign(m, x, y, z, width, height, paint, lines=1):
    """A board with lettering, seen from the front."""
    m.block(x, y, z, width, 0.16, height, paint)
    for k in range(lines):
        count = int(width / 0.5) - 1
        for i in range(count):
            m.block(
                x + (i - (count - 1) / 2) * 0.46,
                y - 0.1,
                z + height * (lines - k - 0.78) / lines,
                0.28,
                0.06,
                height * 0.5 / lines,
                'paint_white' if paint != 'paint_white' else 'awning_red',
            )
