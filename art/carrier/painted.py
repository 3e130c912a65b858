"""The carrier as Blender objects with painted textures, for pictures of her; the game itself gets a glTF file."""

import bpy
import numpy as np
from PIL import Image

from common import settings
from common.drawing import srgb
from common.nodes import Graph
from common.scene import add, principled


def surface(name, picture, rough, damp=False):
    """Painted steel; `damp`: its shine is broken up by wet patches from the night."""
    m = principled(name, rough=rough)
    g = Graph(m.node_tree)
    path = settings.texture(name + '.png')
    Image.fromarray((srgb(picture) * 255 + 0.5).astype(np.uint8)).save(path, compress_level=1)
    g.surface(Base_Color=g('TexImage', settings={'image': bpy.data.images.load(path)}))
    if damp:
        wet = g('TexNoise', Vector=g('TexCoord', 'Object'), Scale=0.13, Detail=7)
        shine = g('MapRange', Value=wet, From_Min=0.38, From_Max=0.64, To_Min=rough * 0.62, To_Max=min(1, rough * 1.2))
        g.surface(Roughness=shine)
        rivets = g('TexNoise', Vector=g('TexCoord', 'Object'), Scale=2.2, Detail=8, Roughness=0.7)
        g.surface(Normal=g('Bump', Strength=0.25, Distance=0.05, Height=rivets))
    return m


def coated(name, faces, coords=None, material=None):
    """One object of painted faces; their texture coordinates are those of glTF, where v runs down."""
    ends = np.cumsum([0] + [len(f[0]) for f in faces])
    corners = [tuple(range(a, b)) for a, b in zip(ends, ends[1:])]
    data = bpy.data.meshes.new(name)
    data.from_pydata([tuple(p) for f in faces for p in f[0]], [], corners)
    if coords is not None:
        flat = np.concatenate(coords) * (1, -1) + (0, 1)
        data.uv_layers.new().data.foreach_set('uv', flat.astype(np.float32).ravel())
    if material:
        data.materials.append(material)
    return add(name, data)
