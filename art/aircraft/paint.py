"""The paint of aircraft: pictures drawn in metres and projected straight from above, below or the side."""

import bpy
import cv2
import numpy as np
from PIL import Image, ImageOps

from common.drawing import Canvas, mix
from common.nodes import Graph
from common.scene import principled
from common.settings import texture

SCALE = 90  # pixels a metre of paint; a frame shows 27
SEAM_ROUGH = 0.85


class Skin:
    """One side's paint: colours, seams, wear. Everything is drawn on both halves unless told otherwise."""

    def __init__(self, x0, x1, y0, y1, colour, seed=1):
        self.canvas = Canvas(x0, x1, y0, y1, SCALE)
        self.layer, self.seed, self.colour = self.canvas.layer, seed, colour
        self.deep, self.fine, self.edges = self.layer(), self.layer(), self.layer()
        self.tones, self.patches, self.marks, self.soots = self.layer(128), [], [], []
        self.random = np.random.default_rng(seed)

    def halves(self, points, pair=True):
        return [[(k * x, y) for x, y in points] for k in ((1, -1) if pair else (1,))]

    def seam(self, points, width=0.05, fine=False, pair=True):
        for line in self.halves(points, pair):
            (self.fine if fine else self.deep).line(line, width)

    def zigzag(self, x0, x1, y, tooth=0.2, n=4, width=0.045):
        """A seam with saw teeth, as stealthy aircraft have them."""
        self.seam([(x0 + (x1 - x0) * i / (2 * n), y + (tooth if i % 2 else 0)) for i in range(2 * n + 1)], width)

    def hatch(self, x, y, w, h, width=0.035, fine=True, pair=True):
        self.seam([(x - w, y - h), (x + w, y - h), (x + w, y + h), (x - w, y + h), (x - w, y - h)], width, fine, pair)

    def panels(self, xs, ys, spread=17, pair=True):
        """Every panel gets a brightness of its own."""
        for a, b in zip(xs, xs[1:]):
            for c, d in zip(ys, ys[1:]):
                for k in (1, -1) if pair else (1,):
                    v = int(np.clip(128 + self.random.normal(0, spread), 70, 190))
                    self.tones.area([(k * a, c), (k * b, c), (k * b, d), (k * a, d)], v)

    def structure(self, leading, trailing, ribs, spars, hinge=None):
        """A wing's seams: ribs at x, spars at shares of the chord, and the hinge line of its flaps."""
        at = lambda x, s: (x, (1 - s) * along(leading, x) + s * along(trailing, x))
        x0, x1 = leading[0][0], leading[-1][0]
        for x in ribs:
            self.seam([at(x, 0.05), at(x, 0.96)], 0.035, True)
        for s in spars:
            self.seam([at(x, s) for x in np.linspace(x0, x1, 8)], 0.035, True)
        if hinge:
            a, b, share = hinge
            self.seam([at(x, share) for x in np.linspace(a, b, 6)], 0.08)
            for x in (a, (a + b) / 2, b):
                self.seam([at(x, share), at(x, 1)], 0.06)

    def rim(self, leading, trailing, front=0.30, back=0.22):
        """The lighter strips along a wing's edges that draw its outline."""
        for line, d in ((leading, -front), (trailing, back)):
            inner = [(x - 0.25 * abs(d), y + d) for x, y in line]
            for part in self.halves(line + inner[::-1]):
                self.edges.area(part)

    def patch(self, colour, shapes, strength=1.0, pair=True, soft=0.012):
        """Camouflage or coloured bands."""
        mask = self.layer()
        for s in shapes:
            for part in self.halves(s, pair):
                mask.area(part)
        self.patches.append((mask.a(soft) * strength, colour))

    def mark(self, colour, strength=0.75):
        """An empty mask to draw signs on; it lies over seams and dirt."""
        mask = self.layer()
        self.marks.append((mask, colour, strength))
        return mask

    def write(self, words, p, size, colour, strength=0.8, reverse=False):
        """Text; reversed where the picture is looked at from behind: on a belly or a left flank."""
        mask, c = self.mark(colour, strength), self.canvas
        mask.text(words, (c.x0 + c.x1 - p[0] if reverse else p[0], p[1]), size)
        if reverse:
            mask.im = ImageOps.mirror(mask.im)

    def soot(self, x, y, half=0.95, length=3.4, strength=0.45):
        """Heat and soot: from y backwards, on both halves."""
        self.soots.append((x, y, half, length, strength))

    def colours(self):
        """The finished picture, in screen colours 0..1, and its seams."""
        c = self.canvas
        img = np.ones((c.h, c.w, 3), np.float32) * np.asarray(self.colour, np.float32)
        for mask, colour in self.patches:
            img = mix(img, mask, colour)
        seam = cv2.GaussianBlur(np.clip(self.deep.a() + 0.55 * self.fine.a(), 0, 1), (0, 0), 0.008 * SCALE)
        dirt = cv2.GaussianBlur(seam, (0, 0), 0.09 * SCALE)
        wear = 0.22 * (c.noise(2.2, self.seed + 11) - 0.5) + 0.12 * (c.noise(0.35, self.seed + 31) - 0.5)
        wear += 0.16 * (c.noise(0.10, self.seed + 51, stretch=(14, 1)) - 0.5)
        light = (1 + 0.42 * (self.tones.a() - 0.5)) * (1 + wear) * (1 - 0.30 * dirt) * (1 + 0.30 * self.edges.a(0.01))
        x, y = c.grid()
        for sx, sy, half, length, strength in self.soots:
            smoke = np.exp(-(((np.abs(x) - sx) / half) ** 2)) * np.clip((sy - y) / length, 0, 1)
            light = light * (1 - strength * smoke)
            img = img * (1 - smoke[..., None] * np.array((-0.08, 0, 0.12), np.float32))
        img = img * (light * (1 - 0.62 * seam))[..., None]
        for mask, colour, strength in self.marks:
            img = mix(img, mask.a(0.004) * strength * (0.85 + 0.3 * (c.noise(0.3, self.seed + 71) - 0.5)), colour)
        return np.clip(img, 0, 1), seam

    def material(self, name, rough=0.45, metal=0.22, axes='XY'):
        """Paints the model with the finished picture; axes 'YZ' projects it from the side."""
        img, seam = self.colours()
        save = lambda kind, a: Image.fromarray((a * 255).astype(np.uint8)).save(texture(name + kind + '.png'))
        save('', img)
        save('-seam', seam)
        return projected(name, self.canvas, rough, metal, axes)


def along(line, x):
    return float(np.interp(x, [p[0] for p in line], [p[1] for p in line]))


def projected(name, canvas, rough, metal, axes):
    """The painted picture laid on the model from one side, dull and sunken along the seams."""
    m = principled(name, rough=rough, metal=metal, Specular_IOR_Level=0.35)
    g = Graph(m.node_tree)
    split = g('SeparateXYZ', Vector=g('TexCoord', 'Object')).node.outputs
    w, h = canvas.x1 - canvas.x0, canvas.y1 - canvas.y0
    place = g(
        'Mapping',
        Vector=g('CombineXYZ', X=split[axes[0]], Y=split[axes[1]]),
        Scale=(1 / w, 1 / h, 1),
        Location=(-canvas.x0 / w, -canvas.y0 / h, 0),
    )
    colour, seam = (bpy.data.images.load(texture(name + kind + '.png')) for kind in ('', '-seam'))
    seam.colorspace_settings.name = 'Non-Color'
    groove = g('TexImage', settings={'image': seam, 'extension': 'EXTEND'}, Vector=place)
    g.surface(
        Base_Color=g('TexImage', settings={'image': colour, 'extension': 'EXTEND'}, Vector=place),
        Roughness=g('MapRange', Value=groove, To_Min=rough, To_Max=SEAM_ROUGH),
        Normal=g('Bump', settings={'invert': True}, Strength=0.3, Distance=0.03, Height=groove),
    )
    return m


def paints():
    """The plain materials that all aircraft share."""
    return dict(
        gold_glass=principled(
            'gold glass', (0.105, 0.072, 0.024), 0.08, 0.85, Specular_IOR_Level=0.8, Coat_Weight=1.0, Alpha=0.74
        ),
        glass=principled('glass', (0.012, 0.022, 0.030), 0.06, 0.6, Specular_IOR_Level=0.9, Coat_Weight=1.0),
        clear=principled(
            'clear', (0.012, 0.022, 0.030), 0.06, 0.6, Specular_IOR_Level=0.9, Coat_Weight=1.0, Alpha=0.40
        ),
        frame=principled('frame', (0.07, 0.08, 0.09), 0.5, 0.2),
        edge=principled('edge', (0.30, 0.33, 0.36), 0.4, 0.2),
        hot=principled('hot', (0.17, 0.135, 0.11), 0.36, 0.9),
        burnt=principled('burnt', (0.075, 0.066, 0.066), 0.42, 0.85),
        dark=principled('dark', (0.006, 0.006, 0.007), 0.9),
        white=principled('white', (0.62, 0.63, 0.62), 0.45),
        light=principled('light', (1, 1, 1), 0.3, Emission_Color=(1, 0.96, 0.85, 1), Emission_Strength=6.0),
        pale=principled('pale', (0.36, 0.38, 0.39), 0.5, 0.1),
        steel=principled('steel', (0.45, 0.46, 0.47), 0.25, 0.9),
        rubber=principled('rubber', (0.02, 0.02, 0.021), 0.8),
        orange=principled('orange', (0.75, 0.13, 0.015), 0.45),
        red=principled('red', (0.70, 0.02, 0.02), 0.3),
        green=principled('green', (0.02, 0.55, 0.15), 0.3),
    )


def diamond(skin, p, r):
    """The enemy's sign: a red diamond in a pale one."""
    for colour, size in (((0.86, 0.84, 0.76), 1.0), ((0.74, 0.08, 0.05), 0.72)):
        skin.mark(colour, 0.95).area(
            [(p[0] + size * r * x, p[1] + size * r * y) for x, y in ((0, 1), (0.8, 0), (0, -1), (-0.8, 0))]
        )
