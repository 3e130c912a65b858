"""The title's clip: the still layers of the ship before a moving sky and sea, drawn frame by frame and encoded."""

import subprocess
from multiprocessing import Pool

import cv2
import numpy as np

from common import settings
from title.camera import LENS, LOOP, OVERSCAN, PITCH, YAW, axes, camera, rays
from title.sea import Sea
from title.sky import sky
from title.steam import steam

SHIP_FILL = 1.7  # the ship is shown this much brighter than the sky behind it: a camera's fill


def film(color, exposure=0.62):
    """Linear light to a picture: a filmic curve, a little more contrast and warmth. Grain finer than one step of
    brightness keeps the clear sky from falling into bands."""
    x = np.maximum(color * exposure, 0)
    y = x * (2.51 * x + 0.03) / (x * (2.43 * x + 0.59) + 0.14)
    grain = np.random.default_rng(1).random(y.shape[:2], np.float32)[..., None]
    return np.clip(np.clip(y, 0, 1) ** (1 / 2.2) * 255 + grain, 0, 255).astype(np.uint8)


class Scene:
    """Everything a frame needs, prepared once: the waves, and the ship's still layers."""

    def __init__(self, width):
        self.width, self.height, self.sea = width, width * 9 // 16, Sea()
        layers = {name: np.load(settings.OUT / 'title' / (name + '.npz')) for name in ('ship', 'mirror')}
        self.ship, self.depth = layers['ship']['light'], layers['ship']['depth']
        self.mirror = np.ascontiguousarray(layers['mirror']['light'][::-1])

    def still_point(self, d):
        """Where directions fall in the ship's still layers: the camera only turns and zooms, so this is exact."""
        right, up, ahead = axes(YAW, PITCH).astype(np.float32)
        z = np.maximum(d @ ahead, 1e-3)
        h, w = self.ship.shape[:2]
        scale = LENS / OVERSCAN * w
        return w / 2 + d @ right / z * scale - 0.5, h / 2 - d @ up / z * scale - 0.5

    def mirrored(self, water):
        """Gives the ship's image in the water, shaken by the waves: up and down most."""
        u, v = ((a + 0.5) * self.mirror.shape[1] / self.ship.shape[1] - 0.5 for a in self.still_point(water))
        size, ahead = self.mirror.shape[1] / 1920, axes(YAW, PITCH)[2]

        def image(slope_x, slope_y, away):
            near = size * np.clip(110 / away, 0.12, 1)
            rise = (slope_x * ahead[0] + slope_y * ahead[1]) * 520 * near
            side = (slope_x * ahead[1] - slope_y * ahead[0]) * 130 * near
            return cv2.remap(self.mirror, u + side, v + rise, cv2.INTER_LINEAR, borderMode=cv2.BORDER_CONSTANT)

        return image

    def frame(self, t):
        """The picture at a moment of the loop, in linear light."""
        d = rays(self.width, self.height, camera(t))
        u, v = self.still_point(d)
        ship = cv2.remap(self.ship, u, v, cv2.INTER_AREA, borderMode=cv2.BORDER_CONSTANT)
        depth = cv2.remap(self.depth, u[::2, ::2], v[::2, ::2], cv2.INTER_NEAREST, borderMode=cv2.BORDER_REPLICATE)
        horizon = int(np.argmax(d[:, self.width // 2, 2] < -0.0006))
        color = np.zeros_like(d)
        color[:horizon] = sky(d[:horizon])
        for rows in seen_rows(ship[..., 3], horizon):
            color[rows] = self.sea.shade(d[rows], t, self.mirrored(d[rows]))
        return steam(color * (1 - ship[..., 3:]) + ship[..., :3] * SHIP_FILL, t, camera(t), depth)


def seen_rows(cover, horizon):
    """The runs of rows below the horizon in which water shows: the deck hides the others wholly."""
    open_ = np.concatenate([[False], (cover[horizon:] < 0.999).any(1), [False]])
    edges = np.flatnonzero(open_[1:] != open_[:-1]) + horizon
    return [slice(max(horizon, a - 1), b + 1) for a, b in zip(edges[::2], edges[1::2])]  # never a single row


def still(width, path, t=0.0):
    """One moment, drawn at twice its size."""
    picture = cv2.resize(film(Scene(width * 2).frame(t)), (width, width * 9 // 16), interpolation=cv2.INTER_AREA)
    cv2.imwrite(path, picture[..., ::-1])


def draw_part(job):
    """Draws every n-th frame of the clip."""
    part, parts, width, rate, folder = job
    scene = Scene(width)
    for i in range(part, int(LOOP * rate), parts):
        picture = film(scene.frame(i / rate))[..., ::-1]
        cv2.imwrite('%s/%04d.jpg' % (folder, i), picture, [cv2.IMWRITE_JPEG_QUALITY, 97])


VP9 = '-c:v libvpx-vp9 -b:v 0 -crf 36 -row-mt 1 -cpu-used 3 -g 300'
H264 = '-c:v libx264 -crf 25 -preset slow -movflags +faststart'


def clip(width, rate):
    """The whole loop, as the two files that the menu can play."""
    folder, count = settings.frames('title'), settings.THREADS
    with Pool(count) as pool:
        pool.map(draw_part, [(i, count, width, rate, folder) for i in range(count)])
    frames = f'ffmpeg -y -v error -framerate {rate} -i {folder}/%04d.jpg -an -pix_fmt yuv420p -threads {count}'
    for name, codec in (('menu-loop.webm', VP9), ('menu-loop.mp4', H264)):
        subprocess.run([*frames.split(), *codec.split(), settings.game('videos/' + name)], check=True)
