"""Switches, knobs, lamps and gauges of the cockpit, each set on a frame whose z points towards the pilot."""

import math
import random

from mathutils import Matrix

from cockpit.layout import span, spot
from common.closeup import box, lathe, place, plate, rounded, text
from common.scene import mesh


def label(frame, words, size, loc, material, rot=(0, 0, 0), **more):
    """Printed letters, a little larger than true so that they can be read in the picture."""
    return text(frame, words, size * 1.32, loc, material, rot, **more)


def screw(frame, x, y, m, r=0.0021):
    head = frame @ Matrix.Translation((x, y, 0)) @ Matrix.Rotation(random.uniform(0, 3), 4, 'Z')
    lathe(head, [(0, 0.0010), (r * 0.8, 0.0010), (r, 0.0005), (r, 0)], (0, 0, 0), m['screw'], sides=20)
    box(head, (r * 1.5, r * 0.28, 0.0002), (0, 0, 0.00105), m['black'], 0)


def subpanel(x0, y0, x1, y1, m, kind='panel', title=None):
    """A screwed-on panel with a title on its lower edge."""
    frame, w, h = span(x0, y0, x1, y1)
    box(frame, (w - 0.0012, h - 0.0012, 0.0040), (0, 0, 0.0010), m[kind], 0.0010)
    top = frame @ Matrix.Translation((0, 0, 0.0030))
    for sx in (-1, 1):
        for sy in (-1, 1):
            screw(top, sx * (w / 2 - 0.0048), sy * (h / 2 - 0.0048), m)
    if title:
        label(top, title, 0.0024, (0, -h / 2 + 0.0048, 0.0002), m['print'])
    return top, w, h


def toggle(frame, x, y, m, name='', states=('', ''), up=True, tip='steel'):
    at = frame @ Matrix.Translation((x, y, 0))
    lathe(at, [(0, 0.0012), (0.0062, 0.0012), (0.0066, 0.0007), (0.0066, 0)], (0, 0, 0), m['black'], sides=32)
    lathe(at, [(0, 0.0050), (0.0036, 0.0050), (0.0042, 0.0044), (0.0042, 0.0010)], (0, 0, 0), m['steel'], sides=6)
    lever = at @ Matrix.Translation((0, 0, 0.004)) @ Matrix.Rotation(math.radians(-24 if up else 24), 4, 'X')
    lathe(
        lever,
        [(0, 0.0185), (0.0021, 0.0180), (0.0027, 0.0160), (0.0016, 0.0030), (0.0016, 0)],
        (0, 0, 0),
        m[tip],
        sides=20,
    )
    label(at, name, 0.0022, (0, 0.0150, 0.0002), m['print'])
    label(at, states[0], 0.0017, (0, 0.0112, 0.0002), m['print'])
    label(at, states[1], 0.0017, (0, -0.0112, 0.0002), m['print'])


def guarded(frame, x, y, m, name, color='red'):
    """A switch under a sprung guard."""
    at = frame @ Matrix.Translation((x, y, 0))
    box(at, (0.0175, 0.0300, 0.0030), (0, 0, 0.0010), m['black'], 0.0008)
    for s in (-1, 1):
        box(at, (0.0016, 0.0260, 0.0120), (s * 0.0072, 0, 0.0080), m[color], 0.0006)
    box(at, (0.0160, 0.0230, 0.0018), (0, -0.0012, 0.0142), m[color], 0.0008, (6, 0, 0))
    box(at, (0.0160, 0.0030, 0.0060), (0, -0.0135, 0.0120), m[color], 0.0008, (-18, 0, 0))
    label(at, name, 0.0022, (0, 0.0195, 0.0002), m['print'])


def knob(frame, x, y, m, r=0.0085, name='', marks=('OFF', '', 'BRT'), turn=40):
    at = frame @ Matrix.Translation((x, y, 0))
    lathe(at, [(0, 0.0012), (r * 1.25, 0.0012), (r * 1.3, 0.0005), (r * 1.3, 0)], (0, 0, 0), m['black'], sides=48)
    top = at @ Matrix.Rotation(math.radians(turn), 4, 'Z')
    lathe(
        top,
        [(0, 0.0150), (r * 0.82, 0.0150), (r * 0.92, 0.0142), (r, 0.0030), (r, 0.0012)],
        (0, 0, 0),
        m['rubber'],
        sides=108,
        ribs=18,
        depth=r * 0.07,
    )
    box(top, (r * 0.16, r * 0.75, 0.0004), (0, r * 0.42, 0.0151), m['white'], 0)
    for i in range(9):
        a = math.radians(-130 + i * 32.5)
        box(
            at,
            (0.0005, 0.0018, 0.0002),
            (r * 1.58 * math.sin(a), r * 1.58 * math.cos(a), 0.0002),
            m['print'],
            0,
            (0, 0, -math.degrees(a)),
        )
    label(at, name, 0.0021, (0, -r * 1.95, 0.0002), m['print'])
    for mark, sx in ((marks[0], -1), (marks[2], 1)):
        label(at, mark, 0.0015, (sx * r * 1.52, -r * 1.42, 0.0002), m['print'])


def push_light(frame, x, y, w, h, m, words, lamp='unlit', size=0.0022):
    at = frame @ Matrix.Translation((x, y, 0))
    plate(at, rounded(w + 0.0036, h + 0.0036, 0.0014), 0.0034, (0, 0, 0.0012), m['black'], 0.0005)
    box(at, (w, h, 0.0040), (0, 0, 0.0030), m['cap'], 0.0009)
    lines = words.split('\n')
    for i, line in enumerate(lines):
        label(at, line, size, (0, ((len(lines) - 1) / 2 - i) * size * 1.5, 0.00515), m[lamp])


def vent(x, y, r, m):
    at = spot(x, y, 0.0030)
    lathe(
        at,
        [
            (r * 0.86, -0.006),
            (r * 0.90, 0.0040),
            (r * 0.96, 0.0062),
            (r * 1.06, 0.0056),
            (r * 1.10, 0.0020),
            (r * 1.10, 0),
        ],
        (0, 0, 0),
        m['panel'][0],
        sides=72,
    )
    lathe(at, [(0, -0.012), (r * 0.9, -0.012)], (0, 0, 0), m['black'], sides=40)
    for i in range(-4, 5):
        half = math.sqrt(max(0, 1 - (i / 5) ** 2)) * r * 0.86
        box(at, (half * 2, 0.0012, 0.0075), (0, i * r / 5, -0.0010), m['rubber'], 0.0004, (34, 0, 0))
    lathe(at, [(0, 0.0050), (0.0030, 0.0046), (0.0036, 0.0020), (0.0036, -0.004)], (0, 0, 0), m['steel'], sides=20)


def dial(x, y, r, m, name, unit):
    """A small round gauge with a needle, behind glass."""
    at = spot(x, y, 0.0030)
    lathe(
        at,
        [(r * 0.90, 0.0010), (r * 0.93, 0.0050), (r * 1.05, 0.0058), (r * 1.12, 0.0040), (r * 1.12, 0)],
        (0, 0, 0),
        m['black'],
        sides=64,
    )
    lathe(at, [(0, 0.0010), (r * 0.92, 0.0010)], (0, 0, 0), m['face'], sides=48)
    for i in range(31):
        a = math.radians(-140 + i * 280 / 30)
        long = 0.0026 if i % 5 == 0 else 0.0014
        box(
            at,
            (0.0005 if i % 5 else 0.0008, long, 0.0001),
            ((r * 0.86 - long / 2) * math.sin(a), (r * 0.86 - long / 2) * math.cos(a), 0.0012),
            m['print'],
            0,
            (0, 0, -math.degrees(a)),
        )
        if i % 5 == 0:
            label(at, str(i), 0.0022, (r * 0.62 * math.sin(a), r * 0.62 * math.cos(a), 0.0012), m['print'])
    label(at, name, 0.0017, (0, -r * 0.34, 0.0012), m['print'])
    label(at, unit, 0.0014, (0, -r * 0.52, 0.0012), m['print'])
    needle = at @ Matrix.Rotation(math.radians(62), 4, 'Z')
    box(needle, (0.0010, r * 0.98, 0.0004), (0, r * 0.28, 0.0022), m['white'], 0.0002)
    lathe(at, [(0, 0.0030), (0.0020, 0.0028), (0.0024, 0.0016)], (0, 0, 0), m['black'], sides=20)


def stripes(frame, w, h, m, lift=0.0002, step=0.0052):
    """Yellow and black warning stripes on a w x h field."""
    box(frame, (w, h, 0.0003), (0, 0, lift), m['yellow'], 0)
    n = int((w + h) / step / 2) + 1
    for i in range(-n, n + 1):
        x = i * step * 2
        line = [(x - h / 2, -h / 2), (x - h / 2 + step, -h / 2), (x + h / 2 + step, h / 2), (x + h / 2, h / 2)]
        line = clip(line, w / 2)
        if len(line) > 2:
            thing = mesh('stripe', [(a, b, 0) for a, b in line], [tuple(range(len(line)))], m['black'], smooth=0)
            place(thing, frame, (0, 0, lift + 0.0003))


def clip(line, half):
    """Cuts a polygon at x = -half and x = half."""
    for sign in (1, -1):
        kept = []
        for (ax, ay), (bx, by) in zip(line, line[1:] + line[:1]):
            a_in, b_in = ax * sign <= half, bx * sign <= half
            if a_in:
                kept.append((ax, ay))
            if a_in != b_in:
                t = (half * sign - ax) / (bx - ax)
                kept.append((half * sign, ay + (by - ay) * t))
        line = kept
        if len(line) < 3:
            return []
    return line
