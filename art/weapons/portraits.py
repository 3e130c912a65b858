"""Side pictures of the weapons and the gun for the payload page, all in the same studio light."""

import math

import numpy as np

from common.closeup import area_light
from common.scene import grid_faces, sky
from common.settings import game
from common.studio import ball, camera, finish, paint, start, take, thing, tube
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
    Skin,
    Weapon,
    bomb_case,
    coat,
    fuse,
    missile,
    nozzle,
    ogive,
    plain,
    words,
)

WIDTH, HEIGHT, SUPER, SAMPLES = 1200, 480, 1.5, 32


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


def mk82():
    w, s = Weapon(2.21), Skin(2.21, 0.137, (98, 102, 74))
    outline = bomb_case(w, s, 1.54, 0.137)
    s.text(1.10, 'BOMB 500 LB  MK 82', 0.034, 0.29, (212, 208, 170))
    s.text(1.28, 'LOT 0417', 0.026, 0.24, (212, 208, 170))
    w.body(outline, coat(s.done(), 0.75, 0.5))
    w.lugs((0.68, 1.02), 0.131, 0.032)
    tail = plain((84, 88, 66), 0.6)
    w.body([(1.44, 0.092), (1.54, 0.094), (1.56, 0.083), (2.12, 0.060), (2.21, 0.058), (2.21, 0.02)], tail)
    for i in range(4):  # brake plates, half open
        a = math.radians(45 + 90 * i)
        for side in (-0.5, 0.5):
            points = [
                (w.at(1.58 + u * 0.62 * 0.86), v, 0.075 + u * 0.62 * 0.52 + t)
                for t in (0, 0.009)
                for u, v in ((0, -0.055), (0, 0.055), (1, 0.085), (1, -0.085))
            ]
        plate = thing(
            'brake',
            points,
            [(3, 2, 1, 0), (4, 5, 6, 7), (0, 1, 5, 4), (1, 2, 6, 5), (2, 3, 7, 6), (3, 0, 4, 7)],
            tail,
            smooth=0,
            bevel=0.003,
        )
        plate.rotation_euler.x = a
        arm = tube('arm', [(w.at(2.02), 0, 0.05), (w.at(1.93), 0, 0.285)], 0.011, plain(STEEL, 0.35, 0.8))
        arm.rotation_euler.x = a
    fuse(w, 0.0)


def mk84():
    w, s = Weapon(3.28), Skin(3.28, 0.229, (98, 102, 74))
    outline = bomb_case(w, s, 2.42, 0.229)
    s.text(1.86, 'BOMB 2000 LB  MK 84', 0.050, 0.29, (212, 208, 170))
    s.text(2.02, 'LOT 1182  TRITONAL', 0.034, 0.245, (212, 208, 170))
    w.body(outline, coat(s.done(), 0.75, 0.5))
    w.lugs((0.94, 1.58), 0.219, 0.042)
    tail = plain((84, 88, 66), 0.6)
    w.body([(2.28, 0.152), (2.42, 0.155), (2.44, 0.140), (3.20, 0.075), (3.28, 0.072), (3.28, 0.02)], tail)
    w.fins([(2.50, 0.09), (2.92, 0.32), (3.22, 0.32), (3.26, 0.05)], tail, thick=0.016)
    fuse(w, 0.0, 0.042)


def gbu12():
    w, s = Weapon(3.27), Skin(3.27, 0.137, (98, 102, 74))
    outline = bomb_case(w, s, 1.52, 0.137, 0.82, 0.40)
    s.text(1.92, 'BOMB 500 LB', 0.034, 0.29, (212, 208, 170))
    w.body([(a, b) for a, b in outline if a > 0.90], coat(s.done(), 0.7, 0.4))
    w.lugs((1.48, 1.82), 0.131, 0.032)
    case, steel = plain((126, 130, 122), 0.45), plain(STEEL, 0.32, 0.8)
    w.body(
        [
            (0.24, 0.030),
            (0.26, 0.062),
            (0.40, 0.066),
            (0.42, 0.076),
            (0.80, 0.076),
            (0.84, 0.088),
            (0.98, 0.092),
            (0.99, 0.06),
        ],
        case,
    )
    for place in (0.42, 0.60, 0.80):
        w.body([(place, 0.0775), (place + 0.008, 0.0775)], plain(DARK))
    w.body([(0.07, 0.024), (0.08, 0.032), (0.24, 0.032)], steel)
    w.body([(0.0, 0.004), (0.006, 0.036), (0.03, 0.045), (0.14, 0.045), (0.15, 0.03)], plain(BLACK, 0.25))
    w.body(
        [(0.135, 0.079), (0.14, 0.086), (0.215, 0.086), (0.22, 0.079), (0.215, 0.076), (0.14, 0.076), (0.135, 0.079)],
        case,
    )
    w.fins([(0.15, 0.03), (0.15, 0.08), (0.20, 0.08), (0.20, 0.03)], steel, thick=0.006)
    w.fins([(0.46, 0.06), (0.60, 0.225), (0.71, 0.225), (0.74, 0.06)], case, thick=0.014)
    w.body([(2.20, 0.105), (2.30, 0.106), (2.34, 0.098), (3.22, 0.088), (3.27, 0.086), (3.27, 0.03)], case)
    w.fins([(2.42, 0.08), (2.92, 0.52), (3.18, 0.52), (3.20, 0.08)], case, thick=0.016)


def gbu31():
    w, s = Weapon(3.88), Skin(3.88, 0.229, (98, 102, 74))
    outline = bomb_case(w, s, 2.42, 0.229, 0.06)
    s.text(2.25, 'BOMB 2000 LB', 0.042, 0.29, (212, 208, 170))
    w.body(outline, coat(s.done(), 0.72, 0.45))
    w.lugs((1.00, 1.64), 0.219, 0.042)
    kit = plain((150, 154, 154), 0.45)
    w.fins([(0.86, 0.20), (1.10, 0.300), (1.72, 0.300), (1.80, 0.20)], kit, 4, 45, 0.018)
    for place in (0.95, 1.70):
        w.body([(place, 0.2315), (place + 0.05, 0.2315)], kit)
    w.body(
        [(2.30, 0.176), (2.36, 0.186), (2.46, 0.184), (3.30, 0.140), (3.76, 0.128), (3.82, 0.124), (3.82, 0.03)], kit
    )
    for place in (2.60, 3.22):
        w.body(
            [(place, 0.1815 - (place - 2.46) * 0.0505), (place + 0.008, 0.1812 - (place - 2.46) * 0.0505)], plain(DARK)
        )
    w.fins([(3.26, 0.10), (3.44, 0.32), (3.72, 0.32), (3.74, 0.10)], kit, thick=0.018)
    words(w, 3.14, 'GPS KIT', 0.05, 0.163, -0.005, -2)
    fuse(w, 0.06, 0.042)


def sdb():
    w, s, outline, r = missile(1.80, 0.19, GREY, 0.46, 0.06, 0.75)
    s.band(0.0, 0.14, STEEL)
    s.band(0.52, 0.03, YELLOW)
    for place in (0.14, 0.50, 1.20, 1.48):
        s.seam(place, 8)
    s.text(1.16, 'BOMB 250 LB', 0.030, 0.27)
    s.text(1.02, 'NO STEP', 0.022, 0.22)
    w.body(outline, coat(s.done()))
    w.box(0.98, r + 0.012, 0.96, 0.036, 0.125, plain((170, 174, 176)), bevel=0.010)
    for side, place in ((-1, 0.94), (1, 1.02)):  # the folded glider wings
        w.box(place, r + 0.038, 0.88, 0.011, 0.062, plain(WHITE), near=side * 0.034, bevel=0.003)
    w.lugs((0.80, 1.16), r + 0.040, 0.024)
    w.fins([(1.50, 0.06), (1.58, 0.185), (1.72, 0.185), (1.74, 0.06)], plain(GREY), thick=0.010)


def cbu105():
    w = Weapon(2.34)
    s, r = Skin(2.34, 0.198, WHITE), 0.198
    outline = ogive(0.30, r, 0.9) + [
        (0.5, r),
        (1.0, r),
        (1.72, r),
        (1.90, 0.17),
        (2.26, 0.125),
        (2.34, 0.12),
        (2.34, 0.02),
    ]
    s.band(0.0, 0.22, (120, 124, 122))
    s.band(0.52, 0.045, YELLOW)
    s.band(1.74, 0.6, (150, 154, 154))
    for place in (0.22, 0.47, 1.08, 1.74):
        s.seam(place, 14)
    s.pen.line([s.x(1.72), s.size[1] * 0.80, s.x(0.48), s.size[1] * 0.80], fill=(60, 61, 62), width=4)
    s.text(1.02, 'DISPENSER\nSENSOR FUZED', 0.046, 0.30)
    s.text(1.66, 'NO STEP', 0.036, 0.30)
    s.panel(0.42, 0.14, 0.08, 0.27)
    w.body(outline, coat(s.done()))
    w.lugs((0.80, 1.16), r, 0.034)
    w.fins([(1.80, 0.10), (1.98, 0.36), (2.20, 0.36), (2.24, 0.10)], plain((150, 154, 154)), thick=0.016)


def cannon():
    """A four-barrelled rotary gun with its drive, feeder and a stretch of belt."""
    w = Weapon(2.3)
    steel, dark, grey = plain((96, 97, 99), 0.30, 0.9), plain((40, 41, 43), 0.42, 0.6), plain((150, 154, 154), 0.45)
    brass, tip = plain((196, 150, 62), 0.28, 0.9), plain(ORANGE, 0.45)
    for i in range(4):
        a = math.radians(45 + 90 * i)
        y, z = 0.062 * math.cos(a), 0.062 * math.sin(a)
        tube(
            'barrel',
            [(w.at(p), y, z) for p in (0, 0.012, 0.10, 0.104, 0.5, 1.0, 1.45)],
            (0.0225, 0.0245, 0.0245, 0.0205, 0.022, 0.0245, 0.030),
            steel,
            32,
        )
        tube('bore', [(w.at(-0.002), y, z), (w.at(0.02), y, z)], 0.0128, plain(BLACK, 0.9), 24)
    for place, r, long in ((0.14, 0.098, 0.035), (0.62, 0.100, 0.045), (1.06, 0.104, 0.05)):
        w.body(
            [
                (place, r * 0.5),
                (place, r * 0.95),
                (place + 0.006, r),
                (place + long - 0.006, r),
                (place + long, r * 0.95),
                (place + long, r * 0.5),
            ],
            dark,
        )
    w.body(
        [
            (1.34, 0.05),
            (1.34, 0.118),
            (1.36, 0.126),
            (1.50, 0.126),
            (1.52, 0.140),
            (1.60, 0.142),
            (1.62, 0.132),
            (2.02, 0.132),
            (2.04, 0.120),
            (2.20, 0.112),
            (2.22, 0.095),
            (2.30, 0.090),
            (2.30, 0.02),
        ],
        grey,
    )
    for place in (1.56, 1.66, 1.98):
        w.body([(place, 0.1435 if place < 1.6 else 0.1335), (place + 0.014, 0.1435 if place < 1.6 else 0.1335)], dark)
        for a in np.radians(range(0, 360, 30)):
            r = 0.1435 if place < 1.6 else 0.1335
            ball('bolt', (w.at(place - 0.018), r * math.cos(a), r * math.sin(a)), 0.0065, steel, segments=10)
    w.box(1.80, 0.135, 0.30, 0.13, 0.19, dark, near=0.02, bevel=0.014)
    tube('drive', [(w.at(1.44), -0.175, -0.055), (w.at(1.78), -0.175, -0.055)], 0.058, steel, 40, bevel=0.006)
    tube(
        'drive end', [(w.at(1.78), -0.175, -0.055), (w.at(1.84), -0.175, -0.055)], (0.045, 0.040), dark, 32, bevel=0.004
    )
    tube(
        'cable',
        [
            (w.at(1.84 + 0.28 * t), -0.175 + 0.07 * t * t, -0.055 - 0.06 * math.sin(3 * t))
            for t in np.linspace(0, 1, 14)
        ],
        0.012,
        plain(BLACK, 0.6),
        12,
        smooth=80,
    )
    for i in range(9):  # rounds on their way into the feeder
        place, high = 1.70 + 0.0 * i, 0.225 + 0.046 * i
        y = -0.02 - 0.035 * i + 0.0035 * i * i
        tube(
            'case',
            [(w.at(place + p), y, high) for p in (-0.055, -0.02, 0.0, 0.125, 0.128, 0.136)],
            (0.0135, 0.0145, 0.0195, 0.0205, 0.0185, 0.0205),
            brass,
            24,
        )
        tube(
            'shell',
            [(w.at(place - p), y, high) for p in (0.05, 0.09, 0.125, 0.142)],
            (0.0130, 0.0125, 0.0075, 0.003),
            tip,
            24,
        )
        w.box(place + 0.045, high, 0.022, 0.043, 0.043, dark, near=-y, bevel=0.006)


# Each weapon's builder and the length in metres that its picture shows
PICTURES = {
    'aim9x': (aim9x, 3.0), 'aim120d': (aim120d, 3.66), 'jatm': (jatm, 3.75), 'mk82': (mk82, 2.2), 'mk84': (mk84, 3.3),
    'sdb': (sdb, 1.8), 'gbu12': (gbu12, 3.3), 'gbu31': (gbu31, 3.9), 'agm88': (agm88, 4.2), 'jassm': (jassm, 4.3),
    'mako': (mako, 3.95), 'cbu105': (cbu105, 2.35), 'jagm': (jagm, 1.8), 'aesm': (aesm, 4.0), 'cannon': (cannon, 2.3),
}  # fmt: skip


def picture(key):
    """One weapon, its nose to the right."""
    build, long = PICTURES[key]
    scene, k = start(int(WIDTH * SUPER), int(HEIGHT * SUPER), SAMPLES), long / 4
    sky(scene, zenith=(0.95, 0.97, 1.0), horizon=(0.42, 0.45, 0.50), below=(0.20, 0.21, 0.23), strength=0.42)
    build()
    # Long soft light over the back, a cool edge from behind, weak light from the front below
    area_light((0.4 * k, -1.6 * k, 3.4 * k), (0, 0, 0), 5.5 * k, 175 * k * k, (1, 0.97, 0.92), 0.8 * k)
    area_light((-1.5 * k, 3.0 * k, 1.0 * k), (0, 0, 0), 4.5 * k, 150 * k * k, (0.75, 0.87, 1), 0.5 * k)
    area_light((2.5 * k, -3.4 * k, -0.9 * k), (0, 0, 0), 2.5 * k, 34 * k * k, (1, 0.93, 0.85), 1.5 * k)
    share = 0.93 * min(1, (long / 4.2) ** 0.28)  # small weapons look a little smaller
    turn, rise = math.radians(13), math.radians(9)
    away = np.array([math.sin(turn) * math.cos(rise), -math.cos(turn) * math.cos(rise), math.sin(rise)])
    middle = np.array([0.0, 0, {'cannon': 0.11, 'jassm': 0.05}.get(key, 0)])
    eye = camera(long * math.cos(turn) / share, middle + away * 40, middle)
    eye.rotation_euler.rotate_axis('Z', -math.atan(math.tan(turn) * math.sin(rise)))  # the body lies level
    finish(take(), WIDTH, HEIGHT, game('images/cannon.png' if key == 'cannon' else 'images/models/%s.png' % key), 0.3)
