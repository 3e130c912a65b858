"""A light mesh builder for painted models: flat pieces, each with the name of its paint and its own patch in one texture."""

import math

import numpy as np


class Shell:
    def __init__(self):
        self.faces = []  # (corners n x 3, normals n x 3, paint)

    def face(self, corners, paint, normals=None):
        p = np.asarray(corners, float)
        if normals is None:
            n = sum(np.cross(p[i] - p[0], p[i + 1] - p[0]) for i in range(1, len(p) - 1))
            if np.linalg.norm(n) < 1e-6:
                return  # no area
            normals = np.tile(n / np.linalg.norm(n), (len(p), 1))
        self.faces.append((p, np.asarray(normals, float), paint))

    def box(self, x0, x1, y0, y1, z0, z1, paint, top=None, taper=0.0, bottom=False):
        """An upright box; taper narrows its top on every side."""
        t = taper
        a = [(x0, y0, z0), (x1, y0, z0), (x1, y1, z0), (x0, y1, z0)]
        b = [(x0 + t, y0 + t, z1), (x1 - t, y0 + t, z1), (x1 - t, y1 - t, z1), (x0 + t, y1 - t, z1)]
        for i in range(4):
            self.face([a[i], a[(i + 1) % 4], b[(i + 1) % 4], b[i]], paint)
        self.face(b, top or paint)
        if bottom:
            self.face(a[::-1], paint)

    def turned_box(self, centre, length, width, z0, z1, degrees, paint, top=None, taper=0.0):
        """A box whose length points along a compass heading."""
        start = len(self.faces)
        self.box(-width / 2, width / 2, -length / 2, length / 2, z0, z1, paint, top, taper)
        self.turn(start, centre, degrees)

    def turn(self, start, centre, degrees):
        """Turns all faces from index `start` about z by a compass heading and moves them to a centre."""
        a = -math.radians(degrees)
        m = np.array([[math.cos(a), -math.sin(a), 0], [math.sin(a), math.cos(a), 0], [0, 0, 1]])
        for i in range(start, len(self.faces)):
            p, n, paint = self.faces[i]
            self.faces[i] = (p @ m.T + [centre[0], centre[1], 0], n @ m.T, paint)

    def smooth(self, start=0, degrees=45):
        """Rounds the shading between neighbouring faces that meet at less than the given angle."""
        at, limit = {}, math.cos(math.radians(degrees))
        for p, n, _ in self.faces[start:]:
            for c in p:
                at.setdefault(tuple(np.round(c, 3)), []).append(n[0])
        for i in range(start, len(self.faces)):
            p, n, paint = self.faces[i]
            m = np.array([sum(o for o in at[tuple(np.round(c, 3))] if o @ n[0] > limit) for c in p])
            self.faces[i] = (p, m / np.linalg.norm(m, axis=1, keepdims=True), paint)

    def tube(self, a, b, r, paint, sides=8, r2=None, caps=True):
        """A round bar, or a cone, from a to b."""
        a, b = np.asarray(a, float), np.asarray(b, float)
        r2 = r if r2 is None else r2
        d = (b - a) / np.linalg.norm(b - a)
        u = np.cross(d, (0, 0, 1) if abs(d[2]) < 0.9 else (1, 0, 0))
        u /= np.linalg.norm(u)
        v = np.cross(d, u)
        ring = [math.cos(2 * math.pi * i / sides) * u + math.sin(2 * math.pi * i / sides) * v for i in range(sides)]
        for i in range(sides):
            p, q = ring[i], ring[(i + 1) % sides]
            self.face([a + p * r, a + q * r, b + q * r2, b + p * r2], paint, [p, q, q, p])
        if caps:
            self.face([b + p * r2 for p in ring], paint)
            self.face([a + p * r for p in ring[::-1]], paint)

    def dome(self, centre, r, paint, sides=12, rings=4, low=-0.35):
        """A ball whose lowest part is cut off, as radar covers are."""
        c = np.asarray(centre, float)
        tilt = np.linspace(math.asin(low), math.pi / 2 * 0.97, rings + 1)
        n = [
            [
                np.array([math.cos(t) * math.cos(a), math.cos(t) * math.sin(a), math.sin(t)])
                for a in np.linspace(0, 2 * math.pi, sides + 1)
            ]
            for t in tilt
        ]
        for i in range(rings):
            for j in range(sides):
                q = [n[i][j], n[i][j + 1], n[i + 1][j + 1], n[i + 1][j]]
                self.face([c + r * k for k in q], paint, q)

    def loft(self, rows, paint, smooth=True, flip=False):
        """Skin over sections of equally many points; shading runs smoothly from section to section."""
        P = np.asarray(rows, float)
        a, b, c, d = P[:-1, :-1], P[1:, :-1], P[1:, 1:], P[:-1, 1:]
        n = np.cross(c - a, d - b) * (-1 if flip else 1)
        n /= np.maximum(np.linalg.norm(n, axis=-1, keepdims=True), 1e-9)
        for i in range(len(n)):
            for k in range(n.shape[1]):
                lo = n[i, k] + n[max(i - 1, 0), k]
                hi = n[i, k] + n[min(i + 1, len(n) - 1), k]
                lo, hi = (v / max(np.linalg.norm(v), 1e-9) if smooth else n[i, k] for v in (lo, hi))
                q, m = [a[i, k], b[i, k], c[i, k], d[i, k]], [lo, hi, hi, lo]
                if np.linalg.norm(np.cross(q[2] - q[0], q[3] - q[1])) < 1e-4:
                    continue
                self.face(q[::-1] if flip else q, paint if isinstance(paint, str) else paint[k], m[::-1] if flip else m)


def patches(faces, density, width, pad=1):
    """Gives each face its own rectangle in a texture `width` pixels wide. Returns the texture's height and, per face,
    (x, y, w, h, origin, across, up): the patch in pixels and the directions in space of its two axes."""
    out, sizes = [], []
    for p, n, paint in faces:
        m = n.mean(0)
        m = m / max(np.linalg.norm(m), 1e-9)
        across = np.cross((0, 0, 1), m) if abs(m[2]) < 0.95 else np.array([1.0, 0, 0])
        across /= np.linalg.norm(across)
        up = np.cross(m, across)
        k = density(paint) if callable(density) else density
        u, v = p @ across, p @ up
        origin = p[0] + (u.min() - u[0]) * across + (v.min() - v[0]) * up
        size = (max(2, math.ceil((u.max() - u.min()) * k)), max(2, math.ceil((v.max() - v.min()) * k)))
        if size[0] > width - 2 * pad:
            size = (width - 2 * pad, size[1])
        out.append([0, 0, *size, origin, across * max(u.max() - u.min(), 1e-6), up * max(v.max() - v.min(), 1e-6)])
        sizes.append(size)
    x = y = row = 0
    for i in sorted(range(len(out)), key=lambda i: (-sizes[i][1], -sizes[i][0])):
        w, h = sizes[i][0] + 2 * pad, sizes[i][1] + 2 * pad
        if x + w > width:
            x, y, row = 0, y + row, 0
        out[i][0], out[i][1] = x + pad, y + pad
        x += w
        row = max(row, h)
    return y + row, out


def face_uv(face, patch, width, height):
    """Texture coordinates (0..1, v down as in glTF) of a face's corners within its patch."""
    p = face[0]
    x, y, w, h, origin, across, up = patch
    s = (p - origin) @ across / (across @ across)
    t = (p - origin) @ up / (up @ up)
    return np.stack([(x + np.clip(s, 0, 1) * w) / width, (y + (1 - np.clip(t, 0, 1)) * h) / height], -1)
