"""Renders an aircraft sheet's frames and packs them."""

import importlib
import os

import bpy
from mathutils import Matrix

from aircraft.pack import pack
from aircraft.sheets import PX, SHEETS, heading
from common import settings
from common.scene import add, game_camera, math, quality, reset, shoot, sky, sun
from common.settings import SUPER
from common.view import SEA_SUN

SAMPLES = 32


def stage(sheet, parts):
    """The game's light and camera with one aircraft on stage; gives the scene and the aircraft's root."""
    scene = reset()
    importlib.import_module(sheet.model).build(**parts)
    made = list(bpy.data.objects)
    root = add('aircraft')
    for thing in made:
        thing.parent = root
    sky(scene, zenith=(0.24, 0.36, 0.58), horizon=(0.90, 0.95, 1.0), below=(0.27, 0.31, 0.33), strength=1.2)
    sun(SEA_SUN, 4.4, 3.5)
    game_camera(sheet.frame / PX)
    quality(scene, SUPER * sheet.frame, SUPER * sheet.frame, settings.samples(SAMPLES))
    return scene, root


def place(root, compass, pitch, roll):
    turns = [Matrix.Rotation(math.radians(a), 4, axis) for a, axis in ((-compass, 'Z'), (pitch, 'X'), (roll, 'Y'))]
    root.matrix_world = turns[0] @ turns[1] @ turns[2]


def render(name):
    """Renders the missing frames; gives the files in the sheet's order."""
    sheet, folder, on_stage, files = SHEETS[name], settings.frames(name), None, []
    for key, pose in sheet.sets.items():
        for k in range(sheet.headings):
            drawn = settings.drawn(k, sheet.headings)
            path = folder / ('%s_%02d.png' % (key, drawn))
            files.append(path)
            if path.exists():
                continue
            if on_stage != pose['parts']:
                on_stage, (scene, root) = pose['parts'], stage(sheet, pose['parts'])
            place(root, heading(sheet, drawn), pose['pitch'], pose['roll'])
            new = folder / ('new-%d.png' % os.getpid())  # a frame broken off half-way must not count as finished
            shoot(scene, new)
            new.replace(path)
    return files


def make(name):
    sheet = SHEETS[name]
    pack(name, sheet, render(name), importlib.import_module(sheet.model).POINTS)
