"""A small model at all its headings in one render: a view without perspective shows every copy alike, wherever it
stands."""

import math
import os

import bpy
import numpy as np
from mathutils import Matrix, Vector

from common import settings
from common.pictures import Pages, plain, read, save, shrink, write
from common.scene import add, game_camera, quality, reset, shoot, sky, sun
from common.settings import SUPER
from common.view import HEIGHT, NORTH, atlas_heading

ACROSS = 8  # copies a row


def light(height, strength):
    scene = reset()
    sky(scene, zenith=(0.24, 0.36, 0.58), horizon=(0.90, 0.95, 1.0), below=(0.27, 0.31, 0.33), strength=1.15)
    sun(height, strength, 2.5)
    return scene


def spread(thing, metres, pose, shown, count):
    """Copies of a model, heading after heading, each row farther back so that none shades another."""
    rows, copies = math.ceil(shown / ACROSS), []
    up, away = Vector((0, NORTH, HEIGHT)), Vector((0, HEIGHT, -NORTH))
    for k in range(shown):
        row, column = divmod(k, ACROSS)
        spot = Vector(((column + 0.5 - ACROSS / 2) * metres, 0, 0)) + up * (rows / 2 - row - 0.5) * metres
        spot += away * (rows - row) * metres * 3
        turn = Matrix.Rotation(-math.radians(atlas_heading(k, count)), 4, 'Z')
        copies.append(add('copy', thing.data))
        copies[-1].matrix_world = Matrix.Translation(spot) @ turn @ pose
    return copies


def headings(name, build, lit, side, scale, poses, shown=64, count=64, samples=32):
    """For each pose the frames of all `count` headings, each a square of `side` pixels about the model's origin.

    `build` makes the model, its nose on +y; `lit` holds the sun's height and strength. With `shown` 32 of 64 the model
    looks alike from both ends.
    """
    scene, rows, metres, out = None, math.ceil(shown / ACROSS), side / scale, []
    for number, pose in enumerate(poses):
        path = settings.frames('headings') / ('%s-%d.png' % (name, number))
        if not path.exists():
            if scene is None:
                scene, thing = light(*lit), build()
                thing.hide_render = True
                game_camera(max(ACROSS, rows) * metres, metres * 4 + 20).data.clip_end = 5000
                quality(scene, ACROSS * side * SUPER, rows * side * SUPER, settings.samples(samples))
            copies = spread(thing, metres, pose, shown, count)
            new = path.with_name('new-%d.png' % os.getpid())
            shoot(scene, new)
            new.replace(path)
            for copy in copies:
                bpy.data.objects.remove(copy)
        sheet = read(path)
        sheet = plain(shrink(sheet, (sheet.shape[1] // SUPER, sheet.shape[0] // SUPER), 0.4))
        corners = [(k // ACROSS * side, k % ACROSS * side) for k in range(shown)]
        frames = [sheet[y : y + side, x : x + side] for y, x in corners]
        out.append([frames[k % shown] for k in range(count)])
    return out


class HeadingPages(Pages):
    """Pages of such frames, where headings that look alike share one place."""

    def __init__(self):
        super().__init__(2048, 2048)

    def add_all(self, frames, anchor):
        rows = {}
        for frame in frames:
            if id(frame) not in rows:
                rows[id(frame)] = self.add(frame, anchor)
        return [rows[id(frame)] for frame in frames]

    def write(self, name, data):
        pages = self.pack()
        for i, page in enumerate(pages):
            save(np.ascontiguousarray(page), settings.game('sprites/%s-%d.png' % (name, i)))
        write(settings.game('sprites/%s-data.json' % name), dict(pages=len(pages), **data))
