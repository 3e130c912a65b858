"""The pause cockpit's picture: the instrument panel of a single-seat fighter, with blank screens and keys on the corners
where the game lays its pages, and nothing above the glare shield."""

import math
import random

import bpy
from mathutils import Matrix, Vector

from cockpit.grips import stick, throttle
from cockpit.layout import DISPLAY, HSI, KEYS, PANEL, PICTURE, SHIELD, SIZE, WIDE, local
from cockpit.paints import materials
from cockpit.panels import (
    canopy_frame,
    glare_shield,
    keys,
    left_column,
    lower_panels,
    main_display,
    right_column,
    side_walls,
    standby_display,
    warning_row,
)  # fmt: skip
from common import settings
from common.closeup import area_light, photograph, pipe
from common.corners import camera_for_quad, check_corners
from common.pictures import write
from common.scene import grid_faces, mesh, quality, reset, sky

PARTS = (
    glare_shield, canopy_frame, warning_row, main_display, keys, standby_display, left_column, right_column,
    lower_panels, side_walls, stick, throttle,
)  # fmt: skip


def build():
    scene = reset()
    random.seed(5)
    flip = Matrix(((1, 0, 0, 0), (0, -1, 0, 0), (0, 0, -1, 0), (0, 0, 0, 1)))
    camera_for_quad(DISPLAY, PICTURE, SIZE, PANEL @ flip)
    bpy.context.view_layer.update()
    m = materials()
    behind = [
        (152, 172),
        (2408, 172),
        (3620, 1420),
        (3620, 1800),
        (-1060, 1800),
        (-1060, 1420),
    ]  # below the hood's line all is solid
    mesh('back', [PANEL @ local(x, y, -0.0012) for x, y in behind], [tuple(range(5, -1, -1))], m['back'], smooth=0)
    for part in PARTS:
        part(m)
    lights(scene)
    for name, corners in (('display', DISPLAY), ('hsi', HSI), ('keys', KEYS)):
        check_corners(name, corners, [PANEL @ local(*p) for p in corners], PICTURE)
    return scene


def lights(scene):
    sky(scene, zenith=(0.40, 0.50, 0.64), horizon=(0.80, 0.86, 0.90), below=(0.07, 0.075, 0.07), strength=0.62)
    area_light(
        (-0.35, -1.05, 1.90), (0, 0, 0.85), 0.36, 22, (0.86, 0.93, 1)
    ).visible_glossy = False  # sky through the canopy behind the pilot
    sun = area_light((1.15, -1.10, 1.95), (0.05, 0, 0.80), 0.05, 11, (1, 0.78, 0.52))  # low sun over the right shoulder
    sun.data.spread = math.radians(40)
    sun.visible_glossy = False
    glow = area_light(
        PANEL @ Vector((WIDE / 2, -0.10, 0.012)),
        PANEL @ Vector((WIDE / 2, -0.12, 1)),
        0.50,
        0.22,
        (0.45, 1, 0.55),
        0.19,
    )  # the live pages
    glow.visible_camera = glow.visible_glossy = False
    sill = [
        PANEL @ local(x, y, lift)
        for y in (200, 1500)
        for x, lift in ((2484, 0.02), (2530, 0.12), (2600, 0.22), (2760, 0.34))
    ]
    shade = mesh('sill', sill, grid_faces(2, 4), bpy.data.materials['wall'], smooth=0)  # its shadow crosses the panel
    shade.visible_camera = shade.visible_glossy = shade.visible_diffuse = False
    bow = [
        PANEL @ Vector(p) for p in ((-0.10, 0.05, 0.42), (0.12, -0.02, 0.50), (0.40, -0.12, 0.52), (0.75, -0.25, 0.45))
    ]
    pipe(Matrix(), bow, 0.016, bpy.data.materials['frame']).visible_camera = False  # the canopy's bow throws its shadow


def shares(corners):
    """Corners as shares of the picture's width and height, as the game reads them."""
    return [[round(x / PICTURE[0], 5), round(y / PICTURE[1], 5)] for x, y in corners]


def make(_name):
    scene = build()
    quality(scene, *PICTURE, settings.samples(48), denoise=True, look=('Filmic', 'Medium High Contrast', 0.6))
    scene.cycles.max_bounces, scene.cycles.diffuse_bounces, scene.cycles.sample_clamp_indirect = 5, 3, 2.5
    picture = photograph(scene, 'cockpit')
    picture.save(settings.game('images/cockpit/cockpit.webp'), quality=90, alpha_quality=95, method=6)
    corners = {name: shares(c) for name, c in dict(display=DISPLAY, hsi=HSI, keys=KEYS, shield=SHIELD).items()}
    write(settings.game('images/cockpit/cockpit.json'), dict(w=PICTURE[0], h=PICTURE[1], **corners))
