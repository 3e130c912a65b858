"""Holds the carrier against the game's code: its deck points lie on the deck with room to stand and taxi, and the ship
fits the view at every heading."""

import math

import numpy as np

from carrier import hull, island, parked
from carrier.plan import ANGLE, DECK_Z, HELICOPTER, edge, to_model, up_angle
from carrier.shell import Shell
from common.view import HEIGHT, NORTH

TOP, BOTTOM, SIDE = 1.2, -1.12, 2.0  # the game's view, in model units
DRONES = [(-10, 54), (-32 - 10 * math.sin(ANGLE), -71 + 10 * math.cos(ANGLE))]
# What the code does on the deck: the way, and the free room it needs on every side in metres
USES = {
    'landing and launch': ([up_angle(0.5), up_angle(205)], 8),
    'where a trapped jet stops': ([up_angle(140)], 10),
    "wingman's way forward": ([up_angle(67), (-4, -55), (2, 0), (6, 38), (6, 56)], 8),
    "wingman's catapult": ([(6, 56)], 10),
    'drone, port bow': (DRONES[:1], 7),
    'drone, port waist': (DRONES[1:], 7),
    'rescue helicopter': ([HELICOPTER], 10),
}


def along(way, step=1.0):
    """Points about every metre of a way."""
    points = [np.array(way[0], float)]
    for a, b in zip(np.array(way, float), np.array(way[1:], float)):
        points += list(np.linspace(a, b, int(np.hypot(*(b - a)) / step) + 2)[1:])
    return np.array(points)


def deck_is_free():
    """Prints the free room of every use and stops when one has too little."""
    ship = Shell()
    hull.build(ship)
    island.build(ship)
    corners = np.concatenate([f[0] for f in ship.faces + parked.parked()[0]])
    things, faults = corners[corners[:, 2] > DECK_Z + 0.35], []
    for name, (way, room) in USES.items():
        points = along(way)
        free = np.hypot(*(things[:, None, :2] - points[None]).T).min()
        inside = all(edge('p', y) < x < edge('s', y) for x, y in points)
        print('%-28s on deck: %-5s free: %.1f m of %d' % (name, inside, free, room))
        if free < room or not inside:
            faults.append(name)
    model = to_model(corners)
    reach, rise = np.hypot(model[:, 0], model[:, 2]), model[:, 1] * HEIGHT
    high, low = (rise + reach * NORTH).max(), (rise - reach * NORTH).min()
    print('view: up to %.2f of %.2f, down to %.2f of %.2f' % (high, TOP, low, BOTTOM))
    if high > TOP or low < BOTTOM or reach.max() > SIDE:
        faults.append('the view')
    if faults:
        raise SystemExit('The carrier leaves no room for: ' + ', '.join(faults))
