"""A short way to wire Blender's shader nodes."""

import bpy


class Graph:
    """graph('TexNoise', Scale=3, Vector=other) adds a node and returns its first output, or the one named second."""

    def __init__(self, tree):
        self.tree = tree

    def __call__(self, kind, out=0, settings=None, **inputs):
        node = self.tree.nodes.new('ShaderNode' + kind)
        for key, value in (settings or {}).items():
            setattr(node, key, value)
        for key, value in inputs.items():
            numbered = key[0] == '_' and key[1:].isdigit()  # _0 is the first input, whatever its name
            socket = node.inputs[int(key[1:]) if numbered else key.replace('_', ' ')]
            if isinstance(value, bpy.types.NodeSocket):
                self.tree.links.new(value, socket)
            else:
                socket.default_value = (*value, 1) if socket.type == 'RGBA' else value
        return node.outputs[out] if node.outputs else node

    def math(self, operation, a, b):
        return self('Math', settings={'operation': operation}, _0=a, _1=b)

    def ramp(self, value, low, high):
        """0 at `low`, 1 at `high`, clamped."""
        return self('MapRange', Value=value, From_Min=low, From_Max=high)

    def mix(self, a, b, share, blend='MIX'):
        return self('MixRGB', settings={'blend_type': blend}, Fac=share, Color1=a, Color2=b)
