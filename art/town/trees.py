"""The 18 tree kinds: palms, broadleaf trees and conifers in their summer, autumn and winter dress.

A tree stands with the foot of its trunk on the origin, in metres.
"""

import math

import bpy
import numpy as np

from common.scene import add, grid_faces

UP = np.array([0.0, 0.0, 1.0])
SNOW = (0.78, 0.82, 0.88)
BROWN_BARK, GREY_BARK, RED_BARK = (0.15, 0.105, 0.07), (0.25, 0.22, 0.18), (0.30, 0.145, 0.075)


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


def shader(name):
    """An empty material and short ways to add a node and a link."""
    m = bpy.data.materials.new(name)
    m.use_nodes = True
    m.node_tree.nodes.clear()
    return m, lambda kind: m.node_tree.nodes.new('ShaderNode' + kind), m.node_tree.links.new


def attribute(node, name, output):
    a = node('Attribute')
    a.attribute_name = name
    return a.outputs[output]


def leaf_material():
    """Diffuse and translucent, lit with the crown's normals instead of the quads' own."""
    if 'leaf' in bpy.data.materials:
        return bpy.data.materials['leaf']
    m, node, link = shader('leaf')
    diffuse, through, mix = node('BsdfDiffuse'), node('BsdfTranslucent'), node('MixShader')
    turn = node('VectorTransform')  # the normals turn with the tree
    turn.vector_type, turn.convert_from, turn.convert_to = 'NORMAL', 'OBJECT', 'WORLD'
    link(attribute(node, 'N', 'Vector'), turn.inputs[0])
    link(turn.outputs[0], diffuse.inputs['Normal'])
    for s in (diffuse, through):
        link(attribute(node, 'Col', 'Color'), s.inputs[0])
    mix.inputs[0].default_value = 0.27
    link(diffuse.outputs[0], mix.inputs[1])
    link(through.outputs[0], mix.inputs[2])
    link(mix.outputs[0], node('OutputMaterial').inputs[0])
    return m


def bark_material():
    if 'bark' in bpy.data.materials:
        return bpy.data.materials['bark']
    m, node, link = shader('bark')
    diffuse = node('BsdfDiffuse')
    link(attribute(node, 'Col', 'Color'), diffuse.inputs[0])
    link(diffuse.outputs[0], node('OutputMaterial').inputs[0])
    return m


# Kinds


def oak(p, colour, accent=None, share=0.1, height=11.5, radius=4.7):
    """A broad, lumpy crown on heavy limbs."""
    r = p.random
    fork = np.array([r.normal(0, 0.25), r.normal(0, 0.25), height * 0.34])
    p.limb(bend((0, 0, -0.2), fork, 0.05, r), 0.46, 0.32, BROWN_BARK, 9)
    balls = [((0, 0, height * 0.69), radius * 0.52)]
    for i in range(17):
        a, u = 2.4 * i + r.normal(0, 0.35), r.uniform(-0.5, 1)
        d = radius * 0.75 * math.sqrt(max(0.06, 1 - 0.75 * u * u)) * r.uniform(0.8, 1.14)
        c = np.array([d * math.cos(a), d * math.sin(a), height * (0.62 + 0.24 * u)])
        balls.append((c, radius * r.uniform(0.22, 0.40)))
        p.limb(bend(fork, c, 0.08, r), 0.19, 0.05, BROWN_BARK)
    p.crown(balls, colour, accent=accent, share=share)


def poplar(p, colour, accent=None, share=0.1, height=16.0, radius=1.9):
    """A slim column of upright branches."""
    r = p.random
    p.limb(bend((0, 0, -0.2), (0, 0, height * 0.9), 0.01, r, 9), 0.30, 0.05, GREY_BARK, 8)
    balls = []
    for i in range(24):
        t = i / 23
        wide = radius * math.sin(math.pi * (0.12 + 0.83 * t) ** 0.8) ** 0.8
        a, d = 2.4 * i + r.normal(0, 0.3), wide * r.uniform(0.35, 0.62)
        c = np.array([d * math.cos(a), d * math.sin(a), height * (0.17 + 0.77 * t)])
        balls.append((c, max(0.45, wide * r.uniform(0.5, 0.72))))
        p.limb(bend((0, 0, c[2] - 1.6), c, 0.05, r, 4), 0.07, 0.03, GREY_BARK, 5)
    p.crown(balls, colour, (0.14, 0.28), 420, 1.35, accent, share)


def spruce(p, colour, snow=0.0, height=17.0, radius=3.9):
    """Whorls of drooping branches, shorter and shorter towards the tip."""
    r = p.random
    p.limb([(0, 0, z) for z in np.linspace(-0.2, height, 12)], 0.30, 0.03, BROWN_BARK, 8)
    z, angle = 1.3, 0.0
    while z < height - 0.25:
        rest = 1 - z / height
        reach = radius * rest**0.85 * r.uniform(0.78, 1.12)
        count = max(5, int(13 * rest**0.4))
        for k in range(count):
            a = angle + 2 * math.pi * k / count + r.normal(0, 0.12)
            spruce_branch(p, z + r.normal(0, 0.1), a, max(0.22, reach * r.uniform(0.78, 1.1)), colour, snow)
        angle += 0.5 + r.uniform(0, 0.3)
        z += 0.40 + 0.50 * rest
    p.leaves(np.array([(0, 0, height + 0.15)]), UP[None], [0.4], np.array([colour]), UP[None], 0.3)


def spruce_branch(p, z, a, reach, colour, snow):
    r = p.random
    n = int(14 + 26 * reach)
    t = r.uniform(0.12, 1, n) ** 0.75
    way = np.array([math.cos(a), math.sin(a), 0])
    side = np.array([-way[1], way[0], 0])
    spray = r.uniform(-1, 1, n) * (0.10 + 0.30 * reach * np.sin(math.pi * np.clip(t, 0, 0.97)) ** 0.7)
    drop = -0.38 * reach * t**1.4 + 0.12 * reach * t**4 - np.abs(spray) * 0.3
    places = way * (t * reach)[:, None] + side * spray[:, None] + UP * (z + drop + r.normal(0, 0.05, n))[:, None]
    out = way * 0.62 + side * (spray * 0.9)[:, None] + UP * r.uniform(0.35, 0.8, (n, 1))
    tint = p.dress(n, colour, 0.16) * (0.45 + 0.85 * t[:, None])
    if snow:
        white = r.random(n) < snow * np.clip(0.35 + t, 0, 1)
        tint[white] = np.array(SNOW) * r.uniform(0.86, 1.08, (white.sum(), 1))
        places[white] += UP * 0.07
        out[white] += UP * 0.6
    along = way + side * np.sign(spray)[:, None] * 0.55 - UP * 0.3
    p.leaves(places, out, r.uniform(0.20, 0.36, n), tint, along, 0.42)


def pine(p, colour, snow=0.0, height=14.5):
    """A tall reddish trunk that carries flat clouds of needles."""
    r = p.random
    top = np.array([r.normal(0, 0.7), r.normal(0, 0.7), height * 0.93])
    trunk = bend((0, 0, -0.2), top, 0.025, r, 12)
    p.limb(trunk[:6], 0.34, 0.26, BROWN_BARK, 9)
    p.limb(trunk[5:], 0.26, 0.08, RED_BARK, 8)
    balls = [(top + (0, 0, 0.1), 1.25)]
    for i in range(17):
        t = 0.46 + 0.5 * (i + 0.5) / 17
        start = on(trunk, t)
        a = 2.4 * i + r.normal(0, 0.4)
        reach = (0.7 + 3.4 * math.sin(math.pi * (1.05 - t) ** 0.75)) * r.uniform(0.55, 1.0)
        c = start + np.array([reach * math.cos(a), reach * math.sin(a), r.uniform(0.1, 0.9)])
        p.limb(bend(start, c, 0.08, r, 5), 0.10, 0.03, RED_BARK, 5)
        balls.append((c, r.uniform(0.75, 1.3)))
        if reach > 1.8:
            balls.append((start + (c - start) * 0.55 + (0, 0, 0.15), r.uniform(0.55, 0.85)))
    for _ in range(4):  # dead branches below the crown
        a, z = r.uniform(0, 6.3), r.uniform(0.2, 0.42) * height
        p.limb(bend((0, 0, z), (1.1 * math.cos(a), 1.1 * math.sin(a), z + 0.2), 0.08, r, 3), 0.05, 0.02, GREY_BARK, 4)
    p.crown(balls, colour, (0.15, 0.30), 620, 0.55, (0.17, 0.19, 0.07), 0.15, snow, 0.3)


def acacia(p, colour, height=7.8, radius=5.4):
    """An umbrella: limbs that fork near the ground and carry one flat roof of leaves."""
    r = p.random
    fork = np.array([0.2, -0.1, 1.7])
    p.limb(bend((0, 0, -0.2), fork, 0.08, r), 0.30, 0.24, BROWN_BARK, 8)
    balls = []
    for i in range(38):
        d, a = radius * math.sqrt((i + 0.6) / 38) * 0.88, 2.4 * i + r.normal(0, 0.3)
        c = np.array([d * math.cos(a), d * math.sin(a) * 0.9, height - 0.4 - 0.032 * d * d + r.normal(0, 0.10)])
        balls.append((c, r.uniform(0.6, 1.15)))
        if i % 3 == 1:
            knee = fork + (c - fork) * (0.5, 0.5, 0.62)
            branch = np.concatenate([bend(fork, knee, 0.06, r, 4), bend(knee, c, 0.06, r, 4)[1:]])
            p.limb(branch, 0.13, 0.03, BROWN_BARK, 5)
    p.crown(balls, colour, (0.10, 0.21), 560, 0.26, (0.30, 0.27, 0.10), 0.16)


def shrub(p, colour):
    """Dry twigs with few leaves, grass round its foot."""
    r = p.random
    balls = []
    for i in range(15):
        a, d = 2.4 * i + r.normal(0, 0.3), 1.9 * math.sqrt((i + 0.3) / 15)
        c = np.array([d * math.cos(a), d * math.sin(a), 1.75 - 0.25 * d * d + r.normal(0, 0.25)])
        balls.append((c, r.uniform(0.5, 0.9)))
        for _ in range(4):
            p.limb(bend((0, 0, -0.1), c + r.normal(0, 0.4, 3), 0.1, r, 4), 0.05, 0.02, GREY_BARK, 4)
    p.crown(balls, colour, (0.10, 0.22), 330, 0.85, (0.36, 0.29, 0.14), 0.3)
    n = 260
    a, d = r.uniform(0, 6.3, n), 2.4 * np.sqrt(r.random(n))
    places = np.column_stack([d * np.cos(a), d * np.sin(a), r.uniform(0.05, 0.3, n)])
    sizes, straw, stalks = r.uniform(0.14, 0.32, n), p.dress(n, (0.34, 0.29, 0.14)), UP + r.normal(0, 0.35, (n, 3))
    p.leaves(places, np.tile(UP, (n, 1)), sizes, straw, stalks, 0.2)


def bare(p, start, way, length, thick, level, colour, spread, droop, snow):
    """A branch and its smaller branches, down to the twigs."""
    r = p.random
    end = start + way * length
    path = bend(start, end, 0.05, r, 5 if level > 2 else 3)
    p.limb(path, thick, thick * 0.66, colour, 7 if level > 3 else 4)
    if snow and abs(way[2]) < 0.86 and r.random() < snow:
        p.limb(path + UP * thick * 0.55, thick * 0.8, thick * 0.55, SNOW, 5 if level > 3 else 3)
    if level == 0:
        return
    turn = r.uniform(0, 6.3)
    for k in range(3 if level < 4 else 4):
        side = unit(np.cross(way, r.normal(0, 1, 3) if k else UP + 0.01))
        a = turn + k * 2.2
        side = side * math.cos(a) + np.cross(way, side) * math.sin(a)
        new = unit(way + side * spread * r.uniform(0.7, 1.25) + UP * (0.16 if level > 1 else -droop))
        at = path[-1] if k < 2 else path[len(path) // 2]
        shorter, thinner = length * r.uniform(0.62, 0.84), max(0.024, thick * (0.64 if k < 2 else 0.5))
        bare(p, at, new, shorter, thinner, level - 1, colour, spread, droop, snow)


def bare_oak(p):
    bare(p, np.array([0, 0, -0.2]), unit(np.array([0.03, 0.02, 1])), 3.5, 0.46, 6, (0.20, 0.155, 0.12), 0.80, 0.05, 0.7)


def bare_birch(p):
    """White stem with dark marks, fine hanging twigs."""
    r = p.random
    stem = bend((0, 0, -0.2), (r.normal(0, 0.4), r.normal(0, 0.4), 13.0), 0.02, r, 30)
    p.limb(stem, 0.24, 0.05, (0.66, 0.64, 0.60), 8)
    for i in (1, 4, 6, 9, 13, 16, 20):  # dark rings in the bark
        p.limb([stem[i], stem[i] + UP * 0.13], 0.255 - 0.0060 * i, 0.255 - 0.0060 * i, (0.06, 0.055, 0.05), 8)
    for i in range(26):
        t = 0.26 + 0.70 * i / 26
        a = 2.4 * i + r.normal(0, 0.3)
        way = unit(np.array([math.cos(a), math.sin(a), 1.25]))
        length, thick = 1.9 * (1.12 - t) + 0.35, 0.075 * (1.25 - t)
        bare(p, stem[int(t * 29)], way, length, thick, 3, (0.34, 0.26, 0.21), 0.62, 0.75, 0.45)


def palm_head(p, top, fronds, length, colour, lift=1.15, dead=3, nuts=True):
    """Arching fronds with leaflets on both sides, dead ones hanging, nuts between them."""
    r = p.random
    for i in range(fronds + dead):
        withered = i >= fronds
        a = 2.4 * i + r.normal(0, 0.16)
        rise = -0.9 if withered else lift - 1.65 * (i / fronds) ** 0.9 + r.normal(0, 0.08)
        n, size = 26, length * (0.62 if withered else r.uniform(0.85, 1.1))
        t = np.linspace(0, 1, n)
        pitch = rise - (1.5 if not withered else 0.5) * t**1.25
        steps = np.column_stack([np.cos(pitch) * math.cos(a), np.cos(pitch) * math.sin(a), np.sin(pitch)]) * size / n
        path = top + np.cumsum(steps, 0)
        shade = (0.30, 0.21, 0.10) if withered else np.array(colour) * r.uniform(0.82, 1.2)
        p.limb(path[::3], 0.055, 0.018, np.array(shade) * (1.5, 1.35, 1.2), 4)
        side = np.array([-math.sin(a), math.cos(a), 0])
        for s in (-1, 1):
            blade = 0.235 * length * np.sin(math.pi * (0.10 + 0.86 * t)) ** 0.55
            sag = 0.85 if withered else 0.42
            along = unit(side * s + unit(steps) * 0.65 - UP * sag)
            places = path + along * blade[:, None] * 0.5
            out = np.tile(unit(side * s * 0.5 + UP * 0.35), (n, 1))
            tint = p.dress(n, shade, 0.13) * (0.78 + 0.35 * t[:, None])
            p.leaves(places, out, blade * 0.62, tint, along, 0.17)
    for i in range(7 if nuts else 0):
        a = r.uniform(0, 6.3)
        c = top + (0.3 * math.cos(a), 0.3 * math.sin(a), r.uniform(-0.5, -0.15))
        p.limb([c - UP * 0.16, c - UP * 0.08, c + UP * 0.08, c + UP * 0.16], 0.15, 0.15, (0.27, 0.20, 0.07), 6)


def palm_trunk(p, lean, height, thick=0.21):
    """A ringed trunk that leans out and rises again; returns its top."""
    t = np.linspace(0, 1, 30)
    path = np.column_stack([lean[0] * np.sin(t * 1.45), lean[1] * np.sin(t * 1.45), -0.15 + height * t])
    p.limb(path[:3], thick * 1.75, thick * 1.05, (0.24, 0.20, 0.15), 9)
    p.limb(path[2:], thick * 1.05, thick * 0.72, (0.31, 0.265, 0.205), 8)
    return path[-1]


PALM_GREEN = (0.135, 0.205, 0.045)


def tall_palm(p):
    palm_head(p, palm_trunk(p, (3.6, 0.8), 14.2), 21, 3.9, PALM_GREEN)


def medium_palm(p):
    palm_head(p, palm_trunk(p, (0.9, -0.5), 9.6, 0.24), 23, 3.9, (0.115, 0.185, 0.045))


def young_palm(p):
    palm_head(p, palm_trunk(p, (0.1, 0.1), 1.5, 0.30), 19, 3.5, (0.15, 0.235, 0.05), 1.3, 2, False)


def twin_palm(p):
    palm_head(p, palm_trunk(p, (2.7, 0.9), 12.0, 0.19), 19, 3.5, PALM_GREEN)
    palm_head(p, palm_trunk(p, (-2.5, -0.6), 9.4, 0.19), 18, 3.4, (0.125, 0.20, 0.045))


OAK_GREEN, POPLAR_GREEN, SPRUCE_GREEN, PINE_GREEN = (
    (0.105, 0.175, 0.038),
    (0.135, 0.21, 0.05),
    (0.084, 0.134, 0.048),
    (0.115, 0.165, 0.055),
)
KINDS = {
    'Palm1': (tall_palm,),
    'Palm2': (medium_palm,),
    'Palm3': (young_palm,),
    'Palm4': (twin_palm,),
    'Tree1': (spruce, SPRUCE_GREEN),
    'Tree2': (pine, PINE_GREEN),
    'Tree3': (oak, OAK_GREEN, (0.17, 0.21, 0.05)),
    'Tree4': (poplar, POPLAR_GREEN),
    'Tree5': (acacia, (0.165, 0.195, 0.062)),
    'Tree6': (shrub, (0.25, 0.225, 0.105)),
    'Tree7': (oak, (0.50, 0.17, 0.025), (0.58, 0.31, 0.04), 0.3),
    'Tree8': (oak, (0.54, 0.33, 0.04), (0.30, 0.27, 0.055), 0.25),
    'Tree9': (poplar, (0.62, 0.44, 0.055), (0.36, 0.34, 0.07), 0.2),
    'Tree10': (oak, (0.29, 0.095, 0.035), (0.42, 0.17, 0.035), 0.25),
    'Tree11': (spruce, SPRUCE_GREEN, 0.62),
    'Tree12': (pine, PINE_GREEN, 0.85),
    'Tree13': (bare_oak,),
    'Tree14': (bare_birch,),
}


def town_tree(name):
    """The plant called name. Kinds of one species in other seasons differ in growth too."""
    plant = Plant(list(KINDS).index(name) + 11)
    make, *dress = KINDS[name]
    make(plant, *dress)
    return plant
