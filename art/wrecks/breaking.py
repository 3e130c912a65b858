"""Cuts finished meshes across and tears the broken edges."""

import bmesh
import numpy as np
from mathutils import Vector, noise


def slice_up(mesh, step):
    """Cuts long faces every step metres along the ship, so that they can bend and blacken in places."""
    ys = [v.co.y for v in mesh.verts]
    for y in np.arange(min(ys) + step, max(ys), step):
        everything = mesh.verts[:] + mesh.edges[:] + mesh.faces[:]
        bmesh.ops.bisect_plane(mesh, geom=everything, plane_co=(0, y, 0), plane_no=(0, 1, 0))


def keep_side(mesh, point, normal):
    """Throws away all that lies beyond a plane, on the side to which the normal points."""
    everything = mesh.verts[:] + mesh.edges[:] + mesh.faces[:]
    bmesh.ops.bisect_plane(mesh, geom=everything, plane_co=point, plane_no=normal, clear_outer=True)


def tear(mesh, point, normal, reach, size):
    """Bends the skin near a cut, most at its edge, and leaves the edge ragged."""
    point, normal = Vector(point), Vector(normal)
    for vertex in mesh.verts:
        near = 1 + (vertex.co - point).dot(normal) / reach
        if near <= 0:
            continue
        place = vertex.co / size
        bend = noise.noise_vector(place) * 0.55 + noise.noise_vector(place * 2.7) * 0.45
        vertex.co += (bend * 0.55 + normal * noise.noise(place * 1.9 + Vector((7, 3, 1))) * 1.3) * near**2 * size


def edited(thing, change):
    mesh = bmesh.new()
    mesh.from_mesh(thing.data)
    change(mesh)
    mesh.to_mesh(thing.data)
    mesh.free()
    return thing
