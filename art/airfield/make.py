"""An airfield's picture for one landing heading, at the size and anchor that the game's code uses."""

import math

import bpy
import numpy as np
from mathutils import Matrix
from PIL import Image

from airfield import ground
from airfield.buildings import buildings, fuel, paints
from airfield.equipment import fence, lights, vehicles
from airfield.plan import LENGTH, PICTURES, PX
from airfield.roofs import marked
from airfield.site import Site
from common import settings
from common.nodes import Graph
from common.scene import add, mesh, principled
from common.stage import Stage
from town.trees import town_tree

# fmt: off
# Trees stand beside the roads, between the houses and along the fence
TREES = [(209, y) for y in range(206, 240, 9)] + [(249, y) for y in (146, 163, 177, 191, 222)]
TREES += [
    (222, 163.6), (236, 163.6), (224, 177.6), (238, 177.8), (209, 108), (201, 104), (174, 104), (173, 144), (204, 148),
    (256, 224), (262, 228), (258, 182), (266, 102), (262, 96), (256, 90), (240, 102), (228, 102), (150, 262),
    (160, 256), (176, 252), (186, 250), (200, 250), (214, 246), (232, 248), (224, 262), (216, 274), (206, 264),
    (130, 284), (118, 290),
]
# fmt: on


def painted_ground(heading):
    """Runway, roads and mown grass as one surface; the game's own ground shows through where it is thin."""
    path, g = settings.texture('airfield-%d.png' % heading), ground.G
    ground.save(path, heading)
    corners = [(g.x0, g.y0, 0.01), (g.x1, g.y0, 0.01), (g.x1, g.y1, 0.01), (g.x0, g.y1, 0.01)]
    m = principled('ground paint', (1, 1, 1), 0.95, Specular_IOR_Level=0.15)
    picture = bpy.data.images.load(path)
    picture.alpha_mode = 'CHANNEL_PACKED'
    graph = Graph(m.node_tree)
    texture = graph('TexImage', settings={'image': picture, 'extension': 'CLIP'}).node
    for output, name in enumerate(('Base Color', 'Alpha')):
        graph.tree.links.new(texture.outputs[output], graph.tree.nodes['Principled BSDF'].inputs[name])
    surface = mesh('paint', corners, [(0, 1, 2, 3)], m, smooth=0)
    for loop, at in zip(surface.data.uv_layers.new().data, ((0, 0), (1, 0), (1, 1), (0, 1))):
        loop.uv = at
    return surface


def trees():
    """Two trees, repeated in many sizes and turns."""
    kinds = [town_tree(name).build(name) for name in ('Tree3', 'Tree4')]
    r, planted = np.random.default_rng(14), []
    for i, (x, y) in enumerate(TREES):
        tree = add('tree', kinds[i % 2].data)
        tree.location = (x + r.normal(0, 0.8), y + r.normal(0, 0.8), 0)
        tree.rotation_euler.z = r.uniform(0, 6.3)
        tree.scale = (r.uniform(0.5, 0.85),) * 3
        planted.append(tree)
    for kind in kinds:
        bpy.data.objects.remove(kind)
    return planted


def build(heading):
    """The whole airfield, turned to its landing heading about the runway's centre."""
    site = Site(paints())
    for part in (buildings, fuel, vehicles, lights, fence):
        part(site)
    root = add('airfield')
    for thing in [site.build('site'), painted_ground(heading), *trees()]:
        thing.parent = root
    root.matrix_world = Matrix.Rotation(-math.radians(heading), 4, 'Z') @ Matrix.Translation((0, -LENGTH / 2, 0))


def make(sheet):
    heading = int(sheet.split('-')[1])
    width, height, *anchor = PICTURES[heading]
    stage = Stage(PX, samples=24, depth=0.55)
    stage.camera.data.clip_end = 3000
    build(heading)
    picture = Image.fromarray(marked(stage.frame((width, height), anchor), heading))
    picture.save(settings.game('sprites/%s.webp' % sheet), quality=86, method=5, exact=True)
