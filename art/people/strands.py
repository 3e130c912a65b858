"""Hair as real curves: n strands of k points each."""

import bpy
import numpy as np


def hair_mat(color, rough=0.35, rnd=0.25):
    m = bpy.data.materials.new('hair')
    m.use_nodes = True
    N, L = m.node_tree.nodes, m.node_tree.links
    b = N.new('ShaderNodeBsdfHairPrincipled')
    b.parametrization = 'COLOR'
    b.inputs['Color'].default_value = (*color, 1)
    b.inputs['Roughness'].default_value = rough
    b.inputs['Radial Roughness'].default_value = 0.5
    b.inputs['Random Roughness'].default_value = 0.2
    b.inputs['IOR'].default_value = 1.42
    b.inputs['Random Color'].default_value = rnd
    L.new(b.outputs[0], N['Material Output'].inputs[0])
    return m


def strands(name, P, rad, mat, taper=0.85):
    n, k = P.shape[:2]
    t = np.linspace(0, 1, k)
    me = bpy.data.meshes.new(name + '_edges')
    me.vertices.add(n * k)
    me.vertices.foreach_set('co', P.astype(np.float32).ravel())
    E = (np.stack([np.arange(k - 1), np.arange(1, k)], 1)[None] + np.arange(n)[:, None, None] * k).reshape(-1, 2)
    me.edges.add(len(E))
    me.edges.foreach_set('vertices', E.astype(np.int32).ravel())
    rad = np.broadcast_to(np.asarray(rad, float), (n,))
    me.attributes.new('rad', 'FLOAT', 'POINT').data.foreach_set(
        'value', (rad[:, None] * (1 - taper * t**2)).astype(np.float32).ravel()
    )
    src = bpy.data.objects.new(name + '_edges', me)
    bpy.context.scene.collection.objects.link(src)
    src.hide_render = True
    g = bpy.data.node_groups.new(name, 'GeometryNodeTree')
    for way in ('INPUT', 'OUTPUT'):
        g.interface.new_socket('G', in_out=way, socket_type='NodeSocketGeometry')
    N, L = g.nodes, g.links
    N.new('NodeGroupInput')
    go = N.new('NodeGroupOutput')
    oi = N.new('GeometryNodeObjectInfo')
    oi.inputs[0].default_value = src
    mc = N.new('GeometryNodeMeshToCurve')
    sr = N.new('GeometryNodeSetCurveRadius')
    na = N.new('GeometryNodeInputNamedAttribute')
    na.data_type = 'FLOAT'
    na.inputs[0].default_value = 'rad'
    sm_ = N.new('GeometryNodeSetMaterial')
    sm_.inputs['Material'].default_value = mat
    L.new(oi.outputs['Geometry'], mc.inputs[0])
    L.new(mc.outputs[0], sr.inputs['Curve'])
    L.new(na.outputs[0], sr.inputs['Radius'])
    L.new(sr.outputs[0], sm_.inputs[0])
    L.new(sm_.outputs[0], go.inputs[0])
    o = bpy.data.objects.new(name, bpy.data.hair_curves.new(name))
    bpy.context.scene.collection.objects.link(o)
    o.modifiers.new('g', 'NODES').node_group = g
    return o
