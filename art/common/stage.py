"""The game's light and camera for what stands on land or lies in the sea, and the two renders that make a frame: the
thing itself on clear film, and the shade it throws on the ground."""

import math
import os

import bpy
import cv2
import numpy as np
from mathutils import Vector

from common import settings
from common.pictures import plain, read, shrink
from common.scene import aim, flat, game_camera, principled, quality, reset, shoot, sky, sun
from common.settings import SUPER
from common.view import HEIGHT, LAND_SUN, NORTH, SEA_SUN, SUN_AZIMUTH, turned

MARGIN = 3  # clear pixels round each frame


def bounds(points, compass, scale, shadow=None, margin=MARGIN):
    """Size and anchor, in pixels, of the frame that holds the turned points; `shadow`: with the shade they throw, or
    ('only') that alone."""
    p = turned(points, compass)
    if shadow:
        reach = np.maximum(p[:, 2:], 0) / math.tan(math.radians(LAND_SUN))
        fallen = np.c_[p[:, :2] - reach * (math.cos(SUN_AZIMUTH), -math.sin(SUN_AZIMUTH)), np.zeros(len(p))]
        p = fallen if shadow == 'only' else np.r_[p, fallen]
    x, y = p[:, 0] * scale, -(p[:, 1] * NORTH + p[:, 2] * HEIGHT) * scale
    left, top = math.ceil(-x.min()) + margin, math.ceil(-y.min()) + margin
    return (left + math.ceil(x.max()) + margin, top + math.ceil(y.max()) + margin), (left, top)


class Stage:
    """Put a model into `scene`, turn it, and take its frames."""

    def __init__(self, scale, land=True, samples=28, depth=0.6):
        self.scale, self.samples, self.depth = scale, settings.samples(samples), depth
        self.scene = reset()
        below, height, strength = ((0.26, 0.25, 0.20), LAND_SUN, 5.5) if land else ((0.22, 0.30, 0.33), SEA_SUN, 4.5)
        sky(self.scene, below=below)
        sun(height, strength)
        self.camera = game_camera(20, 300)
        quality(self.scene, 8, 8, self.samples)
        self.scene.cycles.use_adaptive_sampling, self.scene.cycles.adaptive_threshold = True, 0.03
        self.ground = flat('ground', principled('ground', (0.3, 0.295, 0.27), 1))
        if not land:  # nothing under water is darkened by the surface above it
            self.ground.visible_shadow = self.ground.visible_diffuse = self.ground.visible_glossy = False
        self.bare = float(np.median(self.shoot((16, 16), (8, 8), ground=True)[..., 0]))

    def shoot(self, size, anchor, ground):
        """One render. Things whose name begins with 'shade' are never seen: they only throw shade. Those that begin
        with 'paint' lie flat on the ground and throw none."""
        render, size_factor = self.scene.render, 1 if ground else SUPER  # shade is soft and needs no more
        render.resolution_x, render.resolution_y = (round(side * size_factor) for side in size)
        is_rough = settings.DRAFT and max(size) > 1000  # a large picture's draft is rendered small and stretched
        render.resolution_percentage = 25 if is_rough else 100
        aim(self.camera, size, anchor, self.scale)
        seen = []
        for thing in self.scene.objects:
            if thing.type == 'MESH':
                thing.hide_render = ground and thing.name.startswith('paint')
                thing.visible_camera = (thing is self.ground) == ground and not thing.name.startswith('shade')
                if thing.visible_camera:
                    seen.append(thing)
        self.keep_to(None if ground else seen, size, anchor)
        self.scene.cycles.samples = self.samples * (2 if ground else 1)
        path = settings.folder('passes') / ('%d.png' % os.getpid())
        shoot(self.scene, path)
        picture = read(path)
        path.unlink()
        return cv2.resize(picture, (render.resolution_x, render.resolution_y)) if is_rough else picture

    def keep_to(self, things, size, anchor):
        """Renders no more than the rectangle round the things: half of an even frame is empty."""
        render = self.scene.render
        render.use_border = bool(things)
        if not things:
            return
        bpy.context.view_layer.update()
        corners = np.array([tuple(t.matrix_world @ Vector(c)) for t in things for c in t.bound_box])
        x = (anchor[0] + corners[:, 0] * self.scale) / size[0]
        y = 1 - (anchor[1] - (corners[:, 1] * NORTH + corners[:, 2] * HEIGHT) * self.scale) / size[1]
        render.border_min_x, render.border_max_x = max(0, x.min() - 0.01), min(1, x.max() + 0.01)
        render.border_min_y, render.border_max_y = max(0, y.min() - 0.01), min(1, y.max() + 0.01)

    def shade(self, size, anchor):
        """How much of the ground's light the things take away, as the opacity of a black shadow."""
        light = cv2.medianBlur(np.ascontiguousarray(self.shoot(size, anchor, True)[..., 0]), 3)
        dark = np.clip((1 - cv2.GaussianBlur(light, (0, 0), 0.6) / self.bare) * 1.2 - 0.03, 0, 0.8)
        width, height = size
        x, y = (np.minimum(np.arange(n), np.arange(n)[::-1]) / MARGIN for n in (width, height))
        return dark * self.depth * np.minimum(1, np.minimum(y[:, None], x[None]))  # no shadow ends in a straight line

    def frame(self, size, anchor, shadow=True):
        """The finished frame: reduced, sharpened, standing on its own shade."""
        picture = shrink(self.shoot(size, anchor, False), size)
        if shadow:
            picture[..., 3] += (1 - picture[..., 3]) * self.shade(size, anchor)
        return plain(picture)
