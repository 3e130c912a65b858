"""The rescue helicopter, white and orange, with its hoist on the right. The game draws the main rotor on the hub."""

import math

from aircraft.paint import Skin, paints
from aircraft.shapes import Body, blade_aerial, blurred_disc, box, fin, lamp, tube, wheel, wing

POINTS = {'hub': (0, 0.35, 2.42), 'hoist': (2.05, 1.7, 1.10)}
WHITE, ORANGE, NAVY = (0.80, 0.81, 0.80), (0.90, 0.33, 0.08), (0.13, 0.17, 0.24)
STABILISER = [(0.1, -8.35), (2.1, -8.6)], [(0.1, -9.35), (2.1, -9.3)]

BODY = Body(
    [
        (5.85, 0.20, -0.52, -0.36, -0.70, 2.0),
        (5.72, 0.45, -0.50, -0.18, -0.86, 2.1),
        (5.4, 0.70, -0.44, 0.04, -1.00, 2.3),
        (4.8, 0.94, -0.25, 0.46, -1.10, 2.6),
        (3.7, 1.10, -0.02, 1.04, -1.16, 3.0),
        (2.5, 1.18, 0.04, 1.22, -1.20, 3.3),
        (-1.6, 1.18, 0.04, 1.22, -1.18, 3.3),
        (-3.3, 0.88, 0.24, 1.14, -0.72, 2.8),
        (-4.8, 0.52, 0.44, 1.00, -0.10, 2.4),
        (-8.4, 0.30, 0.64, 0.94, 0.32, 2.2),
        (-9.9, 0.16, 0.74, 0.92, 0.54, 2.0),
    ],
    False,
)
ENGINES = Body(
    [
        (2.1, 0.30, 1.42, 1.62, 1.10, 2.4),
        (1.7, 0.42, 1.42, 1.84, 1.00, 2.6),
        (-0.8, 0.44, 1.40, 1.84, 1.00, 2.6),
        (-1.7, 0.32, 1.36, 1.68, 1.02, 2.4),
    ],
    False,
    0.66,
)
MAST = Body(
    [
        (1.6, 0.20, 1.50, 1.75, 1.10, 2.2),
        (0.9, 0.40, 1.55, 2.06, 1.10, 2.4),
        (-0.6, 0.42, 1.50, 2.02, 1.10, 2.4),
        (-3.0, 0.26, 1.20, 1.42, 0.90, 2.2),
        (-4.2, 0.10, 1.00, 1.08, 0.80, 2.0),
    ],
    False,
)
TANK = Body(
    [
        (2.3, 0.05, -0.85, -0.80, -0.90, 2),
        (1.7, 0.28, -0.85, -0.57, -1.13, 2),
        (-0.9, 0.30, -0.85, -0.55, -1.15, 2),
        (-1.9, 0.06, -0.85, -0.79, -0.91, 2),
    ],
    False,
    1.78,
)


def skin(side=''):
    """The paint from above or from one side; both use the same bands.
    In a side picture x is the way along the helicopter and y its height."""
    s = Skin(-10.6, 6.4, -1.4, 3.4, WHITE, 101) if side else Skin(-2.4, 2.4, -10.6, 6.4, WHITE, 102)
    reach = (-1.4, 3.4) if side else (-2.4, 2.4)

    def band(a, b, low=reach[0], high=reach[1], slant=0.0):
        quad = [(a, low), (b, low), (b + slant, high), (a + slant, high)]
        return quad if side else [(q, p) for p, q in quad]

    s.patch(ORANGE, [band(-4.4, -2.6, slant=-0.9 if side else 0), band(-8.5, -7.7), band(4.95, 6.4)], 1, False)
    s.patch(NAVY, [band(-4.75, -4.5, slant=-0.9 if side else 0), band(4.80, 4.95)], 1, False)
    for y in (3.4, 2.4, 0.5, -1.5, -2.6, -4.6, -5.6, -6.6, -7.6):
        line = band(y, y)[:3:2]
        s.seam(line, 0.05, pair=False)
    if side:
        s.patch(NAVY, [band(-10.6, 6.4, -1.4, -0.86)], 1, False)
        s.seam([(-2.2, 0.86), (3.4, 0.86)], 0.05, pair=False)
        s.hatch(-0.3, -0.35, 0.5, 0.35, 0.05, False, False)
        s.write('RESCUE', (-6.42, 0.68), 0.42, NAVY, 0.9, side == 'left')
        s.patch(ORANGE, [band(-10.6, -8.4, 2.15, 2.62)], 1, False)
    else:
        s.panels((0, 0.4, 0.8, 1.3), (4.5, 3.4, 2.4, 0.5, -1.5, -2.6, -4.6, -6.6, -8.6))
        s.seam([(0.42, 2.4), (0.42, -2.4)], 0.05)
        s.soot(0.9, -1.2, 0.5, 3.5, 0.5)
        s.mark(NAVY, 0.9).text('78', (0, 2.95), 0.7)
        for x, y in ((0.8, 2.9), (0.66, -0.2), (0.66, 0.9)):
            s.hatch(x, y, 0.16, 0.2, 0.045)
    return s


def windows(glass):
    """The cockpit's panes and the cabin's side windows."""
    BODY.patch(3.75, 4.75, 52, 87, glass, 0.02, pair=True)
    BODY.patch(3.55, 4.70, 2, 44, glass, 0.02, pair=True)
    BODY.patch(4.85, 5.45, -52, -18, glass, 0.02, pair=True)
    BODY.patch(2.55, 3.35, 4, 40, glass, 0.02, pair=True)
    BODY.patch(-0.9, -0.2, 8, 38, glass, 0.02, pair=True)
    BODY.patch(3.0, 3.35, 56, 82, glass, 0.02, pair=True)


def cabin_door(m):
    """The open door on the right with the winchman in it, and the hoist above."""
    BODY.patch(0.45, 2.25, -42, 40, m['dark'], 0.03)
    BODY.patch(-1.45, 0.35, -42, 40, m['orange'], 0.07)  # the door, slid back
    BODY.patch(-1.0, -0.15, 8, 34, m['glass'], 0.09)
    tube([(1.16, 1.45, -0.75), (1.22, 1.45, 0.10)], 0.24, m['orange'])
    tube([(1.24, 1.45, 0.24), (1.24, 1.45, 0.46)], [0.16, 0.13], m['white'])
    x, y, z = POINTS['hoist']
    tube([(0.9, y, 1.22), (x, y, z + 0.22)], 0.09, m['frame'])
    tube([(x, y - 0.2, z + 0.16), (x, y + 0.2, z + 0.16)], 0.17, m['orange'])
    tube([(x, y, z), (x, y, z - 0.25)], 0.035, m['frame'])


def build():
    m = paints()
    top = skin().material('heli-top', 0.4, 0.05)
    right, left = (skin(side).material('heli-' + side, 0.4, 0.05, 'YZ') for side in ('right', 'left'))
    skins = (top, m['frame'], right, left)
    for body, rows, across in ((BODY, 130, 56), (ENGINES, 40, 30), (MAST, 50, 30)):
        body.build(skins, rows, across)
    TANK.build([m['white']], 30, 20)
    windows(m['glass'])
    cabin_door(m)
    for k in (1, -1):
        tube([(k * 0.66, 2.08, 1.42), (k * 0.66, 2.14, 1.42)], [0.27, 0.25], m['dark'], 20)
        tube([(k * 0.75, -1.2, 1.48), (k * 1.0, -1.75, 1.52), (k * 1.22, -2.0, 1.54)], [0.26, 0.25, 0.24], m['hot'], 16)
        tube([(k * 1.20, -1.98, 1.54), (k * 1.24, -2.03, 1.54)], 0.20, m['dark'], 16)
        box((k * 1.45, 0.3, -0.72), (0.75, 1.1, 0.14), m['white'])
        tube([(k * 1.05, 2.2, -0.95), (k * 1.45, 2.35, -1.55)], 0.09, m['frame'])
        wheel((k * 1.50, 2.35, -1.62), 0.36, 0.26, m['rubber'], m['white'])
        lamp((k * 1.78, 2.2, -0.72), m['green' if k > 0 else 'red'], 0.07)
    wheel((0, -7.3, -0.42), 0.26, 0.18, m['rubber'], m['white'])
    tube([(0, -7.0, 0.35), (0, -7.3, -0.40)], 0.07, m['frame'])
    fin(0, 0.70, (-8.2, -9.9), (-9.7, -10.5), 2.1, 0, 0.24, right)
    wing(*STABILISER, (0.78, 0.80), (0.14, 0.08), (m['white'], m['pale']))
    blurred_disc((0.34, -10.1, 2.5), (1, 0, 0), 1.55, m['frame'], 4, math.radians(20))
    tube([(0, -10.1, 2.5), (0.42, -10.1, 2.5)], [0.16, 0.12], m['frame'])
    x, y, z = POINTS['hub']
    tube([(x, y, 1.9), (x, y, z - 0.1)], 0.16, m['steel'], 16)
    tube([(x, y, z - 0.14), (x, y, z - 0.04), (x, y, z + 0.06)], [0.46, 0.42, 0.16], m['frame'], 20)
    tube([(0.55, 4.6, -0.95), (0.55, 6.6, -0.95), (0.55, 6.9, -0.95)], [0.07, 0.06, 0.10], m['white'])
    blade_aerial(-5.6, 0.98, 0.35, m['frame'])
    blade_aerial(-3.4, -0.5, -0.3, m['frame'])
    tube([(0, 5.2, -1.0), (0, 5.45, -1.12)], 0.2, m['glass'])
