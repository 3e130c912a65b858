"""Everybody who speaks on the radio: face, hair, clothes and gear."""

import copy

import numpy as np

from people.body import frame
from people.caps import beret, glasses, peaked_cap
from people.clothes import Wear
from people.hair import beard, bob, cut_short, tied_back
from people.headgear import Helmet, deck_helmet, headset, helmet_strap, microphone
from people.held import hanging_mask, studio_microphone, survival_radio
from people.looks import Looks, man, woman
from people.materials import cloth, leather, metal
from people.person import Person
from people.wardrobe import deck_vest, dirt, flightsuit, shirt, turtleneck

CAMERA = (0, -17, 7.15)
BLACK_HAIR, DARK_EYES = (0.010, 0.008, 0.007), (0.03, 0.017, 0.01)


def sabre():
    face = {
        'head-oval': 0.6,
        'head-fat-decr': 0.3,
        'chin-width-decr': 0.4,
        'chin-height-incr': 0.25,
        '*cheek-bones-incr': 0.5,
        '*cheek-volume-decr': 0.2,
        '*eye-scale-incr': 0.2,
        'mouth-scale-horiz-incr': 0.35,
        'mouth-lowerlip-volume-incr': 0.25,
        'mouth-upperlip-volume-incr': 0.2,
        'neck-scale-horiz-decr': 0.4,
        'neck-scale-depth-decr': 0.3,
        'nose-scale-horiz-decr': 0.3,
        'nose-scale-vert-incr': 0.2,
        'mouthSmileLR': 0.06,
        'eyeWideLR': 0.16,
    }
    looks = Looks(
        woman(0.13, 3, muscle=0.35, weight=-0.35, vary=0.12, face=face),
        skin=(0.48, 0.285, 0.20),
        iris=(0.06, 0.10, 0.11),
        hair=(0.026, 0.014, 0.008),
        scalp=0.95,
        wrinkles=0.22,
        brows=dict(thick=0.7, arch=0.8),
    )
    person = Person(looks, (0, 0, 14), CAMERA)
    tied_back(person, 44000, -0.10, 0.15)
    wear = Wear(person)
    flightsuit(wear)
    under_arm = copy.copy(wear)
    under_arm.head = frame((1.18, -2.1, 4.28), (24, 8, -24))
    blue = (0.03, 0.11, 0.32)
    Helmet((0.42, 0.44, 0.45), blue, blue, (0.02, 0.022, 0.025)).put_on(under_arm)


def skipper():
    face = {'head-rectangular': 0.3, 'chin-width-incr': 0.3, 'eyeSquintLR': 0.25}
    looks = Looks(
        man(0.40, 12, muscle=0.45, weight=0.05, vary=0.15, face=face),
        skin=(0.45, 0.265, 0.19),
        iris=(0.05, 0.09, 0.12),
        hair=(0.035, 0.026, 0.020),
        stubble=0.25,
        wrinkles=1.0,
        red=1.1,
        scalp=0.8,
        brows=dict(arch=0.35, thick=0.9, up=0.015),
    )
    person = Person(looks, (0, 0, -15), CAMERA)
    cut_short(person, 0.10, grey=0.35, length=0.9)
    wear, jacket = Wear(person), leather()
    wear.top(cloth((0.34, 0.34, 0.33)), 0.050, creases=0.1, back=0.16, drop=0.40, tight=True)
    wear.top(jacket, 0.11, creases=0.55, drop=0.80, seed=8)
    wear.collar(
        jacket, 0.36, 0.80, 0.44, 0.16, gap=0.20, spread=0.34, off=(0.12, 0.18), light=1.2, thick=0.045, lift=0.06
    )
    wear.zipper(metal(), 5.15, 0.03, 0.16)


def intel():
    face = {'head-oval': 0.4, 'neck-scale-horiz-decr': 0.4}
    looks = Looks(
        woman(0.33, 41, race=(0.55, 0, 0.45), muscle=0.25, weight=-0.1, vary=0.14, face=face),
        skin=(0.44, 0.27, 0.18),
        iris=(0.035, 0.02, 0.012),
        hair=BLACK_HAIR,
        scalp=0.95,
        wrinkles=0.45,
        brows=dict(thick=0.55, arch=0.75, up=0.02),
    )
    person = Person(looks, (2, 0, -13), CAMERA)
    tied_back(person, 44000, -0.06, 0.13)
    wear = Wear(person)
    shirt(wear, (0.30, 0.22, 0.125), pins=[(0.30, 5.36), (0.46, 5.30), (0.50, 5.37), (0.34, 5.43)])
    glasses(wear)


def hatch():
    looks = Looks(
        man(0.05, 24, muscle=0.4, weight=-0.1, vary=0.15),
        skin=(0.47, 0.28, 0.20),
        iris=(0.10, 0.055, 0.022),
        hair=(0.05, 0.028, 0.014),
        stubble=0.3,
        brows=dict(arch=0.6),
    )
    wear = Wear(Person(looks, (0, 0, -16), CAMERA))
    flightsuit(wear, (0.070, 0.085, 0.060), seed=2)
    orange = (0.60, 0.18, 0.02)
    Helmet((0.30, 0.33, 0.35), orange, orange, (0.02, 0.022, 0.025)).put_on(wear)
    helmet_strap(wear)
    hanging_mask(wear, (0.98, -0.55, -1.18), (0, 0, 35), [(1.0, -1.5, 5.2), (0.9, -1.4, 4.4)])


def halm():
    looks = Looks(
        man(0.32, 33, muscle=0.5, weight=0.1, vary=0.18, face={'nose-hump-incr': 0.4}),
        skin=(0.40, 0.225, 0.145),
        iris=(0.05, 0.03, 0.015),
        hair=(0.012, 0.008, 0.006),
        stubble=0.5,
        under_beard=0.8,
        wrinkles=0.8,
        brows=dict(thick=1.25, arch=0.6),
    )
    person = Person(looks, (0, 0, 18), CAMERA)
    cut_short(person, grey=0.06)
    beard(person, 30000, grey=0.08)
    wear, jacket = Wear(person), cloth((0.105, 0.085, 0.050))
    wear.top(jacket, thick=0.10, seed=5)
    wear.collar(jacket, 0.40, 0.55, 0.42, 0.14, gap=0.22, spread=0.30, off=(0.12, 0.20), thick=0.05)
    beret(wear, (0.10, 0.028, 0.022))


def kaval():
    face = {'browDownLR': 0.5, 'mouthFrownLR': 0.3, 'head-rectangular': 0.4, 'nose-hump-incr': 0.3}
    looks = Looks(
        man(0.48, 52, muscle=0.3, weight=0.1, vary=0.2, face=face),
        skin=(0.43, 0.27, 0.20),
        iris=(0.10, 0.12, 0.13),
        hair=(0.10, 0.10, 0.10),
        stubble=0.3,
        wrinkles=1.2,
        scalp=0.7,
    )
    person = Person(looks, (0, 0, 9), (2.5, -17, 7.2))
    cut_short(person, grey=0.4, length=0.6)
    green, red = (0.060, 0.066, 0.058), cloth((0.20, 0.014, 0.012), 0.8, 150, 0.2)
    wear, tunic = Wear(person), cloth(green)
    wear.top(tunic, 0.08, creases=0.7, back=0.2, drop=0.4, seed=11)
    angles = np.linspace(0.03, 2 * np.pi - 0.03, 70)
    wear.drape(tunic, angles, wear.neck[2] + 0.27 - 0.15 * np.cos(angles), 0.46, (0.08, 0.12), 0.05, light=1.1)
    tabs = [(0.05, 5.30), (0.42, 5.38), (0.42, 5.62), (0.05, 5.56)]
    wear.patch('tabs', red, tabs, 0.155, 0.02, rounding=0.01, creases=0.2)
    boards = [(0.78, -0.30), (1.75, -0.28), (1.75, 0.06), (0.78, 0.10)]
    wear.patch('boards', metal((0.6, 0.48, 0.2)), boards, 0.12, 0.04, rounding=0.03, shoulder=True)
    peaked_cap(wear, green, (0.16, 0.012, 0.010))


def voice_of_varossa():
    face = {'head-oval': 0.4, 'mouth-lowerlip-volume-incr': 0.3, 'neck-scale-horiz-decr': 0.4, 'jawOpen': 0.06}
    looks = Looks(
        woman(0.52, 61, muscle=0.2, weight=0.05, vary=0.14, face=face),
        skin=(0.50, 0.31, 0.235),
        lips=(0.62, 0.20, 0.19),
        iris=(0.07, 0.09, 0.06),
        hair=(0.30, 0.285, 0.26),
        scalp=0.95,
        brows=dict(thick=0.6, arch=1.0),
        wrinkles=0.9,
        lashes=0.9,
    )
    person = Person(looks, (0, 0, -10), CAMERA)
    bob(person, 52000, -0.02, grey=0.7, parting=0.25)
    wear, suit = Wear(person), cloth((0.050, 0.018, 0.020), 0.8, 160)
    shirt(wear, (0.42, 0.40, 0.37), 0.30, 0.8, pockets=False)
    jacket = [(0.02, 3.8), (0.10, 4.7), (0.36, 5.9), (2.6, 6.1), (2.6, 3.8)]
    wear.patch('jacket', suit, jacket, 0.14, 0.055, rounding=0.03, back=True)
    lapel = [(0.12, 4.6), (0.52, 5.05), (0.44, 5.2), (0.60, 5.28), (0.56, 5.9), (0.37, 5.9)]
    wear.patch('lapel', suit, lapel, 0.215, 0.025, rounding=0.015)
    studio_microphone((0.62, -2.5, 5.35))


def magic():
    looks = Looks(
        man(0.15, 71, race=(0.1, 0, 0.9), muscle=0.3, vary=0.15),
        skin=(0.42, 0.26, 0.17),
        iris=DARK_EYES,
        hair=BLACK_HAIR,
        scalp=0.9,
        stubble=0.1,
        brows=dict(arch=0.35, thick=0.8, up=0.02),
    )
    person = Person(looks, (4, 0, 20), (2.2, -9, 6.2))
    cut_short(person)
    wear = Wear(person)
    flightsuit(wear, (0.050, 0.060, 0.075), vest=False, seed=4)
    headset(wear, (0.05, 0.055, 0.06), -1)


def daver():
    looks = Looks(
        man(0.34, 82, muscle=0.5, weight=0.3, vary=0.18, face={'head-square': 0.3}),
        skin=(0.46, 0.255, 0.18),
        red=1.4,
        iris=(0.06, 0.08, 0.09),
        hair=(0.08, 0.045, 0.022),
        stubble=0.35,
        wrinkles=0.9,
        scalp=0.7,
        brows=dict(arch=0.5),
    )
    person = Person(looks, (0, 0, -20), (-2, -15, 7))
    cut_short(person, 0.16, grey=0.12, length=0.7)
    beard(person, 7000, full=False)
    wear = Wear(person)
    turtleneck(wear, (0.62, 0.40, 0.030), seed=3)
    headset(wear, (0.10, 0.13, 0.10), 1, big=1.12)


def paddles():
    looks = Looks(
        man(0.10, 93, race=(0.35, 0.65, 0), muscle=0.5, weight=-0.1, vary=0.15),
        skin=(0.20, 0.105, 0.065),
        iris=DARK_EYES,
        hair=BLACK_HAIR,
        stubble=0.4,
        brows=dict(arch=0.6),
    )
    wear = Wear(Person(looks, (-2, 0, 17), CAMERA))
    turtleneck(wear, (0.46, 0.46, 0.44), seed=6)
    deck_vest(wear, (0.60, 0.60, 0.57), (0.50, 0.12, 0.02))
    headset(wear, (0.06, 0.07, 0.06), -1, big=1.12, band=False)
    deck_helmet(wear, (0.56, 0.56, 0.53))


def tower():
    face = {'neck-scale-horiz-decr': 0.4, 'head-oval': 0.4}
    looks = Looks(
        woman(0.08, 104, race=(0.3, 0.7, 0), muscle=0.25, weight=-0.1, vary=0.12, face=face),
        skin=(0.25, 0.135, 0.085),
        lips=(0.85, 0.50, 0.50),
        iris=DARK_EYES,
        hair=(0.008, 0.006, 0.005),
        scalp=0.97,
        brows=dict(thick=0.75),
    )
    person = Person(looks, (0, 0, -15), CAMERA)
    tied_back(person, 46000, -0.04, 0.20)
    wear = Wear(person)
    shirt(wear, (0.26, 0.33, 0.42))
    headset(wear, (0.05, 0.055, 0.06), 1, big=0.9)


def jolly():
    looks = Looks(
        man(0.25, 115, race=(0.8, 0.2, 0), muscle=0.45, weight=0.25, vary=0.18, face={'mouthSmileLR': 0.25}),
        skin=(0.38, 0.215, 0.145),
        iris=(0.05, 0.03, 0.015),
        hair=(0.02, 0.013, 0.009),
        stubble=0.6,
        wrinkles=0.5,
        brows=dict(arch=0.6, thick=1.1),
    )
    wear = Wear(Person(looks, (0, 0, 15), CAMERA))
    flightsuit(wear, (0.30, 0.085, 0.020), seed=7)
    Helmet((0.085, 0.10, 0.065), (0.50, 0.50, 0.47), visor=(0.03, 0.035, 0.03), edge=0.40).put_on(wear)
    helmet_strap(wear)
    microphone(wear, -1, 1.02)


def survivor():
    looks = Looks(
        man(0.05, 126, muscle=0.35, weight=-0.2, vary=0.15, face={'browInnerUp': 0.3, 'jawOpen': 0.08}),
        skin=(0.45, 0.265, 0.19),
        iris=(0.05, 0.08, 0.09),
        hair=(0.030, 0.019, 0.011),
        stubble=0.5,
        brows=dict(arch=0.5),
        dirt=dirt,
    )
    person = Person(looks, (0, 0, 12), (-3, -15, 7.6))
    cut_short(person, length=0.72, mess=0.5)
    wear = Wear(person)
    flightsuit(wear, seed=9)
    survival_radio(wear)
