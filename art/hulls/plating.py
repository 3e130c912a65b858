"""What all vessels share: navy paints that fade under water, hulls from a table of stations, fittings of the deck.

A vessel stands with its bow towards +y and starboard towards +x, in metres; z = 0 is the waterline.
"""

import math

import bpy
import numpy as np
from scipy.interpolate import PchipInterpolator

from common.nodes import Graph
from common.paints import PALETTE, RUST

PALETTE.update(
    {
        'hull': ((0.185, 0.215, 0.235), (0.125, 0.130, 0.130), 0.5, 0),
        'house': ((0.315, 0.350, 0.370), (0.225, 0.235, 0.235), 0.55, 0),
        'pale': ((0.52, 0.55, 0.56), (0.33, 0.32, 0.29), 0.5, 0),
        'deck': ((0.205, 0.088, 0.060), (0.115, 0.062, 0.048), 0.85, 0),
        'flight_deck': ((0.075, 0.085, 0.090), (0.045, 0.048, 0.050), 0.9, 0),
        'hatch': ((0.135, 0.155, 0.165), (0.075, 0.08, 0.08), 0.6, 0),
        'boot': ((0.022, 0.023, 0.025), (0.045, 0.05, 0.045), 0.5, 0),
        'bottom': ((0.255, 0.045, 0.028), (0.130, 0.045, 0.030), 0.6, 0),
        'orange': ((0.78, 0.20, 0.025), (0.45, 0.14, 0.04), 0.6, 0),
        'brass': ((0.42, 0.30, 0.12), (0.22, 0.16, 0.08), 0.35, 0.8),
        'foam': ((0.72, 0.80, 0.82), (0.55, 0.66, 0.70), 0.9, 0),
        'torn': ((0.060, 0.050, 0.043), (0.14, 0.065, 0.035), 0.85, 0.1),
    }
)
DEEP = (0.008, 0.060, 0.090)  # what the sea makes of a colour beneath it
CLEAR, GONE = 1.2, 7.5  # metres under water at which a thing has lost its own colour, and its last trace


def sink_into_sea(thing):
    """Lets every paint of a thing turn sea-green and vanish with depth, measured in the world."""
    for paint in thing.data.materials:
        tree = paint.node_tree
        if 'sea' in tree.nodes:
            continue
        g = Graph(tree)
        surface, output = tree.nodes['Principled BSDF'], tree.nodes['Material Output']
        depth = g.math('MULTIPLY', g('SeparateXYZ', 2, Vector=g('NewGeometry', 'Position')), -1.0)
        dyed = g('MixShader', Fac=g.ramp(depth, 0, CLEAR), _1=surface.outputs[0], _2=g('BsdfDiffuse', Color=DEEP))
        seen = g('MixShader', Fac=g.ramp(depth, 0, GONE), _1=dyed, _2=g('Holdout'))
        seen.node.name = 'sea'
        tree.links.new(seen, output.inputs['Surface'])


def froth(paint):
    """Breaks the foam's flat white into drifting bubbles."""
    g = Graph(paint.node_tree)
    bubbles = g('TexNoise', Vector=g('TexCoord', 'Object'), Scale=1.1, Detail=6, Roughness=0.75)
    alpha = g.math('MULTIPLY', g.ramp(bubbles, 0.40, 0.66), 0.85)
    paint.node_tree.links.new(alpha, paint.node_tree.nodes['Principled BSDF'].inputs['Alpha'])


class Hull:
    """A hull given by stations (y, half width of the deck, half width at the waterline, deck height, draught).

    rake: how far the stem leans back from the deck to the waterline, in metres.
    """

    def __init__(self, stations, step=1.0, rake=0.0):
        table, self.rake = np.array(sorted(stations), float), rake
        self.curves = [PchipInterpolator(table[:, 0], table[:, i]) for i in range(1, 5)]
        self.stern, self.bow = table[0, 0], table[-1, 0]
        self.ys = np.linspace(self.stern, self.bow, round((self.bow - self.stern) / step) + 1)

    def deck(self, y):
        return float(self.curves[2](np.clip(y, self.stern, self.bow)))

    def half(self, y, z=None):
        """Half width at a height: flared above the water, rounded below it."""
        wide, waist, high, draught = (float(c(np.clip(y, self.stern, self.bow))) for c in self.curves)
        if z is None or z >= high:
            return wide
        if z >= 0:
            return waist + (wide - waist) * (z / high) ** 1.4
        return waist * (1 - min(1, -z / draught) ** 2.2) ** 0.5

    def lean(self, y, z):
        """The station's own y at a height: towards the bow the plating leans back below the deck."""
        near_bow = max(0, (y - self.bow) / (0.35 * (self.bow - self.stern)) + 1)
        return y - self.rake * near_bow**2 * (1 - min(1, z / self.deck(y)))

    def skin(self, m, low, high, paint, rows=3, out=0.0, start=None, end=None, close=True):
        """A band of plating round both sides and the stern between two heights (numbers, or functions of y)."""
        lows, highs = (f if callable(f) else (lambda y, f=f: f) for f in (low, high))
        ys = [y for y in self.ys if (start is None or y >= start) and (end is None or y <= end)]
        points = []
        for y in ys:
            for side in (-1, 1):
                for share in np.linspace(0, 1, rows)[::side]:
                    z = lows(y) + (highs(y) - lows(y)) * share
                    points.append((side * (self.half(y, z) + out), self.lean(y, z), z))
        faces = []
        for i in range(len(ys) - 1):
            for j in [*range(rows - 1), *range(rows, 2 * rows - 1)]:
                a = i * 2 * rows + j
                faces.append((a, a + 1, a + 1 + 2 * rows, a + 2 * rows))
        if close:  # the transom
            faces += [(j, 2 * rows - 1 - j, 2 * rows - 2 - j, j + 1) for j in range(rows - 1)]
        m.add(points, faces, paint, 0.02)

    def plank(self, m, paint, start=None, end=None, inset=0.0, lift=0.0):
        """The deck between two stations, a little cambered."""
        ys = [y for y in self.ys if (start is None or y >= start) and (end is None or y <= end)]
        points = [
            (x * max(0.02, self.half(y) - inset), y, self.deck(y) + lift + 0.06 * (1 - x * x))
            for y in ys
            for x in (-1, -0.5, 0, 0.5, 1)
        ]
        faces = [(5 * i + j, 5 * i + j + 1, 5 * i + j + 6, 5 * i + j + 5) for i in range(len(ys) - 1) for j in range(4)]
        m.add(points, faces, paint, 0.02)

    def rail(self, m, start, end, thick, height=1.0, inset=0.15, post=2.4, paint='pale'):
        """Two bars on posts along both deck edges."""
        n = max(2, round((end - start) / post))
        for side in (-1, 1):
            line = [np.array((side * (self.half(y) - inset), y, self.deck(y))) for y in np.linspace(start, end, n + 1)]
            for a, b in zip(line, line[1:]):
                for h in (height * 0.5, height):
                    m.rod(a + (0, 0, h), b + (0, 0, h), thick * 0.7, paint, 4)
            for p in line:
                m.rod(p, p + (0, 0, height), thick, paint, 4)


def facet(m, low, high, paint):
    """A box with leaning sides between two rectangles (x0, x1, y0, y1, z)."""
    points = [(x, y, r[4]) for r in (low, high) for x, y in ((r[0], r[2]), (r[1], r[2]), (r[1], r[3]), (r[0], r[3]))]
    m.add(points, [(3, 2, 1, 0), (4, 5, 6, 7), (0, 1, 5, 4), (1, 2, 6, 5), (2, 3, 7, 6), (3, 0, 4, 7)], paint)


def facets(m, low, high, paint):
    """The same box on both sides of the ship, given for starboard."""
    for side in (-1, 1):
        facet(m, *((*sorted((side * r[0], side * r[1])), *r[2:]) for r in (low, high)), paint)


def tower(m, x, y, z, width, length, height, paint, lean=0.0, rake=0.0):
    """A house whose four sides lean inwards; rake moves the roof aft. Returns the roof's height."""
    a, b = width / 2, length / 2
    facet(
        m,
        (x - a, x + a, y - b, y + b, z),
        (x - a + lean, x + a - lean, y - b + lean - rake, y + b - lean - rake, z + height),
        paint,
    )
    return z + height


def letters(m, text, size, paint):
    """Flat lettering, centred, readable from above with its top towards +y."""
    curve = bpy.data.curves.new(text, 'FONT')
    curve.body, curve.size, curve.align_x, curve.align_y, curve.resolution_u = text, size, 'CENTER', 'CENTER', 2
    thing = bpy.data.objects.new(text, curve)
    mesh = thing.to_mesh()
    m.add([tuple(v.co) for v in mesh.vertices], [tuple(p.vertices) for p in mesh.polygons], paint, 0)
    bpy.data.objects.remove(thing)


def hull_number(m, hull, text, y, z, size, paint='pale'):
    """A number on both bows, laid along the plating."""
    for side in (-1, 1):
        ahead, behind = hull.half(y + size, z), hull.half(y - size, z)
        flare = math.degrees(math.atan2(hull.half(y, z + size / 2) - hull.half(y, z - size / 2), size))
        along = math.degrees(math.atan2(ahead - behind, 2 * size))
        with m.at(side * (hull.half(y, z) + 0.08 + size * 0.03), hull.lean(y, z), z, side * (90 - along)):
            with m.at(pitch=90 + flare):
                letters(m, text, size, paint)


def ring(m, radius, width, paint, height=0.02, sides=40):
    """A flat painted circle line."""
    circle = [2 * math.pi * i / sides for i in range(sides)]
    points = [(r * math.cos(a), r * math.sin(a), height) for r in (radius - width, radius) for a in circle]
    m.add(points, [(i, sides + i, sides + (i + 1) % sides, (i + 1) % sides) for i in range(sides)], paint, 0)


def dome(m, x, y, z, radius, paint='pale', sides=18):
    """A radar dome on a short foot."""
    arc = [(radius * math.cos(a), radius * (1 + math.sin(a))) for a in np.linspace(-1.0, math.pi / 2 - 0.08, 9)]
    with m.at(x, y, z):
        m.lathe([(radius * 0.45, 0), *arc], paint, sides)


def dinghy(m, x, y, z, length=5.6, paint='orange', turn=0):
    """An inflatable boat with its floor, console and motor."""
    half, thick = length * 0.17, length * 0.055
    bend = np.linspace(0, math.pi / 2, 5)
    edge = [(half, -length * 0.46), *[(half * math.cos(a), length * (0.16 + 0.34 * math.sin(a))) for a in bend]]
    outline = edge + [(-a, b) for a, b in edge[-2::-1]]
    with m.at(x, y, z + thick * 1.5, turn):
        for (a, b), (c, d) in zip(outline, outline[1:]):
            m.rod((a, b, 0), (c, d, 0), thick, paint, 8)
        m.block(0, -length * 0.10, -thick, half * 1.8, length * 0.74, thick, 'house')
        m.block(0, -length * 0.08, 0, half * 0.7, length * 0.14, 0.7, 'dark', 0.05)
        m.block(0, -length * 0.47, -thick, half * 0.6, length * 0.1, 0.9, 'dark', 0.05)


def lap(m, hull, width=0.7):
    """Broken foam where the sea laps at the plating, widest at the bow wave."""
    r = np.random.default_rng(3)
    for side in (-1, 1):
        rough = np.convolve(r.uniform(-0.6, 1.5, len(hull.ys) + 4), np.ones(3) / 3, 'same')
        points = []
        for i, y in enumerate(hull.ys):
            edge, along = hull.half(y, 0), hull.lean(y, 0)
            bow_wave = 1 + 1.2 * math.exp(-(((y - hull.bow) / (hull.bow * 0.2) + 0.8) ** 2))
            points += [
                (side * (edge - 0.3), along, 0.03),
                (side * (edge + width * max(0, rough[i + 2]) * bow_wave), along, 0.03),
            ]
        m.add(points, [(2 * i, 2 * i + 1, 2 * i + 3, 2 * i + 2) for i in range(len(hull.ys) - 1)], 'foam', 0)


def build(model, name, edge, rust=RUST):
    """The model as one thing that fades out under water."""
    thing = model.build(name, edge, rust)
    for paint in thing.data.materials:
        if paint.name.startswith('foam'):
            froth(paint)
    sink_into_sea(thing)
    return thing
