"""Renders the compounds' parts and the road vehicles: hull, ruin and turret frames, each trimmed to its shadow."""

import json
import math

import numpy as np
from PIL import Image

from common import settings
from common.model import Model
from common.snow import snowed
from common.stage import Stage, bounds
from common.view import HEIGHT, NORTH
from compounds import buildings, halls, trucks, vehicles, works, yard  # noqa: F401  they register their kinds
from compounds.kinds import KINDS, make_hull, make_ruin
from compounds.pack import PARTS, VEHICLES, pack_compounds, pack_vehicles, pack_winter
from compounds.pads import draw_pads


def compass(k, headings):
    """Which way a model built with its front towards -y is turned, so that its front points along map angle
    135 - 360 / headings * k."""
    return 135 - 360 / headings * k - 90


def shade_drum(pivot, size):
    """A squat drum in place of the turret: whichever way it looks, its hull gets a believable shade."""
    m = Model()
    m.rod((*pivot[:2], pivot[2] - 0.3), (*pivot[:2], pivot[2] + size * 0.4), size * 0.5, 'dark', 12)
    return m


def models(kind, which):
    """The Blender objects of one set, and the points that its frames must hold."""
    entry = KINDS[kind]
    if which == 'turret':
        model = Model(7)
        entry['turret'](model)
    else:
        model = make_hull(kind) if which == 'hull' else make_ruin(kind)
    things, outline = [model.build(kind)], model.points()
    if which == 'hull' and 'turret' in entry:
        drum = shade_drum(entry['pivot'], entry.get('shade', 1.8))
        things.append(drum.build('shade'))
        outline = np.r_[outline, drum.points()]
    return things, outline


def render_set(kind, which):
    """The missing frames of one set; gives each heading's file, and its size and anchor."""
    entry, folder, rows = KINDS[kind], settings.frames(kind), []
    headings = 16 if which == 'turret' else entry.get('headings', 8)
    shadow, stage = which != 'turret', None
    for k in range(headings):
        drawn = settings.drawn(k, headings)
        path, facts = (folder / ('%s-%02d.%s' % (which, drawn, end)) for end in ('png', 'json'))
        if not (path.exists() and facts.exists()):
            if stage is None:
                stage = Stage(entry.get('scale', 6.5))
                things, outline = models(kind, which)
                stage.ground.location.z = -entry['pivot'][2] if which == 'turret' else 0
            for thing in things:
                thing.rotation_euler.z = -math.radians(compass(drawn, headings))
            size, anchor = bounds(outline, compass(drawn, headings), stage.scale, shadow)
            Image.fromarray(stage.frame(size, anchor, shadow)).save(path)
            facts.write_text(json.dumps(anchor))
        rows.append((path, json.loads(facts.read_text())))
    return rows


def mounts(pivot, headings, scale):
    """For each hull frame the turret pivot's offset from the hull's anchor, in frame pixels."""
    table = []
    for k in range(headings):
        front, forward = math.radians(135 - 360 / headings * k), -pivot[1] * scale
        down = forward * math.sin(front) * NORTH - pivot[2] * scale * HEIGHT
        table.append([round(forward * math.cos(front), 2), round(down, 2)])
    return table


def render_kind(kind):
    """All frames of a kind, and what the game must know of it."""
    entry = KINDS[kind]
    sets = {'hull': True, 'ruin': entry['wreck'] is not None, 'turret': 'turret' in entry}
    facts = dict(size=entry['size'], pivot=entry.get('pivot'), barrel=entry.get('barrel', 0), mount=None)
    if 'turret' in entry:
        facts['mount'] = mounts(entry['pivot'], entry.get('headings', 8), entry.get('scale', 6.5))
    return {**facts, **{which: render_set(kind, which) if wanted else [] for which, wanted in sets.items()}}


def winter():
    """The finished buildings, masts and tanks under snow. What drives or shoots is in use and has none."""
    data = json.loads((settings.GAME / 'sprites/compound-data.json').read_text())
    sheets = [
        np.asarray(Image.open(settings.GAME / ('sprites/compound-atlas-%d.png' % i)).convert('RGBA'))
        for i in range(data['pages'])
    ]
    frames = {}
    for kind in data['parts']:
        if PARTS.get(kind, ('', 0, 'building'))[2] not in ('building', 'tall', 'tank'):
            continue
        model, rows = make_hull(kind), data['parts'][kind]['hull']
        frames[kind] = []
        for k, (page, x, y, w, h, left, top, _, _, *anchor) in enumerate(rows):
            place, foot = sheets[page][y : y + h, x : x + w], (anchor[0] - left, anchor[1] - top)
            scale = KINDS[kind].get('scale', 6.5)
            frames[kind].append((snowed(place, model, foot, compass(k, len(rows)), scale), foot))
    pack_winter(frames)


def make(sheet):
    if sheet == 'compound-winter':
        winter()
    elif sheet == 'vehicle':
        pack_vehicles({kind: render_kind(kind) for kind in VEHICLES})
    else:
        pack_compounds({kind: render_kind(kind) for kind in KINDS if kind not in VEHICLES}, draw_pads())
