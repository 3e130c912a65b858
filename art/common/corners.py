"""Finds the camera that sees a flat screen exactly on four given corners of the picture."""

import bpy
import numpy as np
from bpy_extras.object_utils import world_to_camera_view
from mathutils import Matrix, Vector
from scipy.optimize import minimize

from common.scene import add


def homography(width, height, corners):
    """The 3 x 3 matrix that takes a width x height box (origin top-left, y down) onto four corners."""
    rows = []
    for (x, y), (u, v) in zip(((0, 0), (width, 0), (width, height), (0, height)), corners):
        rows += [[x, y, 1, 0, 0, 0, -u * x, -u * y, -u], [0, 0, 0, x, y, 1, -v * x, -v * y, -v]]
    return np.linalg.svd(np.array(rows, float))[2][-1].reshape(3, 3)


def camera_for_quad(corners, picture, screen, screen_to_world):
    """Adds the camera that sees a flat screen exactly on `corners` (pixels, from top-left clockwise).

    picture: (width, height) in pixels; screen: the same in metres. screen_to_world takes the screen's own frame (origin
    top-left, x right, y down, z away from the viewer) into the world.
    """
    width, height = picture
    h = homography(*screen, corners)

    def pose(lens):
        f, cx, cy = lens
        m = np.linalg.inv(np.array([[f, 0, cx], [0, f, cy], [0, 0, 1.0]])) @ h
        return m / np.linalg.norm(m[:, 0]) * np.sign(m[2, 2])

    def fault(lens):
        """The screen's two axes must come out square to each other and equally long, the lens nearly centred."""
        m = pose(lens)
        off = (lens[1] - width / 2) ** 2 + (lens[2] - height / 2) ** 2
        return 1e8 * ((m[:, 0] @ m[:, 1]) ** 2 + (np.linalg.norm(m[:, 1]) - 1) ** 2) + 1e-6 * off

    careful = dict(maxiter=8000, maxfev=8000, xatol=1e-4, fatol=1e-13)
    lens = minimize(fault, (1.3 * width, width / 2, height / 2), method='Nelder-Mead', options=careful).x
    m = pose(lens)
    view = np.eye(4)
    view[:3, 0], view[:3, 1], view[:3, 2], view[:3, 3] = m[:, 0], m[:, 1], np.cross(m[:, 0], m[:, 1]), m[:, 2]
    view = np.diag([1, -1, -1, 1.0]) @ view  # to Blender's camera axes: y up, looking along -z
    data = bpy.data.cameras.new('camera')
    data.sensor_width, data.lens, data.clip_start = 36, lens[0] / width * 36, 0.01
    data.shift_x, data.shift_y = (width / 2 - lens[1]) / width, (lens[2] - height / 2) / width
    camera = add('camera', data)
    camera.matrix_world = screen_to_world @ Matrix(np.linalg.inv(view).tolist())
    bpy.context.scene.camera = camera
    return camera


def picture_point(point, picture):
    """Where a world point falls in the picture, in pixels."""
    scene = bpy.context.scene
    scene.render.resolution_x, scene.render.resolution_y = picture
    bpy.context.view_layer.update()
    p = world_to_camera_view(scene, scene.camera, Vector(point))
    return p.x * picture[0], (1 - p.y) * picture[1]


def check_corners(name, wanted, points, picture):
    """Stops when a screen does not stand where the game lays its pages."""
    off = max(abs(a - b) for p, w in zip(points, wanted) for a, b in zip(picture_point(p, picture), w))
    if off > 0.5:
        raise SystemExit('The corners of %s are %.1f pixels off' % (name, off))
