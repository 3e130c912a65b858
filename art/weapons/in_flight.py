"""The 14 weapons in flight. Bodies are drawn a third thicker than true: they are only two or three pixels wide in the
game. A weapon stands on its tail."""

import math

from common.paints import PALETTE

THICKER = 1.33
PALETTE.update(
    {
        'ordnance white': ((0.72, 0.73, 0.72), (0.50, 0.50, 0.48), 0.4, 0),
        'ordnance grey': ((0.42, 0.44, 0.46), (0.28, 0.29, 0.30), 0.45, 0),
        'ordnance olive': ((0.155, 0.165, 0.075), (0.10, 0.10, 0.05), 0.6, 0),
        'ordnance black': ((0.025, 0.026, 0.03), (0.02, 0.02, 0.02), 0.3, 0),
        'ordnance steel': ((0.34, 0.33, 0.32), (0.2, 0.18, 0.16), 0.35, 0.6),
        'ordnance yellow': ((0.75, 0.46, 0.03), (0.5, 0.3, 0.04), 0.5, 0),
        'ordnance orange': ((0.80, 0.20, 0.03), (0.5, 0.14, 0.04), 0.5, 0),
        'ordnance brown': ((0.22, 0.10, 0.04), (0.14, 0.07, 0.03), 0.5, 0),
    }
)
LENGTHS = dict(
    aim9x=3.0,
    aim120d=3.7,
    jatm=4.0,
    agm88=4.2,
    jassm=4.3,
    mako=4.0,
    jagm=1.8,
    aesm=3.4,
    mk82=2.3,
    mk84=3.3,
    sdb=1.8,
    gbu12=3.3,
    gbu31=3.9,
    cbu105=2.4,
)
BOMBS = ('mk82', 'mk84', 'sdb', 'gbu12', 'gbu31', 'cbu105')


def body(m, length, width, paint, nose=0.14, blunt=0.15, tail=0.8, nose_paint=None, bands=()):
    """A round body standing on its tail: nose (share of the length) as an ogive, bands as (place, height, paint)."""
    r, z = width / 2 * THICKER, length / 2
    tip = length * nose
    curve = [(r * max(blunt, math.sqrt(1 - u * u)), z - tip + tip * u) for u in (0, 0.3, 0.55, 0.75, 0.9, 1)]
    m.lathe([(r * tail, -z), (r, -z + length * 0.06), (r, z - tip)], paint, 12)
    m.lathe(curve, nose_paint or paint, 12)
    for place, high, colour in bands:
        m.lathe([(r + 0.012, z - length * place - high), (r + 0.012, z - length * place)], colour, 12)
    m.lathe([(r * tail * 0.8, -z - 0.03), (r * tail * 0.8, -z + 0.01)], 'ordnance black', 10)


def fins(m, root, reach, top, bottom, paint, sweep=0.0, tip=0.5, count=4, turn=45, thick=0.045):
    """Flat fins round the body: from `top` down to `bottom`, swept back at the tip, whose chord is a share of the root's."""
    chord = top - bottom
    a, b = top - sweep, top - sweep - chord * tip
    for i in range(count):
        with m.at(turn=turn + i * 360 / count):
            m.prism([(root * 0.8, bottom), (reach, b), (reach, a), (root * 0.8, top)], -thick / 2, thick / 2, paint)


def aim9x(m):
    body(
        m,
        3.0,
        0.13,
        'ordnance grey',
        0.06,
        0.5,
        nose_paint='ordnance black',
        bands=((0.2, 0.1, 'ordnance yellow'), (0.52, 0.1, 'ordnance brown')),
    )
    fins(m, 0.08, 0.26, 0.95, 0.72, 'ordnance steel', 0.1)
    fins(m, 0.08, 0.36, -1.12, -1.48, 'ordnance grey', 0.12)


def aim120d(m):
    body(
        m,
        3.7,
        0.18,
        'ordnance white',
        0.17,
        0.08,
        nose_paint='ordnance grey',
        bands=((0.27, 0.09, 'ordnance yellow'), (0.62, 0.09, 'ordnance brown')),
    )
    fins(m, 0.1, 0.36, 0.3, -0.12, 'ordnance white', 0.32, 0.2)
    fins(m, 0.1, 0.42, -1.35, -1.7, 'ordnance white', 0.18)


def jatm(m):
    body(
        m,
        4.0,
        0.19,
        'ordnance grey',
        0.24,
        0.04,
        nose_paint='ordnance white',
        bands=((0.3, 0.08, 'ordnance yellow'), (0.55, 0.3, 'ordnance white')),
    )
    fins(m, 0.1, 0.2, 0.3, -1.2, 'ordnance grey', 0.2, 0.8)
    fins(m, 0.1, 0.4, -1.5, -1.92, 'ordnance grey', 0.22, 0.4)


def agm88(m):
    body(
        m,
        4.2,
        0.26,
        'ordnance white',
        0.16,
        0.06,
        nose_paint='ordnance steel',
        bands=((0.3, 0.1, 'ordnance yellow'), (0.66, 0.1, 'ordnance brown')),
    )
    fins(m, 0.15, 0.6, 0.5, -0.25, 'ordnance white', 0.5, 0.28)
    fins(m, 0.15, 0.42, -1.65, -2.05, 'ordnance white', 0.15)


def jassm(m):
    """A flat-sided cruise missile with its long wings out and one fin; it flies with its back up (-y before it lies down)."""
    rings = []
    for z, w, h in ((-2.1, 0.22, 0.16), (-1.7, 0.33, 0.24), (1.1, 0.34, 0.25), (1.75, 0.22, 0.15), (2.1, 0.05, 0.04)):
        rings.append(
            [
                (w, h * 0.2, z),
                (w * 0.62, -h, z),
                (-w * 0.62, -h, z),
                (-w, h * 0.2, z),
                (-w * 0.5, h, z),
                (w * 0.5, h, z),
            ]
        )
    m.loft(rings, 'ordnance grey')
    for side in (-1, 1):
        with m.at(0, 0.06, 0.15, turn=-90 * side):
            m.prism([(0.2, -0.22), (1.35, -0.62), (1.35, -0.4), (0.2, 0.22)], -0.03, 0.03, 'ordnance steel')
    with m.at(turn=180):
        m.prism([(0.1, -2.05), (0.62, -2.1), (0.62, -1.85), (0.1, -1.5)], -0.03, 0.03, 'ordnance grey')
    m.block(0, -0.27, -0.7, 0.26, 0.04, 0.9, 'ordnance black')
    m.block(0, -0.27, 0.7, 0.34, 0.04, 0.1, 'ordnance yellow')


def mako(m):
    body(
        m,
        4.0,
        0.33,
        'ordnance white',
        0.42,
        0.03,
        nose_paint='ordnance steel',
        bands=((0.47, 0.12, 'ordnance black'), (0.7, 0.1, 'ordnance yellow')),
    )
    fins(m, 0.2, 0.52, -1.35, -1.95, 'ordnance black', 0.38, 0.35)


def jagm(m):
    body(
        m,
        1.8,
        0.18,
        'ordnance olive',
        0.09,
        0.55,
        nose_paint='ordnance black',
        bands=((0.18, 0.08, 'ordnance yellow'), (0.6, 0.07, 'ordnance brown')),
    )
    fins(m, 0.1, 0.27, -0.05, -0.3, 'ordnance olive', 0.1)
    fins(m, 0.1, 0.3, -0.65, -0.88, 'ordnance olive', 0.08)


def aesm(m):
    body(
        m,
        3.4,
        0.22,
        'ordnance white',
        0.12,
        0.4,
        nose_paint='ordnance orange',
        bands=((0.22, 0.16, 'ordnance black'), (0.42, 0.1, 'ordnance orange')),
    )
    fins(m, 0.12, 0.27, 0.7, -0.9, 'ordnance grey', 0.25, 0.75)
    fins(m, 0.12, 0.46, -1.25, -1.65, 'ordnance orange', 0.2)


def iron(m, length, width):
    """A general-purpose bomb's case: long ogive, yellow ring, slim tail cone."""
    r, z = width / 2 * THICKER, length / 2
    m.lathe([(r * 0.38, -z), (r * 0.62, -z * 0.62), (r, -z * 0.22), (r, z * 0.2)], 'ordnance olive', 14)
    top = z * (1 - 0.2)
    m.lathe(
        [(r * math.sqrt(1 - (u * 0.985) ** 2), z * 0.2 + top * u) for u in (0, 0.3, 0.55, 0.75, 0.9, 1)],
        'ordnance olive',
        14,
    )
    m.lathe([(r * 0.885, z * 0.62), (r * 0.83, z * 0.7)], 'ordnance yellow', 14)
    m.rod((0, 0, z - 0.03), (0, 0, z + 0.05), 0.05, 'ordnance steel')
    for at in (0.16, -0.2):
        m.block(0, -r - 0.02, at, 0.06, 0.07, 0.09, 'ordnance steel')


def mk82(m):
    """With its four brake plates spread behind it."""
    iron(m, 2.2, 0.27)
    for i in range(4):
        with m.at(0, 0, -0.72, turn=45 + 90 * i, pitch=0):
            m.prism([(0.08, 0), (0.62, -0.34), (0.60, -0.40), (0.06, -0.08)], -0.15, 0.15, 'ordnance steel')
    fins(m, 0.08, 0.26, -0.62, -1.08, 'ordnance olive', 0.15, 0.7, turn=0)


def mk84(m):
    iron(m, 3.3, 0.46)
    fins(m, 0.14, 0.46, -0.95, -1.62, 'ordnance olive', 0.4, 0.42, thick=0.05)


def sdb(m):
    """Slim, with the glider wings open over its back."""
    body(m, 1.8, 0.19, 'ordnance grey', 0.2, 0.1, nose_paint='ordnance steel', bands=((0.3, 0.07, 'ordnance yellow'),))
    for side in (-1, 1):
        with m.at(0, -0.14, 0.1, turn=-90 * side):
            m.prism([(0.0, 0.18), (0.0, 0.02), (0.72, -0.32), (0.72, -0.2)], -0.03, 0.03, 'ordnance white')
            m.prism([(0.0, -0.5), (0.0, -0.62), (0.72, -0.32), (0.72, -0.2)], -0.03, 0.03, 'ordnance white')
    fins(m, 0.1, 0.26, -0.66, -0.86, 'ordnance grey', 0.06)


def gbu12(m):
    """The laser head with its ring on a thin neck, small fins in front, wide wings behind."""
    with m.at(0, 0, -0.15):
        iron(m, 2.3, 0.27)
    m.rod((0, 0, 0.95), (0, 0, 1.45), 0.10, 'ordnance grey', 10)
    m.lathe([(0.11, 1.42), (0.13, 1.5), (0.13, 1.58), (0.05, 1.66)], 'ordnance steel', 12)
    fins(m, 0.09, 0.34, 1.32, 1.05, 'ordnance grey', 0.12)
    fins(m, 0.09, 0.62, -0.95, -1.6, 'ordnance grey', 0.34, 0.42)


def gbu31(m):
    """The heavy bomb with strakes along its belly and a grey tail kit."""
    with m.at(0, 0, 0.2):
        iron(m, 3.5, 0.46)
    m.lathe([(0.19, -1.95), (0.2, -1.6), (0.29, -0.85), (0.3, -0.75)], 'ordnance grey', 14)
    fins(m, 0.28, 0.42, 0.75, -0.35, 'ordnance grey', 0.3, 0.55)
    fins(m, 0.16, 0.5, -1.45, -1.92, 'ordnance grey', 0.2, 0.6)


def cbu105(m):
    """A thick canister with seams, a blunt nose and folding fins."""
    body(
        m,
        2.4,
        0.40,
        'ordnance white',
        0.17,
        0.28,
        0.62,
        nose_paint='ordnance grey',
        bands=((0.2, 0.07, 'ordnance yellow'), (0.42, 0.03, 'ordnance grey'), (0.74, 0.03, 'ordnance grey')),
    )
    fins(m, 0.2, 0.52, -0.7, -1.18, 'ordnance grey', 0.2, 0.6)


WEAPONS = dict(
    aim9x=aim9x, aim120d=aim120d, jatm=jatm, agm88=agm88, jassm=jassm, mako=mako, jagm=jagm, aesm=aesm, mk82=mk82,
    mk84=mk84, sdb=sdb, gbu12=gbu12, gbu31=gbu31, cbu105=cbu105,
)  # fmt: skip
