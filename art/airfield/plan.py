"""The airfield's measures: picture size and anchor for every landing heading, and where the game's code expects pavement.
Places are (right of the landing direction, along it from the threshold) in metres; the model's origin is the runway's centre."""

import math

import numpy as np

PX = 7.0  # pixels a metre, east-west; north-south times SQUASH
SQUASH = 1 / math.sqrt(3)
LENGTH, WIDTH = 300.0, 30.0
PICTURES = {
    305: (2724, 1779, 1036.59, 1235.88),
    35: (3064, 1584, 938.83, 599.01),
    95: (2787, 1489, 1595.85, 223.4),
    125: (2711, 1786, 1675.03, 545.58),
    215: (3052, 1601, 2112.66, 983.96),
    275: (2810, 1484, 1191.22, 1259.81),
}
FOOTPRINT = [(-40, -85), (278, -20), (278, 272), (-40, 325)]
GATE = (300, 242)
LIGHTS = [(0, -30), (0, -42), (0, -54), (0, -66), (0, -78)]
# Where aircraft stand and taxi; all of it must be paved and free
HOLD = [(30, 12), (47, 12), (62, 12)]  # wingman and drones before takeoff, on the first connector
TAXI = [(0, 150), (62, 150), (62, 190), (88, 190), (100, 200), (128, 200)]  # the wingman after landing, to her stand
HELICOPTER = (155, 120)


def to_map(p, heading):
    """Metres east and north of the runway's centre."""
    h = math.radians(heading)
    p = np.asarray(p, float)
    x, y = p[..., 0], p[..., 1] - LENGTH / 2
    return np.stack([x * math.cos(h) + y * math.sin(h), -x * math.sin(h) + y * math.cos(h)], -1)


def to_picture(p, heading, z=0.0):
    """The pixel of a place in that heading's picture."""
    w, h, ax, ay = PICTURES[heading]
    m = to_map(p, heading)
    return np.stack([ax + m[..., 0] * PX, ay - (m[..., 1] * SQUASH + z * math.sqrt(2 / 3)) * PX], -1)


def number(heading):
    return '%02d' % ((math.floor(heading / 10 + 0.5) + 35) % 36 + 1)
