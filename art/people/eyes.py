"""Eyes: a painted ball, and a clear cornea before it that mirrors the lights."""

import numpy as np

from common.nodes import Graph, shader
from common.scene import principled
from common.tiling import step
from people.base import mesh


def eye(c, r, look, s):
    look = look / np.linalg.norm(look)
    n, k = 96, 90
    th = np.concatenate([np.linspace(0, 0.62, 60), np.linspace(0.66, 3.14159, k - 60)])
    ph = np.arange(n) / n * 2 * np.pi
    T, P = np.meshgrid(th, ph, indexing='ij')
    IR = s.get('iris_r', 0.50)
    t0 = np.arcsin(IR)
    rr = np.sin(T)
    z = np.cos(T)
    inside = T < t0
    depth = np.where(inside, np.cos(t0) - 0.05 - 0.10 * (1 - (rr / IR) ** 2) * 0.4, z)
    V = np.stack([rr * np.cos(P), rr * np.sin(P), depth], -1).reshape(-1, 3)
    q = (rr / IR).reshape(-1)
    a = P.reshape(-1)
    rng = np.random.default_rng(7)
    fib = sum(np.sin(a * f + rng.random() * 6.3 + q * rng.normal() * 3) for f in (17, 23, 31, 41, 53, 67)) / 6
    iris = np.array(s.get('iris', (0.10, 0.055, 0.025)))
    col = np.tile(np.array((0.66, 0.57, 0.53)), (len(V), 1))
    col = col * (1 - step(1.15, 1.9, q)[:, None] * np.array([0.10, 0.30, 0.32]))
    ic = iris * (1 + 0.55 * fib + 0.9 * np.exp(-(((q - 0.52) / 0.16) ** 2)))[:, None]
    ic = ic * (1 - 0.80 * step(0.80, 1.0, q))[:, None]
    ic = ic * step(0.36, 0.42, q)[:, None] + 0.002
    w = step(1.06, 0.97, q)[:, None]
    col = col * (1 - w) + ic * w
    Z = look
    X = np.cross([0, 0, 1.0], Z)
    X /= np.linalg.norm(X)
    Y = np.cross(Z, X)
    B = np.stack([X, Y, Z], 1)
    i = np.arange((k - 1) * n)
    j = i // n * n + (i + 1) % n
    F = np.stack([i, i + n, j + n, j], 1)
    m = principled('eye', rough=0.45, Specular_IOR_Level=0.2)
    g = Graph(m.node_tree)
    g.surface(Base_Color=g.own('Col'))
    o = mesh('eye', V @ B.T * r * 0.985 + c, F, m, {'Col': np.clip(col, 0, 1)})
    zc = np.cos(T) + 0.13 * np.exp(-((np.sin(T) / (IR * 0.82)) ** 2) * 1.2) * (T < 1.5)
    C = np.stack([rr * np.cos(P), rr * np.sin(P), zc], -1).reshape(-1, 3)
    m, g = shader('cornea')
    mirror = g('BsdfGlossy', Roughness=0.045)
    g('OutputMaterial', Surface=g('MixShader', Fac=g('Fresnel', IOR=1.42), _1=g('BsdfTransparent'), _2=mirror))
    mesh('cornea', C @ B.T * r + c, F, m).visible_shadow = False
    return o
