"""Bakes with Cycles how much light of an evenly white sky reaches each part of a painted model: the game's renderer has
no ambient shade of its own."""

import bpy
import numpy as np

from carrier.painted import coated
from common.nodes import Graph
from common.scene import flat, principled, quality, reset
from common.settings import samples


def bake(faces, coords, size, others):
    """Light on the faces (0..1) as a picture of the given size; `others` and the sea at height 0 only cast shade."""
    scene = reset()
    quality(scene, 8, 8, samples(48))
    scene.render.bake.margin = 2
    scene.world.node_tree.nodes['Background'].inputs[0].default_value = (1, 1, 1, 1)
    grey = principled('grey', (0.25, 0.25, 0.25), 1, Specular_IOR_Level=0)
    image = bpy.data.images.new('light', *size, float_buffer=True)
    grey.node_tree.nodes.active = Graph(grey.node_tree)('TexImage', settings={'image': image}).node
    thing = coated('baked', faces, coords, grey)
    coated('others', others)
    flat('sea')
    bpy.context.view_layer.objects.active = thing
    thing.select_set(True)
    bpy.ops.object.bake(type='DIFFUSE', pass_filter={'DIRECT', 'INDIRECT'})
    a = np.empty(size[0] * size[1] * 4, np.float32)
    image.pixels.foreach_get(a)
    return a.reshape(size[1], size[0], 4)[::-1, :, 0].copy()
