"""The player's drone: a small grey sister of the jet with the intake on its back, two canted fins and two nozzles."""

from aircraft.jet import DARK, star
from aircraft.paint import Skin, paints
from aircraft.shapes import Body, blade_aerial, fin, lamp, nozzle, wing

LEADING, TRAILING = [(0.8, 2.0), (1.25, 1.0), (4.25, -1.75)], [(0.8, -3.1), (1.25, -2.9), (4.25, -2.6)]
POINTS = {'left_nozzle': (-0.40, -4.2, 0.03), 'right_nozzle': (0.40, -4.2, 0.03)}
GREY, GOLD = (0.47, 0.50, 0.54), (0.78, 0.60, 0.20)

BODY = Body(
    [
        (4.7, 0.02, 0.00, 0.03, -0.03, 0.9),
        (4.0, 0.36, 0.00, 0.26, -0.18, 1.0),
        (2.6, 0.74, 0.00, 0.50, -0.34, 1.2),
        (1.0, 1.08, 0.00, 0.62, -0.42, 1.5),
        (-1.0, 1.25, 0.00, 0.60, -0.42, 1.6),
        (-2.8, 1.15, 0.00, 0.46, -0.32, 1.4),
        (-3.7, 0.85, 0.02, 0.32, -0.24, 1.1),
    ]
)

SCOOP = Body(
    [
        (1.75, 0.38, 0.58, 0.80, 0.40, 2.8),
        (1.20, 0.46, 0.58, 0.90, 0.35, 2.6),
        (0.00, 0.46, 0.56, 0.88, 0.35, 2.4),
        (-1.80, 0.30, 0.48, 0.66, 0.35, 2.2),
        (-2.90, 0.06, 0.38, 0.46, 0.30, 2.0),
    ],
    False,
)


def skin(belly):
    s = Skin(-4.6, 4.6, -4.6, 5.0, GREY, 81 + belly)
    s.panels((0, 0.45, 0.9, 1.5, 2.3, 3.2, 4.4), (4.0, 2.9, 1.8, 0.7, -0.3, -1.3, -2.2, -3.0, -4.2))
    s.rim(LEADING[1:], TRAILING[1:], 0.20, 0.15)
    s.structure(LEADING[1:], TRAILING[1:], (2.0, 2.9, 3.6), (0.3,), (1.5, 3.8, 0.76))
    for y, x in ((3.3, 0.5), (1.6, 0.9), (-1.9, 1.1)):
        s.zigzag(0, x, y, 0.14, 3, 0.04)
    s.seam([(0.62, 2.4), (0.66, -3.2)], 0.04)
    s.soot(0.4, -2.6, 0.36, 1.4, 0.5)
    return s


def top():
    s = skin(0)
    s.patch(
        (0.35, 0.38, 0.42),
        [
            [(0, 3.6), (0.45, 3.0), (0.2, 1.9), (0, 1.7)],
            [(1.1, 0.8), (2.1, -0.1), (1.6, -1.0), (2.4, -2.9), (1.2, -2.2)],
            [(3.1, -0.8), (3.7, -1.4), (3.5, -2.7), (2.8, -2.7)],
        ],
    )
    s.patch(GOLD, [[(3.90, -1.4), (4.06, -1.5), (4.06, -2.7), (3.90, -2.7)]])
    for x, y in ((0.9, 0.5), (0.95, -1.0), (0.28, 2.6), (1.9, -1.6)):
        s.hatch(x, y, 0.13, 0.16)
    star(s.mark(DARK, 0.7), (-2.75, -1.75), 0.34)
    s.mark(DARK).text('42', (2.75, -1.75), 0.5)
    return s


def tail():
    s = Skin(-4.1, -1.6, 0.0, 1.5, (0.38, 0.41, 0.45), 85)
    s.patch((0.13, 0.17, 0.24), [[(-4.1, 0.74), (-1.6, 0.74), (-1.6, 1.06), (-4.1, 1.06)]], 1, False)
    s.patch(GOLD, [[(-4.1, 0.82), (-1.6, 0.82), (-1.6, 0.95), (-4.1, 0.95)]], 1, False)
    s.seam([(-3.0, 0.1), (-3.6, 1.3)], 0.05, pair=False)
    return s.material('wingdrone-fin', 0.42, 0.2, 'YZ')


def build():
    m = paints()
    skins = (top().material('wingdrone-top'), skin(1).material('wingdrone-belly'))
    BODY.build(skins, 90, 60)
    wing(LEADING, TRAILING, (0.0, -0.03), (0.28, 0.05), skins)
    fin(0.98, 0.18, (-1.9, -3.5), (-3.05, -3.9), 1.45, 33, 0.11, tail())
    SCOOP.build(skins, 50, 32)
    SCOOP.mouth(m['dark'])
    nozzle(0.40, -3.5, 0.03, 0.33, 0.7, (m['hot'], m['burnt']), m['dark'])
    for k, colour in ((1, 'green'), (-1, 'red')):
        lamp((k * 4.2, -2.0, 0.0), m[colour], 0.05)
    blade_aerial(-0.2, 0.82, 0.2, m['edge'], 0.3)
