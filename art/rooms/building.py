"""What every room has: walls with windows in them, a floor, a ceiling, and light that comes in from outside."""

import math
import random
from dataclasses import dataclass

import bpy
import numpy as np
from mathutils import Matrix, Vector

from common.closeup import area_light, box, place
from common.nodes import Graph, shader
from common.scene import add, mesh
from desk.things import sheet

HERE = Matrix()


def turn(degrees, axis='Z'):
    return Matrix.Rotation(math.radians(degrees), 4, axis)


@dataclass(frozen=True)
class Shell:
    """A room's inside in metres: x to the right, y away from the camera, z up."""

    left: float
    right: float
    near: float
    far: float
    high: float

    def wall(self, name):
        """A wall's own frame and its length: x along it to the right as one faces it, y into it, z up."""
        wide, long = self.right - self.left, self.far - self.near
        return dict(
            far=(Matrix.Translation((self.left, self.far, 0)), wide),
            left=(Matrix.Translation((self.left, self.near, 0)) @ turn(90), long),
            right=(Matrix.Translation((self.right, self.far, 0)) @ turn(-90), long),
            near=(Matrix.Translation((self.right, self.near, 0)) @ turn(180), wide),
        )[name]


def masonry(frame, length, high, holes, material):
    """A wall with holes (from, to, sill, top) and the depth of the masonry inside them."""
    across = sorted({0, length, *(v for h in holes for v in h[:2])})
    up = sorted({0, high, *(v for h in holes for v in h[2:])})
    points, faces = [], []

    def quad(*corners):
        faces.append(range(len(points), len(points) + 4))
        points.extend(corners)

    for x0, x1 in zip(across, across[1:]):
        for z0, z1 in zip(up, up[1:]):
            if not any(h[0] <= x0 < h[1] and h[2] <= z0 < h[3] for h in holes):
                quad((x0, 0, z0), (x1, 0, z0), (x1, 0, z1), (x0, 0, z1))
    for x0, x1, z0, z1 in holes:
        ring = ((x0, z0), (x1, z0), (x1, z1), (x0, z1))
        for (ax, az), (bx, bz) in zip(ring, ring[1:] + ring[:1]):
            quad((ax, 0, az), (bx, 0, bz), (bx, 0.34, bz), (ax, 0.34, az))
    mesh('wall', points, faces, material, smooth=0).matrix_world = frame


def tape_crosswise(frame, wide, high, m):
    """Paper strips over a pane, against blast."""
    lean = math.degrees(math.atan2(high, wide))
    for side in (-1, 1):
        strip = sheet(m['paper_tape'], math.hypot(wide, high) - 0.02, 0.030)
        place(strip, frame @ turn(side * (lean + random.uniform(-2, 2)), 'Y'), (0, 0.001 * side, 0), (90, 0, 0))


def shaft(pane, way):
    """The sunlit dust behind a pane: a body that only shines. It is hidden, since it has a picture of its own."""
    faces = [(3, 2, 1, 0), (4, 5, 6, 7), (0, 1, 5, 4), (1, 2, 6, 5), (2, 3, 7, 6), (3, 0, 4, 7)]
    mesh('shaft', [*pane, *(p + way for p in pane)], faces, haze(), 0).hide_render = True


def haze():
    """Shines evenly, so a longer way through it is brighter. It has no noise."""
    if 'haze' not in bpy.data.materials:
        _, g = shader('haze')
        g('OutputMaterial', Volume=g('Emission', Color=(1, 1, 1), Strength=0.25))
    return bpy.data.materials['haze']


def window(frame, hole, m, taped=True, shine=None):
    """Wooden casements with six panes; `shine` is the way of a sun whose light shows in the dust behind each."""
    x0, x1, z0, z1 = hole
    depth, bar, wide, tall = 0.20, 0.055, x1 - x0, z1 - z0
    for x in (x0 + bar / 2, (x0 + x1) / 2, x1 - bar / 2):
        box(
            frame,
            (bar * (1.5 if x0 + bar < x < x1 - bar else 1), 0.06, tall),
            (x, depth, (z0 + z1) / 2),
            m['frame'],
            0.005,
        )
    rows = [z0 + bar / 2, z0 + tall * 0.36, z0 + tall * 0.68, z1 - bar / 2]
    for i, z in enumerate(rows):
        box(frame, (wide, 0.05, bar if i in (0, 3) else 0.03), (x0 + wide / 2, depth, z), m['frame'], 0.004)
    box(frame, (wide + 0.10, 0.36, 0.035), (x0 + wide / 2, 0.07, z0 - 0.012), m['frame'], 0.008)  # the sill
    glass = mesh('pane', [(x0, 0, z0), (x1, 0, z0), (x1, 0, z1), (x0, 0, z1)], [(0, 1, 2, 3)], m['pane'], smooth=0)
    place(glass, frame, (0, depth + 0.01, 0))
    for a, b in ((x0 + bar, (x0 + x1) / 2 - 0.04), ((x0 + x1) / 2 + 0.04, x1 - bar)):
        for low, high in zip(rows, rows[1:]):
            w, h = b - a, high - low - 0.03
            if taped:
                tape_crosswise(frame @ Matrix.Translation(((a + b) / 2, depth - 0.004, (low + high) / 2)), w, h, m)
            if shine:
                pane = ((a, depth, low), (b, depth, low), (b, depth, high), (a, depth, high))
                shaft([frame @ Vector(p) for p in pane], Vector(shine).normalized() * 9)


def planks(shell, material, wide=0.14, top=0.0):
    """A floor of boards that run away from the camera; as high as the room, they are a ceiling."""
    long, middle = shell.far - shell.near, (shell.near + shell.far) / 2
    for x in np.arange(shell.left + wide / 2, shell.right + wide / 2, wide):
        box(HERE, (wide - 0.002, long, 0.03), (x, middle, top - 0.015), material, 0.002)


def slabs(shell, floor, ceiling):
    """What closes the room below and above, so that no light comes in there."""
    size = shell.right - shell.left + 0.8, shell.far - shell.near + 0.8, 0.1
    middle = (shell.left + shell.right) / 2, (shell.near + shell.far) / 2
    for z, paint in ((-0.08, floor), (shell.high + 0.05, ceiling)):
        box(HERE, size, (*middle, z), paint, 0)


def sunlight(way, strength, colour, wide=0.7):
    light = bpy.data.lights.new('sun', 'SUN')
    light.energy, light.angle, light.color = strength, math.radians(wide), colour
    add('sun', light).rotation_euler = Vector(way).to_track_quat('-Z', 'Y').to_euler()


def skylight(frame, hole, power, colour, down=0.9):
    """What the sky sends through a window: a shining rectangle in it that is not seen itself."""
    x0, x1, z0, z1 = hole
    at, towards = ((x0 + x1) / 2, 0.30, (z0 + z1) / 2), ((x0 + x1) / 2, -2, down)
    light = area_light(frame @ Vector(at), frame @ Vector(towards), x1 - x0, power, colour, z1 - z0)
    light.visible_camera = light.visible_glossy = False


def heaven(scene, horizon, zenith, strength):
    g = Graph(scene.world.node_tree)
    height = g('SeparateXYZ', 'Z', Vector=g('TexCoord', 'Generated'))
    tone = g.mix(horizon, zenith, g.ramp(height, 0.0, 0.34))
    g.fill(scene.world.node_tree.nodes['Background'], dict(Color=tone, Strength=strength))


def far_away(frame, outline, colour, fade=None):
    """A flat shape outside; `fade` is the colour of the mist that its foot stands in."""
    m, g = shader('far away')
    tone = colour
    if fade:
        height = g('SeparateXYZ', 'Z', Vector=g('TexCoord', 'Object'))
        tone = g.mix(fade, colour, g.ramp(height, -1.0, 7.0))
    g('OutputMaterial', Surface=g('Emission', Color=tone, Strength=1.0))
    thing = mesh('far away', outline, [range(len(outline))], m, smooth=0)
    thing.matrix_world = frame
    thing.visible_shadow = thing.visible_diffuse = False


def look_from(scene, eye, aim, lens, focus=2.7, stop=7.1):
    """All surfaces that show the map must be in focus: the game lays sharp maps on them."""
    data = bpy.data.cameras.new('camera')
    data.lens, data.clip_start, data.clip_end = lens, 0.05, 900
    camera = add('camera', data)
    camera.location = eye
    camera.rotation_euler = (Vector(aim) - Vector(eye)).to_track_quat('-Z', 'Y').to_euler()
    data.dof.use_dof, data.dof.focus_distance, data.dof.aperture_fstop = True, focus, stop
    scene.camera = camera
