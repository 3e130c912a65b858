"""The title's ship as still layers: the carrier with a jet at full power on her catapult under the dawn sky, and her
mirror image in the water. She is the game's own carrier, with finer paint, and carries the game's own jets."""

import math

import bpy
import cv2
import numpy as np
from mathutils import Matrix, Vector

from aircraft import jet
from carrier import deck, hull, island
from carrier.paint import FINE, paint_atlas
from carrier.painted import coated, surface
from carrier.parked import PARKED
from carrier.plan import DECK_Z, edge
from carrier.shell import Shell, face_uv, patches
from common import settings
from common.closeup import lathe
from common.layers import render_layer
from common.nodes import Graph
from common.scene import add, glowing, mesh, quality, reset
from title.camera import EYE, LENS, OVERSCAN, PITCH, SUN, YAW, axes
from title.crew import Crew
from title.sea import HULL_STEP, HULL_X, HULL_Y

FINER = 2.6  # the ship's paint has so many more pixels a metre than in the game
CATAPULT = (-10.0, 55.0)  # the launching jet, nose forward; the blast deflector behind her is part of the ship
GEAR = 2.02  # the jet's middle line above the deck
LAUNCH_CREW = [  # shirt, metres to the jet's right and forward, compass heading, pose
    ('yellow', -6.6, 9.5, 150, 'signal'),
    ('green', 4.6, 5.6, 250, 'kneel'),
    ('green', 6.6, 3.4, 270, 'fold'),
    ('red', -8.4, 5.5, 80, 'stand'),
    ('white', 6.8, -7.0, 300, 'signal'),
    ('green', -5.4, 1.0, 75, 'kneel'),
    ('yellow', 12.5, 13.0, 220, 'signal'),
    ('yellow', 8.2, -13.0, 320, 'stand'),
]
WINDOW_LIGHT = (1, 0.62, 0.30)


def ship():
    """The hull, the island and the deck; lamps and some of the island's windows are lit."""
    shell = Shell()
    hull.build(shell, aerials=False)  # they would cross the picture
    island.island(shell)
    island.deck_vehicles(shell)
    island.blast_deflector(shell)
    lit = {'lamp': ([], 0.7), 'glass': ([], 0.3)}
    faces = []
    for i, face in enumerate(shell.faces):
        on = face[2] == 'lamp' or face[2] == 'glass' and i * 7 % 11 < 3
        (lit[face[2]][0] if on else faces).append(face)
    for name, (panes, strength) in lit.items():
        ends = np.cumsum([0] + [len(f[0]) for f in panes])
        corners = [range(a, b) for a, b in zip(ends, ends[1:])]
        mesh(name, np.concatenate([f[0] for f in panes]), corners, glowing(name, WINDOW_LIGHT, strength), 0)
    width = 8192
    height, placed = patches(faces, lambda paint: FINER * FINE.get(paint, 6), width)
    coords = [face_uv(f, q, width, height) for f, q in zip(faces, placed)]
    paint = paint_atlas(faces, placed, (width, height), np.ones((height, width), np.float32))
    coated('ship', faces, coords, surface('title-ship', paint, 0.55, damp=True))
    top = deck.faces()
    coated('deck', top, [deck.uv(f[0]) for f in top], surface('title-deck', deck.paint(1), 0.52, damp=True))
    waterline(shell)


def waterline(shell):
    """Writes the hull's outline at the water as a mask for the sea."""
    low = [p[:2] for f in shell.faces if f[2] in ('hull', 'transom') for p in f[0] if p[2] < 2.1]
    outline = cv2.convexHull(np.array(low, np.float32))[:, 0]
    pixels = np.stack([(outline[:, 0] - HULL_X) / HULL_STEP, (HULL_Y - outline[:, 1]) / HULL_STEP], 1)
    mask = np.zeros((int(460 / HULL_STEP), int(200 / HULL_STEP)), np.uint8)
    cv2.fillConvexPoly(mask, pixels.round().astype(np.int32), 255)
    cv2.imwrite(settings.texture('title-waterline.png'), mask)


def jets():
    """One jet on the catapult, the others parked: instances of one collection."""
    before = set(bpy.data.objects)
    jet.build(down=1.0)
    group = bpy.data.collections.new('jet')
    for thing in set(bpy.data.objects) - before:
        group.objects.link(thing)
        bpy.context.scene.collection.objects.unlink(thing)
    ahead = [spot for spot in PARKED if not (spot[0] < 0 and spot[1] > 0)]  # none hides the launch
    for x, y, heading in [(*CATAPULT, 0), *ahead]:
        copy = add('jet')
        copy.instance_type, copy.instance_collection = 'COLLECTION', group
        copy.matrix_world = Matrix.Translation((x, y, DECK_Z + GEAR)) @ Matrix.Rotation(-math.radians(heading), 4, 'Z')


def flame(name, near, far, power, length=5.6):
    """Light that fades out along the part's own z."""
    m = bpy.data.materials.new(name)
    m.use_nodes = True
    m.node_tree.nodes.clear()
    g = Graph(m.node_tree)
    along = g.ramp(g('SeparateXYZ', 2, Vector=g('TexCoord', 'Object')), 0, length)
    light = g('Emission', Color=g.mix(near, far, along), Strength=power)
    clear = g('MapRange', Value=along, To_Min=0.35, To_Max=1.0)
    g('OutputMaterial', Surface=g('MixShader', Fac=clear, _1=light, _2=g('BsdfTransparent')))
    return m


def burner():
    """The launching jet's flame, and its light on the deflector and the deck."""
    x, y = CATAPULT
    nozzle = Matrix.Translation((x, y - 8.7, DECK_Z + GEAR)) @ Matrix.Rotation(math.radians(90), 4, 'X')
    shape = [(0.50, 0), (0.54, 0.5), (0.46, 1.6), (0.30, 3.2), (0.10, 5.0), (0, 5.6)]
    for size, glow in (
        (1.0, flame('flame', (1, 0.34, 0.09), (0.50, 0.16, 0.30), 1.5)),
        (0.55, flame('core', (1, 0.62, 0.30), (1, 0.36, 0.10), 3.6)),
    ):
        lathe(nozzle, [(r * size, z) for r, z in shape], (0, 0, 0), glow, sides=32)
    for behind, power in ((10.5, 900), (13.0, 500)):
        light = bpy.data.lights.new('burner', 'POINT')
        light.energy, light.color, light.shadow_soft_size = power, (1, 0.46, 0.16), 0.5
        add('burner', light).location = (x, y - behind, DECK_Z + GEAR + 0.1)


def crew():
    """Those who launch the jet, and everybody whom the game's carrier has on deck."""
    people, (x, y) = Crew(), CATAPULT
    for shirt, right, forward, heading, pose in LAUNCH_CREW:
        people.put((x + right, y + forward, DECK_Z), shirt, heading, pose)
    poses = ('stand', 'walk', 'fold', 'stand')
    for i, (px, py, shirt) in enumerate(island.crew()):
        people.put((px, py, DECK_Z), shirt, i * 73 % 360, poses[i % 4])


def edge_lights():
    """Small blue lamps along the bow and red ones on the mast."""
    blue, red = glowing('edge lamp', (0.2, 0.5, 1), 8), glowing('mast lamp', (1, 0.06, 0.03), 14)
    ball = [(0, -1), (0.8, -0.5), (1, 0), (0.8, 0.5), (0, 1)]
    spots = [((edge('p', y) + 0.5, y, DECK_Z + 0.3), blue, 0.12) for y in range(56, 165, 9)]
    spots += [((29.2, -61, 66.2), red, 0.35), ((29.2, -66, 51.5), red, 0.25)]
    for at, glow, radius in spots:
        lathe(Matrix(), [(r * radius, z * radius) for r, z in ball], at, glow, sides=12)


def dawn(scene):
    """The sky's own picture as light, and the low sun."""
    g = Graph(scene.world.node_tree)
    picture = g('TexEnvironment', settings={'image': bpy.data.images.load(settings.texture('title-sky.hdr'))})
    g.tree.links.new(picture, g.tree.nodes['Background'].inputs[0])
    light = bpy.data.lights.new('sun', 'SUN')
    light.energy, light.angle, light.color = 3.4, math.radians(1.2), (1, 0.60, 0.32)
    add('sun', light).rotation_euler = Vector(SUN).to_track_quat('Z', 'Y').to_euler()


def look(mirrored):
    """The clip's camera at rest, a little wider; `mirrored`: the same from under the water, for the reflection."""
    side = -1 if mirrored else 1
    right, up, ahead = axes(YAW, PITCH * side)
    data = bpy.data.cameras.new('camera')
    data.sensor_width, data.lens, data.clip_end = 36, 36 * LENS / OVERSCAN, 3000
    camera = add('camera', data)
    turn = np.stack([right, up, -ahead], 1).tolist()
    camera.matrix_world = Matrix([[*row, e] for row, e in zip(turn, EYE * (1, 1, side))] + [[0, 0, 0, 1]])
    bpy.context.scene.camera = camera


def build():
    scene = reset()
    ship()
    jets()
    burner()
    crew()
    edge_lights()
    dawn(scene)
    return scene


def render(width, samples):
    scene = build()
    for name, mirrored, part in (('ship', False, 1), ('mirror', True, 2)):
        size = width // part
        quality(scene, size, size * 9 // 16, samples // part, denoise=True)
        look(mirrored)
        light, depth = render_layer(scene, 'title-' + name)
        np.savez(settings.folder('title') / (name + '.npz'), light=light, depth=depth)
