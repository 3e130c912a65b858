"""The tiles of sea and land."""

from ground.grain import make_grain
from ground.land import make_land
from ground.sea import make_sea

SHEETS = {'sea': make_sea, 'land': make_land, 'grain': make_grain}


def make(sheet):
    SHEETS[sheet]()
