"""Packs the compounds' parts, pads and layouts, and the road vehicles, into the atlases and data that the game reads."""

import numpy as np
from PIL import Image

from common.pictures import Pages, save, write
from common.settings import game
from compounds.layout import LAYOUTS

# role, health, class and flags of the parts that can be hit; the others are scenery
PARTS = {
    'aa_gun': ('aa', 80, 'emplacement'), 'ammo_igloo': ('none', 300, 'building', 'heavy'),
    'asm_launcher': ('none', 100, 'vehicle'), 'barracks': ('none', 100, 'building'),
    'command_truck': ('none', 60, 'vehicle'), 'comms_mast': ('none', 60, 'tall'),
    'containers': ('none', 100, 'building'), 'control_tower': ('none', 200, 'tall'),
    'deep_bunker': ('none', 1500, 'building', 'heavy'), 'drone_store': ('none', 100, 'building'),
    'ew_radar': ('radar', 120, 'tall'), 'factory_hall': ('none', 400, 'building'), 'fc_radar': ('radar', 80, 'tall'),
    'fuel_point': ('none', 60, 'tank', 'fuel'), 'fuel_tank_big': ('none', 100, 'tank', 'fuel'),
    'fuel_tanks': ('none', 60, 'tank', 'fuel'), 'generator': ('none', 60, 'vehicle'),
    'harbour_crane': ('none', 120, 'tall'), 'has': ('none', 600, 'building'), 'hq_bunker': ('none', 300, 'building'),
    'hq_tower': ('none', 400, 'building'), 'launch_rail': ('none', 60, 'vehicle'),
    'lr_sam_launcher': ('sam', 120, 'vehicle'), 'office': ('none', 60, 'building'),
    'patrol_boat': ('aa', 120, 'boat'), 'port_warehouse': ('none', 250, 'building'),
    'radar': ('radar', 80, 'vehicle'), 'sam_launcher': ('sam', 100, 'emplacement'),
    'semi_box': ('none', 60, 'vehicle'), 'semi_flatbed': ('none', 60, 'vehicle'),
    'semi_tanker': ('none', 50, 'vehicle', 'fuel'), 'tracking_radar': ('radar', 100, 'vehicle'),
    'vehicle_shed': ('none', 200, 'building'), 'warehouse': ('none', 200, 'building'),
}  # fmt: skip
VEHICLES = ('apc', 'crane', 'gun_truck', 'jeep', 'sam_truck', 'supply_truck')


def add(pages, frames):
    """Rows of a set's (file, anchor) pairs."""
    return [pages.add(np.asarray(Image.open(path).convert('RGBA')), anchor) for path, anchor in frames]


def pack_compounds(kinds, pads):
    """Part kinds with hull, ruin and turret frames, the pads and the layouts."""
    pages, parts = Pages(), {}
    for key in sorted(kinds):
        facts = kinds[key]
        role, health, kind, *flags = PARTS.get(key, ('none', 0, 'building', 'decor'))
        parts[key] = dict(
            role=role,
            health=health,
            cls=kind,
            **{flag: flag in flags for flag in ('heavy', 'fuel', 'decor')},
            **{which: add(pages, facts[which]) for which in ('hull', 'ruin', 'turret')},
            mount=facts['mount'],
            barrel=facts['barrel'],
            size=facts['size'],
        )
    finished = pages.pack()
    grounds = Pages()  # pages of their own: so their earth colours do not crowd the others out of the palette
    rows = {kind: grounds.add(pad, (pad.shape[1] / 2, pad.shape[0] / 2)) for kind, pad in pads.items()}
    earth = grounds.pack()
    for row in rows.values():
        row[0] += len(finished)
    for i, page in enumerate(finished + earth):
        save(page, game('sprites/compound-atlas-%d.png' % i))
    data = dict(pxPerMetre=6.5, padPxPerMetre=6, pages=len(finished + earth), note='', parts=parts, pads=rows)
    write(game('sprites/compound-data.json'), {**data, 'layouts': LAYOUTS})


def pack_winter(kinds):
    """Snowed-in hull frames, as (picture, anchor) pairs, for the kinds that have them."""
    pages = Pages()
    hulls = {key: [pages.add(*frame) for frame in frames] for key, frames in kinds.items()}
    finished = pages.pack()
    for i, page in enumerate(finished):
        save(page, game('sprites/compound-winter-%d.png' % i))
    write(game('sprites/compound-winter-data.json'), dict(pages=len(finished), hulls=hulls))


def pack_vehicles(kinds):
    """Road vehicles: the same rows without the page."""
    pages, entries = Pages(), {}
    for key, facts in kinds.items():
        rows = {which: add(pages, facts[which]) for which in ('hull', 'turret')}
        entries[key] = {**rows, **{name: facts[name] for name in ('mount', 'pivot', 'barrel', 'size')}}
    save(pages.pack_one(), game('sprites/vehicle-atlas.png'))
    write(game('sprites/vehicle-data.json'), dict(pxPerMetre=12, rotations=16, note='', vehicles=entries))
