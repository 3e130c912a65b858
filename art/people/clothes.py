"""Cloth, and the garments that are cut from the field of the posed body: so everything fits everybody by itself."""

import numpy as np
from scipy.ndimage import gaussian_filter, map_coordinates
from scipy.spatial import cKDTree
from skimage.measure import marching_cubes

from common.nodes import Graph
from common.scene import principled
from people.base import BONE, D, joint, mesh, normals, part, subdivide
from people.shapes import folds, outline, shared


def cloth(name, color, rough=0.9, weave=90, bump=0.25, mottled=0.25, metal=0.0, coat=0.0, spec=0.2, sheen=0.15):
    """Mottled and woven; the piece's own colours come with its mesh. Without weave it serves as plastic and metal."""
    m = principled(name, color, rough, metal, Coat_Weight=coat, Coat_Roughness=0.12, Sheen_Weight=sheen)
    g = Graph(m.node_tree)
    place = g('TexCoord', 'Object')
    blotch = g.ramp(g('TexNoise', Vector=place, Scale=2.6, Detail=8), 0.32, 0.68)
    tone = g.mix((1 - mottled,) * 3, (1 + mottled * 0.4,) * 3, blotch)
    g.surface(Base_Color=g.mix(g.own('Col'), tone, 1, 'MULTIPLY'), Specular_IOR_Level=spec)
    if bump:
        threads = g('TexNoise', Vector=place, Scale=weave, Detail=3)
        g.surface(Normal=g('Bump', Strength=bump, Distance=0.02, Height=threads))
    m['c'] = color  # the colour of pieces that are not painted
    return m


def solid(name, f, lo, hi, h, mat, M=None, color=None, smooth=2):
    lo, hi = np.array(lo, float), np.array(hi, float)
    A = [np.arange(lo[i], hi[i] + h, h) for i in range(3)]
    g = np.meshgrid(*A, indexing='ij')
    v = f(g).astype(np.float32)
    if v.min() > 0 or v.max() < 0:
        print('   empty:', name)
        return None
    V, F, _, _ = marching_cubes(v, 0, spacing=(h,) * 3)
    V = V + lo
    c = np.tile(np.array(tuple(mat['c']), float), (len(V), 1))
    c = color([V[:, 0], V[:, 1], V[:, 2]], c) if color else c
    if M is not None:
        V = V @ M[:3, :3].T + M[:3, 3]
    o = mesh(name, V, F[:, ::-1], mat, {'Col': c})
    s = o.modifiers.new('s', 'SMOOTH')
    s.iterations = smooth
    s.factor = 0.5
    return o


class Wear:
    """Field of the body for clothes; head frame for gear (origin between the eyes' height and the skull's middle)."""

    def __init__(self, P, lo=(-2.9, -1.9, 3.9), hi=(2.9, 1.5, 6.9), h=0.07):
        self.P = P
        u, f = part('body', 2.6)
        hw = D['wt'][:, BONE['head']].astype(float)
        k = hw[u][f].max(1) < 0.45
        V, F = subdivide(P.v[u], f[k], 2)
        N = normals(V, F)
        used = np.unique(F)
        V, N = V[used], N[used]
        T = cKDTree(V)
        A = [np.arange(lo[i], hi[i] + h, h) for i in range(3)]
        g = np.stack(np.meshgrid(*A, indexing='ij'), -1)
        q = g.reshape(-1, 3)
        d, i = T.query(q, k=4, workers=3)
        s = ((q[:, None] - V[i]) * N[i]).sum(2).mean(1)
        v = np.where(np.abs(s) < d[:, 0] * 0.3, np.sign(s) * d[:, 0], np.sign(s) * np.maximum(np.abs(s), d[:, 0] * 0.9))
        self.g = v.reshape(g.shape[:3])
        self.gs = gaussian_filter(self.g, 1.6)
        self.gn = gaussian_filter(self.g, 0.55)
        self.lo, self.h = np.array(lo), h
        M = np.eye(4)
        M[:3, 3] = [0, -0.55, 7.284]
        self.H = P.M @ M
        self.n = joint(P.v, 'neck')

    def B(self, p, soft=True):
        return map_coordinates(
            self.gn if soft == 2 else self.gs if soft else self.g,
            [(p[i] - self.lo[i]) / self.h for i in range(3)],
            order=1,
            mode='nearest',
        )

    def head(self, name, f, lo, hi, h, mat, **k):
        return solid(name, f, lo, hi, h, mat, self.H, **k)

    def neckline(self, p, back=0.16, drop=0.55):
        a = np.arctan2(p[0] - self.n[0], -(p[1] - self.n[1]))
        return self.n[2] + back - drop * np.clip(np.cos(a), -0.3, 1) ** 1  # height of the garment's edge round the neck

    # ---- garments
    def top(self, color, thick=0.06, fold=1.0, back=0.12, drop=0.42, mat=None, o=0.0, paint=None, soft=True):
        m = mat or cloth('top', color)
        f = lambda p: shared(
            self.B(p, soft) - thick - fold * folds(p, 1.0, o) + 0.03, p[2] - self.neckline(p, back, drop), 0.05
        )
        solid('top', f, (-2.85, -1.85, 4.1), (2.85, 1.3, 6.3), 0.028, m, color=paint)
        return m

    def drape(
        self,
        m,
        a,
        top,
        width,
        off=(0.07, 0.10),
        thick=0.035,
        name='collar',
        tone=1.08,
        lift=0.0,
        steps=22,
        lens=None,
        stitch=None,
    ):
        """A leaf of cloth that starts on the neck at angles a (0 = front) and heights top and runs down over the shoulders for width."""
        n = self.n
        a = np.asarray(a, float)
        top, width = top + 0 * a, width + 0 * a
        fr = lens if lens is not None else 0 * a
        X = lambda r, a_, z: [n[0] + np.sin(a_) * r, n[1] - np.cos(a_) * r, z]
        r = np.full(len(a), 1.9)
        for _ in range(60):
            r = np.maximum(r - 0.6 * (self.B(X(r, a, top), 2) - off[0]), 0.15)
        z = top.copy()
        g = []
        an = a.copy()
        for k in range(steps):
            g.append(np.stack(X(r + lift * np.sin(np.pi * k / (steps - 1)), an, z), 1))
            e = 0.03
            o = off[0] + (off[1] - off[0]) * (k + 1) / steps
            f = lambda r_, z_: self.B(X(r_, an, z_), 2)
            gr, gz = f(r + e, z) - f(r - e, z), f(r, z + e) - f(r, z - e)
            L = np.hypot(gr, gz) + 1e-6
            gr, gz = gr / L, gz / L
            st = width / (steps - 1)
            r, z = r + gz * st, z - gr * st
            an = an + fr / steps
            for _ in range(3):
                d = o - f(r, z)
                r, z = r + gr * d, z + gz * d
        G = np.stack(g, 1)
        na, k = G.shape[:2]
        i = np.arange((na - 1) * k).reshape(na - 1, k)[:, :-1].ravel()
        F = np.stack([i, i + 1, i + k + 1, i + k], 1)
        V = G.reshape(-1, 3)
        t = np.tile(np.linspace(0, 1, k), na)
        c = (
            np.array(tuple(m['c']))
            * tone
            * (1 - 0.45 * np.exp(-(((t - 0.86) / 0.03) ** 2)) * (stitch is None) - 0.25 * (t > 0.985))[:, None]
        )
        o = mesh(name, V, F, m, {'Col': c})
        q = o.modifiers.new('t', 'SOLIDIFY')
        q.thickness = thick
        q.offset = 0
        q = o.modifiers.new('b', 'BEVEL')
        q.width = thick * 0.35
        q.segments = 2
        q.limit_method = 'ANGLE'
        q.angle_limit = 1.0
        return o

    def fold_collar(
        self,
        m,
        up=0.30,
        drop=0.45,
        wide=0.32,
        point=0.20,
        gap=0.14,
        spread=0.26,
        off=(0.07, 0.11),
        tone=1.08,
        thick=0.024,
        lift=0.05,
        inner=True,
    ):
        a = np.linspace(gap, 2 * np.pi - gap, 141)
        f = (1 + np.cos(a)) / 2
        top = self.n[2] + up - drop * f**1.6
        q = np.minimum(a, 2 * np.pi - a) - gap
        w = wide + point * np.exp(-q / 0.42)
        e = np.exp(-((q / 0.5) ** 2)) * spread * np.where(a < np.pi, 1, -1)
        self.drape(m, a, top, w, off, thick, 'collar', tone, lift, lens=e)
        if inner:
            self.drape(m, a, top, 0.36, (0.035, 0.035), 0.02, 'stand', tone * 0.8, stitch=0)

    def band(
        self,
        m,
        out,
        off=0.13,
        thick=0.03,
        r=0.02,
        name='band',
        fold=0.6,
        back=False,
        h=0.020,
        color=None,
        both=True,
        o=0.0,
        above=False,
    ):
        """A flat piece (outline in x, z) laid on the chest; both: mirrored."""
        q = np.array(out, float)
        lo = (-max(abs(q[:, 0])) - 0.1 if both else q[:, 0].min() - 0.1, -1.95, q[:, 1].min() - 0.1)
        hi = (max(abs(q[:, 0])) + 0.1 if both else q[:, 0].max() + 0.1, 1.2 if back else 0.15, q[:, 1].max() + 0.1)
        if above:
            lo, hi = (lo[0], q[:, 1].min() - 0.1, 4.6), (hi[0], q[:, 1].max() + 0.1, 6.6)
        solid(
            name,
            lambda p: shared(
                np.abs(self.B(p) - off - fold * folds(p, 1.0, o) + 0.03) - thick,
                outline(np.abs(p[0]) if both else p[0], p[1 if above else 2], out, r),
                0.02,
            ),
            lo,
            hi,
            h,
            m,
            color=color,
        )

    def zipper(self, m, z=5.9, x=0.0, off=0.10):
        self.band(
            m,
            [(x - 0.020, 4.0), (x + 0.020, 4.0), (x + 0.020, z), (x - 0.020, z)],
            off,
            0.022,
            0,
            'zip',
            both=False,
            h=0.013,
        )


def flightsuit(W, color=(0.075, 0.085, 0.055), strap=(0.055, 0.058, 0.045), vest=True, o=0.0, patch=None):
    m = W.top(color, o=o, drop=0.50)
    W.fold_collar(m, 0.38, 0.50, 0.34, 0.18)
    web = cloth('web', strap, 0.75, 140, 0.35)
    met = cloth('steel', (0.32, 0.33, 0.34), 0.3, bump=0, metal=1, mottled=0)
    W.zipper(met, 5.52)
    if vest:
        v = cloth('vest', [c * 0.8 for c in color], 0.85, 120, 0.4)
        W.band(
            v,
            [
                (0.13, 3.9),
                (0.13, 5.12),
                (0.40, 5.36),
                (0.62, 5.95),
                (1.16, 5.95),
                (1.12, 5.3),
                (1.30, 4.9),
                (1.45, 3.9),
            ],
            0.15,
            0.055,
            0.02,
            'vest',
            back=True,
            o=o,
        )
    W.band(
        web,
        [(0.62, 3.9), (0.84, 3.9), (0.96, 5.98), (0.74, 5.98)],
        0.255 if vest else 0.15,
        0.028,
        0.01,
        'strap',
        back=True,
        o=o,
    )
    W.band(
        met,
        [(0.60, 4.93), (0.89, 4.93), (0.90, 5.07), (0.61, 5.07)],
        0.30 if vest else 0.20,
        0.035,
        0.015,
        'buckle',
        o=o,
        h=0.014,
    )
