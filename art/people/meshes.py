"""Fine meshes from arrays: fast enough for half a million points."""

import bpy
import numpy as np

from common.scene import add
from people.body import FACES, GROUPS, REST


def mesh(name, points, faces, material, **known):
    """An object from points and faces with equally many corners; `known` are numbers or colours of its points."""
    data, corners = bpy.data.meshes.new(name), faces.shape[1]
    data.vertices.add(len(points))
    data.vertices.foreach_set('co', points.astype(np.float32).ravel())
    data.loops.add(faces.size)
    data.loops.foreach_set('vertex_index', faces.astype(np.int32).ravel())
    data.polygons.add(len(faces))
    data.polygons.foreach_set('loop_start', np.arange(0, faces.size, corners, dtype=np.int32))
    data.polygons.foreach_set('loop_total', np.full(len(faces), corners, np.int32))
    data.polygons.foreach_set('use_smooth', np.ones(len(faces), bool))
    data.update(calc_edges=True)
    for key, values in known.items():
        if values.ndim == 1:
            data.attributes.new(key, 'FLOAT', 'POINT').data.foreach_set('value', values.astype(np.float32))
        else:
            colours = np.concatenate([values, np.ones((len(values), 1))], 1).astype(np.float32)
            data.attributes.new(key, 'FLOAT_COLOR', 'POINT').data.foreach_set('color', colours.ravel())
    data.materials.append(material)
    return add(name, data)


def thicken(thing, thick):
    leaf = thing.modifiers.new('thick', 'SOLIDIFY')
    leaf.thickness, leaf.offset = thick, 0


def subdivide(points, faces, times):
    """The rounded, finer points and faces; the same faces always give them in the same order."""
    thing = mesh('coarse', points, faces, None)
    finer = thing.modifiers.new('finer', 'SUBSURF')
    finer.levels = finer.render_levels = times
    data = thing.evaluated_get(bpy.context.evaluated_depsgraph_get()).to_mesh()
    fine, corners = np.empty(len(data.vertices) * 3, np.float32), np.empty(len(data.polygons) * 4, np.int32)
    data.vertices.foreach_get('co', fine)
    data.loops.foreach_get('vertex_index', corners)
    bpy.data.objects.remove(thing)
    return fine.reshape(-1, 3).astype(float), corners.reshape(-1, 4)


def renumbered(faces):
    """The points that some faces use, and the faces in terms of these."""
    used, corners = np.unique(faces, return_inverse=True)
    return used, corners.reshape(faces.shape)


def above(height):
    """The base mesh's skin down to a height."""
    faces = FACES[GROUPS == 'body']
    return renumbered(faces[REST[faces, 2].min(1) > height])


BUST, BUST_FACES = above(4.6)


def fine_bust(values):
    """The finest skin of head and chest, from the base mesh's points or what else is known of them."""
    return subdivide(values[BUST], BUST_FACES, 3)


def unit(vectors):
    return vectors / np.maximum(np.linalg.norm(vectors, axis=-1, keepdims=True), 1e-9)


def normals(points, faces):
    a, b, c, d = points[faces].swapaxes(0, 1)
    of_faces, of_points = np.cross(c - a, d - b), np.zeros_like(points)
    for corner in faces.T:
        np.add.at(of_points, corner, of_faces)
    return unit(of_points)


def grid(rows, across, closed=False):
    """The faces of a grid of points, row after row; `closed` joins each row's ends."""
    at = np.arange((rows - 1) * across).reshape(rows - 1, across)
    after = np.roll(at, -1, 1)
    if not closed:
        at, after = at[:, :-1], after[:, :-1]
    return np.stack([at, after, after + across, at + across], -1).reshape(-1, 4)
