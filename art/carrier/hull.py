"""The carrier's hull, deck edge, lifts, catwalks, nets, sponsons, rafts and landing lens."""

import math

import numpy as np

from carrier.plan import LENS, LIFTS, PORT, STARBOARD, edge

STERN, BOW = -158.0, 164.0


def breadth(y, z):
    """The hull's half width at height z: full amidships, narrow at the stern, flared at the bow."""
    low = 20.4 * max(0, 1 - max(0, (y - 0) / 152) ** 2.5) if y > 0 else 20.4 - 3.6 * (y / STERN) ** 2
    high = 20.4 * max(0, 1 - max(0, (y - 15) / (BOW + 2 - 15)) ** 4.2) if y > 0 else 20.6 - 2.6 * (y / STERN) ** 2
    t = min(1, max(0, z / 16)) ** 1.3
    return low + (high - low) * t


def lift_at(side, y):
    return any(s == side and a - 0.01 <= y <= b + 0.01 for s, a, b in LIFTS)


def section(side, y, lift):
    """Points of one side's cross-section from the deck's edge down to the water."""
    k = 1 if side == 's' else -1
    x = abs(edge(side, y))
    stem = max(0, (y - 152) * 1.25)
    h = lambda z: breadth(min(y, BOW), z)
    over = max(0, x - h(16))
    if lift:
        x = h(19) + 0.3
        over = 0
        top = [(x, 20.9), (x, 19.5), (x, 18.4), (x - 0.1, 14.2)]
    else:
        top = [
            (x, 20.9),
            (x, 18.9),
            (x - min(1.1, over), 18.3),
            (x - min(1.6, 0.6 * over), 14.2),
        ]  # a gallery two decks high hangs below the edge
    pts = top + [
        (h(10) + 0.34 * over * (over > 4), 10.6),
        (h(6) + 0.06 * over, 6.5),
        (h(2), 2.0),
        (h(-0.8) + 0.5, -2.1 - 0.7 * math.sin(y * 0.9) - 0.5 * math.sin(y * 0.37)),
    ]
    return [(k * px, y, max(pz, min(stem, 18)) if i > 3 else pz) for i, (px, pz) in enumerate(pts)]


def side_x(side, y, z):
    """x of the ship's skin at a place along the side, for things fixed to it."""
    p = section(side, y, lift_at(side, y))[::-1]
    return float(np.interp(z, [q[2] for q in p], [q[0] for q in p]))


def hull(shell):
    """Both sides, cut where a lift interrupts the overhang, then the stern."""
    for side in 'ps':
        cuts = sorted({STERN, BOW} | {v for s, a, b in LIFTS if s == side for v in (a, b)})
        for a, b in zip(cuts, cuts[1:]):
            lift = lift_at(side, (a + b) / 2)
            n = max(2, int((b - a) / 5) + 1)
            rows = [section(side, y, lift) for y in np.linspace(a, b, n)]
            shell.loft(rows, ['edge', 'gallery', 'hull', 'hull', 'hull', 'hull', 'hull'], flip=side == 's')
            if lift:
                lift_well(shell, side, a, b)
                for y in (a, b):
                    step(shell, side, y)
    stern(shell)


def step(shell, side, y):
    """Closes the hull where its section changes: at a lift's ends, and at the stern against the flat transom."""
    a = section(side, y, False)
    b = (
        section(side, y, True)
        if y > STERN
        else [((1 if side == 's' else -1) * breadth(y, min(z, 14)), y, z) for _, _, z in a]
    )
    for i in range(len(a) - 1):
        q = [a[i], a[i + 1], b[i + 1], b[i]]
        if abs(a[i][0] - b[i][0]) + abs(a[i + 1][0] - b[i + 1][0]) > 0.05:
            shell.face(q, 'gallery')


def stern(shell):
    """Transom with the open fantail, the ramp's round-down above it, and the bow's front edge."""
    for side in 'ps':
        step(shell, side, STERN)
    y = STERN
    w = [(z, breadth(y, z)) for z in (-2, 4, 9, 14)]
    for (z0, a), (z1, b) in zip(w, w[1:]):
        shell.face([(-a, y, z0), (a, y, z0), (b, y, z1), (-b, y, z1)], 'transom')
    shell.face([(-19, y, 14), (19, y, 14), (24, -163, 19.6), (-21.5, -163, 19.6)], 'gallery')
    shell.face([(-21.5, -163, 19.6), (24, -163, 19.6), (24, -163, 20.9), (-21.5, -163, 20.9)], 'edge')
    for x0, x1, z0, z1 in (
        (-13.5, -4.6, 8.6, 12.8),
        (-3.4, 3.4, 8.6, 12.8),
        (4.6, 13.5, 8.6, 12.8),
        (-16, -14.6, 5, 6.6),
        (14.6, 16, 5, 6.6),
    ):
        shell.box(x0, x1, y - 0.08, y, z0, z1, 'void')
    for x in np.arange(-13.2, 13.6, 1.2):
        shell.box(x - 0.06, x + 0.06, y - 0.22, y - 0.1, 8.6, 9.8, 'pale')
    shell.box(-13.6, 13.6, y - 0.24, y - 0.1, 9.7, 9.86, 'pale')
    for x in (-11, -7, 0, 6.4, 10.5):
        shell.box(x - 0.9, x + 0.9, y - 0.3, y - 0.12, 8.7, 10.3 + (x % 3) * 0.4, 'crate' if x % 2 else 'pale')
    shell.box(-18.3, 18.3, y - 1.4, y, 8.2, 8.5, 'gallery')  # fantail walkway
    a, b = section('p', BOW, False), section('s', BOW, False)  # closes the bow under the deck's front edge
    for i in range(len(a) - 1):
        shell.face([b[i + 1], a[i + 1], a[i], b[i]], 'gallery')
    shell.face([(-17.5, 165, 20.9), (15.5, 165, 20.9), (13, 163, 18), (-13, 163, 18)][::-1], 'edge')
    for x in (-6, 6):
        shell.tube((x, y - 0.1, 4.6), (x, y - 0.5, 4.6), 0.7, 'void', 10)


def lift_well(shell, side, a, b):
    """The opening in the hull under a lift, the lift's platform at deck height and its guide rails."""
    k = 1 if side == 's' else -1
    m = (a + b) / 2
    x = breadth(m, 14) + 0.45
    out = abs(edge(side, m))

    def slab(x0, x1, y0, y1, z0, z1, paint, **o):
        shell.box(min(k * x0, k * x1), max(k * x0, k * x1), y0, y1, z0, z1, paint, **o)

    slab(x - 0.3, x, a + 1.2, b - 1.2, 8.8, 16.6, 'void')
    slab(x - 0.2, x + 0.5, a + 0.5, b - 0.5, 8.2, 8.8, 'pale')
    for y in (a + 0.8, b - 0.8):
        slab(x - 0.2, x + 0.7, y - 0.4, y + 0.4, 8.6, 20, 'pale')
    for y in np.linspace(a + 4, b - 4, 4):
        slab(x - 0.1, x + 0.12, y - 1.1, y + 1.1, 15.2, 15.9, 'lamp')
    for y in (a + 7, b - 6):
        slab(x - 0.1, x + 0.15, y - 2.2, y + 2.2, 8.9, 11.4, 'crate')
    slab(x - 1, out, a + 0.35, b - 0.35, 19.5, 20.9, 'edge')  # platform's rim below the deck


def edge_run(side, step=3.0):
    """Edge points about every `step` metres, skipping the lifts, as unbroken runs of (point, outward)."""
    line = np.array(PORT if side == 'p' else STARBOARD, float)
    runs = [[]]
    marks = [v for s, a, b in LIFTS if s == side for v in (a - 0.2, b + 0.2)]
    ys = sorted(
        set(np.round(np.concatenate([np.arange(-161, 162, step), marks, [p[1] for p in line if -161 < p[1] < 162]]), 2))
    )
    for y in ys:
        if any(s == side and a < y < b for s, a, b in LIFTS):
            if runs[-1]:
                runs.append([])
            continue
        i = min(max(int(np.searchsorted(line[:, 1], y)), 1), len(line) - 1)
        d = line[i] - line[i - 1]
        k = 1 if side == 's' else -1
        o = np.array([k * d[1], -k * d[0]]) / np.hypot(*d)
        runs[-1].append((np.array([edge(side, y), y]), o))
    return [r for r in runs if len(r) > 1]


def walkways(shell):
    """Catwalk just below the deck all round, its outer rail, the safety net beyond, and the deck's wheel stops."""

    def strip(run, o0, z0, o1, z1, paint, flip):
        shell.loft([[(*(p + o * o0), z0), (*(p + o * o1), z1)] for p, o in run], paint, False, flip)

    for side in 'ps':
        f = side == 's'
        for run in edge_run(side):
            strip(run, 0.0, 19.75, 1.75, 19.75, 'grating', f)
            strip(run, 1.75, 20.75, 1.75, 19.75, 'rail', f)
            strip(run, 1.75, 20.6, 3.1, 20.95, 'net', f)
            strip(run, 1.75, 19.75, 1.75, 18.7, 'gallery', f)
            strip(run, -0.75, 21.25, -0.4, 21.25, 'stop', f)
            strip(run, -0.4, 21.25, -0.4, 20.95, 'stop', f)


RAFTS = {  # runs of racks along the catwalks
    's': ((-146, -126), (-88, -80), (-6, 9), (44, 62), (86, 112)),
    'p': ((-86, -62), (-50, -26), (-14, 12), (70, 88), (104, 128)),
}


def rafts(shell):
    """White life-raft drums."""
    for side, runs in RAFTS.items():
        for y in [y for a, b in runs for y in np.arange(a, b, 1.75)]:
            x = edge(side, y) + (2.35 if side == 's' else -2.35)
            shell.box(x - 0.48, x + 0.48, y, y + 1.35, 19.1, 20.05, 'white', taper=0.16)


def whip_aerials(shell):
    """Whip aerials that lean outwards."""
    for side, y in (('s', 72), ('s', 96), ('s', 120), ('s', -120), ('p', 60), ('p', 92), ('p', 118), ('p', -40)):
        x = edge(side, y)
        k = 1 if side == 's' else -1
        shell.box(x + k * 2.6 - 0.5, x + k * 2.6 + 0.5, y - 0.5, y + 0.5, 18.8, 20, 'pale')
        shell.tube((x + k * 2.6, y, 20), (x + k * 6.2, y, 28.5), 0.13, 'white', 4, 0.07, False)


def sponson(shell, side, y, weapon):
    """A platform below the deck's edge with a close-in gun or a missile launcher."""
    k = 1 if side == 's' else -1
    x = edge(side, y) + k * 2.9
    foot, top = (
        [
            (x - k * 4, y - 2.2, 11),
            (x - k * 1.5, y - 2.2, 11),
            (x - k * 1.5, y + 2.2, 11),
            (x - k * 4, y + 2.2, 11),
        ],
        [
            (x - k * 4, y - 4.6, 17.4),
            (x + k * 3.4, y - 3.6, 17.4),
            (x + k * 3.4, y + 3.6, 17.4),
            (x - k * 4, y + 4.6, 17.4),
        ],
    )
    for i in range(4):
        q = [foot[i], foot[(i + 1) % 4], top[(i + 1) % 4], top[i]]
        shell.face(q if k > 0 else q[::-1], 'hull')
    shell.box(x - 3.7, x + 3.7, y - 4.7, y + 4.7, 17.4, 17.75, 'pale', 'roof')
    for q in (-4.8, 4.8):
        shell.box(x - 3.9, x + 3.9, y + q - 0.06, y + q + 0.06, 18.5, 18.65, 'white')
    shell.box(x + k * 3.8 - 0.06, x + k * 3.8 + 0.06, y - 4.8, y + 4.8, 18.5, 18.65, 'white')
    if weapon == 'gun':
        shell.tube((x, y, 17.8), (x, y, 19), 1.2, 'pale', 12)
        shell.tube((x, y, 19), (x, y, 21.4), 0.85, 'white', 12)
        shell.dome((x, y, 21.4), 0.85, 'white', 12, 3, 0)
        shell.tube((x, y, 19.2), (x + k * 2.4, y, 19.5), 0.22, 'void', 6)
    else:
        shell.tube((x, y, 17.8), (x, y, 19), 0.9, 'pale', 10)
        start = len(shell.faces)
        shell.box(-1.3, 1.3, -1.5, 1.5, 18.9, 21.0, 'white')
        shell.box(-1.1, 1.1, 1.5, 1.56, 19.1, 20.8, 'void')
        shell.turn(start, (x, y), 90 * k)
    shell.box(x - 3, x - 1.6, y - 4.2, y - 3, 17.8, 18.9, 'crate')


def lens(shell):
    """The landing lens on its platform outboard of the port catwalk: a column of lights between two green rows."""
    x, y, z = LENS
    shell.box(x - 3.2, x + 2.6, y - 1.7, y + 2.2, 19.7, 20.1, 'pale')
    shell.box(x - 0.8, x + 0.8, y + 0.1, y + 1.3, 20.1, 21.4, 'pale')
    shell.box(x - 0.55, x + 0.55, y - 0.05, y + 0.7, 21.3, 24.7, 'void')
    for i in range(5):
        shell.box(x - 0.38, x + 0.38, y - 0.14, y - 0.05, 21.5 + i * 0.62, 21.98 + i * 0.62, 'amber' if i else 'red')
    for s in (-1, 1):
        shell.box(min(x + s * 0.7, x + s * 3), max(x + s * 0.7, x + s * 3), y, y + 0.35, 22.8, 23.2, 'void')
        for i in range(4):
            shell.box(
                x + s * (1.0 + i * 0.55) - 0.18, x + s * (1.0 + i * 0.55) + 0.18, y - 0.1, y, 22.83, 23.17, 'green'
            )


def openings(shell, side):
    """Gallery openings, ventilators, lamps, pipes and portholes along one side, placed by chance."""
    r = np.random.default_rng(4 if side == 'p' else 5)
    k = 1 if side == 's' else -1
    for y in np.arange(-150, 150, 3.3):
        if lift_at(side, y - 2) or lift_at(side, y + 2):
            continue
        kind, x, w = r.integers(6), side_x(side, y, 16) + k * 0.1, r.uniform(0.5, 1.3)
        if kind < 2:
            shell.box(x - 0.25, x + 0.12, y - w, y + w, 15.2, 17.3, 'void')
            shell.box(x - 0.2, x + 0.3, y - w - 0.1, y + w + 0.1, 14.9, 15.2, 'pale')
        elif kind == 2:
            shell.box(x - 0.3, x + 0.35, y - 0.6, y + 0.6, 14.8, 16.4, 'pale')
        elif kind == 3:
            shell.box(x - 0.2, x + 0.2, y - 0.25, y + 0.25, 16.6, 17.1, 'lamp')
        elif kind == 4:
            shell.box(x - 0.2, x + 0.22, y - 0.12, y + 0.12, 14.6, 18.2, 'pale')
        if r.random() < 0.5:
            x = side_x(side, y, 8) + k * 0.1
            shell.box(x - 0.15, x + 0.08, y - 0.3, y + 0.3, 7.7, 8.3, 'void')


def boats_and_anchor(shell, side):
    """Two boats in their recesses, the anchor at the bow and ladders to the water."""
    k = 1 if side == 's' else -1
    for y, length in ((-60, 9), (66, 8)):
        x = side_x(side, y, 13.5) - k * 0.3
        shell.box(x - 1.6, x + 1.6, y - length / 2 - 1, y + length / 2 + 1, 11.6, 16.6, 'void')
        x += k * 0.5
        shell.box(x - 1.5, x + 1.5, y - length / 2, y + length / 2, 12.2, 13.8, 'pale', 'orange', 0.25)
    y, x = 136, side_x(side, 136, 11) + k * 0.1
    shell.tube((x - k, y, 11), (x + k * 0.5, y, 10.6), 1.5, 'pale', 10)
    shell.box(x + k * 0.2 - 0.3, x + k * 0.2 + 0.6, y - 1.2, y + 1.2, 7.6, 10.6, 'void')
    for y in (-120, -30, 58):
        x = side_x(side, y, 3) + k * 0.1
        shell.box(x - 0.15, x + 0.15, y - 0.2, y + 0.2, 1.5, 8, 'pale')


SPONSONS = [('p', -136, 'missile'), ('s', -137, 'gun'), ('p', 80, 'gun'), ('s', 74, 'missile')]


def build(shell, aerials=True):
    hull(shell)
    walkways(shell)
    rafts(shell)
    lens(shell)
    if aerials:
        whip_aerials(shell)
    for side in 'ps':
        openings(shell, side)
        boats_and_anchor(shell, side)
    for side, y, weapon in SPONSONS:
        sponson(shell, side, y, weapon)
