"""The instrument panel: hood, displays, columns and lower panels."""

import math
import random

import numpy as np
from mathutils import Matrix, Vector

from cockpit.layout import DISPLAY, HSI, KEYS, PANEL, ROCKER, SHIELD, local, quad_span, spot
from cockpit.switches import dial, guarded, knob, label, push_light, screw, stripes, subpanel, toggle, vent
from common.closeup import box, lathe, pipe, plate, rounded
from common.drawing import FONT, FONT_MONO
from common.scene import fix_normals, grid_faces, mesh


def glare_shield(m):
    """The hood: its silhouette follows the shield's line; a rounded, padded lip faces the eye."""
    corner, line = 32.0, []
    for a, b, c in ((SHIELD[0], SHIELD[1], SHIELD[2]), (SHIELD[1], SHIELD[2], SHIELD[3])):
        a, b, c = (np.array(p) for p in (a, b, c))
        p, q = b + (a - b) / np.linalg.norm(a - b) * corner, b + (c - b) / np.linalg.norm(c - b) * corner
        line += [p * (1 - t) ** 2 + b * 2 * t * (1 - t) + q * t * t for t in np.linspace(0, 1, 9)]
    line = [np.array(SHIELD[0])] + line + [np.array(SHIELD[3])]
    dense = [
        a + (b - a) * t
        for a, b in zip(line, line[1:])
        for t in np.linspace(0, 1, max(2, int(np.linalg.norm(b - a) / 30)), endpoint=False)
    ] + [line[-1]]
    profile = [
        (26, -0.30),
        (10, -0.10),
        (2.5, 0.035),
        (0, 0.058),
        (1.5, 0.068),
        (6, 0.0745),
        (13, 0.0770),
        (40, 0.0765),
        (48, 0.0740),
        (53, 0.068),
        (54, 0.058),
        (58, 0.030),
        (70, -0.004),
    ]
    rows = []
    for i, p in enumerate(dense):
        along = dense[min(i + 1, len(dense) - 1)] - dense[max(i - 1, 0)]
        inward = np.array([-along[1], along[0]]) / np.linalg.norm(along)  # px, into the panel
        rows += [PANEL @ local(*(p + inward * d), lift) for d, lift in profile]
    fix_normals(mesh('hood', rows, grid_faces(len(dense), len(profile)), m['hood'], smooth=60))
    for y, step in ((147, 17), (176, 17)):  # two seams of stitches along the lip
        for x in np.arange(190, 2372, step):
            at = spot(x, y, 0.0772)
            box(at, (0.0036, 0.0008, 0.0007), (0, 0, 0), m['thread'], 0.0003, (0, 0, random.uniform(-4, 4)))


def canopy_frame(m):
    """The feet of the canopy's bow, rising out of the hood at both ends."""
    for s in (-1, 1):
        side = lambda x: 1280 + s * (x - 1280)
        points = [
            PANEL @ local(side(x), y, lift)
            for x, y, lift in ((2330, 190, 0.02), (2352, 80, 0.05), (2372, -60, 0.09), (2390, -260, 0.15))
        ]
        pipe(Matrix(), points, 0.0125, m['frame'], True)
        pipe(Matrix(), [p + Vector((s * 0.012, -0.004, 0)) for p in points], 0.0040, m['rubber'], True)


def main_display(m):
    frame, w, h = quad_span(DISPLAY)
    hole = rounded(w + 0.0016, h + 0.0016, 0.0020)
    plate(frame, rounded(w + 0.0300, h + 0.0290, 0.0090), 0.0090, (0, 0, 0.0042), m['bezel'], 0.0016, hole=hole)
    plate(
        frame,
        rounded(w + 0.0070, h + 0.0070, 0.0040),
        0.0016,
        (0, 0, 0.0088),
        m['gloss'],
        0.0005,
        hole=rounded(w + 0.0030, h + 0.0030, 0.0024),
    )
    box(frame, (w + 0.004, h + 0.004, 0.001), (0, 0, -0.0005), m['screen'], 0)
    top = frame @ Matrix.Translation((0, 0, 0.0088))
    for x in np.linspace(-1, 1, 7):
        for s in (-1, 1):
            screw(top, x * (w / 2 + 0.0094), s * (h / 2 + 0.0092), m, 0.0017)
    for x in (-0.172, 0.172):  # brightness rockers under each unit, light sensors beside them
        box(top, (0.0240, 0.0056, 0.0024), (x, -h / 2 - 0.0090, 0.0004), m['cap'], 0.0008)
        label(top, '–   BRT   +', 0.0020, (x, -h / 2 - 0.0090, 0.0018), m['print'])
        lathe(
            top,
            [(0, 0.0005), (0.0013, 0.0005), (0.0017, 0.0002)],
            (x + 0.0190, -h / 2 - 0.0090, 0),
            m['lens'],
            sides=20,
        )
    for s, name in ((-1, 'PCD  L'), (1, 'PCD  R')):
        label(top, name, 0.0020, (s * 0.130, h / 2 + 0.0092, 0.0002), m['print'])


def keys(m):
    """Four push keys with lit rims where the pause buttons stand (170 wide, 20 apart in 740 x 70 units)."""
    top, _, _ = subpanel(878, 1056, 1592, 1190, m, 'panel2')
    frame, w, h = quad_span(KEYS)
    unit = w / 740
    for i in range(4):
        x = (-370 + 85 + 190 * i) * unit
        key_cap(frame, x, 170 * unit, h, m)
    rocker, rw, rh = quad_span(ROCKER)
    plate(rocker, rounded(rw + 0.0024, rh + 0.0024, 0.0014), 0.0050, (0, 0, 0.0026), m['black'], 0.0005)
    for s in (-1, 1):
        box(rocker, (rw * 0.88, rh * 0.47, 0.0040), (0, s * rh * 0.23, 0.0050), m['cap'], 0.0008, (s * 9, 0, 0))
    label(rocker, 'REC', 0.0017, (0, -rh * 0.5 - 0.0030, 0.0033), m['print'])
    for i in range(4):
        label(frame, 'PK %d' % (i + 1), 0.0016, ((-285 + 190 * i) * unit, h / 2 + 0.0052, 0.0033), m['print'])


def key_cap(frame, x, w, h, m):
    at = frame @ Matrix.Translation((x, 0, 0))
    plate(at, rounded(w + 0.0030, h + 0.0030, 0.0018), 0.0044, (0, 0, 0.0026), m['black'], 0.0005)
    plate(at, rounded(w + 0.0002, h + 0.0002, 0.0014), 0.0022, (0, 0, 0.0046), m['rim'], 0.0002)
    plate(at, rounded(w - 0.0012, h - 0.0012, 0.0012), 0.0048, (0, 0, 0.0052), m['keycap'], 0.0007)


def standby_display(m):
    frame, w, h = quad_span(HSI)
    plate(
        frame,
        rounded(w + 0.0200, h + 0.0180, 0.0050),
        0.0100,
        (0, -0.0004, 0.0040),
        m['bezel'],
        0.0014,
        hole=rounded(w + 0.0014, h + 0.0014, 0.0016),
    )
    box(frame, (w + 0.004, h + 0.004, 0.001), (0, 0, -0.0005), m['screen'], 0)
    top = frame @ Matrix.Translation((0, 0, 0.0090))
    for i, word in enumerate(('CRS', 'HDG', 'TCN')):
        box(top, (0.0058, 0.0100, 0.0026), (w / 2 + 0.0054, (1 - i) * 0.0170, 0.0006), m['cap'], 0.0007)
        label(top, word, 0.0016, (w / 2 + 0.0054, (1 - i) * 0.0170, 0.0021), m['print'], (0, 0, 90))
        box(top, (0.0058, 0.0100, 0.0026), (-w / 2 - 0.0054, (1 - i) * 0.0170, 0.0006), m['cap'], 0.0007)
    label(top, 'STBY', 0.0018, (0, h / 2 + 0.0046, 0.0002), m['print'])


def gear_panel(m):
    """Landing gear: three lights and the wheel-shaped handle."""
    top, w, h = subpanel(96, 300, 392, 648, m, title='LANDING GEAR')
    for x, y, name in ((0, 0.030, 'NOSE'), (-0.013, 0.0165, 'LEFT'), (0.013, 0.0165, 'RIGHT')):
        push_light(top, x - 0.018, y, 0.0150, 0.0085, m, name, 'green', 0.0021)
    box(top, (0.0085, 0.0620, 0.0010), (0.024, 0.0020, 0.0002), m['black'], 0.0003)
    label(top, 'UP', 0.0026, (0.0355, 0.0300, 0.0002), m['print'])
    label(top, 'DN', 0.0026, (0.0355, -0.0260, 0.0002), m['print'])
    arm = top @ Matrix.Translation((0.024, 0.0180, 0))
    pipe(arm, [(0, 0, -0.002), (0, 0, 0.030)], 0.0030, m['steel'], False)
    wheel = arm @ Matrix.Translation((0, 0, 0.034)) @ Matrix.Rotation(math.radians(52), 4, 'Y')
    wheel = wheel @ Matrix.Scale(0.76, 4)
    lathe(
        wheel,
        [
            (0, -0.0050),
            (0.0060, -0.0055),
            (0.0075, -0.0068),
            (0.0125, -0.0066),
            (0.0142, -0.0040),
            (0.0146, 0),
            (0.0142, 0.0040),
            (0.0125, 0.0066),
            (0.0075, 0.0068),
            (0.0060, 0.0055),
            (0, 0.0050),
        ],
        (0, 0, 0),
        m['wheel'],
        sides=72,
    )
    push_light(top, -0.018, -0.010, 0.0200, 0.0110, m, 'WARN\nSILENCE', 'unlit', 0.0019)
    toggle(top, -0.018, -0.0335, m, '', ('ANTISKID', 'OFF'))


def left_column(m):
    gear_panel(m)
    vent(262, 1092, 0.0200, m)
    top, w, h = subpanel(96, 660, 392, 800, m)
    stripes(top @ Matrix.Translation((-0.020, 0, 0)), 0.036, 0.030, m)
    lathe(top, [(0, 0.0075), (0.0085, 0.0075), (0.0096, 0.0066), (0.0098, 0.0010)], (-0.020, 0, 0), m['red'], sides=48)
    label(top, 'EMERG', 0.0022, (-0.020, 0.0015, 0.0077), m['white'])
    label(top, 'JETT', 0.0022, (-0.020, -0.0020, 0.0077), m['white'])
    toggle(top, 0.022, 0, m, 'LAUNCH BAR', ('EXTEND', 'RETRACT'), False)
    top, w, h = subpanel(96, 812, 392, 986, m, title='EXT LIGHTS')
    for i, name in enumerate(('FORM', 'POS', 'STROBE')):
        toggle(top, -0.028 + i * 0.028, 0.0020, m, name, ('BRT', 'OFF'), i != 1)


def right_column(m):
    top, w, h = subpanel(2168, 300, 2464, 520, m, 'panel2', title='CABIN')
    dial(2316, 402, 0.0265, m, 'CABIN ALT', 'FT × 1000')
    top, w, h = subpanel(2168, 532, 2464, 760, m, title='ARREST HOOK')
    stripes(top @ Matrix.Translation((0, 0.003, 0)), 0.074, 0.040, m)
    box(top, (0.0100, 0.0340, 0.0016), (0, 0.003, 0.0008), m['black'], 0.0004)
    handle = top @ Matrix.Translation((0, 0.0110, 0.004))
    pipe(handle, [(0, 0, -0.004), (0, 0, 0.022)], 0.0036, m['steel'], False)
    box(handle, (0.0420, 0.0120, 0.0120), (0, 0, 0.0270), m['yellowgrip'], 0.0050, segments=5)
    label(handle, 'HOOK', 0.0046, (0, 0, 0.0331), m['black'], font=FONT)
    top, w, h = subpanel(2168, 772, 2464, 986, m, 'panel2', title='ENGINE')
    guarded(top, -0.026, 0.004, m, 'FUEL CUT')
    toggle(top, 0.002, 0.002, m, 'START', ('RUN', 'OFF'))
    toggle(top, 0.028, 0.002, m, 'IPP', ('AUTO', 'OFF'))


def lower_panels(m):
    # radio: a green readout, keys and two knobs
    top, w, h = subpanel(444, 1020, 866, 1224, m, title='COMM 1')
    for i, words in enumerate(('305.000  M', 'CH 07  SHIP')):
        at = top @ Matrix.Translation((-0.022, 0.0150 - i * 0.0150, 0))
        plate(at, rounded(0.060, 0.0118, 0.0012), 0.0024, (0, 0, 0.0006), m['gloss'], 0.0005)
        label(at, words, 0.0056, (0, 0, 0.0021), m['readout'], font=FONT_MONO)
    knob(top, 0.030, 0.008, m, 0.0095, 'VOL', ('', '', ''))
    knob(top, 0.053, 0.008, m, 0.0062, 'SQL', ('', '', ''), -30)
    for i in range(5):
        push_light(
            top,
            -0.046 + i * 0.0122,
            -0.0155,
            0.0086,
            0.0060,
            m,
            ('GRD', 'SEC', 'ADF', 'TOD', 'CLR')[i],
            'lit' if i == 1 else 'unlit',
            0.0018,
        )
    top, w, h = subpanel(444, 1236, 866, 1470, m, 'panel2')
    for i, name in enumerate(('DISPLAYS', 'CONSOLE', 'FLOOD')):
        knob(top, -0.040 + i * 0.040, 0.010, m, 0.0098, name, ('OFF', '', 'BRT'), 60 - i * 70)
    # master arm beside the keys; standby knobs
    top, w, h = subpanel(900, 1206, 1338, 1470, m)
    guarded(top, -0.045, 0.010, m, 'MASTER ARM')
    push_light(top, -0.008, 0.016, 0.0230, 0.0135, m, 'A/A', 'readout', 0.0050)
    push_light(top, -0.008, -0.004, 0.0230, 0.0135, m, 'A/G', 'unlit', 0.0050)
    toggle(top, 0.024, 0.008, m, 'LASER', ('ARM', 'SAFE'), False)
    toggle(top, 0.048, 0.008, m, 'RCS', ('LOW', 'NORM'))
    # right: countermeasures, then the air vent
    top, w, h = subpanel(1694, 1020, 2116, 1224, m, 'panel2', title='COUNTERMEASURES')
    knob(top, -0.042, 0.006, m, 0.0105, 'PROGRAM', ('1', '', '6'), 95)
    for i, name in enumerate(('FLARE', 'CHAFF', 'TOWED')):
        toggle(top, -0.004 + i * 0.023, 0.006, m, name, ('ON', 'OFF'), i != 2)
    subpanel(1620, 1236, 2116, 1470, m)
    vent(1770, 1340, 0.0300, m)
    at = spot(1960, 1330, 0.0032)
    for i, words in enumerate(
        ('CAUTION', 'SEAT ARMED WHEN LEVER IS UP', 'CHECK PINS 5 REMOVED', 'CANOPY JETTISON: PULL HANDLE')
    ):
        label(
            at, words, 0.0034 if i == 0 else 0.0021, (0, 0.0130 - i * 0.0064, 0), m['amberprint' if i == 0 else 'print']
        )
    push_light(spot(1636, 1120, 0.001), 0, 0, 0.0190, 0.0260, m, 'OXY\nLOW', 'unlit', 0.0030)


def warning_row(m):
    """Warning lights between the hood and the display."""
    for x, words, lamp in (
        (520, 'MASTER\nCAUTION', 'amber'),
        (640, 'ENG\nFIRE', 'unlit'),
        (1925, 'HOOK', 'unlit'),
        (2040, 'LAUNCH\nBAR', 'green'),
    ):
        push_light(spot(x, 229, 0), 0, 0, 0.0270, 0.0084, m, words.replace('\n', ' '), lamp, 0.0021)


def side_walls(m):
    """The cockpit's sides, coming towards the eye: a rail, a padded wall, a hand hold, cables."""
    for s in (-1, 1):
        side = lambda x: 1280 + s * (x - 1280)
        wall = [
            PANEL @ local(side(x), y, lift)
            for y in (300, 600, 1000, 1500)
            for x, lift in ((2478, -0.01), (2490, 0.020), (2520, 0.042), (2560, 0.060), (2640, 0.070))
        ]
        fix_normals(mesh('wall', wall, grid_faces(4, 5), m['wall'], smooth=60))
        for k, (x, r, kind) in enumerate(((2496, 0.0042, 'rubber'), (2512, 0.0030, 'steel'), (2526, 0.0036, 'black'))):
            pipe(
                Matrix(),
                [PANEL @ local(side(x), y, 0.046 + 0.006 * k) for y in (290, 620, 1010, 1500)],
                r,
                m[kind],
                True,
            )
        for y in (420, 760, 1090):
            at = spot(side(2508), y, 0.058)
            box(at, (0.020, 0.010, 0.006), (0, 0, 0), m['steel'], 0.0015, (0, s * 35, 0))
