"""Warship and patrol boat as they go down: broken in two or rolled over, charred, in five stages each."""

import math

import numpy as np
from mathutils import Matrix, Vector, noise

from common.model import Model
from hulls.plating import build
from wrecks.breaking import edited, keep_side, slice_up, tear

FRESH_RUST = (0.062, 0.034, 0.022)  # a fire that is hours younger than a ruin's

# per stage: degrees the broken end has gone down, metres the half has sunk, for a hull of 98 m
BREAK = ((1.5, 0.2), (6, 0.8), (13, 2.2), (22, 5.0), (33, 10.5))
# per stage: degrees the hull has rolled to starboard, metres sunk
ROLL = ((11, 0.3), (30, 0.8), (53, 1.3), (74, 1.4), (92, 1.0))


def char(mesh, middles, reach, least=0.25):
    """Sets each face's soot: black around the middles, in drifting patches elsewhere."""
    layer = mesh.faces.layers.float['soot']
    for face in mesh.faces:
        place = face.calc_center_median()
        near = max(1 - (place - Vector(m)).length / reach for m in middles)
        patch = 0.5 + 0.9 * noise.noise(place * 3.2 / reach)
        face[layer] = min(1, max(0, least + 0.9 * max(0, near) + 0.45 * patch * (0.4 + max(0, near))))


def inside(m, hull, y, side, house, size):
    """What a broken hull shows: a bulkhead, decks in rags, pipes and cables hanging out; side +1 looks to the bow."""
    r = np.random.default_rng(5 + side)
    back = y - side * 2.2 * size
    heights = np.linspace(-0.9 * float(hull.curves[3](y)), hull.deck(y) - 0.1, 7)
    half = [(hull.half(back, z) * 0.97, z) for z in heights]
    outline = [(a, back, z) for a, z in half] + [(-a, back, z) for a, z in half[::-1]]
    m.add(outline, [tuple(range(len(outline)))], 'torn')
    width, low, high = house
    m.block(0, back, low, width, 0.2 * size, high - low - 0.1, 'torn')
    floors = [0.05 * size, hull.deck(y) * 0.52, hull.deck(y) - 0.2, (low + high) / 2]
    for z in floors:  # torn decks: planks of uneven length
        wide = width / 2 if z > hull.deck(y) else hull.half(y, z) * 0.94
        for x in np.linspace(-wide, wide, 9)[:-1] + wide / 9:
            length = r.uniform(1.2, 3.4) * size
            with m.at(x, back + side * length / 2, z, 0, r.normal(0, 7), r.normal(0, 7)):
                m.block(0, 0, 0, wide / 4, length, 0.12 * size, 'girder' if r.random() < 0.4 else 'torn')
    for _ in range(16):
        x, z = r.uniform(-0.9, 0.9) * width / 2, r.uniform(0, high)
        end = (x + r.normal(0, 0.5) * size, back + side * r.uniform(1.8, 4.2) * size, z - r.uniform(0, 1.4) * size)
        m.rod((x, back, z), end, 0.10 * size, ('steel', 'girder', 'dark')[r.integers(3)], 5)


def burnt(model):
    """The model without its crew of foam, in paints that can blacken."""
    model.pieces = [piece for piece in model.pieces if piece.paint != 'foam']
    for piece in model.pieces:
        piece.soot = 0.5
    return model


def hull_half(make, hull, cut, side, house, size, edge):
    """The bow half (side -1: its broken end looks aft) or the stern half (side +1) of a vessel."""
    point, normal, reach = (0, cut, hull.deck(cut) * 0.8), (0, side, 0), 9 * size
    model = burnt(make())
    model.pieces = [  # a small thing beyond the break goes with the other half, whole
        p for p in model.pieces if side * (p.middle[1] - cut) < 0 or np.ptp(p.points[:, 1]) > 6 * size
    ]
    half = build(model, 'half', edge, FRESH_RUST)

    def change(mesh):
        keep_side(mesh, (0, cut + side * 0.9 * size, 0), normal)
        slice_up(mesh, 1.6 * size)
        tear(mesh, point, normal, reach, 1.5 * size)
        char(mesh, [point], 30 * size, 0.22)

    edited(half, change)
    guts = Model(3)
    inside(guts, hull, cut, side, house, size)
    for piece in guts.pieces:
        piece.soot = float(guts.random.uniform(0.1, 0.8))
    build(guts, 'guts', edge, FRESH_RUST).parent = half
    return half


def rolled(make, hull, cut, size, edge):
    """The whole hull, burnt out around the middle."""
    whole = build(burnt(make()), 'whole', edge, FRESH_RUST)

    def change(mesh):
        slice_up(mesh, 2 * size)
        char(mesh, [(0, cut, hull.deck(cut) * 2), (0, cut * 0.3 + hull.bow * 0.35, hull.deck(cut))], 26 * size, 0.20)

    return edited(whole, change)


def sinking(stage, side, cut, end, size):
    """Where a half stands at a stage: its broken end turned down about a point towards its sound end."""
    angle, drop = BREAK[stage]
    pivot = cut + (end - cut) * 0.62
    turn = Matrix.Rotation(math.radians(-side * angle), 4, 'X')
    return Matrix.Translation((0, pivot, -drop * size)) @ turn @ Matrix.Translation((0, -pivot, 0))


def rolling(stage, size):
    angle, drop = ROLL[stage]
    return Matrix.Translation((0, 0, -drop * size)) @ Matrix.Rotation(math.radians(angle), 4, 'Y')
