"""Turns rendered frames into the aircraft sheets and data files that the game loads."""

import numpy as np

from aircraft.sheets import BANKS, PX, pixel
from common.pictures import Pages, plain, read, save, shrink, write
from common.settings import game


def points_of(sheet, points, names, pose, count=64):
    """For each heading the pixels of the named points, one after the other."""
    return [[v for name in names for v in pixel(sheet, points[name], k, pose)] for k in range(count)]


def atlas(name, sheet, frames, points):
    """A heading atlas: one picture; rows of ten numbers and the sheet's named points."""
    pages, sets, middle = Pages(), {}, (sheet.frame / 2, sheet.frame / 2)
    rows = [pages.add(frame, middle) for frame in frames]
    save(pages.pack_one(), game('sprites/%s-atlas.png' % name))
    for i, (key, pose) in enumerate(sheet.sets.items()):
        part = rows[i * sheet.headings : (i + 1) * sheet.headings]
        extra = points_of(sheet, points, sheet.points, pose, sheet.headings)
        sets[key] = [row + more for row, more in zip(part, extra)]
    note = 'x, y, w, h, trimX, trimY, frameW, frameH, anchorX, anchorY'
    note += ''.join(', %sX, %sY' % (p, p) for p in sheet.points)
    body = {'rows': sets['']} if '' in sets else {'banks': sets}
    data = {'pxPerMetre': PX, 'headings': sheet.headings, **body, 'note': note}
    write(game('sprites/%s-data.json' % name), data)


def jet_grid(_name, sheet, frames, points):
    """The player's jet: 448 untrimmed frames, 32 a row, with its nozzle, wingtips and probe."""
    side, across = sheet.frame, 32
    page = np.zeros((-(-len(frames) // across) * side, across * side, 4), np.uint8)
    for i, frame in enumerate(frames):
        y, x = i // across * side, i % across * side
        page[y : y + side, x : x + side] = frame
    save(page, game('sprites/Q71_Master_Atlas.png'))
    data, probe = {}, {'base': [], 'tip': []}
    for i, (pose, k) in enumerate((pose, k) for pose in sheet.sets.values() for k in range(64)):
        names = ['afterburner'] + ['left_wing', 'right_wing'] * (abs(pose['roll']) == 90)
        data[str(i)] = {n: dict(zip('xy', pixel(sheet, points[n], k, pose))) for n in names}
        for end in probe:
            probe[end].append(pixel(sheet, points[end], k, pose))
    write(game('sprites/q71_data.json'), data)
    write(game('sprites/q71-probe.json'), probe)


def jet_pages(name, sheet, frames, points):
    """The jet's further sets: gear, pitched frames, manoeuvres."""
    pages = Pages()
    rows = [pages.add(frame, ()) for frame in frames]
    finished = pages.pack()
    for i, page in enumerate(finished):
        save(page, game('sprites/%s-%d.png' % (name, i)))
    sets = {key: [row[:7] for row in rows[i * 64 : (i + 1) * 64]] for i, key in enumerate(sheet.sets)}
    data = {'frame': sheet.frame, 'pages': len(finished), 'note': 'page, x, y, w, h, trimX, trimY'}
    if name == 'q71-gear':  # one list for each state, bank after bank
        data['states'] = {g: [r for key in sets if key.startswith(g) for r in sets[key]] for g in ('half', 'down')}
    elif name == 'q71-pitch':
        data['states'] = sets
    else:
        regular = {'bank%s%d' % ('-' if b < 0 else '+', abs(b)): {'roll': -b, 'pitch': 0} for b in BANKS}
        wings = regular | sheet.sets
        data['sets'] = sets
        data['points'] = {k: points_of(sheet, points, ('afterburner', 'nose'), p) for k, p in sheet.sets.items()}
        data['wings'] = {k: points_of(sheet, points, ('left_wing', 'right_wing'), p) for k, p in wings.items()}
    write(game('sprites/%s-data.json' % name), data)


FORMS = {'grid': jet_grid, 'paged': jet_pages, 'atlas': atlas}


def pack(name, sheet, files, points):
    """Writes one sheet's pictures and data; `files` are its frames, set after set, in the order of the headings."""
    size = sheet.frame, sheet.frame
    FORMS[sheet.form](name, sheet, [plain(shrink(read(file), size)) for file in files], points)
