"""Rubber, plastic, metal and glass of gear."""

import bpy
import numpy as np

from people.clothes import cloth

mid = lambda c: lambda p, q: q * 0 + np.array(c)
rubber = lambda: cloth('rubber', (0.016, 0.017, 0.019), 0.5, bump=0, mottled=0.2, spec=0.4)
plastic = lambda c, rough=0.38, coat=0.3: cloth('plastic', c, rough, 60, 0.05, 0.22, coat=coat, spec=0.45, sheen=0)
metal = lambda c=(0.42, 0.43, 0.44), r=0.28: cloth('metal', c, r, bump=0, mottled=0.1, metal=1, sheen=0)


def glass(name, color, alpha=0.12, rough=0.02):  # tinted, mirrored a little
    m = bpy.data.materials.new(name)
    m.use_nodes = True
    N, L = m.node_tree.nodes, m.node_tree.links
    N.clear()
    o = N.new('ShaderNodeOutputMaterial')
    x = N.new('ShaderNodeMixShader')
    t = N.new('ShaderNodeBsdfTransparent')
    t.inputs[0].default_value = (*color, 1)
    g = N.new('ShaderNodeBsdfGlossy')
    g.inputs['Roughness'].default_value = rough
    f = N.new('ShaderNodeFresnel')
    f.inputs[0].default_value = 1.45
    a = N.new('ShaderNodeMath')
    a.operation = 'ADD'
    a.inputs[1].default_value = alpha
    a.use_clamp = True
    L.new(f.outputs[0], a.inputs[0])
    L.new(a.outputs[0], x.inputs[0])
    L.new(t.outputs[0], x.inputs[1])
    L.new(g.outputs[0], x.inputs[2])
    L.new(x.outputs[0], o.inputs[0])
    m['c'] = color
    return m
