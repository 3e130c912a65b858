"""The contact sheet: what a run has made, each picture whole and a piece of it at its true size, on meadow green."""

from pathlib import Path

import numpy as np
from PIL import Image, ImageDraw

GROUND = (104, 118, 74)
WIDE, TALL, MARGIN, TITLE = 760, 560, 12, 22


def on_ground(picture):
    below = Image.new('RGBA', picture.size, GROUND)
    below.alpha_composite(picture.convert('RGBA'))
    return below.convert('RGB')


def busiest(picture):
    """The piece of the picture, as large as its field, that shows most."""
    alpha = np.asarray(picture.convert('RGBA').reduce(16))[..., 3].astype(float)
    w, h = min(WIDE, picture.width), min(TALL, picture.height)
    total = np.pad(alpha.cumsum(0).cumsum(1), ((1, 0), (1, 0)))
    rows, columns = max(1, h // 16), max(1, w // 16)
    inside = total[rows:, columns:] - total[:-rows, columns:] - total[rows:, :-columns] + total[:-rows, :-columns]
    y, x = np.unravel_index(inside.argmax(), inside.shape) if inside.size else (0, 0)
    x, y = min(int(x) * 16, picture.width - w), min(int(y) * 16, picture.height - h)
    return picture.crop((x, y, x + w, y + h))


def contact_sheet(files, path):
    """Writes the sheet for the pictures among the files; tells whether there were any."""
    rows = []
    for file in files:
        if Path(file).suffix not in ('.png', '.webp', '.jpg'):
            continue
        picture = Image.open(file)
        whole = picture.copy()
        whole.thumbnail((WIDE, TALL), Image.LANCZOS)
        rows.append((Path(file).name, picture.size, on_ground(whole), on_ground(busiest(picture))))
    if not rows:
        return False
    heights = [max(whole.height, piece.height) + TITLE + MARGIN for *_, whole, piece in rows]
    sheet = Image.new('RGB', (2 * WIDE + 3 * MARGIN, sum(heights) + MARGIN), (40, 42, 44))
    y = MARGIN
    for (name, size, whole, piece), height in zip(rows, heights):
        ImageDraw.Draw(sheet).text((MARGIN, y), '%s   %d x %d' % (name, *size), fill=(230, 230, 225))
        sheet.paste(whole, (MARGIN, y + TITLE))
        sheet.paste(piece, (2 * MARGIN + WIDE, y + TITLE))
        y += height
    sheet.save(path)
    return True
