"""Garments cut from the distance to the posed body: so everything fits everybody by itself."""

import numpy as np
from scipy.ndimage import gaussian_filter, map_coordinates
from scipy.spatial import cKDTree
from skimage.measure import marching_cubes

from common.sculpt import shared
from common.tiling import bell
from people.body import BONES, WEIGHTS, frame, joint, moved
from people.meshes import above, grid, mesh, normals, subdivide, thicken
from people.shapes import folds, outline, xyz

LOW, HIGH, CELL = np.array((-2.9, -1.9, 3.9)), np.array((2.9, 1.5, 6.9)), 0.07  # where distances are known


def lattice_points(low, high, step):
    axes = [np.arange(a, b + step, step) for a, b in zip(low, high)]
    return np.stack(np.meshgrid(*axes, indexing='ij'), -1)


def sculpted(name, shape, low, high, step, material, at=None, paint=None, even=2):
    """A distance function's surface as an object, set at a matrix; `paint` gives the colours of its points."""
    points, faces, _, _ = marching_cubes(shape(lattice_points(low, high, step)), 0, spacing=(step,) * 3)
    points = points + np.array(low)
    colours = paint(points) if paint else np.tile(material['colour'], (len(points), 1))
    thing = mesh(name, points if at is None else moved(points, at), faces[:, ::-1], material, Col=colours)
    smooth = thing.modifiers.new('even', 'SMOOTH')
    smooth.iterations, smooth.factor = even, 0.5
    return thing


def distances(person):
    """How far the points round the trunk lie outside the skin, negative inside it."""
    ids, faces = above(2.6)
    trunk = WEIGHTS[ids, BONES['head']][faces].max(1) < 0.45
    skin, faces = subdivide(person.body[ids], faces[trunk], 2)
    used = np.unique(faces)
    skin, out = skin[used], normals(skin, faces)[used]
    p = lattice_points(LOW, HIGH, CELL)
    far, i = cKDTree(skin).query(p, k=4, workers=3)
    nearest, rise = far[..., 0], ((p[..., None, :] - skin[i]) * out[i]).sum(-1).mean(-1)
    beside = np.abs(rise) < nearest * 0.3  # the skin ends there: its direction tells little
    return np.sign(rise) * np.where(beside, nearest, np.maximum(np.abs(rise), nearest * 0.9))


class Wear:
    """What one person wears. Gear for the head is placed in its own frame: the eyes' height is z = 0, the forehead
    y = -1."""

    def __init__(self, person):
        self.person = person
        self.head = person.head @ frame((0, -0.55, 7.284))
        self.neck = joint(person.body, 'neck')
        far = distances(person)
        self.loose, self.tight = gaussian_filter(far, 1.6), gaussian_filter(far, 0.55)

    def off_skin(self, p, tight=False):
        """How far points lie off the skin, as loose cloth takes its form or a tight one."""
        field = self.tight if tight else self.loose
        return map_coordinates(field, xyz((p - LOW) / CELL), order=1, mode='nearest')

    def on_head(self, name, shape, low, high, step, material, **more):
        return sculpted(name, shape, low, high, step, material, self.head, **more)

    def top(self, material, thick=0.06, creases=1.0, back=0.12, drop=0.42, seed=0.0, tight=False):
        """Covers trunk and arms. Its edge lies `back` above the neck's joint, in front `drop` lower."""

        def shape(p):
            x, y, z = xyz(p - self.neck)
            edge = back - drop * np.clip(np.cos(np.arctan2(x, -y)), -0.3, 1)
            return shared(self.off_skin(p, tight) - thick - creases * folds(p, 1, seed) + 0.03, z - edge, 0.05)

        sculpted('top', shape, (-2.85, -1.85, 4.1), (2.85, 1.3, 6.3), 0.028, material)

    def patch(
        self,
        name,
        material,
        corners,
        off,
        thick,
        *,
        rounding=0.02,
        creases=0.6,
        seed=0.0,
        fine=0.020,
        mirror=True,
        back=False,
        shoulder=False,
    ):
        """A flat piece laid on the chest by its outline in x and z; `back` lets it run on over the back. On a shoulder
        the outline is seen from above."""
        corners = np.array(corners, float)
        (left, low), (right, high) = corners.min(0) - 0.1, corners.max(0) + 0.1
        if mirror:
            right = np.abs(corners[:, 0]).max() + 0.1
            left = -right
        start, end = (
            ((left, low, 4.6), (right, high, 6.6))
            if shoulder
            else ((left, -1.95, low), (right, 1.2 if back else 0.15, high))
        )

        def shape(p):
            x, y, z = xyz(p)
            flat = outline(np.abs(x) if mirror else x, y if shoulder else z, corners, rounding)
            return shared(np.abs(self.off_skin(p) - off - creases * folds(p, 1, seed) + 0.03) - thick, flat, 0.02)

        sculpted(name, shape, start, end, fine, material)

    def zipper(self, material, top=5.9, x=0.0, off=0.10):
        corners = [(x - 0.020, 4.0), (x + 0.020, 4.0), (x + 0.020, top), (x - 0.020, top)]
        self.patch('zip', material, corners, off, 0.022, rounding=0, fine=0.013, mirror=False)

    def drape(self, material, angles, top, width, off, thick, *, light=1.08, lift=0.0, spread=0.0, seam=True, steps=22):
        """A leaf of cloth round the neck: it starts at angles (0 in front) and heights, and runs down for a width. `off`
        is its distance from the skin at its start and end, `lift` how far it bulges between, `spread` how far it turns
        outwards on its way."""
        angles, top, width = np.broadcast_arrays(np.asarray(angles, float), top, width)

        def place(r, angle, z):
            return np.stack([np.sin(angle) * r + self.neck[0], self.neck[1] - np.cos(angle) * r, z], -1)

        def gap(r, z):
            return self.off_skin(place(r, angle, z), tight=True)

        angle, r, z, rows = angles, np.full(len(angles), 1.9), top, []
        for _ in range(60):  # from outside in to the neck
            r = np.maximum(r - 0.6 * (gap(r, z) - off[0]), 0.15)
        for i in range(steps):
            rows.append(place(r + lift * np.sin(np.pi * i / (steps - 1)), angle, z))
            out, up = gap(r + 0.03, z) - gap(r - 0.03, z), gap(r, z + 0.03) - gap(r, z - 0.03)
            steep = np.hypot(out, up) + 1e-6
            out, up = out / steep, up / steep
            r, z = r + up * width / (steps - 1), z - out * width / (steps - 1)
            angle = angle + spread / steps
            for _ in range(3):
                short = off[0] + (off[1] - off[0]) * (i + 1) / steps - gap(r, z)
                r, z = r + out * short, z + up * short
        points = np.stack(rows, 1).reshape(-1, 3)
        along = np.tile(np.linspace(0, 1, steps), len(angles))
        shade = 1 - 0.45 * seam * bell(along - 0.86, 0.03) - 0.25 * (along > 0.985)
        colours = np.array(material['colour']) * light * shade[:, None]
        leaf = mesh('leaf', points, grid(len(angles), steps), material, Col=colours)
        thicken(leaf, thick)
        edge = leaf.modifiers.new('edge', 'BEVEL')
        edge.width, edge.segments, edge.limit_method, edge.angle_limit = thick * 0.35, 2, 'ANGLE', 1.0

    def collar(
        self,
        material,
        up=0.38,
        drop=0.50,
        wide=0.32,
        point=0.20,
        gap=0.14,
        spread=0.26,
        off=(0.07, 0.11),
        light=1.08,
        thick=0.024,
        lift=0.05,
    ):
        """A folded collar, open in front by the angle `gap`, its points longer than the rest; and the band inside it."""
        angles = np.linspace(gap, 2 * np.pi - gap, 141)
        top = self.neck[2] + up - drop * ((1 + np.cos(angles)) / 2) ** 1.6
        from_end = np.minimum(angles, 2 * np.pi - angles) - gap
        turn = bell(from_end, 0.5) * spread * np.where(angles < np.pi, 1, -1)
        width = wide + point * np.exp(-from_end / 0.42)
        self.drape(material, angles, top, width, off, thick, light=light, lift=lift, spread=turn)
        self.drape(material, angles, top, 0.36, (0.035, 0.035), 0.02, light=light * 0.8, seam=False)
