"""The aircraft sheets that the game loads: which poses each holds, at what size, with which named points."""

import math
from dataclasses import dataclass, field

import numpy as np

PX = 13.4  # pixels a metre in every aircraft frame
ELEVATION = math.atan(1 / math.sqrt(2))  # the camera's height above the horizon, looking north
BANKS = (-90, -60, -30, 0, 30, 60, 90)


@dataclass
class Sheet:
    """`sets` maps a set's key to its pose: pitch (nose up), roll (right wing down) and the model's parts."""

    model: str  # the module whose build() makes the aircraft
    form: str  # 'grid', 'paged' or 'atlas': see aircraft_pack.py
    frame: int  # side of the full frame in pixels; the aircraft's origin lies in its middle
    sets: dict
    headings: int = 64
    points: tuple = ()  # the named points whose pixels follow the anchor in an atlas row
    data: dict = field(default_factory=dict)


def pose(roll=0, pitch=0, **parts):
    return dict(roll=roll, pitch=pitch, parts=parts)


def banked(banks, **parts):
    return {str(b): pose(b, **parts) for b in banks}


def own(bank):
    """The player's jet counts a bank with the left wing down as positive; all other sheets, the right wing."""
    return '%+03d' % bank, -bank


GEAR = {'up': 0.0, 'half': 0.5, 'down': 1.0}
JET = dict(model='aircraft.jet', frame=255)
SHEETS = {
    'q71': Sheet(form='grid', sets={own(b)[0]: pose(own(b)[1]) for b in BANKS}, **JET),
    'q71-gear': Sheet(
        form='paged',
        sets={g + own(b)[0]: pose(own(b)[1], down=GEAR[g]) for g in ('half', 'down') for b in BANKS},
        **JET,
    ),
    'q71-pitch': Sheet(
        form='paged', sets={'%s%+d' % (g, p): pose(0, p, down=d) for g, d in GEAR.items() for p in (5, -5)}, **JET
    ),
    'q71-mv': Sheet(
        form='paged',
        sets={'bank%+d' % b: pose(-b) for b in (120, -120, 150, -150, 180)}
        | {'loop%d' % p: pose(0, p) for p in range(20, 360, 20)},
        **JET,
    ),
    'fighter': Sheet('aircraft.fighter', 'atlas', 255, banked((-45, 0, 45))),
    'fighter-pitch': Sheet('aircraft.fighter', 'atlas', 255, {'+5': pose(0, 5), '-5': pose(0, -5)}),
    'interceptor': Sheet('aircraft.interceptor', 'atlas', 320, banked((-45, 0, 45))),
    'interceptor-pitch': Sheet('aircraft.interceptor', 'atlas', 320, {'+5': pose(0, 5), '-5': pose(0, -5)}),
    'mq25': Sheet('aircraft.tanker', 'atlas', 340, banked((-20, -10, 0, 10, 20)), points=('hose',)),
    'fq42': Sheet('aircraft.wing_drone', 'atlas', 160, banked(BANKS), points=('left_nozzle', 'right_nozzle')),
    'fq42-pitch': Sheet(
        'aircraft.wing_drone',
        'atlas',
        160,
        {'+5': pose(0, 5), '-5': pose(0, -5)},
        points=('left_nozzle', 'right_nozzle'),
    ),
    'drone': Sheet('aircraft.attack_drone', 'atlas', 96, {'': pose()}, 32),
    'heli': Sheet('aircraft.helicopter', 'atlas', 330, {'': pose()}, 32, points=('hub', 'hoist')),
}


def heading(sheet, k):
    """The compass heading of frame k: the player's jet counts clockwise from north, all others back from 225."""
    return k * 360 / sheet.headings if sheet.model == 'aircraft.jet' else (225 - k * 360 / sheet.headings) % 360


def turned(p, compass, pitch=0, roll=0):
    """A point of the model after roll, pitch and heading (east, north, up)."""
    x, y, z = p
    r, t, h = (math.radians(v) for v in (roll, pitch, compass))
    x, z = x * math.cos(r) + z * math.sin(r), z * math.cos(r) - x * math.sin(r)
    y, z = y * math.cos(t) - z * math.sin(t), z * math.cos(t) + y * math.sin(t)
    return x * math.cos(h) + y * math.sin(h), y * math.cos(h) - x * math.sin(h), z


def pixel(sheet, p, k, pose):
    """Where a point of the model lies in frame k, in pixels of the full frame."""
    x, y, z = turned(p, heading(sheet, k), pose['pitch'], pose['roll'])
    up = y * math.sin(ELEVATION) + z * math.cos(ELEVATION)
    return [round(float(v), 1) for v in np.array((sheet.frame / 2 + PX * x, sheet.frame / 2 - PX * up))]
