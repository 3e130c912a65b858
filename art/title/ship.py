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
from common.closeup import box, lathe, painted, pipe
from common.layers import render_layer
from common.nodes import Graph
from common.scene import add, glowing, mesh, principled, quality, reset
from title.camera import EYE, LENS, OVERSCAN, PITCH, SUN, YAW, axes
from title.sea import HULL_STEP, HULL_X, HULL_Y

FINER = 2.6  # the ship's paint has so many more pixels a metre than in the game
CATAPULT = (-10.0, 55.0)  # the launching jet, nose forward; the blast deflector behind her is part of the ship
GEAR = 2.02  # the jet's middle line above the deck
SHIRTS = {
    'yellow': (0.62, 0.40, 0.03),
    'green': (0.03, 0.24, 0.09),
    'white': (0.62, 0.62, 0.60),
    'red': (0.42, 0.03, 0.02),
    'brown': (0.16, 0.09, 0.05),
    'blue': (0.03, 0.09, 0.32),
    'purple': (0.20, 0.05, 0.26),
}
LAUNCH_CREW = [  # shirt, metres to the jet's right and forward, compass heading, arm raised
    ('yellow', -6.6, 9.5, 250, True),
    ('green', 5.6, 6.0, 120, False),
    ('green', 6.3, 4.4, 100, False),
    ('red', -8.4, 5.5, 80, False),
    ('white', 6.4, -7.0, 300, False),
    ('green', -7.0, 1.0, 60, False),
    ('yellow', 12.5, 13.0, 220, True),
    ('yellow', 8.2, -13.0, 320, False),
]
WINDOW_LIGHT = (1, 0.62, 0.30)


def ship():
    """The hull, the island and the deck; lamps and some of the island's windows are lit."""
    shell = Shell()
    hull.build(shell, close=True)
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


def person(x, y, shirt, heading, pointing, trousers, helmet):
    """A figure some thirty pixels tall: legs, arms, vest and helmet."""
    at = Matrix.Translation((x, y, DECK_Z)) @ Matrix.Rotation(-math.radians(heading), 4, 'Z')
    for s in (-1, 1):
        raised = pointing and s > 0
        hand, elbow = ((0.34, 0.34, 1.62), 1.45) if raised else ((s * 0.36, 0.10, 0.88), 1.18)
        pipe(at, [(s * 0.13, 0.02 * s, 0), (s * 0.12, 0, 0.45), (s * 0.10, 0, 0.92)], 0.085, trousers)
        pipe(at, [(s * 0.20, 0, 1.42), (s * 0.33, 0.06, elbow), hand], 0.062, shirt)
    chest = [(0, 0.88), (0.17, 0.90), (0.20, 1.15), (0.22, 1.38), (0.14, 1.50), (0.06, 1.54), (0, 1.55)]
    lathe(at, chest, (0, 0, 0), shirt, sides=16)
    head = [(0, 1.52), (0.09, 1.56), (0.125, 1.66), (0.12, 1.76), (0.07, 1.83), (0, 1.84)]
    lathe(at, head, (0, 0, 0), helmet, sides=16)


def rafts():
    """The life-raft drums along the catwalks, with their bands and cradles."""
    shell = painted('raft', (0.40, 0.41, 0.41), 0.45, scale=1.4, dirt=0.3)
    band = principled('raft band', (0.06, 0.065, 0.07), 0.6)
    drum = [(0, 0), (0.40, 0.01), (0.47, 0.08), (0.47, 0.64), (0.49, 0.66), (0.49, 0.70), (0.47, 0.72), (0.47, 1.27)]
    drum += [(0.40, 1.34), (0, 1.35)]
    for x, y in hull.raft_places():
        if x < 0 and y > -60:  # the others are out of sight
            lathe(Matrix(), drum, (x, y + 1.35, 19.58), shell, (90, 0, 0), 28)
            for at in (0.3, 1.05):
                lathe(Matrix(), [(0.485, -0.03), (0.485, 0.03)], (x, y + at, 19.58), band, (90, 0, 0), 28)
                box(Matrix(), (1.02, 0.09, 0.5), (x, y + at, 19.12), band, 0.02)


def close_in_gun(x, y):
    """The gun on the port bow's platform: a white radar drum over the barrels, on its turning base."""
    white = painted('gun white', (0.34, 0.35, 0.35), 0.4, scale=1.2, dirt=0.3)
    grey = painted('gun grey', (0.11, 0.12, 0.13), 0.5, scale=2, dirt=0.3)
    dark = principled('gun dark', (0.02, 0.021, 0.023), 0.45, 0.6)
    at = Matrix.Translation((x, y, 17.8)) @ Matrix.Rotation(math.radians(62), 4, 'Z')
    lathe(at, [(1.25, 0), (1.25, 0.5), (1.1, 0.62), (0, 0.62)], (0, 0, 0), grey)
    for s in (-1, 1):
        box(at, (0.22, 1.3, 1.5), (s * 0.78, 0, 1.3), grey, 0.05)
    box(at, (1.3, 1.5, 0.9), (0, -0.1, 1.35), grey, 0.10)
    drum = [(0, 0), (0.60, 0), (0.62, 0.05), (0.62, 1.35), (0.58, 1.62), (0.45, 1.86), (0.25, 2.0), (0, 2.05)]
    lathe(at, drum, (0, -0.1, 1.85), white, sides=48)
    lathe(at, [(0.635, -0.05), (0.635, 0.05)], (0, -0.1, 2.5), grey, sides=48)
    for i in range(6):
        a = math.pi * i / 3
        spot = 0.10 * math.cos(a), 1.35 + 0.10 * math.sin(a)
        pipe(at, [(spot[0], 0.4, spot[1]), (spot[0], 2.5, spot[1])], 0.035, dark, False)
    for y1 in (0.9, 1.6, 2.3):
        lathe(at, [(0.17, -0.04), (0.17, 0.04)], (0, y1, 1.35), dark, (90, 0, 0), 20)


def crew():
    """Those who launch the jet, and everybody whom the game's carrier has on deck."""
    shirts = {name: principled(name + ' shirt', color, 0.75) for name, color in SHIRTS.items()}
    trousers = principled('trousers', (0.035, 0.040, 0.065), 0.8)
    x, y = CATAPULT
    for shirt, right, forward, heading, pointing in LAUNCH_CREW:
        person(x + right, y + forward, shirts[shirt], heading, pointing, trousers, shirts[shirt])
    for i, (px, py, shirt) in enumerate(island.crew()):
        person(px, py, shirts[shirt], i * 73 % 360, i % 9 == 0, trousers, shirts[shirt])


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
    rafts()
    close_in_gun(edge('p', 80) - 2.9, 80)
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
