"""Winter: snow laid over the summer's finished frames, on whatever of a model faces the sky."""

import cv2
import numpy as np

from common.tiling import step
from common.view import HEIGHT, NORTH, turned

LIT, SHADED = np.array([236.0, 241, 248]), np.array([138.0, 155, 184])
FINE = 2  # drawn so many times larger


class Roofs:
    """What the camera sees of a model: how much of each pixel lies under snow, and which paint is beneath."""

    def __init__(self, size, anchor, scale):
        width, height = (side * FINE for side in size)
        self.anchor, self.scale = np.array(anchor) * FINE, scale * FINE
        self.near = np.full((height, width), -np.inf)
        self.cover, self.paint = np.zeros((height, width), np.float32), np.zeros((height, width), np.int16)

    def draw(self, corners, paint):
        """One face, unless something nearer is there already."""
        normal = np.cross(corners, np.roll(corners, -1, 0)).sum(0)
        towards = normal @ (0, -HEIGHT, NORTH)
        length = np.linalg.norm(normal)
        if towards <= 1e-6 * length or not length:
            return
        x, y = corners[:, 0], -(corners[:, 1] * NORTH + corners[:, 2] * HEIGHT)
        place = np.c_[x, y] * self.scale + self.anchor
        left, top = np.maximum(np.floor(place.min(0)).astype(int), 0)
        right, bottom = np.minimum(np.ceil(place.max(0)).astype(int) + 1, self.near.shape[::-1])
        if right <= left or bottom <= top:
            return
        inside = np.zeros((bottom - top, right - left), np.uint8)
        cv2.fillPoly(inside, [np.round((place - (left, top)) * 16).astype(np.int32)], 1, cv2.LINE_8, 4)
        # How near the face is at a pixel: it lies in a plane, so that grows evenly to the right and down.
        near = corners[0] @ (0, -HEIGHT, NORTH)
        right_by, down_by = -normal[0] / towards, normal @ (0, NORTH, HEIGHT) / towards
        xs = (np.arange(left, right) - place[0, 0]) / self.scale
        ys = (np.arange(top, bottom) - place[0, 1]) / self.scale
        depth = near + right_by * xs[None] + down_by * ys[:, None]
        window = slice(top, bottom), slice(left, right)
        seen = (inside > 0) & (depth > self.near[window])
        self.near[window][seen] = depth[seen]
        self.cover[window][seen] = step(0.45, 0.75, normal[2] / length)
        self.paint[window][seen] = paint


def frosted(frame):
    """A bare tree's frame, as bytes: the light catches the snow along its twigs."""
    colour = frame[..., :3].astype(float)
    share = 0.6 * step(45, 130, colour.mean(2))[..., None]
    return np.dstack([colour + (LIT - colour) * share, frame[..., 3]]).astype(np.uint8)


def lying(frame, faces, anchor, scale):
    """The snow on a whole frame: how much of each pixel it covers, and how much light falls on it. `faces` are pairs of
    corners, as the camera has them, and a paint. The shadows on a roof stay: they are where it is darker than most of
    its paint."""
    roofs = Roofs(frame.shape[1::-1], anchor, scale)
    faces = list(faces)
    paints = sorted({paint for _, paint in faces})
    for corners, paint in faces:
        roofs.draw(corners, paints.index(paint))
    cover = cv2.resize(roofs.cover, frame.shape[1::-1], interpolation=cv2.INTER_AREA)
    paint = roofs.paint[::FINE, ::FINE]
    tone = frame[..., :3].mean(2)
    light = np.ones(tone.shape)
    for i in range(len(paints)):
        own = (paint == i) & (cover > 0.9) & (frame[..., 3] > 250)
        if own.any():
            light[paint == i] = tone[paint == i] / max(np.percentile(tone[own], 70), 1)
    return cover, step(0.35, 0.95, light)


def snowed(frame, model, anchor, compass, scale):
    """A whole frame of the model, as bytes, with its snow."""
    turns = ((turned(piece.points, compass), piece) for piece in model.pieces)
    faces = ((points[list(face)], piece.paint) for points, piece in turns for face in piece.faces)
    cover, light = lying(frame, faces, anchor, scale)
    colour = frame[..., :3].astype(float)
    mixed = colour + (SHADED + (LIT - SHADED) * light[..., None] - colour) * 0.94 * cover[..., None]
    return np.dstack([np.clip(mixed, 0, 255), frame[..., 3]]).astype(np.uint8)
