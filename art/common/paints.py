"""Weathered paints for things made of pieces: blotches, rain streaks, worn edges, camouflage, soot."""

import bpy

from common.nodes import Graph
from common.scene import principled

# name: colour, dirt, roughness, metal, and for camouflage the second and third colour (all linear)
PALETTE = {
    'concrete': ((0.44, 0.42, 0.38), (0.20, 0.185, 0.16), 0.9, 0),
    'plaster': ((0.56, 0.49, 0.37), (0.30, 0.24, 0.17), 0.9, 0),
    'sheet': ((0.20, 0.235, 0.20), (0.19, 0.125, 0.08), 0.65, 0.1),
    'sheet_wall': ((0.47, 0.44, 0.35), (0.27, 0.20, 0.13), 0.7, 0.1),
    'brick': ((0.30, 0.145, 0.095), (0.17, 0.10, 0.075), 0.9, 0),
    'net': ((0.19, 0.20, 0.10), (0.11, 0.10, 0.06), 1, 0, (0.30, 0.25, 0.14), (0.08, 0.10, 0.045)),
    'camouflaged': ((0.40, 0.38, 0.33), (0.22, 0.20, 0.16), 0.95, 0, (0.20, 0.215, 0.125), (0.27, 0.21, 0.135)),
    'roof_felt': ((0.24, 0.235, 0.225), (0.13, 0.125, 0.12), 0.95, 0),
    'steel': ((0.30, 0.31, 0.31), (0.17, 0.13, 0.10), 0.5, 0.4),
    'girder': ((0.20, 0.105, 0.065), (0.11, 0.06, 0.04), 0.7, 0.2),
    'paint_white': ((0.70, 0.70, 0.66), (0.44, 0.39, 0.31), 0.5, 0),
    'paint_red': ((0.46, 0.07, 0.035), (0.24, 0.05, 0.03), 0.6, 0),
    'paint_yellow': ((0.66, 0.42, 0.04), (0.36, 0.24, 0.07), 0.6, 0),
    'paint_blue': ((0.10, 0.19, 0.30), (0.07, 0.11, 0.15), 0.5, 0),
    'army': ((0.36, 0.30, 0.18), (0.23, 0.18, 0.11), 0.75, 0, (0.125, 0.135, 0.065), (0.10, 0.075, 0.045)),
    'army_plain': ((0.20, 0.20, 0.105), (0.13, 0.115, 0.07), 0.75, 0),
    'canvas': ((0.155, 0.17, 0.09), (0.09, 0.09, 0.05), 0.95, 0),
    'sandbag': ((0.47, 0.39, 0.25), (0.27, 0.21, 0.13), 0.95, 0),
    'wood': ((0.38, 0.26, 0.14), (0.20, 0.13, 0.07), 0.85, 0),
    'earth': ((0.24, 0.18, 0.105), (0.13, 0.095, 0.055), 1, 0),
    'turf': ((0.060, 0.092, 0.022), (0.105, 0.110, 0.038), 1, 0),
    'rubber': ((0.030, 0.029, 0.027), (0.075, 0.065, 0.05), 0.9, 0),
    'dark': ((0.035, 0.035, 0.035), (0.02, 0.02, 0.02), 0.7, 0),
    'glass': ((0.025, 0.035, 0.045), (0.04, 0.045, 0.045), 0.12, 0),
    'wire': ((0.42, 0.43, 0.42), (0.30, 0.26, 0.21), 0.6, 0.3),
    'scorch': ((0.022, 0.019, 0.016), (0.05, 0.042, 0.034), 1, 0),
    'skin': ((0.42, 0.26, 0.17), (0.38, 0.22, 0.14), 0.7, 0),
}
SOOT, RUST, ASH = (0.016, 0.014, 0.013), (0.15, 0.070, 0.036), (0.25, 0.24, 0.225)
STONE = {
    'concrete',
    'camouflaged',
    'brick',
    'net',
    'plaster',
    'roof_felt',
    'sandbag',
    'earth',
    'turf',
    'wood',
    'canvas',
}  # blackens, does not rust
EDGE = 0.07  # metres of worn, lighter paint along every edge: one pixel of the picture


def material(name, burnt=False, edge_width=EDGE, rust=RUST):
    """The paint called name: blotches, rain streaks, worn edges, a tone for each piece, and soot if it burnt."""
    title = '%s %g %g' % (name + ' burnt' * burnt, edge_width, rust[0])
    if title in bpy.data.materials:
        return bpy.data.materials[title]
    colour, dirt, rough, metal, *camouflage = PALETTE[name]
    m = principled(title, colour, rough, metal)
    g = Graph(m.node_tree)
    place = g('TexCoord', 'Object')
    blotch = g('TexNoise', Vector=place, Scale=0.35, Detail=5, Roughness=0.6)
    streak = g('TexNoise', Vector=g('Mapping', Vector=place, Scale=(1, 1, 0.07)), Scale=3.2, Detail=2)
    base = g('RGB')
    base.default_value = (*colour, 1)
    if camouflage:
        patch = g('TexNoise', Vector=place, Scale=0.62, Detail=1.5, Distortion=0.6)
        base = g.mix(base, camouflage[0], g.ramp(patch, 0.49, 0.53))
        base = g.mix(base, camouflage[1], g.ramp(g('TexNoise', Vector=place, Scale=0.9, Detail=1), 0.60, 0.63))
    base = g.mix(dirt, base, g.ramp(g.math('MULTIPLY', blotch, streak), 0.12, 0.34))
    tone = g('Attribute', 'Fac', {'attribute_name': 'tone'})
    base = g.mix(base, g('CombineColor', Red=tone, Green=tone, Blue=tone), 1.0, 'MULTIPLY')
    if name not in ('glass', 'rubber', 'turf', 'earth'):
        flat, round_ = g('NewGeometry', 'True Normal'), g('Bevel', settings={'samples': 2}, Radius=edge_width)
        edge = g('VectorMath', 'Value', {'operation': 'DOT_PRODUCT'}, _0=flat, _1=round_)
        base = g.mix(base, g.mix(base, (1, 1, 1), 0.22), g.ramp(edge, 0.985, 0.80))
    soot = g('Attribute', 'Fac', {'attribute_name': 'soot'})
    if burnt:
        fire = g('TexNoise', Vector=place, Scale=0.8, Detail=7, Roughness=0.7)
        char = g.mix(
            g.mix(SOOT, (0.075, 0.068, 0.060) if name in STONE else rust, g.ramp(fire, 0.46, 0.60)),
            ASH,
            g.ramp(streak, 0.60, 0.74),
        )
        share = g('Clamp', Value=g.math('MULTIPLY', soot, g.ramp(blotch, 0.28, 0.50)))
        base = g.mix(base, char, g.math('MAXIMUM', share, g.math('MULTIPLY', soot, 0.72)))
    surface = m.node_tree.nodes['Principled BSDF']
    m.node_tree.links.new(base, surface.inputs['Base Color'])
    thin_out(g, surface, name, soot, place)
    return m


def thin_out(g, surface, name, soot, place):
    """Makes a fence's mesh and burnt ground partly transparent."""
    if name == 'wire':  # its mesh is finer than a pixel
        surface.inputs['Alpha'].default_value = 0.30
    if name == 'scorch':  # fades with its soot; only the camera sees it, so that it throws no shadow
        rag = g('TexNoise', Vector=place, Scale=0.55, Detail=9, Roughness=0.72)
        cover = g.ramp(g.math('ADD', soot, g.math('MULTIPLY', rag, 0.9)), 0.62, 1.25)
        seen = g.math('MULTIPLY', cover, g('LightPath', 'Is Camera Ray'))
        g.surface(Alpha=g.math('MULTIPLY', seen, 0.88))
