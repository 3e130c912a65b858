"""The missiles of the payload page, from close by."""

from common.scene import grid_faces
from common.studio import ball, paint, thing
from weapons.bodies import (
    BLACK,
    BROWN,
    DARK,
    GREY,
    OLIVE,
    ORANGE,
    PALE,
    STEEL,
    TAN,
    WHITE,
    YELLOW,
    Weapon,
    coat,
    missile,
    nozzle,
    plain,
    words,
)


def aim9x():
    w, s, outline, r = missile(3.02, 0.127, GREY, 0.10, 0.9)
    s.band(0.0, 0.115, BLACK)
    s.band(0.115, 0.13, (128, 130, 132))
    s.band(0.62, 0.05, YELLOW)
    s.band(1.18, 0.05, BROWN)
    for place in (0.245, 0.60, 0.98, 1.14, 2.74):
        s.seam(place, 7)
    s.text(0.94, 'WARHEAD', 0.026, 0.29)
    s.text(2.25, 'ROCKET MOTOR\nNO STEP', 0.030, 0.29)
    s.text(1.75, 'ET 4417', 0.026, 0.29)
    w.body(outline, coat(s.done()))
    ball('dome', (w.at(0.055), 0, 0), (0.057, 0.0555, 0.0555), paint('eye', (0.10, 0.06, 0.03), 0.04, 0.5, 0))
    w.fins([(0.40, 0.05), (0.51, 0.185), (0.57, 0.185), (0.60, 0.05)], plain(STEEL, 0.35, 0.5), thick=0.012)
    w.fins([(2.62, 0.05), (2.76, 0.235), (2.93, 0.235), (2.95, 0.05)], plain(GREY), thick=0.013)
    w.shoes((1.10, 1.70, 2.45), r)
    nozzle(w, r)


def aim120d():
    w, s, outline, r = missile(3.66, 0.178, WHITE, 0.56, 0.08)
    s.band(0.0, 0.50, (186, 184, 172))
    s.band(1.02, 0.05, YELLOW)
    s.band(1.80, 0.05, BROWN)
    for place in (0.50, 0.98, 1.42, 1.76, 3.20):
        s.seam(place, 8)
    s.text(1.38, 'WARHEAD  WDU', 0.028, 0.29)
    s.text(2.72, 'ROCKET MOTOR\nDO NOT ROLL', 0.032, 0.30)
    s.panel(0.93, 0.30, 0.07, 0.28)
    w.body(outline, coat(s.done()))
    w.fins([(1.52, 0.08), (1.86, 0.265), (1.90, 0.265), (1.92, 0.08)], plain(PALE), thick=0.014)
    w.fins([(3.22, 0.08), (3.34, 0.315), (3.52, 0.315), (3.58, 0.08)], plain(PALE), thick=0.015)
    w.shoes((1.30, 2.55), r)
    nozzle(w, r)


def jatm():
    w, s, outline, r = missile(3.75, 0.19, GREY, 0.80, 0.05)
    s.band(0.0, 0.72, (202, 200, 190))
    s.band(1.10, 0.05, YELLOW)
    s.band(1.62, 0.05, BROWN)
    s.band(1.67, 0.55, WHITE)
    for place in (0.72, 1.06, 1.58, 2.22, 3.28):
        s.seam(place, 8)
    s.text(1.52, 'WARHEAD', 0.030, 0.29)
    s.text(3.05, 'DUAL PULSE MOTOR\nNO STEP', 0.032, 0.30)
    s.panel(1.02, 0.24, 0.07, 0.28)
    w.body(outline, coat(s.done()))
    w.fins([(1.95, 0.08), (2.20, 0.128), (3.18, 0.128), (3.22, 0.08)], plain(GREY), thick=0.012)
    w.fins([(3.33, 0.08), (3.50, 0.33), (3.60, 0.33), (3.68, 0.08)], plain(GREY), thick=0.015)
    w.shoes((1.35, 2.60), r)
    nozzle(w, r)


def agm88():
    w, s, outline, r = missile(4.17, 0.254, WHITE, 0.62, 0.10)
    s.band(0.0, 0.58, TAN)
    s.band(1.15, 0.06, YELLOW)
    s.band(2.52, 0.06, BROWN)
    for place in (0.58, 1.10, 1.72, 2.48, 3.72):
        s.seam(place, 10)
    s.text(1.68, 'GUIDANCE\nSECTION', 0.034, 0.28)
    s.text(3.45, 'ROCKET MOTOR\nHANDLE WITH CARE', 0.036, 0.30)
    s.panel(1.06, 0.34, 0.09, 0.28)
    w.body(outline, coat(s.done()))
    w.fins([(1.62, 0.11), (2.02, 0.32), (2.30, 0.55), (2.36, 0.55), (2.40, 0.11)], plain(PALE), thick=0.020)
    w.fins([(3.66, 0.11), (3.80, 0.33), (4.02, 0.33), (4.08, 0.11)], plain(PALE), thick=0.018)
    w.shoes((1.45, 2.75), r, 0.10)
    nozzle(w, r)


def aesm():
    w, s, outline, r = missile(4.0, 0.285, WHITE, 0.62, 0.16)
    s.band(0.0, 0.56, (196, 190, 172))
    s.band(0.60, 0.10, ORANGE)
    s.band(1.22, 0.06, YELLOW)
    s.band(2.02, 0.06, BROWN)
    for place in (0.56, 0.74, 1.18, 1.98, 3.40):
        s.seam(place, 10)
    s.text(1.90, 'WARHEAD', 0.036, 0.31)
    s.text(3.22, 'ROCKET MOTOR', 0.036, 0.31)
    s.panel(1.14, 0.28, 0.09, 0.30)
    w.body(outline, coat(s.done()))
    for side in (-1, 1):  # two long strakes that also carry cables
        w.box(2.25, -0.01, 2.0, 0.035, 0.075, plain((176, 178, 177)), near=side * (r + 0.014), bevel=0.014)
    w.fins([(3.44, 0.12), (3.66, 0.42), (3.82, 0.42), (3.90, 0.12)], plain(ORANGE), thick=0.020)
    w.lugs((1.60, 2.36), r)
    nozzle(w, r)


def mako():
    w, s, outline, r = missile(3.95, 0.33, WHITE, 1.55, 0.02)
    s.band(0.0, 0.40, (92, 90, 88))
    s.band(0.40, 0.07, (150, 146, 138))
    s.band(1.86, 0.06, YELLOW)
    s.band(2.40, 0.06, BROWN)
    s.band(3.20, 0.75, DARK)
    for place in (0.47, 1.30, 1.82, 2.36, 3.20):
        s.seam(place, 12)
    s.text(2.30, 'HIGH SPEED\nSTRIKE', 0.040, 0.29)
    s.text(3.08, 'ROCKET MOTOR\nNO STEP', 0.038, 0.30)
    s.panel(1.78, 0.32, 0.11, 0.28)
    w.body(outline, coat(s.done()))
    w.fins([(3.22, 0.14), (3.62, 0.46), (3.78, 0.46), (3.84, 0.14)], plain(DARK, 0.5), thick=0.022)
    w.lugs((2.02, 2.78), r, 0.036)
    nozzle(w, r)


def jagm():
    w, s, outline, r = missile(1.78, 0.178, OLIVE, 0.13, 0.92)
    s.band(0.0, 0.13, (58, 58, 52))
    s.band(0.46, 0.035, YELLOW)
    s.band(0.98, 0.035, BROWN)
    for place in (0.135, 0.43, 0.72, 0.95, 1.52):
        s.seam(place, 8, (44, 45, 34))
    s.text(0.70, 'WARHEAD', 0.024, 0.29, (214, 206, 150))
    s.text(1.44, 'MOTOR  NO STEP', 0.024, 0.30, (214, 206, 150))
    s.panel(0.40, 0.20, 0.06, 0.28)
    w.body(outline, coat(s.done(), 0.5))
    ball('dome', (w.at(0.075), 0, 0), (0.078, 0.079, 0.079), paint('eye', (0.015, 0.03, 0.05), 0.03, 0.3, 0))
    w.fins([(0.56, 0.08), (0.63, 0.145), (0.70, 0.145), (0.71, 0.08)], plain(OLIVE), thick=0.010)
    w.fins([(1.44, 0.08), (1.55, 0.165), (1.72, 0.165), (1.74, 0.08)], plain(OLIVE), thick=0.011)
    w.shoes((0.80, 1.32), r, 0.05)
    nozzle(w, r)


def jassm():
    """Flat-sided with a sharp chine, wings and tail unfolded."""
    w = Weapon(4.27)
    rings = []
    for place, wide, high, drop in (
        (0, 0.012, 0.012, -0.06),
        (0.08, 0.07, 0.045, -0.055),
        (0.28, 0.155, 0.10, -0.04),
        (0.62, 0.235, 0.165, -0.02),
        (1.0, 0.27, 0.205, 0),
        (3.2, 0.275, 0.21, 0),
        (3.85, 0.24, 0.17, 0.02),
        (4.27, 0.17, 0.11, 0.045),
    ):
        shape = ((-0.62, -1), (0.62, -1), (1, -0.12), (0.60, 0.86), (0.25, 1), (-0.25, 1), (-0.60, 0.86), (-1, -0.12))
        rings += [(w.at(place), -y * wide, z * high + drop) for y, z in shape]
    thing(
        'body',
        rings,
        grid_faces(8, 8, True) + [range(7, -1, -1), range(56, 64)],
        plain((142, 147, 151), 0.5),
        smooth=24,
        bevel=0.012,
        segments=4,
    )
    light, dark = plain((164, 168, 171), 0.5), plain(DARK, 0.55)
    for side in (-1, 1):
        flat = [(1.72, 0.10), (2.22, 1.12), (2.46, 1.14), (2.16, 0.10)]
        n = len(flat)
        points = [(w.at(s), -side * r, 0.105 + t) for t in (-0.012, 0.012) for s, r in flat]
        faces = [[(i + 1) % n, i, n + i, n + (i + 1) % n] for i in range(n)] + [range(n), range(2 * n - 1, n - 1, -1)]
        thing('wing', points, faces, light, smooth=0, bevel=0.006)
    w.fins([(3.72, 0.10), (4.02, 0.60), (4.20, 0.60), (4.18, 0.10)], plain((142, 147, 151), 0.5), 1, 0, 0.022)
    w.box(2.95, -0.215, 0.52, 0.05, 0.24, dark, bevel=0.02)
    w.lugs((1.62, 2.38), 0.205, 0.036)
    for place, long, colour in ((0.98, 0.012, DARK), (1.30, 0.05, YELLOW), (3.30, 0.012, DARK), (2.60, 0.012, DARK)):
        points = [
            (w.at(place + a), -y * 0.277, z * 0.2125)
            for a in (0, long)
            for y, z in ((0.62, -1), (1, -0.12), (0.60, 0.86))
        ]
        thing('mark', points, [(0, 1, 4, 3), (1, 2, 5, 4)], plain(colour), smooth=0)
    words(w, 1.25, 'NO STEP', 0.040, 0.249, 0.03, -28)
    words(w, 3.26, 'CRUISE MISSILE', 0.055, 0.249, 0.03, -28)
