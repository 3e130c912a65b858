"""The atlas of the road bridges' pieces at 64 headings, and a small one of the span in winter."""

import math

from mathutils import Matrix

from bridges.pieces import PIECES, PIERS, WINTER
from common.headings import HeadingPages, headings
from common.model import Model
from common.view import HEIGHT, LAND_SUN

PX = 9  # pixels a metre


def frames(name, number, build, tilt, middle, across, shown):
    """One variant's frames, and where the road's surface lies in them."""

    def thing():
        model = Model(7)
        build(model)
        return model.build(name)

    side = math.ceil(across * PX / 2) * 2
    pose = Matrix.Translation((0, 0, -middle)) @ Matrix.Rotation(math.radians(-tilt), 4, 'X')
    [pictures] = headings('%s-%d' % (name, number), thing, (LAND_SUN, 5.4), side, PX, [pose], shown)
    return pictures, (side / 2, round(side / 2 + middle * HEIGHT * PX, 2))


def make(sheet):
    pages, pieces = HeadingPages(), {}
    if sheet == 'bridges-winter':
        pages.write(sheet, dict(span=pages.add_all(*frames('span-winter', 0, *WINTER))))
        return
    for name, variants in PIECES.items():
        rows = [pages.add_all(*frames(name, i, *variant)) for i, variant in enumerate(variants)]
        pieces[name] = dict(variants=list(PIERS) if name == 'pier' else list(range(len(variants))), frames=rows)
    pages.write('bridges', dict(pieces=pieces))
