"""The bombs of the payload page, from close by."""

import math

from common.studio import thing, tube
from weapons.bodies import (
    BLACK,
    DARK,
    GREY,
    STEEL,
    WHITE,
    YELLOW,
    Skin,
    Weapon,
    bomb_case,
    coat,
    fuse,
    missile,
    ogive,
    plain,
    words,
)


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
