"""The five blasts: what the cloud of each looks like at every moment. Lengths are model units, t runs from 0 to 1."""

import math
from dataclasses import dataclass

import numpy as np

from effects.volume import Cloud, smooth

GOLDEN = 2.39996  # the angle that spreads points evenly round a circle


@dataclass
class Burst:
    """What sets one blast on the ground apart from another."""

    seconds: float = 2.3
    radius: float = 6.1
    rise: float = 7.6  # how high the cloud climbs
    cap: float = 0.0  # above 0 a wider cap rolls out on a stem
    fire: float = 1.3  # how long it burns
    start_heat: float = 1.02
    skirt: float = 7.2  # reach of the dust along the ground
    dust: float = 0.0  # share of earth in the cloud itself
    jets: int = 15  # clods thrown out on smoking trails
    jet_speed: tuple = (30, 52)
    jet_width: float = 1.0
    jet_dust: float = 0.3
    jet_heat: float = 0.0
    jet_angle: tuple = (0.45, 1.2)
    smoke_young: tuple = (0.09, 0.07, 0.058)
    smoke_old: tuple = (0.125, 0.11, 0.1)
    earth: tuple = (0.125, 0.095, 0.062)
    thickness: float = 11.0
    seed: int = 14


SMALL = Burst(
    seconds=1.7,
    radius=4.3,
    rise=4.6,
    fire=0.42,
    skirt=6.4,
    dust=0.75,
    jets=34,
    jet_speed=(20, 46),
    jet_width=1.5,
    jet_dust=1.0,
    jet_heat=-0.9,
    jet_angle=(0.7, 1.5),
    earth=(0.12, 0.086, 0.053),
    thickness=9.0,
    seed=12,
)
MEDIUM = Burst()
LARGE = Burst(
    seconds=3.2,
    radius=5.9,
    rise=13.0,
    cap=1.0,
    fire=1.55,
    skirt=8.6,
    jets=20,
    jet_speed=(30, 58),
    smoke_young=(0.026, 0.02, 0.016),
    smoke_old=(0.034, 0.031, 0.03),
    thickness=14.0,
    seed=41,
)


def rows(points, radius, firm=1.0, heat=0.0, dust=0.0):
    """Balls from points (n, 3) and one value or n values for the rest."""
    n = len(points)
    return np.column_stack([points] + [np.broadcast_to(v, n) for v in (radius, firm, heat, dust)])


def ball_points(rng, n, half=True):
    """Evenly spread directions, over the upper half or the whole ball."""
    up = rng.uniform(0 if half else -1, 1, n)
    up = np.sign(up) * np.abs(up) ** 0.8
    angle, flat = GOLDEN * np.arange(n), np.sqrt(1 - up * up)
    return np.column_stack([flat * np.cos(angle), flat * np.sin(angle), up])


def trails(rng, n, seconds, speed, angle, dust, heat=0.0, life=1.15):
    """Clods flying out on curved paths, each with a tail of smoke that is thickest where it is oldest."""
    if seconds > life:
        return np.zeros((0, 7))
    turn = GOLDEN * np.arange(n) + rng.uniform(-0.4, 0.4, n)
    climb, v, weight = rng.uniform(*angle, n), rng.uniform(*speed, n), rng.uniform(0.5, 1, n)
    out = []
    for share in np.linspace(0, 1, 52):
        age = seconds * share
        way = v * (1 - math.exp(-3.2 * age)) / 3.2
        flat, z = way * np.cos(climb), way * np.sin(climb) - 6.5 * age * age + 0.6
        ragged = weight * rng.uniform(0.55, 1.25, n)
        r = (0.09 + 0.6 * (seconds - age)) * ragged * max(0, 1 - seconds / life) ** 0.5
        p = np.column_stack([flat * np.cos(turn), flat * np.sin(turn), z])
        out.append(rows(p, r, 0.8, heat - 0.6 + 1.1 * share**4, dust)[z > 0.1])
    return np.vstack(out)


def lobes(rng, n, t, reach, rise, half=True, cap=0.0):
    """The fireball: lumps of many sizes; as `cap` grows to 1 it flattens and leaves the ground."""
    way = ball_points(rng, n, half)
    far, size, hot = rng.uniform(0.55, 1.05, n), rng.uniform(0.3, 0.52, n), rng.uniform(-0.06, 0.1, n)
    points = way * (reach * far * 0.86)[:, None] * [1, 1, 0.85 - 0.08 * cap]
    if half:
        points[:, 2] += rise * (0.55 + 0.22 * cap + (0.5 - 0.2 * cap) * way[:, 2]) + 0.2
    return rows(points, reach * size * (1 + 0.35 * t), 1, hot)


def stem(reach, rise, cap):
    """The column that feeds a mushroom's cap, and the rolling ring under it."""
    if cap <= 0:
        return np.zeros((0, 7))
    i, m = np.arange(9), np.arange(13) * 2 * math.pi / 13
    column = np.column_stack([0.5 * np.sin(i * 2.1), 0.4 * np.cos(i * 1.7), rise * np.linspace(0.03, 0.85, 9)])
    width = reach * (0.42 - 0.1 * cap) * (1 + 0.25 * np.abs(i / 4 - 1) + 0.1 * np.sin(i * 2.9))
    ring = reach * (0.35 + 0.42 * cap) * (1 + 0.12 * np.sin(m * 2.7))
    under = np.column_stack([ring * np.cos(m), ring * np.sin(m), rise * (0.68 + 0.08 * np.sin(m * 3))])
    return np.vstack([rows(column, width, 1, -0.05), rows(under, reach * 0.3 * cap + 0.05, 1, 0.08)])


def skirt(rng, t, reach):
    """Dust rolling out along the ground: an uneven, unbroken ring, low and thin."""
    if t < 0.03:
        return np.zeros((0, 7))
    n = 64
    turn = np.arange(n) * 2 * math.pi / n + rng.uniform(-0.1, 0.1, n)
    uneven = 0.8 + 0.14 * np.sin(turn * 3 + 1) + 0.1 * np.sin(turn * 7) + rng.uniform(-0.22, 0.08, n)
    far = reach * (1 - math.exp(-5 * t)) * uneven
    p = np.column_stack([far * np.cos(turn), far * np.sin(turn), np.full(n, 0.1 + 0.3 * t)])
    return rows(p, (0.55 + 1.15 * t**0.6) * rng.uniform(0.6, 1.25, n), 0.62, -0.9, 1.0)


def ground_burst(kind, t):
    rng = np.random.default_rng(kind.seed)
    seconds = t * kind.seconds
    grow = 1 - math.exp(-8.5 * t - 0.12)
    reach, rise = kind.radius * grow * (1 + 0.42 * t), 0.2 + kind.rise * t**1.05
    core = rows(np.array([[0, 0, rise * 0.9 + reach * 0.25]]), reach * 0.72, 1.15, 0.12)
    cap = kind.cap * smooth(0.08, 0.6, t)
    body = np.vstack([core, lobes(rng, 30, t, reach, rise, cap=cap), stem(reach, rise, cap)])
    body[:, 6] = kind.dust * (1 - 0.35 * rng.random(len(body)))
    clods = trails(rng, kind.jets, seconds, kind.jet_speed, kind.jet_angle, kind.jet_dust, kind.jet_heat)
    clods[:, 3] *= kind.jet_width
    old, fade = smooth(0.1, 0.7, t), smooth(0.5, 1.02, t)
    smoke = np.array(kind.smoke_young) * (1 - old) + np.array(kind.smoke_old) * old
    return Cloud(
        balls=np.vstack([body, skirt(rng, t, kind.skirt), clods]),
        smoke=smoke,
        dust=kind.earth,
        heat=kind.start_heat + 0.35 * math.exp(-seconds / 0.07) - 1.62 * smooth(-0.06, 0.56 * kind.fire, t),
        crease_heat=0.85 * (0.55 + 1.3 * smooth(-0.06, 0.56 * kind.fire, t)),
        thickness=kind.thickness * (1 - 0.6 * t) * (1 - 0.93 * fade),
        origin=rise * 0.8,
        spread=max(0.35, grow * (1 + 0.5 * t)),
        boil=t,
        wear=fade + 0.1 * smooth(0.2, 0.5, t),
        edge=0.09 + 0.12 * t + 0.45 * fade,
        haze=0.8 - 0.2 * kind.dust,
        shadow=0.45 * (1 - fade),
    )


def air_burst(t):
    """A shell of dark smoke round a flash, with straight streamers: nothing on the ground, nothing rises much."""
    rng = np.random.default_rng(77)
    seconds = t * 1.9
    grow = 1 - math.exp(-9 * t - 0.15)
    reach = 5.6 * grow * (1 + 0.45 * t)
    body = np.vstack([rows(np.zeros((1, 3)), reach * 0.7, 1.1, 0.1), lobes(rng, 34, t, reach, 0, half=False)])
    body[:, 2] += 1.2 * t
    old, fade = smooth(0.05, 0.6, t), smooth(0.45, 1.02, t)
    return Cloud(
        balls=np.vstack([body, all_round(seconds)]) if t < 0.6 else body,
        smoke=tuple(0.05 + c * old for c in (0.062, 0.056, 0.054)),
        heat=1.25 - 1.7 * smooth(-0.06, 0.42, t),
        crease_heat=0.85 * (0.55 + 1.3 * smooth(-0.06, 0.42, t)),
        thickness=10 * (1 - 0.6 * t) * (1 - 0.93 * fade),
        origin=1.2 * t,
        spread=max(0.35, grow * (1 + 0.45 * t)),
        boil=t,
        wear=fade + 0.12 * smooth(0.15, 0.5, t),
        edge=0.1 + 0.15 * t + 0.45 * fade,
        on_ground=False,
        shadow=0,
    )


def all_round(seconds):
    """Burning splinters in every direction, with thin smoke tails."""
    rng = np.random.default_rng(78)
    way, v, weight = ball_points(rng, 30, half=False), rng.uniform(24, 50, 30), rng.uniform(0.5, 1, 30)
    out = []
    for share in np.linspace(0.15, 1, 44):
        age = seconds * share
        p = way * (v * (1 - math.exp(-3.4 * age)) / 3.4)[:, None] - [0, 0, 2.2 * age * age]
        r = (0.13 + 0.42 * (seconds - age)) * weight * max(0, 1 - seconds / 1.15) ** 0.5
        out.append(rows(p, r, 0.8, -1.0 + 1.9 * share**3))
    return np.vstack(out)


def fingers(rng, n, seconds, gravity=9.5):
    """Jets of water: each leaves the surface for a moment, fastest first, so it stands as a streak that later falls."""
    turn, lean = GOLDEN * np.arange(n), rng.uniform(0, 1, n) ** 1.3
    speed, slope, width = (
        17.5 * (1 - 0.62 * lean) * rng.uniform(0.75, 1.05, n),
        0.03 + 0.24 * lean,
        rng.uniform(0.6, 1.1, n),
    )
    out = []
    for left in np.linspace(0, 0.55, 16):
        age = seconds - left
        if age <= 0:
            break
        v = speed * (1 - 0.95 * left)
        z = v * age - gravity / 2 * age * age
        flat = 0.9 * lean + slope * v * (1 - math.exp(-1.2 * age)) / 1.2
        p = np.column_stack([flat * np.cos(turn), flat * np.sin(turn), z])
        out.append(rows(p, (0.3 + 0.42 * age) * width, 0.9 - 0.16 * age)[z > -0.4])
    return np.vstack(out) if out else np.zeros((0, 7))


def water_burst(t):
    """A white column that shoots up in streaks, breaks into falling spray and sinks back into foam and mist."""
    rng = np.random.default_rng(9)
    seconds, fade = t * 2.9 + 0.05, smooth(0.62, 1.02, t)
    n = 70
    turn = np.arange(n) * GOLDEN
    far = (0.7 + 6.2 * (1 - math.exp(-2.4 * t))) * np.sqrt(rng.uniform(0.05, 1, n))
    ring = np.column_stack([far * np.cos(turn), far * np.sin(turn), np.full(n, 0.05 + 0.25 * t)])
    foam = rows(ring, (0.45 + 0.9 * t**0.7) * rng.uniform(0.6, 1.2, n), 0.6, dust=1.0)
    return Cloud(
        balls=np.vstack([fingers(rng, 46, seconds), foam]),
        smoke=(0.50, 0.53, 0.55),
        dust=(0.42, 0.47, 0.50),
        thickness=5 * (1 - 0.5 * t) * (1 - 0.9 * fade),
        spread=0.7 + 0.4 * t,
        origin=17 * seconds - 4.75 * seconds**2,
        boil=t * 0.4,
        feature=2.0,
        upright=0.3,
        wear=fade + 0.2 * smooth(0.15, 0.5, t),
        edge=0.22 + 0.25 * t + 0.4 * fade,
        haze=0.35,
        shadow=0.3 * (1 - fade),
        sky_depth=0.35,
    )
