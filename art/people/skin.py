"""Skin: colours painted by soft masks in the coordinates of the unshaped head, so that they fit every face."""

import numpy as np
from scipy.ndimage import map_coordinates

from common.nodes import Graph
from common.scene import principled
from common.tiling import bell, step
from people.body import DATA


def around(p):
    """The angle about the head: 0 in front, 1.4 at the ear."""
    return np.arctan2(np.abs(p[:, 0]), -(p[:, 1] + 0.35))


def blob(p, at, size):
    """A soft spot on both sides of the face."""
    x, y, z = np.abs(p[:, 0]), p[:, 1], p[:, 2]
    return bell(x - at[0], size[0]) * bell(y - at[1], size[1]) * bell(z - at[2], size[2])


def mask(name, chart):
    """Where ears, eyelids or lips are, by the body's texture coordinates."""
    picture = DATA['m_' + name].astype(float) / 255
    x, y = np.clip(chart * 1024, 0, 1022.99).T
    return map_coordinates(picture, [1023 - y, x], order=1)


def noise(p, size, seed=0):
    """Smooth chance, about -1 to 1."""
    rng, total = np.random.default_rng(seed), np.zeros(len(p))
    for _ in range(14):
        total += np.sin(p @ (rng.normal(size=3) * size) + rng.random() * 6.28)
    return total / 3.2


def bearded(p):
    """1 where a beard grows."""
    angle, z = around(p), p[:, 2]
    turns = [0, 0.12, 0.20, 0.30, 0.5, 0.75, 0.95, 1.08, 1.2]
    top = np.interp(angle, turns, [6.90, 6.87, 6.74, 6.66, 6.66, 6.72, 6.88, 7.16, 7.20])
    bottom = np.interp(angle, [0, 0.5, 1.0, 1.35], [6.06, 6.10, 6.34, 6.62])
    before_ear = step(1.24, 1.17, angle - 0.16 * step(6.9, 6.7, z))
    return step(0.03, -0.05, z - top) * step(-0.05, 0.08, z - bottom) * before_ear


def above_hairline(p, recede=0.0):
    """How far inside the hair a point lies; `recede` moves the line up at the temples."""
    turns = [0, 0.35, 0.62, 0.85, 1.0, 1.08, 1.20, 1.27, 1.62, 1.75, 2.0, 2.4, 3.2]
    line = [8.06, 8.08 + recede * 0.9, 8.0 + recede, 7.72, 7.55, 7.22, 7.10, 7.34, 7.34, 6.95, 6.80, 6.68, 6.62]
    return p[:, 2] - np.interp(around(p), turns, line)


def wrinkles(p):
    """How deep the creases are: across the forehead, beside the eyes, between the brows."""
    x, y, z = np.abs(p[:, 0]), p[:, 1], p[:, 2]
    depth = np.zeros(len(p))
    for i, height in enumerate((7.66, 7.78, 7.90)):
        line = z - height - 0.03 * np.cos(x * 5 + i) - 0.012 * noise(p, 6, i)
        depth += 0.010 * bell(line, 0.014) * step(0.55, 0.2, x) * (y < -0.9)
    for slope in (-0.55, -0.1, 0.35):
        line = z - 7.26 - slope * (x - 0.50)
        depth += 0.007 * bell(line, 0.010) * step(0.50, 0.56, x) * step(0.72, 0.62, x)
    frown = x - 0.055 - 0.02 * np.sin(z * 9)
    return depth + 0.010 * bell(frown, 0.012) * step(7.36, 7.42, z) * step(7.60, 7.5, z)


def colours(p, looks, ears, eyelids, lips, beard):
    """The skin's colour at every point: each mask multiplies it by a tint."""
    skin, hair = np.array(looks.skin), np.array(looks.hair)
    lip_tint = looks.lips or ((0.80, 0.52, 0.50) if looks.shape['sex'] == 'female' else (0.86, 0.66, 0.62))
    hairy = np.clip(above_hairline(p) / 0.10 + 0.35, 0, 1) * (1 - np.clip(ears * 2, 0, 1))
    out = np.tile(skin, (len(p), 1))
    for share, tint in (
        (looks.red * blob(p, (0.42, -1.32, 6.98), (0.24, 0.5, 0.17)), (1.04, 0.88, 0.86)),  # cheeks
        (looks.red * blob(p, (0, -1.66, 6.90), (0.13, 0.2, 0.12)), (1.05, 0.78, 0.76)),  # nose
        (looks.red * 0.8 * ears * (p[:, 1] > -0.6), (1.08, 0.74, 0.70)),
        (looks.red * 0.6 * blob(p, (0, -1.5, 6.33), (0.16, 0.3, 0.12)), (1.03, 0.86, 0.84)),  # chin
        (blob(p, (0, -1.5, 7.82), (0.5, 0.4, 0.22)), (1.05, 1.05, 1.02)),  # forehead
        (blob(p, (0.30, -1.42, 7.13), (0.17, 0.3, 0.055)), (0.86, 0.76, 0.78)),  # below the eyes
        (blob(p, (0.17, -1.45, 7.27), (0.06, 0.2, 0.09)), (0.86, 0.70, 0.68)),  # their inner corners
        (eyelids * (p[:, 2] > 7), (0.90, 0.78, 0.75)),
        (lips, lip_tint),
        (beard * looks.stubble, (0.58, 0.60, 0.64)),
        (beard * looks.under_beard, hair / skin * 1.3),
        (hairy * looks.scalp, hair / skin * 1.2),
    ):
        out *= 1 + share[:, None] * (np.array(tint) - 1)
    uneven = 0.05 * noise(p, 5, 3)[:, None] * (0.5, 1, 1) + 0.04 * noise(p, 14, 4)[:, None] * (0.4, 1, 1)
    return np.clip(out * (1 + uneven), 0.004, 1)


def roughness(p, lips):
    """Nose, forehead and lips shine a little."""
    nose, forehead = blob(p, (0, -1.55, 7.0), (0.14, 0.4, 0.35)), blob(p, (0, -1.5, 7.8), (0.4, 0.5, 0.25))
    return 0.50 - 0.09 * nose - 0.07 * forehead - 0.12 * lips


def skin_material():
    """Light scatters under it, red farthest; pores and small spots keep it from looking like wax."""
    m = principled('skin', Subsurface_Weight=0.75, Subsurface_Scale=1, Subsurface_Radius=(0.034, 0.014, 0.008))
    g = Graph(m.node_tree)
    place = g.own('rest', 'Vector')
    fine = g('TexNoise', Vector=place, Scale=42, Detail=4)
    spots = g.mix((0.78, 0.62, 0.58), (1, 1, 1), g.ramp(fine, 0.3, 0.62))
    pores = g.math('ADD', g('TexVoronoi', 'Distance', Vector=place, Scale=70), fine)
    g.surface(
        Base_Color=g.mix(g.own('Col'), spots, 0.35, 'MULTIPLY'),
        Roughness=g.own('rough', 'Fac'),
        Specular_IOR_Level=0.42,
        Normal=g('Bump', Strength=0.16, Distance=0.02, Height=pores),
    )
    return m
