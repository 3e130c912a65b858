"""The 18 tree kinds: palms, broadleaf trees and conifers in their summer, autumn and winter dress.

A tree stands with the foot of its trunk on the origin, in metres.
"""

import math

import numpy as np

from town.palms import medium_palm, tall_palm, twin_palm, young_palm
from town.plants import SNOW, UP, Plant, bend, on, unit

BROWN_BARK, GREY_BARK, RED_BARK = (0.15, 0.105, 0.07), (0.25, 0.22, 0.18), (0.30, 0.145, 0.075)


def oak(p, colour, accent=None, share=0.1, height=11.5, radius=4.7):
    """A broad, lumpy crown on heavy limbs."""
    r = p.random
    fork = np.array([r.normal(0, 0.25), r.normal(0, 0.25), height * 0.34])
    p.limb(bend((0, 0, -0.2), fork, 0.05, r), 0.46, 0.32, BROWN_BARK, 9)
    balls = [((0, 0, height * 0.69), radius * 0.52)]
    for i in range(17):
        a, u = 2.4 * i + r.normal(0, 0.35), r.uniform(-0.5, 1)
        d = radius * 0.75 * math.sqrt(max(0.06, 1 - 0.75 * u * u)) * r.uniform(0.8, 1.14)
        c = np.array([d * math.cos(a), d * math.sin(a), height * (0.62 + 0.24 * u)])
        balls.append((c, radius * r.uniform(0.22, 0.40)))
        p.limb(bend(fork, c, 0.08, r), 0.19, 0.05, BROWN_BARK)
    p.crown(balls, colour, accent=accent, share=share)


def poplar(p, colour, accent=None, share=0.1, height=16.0, radius=1.9):
    """A slim column of upright branches."""
    r = p.random
    p.limb(bend((0, 0, -0.2), (0, 0, height * 0.9), 0.01, r, 9), 0.30, 0.05, GREY_BARK, 8)
    balls = []
    for i in range(24):
        t = i / 23
        wide = radius * math.sin(math.pi * (0.12 + 0.83 * t) ** 0.8) ** 0.8
        a, d = 2.4 * i + r.normal(0, 0.3), wide * r.uniform(0.35, 0.62)
        c = np.array([d * math.cos(a), d * math.sin(a), height * (0.17 + 0.77 * t)])
        balls.append((c, max(0.45, wide * r.uniform(0.5, 0.72))))
        p.limb(bend((0, 0, c[2] - 1.6), c, 0.05, r, 4), 0.07, 0.03, GREY_BARK, 5)
    p.crown(balls, colour, (0.14, 0.28), 420, 1.35, accent, share)


def spruce(p, colour, snow=0.0, height=17.0, radius=3.9):
    """Whorls of drooping branches, shorter and shorter towards the tip."""
    r = p.random
    p.limb([(0, 0, z) for z in np.linspace(-0.2, height, 12)], 0.30, 0.03, BROWN_BARK, 8)
    z, angle = 1.3, 0.0
    while z < height - 0.25:
        rest = 1 - z / height
        reach = radius * rest**0.85 * r.uniform(0.78, 1.12)
        count = max(5, int(13 * rest**0.4))
        for k in range(count):
            a = angle + 2 * math.pi * k / count + r.normal(0, 0.12)
            spruce_branch(p, z + r.normal(0, 0.1), a, max(0.22, reach * r.uniform(0.78, 1.1)), colour, snow)
        angle += 0.5 + r.uniform(0, 0.3)
        z += 0.40 + 0.50 * rest
    p.leaves(np.array([(0, 0, height + 0.15)]), UP[None], [0.4], np.array([colour]), UP[None], 0.3)


def spruce_branch(p, z, a, reach, colour, snow):
    r = p.random
    n = int(14 + 26 * reach)
    t = r.uniform(0.12, 1, n) ** 0.75
    way = np.array([math.cos(a), math.sin(a), 0])
    side = np.array([-way[1], way[0], 0])
    spray = r.uniform(-1, 1, n) * (0.10 + 0.30 * reach * np.sin(math.pi * np.clip(t, 0, 0.97)) ** 0.7)
    drop = -0.38 * reach * t**1.4 + 0.12 * reach * t**4 - np.abs(spray) * 0.3
    places = way * (t * reach)[:, None] + side * spray[:, None] + UP * (z + drop + r.normal(0, 0.05, n))[:, None]
    out = way * 0.62 + side * (spray * 0.9)[:, None] + UP * r.uniform(0.35, 0.8, (n, 1))
    tint = p.dress(n, colour, 0.16) * (0.45 + 0.85 * t[:, None])
    if snow:
        white = r.random(n) < snow * np.clip(0.35 + t, 0, 1)
        tint[white] = np.array(SNOW) * r.uniform(0.86, 1.08, (white.sum(), 1))
        places[white] += UP * 0.07
        out[white] += UP * 0.6
    along = way + side * np.sign(spray)[:, None] * 0.55 - UP * 0.3
    p.leaves(places, out, r.uniform(0.20, 0.36, n), tint, along, 0.42)


def pine(p, colour, snow=0.0, height=14.5):
    """A tall reddish trunk that carries flat clouds of needles."""
    r = p.random
    top = np.array([r.normal(0, 0.7), r.normal(0, 0.7), height * 0.93])
    trunk = bend((0, 0, -0.2), top, 0.025, r, 12)
    p.limb(trunk[:6], 0.34, 0.26, BROWN_BARK, 9)
    p.limb(trunk[5:], 0.26, 0.08, RED_BARK, 8)
    balls = [(top + (0, 0, 0.1), 1.25)]
    for i in range(17):
        t = 0.46 + 0.5 * (i + 0.5) / 17
        start = on(trunk, t)
        a = 2.4 * i + r.normal(0, 0.4)
        reach = (0.7 + 3.4 * math.sin(math.pi * (1.05 - t) ** 0.75)) * r.uniform(0.55, 1.0)
        c = start + np.array([reach * math.cos(a), reach * math.sin(a), r.uniform(0.1, 0.9)])
        p.limb(bend(start, c, 0.08, r, 5), 0.10, 0.03, RED_BARK, 5)
        balls.append((c, r.uniform(0.75, 1.3)))
        if reach > 1.8:
            balls.append((start + (c - start) * 0.55 + (0, 0, 0.15), r.uniform(0.55, 0.85)))
    for _ in range(4):  # dead branches below the crown
        a, z = r.uniform(0, 6.3), r.uniform(0.2, 0.42) * height
        p.limb(bend((0, 0, z), (1.1 * math.cos(a), 1.1 * math.sin(a), z + 0.2), 0.08, r, 3), 0.05, 0.02, GREY_BARK, 4)
    p.crown(balls, colour, (0.15, 0.30), 620, 0.55, (0.17, 0.19, 0.07), 0.15, snow, 0.3)


def acacia(p, colour, height=7.8, radius=5.4):
    """An umbrella: limbs that fork near the ground and carry one flat roof of leaves."""
    r = p.random
    fork = np.array([0.2, -0.1, 1.7])
    p.limb(bend((0, 0, -0.2), fork, 0.08, r), 0.30, 0.24, BROWN_BARK, 8)
    balls = []
    for i in range(38):
        d, a = radius * math.sqrt((i + 0.6) / 38) * 0.88, 2.4 * i + r.normal(0, 0.3)
        c = np.array([d * math.cos(a), d * math.sin(a) * 0.9, height - 0.4 - 0.032 * d * d + r.normal(0, 0.10)])
        balls.append((c, r.uniform(0.6, 1.15)))
        if i % 3 == 1:
            knee = fork + (c - fork) * (0.5, 0.5, 0.62)
            branch = np.concatenate([bend(fork, knee, 0.06, r, 4), bend(knee, c, 0.06, r, 4)[1:]])
            p.limb(branch, 0.13, 0.03, BROWN_BARK, 5)
    p.crown(balls, colour, (0.10, 0.21), 560, 0.26, (0.30, 0.27, 0.10), 0.16)


def shrub(p, colour):
    """Dry twigs with few leaves, grass round its foot."""
    r = p.random
    balls = []
    for i in range(15):
        a, d = 2.4 * i + r.normal(0, 0.3), 1.9 * math.sqrt((i + 0.3) / 15)
        c = np.array([d * math.cos(a), d * math.sin(a), 1.75 - 0.25 * d * d + r.normal(0, 0.25)])
        balls.append((c, r.uniform(0.5, 0.9)))
        for _ in range(4):
            p.limb(bend((0, 0, -0.1), c + r.normal(0, 0.4, 3), 0.1, r, 4), 0.05, 0.02, GREY_BARK, 4)
    p.crown(balls, colour, (0.10, 0.22), 330, 0.85, (0.36, 0.29, 0.14), 0.3)
    n = 260
    a, d = r.uniform(0, 6.3, n), 2.4 * np.sqrt(r.random(n))
    places = np.column_stack([d * np.cos(a), d * np.sin(a), r.uniform(0.05, 0.3, n)])
    sizes, straw, stalks = r.uniform(0.14, 0.32, n), p.dress(n, (0.34, 0.29, 0.14)), UP + r.normal(0, 0.35, (n, 3))
    p.leaves(places, np.tile(UP, (n, 1)), sizes, straw, stalks, 0.2)


def bare(p, start, way, length, thick, level, colour, spread, droop, snow):
    """A branch and its smaller branches, down to the twigs."""
    r = p.random
    end = start + way * length
    path = bend(start, end, 0.05, r, 5 if level > 2 else 3)
    p.limb(path, thick, thick * 0.66, colour, 7 if level > 3 else 4)
    if snow and abs(way[2]) < 0.86 and r.random() < snow:
        p.limb(path + UP * thick * 0.55, thick * 0.8, thick * 0.55, SNOW, 5 if level > 3 else 3)
    if level == 0:
        return
    turn = r.uniform(0, 6.3)
    for k in range(3 if level < 4 else 4):
        side = unit(np.cross(way, r.normal(0, 1, 3) if k else UP + 0.01))
        a = turn + k * 2.2
        side = side * math.cos(a) + np.cross(way, side) * math.sin(a)
        new = unit(way + side * spread * r.uniform(0.7, 1.25) + UP * (0.16 if level > 1 else -droop))
        at = path[-1] if k < 2 else path[len(path) // 2]
        shorter, thinner = length * r.uniform(0.62, 0.84), max(0.024, thick * (0.64 if k < 2 else 0.5))
        bare(p, at, new, shorter, thinner, level - 1, colour, spread, droop, snow)


def bare_oak(p):
    bare(p, np.array([0, 0, -0.2]), unit(np.array([0.03, 0.02, 1])), 3.5, 0.46, 6, (0.20, 0.155, 0.12), 0.80, 0.05, 0.7)


def bare_birch(p):
    """White stem with dark marks, fine hanging twigs."""
    r = p.random
    stem = bend((0, 0, -0.2), (r.normal(0, 0.4), r.normal(0, 0.4), 13.0), 0.02, r, 30)
    p.limb(stem, 0.24, 0.05, (0.66, 0.64, 0.60), 8)
    for i in (1, 4, 6, 9, 13, 16, 20):  # dark rings in the bark
        p.limb([stem[i], stem[i] + UP * 0.13], 0.255 - 0.0060 * i, 0.255 - 0.0060 * i, (0.06, 0.055, 0.05), 8)
    for i in range(26):
        t = 0.26 + 0.70 * i / 26
        a = 2.4 * i + r.normal(0, 0.3)
        way = unit(np.array([math.cos(a), math.sin(a), 1.25]))
        length, thick = 1.9 * (1.12 - t) + 0.35, 0.075 * (1.25 - t)
        bare(p, stem[int(t * 29)], way, length, thick, 3, (0.34, 0.26, 0.21), 0.62, 0.75, 0.45)


OAK_GREEN, POPLAR_GREEN, SPRUCE_GREEN, PINE_GREEN = (
    (0.105, 0.175, 0.038),
    (0.135, 0.21, 0.05),
    (0.084, 0.134, 0.048),
    (0.115, 0.165, 0.055),
)


KINDS = {
    'Palm1': (tall_palm,),
    'Palm2': (medium_palm,),
    'Palm3': (young_palm,),
    'Palm4': (twin_palm,),
    'Tree1': (spruce, SPRUCE_GREEN),
    'Tree2': (pine, PINE_GREEN),
    'Tree3': (oak, OAK_GREEN, (0.17, 0.21, 0.05)),
    'Tree4': (poplar, POPLAR_GREEN),
    'Tree5': (acacia, (0.165, 0.195, 0.062)),
    'Tree6': (shrub, (0.25, 0.225, 0.105)),
    'Tree7': (oak, (0.50, 0.17, 0.025), (0.58, 0.31, 0.04), 0.3),
    'Tree8': (oak, (0.54, 0.33, 0.04), (0.30, 0.27, 0.055), 0.25),
    'Tree9': (poplar, (0.62, 0.44, 0.055), (0.36, 0.34, 0.07), 0.2),
    'Tree10': (oak, (0.29, 0.095, 0.035), (0.42, 0.17, 0.035), 0.25),
    'Tree11': (spruce, SPRUCE_GREEN, 0.62),
    'Tree12': (pine, PINE_GREEN, 0.85),
    'Tree13': (bare_oak,),
    'Tree14': (bare_birch,),
}


def town_tree(name):
    """The plant called name. Kinds of one species in other seasons differ in growth too."""
    plant = Plant(list(KINDS).index(name) + 11)
    make, *dress = KINDS[name]
    make(plant, *dress)
    return plant
