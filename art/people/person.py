"""One person: skin, eyes, lashes and brows; keeps what hair, clothes and gear are fitted to."""

import numpy as np
from scipy.spatial import cKDTree

from common.tiling import step
from people import skin
from people.body import DATA, FACES, GROUPS, REST, pose, shape
from people.eyes import eye
from people.meshes import fine_bust, mesh, normals, unit
from people.strands import hair_material, strands

LASH_ROWS = (('helper-%s-eyelashes-1', 80, 0.75, 0), ('helper-%s-eyelashes-2', 170, 1.0, 0.022))  # below, above


class Person:
    """`turn` nods, tilts and turns the head by degrees; the eyes look at the point `gaze`."""

    def __init__(self, looks, turn, gaze):
        self.looks = looks
        self.unposed = shape(**looks.shape)
        self.body, self.head = pose(self.unposed, turn)
        self.rest, faces = fine_bust(REST)
        self.points, _ = fine_bust(self.body)
        self.normals = normals(self.points, faces)
        if looks.wrinkles:
            self.points -= self.normals * (skin.wrinkles(self.rest) * looks.wrinkles)[:, None]
            self.normals = normals(self.points, faces)
        self.nearest = cKDTree(self.points)
        self.paint(faces)
        lash = hair_material((0.010, 0.008, 0.007))
        for side in 'lr':
            ball = self.body[np.unique(FACES[GROUPS == 'helper-%s-eye' % side])]
            level = ball @ self.head[:3, :3]
            low, high = level.min(0), level.max(0)
            middle = self.head[:3, :3] @ ((low + high) / 2)
            eye(middle, (high - low)[0] / 2, np.array(gaze) - middle, looks.iris)
            self.lashes(side, lash)
        self.brows()

    def paint(self, faces):
        """The skin itself, and where ears, lips and beard are."""
        charts = np.zeros((len(REST), 3))
        charts[FACES.ravel(), :2] = DATA['fuv'].reshape(-1, 2)
        chart = fine_bust(charts)[0][:, :2]
        self.ears, eyelids, self.lips = (skin.mask(name, chart) for name in ('ears', 'eyelids', 'lips'))
        self.beard = skin.bearded(self.rest) * (1 - self.lips) * (1 - np.clip(self.ears * 3, 0, 1))
        colours = skin.colours(self.rest, self.looks, self.ears, eyelids, self.lips, self.beard)
        if self.looks.dirt:
            colours = self.looks.dirt(self, colours)
        rough = skin.roughness(self.rest, self.lips)
        mesh('skin', self.points, faces, skin.skin_material(), Col=colours, rough=rough, rest=self.rest)

    def lashes(self, side, material):
        """Curved hairs from the lids' edges out along the base mesh's own strips."""
        rng, out = np.random.default_rng(5), []
        ball = REST[np.unique(FACES[GROUPS == 'helper-%s-eye' % side])]
        middle = (ball.max(0) + ball.min(0)) / 2
        for strip, count, length, lift in LASH_ROWS:
            rows, along = lash_rows(FACES[GROUPS == strip % side], middle), rng.random(count)
            root, bend, tip = (between(self.body[rows[n]], along) for n in (1, 2, 4))
            tip = (
                root + (tip - root) * length * rng.uniform(0.65, 1.1, (count, 1)) + rng.normal(size=(count, 3)) * 0.006
            )
            bend = bend + self.head[:3, :3] @ (0, -0.012, -lift)
            t = np.linspace(0, 1, 7)[:, None]
            out.append(root[:, None] * (1 - t) ** 2 + 2 * bend[:, None] * t * (1 - t) + tip[:, None] * t**2)
        strands('lashes', np.concatenate(out), 0.0016 * self.looks.lashes, material, 0.9)

    def brows(self):
        """Hairs that lie on the skin: upwards beside the nose, then out along the brow."""
        form = self.looks.brows
        x, y, z = np.abs(self.rest[:, 0]), self.rest[:, 1], self.rest[:, 2]
        along = (x - 0.11) / 0.49  # 0 beside the nose, 1 at the outer end
        arch = 0.11 * np.interp(along, [0, 0.35, 0.68, 1], [0.22, 0.62, 0.90, 0.42]) * form.get('arch', 1)
        width = form.get('thick', 1) * np.interp(along, [-0.05, 0.12, 0.5, 1.02], [0.026, 0.042, 0.036, 0.010])
        above = (z - 7.475 - form.get('up', 0) - arch) / width
        dense = np.exp(-(np.abs(above) ** 2.2)) * step(-0.06, 0.22, along) * (along < 1.03) * (y < -0.8)
        roots = np.random.default_rng(11).choice(len(x), 1900, p=dense / dense.sum())
        along, above, side = along[roots], above[roots], np.sign(self.rest[roots, 0])
        out = side * np.interp(along, [0, 0.25, 1], [0.35, 0.9, 1])
        up = np.interp(along, [0, 0.2, 0.6, 1], [0.8, 0.35, 0.0, -0.45]) - 0.35 * above
        way = np.stack([out, np.full(len(out), -0.1), up], 1)
        length = np.interp(along, [0, 0.3, 1], [0.042, 0.065, 0.05])
        strands('brows', self.lying(roots, way, length), 0.0015, hair_material(self.looks.hair), 0.9)

    def lying(self, roots, way, length, steps=7):
        """Short hairs along the skin, rising from it a little at their roots."""
        rng, out = np.random.default_rng(1), self.normals[roots]
        points = [self.points[roots] + rng.normal(size=way.shape) * 0.004]
        way = unit(unit(way) + rng.normal(size=way.shape) * 0.12) @ self.head[:3, :3].T
        way = unit(way - out * (way * out).sum(1, keepdims=True))
        stride = (length * rng.uniform(0.7, 1.15, len(roots)) / (steps - 1))[:, None]
        for i in range(steps - 1):
            points.append(points[-1] + unit(way + out * 0.13 * (1 - i / steps * 1.2)) * stride)
        return np.stack(points, 1)


def lash_rows(faces, eye_middle):
    """A lash strip's points by how many edges they lie from the lid, each row from left to right."""
    ids = np.unique(faces)
    far = {i: 0 if np.linalg.norm(REST[i] - eye_middle) < 0.158 else 99 for i in ids}
    for _ in range(6):
        for face in faces:
            for a, b in zip(face, np.roll(face, 1)):
                far[a], far[b] = min(far[a], far[b] + 1), min(far[b], far[a] + 1)
    rows = {n: np.array([i for i in ids if far[i] == n]) for n in (1, 2, 4)}
    return {n: row[np.argsort(REST[row, 0])] for n, row in rows.items()}


def between(row, along):
    """Places along a row of points, 0 to 1."""
    at = np.linspace(0, 1, len(row))
    return np.stack([np.interp(along, at, axis) for axis in row.T], 1)
