"""The enemy interceptor: a long bare-metal needle with slab sides, canards, a delta far back and one tall fin."""

from aircraft.paint import Skin, diamond, paints
from aircraft.shapes import Body, blade_aerial, canopy, crew, duct, fin, lamp, missile, nozzle, tube, wing

LEADING = [(1.5, 1.7), (2.1, 0.5), (6.3, -5.7)]
TRAILING = [(1.5, -7.3), (2.1, -7.2), (6.3, -6.9)]
CANARD_LEADING, CANARD_TRAILING = [(0.6, 6.2), (2.8, 4.4)], [(0.6, 4.7), (2.8, 3.8)]
POINTS = {}
METAL, BLACK, RED = (0.72, 0.74, 0.75), (0.13, 0.14, 0.16), (0.74, 0.12, 0.05)

BODY = Body(
    [
        (10.8, 0.02, -0.10, -0.06, -0.14, 0.8),
        (9.8, 0.28, -0.08, 0.20, -0.34, 0.7),
        (8.4, 0.50, -0.04, 0.46, -0.54, 0.6),
        (6.8, 0.66, 0.00, 0.64, -0.64, 0.6),
        (5.0, 0.78, 0.04, 0.82, -0.68, 0.6),
        (3.0, 0.98, 0.06, 0.98, -0.68, 0.7),
        (0.0, 1.25, 0.08, 1.02, -0.64, 0.8),
        (-4.0, 1.50, 0.06, 0.92, -0.58, 0.9),
        (-7.5, 1.50, 0.04, 0.78, -0.52, 1.0),
        (-9.0, 1.10, 0.02, 0.55, -0.45, 1.0),
    ]
)


def skin(belly):
    s = Skin(-6.6, 6.6, -10.6, 11.2, (0.60, 0.62, 0.63) if belly else METAL, 41 + belly)
    s.panels(
        (0, 0.5, 1.0, 1.5, 2.1, 3.0, 4.0, 5.0, 6.4),
        (9.0, 7.4, 5.8, 4.2, 2.6, 1.2, -0.4, -2.0, -3.6, -5.0, -6.2, -7.4, -9.4),
        24,
    )
    s.rim(LEADING[1:], TRAILING[1:], 0.24, 0.18)
    s.structure(LEADING[1:], TRAILING[1:], (2.9, 3.7, 4.5, 5.3), (0.25, 0.5), (2.3, 5.8, 0.84))
    s.patch((0.38, 0.39, 0.40), [[(0, -7.0), (2.1, -7.0), (2.1, -10), (0, -10)]], 0.6, soft=0.15)  # heated steel
    s.patch(BLACK, [[(0, 11.2), (0.8, 11.2), (0.8, 8.6), (0, 8.6)]])
    s.patch(RED, [[(0, 8.45), (0.9, 8.45), (0.9, 8.1), (0, 8.1)]])
    for y in (7.0, 5.2, 3.4, 2.0, 0.4, -1.4, -3.2, -5.0, -6.8):
        s.seam([(0, y), (2.0 if y < 3 else 0.9, y)], 0.05)
    s.seam([(0.55, 3.2), (0.55, -8.6)], 0.045)
    s.seam([(2.05, 2.6), (2.05, -8.0)], 0.06)
    s.soot(0.95, -6.6, 0.8, 2.6, 0.55)
    return s


def top():
    s = skin(0)
    s.patch(RED, [[(5.05, -3.85), (5.45, -4.45), (5.45, -7.1), (5.05, -7.1)]])
    for x, y in (
        (1.3, 1.2),
        (1.3, -0.5),
        (1.3, -2.3),
        (0.28, -2.4),
        (1.3, -4.1),
        (0.28, 2.7),
        (2.6, -4.6),
        (3.4, -5.6),
    ):
        s.hatch(x, y, 0.18, 0.28)
    black = s.mark((0.05, 0.05, 0.06), 0.9)
    for k in (1, -1):
        for i in range(6):
            black.line([(k * 1.15, 2.5 - 0.2 * i), (k * 1.85, 2.5 - 0.2 * i)], 0.08)  # bleed grids of the intakes
        diamond(s, (k * 3.7, -4.7), 0.62)
    s.write('58', (-4.25, -6.2), 0.55, BLACK)
    return s


def side():
    """The slab sides and the fin; x is the way along the aircraft, y its height."""
    s = Skin(-9.5, 11.2, -1.3, 4.4, METAL, 45)
    band = lambda a, b: [[(-9.5, a), (-2.4, a), (-2.4, b), (-9.5, b)]]
    upright = lambda a, b: [[(a, -1.3), (b, -1.3), (b, 1.2), (a, 1.2)]]
    s.panels((-9.4, -6.8, -5, -3.2, -1.4, 0.4, 2, 3.4, 5.2, 7, 11), (-1.3, -0.3, 0.4, 1.4, 2.3, 3.1), 24, False)
    s.patch((0.38, 0.39, 0.40), [[(-9.5, -1.3), (-7.2, -1.3), (-7.2, 0.9), (-9.5, 0.9)]], 0.6, False, 0.15)
    s.patch(RED, band(3.1, 3.55) + upright(8.1, 8.45), 1, False)
    s.patch(BLACK, band(3.62, 4.4) + upright(8.6, 11.2), 1, False)
    for y in (7.0, 5.2, 3.4, 2.0, 0.4, -1.4, -3.2, -5.0, -6.8):
        s.seam([(y, -1.2), (y, 0.9)], 0.05, pair=False)
    s.seam([(-9, -0.3), (3.6, -0.3)], 0.04, pair=False)
    for x in (2.7, 1.2, -0.5, -2.3, -4.1, -5.9):
        s.hatch(x, 0.14, 0.30, 0.16, 0.04, False, False)
    s.seam([(-7.5, 0.9), (-8.2, 3.5)], 0.06, pair=False)
    s.seam([(-4.2, 1.4), (-9.0, 1.4)], 0.04, True, False)
    s.seam([(-5.6, 2.3), (-9.0, 2.3)], 0.04, True, False)
    diamond(s, (-7.0, 2.35), 0.55)
    return s.material('interceptor-side', 0.36, 0.4, 'YZ')


def build():
    m = paints()
    skins = (top().material('interceptor-top', 0.32, 0.5), skin(1).material('interceptor-belly', 0.36, 0.4))
    sides = side()
    skins += (sides,)
    BODY.build(skins)
    duct(0.80, 2.08, -0.88, 0.66, 3.3, -8.4, 1.0, skins, m['dark'], 0.05)
    wing(LEADING, TRAILING, (0.44, 0.22), (0.34, 0.07), skins)
    wing(CANARD_LEADING, CANARD_TRAILING, (0.30, 0.34), (0.14, 0.05), skins)
    fin(0, 0.80, (-2.9, -8.7), (-7.1, -9.0), 3.3, 0, 0.24, sides)
    fin(1.85, -0.75, (-5.8, -8.0), (-6.9, -7.9), -0.95, -14, 0.12, sides)
    nozzle(0.98, -8.3, -0.06, 0.84, 1.7, (m['hot'], m['burnt']), m['dark'])
    canopy(7.9, 4.9, 0.46, 0.74, BODY.top(0, 7.9) - 0.15, 0.10, m['clear'], m['frame'], 0.36, (0.26, 0.52))
    crew(BODY, 7.6, 5.2, 0.38, m, 2)
    tube([(0, 10.7, -0.1), (0, 11.7, -0.1)], [0.04, 0.015], m['frame'])
    tube([(0, 4.6, 0.86), (0, 1, 1.1), (0, -3.0, 1.12)], [0.10, 0.26, 0.14], skins[0])
    missile(3.5, 0.7, -0.12, 4.6, 0.17, m['white'], m['red'])
    missile(4.7, -1.9, -0.10, 3.4, 0.13, m['white'], m['frame'])
    for k, colour in ((1, 'green'), (-1, 'red')):
        lamp((k * 6.28, -6.0, 0.24), m[colour], 0.08)
    blade_aerial(3.9, BODY.top(0, 3.9), 0.28, m['frame'])
