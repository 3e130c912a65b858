"""Skin: colours painted by soft masks in the coordinates of the unshaped head, so that they fit every face."""

import numpy as np
from scipy.ndimage import map_coordinates

from common.nodes import Graph
from common.scene import principled
from common.tiling import step
from people.base import D


def around(p):
    """The angle about the head: 0 in front, 1.4 at the ear."""
    return np.arctan2(np.abs(p[:, 0]), -(p[:, 1] + 0.35))


def blob(p, c, r):
    return np.exp(-sum(((np.abs(p[:, i]) if i == 0 else p[:, i]) - c[i]) ** 2 / r[i] ** 2 for i in range(3)))


def texmask(k, uv):
    i = np.clip(uv * 1024, 0, 1022.99)
    x, y = i[:, 0], 1023 - i[:, 1]
    m = D['m_' + k].astype(float) / 255
    return map_coordinates(m, [y, x], order=1)


def noise(p, s, seed=0):  # cheap smooth noise, about -1..1
    r = np.random.default_rng(seed)
    q = np.zeros(len(p))
    for k in range(14):
        w = r.normal(size=3) * s
        q += np.sin(p @ w + r.random() * 6.28)
    return q / 3.2


def bearded(p):  # 0..1 where a beard grows
    a = around(p)
    up = np.interp(
        a, [0, 0.12, 0.20, 0.30, 0.5, 0.75, 0.95, 1.08, 1.2], [6.90, 6.87, 6.74, 6.66, 6.66, 6.72, 6.88, 7.16, 7.20]
    )
    lo = np.interp(a, [0, 0.5, 1.0, 1.35], [6.06, 6.10, 6.34, 6.62])
    return (
        step(0.03, -0.05, p[:, 2] - up)
        * step(-0.05, 0.08, p[:, 2] - lo)
        * step(1.24, 1.17, a - 0.16 * step(6.9, 6.7, p[:, 2]))
    )


def hairline(p, recede=0.0):  # > 0 inside the hair, in dm above the line
    a = around(p)
    xs = [0, 0.35, 0.62, 0.85, 1.0, 1.08, 1.20, 1.27, 1.62, 1.75, 2.0, 2.4, 3.2]
    zs = [8.06, 8.08 + recede * 0.9, 8.0 + recede, 7.72, 7.55, 7.22, 7.10, 7.34, 7.34, 6.95, 6.80, 6.68, 6.62]
    return p[:, 2] - np.interp(a, xs, zs)


def skin_paint(R, uv, s):
    tone = np.array(s.get('tone', (0.52, 0.31, 0.22)))
    c = np.tile(tone, (len(R), 1))

    def mul(m, k):
        c[:] = c * (1 + m[:, None] * (np.array(k) - 1))

    red = s.get('red', 1.0)
    mul(red * blob(R, (0.42, -1.32, 6.98), (0.24, 0.5, 0.17)), (1.04, 0.88, 0.86))
    mul(red * blob(R, (0, -1.66, 6.90), (0.13, 0.2, 0.12)), (1.05, 0.78, 0.76))
    mul(red * 0.8 * texmask('ears', uv) * (R[:, 1] > -0.6), (1.08, 0.74, 0.70))
    mul(red * 0.6 * blob(R, (0, -1.5, 6.33), (0.16, 0.3, 0.12)), (1.03, 0.86, 0.84))
    mul(blob(R, (0, -1.5, 7.82), (0.5, 0.4, 0.22)), (1.05, 1.05, 1.02))
    mul(blob(R, (0.30, -1.42, 7.13), (0.17, 0.3, 0.055)), (0.86, 0.76, 0.78))
    mul(blob(R, (0.17, -1.45, 7.27), (0.06, 0.2, 0.09)), (0.86, 0.70, 0.68))
    mul(texmask('eyelids', uv) * (R[:, 2] > 7), (0.90, 0.78, 0.75))
    L = texmask('lips', uv)
    lipc = np.array(s.get('lips', (0.80, 0.52, 0.50) if s['shape'].get('sex') == 'female' else (0.86, 0.66, 0.62)))
    mul(L, lipc)
    beard = bearded(R) * (1 - L) * (1 - np.clip(texmask('ears', uv) * 3, 0, 1))
    mul(beard * s.get('stubble', 0.0), (0.58, 0.60, 0.64))
    mul(beard * s.get('under', 0.0), np.array(s.get('hair', (0.03, 0.02, 0.012))) / tone * 1.3)
    mul(
        np.clip(hairline(R, s.get('recede', 0.0)) / 0.10 + 0.35, 0, 1)
        * s.get('scalp', 0.6)
        * (1 - np.clip(texmask('ears', uv) * 2, 0, 1)),
        np.array(s.get('hair', (0.03, 0.02, 0.012))) / tone * 1.2,
    )
    c *= (
        1
        + 0.05 * noise(R, 5, 3)[:, None] * np.array([0.5, 1, 1])
        + 0.04 * noise(R, 14, 4)[:, None] * np.array([0.4, 1, 1])
    )
    rough = (
        0.50
        - 0.09 * blob(R, (0, -1.55, 7.0), (0.14, 0.4, 0.35))
        - 0.07 * blob(R, (0, -1.5, 7.8), (0.4, 0.5, 0.25))
        - 0.12 * L
    )
    return np.clip(c, 0.004, 1), rough, beard, L


def skin_material(s):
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
        Normal=g('Bump', Strength=s.get('pores', 0.16), Distance=0.02, Height=pores),
    )
    return m
