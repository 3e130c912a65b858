"""The hull sheets: warship, patrol boat, tank and turret at 64 headings on an even grid, and the burnt-out tank."""

import math

import numpy as np
from PIL import Image

from common import settings
from common.model import Model
from common.pictures import save, write
from common.stage import Stage
from common.view import HEIGHT, NORTH, turned
from hulls import patrol_boat, tank, warship
from hulls.plating import build

FRAME, HEADINGS, ACROSS = 256, 64, 8
TANK_SCALE = 5.85 / 0.235  # pixels a metre: world units a metre over the sheet's drawn scale
SHIP_SCALE, BOAT_SCALE = 2.2, 8.1
MIDDLE = (FRAME / 2, FRAME / 2)
ARMOUR_EDGE = 0.04


def tank_hull():
    """Shaded by a drum in place of the turret, that may look anywhere."""
    thing, drum = tank.tank().build('tank', ARMOUR_EDGE), Model()
    drum.rod((0, 0, tank.TURRET_Z), (0, 0, tank.TURRET_Z + 0.7), 1.25, 'dark', 20)
    drum.build('shade').parent = thing
    return thing


# Builder, pixels a metre, anchor, on land, with its shade, named points. The warship is drawn at more than twice her
# frames' size, so her sheet also comes with twice the pixels.
SHEETS = {
    'ship': (lambda: build(warship.warship(), 'ship', 0.2), SHIP_SCALE, MIDDLE, False, True, warship.POINTS),
    'boat': (
        lambda: build(patrol_boat.patrol_boat(), 'boat', 0.1),
        BOAT_SCALE,
        MIDDLE,
        False,
        True,
        patrol_boat.POINTS,
    ),
    'tank': (tank_hull, TANK_SCALE, MIDDLE, True, True, tank.POINTS),
    'turret': (
        lambda: tank.turret_model().build('turret', ARMOUR_EDGE),
        TANK_SCALE / 1.5,
        (128, 139),  # the game's pivot: 11 px below the middle
        True,
        False,
        tank.TURRET_POINTS,
    ),
}


def pixel(point, heading, scale, anchor):
    """Where a model point lands in the frame of a heading."""
    x, y, z = turned(point, heading)[0]
    return {
        'x': round(float(anchor[0] + x * scale), 1),
        'y': round(float(anchor[1] - (y * NORTH + z * HEIGHT) * scale), 1),
    }


def frames(name, detail):
    """The missing frames, clockwise from north; gives the files of all headings."""
    make_model, scale, anchor, land, shadow, _ = SHEETS[name]
    folder, stage, files = settings.frames(name + '@2x' * (detail == 2)), None, []
    for k in range(HEADINGS):
        drawn = settings.drawn(k, HEADINGS)
        path = folder / ('%02d.png' % drawn)
        if not path.exists():
            if stage is None:
                stage, thing = Stage(scale * detail, land, 24 if land else 14, 0.5), make_model()
            thing.rotation_euler.z = -math.radians(drawn * 360 / HEADINGS)
            size = FRAME * detail, FRAME * detail
            Image.fromarray(stage.frame(size, [a * detail for a in anchor], shadow)).save(path)
        files.append(path)
    return files


def sheet(name):
    _, scale, anchor, _, _, points = SHEETS[name]
    detail = 2 if name == 'ship' else 1
    side = FRAME * detail
    page = np.zeros((HEADINGS // ACROSS * side, ACROSS * side, 4), np.uint8)
    for k, path in enumerate(frames(name, detail)):
        y, x = k // ACROSS * side, k % ACROSS * side
        page[y : y + side, x : x + side] = np.asarray(Image.open(path))
    if detail == 2:
        save(page, settings.game('sprites/%s-atlas@2x.png' % name))
        page = np.asarray(Image.fromarray(page).resize((ACROSS * FRAME, HEADINGS // ACROSS * FRAME), Image.LANCZOS))
    save(page, settings.game('sprites/%s-atlas.png' % name))
    table = {
        str(k): {key: pixel(point, k * 360 / HEADINGS, scale, anchor) for key, point in points.items()}
        for k in range(HEADINGS)
    }
    write(settings.game('sprites/%s-data.json' % name), table)


def tank_wreck():
    """One picture with the extent of a tank frame, so that it lies at the tank's own scale."""
    stage, thing = Stage(TANK_SCALE, True, 24, 0.5), tank.wreck().build('wreck', ARMOUR_EDGE)
    thing.rotation_euler.z = -math.radians(tank.WRECK_HEADING)
    save(stage.frame((FRAME, FRAME), MIDDLE), settings.game('sprites/tank-wreck.png'))


def make(name):
    tank_wreck() if name == 'tank-wreck' else sheet(name)
