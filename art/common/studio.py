"""Smooth models and clean renders for single pictures: weapons, the gamepad, the parachute."""

import math

import bpy
import cv2
import numpy as np
from mathutils import Vector

from common import settings
from common.nodes import Graph
from common.pictures import plain, read
from common.scene import add, grid_faces, mesh, principled, quality, reset, shoot


def start(width, height, samples=96):
    """An empty scene for a picture of that size, rendered without noise."""
    scene = reset()
    quality(scene, width, height, settings.samples(samples), denoise=True)
    scene.render.resolution_percentage = 40 if settings.DRAFT else 100  # `finish` brings it to its size
    scene.cycles.max_bounces = 6
    return scene


def paint(name, colour, rough=0.5, metal=0.0, wear=0.12, scale=3.0, **more):
    """Paint with soft blotches in its tone and its shine; made once for each name."""
    if name in bpy.data.materials:
        return bpy.data.materials[name]
    m = principled(name, colour, rough, metal, **more)
    g = Graph(m.node_tree)
    noise = g('TexNoise', Vector=g('TexCoord', 'Object'), Scale=scale, Detail=6)
    dark, light = (tuple(min(1, c * (1 + side * wear)) for c in colour) for side in (-1, 1))
    g.surface(Base_Color=g.mix(dark, light, noise))
    shine = g('MapRange', Value=noise, To_Min=rough * 0.8, To_Max=min(1, rough * 1.25))
    g.surface(Roughness=shine)
    return m


def thing(name, points, faces, material, smooth=30, bevel=0.0, segments=3):
    """A mesh whose edges may be rounded."""
    made = mesh(name, points, faces, material, smooth)
    if bevel:
        edge = made.modifiers.new('edge', 'BEVEL')
        edge.width, edge.segments, edge.limit_method, edge.harden_normals = bevel, segments, 'ANGLE', True
    return made


def tube(name, path, radius, material, sides=10, **more):
    """A round rod along points, capped; radius one number or one a point."""
    path, radius = [Vector(p) for p in path], np.broadcast_to(radius, len(path))
    points = []
    for i, (p, r) in enumerate(zip(path, radius)):
        along = (path[min(i + 1, len(path) - 1)] - path[max(i - 1, 0)]).normalized()
        turn = along.to_track_quat('Z', 'Y').to_matrix()
        angles = np.arange(sides) * 2 * math.pi / sides
        points += [p + turn @ Vector((r * math.cos(a), r * math.sin(a), 0)) for a in angles]
    caps = [range(sides - 1, -1, -1), range(len(points) - sides, len(points))]
    return thing(name, points, grid_faces(len(path), sides, True) + caps, material, **more)


def ball(name, at, size, material, turn=(0, 0, 0), segments=32):
    """An ellipsoid; size is one radius or three."""
    rows = segments // 2 + 1
    angles = [(math.pi * i / (rows - 1), 2 * math.pi * j / segments) for i in range(rows) for j in range(segments)]
    points = [(math.sin(a) * math.cos(b), math.sin(a) * math.sin(b), -math.cos(a)) for a, b in angles]
    made = thing(name, points, grid_faces(rows, segments, True), material, smooth=180)
    made.location, made.rotation_euler = at, [math.radians(t) for t in turn]
    made.scale = size if np.ndim(size) else (size,) * 3
    return made


def camera(metres, at, aim):
    """A view without perspective, so many metres wide."""
    scene, data = bpy.context.scene, bpy.data.cameras.new('camera')
    render = scene.render
    data.type, data.ortho_scale = 'ORTHO', metres * max(1, render.resolution_y / render.resolution_x)
    data.clip_end = 500
    seen = add('camera', data)
    seen.location = at
    seen.rotation_euler = (Vector(at) - Vector(aim)).to_track_quat('Z', 'Y').to_euler()
    scene.camera = seen
    return seen


def take():
    """Renders; returns the picture with its colours multiplied by alpha."""
    path = settings.folder('passes') / 'studio.png'
    shoot(bpy.context.scene, path)
    return read(path)


def finish(a, width, height, path, crisp=0.35):
    """Shrinks, sharpens and writes."""
    a = cv2.resize(a, (width, height), interpolation=cv2.INTER_AREA)
    a = np.clip(a + crisp * (a - cv2.GaussianBlur(a, (0, 0), 0.8)), 0, 1)
    cv2.imwrite(path, cv2.cvtColor(plain(a), cv2.COLOR_RGBA2BGRA), [cv2.IMWRITE_PNG_COMPRESSION, 9])
