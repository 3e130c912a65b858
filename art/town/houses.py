"""Tenements, shops and workshops along the streets."""

import math

import numpy as np

from town.facades import (
    AWNINGS,
    TURNS,
    Look,
    awning,
    car,
    chimney,
    cooler,
    cornice,
    entrance,
    fire_escape,
    flat_roof,
    garden,
    laundry,
    ledge,
    shops,
    sign,
    skylight,
    stair_house,
    storeys,
    vent,
    wall,
    water_tank,
)


def tenement(m, w, d, h):
    look = Look('red_brick', 'sandstone', 1.85, (1.0, 1.65), 0.85, 0.02, '', 'paint_white', 0.2, 0.4)
    top, floors = h - 2.6, 6
    m.block(0, 0, 0, w - 0.4, d - 0.4, 3.4, 'brown_brick')
    for side in TURNS:
        with wall(m, side, w, d) as length, m.at(0, 0.12):
            shops(m, length - 0.3, 3.4, [AWNINGS[m.random.integers(3)] for _ in range(2 if side != 'back' else 1)])
    ledge(m, w, d, 3.35, 0.12, 0.25, 'sandstone')
    storeys(m, w, d, 3.6, floors, top - 3.6, look)
    storey = (top - 3.6) / floors
    for side in ('front', 'back'):
        with wall(m, side, w, d):
            fire_escape(m, 1.0, floors, 3.9, storey)
    cornice(m, w, d, top, 'sandstone', 0.4)
    flat_roof(m, w, d, top + 0.1, [water_tank, vent, laundry, stair_house], 'red_brick', 0.9, 'tar')


def corner_tenement(m, w, d, h):
    look = Look('brown_brick', 'limestone', 2.0, (1.05, 1.7), 0.85, 0.02, '', 'paint_white', 0.15, 0.4)
    top = h - 3.0
    m.block(0, 0, 0, w - 0.4, d - 0.4, 3.6, 'limestone')
    for side, count in (('front', 2), ('right', 3), ('left', 3), ('back', 2)):
        with wall(m, side, w, d) as length, m.at(0, 0.12):
            shops(m, length - 0.3, 3.6, ['awning_green' if i % 2 else 'awning_blue' for i in range(count)])
    ledge(m, w, d, 3.6, 0.14, 0.25)
    storeys(m, w, d, 3.85, 4, top - 3.85, look)
    cornice(m, w, d, top, 'limestone', 0.35)
    flat_roof(m, w, d, top + 0.1, [vent, stair_house, laundry, vent, water_tank, vent], 'brown_brick', 0.8, 'tar')
    for x in (-w / 2 + 0.7, w / 2 - 0.7):  # round bays on the street corners
        with m.at(x, -d / 2 + 0.7):
            m.lathe([(0.9, 3.0), (1.35, 3.7), (1.35, top + 0.9)], 'brown_brick', 14)
            for f in range(4):
                z = 3.85 + (f + 0.22) * (top - 3.85) / 4
                m.lathe([(1.42, z - 0.25), (1.42, z - 0.08)], 'limestone', 14)
                for turn in range(0, 360, 45):
                    with m.at(turn=turn):
                        m.block(0, -1.34, z, 0.62, 0.12, 1.7, 'glass')
                        m.block(0, -1.41, z + 0.9, 0.62, 0.05, 0.07, 'paint_white')
            m.lathe([(1.6, top + 0.7), (1.6, top + 0.95)], 'limestone', 14)
            m.lathe([(1.65, top + 0.95), (1.2, top + 1.8), (0.05, top + 3.4)], 'slate', 14)


def walkup(m, w, d, h):
    look = Look('rose', 'stucco', 1.7, (0.95, 1.6), 0.8, 0.02, '', 'paint_white', 0.25, 0.4)
    top = h - 1.3
    storeys(m, w, d, 0, 4, top, look, blind=('left', 'right'))
    for side, turn in (('left', 1), ('right', -1)):  # party walls: bare brick, an old advertisement, late windows
        with wall(m, side, w, d) as length:
            for f in range(8):
                m.block(0, 0.02, f * top / 8, length - 0.5, 0.1, top / 8 - 0.03, 'red_brick')
            m.block(turn * 1.2, -0.05, 5.9, 4.2, 0.06, 3.5, 'awning_cream' if turn > 0 else 'awning_blue')
            m.block(turn * 1.2, -0.09, 7.9, 3.4, 0.06, 0.8, 'awning_red' if turn > 0 else 'paint_white')
            m.block(turn * 1.2, -0.09, 6.5, 2.4, 0.06, 0.5, 'awning_red' if turn > 0 else 'gold')
            for x, z in (
                (-2.9, 1.2),
                (-2.9, 4.2),
                (-2.9, 7.2),
                (-1.2, 1.2),
                (2.6, 1.2),
                (-2.9, 9.9),
                (0.4, 9.9),
                (2.9, 9.9),
            ):
                m.block(turn * x, -0.05, z, 0.8, 0.1, 1.3, 'glass')
                m.block(turn * x, -0.08, z - 0.14, 1.0, 0.16, 0.14, 'stucco')
            m.rod((-turn * 4.2, -0.12, 0), (-turn * 4.2, -0.12, top), 0.08, 'steel', 6)
    with wall(m, 'front', w, d):
        entrance(m, -0.95, 2.2, 1.0, 2, 'awning_green')
        m.block(0.75, -0.06, 0.5, 1.5, 0.1, 1.9, 'glass')
        awning(m, 0.75, 2.9, 1.8, 'awning_green')
        fire_escape(m, 0.3, 3, 3.1, top / 4, 2.4)
    cornice(m, w, d, top, 'stucco', 0.3)
    flat_roof(m, w, d, top + 0.1, [vent, laundry, skylight], 'rose', 0.7, 'tar')


def brownstone(m, w, d, h):
    """Two narrow houses with stoops, bays and steep roofs."""
    top = h - 3.6
    for i, (paint, side) in enumerate((('sandstone', -1), ('red_brick', 1))):
        look = Look(paint, 'limestone', 1.9, (1.0, 1.85), 0.8, 0.02, '', 'paint_white', 0.08, 0.4)
        with m.at(side * w / 4):
            storeys(m, w / 2, d, 0, 4, top, look, blind=('right' if side < 0 else 'left',))
            for face in ('front', 'back'):
                with wall(m, face, w / 2, d):
                    for z in (3.7, 7.0):  # bay window over two floors
                        m.block(0.85, -0.25, z, 1.7, 0.6, 2.9, paint)
                        m.block(0.85, -0.57, z + 0.7, 1.25, 0.06, 1.7, 'glass')
                        m.block(0.85, -0.62, z + 0.7, 0.09, 0.05, 1.7, 'paint_white')
                        m.block(0.85, -0.3, z + 2.9, 1.9, 0.75, 0.16, 'limestone')
                    entrance(m, -0.95, 2.3, 1.0, 4 if face == 'front' else 0, ('awning_red', 'awning_green')[i])
            cornice(m, w / 2 - 0.1, d, top, 'limestone' if i else 'sandstone', 0.3)
            m.block(0, 0, top, w / 2, d, 2.2, 'slate', 0.75)  # mansard with dormers
            m.block(0, 0, top + 2.2, w / 2 - 1.4, d - 1.4, 0.12, 'tar')
            for face in ('front', 'back'):
                with wall(m, face, w / 2, d):
                    for x in (-0.85, 0.85):
                        m.block(x, 0.55, top + 0.3, 0.95, 0.9, 1.4, 'limestone')
                        m.block(x, 0.09, top + 0.45, 0.65, 0.05, 1.05, 'glass')
                        m.block(x, 0.5, top + 1.7, 1.15, 1.15, 0.14, 'copper')
            chimney(m, side * 1.55, 1.5, top + 1.2, 2.0)
            with m.at(0, -0.6, top + 2.3):
                (skylight if i else vent)(m)


def corner_shop(m, w, d, h):
    look = Look('ochre', 'stucco', 2.1, (1.05, 1.45), 0.85, 0.02, '', 'awning_green', 0.15, 0.4)
    m.block(0, 0, 0, w - 0.4, d - 0.4, 3.3, 'stucco')
    for side in TURNS:
        with wall(m, side, w, d) as length, m.at(0, 0.12):
            shops(
                m, length - 0.3, 3.3, ['awning_green', 'awning_red'] if side in ('front', 'right') else ['awning_green']
            )
    ledge(m, w, d, 3.3, 0.12, 0.2, 'stucco')
    storeys(m, w, d, 3.5, 1, 2.7, look)
    ledge(m, w, d, 6.2, 0.2, 0.22, 'stucco')
    flat_roof(m, w, d, 6.4, [cooler, skylight, garden, vent, laundry, cooler, vent], 'ochre', 0.6)
    with wall(m, 'front', w, d):  # crates of fruit on the pavement
        for x in np.arange(-3.6, -0.6, 0.7):
            m.block(x, -0.45, 0, 0.6, 0.55, 0.6, 'wood')
            m.block(x, -0.45, 0.6, 0.5, 0.45, 0.12, ('gold', 'awning_red', 'turf')[m.random.integers(3)])


def shop_row(m, w, d, h):
    """Three shops under one roof line, each with a front of its own."""
    width = w / 3
    for i, paint in enumerate(('stucco', 'red_brick', 'mint')):
        top = h - 1.0 + (0, 0.45, 0.1)[i]
        with m.at((i - 1) * width):
            m.block(0, 0, 0, width - 0.02, d - 0.3, top, paint)
            flat_roof(
                m,
                width - 0.02,
                d - 0.3,
                top,
                [cooler, skylight, vent, cooler, vent][i : i + 4],
                paint,
                0.5,
                'tar' if i == 1 else 'gravel',
            )
            for side in ('front', 'back'):
                with wall(m, side, width, d - 0.3):
                    shops(m, width - 0.3, 3.5, [AWNINGS[i]])
    for side, s in (('left', 1), ('right', -1)):
        with wall(m, side, w, d):
            m.block(s * 1.4, -0.03, 1.0, 4.6, 0.08, 1.9, 'awning_blue' if s > 0 else 'gold')
            m.block(s * 1.4, -0.07, 1.7, 3.4, 0.08, 0.6, 'paint_white')
            m.block(-s * 2.8, -0.04, 0, 0.95, 0.1, 2.1, 'steel')


def diner(m, w, d, h):
    """A silver dining car with rounded ends, a red band and a tall sign."""
    m.block(0, 0, 0, w - 0.6, d - 0.4, 0.5, 'slate')
    ends = [
        (w / 2 - d / 2 + 0.2 + (d / 2 - 0.3) * math.cos(a), (d / 2 - 0.3) * math.sin(a))
        for a in np.linspace(-math.pi / 2, math.pi / 2, 10)
    ]
    outline = ends + [(-x, -y) for x, y in ends]
    layers = (
        (0.5, 1.25, 'alloy', 0),
        (1.25, 1.4, 'awning_red', 0.05),
        (1.4, 2.5, 'glass', -0.04),
        (2.5, 2.95, 'awning_red', 0.06),
        (2.95, 3.2, 'alloy', 0.14),
    )
    for a, b, paint, out in layers:
        rings = [[(x * (1 + out / 4), y * (1 + out / 2), z) for x, y in outline] for z in (a, b)]
        m.loft(rings, paint)
    m.loft([[(x * s, y * s, z) for x, y in outline] for s, z in ((1.0, 3.2), (0.9, 3.5), (0.6, 3.68))], 'alloy')
    for side in ('front', 'back'):
        with wall(m, side, w, d - 0.4):
            for x in np.arange(-2.8, 3, 0.8):
                m.block(x, 0.06, 1.35, 0.14, 0.1, 1.2, 'alloy')
            entrance(m, 0.4, 2.0, 1.1, 2, 'awning_red', 'alloy')
    for x in (-2.2, -0.9, 1.9):
        m.block(x, 0.3, 3.55, 0.8, 0.8, 0.5, 'steel')
    for side in (0, 180):
        with m.at(turn=side):
            sign(m, 0, -0.2, 3.9, 3.6, 1.0, 'awning_red')
    m.block(0, 0, 4.95, 3.8, 0.55, 0.08, 'gold')


def auto_garage(m, w, d, h):
    top = 4.7
    m.block(0, 0, 0, w - 0.1, d - 0.1, top, 'stucco')
    for side in TURNS:
        with wall(m, side, w, d) as length:
            m.block(0, -0.02, 0, length - 0.2, 0.1, 0.9, 'awning_blue')
            if side in ('front', 'back'):
                for x, open_ in ((-3.9, False), (-0.6, side == 'front')):  # roller doors, one open on a lifted car
                    m.block(x, -0.04, 0, 2.8, 0.12, 3.2, 'dark' if open_ else 'alloy')
                    for z in () if open_ else np.arange(0.3, 3.1, 0.4):
                        m.block(x, -0.09, z, 2.7, 0.06, 0.07, 'steel')
                    if open_:
                        with m.at(x, 1.1, 0.8):
                            car(m, 'awning_red')
                m.block(3.5, -0.06, 0.6, 3.6, 0.1, 1.9, 'glass')
                for x in (2.4, 3.5, 4.6):
                    m.block(x, -0.1, 0.6, 0.09, 0.08, 1.9, 'paint_white')
                sign(m, 0, -0.1, 3.45, w - 1, 0.95, 'awning_red' if side == 'front' else 'awning_blue')
            else:
                for x in (-2, 0.4, 2.4):
                    m.block(x, -0.05, 2, 1.4, 0.1, 1.1, 'glass')
    for x in (-4, 0, 4):  # saw-tooth roof with glass towards the street
        m.prism(
            [(-d / 2 + 0.2, top), (d / 2 - 0.2, top), (d / 2 - 0.2, top + 0.2), (-d / 2 + 0.7, top + 1.8)],
            x - 1.95,
            x + 1.95,
            'rust_sheet' if x else 'sheet',
        )
        for k in np.arange(x - 1.7, x + 1.9, 0.5):
            m.prism(
                [
                    (d / 2 - 0.2, top + 0.2),
                    (d / 2 - 0.25, top + 0.3),
                    (-d / 2 + 0.7, top + 1.9),
                    (-d / 2 + 0.7, top + 1.8),
                ],
                k,
                k + 0.12,
                'steel',
            )
        m.prism(
            [
                (-d / 2 + 0.12, top + 0.25),
                (-d / 2 + 0.4, top + 0.25),
                (-d / 2 + 0.66, top + 1.5),
                (-d / 2 + 0.5, top + 1.5),
            ],
            x - 1.7,
            x + 1.7,
            'glass',
        )
    m.rod((5.4, 2.6, top), (5.4, 2.6, h), 0.18, 'steel', 8)
