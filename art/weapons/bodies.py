"""What weapons are built from: unrolled paint, turned bodies, fins, hangers.

Measures in metres; places along a body are counted from its nose, which points right (+x).
"""

import math

import bpy
import numpy as np
from PIL import Image, ImageDraw, ImageFilter, ImageFont

from common.scene import grid_faces
from common.studio import paint, thing, tube

FONT = '/usr/share/fonts/truetype/dejavu/DejaVuSansCondensed-Bold.ttf'
FINE = 900  # texture pixels a metre
WHITE, GREY, OLIVE, TAN = (192, 195, 194), (148, 153, 157), (92, 94, 62), (176, 168, 146)
DARK, YELLOW, BROWN, BLACK, STEEL = (70, 73, 76), (222, 166, 30), (112, 66, 38), (24, 25, 27), (128, 128, 126)
ORANGE, PALE = (214, 92, 26), (172, 177, 179)


class Skin:
    """The paint of a round body, unrolled: x from the tail, height from the belly over the near side to the back."""

    def __init__(self, length, radius, colour, seed=1):
        self.length, self.girth = length, 2 * math.pi * radius
        self.size = int(length * FINE), int(self.girth * FINE)
        self.picture = Image.new('RGB', self.size, colour)
        self.pen, self.random = ImageDraw.Draw(self.picture), np.random.default_rng(seed)

    def x(self, place):
        return (self.length - place) * FINE

    def band(self, place, width, colour):
        self.pen.rectangle([self.x(place + width), 0, self.x(place), self.size[1]], fill=colour)

    def seam(self, place, screws=0, colour=None):
        at = self.x(place)
        self.pen.line([at, 0, at, self.size[1]], fill=colour or (60, 61, 62), width=4)
        self.pen.line([at + 4, 0, at + 4, self.size[1]], fill=(225, 225, 222), width=1)
        for i in range(screws):
            y = (i + 0.5) * self.size[1] / screws
            for side in (-16, 18):
                self.pen.ellipse([at + side - 4, y - 4, at + side + 4, y + 4], fill=(78, 79, 80))

    def text(self, place, words, size=0.035, high=0.30, colour=(34, 35, 36)):
        """high: 0 belly, 0.25 near side, 0.5 back."""
        font = ImageFont.truetype(FONT, int(size * FINE))
        self.pen.multiline_text((self.x(place), (1 - high) * self.size[1]), words, colour, font, 'lm', 4)

    def panel(self, place, long, wide, high=0.27, colour=None):
        x, y, w, h = self.x(place), (1 - high) * self.size[1], long * FINE, wide * FINE
        self.pen.rectangle([x, y - h / 2, x + w, y + h / 2], outline=(74, 75, 77), fill=colour, width=3)
        for i in (0.06, 0.94):
            for j in (-0.36, 0.36):
                self.pen.ellipse([x + w * i - 4, y + h * j - 4, x + w * i + 4, y + h * j + 4], fill=(70, 71, 72))

    def done(self, wear=0.5):
        """Handling marks: soft blotches, fine scratches along the body, dirt behind the seams."""
        w, h = self.size
        soft = self.random.normal(0, 1, (h // 24 + 2, w // 40 + 2))
        soft = np.asarray(Image.fromarray(soft.astype(np.float32)).resize((w, h), Image.BICUBIC))
        marks = Image.new('L', self.size, 0)
        pen = ImageDraw.Draw(marks)
        for _ in range(int(70 * wear * self.length)):
            x, y, long = self.random.uniform(0, w), self.random.uniform(0, h), self.random.exponential(60)
            pen.line([x, y, x + long, y + self.random.normal(0, 5)], fill=int(self.random.uniform(25, 90)), width=1)
        scratch = np.asarray(marks.filter(ImageFilter.GaussianBlur(0.7)), np.float32)[..., None] / 255
        a = np.asarray(self.picture, np.float32) * (1 + 0.03 * wear * soft[..., None]) * (1 - 0.45 * scratch)
        a = np.clip(a, 0, 255).astype(np.uint8)[::-1]
        image = bpy.data.images.new('skin', w, h)
        image.pixels.foreach_set(np.dstack([a / 255.0, np.ones((h, w))]).astype(np.float32).ravel())
        image.pack()
        return image


def coat(image, rough=0.42, bump=0.0, metal=0.0):
    m = paint('coat', (1, 1, 1), rough, metal, 0, 9)
    m.name = 'coat in use'
    tree = m.node_tree
    surface, picture = tree.nodes['Principled BSDF'], tree.nodes.new('ShaderNodeTexImage')
    picture.image = image
    tree.links.new(picture.outputs[0], surface.inputs['Base Color'])
    if bump:  # the coarse coating of ship-borne bombs
        noise, relief, place = [tree.nodes.new('ShaderNode' + k) for k in ('TexNoise', 'Bump', 'TexCoord')]
        noise.inputs['Scale'].default_value, relief.inputs['Strength'].default_value = 70, bump
        relief.inputs['Distance'].default_value = 0.004
        tree.links.new(place.outputs['Object'], noise.inputs[0])
        tree.links.new(noise.outputs[0], relief.inputs['Height'])
        tree.links.new(relief.outputs[0], surface.inputs['Normal'])
    return m


def plain(colour, rough=0.42, metal=0.0):
    """The same paint for parts without texture, from the colour as it looks."""
    return paint('%d %d %d %.2f' % (*colour, rough), [(c / 255) ** 2.2 for c in colour], rough, metal, 0.05, 4)


class Weapon:
    def __init__(self, length):
        self.length = length

    def at(self, place):
        return self.length / 2 - place

    def body(self, outline, material, sides=96):
        """A turned body: (place, radius) from nose to tail; its paint is wrapped round it."""
        rows = outline[::-1]
        turns = np.arange(sides + 1) / sides
        angle = 2 * np.pi * turns - np.pi / 2  # belly first, then the near side
        points = [(self.at(s), -r * math.cos(a), r * math.sin(a)) for s, r in rows for a in angle]
        made = thing('body', points, grid_faces(len(rows), sides + 1), material, smooth=28)
        spots = [((self.length - s) / self.length, t) for s, r in rows for t in turns]
        layer = made.data.uv_layers.new()
        corners = np.zeros(len(made.data.loops), np.int32)
        made.data.loops.foreach_get('vertex_index', corners)
        layer.data.foreach_set('uv', np.array(spots, np.float32)[corners].ravel())
        return made

    def fins(self, outline, material, count=4, turn=45, thick=0.012, root=0.0):
        """Double-wedge fins from (place, reach) corners, the root edge first and last."""
        flat = np.array([(self.at(s), r) for s, r in outline])
        middle = (flat[0] + flat[-1]) / 2
        inner = middle + (flat - middle) * 0.80
        n = len(flat)
        points = [(x, e, r) for e in (-0.0015, 0.0015) for x, r in flat]
        points += [(x, e, r) for e in (-thick / 2, thick / 2) for x, r in inner]
        faces = [[(i + 1) % n, i, n + i, n + (i + 1) % n] for i in range(n)]
        faces += [[i, (i + 1) % n, 2 * n + (i + 1) % n, 2 * n + i] for i in range(n)]
        faces += [[n + (i + 1) % n, n + i, 3 * n + i, 3 * n + (i + 1) % n] for i in range(n)]
        faces += [range(2 * n, 3 * n), range(4 * n - 1, 3 * n - 1, -1)]
        for i in range(count):
            fin = thing('fin', points, faces, material, smooth=0)
            fin.rotation_euler.x = math.radians(turn + i * 360 / count)

    def box(self, place, high, long, deep, wide, material, near=0.0, bevel=0.004):
        """A block whose middle lies `high` over the axis and `near` towards the viewer."""
        a, b, c = long / 2, wide / 2, deep / 2
        points = [
            (self.at(place) + i * a, j * b - near, high + k * c)
            for k in (-1, 1)
            for i, j in ((-1, -1), (1, -1), (1, 1), (-1, 1))
        ]
        faces = [(3, 2, 1, 0), (4, 5, 6, 7), (0, 1, 5, 4), (1, 2, 6, 5), (2, 3, 7, 6), (3, 0, 4, 7)]
        return thing('box', points, faces, material, bevel=bevel)

    def lugs(self, places, radius, size=0.03):
        """Suspension eyes on the back."""
        for place in places:
            arch = [
                (self.at(place) + size * math.cos(a), 0, radius - 0.006 + size * 1.25 * math.sin(a))
                for a in np.linspace(0, math.pi, 13)
            ]
            tube('lug', arch, size * 0.30, plain(STEEL, 0.35, 0.8), 12, smooth=60)

    def shoes(self, places, radius, long=0.07):
        """The flat hangers of a missile that rides on a rail."""
        for place in places:
            self.box(place, radius + 0.004, long, 0.022, 0.036, plain(STEEL, 0.4, 0.7))
            self.box(place, radius + 0.018, long, 0.007, 0.058, plain(STEEL, 0.4, 0.7), bevel=0.002)


def ogive(length, radius, blunt=0.0, rows=24):
    """A nose from its tip to the full radius: pointed, or round as half an egg at blunt = 1."""
    u = np.linspace(0, 1, rows) ** 1.8
    k = (length**2 + radius**2) / (2 * radius)
    pointed = np.sqrt(k**2 - (length * (1 - u)) ** 2) + radius - k
    r = (1 - blunt) * pointed + blunt * radius * np.sqrt(1 - (1 - u) ** 2)
    return [(float(length * a), float(max(b, 1e-4))) for a, b in zip(u, r)]


def missile(length, d, colour, nose, tip, tail=0.92):
    """A plain round missile: its weapon, its unpainted skin and its outline."""
    r = d / 2
    outline = (
        ogive(nose, r, tip)
        + [(s, r) for s in np.linspace(nose, length - 0.07, 8)[1:]]
        + [(length - 0.01, r * tail), (length, r * tail * 0.93)]
    )
    return Weapon(length), Skin(length, r, colour), outline, r


def nozzle(w, r):
    """A dark exhaust at the tail."""
    w.body(
        [
            (w.length - 0.005, r * 0.80),
            (w.length + 0.045, r * 0.86),
            (w.length + 0.045, r * 0.80),
            (w.length - 0.02, r * 0.45),
        ],
        plain(BLACK, 0.6, 0.4),
    )


def words(w, place, text, size, near, high, lean):
    """Letters on a flat side."""
    letters = bpy.data.curves.new('words', 'FONT')
    letters.body, letters.size, letters.font = text, size, bpy.data.fonts.load(FONT)
    made = bpy.data.objects.new('words', letters)
    made.location, made.rotation_euler = (w.at(place), -near, high), (math.radians(90 + lean), 0, 0)
    letters.materials.append(plain((40, 41, 42)))
    bpy.context.scene.collection.objects.link(made)


def bomb_case(w, s, length, r, start_at=0.0, nose=0.42, colour=OLIVE):
    """The long case of a general-purpose bomb: ogive, cylinder, boat tail."""
    tip = ogive(length * nose, r, 0.16)
    outline = [(a + start_at, b) for a, b in tip] + [
        (start_at + length * a, r * b)
        for a, b in ((0.50, 1), (0.58, 0.995), (0.68, 0.955), (0.78, 0.87), (0.88, 0.74), (1.0, 0.58))
    ]
    for place in (0.16, 0.20):
        s.band(start_at + length * place, length * 0.014, YELLOW)
    return outline


def fuse(w, place, r=0.030):
    w.body(
        [(place - 0.045, 0.012), (place - 0.04, r * 0.7), (place + 0.02, r), (place + 0.06, r)], plain(STEEL, 0.3, 0.85)
    )
