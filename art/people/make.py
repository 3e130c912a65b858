"""The portraits of everybody who speaks on the radio."""

import os

import bpy
from mathutils import Vector
from PIL import Image

from common import settings
from common.layers import render_layer
from common.scene import add, quality, reset
from people.backdrops import LOOK
from people.cast import CAST
from people.finish import finish

SIZE = (600, 800)
HEAVIEST = 90_000  # bytes


def aim(thing, at):
    thing.rotation_euler = (thing.location - Vector(at)).to_track_quat('Z', 'Y').to_euler()


def area(at, target, size, power, colour):
    """A round light: square ones would show in the eyes."""
    light = bpy.data.lights.new('light', 'AREA')
    light.shape, light.energy, light.size, light.color = 'DISK', power, size, colour
    thing = add('light', light)
    thing.location = at
    aim(thing, target)
    return thing


def stage(
    height=4.05,
    at=(0, -0.6, 6.88),
    dist=17,
    key=1.0,
    rim=(0.55, 0.75, 1.0),
    warm=(1, 0.86, 0.70),
    screen=False,
    window=False,
    night=False,
):
    """Camera and lights round the bust: a warm key, a cold rim; the light of screens, a window or the night instead."""
    scene = bpy.context.scene
    c = bpy.data.cameras.new('c')
    o = bpy.data.objects.new('c', c)
    scene.collection.objects.link(o)
    o.location = (at[0], at[1] - dist, at[2] + 0.15)
    aim(o, at)
    c.sensor_fit = 'VERTICAL'
    c.sensor_height = 24
    c.lens = 24 * dist / height
    c.clip_end = 500
    scene.camera = o
    if screen:
        area((2.6, -5, 5.6), (0, -1, 7), 1.4, 62, (0.40, 0.85, 1.0))
        area((-5.8, -3.4, 9.2), (0, -1, 7.2), 2.0, 620, (1, 0.84, 0.68))
    elif window:
        area((-6, -5, 9.2), (0, -1, 7.1), 2.1, 860, (0.92, 0.96, 1.0))
        area((5, -7, 7.0), (0, -1, 7.0), 5, 110, (1, 0.86, 0.70))
    elif night:
        area((-4.2, -6.0, 9.5), (0, -1, 7.2), 2.4, 520, (0.70, 0.84, 1))
        area((3.5, -5, 5.2), (0, -1, 7.0), 1.5, 110, (1, 0.60, 0.32))
    else:
        area((-4.2, -6.0, 10.0), (0, -1, 7.2), 2.6, 680 * key, warm)
        area((5, -7, 7.0), (0, -1, 7.0), 5, 90, (0.62, 0.78, 1))
    area((4.2, 3.8, 9.2), (0, -0.3, 7), 2.6, 620, rim)
    area((-5.0, 3.6, 8), (0, -0.3, 6.5), 2.0, 260, (1, 0.70, 0.45))
    area((-1.6, -14, 7.9), (0, -1, 7.2), 0.9, 60, (1, 0.95, 0.9))
    w = bpy.data.worlds.new('w')
    scene.world = w
    w.use_nodes = True
    b = w.node_tree.nodes['Background']
    b.inputs[0].default_value = (0.30, 0.38, 0.5, 1)
    b.inputs[1].default_value = 0.18


def save(picture, path):
    """As fine as the size allows."""
    image = Image.fromarray((picture * 255 + 0.5).astype('uint8'))
    for quality_ in range(90, 60, -2):
        image.save(path, quality=quality_, optimize=True, progressive=True, subsampling=0 if quality_ > 84 else 2)
        if os.path.getsize(path) < HEAVIEST:
            return


def make(speaker):
    scene = reset()
    CAST[speaker](stage)
    quality(scene, *SIZE, settings.samples(100), denoise=True)
    scene.cycles.max_bounces, scene.cycles.glossy_bounces, scene.cycles.transparent_max_bounces = 6, 3, 12
    light, _ = render_layer(scene, 'portrait-' + speaker)
    save(finish(light, LOOK.get(speaker, {})), settings.game('images/portraits/%s.jpg' % speaker))
