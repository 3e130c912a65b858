"""Draws the ground of every compound that has one, at 6 pixels a metre: courts, roads, markings, wear.

Each was laid out by hand for what happens there; metres from the compound's centre, x east, y south.
"""

import math

import cv2
import numpy as np

from common.pictures import sharpen
from compounds.ground import (
    ASPHALT,
    CONCRETE,
    EARTH,
    FINE,
    OIL,
    RUST,
    WHITE,
    YELLOW,
    Pad,
    curve,
    drain,
    gate_line,
    ground,
    hatch,
    manhole,
    roads,
    slabs,
    tyres,
)  # fmt: skip
from compounds.layout import LAYOUTS

QUAY_FACE = 33  # metres south of a port's centre


def supply_depot(pad):
    """Lorries back up to the hall's dock; the road goes on to the fuel, a branch to the office."""
    roads(
        pad,
        ([(0, 44), (0, 14)], 9.5),
        ([(0, 58), (0, 44)], 6.4),
        (curve((0, 24), (0, 17), (12, 13), (29, 12), (35, 6), (35, -10)), 7.5),
        (curve((0, 36), (-3, 23), (-14, 22), (-45, 22)), 5.5),
        (curve((-45, 22), (-49, 22), (-49, 16), (-49, 4)), 5.0),
    )
    slabs(pad, -38, 12, -12.5, 16.3)
    slabs(pad, 21, 50, -33, -8)
    slabs(pad, -54.5, -39.5, -8, 6, 5)
    drain(pad, [(-38, 17.0), (12, 17.0)])
    drain(pad, [(20.4, -33), (20.4, -8)])
    for x, y in ((-2.6, 33), (2.8, 20.5), (31, 13), (-22, 24)):
        manhole(pad, x, y)
    lines(pad, [[(x, -10.5), (x, 7.5)] for x in np.arange(-30.8, 3, 8.4)])
    hatch(pad, 5.0, 11.0, -11.5, -5.0)
    hatch(pad, 33.5, 48.5, -14.6, -11.2)
    traffic(pad, *[curve((0, 40), (0, 26), (bay, 19), (bay, -9)) for bay in (-26.6, -18.2, -9.8, -1.4)])
    traffic(pad, curve((0, 38), (0, 24), (8, 13), (29, 12), (30, 2), (29, -28)), passes=5)
    around = curve((12, -2), (18, -12), (15, -32), (12, -39), (-6, -40), (-24, -39), (-44, -40), (-50, -26), (-48, -9))
    traffic(pad, around, curve((3, 32), (18, 36), (30, 37), (41, 33)), passes=2)
    pad.stain(pad.spot(34, -13, 3.2, 0.8), OIL, 0.5)
    pad.stain(pad.box(-14, -25, 46, 27, 1.6), OIL, 0.35)  # damp at the walls' feet


def traffic(pad, *paths, passes=3):
    """The tracks that lorries leave where they always turn the same way, and what drips where they stand."""
    r = pad.random
    for path in paths:
        for _ in range(passes):
            tyres(pad, path + r.normal(0, 0.5, 2), r.uniform(0.10, 0.24))
        for back in r.uniform(0, 9, 2):
            x, y = path[-1] - (path[-1] - path[-2]) / np.linalg.norm(path[-1] - path[-2]) * back
            pad.stain(pad.spot(x, y, r.uniform(0.4, 1.2), 0.4), OIL, r.uniform(0.2, 0.5))


def lines(pad, paths, colour=YELLOW, width=0.26):
    """Painted lines, worn off in places."""
    worn = np.clip(0.75 + 0.3 * pad.fine, 0.15, 1)
    for path in paths:
        pad.fill(pad.line(path, width) * worn, colour, 0.85)


def bays(pad, x0, x1, y0, y1, count):
    """Parking places side by side."""
    lines(pad, [[(x, y0), (x, y1)] for x in np.linspace(x0, x1, count + 1)], WHITE)


def footpath(pad, *corners):
    """Where people walk: a beaten track."""
    pad.fill(pad.line(curve(*corners), 1.5, 0.1, 0.5), EARTH, 0.75)


def round_stand(pad, x, y, radius):
    """A cast disc under a radar or a launcher, with its joints."""
    pad.fill(pad.spot(x, y, radius, 0), CONCRETE)
    for a in np.arange(0, math.pi, math.pi / 4):
        dx, dy = radius * math.cos(a), radius * math.sin(a)
        pad.stain(pad.line([(x - dx, y - dy), (x + dx, y + dy)], 0.13), OIL, 0.4)
    ring = [(x + radius * math.cos(a), y + radius * math.sin(a)) for a in np.linspace(0, 2 * math.pi, 40)]
    pad.fill(pad.line(ring, 0.5), (0.50, 0.48, 0.43))


def command_post(pad):
    roads(
        pad,
        ([(5, 60), (5, 4)], 6.6),
        (curve((5, 26), (5, 18), (-16, 18), (-28, 18)), 5.2),
        (curve((5, 24), (5, 14), (22, 14), (24, 2), (24, -30), (30, -30)), 4.8),
    )
    slabs(pad, -19, 22, -5, 9)
    slabs(pad, 7, 21, -25, -5, 4.6)
    slabs(pad, -31, -26, 2, 24, 4)
    bays(pad, 8.2, 19.2, -24, -12, 2)
    hatch(pad, -11, -1, -4, 1)
    drain(pad, [(-19, 9.4), (22, 9.4)])
    footpath(pad, (-19, -2), (-28, -8), (-28, -32))
    footpath(pad, (-30, 8), (-24, 2), (-19, 2))
    traffic(pad, curve((5, 44), (5, 20), (10, 8), (13.7, -2), (13.7, -14)), curve((5, 40), (5, 16), (-6, 8), (-6, -2)))


def marina(pad):
    """The quay's apron with the crane's rails; the road comes down between the hall and the containers."""
    roads(pad, ([(0, -56), (0, -30)], 6.6), (curve((0, -32), (0, -20), (-3, -10), (-3, 8)), 7.5))
    slabs(pad, -61, 61, 4, QUAY_FACE, 5.2)
    slabs(pad, 1.5, 32, -28, -11)
    slabs(pad, 38, 58, -30, -8, 5)
    for y in (12.5, 29.0):
        pad.fill(pad.line([(-30, y), (46, y)], 0.9), (0.45, 0.44, 0.41))
        pad.fill(pad.line([(-30, y), (46, y)], 0.22), (0.20, 0.17, 0.15))
    lines(pad, [[(-61, 31.4), (61, 31.4)], [(-3, 8), (-3, 12)], [(-24, 20.7), (40, 20.7)]])
    hatch(pad, 20, 30, 13.8, 27.8)
    drain(pad, [(-61, 4.5), (-8, 4.5)])
    footpath(pad, (-10, -12), (-4, -14), (1, -14))
    traffic(pad, curve((-3, -30), (-3, 6), (8, 8), (34, 9)), curve((0, -30), (-3, -4), (-14, 10), (-40, 9)))


def motor_pool(pad):
    roads(
        pad,
        ([(0, 64), (0, 4)], 8.0),
        (curve((0, 34), (0, 25), (14, 24), (30, 22), (30, 0), (37, -11)), 5.0),
    )
    slabs(pad, -52, 26, -15, 7)
    slabs(pad, 33, 51, -29, -8)
    slabs(pad, 17, 27, 7, 14, 4)
    bays(pad, -49, -7, -4.5, 5.5, 10)
    bays(pad, 8, 24, -4.5, 5.5, 4)
    hatch(pad, 35, 39, -27, -12)
    drain(pad, [(-52, 7.5), (-5, 7.5)])
    footpath(pad, (-26, 16), (-16, 16), (-14, 8))
    traffic(pad, *[curve((0, 44), (0, 16), (x, 12), (x, -4)) for x in (-44.8, -32, -19.6, -11.2, 12, 20)])


def ammo_storage(pad):
    """One straight road between the stores, with a loop to turn at its end."""
    loop = [(-46 + 9 * math.cos(a), 9 * math.sin(a)) for a in np.linspace(0, 2 * math.pi, 40)]
    roads(pad, ([(84, 0), (-37, 0)], 7.5), (loop, 6.0))
    for x in (-24, 24):
        for side in (-1, 1):
            y0, y1 = sorted((side * 3.6, side * 18.5))
            slabs(pad, x - 8, x + 8, y0, y1, 4)
            hatch(pad, x - 4, x + 4, *sorted((side * 14, side * 18)))
            drain(pad, [(x - 8, side * 4.2), (x + 8, side * 4.2)])
    lines(pad, [[(x, 0), (x + 2.4, 0)] for x in range(-34, 62, 6)], WHITE, 0.22)
    traffic(pad, *[curve((60, 0), (x + 14, 0), (x, 0), (x, y)) for x in (-24, 24) for y in (-15, 15)], passes=2)


def radar_station(pad):
    roads(
        pad,
        ([(0, 56), (0, 4)], 6.4),
        (curve((0, 26), (0, 16), (-12, 12), (-21, 8)), 4.8),
        (curve((0, 24), (0, 14), (10, 12), (18, 12)), 4.8),
    )
    slabs(pad, 13, 24, 0, 14, 4)
    slabs(pad, -22.5, -18, -7, 15, 4)
    slabs(pad, -5, 17, -10, 5, 4.4)
    round_stand(pad, 0, -14, 9.5)
    lines(pad, [[(-4.4, 4.2), (16, 4.2)]])
    footpath(pad, (-19, -4), (-12, -6), (-8, -8))
    traffic(pad, curve((0, 36), (0, 16), (12, 13), (18, 12), (18, 4)), curve((0, 34), (0, 14), (6, 2), (6, -6)))


def airfield_shelters(pad):
    """The lane along which aircraft roll, and a flared stub to the doors of each shelter."""
    roads(pad, ([(0, 56), (0, 30)], 7.5), ([(-74, 30), (74, 30)], 13), ([(-90, 30), (90, 30)], 6.5))
    for x in (-48, 0, 48):
        slabs(pad, x - 13, x + 13, -1, 24, 5.2)
        hatch(pad, x - 9, x + 9, 0.5, 4)
        lines(pad, [[(x, 2), (x, 22)], curve((x, 18), (x, 30), (x + 12, 30))], YELLOW, 0.34)
        drain(pad, [(x - 13, 0), (x + 13, 0)])
    for x in (-86, 86):
        slabs(pad, x - 9, x + 9, -27, -8, 4.8)
        pad.fill(pad.line([(x, -8), (x, 30)], 4.6, 0.06, 0.22), ASPHALT, 1, 0.06)
    lines(pad, [[(-72, 30), (72, 30)]], YELLOW, 0.34)


def airfield_sam(pad):
    roads(pad, ([(0, 38), (0, 0)], 6.2), (curve((0, 20), (0, 13), (-10, 12), (-18, 12)), 4.4))
    slabs(pad, -20, 19, -15, 3, 4.4)
    slabs(pad, -24.5, -16, 5, 16, 4)
    slabs(pad, 16, 24, 3, 13, 4)
    hatch(pad, -16, -8, -14, 1.5)
    lines(pad, [[(8, -14), (8, 2), (16, 2), (16, -14)]])
    traffic(pad, curve((0, 24), (0, 8), (-12, 6), (-12, -6)), curve((0, 24), (0, 8), (12, 6), (12, -7)))


def coastal_battery(pad):
    roads(pad, ([(0, 44), (0, 4)], 6.2), (curve((0, 24), (0, 15), (-14, 13), (-26, 13)), 4.6))
    slabs(pad, -32, 34, -1, 5, 5)
    for x in (-20, 4, 26):
        slabs(pad, x - 4.5, x + 4.5, -19, -1, 4.5)
        hatch(pad, x - 3.4, x + 3.4, -18, -3.5)
    slabs(pad, -33, -23, 6, 18, 4)
    slabs(pad, 26, 34, 5, 15, 4)
    lines(pad, [[(-31, 4.2), (33, 4.2)]], WHITE)
    traffic(pad, *[curve((0, 30), (0, 8), (x, 3), (x, -12)) for x in (-20, 4, 26)])


def command_bunker(pad):
    roads(
        pad,
        ([(0, 70), (0, 14)], 7.5),
        (curve((0, 36), (0, 26), (-16, 24), (-34, 24), (-34, 10)), 5.2),
        (curve((0, 34), (0, 24), (30, 24), (36, 12), (36, -22)), 5.4),
    )
    slabs(pad, -17, 17, 1, 15)
    slabs(pad, 18, 32, -4, 10, 4.6)
    slabs(pad, 17, 31, -31, -21, 4.8)
    slabs(pad, 33, 52, -39, -20, 4.8)
    slabs(pad, -37, -32, -2, 19, 4)
    hatch(pad, -6, 6, 2, 7)
    bays(pad, 19.5, 30, -3.4, 7.5, 2)
    drain(pad, [(-17, 15.4), (17, 15.4)])
    footpath(pad, (-17, 6), (-26, 4), (-30, -10), (-30, -36))
    footpath(pad, (-32, 6), (-24, 8), (-17, 10))
    traffic(pad, curve((0, 50), (0, 24), (0, 16), (0, 5)), curve((0, 48), (0, 22), (18, 14), (24.5, 10), (24.5, 0)))


def drone_factory(pad):
    """Drones leave the hall to the west, cross the apron and stand on their rails; lorries load to the south."""
    roads(
        pad,
        ([(0, 72), (0, 14)], 8.0),
        (curve((0, 40), (0, 30), (24, 28), (40, 26)), 5.4),
        (curve((0, 38), (0, 26), (-16, 22), (-28, 16), (-28, 4)), 6.0),
    )
    slabs(pad, -24, 40, 6.5, 19)
    slabs(pad, -60, -22.5, -38, -10, 5.2)
    slabs(pad, -34, -22.5, -10, 6, 5)
    bays(pad, 8, 36, 7.5, 17, 6)
    hatch(pad, -33, -24, -22, -10)
    lines(pad, [[(-23, -16), (-56, -16)], *([(x, -16), (x, -36)] for x in (-36, -44, -52))], YELLOW, 0.3)
    drain(pad, [(-24, 19.4), (40, 19.4)])
    traffic(
        pad,
        *[curve((0, 60), (0, 28), (x, 24), (x, 10)) for x in (10.3, 19.6, 29)],
        curve((-24, -16), (-34, -16), (-44, -18), (-44, -32)),
    )


GROUNDS = [
    supply_depot, command_post, marina, motor_pool, ammo_storage, radar_station, airfield_shelters, airfield_sam,
    coastal_battery, command_bunker, drone_factory,
]  # fmt: skip


def base(pad, layout):
    """Gravel inside the wall, beaten earth round the guns and under stacked goods."""
    size, wall = layout['pad'], [p for p in layout['parts'] if p['key'] in ('fence', 'hesco')]
    half_x, half_y = size['w'] / 2 - 2, size['h'] / 2 - 2
    if wall:
        half_x, half_y = (max(abs(p[axis]) for p in wall) for axis in 'xy')
    cut = 7.6 if any(p['yaw'] % 90 for p in wall) else 0.5
    ground(pad, half_x, half_y, cut, layout['gate'])
    for p in layout['parts']:
        if p['key'] in ('aa_gun', 'sam_launcher'):
            pad.fill(pad.spot(p['x'], p['y'], 5.6, 1.1), EARTH, 0.8)
        elif p['key'] == 'crates':
            pad.fill(pad.box(p['x'], p['y'], 18, 12, 0.2, 1.0), EARTH, 0.7)
    return half_x, half_y


def gate_marks(pad, half_x, half_y, gate):
    """The stop line before the gate and the dashes that lead to it."""
    inside, outside = (np.array(p, float) for p in gate_line(half_x, half_y, gate))
    way = (inside - outside) / np.linalg.norm(inside - outside)
    across = np.array((-way[1], way[0]))
    lines(pad, [[inside - across * 2.8, inside + across * 2.8]], WHITE, 0.5)
    lines(pad, [[inside + way * s, inside + way * (s + 1.7)] for s in (2, 5.4, 8.8)], WHITE, 0.22)


def wear(pad, layout, half_x, half_y):
    """Tracks of those who patrol the wall and serve the guns, and the usual drips, spills and rust."""
    r = pad.random
    inside, _ = gate_line(half_x, half_y, layout['gate'])
    a, b = half_x - 5, half_y - 5
    patrol = curve((0, -b), (a, -b), (a, b), (-a, b), (-a, -b), (0, -b))
    for _ in range(2):
        tyres(pad, patrol + r.normal(0, 0.5, 2), 0.13)
    for p in layout['parts']:
        if p['key'] in ('aa_gun', 'sam_launcher', 'crates'):
            end = np.array((p['x'], p['y']), float)
            tyres(pad, curve(np.array(inside) * 0.8, (inside[0] * 0.5, end[1] * 0.6), end + r.normal(0, 0.6, 2)), 0.15)
    for _ in range(int(half_x * half_y / 40)):
        x, y = r.uniform(-half_x, half_x) * 0.9, r.uniform(-half_y, half_y) * 0.9
        colour = OIL if r.random() < 0.75 else RUST
        pad.stain(pad.spot(x, y, r.uniform(0.2, 0.8), 0.35), colour, r.uniform(0.10, 0.35))


def finished(pad):
    """The picture at the game's size."""
    size = pad.shape[1] // FINE, pad.shape[0] // FINE
    layers = np.dstack([np.clip(pad.colour, 0, 1), np.ones(pad.shape, np.float32)])
    colour = sharpen(cv2.resize(layers, size, interpolation=cv2.INTER_AREA), 0.5)[..., :3]
    cover = cv2.resize(np.clip(pad.cover, 0, 1), size, interpolation=cv2.INTER_AREA)
    return (np.dstack([colour, cover]) * 255 + 0.5).astype(np.uint8)


def draw(lay_out):
    """The ground of one compound, by the function that lays it out."""
    layout = LAYOUTS[lay_out.__name__]
    pad = Pad(layout['pad']['w'], layout['pad']['h'], len(lay_out.__name__))
    sides = base(pad, layout)
    lay_out(pad)
    gate_marks(pad, *sides, layout['gate'])
    wear(pad, layout, *sides)
    if lay_out is marina:  # the sea begins at the quay's face
        pad.cover[round((QUAY_FACE + pad.half[1]) * pad.shape[0] / (2 * pad.half[1])) :] = 0
    return finished(pad)


def draw_pads():
    return {lay_out.__name__: draw(lay_out) for lay_out in GROUNDS}
