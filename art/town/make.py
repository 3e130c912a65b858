"""The town's buildings and ruins, and the trees: colour frames, and their shadows in frames of their own."""

import json
import math

import bpy
import numpy as np
from PIL import Image

from common import settings
from common.pictures import GAP, Pages, save, visible, write
from common.snow import frosted, snowed
from common.stage import Stage, bounds
from town.buildings import town_building
from town.plan import BUILDINGS, DRAWN, ROTATIONS, SCALE, SHADOW_SCALE, SIZES, TREE_COLUMNS, TREE_FRAMES, TREES
from town.ruins import town_ruin
from town.trees import town_tree

TREE_LIGHT = 1.14  # the game tints every tree darker
SHADOW_DEPTH = {'tree': 0.95, 'building': 0.85}  # the game adds neighbours' shadows up to black
SHEET_WIDTH = 2048


def compass(k):
    """A thing stands with its front towards -y; frame 0 shows it turned by 45 degrees."""
    return 45 - 22.5 * k


def model(name):
    if name in TREES:
        return town_tree(name)
    return town_ruin(name[2:]) if name.startswith('d_') else town_building(name)


def corners(thing):
    """The points that can touch the frame's border."""
    p = np.array([v.co for v in thing.data.vertices])
    return p[np.abs(p).max(1) < 200]


class Frames:
    """The colour or shadow frames of one name, rendered when they are missing."""

    def __init__(self, name, shadow):
        self.name, self.shadow, self.tree = name, shadow, name in TREES
        self.scale = SHADOW_SCALE if shadow and not self.tree else SCALE
        self.stage = self.thing = None

    def render(self, k, path, facts):
        if self.stage is None:
            depth = SHADOW_DEPTH['tree' if self.tree else 'building']
            self.stage, self.thing = Stage(self.scale, samples=16 if self.shadow else 32, depth=depth), None
            self.thing = model(self.name).build(self.name)
        self.thing.rotation_euler.z = -math.radians(compass(k))
        if self.tree:
            width, height, *anchor = TREE_FRAMES['shadow' if self.shadow else 'colour']
            size = width, height
        else:
            only, margin = ('only', 10) if self.shadow else (None, 3)  # soft edges reach farther
            size, anchor = bounds(corners(self.thing), compass(k), self.scale, only, margin)
        bpy.context.view_layer.update()
        if self.shadow:
            dark = self.stage.shade(size, anchor)
            frame = np.dstack([np.zeros((*dark.shape, 3)), np.clip(dark, 0, 1) * 255 + 0.5]).astype(np.uint8)
        else:
            frame = self.stage.frame(size, anchor, shadow=False)
        Image.fromarray(frame).save(path)
        facts.write_text(json.dumps(anchor))

    def get(self, k):
        """A frame as bytes, and its anchor."""
        folder, kind = settings.frames(self.name), 'shadow' if self.shadow else 'colour'
        drawn = settings.drawn(k, ROTATIONS) if self.tree else k
        path, facts = (folder / ('%s-%02d.%s' % (kind, drawn, end)) for end in ('png', 'json'))
        if not (path.exists() and facts.exists()):
            self.render(drawn, path, facts)
        return np.asarray(Image.open(path).convert('RGBA')), json.loads(facts.read_text())


def lit(frame):
    colour = np.clip(frame[..., :3] * TREE_LIGHT, 0, 255)
    return np.dstack([colour, frame[..., 3]]).astype(np.uint8)


def trees():
    """An even grid: kind by kind, rotation by rotation."""
    rows = len(TREES) * ROTATIONS // TREE_COLUMNS
    data = dict(cols=TREE_COLUMNS, rows=rows, rotations=ROTATIONS, palms=TREES, pxPerMetre=SCALE)
    for key, sheet, shadow in (('tree', 'palm-atlas', False), ('shadow', 'palm-shadow-atlas', True)):
        w, h, x, y = TREE_FRAMES['shadow' if shadow else 'colour']
        page, trims = np.zeros((rows * h, TREE_COLUMNS * w, 4), np.uint8), []
        for i, name in enumerate(TREES):
            frames = Frames(name, shadow)
            for k in range(ROTATIONS):
                frame, _ = frames.get(k)
                row, column = divmod(i * ROTATIONS + k, TREE_COLUMNS)
                shown = frame if shadow else frosted(lit(frame)) if name == 'Tree13' else lit(frame)
                page[row * h : (row + 1) * h, column * w : (column + 1) * w] = shown
                trims.append(visible(frame))
        save(page, settings.game('sprites/%s.png' % sheet))
        data[key] = {'w': w, 'h': h, 'anchor': {'x': x, 'y': y}, 'trim': trims}
    write(settings.game('sprites/palm-data.json'), data)


def buildings():
    """The game shows buildings on four of the sixteen rotations; the other rows repeat the nearest of these."""
    table = {name: {'size': list(size)} for name, size in BUILDINGS.items()}
    for key, sheet, shadow in (('building', 'town-atlas', False), ('shadow', 'town-shadow-atlas', True)):
        pages, rows = Pages(SHEET_WIDTH - GAP), {}
        for name in BUILDINGS:
            frames = Frames(name, shadow)
            rows[name] = [pages.add(*frames.get(k)) for k in DRAWN]
        save(pages.pack_one(), settings.game('sprites/%s.png' % sheet))
        for name, drawn in rows.items():
            table[name][key] = [drawn[round(k / 4 + 0.01) % 4] for k in range(ROTATIONS)]
    data = dict(pxPerMetre=SCALE, shadowPxPerMetre=SHADOW_SCALE, rotations=ROTATIONS, buildings=table)
    write(settings.game('sprites/town-data.json'), data)


def winter():
    """The finished buildings under snow, each frame where the summer's sheet has it: one table serves both. Ruins are
    hot and have none."""
    sheet = np.array(Image.open(settings.GAME / 'sprites/town-atlas.png').convert('RGBA'))
    table = json.loads((settings.GAME / 'sprites/town-data.json').read_text())['buildings']
    for name in SIZES:
        thing = model(name)
        for k in DRAWN:
            x, y, w, h, left, top, _, _, *anchor = table[name]['building'][k]
            place = sheet[y : y + h, x : x + w]
            place[:] = snowed(place, thing, (anchor[0] - left, anchor[1] - top), compass(k), SCALE)
    save(sheet, settings.game('sprites/town-winter-atlas.png'))


def make(sheet):
    {'palm': trees, 'town': buildings, 'town-winter': winter}[sheet]()
