"""Scalp hair and beards, grown strand by strand over the head."""

import numpy as np
from scipy.spatial import cKDTree

from common.tiling import step
from people.base import joint, normals, part, subdivide, unit
from people.skin import hairline, noise
from people.strands import hair_mat, strands


class Scalp:
    def __init__(self, P):
        self.P = P
        u, f = part('body', 4.6)
        self.V, F = subdivide(P.flat[u], f, 3)
        self.N = normals(self.V, F)
        ok = P.ears < 0.3
        self.ear = cKDTree(self.V[(P.ears > 0.6) & (P.R[:, 1] > -0.7)][::4])
        ok &= self.ear.query(self.V, distance_upper_bound=0.13, workers=3)[0] > 0.12
        self.v, self.n = self.V[ok][::2], self.N[ok][::2]
        self.tree = cKDTree(self.v)
        self.c = joint(P.flat, 'head') + [0, 0.0, 0.55]

    def hug(self, p, h, both=True):  # bring points to height h over the skin (or at least h)
        _, i = self.tree.query(p, workers=3)
        n = self.n[i]
        s = ((p - self.v[i]) * n).sum(1)
        d = h - s
        d = d if both else np.maximum(d, 0)
        return p + n * d[:, None], n

    def grow(self, i, field, ln, height, k=12, free=None, seed=0, jit=0.10, wave=0.0, clear=0.035):
        """i: roots; field(p, n, t) -> direction; ln: length; height(t) -> height over the skin; free: from this part of the length on only pushed out, not held."""
        r = np.random.default_rng(seed)
        p = self.V[i] + r.normal(size=(len(i), 3)) * 0.006
        n = self.N[i]
        out = [p]
        off = r.normal(size=p.shape) * jit
        ph = r.random(len(i)) * 0.8 + noise(p, 3, seed) * 2
        for j in range(1, k):
            t = j / (k - 1)
            d = field(p, n, t) + off + wave * np.sin(ph + t * 9)[:, None] * np.cross(n, [0, 0, 1.0])
            st = (ln(p, t) if callable(ln) else ln) / (k - 1)
            hold = free is None or t < free
            if hold:
                d = d - n * (d * n).sum(1, keepdims=True)
            p = p + unit(d) * np.reshape(st, (-1, 1))
            p, n = self.hug(p, height(t), hold)
            out.append(p)
        Q = np.stack(out, 1)
        d, _ = self.ear.query(Q.reshape(-1, 3), distance_upper_bound=0.2, workers=3)
        return Q if clear is None else Q[d.reshape(Q.shape[:2])[:, 1:].min(1) > clear]

    def put(self, name, Q, rad, mat, taper=0.6):
        return strands(name, Q @ self.P.Rm.T + self.P.M[:3, 3], rad, mat, taper)

    def roots(self, n, recede=0.0, soft=0.05, seed=1, extra=None):
        h = hairline(self.P.R, recede) + 0.035 * noise(self.P.R, 14, 9)
        w = step(-soft * 0.3, soft, h) * (self.P.ears < 0.2) * (self.V[:, 2] > 6.3)
        w = w * extra if extra is not None else w
        return np.random.default_rng(seed).choice(len(w), n, p=w / w.sum())


def hair(
    P,
    style,
    color,
    n=36000,
    rad=0.0021,
    recede=0.0,
    grey=0.0,
    rough=0.32,
    part_x=0.28,
    length=1.0,
    bun=True,
    height=0.09,
    mess=0.15,
):
    S = P.scalp = Scalp(P)
    r = np.random.default_rng(3)
    i = S.roots(n, recede)
    mat = hair_mat(color, rough)
    x0 = S.V[i]
    hr = r.random(len(i))
    if style == 'back':  # combed back and tied low
        B = S.c + [0, 1.02, -0.28]
        fld = lambda p, n, t: (
            unit(B - p)
            + np.array([0, 0, 0.55]) * np.exp(-(((p[:, 1] - S.c[1] + 0.9) / 0.35) ** 2))[:, None] * (t < 0.3)
            + np.array([0, 0, 1.6]) * (np.exp(-(((p[:, 1] + 0.45) / 0.30) ** 2)) * step(7.52, 7.36, p[:, 2]))[:, None]
        )
        hh = 0.012 + height * hr * np.clip((x0[:, 2] - 6.9) / 0.9, 0.25, 1)
        Q = S.grow(
            i,
            fld,
            lambda p, t: np.linalg.norm(B - p, axis=1) * 1.25 / max(1.02 - t, 0.12),
            lambda t: hh * min(1, t * 3.5 + 0.1),
            k=14,
            jit=0.05,
        )
        S.put('hair', Q, rad, mat)
        if bun:
            m = 5000
            a = r.normal(size=(m, 3))
            a = unit(a)
            ax_ = unit(np.cross(a, r.normal(size=(m, 3)) * 0.35 + [0.3, 1, 0.2]))
            th = np.linspace(0, 1.6, 10)[None, :, None]
            R = r.uniform(0.27, 0.33, (m, 1, 1))
            S.put(
                'bun',
                (B + [0, 0.12, 0]) + R * (a[:, None] * np.cos(th) + ax_[:, None] * np.sin(th)) * [1.15, 0.85, 1],
                rad,
                mat,
            )
        w = S.roots(260, recede, 0.02, 5, extra=np.exp(-((hairline(P.R, recede) / 0.06) ** 2)) * (P.R[:, 2] > 7.35))
        S.put(
            'wisps',
            S.grow(
                w,
                lambda p, n, t: np.stack([np.sign(p[:, 0]) * 0.3, 0.5 + 0 * p[:, 0], -0.3 - t + 0 * p[:, 0]], 1),
                r.uniform(0.15, 0.45, 260),
                lambda t: 0.02 + 0.03 * t,
                free=0.4,
                jit=0.35,
            ),
            rad * 0.7,
            mat,
        )
    if style == 'short':  # man's cut: short sides, longer top
        top = step(7.55, 8.15, x0[:, 2] + 0.12 * noise(x0, 4, 2))
        ln = (0.07 + 0.27 * top) * length * r.uniform(0.75, 1.15, len(i))
        px = part_x

        def fld(p, n, t):
            s = np.tanh((p[:, 0] - px) / 0.2 + 0.5 * noise(x0, 5, 6))
            tp = step(7.6, 8.15, p[:, 2])[:, None]
            f = np.stack([s * 0.75 + mess * noise(x0, 7, 7), -0.75 + mess * noise(x0, 7, 8), 0.15 + 0 * s], 1)
            return f * tp + np.array([0, 0.45, -1.0]) * (1 - tp) + n * 0.4 * (1 - t)

        hh = 0.015 + 0.35 * ln * hr
        S.put('hair', S.grow(i, fld, ln, lambda t: hh * np.sin(min(1, t * 1.4) * 1.5), k=8, jit=0.22), rad, mat)
    if style == 'bob':  # side parting, falling to the jaw
        px = part_x
        ln = r.uniform(1.45, 1.75, len(i)) * length
        ln = ln * (1 - 0.35 * step(7.6, 7.0, x0[:, 2]))
        hh = 0.03 + height * 1.2 * hr

        def fld(p, n, t):
            s = np.where(x0[:, 0] > px, 1.0, -1.0)
            f = np.stack([s * 1.0, 0.35 + 0 * s, -0.15 + 0 * s], 1)
            g = np.stack([-0.10 * s * (t > 0.6), 0.10 - 0.25 * (t > 0.55) + 0 * s, -1 + 0 * s], 1)
            w = np.clip(t * 1.9 - 0.1, 0, 1)
            return f * (1 - w) + g * w

        S.put(
            'hair',
            S.grow(i, fld, ln, lambda t: hh * min(1, t * 4 + 0.15), k=16, free=0.42, jit=0.045, wave=0.05, clear=None),
            rad,
            mat,
        )
    if grey:
        e = step(7.95, 7.3, P.R[:, 2]) * (np.abs(P.R[:, 0]) > 0.4)
        j = S.roots(int(n * grey), recede, extra=e + 0.02)
        S.put(
            'grey',
            S.grow(
                j,
                lambda p, n, t: np.array([0, 0.45, -1.0]) + n * 0.3,
                0.10 * r.uniform(0.7, 1.2, len(j)),
                lambda t: 0.025 + 0.03 * t,
                k=6,
                jit=0.2,
            ),
            rad,
            hair_mat((0.42, 0.42, 0.41), 0.4),
        )


def beard(P, color, n=9000, ln=0.10, kind='full', rad=0.0024, grey=0.0):
    S = getattr(P, 'scalp', None) or Scalp(P)
    P.scalp = S
    R = P.R
    r = np.random.default_rng(8)
    x = np.abs(R[:, 0])
    must = np.exp(-(((R[:, 2] - 6.80 + 0.16 * x) / 0.050) ** 4)) * step(0.32, 0.26, x) * (R[:, 1] < -1.2) * (1 - P.lips)
    jaw = P.beard * (1 - must)
    w = must * 1.6 + (jaw if kind == 'full' else 0 * jaw)
    w = w * (1 - np.clip(P.lips * 3, 0, 1))
    i = r.choice(len(w), n, p=w / w.sum())
    m = must[i] > 0.4
    s = np.sign(S.V[i, 0])
    L = np.where(m, 0.085, ln) * r.uniform(0.6, 1.2, n)
    fld = lambda p, n_, t: (
        np.where(
            m[:, None], np.stack([s * 0.9, 0 * s, -0.8 + 0 * s], 1), np.stack([0.0 * s, -0.15 + 0 * s, -1 + 0 * s], 1)
        )
        + n_ * 0.45 * (1 - t)
    )
    hh = 0.012 + 0.42 * L * r.random(n)
    Q = S.grow(i, fld, L, lambda t: hh * np.sin(min(1, t * 1.3) * 1.5), k=7, jit=0.25)
    g = r.random(len(Q)) < grey
    S.put('beard', Q[~g], rad, hair_mat(color, 0.4))
    if g.any():
        S.put('beardgrey', Q[g], rad, hair_mat((0.40, 0.39, 0.37), 0.4))
