"""The carrier's plan in metres (x to starboard, y forward, z up from the waterline): deck outline, lifts, catapults,
and the places where the game's code puts aircraft and lights."""

import math

import numpy as np

NUMBER = '78'  # on deck and island, as the cockpit's waypoint page calls her
DECK_Z = 21.0  # flight deck above the waterline
ANGLE = math.radians(9)  # the landing area points this far to port
RAMP = (-6.0, -163.0)  # where its centre line starts
LENS = (-48.95, -75.0, 23.0)  # the landing lens, 2 m above the deck
HELICOPTER = (22.2, -150.5)  # the rescue helicopter's spot
FOUL = 12.0  # half the width between the landing area's side lines
WIRES = (27, 39, 51, 63)  # metres up the landing area; the code's touchdown point, 45 m, lies in their middle

# Deck edge from stern to bow, both sides; y only grows, so the deck can be cut in strips.
PORT = [
    (-21.5, -163),
    (-25, -150),
    (-39, -125),
    (-46, -119),
    (-46.5, -92),
    (-47.2, -72),
    (-51, 41),
    (-49.5, 45),
    (-33.5, 52.5),
    (-30.5, 66),
    (-26.5, 96),
    (-21.5, 140),
    (-19.5, 161),
    (-17.5, 165),
]
STARBOARD = [
    (24, -163),
    (33, -158),
    (37, -148),
    (37.5, -90),
    (38.5, -40),
    (39, 40),
    (34, 54),
    (28.5, 80),
    (22, 125),
    (17.5, 161),
    (15.5, 165),
]
LIFTS = [('s', 14, 38), ('s', -36, -12), ('p', -117, -94)]  # side, aft edge, forward edge
LIFT_DEPTH = 15.5


def up_angle(s, across=0.0):
    """The deck point s metres up the landing area and `across` metres to the right of its centre line."""
    sin, cos = math.sin(ANGLE), math.cos(ANGLE)
    return (RAMP[0] - sin * s + cos * across, RAMP[1] + cos * s + sin * across)


# Catapult tracks: start and end of the shuttle's way. A parked aircraft of the code stands on each start.
CATAPULTS = {
    'starboard bow': ((6, 52), (5, 151)),
    'port bow': ((-10, 50), (-8, 151)),
    'port waist': ((-32, -71), (-32 - 84 * math.sin(ANGLE), -71 + 84 * math.cos(ANGLE))),
    'angle': (up_angle(136), up_angle(205)),
}


def edge(side, y):
    """x of the deck's edge at y; side 'p' or 's'."""
    line = PORT if side == 'p' else STARBOARD
    return float(np.interp(y, [p[1] for p in line], [p[0] for p in line]))


def to_model(p):
    """Metres to the model's units of 100 m (y up, bow towards -z), with the offset that the code expects."""
    x, y, z = np.moveaxis(np.asarray(p, float), -1, 0)
    return np.stack([(x + 6.0) * 0.01, z * 0.01, -(y - 0.36) * 0.01], -1)
