"""Bevelled parts, worn paint and letters for things seen from close by, with a lens that has perspective."""

import math

import bpy
from mathutils import Matrix, Vector
from PIL import Image

from common import settings
from common.drawing import FONT_NARROW
from common.nodes import Graph
from common.scene import add, fix_normals, grid_faces, mesh, principled, shoot


def place(thing, frame, at, turn=(0, 0, 0)):
    """Sets an object in a frame: a location, and turns about x, y and z in degrees."""
    x, y, z = (Matrix.Rotation(math.radians(a), 4, axis) for a, axis in zip(turn, 'XYZ'))
    thing.matrix_world = frame @ Matrix.Translation(at) @ z @ y @ x
    return thing


def box(frame, size, at, material, bevel=0.002, turn=(0, 0, 0), segments=3):
    """A bevelled box. With a (face, edge) pair of materials the bevel takes the second one: worn edges for free."""
    x, y, z = (a / 2 for a in size)
    corners = [(-x, -y, -z), (x, -y, -z), (x, y, -z), (-x, y, -z), (-x, -y, z), (x, -y, z), (x, y, z), (-x, y, z)]
    faces = [(3, 2, 1, 0), (4, 5, 6, 7), (0, 1, 5, 4), (1, 2, 6, 5), (2, 3, 7, 6), (3, 0, 4, 7)]
    pair = material if isinstance(material, tuple) else (material,)
    thing = mesh('box', corners, faces, pair[0], smooth=40)
    if bevel:
        edge = thing.modifiers.new('bevel', 'BEVEL')
        edge.width, edge.segments, edge.harden_normals = min(bevel, min(size) * 0.49), segments, True
        if len(pair) > 1:
            thing.data.materials.append(pair[1])
            edge.material = 1
    return place(thing, frame, at, turn)


def lathe(frame, profile, at, material, turn=(0, 0, 0), sides=40, ribs=0, depth=0.0):
    """A turned part from (radius, height) points; `ribs` cuts that many grooves, `depth` deep, for knobs."""

    def groove(j):
        return ribs and (j * ribs // sides * 2 + (j * ribs * 2 // sides) % 2) % 2

    points = []
    for radius, z in profile:
        for j in range(sides):
            a, r = 2 * math.pi * j / sides, radius - (depth if groove(j) and radius > depth * 4 else 0)
            points.append((r * math.cos(a), r * math.sin(a), z))
    thing = mesh('lathe', points, grid_faces(len(profile), sides, True), material, smooth=35)
    fix_normals(thing)
    return place(thing, frame, at, turn)


def pipe(frame, points, radius, material, smooth=True):
    """A round rod along points, bent softly or from point to point."""
    curve = bpy.data.curves.new('pipe', 'CURVE')
    curve.dimensions, curve.bevel_depth, curve.bevel_resolution = '3D', radius, 4
    line = curve.splines.new('NURBS' if smooth else 'POLY')
    line.points.add(len(points) - 1)
    for p, q in zip(line.points, points):
        p.co = (*q, 1)
    if smooth:
        line.use_endpoint_u, line.order_u = True, 3
    curve.materials.append(material)
    thing = add('pipe', curve)
    thing.matrix_world = frame
    return thing


def plate(frame, outline, thick, at, material, bevel=0.001, turn=(0, 0, 0), hole=None):
    """A flat plate from an outline of (x, y) points, `thick` metres high, optionally with one hole."""
    curve = bpy.data.curves.new('plate', 'CURVE')
    curve.dimensions, curve.fill_mode, curve.offset = '2D', 'BOTH', -bevel
    curve.extrude, curve.bevel_depth, curve.bevel_resolution = thick / 2 - bevel, bevel, 2
    for points in filter(None, (outline, hole)):
        line = curve.splines.new('POLY')
        line.points.add(len(points) - 1)
        line.use_cyclic_u = True
        for p, q in zip(line.points, points):
            p.co = (*q, 0, 1)
    curve.materials.append(material[0] if isinstance(material, tuple) else material)
    return place(add('plate', curve), frame, at, turn)


def rounded(width, height, radius, steps=8):
    """The outline of a rounded rectangle about the origin."""
    points = []
    for sx, sy, start in ((1, 1, 0), (-1, 1, 90), (-1, -1, 180), (1, -1, 270)):
        for i in range(steps + 1):
            a = math.radians(start + 90 * i / steps)
            x, y = sx * (width / 2 - radius), sy * (height / 2 - radius)
            points.append((x + radius * math.cos(a), y + radius * math.sin(a)))
    return points


def text(frame, words, size, at, material, turn=(0, 0, 0), align='CENTER', font=FONT_NARROW, raised=0.0):
    """Letters as flat shapes, `size` metres tall; they stay sharp at any resolution."""
    curve = bpy.data.curves.new('text', 'FONT')
    curve.body, curve.size, curve.align_x, curve.align_y = words, size * 1.37, align, 'CENTER'
    curve.extrude = raised
    curve.font = next((f for f in bpy.data.fonts if f.filepath == font), None) or bpy.data.fonts.load(font)
    curve.materials.append(material)
    return place(add('text', curve), frame, at, turn)


def painted(name, color, rough=0.5, metal=0.0, grain=0.0, scale=18.0, dirt=0.35, bare=None, bare_share=0.5, seed=0.0):
    """Uneven paint: blotches, fine speckle, uneven gloss, an optional grainy bump; `bare` is the worn-through colour."""
    m = principled(name, color, rough, metal)
    g = Graph(m.node_tree)

    def noise(size, low, high, detail=6.0, shift=0.0):
        place = g('Mapping', Vector=g('TexCoord', 'Object'), Location=[(seed + shift) * k for k in (1, 1.7, 0.6)])
        return g.ramp(g('TexNoise', Vector=place, Scale=size, Detail=detail), low, high)

    dark = tuple(c * (1 - dirt) for c in color)
    light = tuple(min(1, c * (1 + dirt * 0.7) + 0.004) for c in color)
    tone = g.mix(dark, light, noise(scale, 0.3, 0.7))
    tone = g.mix(tone, light, noise(scale * 9, 0.66, 0.74, 2, 3))
    if bare:
        worn = noise(scale * 3.2, 0.58 - 0.2 * bare_share, 0.62 - 0.2 * bare_share, 8, 5)
        tone = g.mix(tone, bare, worn)
        g.surface(Metallic=g.math('MULTIPLY', worn, 0.8))
    g.surface(Base_Color=tone)
    gloss = g('MapRange', Value=noise(scale * 0.6, 0.3, 0.7, 6, 9), To_Min=rough * 0.75, To_Max=min(1, rough * 1.25))
    g.surface(Roughness=gloss)
    if grain:
        bump = g('Bump', Strength=grain, Distance=0.0004, Height=noise(1500, 0.2, 0.8, 2))
        g.surface(Normal=bump)
    return m


def worn_paint(name, color, rough=0.5, grain=0.0, bare=(0.34, 0.35, 0.36), bare_share=0.5, **more):
    """A pair for `box`: the paint of the faces, and the paint rubbed through to metal for the bevelled edges."""
    edge = tuple(c * 1.5 + 0.01 for c in color)
    return (
        painted(name, color, rough, grain=grain, **more),
        painted(name + '-edge', edge, rough * 0.8, bare=bare, bare_share=bare_share, **more),
    )


def area_light(at, target, size, power, color, height=None):
    """A shining rectangle that looks at a point."""
    light = bpy.data.lights.new('area', 'AREA')
    light.energy, light.color, light.size = power, color, size
    if height:
        light.shape, light.size_y = 'RECTANGLE', height
    thing = add('area', light)
    thing.location = at
    thing.rotation_euler = (Vector(target) - Vector(at)).to_track_quat('-Z', 'Y').to_euler()
    return thing


def photograph(scene, name):
    """Renders the large picture, with fewest rays where it is plain; a draft is rendered small and stretched."""
    render, cycles = scene.render, scene.cycles
    cycles.use_adaptive_sampling, cycles.adaptive_threshold, cycles.adaptive_min_samples = True, 0.04, 8
    size = render.resolution_x, render.resolution_y
    render.resolution_percentage = 25 if settings.DRAFT else 100
    path = settings.folder('passes') / (name + '.png')
    shoot(scene, path)
    picture = Image.open(path)
    return picture.resize(size, Image.BICUBIC) if settings.DRAFT else picture
