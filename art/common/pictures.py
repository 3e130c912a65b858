"""Finishing rendered frames and writing them: shrink, sharpen, trim, pack on pages, save small.

Between reading and writing, colours stand multiplied by their alpha, as floats from 0 to 1: only so can a picture be
shrunk or blurred without a dark rim.
"""

import json
import os

import cv2
import imagequant
import numpy as np
from PIL import Image

GAP = 2  # clear pixels between packed frames, so that none bleeds into its neighbour
FAINT = 0.012  # alpha below this is noise
PAGE = 4096  # largest side of a page: weak graphics cards take no more


def read(path):
    a = np.asarray(Image.open(path).convert('RGBA'), np.float32) / 255
    return np.dstack([a[..., :3] * a[..., 3:], a[..., 3]])


def sharpen(a, amount, radius=0.7):
    soft = cv2.GaussianBlur(a, (0, 0), radius)
    colour = a[..., :3] + amount * (a[..., :3] - soft[..., :3])
    return np.dstack([np.clip(colour, 0, a[..., 3:]), a[..., 3]])


def shrink(a, size, crisp=0.7):
    """Brings a frame, rendered larger, to (width, height) and sharpens it."""
    small = cv2.resize(a, size, interpolation=cv2.INTER_AREA) if a.shape[1::-1] != tuple(size) else a
    return sharpen(np.clip(small, 0, 1), crisp)


def plain(a):
    """Colours divided by alpha again, as bytes; the faintest pixels are cleared."""
    alpha = np.where(a[..., 3:] < FAINT, 0, np.clip(a[..., 3:], 0, 1))
    colour = np.where(alpha > 0, np.minimum(a[..., :3] / np.maximum(a[..., 3:], 1e-3), 1), 0)
    return (np.dstack([np.clip(colour, 0, 1), alpha]) * 255 + 0.5).astype(np.uint8)


def visible(a):
    """The rectangle of all that shows: x, y, width, height."""
    rows, columns = np.flatnonzero(a[..., 3].any(1)), np.flatnonzero(a[..., 3].any(0))
    if not len(rows):
        return 0, 0, 1, 1
    return int(columns[0]), int(rows[0]), int(np.ptp(columns)) + 1, int(np.ptp(rows)) + 1


def shelves(sizes, width=PAGE, height=PAGE):
    """Places rectangles row by row, the tallest first; gives page, x and y of each."""
    places, page, x, y, row = [None] * len(sizes), 0, 0, 0, 0
    for i in sorted(range(len(sizes)), key=lambda i: -sizes[i][1]):
        w, h = sizes[i]
        if x + w > width:
            x, y, row = 0, y + row + GAP, 0
        if height and y + h > height:
            page, x, y, row = page + 1, 0, 0, 0
        places[i] = page, x, y
        x, row = x + w + GAP, max(row, h)
    return places


class Pages:
    """Collects trimmed frames and packs them; every frame's row is known at once and gets its place when saved."""

    def __init__(self, width=PAGE, height=PAGE):
        self.width, self.height, self.frames = width, height, []

    def add(self, frame, anchor):
        """Takes a plain picture; gives [page, x, y, w, h, trimX, trimY, frameW, frameH, anchorX, anchorY]."""
        x, y, w, h = visible(frame)
        row = [0, 0, 0, w, h, x, y, frame.shape[1], frame.shape[0], *anchor]
        self.frames.append((frame[y : y + h, x : x + w], row))
        return row

    def pack(self):
        """The finished pages."""
        sizes = [row[3:5] for _, row in self.frames]
        square = 1.05 * sum((w + GAP) * (h + GAP) for w, h in sizes) ** 0.5  # few frames make a small page
        width = min(self.width, max(round(square), *(w for w, _ in sizes)))
        for (_, row), place in zip(self.frames, shelves(sizes, width, self.height)):
            row[:3] = place
        pages = []
        for number in range(1 + max(row[0] for _, row in self.frames)):
            own = [(frame, row) for frame, row in self.frames if row[0] == number]
            page = np.zeros((max(r[2] + r[4] for _, r in own), max(r[1] + r[3] for _, r in own), 4), np.uint8)
            for frame, (_, x, y, w, h, *_) in own:
                page[y : y + h, x : x + w] = frame
            pages.append(page)
        return pages

    def pack_one(self):
        """All frames on one page of any height; the rows lose their page number."""
        self.height = None
        page = self.pack()[0]
        for _, row in self.frames:
            del row[0]
        return page


def save(a, path, colours=256):
    """Writes a PNG with a palette: no difference shows at the game's size, and it is a third as large."""
    height, width = a.shape[:2]
    raw = np.ascontiguousarray(a).tobytes()
    indices, palette = imagequant.quantize_raw_rgba_bytes(raw, width, height, 1.0, colours, 0, 100)
    picture = Image.frombytes('P', (width, height), indices)
    picture.putpalette(bytes(palette), 'RGBA')
    picture.save(path, optimize=True)
    print('%s: %d x %d, %.2f MB' % (os.path.basename(path), width, height, os.path.getsize(path) / 1e6), flush=True)


def write(path, data):
    with open(path, 'w') as file:
        json.dump(data, file, separators=(',', ':'))
