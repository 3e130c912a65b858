"""Paints the carrier's flight deck as one picture seen from above: coating, markings, catapults, lifts, wear and tyre marks."""

import cv2
import numpy as np

from carrier.plan import (
    CATAPULTS,
    DECK_Z,
    FOUL,
    HELICOPTER,
    LIFT_DEPTH,
    LIFTS,
    NUMBER,
    PORT,
    STARBOARD,
    WIRES,
    edge,
    up_angle,
)
from common.drawing import Canvas, mix

PX = 6  # pixels a metre in the finished picture; the game shows 4.2
OVER = 2  # drawn this many times larger, then reduced
X0, X1, Y0, Y1 = -54.0, 42.0, -166.0, 168.0
S = PX * OVER
DECK = Canvas(X0, X1, Y0, Y1, S)
W, H, noise, Layer = DECK.w, DECK.h, DECK.noise, DECK.layer
WHITE, YELLOW, RED = (0.44, 0.445, 0.43), (0.44, 0.29, 0.045), (0.30, 0.035, 0.025)  # weathered paint, linear light


def uv(p):
    return np.stack([(p[..., 0] - X0) / (X1 - X0), (Y1 - p[..., 1]) / (Y1 - Y0)], -1)


def faces():
    """The flight deck in strips across the ship."""
    ys = sorted({p[1] for p in PORT + STARBOARD} | set(range(-160, 165, 8)))
    rows = [((edge('p', y), y, DECK_Z), (edge('s', y), y, DECK_Z)) for y in ys]
    up = np.tile((0.0, 0, 1), (4, 1))
    return [(np.array([a[0], a[1], b[1], b[0]], float), up, 'deck') for a, b in zip(rows, rows[1:])]


def coating():
    """The rough grey coat: lanes renewed at different times, plate seams, lashing points."""
    r = np.random.default_rng(3)
    tone = Layer(128)
    for _ in range(130):
        x, y = r.uniform(X0, X1), r.uniform(Y0, Y1)
        w, h = r.choice([3, 4.5, 6, 9]), r.uniform(6, 30)
        tone.rect(x, x + w, y, y + h, int(np.clip(r.normal(128, 20), 80, 180)))
    strip = [up_angle(-4, -FOUL - 5), up_angle(-4, FOUL + 1), up_angle(215, FOUL + 1), up_angle(215, -FOUL - 5)]
    tone.area(strip, 112)
    for _ in range(46):
        s, o = r.uniform(0, 190), r.uniform(-15, 10)
        w, h = r.choice([2.4, 4.5]), r.uniform(8, 30)
        tone.area(
            [up_angle(s, o), up_angle(s, o + w), up_angle(s + h, o + w), up_angle(s + h, o)],
            int(np.clip(r.normal(112, 17), 70, 165)),
        )
    c = (
        np.ones((H, W, 1), np.float32)
        * np.array([0.047, 0.0525, 0.0585], np.float32)
        * (1 + 1.35 * (tone.a() - 0.5))[..., None]
    )
    seams = Layer()
    for y in np.arange(-162, 165, 12.2):
        seams.line([(X0, y), (X1, y)], 0.14, 120)
    for x in np.arange(-51, 40, 9.1):
        seams.line([(x, Y0), (x, Y1)], 0.14, 90)
    c *= (1 - 0.35 * seams.a())[..., None]
    eye = Layer()
    for i, y in enumerate(np.arange(-160, 163, 2.75)):
        for x in np.arange(-50 + 1.4 * (i % 2), 39, 2.75):
            eye.rect(x - 0.17, x + 0.17, y - 0.17, y + 0.17)
    return c * (1 - 0.36 * eye.a())[..., None]


def markings():
    """White, yellow and red paint, as three masks."""
    w, y, r = Layer(), Layer(), Layer()
    for o in (-FOUL, FOUL):
        w.line([up_angle(1, o), up_angle(209, o)], 0.95)
    w.dashes(up_angle(1), up_angle(207), 9, 6.2, 1.05)
    w.line([up_angle(2, -FOUL), up_angle(2, FOUL)], 1.3)
    for o in (-8, -4, 4, 8):
        w.line([up_angle(2, o), up_angle(9, o)], 0.7)  # ramp marks
    for o in (-FOUL - 1.3, FOUL + 1.3):
        r.dashes(up_angle(6, o), up_angle(204, o), 3.2, 3.2, 0.6)  # foul lines
    w.text(NUMBER, (-1.6, 155.5), 15, 0)
    y.line(
        [up_angle(58, FOUL + 4), (-3.5, -66), (-4, -55), (2, 0), (6, 38), (6, 48)], 0.42
    )  # the way forward to the bow catapult
    y.line([(2, 0), (14, 12), (24, 26)], 0.34).line([(-1.5, -30), (12, -24), (24, -24)], 0.34).line(
        [(-4, -55), (9, -104), (14, -140)], 0.34
    )
    x, h = HELICOPTER
    w.ring((x, h), 7.2, 0.5).text('H', (x, h), 5.5)
    y.line([(x, h - 10), (x, h + 10)], 0.3)
    r.dashes((18.6, -160), (19.4, -84), 2.6, 2.6, 0.55)
    r.dashes((19.4, -84), (20.3, 44), 2.6, 2.6, 0.55)
    w.line([(19.3, -160), (20.1, -84), (21, 44)], 0.3)  # parking line along the starboard side
    for i, yy in enumerate((52, 62, 72, 82, 92)):
        w.line([(edge('s', yy) - 8, yy - 2.5), (edge('s', yy) - 3, yy + 0.4)], 0.34)
    for i in range(9):
        w.line([(-24.6 + i * 0.55, 60 + i * 9.5), (-19.8 + i * 0.55, 63 + i * 9.5)], 0.3)
    return w, y, r


def lifts():
    """Seam, hazard stripes and inner plating of each lift."""
    seam, stripe, dark = Layer(), Layer(), Layer()
    for side, a, b in LIFTS:
        k = 1 if side == 's' else -1
        e = edge(side, (a + b) / 2)
        i = e - k * LIFT_DEPTH
        box = [(i, a), (i, b), (e + k, b), (e + k, a), (i, a)]
        dark.rect(min(i, e + k), max(i, e + k), a, b, 60)
        seam.line(box, 0.55)
        inner = [
            (i + k * 0.9, a + 0.9),
            (i + k * 0.9, b - 0.9),
            (e - k * 0.8, b - 0.9),
            (e - k * 0.8, a + 0.9),
            (i + k * 0.9, a + 0.9),
        ]
        for p, q in zip(inner, inner[1:]):
            stripe.dashes(p, q, 1.5, 1.5, 0.55)
        for x in np.linspace(i, e, 4)[1:-1]:
            seam.line([(x, a), (x, b)], 0.14, 120)
    return seam, stripe, dark


def catapults(c):
    """Steel troughs with a slot, shuttle start, hatches, water-brake cover and flush deflector plates."""
    steel, slot, plate, worn = Layer(), Layer(), Layer(), Layer()
    for name, (a, b) in CATAPULTS.items():
        a, b = np.array(a, float), np.array(b, float)
        d = (b - a) / np.hypot(*(b - a))
        n = np.array([d[1], -d[0]])
        worn.line([a - d * 3, b + d * 4], 4.2)
        steel.line([a - d * 2, b + d * 2], 1.7)
        slot.line([a - d * 2, b + d * 2], 0.5)
        for s in np.arange(4, np.hypot(*(b - a)), 7.5):
            slot.line([a + d * s - n * 0.95, a + d * s + n * 0.95], 0.16, 200)
        for s in (-3.4, 2):
            plate.area(
                [b + d * s - n * 1.7, b + d * s + n * 1.7, b + d * (s + 3.2) + n * 1.7, b + d * (s + 3.2) - n * 1.7],
                130,
            )
        j = a - d * 15.5
        for i in range(4):
            p = j + n * (-5.6 + i * 2.8)
            plate.area([p, p + n * 2.6, p + n * 2.6 + d * 4.3, p + d * 4.3], 150 + 20 * (i % 2))
            slot.line([p, p + n * 2.6, p + n * 2.6 + d * 4.3, p + d * 4.3, p], 0.18, 170)
    c = mix(c, 0.50 * worn.a(0.7) * (0.4 + 0.9 * noise(5, 71)), (0.052, 0.046, 0.040))
    c = mix(c, 0.75 * plate.a(), (0.105, 0.108, 0.11))
    c = mix(c, 0.85 * steel.a(0.05), (0.17, 0.172, 0.17))
    return mix(c, 0.92 * slot.a(0.03), (0.018, 0.019, 0.021))


def tyre_marks():
    """Rubber: thick where jets touch down, thin curved pairs where they turn off and taxi."""
    r = np.random.default_rng(12)
    m = np.zeros((H, W), np.float32)

    def pairs(path, gauge, v, width=0.34):
        l = Layer()
        p = np.array(path, float)
        d = np.gradient(p, axis=0)
        n = np.stack([d[:, 1], -d[:, 0]], -1) / np.hypot(*d.T)[:, None]
        for g in (-gauge, gauge):
            l.line(list(p + n * g), width)
        return v * l.a(0.05)

    for _ in range(75):
        s, o = r.normal(50, 9), r.normal(0, 1.9)
        L = r.uniform(18, 75)
        t = np.linspace(0, 1, 12)
        m += pairs(
            [up_angle(s + L * k, o + r.normal(0, 0.012) + (-o * 0.7) * k) for k in t], 1.75, r.uniform(0.10, 0.30)
        )
    for _ in range(26):  # off the wires, to starboard and forward
        s = r.normal(108, 13)
        t = np.linspace(0, 1, 16)
        a, b, c, e = [
            np.array(q)
            for q in (
                up_angle(s),
                up_angle(s + 16, 3),
                (r.normal(-3, 3), r.normal(-28, 7)),
                (r.normal(4, 4), r.normal(20, 9)),
            )
        ]
        m += pairs(
            [(1 - k) ** 3 * a + 3 * k * (1 - k) ** 2 * b + 3 * k * k * (1 - k) * c + k**3 * e for k in t],
            1.75,
            r.uniform(0.05, 0.13),
        )
    for _ in range(34):  # taxi tracks between lifts, bow and waist
        a, c, e = [np.array((r.uniform(-22, 20), r.uniform(-120, 110))) for _ in range(3)]
        t = np.linspace(0, 1, 20)
        m += pairs([(1 - k) ** 2 * a + 2 * k * (1 - k) * c + k * k * e for k in t], 1.75, r.uniform(0.03, 0.08), 0.3)
    return np.clip(m, 0, 0.75)


def wires():
    """Arresting wires with their end sheaves, on plates polished by the hook."""
    dark, pale = Layer(), Layer()
    for s in WIRES:
        pale.area([up_angle(s - 0.9, -15), up_angle(s - 0.9, 15), up_angle(s + 0.9, 15), up_angle(s + 0.9, -15)], 70)
        dark.line([up_angle(s, -16), up_angle(s, 16)], 0.42)
        for o in (-16, 16):
            dark.area(
                [
                    up_angle(s - 1.2, o - 1),
                    up_angle(s - 1.2, o + 1),
                    up_angle(s + 1.2, o + 1),
                    up_angle(s + 1.2, o - 1),
                ],
                210,
            )
    return dark, pale


def stains(c):
    """Oil and hydraulic spots, rust streaks that run aft, soot behind the deflectors, paler salt near the edge."""
    r = np.random.default_rng(21)
    oil = Layer()
    rust = Layer()
    for _ in range(420):
        x, y, q = r.uniform(-46, 36), r.uniform(-155, 155), r.gamma(2, 0.28)
        p = oil.q((x, y))
        oil.d.ellipse(
            [p[0] - q * S, p[1] - q * S * r.uniform(0.6, 1.6), p[0] + q * S, p[1] + q * S], fill=int(r.uniform(40, 150))
        )
    for _ in range(300):
        x, y = r.uniform(-48, 38), r.uniform(-158, 158)
        rust.line(
            [(x, y), (x + r.normal(0, 0.15), y - r.uniform(0.8, 4))], r.uniform(0.15, 0.4), int(r.uniform(40, 150))
        )
    c = mix(c, 0.50 * oil.a(0.10), (0.026, 0.024, 0.022))
    c = mix(c, 0.42 * rust.a(0.06), (0.15, 0.075, 0.036))
    soot = Layer()
    for a, b in CATAPULTS.values():
        a, b = np.array(a, float), np.array(b, float)
        d = (b - a) / np.hypot(*(b - a))
        soot.line([a - d * 7, a - d * 15], 6, 230)
        soot.line([a - d * 16, a - d * 27], 8, 110)
    return mix(c, 0.50 * soot.a(2.0), (0.020, 0.020, 0.021))


def paint(over=OVER):
    """The whole deck in linear light, reduced so many times: 1 keeps every detail, for pictures from close by."""
    c = coating()
    big, mid, fine = noise(24, 1, 4), noise(5, 2, 4), noise(0.9, 3, 3)
    runs = noise(2.2, 4, 4, (7, 1))
    c *= (1 + 0.75 * (big - 0.5) + 0.50 * (mid - 0.5) + 0.26 * (fine - 0.5) + 0.34 * (runs - 0.5))[..., None]
    seam, stripe, dark = lifts()
    c = mix(c, 0.5 * dark.a(), (0.055, 0.062, 0.072))
    c = catapults(c)
    worn = np.clip(
        1.25 - 1.15 * noise(1.3, 9, 4) - 0.5 * np.clip(mid - 0.45, 0, 1), 0.30, 0.95
    )  # paint wears off in patches
    w, y, r = markings()
    for layer, colour, k in ((y, YELLOW, 0.85), (r, RED, 0.9), (w, WHITE, 1)):
        c = mix(c, layer.a(0.03) * worn * k, colour)
    c = mix(c, stripe.a(0.03) * worn, YELLOW)
    c = mix(c, 0.9 * seam.a(0.04), (0.016, 0.017, 0.019))
    wire, plate = wires()
    c = mix(c, plate.a(0.1), (0.105, 0.10, 0.095))
    c = mix(c, tyre_marks(), (0.020, 0.020, 0.021))
    c = stains(c)
    c = mix(c, 0.95 * wire.a(0.03), (0.012, 0.012, 0.013))
    c = cv2.resize(np.clip(c, 0, 1), (W // over, H // over), interpolation=cv2.INTER_AREA)
    return c.astype(np.float32)
