"""The parts that installations and vehicles share: wheels, cabs, doors, windows, sandbags, lattice, crew."""

import math

import numpy as np


def wheel(m, x, y, radius=0.52, width=0.36):
    """A tyre with a bright hub on its outer side; x tells the side of the vehicle."""
    out = math.copysign(1, x)
    m.rod((x - out * width, y, radius), (x, y, radius), radius, 'rubber', 14)
    m.rod((x, y, radius), (x + out * 0.05, y, radius), radius * 0.52, 'steel', 10)


def axle(m, y, track=2.4, radius=0.52, width=0.5):
    for side in (-1, 1):
        wheel(m, side * track / 2, y, radius, width)


def chassis(m, front, back, height=0.95):
    for side in (-0.45, 0.45):
        m.block(side, (front + back) / 2, height - 0.25, 0.16, back - front, 0.28, 'dark')
    m.block(0, (front + back) / 2, height - 0.16, 1.9, (back - front) * 0.8, 0.1, 'dark')


def cab(m, front, paint='army', width=2.45, length=2.0, floor=0.75, roof=2.85):
    """A lorry's cab with screen, side windows, lamps, mirrors and a roof hatch; returns its rear end."""
    y, half = front + length / 2, width / 2
    m.block(0, y, floor, width, length, (roof - floor) * 0.5, paint)
    sill = floor + (roof - floor) * 0.5
    m.block(0, y + 0.05, sill, width - 0.04, length - 0.1, roof - sill, paint, 0.10)
    m.block(0, front + 0.10, sill + 0.12, width - 0.42, 0.14, 0.66, 'glass')
    for side in (-1, 1):
        m.block(side * (half - 0.06), y - 0.1, sill + 0.12, 0.12, length * 0.52, 0.60, 'glass')
        m.block(side * (half + 0.17), front + 0.1, sill + 0.1, 0.22, 0.12, 0.5, 'dark')
        m.block(side * (half - 0.32), front - 0.03, floor + 0.12, 0.34, 0.08, 0.24, 'paint_white')
        m.rod((side * 0.5, y + 0.2, roof), (side * 0.5, y + 0.2, roof + 0.1), 0.26, 'army_plain', 10)
    m.block(0, front - 0.04, floor - 0.25, width, 0.26, 0.32, 'dark')
    m.block(0, front - 0.02, floor + 0.35, width * 0.42, 0.06, 0.42, 'dark')
    return front + length


def army_truck(m, length=8.0, axles=(1.6, 2.95), paint='army'):
    """An all-terrain lorry without its load: frame, cab, wheels; returns the cab's rear end."""
    front = -length / 2
    chassis(m, front + 0.4, length / 2)
    for y in (front + 1.25, *axles):
        axle(m, y)
    return cab(m, front, paint)


def outriggers(m, *along):
    """Legs that keep a lorry level while it works."""
    for side in (-1, 1):
        for y in along:
            m.rod((side * 1.2, y, 0.7), (side * 1.9, y, 0.1), 0.09, 'steel', 6)
            m.rod((side * 1.9, y, 0), (side * 1.9, y, 0.1), 0.3, 'steel', 10)


def window(m, x, y, z, width=1.2, height=1.1, face='front'):
    """A framed pane standing off a wall; face front looks to -y, back to +y, left to -x, right to +x."""
    turn = {'front': 0, 'right': 90, 'back': 180, 'left': -90}[face]
    with m.at(x, y, z, turn), m.tagged('detail'):
        m.block(0, -0.04, -0.08, width + 0.24, 0.1, height + 0.2, 'paint_white')
        m.block(0, -0.08, 0, width, 0.1, height, 'glass')
        m.block(0, -0.12, 0, 0.08, 0.08, height, 'paint_white')
        m.block(0, -0.2, -0.16, width + 0.36, 0.36, 0.1, 'concrete')


def roller_door(m, x, y, z, width=3.4, height=3.8, face='front', paint='paint_blue'):
    """A ribbed shutter in a steel frame with buffers and a yellow threshold."""
    turn = {'front': 0, 'right': 90, 'back': 180, 'left': -90}[face]
    with m.at(x, y, z, turn), m.tagged('skin'):
        m.block(0, -0.05, 0, width + 0.5, 0.12, height + 0.3, 'steel')
        for i in range(6):
            m.block(0, -0.12 - 0.03 * (i % 2), i * height / 6, width, 0.14, height / 6, paint)
        for side in (-1, 1):
            m.block(side * (width / 2 - 0.3), -0.3, 0, 0.34, 0.3, 0.7, 'rubber')


def cooler(m, x, y, z, width=1.5, length=1.1, height=0.9):
    """An air conditioner with a dark fan on top."""
    with m.tagged('detail'):
        m.block(x, y, z, width, length, height, 'steel')
        m.rod((x, y, z + height), (x, y, z + height + 0.07), min(width, length) * 0.38, 'dark', 14)


def mast(m, x, y, z, height, cross=1.2):
    with m.tagged('detail'):
        m.rod((x, y, z), (x, y, z + height), 0.07, 'paint_white', 6)
        for share in (0.7, 0.85):
            m.block(x, y, z + height * share, cross, 0.08, 0.08, 'paint_white')


def lattice(m, start, end, width, bays, paint, chord=0.13, tag='frame'):
    """A girder of four chords with diagonals on every side, between two points."""
    a, b = np.array(start, float), np.array(end, float)
    along = (b - a) / np.linalg.norm(b - a)
    side = np.cross(along, (0, 0, 1.0) if abs(along[2]) < 0.9 else (0, 1.0, 0))
    side /= np.linalg.norm(side)
    up = np.cross(side, along)
    corners = [(side * i + up * j) * width / 2 for i, j in ((-1, -1), (1, -1), (1, 1), (-1, 1))]
    with m.tagged(tag):
        for k in range(bays):
            p, q = a + (b - a) * k / bays, a + (b - a) * (k + 1) / bays
            for i, c in enumerate(corners):
                d = corners[(i + 1) % 4]
                m.rod(p + c, q + c, chord, paint, 4)
                m.rod(p + (c if k % 2 else d), q + (d if k % 2 else c), chord * 0.6, paint, 4)
                m.rod(q + c, q + d, chord * 0.6, paint, 4)


def railing(m, corners, height=1.0, paint='paint_yellow'):
    """Posts and two bars along a line of (x, y, z) points."""
    with m.tagged('detail'):
        for a, b in zip(corners, corners[1:]):
            a, b = np.array(a, float), np.array(b, float)
            for h in (height * 0.5, height):
                m.rod(a + (0, 0, h), b + (0, 0, h), 0.05, paint, 4)
            posts = max(1, int(np.linalg.norm(b - a) / 1.6))
            for i in range(posts + 1):
                p = a + (b - a) * i / posts
                m.rod(p, p + (0, 0, height), 0.05, paint, 4)


def sandbags(m, radius=2.3, courses=3, gap=55, length=0.78):
    """A ring of bags laid like bricks, open at the back (+y) over gap degrees; the lowest course outlasts a blast."""
    for course in range(courses):
        with m.tagged('detail' if course else 'frame'):
            r = radius - 0.05 * course
            bags = int(math.radians(360 - gap) * r / length)
            for i in range(bags + 1 - course % 2):
                angle = 90 + gap / 2 + (360 - gap) * (i + 0.5 * (course % 2)) / bags
                a = math.radians(angle)
                with m.at(r * math.cos(a), r * math.sin(a), course * 0.27, angle + 90 + m.random.normal(0, 4)):
                    m.block(0, 0, 0, length * 0.98, 0.50, 0.30, 'sandbag', 0.09)


def soldier(m, x, y, z=0, turn=0, seated=False):
    """A figure in helmet and vest: the surest measure of scale."""
    with m.at(x, y, z, turn), m.tagged('crew'):
        hips = 0.5 if seated else 0.88
        for side in (-0.12, 0.12):
            m.block(side, -0.2 if seated else 0, 0, 0.19, 0.5 if seated else 0.24, hips, 'canvas')
        m.block(0, 0, hips, 0.52, 0.32, 0.62, 'army_plain', 0.03)
        for side in (-0.33, 0.33):
            m.rod((side, 0, hips + 0.52), (side * 0.7, -0.42, hips + 0.25), 0.09, 'canvas', 6)
        m.rod((0, 0, hips + 0.62), (0, 0, hips + 0.8), 0.12, 'skin', 8)
        m.rod((0, 0, hips + 0.76), (0, 0, hips + 0.96), 0.19, 'army_plain', 10, 0.11)


def drums(m, x, y, count=4, paints=('paint_blue', 'paint_red', 'army_plain')):
    with m.tagged('detail'):
        for i in range(count):
            px, py = x + (i % 2) * 0.68 + m.random.normal(0, 0.04), y + (i // 2) * 0.68
            m.rod((px, py, 0), (px, py, 0.92), 0.31, paints[i % len(paints)], 12)
            m.rod((px, py, 0.92), (px, py, 0.95), 0.25, 'dark', 10)


def crate(m, x, y, z, width=1.6, length=1.1, height=0.95, turn=0, paint='wood'):
    """A planked box with darker battens."""
    with m.at(x, y, z, turn), m.tagged('detail'):
        m.block(0, 0, 0, width, length, height, paint)
        for side in (-1, 1):
            m.block(side * width * 0.34, 0, -0.01, 0.13, length + 0.1, height + 0.05, 'army_plain')


def missile(m, length=3.6, radius=0.17, body='paint_white'):
    """A missile with its nose towards -y, red tip, fins at the tail and amidships; its middle is the origin."""
    half = length / 2
    m.rod((0, half, 0), (0, -half * 0.72, 0), radius, body, 10)
    m.rod((0, -half * 0.72, 0), (0, -half, 0), radius, 'paint_red', 10, 0.03)
    m.rod((0, half * 0.2, 0), (0, half * 0.12, 0), radius * 1.06, 'dark', 10)
    for y, span, chord in ((half * 0.82, 0.42, 0.55), (-half * 0.05, 0.34, 0.40)):
        m.block(0, y, -0.03, span * 2, chord, 0.06, body)
        m.block(0, y, -span, 0.06, chord, span * 2, body)


def tank_shell(m, length, radius, paint='paint_white'):
    """A lying tank along y with domed ends, its axis at the origin; ribs and a red belt."""
    ends = ((1.0, 0.30), (0.93, 0.14), (0.70, 0.03), (0.3, 0))
    rings = []
    for y, r in [(e[1] * radius * 1.2 - length / 2, e[0]) for e in ends[::-1]] + [
        (length / 2 - e[1] * radius * 1.2, e[0]) for e in ends
    ]:
        rings.append(
            [
                (r * radius * math.cos(a), y, r * radius * math.sin(a))
                for a in np.linspace(0, -2 * math.pi, 22, endpoint=False)
            ]
        )
    m.loft(rings, paint)
    for y in (-0.3, 0, 0.3):
        m.rod(
            (0, y * length - 0.06, 0), (0, y * length + 0.06, 0), radius * 1.025, 'paint_red' if y == 0 else 'steel', 22
        )


def container(m, x, y, z=0, turn=0, paint='paint_blue', length=6.1):
    """A steel box with corner posts and ribbed sides, its doors towards -y."""
    with m.at(x, y, z, turn), m.tagged('body'):
        m.block(0, 0, 0.12, 2.36, length - 0.1, 2.45, paint)
        for side in (-1, 1):
            for i in range(int(length / 0.6)):
                m.block(side * 1.2, -length / 2 + 0.45 + i * 0.6, 0.25, 0.08, 0.26, 2.2, paint)
            for end in (-1, 1):
                m.block(side * 1.14, end * (length / 2 - 0.08), 0, 0.18, 0.18, 2.62, 'dark')
            m.block(side * 0.3, -length / 2 + 0.02, 0.3, 0.1, 0.08, 2.1, 'paint_white')
        m.block(0, 0, 2.57, 2.2, length - 0.3, 0.05, paint)


def car(m, x, y, turn=0, paint='army_plain'):
    """A staff car: bonnet, cabin with glass all round, four wheels."""
    with m.at(x, y, 0, turn):
        m.block(0, 0, 0.42, 1.85, 4.3, 0.55, paint, 0.04)
        m.block(0, 0.45, 0.95, 1.70, 2.5, 0.55, 'glass', 0.16)
        m.block(0, 0.45, 1.48, 1.40, 2.1, 0.09, paint)
        for wheel_y in (-1.35, 1.35):
            axle(m, wheel_y, 1.95, 0.38, 0.28)
        for side in (-0.62, 0.62):
            m.block(side, -2.14, 0.62, 0.34, 0.08, 0.18, 'paint_white')


def forklift(m, x, y, turn=0):
    with m.at(x, y, 0, turn):
        m.block(0, 0.3, 0.3, 1.25, 2.0, 0.85, 'paint_yellow', 0.05)
        m.block(0, 0.95, 1.15, 1.2, 0.6, 0.4, 'dark')
        m.block(0, 0.25, 2.15, 1.2, 1.5, 0.1, 'paint_yellow')
        for side in (-0.52, 0.52):
            m.block(side, -0.75, 0.1, 0.12, 0.14, 2.9, 'dark')
            m.block(side * 0.6, -1.4, 0.15, 0.14, 1.2, 0.08, 'steel')
            m.rod((side, -0.4, 1.1), (side, -0.2, 2.2), 0.05, 'dark', 5)
            m.rod((side, 1.0, 1.1), (side, 0.9, 2.2), 0.05, 'dark', 5)
        for wheel_y in (-0.45, 1.0):
            axle(m, wheel_y, 1.35, 0.32, 0.25)
        crate(m, 0, -1.5, 0.25, 1.3, 1.1, 0.95)
