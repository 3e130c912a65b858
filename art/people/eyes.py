"""Eyes: a painted ball, and a clear cornea before it that mirrors the lights."""

import numpy as np

from common.nodes import Graph, shader
from common.scene import principled
from common.tiling import bell, step
from people.meshes import grid, mesh, unit

IRIS = 0.50  # its radius, in the eye's own
WHITE = np.array((0.66, 0.57, 0.53))
ROUND = np.arange(96) / 96 * 2 * np.pi
FROM_FRONT = np.concatenate([np.linspace(0, 0.62, 60), np.linspace(0.66, np.pi, 30)])  # fine rings over the iris
ANGLE, TURN = np.meshgrid(FROM_FRONT, ROUND, indexing='ij')


def iris(out, turn, colour):
    """Fibres, a lighter ring, a dark edge and the pupil; `out` is 1 at the iris's edge."""
    rng = np.random.default_rng(7)
    fibres = [np.sin(turn * n + rng.random() * 6.3 + out * rng.normal() * 3) for n in (17, 23, 31, 41, 53, 67)]
    light = 1 + 0.55 * sum(fibres) / 6 + 0.9 * bell(out - 0.52, 0.16)
    return np.array(colour) * (light * (1 - 0.80 * step(0.80, 1.0, out)) * step(0.36, 0.42, out))[:, None] + 0.002


def ball_colours(out, turn, colour):
    white = WHITE * (1 - step(1.15, 1.9, out)[:, None] * (0.10, 0.30, 0.32))  # redder towards the corners
    inside = step(1.06, 0.97, out)[:, None]
    return np.clip(white * (1 - inside) + iris(out, turn, colour) * inside, 0, 1)


def cornea_material():
    m, g = shader('cornea')
    mirror = g('BsdfGlossy', Roughness=0.045)
    g('OutputMaterial', Surface=g('MixShader', Fac=g('Fresnel', IOR=1.42), _1=g('BsdfTransparent'), _2=mirror))
    return m


def eye(at, radius, look, colour):
    """An eye that looks along a direction."""
    forward = unit(np.asarray(look, float))
    right = unit(np.cross((0, 0, 1.0), forward))
    axes = np.stack([right, np.cross(forward, right), forward])

    def surface(depth, size):
        x, y = np.sin(ANGLE) * np.cos(TURN), np.sin(ANGLE) * np.sin(TURN)
        return np.stack([x, y, depth], -1).reshape(-1, 3) @ axes * radius * size + at

    out, faces = np.sin(ANGLE) / IRIS, grid(*ANGLE.shape, closed=True)[:, ::-1]
    edge = np.arcsin(IRIS)
    bowl = np.where(ANGLE < edge, np.cos(edge) - 0.09 + 0.04 * out**2, np.cos(ANGLE))
    m = principled('eye', rough=0.45, Specular_IOR_Level=0.2)
    g = Graph(m.node_tree)
    g.surface(Base_Color=g.own('Col'))
    mesh('eye', surface(bowl, 0.985), faces, m, Col=ball_colours(out.ravel(), TURN.ravel(), colour))
    bulge = np.cos(ANGLE) + 0.13 * np.exp(-1.2 * (out / 0.82) ** 2) * (ANGLE < 1.5)
    mesh('cornea', surface(bulge, 1), faces, cornea_material()).visible_shadow = False
