"""The town's middle: offices, apartments, department store, bank and car park."""

import numpy as np

from town.facades import (
    AWNINGS,
    CARS,
    TURNS,
    Look,
    car,
    cooler,
    cornice,
    entrance,
    flat_roof,
    gable_roof,
    garden,
    laundry,
    ledge,
    mast,
    shops,
    sign,
    skylight,
    stair_house,
    storeys,
    vent,
    wall,
    water_tank,
)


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
