"""Helmets and headset. In the head's frame the eyes' height is z = 0, the forehead y = -1."""

import numpy as np

from common.sculpt import box, cut, egg, join, shared
from common.tiling import bell, step
from people.body import moved
from people.materials import cloth, plastic, rubber
from people.meshes import grid, mesh, thicken, unit
from people.shapes import curve, lattice, mirrored, outline, path, xyz

CHEVRON = [(-0.30, 0.74), (0, 1.02), (0.30, 0.74), (0.30, 0.66), (0, 0.90), (-0.30, 0.66)]


class Helmet:
    """A flyer's helmet: shell, padded edge, visor below its cover. `edge` is the face opening's height."""

    def __init__(self, colour, emblem, stripe=None, centre=None, visor=(0.10, 0.05, 0.012), edge=0.42):
        self.colour, self.emblem, self.stripe, self.centre = colour, emblem, stripe, centre
        self.visor, self.edge = visor, edge

    def dome(self, p):
        """The shell's outside, with a bulge over each ear."""
        ear = egg(mirrored(p), (0.80, 0.12, -0.40), (0.32, 0.54, 0.58))
        return join(egg(p, (0, 0.08, 0.12), (0.99, 1.22, 1.17)), ear, 0.22)

    def opening(self, p):
        return box(p, (0, -1.55, self.edge - 1.45), (0.685, 1.33, 1.45), 0.42)

    def shell(self, p):
        hollow = cut(self.dome(p), egg(p, (0, 0.03, 0.0), (0.82, 1.08, 1.10)), 0.05)
        rim = 0.70 * np.clip(p[..., 1] - 0.45, 0, 1) - (p[..., 2] + 0.98)
        return shared(cut(hollow, self.opening(p), 0.04), rim, 0.05)

    def padding(self, p):
        """A soft roll along the opening's edge."""
        off = self.dome(p) + 0.045
        across = np.sqrt(self.opening(p) ** 2 + np.minimum(off, 0) ** 2 * 0.5 + np.maximum(off, 0) ** 2)
        return shared(across - 0.040, -(p[..., 2] + 0.80), 0.02)

    def cover(self, p):
        """What the visor slides up into, with a ridge along its middle."""
        x, y, z = xyz(p)
        off = egg(p, (0, 0.10, 0.16), (1.065, 1.335, 1.23))
        low = self.edge + 0.06 + 0.10 * np.clip(y + 0.75, 0, 2) + 0.07 * np.cos(x * 2.2)
        body = shared(np.abs(off) - 0.032, np.maximum(low - z, y - 0.45 - 0.25 * z), 0.035)
        middle = np.maximum(np.abs(x) - 0.085, np.maximum(low + 0.03 - z, y - 0.45))
        return join(body, shared(np.abs(off - 0.03) - 0.035, middle, 0.03), 0.03)

    def shade(self, p):
        """The visor's edge, which shows below the cover."""
        x, y, z = xyz(p)
        low = self.edge - 0.07 + 0.10 * np.clip(y + 0.75, 0, 2) + 0.04 * np.cos(x * 2.2) + 0.05 * bell(x, 0.2)
        slice_ = np.maximum(np.maximum(low - z, z - self.edge - 0.31), y - 0.1)
        return shared(np.abs(egg(p, (0, 0.10, 0.16), (1.035, 1.30, 1.195))) - 0.010, slice_, 0.008)

    def paint(self, p):
        """Stripes, an emblem on the forehead, and chips."""
        x, y, z = p.T
        out = np.array(self.colour) * (0.92 + 0.16 * lattice(p, 1.3, 3))[:, None]
        for colour, inside in (
            (self.stripe, step(0.012, -0.012, np.abs(np.abs(x) - 0.235) - 0.060) * (z > 0.1)),
            (self.centre, step(0.012, -0.012, np.abs(x) - 0.10) * (z > 0.1)),
            (self.emblem, step(0.012, -0.012, outline(x, z, CHEVRON)) * (y < -0.2)),
        ):
            if colour:
                out = out * (1 - inside[:, None]) + np.array(colour) * inside[:, None]
        chips = step(0.70, 0.76, lattice(p, 9, 1)) * step(0.5, 0.62, lattice(p, 1.7, 2))
        return out * (1 - 0.25 * chips[:, None])

    def put_on(self, wear):
        paint, black = plastic(self.colour), rubber()
        wear.on_head('shell', self.shell, (-1.3, -1.3, -1.1), (1.3, 1.45, 1.4), 0.022, paint, paint=self.paint)
        wear.on_head('padding', self.padding, (-0.85, -1.35, -0.95), (0.85, 0.1, 0.6), 0.016, black)
        wear.on_head('cover', self.cover, (-1.25, -1.4, 0.3), (1.25, 0.95, 1.5), 0.018, paint, paint=self.paint)
        shade = plastic(self.visor, 0.06, 1.0)
        wear.on_head('visor', self.shade, (-1.2, -1.35, 0.1), (1.2, 0.2, 0.95), 0.015, shade, even=4)
        wear.on_head('knobs', knobs, (-1.25, -0.4, 0.1), (1.25, 0.2, 0.7), 0.02, black)


def knobs(p):
    return shared(egg(mirrored(p), (1.07, -0.10, 0.40), (0.10, 0.17, 0.17)), np.abs(p[..., 0]) - 1.13, 0.02)


def helmet_strap(wear):
    chin_strap(wear, cloth((0.05, 0.052, 0.045), 0.8, 140, 0.3), (0.84, -0.18, -0.66))


def chin_strap(wear, material, top, wide=0.062):
    """A ribbon that lies on the jaw, from one ear to the other."""
    left = np.array([top, (0.66, -0.38, -0.86), (0.40, -0.72, -1.06)])
    points = curve([*left, (0, -0.84, -1.12), *(left[::-1] * (-1, 1, 1))], 60)
    line = moved(points, wear.head)
    _, i = wear.person.nearest.query(line)
    out, along = wear.person.normals[i], np.linspace(0, 1, len(line))
    on_skin = step(0, 0.16, along) * step(1, 0.84, along)
    line += (wear.person.points[i] + out * 0.03 - line) * on_skin[:, None]
    for _ in range(8):
        line[1:-1] = (line[:-2] + 2 * line[1:-1] + line[2:]) / 4
        out[1:-1] = unit(out[:-2] + 2 * out[1:-1] + out[2:])
    side = unit(np.cross(np.gradient(line, axis=0), out)) * wide
    ribbon = np.stack([line - side + out * 0.01, line + out * 0.02, line + side + out * 0.01], 1).reshape(-1, 3)
    colours = np.tile(material['colour'], (len(ribbon), 1))
    thicken(mesh('strap', ribbon, grid(len(line), 3), material, Col=colours), 0.035)


def microphone(wear, side, ear=1.0):
    """On a boom from the ear (1 left, -1 right) to the mouth."""
    mouth = np.array((0.27, -1.24, -0.79))
    bends = [(ear, -0.12, -0.45), (ear * 0.97, -0.50, -0.66), (0.68, -0.96, -0.84), mouth + (0.10, 0.02, -0.02)]
    boom = curve(bends, 16)

    def shape(p):
        p = p * (side, 1, 1)
        return join(path(p, boom, 0.018), egg(p, mouth, (0.105, 0.062, 0.066)), 0.02)

    wear.on_head('microphone', shape, (-1.2, -1.5, -1.0), (1.2, 0.1, -0.3), 0.013, rubber())


def headset(wear, colour, mic, big=1.0, band=True):
    """Padded cups, a band over the head, and a microphone at the side `mic`."""

    def pads(p):
        p = mirrored(p)
        return shared(egg(p, (0.88, 0.06, -0.16), (0.15, 0.31 * big, 0.37 * big)), p[..., 0] - 0.93, 0.03)

    def cups(p):
        p = mirrored(p)
        return shared(egg(p, (0.93, 0.06, -0.16), (0.20 * big, 0.27 * big, 0.33 * big)), 0.91 - p[..., 0], 0.03)

    def bow(p):
        x, y, z = xyz(p)
        arch = np.abs(np.hypot(x, z / 1.25) - 1) - 0.024
        return shared(np.maximum(arch, np.abs(y - 0.06 - 0.05 * z) - 0.095), 0.02 - z, 0.02)

    black = rubber()
    wear.on_head('pads', pads, (-1.15, -0.4, -0.7), (1.15, 0.55, 0.4), 0.02, black)
    wear.on_head('cups', cups, (-1.3, -0.4, -0.7), (1.3, 0.55, 0.4), 0.018, plastic(colour, 0.35))
    if band:
        wear.on_head('band', bow, (-1.2, -0.3, -0.1), (1.2, 0.5, 1.45), 0.018, black)
    microphone(wear, mic)


def deck_helmet(wear, colour):
    """The deck crew's: hard plates on soft cloth, and goggles pushed up."""

    def cap(p, off=0.0):
        return egg(p, (0, 0.02, 0.08), (0.86 + off, 1.10 + off, 1.12 + off))

    def low(p):
        return 0.34 - p[..., 2] - 0.55 * np.clip(p[..., 1] + 0.45, 0, 0.9)

    def soft(p):
        return shared(np.abs(cap(p)) - 0.04, low(p), 0.03)

    def plate(p, side):
        inside = np.maximum(side, np.abs(p[..., 0]) - 0.70)
        return shared(np.abs(cap(p, 0.055)) - 0.035, np.maximum(low(p) + 0.06, inside), 0.05)

    cotton, hard = cloth([c * 0.55 for c in colour], 0.9, 130, 0.4), plastic(colour, 0.5, 0.05)
    wear.on_head('cap', soft, (-1.05, -1.3, -0.4), (1.05, 1.3, 1.35), 0.022, cotton)
    wear.on_head('front plate', lambda p: plate(p, p[..., 1] + 0.12), (-1.1, -1.35, 0.2), (1.1, 0, 1.4), 0.018, hard)
    wear.on_head('back plate', lambda p: plate(p, 0.10 - p[..., 1]), (-1.1, 0, -0.3), (1.1, 1.35, 1.4), 0.022, hard)
    chin_strap(wear, cotton, (0.80, -0.10, -0.42), 0.06)
    goggles(wear)


def goggles(wear):
    corners = [(0, 0.50), (0.10, 0.50), (0.22, 0.42), (0.52, 0.44), (0.62, 0.60), (0.56, 0.78), (0, 0.80)]

    def layer(p, off=0.0):
        return egg(p, (0, 0.02, 0.10), (0.97 + off, 1.21 + off, 1.2 + off))

    def edge(p):
        return outline(np.abs(p[..., 0]), p[..., 2], corners, 0.04)

    def rim(p):
        return shared(np.abs(layer(p)) - 0.10, np.maximum(np.abs(edge(p)) - 0.045, p[..., 1] + 0.3), 0.03)

    def lens(p):
        return shared(np.abs(layer(p, 0.02)) - 0.02, np.maximum(edge(p), p[..., 1] + 0.3), 0.01)

    def elastic(p):
        _, y, z = xyz(p)
        strip = np.maximum(np.abs(z - 0.62 + 0.25 * (y + 0.6)) - 0.085, -0.70 - y)
        return shared(np.abs(egg(p, (0, 0.02, 0.10), (0.945, 1.19, 1.2))) - 0.03, strip, 0.02)

    low, high, black = (-0.85, -1.5, 0.3), (0.85, -0.2, 1.0), rubber()
    wear.on_head('goggles', rim, low, high, 0.016, black)
    wear.on_head('lens', lens, low, high, 0.015, plastic((0.16, 0.07, 0.015), 0.05, 1.0), even=3)
    wear.on_head('elastic', elastic, (-1.1, -0.9, -0.2), (1.1, 1.3, 1.0), 0.02, black)
