"""The town's edge and the shore: shacks, sheds, a tavern, a watchtower."""

import math

import numpy as np

from town.facades import (
    TURNS,
    Look,
    chimney,
    entrance,
    gable_roof,
    sheet_ribs,
    storeys,
    wall,
)


def porch(m, width, depth, height, roof='rust_sheet'):
    """A lean-to on posts before a wall."""
    m.block(0, -depth / 2, 0, width, depth, 0.18, 'board')
    for x in np.linspace(-width / 2 + 0.12, width / 2 - 0.12, 3):
        m.rod((x, -depth + 0.1, 0), (x, -depth + 0.1, height), 0.06, 'wood', 5)
    m.prism(
        [(0.1, height + 0.45), (-depth - 0.15, height), (-depth - 0.15, height + 0.08), (0.1, height + 0.55)],
        -width / 2 - 0.15,
        width / 2 + 0.15,
        roof,
    )


def boards(m, w, d, height, paint, step=0.35):
    """Plank or sheet walls all round."""
    m.block(0, 0, 0, w - 0.1, d - 0.1, height, paint)
    for side in TURNS:
        with wall(m, side, w, d) as length:
            sheet_ribs(m, length, height, paint, step)


def little_window(m, x, z, width=0.8, height=0.9, shutter='awning_blue'):
    m.block(x, -0.1, z, width, 0.1, height, 'glass')
    m.block(x, -0.13, z, 0.07, 0.08, height, 'paint_white')
    m.block(x, -0.1, z - 0.12, width + 0.2, 0.2, 0.12, 'paint_white')
    for s in (-1, 1):
        m.block(x + s * (width / 2 + 0.2), -0.11, z, 0.35, 0.08, height, shutter)


def shack(m, w, d, h):
    width, depth = w - 0.5, d - 1.2
    with m.at(0, 0.5):
        boards(m, width, depth, 2.7, 'board')
        gable_roof(m, width, depth, 2.7, 1.5, 'rust_sheet', 'board', 0.3, 0.7)
        for side in TURNS:
            with wall(m, side, width, depth):
                little_window(m, 1.1 if side in ('front', 'back') else 0, 1.0, shutter='awning_green')
        with wall(m, 'front', width, depth):
            m.block(-0.7, -0.1, 0.1, 0.9, 0.1, 2.0, 'awning_blue')
            porch(m, width, 1.1, 2.1)
        m.rod((1.2, 0.8, 3.2), (1.2, 0.8, h - 0.1), 0.12, 'steel', 7)
        m.rod((1.2, 0.8, h - 0.1), (1.2, 0.8, h + 0.05), 0.22, 'steel', 7, 0.05)
        with m.at(-1.1, -0.85, 3.55, pitch=44):
            m.block(0, 0, 0, 1.1, 1.0, 0.07, 'sheet')
    m.rod((w / 2 - 0.35, 1.6, 0), (w / 2 - 0.35, 1.6, 0.95), 0.3, 'awning_blue', 12)
    m.block(-w / 2 + 0.3, 1.2, 0, 0.5, 1.3, 0.7, 'wood')


def tavern(m, w, d, h):
    look = Look('stucco', 'wood', 1.7, (0.85, 1.1), 1.0, 0.0, '', 'paint_white', 0, 0.3)
    width, depth, eaves = w - 0.6, d - 1.0, 5.2
    with m.at(0, 0.4):
        storeys(m, width, depth, 0, 2, eaves, look)
        for side in TURNS:  # timber frame
            with wall(m, side, width, depth) as length:
                for z in (0, 2.5, eaves - 0.25):
                    m.block(0, -0.04, z, length, 0.12, 0.22, 'wood')
                for x in np.linspace(-length / 2 + 0.1, length / 2 - 0.1, 5):
                    m.block(x, -0.05, 0, 0.18, 0.12, eaves, 'wood')
        gable_roof(m, width, depth, eaves, 3.2, 'tile', 'stucco', 0.4, 0.45)
        with wall(m, 'front', width, depth):
            entrance(m, -0.75, 2.1, 1.1, 1, 'awning_green', 'wood')
            m.block(1.9, -0.5, 3.0, 0.1, 0.9, 0.9, 'gold')
            porch(m, width, 0.9, 2.3, 'tile')
        for x in (-1.6, 1.5):  # dormers
            for s in (0, 180):
                with m.at(turn=s):
                    m.block(x, -1.55, eaves + 0.7, 1.0, 1.5, 1.1, 'stucco')
                    m.block(x, -2.32, eaves + 0.85, 0.7, 0.06, 0.8, 'glass')
                    m.prism(
                        [(-2.55, eaves + 1.75), (-0.7, eaves + 2.15), (-0.7, eaves + 2.25), (-2.55, eaves + 1.88)],
                        x - 0.65,
                        x + 0.65,
                        'tile',
                    )
        chimney(m, 2.2, 0.5, eaves + 2, 1.7)
    for x in (-2.4, 2.6):
        m.rod((x, -d / 2 + 0.2, 0), (x, -d / 2 + 0.2, 0.8), 0.3, 'wood', 12)


def warehouse(m, w, d, h):
    width, depth = w - 0.4, d - 0.4
    boards(m, width, depth, 3.3, 'sheet_wall', 0.45)
    gable_roof(m, depth, width, 3.3, 1.6, 'sheet', 'sheet_wall', 0.25, 0.9, turn=90)
    for side in ('front', 'back'):
        with wall(m, side, width, depth):
            for x in (-0.75, 0.75):
                m.block(x, -0.12, 0, 1.45, 0.12, 2.7, 'awning_green')
                m.block(x, -0.2, 1.3, 1.4, 0.05, 0.12, 'paint_white')
            m.block(0, -0.15, 2.72, 4.4, 0.15, 0.14, 'steel')
    for side in ('left', 'right'):
        with wall(m, side, width, depth):
            for x in (-2.2, 0, 2.2):
                m.block(x, -0.08, 1.8, 1.0, 0.1, 0.7, 'glass')
            m.block(1.2, -0.3, 0, 1.0, 0.45, 0.9, 'wood')
            m.block(2.2, -0.25, 0, 0.7, 0.45, 0.6, 'board')
    for y in (-2, 1.5):
        with m.at(0, y, 4.75):
            m.rod((0, 0, 0), (0, 0, 0.45), 0.28, 'alloy', 10, 0.2)


def rowing_boat(m, length, paint):
    """An open boat, its bow towards -y."""
    rings = []
    for t in np.linspace(0, 1, 9):
        half = 0.62 * math.sin(math.pi * min(1, 0.22 + 0.78 * t)) ** 0.6 if t < 1 else 0.05
        half, y, lift = max(0.04, half), length * (0.5 - t), 0.25 * t**3
        rings.append(
            [(-half, y, 0.5 + lift), (-half * 0.6, y, 0.08 + lift), (half * 0.6, y, 0.08 + lift), (half, y, 0.5 + lift)]
        )
    m.loft(rings, paint)
    m.block(0, 0.1, 0.45, 0.8, length * 0.72, 0.08, 'wood', 0.1)
    for y in (-0.6, 0.3, 1.1):
        m.block(0, y, 0.54, 1.05, 0.2, 0.05, 'paint_white')


def boat_shed(m, w, d, h):
    width, depth = w - 1.6, d - 1.2
    with m.at(0.5, 0.4):
        boards(m, width, depth, 2.2, 'awning_blue', 0.4)
        gable_roof(m, depth, width, 2.2, 1.5, 'sheet', 'awning_blue', 0.3, 0.6, turn=90)
        for side in ('front', 'back'):
            with wall(m, side, width, depth):
                m.block(0, -0.1, 0, 2.0, 0.12, 2.0, 'dark' if side == 'front' else 'paint_white')
                m.block(0, -0.16, 2.55, 0.7, 0.1, 0.5, 'paint_white')
        with m.at(0, -depth / 2 + 0.2):
            rowing_boat(m, 3.4, 'paint_white')
        for side in ('left', 'right'):
            with wall(m, side, width, depth):
                little_window(m, 0.8, 1.0, 0.7, 0.7, 'paint_white')
    with m.at(-w / 2 + 0.55, 0.9, turn=184):
        rowing_boat(m, 3.4, 'awning_red')
    for k in range(5):
        m.rod(
            (-w / 2 + 0.4 + 0.12 * k, -2.2, 0),
            (-w / 2 + 0.5 + 0.12 * k, -1.9, 0.4),
            0.13,
            ('gold', 'paint_white')[k % 2],
            7,
        )


def watchtower(m, w, d, h):
    a, b, deck = w / 2 - 0.2, d / 2 - 0.2, 6.2
    for i, j in ((-1, -1), (1, -1), (1, 1), (-1, 1)):
        m.rod((i * a, j * b, 0), (i * a * 0.82, j * b * 0.82, deck), 0.12, 'wood', 6)
    for f in range(3):
        for side in TURNS:
            s = 1 - 0.06 * f
            with wall(m, side, 2 * a * s, 2 * b * s) as length:
                z, k = f * 2.05, (1 if f % 2 else -1)
                m.rod((-k * length / 2, 0, z + 0.1), (k * length / 2, 0, z + 2.0), 0.06, 'wood', 5)
                m.rod((-length / 2, 0, z + 2.05), (length / 2, 0, z + 2.05), 0.07, 'wood', 5)
    m.block(0, 0, deck, w, d, 0.16, 'board')
    for side in TURNS:
        with wall(m, side, w - 0.1, d - 0.1) as length:
            m.block(0, 0, deck + 0.16, length, 0.09, 0.95, 'board')
            m.block(0, 0, deck + 1.1, length + 0.1, 0.14, 0.09, 'wood')
    for i in (-1, 1):
        for j in (-1, 1):
            m.rod((i * (a - 0.05), j * (b - 0.05), deck), (i * (a - 0.05), j * (b - 0.05), deck + 2.3), 0.07, 'wood', 5)
    m.block(0.2, 0.2, deck + 0.16, 0.5, 0.4, 1.5, 'army_plain')
    with m.at(0, 0, deck + 2.25):
        for z, s in ((0, 1.0), (0.3, 0.76), (0.6, 0.5), (0.9, 0.24)):
            m.block(0, 0, z, (w + 0.5) * s, (d + 0.5) * s, 0.36, 'rust_sheet', 0.3 if s > 0.3 else 0.2)
    for z in np.arange(0.3, deck, 0.4):
        m.block(0, -b - 0.1 + 0.03 * z, z, 0.55, 0.07, 0.07, 'board')
    for x in (-0.3, 0.3):
        m.rod((x, -b - 0.12, 0), (x, -b * 0.85, deck + 0.8), 0.05, 'wood', 4)
