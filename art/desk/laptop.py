"""The rugged laptop: its lid with the dark display, hinges and keyboard."""

import math
import random

from mathutils import Matrix

from common.closeup import box, lathe, place, plate, rounded, text
from common.drawing import FONT
from common.scene import mesh

DISPLAY = (0.340, 0.2125)  # metres, 16:10
CHIN, SIDE, TOP = 0.0215, 0.0135, 0.0150  # the bezel's widths


OUTSIDE = (DISPLAY[0] + 2 * SIDE, DISPLAY[1] + CHIN + TOP)
MIDDLE = (DISPLAY[1] + TOP - CHIN) / 2  # the lid's, above the display's lower edge


def round_display(margin, radius):
    """An outline a little larger than the display, as it lies on the lid."""
    outline = rounded(DISPLAY[0] + margin, DISPLAY[1] + margin, radius)
    return [(x, y + DISPLAY[1] / 2 - MIDDLE) for x, y in outline]


def lid(frame, m):
    """The lid with its display; `frame` has its origin at the display's bottom centre, z up the lid, y away."""
    up = frame @ Matrix.Rotation(math.radians(90), 4, 'X')  # plates lie in x/y: turn them up, z towards the viewer
    bezel(up, m)
    w, h = DISPLAY[0] / 2 + 0.001, DISPLAY[1] + 0.001
    corners = [(-w, 0, -0.001), (w, 0, -0.001), (w, 0, h), (-w, 0, h)]
    place(mesh('display', corners, [(0, 1, 2, 3)], m['glass'], smooth=0), frame, (0, 0.0002, 0))
    bumpers(frame, up, m)
    camera(up, m)
    chin(up, m)


def bezel(up, m):
    """Shell and bezel, a glossy seal round the display, and a raised rim outside."""
    (width, height), hole = OUTSIDE, round_display(0.0016, 0.0012)
    plate(up, rounded(width, height, 0.009), 0.0030, (0, MIDDLE, 0.0002), m['bezel'], 0.0006, hole=hole)
    shell = rounded(width + 0.005, height + 0.005, 0.011)
    plate(up, shell, 0.010, (0, MIDDLE, -0.0068), m['shell'][0], 0.002)
    plate(up, round_display(0.0052, 0.003), 0.0010, (0, MIDDLE, 0.0014), m['gloss'], 0.0003, hole=hole)
    inside = rounded(width - 0.0016, height - 0.0016, 0.0085)
    plate(up, rounded(width, height, 0.009), 0.0012, (0, MIDDLE, 0.0019), m['edge'], 0.0004, hole=inside)


def bumpers(frame, up, m):
    """Rubber round the four corners with screws beside it, and soft pads that keep the lid off the keys."""
    width, height = OUTSIDE
    screw = [(0, 0.0006), (0.0011, 0.0006), (0.0011, 0.0010), (0.0024, 0.0010), (0.0027, 0.0004), (0.0027, 0)]
    for side in (-1, 1):
        for end in (-1, 1):
            corner = (side * (width / 2 - 0.0015), 0.0050, MIDDLE + end * (height / 2 - 0.0015))
            box(frame, (0.030, 0.0175, 0.030), corner, m['rubber'], 0.0065, segments=5)
            beside = (side * (width / 2 - 0.0068), MIDDLE + end * (height / 2 - 0.030), 0.0017)
            lathe(up, screw, beside, m['steel'], sides=24)
        for z in (0.052, 0.142):
            pad = (side * (width / 2 - 0.0066), z, 0.0021)
            plate(up, rounded(0.0045, 0.016, 0.0020), 0.0014, pad, m['rubber'], 0.0004)


def camera(up, m):
    """The camera with its red shutter, and microphones beside it."""
    y = DISPLAY[1] + TOP / 2
    plate(up, rounded(0.034, 0.0068, 0.0033), 0.0008, (0, y, 0.0020), m['gloss'], 0.0003)
    lens = [(0, 0.0008), (0.0014, 0.0008), (0.0019, 0.0004), (0.0022, 0)]
    lathe(up, lens, (0.004, y, 0.0022), m['lens'], sides=28)
    plate(up, rounded(0.0070, 0.0044, 0.0010), 0.0010, (-0.007, y, 0.0027), m['red'], 0.0003)
    for x in (-0.036, -0.031, 0.031, 0.036):
        lathe(up, [(0, 0), (0.0007, 0), (0.0009, 0.0002)], (x, y, 0.00172), m['gloss'], sides=12)


def chin(up, m):
    """Below the display: name, status lights, property tape."""
    y = -CHIN / 2
    text(up, 'CORRAK', 0.0046, (0, y - 0.0005, 0.00185), m['print'], font=FONT, raised=0.00008)
    for i, (name, lamp) in enumerate((('PWR', 'green'), ('BAT', 'green'), ('NET', 'amber'), ('DSK', 'off'))):
        x = DISPLAY[0] / 2 - 0.050 + i * 0.0125
        plate(up, rounded(0.0046, 0.0014, 0.0006), 0.0008, (x, y + 0.0014, 0.0018), m[lamp], 0.0002)
        text(up, name, 0.0019, (x, y - 0.0030, 0.00185), m['print'])
    at = Matrix.Translation((0.046 - DISPLAY[0] / 2, y + 0.0002, 0.0019))
    tape = up @ at @ Matrix.Rotation(math.radians(0.9), 4, 'Z')
    plate(tape, rounded(0.074, 0.0100, 0.0005), 0.0004, (0, 0, 0), m['tape'], 0.0001)
    text(tape, 'READY RM 2  ·  VFA  ·  204', 0.0040, (0, 0, 0.0003), m['ink'])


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
