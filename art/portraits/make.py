"""Portraits of the enemy's road vehicles for the squadron's wiki, parked on a track before a wood.

Their sprites are too small to be looked at from so near.
"""

import math

import bpy
import numpy as np
from mathutils import Vector

from common import settings
from common.closeup import photograph
from common.model import Model
from common.nodes import Graph
from common.scene import add, flat, principled, quality, reset, sky, sun
from compounds import vehicles  # noqa: F401  they register their kinds
from compounds.kinds import KINDS, make_hull
from hulls import tank
from town.plants import UP, Plant
from town.trees import town_tree

WIDTH, HEIGHT, SAMPLES = 960, 540, 14  # the denoiser does the rest
EDGE = 0.018  # metres of worn paint along an edge: it is seen from nearby
LENS = 90  # mm: as from the other side of a field
TRACK = 1.9  # metres of bare earth to either side of its middle

# Kind; where its front and its turret look, degrees from the camera to the picture's left; how many metres the picture is
# wide, and how high its middle
PICTURES = {
    'e_jeep': ('jeep', 38, 20, 9.2, 1.2),
    'e_apc': ('apc', 38, 25, 11.4, 1.35),
    'e_gun_truck': ('gun_truck', 42, 62, 10.6, 1.75),
    'e_supply_truck': ('supply_truck', 38, 0, 10.6, 1.6),
    'e_sam_truck': ('sam_truck', 44, 70, 10.8, 1.9),
    'e_sam_site': ('sam_truck', -50, -24, 10.8, 1.9),
    'e_tank': ('tank', 36, 24, 12.2, 1.3),
}


def vehicle(kind, turn, look):
    """Its front looks to -y before it is turned."""
    if kind == 'tank':
        parts = [tank.tank(), tank.turret_model()]
        for part, angle in zip(parts, (turn, look)):
            part.build(kind, EDGE).rotation_euler.z = math.pi - math.radians(angle)
        return
    entry = KINDS[kind]
    hull = make_hull(kind).build(kind, EDGE)
    hull.rotation_euler.z = -math.radians(turn)
    if 'turret' in entry:
        turret = Model(7)
        entry['turret'](turret)
        mount = turret.build(kind + ' turret', EDGE)
        mount.parent, mount.location = hull, entry['pivot']
        mount.rotation_euler.z = math.radians(turn - look)


def meadow(turn):
    """Grass over earth, with the track along which the vehicle stands."""
    m = principled('meadow', (0.1, 0.1, 0.03), 1)
    g = Graph(m.node_tree)
    place = g('TexCoord', 'Object')
    along = g('Mapping', Vector=place, Rotation=(0, 0, math.radians(turn)))
    fine, broad = g('TexNoise', Vector=place, Scale=9, Detail=8), g('TexNoise', Vector=place, Scale=0.35, Detail=4)
    across = g.math('ABSOLUTE', g('SeparateXYZ', 'X', Vector=along), 0)
    bare = g.ramp(g.math('ADD', across, fine), TRACK + 1.0, TRACK - 0.2)
    grass = g.mix((0.05, 0.09, 0.016), (0.135, 0.15, 0.035), broad)
    earth = g.mix((0.13, 0.095, 0.055), (0.27, 0.21, 0.135), fine)
    g.surface(Base_Color=g.mix(grass, earth, bare), Normal=g('Bump', Strength=0.6, Distance=0.08, Height=fine))
    return flat('meadow', m)


def blades(turn, reach, seed=3):
    """Grass round the vehicle, but not on the track."""
    p = Plant(seed)
    r = p.random
    spots = r.normal(0, reach, (110_000, 2))
    a = math.radians(turn)
    across = np.abs(spots[:, 0] * math.cos(a) - spots[:, 1] * math.sin(a))
    spots = spots[across > TRACK + r.normal(0.1, 0.35, len(spots))]
    n = len(spots)
    tall = r.uniform(0.04, 0.15, n) * (1 + 0.7 * np.sin(spots[:, 0] * 0.9) * np.sin(spots[:, 1] * 0.7))
    places = np.column_stack([spots, tall * 0.8])
    colours = p.dress(n, (0.085, 0.125, 0.03), 0.25, (0.27, 0.24, 0.10), 0.22)
    p.leaves(places, np.tile(UP, (n, 1)), tall, colours, UP + r.normal(0, 0.32, (n, 3)), 0.11)
    p.build('grass')


def wood(seed=5):
    """The edge of a wood behind it all."""
    r = np.random.default_rng(seed)
    kinds = [town_tree(name).build(name) for name in ('Tree3', 'Tree3', 'Tree4', 'Tree1')]
    for i, x in enumerate(np.linspace(-34, 34, 30)):
        tree = add('tree', kinds[int(r.integers(len(kinds)))].data)
        tree.location = (x + r.normal(0, 1.2), 38 + r.uniform(0, 16) + 3 * (i % 2), 0)
        tree.rotation_euler.z, tree.scale = r.uniform(0, 6.3), (r.uniform(0.75, 1.15),) * 3
    for kind in kinds:
        kind.hide_render = True


def camera(wide, high):
    """From a little above, so that the vehicle fills the picture; what lies behind is out of focus."""
    data = bpy.data.cameras.new('camera')
    data.lens, data.clip_end = LENS, 500
    aim, away = Vector((0, 0, high)), wide * LENS / data.sensor_width
    eye = add('camera', data)
    eye.location = aim + away * Vector((0, -math.cos(math.radians(11)), math.sin(math.radians(11))))
    eye.rotation_euler = (eye.location - aim).to_track_quat('Z', 'Y').to_euler()
    data.dof.use_dof, data.dof.focus_distance, data.dof.aperture_fstop = True, away - wide / 7, 0.45
    bpy.context.scene.camera = eye


def make(key):
    kind, turn, look, wide, high = PICTURES[key]
    scene = reset()
    quality(scene, WIDTH, HEIGHT, settings.samples(SAMPLES), clear=False, denoise=True, look=('Standard', 'None', 0.25))
    sky(scene, strength=0.7)
    light = sun(40, 6.0, soft=1.0)
    light.rotation_euler = Vector((-0.75, -0.62, 0.72)).to_track_quat('Z', 'Y').to_euler()
    vehicle(kind, turn, look)
    meadow(turn)
    blades(turn, wide * 0.8)
    wood()
    camera(wide, high)
    photograph(scene, key).convert('RGB').save(settings.game('images/wiki/%s.jpg' % key), quality=84, optimize=True)
