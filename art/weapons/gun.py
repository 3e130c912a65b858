"""The jet's gun with its barrels, drive and feeder."""

import math

import numpy as np

from common.studio import ball, tube
from weapons.bodies import (
    BLACK,
    ORANGE,
    Weapon,
    plain,
)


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
