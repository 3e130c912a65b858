"""Where everything in the cockpit stands: laid out in pixels of the picture, so that screens and keys fall exactly where
the game draws its own pages over them."""

import math

import bpy
import numpy as np
from mathutils import Matrix, Vector

from common.corners import homography

PICTURE = (2560, 1440)


def px(*corners):
    return [(x * PICTURE[0], y * PICTURE[1]) for x, y in corners]


DISPLAY = px((0.16661, 0.20515), (0.83339, 0.20515), (0.83002, 0.6625), (0.16998, 0.6625))
HSI = px((0.5391, 0.86072), (0.6145, 0.86072), (0.61416, 0.99321), (0.53898, 0.99321))
KEYS = px((0.39623, 0.76274), (0.60377, 0.76274), (0.60369, 0.79739), (0.39631, 0.79739))
ROCKER = px((0.3570, 0.7549), (0.3691, 0.7549), (0.3691, 0.7972), (0.3570, 0.7972))
SHIELD = px((-0.40655, 0.93312), (0.05309, 0.0944), (0.94691, 0.0944), (1.40655, 0.93312))
WIDE = 0.520  # the display's width in metres
SIZE = (WIDE, WIDE * 620 / 1600)
LEAN = math.radians(18)  # the panel leans back; the eye then looks 20 degrees down
PANEL = Matrix(
    (
        (1, 0, 0, -WIDE / 2),
        (0, math.sin(LEAN), -math.cos(LEAN), 0),
        (0, math.cos(LEAN), math.sin(LEAN), 1),
        (0, 0, 0, 1),
    )
)
TO_PANEL = np.linalg.inv(homography(*SIZE, DISPLAY))


def eye():
    """The camera's place in the panel's frame (x right, y up, z towards the eye)."""
    return PANEL.inverted() @ bpy.context.scene.camera.matrix_world.translation


def local(x, y, lift=0.0):
    """The point of the panel's frame that shows at pixel (x, y), `lift` metres above the panel."""
    u, v, w = TO_PANEL @ np.array([x, y, 1.0])
    at = eye()
    return at + (Vector((u / w, -v / w, 0)) - at) * (1 - lift / at.z)


def spot(x, y, lift=0.0):
    return PANEL @ Matrix.Translation(local(x, y, lift))


def span(x0, y0, x1, y1, lift=0.0):
    """A rectangle given in picture px: its middle's frame, its width and height in metres."""
    a, b = local(x0, y0, lift), local(x1, y1, lift)
    return PANEL @ Matrix.Translation((a + b) / 2), b.x - a.x, a.y - b.y


def quad_span(corners):
    return span(*corners[0], *corners[2])
