"""The cast: face, hair, clothes and light of every speaker."""

import copy

import numpy as np

from common.tiling import step
from people.base import rotation
from people.clothes import Wear, cloth, flightsuit
from people.hair import beard, hair
from people.headgear import beret, cranial, headset, helmet, peaked_cap, specs
from people.held import mask, radio, studio_mic
from people.materials import metal, plastic
from people.person import Person
from people.shapes import lattice
from people.skin import blob, noise

CAM = (0, -17, 7.15)


def leather():
    return cloth('leather', (0.060, 0.030, 0.016), 0.48, 34, 0.35, 0.35, spec=0.5, sheen=0)


def shirt(W, color, pins=None, o=0.0, up=0.38, drop=0.60, pockets=True):
    m = W.top(color, thick=0.05, fold=0.8, o=o, back=0.22, drop=0.62)
    W.fold_collar(m, up, drop, 0.30, 0.20, 0.09, 0.30, (0.045, 0.11), 1.06, 0.022, 0.03)
    W.band(
        m,
        [(-0.085, 3.8), (0.085, 3.8), (0.085, 5.42), (-0.085, 5.42)],
        0.065,
        0.022,
        0.01,
        'placket',
        both=False,
        o=o,
        fold=0.8,
    )
    bt = plastic([c * 0.6 for c in color], 0.3)
    [
        W.band(
            bt,
            [(-0.028 + 0.03 * np.cos(t), z + 0.03 * np.sin(t)) for t in np.linspace(0, 6, 9)],
            0.10,
            0.022,
            0.0,
            'button',
            both=False,
            h=0.010,
        )
        for z in (5.28, 4.95)
    ]
    if pockets:
        W.band(
            m,
            [(0.42, 4.2), (1.05, 4.2), (1.05, 4.88), (0.735, 4.80), (0.42, 4.88)],
            0.075,
            0.030,
            0.02,
            'pocket',
            o=o,
            fold=0.8,
        )
    if pins:
        g = metal((0.60, 0.47, 0.20), 0.25)
        W.band(g, pins, 0.175, 0.03, 0.01, 'pin', h=0.010)
    return m


def turtleneck(W, color, o=0.0, height=0.36):
    m = W.top(color, thick=0.04, fold=0.7, o=o, back=0.20, drop=0.40)
    a = np.linspace(0, 2 * np.pi, 64)
    W.drape(m, a, W.n[2] + height - 0.34 * (1 + np.cos(a)) / 2, 0.30, (0.045, 0.07), 0.04, 'neck', 1.05, 0.02)
    return m


def vest(W, color, trim=None, o=0.0, top=5.62, off=0.14):
    m = cloth('vest', color, 0.85, 110, 0.4)
    W.band(
        m,
        [
            (0.035, 3.8),
            (0.035, 5.12),
            (0.30, top - 0.2),
            (0.46, 6.1),
            (1.22, 6.1),
            (1.16, 5.3),
            (1.36, 4.8),
            (1.5, 3.8),
        ],
        off,
        0.06,
        0.03,
        'vest',
        back=True,
        o=o,
    )
    trim and W.band(
        cloth('trim', trim, 0.6, 150, 0.2),
        [(0.56, 3.8), (0.80, 3.8), (0.86, 6.0), (0.64, 6.0)],
        off + 0.065,
        0.018,
        0.01,
        'trim',
        back=True,
        o=o,
    )
    return m


man = lambda old, seed, **k: dict(sex='male', old=old, seed=seed, **k)
woman = lambda old, seed, **k: dict(sex='female', old=old, seed=seed, **k)


def dirt(P, c):  # oil and earth on the skin, a graze on the cheekbone
    R = P.R
    q = R.T
    n = (
        0.5 * lattice(q, 1.3, 2)
        + 0.27 * lattice(q, 3.1, 5)
        + 0.15 * lattice(q, 7, 1)
        + 0.10 * lattice(q, 16, 3)
        + 0.16 * blob(R, (0.5, -1.2, 7.0), (0.4, 0.6, 0.3)) * (R[:, 0] > 0)
        + 0.14 * blob(R, (0.2, -1.5, 7.8), (0.6, 0.5, 0.25))
        + 0.12 * blob(R, (0, -1.5, 6.3), (0.5, 0.6, 0.2))
    )
    k = np.clip(step(0.44, 0.78, n) * 1.1 * (0.65 + 0.7 * lattice(q, 30, 7)), 0, 0.85) * (1 - 0.7 * P.lips)
    c = c * (1 - k[:, None] * (1 - np.array([0.26, 0.25, 0.24])))
    g = (
        np.exp(-((((R[:, 2] - 7.08) + 0.4 * (R[:, 0] + 0.45)) / 0.018) ** 2))
        * (R[:, 0] < 0)
        * step(0.12, 0.06, np.abs(R[:, 0] + 0.46))
        * (R[:, 1] < -0.9)
        * step(-0.6, 0.3, noise(R, 40, 3))
    )
    return c * (1 - g[:, None] * (1 - np.array([0.55, 0.12, 0.10])))


def sabre(stage):
    P = Person(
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
    hair(P, 'back', P.s['hair'], recede=-0.10, height=0.15, n=44000)
    W = Wear(P)
    flightsuit(W)
    held = copy.copy(W)
    held.H = np.eye(4)
    held.H[:3, :3] = rotation(24, 8, -24)
    held.H[:3, 3] = (1.18, -2.1, 4.28)
    helmet(held, (0.42, 0.44, 0.45), (0.03, 0.11, 0.32), (0.02, 0.022, 0.025), emblem=(0.03, 0.11, 0.32), strap=False)
    stage()


def skipper(stage):
    P = Person(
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
    hair(P, 'short', P.s['hair'], recede=0.10, grey=0.35, length=0.9)
    W = Wear(P)
    W.top((0.34, 0.34, 0.33), 0.050, 0.1, 0.16, 0.40, soft=2)
    m = W.top((0, 0, 0), 0.11, 0.55, 0.12, 0.80, mat=leather(), o=8)
    W.fold_collar(m, 0.36, 0.80, 0.44, 0.16, 0.20, 0.34, (0.12, 0.18), 1.2, 0.045, 0.06)
    W.zipper(metal(), 5.15, 0.03, 0.16)
    stage()


def intel(stage):
    P = Person(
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
    hair(P, 'back', P.s['hair'], recede=-0.06, height=0.13, n=44000)
    W = Wear(P)
    shirt(W, (0.30, 0.22, 0.125), pins=[(0.30, 5.36), (0.46, 5.30), (0.50, 5.37), (0.34, 5.43)])
    specs(W)
    stage()


def hatch(stage):
    P = Person(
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
    W = Wear(P)
    flightsuit(W, (0.070, 0.085, 0.060), o=2)
    helmet(W, (0.30, 0.33, 0.35), (0.60, 0.18, 0.02), (0.02, 0.022, 0.025), emblem=(0.6, 0.18, 0.02))
    mask(W, (0.98, -0.55, -1.18), (0, 0, 35), [(1.0, -1.5, 5.2), (0.9, -1.4, 4.4)])
    stage()


def halm(stage):
    P = Person(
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
    hair(P, 'short', P.s['hair'], grey=0.06)
    beard(P, P.s['hair'], 30000, 0.11, grey=0.08)
    W = Wear(P)
    m = W.top((0.105, 0.085, 0.050), thick=0.10, o=5)
    W.fold_collar(m, 0.40, 0.55, 0.42, 0.14, 0.22, 0.30, (0.12, 0.20), thick=0.05)
    beret(W, (0.10, 0.028, 0.022))
    stage()


def kaval(stage):
    P = Person(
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
    hair(P, 'short', P.s['hair'], grey=0.4, length=0.6)
    W = Wear(P)
    m = W.top((0.060, 0.066, 0.058), 0.08, 0.7, o=11, back=0.2, drop=0.4)
    a = np.linspace(0.03, 2 * np.pi - 0.03, 70)
    W.drape(m, a, W.n[2] + 0.42 - 0.30 * (1 + np.cos(a)) / 2, 0.46, (0.08, 0.12), 0.05, 'stand', 1.1)
    t = cloth('tabs', (0.20, 0.014, 0.012), 0.8, 150, 0.2)
    W.band(t, [(0.05, 5.30), (0.42, 5.38), (0.42, 5.62), (0.05, 5.56)], 0.155, 0.02, 0.01, 'tabs', fold=0.2)
    W.band(
        metal((0.6, 0.48, 0.2)),
        [(0.78, -0.30), (1.75, -0.28), (1.75, 0.06), (0.78, 0.10)],
        0.12,
        0.04,
        0.03,
        'board',
        above=True,
    )
    peaked_cap(W, (0.060, 0.066, 0.058), (0.16, 0.012, 0.010))
    stage()


def voice_of_varossa(stage):
    P = Person(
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
    hair(P, 'bob', P.s['hair'], recede=-0.02, n=52000, part_x=0.25, grey=0.7)
    W = Wear(P)
    shirt(W, (0.42, 0.40, 0.37), pockets=False, up=0.30, drop=0.8)
    m = cloth('suit', (0.050, 0.018, 0.020), 0.8, 160, 0.25)
    W.band(m, [(0.02, 3.8), (0.10, 4.7), (0.36, 5.9), (2.6, 6.1), (2.6, 3.8)], 0.14, 0.055, 0.03, 'jacket', back=True)
    W.band(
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
    P = Person(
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
    hair(P, 'short', P.s['hair'], recede=0)
    W = Wear(P)
    flightsuit(W, (0.050, 0.060, 0.075), vest=False, o=4)
    headset(W, cup=(0.05, 0.055, 0.06), boom=-1)
    stage(screen=True)


def daver(stage):
    P = Person(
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
    hair(P, 'short', P.s['hair'], recede=0.16, grey=0.12, length=0.7)
    beard(P, P.s['hair'], 7000, kind='moustache')
    W = Wear(P)
    turtleneck(W, (0.62, 0.40, 0.030), o=3)
    headset(W, cup=(0.10, 0.13, 0.10), big=1.12, boom=1)
    stage(window=True)


def paddles(stage):
    P = Person(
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
    W = Wear(P)
    turtleneck(W, (0.46, 0.46, 0.44), o=6)
    vest(W, (0.60, 0.60, 0.57), (0.50, 0.12, 0.02))
    headset(W, cup=(0.06, 0.07, 0.06), boom=-1, band=False, big=1.12)
    cranial(W, (0.56, 0.56, 0.53))
    stage(window=True)


def tower(stage):
    P = Person(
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
    hair(P, 'back', P.s['hair'], recede=-0.04, height=0.20, n=46000)
    W = Wear(P)
    shirt(W, (0.26, 0.33, 0.42))
    headset(W, boom=1, cup=(0.05, 0.055, 0.06), big=0.9)
    stage(window=True)


def jolly(stage):
    P = Person(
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
    W = Wear(P)
    flightsuit(W, (0.30, 0.085, 0.020), o=7)
    helmet(
        W, (0.085, 0.10, 0.065), None, None, boom=True, visor=(0.03, 0.035, 0.03), edge=0.40, emblem=(0.50, 0.50, 0.47)
    )
    stage()


def survivor(stage):
    P = Person(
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
    hair(P, 'short', P.s['hair'], length=0.72, mess=0.5)
    W = Wear(P)
    flightsuit(W, o=9)
    radio(W)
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
