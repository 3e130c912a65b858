"""Rubber, plastic, metal and glass of gear."""

import numpy as np

from common.nodes import shader
from people.clothes import cloth


def mid(colour):
    """Paints a whole piece in one colour."""
    return lambda p, c: c * 0 + np.array(colour)


def rubber():
    return cloth('rubber', (0.016, 0.017, 0.019), 0.5, bump=0, mottled=0.2, spec=0.4)


def plastic(colour, rough=0.38, coat=0.3):
    return cloth('plastic', colour, rough, 60, 0.05, 0.22, coat=coat, spec=0.45, sheen=0)


def metal(colour=(0.42, 0.43, 0.44), rough=0.28):
    return cloth('metal', colour, rough, bump=0, mottled=0.1, metal=1, sheen=0)


def glass(name, colour, least=0.12, rough=0.02):
    """Tinted, and a little mirrored: at least so much from straight ahead."""
    m, g = shader(name)
    share = g('Math', settings={'operation': 'ADD', 'use_clamp': True}, _0=g('Fresnel', IOR=1.45), _1=least)
    clear, mirror = g('BsdfTransparent', Color=colour), g('BsdfGlossy', Roughness=rough)
    g('OutputMaterial', Surface=g('MixShader', Fac=share, _1=clear, _2=mirror))
    m['c'] = colour
    return m
