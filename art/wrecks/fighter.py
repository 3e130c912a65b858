"""The enemy fighter in four pieces that tumble down, each with its torn edges and its own attitudes."""

import math

import bmesh
import bpy
from mathutils import Matrix, Vector

from aircraft import fighter
from common.nodes import Graph
from common.scene import principled
from wrecks.breaking import edited, tear

WING_ROOT, NECK, TAIL = 2.4, 3.2, -4.8  # metres: where she breaks
# Planes that bound each piece (point, outward normal), and its middle. The left wing stays with the centre.
PIECES = {
    'nose': ([((0, NECK, 0), (0, -1, 0))], (0, 5.6, 0)),
    'centre': ([((0, NECK, 0), (0, 1, 0)), ((0, TAIL, 0), (0, -1, 0)), ((WING_ROOT, 0, 0), (1, 0, 0))], (-1, 0, 0)),
    'wingR': ([((WING_ROOT, 0, 0), (-1, 0, 0)), ((0, TAIL, 0), (0, -1, 0))], (4.0, -2.4, 0)),
    'tail': ([((0, TAIL, 0), (0, 1, 0))], (0, -6.6, 0)),
}
SIDES = {'nose': 110, 'centre': 190, 'wingR': 110, 'tail': 130}  # pixels that hold a piece however it turns
TILT = 8  # degrees of tumble between attitudes


def blacken(paint):
    """Soot over any finished paint, in patches; glass is no longer clear."""
    g = Graph(paint.node_tree)
    surface = g.tree.nodes['Principled BSDF'].inputs
    surface['Alpha'].default_value, socket = 1, surface['Base Color']
    colour = socket.links[0].from_socket if socket.links else tuple(socket.default_value)[:3]
    patch = g('TexNoise', Vector=g('TexCoord', 'Object'), Scale=0.55, Detail=6)
    g.tree.links.new(g.mix(colour, (0.014, 0.012, 0.011), g.ramp(patch, 0.36, 0.60)), socket)


def cut_out(part, planes, inside):
    """Cuts a part of the aircraft down to what lies between the planes, and closes it with its torn inside."""
    part.data.materials.append(inside)
    slot = len(part.data.materials) - 1

    def change(mesh):
        for point, normal in planes:
            everything = mesh.verts[:] + mesh.edges[:] + mesh.faces[:]
            cut = bmesh.ops.bisect_plane(mesh, geom=everything, plane_co=point, plane_no=normal, clear_outer=True)
            edges = [e for e in cut['geom_cut'] if isinstance(e, bmesh.types.BMEdge)]
            for face in bmesh.ops.holes_fill(mesh, edges=edges)['faces']:
                face.material_index = slot
            tear(mesh, point, normal, 0.9, 0.35)

    edited(part, change)


def piece(name):
    """One piece as a single mesh; its origin stays the aircraft's centre."""
    before = set(bpy.data.objects)
    fighter.build()
    bpy.context.view_layer.update()
    inside, parts = principled('torn inside', (0.05, 0.04, 0.035)), []
    for part in [thing for thing in bpy.data.objects if thing not in before and thing.type == 'MESH']:
        part.data = bpy.data.meshes.new_from_object(part.evaluated_get(bpy.context.evaluated_depsgraph_get()))
        part.data.transform(part.matrix_world)
        part.modifiers.clear()
        part.parent, part.matrix_world = None, Matrix()
        cut_out(part, PIECES[name][0], inside)
        if part.data.polygons:
            parts.append(part)
        else:
            bpy.data.objects.remove(part)
    with bpy.context.temp_override(active_object=parts[0], selected_editable_objects=parts):
        bpy.ops.object.join()
    for paint in filter(None, set(parts[0].data.materials)):
        blacken(paint)
    return parts[0]


def tumbling(name, attitude):
    """The piece's own turn about its middle, which comes to the origin."""
    roll, pitch = math.radians(TILT * attitude), math.radians(TILT * 0.45 * attitude)
    turn = Matrix.Rotation(pitch, 4, 'X') @ Matrix.Rotation(roll, 4, 'Y')
    return turn @ Matrix.Translation(-Vector(PIECES[name][1]))
