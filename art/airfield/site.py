"""One mesh of many boxes, tubes and sheets on the airfield, placed by (right of the runway, along it, height)."""

import math

from common.nodes import Graph
from common.scene import grid_faces, mesh, principled


def grime(name, clean, dirty, scale=0.35, rough=0.8, streak=True, metal=0.0):
    """Paint with blotches, and with rain streaks down the walls."""
    m = principled(name, clean, rough, metal)
    g = Graph(m.node_tree)
    place = g('TexCoord', 'Object')
    blotch = g('TexNoise', Vector=place, Scale=scale, Detail=8, Roughness=0.65)
    runs = g('TexNoise', Vector=g('Mapping', Vector=place, Scale=(1, 1, 0.07 if streak else 1)), Scale=3.2, Detail=5)
    colour = g.mix(dirty, clean, g.ramp(g.math('MULTIPLY', blotch, runs), 0.14, 0.40))
    g.tree.links.new(colour, m.node_tree.nodes['Principled BSDF'].inputs['Base Color'])
    return m


class Site:
    """Collects pieces; paints are given by name."""

    def __init__(self, paints):
        self.paints, self.points, self.faces, self.used = paints, [], [], []

    def add(self, points, faces, paint):
        first = len(self.points)
        self.points += [tuple(p) for p in points]
        self.faces += [tuple(first + i for i in face) for face in faces]
        self.used += [paint] * len(faces)

    def box(self, x0, x1, y0, y1, z0, z1, paint, taper=0):
        """taper draws the top in on all sides."""
        t = taper
        foot = [(x0, y0, z0), (x1, y0, z0), (x1, y1, z0), (x0, y1, z0)]
        top = [(x0 + t, y0 + t, z1), (x1 - t, y0 + t, z1), (x1 - t, y1 - t, z1), (x0 + t, y1 - t, z1)]
        sides = [(0, 1, 5, 4), (1, 2, 6, 5), (2, 3, 7, 6), (3, 0, 4, 7)]
        self.add(foot + top, [(3, 2, 1, 0), (4, 5, 6, 7), *sides], paint)

    def tube(self, x, y, z0, z1, radius, paint, sides=16, top=None, axis='z'):
        """A cylinder, or a cone with another radius on top; along another axis x, y are its middle's other places."""
        points = []
        for z, r in ((z0, radius), (z1, radius if top is None else top)):
            for i in range(sides):
                a = 2 * math.pi * i / sides
                u, v = x + r * math.cos(a), y + r * math.sin(a)
                points.append({'x': (z, u, v), 'y': (u, z, v), 'z': (u, v, z)}[axis])
        ring = [(i, (i + 1) % sides, sides + (i + 1) % sides, sides + i) for i in range(sides)]
        self.add(points, [*ring, range(sides, 2 * sides), range(sides - 1, -1, -1)], paint)

    def sheet(self, points, paint):
        """One flat face."""
        self.add(points, [range(len(points))], paint)

    def skin(self, points, rows, across, paint, closed=False):
        """A grid of points as a surface."""
        self.add(points, grid_faces(rows, across, closed), paint)

    def turn(self, first, x, y, degrees):
        """Turns all points from number `first` by a compass heading and moves them to x, y."""
        a = -math.radians(degrees)
        c, s = math.cos(a), math.sin(a)
        self.points[first:] = [(x + c * p[0] - s * p[1], y + s * p[0] + c * p[1], p[2]) for p in self.points[first:]]

    def build(self, name, smooth=30):
        thing = mesh(name, self.points, self.faces, smooth=smooth)
        order = list(dict.fromkeys(self.used))
        for paint in order:
            thing.data.materials.append(self.paints[paint])
        thing.data.polygons.foreach_set('material_index', [order.index(paint) for paint in self.used])
        return thing
