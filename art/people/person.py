"""One person: skin, eyes, lashes and brows; keeps what hair and clothes need."""

import numpy as np
from scipy.spatial import cKDTree

from common.tiling import step
from people.base import REST, D, mesh, normals, part, pose, shape, subdivide, unit
from people.eyes import eye
from people.skin import noise, skin_material, skin_paint, texmask
from people.strands import hair_mat, strands


class Person:
    """Skin, eyes, lashes and brows of one person; keeps what hair and gear need."""

    def __init__(self, s, turn=(0, 0, 0), look=None, zmin=4.6):
        self.s = s
        self.flat = shape(**s.get('shape', {}))
        v, self.M = pose(self.flat, turn)
        self.v = v
        self.Rm = self.M[:3, :3]
        u, f = part('body', zmin)
        U = np.zeros((len(v), 3))
        U[D['f'].ravel(), :2] = D['fuv'].reshape(-1, 2)
        self.R, F = subdivide(REST[u], f, 3)
        self.V, _ = subdivide(v[u], f, 3)
        uv = subdivide(U[u], f, 3)[0][:, :2]
        self.F = F
        self.N = normals(self.V, F)
        if 'wrinkle' in s:
            self.wrinkles(s['wrinkle'])
        c, rough, self.beard, self.lips = skin_paint(self.R, uv, s)
        self.ears = texmask('ears', uv)
        self.eyelid = texmask('eyelids', uv)
        if 'paint' in s:
            c = s['paint'](self, c)
        self.skin = mesh('skin', self.V, F, skin_material(s), {'Col': c, 'rough': rough, 'rest': self.R})
        self.tree = cKDTree(self.V[::3])
        self.TN = self.N[::3]
        for k in 'lr':
            e = v[np.unique(D['f'][D['g'] == 'helper-%s-eye' % k])]
            q = (e - e.mean(0)) @ self.Rm
            c0 = e.mean(0) + self.Rm @ ((q.max(0) + q.min(0)) / 2)
            r = np.ptp(q[:, 0]) / 2
            tgt = c0 + self.Rm @ np.array([0, -1.0, 0]) if look is None else np.asarray(look, float)
            eye(c0, r, tgt - c0, s)
            self.lashes(k, c0)
        if s.get('brows', 1):
            self.brows(s)

    def wrinkles(self, a):
        R = self.R
        h = np.zeros(len(R))
        x = np.abs(R[:, 0])
        for i, z in enumerate((7.66, 7.78, 7.90)):
            h -= (
                0.010
                * np.exp(-(((R[:, 2] - z - 0.03 * np.cos(x * 5 + i) - 0.012 * noise(R, 6, i)) / 0.014) ** 2))
                * step(0.55, 0.2, x)
                * (R[:, 1] < -0.9)
            )
        for i, k in enumerate((-0.55, -0.1, 0.35)):
            d = (R[:, 2] - 7.26) - k * (x - 0.50)
            h -= 0.007 * np.exp(-((d / 0.010) ** 2)) * step(0.50, 0.56, x) * step(0.72, 0.62, x)
        h -= (
            0.010
            * np.exp(-(((x - 0.055 - 0.02 * np.sin(R[:, 2] * 9)) / 0.012) ** 2))
            * step(7.36, 7.42, R[:, 2])
            * step(7.60, 7.5, R[:, 2])
        )
        self.V += self.N * (h * a)[:, None]
        self.N = normals(self.V, self.F)

    def lashes(self, k, c0):  # from the lid edge out along the helper strips
        S = []
        rng = np.random.default_rng(5)
        ec = REST[np.unique(D['f'][D['g'] == 'helper-%s-eye' % k])]
        ec = (ec.max(0) + ec.min(0)) / 2
        for j, cnt, ln, up in ((1, 80, 0.75, 0), (2, 170, 1.0, 0.022)):
            f = D['f'][D['g'] == 'helper-%s-eyelashes-%d' % (k, j)]
            u = np.unique(f)
            ring = {i: 0 if np.linalg.norm(REST[i] - ec) < 0.158 else 99 for i in u}
            for _ in range(6):
                for q in f:
                    for x, y in zip(q, np.roll(q, 1)):
                        ring[x] = min(ring[x], ring[y] + 1)
                        ring[y] = min(ring[y], ring[x] + 1)
            t = rng.random(cnt)
            C = []
            for n in (1, 2, 4):
                i = np.array([x for x in u if ring[x] == n])
                i = i[np.argsort(REST[i, 0])]
                w = np.linspace(0, 1, len(i))
                C.append(np.stack([np.interp(t, w, self.v[i, m]) for m in range(3)], 1))
            A, B, T = C
            T = (
                A
                + (T - A) * ln * self.s.get('lash', 1.0) * rng.uniform(0.65, 1.1, (cnt, 1))
                + rng.normal(size=A.shape) * 0.006
            )
            w = np.linspace(0, 1, 7)[None, :, None]
            B = B + self.Rm @ np.array([0, -0.012, -up])
            S.append(A[:, None] * (1 - w) ** 2 + 2 * B[:, None] * w * (1 - w) + T[:, None] * w**2)
        self.lash_mat = getattr(self, 'lash_mat', None) or hair_mat((0.010, 0.008, 0.007))
        strands('lash' + k, np.concatenate(S), 0.0016 * self.s.get('lashw', 1), self.lash_mat, 0.9)

    def lay(
        self, i, d, ln, k=7, lift=0.25, jit=0.2, seed=0, curl=0.0
    ):  # strands lying on the skin: start points i, direction d (head axes), length ln
        rng = np.random.default_rng(seed)
        p = self.V[i] + rng.normal(size=(len(i), 3)) * 0.004
        n = self.N[i]
        d = unit(unit(d) + rng.normal(size=d.shape) * jit) @ self.Rm.T
        d = unit(d - n * (d * n).sum(1, keepdims=True))
        out = [p]
        for j in range(k - 1):
            p = p + unit(d + n * lift * (1 - j / k * 1.2)) * (ln / (k - 1))[:, None]
            out.append(p)
        return np.stack(out, 1)

    def brows(self, s):
        R = self.R
        x = np.abs(R[:, 0])
        b = s.get('brow', {})
        t = (x - 0.11) / (0.60 - 0.11)
        zc = (
            7.475
            + b.get('up', 0)
            + 0.11 * np.interp(t, [0, 0.35, 0.68, 1], [0.22, 0.62, 0.90, 0.42]) * b.get('arch', 1)
        )
        w = b.get('thick', 1) * np.interp(t, [-0.05, 0.12, 0.5, 1.02], [0.026, 0.042, 0.036, 0.010])
        p = np.exp(-((np.abs(R[:, 2] - zc) / w) ** 2.2)) * step(-0.06, 0.22, t) * (t < 1.03) * (R[:, 1] < -0.8)
        rng = np.random.default_rng(11)
        i = rng.choice(len(R), int(b.get('n', 1900)), p=p / p.sum())
        tt = t[i]
        sg = np.sign(R[i, 0])
        above = (R[i, 2] - zc[i]) / w[i]
        d = np.stack(
            [
                sg * np.interp(tt, [0, 0.25, 1], [0.35, 0.9, 1]),
                0 * tt - 0.1,
                np.interp(tt, [0, 0.2, 0.6, 1], [0.8, 0.35, 0.0, -0.45]) - 0.35 * above,
            ],
            1,
        )
        self.brow = strands(
            'brows',
            self.lay(
                i,
                d,
                np.interp(tt, [0, 0.3, 1], [0.042, 0.065, 0.05]) * rng.uniform(0.7, 1.15, len(i)),
                seed=1,
                lift=0.13,
                jit=0.12,
            ),
            0.0015 * b.get('rad', 1),
            hair_mat(s.get('browc', s.get('hair', (0.03, 0.018, 0.012)))),
            0.9,
        )
