"""Church, school, fire station and theatre."""

import numpy as np

from town.facades import (
    TURNS,
    Look,
    chimney,
    cooler,
    cornice,
    entrance,
    flat_roof,
    gable_roof,
    ledge,
    sign,
    skylight,
    storeys,
    vent,
    wall,
)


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
