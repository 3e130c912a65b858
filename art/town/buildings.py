"""The 24 town building types, each built to its width along the street, its depth and its height in metres."""

import math

import numpy as np

from common.model import Model
from town.facades import (
    AWNINGS,
    CARS,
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
    gable_roof,
    garden,
    laundry,
    ledge,
    mast,
    sheet_ribs,
    shops,
    sign,
    skylight,
    stair_house,
    storeys,
    vent,
    wall,
    water_tank,
)
from town.plan import SIZES


def office_tower(m, w, d, h):
    look = Look('panel', '', 1.25, (0.95, 1.75), 0.95, 0.14, 'teal', '', 0, 0.2)
    m.block(0, 0, 0, w - 0.5, d - 0.5, 3.6, 'glass')
    for side in TURNS:
        with wall(m, side, w, d) as length:
            for x in np.linspace(-length / 2 + 0.3, length / 2 - 0.3, 4):
                m.block(x, 0.3, 0, 0.45, 0.5, 3.6, 'panel')
            m.block(0, -0.1, 2.9, length * 0.5, 0.9, 0.25, 'alloy')
    top = storeys(m, w, d, 3.6, 7, h - 3.6 - 3.4, look)
    ledge(m, w, d, top, 0.12, 0.3, 'panel')
    flat_roof(m, w, d, top + 0.3, [cooler, cooler, vent, cooler, vent], 'panel', 0.6)
    m.block(0.6, 0.9, top + 0.3, 4, 3.4, 2.4, 'alloy')
    for x in np.arange(-1.1, 2.5, 0.45):
        m.block(x, -0.83, top + 0.7, 0.2, 0.1, 1.5, 'dark')
    with m.at(0.8, 1, top + 2.7):
        mast(m)


def setback_tower(m, w, d, h):
    look = Look('limestone', '', 1.6, (0.95, 1.9), 0.75, 0.16, 'sandstone', '', 0.03, 0.3)
    steps = ((1.0, 6, 21.5), (0.80, 5, 16.5), (0.58, 3, 9.5), (0.36, 1, 4))
    m.block(0, 0, 0, w + 0.1, d + 0.1, 0.7, 'slate')
    z = 0
    for i, (share, floors, height) in enumerate(steps):
        a, b = w * share, d * share
        top = storeys(m, a, b, z, floors, height, look)
        ledge(m, a, b, top - 0.5, 0.16, 0.5, 'stucco')
        things = [[garden, cooler, vent, garden, cooler, vent, garden, vent], [cooler, vent, garden, vent], [vent], []][
            i
        ]
        flat_roof(m, a, b, top, [], 'stucco', 0.8)
        for k, thing in enumerate(things):  # on the terraces left free by the next step
            side = tuple(TURNS)[k % 4]
            with wall(m, side, a, b) as length, m.at((k // 4 - 0.5) * length * 0.5, 0.95 * a * 0.12, top + 0.1):
                thing(m)
        for u in (-1, 1):
            for v in (-1, 1):  # pinnacles on the corners
                m.block(u * (a / 2 - 0.3), v * (b / 2 - 0.3), top, 0.65, 0.65, 1.6, 'limestone', 0.12)
        z = top
    with wall(m, 'front', w, d):
        m.block(0, -0.2, 0, 4.4, 0.5, 5.4, 'sandstone')
        m.block(0, -0.3, 0.1, 3.2, 0.4, 4.6, 'glass')
        for x in (-1.6, -0.55, 0.55, 1.6):
            m.block(x, -0.38, 0.1, 0.16, 0.4, 4.9, 'gold')
        m.block(0, -0.75, 2.9, 3.8, 1.1, 0.22, 'gold')
    for k in range(4):  # crown of copper and the spire
        s = (5.2, 4, 2.8, 1.7)[k]
        m.block(0, 0, z + k * 1.3, s, s, 1.3, 'copper', 0.25)
    m.rod((0, 0, z + 5), (0, 0, h), 0.22, 'alloy', 8, 0.05)


def postwar_slab(m, w, d, h):
    look = Look('panel', 'panel', 2.5, (1.7, 1.45), 0.9, -0.03, 'stucco', 'paint_white', 0.2, 0.45)
    m.block(0, 0, 0, w - 1.2, d - 1.2, 3.2, 'glass')
    for x in np.linspace(-w / 2 + 0.5, w / 2 - 0.5, 5):
        for y in (-d / 2 + 0.5, d / 2 - 0.5):
            m.block(x, y, 0, 0.6, 0.6, 3.2, 'concrete')
    floors, top = 14, h - 3.6
    storeys(m, w, d, 3.2, floors, top - 3.2, look, blind=('left', 'right'))
    storey = (top - 3.2) / floors
    for side in ('front', 'back'):
        with wall(m, side, w, d):
            for f in range(floors):
                for i in (0, 2, 3, 5):  # balconies with coloured fronts
                    x = -w / 2 + 0.3 + (i + 0.5) * (w - 0.6) / 6
                    z = 3.2 + f * storey
                    m.block(x, -0.4, z, 2.3, 0.85, 0.12, 'concrete')
                    m.block(x, -0.82, z + 0.12, 2.3, 0.07, 0.85, ('teal', 'panel', 'ochre', 'panel')[(i + f) % 4])
                    if m.random.random() < 0.3:
                        m.block(x + 0.5, -0.45, z + 0.12, 0.7, 0.3, 0.7, AWNINGS[m.random.integers(4)])
    for side in ('left', 'right'):
        with wall(m, side, w, d):
            for f in range(floors):
                m.block(0, -0.03, 3.2 + f * storey, d - 0.2, 0.08, 0.09, 'concrete')
                m.block(0, -0.05, 3.2 + f * storey + 0.9, 1.1, 0.1, 1.4, 'glass')
    flat_roof(m, w, d, top, [cooler, vent, stair_house, mast, cooler, vent, vent, laundry, cooler, vent], 'panel')
    m.block(1, 1.4, top, 5.4, 3.6, 3.0, 'stucco')
    m.block(1, 1.4, top + 3.0, 5.8, 4, 0.2, 'tar')


def prewar_apartment(m, w, d, h):
    """Two wings with a court open to the street between them."""
    look = Look('yellow_brick', 'limestone', 1.9, (1.05, 1.65), 0.85, 0.02, '', 'paint_white', 0.16, 0.4)
    wing, top = 5.9, h - 4.4
    base = Look('limestone', 'limestone', 1.9, (1.1, 1.9), 0.8, 0.05, '', 'dark', 0, 0.3)
    for x, width, depth, y in (
        (-w / 2 + wing / 2, wing, d, 0),
        (w / 2 - wing / 2, wing, d, 0),
        (0, w - 2 * wing, 7.6, 2.1),
    ):
        with m.at(x, y):
            blind = ('left', 'right') if x == 0 else ()
            storeys(m, width, depth, 0, 2, 6.6, base, blind)
            ledge(m, width, depth, 6.5, 0.14, 0.3)
            storeys(m, width, depth, 6.8, 9, top - 6.8, look, blind)
            ledge(m, width, depth, top - 6.5, 0.1, 0.25)
            cornice(m, width, depth, top, 'limestone', 0.35)
            things = (
                [water_tank, vent, vent, cooler] if x < 0 else [stair_house, vent, laundry, vent] if x else [skylight]
            )
            flat_roof(m, width, depth, top + 0.1, things, 'yellow_brick', 0.9)
    with m.at(0, -1.7):
        entrance(m, 0, 2.6, 1.8, 2)
        m.block(0, -1.6, 2.8, 2.4, 2.6, 0.15, 'awning_green')
    for x in (-1.4, 1.4):
        m.block(x, -4.6, 0, 0.9, 1.8, 0.7, 'turf', 0.1)


def department_store(m, w, d, h):
    look = Look('limestone', 'limestone', 2.6, (1.9, 2.2), 0.7, 0.14, 'stucco', 'dark', 0, 0.15)
    top = h - 4.2
    m.block(0, 0, 0, w - 0.4, d - 0.4, 4.2, 'limestone')
    for side, colours in (('front', 5), ('right', 4), ('left', 4), ('back', 4)):
        with wall(m, side, w, d) as length, m.at(0, 0.12):
            shops(m, length - 0.6, 4.2, ['awning_red'] * colours)
    ledge(m, w, d, 4.2, 0.2, 0.35)
    storeys(m, w, d, 4.5, 4, top - 4.5, look)
    cornice(m, w, d, top, 'limestone', 0.45)
    flat_roof(m, w, d, top + 0.1, [skylight, cooler, cooler, vent, skylight, stair_house, cooler, vent, skylight])
    with m.at(-w / 2 + 1.7, -d / 2 + 1.7, top):  # the corner dome
        m.lathe([(1.9, 0), (1.9, 1.7)], 'limestone', 16)
        m.lathe([(2.05, 1.7), (1.95, 2.0), (1.6, 2.9), (0.9, 3.6), (0.15, 3.9)], 'copper', 20)
        m.rod((0, 0, 3.8), (0, 0, 5.3), 0.06, 'gold', 6)
    for x in np.arange(-2.6, 7, 1.55):
        m.rod((x, -d / 2 + 0.7, top + 0.8), (x, -d / 2 + 0.7, top + 1.6), 0.05, 'dark', 4)
    sign(m, 2.4, -d / 2 + 0.6, top + 1.5, 9.4, 1.5, 'awning_red')
    for x in (-5.5, 0, 5.5):  # banners between the windows
        m.block(x + 0.06, -d / 2 - 0.3, 8, 0.75, 0.1, 6.5, 'awning_red' if x else 'gold')


def bank(m, w, d, h):
    """A temple front over a flight of steps."""
    look = Look('limestone', 'stucco', 2.9, (1.2, 3.4), 1.6, 0.13, '', 'dark', 0, 0)
    top = h - 2.2
    m.block(0, 0, 0, w, d, 1.0, 'slate')
    with m.at(0, 1.0):
        storeys(m, w - 0.6, d - 2.2, 1.0, 1, top - 1.0, look, blind=('front',))
        cornice(m, w - 0.6, d - 2.2, top, 'stucco', 0.25)
        flat_roof(m, w - 0.6, d - 2.2, top + 0.1, [cooler, vent, vent, cooler], 'stucco')
    with m.at(0, 2.2, top):
        m.lathe([(2.6, 0), (2.6, 0.9)], 'stucco', 24)
        m.lathe([(2.7, 0.9), (2.4, 1.5), (1.6, 2.0), (0.3, 2.3)], 'copper', 24)
    for i in range(5):
        m.block(0, -d / 2 - 0.35 + i * 0.16, 0, w - 2, 0.6, (i + 1) * 0.19, 'concrete')
    for x in np.linspace(-4.6, 4.6, 6):
        m.rod((x, -d / 2 + 1.2, 1.0), (x, -d / 2 + 1.2, top - 0.7), 0.4, 'stucco', 14, 0.33)
        m.block(x, -d / 2 + 1.2, top - 0.75, 0.95, 0.95, 0.3, 'limestone')
    m.block(0, -d / 2 + 2.0, 1.0, 2.0, 0.3, 3.6, 'copper')
    m.block(0, -d / 2 + 1.5, top - 0.45, 10.6, 1.9, 1.0, 'limestone')
    m.block(0, -d / 2 + 0.5, top - 0.25, 5, 0.12, 0.5, 'gold')
    gable_roof(m, 2.2, 10.6, top + 0.55, 1.6, 'copper', 'stucco', 0.2, turn=90, y=-d / 2 + 1.6)


def parking_garage(m, w, d, h):
    floors = 5
    storey = (h - 1.1) / floors
    for f in range(floors + 1):
        z = f * storey
        m.block(0, 0, z - 0.02 if f else 0, w - 0.1, d - 0.1, 0.3, 'concrete')
        if f == 0:
            continue
        for side in TURNS:
            with wall(m, side, w, d) as length:
                m.block(0, 0.12, z - 0.25, length - (0 if side in ('front', 'back') else 0.5), 0.24, 1.25, 'panel')
                m.block(0, -0.02, z + 0.35, length - 0.8, 0.06, 0.16, 'gold' if f == floors else 'concrete')
    m.block(0, 0, 0.3, w - 5, d - 5, floors * storey - 0.4, 'tar')
    for x in np.linspace(-w / 2 + 0.5, w / 2 - 0.5, 5):
        for y in (-d / 2 + 0.45, d / 2 - 0.45):
            m.block(x, y, 0.3, 0.4, 0.45, floors * storey - 0.4, 'concrete')
            m.block(y, x, 0.3, 0.45, 0.4, floors * storey - 0.4, 'concrete')
    for f in range(1, floors + 1):  # cars on every deck, the top one in the open
        for side in TURNS:
            with wall(m, side, w, d):
                for x in np.arange(-3.9, 4.6, 2.6) if f < floors else (-3.6, -1.2, 1.2, 3.6):
                    if m.random.random() < (0.6 if side in ('front', 'back') or f < floors else 0):
                        with m.at(x, 2.6, f * storey + 0.28 if f == floors else (f - 1) * storey + 0.3):
                            car(m, CARS[m.random.integers(len(CARS))])
    z = floors * storey + 0.3
    for x in np.arange(-4.8, 5, 2.4):
        for y in (-3.4, 3.4):
            m.block(x, y, z - 0.02, 0.1, 4, 0.03, 'paint_white')
    with m.at(-w / 2 + 1.5, 0, z - 0.1):
        stair_house(m, 'panel')
    with wall(m, 'front', w, d):
        m.block(1.8, -0.03, 0.3, 3.4, 0.3, 2.2, 'dark')
        m.block(1.8, -0.3, 2.5, 3.4, 0.1, 0.3, 'gold')
        m.block(-w / 2 + 1, -0.35, 7, 1.3, 0.2, 4.5, 'awning_blue')
        m.block(-w / 2 + 1, -0.48, 9.6, 0.6, 0.06, 1.2, 'paint_white')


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
        with wall(m, side, w, d) as length:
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


def church(m, w, d, h):
    wall_paint, eaves = 'limestone', 5.4
    m.block(0, 1.2, 0, w - 1, d - 2.4, eaves, wall_paint)
    gable_roof(m, d - 2.4, w - 1, eaves, 3.9, 'slate', wall_paint, 0.3, turn=90, y=1.2)
    for side, s in (('left', -1), ('right', 1)):
        for y in np.linspace(-1.9, 4.9, 4):  # buttresses with tall windows between them
            m.block(s * (w / 2 - 0.35), y + 0.9, 0, 0.7, 0.5, 4.4, 'stucco', 0.1)
            if y < 4:
                m.block(s * (w / 2 - 0.47), y + 2.0, 1.3, 0.16, 0.85, 2.6, 'glass')
                m.rod((s * (w / 2 - 0.55), y + 2.0, 3.9), (s * (w / 2 - 0.39), y + 2.0, 3.9), 0.42, 'glass', 12)
                m.block(s * (w / 2 - 0.42), y + 2.0, 1.15, 0.3, 1.1, 0.15, 'stucco')
    y = -d / 2 + 1.7
    m.block(0, y, 0, 3.3, 3.3, 9.6, wall_paint)  # the tower
    for z in (3.8, 6.6, 9.5):
        ledge(m, 3.3, 3.3, z, 0.12, 0.22, 'stucco', 0, y)
    with m.at(0, y):
        for side in TURNS:
            with wall(m, side, 3.3, 3.3):
                for x in (-0.6, 0.6):
                    m.block(x, -0.02, 7.2, 0.65, 0.1, 1.7, 'dark')
                m.rod((0, -0.06, 5.4), (0, 0.1, 5.4), 0.62, 'paint_white', 16)
                m.block(0, -0.1, 5.4, 0.08, 0.05, 0.5, 'dark')
                m.block(0.15, -0.1, 5.36, 0.35, 0.05, 0.08, 'dark')
        m.lathe([(2.35, 9.7), (1.15, 11.2), (0.08, h - 1.2)], 'copper', 8)
        m.rod((0, 0, h - 1.4), (0, 0, h), 0.06, 'gold', 6)
        m.block(0, 0, h - 0.55, 0.7, 0.1, 0.1, 'gold')
    with wall(m, 'front', w, d), m.at(0, 0.05):
        entrance(m, 0, 2.6, 1.5, 3, 'wood', 'stucco')
    with wall(m, 'back', w, d):
        m.rod((0, 0, 5.2), (0, 0.2, 5.2), 1.1, 'glass', 18)
        m.rod((0, -0.03, 5.2), (0, 0.2, 5.2), 0.35, 'gold', 12)
        for x in (-1.7, 1.7):
            m.block(x, -0.03, 1.2, 0.8, 0.1, 2.4, 'glass')


def school(m, w, d, h):
    """A long brick house with two wings, tiled roofs and a clock turret."""
    look = Look('red_brick', 'limestone', 2.0, (1.4, 1.75), 0.85, 0.02, '', 'paint_white', 0.03, 0.35)
    eaves, wing = 8.6, 5.2
    with m.at(0, 1.2):
        storeys(m, w - 2 * wing, d - 4.4, 0, 3, eaves, look, blind=('left', 'right'))
    gable_roof(m, w - 1, d - 4.4, eaves, 2.6, 'tile', 'red_brick', 0.3, y=1.2)
    for s in (-1, 1):
        with m.at(s * (w - wing) / 2):
            storeys(m, wing, d, 0, 3, eaves + 0.1, look)
            ledge(m, wing, d, 3.0, 0.08, 0.2)
            ledge(m, wing, d, eaves - 0.1, 0.2, 0.25)
            gable_roof(m, d, wing, eaves + 0.15, 2.5, 'tile', 'red_brick', 0.3, turn=90)
            for side in ('front', 'back'):
                with wall(m, side, wing, d):
                    m.block(0, -0.02, eaves + 0.7, 0.9, 0.1, 0.9, 'limestone')
            chimney(m, s * 1.2, 3, eaves + 1, 2.2)
    with m.at(0, 1.2, eaves + 2.2):
        m.block(0, 0, 0, 1.7, 1.7, 1.5, 'paint_white')
        for side in TURNS:
            with wall(m, side, 1.7, 1.7):
                m.rod((0, -0.05, 0.85), (0, 0.05, 0.85), 0.5, 'slate', 14)
                m.block(0, -0.08, 0.85, 0.08, 0.04, 0.4, 'paint_white')
        m.lathe([(1.35, 1.5), (0.5, 2.0), (0.04, 2.7)], 'copper', 8)
    m.block(0, -d / 2 + 1.5, 0, w - 2 * wing - 0.4, 2.8, 0.12, 'gravel')
    for side, y in (('front', 2.55), ('back', 0.9)):
        with wall(m, side, w, d), m.at(0, y):
            entrance(m, 0, 2.5, 2.0, 3, 'awning_blue')
            sign(m, 0, -0.12, 3.0, 4.4, 0.6, 'awning_blue')
    m.rod((-3.2, -d / 2 + 0.6, 0), (-3.2, -d / 2 + 0.6, 8), 0.07, 'paint_white', 6)
    m.block(-2.3, -d / 2 + 0.6, 6.8, 1.7, 0.06, 1.0, 'awning_blue')
    for x in (1.8, 3.2):
        m.block(x, -d / 2 + 1.1, 0.1, 1.1, 0.9, 0.6, 'turf', 0.12)


def fire_station(m, w, d, h):
    top = 5.4
    look = Look('red_brick', 'limestone', 2.2, (1.2, 1.3), 3.3, 0.02, '', 'paint_white', 0, 0.2)
    storeys(m, w, d, 0, 1, top, look)
    ledge(m, w, d, top, 0.15, 0.25)
    flat_roof(m, w, d, top + 0.2, [cooler, vent, skylight, vent], 'limestone', 0.55)
    for side in ('front', 'back'):
        with wall(m, side, w, d):
            for x in (-1.75, 1.75):  # doors high enough for an engine
                m.block(x, -0.02, 0, 3.1, 0.3, 3.1, 'limestone')
                m.block(x, -0.12, 0, 2.7, 0.2, 2.85, 'awning_red')
                for k in (-0.85, 0, 0.85):
                    m.block(x + k, -0.25, 1.7, 0.65, 0.04, 0.6, 'glass')
                m.block(x, -0.25, 1.0, 2.7, 0.04, 0.1, 'paint_white')
            sign(m, 0, -0.1, 3.75 - 0.45, 5.2, 0.5, 'awning_red')
    for side in ('left', 'right'):
        with wall(m, side, w, d):
            m.block(0, -0.02, 0, 1, 0.1, 2.1, 'awning_red')
            for x in (-2.4, 2.2):
                m.block(x, -0.03, 1, 1.3, 0.1, 1.3, 'glass')
    m.block(2.5, 2.5, top, 1.9, 1.9, h - top - 0.2, 'red_brick')
    m.block(2.5, 2.5, h - 0.25, 2.3, 2.3, 0.25, 'limestone')
    m.rod((-2.9, -2.9, top), (-2.9, -2.9, top + 1.5), 0.07, 'steel', 6)
    with m.at(2.5, 2.5, h):
        m.rod((0, 0, 0), (0, 0, 0.35), 0.4, 'awning_red', 12, 0.2)


def theater(m, w, d, h):
    """Marquee and tall sign on the street, the blind stage house behind."""
    look = Look('yellow_brick', 'limestone', 1.9, (0.9, 2.3), 1.2, 0.12, '', 'dark', 0, 0.2)
    top = 9.0
    m.block(0, 0, 0, w - 0.3, d - 0.3, 3.8, 'slate')
    storeys(m, w, d, 3.8, 1, top - 3.8, look)
    cornice(m, w, d, top, 'limestone', 0.35)
    flat_roof(m, w, d, top + 0.1, [cooler, vent, vent, cooler, skylight, vent], 'yellow_brick', 0.7, 'tar')
    m.block(0, 1.3, top, w - 1.4, d - 3.4, h - top - 0.3, 'yellow_brick')
    for side in TURNS:
        with m.at(0, 1.3), wall(m, side, w - 1.4, d - 3.4) as length:
            for x in np.arange(-length / 2 + 0.8, length / 2, 1.6):
                m.block(x, -0.03, top + 0.8, 0.5, 0.14, h - top - 1.5, 'limestone')
    m.block(0, 1.3, h - 0.35, w - 1.1, d - 3.1, 0.35, 'limestone')
    with m.at(2, 1.4, h):
        cooler(m)
    for side in ('front', 'back'):
        with wall(m, side, w, d):
            for x in np.linspace(-4, 4, 5):  # glass doors and posters
                m.block(x, 0.08, 0.1, 1.3, 0.1, 2.6, 'glass' if abs(x) < 3 else 'awning_red')
                m.block(x, 0.02, 2.5, 1.4, 0.08, 0.12, 'gold')
            if side == 'front':
                m.block(0, -0.4, 3.2, 8.6, 1.2, 0.9, 'awning_red')
                m.block(0, -1.02, 3.35, 8.0, 0.06, 0.6, 'awning_cream')
                for x in np.arange(-3.6, 3.7, 0.5):
                    m.block(x, -1.07, 3.48, 0.28, 0.04, 0.34, 'dark')
                for x in np.arange(-4.2, 4.3, 0.42):
                    m.block(x, -1.04, 3.08, 0.16, 0.1, 0.14, 'lamplight')
                m.block(0, -0.55, 4.1, 1.5, 0.7, 7.4, 'awning_red')
                m.block(0, -0.93, 4.3, 0.9, 0.08, 7.0, 'gold')
                for z in np.arange(4.6, 11, 1.05):
                    m.block(0, -0.99, z, 0.6, 0.06, 0.7, 'paint_white')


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


def town_building(key):
    """The model of a building type."""
    m = Model(sum(map(ord, key)))
    globals()[key](m, *SIZES[key])
    return m
