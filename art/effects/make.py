"""Computes the frames of every effect and packs them into the flipbook's pages."""

import os
from multiprocessing import Pool

import numpy as np
from PIL import Image

from common import settings
from common.pictures import Pages, write
from effects.sets import SETS

PAGE = 2048  # pixels: small enough for weak graphics cards, which hold all pages at once
BORDER = 10  # pixels over which a frame's edge fades, so that a long shadow is never cut off


def soften_border(frame):
    h, w = frame.shape[:2]
    y, x = np.mgrid[0:h, 0:w]
    frame[..., 3] *= np.clip(np.minimum(np.minimum(x, w - 1 - x), np.minimum(y, h - 1 - y)) / BORDER, 0, 1)
    frame[frame[..., 3] < 4 / 255] = 0
    return frame


def draw(job):
    name, k, path = job
    frame = soften_border(SETS[name].make(SETS[name], k))
    Image.fromarray((np.clip(frame, 0, 1) * 255 + 0.5).astype('uint8')).save(path)


def frames(name):
    """The files of a set's frames; missing ones are drawn, one on each processor thread."""
    count, folder = SETS[name].frames, settings.frames('fx-' + name)
    drawn = [settings.drawn(k, count) for k in range(count)]
    files = {k: folder / ('%03d.png' % k) for k in drawn}
    os.environ['OMP_NUM_THREADS'] = '1'
    with Pool(settings.THREADS) as pool:
        pool.map(draw, [(name, k, path) for k, path in files.items() if not path.exists()], 1)
    return [files[k] for k in drawn]


def make(_name):
    pages, effects = Pages(PAGE, PAGE), {}
    for name, s in SETS.items():
        rows = [pages.add(np.asarray(Image.open(path)), ()) for path in frames(name)]
        width, height = s.size
        scale = round(s.px_per_metre, 3)
        effects[name] = dict(frames=rows, fw=width, fh=height, anchor=s.anchor, pxPerMetre=scale, fps=s.fps)
        effects[name]['topDown'] = name == 'craters'
    finished = pages.pack()
    for i, page in enumerate(finished):
        Image.fromarray(page).save(settings.game('sprites/fx-%d.webp' % i), quality=88, alpha_quality=92, method=5)
    for effect in effects.values():
        effect['frames'] = [row[:7] for row in effect['frames']]
    write(settings.game('sprites/fx-data.json'), dict(pages=len(finished), effects=effects))
