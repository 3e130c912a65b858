"""Cuts frames out of the game's finished sheets and draws them as the game does, at zoom 1."""

import json
import math

import cv2
import numpy as np
from PIL import Image

from common.pictures import read

METRE = 5.85  # world units, and pixels at zoom 1, for installations, airfields and vehicles
FLYING, SHIP, BOAT, TANK = 0.625, 2.3, 1.0, 0.235  # drawn size of a sheet's pixels
BUILDING, TREE, SHADOW = 0.5, 0.65, 0.62  # the same; and how dark shadows lie on the ground


def stamp(view, frame, anchor, x, y, scale, turn=0.0, strength=1.0):
    """Draws a frame with its anchor at a point, as the graphics card would: smoothly, at fractions of a pixel."""
    while scale <= 0.5:  # smaller copies, as mip levels are
        frame, anchor, scale = (
            cv2.resize(frame, None, fx=0.5, fy=0.5, interpolation=cv2.INTER_AREA),
            (
                anchor[0] / 2,
                anchor[1] / 2,
            ),
            2 * scale,
        )
    c, s = scale * math.cos(turn), scale * math.sin(turn)
    matrix = np.array([[c, -s, x - c * anchor[0] + s * anchor[1]], [s, c, y - s * anchor[0] - c * anchor[1]]])
    h, w = frame.shape[:2]
    corners = matrix @ np.array([[0, w, w, 0], [0, 0, h, h], [1, 1, 1, 1]])
    left, top = np.maximum(np.floor(corners.min(1)) - 1, 0).astype(int)
    right, bottom = np.minimum(np.ceil(corners.max(1)) + 1, view.shape[1::-1]).astype(int)
    if left >= right or top >= bottom:
        return
    matrix[:, 2] -= (left, top)
    drawn = cv2.warpAffine(frame, matrix, (int(right - left), int(bottom - top)), flags=cv2.INTER_LINEAR) * strength
    view[top:bottom, left:right] = view[top:bottom, left:right] * (1 - drawn[..., 3:]) + drawn[..., :3]


class Sheets:
    """The game's sprites folder; pictures and data are read once."""

    def __init__(self, game):
        self.folder, self.pictures, self.tables = game / 'sprites', {}, {}

    def picture(self, name):
        if name not in self.pictures:
            self.pictures[name] = read(self.folder / name)
        return self.pictures[name]

    def data(self, name):
        if name not in self.tables:
            self.tables[name] = json.loads((self.folder / (name + '-data.json')).read_text())
        return self.tables[name]

    def row(self, picture, row):
        """A trimmed frame by its ten numbers, and the anchor within it."""
        x, y, w, h, trim_x, trim_y, _, _, anchor_x, anchor_y = row[:10]
        return self.picture(picture)[y : y + h, x : x + w], (anchor_x - trim_x, anchor_y - trim_y)

    def flying(self, name, bank, heading):
        """An aircraft of a heading atlas."""
        data = self.data(name)
        rows = data['rows'] if 'rows' in data else data['banks'][str(bank)]
        return self.row(name + '-atlas.png', rows[round((225 - heading) / 360 * len(rows)) % len(rows)])

    def jet(self, bank, heading):
        """The player's jet; banks from -90 to 90 by 30, left wing down positive."""
        i = (bank + 90) // 30 * 64 + round(heading / 5.625) % 64
        x, y = i % 32 * 255, i // 32 * 255
        return self.picture('Q71_Master_Atlas.png')[y : y + 255, x : x + 255], (127.5, 127.5)

    def hull(self, name, heading):
        """A vessel, tank or turret of an even grid."""
        i = round(heading / 5.625) % 64
        x, y = i % 8 * 256, i // 8 * 256
        anchor = (128, 139) if name == 'turret' else (128, 128)
        return self.picture(name + '-atlas.png')[y : y + 256, x : x + 256], anchor

    def tree(self, name, turn, shadow):
        data = self.data('palm')
        part, i = data['shadow' if shadow else 'tree'], data['palms'].index(name) * data['rotations'] + turn
        trim_x, trim_y, w, h = part['trim'][i]
        x, y = i % data['cols'] * part['w'] + trim_x, i // data['cols'] * part['h'] + trim_y
        picture = self.picture('palm-shadow-atlas.png' if shadow else 'palm-atlas.png')
        return picture[y : y + h, x : x + w], (part['anchor']['x'] - trim_x, part['anchor']['y'] - trim_y)

    def building(self, name, turn, shadow):
        row = self.data('town')['buildings'][name]['shadow' if shadow else 'building'][turn]
        return self.row('town-shadow-atlas.png' if shadow else 'town-atlas.png', row)

    def compound(self, row):
        return self.row('compound-atlas-%d.png' % row[0], row[1:])

    def airfield(self, heading, anchor):
        picture = Image.open(self.folder / ('airport-%d.webp' % heading)).convert('RGBA')
        a = np.asarray(picture, np.float32) / 255
        return np.dstack([a[..., :3] * a[..., 3:], a[..., 3]]), anchor
