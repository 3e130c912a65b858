"""The open parachute with its pilot, swaying: five pictures. Its orange gores are found over snow, its white ones over
the sea. The pilot's boots stand at the points that the game expects; the third picture's pilot alone serves on the
ground."""

import math

import cv2
from mathutils import Matrix, Vector

from common.nodes import Graph
from common.scene import grid_faces, sky, sun
from common.settings import game
from common.studio import ball, camera, finish, paint, start, take, thing, tube
from common.view import HEIGHT as RISE
from common.view import NORTH, SEA_SUN

WIDTH, HEIGHT, SUPER, PX = 248, 418, 3, 41.2  # pixels a metre
SOFT = 1.3
FEET, LEVEL = (97, 103.5, 109.5, 115.5, 121.5), 410
LEAN = (4.9, 3.4, 1.9, 0.4, -1.0)  # degrees the canopy hangs to the right of the pilot
GORES, RADIUS, RIM, TOP = 20, 2.52, 8.9, 10.9  # metres over the boots


def canopy(breath):
    """Bulging gores between taut seams, every other one orange, a vent at the top, the rim drawn in."""
    steps, rows = GORES * 8, 26
    points = []
    for i in range(rows):
        a = 0.10 + (math.radians(101) - 0.10) * i / (rows - 1)
        for j in range(steps):
            u = (j % 8) / 8
            bulge = math.sin(math.pi * u) ** 0.8
            r = RADIUS * breath * math.sin(a) ** 0.92 * (1 + 0.055 * bulge * math.sin(a))
            z = RIM + (TOP - RIM) * (math.cos(a) + 0.18) / 1.18 + 0.11 * bulge * max(0, (i - rows + 5) / 4)
            turn = 2 * math.pi * (j + 4) / steps
            points.append((r * math.cos(turn), r * math.sin(turn), z))
    made = thing('canopy', points, grid_faces(rows, steps, True), cloth('white', (0.86, 0.87, 0.93)), smooth=180)
    made.data.materials.append(cloth('orange', (0.90, 0.21, 0.02)))
    made.data.polygons.foreach_set('material_index', [(i % steps) // 8 % 2 for i in range(len(made.data.polygons))])
    return made


def cloth(name, colour):
    """Thin cloth that the sun shines through."""
    m = paint(name, colour, 0.85, wear=0.04)
    g = Graph(m.node_tree)
    surface, out = (m.node_tree.nodes[n] for n in ('Principled BSDF', 'Material Output'))
    both = g('MixShader', Fac=0.35, _1=surface.outputs[0], _2=g('BsdfTranslucent', Color=colour))
    g.tree.links.new(both, out.inputs['Surface'])
    return m


def lines(breath):
    cord = paint('cord', (0.50, 0.49, 0.46), 0.9)
    for i in range(GORES):
        turn = 2 * math.pi * (i + 0.5) / GORES
        side = 1 if math.cos(turn) > 0 else -1
        rim = Vector((RADIUS * 0.985 * breath * math.cos(turn), RADIUS * 0.985 * breath * math.sin(turn), RIM - 0.02))
        tube('line', [(side * 0.17, 0.03, 1.95), rim], 0.017, cord, 5)
    for side in (-1, 1):
        tube(
            'riser',
            [(side * 0.16, -0.02, 1.42), (side * 0.17, 0.03, 1.97)],
            0.030,
            paint('strap', (0.20, 0.21, 0.16), 0.9),
            6,
        )


def pilot(swing):
    """Helmet, mask, orange life vest, green suit, harness, boots; hands at the risers. Faces the viewer (-y)."""
    suit, dark = paint('suit', (0.115, 0.135, 0.075), 0.85), paint('boots', (0.022, 0.021, 0.02), 0.5)
    white, orange = paint('helmet', (0.80, 0.81, 0.82), 0.35), paint('vest', (0.88, 0.19, 0.02), 0.6)
    glass, glove = paint('visor', (0.012, 0.015, 0.02), 0.08), paint('glove', (0.20, 0.18, 0.13), 0.8)
    ball('helmet', (0, -0.02, 1.70), (0.150, 0.165, 0.160), white)
    ball('visor', (0, -0.085, 1.715), (0.128, 0.112, 0.088), glass)
    ball('mask', (0, -0.155, 1.615), (0.062, 0.07, 0.065), dark)
    ball('chest', (0, 0, 1.27), (0.195, 0.135, 0.26), suit)
    ball('hips', (0, 0.01, 0.98), (0.175, 0.135, 0.17), suit)
    for side in (-1, 1):
        ball('vest', (side * 0.088, -0.085, 1.30), (0.075, 0.085, 0.185), orange)
        tube(
            'arm',
            [(side * 0.20, 0, 1.42), (side * 0.262, -0.09, 1.22), (side * 0.185, -0.12, 1.50)],
            (0.066, 0.058, 0.045),
            suit,
            smooth=120,
        )
        ball('glove', (side * 0.18, -0.115, 1.53), 0.058, glove)
        knee = Vector((side * 0.115, -0.10 - 0.02 * side * swing, 0.52))
        heel = Vector((side * 0.10, 0.03 + 0.03 * side * swing, 0.10))
        tube('leg', [(side * 0.09, 0, 0.95), knee, heel], (0.092, 0.072, 0.055), suit, 14, smooth=120)
        ball('boot', heel + Vector((0, -0.045, -0.035)), (0.058, 0.125, 0.066), dark)
        tube('strap', [(side * 0.10, -0.145, 1.46), (side * 0.07, -0.165, 1.08)], 0.016, dark, 6)
    tube('belt', [(-0.17, -0.05, 1.06), (0, -0.155, 1.05), (0.17, -0.05, 1.06)], 0.022, dark, 6)


def frame(i):
    scene = start(WIDTH * SUPER, HEIGHT * SUPER, 32)
    sky(scene, zenith=(0.24, 0.36, 0.58), horizon=(0.90, 0.95, 1.0), below=(0.27, 0.31, 0.33), strength=1.15)
    sun(SEA_SUN, 3.6, 2.5)
    breath = 1 + 0.012 * math.cos(i * math.pi / 2)
    canopy(breath)
    lines(breath)
    pilot((i - 2) / 2)
    lean = Matrix.Rotation(math.radians(LEAN[i]), 4, 'Y')
    for part in scene.objects:
        if part.type == 'MESH':
            part.matrix_world = lean @ part.matrix_basis
    away, up, right = Vector((0, -RISE, NORTH)), Vector((0, NORTH, RISE)), Vector((1, 0, 0))
    middle = right * (WIDTH / 2 - FEET[i]) / PX + up * (LEVEL - HEIGHT / 2) / PX
    camera(WIDTH / PX, middle + away * 30, middle)
    # The game shows them at a quarter of this size or less: softened, the lines hold together there without mipmaps
    soft = cv2.GaussianBlur(take(), (0, 0), SOFT * SUPER)
    finish(soft, WIDTH, HEIGHT, game('sprites/parachute/parachute%d.png' % (i + 1)), 0)


def make(_name):
    for i in range(5):
        frame(i)
