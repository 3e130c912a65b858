"""The jet's gun with its barrels, drive and feeder."""

import math

import numpy as np

from common.studio import ball, tube
from weapons.bodies import BLACK, ORANGE, Weapon, plain

STEEL, DARK, GREY = (96, 97, 99), (40, 41, 43), (150, 154, 154)
BRASS = (196, 150, 62)
HOUSING = [  # place along the gun and radius, in metres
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
]


def barrels(w, steel, dark):
    """Four barrels, held by three clamps."""
    for i in range(4):
        a = math.radians(45 + 90 * i)
        y, z = 0.062 * math.cos(a), 0.062 * math.sin(a)
        line = [(w.at(place), y, z) for place in (0, 0.012, 0.10, 0.104, 0.5, 1.0, 1.45)]
        tube('barrel', line, (0.0225, 0.0245, 0.0245, 0.0205, 0.022, 0.0245, 0.030), steel, 32)
        tube('bore', [(w.at(-0.002), y, z), (w.at(0.02), y, z)], 0.0128, plain(BLACK, 0.9), 24)
    for start, r, length in ((0.14, 0.098, 0.035), (0.62, 0.100, 0.045), (1.06, 0.104, 0.05)):
        end = start + length
        rim = [(start, r * 0.95), (start + 0.006, r), (end - 0.006, r), (end, r * 0.95)]
        w.body([(start, r * 0.5), *rim, (end, r * 0.5)], dark)


def housing(w, steel, dark):
    w.body(HOUSING, plain(GREY, 0.45))
    for place, r in ((1.56, 0.1435), (1.66, 0.1335), (1.98, 0.1335)):
        w.body([(place, r), (place + 0.014, r)], dark)
        for a in np.radians(range(0, 360, 30)):
            ball('bolt', (w.at(place - 0.018), r * math.cos(a), r * math.sin(a)), 0.0065, steel, segments=10)
    w.box(1.80, 0.135, 0.30, 0.13, 0.19, dark, near=0.02, bevel=0.014)


def drive(w, steel, dark):
    """The motor beside the housing, with its cable."""
    y, z = -0.175, -0.055
    tube('drive', [(w.at(1.44), y, z), (w.at(1.78), y, z)], 0.058, steel, 40, bevel=0.006)
    tube('drive end', [(w.at(1.78), y, z), (w.at(1.84), y, z)], (0.045, 0.040), dark, 32, bevel=0.004)
    line = [(w.at(1.84 + 0.28 * t), y + 0.07 * t * t, z - 0.06 * math.sin(3 * t)) for t in np.linspace(0, 1, 14)]
    tube('cable', line, 0.012, plain(BLACK, 0.6), 12, smooth=80)


def belt(w, dark):
    """Rounds on their way into the feeder."""
    brass, tip, place = plain(BRASS, 0.28, 0.9), plain(ORANGE, 0.45), 1.70
    for i in range(9):
        y, z = -0.02 - 0.035 * i + 0.0035 * i * i, 0.225 + 0.046 * i
        case = [(w.at(place + along), y, z) for along in (-0.055, -0.02, 0.0, 0.125, 0.128, 0.136)]
        tube('case', case, (0.0135, 0.0145, 0.0195, 0.0205, 0.0185, 0.0205), brass, 24)
        shell = [(w.at(place - along), y, z) for along in (0.05, 0.09, 0.125, 0.142)]
        tube('shell', shell, (0.0130, 0.0125, 0.0075, 0.003), tip, 24)
        w.box(place + 0.045, z, 0.022, 0.043, 0.043, dark, near=-y, bevel=0.006)


def cannon():
    """A four-barrelled rotary gun with its drive, feeder and a stretch of belt."""
    w, steel, dark = Weapon(2.3), plain(STEEL, 0.30, 0.9), plain(DARK, 0.42, 0.6)
    barrels(w, steel, dark)
    housing(w, steel, dark)
    drive(w, steel, dark)
    belt(w, dark)
