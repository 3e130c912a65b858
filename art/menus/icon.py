"""The program's icon: the jet rising over the sun on the sea."""

import math
from pathlib import Path

import resvg_py

from common.settings import game

SIZE = 512
# The right half of the jet seen from above, nose up, from the nose to the tail
BODY = (
    (0, -214),
    (9, -186),
    (21, -142),
    (33, -96),
    (52, -62),
    (146, 62),
    (141, 84),
    (70, 96),
    (52, 118),
    (40, 118),
    (36, 148),
    (12, 152),
    (0, 140),
)
SPINE = ((0, -214), (9, -186), (19, -120), (26, -40), (28, 60), (36, 148), (12, 152), (0, 140))
TAIL = ((40, 52), (52, 48), (92, 112), (88, 136), (66, 138), (44, 104))
BAND = ((76.5, 87), (92, 112), (90.5, 121), (69, 95))


def shape(points, colour, side=1, more=''):
    return '<path d="M%sZ" fill="%s"%s/>' % ('L'.join('%g %g' % (x * side, y) for x, y in points), colour, more)


def waves():
    """Bands of sea across the sun's reflection, wider towards the viewer."""
    lines = []
    for i in range(7):
        y, high = 334 + 5.2 * i + 3.1 * i * i, 3.2 + 1.5 * i
        wide = 150 - 9 * i + 26 * math.sin(i * 2.4)
        lines.append(
            '<rect x="%.1f" y="%.1f" width="%.1f" height="%.1f" rx="%.1f" fill="#ffc36b" opacity="%.2f"/>'
            % (372 - wide / 2 + 10 * math.sin(i * 1.7), y, wide, high, high / 2, 0.85 - 0.09 * i)
        )
    return ''.join(lines)


def jet():
    flame = '<path d="M-30 146 L-21 236 L-12 150 Z M30 146 L21 236 L12 150 Z" fill="url(#flame)"/>'
    halves = ''
    for side, wing, back, fin in ((-1, '#eef3f7', '#ffffff', '#c3ced8'), (1, '#aebccb', '#cfd9e3', '#8a9aab')):
        halves += (
            shape(BODY, wing, side) + shape(SPINE, back, side) + shape(TAIL, fin, side) + shape(BAND, '#f08a24', side)
        )
        halves += shape(((0, 138), (13, 146), (35, 142), (34, 128), (0, 122)), '#4a5868', side)
    glass = '<path d="M0 -172 C11 -150 14 -120 9 -98 L0 -88 L-9 -98 C-14 -120 -11 -150 0 -172Z" fill="#1c2b3a"/><path d="M-2 -160 C-9 -140 -10 -120 -7 -104 L-2 -100Z" fill="#e2a24a"/>'
    return flame + halves + glass


def icon():
    stops = lambda *s: ''.join(
        '<stop offset="%g" stop-color="%s"%s/>' % (o, c, ' stop-opacity="%g"' % a[0] if a else '') for o, c, *a in s
    )
    return (
        '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 512 512" width="512" height="512"><defs>'
        '<linearGradient id="sky" x2="0" y2="1">'
        + stops((0, '#12304d'), (0.55, '#3c6a86'), (1, '#e79a52'))
        + '</linearGradient>'
        '<linearGradient id="sea" x2="0" y2="1">'
        + stops((0, '#27536b'), (0.35, '#153a53'), (1, '#081a2a'))
        + '</linearGradient>'
        '<linearGradient id="sun" x2="0" y2="1">' + stops((0, '#ffe3a0'), (1, '#ff9a3c')) + '</linearGradient>'
        '<linearGradient id="flame" x2="0" y2="1">'
        + stops((0, '#fff2c8'), (0.35, '#ffb347'), (1, '#ff7a1a', 0))
        + '</linearGradient>'
        '<filter id="soft" x="-50%" y="-50%" width="200%" height="200%"><feGaussianBlur stdDeviation="9"/></filter>'
        '<clipPath id="edge"><rect x="12" y="12" width="488" height="488" rx="108"/></clipPath></defs>'
        '<g clip-path="url(#edge)"><rect width="512" height="330" fill="url(#sky)"/><circle cx="372" cy="322" r="92" fill="url(#sun)"/>'
        '<rect y="326" width="512" height="186" fill="url(#sea)"/>' + waves() + ''
        '<g transform="translate(246 274) rotate(32) scale(1.08)" opacity="0.42" filter="url(#soft)">'
        + shape([(x, y) for x, y in BODY] + [(-x, y) for x, y in BODY[::-1]], '#06121e')
        + '</g>'
        '<g transform="translate(232 252) rotate(32) scale(1.08)">' + jet() + '</g></g>'
        '<rect x="15" y="15" width="482" height="482" rx="105" fill="none" stroke="#ffffff" stroke-opacity="0.16" stroke-width="6"/></svg>\n'
    )


def make_icon():
    """It belongs to the shell, beside the game's folder."""
    drawing = icon()
    Path(game('../desktop/icon.svg')).write_text(drawing)
    Path(game('../desktop/icon.png')).write_bytes(bytes(resvg_py.svg_to_bytes(svg_string=drawing, width=SIZE)))
