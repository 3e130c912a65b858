"""The game's view and light, as numbers: every picture of the world is drawn with these."""

import math

import numpy as np

# The camera looks north and down. x is east, y north, z up; in pictures x runs right and y down.
ELEVATION = math.atan(1 / math.sqrt(2))
NORTH, HEIGHT = (
    math.sin(ELEVATION),
    math.cos(ELEVATION),
)  # what a metre north, and a metre of height, rises in a picture
SQUASH = NORTH  # how tall flat ground looks

SUN_AZIMUTH = math.atan2(-1.2, -1.5)  # on the map, whose y runs south: the light comes from the north-west
SEA_SUN, LAND_SUN = 48, 32  # degrees above the horizon, for what flies or floats and for what stands on land


def to_sun(degrees):
    """The direction to the sun, east, north and up."""
    e = math.radians(degrees)
    return np.array([math.cos(SUN_AZIMUTH) * math.cos(e), -math.sin(SUN_AZIMUTH) * math.cos(e), math.sin(e)])


def turned(points, compass):
    """Model points, nose on +y, turned to a compass heading."""
    a = math.radians(compass)
    x, y, z = np.asarray(points, float).reshape(-1, 3).T
    return np.c_[x * math.cos(a) + y * math.sin(a), y * math.cos(a) - x * math.sin(a), z]


def atlas_heading(k, count=64):
    """Compass heading of frame k in a heading atlas. Hull sheets and the player's jet count clockwise from north."""
    return (225 - k * 360 / count) % 360
