"""Parked jets for the carrier's deck: few faces, painted with the jet's own picture from above."""

import cv2
import numpy as np

from aircraft import jet as full_jet
from carrier.plan import DECK_Z
from carrier.shell import Shell

PX, HALF_X, HALF_Y = 14, 7.0, 9.6  # picture: pixels a metre, its half width and length
GEAR = 1.75  # height of the jet's middle line above the deck
TIP = 6.2  # half the wing span
# Where jets stand: x, y, compass heading relative to the ship. All clear of the code's own spots and ways.
PARKED = [
    (23.4, 63, -48),
    (20.9, 76, -50),
    (18.6, 89, -52),
    (28.6, -5.6, -62),
    (28.6, 6.6, -60),
    (30.8, 25, 4),
    (28, -105, -58),
    (28, -117.5, -57),
    (28.2, -130, -58),
    (-22.6, 67, 8),
    (-20.4, 89, 6),
    (-38.8, -106, 8),
]
BODY = [
    (9.0, 0.03, 0, 0.0),
    (7.6, 0.50, 0.26, 0.0),
    (6.2, 0.80, 0.85, 0.25),
    (5.0, 1.05, 1.15, 0.3),
    (3.9, 1.55, 1.10, 0.3),
    (2.0, 2.05, 1.15, 0.3),
    (-1.5, 2.50, 1.12, 0.3),
    (-5.0, 2.60, 0.95, 0.3),
    (-7.2, 1.9, 0.75, 0.3),
    (-8.6, 0.62, 0.60, 0.3),
]  # y, half width, height, depth
LEADING, TRAILING = (
    [(1.2, 4.46), (1.55, 3.9), (3.55, 0.7), (6.3, -2.5)],
    [
        (1.2, -6.7),
        (2.5, -5.9),
        (4.3, -4.75),
        (6.2, -3.35),
    ],
)


def picture():
    """The jet's paint seen from above, in linear light: calmer than on the large sprites, with a light rim along the wings,
    shade where the wing meets the body, a gold canopy and a dark nozzle."""
    img = (
        cv2.resize(
            full_jet.top().colours()[0], (int(2 * HALF_X * PX), int(2 * HALF_Y * PX)), interpolation=cv2.INTER_AREA
        )
        ** 2.2
    )
    tone = cv2.GaussianBlur(img, (0, 0), PX * 0.9)
    img = tone + 0.8 * (img - tone)
    img = 0.7 * img + 0.3 * img.mean((0, 1))
    shape = np.zeros(img.shape[:2], np.uint8)
    half = [(0, 9), (0.5, 7.6), (0.8, 6.2), (1.2, 4.46)] + LEADING[1:] + TRAILING[::-1] + [(1, -8.4), (0, -8.7)]
    cv2.fillPoly(
        shape,
        [
            np.array(
                [
                    ((k * x + HALF_X) * PX, (HALF_Y - y) * PX)
                    for k, part in ((1, half), (-1, half[::-1]))
                    for x, y in part
                ],
                np.int32,
            )
        ],
        1,
    )
    inside = cv2.distanceTransform(shape, cv2.DIST_L2, 5) / PX
    img = img * np.where(inside < 0.34, 1.75, 1)[..., None]
    y, x = np.mgrid[0 : img.shape[0], 0 : img.shape[1]]
    x, y = x / PX - HALF_X, HALF_Y - y / PX
    root = np.exp(-(((np.abs(x) - 2.5) / 0.35) ** 2)) * (y < 2) * (y > -6.5) + 0.8 * np.exp(
        -(((np.abs(x) - 1.8) / 0.3) ** 2)
    ) * (y < -4) * (y > -7.6)
    img = img * (1 - 0.5 * root)[..., None]
    img = img * (1 + 0.35 * np.exp(-((x / 0.7) ** 2)) * (y < 3.4) * (y > -7))[..., None]
    glass = ((x / 0.5) ** 2 + ((y - 5.1) / 1.8) ** 2 < 1)[..., None]
    img = np.where(glass, np.array((0.055, 0.036, 0.012), np.float32), img)
    pipe = ((np.abs(x) < 0.66) & (y < -7.4))[..., None]
    return np.where(pipe, np.array((0.030, 0.026, 0.022), np.float32), img * 0.68).astype(np.float32)


def uv(p):
    return np.stack([(p[:, 0] + HALF_X) / (2 * HALF_X), (HALF_Y - p[:, 1]) / (2 * HALF_Y)], -1)


def jet():
    """Faces with texture coordinates, nose on +y, the middle line at z 0."""
    s, coords = Shell(), []

    def add(pts, paint_at=None):
        s.face(pts, 'jet')
        coords.append(uv(np.asarray(paint_at if paint_at is not None else pts, float)))

    shape = [
        (-1, 0),
        (-0.72, 0.42),
        (-0.34, 0.72),
        (-0.14, 1),
        (0.14, 1),
        (0.34, 0.72),
        (0.72, 0.42),
        (1, 0),
    ]  # body section: share of width and height
    rows = [[(u * w, y, h * k) for u, k in shape] for y, w, h, d in BODY]
    for a, b in zip(rows, rows[1:]):
        for i in range(7):
            add([a[i + 1], a[i], b[i], b[i + 1]])
    for k in (-1, 1):
        at = lambda line, x: float(np.interp(x, [p[0] for p in line], [p[1] for p in line]))
        xs = [1.2, 2.4, 3.55, TIP]
        for a, b in zip(xs, xs[1:]):
            q = [
                (k * a, at(LEADING, a), 0.12),
                (k * b, at(LEADING, b), 0.1),
                (k * b, at(TRAILING, b), 0.1),
                (k * a, at(TRAILING, a), 0.12),
            ]
            add(q[::-1] if k > 0 else q)
        tail = [(k * 1.72, -4.3, 0.3), (k * 2.8, -6.05, 2.4), (k * 2.8, -8.1, 2.4), (k * 1.72, -7.55, 0.3)]
        skin = [(k * 2.6, 0, 0), (k * 4, -2, 0), (k * 4, -4, 0), (k * 2.6, -3.4, 0)]
        for t in (0, 0.12):
            q = [(p[0] + t, p[1], p[2]) for p in tail]
            add(q if t else q[::-1], skin if t else skin[::-1])
        for y, x in ((-1.8, 1.5),):
            s.box(k * x - 0.16, k * x + 0.16, y - 0.35, y + 0.35, -GEAR, -0.2, 'jet')
            coords.extend(np.tile(uv(np.array([[0, -8.2, 0]])), (len(f[0]), 1)) for f in s.faces[-5:])
    s.box(-0.12, 0.12, 5.0, 5.5, -GEAR, -0.1, 'jet')
    coords.extend(np.tile(uv(np.array([[0, -8.2, 0]])), (len(f[0]), 1)) for f in s.faces[-5:])
    s.smooth(degrees=50)
    return s, coords


def parked():
    """All parked jets' faces and texture coordinates."""
    faces, coords = [], []
    for x, y, heading in PARKED:
        s, uvs = jet()
        s.turn(0, (x, y), heading)
        faces += [(p + [0, 0, DECK_Z + GEAR], n, paint) for p, n, paint in s.faces]
        coords += uvs
    return faces, coords
