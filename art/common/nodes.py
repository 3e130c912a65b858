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
        self.fill(node, inputs)
        return node.outputs[out] if node.outputs else node

    def fill(self, node, inputs):
        """Sets a node's inputs by their names, with _ for spaces, or links them to other nodes' outputs."""
        for key, value in inputs.items():
            numbered = key[0] == '_' and key[1:].isdigit()  # _0 is the first input, whatever its name
            socket = node.inputs[int(key[1:]) if numbered else key.replace('_', ' ')]
            if isinstance(value, bpy.types.NodeSocket):
                self.tree.links.new(value, socket)
            else:
                socket.default_value = (*value, 1) if socket.type == 'RGBA' else value

    def surface(self, **inputs):
        """Sets or links what the material's own surface is made of."""
        self.fill(self.tree.nodes['Principled BSDF'], inputs)

    def math(self, operation, a, b):
        return self('Math', settings={'operation': operation}, _0=a, _1=b)

    def ramp(self, value, low, high):
        """0 at `low`, 1 at `high`, clamped."""
        return self('MapRange', Value=value, From_Min=low, From_Max=high)

    def mix(self, a, b, share, blend='MIX'):
        return self('MixRGB', settings={'blend_type': blend}, Fac=share, Color1=a, Color2=b)

    def own(self, name, out='Color'):
        """What a mesh brings along under a name, for each of its points or faces."""
        return self('Attribute', out, {'attribute_name': name})


def shader(name):
    """A material without any surface yet, and its graph; it ends in graph('OutputMaterial', Surface=…)."""
    m = bpy.data.materials.new(name)
    m.use_nodes = True
    m.node_tree.nodes.clear()
    return m, Graph(m.node_tree)
