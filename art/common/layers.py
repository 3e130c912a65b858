"""Renders whose light is worked on afterwards, as numbers instead of a finished picture."""

import bpy
import numpy as np

from common import settings


def read_exr(path):
    """An EXR picture's floats, its first row on top."""
    image = bpy.data.images.load(str(path))
    image.colorspace_settings.name = 'Non-Color'
    flat = np.empty(image.size[0] * image.size[1] * 4, np.float32)
    image.pixels.foreach_get(flat)
    return flat.reshape(image.size[1], image.size[0], 4)[::-1].copy()


def render_layer(scene, name):
    """Renders; gives the light (linear, colours multiplied by alpha) and the distances."""
    scene.view_layers[0].use_pass_z = scene.use_nodes = True
    tree, place = scene.node_tree, settings.folder('passes', name)
    tree.nodes.clear()
    source, output = tree.nodes.new('CompositorNodeRLayers'), tree.nodes.new('CompositorNodeOutputFile')
    output.base_path = str(place)
    output.format.file_format, output.format.color_mode, output.format.color_depth = 'OPEN_EXR', 'RGBA', '32'
    output.file_slots.clear()
    for slot, part in (('light', 'Image'), ('depth', 'Depth')):
        output.file_slots.new(slot)
        tree.links.new(source.outputs[part], output.inputs[slot])
    bpy.ops.render.render()
    light, depth = (read_exr(next(place.glob(slot + '*.exr'))) for slot in ('light', 'depth'))
    return light, depth[..., 0]
