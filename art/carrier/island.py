"""What stands on the carrier's deck: the island with bridges, masts and radars, tractors, crates, crew."""

import numpy as np

X0, X1, Y0, Y1 = 23.0, 34.5, -78.0, -46.0  # the island's footprint


def storey(shell, x0, x1, y0, y1, z0, z1, taper=0.0, ledge=True, paint='island'):
    """One block of the island, with a walkway and its rail round the foot."""
    shell.box(x0, x1, y0, y1, z0, z1, paint, 'roof', taper)
    if not ledge:
        return
    e = 1.1
    shell.box(x0 - e, x1 + e, y0 - e, y1 + e, z0 - 0.22, z0 + 0.02, 'pale', 'roof', bottom=True)
    for z in (0.55, 1.05):
        for a in (x0 - e, x1 + e):
            shell.box(a - 0.05, a + 0.05, y0 - e, y1 + e, z0 + z, z0 + z + 0.09, 'white')
        for b in (y0 - e, y1 + e):
            shell.box(x0 - e, x1 + e, b - 0.05, b + 0.05, z0 + z, z0 + z + 0.09, 'white')


def windows(shell, x0, x1, y0, y1, z0, z1, pane=1.25, sides='nsew'):
    """A band of bridge windows round a block: dark panes between pale posts."""
    e = 0.06
    for side in sides:
        a, b = (x0, x1) if side in 'ns' else (y0, y1)
        n = max(2, int((b - a) / pane))
        w = (b - a) / n
        for i in range(n):
            u0, u1 = a + i * w + 0.14, a + (i + 1) * w - 0.14
            q = {
                's': [(u0, y0 - e), (u1, y0 - e)],
                'n': [(u1, y1 + e), (u0, y1 + e)],
                'w': [(x0 - e, u1), (x0 - e, u0)],
                'e': [(x1 + e, u0), (x1 + e, u1)],
            }[side]
            shell.face([(*q[0], z0), (*q[1], z0), (*q[1], z1), (*q[0], z1)], 'glass')


def doors(shell):
    """Doors, scuttles, pipes, ventilators and lamps on the lower walls."""
    r = np.random.default_rng(5)
    for z in (21.2, 25.3, 29.4):
        for y in np.arange(Y0 + 2.5, Y1 - 2, 3.6):
            for x, k in ((X0, -1), (X1, 1)):
                t = r.integers(5)
                if t == 0:
                    shell.box(x - 0.08, x + 0.08, y - 0.45, y + 0.45, z, z + 1.9, 'void')
                elif t == 1:
                    shell.box(x - 0.3, x + 0.3, y - 0.6, y + 0.6, z + 0.9, z + 2.1, 'pale')
                elif t == 2:
                    shell.box(x - 0.12, x + 0.12, y - 0.4, y + 0.4, z + 1.2, z + 1.9, 'glass')
                elif t == 3:
                    shell.box(x - 0.16, x + 0.16, y - 0.12, y + 0.12, z, z + 3.6, 'white')
                else:
                    shell.box(
                        x - 0.35, x + 0.35, y - 0.3, y + 0.3, z + 2.2, z + 2.6, 'red' if r.random() < 0.4 else 'white'
                    )
    for x in np.arange(X0 + 1.5, X1 - 1, 2.4):
        shell.box(x - 0.5, x + 0.5, Y0 - 0.1, Y0 + 0.1, 21.2, 23.2, 'void')
        shell.box(x - 0.45, x + 0.45, Y0 - 0.35, Y0, 26, 27, 'pale')


def island(shell):
    storey(shell, X0, X1, Y0, Y1, 21, 28.6, ledge=False)
    doors(shell)
    storey(shell, X0 + 0.6, X1, Y0 + 1.5, Y1 - 1, 28.6, 33.2)
    windows(shell, X0 + 0.6, X1, Y0 + 14, Y1 - 1, 30.2, 31.9, sides='nwe')
    storey(shell, X0 - 0.9, X1 + 0.4, Y1 - 14, Y1 + 0.8, 33.2, 37.4)
    windows(shell, X0 - 0.9, X1 + 0.4, Y1 - 14, Y1 + 0.8, 34.7, 36.6)  # navigation bridge
    storey(shell, X0 - 2.6, X0 + 5, Y0 + 4, Y0 + 12.5, 33.2, 37.0, -0.25)
    windows(shell, X0 - 2.75, X0 + 5, Y0 + 3.9, Y0 + 12.6, 34.6, 36.4, sides='nsw')  # flight control
    storey(shell, X0 + 2, X1 - 0.6, Y0 + 5, Y1 - 4, 37.4, 42.6, 0.55)
    for x, y, w, d in ((X0 + 2.35, Y0 + 17, 0.12, 4.2), (X1 - 0.95, Y0 + 17, 0.12, 4.2)):
        shell.box(x - w, x + w, y - d / 2, y + d / 2, 38.3, 41.9, 'array')
    shell.box(X0 + 4.2, X0 + 8.4, Y1 - 4.5, Y1 - 4.25, 38.3, 41.9, 'array')
    shell.box(X0 + 4.2, X0 + 8.4, Y0 + 5.2, Y0 + 5.45, 38.3, 41.9, 'array')
    for x, k in ((X0 - 0.1, -1), (X1 + 0.1, 1)):
        shell.face(
            [
                (x, Y0 + 13 - k * 3.6, 22.7),
                (x, Y0 + 13 + k * 3.6, 22.7),
                (x, Y0 + 13 + k * 3.6, 27.9),
                (x, Y0 + 13 - k * 3.6, 27.9),
            ],
            'number',
        )
    mast(shell)
    domes(shell)
    flags(shell)


def mast(shell):
    """Main mast with yards and radars, and a lattice mast aft."""
    x, y = 29.2, -61.0
    shell.box(x - 1.5, x + 1.5, y - 1.7, y + 1.7, 42.6, 51, 'island', taper=0.55)
    shell.box(x - 0.8, x + 0.8, y - 0.8, y + 0.8, 51, 58, 'island', taper=0.25)
    shell.tube((x, y, 58), (x, y, 66), 0.28, 'white', 6, 0.12)
    for z, w in ((47, 5.2), (51, 6.4), (54.5, 4.6), (58, 3.2)):
        shell.box(x - w, x + w, y - 0.2, y + 0.2, z, z + 0.35, 'pale')
        for s in (-1, -0.55, 0.55, 1):
            shell.tube((x + s * w, y, z + 0.3), (x + s * w, y, z + 2.2), 0.16, 'white', 5, 0.1)
    shell.box(x - 2.4, x + 2.4, y - 2.4, y + 2.4, 50.9, 51.15, 'roof')
    shell.box(x - 3.1, x + 3.1, y - 3.6, y - 3.25, 51.8, 54.2, 'array')
    shell.box(x - 0.4, x + 0.4, y - 3.4, y - 1.5, 51.2, 52.6, 'pale')
    start = len(shell.faces)
    shell.box(-3.7, 3.7, -0.25, 0.25, 44.4, 46.8, 'grid')
    shell.box(-0.5, 0.5, -0.5, 1.2, 42.6, 45, 'pale')
    shell.turn(start, (30.5, -69), 35)  # air search radar
    a, b = 26.0, -86.0
    for dx, dy in ((-1, -1), (1, -1), (1, 1), (-1, 1)):
        shell.tube((a + dx * 1.5, b + dy * 1.5, 21), (a + dx * 0.6, b + dy * 0.6, 43), 0.2, 'pale', 5, 0.14, False)
    for i in range(6):
        w = 1.5 - 0.15 * i
        z = 21 + i * 3.6
        for q in (
            (a - w, a + w, b - w, b - w + 0.15),
            (a - w, a + w, b + w - 0.15, b + w),
            (a - w, a - w + 0.15, b - w, b + w),
            (a + w - 0.15, a + w, b - w, b + w),
        ):
            shell.box(*q, z + 3.3, z + 3.5, 'pale')
        shell.tube((a - w, b - w, z), (a + w - 0.2, b - w, z + 3.4), 0.1, 'pale', 4, caps=False)
        shell.tube((a + w, b + w, z), (a - w + 0.2, b + w, z + 3.4), 0.1, 'pale', 4, caps=False)
    shell.box(a - 1.6, a + 1.6, b - 1.6, b + 1.6, 43, 43.3, 'roof')
    shell.dome((a, b, 44.6), 1.45, 'white', 10, 4, -0.8)


def domes(shell):
    for x, y, z, r in (
        (25.6, -49.2, 38.6, 1.5),
        (32.4, -48.6, 38.3, 1.2),
        (33.6, -74.6, 34.6, 1.5),
        (27.4, -55.6, 43.9, 1.3),
        (31.8, -54.5, 43.7, 1.0),
        (26.6, -70.4, 43.9, 1.25),
        (33.2, -66, 43.3, 0.7),
    ):
        shell.tube((x, y, z - r - 0.8), (x, y, z - r * 0.5), r * 0.45, 'pale', 8, caps=False)
        shell.dome((x, y, z), r, 'white', 10, 4, -0.7)
    for x, y in ((24, -58.5), (34.4, -58), (24.4, -51), (34.2, -71)):
        shell.tube((x, y, 37.4), (x, y, 45.5), 0.11, 'white', 4, 0.06, False)


def flags(shell):
    """Signal flags on a halyard: the only strong colours on the island."""
    for i, c in enumerate(('red', 'amber', 'blue', 'white', 'red', 'green')):
        z = 49.6 - i * 1.25
        x = 25.0 - i * 0.28
        shell.box(x - 0.05, x + 0.05, -61.9, -60.5, z - 0.95, z, c)


def tractor(shell, x, y, heading, paint='yellow'):
    """A low deck tractor: body, dark wheels, seat and engine cover."""
    s = len(shell.faces)
    shell.box(-0.95, 0.95, -1.75, 1.75, 21.28, 22.0, paint, taper=0.08)
    for a in (-1.1, 1.1):
        shell.box(-1.02, 1.02, a - 0.42, a + 0.42, 21.02, 21.8, 'void')
    shell.box(-0.7, 0.7, 0.1, 1.55, 22.0, 22.3, 'white')
    shell.box(-0.6, 0.6, -1.2, -0.5, 22.0, 22.5, 'void')
    shell.turn(s, (x, y), heading)


def crane(shell, x, y, heading):
    """The crash crane, the largest vehicle on board."""
    s = len(shell.faces)
    shell.box(-2, 2, -5, 4, 22, 23.8, 'yellow', taper=0.1)
    for a in (-3.8, -1.6, 1.4, 3):
        shell.box(-2.25, 2.25, a - 0.8, a + 0.8, 21.02, 22.6, 'void')
    shell.box(-1.8, -0.2, 1.2, 3.6, 23.8, 25.6, 'yellow', taper=0.2)
    shell.box(-1.84, -0.16, 1.6, 3.3, 24.5, 25.2, 'glass')
    for a in (-0.9, 0.9):
        shell.tube((a, -4, 24), (a * 0.4, 9.5, 29.5), 0.3, 'yellow', 5, 0.2)
    for t in np.linspace(0.1, 0.95, 8):
        shell.tube(
            (-0.9 * (1 - 0.6 * t), -4 + 13.5 * t, 24 + 5.5 * t),
            (0.9 * (1 - 0.6 * t), -4 + 13.5 * t, 24 + 5.5 * t),
            0.13,
            'yellow',
            4,
            caps=False,
        )
    shell.tube((0, 9.4, 29.4), (0, 9.4, 25.6), 0.12, 'void', 4)
    shell.box(-1.7, 1.7, -5, -3.4, 23.8, 25, 'void')
    shell.turn(s, (x, y), heading)


def cart(shell, x, y, heading, load):
    """A weapons cart with white missiles, grey bombs or crates."""
    s = len(shell.faces)
    shell.box(-0.8, 0.8, -1.7, 1.7, 21.2, 21.6, 'void')
    for a in (-0.5, 0, 0.5):
        if load == 'crate':
            continue
        shell.tube((a, -1.6, 21.9), (a, 1.3, 21.9), 0.19, load, 6)
        shell.tube((a, 1.3, 21.9), (a, 1.8, 21.9), 0.19, load, 6, 0.03)
    if load == 'crate':
        shell.box(-0.8, 0.8, -1.5, 0, 21.6, 22.8, 'crate')
        shell.box(-0.7, 0.7, 0.2, 1.5, 21.6, 22.4, 'orange')
    shell.turn(s, (x, y), heading)


def person(shell, x, y, shirt):
    shell.box(x - 0.26, x + 0.26, y - 0.2, y + 0.2, 21, 21.9, 'navy')
    shell.box(x - 0.34, x + 0.34, y - 0.25, y + 0.25, 21.9, 22.9, shirt, taper=0.12)


CROWDS = [  # x, y, how many, how far apart
    (20, -60, 7, 2),
    (20.5, -38, 6, 3),
    (-1.6, 80, 4, 3),
    (21, 50, 6, 3),
    (-38.4, -123, 5, 1.6),
    (19.5, -112, 5, 3),
    (19, -2, 4, 3),
    (-43.5, -80, 4, 1.5),
    (-1.8, 112, 3, 2),
    (15.5, -134, 3, 2),
    (-17.5, 78, 4, 2),
]
SHIRTS = ('yellow', 'green', 'red', 'white', 'purple', 'blue', 'brown')


def crew():
    """Where everybody on deck stands, and the colour of the shirt that tells the trade."""
    r = np.random.default_rng(8)
    for x, y, count, spread in CROWDS:
        for _ in range(count):
            yield x + r.normal(0, 0.5) * spread, y + r.normal(0, 1) * spread, SHIRTS[r.integers(7)]


def deck_vehicles(shell):
    """Vehicles and stores, all clear of the landing area, the catapults and the wingman's way forward."""
    for x, y, h in (
        (24.5, -42, 90),
        (24.5, -39.4, 90),
        (28.6, -42, 95),
        (28.6, -39.2, 88),
        (33, 44, 20),
        (30.6, 44.6, 15),
        (28.2, 45.4, 20),
        (-1.6, 96, 0),
        (-1.6, 101, 4),
        (-42.6, -88, 8),
        (-40, -88.5, 5),
        (21.2, -94, 200),
        (18.5, -31, 330),
    ):
        tractor(shell, x, y, h)
    tractor(shell, 31.4, -82, 0, 'red')
    tractor(shell, 34, -83, 0, 'red')
    crane(shell, 33.6, -92, 0)
    for i in range(9):
        cart(shell, 36.4, -76 + i * 3.9, 2 * (i % 3), ('white', 'navy', 'white', 'crate')[i % 4])
    for i, (x, y) in enumerate(
        ((23.2, -81.2), (21.4, -81.4), (29, -88), (31.2, -88.4), (20.6, 52), (22.6, 52.4), (-17.6, 121), (-17.8, 124.4))
    ):
        cart(shell, x, y, 90 * (i % 2), ('crate', 'white')[i % 2])


def blast_deflector(shell):
    """The port bow catapult's deflector stands up behind the drone; the others lie flush in the deck."""
    x, y = -10.1, 36.0
    for i in range(4):
        a = x - 5.4 + i * 2.75
        shell.face([(a, y, 21.05), (a + 2.55, y, 21.05), (a + 2.55, y + 2.7, 24.3), (a, y + 2.7, 24.3)], 'jbd')
        shell.face(
            [(a, y + 0.25, 21.05), (a, y + 2.95, 24.3), (a + 2.55, y + 2.95, 24.3), (a + 2.55, y + 0.25, 21.05)], 'soot'
        )
        shell.box(a, a + 2.55, y + 2.7, y + 2.95, 24.2, 24.38, 'pale')
        for q in (a + 0.5, a + 2):
            shell.tube((q, y + 4.2, 21), (q, y + 2.6, 23.4), 0.15, 'white', 5, caps=False)


def build(shell):
    island(shell)
    deck_vehicles(shell)
    blast_deflector(shell)
    for place in crew():
        person(shell, *place)
