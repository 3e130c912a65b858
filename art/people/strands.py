"""Hair as real curves: n strands of k points each."""

import bpy
import numpy as np

from common.nodes import shader
from common.scene import add


def hair_material(color, rough=0.35):
    m, g = shader('hair')
    strand = g(
        'BsdfHairPrincipled',
        settings={'parametrization': 'COLOR'},
        Color=color,
        Roughness=rough,
        Radial_Roughness=0.5,
        Random_Roughness=0.2,
        IOR=1.42,
    )
    g('OutputMaterial', Surface=strand)
    return m


def edges(name, points, radius, taper):
    """The strands as loose edges that know their radius; never seen themselves."""
    n, k = points.shape[:2]
    data = bpy.data.meshes.new(name)
    data.vertices.add(n * k)
    data.vertices.foreach_set('co', points.astype(np.float32).ravel())
    steps = np.stack([np.arange(k - 1), np.arange(1, k)], 1)
    pairs = (steps[None] + np.arange(n)[:, None, None] * k).reshape(-1, 2)
    data.edges.add(len(pairs))
    data.edges.foreach_set('vertices', pairs.astype(np.int32).ravel())
    radii = np.broadcast_to(np.asarray(radius, float), (n,))[:, None] * (1 - taper * np.linspace(0, 1, k) ** 2)
    data.attributes.new('rad', 'FLOAT', 'POINT').data.foreach_set('value', radii.astype(np.float32).ravel())
    thing = add(name, data)
    thing.hide_render = True
    return thing


def strands(name, points, radius, material, taper=0.85):
    """Turns the edges into hair as the scene is rendered."""
    group = bpy.data.node_groups.new(name, 'GeometryNodeTree')
    for way in ('INPUT', 'OUTPUT'):
        group.interface.new_socket('Geometry', in_out=way, socket_type='NodeSocketGeometry')
    out, source, curve, thick, known, paint = (
        group.nodes.new(kind)
        for kind in (
            'NodeGroupOutput',
            'GeometryNodeObjectInfo',
            'GeometryNodeMeshToCurve',
            'GeometryNodeSetCurveRadius',
            'GeometryNodeInputNamedAttribute',
            'GeometryNodeSetMaterial',
        )
    )
    source.inputs['Object'].default_value = edges(name + ' edges', points, radius, taper)
    known.inputs['Name'].default_value = 'rad'
    paint.inputs['Material'].default_value = material
    for a, b in (
        (source.outputs['Geometry'], curve.inputs['Mesh']),
        (curve.outputs['Curve'], thick.inputs['Curve']),
        (known.outputs['Attribute'], thick.inputs['Radius']),
        (thick.outputs['Curve'], paint.inputs['Geometry']),
        (paint.outputs['Geometry'], out.inputs[0]),
    ):
        group.links.new(a, b)
    thing = add(name, bpy.data.hair_curves.new(name))
    thing.modifiers.new('grow', 'NODES').node_group = group
    return thing
