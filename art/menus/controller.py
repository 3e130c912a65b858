"""The gamepad of the controls diagram, its controls where the diagram's lines end.

The pad's own frame in millimetres: x right, y towards the triggers, z out of its face.
"""

import math

import bpy
import numpy as np
from mathutils import Matrix, Vector

from common.closeup import area_light
from common.nodes import Graph
from common.scene import add, grid_faces, sky
from common.sculpt import box, carve, cut, egg, join, rod, shared
from common.settings import game
from common.studio import ball, finish, paint, start, take, thing, tube

WIDTH, HEIGHT, SUPER, SAMPLES, STEP = 819, 502, 2, 48, 0.55
TURN, PLACE, FOCUS = (0.779, 0.183, -0.085), (-0.9, -14.2, -927.0), 5687.0  # the view, fitted to the diagram's points
LEFT, RIGHT, CROSS, KEYS, WELL = (-45, 12.3), (22.6, -17.0), (-21.6, -14.0), (43.5, 11.5), 11.8
MENU, GAP = (11.7, 10.3), 11.9


def disc(p, at, radius, low, high=99.0):
    """An upright cylinder between two heights."""
    flat = np.hypot(p[..., 0] - at[0], p[..., 1] - at[1]) - radius
    return np.maximum(flat, np.maximum(low - p[..., 2], p[..., 2] - high))


def hull(p):
    """The closed shell, both halves alike."""
    q = p.copy()
    q[..., 0] = np.abs(q[..., 0])
    d = box(q, (0, 9, -13), (46, 26, 13), 11)
    d = join(d, egg(q, (38.3, 13, -11), (25.5, 27, 19)), 9)
    d = join(d, box(q, (0, 13, -21), (47, 20.5, 14), 10), 5)  # the deep housing of the triggers
    d = join(d, rod(q, (44.5, 2, -13), (49, -43, -23), 14.5, 9.6), 12)
    d = join(d, egg(q, (22, -13, -12), (20.5, 21.5, 13)), 7)
    return cut(d, 0.35 - q[..., 2] - 0.0004 * (q[..., 0] ** 2 + q[..., 1] ** 2), 3.5)  # a nearly flat face


def shell(p):
    q, d = p.copy(), hull(p)
    q[..., 0] = np.abs(q[..., 0])
    for at in (LEFT, RIGHT):
        d = cut(d, disc(p, at, WELL, -6), 1.2)
    d = cut(d, egg(p, (*CROSS, 5.0), (14, 14, 6.8)), 1.2)
    d = cut(d, box(q, (45, 38.5, -8.2), (21.6, 11.5, 6.2), 3.5, -17), 0.6)  # room for bumper
    return cut(d, box(q, (40.5, 42, -21.5), (16.2, 16, 7.6), 6.5, -15), 0.6)  # and trigger


def bumper(p):
    q = p.copy()
    q[..., 0] = np.abs(q[..., 0])
    return shared(hull(p) - 1.1, box(q, (45, 38.5, -8.2), (21, 11.5, 5.6), 3, -17), 1.6)


def trigger(p):
    q = p.copy()
    q[..., 0] = np.abs(q[..., 0])
    d = box(q, (40.5, 34.5, -21.5), (15.5, 13, 6.9), 6.5, -15)
    return cut(d, rod(q, (18, 61, -17), (64, 49.5, -17), 11.5, 11.5), 3.5)


def two_tone(made, colour):
    """Darker rubber on the grips, parted from the face by a fine groove."""
    mesh = made.data
    p = np.zeros(len(mesh.vertices) * 3, np.float32)
    mesh.vertices.foreach_get('co', p)
    x, y, _ = p.reshape(-1, 3).T
    edge = (np.hypot(x / 60, (y - 17) / 45) - 1) * 45
    mesh.attributes.new('edge', 'FLOAT', 'POINT').data.foreach_set('value', edge.astype(np.float32))
    g = Graph(mesh.materials[0].node_tree)
    tone = g.tree.nodes['Principled BSDF'].inputs['Base Color']
    where = g('Attribute', 'Fac', {'attribute_name': 'edge'})
    ramp = g('ValToRGB', Fac=g.ramp(where, -5, 5))
    stops = ramp.node.color_ramp.elements
    for i, (at, grey) in enumerate(((0.46, 1), (0.54, colour), (0.475, 0.12), (0.525, 0.12))):
        stop = stops.new(at) if i > 1 else stops[i]
        stop.position, stop.color = at, (grey, grey, grey, 1)
    g.tree.links.new(g.mix(tone.links[0].from_socket, ramp, 1, 'MULTIPLY'), tone)


def turned(name, at, outline, material, sides=64):
    """A turned knob standing on the face: (radius, height) from its axis outwards or upwards."""
    angles = np.arange(sides) * 2 * np.pi / sides
    points = [(at[0] + r * math.cos(a), at[1] + r * math.sin(a), h) for r, h in outline for a in angles]
    return thing(name, points, grid_faces(len(outline), sides, True), material, smooth=50)


def stick(at, rubber, metal, accent):
    turned('foot', at, [(WELL, -5.8), (9, -4.5), (6.5, -3), (4, -2)], rubber)
    turned('shaft', at, [(3.6, -3), (3.4, 2.2)], metal)
    turned(
        'cap',
        at,
        [
            (3, 2),
            (7.2, 2.2),
            (8.6, 2.8),
            (9.2, 3.9),
            (9.0, 4.9),
            (8.4, 5.4),
            (7.5, 5.3),
            (6.8, 4.6),
            (4.6, 4.0),
            (2, 3.8),
            (0.01, 3.75),
        ],
        rubber,
    )
    turned(
        'ring',
        at,
        [
            (WELL + 1.3, -0.8),
            (WELL + 1.3, 0.45),
            (WELL + 0.9, 0.8),
            (WELL + 0.3, 0.8),
            (WELL - 0.1, 0.4),
            (WELL - 0.1, -3),
        ],
        accent,
    )
    for i in range(44):
        a = 2 * math.pi * i / 44
        x, y = at[0] + 9.15 * math.cos(a), at[1] + 9.15 * math.sin(a)
        tube('grip', [(x, y, 3.1), (x, y, 4.5)], 0.22, rubber, 6)


def letter(text, at, high, size, material):
    curve = bpy.data.curves.new('letter', 'FONT')
    curve.body, curve.size, curve.align_x, curve.align_y = text, size, 'CENTER', 'CENTER'
    curve.font = bpy.data.fonts.load('/usr/share/fonts/truetype/dejavu/DejaVuSans-Bold.ttf')
    made = bpy.data.objects.new('letter', curve)
    made.location = (at[0], at[1], high)
    curve.materials.append(material)
    bpy.context.scene.collection.objects.link(made)


def pad():
    face = paint('face', (0.088, 0.097, 0.112), 0.42, 0, 0.05, 0.05)
    dark = paint('dark', (0.015, 0.016, 0.019), 0.42, 0, 0, 1)
    rubber = paint('rubber', (0.020, 0.021, 0.023), 0.62, 0, 0.05, 1)
    metal = paint('metal', (0.45, 0.46, 0.48), 0.25, 1, 0, 1)
    pale = paint('pale', (0.36, 0.39, 0.43), 0.35, 0, 0, 1)
    white = paint('white', (0.80, 0.82, 0.84), 0.5, 0, 0, 1)
    two_tone(carve('shell', shell, (-70, -62, -50), (70, 44, 8), STEP, face), 0.42)
    carve('bumper', bumper, (-70, 14, -24), (70, 52, 6), STEP, pale)
    carve('trigger', trigger, (-60, 18, -40), (60, 62, -10), STEP, dark)
    stick(LEFT, rubber, metal, pale)
    stick(RIGHT, rubber, metal, pale)
    x, y = CROSS
    for long, wide in ((9.6, 3.3), (3.3, 9.6)):
        p = [(x + i * long, y + j * wide, z) for z in (-3, 2.1) for i, j in ((-1, -1), (1, -1), (1, 1), (-1, 1))]
        faces = [(3, 2, 1, 0), (4, 5, 6, 7), (0, 1, 5, 4), (1, 2, 6, 5), (2, 3, 7, 6), (3, 0, 4, 7)]
        thing('cross', p, faces, dark, bevel=0.9, segments=4)
    ball('hub', (x, y, 2.3), (2.4, 2.4, 0.5), rubber)
    for text, (i, j) in dict(Y=(0, 0.96), B=(0.97, 0.07), A=(-0.06, -1), X=(-1, -0.07)).items():
        at = (KEYS[0] + i * GAP, KEYS[1] + j * GAP)
        turned('key', at, [(5.3, -2), (5.3, 1.9), (5.0, 2.6), (4.2, 3.1), (2.4, 3.4), (0.01, 3.5)], dark)
        turned('rim', at, [(6.3, -0.5), (6.3, 0.35), (6.0, 0.55), (5.6, 0.4), (5.6, -1)], face)
        letter(text, at, 3.55, 5.2, white)
    for side in (-1, 1):
        tube(
            'pill',
            [(side * MENU[0] - 2.2, MENU[1], 0.5), (side * MENU[0] + 2.2, MENU[1], 0.5)],
            1.9,
            pale,
            24,
            smooth=60,
        )
        for end in (-2.2, 2.2):
            ball('pill end', (side * MENU[0] + end, MENU[1], 0.5), 1.9, pale, segments=24)
    for z, wide, high, colour in ((-17.5, 5.6, 1.9, pale), (-17.5, 4.9, 1.3, dark)):  # the socket for the cable
        edge = [(-wide + high, 0), (wide - high, 0)]
        tube('socket', [(x, 34.0 + 0.95 * (colour is dark), z) for x, _ in edge], high, colour, 24, smooth=60)
        for x, _ in edge:
            ball('socket end', (x, 34.0 + 0.95 * (colour is dark), z), high, colour, segments=24)
    for i in (-1, 0, 1):  # status lamps
        ball(
            'lamp',
            (i * 3.4, 21, 0.6),
            (1.1, 0.75, 0.4),
            paint(
                'lit',
                (0.9, 0.28, 0.04),
                0.4,
                0,
                0,
                1,
                Emission_Color=(1, 0.3, 0.05, 1),
                Emission_Strength=1.2 if i < 1 else 0.0,
            ),
        )


def view():
    """The fitted view: the pad stays, the camera goes where it was seen from."""
    t, data = Vector(TURN), bpy.data.cameras.new('camera')
    turn = Matrix.Rotation(t.length, 4, t.normalized())
    data.sensor_width, data.lens, data.clip_end = 36, FOCUS / WIDTH * 36, 5000
    seen = add('camera', data)
    seen.matrix_world = (Matrix.Translation(Vector(PLACE)) @ turn).inverted()
    bpy.context.scene.camera = seen
    return seen.matrix_world


def controller():
    scene = start(WIDTH * SUPER, HEIGHT * SUPER, SAMPLES)
    sky(scene, zenith=(0.95, 0.97, 1.0), horizon=(0.50, 0.53, 0.58), below=(0.25, 0.26, 0.28), strength=0.5)
    pad()
    eye = view()

    def spot(x, y, z):
        """A place round the pad, as the camera sees it."""
        return eye @ Vector((x, y, z - 927))

    middle = spot(0, 0, 0)
    area_light(spot(-60, 330, 160), middle, 420, 13e5, (1, 0.98, 0.95), 160)
    area_light(spot(330, 120, -120), middle, 90, 7e5, (0.78, 0.88, 1), 320)
    area_light(spot(-330, -60, 60), middle, 120, 3.6e5, (1, 0.93, 0.86), 300)
    finish(take(), WIDTH, HEIGHT, game('images/controller.png'), 0.3)
