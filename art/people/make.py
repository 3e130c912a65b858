"""The portraits of everybody who speaks on the radio."""

import os

import bpy
from mathutils import Vector
from PIL import Image

from common import settings
from common.layers import render_layer
from common.scene import add, quality, reset
from people import cast
from people.backdrops import backdrop
from people.finish import finish

SIZE = (600, 800)
HEAVIEST = 90_000  # bytes
MIDDLE, TALL, FAR = Vector((0, -0.6, 6.88)), 4.05, 17  # what the camera shows, in decimetres, and from how far

# Round lights, since square ones would show in the eyes: place, what they shine at, size, power, colour
RIM = (
    ((4.2, 3.8, 9.2), (0, -0.3, 7), 2.6, 620, (0.55, 0.75, 1.0)),
    ((-5.0, 3.6, 8), (0, -0.3, 6.5), 2.0, 260, (1, 0.70, 0.45)),
    ((-1.6, -14, 7.9), (0, -1, 7.2), 0.9, 60, (1, 0.95, 0.9)),  # a spark in the eyes
)
FRONT = {
    'lamp': (
        ((-4.2, -6.0, 10.0), (0, -1, 7.2), 2.6, 680, (1, 0.86, 0.70)),
        ((5, -7, 7.0), (0, -1, 7.0), 5, 90, (0.62, 0.78, 1)),
    ),
    'screens': (
        ((2.6, -5, 5.6), (0, -1, 7), 1.4, 62, (0.40, 0.85, 1.0)),
        ((-5.8, -3.4, 9.2), (0, -1, 7.2), 2.0, 620, (1, 0.84, 0.68)),
    ),
    'window': (
        ((-6, -5, 9.2), (0, -1, 7.1), 2.1, 860, (0.92, 0.96, 1.0)),
        ((5, -7, 7.0), (0, -1, 7.0), 5, 110, (1, 0.86, 0.70)),
    ),
    'night': (
        ((-4.2, -6.0, 9.5), (0, -1, 7.2), 2.4, 520, (0.70, 0.84, 1)),
        ((3.5, -5, 5.2), (0, -1, 7.0), 1.5, 110, (1, 0.60, 0.32)),
    ),
}
LIT_BY = dict(magic='screens', daver='window', paddles='window', tower='window', survivor='night')  # others: a lamp


def aim(thing, at, place):
    thing.location = place
    thing.rotation_euler = (Vector(place) - Vector(at)).to_track_quat('Z', 'Y').to_euler()


def stage(scene, lit_by):
    for place, at, size, power, colour in (*FRONT[lit_by], *RIM):
        lamp = bpy.data.lights.new('light', 'AREA')
        lamp.shape, lamp.energy, lamp.size, lamp.color = 'DISK', power, size, colour
        aim(add('light', lamp), at, place)
    lens = bpy.data.cameras.new('camera')
    lens.sensor_fit, lens.sensor_height, lens.lens, lens.clip_end = 'VERTICAL', 24, 24 * FAR / TALL, 500
    scene.camera = add('camera', lens)
    aim(scene.camera, MIDDLE, MIDDLE + Vector((0, -FAR, 0.15)))
    room = scene.world.node_tree.nodes['Background'].inputs
    room['Color'].default_value, room['Strength'].default_value = (0.30, 0.38, 0.5, 1), 0.18


def save(picture, path):
    """As fine as the size allows."""
    image = Image.fromarray((picture * 255 + 0.5).astype('uint8'))
    for fineness in range(90, 60, -2):
        image.save(path, quality=fineness, optimize=True, progressive=True, subsampling=0 if fineness > 84 else 2)
        if os.path.getsize(path) < HEAVIEST:
            return


def make(speaker):
    scene = reset()
    getattr(cast, speaker)()
    stage(scene, LIT_BY.get(speaker, 'lamp'))
    quality(scene, *SIZE, settings.samples(100), denoise=True)
    scene.render.resolution_percentage = 50 if settings.DRAFT else 100
    scene.cycles.max_bounces, scene.cycles.glossy_bounces, scene.cycles.transparent_max_bounces = 6, 3, 12
    light, _ = render_layer(scene, 'portrait-' + speaker)
    picture = finish(light, backdrop(speaker, *light.shape[:2]), broadcast=speaker == 'kaval')
    save(picture, settings.game('images/portraits/%s.jpg' % speaker))
