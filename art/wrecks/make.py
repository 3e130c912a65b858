"""The two wreck sheets, sinking vessels and the falling fighter, which share one data file."""

import json
import math

import bpy
import numpy as np
from mathutils import Matrix
from PIL import Image

from aircraft.sheets import PX
from common import settings
from common.headings import headings
from common.pictures import Pages, save, write
from common.stage import Stage
from common.view import HEIGHT, NORTH, SEA_SUN, atlas_heading, turned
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
    """The rows of one vessel's parts at several poses, each at 32 headings."""

    def __init__(self, pages, scale):
        self.folder, self.pages, self.scale = settings.frames('sea-wreck'), pages, scale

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
                    compass = settings.drawn(k, HEADINGS) * 360 / HEADINGS + 180
                    turn = Matrix.Rotation(-math.radians(compass), 4, 'Z')
                    thing.matrix_world = turn @ pose
                    bpy.context.view_layer.update()
                    Image.fromarray(stage.frame((FRAME, FRAME), MIDDLE)).save(path)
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


def falling(pages, name):
    """One of the fighter's pieces at each attitude and heading, each frame about the whole aircraft's middle."""
    rows, middle, side = [], fighter.PIECES[name][1], fighter.SIDES[name]
    poses = [fighter.tumbling(name, attitude) for attitude in range(ATTITUDES)]
    lit = (SEA_SUN, 4.5)
    sheets = headings('fighter-' + name, lambda: fighter.piece(name), lit, side, PX, poses, HEADINGS, HEADINGS, 5)
    for frames in sheets:
        rows.append([])
        for k, frame in enumerate(frames):
            east, north, up = turned(middle, atlas_heading(k, HEADINGS))[0] * PX
            x, y = round(FRAME / 2 + east - side / 2), round(FRAME / 2 - north * NORTH - up * HEIGHT - side / 2)
            whole = np.zeros((FRAME + 2 * side, FRAME + 2 * side, 4), np.uint8)
            whole[side + y : 2 * side + y, side + x : 2 * side + x] = frame
            rows[-1].append(pages.add(whole[side:-side, side:-side], MIDDLE))
    return rows


def make(sheet):
    """Fills in its own part of the shared data file; the other part stays as the game has it."""
    pages = Pages()
    if sheet == 'sea-wreck':
        part = {'sea': {name: sinking(Strip(pages, VESSELS[name][-1]), name) for name in VESSELS}}
    else:
        part = {'fighter': {name: falling(pages, name) for name in fighter.PIECES}}
    save(pages.pack_one(), settings.game('sprites/%s-atlas.png' % sheet))
    places = (settings.OUT / 'game', settings.GAME)
    known = next(p for p in (place / 'sprites/wreck-data.json' for place in places) if p.exists())
    write(settings.game('sprites/wreck-data.json'), {**json.loads(known.read_text()), **part})
