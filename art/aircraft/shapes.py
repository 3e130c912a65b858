"""The shapes that aircraft are made of: bodies, wings, fins, canopies, nozzles, wheels. Metres, nose on +y, z up."""

import math

import numpy as np
from mathutils import Matrix, Vector
from scipy.interpolate import PchipInterpolator

from common.scene import fix_normals, grid_faces, mesh, principled

# Half thickness of a wing along its chord: share of the chord, share of the full thickness
PROFILE = (0, 0.03, 0.2, 0.42, 0.7, 1), (0, 0.16, 0.40, 0.5, 0.34, 0.02)


def dress(ob, paints):
    """Gives the faces their paint by the way they look: top, belly, right side, left side."""
    ob.data.materials.clear()
    for p in paints:
        ob.data.materials.append(p)
    for f in ob.data.polygons:
        f.material_index = 0 if f.normal.z >= -0.02 else min(1, len(paints) - 1)
        if len(paints) > 2 and abs(f.normal.x) > 0.72:
            f.material_index = 2 if f.normal.x > 0 else len(paints) - 1
    return ob


def both_sides(x):
    """The signs to build a part with: one for the middle, two for a pair."""
    return (1, -1) if x else (1,)


class Body:
    """A fuselage or pod, by stations [y, half width, middle, top, bottom, edge]. A blended body runs out flat into the
    wing (edge 1 to 1.9: how flat); a round one is chined (edge 1.5), an ellipse (2) or boxy (4). `bumps` add height
    to a blended one.
    """

    def __init__(self, stations, blended=True, x=0.0, bumps=()):
        s = np.array(sorted(stations), float)
        self.tail, self.nose, self.blended, self.x, self.bumps = s[0, 0], s[-1, 0], blended, x, bumps
        self.curves = [PchipInterpolator(s[:, 0], s[:, i]) for i in range(1, 6)]

    def at(self, y):
        return [float(c(y)) for c in self.curves]

    def top(self, x, y):
        half, middle, top, _, edge = self.at(y)
        u = min(1, abs(x) / half)
        if not self.blended:
            return middle + (top - middle) * (1 - u**edge) ** (1 / edge)
        return middle + (top - middle) * (1 - u * u) ** edge + (1 - u * u) * sum(b(x, y) for b in self.bumps)

    def ring(self, y, n):
        """The points of one cross-section."""
        half, middle, top, bottom, edge = self.at(y)
        if not self.blended:
            return [self.skin(y, 2 * math.pi * i / n) for i in range(n)]
        us = np.sin(np.linspace(-1, 1, n // 2) * math.pi / 2)
        keel = 1.0 if edge < 1.2 else 1.15
        low = [(u * half, y, middle + (bottom - middle) * (1 - abs(u) ** 2.6) ** keel) for u in us[::-1]]
        return [(u * half, y, self.top(u * half, y)) for u in us] + low

    def skin(self, y, angle, lift=0.0):
        """A point of a round body's skin; the angle runs from the right side over the top."""
        half, middle, top, bottom, edge = self.at(y)
        c, s = math.cos(angle), math.sin(angle)
        out = lambda v: math.copysign(abs(v) ** (2 / edge), v)
        return (out(c) * (half + lift), y, middle + out(s) * (abs((top if s > 0 else bottom) - middle) + lift))

    def build(self, paints, rows=120, across=80):
        ys = self.nose - (self.nose - self.tail) * np.linspace(0, 1, rows) ** 1.2
        for k in both_sides(self.x):
            v = [(k * (self.x + x), y, z) for row in ys for x, y, z in self.ring(row, across)]
            f = grid_faces(rows, across, True) + [tuple(range(across)), tuple(range(len(v) - across, len(v)))]
            ob = mesh('body', v, f, smooth=38)
            fix_normals(ob)
            dress(ob, paints)

    def mouth(self, paint, share=0.84):
        """The dark opening of an air intake in a round body's front end."""
        ring = np.array(self.ring(self.nose, 32))
        ring = ring.mean(0) + share * (ring - ring.mean(0)) + [self.x, 0.015, 0]
        for k in both_sides(self.x):
            mesh('mouth', ring * [k, 1, 1], [tuple(range(32))], paint, smooth=0)

    def well(self, x0, x1, y0, y1, paint):
        """An open bay in a blended body's belly, on both halves."""
        for k in both_sides(x1 + x0):
            v = []
            for y in np.linspace(y0, y1, 6):
                half, middle, _, bottom, _ = self.at(y)
                v += [
                    (k * x, y, middle + (bottom - middle) * (1 - (abs(x) / half) ** 2.6) - 0.03)
                    for x in np.linspace(x0, x1, 6)
                ]
            mesh('well', v, grid_faces(6, 6), paint, smooth=60)

    def patch(self, y0, y1, a0, a1, paint, lift=0.015, pair=False):
        """A window or band laid on a round body, between two angles in degrees."""
        n, m = 7, max(4, int(abs(a1 - a0) / 7))
        for k in (1, -1) if pair else (1,):
            v = []
            for y in np.linspace(y0, y1, n):
                for a in np.radians(np.linspace(a0, a1, m)):
                    x, _, z = self.skin(y, a, lift)
                    v.append((k * (self.x + x), y, z))
            mesh('patch', v, grid_faces(n, m), paint, smooth=60)


def section(lead, trail, thick, normal, start=0.0, end=1.0, n=17):
    """The outline of a wing cut along the air flow, from one share of its chord to another."""
    share = start + (end - start) * 0.5 * (1 - np.cos(np.linspace(0, math.pi, n)))
    high = np.interp(share, *PROFILE) * thick
    lead, trail, normal = Vector(lead), Vector(trail), Vector(normal).normalized()
    line = [lead.lerp(trail, s) for s in share]
    return [p + normal * h for p, h in zip(line, high)] + [p - normal * h for p, h in zip(line, high)][::-1]


def plate(sections, paints, mirror=True):
    """Joins sections to a thin surface, on both sides of the aircraft unless told otherwise."""
    made, n = [], len(sections[0])
    for k in (1, -1) if mirror else (1,):
        v = [(k * p[0], p[1], p[2]) for s in sections for p in s]
        f = grid_faces(len(sections), n, True) + [tuple(range(n)), tuple(range(len(v) - n, len(v)))]
        ob = mesh('plate', v, f, smooth=40)
        fix_normals(ob)
        made.append(dress(ob, paints))
    return made


def along(line, x):
    return float(np.interp(x, [p[0] for p in line], [p[1] for p in line]))


def wing(leading, trailing, z, thick, paints, flaps=()):
    """A pair of wings by the points (x, y) of their edges; z and thickness at root and tip.
    Flaps are (from x, to x, depth, degrees down), cut out of the wing and turned about their front edge."""
    x0, x1 = leading[0][0], min(leading[-1][0], trailing[-1][0])

    def cut(x, start=0.0, end=1.0):
        k = (x - x0) / (x1 - x0)
        a, b = along(leading, x), along(trailing, x)
        height, t = z[0] + (z[1] - z[0]) * k, thick[0] + (thick[1] - thick[0]) * k
        return section((x, a, height), (x, b, height), t, (0, 0, 1), start, end)

    def hinge(x, depth):
        return 1 - depth / (along(leading, x) - along(trailing, x))

    xs = [(x, next((f[2] for f in flaps if f[0] < x < f[1]), 0)) for x in np.linspace(x0, x1, 22)]
    for a, b, depth, _ in flaps:
        xs += [(a, 0), (a + 0.002, depth), (b - 0.002, depth), (b, 0)]
    plate([cut(x, 0, hinge(x, d)) for x, d in sorted(xs)], paints)
    for a, b, depth, degrees in flaps:
        ends = [Vector(cut(x, hinge(x, depth))[0]) for x in (a + 0.03, b - 0.03)]
        made = plate([cut(x, hinge(x, depth)) for x in np.linspace(a + 0.03, b - 0.03, 4)], paints)
        for k, ob in zip((1, -1), made):
            p, q = (Vector((k * e.x, e.y, e.z)) for e in ends)
            turn = Matrix.Rotation(math.radians(-k * degrees), 4, q - p)
            ob.matrix_local = Matrix.Translation(p) @ turn @ Matrix.Translation(-p)


def fin(x, z, root, tip, height, cant, thick, paint):
    """An upright fin, or a pair when x is not 0; root and tip are y of front and back edge, cant leans it outwards."""
    c = math.radians(cant)
    up, normal = Vector((math.sin(c), 0, math.cos(c))), (math.cos(c), 0, -math.sin(c))
    rows = []
    for k in np.linspace(0, 1, 7):
        p = Vector((x, 0, z)) + up * height * k
        a, b = (r + (t - r) * k for r, t in zip(root, tip))
        rows.append(section((p.x, a, p.z), (p.x, b, p.z), thick * (1 - k) + 0.05, normal))
    return plate(rows, [paint], mirror=bool(x))


def canopy(front, back, half, high, z, slope, glass, frame, peak=0.42, bows=(0.26, 0.81)):
    """A bubble of glass with bows across it; z is its foot at the front, rising by `slope` a metre backwards."""

    def line(s, more=0.0, m=25):
        rise = s / peak if s < peak else (1 - s) / (1 - peak)
        r = max(0, 1 - (1 - rise) ** 2.1) ** 0.62
        y = front + (back - front) * s
        arc = np.linspace(0, math.pi, m)
        foot = z + slope * (front - y)
        return [(math.cos(a) * (half * r**0.8 + more), y, foot + math.sin(a) * (high * r + more)) for a in arc]

    ob = mesh('canopy', [p for s in np.linspace(0, 1, 40) for p in line(s)], grid_faces(40, 25), glass, smooth=180)
    fix_normals(ob)
    for s in bows:
        band = [p for t in np.linspace(s - 0.016, s + 0.016, 5) for p in line(t, 0.02)]
        mesh('bow', band, grid_faces(5, 25), frame, smooth=60)


def crew(body, front, back, half, m, seats=1):
    """What one sees through a canopy: a dark floor laid on the body; headrests and white helmets."""
    ys, rows = np.linspace(front, back, 14), []
    for i, y in enumerate(ys):
        wide = half * math.sin(math.pi * (i + 0.5) / 14) ** 0.5
        rows += [(x, y, body.top(x, y) + 0.015) for x in np.linspace(-wide, wide, 9)]
    mesh('floor', rows, grid_faces(14, 9), m['dark'], smooth=60)
    for i in range(seats):
        y = front + (back - front) * (0.42 + 0.26 * i)
        z = body.top(0, y) + 0.30
        box((0, y - 0.30, z - 0.02), (0.36, 0.16, 0.56), m['frame'], (-14, 0, 0))
        tube(
            [(0, y, z - 0.14), (0, y, z - 0.07), (0, y, z + 0.07), (0, y, z + 0.14)],
            [0.08, 0.15, 0.15, 0.08],
            m['white'],
            14,
        )
        tube([(0, y + 0.10, z - 0.02), (0, y + 0.17, z - 0.02)], [0.11, 0.07], m['glass'])


def nozzle(x, y, z, r, length, petals, dark, flat=1.0):
    """A jet pipe from y backwards: outer petals in two shades of metal, a ragged rim, and the dark inside."""
    n = 48
    shape = [(0, 0.97), (0.25, 1), (0.54, 0.97), (1, 0.80), (0.98, 0.73), (0.54, 0.76), (0.1, 0.62)]
    for k in both_sides(x):
        v = []
        for s, share in shape:
            for j in range(n):
                a, rag = 2 * math.pi * j / n, 0.06 * length * (1 if j // 2 % 2 else -1) * (s > 0.9)
                wide = r * share * (1.035 if j % 4 == 0 and 0 < s < 0.9 else 1)
                v.append((k * x + wide * math.cos(a), y - s * length + rag, z + wide * flat * math.sin(a)))
        ob = mesh('nozzle', v, grid_faces(len(shape), n, True), petals[0], smooth=30)
        ob.data.materials.append(petals[1])
        for i, f in enumerate(ob.data.polygons):
            f.material_index = i % n // 4 % 2
        fix_normals(ob)
        disc = [
            (
                k * x + 0.72 * r * math.cos(2 * math.pi * j / n),
                y - 0.4 * length,
                z + 0.72 * r * flat * math.sin(2 * math.pi * j / n),
            )
            for j in range(n)
        ]
        mesh('pipe', disc, [tuple(range(n))], dark, smooth=0)


def duct(x0, x1, z0, z1, front, back, rake, paints, dark, lip=0.0):
    """A pair of boxed air intakes beside or under the body; the mouth's upper edge stands `rake` further forward."""
    corners = [(x0, z1), (x1, z1), (x1 - lip, z0), (x0 + lip, z0)]
    for k in (1, -1):
        rows = [(front, 1, 0), (front - 0.25 * (front - back), 1, 0), (back, 0.96, 0.1)]
        middle = (x0 + x1) / 2
        v = [
            (k * (middle + (x - middle) * w), y + (rake if i < 2 and y == front else 0), z + rise)
            for y, w, rise in rows
            for i, (x, z) in enumerate(corners)
        ]
        ob = mesh('duct', v, grid_faces(3, 4, True) + [(8, 9, 10, 11)], smooth=20)
        fix_normals(ob)
        dress(ob, paints)
        rim = [Vector(p) for p in v[:4]]
        centre = sum(rim, Vector()) / 4
        mesh(
            'mouth', [centre + (p - centre) * 0.87 + Vector((0, 0.012, 0)) for p in rim], [(0, 1, 2, 3)], dark, smooth=0
        )


def tube(points, radius, paint, n=10):
    """A pipe through points; one radius, or one for each point. Closed at both ends."""
    radius = [radius] * len(points) if np.isscalar(radius) else radius
    p, v = [Vector(q) for q in points], []
    for i, (q, r) in enumerate(zip(p, radius)):
        way = (p[min(i + 1, len(p) - 1)] - p[max(i - 1, 0)]).normalized()
        side = way.cross(Vector((0, 0, 1)) if abs(way.z) < 0.9 else Vector((0, 1, 0))).normalized()
        up = side.cross(way)
        v += [q + (side * math.cos(2 * math.pi * j / n) + up * math.sin(2 * math.pi * j / n)) * r for j in range(n)]
    f = grid_faces(len(p), n, True) + [tuple(range(n)), tuple(range(len(v) - n, len(v)))]
    ob = mesh('tube', v, f, paint, smooth=45)
    fix_normals(ob)
    return ob


def box(centre, size, paint, turn=(0, 0, 0)):
    """A block, turned by degrees about x, y and z."""
    v = [[sx * size[0] / 2, sy * size[1] / 2, sz * size[2] / 2] for sx in (-1, 1) for sy in (-1, 1) for sz in (-1, 1)]
    f = [(0, 1, 3, 2), (4, 6, 7, 5), (0, 4, 5, 1), (2, 3, 7, 6), (0, 2, 6, 4), (1, 5, 7, 3)]
    r = Matrix.Rotation(math.radians(turn[2]), 3, 'Z') @ Matrix.Rotation(math.radians(turn[1]), 3, 'Y')
    r = r @ Matrix.Rotation(math.radians(turn[0]), 3, 'X')
    ob = mesh('box', [Vector(centre) + r @ Vector(p) for p in v], f, paint, smooth=0)
    fix_normals(ob)
    return ob


def wheel(centre, radius, width, tyre, hub):
    x, y, z = centre
    tube(
        [(x - width / 2, y, z), (x - width / 2 + 0.03, y, z), (x + width / 2 - 0.03, y, z), (x + width / 2, y, z)],
        [radius * 0.86, radius, radius, radius * 0.86],
        tyre,
        20,
    )
    tube([(x - width / 2 - 0.012, y, z), (x + width / 2 + 0.012, y, z)], radius * 0.5, hub, 14)


def missile(x, y, z, length, radius, body, tip, pair=True):
    """A missile with four fins at its tail; y is its nose."""
    for k in (1, -1) if pair else (1,):
        s = [(0, 0.1), (0.04, 0.6), (0.1, 1), (1, 1)]
        tube([(k * x, y - a * length, z) for a, _ in s[:3]], [r * radius for _, r in s[:3]], tip)
        tube([(k * x, y - a * length, z) for a in (0.1, 1)], radius, body)
        for turn in (45, -45):
            box((k * x, y - 0.93 * length, z), (radius * 6, length * 0.09, 0.03), body, (0, turn, 0))


def lamp(p, paint, r=0.07):
    return box(p, (2 * r, 3 * r, 1.6 * r), paint)


def blade_aerial(y, z, high, paint, long=0.42):
    return box((0, y, z + high / 2), (0.05, long, abs(high)), paint, (-18 if high > 0 else 18, 0, 0))


def blurred_disc(centre, axis, radius, paint, blades, angle):
    """A turning propeller: its blades, and the faint disc that they draw."""
    way = Vector(axis).normalized()
    side = way.cross(Vector((0, 0, 1))).normalized()
    up = side.cross(way)
    at = lambda a, r: Vector(centre) + (side * math.cos(a) + up * math.sin(a)) * r
    veil = principled('veil', (0.05, 0.05, 0.055), Alpha=0.16)
    mesh('disc', [at(2 * math.pi * i / 40, radius) for i in range(40)], [tuple(range(40))], veil, smooth=0)
    for i in range(blades):
        a = angle + 2 * math.pi * i / blades
        v = [at(a - 0.5, 0.08 * radius), at(a - 0.07, radius), at(a + 0.07, radius), at(a + 0.5, 0.08 * radius)]
        mesh('blade', [p + way * 0.02 for p in v], [(0, 1, 2, 3)], paint, smooth=0)
