"""The people on the carrier's deck, some forty pixels tall: sculpted once in each pose and shirt, then set in many places.

A figure faces +y; metres, with its feet on z = 0.
"""

import math

import bpy
import numpy as np
from mathutils import Matrix

from common.scene import add, principled
from common.sculpt import carve, cut, egg, join, rod, shared

SHIRTS = {  # the colour tells the trade
    'yellow': (0.60, 0.38, 0.03),
    'green': (0.03, 0.20, 0.08),
    'white': (0.55, 0.55, 0.53),
    'red': (0.38, 0.03, 0.02),
    'brown': (0.16, 0.09, 0.05),
    'blue': (0.03, 0.08, 0.28),
    'purple': (0.17, 0.05, 0.22),
}
FINE = 0.016  # metres between the points of the sculpture


class Pose:
    """Where hips, knees, feet and hands are; left first. `lean` tips the upper body forwards, in metres at the neck."""

    def __init__(self, hips, knees, feet, hands, lean=0.0):
        self.hips, self.knees, self.feet, self.hands = hips, knees, feet, hands
        self.neck = np.array((0, hips[1] + lean, hips[2] + 0.56))

    def upper(self, x, y, z):
        """A point of the upper body, given as if it stood upright over the hips."""
        share = z / 0.56
        return (x, self.hips[1] + (self.neck[1] - self.hips[1]) * share + y, self.hips[2] + z)


STAND = ((0, 0, 0.92), ((-0.11, 0.03, 0.50), (0.11, 0.02, 0.50)), ((-0.14, 0, 0.09), (0.14, -0.02, 0.09)))
POSES = {
    'stand': Pose(*STAND, ((-0.30, 0.06, 0.84), (0.29, 0.10, 0.88))),
    'fold': Pose(*STAND, ((0.10, 0.22, 1.22), (-0.10, 0.24, 1.18))),
    'signal': Pose(*STAND, ((-0.30, 0.08, 0.86), (0.42, 0.42, 1.62)), 0.05),
    'walk': Pose(
        (0, 0, 0.90),
        ((-0.10, 0.20, 0.50), (0.10, 0.02, 0.48)),
        ((-0.11, 0.26, 0.10), (0.11, -0.34, 0.16)),
        ((-0.28, -0.16, 0.92), (0.28, 0.28, 0.98)),
        0.06,
    ),
    'kneel': Pose(
        (0, -0.10, 0.46),
        ((-0.13, 0.32, 0.48), (0.12, 0.10, 0.10)),
        ((-0.14, 0.28, 0.09), (0.13, -0.36, 0.10)),
        ((-0.22, 0.44, 0.62), (0.46, 0.34, 0.98)),
        0.16,
    ),
}


def legs(p, pose):
    d = egg(p, pose.hips, (0.165, 0.125, 0.14))
    for side, knee, foot in zip((-1, 1), pose.knees, pose.feet):
        hip = (side * 0.09, pose.hips[1], pose.hips[2] - 0.03)
        d = join(d, join(rod(p, hip, knee, 0.092, 0.066), rod(p, knee, foot, 0.066, 0.052), 0.03), 0.05)
    return d


def boots(p, pose):
    eggs = [egg(p, (x, y + 0.045, max(0.045, z - 0.045)), (0.055, 0.135, 0.055)) for x, y, z in pose.feet]
    return np.minimum(*eggs)


def shirt(p, pose):
    """The body with its arms; a vest with pockets thickens the chest."""
    d = egg(p, pose.upper(0, 0, 0.28), (0.165, 0.115, 0.30))
    d = join(d, rod(p, pose.upper(-0.15, 0, 0.47), pose.upper(0.15, 0, 0.47), 0.075), 0.08)
    d = join(d, egg(p, pose.upper(0, 0.01, 0.34), (0.182, 0.138, 0.17)), 0.02)
    for side, hand in zip((-1, 1), pose.hands):
        shoulder = np.array(pose.upper(side * 0.19, 0, 0.46))
        elbow = (shoulder + np.array(hand)) / 2 + (side * 0.07, -0.08, -0.05)
        d = join(d, join(rod(p, shoulder, elbow, 0.060, 0.048), rod(p, elbow, hand, 0.048, 0.038), 0.02), 0.04)
    return d


def gloves(p, pose):
    return np.minimum(*[egg(p, hand, (0.045, 0.050, 0.050)) for hand in pose.hands])


def head(pose):
    return np.array(pose.upper(0, 0.02, 0.74))


def face(p, pose):
    at = head(pose)
    return join(egg(p, at, (0.080, 0.098, 0.120)), rod(p, at, pose.neck, 0.055), 0.03)


def helmet(p, pose):
    """The padded cap with ear cups that everybody wears on deck."""
    at = head(pose)
    cap = cut(
        egg(p, at + (0, -0.012, 0.035), (0.108, 0.128, 0.118)), egg(p, at + (0, 0.12, -0.05), (0.10, 0.12, 0.085)), 0.01
    )
    cups = [egg(p, at + (side * 0.100, 0, -0.005), (0.034, 0.050, 0.060)) for side in (-1, 1)]
    return join(cap, np.minimum(*cups), 0.01)


def goggles(p, pose):
    at = head(pose)
    return shared(
        egg(p, at + (0, -0.005, 0.050), (0.114, 0.136, 0.118)), np.abs(p[..., 2] - at[2] - 0.055) - 0.026, 0.01
    )


PARTS = {
    legs: 'trousers',
    boots: 'dark',
    shirt: 'shirt',
    gloves: 'dark',
    face: 'skin',
    helmet: 'shirt',
    goggles: 'dark',
}


class Crew:
    """Keeps one set of meshes for each pose; `put` sets a person anywhere on deck."""

    def __init__(self):
        self.paints = {name: principled(name + ' shirt', colour, 0.75) for name, colour in SHIRTS.items()}
        self.paints['trousers'] = principled('trousers', (0.030, 0.035, 0.055), 0.8)
        self.paints['skin'] = principled('face', (0.36, 0.21, 0.15), 0.6)
        self.paints['dark'] = principled('boots', (0.014, 0.014, 0.015), 0.5)
        self.figures = {}

    def figure(self, name, colour):
        """The parts' meshes in one pose and shirt."""
        if (name, colour) not in self.figures:
            pose, parts = POSES[name], []
            for shape, kind in PARTS.items():
                paint = self.paints[colour if kind == 'shirt' else kind]
                made = carve(
                    shape.__name__, lambda p, s=shape: s(p, pose), (-0.6, -0.6, -0.02), (0.6, 0.6, 1.9), FINE, paint, 2
                )
                parts.append(made.data)
                bpy.data.objects.remove(made)
            self.figures[name, colour] = parts
        return self.figures[name, colour]

    def put(self, place, colour, heading, pose='stand'):
        frame = Matrix.Translation(place) @ Matrix.Rotation(-math.radians(heading), 4, 'Z')
        for mesh in self.figure(pose, colour):
            add('person', mesh).matrix_world = frame
