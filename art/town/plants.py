"""Limbs and leaves: every tree is tubes and small quads that are shaded with the normal of the whole crown."""

import math

import bpy
import numpy as np

from common.nodes import shader
from common.scene import add, grid_faces

UP = np.array([0.0, 0.0, 1.0])


SNOW = (0.78, 0.82, 0.88)


def unit(v):
    return v / np.maximum(np.linalg.norm(v, axis=-1, keepdims=True), 1e-9)


def bend(a, b, amount, r, steps=6):
    """A path from a to b with a random bow."""
    a, b = np.array(a, float), np.array(b, float)
    t = np.linspace(0, 1, steps)[:, None]
    return a + (b - a) * t + r.normal(0, amount, 3) * np.linalg.norm(b - a) * np.sin(math.pi * t)


def on(path, share):
    """The point at a share (0 to 1) of a path."""
    steps = np.arange(len(path))
    return np.array([np.interp(share * steps[-1], steps, path[:, axis]) for axis in range(3)])


class Plant:
    """Collects limbs (tubes) and leaves (small quads that are shaded with the normal of the whole crown)."""

    def __init__(self, seed):
        self.random, self.count = np.random.default_rng(seed), 0
        self.points, self.faces, self.colours, self.normals, self.is_leaf = [], [], [], [], []

    def add(self, points, faces, colours, normals, leaf):
        self.points.append(points)
        self.faces.append(np.asarray(faces) + self.count)
        self.colours.append(colours)
        self.normals.append(normals)
        self.is_leaf.append(np.full(len(faces), leaf))
        self.count += len(points)

    def limb(self, path, start, end, colour, sides=6):
        """A tube along a path, from one radius to another."""
        path = np.asarray(path, float)
        n = len(path)
        way = unit(np.gradient(path, axis=0))
        side = unit(np.cross(way, np.where(np.abs(way[:, 2:]) > 0.9, [[1.0, 0, 0]], [UP])))
        a = np.linspace(0, 2 * math.pi, sides, endpoint=False)
        ring = side[:, None] * np.cos(a)[:, None] + np.cross(way, side)[:, None] * np.sin(a)[:, None]
        points = (path[:, None] + ring * np.linspace(start, end, n)[:, None, None]).reshape(-1, 3)
        tone = 1 + self.random.normal(0, 0.13, (n, 1, 1)) + np.zeros((n, sides, 1))
        colours = np.clip(tone.reshape(-1, 1) * colour, 0, 1)
        self.add(points, grid_faces(n, sides, True), colours, ring.reshape(-1, 3), False)

    def leaves(self, places, out, sizes, colours, along=None, narrow=0.56):
        """Diamonds at places; `out` is their shading normal, `along` the direction of their longer axis."""
        n, r = len(places), self.random
        if along is None:
            along = np.cross(out + r.normal(0, 0.5, (n, 3)), r.normal(0, 1, (n, 3)))
        along = unit(along)
        across = unit(np.cross(out + r.normal(0, 0.35, (n, 3)), along))
        s = np.asarray(sizes).reshape(-1, 1) * np.ones((n, 1))
        corners = np.stack([along * s, across * s * narrow, -along * s, -across * s * narrow], 1)
        points = (places[:, None] + corners).reshape(-1, 3)
        faces = np.arange(4 * n).reshape(-1, 4)
        self.add(points, faces, np.repeat(np.clip(colours, 0.004, 1), 4, 0), np.repeat(unit(out), 4, 0), True)

    def dress(self, n, colour, spread=0.2, accent=None, share=0.0):
        """Colours for n leaves: brightness varies, some take the accent."""
        c = np.array(colour) * (1 + self.random.normal(0, spread, (n, 1)))
        if accent is not None:
            c = np.where(
                self.random.random((n, 1)) < share, np.array(accent) * (c / np.array(colour)).mean(1, keepdims=True), c
            )
        return c

    def crown(
        self, balls, colour, leaf=(0.14, 0.29), density=400, flat=0.82, accent=None, share=0.1, snow=0.0, narrow=0.56
    ):
        """Leaves over overlapping balls (centre, radius); those hidden inside other balls are left out."""
        r = self.random
        centres, radii = np.array([b[0] for b in balls], float), np.array([b[1] for b in balls], float)
        squash, middle = np.array([1, 1, flat]), centres.mean(0)
        for k, (c, radius) in enumerate(zip(centres, radii)):
            n = int(density * radius**2)
            out = unit(r.normal(0, 1, (n, 3)))
            out = out[out[:, 2] > -0.8]
            places = c + out * radius * r.uniform(0.7, 1.07, (len(out), 1)) * squash
            gap = np.linalg.norm((places[:, None] - centres) / squash, axis=2) / radii
            gap[:, k] = 2
            seen = gap.min(1) > 0.68
            places, out = places[seen], out[seen]
            whole = unit(places - middle + (0, 0, 0.15 * radius))
            tint = self.dress(
                len(places), np.array(colour) * (1 + r.normal(0, 0.07)), 0.2, accent, share * r.uniform(0.3, 1.8)
            )
            tint *= (0.74 + 0.36 * out[:, 2:]).clip(0.45, 1.12)
            if snow:
                white = r.random((len(places), 1)) < snow * np.clip(out[:, 2:] * 1.5 + 0.15, 0, 1)
                tint = np.where(white, np.array(SNOW) * r.uniform(0.85, 1.1, (len(places), 1)), tint)
            self.leaves(places, out * 0.85 + whole * 0.5, r.uniform(*leaf, len(places)), tint, narrow=narrow)

    def build(self, name):
        """One Blender object; colours and shading normals go along as attributes."""
        mesh = bpy.data.meshes.new(name)
        mesh.from_pydata(np.concatenate(self.points).tolist(), [], np.concatenate(self.faces).tolist())
        colours = np.concatenate(self.colours)
        colours = np.column_stack([colours, np.ones(len(colours))]).astype(np.float32)
        mesh.color_attributes.new('Col', 'FLOAT_COLOR', 'POINT').data.foreach_set('color', colours.ravel())
        normals = np.concatenate(self.normals).astype(np.float32)
        mesh.attributes.new('N', 'FLOAT_VECTOR', 'POINT').data.foreach_set('vector', normals.ravel())
        mesh.materials.append(bark_material())
        mesh.materials.append(leaf_material())
        mesh.polygons.foreach_set('material_index', np.concatenate(self.is_leaf).astype(np.int32))
        mesh.polygons.foreach_set('use_smooth', np.ones(len(mesh.polygons), bool))
        return add(name, mesh)


def leaf_material():
    """Diffuse and translucent, lit with the crown's normals instead of the quads' own."""
    if 'leaf' in bpy.data.materials:
        return bpy.data.materials['leaf']
    m, g = shader('leaf')
    turning = dict(vector_type='NORMAL', convert_from='OBJECT', convert_to='WORLD')  # the normals turn with the tree
    normal, colour = g('VectorTransform', settings=turning, Vector=g.own('N', 'Vector')), g.own('Col')
    diffuse, through = g('BsdfDiffuse', Color=colour, Normal=normal), g('BsdfTranslucent', Color=colour)
    g('OutputMaterial', Surface=g('MixShader', Fac=0.27, _1=diffuse, _2=through))
    return m


def bark_material():
    if 'bark' in bpy.data.materials:
        return bpy.data.materials['bark']
    m, g = shader('bark')
    g('OutputMaterial', Surface=g('BsdfDiffuse', Color=g.own('Col')))
    return m
