"""The cast: face, hair, clothes and light of every speaker."""

import copy

import numpy as np

from people.base import rotation
from people.caps import beret, peaked_cap, specs
from people.clothes import Wear, cloth, flightsuit
from people.hair import beard, hair
from people.headgear import cranial, headset, helmet
from people.held import mask, radio, studio_mic
from people.materials import metal
from people.person import Person
from people.wardrobe import dirt, leather, man, shirt, turtleneck, vest, woman

CAM = (0, -17, 7.15)


def sabre(stage):
    person = Person(
        dict(
            shape=woman(
                0.13,
                3,
                muscle=0.35,
                weight=-0.35,
                vary=0.12,
                face={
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
                },
            ),
            tone=(0.48, 0.285, 0.20),
            iris=(0.06, 0.10, 0.11),
            hair=(0.026, 0.014, 0.008),
            scalp=0.95,
            wrinkle=0.22,
            brow=dict(thick=0.7, arch=0.8),
        ),
        (0, 0, 14),
        CAM,
    )
    hair(person, 'back', person.s['hair'], recede=-0.10, height=0.15, n=44000)
    wear = Wear(person)
    flightsuit(wear)
    held = copy.copy(wear)
    held.H = np.eye(4)
    held.H[:3, :3] = rotation(24, 8, -24)
    held.H[:3, 3] = (1.18, -2.1, 4.28)
    helmet(held, (0.42, 0.44, 0.45), (0.03, 0.11, 0.32), (0.02, 0.022, 0.025), emblem=(0.03, 0.11, 0.32), strap=False)
    stage()


def skipper(stage):
    person = Person(
        dict(
            shape=man(
                0.40,
                12,
                muscle=0.45,
                weight=0.05,
                vary=0.15,
                face={'head-rectangular': 0.3, 'chin-width-incr': 0.3, 'eyeSquintLR': 0.25},
            ),
            tone=(0.45, 0.265, 0.19),
            iris=(0.05, 0.09, 0.12),
            hair=(0.035, 0.026, 0.020),
            stubble=0.25,
            wrinkle=1.0,
            red=1.1,
            scalp=0.8,
            brow=dict(arch=0.35, thick=0.9, up=0.015),
        ),
        (0, 0, -15),
        CAM,
    )
    hair(person, 'short', person.s['hair'], recede=0.10, grey=0.35, length=0.9)
    wear = Wear(person)
    wear.top((0.34, 0.34, 0.33), 0.050, 0.1, 0.16, 0.40, soft=2)
    m = wear.top((0, 0, 0), 0.11, 0.55, 0.12, 0.80, mat=leather(), o=8)
    wear.fold_collar(m, 0.36, 0.80, 0.44, 0.16, 0.20, 0.34, (0.12, 0.18), 1.2, 0.045, 0.06)
    wear.zipper(metal(), 5.15, 0.03, 0.16)
    stage()


def intel(stage):
    person = Person(
        dict(
            shape=woman(
                0.33,
                41,
                race=(0.55, 0, 0.45),
                muscle=0.25,
                weight=-0.1,
                vary=0.14,
                face={'head-oval': 0.4, 'neck-scale-horiz-decr': 0.4},
            ),
            tone=(0.44, 0.27, 0.18),
            iris=(0.035, 0.02, 0.012),
            hair=(0.010, 0.008, 0.007),
            scalp=0.95,
            wrinkle=0.45,
            brow=dict(thick=0.55, arch=0.75, up=0.02),
        ),
        (2, 0, -13),
        CAM,
    )
    hair(person, 'back', person.s['hair'], recede=-0.06, height=0.13, n=44000)
    wear = Wear(person)
    shirt(wear, (0.30, 0.22, 0.125), pins=[(0.30, 5.36), (0.46, 5.30), (0.50, 5.37), (0.34, 5.43)])
    specs(wear)
    stage()


def hatch(stage):
    person = Person(
        dict(
            shape=man(0.05, 24, muscle=0.4, weight=-0.1, vary=0.15),
            tone=(0.47, 0.28, 0.20),
            iris=(0.10, 0.055, 0.022),
            hair=(0.05, 0.028, 0.014),
            stubble=0.3,
            brow=dict(arch=0.6),
        ),
        (0, 0, -16),
        CAM,
    )
    wear = Wear(person)
    flightsuit(wear, (0.070, 0.085, 0.060), o=2)
    helmet(wear, (0.30, 0.33, 0.35), (0.60, 0.18, 0.02), (0.02, 0.022, 0.025), emblem=(0.6, 0.18, 0.02))
    mask(wear, (0.98, -0.55, -1.18), (0, 0, 35), [(1.0, -1.5, 5.2), (0.9, -1.4, 4.4)])
    stage()


def halm(stage):
    person = Person(
        dict(
            shape=man(0.32, 33, muscle=0.5, weight=0.1, vary=0.18, face={'nose-hump-incr': 0.4}),
            tone=(0.40, 0.225, 0.145),
            iris=(0.05, 0.03, 0.015),
            hair=(0.012, 0.008, 0.006),
            stubble=0.5,
            under=0.8,
            wrinkle=0.8,
            brow=dict(thick=1.25, arch=0.6),
        ),
        (0, 0, 18),
        CAM,
    )
    hair(person, 'short', person.s['hair'], grey=0.06)
    beard(person, person.s['hair'], 30000, 0.11, grey=0.08)
    wear = Wear(person)
    m = wear.top((0.105, 0.085, 0.050), thick=0.10, o=5)
    wear.fold_collar(m, 0.40, 0.55, 0.42, 0.14, 0.22, 0.30, (0.12, 0.20), thick=0.05)
    beret(wear, (0.10, 0.028, 0.022))
    stage()


def kaval(stage):
    person = Person(
        dict(
            shape=man(
                0.48,
                52,
                muscle=0.3,
                weight=0.1,
                vary=0.2,
                face={'browDownLR': 0.5, 'mouthFrownLR': 0.3, 'head-rectangular': 0.4, 'nose-hump-incr': 0.3},
            ),
            tone=(0.43, 0.27, 0.20),
            iris=(0.10, 0.12, 0.13),
            hair=(0.10, 0.10, 0.10),
            stubble=0.3,
            wrinkle=1.2,
            scalp=0.7,
        ),
        (0, 0, 9),
        (2.5, -17, 7.2),
    )
    hair(person, 'short', person.s['hair'], grey=0.4, length=0.6)
    wear = Wear(person)
    m = wear.top((0.060, 0.066, 0.058), 0.08, 0.7, o=11, back=0.2, drop=0.4)
    a = np.linspace(0.03, 2 * np.pi - 0.03, 70)
    wear.drape(m, a, wear.n[2] + 0.42 - 0.30 * (1 + np.cos(a)) / 2, 0.46, (0.08, 0.12), 0.05, 'stand', 1.1)
    t = cloth('tabs', (0.20, 0.014, 0.012), 0.8, 150, 0.2)
    wear.band(t, [(0.05, 5.30), (0.42, 5.38), (0.42, 5.62), (0.05, 5.56)], 0.155, 0.02, 0.01, 'tabs', fold=0.2)
    wear.band(
        metal((0.6, 0.48, 0.2)),
        [(0.78, -0.30), (1.75, -0.28), (1.75, 0.06), (0.78, 0.10)],
        0.12,
        0.04,
        0.03,
        'board',
        above=True,
    )
    peaked_cap(wear, (0.060, 0.066, 0.058), (0.16, 0.012, 0.010))
    stage()


def voice_of_varossa(stage):
    person = Person(
        dict(
            shape=woman(
                0.52,
                61,
                muscle=0.2,
                weight=0.05,
                vary=0.14,
                face={
                    'head-oval': 0.4,
                    'mouth-lowerlip-volume-incr': 0.3,
                    'neck-scale-horiz-decr': 0.4,
                    'jawOpen': 0.06,
                },
            ),
            tone=(0.50, 0.31, 0.235),
            lips=(0.62, 0.20, 0.19),
            iris=(0.07, 0.09, 0.06),
            hair=(0.30, 0.285, 0.26),
            scalp=0.95,
            brow=dict(thick=0.6, arch=1.0),
            wrinkle=0.9,
            lashw=0.9,
        ),
        (0, 0, -10),
        CAM,
    )
    hair(person, 'bob', person.s['hair'], recede=-0.02, n=52000, part_x=0.25, grey=0.7)
    wear = Wear(person)
    shirt(wear, (0.42, 0.40, 0.37), pockets=False, up=0.30, drop=0.8)
    m = cloth('suit', (0.050, 0.018, 0.020), 0.8, 160, 0.25)
    wear.band(
        m, [(0.02, 3.8), (0.10, 4.7), (0.36, 5.9), (2.6, 6.1), (2.6, 3.8)], 0.14, 0.055, 0.03, 'jacket', back=True
    )
    wear.band(
        m,
        [(0.12, 4.6), (0.52, 5.05), (0.44, 5.2), (0.60, 5.28), (0.56, 5.9), (0.37, 5.9)],
        0.215,
        0.025,
        0.015,
        'lapel',
    )
    studio_mic((0.62, -2.5, 5.35))
    stage()


def magic(stage):
    person = Person(
        dict(
            shape=man(0.15, 71, race=(0.1, 0, 0.9), muscle=0.3, weight=0, vary=0.15),
            tone=(0.42, 0.26, 0.17),
            iris=(0.03, 0.017, 0.01),
            hair=(0.010, 0.009, 0.008),
            scalp=0.9,
            stubble=0.1,
            brow=dict(arch=0.35, thick=0.8, up=0.02),
        ),
        (4, 0, 20),
        (2.2, -9, 6.2),
    )
    hair(person, 'short', person.s['hair'], recede=0)
    wear = Wear(person)
    flightsuit(wear, (0.050, 0.060, 0.075), vest=False, o=4)
    headset(wear, cup=(0.05, 0.055, 0.06), boom=-1)
    stage(screen=True)


def daver(stage):
    person = Person(
        dict(
            shape=man(0.34, 82, muscle=0.5, weight=0.3, vary=0.18, face={'head-square': 0.3}),
            tone=(0.46, 0.255, 0.18),
            red=1.4,
            iris=(0.06, 0.08, 0.09),
            hair=(0.08, 0.045, 0.022),
            stubble=0.35,
            wrinkle=0.9,
            scalp=0.7,
            brow=dict(arch=0.5),
        ),
        (0, 0, -20),
        (-2, -15, 7),
    )
    hair(person, 'short', person.s['hair'], recede=0.16, grey=0.12, length=0.7)
    beard(person, person.s['hair'], 7000, kind='moustache')
    wear = Wear(person)
    turtleneck(wear, (0.62, 0.40, 0.030), o=3)
    headset(wear, cup=(0.10, 0.13, 0.10), big=1.12, boom=1)
    stage(window=True)


def paddles(stage):
    person = Person(
        dict(
            shape=man(0.10, 93, race=(0.35, 0.65, 0), muscle=0.5, weight=-0.1, vary=0.15),
            tone=(0.20, 0.105, 0.065),
            iris=(0.03, 0.017, 0.01),
            hair=(0.010, 0.008, 0.007),
            stubble=0.4,
            brow=dict(arch=0.6),
        ),
        (-2, 0, 17),
        CAM,
    )
    wear = Wear(person)
    turtleneck(wear, (0.46, 0.46, 0.44), o=6)
    vest(wear, (0.60, 0.60, 0.57), (0.50, 0.12, 0.02))
    headset(wear, cup=(0.06, 0.07, 0.06), boom=-1, band=False, big=1.12)
    cranial(wear, (0.56, 0.56, 0.53))
    stage(window=True)


def tower(stage):
    person = Person(
        dict(
            shape=woman(
                0.08,
                104,
                race=(0.3, 0.7, 0),
                muscle=0.25,
                weight=-0.1,
                vary=0.12,
                face={'neck-scale-horiz-decr': 0.4, 'head-oval': 0.4},
            ),
            tone=(0.25, 0.135, 0.085),
            lips=(0.85, 0.50, 0.50),
            iris=(0.03, 0.017, 0.01),
            hair=(0.008, 0.006, 0.005),
            scalp=0.97,
            brow=dict(thick=0.75),
        ),
        (0, 0, -15),
        CAM,
    )
    hair(person, 'back', person.s['hair'], recede=-0.04, height=0.20, n=46000)
    wear = Wear(person)
    shirt(wear, (0.26, 0.33, 0.42))
    headset(wear, boom=1, cup=(0.05, 0.055, 0.06), big=0.9)
    stage(window=True)


def jolly(stage):
    person = Person(
        dict(
            shape=man(0.25, 115, race=(0.8, 0.2, 0), muscle=0.45, weight=0.25, vary=0.18, face={'mouthSmileLR': 0.25}),
            tone=(0.38, 0.215, 0.145),
            iris=(0.05, 0.03, 0.015),
            hair=(0.02, 0.013, 0.009),
            stubble=0.6,
            wrinkle=0.5,
            brow=dict(arch=0.6, thick=1.1),
        ),
        (0, 0, 15),
        CAM,
    )
    wear = Wear(person)
    flightsuit(wear, (0.30, 0.085, 0.020), o=7)
    helmet(
        wear,
        (0.085, 0.10, 0.065),
        None,
        None,
        boom=True,
        visor=(0.03, 0.035, 0.03),
        edge=0.40,
        emblem=(0.50, 0.50, 0.47),
    )
    stage()


def survivor(stage):
    person = Person(
        dict(
            shape=man(0.05, 126, muscle=0.35, weight=-0.2, vary=0.15, face={'browInnerUp': 0.3, 'jawOpen': 0.08}),
            tone=(0.45, 0.265, 0.19),
            iris=(0.05, 0.08, 0.09),
            hair=(0.030, 0.019, 0.011),
            stubble=0.5,
            brow=dict(arch=0.5),
            paint=dirt,
        ),
        (0, 0, 12),
        (-3, -15, 7.6),
    )
    hair(person, 'short', person.s['hair'], length=0.72, mess=0.5)
    wear = Wear(person)
    flightsuit(wear, o=9)
    radio(wear)
    stage(night=True)


CAST = dict(
    sabre=sabre,
    skipper=skipper,
    intel=intel,
    hatch=hatch,
    halm=halm,
    kaval=kaval,
    voice_of_varossa=voice_of_varossa,
    magic=magic,
    daver=daver,
    paddles=paddles,
    tower=tower,
    jolly=jolly,
    survivor=survivor,
)
