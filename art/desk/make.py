"""The desk on which the laptop stands between sorties: its dark display lies on the corners where the game draws the
laptop's pages."""

import math
import random

from mathutils import Matrix, Vector

from common import settings
from common.closeup import area_light, painted, photograph, worn_paint
from common.corners import camera_for_quad, check_corners
from common.pictures import write
from common.scene import glowing, principled, quality, reset
from desk.laptop import CHIN, DISPLAY, base, lid
from desk.room import room
from desk.things import lay_out, sticky_note

PICTURE = (1920, 1080)
CORNERS = [[0.18368, 0.08729], [0.86373, 0.06847], [0.86826, 0.86921], [0.14441, 0.8256]]  # shares, clockwise
LEAN = 17  # the lid leans back by this many degrees; with it the camera stands level
DESK = 0.7785  # the table's top
TURN = -20  # the laptop stands askew: the left strip looks down the aisle to the lit slide
PLACE = Matrix.Translation((-0.06, 0.60, DESK)) @ Matrix.Rotation(math.radians(TURN), 4, 'Z')  # below the hinge
HINGE = PLACE @ Matrix.Translation((0, 0, 0.030))


def materials():
    bezel = painted('bezel', (0.020, 0.021, 0.023), 0.55, grain=0.35, scale=22, dirt=0.25)
    m = dict(
        bezel=bezel,
        shell=worn_paint('shell', (0.085, 0.092, 0.096), 0.45, 0.25, bare=(0.30, 0.31, 0.32), bare_share=0.40),
        rubber=painted('rubber', (0.016, 0.016, 0.017), 0.72, grain=0.5, scale=30),
        well=painted('well', (0.012, 0.012, 0.013), 0.7, grain=0.3),
        key=painted('key', (0.022, 0.023, 0.025), 0.48, grain=0.45, scale=60, dirt=0.2),
        steel=principled('steel', (0.46, 0.47, 0.49), 0.30, 0.95),
        brushed=painted('brushed', (0.42, 0.43, 0.44), 0.34, metal=0.95, scale=40),
        gloss=principled('gloss', (0.006, 0.006, 0.007), 0.15),
        lens=principled('lens', (0.012, 0.010, 0.030), 0.04, 0, Specular_IOR_Level=1.0, Coat_Weight=1.0),
        red=principled('red', (0.50, 0.03, 0.02), 0.45),
        green=glowing('green', (0.15, 1, 0.30), 1.6),
        amber=glowing('amber', (1, 0.45, 0.05), 1.8),
        off=principled('off', (0.03, 0.03, 0.03), 0.3),
        tape=painted('tape', (0.62, 0.60, 0.50), 0.6, scale=60, dirt=0.2),
        ink=principled('ink', (0.015, 0.016, 0.03), 0.5),
        legend=glowing('legend', (0.62, 0.82, 1), 0.42),
        mug=principled('mug', (0.020, 0.040, 0.095), 0.24, 0, Coat_Weight=0.35),
        coffee=principled('coffee', (0.020, 0.010, 0.005), 0.06),
        gold=principled('gold', (0.72, 0.48, 0.16), 0.25, 0.95),
        lamp=painted('lamp', (0.035, 0.10, 0.075), 0.28, scale=20),
    )
    m.update(bulb=glowing('bulb', (1, 0.62, 0.28), 9), locker=worn_paint('locker', (0.16, 0.20, 0.21), 0.45, scale=6))
    m['edge'] = painted('edge', (0.075, 0.080, 0.084), 0.35, scale=40, bare=(0.26, 0.27, 0.28), bare_share=0.40)
    m['print'] = principled('print', (0.42, 0.44, 0.46), 0.5)
    m['glass'] = principled('display-glass', (0.0022, 0.0024, 0.0028), 0.34, 0, Specular_IOR_Level=0.10)
    return m


def build():
    scene = reset()
    room()
    m = materials()
    random.seed(3)
    lean = HINGE @ Matrix.Rotation(math.radians(-LEAN), 4, 'X') @ Matrix.Translation((0, -0.0035, CHIN + 0.003))
    lid(lean, m)
    sticky_note(lean)
    base(HINGE, m)
    lay_out(PLACE, m)
    w, h = DISPLAY
    upright = Matrix(((1, 0, 0, 0), (0, 0, 1, 0), (0, -1, 0, 0), (0, 0, 0, 1)))
    top_left = lean @ Matrix.Translation((-w / 2, 0, h)) @ upright
    wanted = [(x * PICTURE[0], y * PICTURE[1]) for x, y in CORNERS]
    eye = camera_for_quad(wanted, PICTURE, DISPLAY, top_left).data.dof
    eye.use_dof, eye.focus_distance, eye.aperture_fstop = True, 0.66, 7.1
    check_corners(
        'the display', wanted, [top_left @ Vector(p) for p in ((0, 0, 0), (w, 0, 0), (w, h, 0), (0, h, 0))], PICTURE
    )
    lights(scene, lean)
    return scene


def lights(scene, lean):
    world = scene.world.node_tree.nodes['Background']
    world.inputs[0].default_value, world.inputs[1].default_value = (0.6, 0.7, 0.8, 1), 0.12
    glow = area_light(
        lean @ Vector((0, -0.004, 0.10)), lean @ Vector((0, -1, 0.02)), 0.30, 0.55, (0.80, 0.90, 1), 0.19
    )  # the lit desktop on the keys
    glow.visible_camera = glow.visible_glossy = False
    key = area_light((-1.2, -0.3, 1.9), (0, 0.6, 0.9), 0.5, 11, (0.90, 0.95, 1))
    key.visible_glossy = False
    pool = area_light(
        PLACE @ Vector((0.335, 0.35, 0.235)), PLACE @ Vector((0.30, 0.24, 0)), 0.08, 2.0, (1, 0.66, 0.34)
    )  # the lamp's warm pool
    pool.visible_camera = False


def make(_name):
    scene = build()
    quality(scene, *PICTURE, settings.samples(48), False, True, ('Filmic', 'Medium High Contrast', 0.5))
    scene.cycles.max_bounces, scene.cycles.diffuse_bounces, scene.cycles.glossy_bounces = 6, 3, 3
    picture = photograph(scene, 'desk').convert('RGB')
    picture.save(settings.game('images/rooms/desk_day.jpg'), quality=90, subsampling=0, optimize=True)
    write(settings.game('images/rooms/desk_day.json'), dict(w=PICTURE[0], h=PICTURE[1], screen=CORNERS))
