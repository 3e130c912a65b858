"""Paints the airfield's ground from above: runway, taxiways, apron and roads with markings and wear, grass that fades out.
x is metres to the right of the landing direction, y metres along it from the threshold. The picture's alpha lets the game's
own ground show through; the side left of the runway stays empty, because the code draws the shelters' taxiways there."""

import cv2
import numpy as np
from PIL import Image

from airfield.plan import HELICOPTER, LENGTH, number
from common.drawing import Canvas, mix, srgb

G = Canvas(-48, 306, -100, 330, 10)
WHITE, YELLOW, RED = (0.62, 0.62, 0.59), (0.62, 0.42, 0.05), (0.45, 0.05, 0.03)
FENCE = [(30, -26), (100, -30), (180, 4), (268, 64), (270, 262), (238, 296), (30, 306)]  # the mown, fenced ground
CONNECTORS = (12, 150, 288)  # across from the runway to the taxiway
APRON = (86, 141, 66, 262)  # x0, x1, y0, y1
HELIPAD = HELICOPTER
ROADS = [
    [(300, 242), (262, 242), (252, 242), (252, 150), (252, 60), (214, 30), (150, 24)],
    [(252, 242), (196, 242), (150, 250), (138, 250)],
    [(252, 150), (206, 146), (206, 64)],
    [(206, 100), (180, 97)],
    [(252, 200), (206, 200)],
]


def fillet(l, x, y, w, side, corners=(-1, 1)):
    """Slanted corners where a strip of width w meets another along y."""
    for s in corners:
        l.area([(x, y + s * w / 2), (x + side * 11, y + s * w / 2), (x, y + s * (w / 2 + 11))])


def pavement():
    """Masks of asphalt (runway, taxiways, roads) and concrete (apron, pads)."""
    a, c, r = G.layer(), G.layer(), G.layer()
    a.rect(-18.5, 18.5, -14, 310)
    a.rect(54, 70, 2, 298)
    for y in CONNECTORS:
        w = 21 if y != 150 else 17
        a.rect(10, 60, y - w / 2, y + w / 2)
        fillet(a, 18, y, w, 1)
        fillet(a, 54.5, y, w, -1, {12: (1,), 288: (-1,)}.get(y, (-1, 1)))
    for y in (100, 190):
        a.rect(66, 90, y - 9, y + 9)
        fillet(a, 69.5, y, 18, 1)
        fillet(a, 86.5, y, 18, -1)
    x0, x1, y0, y1 = APRON
    c.rect(x0, x1, y0, y1)
    c.rect(138, 171, 98, 142)
    c.rect(138, 160, 156, 246)
    c.rect(176, 198, 62, 92)
    c.rect(210, 246, 66, 92)
    c.rect(142, 190, 8, 40)
    for p in ROADS:
        r.line(p, 6.5)
    r.rect(212, 246, 204, 236)
    r.rect(212, 247, 110, 142)  # car parks
    for y in range(-66, -29, 12):
        c.rect(-7, 7, y - 0.8, y + 0.8) if y == -54 else c.rect(-1.2, 1.2, y - 0.8, y + 0.8)
    c.rect(-25, -20.5, 34, 42, 200)
    return a, c, r


def asphalt():
    """Lanes of the paver, joints, sealed cracks, patches, and rubber where aircraft touch down."""
    x, y = G.grid()
    c = np.ones((G.h, G.w, 1), np.float32) * np.array((0.112, 0.114, 0.114), np.float32)
    lane = np.floor((x + 18.5) / 4.6)
    bay = np.floor(y / 41)
    tone = np.sin(lane * 12.99 + bay * 78.2) * 43758.5
    c *= (1 + 0.26 * (tone - np.floor(tone) - 0.5))[..., None]
    r = np.random.default_rng(6)
    patch, crack, joint = G.layer(), G.layer(), G.layer()
    for _ in range(85):
        px, py = r.uniform(-18, 68), r.uniform(-24, 322)
        w, h = r.uniform(2, 7), r.uniform(3, 16)
        patch.rect(px, px + w, py, py + h, int(r.uniform(60, 255)))
    for _ in range(270):
        p = np.array((r.uniform(-18, 70), r.uniform(-24, 322)))
        d = r.choice([0, np.pi / 2]) + r.normal(0, 0.15)
        pts = [p]
        for _ in range(r.integers(4, 16)):
            d += r.normal(0, 0.22)
            p = p + 1.6 * np.array((np.cos(d), np.sin(d)))
            pts.append(p)
        crack.line(pts, 0.22, int(r.uniform(110, 255)))
    for i in range(9):
        joint.line([(-18.5 + 4.6 * i, -15), (-18.5 + 4.6 * i, 310)], 0.16)
    c = mix(c, 0.46 * patch.a(0.06), (0.058, 0.060, 0.062))
    c = mix(c, 0.35 * G.layer().rect(-18.5, 18.5, 118, 204).a(0.05), (0.070, 0.073, 0.076))
    c = mix(c, 0.62 * crack.a(0.05), (0.030, 0.030, 0.031))
    c = mix(c, 0.4 * joint.a(0.03), (0.045, 0.045, 0.045))
    rubber = np.exp(-((np.abs(np.abs(x) - 2.6) / 2.9) ** 2)) * (
        np.exp(-(((y - 58) / 30) ** 2)) + 0.55 * np.exp(-(((y - 245) / 28) ** 2))
    )
    streak = G.noise(1.1, 31, 3, (40, 1))
    c = mix(c, np.clip(rubber * (0.35 + 1.3 * streak) * 0.72, 0, 0.85) * (np.abs(x) < 15), (0.024, 0.024, 0.025))
    return mix(c, 0.16 * np.exp(-((x / 6) ** 2)) * G.noise(3, 35, 3, (30, 1)), (0.04, 0.04, 0.04))


def concrete():
    """Slabs of 5 m, each a little different, with dark joints, oil and old stains."""
    x, y = G.grid()
    i, j = np.floor(x / 5), np.floor(y / 5)
    t = np.sin(i * 127.1 + j * 311.7) * 43758.5
    c = (
        np.ones((G.h, G.w, 1), np.float32)
        * np.array((0.265, 0.258, 0.238), np.float32)
        * (1 + 0.17 * (t - np.floor(t) - 0.5))[..., None]
    )
    edge = np.minimum(np.minimum(x / 5 - i, i + 1 - x / 5), np.minimum(y / 5 - j, j + 1 - y / 5)) * 5
    c = mix(c, 0.32 * np.clip(1.5 - edge / 0.13, 0, 1), (0.07, 0.068, 0.062))
    c = mix(c, 0.16 * np.exp(-edge / 0.4), (0.09, 0.085, 0.075))
    r = np.random.default_rng(9)
    oil = G.layer()
    for _ in range(520):
        oil.disc(
            (r.uniform(86, 250), r.uniform(8, 262)), r.gamma(2, 0.32), int(r.uniform(50, 200)), r.uniform(0.6, 1.5)
        )
    for s in STANDS:
        oil.disc((113, s), 2.2, 120).disc((106, s), 1.3, 170)
    return mix(c, 0.50 * oil.a(0.22) * (0.3 + 1.2 * G.noise(1.4, 44, 3)), (0.045, 0.041, 0.036))


STANDS = (80, 200, 224, 248)


def runway_marks(w, heading):
    """Threshold bars, numbers, aiming points, touchdown bars, centre line, edges."""
    for end, sign, name in ((0, 1, number(heading)), (LENGTH, -1, number((heading + 180) % 360))):
        for i in range(4):
            for k in (-1, 1):
                w.rect(*sorted((k * (2 + i * 3.1), k * (3.7 + i * 3.1))), *sorted((end + sign * 3, end + sign * 19)))
        w.text(name, (0, end + sign * 29), 9, 0 if sign > 0 else 180, 1.35)
        for k in (-1, 1):
            w.rect(*sorted((k * 5, k * 9.5)), *sorted((end + sign * 62, end + sign * 82)))
            for i, y in enumerate((44, 100)):
                for n in range(2):
                    w.rect(
                        *sorted((k * (5 + n * 2.6), k * (6.5 + n * 2.6))),
                        *sorted((end + sign * y, end + sign * (y + 11))),
                    )
        w.rect(-15, 15, *sorted((end, end + sign * 1.2)))
    w.dashes((0, 42), (0, 262), 12, 8, 0.75)
    for k in (-1, 1):
        w.line([(k * 14.3, 0), (k * 14.3, LENGTH)], 0.8)


def taxi_marks(y, w, r):
    """Yellow guide lines with turns, hold lines, stands with their stop marks, the helicopter's circle."""

    def turn(cx, cy, dx, dy):
        t = np.linspace(0, np.pi / 2, 9)
        y.line([(cx + dx * (1 - np.sin(k)), cy + dy * (1 - np.cos(k))) for k in t], 0.4)

    y.line([(62, 6), (62, 294)], 0.4)
    y.line([(62, 2), (62, 6)], 0.4)
    for s in CONNECTORS:
        y.line([(1, s), (62, s)], 0.4)
        for k in (-1, 1):
            if 10 < s + 12 * k < 292:
                turn(62, s, -11, 11 * k)
        for i, o in enumerate((24.6, 25.4, 26.4, 27.2)):
            (y.line if i < 2 else lambda p, v: y.dashes(*p, 0.9, 0.9, v))([(o, s - 9), (o, s + 9)], 0.32)
    for s in (100, 190):
        y.line([(62, s), (97, s)], 0.4)
    y.line([(97, 72), (97, 256)], 0.4)
    y.line([(97, 190), (100, 200)], 0.4)
    for s in STANDS:
        y.line([(97, s), (129, s)], 0.35)
        y.line([(128, s - 3), (128, s + 3)], 0.5)
        w.text(str(STANDS.index(s) + 1), (132, s - 5), 3, 90)
    for s in (66.5, 96, 188, 212, 236, 260):
        w.line([(103, s), (136, s)], 0.3)
    r.dashes((139.5, 70), (139.5, 96), 2, 2, 0.4)
    r.dashes((139.5, 144), (139.5, 256), 2, 2, 0.4)
    x, s = HELIPAD
    w.ring((x, s), 9, 0.6)
    w.text('H', (x, s), 8, 90)
    y.ring((x, s), 13, 0.35)
    y.line([(97, s), (142, s)], 0.35)
    for k in (-1, 1):
        y.line([(62 + k * 7.4, 24), (62 + k * 7.4, 90 if k > 0 else 138)], 0.25)
        y.line([(62 + k * 7.4, 202 if k > 0 else 162), (62 + k * 7.4, 276)], 0.25)
    for i in range(2):
        for e, s in ((0, -1), (LENGTH, 1)):
            b = e + s * (1.5 + i * 3.6)
            y.line([(-15, b + s * 4), (0, b), (15, b + s * 4)], 0.9)  # chevrons on the blast pads
    for s in range(207, 236, 5):
        w.line([(214, s), (222, s)], 0.2)
        w.line([(236, s), (244, s)], 0.2)
    for s in range(112, 142, 5):
        w.line([(236, s), (245, s)], 0.2)


def paint(heading=305):
    """Colour (linear light) and alpha of the whole ground."""
    a, c, r = pavement()
    rough = G.noise(0.9, 51, 3)
    big, mid, fine = G.noise(26, 52, 4), G.noise(5, 53, 4), G.noise(0.8, 54, 3)
    solid = [np.clip((m.a(0.35) - 0.5 + 0.55 * (rough - 0.5)) * 3 + 0.5, 0, 1) for m in (a, r, c)]
    paved = np.maximum.reduce(solid)
    away = cv2.distanceTransform((paved < 0.5).astype(np.uint8), cv2.DIST_L2, 5) / G.scale
    x, y = G.grid()
    mow = np.where(np.floor(x / 5.5) % 2 > 0, 1.07, 0.93)
    grass = (
        np.array((0.135, 0.165, 0.052), np.float32)
        * (mow * (1 + 0.7 * (mid - 0.5) + 0.5 * (fine - 0.5) + 0.5 * (big - 0.5)))[..., None]
    )
    grass = mix(grass, np.clip(1.7 * (big - 0.42) + 0.9 * (mid - 0.5), 0, 0.6), (0.235, 0.215, 0.095))
    grass = mix(
        grass, np.clip(np.exp(-away / 1.5) * (0.45 + mid), 0, 1), (0.205, 0.175, 0.105)
    )  # dry, then bare by the pavement
    track = G.layer()
    inner = [(p[0] * 0.965 + 4.5, p[1] * 0.95 + 7) for p in FENCE]
    for o in (-0.9, 0.9):
        track.line([(p[0] + o, p[1] + o) for p in inner + inner[:1]], 0.7)
    tracks = track.a(0.15) * (0.3 + 0.9 * G.noise(4, 57, 3))
    grass = mix(grass, 0.75 * np.clip(tracks, 0, 1), (0.25, 0.205, 0.125))
    field = G.layer().area(FENCE).a(4.5)
    lawn = np.clip(field * (0.62 + 0.55 * (mid - 0.5) + 0.35 * (fine - 0.5)), 0, 0.8)
    verge = np.clip(np.exp(-((away / 2.3) ** 1.3)) * (1.25 + 1.4 * (mid - 0.5) + 1.5 * (fine - 0.5)), 0, 1) * 0.92
    colour = grass
    road = asphalt()
    shoulder = (np.abs(x) > 15.2) & (np.abs(x) < 19.5) | ((y < -0.5) | (y > LENGTH + 0.5)) & (np.abs(x) < 19.5)
    road = road * np.where(shoulder, 0.80, 1)[..., None]
    colour = colour * (1 - solid[0][..., None]) + road * solid[0][..., None]
    colour = colour * (1 - solid[1][..., None]) + (road * 1.12 + 0.01) * solid[1][..., None]
    colour = colour * (1 - solid[2][..., None]) + concrete() * solid[2][..., None]
    w, yl, rd = G.layer(), G.layer(), G.layer()
    runway_marks(w, heading)
    taxi_marks(yl, w, rd)
    worn = np.clip(1.3 - 1.0 * G.noise(1.6, 61, 4) - 0.35 * G.noise(0.5, 62, 2), 0.35, 0.95) * paved
    for l, v in ((yl, YELLOW), (rd, RED), (w, WHITE)):
        colour = mix(colour, l.a(0.03) * worn, v)
    colour = mix(colour, tyre_marks() * paved, (0.026, 0.026, 0.027))
    colour *= (1 + (0.34 * (big - 0.5) + 0.34 * (mid - 0.5) + 0.16 * (fine - 0.5)) * paved)[..., None]
    return colour, np.maximum(np.maximum(paved, verge), lawn)


def tyre_marks():
    """Rubber where aircraft touch down, thin arcs where they turn off, and dark wheel tracks along the guide lines."""
    r = np.random.default_rng(17)
    m = np.zeros((G.h, G.w), np.float32)
    soft = G.layer()
    for group in range(10):
        l = G.layer()
        for _ in range(34):
            near = r.random() < 0.68
            y, o, n = (
                (r.normal(46, 13) if near else LENGTH - r.normal(48, 13)),
                r.normal(0, 1.5),
                r.uniform(14, 55) * (1 if near else -1),
            )
            for g in (-2.5, 2.5):
                l.line([(o + g, y), (o + g + r.normal(0, 0.35), y + n)], r.uniform(0.28, 0.6), int(r.uniform(70, 230)))
        m += 0.13 * l.a(0.08)
    t = np.linspace(0, 1, 14)
    for _ in range(26):
        y, d = r.choice(CONNECTORS) + r.normal(0, 1.5), r.choice([-1, 1])
        l = [(22 * k * k + 1, y - d * 24 * (1 - k) ** 2) for k in t]
        for g in (-1.6, 1.6):
            soft.line([(p[0], p[1] + g) for p in l], 0.3, 130)
    for p in (
        [(62, 6), (62, 294)],
        [(97, 72), (97, 256)],
        *[[(6, y), (62, y)] for y in CONNECTORS],
        *[[(97, y), (128, y)] for y in STANDS],
    ):
        for g in (-1.7, 1.7):
            q = (g, 0) if p[0][0] == p[1][0] else (0, g)
            soft.line([(a + q[0], b + q[1]) for a, b in p], 1.0, 90)
    return np.clip(m + 0.5 * soft.a(0.25) * (0.3 + 1.2 * G.noise(3, 33, 3)), 0, 0.82)


def save(path, heading=305):
    colour, alpha = paint(heading)
    Image.fromarray(np.dstack([srgb(colour) * 255, alpha * 255]).astype(np.uint8)).save(path, compress_level=1)
