"""Where the parts of each compound stand: metres from its centre, x east, y south; yaw is the front's map angle.

python3 compounds_layout.py      tells which parts overlap or leave their pad
"""

import math

FENCE, HESCO, QUAY = 10.8, 10.4, 21.4  # metres, the length of one piece


def ring(key, across, down, gap, pitch, cut=False):
    """Pieces round a rectangle, all looking outwards.

    across and down count the pieces of a side, pitch is their spacing (x, y) in metres. gap leaves pieces out:
    a side (n, e, s, w) with numbers from the west or north. cut adds a slanting piece at each corner.
    """
    corner = pitch[0] / math.sqrt(2) if cut else 0
    half_x, half_y = across * pitch[0] / 2 + corner, down * pitch[1] / 2 + corner
    places = []
    for i in range(across):
        x = (i - (across - 1) / 2) * pitch[0]
        places += [('n', i, x, -half_y, -90), ('s', i, x, half_y, 90)]
    for i in range(down):
        y = (i - (down - 1) / 2) * pitch[1]
        places += [('e', i, half_x, y, 0), ('w', i, -half_x, y, 180)]
    if cut:
        for i, j, yaw in ((1, -1, -45), (1, 1, 45), (-1, 1, 135), (-1, -1, -135)):
            places.append(('', 0, i * (half_x - corner / 2), j * (half_y - corner / 2), yaw))
    side, *numbers = gap
    return [part(key, round(x, 2), round(y, 2), yaw) for at, i, x, y, yaw in places if at != side or i not in numbers]


def part(key, x, y, yaw=90, **more):
    return dict(key=key, x=x, y=y, yaw=yaw, **more)


def layout(width, height, gate, *parts):
    flat = [p for entry in parts for p in (entry if isinstance(entry, list) else [entry])]
    return dict(pad=dict(w=width, h=height), **({'gate': list(gate)} if gate else {}), parts=flat)


LAYOUTS = {
    # lorries back up to the hall's dock; the fuel stands apart; guns cover two corners
    'supply_depot': layout(
        118,
        92,
        (0, 50),
        part('warehouse', -14, -25, 0),
        part('office', -33, 29, 180),
        part('fuel_tanks', 41, -22),
        part('semi_box', -9.8, -1.6),
        part('semi_tanker', 29, -20),
        part('semi_flatbed', -26.6, -1.6),
        part('aa_gun', -46, -32, -135),
        part('aa_gun', 45, 31, 45),
        part('crates', -47, -2, 0),
        part('crates', 24, 26),
        part('guard_booth', 8.6, 38),
        ring('fence', 9, 7, ('s', 4), (FENCE, FENCE), cut=True),
    ),
    # the bunker in the middle, its radar and launcher on free ground to the east
    'command_post': layout(
        110,
        100,
        (5, 50),
        part('hq_bunker', -6, -16),
        part('comms_mast', -28, -34),
        part('radar', 32, -30, 0),
        part('sam_launcher', 31, 4),
        part('command_truck', 11, -18),
        part('command_truck', 16, -18),
        part('barracks', -36, 12),
        part('aa_gun', -42, -36, -135),
        part('aa_gun', 42, 36, 45),
        part('guard_booth', 14, 40),
        ring('hesco', 10, 9, ('s', 5), (HESCO, HESCO)),
    ),
    # sea to the south: the quay's face lies 33 m from the centre, the crane's boom reaches over the boat
    'marina': layout(
        128,
        74,
        (0, -45),
        part('port_warehouse', -30, -8, 0),
        part('containers', 8, -20),
        part('containers', 24, -20),
        part('harbour_crane', 14, 21),
        part('fuel_tank_big', 48, -20),
        part('patrol_boat', 38, 41, 0),
        part('aa_gun', -54, 22, 135),
        part('aa_gun', 54, 22, 45),
        part('sam_launcher', 44, 4),
        part('crates', -12, 18, 0),
        part('pier', -40, 46),
        [part('quay', round((i - 2.5) * QUAY, 2), 31.5) for i in range(6)],
        [dict(p, y=p['y'] - 1.5) for p in ring('fence', 11, 7, ('n', 5), (FENCE, 9.7)) if p['yaw'] != 90],
    ),
    'motor_pool': layout(
        124,
        96,
        (0, 54),
        part('vehicle_shed', -34, -24, 0),
        part('vehicle_shed', 6, -24, 0),
        part('fuel_point', 42, -20),
        part('barracks', -38, 16, 0),
        part('command_truck', 22, 8),
        part('aa_gun', -52, -38, -135),
        part('aa_gun', 52, 38, 45),
        part('crates', 40, 12),
        part('guard_booth', 13, 41),
        ring('fence', 12, 9, ('s', 5, 6), (10.2, 10.4)),
    ),
    # the igloos look at each other across the aisle that leads to the gate
    'ammo_storage': layout(
        140,
        116,
        (73, 0),
        part('ammo_igloo', -24, -30, 90),
        part('ammo_igloo', 24, -30, 90),
        part('ammo_igloo', -24, 30, -90),
        part('ammo_igloo', 24, 30, -90),
        part('aa_gun', -56, -30, -135),
        part('aa_gun', 56, 30, 45),
        part('guard_booth', 59, 9, 0),
        ring('fence', 11, 7, ('e', 3), (FENCE, FENCE), cut=True),
    ),
    'radar_station': layout(
        92,
        82,
        (0, 46),
        part('ew_radar', 0, -14),
        part('generator', 12, -14),
        part('barracks', -28, 4),
        part('command_truck', 18, 6),
        part('aa_gun', -34, -28, -135),
        part('aa_gun', 34, 28, 45),
        part('guard_booth', 13, 32),
        ring('fence', 8, 7, ('s', 3, 4), (FENCE, FENCE)),
    ),
    # doors look south on the lane at y = 30
    'airfield_shelters': layout(
        206,
        92,
        (0, 46),
        *[part('has', x, -14) for x in (-48, 0, 48)],
        part('fuel_tank_big', -86, -18),
        part('fuel_tank_big', 86, -18),
        part('aa_gun', -88, 16, 180),
        part('aa_gun', 88, 16, 0),
    ),
    'airfield_sam': layout(
        64,
        54,
        (0, 27),
        part('lr_sam_launcher', -12, -6, -90),
        part('tracking_radar', 12, -8, -90),
        part('generator', 20, 8),
        part('command_truck', -20, 10),
        ring('hesco', 6, 5, ('s', 2, 3), (HESCO, HESCO)),
    ),
    # launchers look away from the gate
    'coastal_battery': layout(
        90,
        66,
        (0, 33),
        part('asm_launcher', -20, -10, -90),
        part('asm_launcher', 4, -10, -90),
        part('fc_radar', 26, -12, -90),
        part('generator', 30, 10),
        part('command_truck', -28, 12),
        ring('hesco', 8, 6, ('s', 3, 4), (HESCO, HESCO)),
    ),
    'command_bunker': layout(
        136,
        116,
        (0, 58),
        part('deep_bunker', 0, -14),
        part('comms_mast', -30, -38),
        part('generator', 24, -26),
        part('fuel_tanks', 44, -30),
        part('command_truck', 22, 2),
        part('command_truck', 27, 2),
        part('barracks', -42, 8),
        part('aa_gun', -52, -46, -135),
        part('aa_gun', 52, -46, -45),
        part('aa_gun', 50, 44, 45),
        part('guard_booth', 13, 48),
        ring('hesco', 12, 12, ('s', 5, 6), (HESCO, 9.4)),
    ),
    # drones leave the hall to the west and fly off the rails northwards
    'drone_factory': layout(
        150,
        112,
        (0, 60),
        part('factory_hall', 8, -14, 0),
        part('launch_rail', -36, -28, -90),
        part('launch_rail', -44, -28, -90),
        part('launch_rail', -52, -28, -90),
        part('drone_store', -42, 2),
        part('aa_gun', -58, 26, 135),
        part('aa_gun', 60, -30, -45),
        part('crates', 44, 26, 0),
        part('guard_booth', 14, 37),
        ring('fence', 12, 7, ('s', 5, 6), (FENCE, FENCE), cut=True),
    ),
    # guns on the tower's roof
    'city_hq': dict(
        parts=[
            part('hq_tower', 0, 0),
            part('aa_gun', -9, -4, -90, z=30.8),
            part('sam_launcher', 4, -4, -90, z=30.8, minZone=3),
        ]
    ),
}

# Ground taken by each kind, across and along its front's direction (metres); scenery rings are left out
FOOTPRINTS = dict(
    aa_gun=(7, 7),
    ammo_igloo=(16, 25),
    asm_launcher=(3, 12),
    barracks=(10, 24),
    command_truck=(2.7, 8),
    comms_mast=(5, 5),
    containers=(12, 12),
    crates=(15, 9),
    deep_bunker=(24, 30),
    drone_store=(14, 20),
    ew_radar=(8, 8),
    factory_hall=(40, 60),
    fc_radar=(3, 9),
    fuel_point=(6, 10),
    fuel_tank_big=(14, 14),
    fuel_tanks=(8, 14),
    generator=(3, 6),
    guard_booth=(3, 3),
    harbour_crane=(10, 20),
    has=(24, 28),
    hq_bunker=(18, 22),
    launch_rail=(3, 10),
    lr_sam_launcher=(3, 11),
    office=(13, 15),
    patrol_boat=(6, 24),
    port_warehouse=(20, 40),
    radar=(3, 8),
    sam_launcher=(7, 7),
    semi_box=(2.6, 16.5),
    semi_flatbed=(2.6, 16.5),
    semi_tanker=(2.6, 16.5),
    tracking_radar=(3, 8),
    vehicle_shed=(16, 30),
    warehouse=(27, 42),
)


def faults(kind):
    """Parts that touch another, or that reach beyond the pad's edge."""
    layout_, boxes, found = LAYOUTS[kind], [], []
    for p in layout_['parts']:
        if p['key'] not in FOOTPRINTS or 'z' in p:
            continue
        across, along = FOOTPRINTS[p['key']]
        c, s = abs(math.cos(math.radians(p['yaw']))), abs(math.sin(math.radians(p['yaw'])))
        half_x, half_y = (along * c + across * s) / 2, (along * s + across * c) / 2
        pad = layout_['pad']
        if p['key'] != 'patrol_boat' and (abs(p['x']) + half_x > pad['w'] / 2 or abs(p['y']) + half_y > pad['h'] / 2):
            found.append(p['key'] + ' leaves the pad')
        for key, x, y, w, h in boxes:
            if abs(p['x'] - x) < half_x + w and abs(p['y'] - y) < half_y + h:
                found.append('%s touches %s' % (p['key'], key))
        boxes.append((p['key'], p['x'], p['y'], half_x, half_y))
    return found


if __name__ == '__main__':
    for name in LAYOUTS:
        if name != 'city_hq':
            print(name, faults(name) or 'fits')
