"""Clothes that several people wear in their own colours, and the dirt of a bad landing."""

import numpy as np

from common.tiling import bell, step
from people.materials import cloth, metal, plastic
from people.shapes import lattice
from people.skin import blob, noise


def flightsuit(wear, colour=(0.075, 0.085, 0.055), vest=True, seed=0.0):
    """An overall with a zip and a harness, over a survival vest where it is worn."""
    suit, steel = cloth(colour), metal((0.32, 0.33, 0.34), 0.3)
    wear.top(suit, drop=0.50, seed=seed)
    wear.collar(suit, wide=0.34, point=0.18)
    wear.zipper(steel, 5.52)
    if vest:
        corners = [(0.13, 3.9), (0.13, 5.12), (0.40, 5.36), (0.62, 5.95), (1.16, 5.95), (1.12, 5.3), (1.30, 4.9)]
        material = cloth([c * 0.8 for c in colour], 0.85, 120, 0.4)
        wear.patch('vest', material, [*corners, (1.45, 3.9)], 0.15, 0.055, back=True, seed=seed)
    strap, buckle = [(0.62, 3.9), (0.84, 3.9), (0.96, 5.98), (0.74, 5.98)], [(0.60, 4.93), (0.89, 4.93)]
    off, web = 0.255 if vest else 0.15, cloth((0.055, 0.058, 0.045), 0.75, 140, 0.35)
    wear.patch('strap', web, strap, off, 0.028, rounding=0.01, back=True, seed=seed)
    corners = [*buckle, (0.90, 5.07), (0.61, 5.07)]
    wear.patch('buckle', steel, corners, off + 0.045, 0.035, rounding=0.015, seed=seed, fine=0.014)


def shirt(wear, colour, up=0.38, drop=0.60, pockets=True, pins=None):
    """A buttoned shirt with an open collar; `pins` is the outline of the rank on it."""
    material, buttons = cloth(colour), plastic([c * 0.6 for c in colour], 0.3)
    wear.top(material, thick=0.05, creases=0.8, back=0.22, drop=0.62)
    wear.collar(material, up, drop, 0.30, 0.20, 0.09, 0.30, (0.045, 0.11), light=1.06, thick=0.022, lift=0.03)
    placket = [(-0.085, 3.8), (0.085, 3.8), (0.085, 5.42), (-0.085, 5.42)]
    wear.patch('placket', material, placket, 0.065, 0.022, rounding=0.01, creases=0.8, mirror=False)
    for height in (5.28, 4.95):
        circle = [(0.03 * np.cos(t) - 0.028, 0.03 * np.sin(t) + height) for t in np.linspace(0, 6, 9)]
        wear.patch('button', buttons, circle, 0.10, 0.022, rounding=0, fine=0.010, mirror=False)
    if pockets:
        corners = [(0.42, 4.2), (1.05, 4.2), (1.05, 4.88), (0.735, 4.80), (0.42, 4.88)]
        wear.patch('pocket', material, corners, 0.075, 0.030, creases=0.8)
    if pins:
        wear.patch('pin', metal((0.60, 0.47, 0.20), 0.25), pins, 0.175, 0.03, rounding=0.01, fine=0.010)


def turtleneck(wear, colour, seed=0.0):
    material = cloth(colour)
    wear.top(material, thick=0.04, creases=0.7, back=0.20, drop=0.40, seed=seed)
    angles = np.linspace(0, 2 * np.pi, 64)
    top = wear.neck[2] + 0.19 - 0.17 * np.cos(angles)
    wear.drape(material, angles, top, 0.30, (0.045, 0.07), 0.04, light=1.05, lift=0.02)


def deck_vest(wear, colour, trim):
    """The deck crew's vest with bright stripes."""
    corners = [
        (0.035, 3.8),
        (0.035, 5.12),
        (0.30, 5.42),
        (0.46, 6.1),
        (1.22, 6.1),
        (1.16, 5.3),
        (1.36, 4.8),
        (1.5, 3.8),
    ]
    wear.patch('vest', cloth(colour, 0.85, 110, 0.4), corners, 0.14, 0.06, rounding=0.03, back=True)
    stripe = [(0.56, 3.8), (0.80, 3.8), (0.86, 6.0), (0.64, 6.0)]
    wear.patch('trim', cloth(trim, 0.6, 150, 0.2), stripe, 0.205, 0.018, rounding=0.01, back=True)


def dirt(person, colours):
    """Oil and earth on the skin, and a graze on the cheekbone."""
    p = person.rest
    x, y, z = p.T
    blotches = 0.5 * lattice(p, 1.3, 2) + 0.27 * lattice(p, 3.1, 5) + 0.15 * lattice(p, 7, 1) + 0.10 * lattice(p, 16, 3)
    cheek, brow, chin = (
        blob(p, at, size)
        for at, size in (
            ((0.5, -1.2, 7.0), (0.4, 0.6, 0.3)),
            ((0.2, -1.5, 7.8), (0.6, 0.5, 0.25)),
            ((0, -1.5, 6.3), (0.5, 0.6, 0.2)),
        )
    )
    often = blotches + 0.16 * cheek * (x > 0) + 0.14 * brow + 0.12 * chin
    share = np.clip(step(0.44, 0.78, often) * 1.1 * (0.65 + 0.7 * lattice(p, 30, 7)), 0, 0.85) * (1 - 0.7 * person.lips)
    colours = colours * (1 - share[:, None] * (0.74, 0.75, 0.76))
    line = bell(z - 7.08 + 0.4 * (x + 0.45), 0.018) * step(0.12, 0.06, np.abs(x + 0.46)) * (x < 0) * (y < -0.9)
    graze = line * step(-0.6, 0.3, noise(p, 40, 3))
    return colours * (1 - graze[:, None] * (0.45, 0.88, 0.90))
