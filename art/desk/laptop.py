"""The rugged laptop: its lid with the dark display, hinges and keyboard."""

import math
import random

from mathutils import Matrix

from common.closeup import box, lathe, place, plate, rounded, text
from common.drawing import FONT
from common.scene import mesh

DISPLAY = (0.340, 0.2125)  # metres, 16:10
CHIN, SIDE, TOP = 0.0215, 0.0135, 0.0150  # the bezel's widths


def lid(frame, m):
    """The lid with its display; `frame` has its origin at the display's bottom centre, z up the lid, y away."""
    w, h = DISPLAY
    W, H = w + 2 * SIDE, h + CHIN + TOP
    up = frame @ Matrix.Rotation(math.radians(90), 4, 'X')  # plates lie in x/y: turn them up, z towards the viewer
    middle = h / 2 + (TOP - CHIN) / 2
    hole = [(x, y + h / 2 - middle) for x, y in rounded(w + 0.0016, h + 0.0016, 0.0012)]
    plate(up, rounded(W, H, 0.009), 0.0030, (0, middle, 0.0002), m['bezel'], 0.0006, hole=hole)
    plate(up, rounded(W + 0.005, H + 0.005, 0.011), 0.010, (0, middle, -0.0068), m['shell'][0], 0.002)
    glass = mesh(
        'display',
        [
            (-w / 2 - 0.001, 0, -0.001),
            (w / 2 + 0.001, 0, -0.001),
            (w / 2 + 0.001, 0, h + 0.001),
            (-w / 2 - 0.001, 0, h + 0.001),
        ],
        [(0, 1, 2, 3)],
        m['glass'],
        smooth=0,
    )
    place(glass, frame, (0, 0.0002, 0))
    seal = [
        (x, y + h / 2 - middle) for x, y in rounded(w + 0.0052, h + 0.0052, 0.003)
    ]  # a glossy seal round the display
    plate(up, seal, 0.0010, (0, middle, 0.0014), m['gloss'], 0.0003, hole=hole)
    rim = rounded(W - 0.0016, H - 0.0016, 0.0085)
    plate(up, rounded(W, H, 0.009), 0.0012, (0, middle, 0.0019), m['edge'], 0.0004, hole=rim)
    for sx in (-1, 1):
        for top in (0, 1):  # rubber bumpers round the four corners, screws beside them
            cx, cz = sx * (W / 2 - 0.010), middle + (1 if top else -1) * (H / 2 - 0.010)
            box(
                frame,
                (0.030, 0.0175, 0.030),
                (cx + sx * 0.0085, 0.0050, cz + (0.0085 if top else -0.0085)),
                m['rubber'],
                0.0065,
                segments=5,
            )
            x, z = sx * (W / 2 - 0.0068), middle + (1 if top else -1) * (H / 2 - 0.030)
            lathe(
                up,
                [(0, 0.0006), (0.0011, 0.0006), (0.0011, 0.0010), (0.0024, 0.0010), (0.0027, 0.0004), (0.0027, 0)],
                (x, z, 0.0017),
                m['steel'],
                sides=24,
            )
        for z in (0.052, 0.142):  # soft pads that keep the lid off the keys
            plate(up, rounded(0.0045, 0.016, 0.0020), 0.0014, (sx * (W / 2 - 0.0066), z, 0.0021), m['rubber'], 0.0004)
    # camera with its shutter, microphones, light sensor
    plate(up, rounded(0.034, 0.0068, 0.0033), 0.0008, (0, h + TOP / 2, 0.0020), m['gloss'], 0.0003)
    lathe(
        up,
        [(0, 0.0008), (0.0014, 0.0008), (0.0019, 0.0004), (0.0022, 0)],
        (0.004, h + TOP / 2, 0.0022),
        m['lens'],
        sides=28,
    )
    plate(up, rounded(0.0070, 0.0044, 0.0010), 0.0010, (-0.007, h + TOP / 2, 0.0027), m['red'], 0.0003)
    for x in (-0.036, -0.031, 0.031, 0.036):
        lathe(up, [(0, 0), (0.0007, 0), (0.0009, 0.0002)], (x, h + TOP / 2, 0.00172), m['gloss'], sides=12)
    # chin: name, status lights, property tape
    text(up, 'CORRAK', 0.0046, (0, -CHIN / 2 - 0.0005, 0.00185), m['print'], font=FONT, raised=0.00008)
    for i, (name, lamp) in enumerate((('PWR', 'green'), ('BAT', 'green'), ('NET', 'amber'), ('DSK', 'off'))):
        x = w / 2 - 0.050 + i * 0.0125
        plate(up, rounded(0.0046, 0.0014, 0.0006), 0.0008, (x, -CHIN / 2 + 0.0014, 0.0018), m[lamp], 0.0002)
        text(up, name, 0.0019, (x, -CHIN / 2 - 0.0030, 0.00185), m['print'])
    tape = Matrix.Translation((-w / 2 + 0.046, -CHIN / 2 + 0.0002, 0.0019)) @ Matrix.Rotation(math.radians(0.9), 4, 'Z')
    plate(up @ tape, rounded(0.074, 0.0100, 0.0005), 0.0004, (0, 0, 0), m['tape'], 0.0001)
    text(up @ tape, 'READY RM 2  ·  VFA  ·  204', 0.0040, (0, 0, 0.0003), m['ink'])


def key_rows():
    return [
        ['ESC'] + ['F%d' % i for i in range(1, 13)] + ['INS', 'DEL'],
        list('`1234567890-=') + ['BKSP'],
        ['TAB'] + list('QWERTYUIOP[]\\'),
        ['CAPS'] + list("ASDFGHJKL;'") + ['ENTER'],
        ['SHIFT'] + list('ZXCVBNM,./') + ['SHIFT'],
    ]


def base(frame, m):
    """The lower half: hinges, deck and keyboard; `frame` has its origin on the hinge, y away from the viewer."""
    W, D = DISPLAY[0] + 2 * SIDE + 0.004, 0.262
    box(frame, (W, D, 0.021), (0, -D / 2 + 0.010, -0.0195), m['shell'], 0.0035, segments=4)
    for s in (-1, 1):
        box(frame, (0.030, 0.034, 0.026), (s * (W / 2 - 0.011), -0.004, -0.0185), m['rubber'], 0.006, segments=5)
        lathe(
            frame,
            [(0, 0), (0.0058, 0), (0.0064, 0.0006), (0.0064, 0.0414), (0.0058, 0.042), (0, 0.042)],
            (s * 0.118 - 0.021, 0.001, -0.0035),
            m['steel'],
            (0, 90, 0),
        )
        box(frame, (0.046, 0.016, 0.008), (s * 0.118, -0.005, -0.0085), m['shell'], 0.0015)
    deck = -0.0090
    for i in range(34):  # speaker slots behind the keys
        box(frame, (0.0030, 0.0065, 0.0012), (-0.0825 + i * 0.0050, -0.0215, deck), m['gloss'], 0)
    box(frame, (0.334, 0.100, 0.0016), (0, -0.083, deck), m['well'], 0.0004)
    lathe(
        frame,
        [(0, 0.0018), (0.0050, 0.0018), (0.0056, 0.0012), (0.0058, 0)],
        (0.150, -0.0215, deck),
        m['steel'],
        sides=32,
    )
    plate(frame, rounded(0.0014, 0.0036, 0.0005), 0.0008, (0.150, -0.0215, deck + 0.0018), m['green'], 0.0002)
    y = -0.0385
    for r, row in enumerate(key_rows()):
        tall = 0.0120 if r == 0 else 0.0165
        wide = [0.0300 if len(k) > 3 and r else 0.0165 + (0.0085 if r == 2 and k in ('TAB', '\\') else 0) for k in row]
        gap = (0.326 - sum(wide)) / (len(row) - 1)
        x, y = -0.163, y - tall / 2
        for k, width in zip(row, wide):
            tilt = random.uniform(-0.5, 0.5)
            box(frame, (width, tall, 0.0046), (x + width / 2, y, deck + 0.0034), m['key'], 0.0011, (tilt, tilt, 0), 3)
            text(frame, k, 0.0030 if len(k) > 1 else 0.0052, (x + width / 2, y, deck + 0.00585), m['legend'])
            x += width + gap
        y -= tall / 2 + 0.0026
