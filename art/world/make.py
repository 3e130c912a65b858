"""One picture of the game's world at its own size, put together from the finished sheets: sea, shore, town, airfield,
compounds and machines side by side. It shows what no sheet shows alone: whether all share one sun, one grey, one
sharpness."""

import math

import cv2
import numpy as np
from PIL import Image

from airfield.plan import PICTURES
from common import settings
from common.settings import GAME
from common.tiling import noise, step
from common.view import HEIGHT, SQUASH
from compounds.layout import LAYOUTS
from world.sprites import BOAT, BUILDING, FLYING, METRE, SHADOW, SHIP, TANK, TREE, Sheets, stamp

WIDTH, DEPTH = 3840, 3742  # map units: 3840 x 2160 pixels at zoom 1
SHORE = 1150  # where the land begins


def fill(name):
    """A tile of the game's ground, repeated over the whole map."""
    a = np.asarray(Image.open(GAME / 'images' / name).convert('RGB'), np.float32) / 255
    return np.tile(a, (DEPTH // a.shape[0] + 1, WIDTH // a.shape[1] + 1, 1))[:DEPTH, :WIDTH]


def field(seed, low, high, slope=1.8):
    return np.tile(noise(2048, slope, seed, low, high), (2, 2))[:DEPTH, :WIDTH]


def cover(ground, colour, share):
    ground += (np.asarray(colour, np.float32) - ground) * np.clip(share, 0, 1)[..., None]


def coast():
    """Sea, shallows, surf, beach and meadows, on the map: not yet shortened by the slanted view."""
    ground = fill('sea-water-1024x1024.png').copy()
    y, x = np.mgrid[0:DEPTH, 0:WIDTH].astype(np.float32)
    inland = (x - SHORE - 0.16 * (y - DEPTH / 2)) / 120 + 0.8 * field(77, 1, 60, 2.1)
    cover(ground, (0.22, 0.47, 0.51), 0.6 * step(-2.2, -0.1, inland))
    for line, strength in ((0.10, 0.8), (0.40, 0.35)):
        cover(ground, (0.93, 0.96, 0.96), strength * np.exp(-(((inland + line) / 0.05) ** 2)))
    cover(ground, fill('sand.jpg'), step(-0.08, -0.02, inland))
    rough = 0.2 * field(4, 20, 300)
    cover(ground, fill('lightgrass.jpg'), step(0.6, 1.2, inland + rough))
    cover(ground, fill('darkgrass.jpg'), step(0.2, 0.9, field(9, 1, 40) + rough) * step(2, 4, inland))
    return ground


class World:
    """Collects what stands and flies, then draws it by the game's rules of depth."""

    def __init__(self):
        self.sheets, self.ground = Sheets(GAME), coast()
        self.shades, self.standing, self.flying = [], [], []

    def stand(self, frame, x, y, scale, lift=0.0):
        self.standing.append((y, frame, x, y * SQUASH - lift, scale))

    def tree(self, name, turn, x, y):
        self.shades.append((self.sheets.tree(name, turn, True), x, y * SQUASH, TREE))
        self.stand(self.sheets.tree(name, turn, False), x, y, TREE)

    def building(self, name, turn, x, y):
        self.shades.append((self.sheets.building(name, turn, True), x, y * SQUASH, 2 * BUILDING))
        self.stand(self.sheets.building(name, turn, False), x, y, BUILDING)

    def compound(self, kind, x, y, rotation):
        """The pad, turned, and the parts in depth order, each with its turret."""
        data, r = self.sheets.data('compound'), math.radians(rotation)
        if kind in data['pads']:
            stamp(self.ground, *self.sheets.compound(data['pads'][kind]), x, y, METRE / data['padPxPerMetre'], r)
        scale = METRE / data['pxPerMetre']
        for spot in LAYOUTS[kind]['parts']:
            part, front = data['parts'][spot['key']], spot['yaw'] + rotation
            east = x + (spot['x'] * math.cos(r) - spot['y'] * math.sin(r)) * METRE
            south = y + (spot['x'] * math.sin(r) + spot['y'] * math.cos(r)) * METRE
            lift, k = spot.get('z', 0) * METRE * HEIGHT, facing(front, 8)
            self.stand(self.sheets.compound(part['hull'][k]), east, south, scale, lift)
            if part['turret']:
                dx, dy = part['mount'][k]
                turret = self.sheets.compound(part['turret'][facing(front, 16)])
                self.stand(turret, east + dx * scale, south + 0.01, scale, lift - dy * scale)

    def tank(self, x, y, heading, gun):
        self.stand(self.sheets.hull('tank', heading), x, y, TANK)
        self.stand(self.sheets.hull('turret', gun), x, y + 0.01, 1.5 * TANK)

    def vehicle(self, key, x, y, angle):
        entry, scale = self.sheets.data('vehicle')['vehicles'][key], METRE / 12
        k = facing(angle, 16)
        self.stand(self.sheets.row('vehicle-atlas.png', entry['hull'][k]), x, y, scale)
        if entry['turret']:
            dx, dy = entry['mount'][k]
            turret = self.sheets.row('vehicle-atlas.png', entry['turret'][k])
            self.stand(turret, x + dx * scale, y + 0.01, scale, -dy * scale)

    def picture(self):
        view = cv2.resize(self.ground, (WIDTH, round(DEPTH * SQUASH)), interpolation=cv2.INTER_AREA)
        for frame, x, y, scale in self.shades:
            stamp(view, *frame, x, y, scale, strength=SHADOW)
        for _, frame, x, y, scale in sorted(self.standing, key=lambda thing: thing[0]):
            stamp(view, *frame, x, y, scale)
        for frame, x, y in self.flying:
            stamp(view, *frame, x + 20, y + 350 * FLYING, FLYING * 0.5, strength=0)
            stamp(view, *frame, x, y, FLYING)
        return view


def facing(angle, count):
    """The frame of a part or vehicle whose front points along a map angle."""
    return math.floor((135 - angle) / (360 / count) + 0.5) % count


def town(world, x0, y0):
    """Two streets of houses with towers behind them."""
    rows = [
        'brownstone tenement corner_shop walkup church brownstone bank shop_row tenement'.split(),
        'office_tower prewar_apartment postwar_slab parking_garage setback_tower department_store theater'.split(),
        'warehouse school fire_station diner auto_garage tavern shack boat_shed'.split(),
    ]
    sizes = {name: b['size'] for name, b in world.sheets.data('town')['buildings'].items()}
    for i, names in enumerate(rows):
        along = 0.0
        for name in names:
            width, depth = (v * 4.5 for v in sizes[name][:2])
            a, b = along + width / 2, i * 140 + depth / 2
            world.building(name, 4 * (i % 2), x0 + (a - b) * 0.7071, y0 + (a + b) * 0.7071)
            along += width + 12


def woods(world, spots, seed=8):
    """Loose groups of trees."""
    r, kinds = np.random.default_rng(seed), world.sheets.data('palm')['palms']
    for x, y, count, spread, allowed in spots:
        for _ in range(count):
            name = kinds[allowed[r.integers(len(allowed))]]
            world.tree(name, int(r.integers(16)), x + r.normal(0, spread), y + r.normal(0, spread))


def build():
    world = World()
    sheets = world.sheets
    w, h, ax, ay = PICTURES[305]
    picture, anchor = sheets.airfield(305, (ax, ay))
    world.standing.append((-1, (picture, anchor), 2300, 900, METRE / 7))
    world.compound('supply_depot', 3250, 2250, 45)
    world.compound('command_post', 2350, 2750, 0)
    world.compound('radar_station', 3300, 3200, -45)
    town(world, 1850, 2500)
    palms, leafy = (0, 1, 2, 3), (6, 7)
    woods(world, [(1350, 700, 22, 90, palms), (1500, 1700, 30, 120, palms), (2950, 2700, 40, 90, leafy)])
    woods(world, [(2300, 3450, 60, 150, leafy), (3650, 2750, 30, 100, leafy), (1500, 3300, 25, 110, palms)])
    for i, (key, angle) in enumerate((('supply_truck', 0), ('apc', 45), ('gun_truck', 90), ('sam_truck', 135))):
        world.vehicle(key, 2750 + 70 * i, 2250 + 30 * i, angle)
    for i, heading in enumerate((45, 90, 200)):
        world.tank(1500 + 110 * i, 2250 + 40 * i, heading, heading + 40 * i)
    world.stand(sheets.hull('ship', 56), 480, 1500, SHIP)
    world.stand(sheets.hull('boat', 110), 800, 2300, BOAT)
    world.stand(sheets.hull('boat', 300), 420, 2700, BOAT)
    air = [sheets.jet(0, 60), sheets.jet(30, 110), sheets.jet(-60, 250), sheets.flying('fighter', 0, 150)]
    air += [sheets.flying('interceptor', 45, 70), sheets.flying('mq25', 0, 80), sheets.flying('heli', 0, 300)]
    air += [sheets.flying('fq42', 0, 45), sheets.flying('drone', 0, 200)]
    spots = [(260, 260), (520, 420), (880, 250), (300, 1250), (620, 1160), (930, 700), (1150, 1450), (480, 640)]
    world.flying = [(frame, x, y) for frame, (x, y) in zip(air, [*spots, (740, 900)])]
    return world.picture()


def every_compound():
    """All compounds on one meadow, each turned another way."""
    world = World()
    world.ground = np.ascontiguousarray(fill('lightgrass.jpg'))
    for i, kind in enumerate(LAYOUTS):
        world.compound(kind, 560 + 940 * (i % 4), 560 + 1250 * (i // 4), 45 * (i % 8))
    return world.picture()


def make(name):
    view = every_compound() if name == 'every-compound' else build()
    path = settings.folder('contact') / (name + '.png')
    Image.fromarray((np.clip(view, 0, 1) * 255 + 0.5).astype(np.uint8)).save(path)
    print('to look at: %s' % path)
