"""Glasses, peaked cap and beret, in the head's frame."""

import numpy as np

from common.sculpt import egg, join, shared
from people.materials import clear_glass, cloth, metal, plastic
from people.shapes import lattice, mirrored, path, ring, xyz


def glasses(wear):
    width, height, wire = 0.238, 0.165, 0.0135

    def layer(p):
        return egg(p, (0, 0.30, 0), (1.15, 1.30, 2.2))

    def edge(p):
        x, _, z = xyz(mirrored(p))
        return (np.abs((x - 0.315) / width) ** 2.6 + np.abs((z + 0.02) / height) ** 2.6) ** (1 / 2.6) - 1

    def frame(p):
        rim = np.hypot(layer(p), edge(p) * height * 1.05) - wire
        bridge = path(mirrored(p), [(0, -1.005, 0.06), (0.07, -0.995, 0.045)], wire)
        arm = path(mirrored(p), [(0.548, -0.82, 0.04), (0.70, -0.46, 0.04), (0.785, 0.06, 0.02)], wire)
        return np.minimum.reduce([rim, bridge, arm])

    def lenses(p):
        return np.maximum(np.abs(layer(p)) - 0.008, edge(p) * height)

    horn = plastic((0.03, 0.022, 0.018), 0.25, 0.6)
    wear.on_head('frame', frame, (-0.95, -1.15, -0.35), (0.95, 0.2, 0.35), 0.0105, horn, even=1)
    glass = wear.on_head('lenses', lenses, (-0.72, -1.15, -0.3), (0.72, -0.3, 0.3), 0.0105, clear_glass(), even=5)
    glass.visible_shadow = False


def peaked_cap(wear, colour, band_colour):
    """An officer's, with piping, cord and a star."""

    def height(p):
        return p[..., 2] + 0.10 * (p[..., 1] + 0.2)  # the cap dips to the back

    def band(p):
        return shared(np.abs(ring(p, 0.83, 1.10, 0.02) - 1) * 0.9 - 0.035, np.abs(height(p) - 0.56) - 0.17, 0.02)

    def crown(p):
        z = height(p)
        flare = np.clip((z - 0.70) / 0.34, 0, 1) ** 0.7
        side = (ring(p, 0.84 + 0.27 * flare, 1.10 + 0.20 * flare, 0.02) - 1) * 0.9
        top = 1.10 - 0.187 * (p[..., 1] + 0.1) - 0.10 * ring(p, 1.1, 1.3) ** 2
        return shared(side, np.maximum(0.70 - z, z - top), 0.07) - 0.012 * lattice(p, 2.5, 1)

    def piping(p):
        return np.hypot((ring(p, 0.845, 1.115, 0.02) - 1) * 0.9, height(p) - 0.72) - 0.022

    def peak(p):
        x, y, z = xyz(p)
        sheet = np.abs(z - 0.465 - 0.46 * (y + 1.02) + 0.26 * x**2) - 0.018
        return shared(sheet, np.maximum(ring(p, 0.80, 0.86, -0.62) - 1, 1 - ring(p, 0.80, 1.06, 0.02)) * 0.8, 0.01)

    def cord(p):
        low = height(p) - 0.44 - 0.05 * np.abs(p[..., 0])
        return shared(np.hypot((ring(p, 0.87, 1.15, 0.02) - 1) * 0.9, low) - 0.026, p[..., 1] + 0.25, 0.01)

    def star(p):
        x, y, z = xyz(p - (0, 0, 0.88))
        out = np.hypot(x, z) * (1 + 0.16 * np.cos(8 * np.arctan2(x, z)))
        return shared(np.abs(y + 1.22 + 0.25 * z) - 0.035 - 0.05 * np.clip(0.1 - out, 0, 1), out - 0.135, 0.015)

    gold = (0.55, 0.42, 0.18)
    dull, bright, patent = metal(gold, 0.35), metal(gold, 0.3), plastic((0.010, 0.010, 0.011), 0.12, 1.0)
    wear.on_head('band', band, (-1, -1.3, 0.1), (1, 1.3, 1.0), 0.020, cloth(band_colour, 0.85, 130))
    wear.on_head('crown', crown, (-1.35, -1.6, 0.4), (1.35, 1.6, 1.9), 0.024, cloth(colour, 0.85, 130))
    wear.on_head('piping', piping, (-1, -1.3, 0.3), (1, 1.3, 1.1), 0.018, dull)
    wear.on_head('peak', peak, (-0.9, -1.6, -0.2), (0.9, -0.2, 0.6), 0.014, patent, even=3)
    wear.on_head('cord', cord, (-1, -1.35, 0.2), (1, -0.1, 0.8), 0.014, dull)
    wear.on_head('star', star, (-0.25, -1.45, 0.65), (0.25, -1.0, 1.1), 0.011, bright)


def beret(wear, colour):
    """Pulled down to the right, with a leather rim and a ring badge."""

    def height(p):
        return p[..., 2] + 0.12 * (p[..., 1] + 0.3) - 0.05 * p[..., 0]

    def felt(p):
        plate = join(
            egg(p, (-0.20, 0.08, 0.84), (0.99, 1.14, 0.33)), egg(p, (-0.86, 0.0, 0.62), (0.30, 0.66, 0.24)), 0.25
        )
        whole = join(plate, egg(p, (0, 0.03, 0.10), (0.83, 1.09, 1.08)), 0.12)
        return shared(whole, 0.50 - height(p), 0.04) + 0.016 * lattice(p, 3.2, 2) - 0.01

    def rim(p):
        strip = np.abs(height(p) - 0.50) - 0.055
        return shared(np.abs(egg(p, (0, 0.03, 0.10), (0.85, 1.115, 1.10))) - 0.028, strip, 0.02)

    def badge(p):
        x, y, z = xyz(p - (0.33, 0, 0.74))
        out = np.hypot(x, z)
        flat = np.abs(y + 1.06 - 0.25 * x + 0.35 * z) - 0.05
        return shared(flat, np.maximum(out - 0.095, 0.045 - np.abs(out - 0.02)), 0.01)

    wear.on_head('beret', felt, (-1.5, -1.45, 0.2), (1.2, 1.5, 1.5), 0.022, cloth(colour, 0.95, 150, 0.35, fuzz=0.5))
    wear.on_head('rim', rim, (-1.1, -1.3, 0.1), (1.1, 1.3, 0.9), 0.017, plastic((0.02, 0.02, 0.02), 0.6, 0))
    wear.on_head('badge', badge, (0.1, -1.4, 0.5), (0.6, -0.7, 1.0), 0.011, metal((0.45, 0.36, 0.2), 0.35))
