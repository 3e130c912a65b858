"""Stick and throttle, sculpted in decimetres."""

import math

import numpy as np
from mathutils import Matrix

from cockpit.layout import PANEL, local
from cockpit.switches import screw
from common.closeup import box, lathe
from common.sculpt import box as solid
from common.sculpt import carve, cut, egg, join, rod, turned


def hand_frame(x, y, lift, turn=0, tilt=0):
    """An upright frame (z up, y forward) at a picture point: for the grips."""
    return (
        Matrix.Translation(PANEL @ local(x, y, lift))
        @ Matrix.Rotation(math.radians(turn), 4, 'Z')
        @ Matrix.Rotation(math.radians(tilt), 4, 'X')
    )


def place_grip(thing, frame):
    thing.data.transform(Matrix.Scale(0.1, 4))  # not the object: its paint's grain would grow with it
    thing.matrix_world = frame


def stick(m):
    def grip(p):
        body = join(
            rod(p, (0, 0.04, -1.6), (0, 0, 0.1), 0.215, 0.235), egg(p, (0, -0.07, -0.35), (0.25, 0.25, 0.50)), 0.12
        )
        for z in (-0.05, -0.30, -0.55, -0.80):  # finger grooves at the front
            body = cut(body, egg(p, (0, 0.36, z), (0.34, 0.15, 0.105)), 0.07)
        head = solid(turned(p, (0, 0, 0.42), 'x', 28), (0, -0.02, 0.42), (0.30, 0.25, 0.24), 0.12)
        body = join(body, head, 0.10)
        seam = np.abs(p[..., 2] + 0.25 * p[..., 1] - 0.17) - 0.020  # where the head sits on the grip
        body = np.maximum(body, -np.maximum(seam, -(body + 0.030)))
        palm = egg(p, (0.02, -0.30, -0.46), (0.22, 0.24, 0.46))  # a ribbed rubber inlay in a frame
        body = np.maximum(body, -np.maximum(np.abs(palm) - 0.018, -(body + 0.030)))
        ribs = np.abs((p[..., 2] / 0.08) % 1 - 0.5) * 0.08 - 0.017
        body = np.maximum(body, -np.maximum(np.maximum(ribs, palm), -(body + 0.022)))
        return join(body, solid(p, (0.10, -0.03, -0.98), (0.42, 0.34, 0.050), 0.045), 0.10)

    frame = hand_frame(2338, 1235, 0.150, 14, -6)
    place_grip(carve('stick', grip, (-0.7, -0.7, -1.7), (0.7, 0.7, 0.9), 0.0075, m['grip'], 5), frame)
    face = (
        frame
        @ Matrix.Translation((0, -0.0005, 0.042))
        @ Matrix.Rotation(math.radians(28), 4, 'X')
        @ Matrix.Translation((0, 0, 0.0236))
    )
    hat = [(0, 0.0105), (0.0040, 0.0100), (0.0050, 0.0085), (0.0030, 0.0050), (0.0028, 0)]
    for x, y, kind in ((-0.013, 0.010, 'hatcap'), (0.013, 0.010, 'hatcap'), (0.013, -0.012, 'steel')):
        lathe(face, [(0, 0.0012), (0.0072, 0.0012), (0.0076, 0)], (x, y, 0), m['black'], sides=32)
        lathe(face, hat, (x, y, 0), m[kind], sides=32, ribs=8, depth=0.0004)
    lathe(face, [(0, 0.0048), (0.0050, 0.0045), (0.0058, 0.0036), (0.0058, 0)], (-0.013, -0.011, 0), m['red'], sides=36)
    for x, y in ((0, 0.0195), (-0.0235, 0), (0.0235, 0)):
        screw(face, x, y, m, 0.0014)


def throttle(m):
    """A handle across the hand with cut grips, a pod with the thumb's switches at its inner end, an arm below."""

    def grip(p):
        q = turned(p, (0, 0, 0), 'x', -14)
        body = join(
            solid(q, (-0.03, 0, 0), (0.37, 0.255, 0.215), 0.15), egg(q, (-0.05, -0.06, 0.08), (0.34, 0.22, 0.17)), 0.08
        )
        body = np.maximum(body, -np.maximum(np.abs(q[..., 2] + 0.07) - 0.012, -(body + 0.024)))  # the two halves' seam
        for x in np.linspace(-0.30, 0.20, 8):  # cuts across the crown, for the fingers' hold
            body = np.maximum(
                body, -np.maximum(np.maximum(np.abs(q[..., 0] - x) - 0.013, -(body + 0.030)), -0.02 - q[..., 2])
            )
        return join(body, solid(p, (-0.16, 0.12, -0.85), (0.12, 0.16, 0.75), 0.06), 0.10)

    def pod(p):
        q = turned(p, (0.40, 0, 0), 'x', -38)
        return solid(q, (0.41, 0, 0.01), (0.115, 0.29, 0.245), 0.075)

    frame = hand_frame(214, 1296, 0.150, -12, 0)
    place_grip(carve('throttle', grip, (-0.7, -0.6, -1.4), (0.6, 0.6, 0.5), 0.01, m['rubbergrip'], 5), frame)
    place_grip(carve('pod', pod, (0.1, -0.6, -0.6), (0.7, 0.6, 0.6), 0.01, m['grip'], 5), frame)
    face = (
        frame
        @ Matrix.Translation((0.041, 0, 0))
        @ Matrix.Rotation(math.radians(38), 4, 'X')
        @ Matrix.Translation((0, 0, 0.0252))
    )
    for x, y, kind in ((0, 0.017, 'hatcap'), (0, -0.003, 'steel')):
        lathe(face, [(0, 0.0012), (0.0070, 0.0012), (0.0074, 0)], (x, y, 0), m['black'], sides=32)
        lathe(
            face,
            [(0, 0.0085), (0.0040, 0.0082), (0.0048, 0.0070), (0.0030, 0.0040), (0.0028, 0)],
            (x, y, 0),
            m[kind],
            sides=32,
            ribs=8,
            depth=0.0004,
        )
    box(face, (0.0110, 0.0085, 0.0040), (0, -0.0195, 0.0008), m['red'], 0.0014)
    for x, y in ((-0.0082, 0.0258), (0.0082, 0.0258), (-0.0082, -0.0262), (0.0082, -0.0262)):
        screw(face, x, y, m, 0.0014)
