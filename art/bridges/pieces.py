"""The road bridges' pieces: a span, the broken span as it tips, piers, a pier's stumps.

The road runs along y; z = 0 is its surface, for the stumps the water.
"""

import math

from common.paints import PALETTE, STONE

LENGTH, WIDTH = 16.0, 9.0
ROAD = 7.5  # width of the asphalt: nearly the road's own
CAP = 2.4  # the columns' upper end under the road
PIERS = (3, 6, 10, 16)  # metres from there to the water
TILTS = (8, 20, 34)  # degrees of the falling span
PALETTE.update(
    {
        'asphalt': ((0.058, 0.058, 0.058), (0.038, 0.037, 0.036), 0.95, 0),  # as dark as the game's roads
        'line': ((0.74, 0.74, 0.69), (0.42, 0.42, 0.40), 0.8, 0),
        'girder_green': ((0.10, 0.145, 0.125), (0.13, 0.075, 0.045), 0.6, 0.1),
        'snow': ((0.76, 0.80, 0.86), (0.62, 0.68, 0.78), 0.9, 0),
        'wet': ((0.12, 0.115, 0.085), (0.05, 0.055, 0.035), 0.5, 0),
    }
)
STONE.update(('asphalt', 'line', 'wet'))  # these blacken and do not rust
STRIPS = 12  # lengthwise strips of the deck, so that a broken end can be ragged


def deck(m, ends):
    """Slab, asphalt and pavements in strips; ends: (near, far) y of each strip."""
    wide = WIDTH / STRIPS
    for i, (near, far) in enumerate(ends):
        x, y, long = -WIDTH / 2 + (i + 0.5) * wide, (near + far) / 2, far - near
        m.block(x, y, -0.42, wide, long, 0.36, 'concrete')
        if abs(x) < ROAD / 2:
            m.block(x, y, -0.058, wide + 0.01, long - 0.06, 0.058, 'asphalt')
        else:
            m.block(x, y, -0.058, wide, long - 0.05, 0.20, 'concrete')


def markings(m, near, far):
    """Edge lines, a dashed middle line, worn patches, gullies and the joints at both ends. The lines are as wide as on the
    game's roads, or they would break off at every bridge."""
    for side in (-1, 1):
        m.block(side * (ROAD / 2 - 0.42), (near + far) / 2, 0, 0.28, far - near, 0.02, 'line')
        for y in (-5, 3):
            m.block(side * (ROAD / 2 - 0.08), y * side, 0, 0.3, 0.5, 0.016, 'dark')
    for y in (-4, 4):
        if near < y - 2 and y + 2 < far:
            m.block(0, y, 0, 0.32, 4.4, 0.02, 'line')
    for x, y, w, l in ((-1.5, 4.4, 1.5, 2.6), (1.4, -2.2, 1.1, 3.4), (1.6, 5.6, 1.3, 1.2)):
        if y + l / 2 < far:
            m.block(x, y, 0, w, l, 0.008, 'dark' if w < 1.2 else 'asphalt')
    for y in (-7.9, 7.9):
        if near < y < far:
            m.block(0, y, 0, WIDTH - 0.9, 0.2, 0.014, 'steel')


def railing(m, side, near, far):
    """Concrete kerb, posts every 2 m, three rails, with a lighter top rail that draws the bridge's outline."""
    x = side * (WIDTH / 2 - 0.16)
    m.block(x, (near + far) / 2, 0.1, 0.32, far - near, 0.28, 'concrete')
    for i in range(8):
        y = -7 + 2 * i
        if near < y < far:
            m.block(x, y, 0.3, 0.16, 0.16, 0.85, 'steel')
    for z, r, paint in ((0.62, 0.035, 'steel'), (0.88, 0.035, 'steel'), (1.16, 0.075, 'paint_white')):
        m.rod((x, near, z), (x, far, z), r, paint, 6)


def girders(m, near, far):
    """Four steel beams with stiffeners on the outer faces, cross frames, and a pipe under one edge."""
    for x in (-3.7, -1.25, 1.25, 3.7):
        m.block(x, (near + far) / 2, -1.75, 0.12, far - near - 0.3, 1.34, 'girder_green')
        m.block(x, (near + far) / 2, -1.84, 0.55, far - near - 0.3, 0.1, 'girder_green')
    for i in range(9):
        y = -7.6 + 1.9 * i
        if near + 0.3 < y < far - 0.3:
            for side in (-1, 1):
                m.block(side * 3.84, y, -1.74, 0.2, 0.09, 1.32, 'girder_green')
            if i % 4 == 0:
                m.block(0, y, -1.5, 7.2, 0.14, 0.9, 'girder_green')
    for side in (-1, 1):
        m.rod((side * 4.28, near + 0.1, -0.72), (side * 4.28, far - 0.1, -0.72), 0.13, 'steel', 8)


def span(m):
    half = LENGTH / 2
    deck(m, [(-half, half)] * STRIPS)
    markings(m, -half, half)
    for side in (-1, 1):
        railing(m, side, -half, half)
    girders(m, -half, half)


def snowed(m):
    """The span in winter: the road is ploughed like all others, and what was on it lies along the railings."""
    span(m)
    for side in (-1, 1):
        for inwards, wide, high in ((0.2, 0.42, 0.7), (0.55, 0.4, 0.45)):
            m.block(side * (WIDTH / 2 - inwards), 0, 0, wide, LENGTH, high, 'snow')


def fall(m):
    """The same span with a ragged, sooty far end, bent bars, and railings that end early."""
    half, r = LENGTH / 2, m.random
    ends = [(-half + r.uniform(0, 0.7), half - r.uniform(0.6, 3.4) - 0.8 * math.sin(i * 0.9)) for i in range(STRIPS)]
    deck(m, ends)
    markings(m, -half + 0.7, min(e[1] for e in ends))
    railing(m, -1, -half, 3.4)
    railing(m, 1, -half + 0.4, 5.6)
    girders(m, -half, 5.9)
    for i, (near, far) in enumerate(ends):
        x = -WIDTH / 2 + (i + 0.5) * WIDTH / STRIPS
        for k in (-0.2, 0.15):
            tip = (x + k + r.normal(0, 0.25), far + r.uniform(0.5, 1.5), -0.25 - r.uniform(0, 0.9))
            m.rod((x + k, far - 0.2, -0.22), tip, 0.045, 'girder', 5)
    for _ in range(38):
        x, y, s = r.uniform(-3.8, 3.8), 5.2 - abs(r.normal(0, 2.6)), r.uniform(0.15, 0.6)
        with m.at(x, y, 0, turn=r.uniform(0, 90), pitch=r.uniform(-20, 20)):
            m.block(0, 0, -0.05, s, s * r.uniform(0.5, 1.3), s * 0.5, 'concrete')
    for piece in m.pieces:
        top = piece.points[:, 1].max()
        piece.soot = float(min(0.95, max(0.05, (top + 1.5) / 9))) if piece.middle[1] > -2 else 0.12


def columns(m, top, bottom):
    for x in (-2.5, 2.5):
        m.rod((x, 0, bottom), (x, 0, top), 0.62, 'concrete', 16)
        m.rod((x, 0, bottom), (x, 0, bottom + 1.1), 0.65, 'wet', 16)


def pier(m, height):
    """A cap under the girders, two columns, a tie between tall ones, and a footing that the water has stained."""
    water = -CAP - height
    m.prism(
        [(-0.75, -1.86 - 0.1), (-0.75, -2.5), (-0.5, -2.9), (0.5, -2.9), (0.75, -2.5), (0.75, -1.96)],
        -4.2,
        4.2,
        'concrete',
    )
    for x in (-3.7, -1.25, 1.25, 3.7):
        m.block(x, 0, -1.97, 0.7, 0.8, 0.12, 'dark')
    columns(m, -2.6, water)
    if height > 5:
        m.block(0, 0, water + height * 0.45, 4.4, 0.7, 0.8, 'concrete')
    m.block(0, 0, water - 0.5, 7.4, 2.5, 1.15, 'wet')
    m.block(0, 0, water + 0.65, 7.3, 2.4, 0.3, 'concrete', 0.12)


def stub(m):
    """Two broken columns on their footing, with bars and lumps."""
    r = m.random
    m.block(0, 0, -0.5, 7.4, 2.5, 1.0, 'wet')
    m.block(0, 0, 0.5, 7.3, 2.4, 0.25, 'concrete', 0.12)
    for x, high in ((-2.5, 2.3), (2.5, 1.5)):
        m.rod((x, 0, 0.5), (x, 0, high), 0.62, 'concrete', 14)
        for i in range(9):
            a = i * 0.7
            p = (x + 0.42 * math.cos(a), 0.42 * math.sin(a))
            with m.at(p[0] * 1, p[1], high - 0.15, turn=r.uniform(0, 90), pitch=r.uniform(-25, 25)):
                m.block(0, 0, 0, 0.42, 0.42, r.uniform(0.2, 0.75), 'concrete', 0.08)
            m.rod(
                (*p, high),
                (p[0] + r.normal(0, 0.3), p[1] + r.normal(0, 0.3), high + r.uniform(0.6, 1.3)),
                0.04,
                'girder',
                5,
            )
    for _ in range(16):
        with m.at(r.uniform(-3.3, 3.3), r.uniform(-1, 1), 0.7, turn=r.uniform(0, 90), pitch=r.uniform(-30, 30)):
            m.block(0, 0, 0, r.uniform(0.2, 0.8), r.uniform(0.2, 0.7), r.uniform(0.15, 0.4), 'concrete')
    for piece in m.pieces:
        piece.soot = 0.35


SPAN = (0, -0.4, 20.6, 32)
# piece -> variants of (builder, tilt, height of the frame's middle, metres across the frame, headings that differ)
PIECES = {
    'span': [(span, *SPAN)],
    'fall': [(fall, t, -0.4, 21.0, 64) for t in TILTS],
    'pier': [(lambda m, h=h: pier(m, h), 0, -1 - (CAP + h) / 2, max(11, 0.82 * (h + 1.5) + 7), 32) for h in PIERS],
    'stub': [(stub, 0, 0.8, 11, 32)],
}
WINTER = (snowed, *SPAN)
