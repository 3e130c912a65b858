"""Things made of small pieces, so that a ruin can be made by breaking the same pieces.

A model stands on z = 0 with its front towards -y, in metres; vessels and aircraft point their bow along +y.
"""

import math
from contextlib import contextmanager

import bpy
import numpy as np
from mathutils import Euler, Matrix, Vector

from common.paints import EDGE, RUST, material
from common.scene import add, grid_faces, sharpen


class Piece:
    """One closed little mesh; tag says how it behaves in a ruin: frame, skin, detail, ground, body or crew."""

    def __init__(self, points, faces, paint, tag, tone):
        self.points, self.faces, self.paint, self.tag, self.tone, self.soot = points, faces, paint, tag, tone, 0.0

    @property
    def middle(self):
        return (self.points.min(0) + self.points.max(0)) / 2


class Model:
    """Collects pieces; `at` moves and turns what is added inside it, `tagged` names its behaviour in a ruin."""

    def __init__(self, seed=1):
        self.pieces, self.random = [], np.random.default_rng(seed)
        self.place, self.tag = Matrix.Identity(4), 'body'

    @contextmanager
    def at(self, x=0, y=0, z=0, turn=0, pitch=0, roll=0, scale=1):
        before = self.place
        angles = Euler([math.radians(a) for a in (pitch, roll, turn)])
        self.place = before @ Matrix.Translation((x, y, z)) @ angles.to_matrix().to_4x4() @ Matrix.Scale(scale, 4)
        yield self
        self.place = before

    @contextmanager
    def tagged(self, tag):
        before, self.tag = self.tag, tag
        yield self
        self.tag = before

    def add(self, points, faces, paint, spread=0.09):
        p = np.asarray(points, float) @ np.array(self.place.to_3x3()).T + np.array(self.place.translation)
        self.pieces.append(
            Piece(p, faces, paint, self.tag, float(np.clip(1 + self.random.normal(0, spread), 0.7, 1.3)))
        )

    def block(self, x, y, z, width, length, height, paint, taper=0):
        """A box with its bottom's middle at x, y, z; taper draws the top in on all sides."""
        a, b, t = width / 2, length / 2, taper
        ring = ((-1, -1), (1, -1), (1, 1), (-1, 1))
        points = [(x + i * a, y + j * b, z) for i, j in ring] + [
            (x + i * (a - t), y + j * (b - t), z + height) for i, j in ring
        ]
        self.add(points, [(3, 2, 1, 0), (4, 5, 6, 7), (0, 1, 5, 4), (1, 2, 6, 5), (2, 3, 7, 6), (3, 0, 4, 7)], paint)

    def rod(self, start, end, radius, paint, sides=8, end_radius=None):
        """A capped cylinder or cone between two points."""
        a, b = Vector(start), Vector(end)
        turn = (b - a).to_track_quat('Z', 'Y').to_matrix()
        points = []
        for base, r in ((a, radius), (b, radius if end_radius is None else end_radius)):
            for i in range(sides):
                angle = 2 * math.pi * (i + 0.5) / sides
                points.append(base + turn @ Vector((r * math.cos(angle), r * math.sin(angle), 0)))
        faces = [(i, (i + 1) % sides, sides + (i + 1) % sides, sides + i) for i in range(sides)]
        self.add(points, faces + [tuple(range(sides - 1, -1, -1)), tuple(range(sides, 2 * sides))], paint)

    def lathe(self, outline, paint, sides=20):
        """A body of revolution about z through (radius, height) points, from the bottom up."""
        points = [
            (r * math.cos(2 * math.pi * i / sides), r * math.sin(2 * math.pi * i / sides), z)
            for r, z in outline
            for i in range(sides)
        ]
        faces = grid_faces(len(outline), sides, True)
        n = len(points)
        self.add(points, faces + [tuple(range(sides - 1, -1, -1)), tuple(range(n - sides, n))], paint)

    def prism(self, outline, x0, x1, paint):
        """A side view of (y, z) points, anticlockwise seen from +x, drawn out from x0 to x1."""
        n = len(outline)
        points = [(x0, y, z) for y, z in outline] + [(x1, y, z) for y, z in outline]
        sides = [((i + 1) % n, i, n + i, n + (i + 1) % n) for i in range(n)]
        self.add(points, sides + [tuple(range(n - 1, -1, -1)), tuple(range(n, 2 * n))], paint)

    def loft(self, rings, paint):
        """Closed rings of equal length joined to a skin, capped at both ends."""
        n = len(rings[0])
        points = [p for ring in rings for p in ring]
        last = len(points) - n
        self.add(
            points,
            grid_faces(len(rings), n, True) + [tuple(range(n - 1, -1, -1)), tuple(range(last, last + n))],
            paint,
        )

    def build(self, name, edge=EDGE, rust=RUST):
        """One Blender object with all pieces; tone and soot go along as attributes of the faces.

        edge: the width in metres of the worn, light paint along every edge; rust: the colour of burnt steel.
        """
        points, faces, paints, tones, soots, order = [], [], [], [], [], []
        for piece in self.pieces:
            if piece.paint not in order:
                order.append(piece.paint)
            offset = len(points)
            points += [tuple(p) for p in piece.points]
            faces += [tuple(offset + i for i in face) for face in piece.faces]
            paints += [order.index(piece.paint)] * len(piece.faces)
            tones += [piece.tone] * len(piece.faces)
            soots += [piece.soot] * len(piece.faces)
        mesh = bpy.data.meshes.new(name)
        mesh.from_pydata(points, [], faces)
        for paint in order:
            mesh.materials.append(material(paint, any(soots), edge, rust))
        mesh.polygons.foreach_set('material_index', paints)
        mesh['smooth'] = 32.0
        sharpen(mesh)
        for key, values in (('tone', tones), ('soot', soots)):
            mesh.attributes.new(key, 'FLOAT', 'FACE').data.foreach_set('value', values)
        return add(name, mesh)

    def points(self):
        return np.concatenate([piece.points for piece in self.pieces])
