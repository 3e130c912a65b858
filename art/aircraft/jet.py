"""The player's jet: a grey single-engined delta with two canted fins. Gear, flaps, hook and probe are extra parts."""

import math

import numpy as np

from aircraft.paint import Skin, paints
from aircraft.shapes import (
    Body,
    blade_aerial,
    box,
    canopy,
    crew,
    duct,
    fin,
    lamp,
    nozzle,
    plate,
    section,
    tube,
    wheel,
    wing,
)

LEADING = [(1.2, 4.46), (1.55, 3.9), (3.55, 0.7), (6.3, -2.5)]
TRAILING = [(1.2, -6.7), (2.5, -5.9), (4.3, -4.75), (6.2, -3.35)]
FLAPS = [(2.55, 4.25, 0.95, 1.0), (4.35, 5.75, 0.62, 0.5)]  # from x, to x, depth, share of the full angle
FLAP_DOWN = 34  # degrees
PROBE = {'base': (0.62, 4.9, 0.50), 'tip': (0.98, 7.0, 0.98)}  # the code draws the probe from root to tip
POINTS = {
    'afterburner': (0, -8.75, 0.02),
    'nose': (0, 9.0, -0.12),
    'left_wing': (-6.25, -2.9, 0),
    'right_wing': (6.25, -2.9, 0),
    **PROBE,
}
GREY, DARK, GOLD = (0.455, 0.495, 0.54), (0.16, 0.18, 0.21), (0.80, 0.61, 0.20)


def spine(x, y):
    """The raised back behind the canopy."""
    if y >= 4.6:
        return 0
    long = min(1, (6.0 - y) / 2.4) ** 0.6 * min(1, max(0, (y + 5.5) / 7.5))
    return 0.42 * long * math.exp(-((x / 0.50) ** 4))


def engine(x, y):
    return 0.20 * max(0, min(1, (-1.5 - y) / 3.0)) * math.exp(-((x / 0.85) ** 4))


BODY = Body(
    [
        (9.00, 0.02, -0.12, -0.08, -0.16, 1.0),
        (8.50, 0.24, -0.12, 0.08, -0.28, 1.0),
        (7.60, 0.50, -0.10, 0.26, -0.42, 1.0),
        (6.40, 0.76, -0.06, 0.45, -0.55, 1.05),
        (5.00, 1.05, -0.02, 0.60, -0.66, 1.15),
        (3.90, 1.55, 0.00, 0.72, -0.74, 1.35),
        (2.50, 1.95, 0.02, 0.80, -0.82, 1.6),
        (0.50, 2.30, 0.03, 0.82, -0.86, 1.8),
        (-1.50, 2.50, 0.03, 0.80, -0.84, 1.9),
        (-3.50, 2.60, 0.02, 0.76, -0.78, 1.9),
        (-5.50, 2.60, 0.01, 0.70, -0.68, 1.8),
        (-6.80, 2.40, 0.00, 0.62, -0.58, 1.6),
        (-7.70, 1.25, 0.00, 0.56, -0.52, 1.1),
    ],
    bumps=(spine, engine),
)


def skin(belly):
    """What top and belly have in common: panels, light edges, the wings' seams."""
    s = Skin(-7, 7, -9.6, 9.6, (0.58, 0.61, 0.64) if belly else GREY, 7 + belly)
    s.panels((0, 0.62, 1.3, 2.15, 3.0, 4.2, 5.2, 6.4), (8.2, 6.2, 4.6, 2.9, 1.2, -0.6, -2.3, -4.0, -5.6, -7.0, -8.6))
    s.rim(LEADING[1:], TRAILING[1:])
    s.seam([(x - 0.08, y - 0.30) for x, y in LEADING[1:]], 0.05)
    s.seam([(2.5, -4.95), (4.3, -3.8), (5.9, -2.75)], 0.075)
    s.seam([(4.3, -4.75), (4.3, -3.8)], 0.06)
    s.seam([(4.2, -0.05), (4.2, -3.85)], 0.09)  # wing fold
    for line in (
        [(2.95, 1.5), (2.95, -4.4)],
        [(5.25, -1.35), (5.25, -3.3)],
        [(2.2, 0.2), (5.6, -2.2)],
        [(2.2, -1.6), (5.2, -3.0)],
    ):
        s.seam(line, 0.035, True)
    s.soot(0, -5.2, strength=0.36)
    return s


def top():
    s = skin(0)
    dark = tuple(0.76 * v for v in GREY)
    # fmt: off
    s.patch(dark, [
        [(0, 7.6), (.9, 6.4), (.35, 4.6), (1.5, 3.0), (.55, 1.2), (0, 1.9)],
        [(1.9, 2.4), (3.2, .9), (2.4, -.6), (3.6, -1.9), (1.9, -3.1), (1.2, -1.2)],
        [(4.4, -.4), (5.7, -1.8), (5.1, -3.9), (4.1, -2.9)],
        [(0, -1.2), (.8, -2.4), (.5, -5.0), (1.6, -6.2), (2.8, -4.6), (2.7, -8.5), (0, -8.5)],
    ])
    # fmt: on
    s.seam([(0, 6.9), (0.35, 6.55), (0.72, 6.75)], 0.055)  # radome
    for y, x in ((2.6, 1.9), (0.4, 2.1), (-1.8, 2.1), (-4.0, 2.2)):
        s.zigzag(0, x, y)
    s.seam([(0.62, 2.6), (0.66, -1.8), (0.72, -4.0), (0.85, -7.2)], 0.045)
    s.seam([(1.35, 2.9), (1.45, -0.5), (1.5, -4.2)], 0.035)
    s.seam([(1.0, -4.4), (1.0, -6.6), (1.9, -6.9)], 0.05)
    s.seam([(0, 1.05), (0.3, 0.9), (0.3, -0.1), (0, -0.25)], 0.04)
    for x, y in ((1.0, 1.7), (1.0, -0.9), (1.75, -2.9), (0.33, -3.0), (1.1, -5.2)):
        s.hatch(x, y - 0.2, 0.2, 0.22)
    s.hatch(0.8, 5.9, 0.1, 1.0, 0.04)  # the probe's door
    s.patch(GOLD, [[(5.72, -1.75), (5.90, -1.97), (5.90, -3.7), (5.72, -3.8)]])
    star(s.mark(DARK, 0.7), (-4.75, -2.35), 0.5)
    s.mark(DARK).text('204', (4.85, -2.3), 0.62)
    lights = s.mark((0.70, 0.74, 0.55))  # glowing strips for formation flying
    for k in (1, -1):
        lights.line([(k * 2.55, 0.9), (k * 2.55, -0.1)], 0.1)
    return s


def belly():
    s = skin(1)
    for x in (0.06, 0.8):  # weapon bays with sawtooth ends
        s.seam([(x, 2.2), (x, -3.2)], 0.06)
    s.zigzag(0.06, 0.8, 2.2, 0.2, 3, 0.06)
    s.zigzag(0.06, 0.8, -3.2, -0.2, 3, 0.06)
    s.hatch(1.35, 0, 0.2, 1.0, 0.05, False)
    s.hatch(1.65, -3.0, 0.45, 1.0, 0.055, False)  # main wheels' doors
    s.hatch(0.12, 5.3, 0.13, 1.0, 0.05, False)
    s.seam([(0, -4.2), (0, -7.4)], 0.09)  # hook
    for y in (3.0, -4.3, -6.2):
        s.zigzag(0.3, 2.1, y)
    star(s.mark(DARK, 0.6), (4.9, -2.35), 0.5)
    s.write('204', (-4.8, -2.3), 0.62, DARK, 0.65, True)
    return s


def star(mask, p, r):
    """The squadron's sign: a winged arrow in a ring."""
    mask.ring(p, r, 0.2 * r)
    mask.area([(p[0] + r * x, p[1] + r * y) for x, y in ((0, 0.66), (0.6, -0.45), (0, -0.12), (-0.6, -0.45))])


def tail():
    """The fins' paint from the side: x is the way along the jet, y its height."""
    s = Skin(-8.4, -4.1, 0.2, 2.6, (0.43, 0.465, 0.505), 5)
    line = lambda z: [(-8.4, z), (-4.1, z)]
    s.patch(
        (0.57, 0.60, 0.64),
        [[(-4.3, 0.3), (-6.05, 2.4), (-6.3, 2.4), (-4.6, 0.3)], line(2.2) + line(2.6)[::-1]],
        1,
        False,
    )
    s.patch((0.13, 0.17, 0.24), [line(1.55) + line(1.9)[::-1]], 1, False)
    s.patch(GOLD, [line(1.60) + line(1.74)[::-1]], 1, False)
    s.seam([(-6.6, 0.3), (-7.35, 2.2)], 0.06, pair=False)
    s.seam(line(2.2), 0.04, pair=False)
    s.mark((0.16, 0.19, 0.24)).area(
        [(-6.0 + 0.22 * x, 1.0 + 0.22 * z) for x, z in ((0, 1), (0.9, -0.7), (0, -0.2), (-0.9, -0.7))]
    )
    return s.material('jet-tail', 0.42, 0.2, 'YZ')


def booms(skins):
    """Flat tail booms on both sides of the nozzle."""
    xs = [0.85, 1.1, 1.4, 1.74, 1.76, 2.0, 2.25, 2.45]
    end = lambda x: float(np.interp(x, (0.85, 1.75, 2.45), (-7.55, -8.45, -7.15)))
    plate([section((x, -5.2, 0), (x, end(x), 0), 0.52 * (1 - 0.344 * (x - 0.85)), (0, 0, 1)) for x in xs], skins)


def gear(m, down):
    """Landing gear and hook; down is 0.5 on the way and 1 when locked. The legs swing, the doors stand open."""
    swing = math.radians(82 * (1 - down))
    foot = lambda x, y, z, long: (x, y - long * math.sin(swing), z - long * math.cos(swing))
    top, bottom = (0, 5.0, -0.45), foot(0, 5.0, -0.45, 1.28)
    tube([top, bottom], [0.085, 0.06], m['white'])
    tube([(0, 4.1, -0.5), tuple((a + b) / 2 for a, b in zip(top, bottom))], 0.045, m['steel'])
    for k in (1, -1):
        wheel((k * 0.19, bottom[1], bottom[2]), 0.28, 0.16, m['rubber'], m['white'])
        box((k * 0.34, 5.35, -0.85), (0.04, 1.5, 0.52), m['pale'], (0, k * 14, 0))
        hip = (k * 1.55, -2.1, -0.55)
        low = foot(k * 1.75, -2.1, -0.55, 1.1)
        tube([hip, low], [0.13, 0.09], m['white'])
        tube([(k * 1.1, -1.4, -0.6), tuple((a + b) / 2 for a, b in zip(hip, low))], 0.055, m['steel'])
        wheel((k * 1.95, low[1], low[2]), 0.42, 0.30, m['rubber'], m['white'])
        box((k * 2.28, -2.6, -0.98), (0.04, 1.7, 0.78), m['pale'], (0, -k * 16, 0))
    BODY.well(1.2, 2.1, -4.0, -2.0, m['dark'])
    BODY.well(-0.25, 0.25, 4.3, 6.3, m['dark'])
    lamp((0, 5.16, -0.98), m['light'], 0.09)
    hook = math.radians(26 * down)
    tip = lambda s: (0, -4.9 - s * math.cos(hook), -0.62 - s * math.sin(hook))
    for i in range(5):
        tube([tip(0.68 * i), tip(0.68 * (i + 1))], 0.075, m['white'] if i % 2 else m['rubber'])
    box(tip(3.4), (0.22, 0.2, 0.18), m['steel'])


def probe(m):
    """The refuelling probe, swung out. The game draws it itself: this part is for other pictures."""
    a, b = (np.array(PROBE[k]) for k in ('base', 'tip'))
    tube([a, a + 0.84 * (b - a)], [0.10, 0.075], m['pale'])
    tube([a + 0.84 * (b - a), b], [0.055, 0.035], m['steel'])


def build(down=0.0, refuel=False):
    m = paints()
    skins, fins = (top().material('jet-top'), belly().material('jet-belly')), tail()
    BODY.build(skins, 150)
    wing(
        LEADING, TRAILING, (0.02, -0.04), (0.46, 0.06), skins, [(a, b, d, FLAP_DOWN * down * k) for a, b, d, k in FLAPS]
    )
    fin(1.72, 0.30, (-4.3, -7.55), (-6.05, -8.1), 2.35, 27, 0.17, fins)
    canopy(7.0, 2.9, 0.50, 0.84, BODY.top(0, 5.6) - 0.377, 0.055, m['gold_glass'], m['frame'])
    crew(BODY, 6.7, 3.6, 0.42, m)
    nozzle(0, -7.35, 0.02, 0.68, 1.4, (m['hot'], m['burnt']), m['dark'], 0.92)
    duct(0.92, 1.72, -0.80, -0.08, 3.2, -2.2, 0.55, skins[1:], m['dark'], 0.12)
    booms(skins)
    blade_aerial(-1.1, BODY.top(0, -1.1) - 0.03, 0.24, m['edge'])
    blade_aerial(1.6, -0.84, -0.22, m['edge'])
    for k, colour in ((1, 'green'), (-1, 'red')):
        lamp((k * 6.22, -2.72, 0), m[colour], 0.08)
    if down:
        gear(m, down)
    if refuel:
        probe(m)
