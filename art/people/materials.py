"""Cloth, rubber, plastic, metal and glass. A material's own colour goes into the meshes that wear it, where paint may
change it from place to place."""

from common.nodes import Graph, shader
from common.scene import principled


def cloth(colour, rough=0.9, weave=90, bump=0.25, mottled=0.25, metal=0.0, coat=0.0, shine=0.2, fuzz=0.15):
    """Mottled and woven; without weave it serves as plastic and metal."""
    m = principled('cloth', colour, rough, metal, Coat_Weight=coat, Coat_Roughness=0.12, Sheen_Weight=fuzz)
    g = Graph(m.node_tree)
    place = g('TexCoord', 'Object')
    blotch = g.ramp(g('TexNoise', Vector=place, Scale=2.6, Detail=8), 0.32, 0.68)
    tone = g.mix((1 - mottled,) * 3, (1 + mottled * 0.4,) * 3, blotch)
    g.surface(Base_Color=g.mix(g.own('Col'), tone, 1, 'MULTIPLY'), Specular_IOR_Level=shine)
    if bump:
        threads = g('TexNoise', Vector=place, Scale=weave, Detail=3)
        g.surface(Normal=g('Bump', Strength=bump, Distance=0.02, Height=threads))
    m['colour'] = colour
    return m


def leather():
    return cloth((0.060, 0.030, 0.016), 0.48, 34, 0.35, 0.35, shine=0.5, fuzz=0)


def rubber(colour=(0.016, 0.017, 0.019)):
    return cloth(colour, 0.5, bump=0, mottled=0.2, shine=0.4)


def plastic(colour, rough=0.38, coat=0.3):
    return cloth(colour, rough, 60, 0.05, 0.22, coat=coat, shine=0.45, fuzz=0)


def metal(colour=(0.42, 0.43, 0.44), rough=0.28):
    return cloth(colour, rough, bump=0, mottled=0.1, metal=1, fuzz=0)


def clear_glass():
    """Mirrors a little at its edges."""
    m, g = shader('glass')
    clear, mirror = g('BsdfTransparent', Color=(0.97, 0.98, 0.98)), g('BsdfGlossy', Roughness=0.02)
    g('OutputMaterial', Surface=g('MixShader', Fac=g('Fresnel', IOR=1.45), _1=clear, _2=mirror))
    m['colour'] = (1, 1, 1)
    return m
