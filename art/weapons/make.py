"""The weapons in flight as an atlas, and the pictures of the laptop's payload page."""

import math

from mathutils import Matrix

from aircraft.sheets import PX
from common.headings import HeadingPages, headings
from common.model import Model
from common.view import SEA_SUN
from weapons.in_flight import BOMBS, LENGTHS, WEAPONS
from weapons.portraits import picture

PITCHES = [7.5 * step for step in range(7)]  # of a falling bomb, degrees down


def frames(key, pitches):
    """A weapon's frames at each pitch, and their anchor."""

    def thing():
        model = Model()
        with model.at(pitch=-90):
            WEAPONS[key](model)
        return model.build(key)

    side = math.ceil((LENGTHS[key] + 0.35) * PX / 2) * 2 + 4  # the weapon at any heading, with a margin
    poses = [Matrix.Rotation(math.radians(-down), 4, 'X') for down in pitches]
    return headings(key, thing, (SEA_SUN, 4.4), side, PX, poses), (side / 2, side / 2)


def atlas():
    pages, weapons = HeadingPages(), {}
    for key, length in LENGTHS.items():
        pitches = PITCHES if key in BOMBS else [0]
        sheets, anchor = frames(key, pitches)
        rows = [pages.add_all(sheet, anchor) for sheet in sheets]
        weapons[key] = dict(pitches=pitches, lengthM=length, frames=rows)
    pages.write('weapons', dict(weapons=weapons))


def make(sheet):
    """Every weapon has a picture of its own, made by its name."""
    atlas() if sheet == 'weapons' else picture(sheet)
