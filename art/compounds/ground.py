"""The painter of the compounds' grounds, from straight above: gravel, slabs, roads, tyre tracks, drains, stains.

A pad is turned with its compound, so nothing in it may show where the light comes from.
"""

import math

import cv2
import numpy as np

from common import tiling

PX, FINE = 6, 4  # pixels a metre in the game; drawn so many times larger
SCALE = PX * FINE
MARGIN_X, MARGIN_Y = 10, 12  # metres beyond the pad, for the ragged edge and the gate's apron

GRAVEL, EARTH, GRASS = (0.60, 0.55, 0.445), (0.47, 0.40, 0.29), (0.28, 0.33, 0.15)
CONCRETE, ASPHALT = (0.64, 0.625, 0.58), (0.355, 0.35, 0.335)
OIL, RUST, YELLOW, WHITE = (0.13, 0.12, 0.11), (0.42, 0.25, 0.13), (0.80, 0.60, 0.16), (0.82, 0.82, 0.78)


class Patch:
    """A mask over a window of the canvas; multiplied by a whole canvas field it takes that field's window."""

    def __init__(self, window, mask):
        self.window, self.mask = window, mask

    def __mul__(self, other):
        return Patch(self.window, self.mask * (other if np.isscalar(other) else other[self.window]))


class Pad:
    """A canvas in metres from the compound's centre, x east, y south."""

    def __init__(self, width, height, seed=1):
        self.half = width / 2 + MARGIN_X, height / 2 + MARGIN_Y
        self.shape = round(2 * self.half[1] * SCALE), round(2 * self.half[0] * SCALE)
        self.random = np.random.default_rng(seed)
        self.colour = np.ones((*self.shape, 3), np.float32) * np.array(GRAVEL, np.float32)
        self.cover = np.zeros(self.shape, np.float32)
        self.coarse, self.fine, self.grain = (
            self.noise(*n) for n in ((1.9, 11, 3, 60), (1.4, 12, 20, 400), (0.5, 13, 200, 1000))
        )

    def noise(self, slope, seed, low, high):
        """Noise over the whole pad, made from one periodic tile."""
        tile = tiling.noise(2048, slope, seed, low, high).astype(np.float32)
        return np.clip(cv2.resize(tile, self.shape[::-1], interpolation=cv2.INTER_LINEAR), -2, 2)

    def draw(self, points, pen, soft, ragged):
        """Lets pen draw points into a window just large enough, softens the edge or lets the noise eat into it."""
        reach = 3 * max(soft, ragged, 0.02) * SCALE + 2
        p = (np.array(points, float) + self.half) * SCALE
        grow = reach + (0 if pen is None else pen * SCALE)
        (left, top), (right, bottom) = np.maximum(p.min(0) - grow, 0).astype(int), (p.max(0) + grow).astype(int)
        window = slice(top, min(bottom, self.shape[0])), slice(left, min(right, self.shape[1]))
        mask = np.zeros((window[0].stop - top, window[1].stop - left), np.uint8)
        fixed = np.round((p - (left, top)) * 16).astype(np.int32)  # 4 bits for fractions
        if pen is None:
            cv2.fillPoly(mask, [fixed], 255, cv2.LINE_AA, 4)
        else:
            cv2.polylines(mask, [fixed], False, 255, max(1, round(pen * SCALE)), cv2.LINE_AA, 4)
        blurred = cv2.GaussianBlur(mask.astype(np.float32) / 255, (0, 0), max(soft, ragged, 0.01) * SCALE)
        if ragged:
            blurred = tiling.step(
                0.36, 0.64, blurred + 0.11 * self.fine[window] + 0.03 * self.grain[window] + 0.05 * self.coarse[window]
            )
        return Patch(window, blurred)

    def area(self, points, soft=0.1, ragged=0.0):
        return self.draw(points, None, soft, ragged)

    def line(self, points, width, soft=0.05, ragged=0.0):
        return self.draw(points, width, soft, ragged)

    def box(self, x, y, width, length, soft=0.05, ragged=0.0):
        a, b = width / 2, length / 2
        return self.area([(x - a, y - b), (x + a, y - b), (x + a, y + b), (x - a, y + b)], soft, ragged)

    def spot(self, x, y, radius, ragged=0.5):
        """A round patch, or a blot of uneven outline."""
        lumps = 1 + (0.28 * self.random.normal(0, 1, 9) if ragged else np.zeros(9))
        angles = np.linspace(0, 2 * math.pi, 36, endpoint=False)
        radii = radius * np.interp(angles, np.linspace(0, 2 * math.pi, 10), np.r_[lumps, lumps[0]])
        return self.area(np.c_[x + radii * np.cos(angles), y + radii * np.sin(angles)], 0.1, ragged)

    def everywhere(self, mask):
        return Patch((slice(None), slice(None)), mask)

    def fill(self, patch, colour, share=1.0, rough=0.05):
        w = patch.window
        tint = (
            np.array(colour, np.float32)
            * (1 + rough * self.coarse[w] + 0.6 * rough * self.fine[w] + 0.5 * rough * self.grain[w])[..., None]
        )
        self.colour[w] += (tint - self.colour[w]) * (patch.mask * share)[..., None]

    def stain(self, patch, colour, share):
        """Darkens or tints without hiding what lies under it."""
        self.colour[patch.window] *= 1 - (patch.mask * share)[..., None] * (1 - np.array(colour, np.float32) / 0.6)


def slabs(pad, x0, x1, y0, y1, size=4.8):
    """Concrete cast in squares: each with its own tone, tarred joints, a few patched or cracked."""
    pad.fill(pad.area([(x0, y0), (x1, y0), (x1, y1), (x0, y1)], 0.05, 0.12), CONCRETE)
    columns, rows = round((x1 - x0) / size), round((y1 - y0) / size)
    w, h = (x1 - x0) / columns, (y1 - y0) / rows
    r = pad.random
    for i in range(columns):
        for j in range(rows):
            x, y = x0 + (i + 0.5) * w, y0 + (j + 0.5) * h
            tone = 1 + r.normal(0, 0.055)
            left, top = round((x - w / 2 + pad.half[0]) * SCALE), round((y - h / 2 + pad.half[1]) * SCALE)
            pad.colour[top : top + round(h * SCALE), left : left + round(w * SCALE)] *= tone
            if r.random() < 0.05:
                pad.fill(
                    pad.box(x + r.normal(0, 0.8), y + r.normal(0, 0.8), r.uniform(1, w), r.uniform(1, h), 0.03),
                    ASPHALT,
                    0.55,
                )
            if r.random() < 0.22:
                crack = np.cumsum(
                    np.r_[[[x - w / 2, y + r.uniform(-h, h) / 2]], np.c_[np.full(7, w / 7), r.normal(0, 0.42, 7)]], 0
                )
                pad.stain(pad.line(crack, 0.08), OIL, 0.5)
    for i in range(columns + 1):
        pad.stain(pad.line([(x0 + i * w, y0), (x0 + i * w, y1)], 0.13), OIL, 0.42)
    for j in range(rows + 1):
        pad.stain(pad.line([(x0, y0 + j * h), (x1, y0 + j * h)], 0.13), OIL, 0.42)


def curve(*corners, steps=14):
    """A smooth path through its corners (quadratic arcs between the middles of the sides)."""
    p = np.array(corners, float)
    path = [p[0]]
    for a, b, c in zip(p, p[1:], p[2:]):
        start, end = (a + b) / 2, (b + c) / 2
        path += [(1 - t) ** 2 * start + 2 * t * (1 - t) * b + t * t * end for t in np.linspace(0, 1, steps)]
    return np.array([*path, p[-1]])


def tyres(pad, path, share=0.34, gauge=2.1):
    """Two dark tracks, broken up by the noise."""
    path = np.asarray(path)
    along = np.gradient(path, axis=0)
    side = np.c_[-along[:, 1], along[:, 0]] / np.linalg.norm(along, axis=1)[:, None]
    worn = np.clip(0.55 + 0.35 * pad.coarse + 0.25 * pad.fine, 0, 1)
    for s in (-0.5, 0.5):
        pad.stain(pad.line(path + side * gauge * s, 0.62, 0.12) * worn, OIL, share)


def drain(pad, points):
    """A slotted channel with its grates."""
    pad.fill(pad.line(points, 0.75, 0.03), (0.50, 0.49, 0.46))
    pad.fill(pad.line(points, 0.40, 0.02), (0.14, 0.14, 0.135))
    (x0, y0), (x1, y1) = points
    for t in np.arange(0, 1, 0.9 / math.hypot(x1 - x0, y1 - y0)):
        pad.fill(pad.box(x0 + (x1 - x0) * t, y0 + (y1 - y0) * t, 0.2, 0.2, 0.02), (0.52, 0.51, 0.48))


def manhole(pad, x, y):
    pad.fill(pad.spot(x, y, 0.75, 0), (0.42, 0.41, 0.39))
    pad.fill(pad.spot(x, y, 0.55, 0), (0.20, 0.19, 0.18))


def hatch(pad, x0, x1, y0, y1, colour=YELLOW):
    """A painted frame with slanting bars: keep clear."""
    worn = np.clip(0.72 + 0.25 * pad.fine + 0.2 * pad.grain, 0.15, 1)
    depth = y1 - y0
    for x in np.arange(x0 - depth, x1, 1.5):
        low, high = max(0, x0 - x) / depth, min(1, (x1 - x) / depth)  # the share of the bar inside the frame
        pad.fill(pad.line([(x + depth * t, y1 - depth * t) for t in (low, high)], 0.30) * worn, colour, 0.8)
    pad.fill(pad.line([(x0, y0), (x1, y0), (x1, y1), (x0, y1), (x0, y0)], 0.26) * worn, colour, 0.85)


def ground(pad, half_x, half_y, cut, gate):
    """Gravel to the fence, which may cut the corners; beyond it and at the gate it runs out raggedly into the grass."""

    def outline(grow):
        a, b = half_x + grow, half_y + grow
        return [
            (-a + cut, -b), (a - cut, -b), (a, -b + cut), (a, b - cut),
            (a - cut, b), (-a + cut, b), (-a, b - cut), (-a, -b + cut),
        ]  # fmt: skip

    inside, outside = gate_line(half_x, half_y, gate)
    for edge in (pad.area(outline(1.6), 0.1, 1.3), pad.line([inside, outside], 9, 0.1, 0.4)):
        pad.cover[edge.window] = np.maximum(pad.cover[edge.window], edge.mask)
    pad.fill(pad.everywhere(np.ones(pad.shape, np.float32)), GRAVEL, rough=0.07)
    pad.fill(pad.everywhere(np.clip(pad.coarse * 0.7 - 0.1, 0, 1)), EARTH, 0.65)
    inner = np.zeros(pad.shape, np.float32)
    yard = pad.area(outline(-5), 0.1, 3.4)
    inner[yard.window] = yard.mask
    weeds = tiling.step(-0.5, 1.0, pad.coarse * 0.8 + pad.fine * 0.6)
    pad.fill(pad.everywhere((1 - inner) * weeds), GRASS, 0.85, 0.12)
    pad.fill(pad.everywhere(inner * tiling.step(1.5, 2.3, pad.coarse + 0.5 * pad.fine)), GRASS, 0.5, 0.1)
    pad.fill(pad.line([*outline(0), outline(0)[0]], 0.5, 0.1), CONCRETE, 0.7)


def gate_line(half_x, half_y, gate):
    """The way in: from a little inside the fence to where the public road has begun, 8 m past the fence or more."""
    x, y = gate
    if abs(x) / half_x > abs(y) / half_y:
        edge, far = math.copysign(half_x, x), max(abs(x), half_x + 4) + 4
        return (edge * 0.9, y), (math.copysign(far, x), y)
    edge, far = math.copysign(half_y, y), max(abs(y), half_y + 4) + 4
    return (x, edge * 0.9), (x, math.copysign(far, y))


def roads(pad, *paths):
    """Asphalt along each (path, width): all verges first, so that none lies across another road."""
    for path, width in paths:
        pad.fill(pad.line(path, width + 1.6, 0.1, 0.5), EARTH, 0.55)
    for path, width in paths:
        pad.fill(pad.line(path, width, 0.06, 0.22), ASPHALT, 1, 0.06)
