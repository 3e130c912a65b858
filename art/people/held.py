"""Things before the face or in the hand: breathing mask, studio microphone, survival radio."""

import numpy as np

from people.base import BONE, D, joint, mesh, normals, part, rotation, subdivide, unit
from people.clothes import cloth, solid
from people.materials import metal, plastic, rubber
from people.shapes import box, curve, cut, egg, folds, join, rod, shared


def mask(wear, at, turn, hose_to):  # breathing mask hanging by the helmet
    m = rubber()
    M = np.eye(4)
    M[:3, :3] = rotation(*turn)
    M[:3, 3] = at
    M = wear.H @ M
    f = lambda p: join(
        join(
            join(egg(p, (0, 0, 0), (0.36, 0.34, 0.44)), egg(p, (0, -0.08, 0.30), (0.17, 0.24, 0.30)), 0.16),
            rod(p, (0, -0.18, -0.10), (0, -0.48, -0.16), 0.18, 0.17),
            0.06,
        ),
        egg(p, (0, -0.05, -0.35), (0.22, 0.22, 0.18)),
        0.1,
    )
    solid(
        'mask',
        lambda p: cut(f(p), egg(p, (0, 0.26, 0.02), (0.30, 0.30, 0.40)), 0.04),
        (-0.6, -0.7, -0.7),
        (0.6, 0.5, 0.8),
        0.02,
        m,
        M,
    )
    a = (M @ [0, -0.42, -0.2, 1])[:3]
    q = curve([a, (M @ [0, -0.62, -0.45, 1])[:3]] + list(hose_to), 40)
    s = np.concatenate([[0], np.cumsum(np.linalg.norm(np.diff(q, axis=0), axis=1))])
    th = np.arange(18) / 18 * 2 * np.pi
    n = int(s[-1] / 0.014)
    S = np.linspace(0, s[-1], n)
    P = np.stack([np.interp(S, s, q[:, i]) for i in range(3)], 1)
    T = unit(np.gradient(P, axis=0))
    X = unit(np.cross(T, [0.3, 1, 0.2]))
    Y = np.cross(T, X)
    r = 0.125 + 0.022 * np.sin(S * 2 * np.pi / 0.085)
    V = (
        P[:, None]
        + r[:, None, None] * (np.cos(th)[None, :, None] * X[:, None] + np.sin(th)[None, :, None] * Y[:, None])
    ).reshape(-1, 3)
    i = np.arange((n - 1) * 18)
    j = i // 18 * 18 + (i + 1) % 18
    mesh(
        'hose', V, np.stack([i, j, j + 18, i + 18], 1), m, {'Col': np.tile(np.array((0.02, 0.021, 0.023)), (len(V), 1))}
    )


def studio_mic(at=(0.78, -2.3, 5.35), tilt=(12, 0, 0)):
    M = np.eye(4)
    M[:3, :3] = rotation(*tilt)
    M[:3, 3] = at
    ch = metal((0.50, 0.49, 0.46), 0.22)
    dk = metal((0.12, 0.12, 0.125), 0.4)
    cyl = lambda p, r, z0, z1, k=0.03: shared(np.sqrt(p[0] ** 2 + p[1] ** 2) - r, np.maximum(z0 - p[2], p[2] - z1), k)

    def grill(p):
        a = np.arctan2(p[0], p[1])
        d = join(cyl(p, 0.30, -0.05, 0.50, 0.10), egg(p, (0, 0, 0.50), (0.30, 0.30, 0.20)), 0.05)
        return d + 0.010 * (np.cos(a * 28) > 0.2) * (p[2] < 0.48) + 0.010 * (np.cos(p[2] * 95) > 0.3)

    solid('grill', grill, (-0.4, -0.4, -0.1), (0.4, 0.4, 0.8), 0.0095, dk, M, smooth=1)
    solid(
        'rings',
        lambda p: np.minimum.reduce(
            [cyl(p, 0.325, z, z + h_, 0.015) for z, h_ in ((-0.09, 0.06), (0.20, 0.04), (0.475, 0.04))]
        ),
        (-0.4, -0.4, -0.2),
        (0.4, 0.4, 0.6),
        0.012,
        ch,
        M,
    )
    solid(
        'rib',
        lambda p: shared(
            np.abs(np.sqrt(p[0] ** 2 + (p[2] - 0.46) ** 2) - 0.30) - 0.02,
            np.maximum(np.abs(p[1]) - 0.045, 0.46 - p[2]),
            0.01,
        ),
        (-0.4, -0.2, 0.3),
        (0.4, 0.2, 0.9),
        0.012,
        ch,
        M,
    )
    solid(
        'body',
        lambda p: np.minimum(cyl(p, 0.27, -0.95, -0.09, 0.05), cyl(p, 0.10, -2.2, -0.9)),
        (-0.4, -0.4, -2.2),
        (0.4, 0.4, -0.05),
        0.018,
        ch,
        M,
    )


def hand(wear, at, turn, curl=(58, 74, 42), thumb=(8, 22, 20), color=(0.075, 0.085, 0.06), scale=1.0):
    """Right hand in a glove, closed around something that stands upright; at: middle of the fist, turn: degrees. Returns its frame and the grip's middle in it."""
    v = wear.P.flat.copy()
    J = lambda n: joint(wear.P.flat, 'r-' + n)
    Wt = D['wt'].astype(float)
    bs = {
        b: BONE[b]
        for b in BONE
        if b.endswith('_r') and b.split('_')[0] in ('hand', 'index', 'middle', 'ring', 'pinky', 'thumb')
    }
    wsum = sum(Wt[:, i] for i in bs.values())
    x = unit(J('finger-3-1') - J('hand'))
    a = J('finger-2-1') - J('finger-5-1')
    a = unit(a - x * (a @ x))
    n = np.cross(x, a)
    B = np.stack([x, a, n], 1)
    o = J('hand')
    L = lambda q: (q - o) @ B
    q = L(v)
    out = q * 0
    tot = np.zeros((len(v), 1))  # hand axes: x fingers, y towards the thumb, z palm or back

    def rod_(p, ax_, t):
        ax_ = unit(np.asarray(ax_, float))
        t = np.radians(t)
        K = np.array([[0, -ax_[2], ax_[1]], [ax_[2], 0, -ax_[0]], [-ax_[1], ax_[0], 0]])
        R = np.eye(3) + np.sin(t) * K + (1 - np.cos(t)) * K @ K
        T = np.eye(4)
        T[:3, :3] = R
        T[:3, 3] = p - R @ p
        return T

    sg = -np.sign(L(J('finger-1-4'))[2]) if abs(L(J('finger-1-4'))[2]) > 0.05 else 1.0
    Ms = {'hand_r': np.eye(4)}
    for f, k in (('index', 2), ('middle', 3), ('ring', 4), ('pinky', 5), ('thumb', 1)):
        T = np.eye(4)
        for j in range(3):
            ang = (thumb if f == 'thumb' else curl)[j]
            T = T @ rod_(
                L(J('finger-%d-%d' % (k, j + 1))), (0, 1, 0) if f != 'thumb' else (-0.5, 0.35, -0.6 * sg), sg * ang
            )
            Ms['%s_0%d_r' % (f, j + 1)] = T
    for b, i in bs.items():
        w = Wt[:, i : i + 1]
        out += w * (q @ Ms[b][:3, :3].T + Ms[b][:3, 3])
        tot += w
    u, f = part('body')
    keep = (wsum[u][f] > 0.35).all(1)
    u2, f2 = np.unique(f[keep], return_inverse=True)
    ids = u[u2]
    p = (out / np.maximum(tot, 1e-6))[ids]
    f2 = f2.reshape(-1, 4)
    V, F = subdivide(p, f2, 2)
    V += normals(V, F) * 0.035
    c = V[V[:, 0] > 0.5].mean(0)
    M = np.eye(4)
    M[:3, :3] = rotation(*turn) * scale
    M[:3, 3] = np.asarray(at) - M[:3, :3] @ c
    g = cloth('glove', color, 0.8, 120, 0.4)
    P_ = lambda z: z @ M[:3, :3].T + M[:3, 3]
    mesh('hand', P_(V), F, g, {'Col': np.tile(np.array(color), (len(V), 1))})
    return M, c


def radio(wear, at=(0.12, -2.1, 5.74), turn=(90, -30, 8), sleeve=(0.075, 0.085, 0.055)):
    """Survival radio held up to the mouth."""
    M, c = hand(wear, at, turn)
    b = plastic((0.040, 0.045, 0.036), 0.5, 0.0)
    G = M.copy()
    G[:3, 3] = (M @ [c[0] - 0.08, c[1] + 0.22, c[2] - 0.16, 1])[:3]  # its long side runs across the palm
    solid(
        'radio',
        lambda p: (
            join(
                join(
                    box(p, (0, 0, 0), (0.27, 0.74, 0.155), 0.05), box(p, (0, 0.78, 0), (0.22, 0.06, 0.12), 0.04), 0.02
                ),
                rod(p, (-0.13, 0.80, 0), (-0.13, 1.00, 0), 0.055),
                0.02,
            )
            - 0.012 * (np.cos(p[0] * 60) > 0.4) * (np.abs(p[1] - 0.50) < 0.14) * (np.abs(p[0]) < 0.18)
        ),
        (-0.4, -0.9, -0.3),
        (0.4, 1.15, 0.3),
        0.014,
        b,
        G,
        color=lambda p, q: np.where((np.abs(p[1] - 0.30) < 0.035)[:, None], np.array([0.45, 0.16, 0.015]), q),
    )
    solid(
        'aerial',
        lambda p: rod(p, (0.14, 0.80, 0), (0.17, 1.75, -0.03), 0.030, 0.018),
        (0, 0.7, -0.1),
        (0.3, 1.85, 0.1),
        0.012,
        rubber(),
        G,
    )
    w = (M @ [-0.02, 0, 0, 1])[:3]
    e = w + [-1.15, 0.35, -1.5]
    f = lambda p: np.maximum(rod(p, w, e, 0.30, 0.46) - 1.6 * folds(p, 1.4, 3), -9)
    solid('sleeve', f, np.minimum(w, e) - 0.6, np.maximum(w, e) + 0.5, 0.028, cloth('sleeve', sleeve))
