"""Paint, wood, glass and cloth for rooms in which people have lived."""

import bpy

from common.closeup import painted, worn_paint
from common.nodes import Graph, shader
from common.scene import glowing, principled
from desk.make import materials as desk_materials


def wall_paint(portrait=None):
    """Cream above, green gloss below, a stripe between; stains, worn patches, the trowel's marks. Where a portrait hung
    (left, right, bottom, top) the cream has stayed pale."""
    m = principled('wall', (0.4, 0.4, 0.3), 0.6)
    g = Graph(m.node_tree)
    at = g('TexCoord', 'Object')
    height = g('SeparateXYZ', 'Z', Vector=at)

    def noise(scale, low, high, detail=6, stretch=(1, 1, 1)):
        moved = g('Mapping', Vector=at, Scale=stretch)
        return g.ramp(g('TexNoise', Vector=moved, Scale=scale, Detail=detail), low, high)

    soft = noise(1.1, 0.3, 0.7)
    upper = g.mix((0.40, 0.36, 0.27), (0.52, 0.48, 0.38), soft)
    upper = g.mix(upper, (0.26, 0.22, 0.15), g.math('MULTIPLY', noise(2.2, 0.54, 0.8, 8, (2.5, 1, 0.25)), 0.55))
    if portrait:
        along = g('SeparateXYZ', 'X', Vector=at)
        pale = 0.75
        for value, (low, high) in ((along, portrait[:2]), (height, portrait[2:])):
            for a, b in ((low, low + 0.012), (high, high - 0.012)):
                pale = g.math('MULTIPLY', pale, g.ramp(value, a, b))
        upper = g.mix(upper, (0.62, 0.575, 0.47), pale)
    lower = g.mix((0.060, 0.105, 0.092), (0.092, 0.150, 0.130), soft)
    lower = g.mix(lower, (0.045, 0.070, 0.060), g.math('MULTIPLY', noise(3, 0.5, 0.75, 8, (2.5, 1, 0.4)), 0.5))
    edge = g.math('ADD', height, g.math('MULTIPLY', noise(9, 0, 1), 0.004))
    tone = g.mix(lower, upper, g.ramp(edge, 1.152, 1.154))
    stripe = g.math('MULTIPLY', g.ramp(edge, 1.128, 1.130), g.ramp(edge, 1.156, 1.154))
    tone = g.mix(tone, (0.09, 0.035, 0.022), stripe)
    g.surface(Base_Color=tone)
    rough = g('MapRange', Value=edge, From_Min=1.12, From_Max=1.15, To_Min=0.33, To_Max=0.8)
    g.surface(Roughness=rough)
    g.surface(Normal=g('Bump', Strength=0.35, Distance=0.004, Height=noise(14, 0.2, 0.8, 5)))
    return m


def wood(name, dark, light, rough=0.4, along=(1.0, 16, 16)):
    """Boards of their own tone each, with grain along x."""
    m = principled(name, dark, rough)
    g = Graph(m.node_tree)
    own = g('ObjectInfo', 'Random')
    at = g('Mapping', Vector=g('TexCoord', 'Object'), Scale=along, Location=g.math('MULTIPLY', own, 40))
    grain = g.ramp(g('TexNoise', Vector=at, Scale=1.6, Detail=9, Distortion=0.6), 0.3, 0.72)
    tone = g.mix(dark, light, grain)
    tone = g.mix(tone, dark, g.math('MULTIPLY', own, 0.45))
    wear = g.ramp(g('TexNoise', Vector=g('TexCoord', 'Object'), Scale=4, Detail=7), 0.35, 0.7)
    g.surface(Base_Color=tone)
    g.surface(Roughness=g('MapRange', Value=wear, To_Min=rough * 0.65, To_Max=min(1, rough * 1.5)))
    g.surface(Normal=g('Bump', Strength=0.18, Distance=0.0005, Height=grain))
    return m


def panelling():
    """Upright boards, painted pale long ago; each has a tone of its own, and wood shows where people lean."""
    m = principled('panelling', (0.4, 0.4, 0.3), 0.6)
    g = Graph(m.node_tree)
    at = g('TexCoord', 'Object')
    along, height = g('SeparateXYZ', 'X', Vector=at), g('SeparateXYZ', 'Z', Vector=at)
    board = g.math('DIVIDE', along, 0.118)
    number, part = (
        g('Math', settings={'operation': 'FLOOR'}, _0=board),
        g('Math', settings={'operation': 'FRACT'}, _0=board),
    )
    own = g('TexWhiteNoise', 'Value', {'noise_dimensions': '1D'}, W=number)
    moved = g('Mapping', Vector=at, Scale=(9, 9, 0.8), Location=g.math('MULTIPLY', own, 30))
    grain = g.ramp(g('TexNoise', Vector=moved, Scale=2.4, Detail=8, Distortion=0.5), 0.3, 0.7)
    paint = g.mix((0.235, 0.260, 0.205), (0.340, 0.360, 0.290), own)
    paint = g.mix(paint, (0.15, 0.15, 0.10), g.math('MULTIPLY', grain, 0.35))
    bare = g.mix((0.105, 0.060, 0.030), (0.200, 0.125, 0.068), grain)
    worn = g('TexNoise', Vector=g('Mapping', Vector=at, Scale=(5, 5, 1.1)), Scale=2.0, Detail=9)
    lean = g('MapRange', Value=height, From_Min=0.7, From_Max=1.5, To_Min=0.10, To_Max=-0.02)
    share = g.ramp(g.math('ADD', worn, lean), 0.66, 0.69)
    tone = g.mix(paint, bare, share)
    seam = g.math('MULTIPLY', g.ramp(part, 0.0, 0.035), g.ramp(part, 1.0, 0.965))
    g.surface(Base_Color=g.mix((0.025, 0.020, 0.014), tone, seam))
    g.surface(Roughness=g('MapRange', Value=grain, To_Min=0.42, To_Max=0.7))
    relief = g.math('ADD', g.math('MULTIPLY', seam, 1.0), g.math('MULTIPLY', grain, 0.05))
    relief = g.math('SUBTRACT', relief, g.math('MULTIPLY', share, 0.05))
    g.surface(Normal=g('Bump', Strength=0.8, Distance=0.006, Height=relief))
    return m


def cut_wood(picture):
    """Only what a knife has cut, as a picture tells; the rest is clear."""
    m, g = shader('cut')
    lines = g('TexImage')
    lines.node.image = bpy.data.images.load(picture)
    dark = g('BsdfDiffuse', Color=(0.016, 0.008, 0.004))
    g('OutputMaterial', Surface=g('MixShader', Fac=g.math('MULTIPLY', lines, 0.8), _1=g('BsdfTransparent'), _2=dark))
    return m


def clear_glass():
    """Thin glass: it lets light through and mirrors a little."""
    m, g = shader('clear')
    share = g('MapRange', Value=g('LayerWeight', 'Facing', Blend=0.3), To_Min=0.04, To_Max=0.5)
    g(
        'OutputMaterial',
        Surface=g(
            'MixShader',
            Fac=share,
            _1=g('BsdfTransparent', Color=(0.92, 0.95, 0.93)),
            _2=g('BsdfGlossy', Color=(0.9, 0.9, 0.9), Roughness=0.05),
        ),
    )
    return m


def film(name, colour, least, most, scale=3.0):
    """What lets light through and catches some of it: dirty glass, paper tape."""
    m, g = shader(name)
    share = g(
        'MapRange',
        Value=g('TexNoise', Vector=g('TexCoord', 'Object'), Scale=scale, Detail=8),
        From_Min=0.35,
        From_Max=0.75,
        To_Min=least,
        To_Max=most,
    )
    caught = g('MixShader', Fac=0.5, _1=g('BsdfTranslucent', Color=colour), _2=g('BsdfDiffuse', Color=colour))
    g('OutputMaterial', Surface=g('MixShader', Fac=share, _1=g('BsdfTransparent'), _2=caught))
    return m


def lit_glass(glow):
    """Green glass with a bulb behind it: brightest low down, where the bulb is."""
    m = principled('lit shade', (0.030, 0.085, 0.050), 0.14, 0, Coat_Weight=0.6)
    g = Graph(m.node_tree)
    at = g('TexCoord', 'Object')
    height = g('SeparateXYZ', 'Z', Vector=at)
    near = g.math(
        'MULTIPLY',
        g.ramp(height, 0.415, 0.325),
        g('MapRange', Value=g('LayerWeight', 'Facing', Blend=0.35), To_Min=1.0, To_Max=0.35),
    )
    cloud = g('MapRange', Value=g('TexNoise', Vector=at, Scale=9, Detail=4), To_Min=0.75, To_Max=1.2)
    g.surface(
        Emission_Color=g.mix((0.02, 0.09, 0.04), (0.50, 0.56, 0.16), near),
        Emission_Strength=g.math(
            'MULTIPLY', g.math('ADD', g.math('POWER', near, 2.2), 0.05), g.math('MULTIPLY', cloud, 0.40 * glow)
        ),
    )
    return m


def cloth(name, colour, other=None, weave=260, rough=0.95):
    """Wool or cotton with its threads; `other` makes stripes across."""
    m = principled(name, colour, rough, Sheen_Weight=0.15)
    g = Graph(m.node_tree)
    at = g('TexCoord', 'Object')
    soft = g.ramp(g('TexNoise', Vector=at, Scale=5, Detail=6), 0.3, 0.7)
    tone = g.mix(tuple(c * 0.72 for c in colour), tuple(c * 1.2 for c in colour), soft)
    if other:
        along = g('SeparateXYZ', 'Y', Vector=at)
        wave = g('Math', settings={'operation': 'SINE'}, _0=g.math('MULTIPLY', along, 9.0))
        tone = g.mix(tone, other, g.ramp(wave, 0.955, 0.965))
    g.surface(Base_Color=tone)
    threads = g('TexNoise', Vector=at, Scale=weave, Detail=2)
    g.surface(Normal=g('Bump', Strength=0.5, Distance=0.0012, Height=threads))
    return m


def materials():
    """What all rooms are made of, by names."""
    m = desk_materials()
    m.update(
        floor=wood('floor', (0.050, 0.026, 0.014), (0.115, 0.062, 0.034), 0.36, (16, 1.0, 16)),
        ceiling=painted('ceiling', (0.36, 0.34, 0.29), 0.8, scale=0.8, dirt=0.07),
        boards=wood('boards', (0.060, 0.030, 0.015), (0.165, 0.088, 0.045), 0.34),
        frame=painted('frame', (0.44, 0.42, 0.36), 0.5, scale=6, dirt=0.2),
        pane=film('pane', (0.8, 0.74, 0.62), 0.015, 0.09),
        paper_tape=film('paper tape', (0.40, 0.31, 0.19), 0.88, 1.0, 20),
        cabinet=worn_paint('cabinet', (0.115, 0.135, 0.125), 0.42, scale=4),
        enamel=painted('enamel', (0.62, 0.60, 0.52), 0.16, scale=12, dirt=0.12),
        rim=principled('rim', (0.012, 0.030, 0.085), 0.18),
        tea=principled('tea', (0.060, 0.016, 0.004), 0.05),
        bakelite=painted('bakelite', (0.014, 0.012, 0.011), 0.20, scale=8, dirt=0.2),
        iron=painted('iron', (0.32, 0.31, 0.27), 0.45, scale=10, dirt=0.25),
        chain=painted('chain', (0.20, 0.19, 0.18), 0.36, metal=0.9, scale=30),
        kettle=painted('kettle', (0.020, 0.085, 0.105), 0.17, scale=14, dirt=0.2),
        cork=painted('cork', (0.23, 0.135, 0.065), 0.85, scale=60, dirt=0.35),
        shade=painted('shade', (0.030, 0.060, 0.050), 0.25, scale=9, dirt=0.2),
        dial=glowing('dial', (1, 0.52, 0.14), 1.6),
        stain=film('stain', (0.030, 0.012, 0.005), 0.0, 0.6, 14),
        leaf=principled('leaf', (0.035, 0.085, 0.022), 0.5, Transmission_Weight=0.0),
        petal=principled('petal', (0.50, 0.035, 0.030), 0.6),
        tin=painted('tin', (0.36, 0.36, 0.35), 0.32, metal=0.9, scale=20, bare=(0.20, 0.09, 0.04), bare_share=0.3),
        white=painted('white', (0.62, 0.61, 0.56), 0.4, scale=10, dirt=0.12),
        clear=clear_glass(),
        jam=principled('jam', (0.16, 0.010, 0.012), 0.12),
        black=principled('black plastic', (0.012, 0.012, 0.013), 0.38),
    )
    return m
