"""Breaks models: panels near the blast are gone, fallen or hang loose, the frame is bent, all is burnt."""

import math

import numpy as np
from mathutils import Euler

from common.model import Model


def turned(points, middle, angles):
    """Points turned about a middle by three angles in degrees."""
    turn = np.array(Euler([math.radians(a) for a in angles]).to_matrix())
    return (points - middle) @ turn.T + middle


def laid_flat(points, r):
    """A fallen panel: tipped onto its broad side, then turned and tilted at random."""
    wide, deep, high = np.ptp(points, axis=0)
    tip = (90 * (deep < wide), 90 * (wide <= deep), 0) if high > min(wide, deep) else (0, 0, 0)
    middle = (points.min(0) + points.max(0)) / 2
    return turned(turned(points, middle, tip), middle, (r.normal(0, 9), r.normal(0, 9), r.uniform(0, 360)))


def ruin(model, blast=(0, 0, 3), reach=8, seed=5, fallen=0.5, sag=0, char=0.35):
    """Breaks a model: panels near the blast are gone, fallen or hang loose, the frame stays bent, all is burnt.

    Harm falls from 1.25 at the blast to 0 a little beyond its reach; char is the least soot anywhere.
    """
    r = np.random.default_rng(seed)
    broken, blast = Model(seed), np.array(blast, float)
    for piece in model.pieces:
        middle, extent = piece.middle, np.ptp(piece.points, axis=0).max()
        harm = 1.25 - np.linalg.norm((middle - blast) * (1, 1, 0.8)) / reach + r.normal(0, 0.16)
        piece.soot = float(np.clip(0.55 + 0.6 * harm, char, 1)) if piece.tag != 'ground' else 0.5
        stiff = min(1, 4 / extent)  # long pieces turn less, or their ends would fly off
        if piece.tag == 'crew':
            continue
        if piece.tag in ('skin', 'detail') and harm > (0.35 if piece.tag == 'skin' else 0.15):
            if extent > 6 or r.random() > fallen:
                continue
            flat = laid_flat(piece.points, r)
            away = (middle - blast)[:2] * r.uniform(0.0, 0.35) + r.normal(0, 0.5, 2)
            piece.points = flat + (*away, r.uniform(0, 0.12) - flat[:, 2].min())
        elif piece.tag == 'skin' and harm > 0.12:
            piece.points = turned(piece.points, middle, r.normal(0, 9 * stiff, 3)) - (0, 0, r.uniform(0, 0.5))
        elif piece.tag == 'frame':
            piece.points = turned(piece.points, middle, r.normal(0, (2.5 + 7 * max(0, harm)) * stiff, 3) * (1, 1, 0.3))
        elif piece.tag == 'body':
            low = np.clip(piece.points[:, 2:] / 3, 0, 1)
            piece.points = piece.points + r.normal(0, 0.035, piece.points.shape) - (0, 0, 1) * low * sag
        broken.pieces.append(piece)
    return broken


def rubble(model, width, length, height, count, paints, seed=9, size=0.8, x=0, y=0):
    """A heap of broken lumps, highest in the middle, thinning out past its edge."""
    r = np.random.default_rng(seed)
    for _ in range(count):
        u, v = r.normal(0, 0.42, 2)
        top = height * max(0, 1 - u * u - v * v)
        s = size * r.uniform(0.25, 1.2) * (1 if top else 0.6)
        with model.at(x + u * width / 2, y + v * length / 2, r.uniform(0.1, 1) * top, *r.uniform(-60, 60, 3)):
            model.block(
                0, 0, -s / 4, s * r.uniform(0.6, 2.2), s, s * r.uniform(0.25, 0.7), paints[r.integers(len(paints))]
            )
        model.pieces[-1].soot = float(r.uniform(0.15, 0.9))


def scorch(model, radius, x=0, y=0, stretch=1):
    """Burnt ground: rings of faces whose soot falls from one in the middle to nothing at the edge."""
    rings, sides = 12, 28
    for i in range(rings):
        inner, outer = radius * i / rings, radius * (i + 1) / rings
        points = [
            (x + r * math.cos(2 * math.pi * k / sides), y + stretch * r * math.sin(2 * math.pi * k / sides), 0.03)
            for r in (inner, outer)
            for k in range(sides)
        ]
        faces = [(k, sides + k, sides + (k + 1) % sides, (k + 1) % sides) for k in range(sides)]
        model.add(points, faces, 'scorch', 0)
        model.pieces[-1].soot = 1 - (i / (rings - 1)) ** 2
