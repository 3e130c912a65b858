"""The two wreck sheets, sinking vessels and the falling fighter, which share one data file."""

import json
import math

import bpy
import numpy as np
from mathutils import Matrix
from PIL import Image

from aircraft.sheets import PX as FIGHTER_SCALE
from common import settings
from common.pictures import Pages, save, write
from common.stage import Stage
from common.view import atlas_heading
from hulls import patrol_boat, warship
from hulls.make import BOAT_SCALE, FRAME, SHIP_SCALE
from wrecks import fighter, vessels

HEADINGS, STAGES, ATTITUDES = 32, 5, 10
MIDDLE = (FRAME / 2, FRAME / 2)
# Builder of the whole, hull, where she breaks, her house there (width, floor, roof), size against the warship, edge
VESSELS = {
    'boat': (patrol_boat.patrol_boat, patrol_boat.HULL, -2.2, (3.9, 1.5, 3.4), 0.30, 0.1, BOAT_SCALE),
    'ship': (warship.warship, warship.HULL, -4.6, (10.6, 4.6, 9.5), 1.0, 0.2, SHIP_SCALE),
}


class Strip:
    """The rows of one thing at several poses, each at 32 headings."""

    def __init__(self, sheet, pages, scale, turn, shadow):
        self.folder, self.pages = settings.frames(sheet), pages
        self.scale, self.turn, self.shadow = scale, turn, shadow

    def rows(self, title, build, poses):
        """`build` makes the thing; it is only called when frames are missing."""
        rows, stage = [], None
        for number, pose in enumerate(poses):
            rows.append([])
            for k in range(HEADINGS):
                path = self.folder / ('%s-%d-%02d.png' % (title, number, settings.drawn(k, HEADINGS)))
                if not path.exists():
                    if stage is None:
                        stage, thing = Stage(self.scale, land=False, samples=16, depth=0.5), build()
                    turn = Matrix.Rotation(-math.radians(self.turn(settings.drawn(k, HEADINGS))), 4, 'Z')
                    thing.matrix_world = turn @ pose
                    bpy.context.view_layer.update()
                    Image.fromarray(stage.frame((FRAME, FRAME), MIDDLE, self.shadow)).save(path)
                rows[-1].append(self.pages.add(np.asarray(Image.open(path)), MIDDLE))
        return rows


def sinking(strip, name):
    """The three things a vessel becomes: bow half, stern half, and the whole hull rolled over."""
    make_whole, hull, cut, house, size, edge, _ = VESSELS[name]
    sets = {}
    for title, side, end in (('bow', -1, hull.bow), ('stern', 1, hull.stern)):

        def half(side=side):
            return vessels.hull_half(make_whole, hull, cut, side, house, size, edge)

        poses = [vessels.sinking(stage, side, cut, end, size) for stage in range(STAGES)]
        sets[title] = strip.rows(name + '-' + title, half, poses)
    poses = [vessels.rolling(stage, size) for stage in range(STAGES)]
    sets['roll'] = strip.rows(name + '-roll', lambda: vessels.rolled(make_whole, hull, cut, size, edge), poses)
    return sets


def falling(strip):
    """The fighter's four pieces, tumbling."""
    attitudes = range(ATTITUDES)
    return {
        name: strip.rows(name, lambda name=name: fighter.piece(name), [fighter.tumbling(name, a) for a in attitudes])
        for name in fighter.PIECES
    }


def make(sheet):
    """Fills in its own part of the shared data file; the other part stays as the game has it."""
    pages = Pages()
    if sheet == 'sea-wreck':  # frame k shows the bow along compass heading k x 11.25 + 180

        def heading(k):
            return k * 360 / HEADINGS + 180

        part = {'sea': {n: sinking(Strip(sheet, pages, VESSELS[n][-1], heading, True), n) for n in VESSELS}}
    else:
        strip = Strip(sheet, pages, FIGHTER_SCALE, lambda k: atlas_heading(k, HEADINGS), False)
        part = {'fighter': falling(strip)}
    save(pages.pack_one(), settings.game('sprites/%s-atlas.png' % sheet))
    places = (settings.OUT / 'game', settings.GAME)
    known = next(p for p in (place / 'sprites/wreck-data.json' for place in places) if p.exists())
    write(settings.game('sprites/wreck-data.json'), {**json.loads(known.read_text()), **part})
