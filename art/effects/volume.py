"""Smoke, fire and water as density on a grid that lies along the game's view, lit by the game's sun and summed to a picture.

A cloud is a list of balls (one row each: x east, y north, z up, radius, firmness, heat, dust) melted together, eaten
into by billowing noise. Lengths are model units; the set's record tells how many metres one is in the game.
"""

import math
from dataclasses import dataclass, field

import numpy as np
from scipy.fft import irfftn
from scipy.ndimage import gaussian_filter, map_coordinates

ELEVATION = math.atan(1 / math.sqrt(2))
SIN, COS = math.sin(ELEVATION), math.cos(ELEVATION)
SUN_HEIGHT = math.radians(48)
SUN = np.array([-0.781 * math.cos(SUN_HEIGHT), 0.625 * math.cos(SUN_HEIGHT), math.sin(SUN_HEIGHT)])
SUN_LIGHT, SKY_LIGHT = np.array([3.1, 2.85, 2.5]), np.array([0.62, 0.74, 0.92])
NOISE_SIZE = 256  # voxels of the tiling noise
FIRE_LIGHT = np.array([5.5, 2.1, 0.5])
WAVES = 5.0  # features across one tile
LOOP_TILES = (1, 2, 5, 9)  # whole tiles that each size of billow rises in one loop
MELT = 10.0  # how sharply two balls keep apart
REACH = 1.5  # a ball is felt up to this many of its radii
HEAT_STEPS = [0, 0.18, 0.36, 0.6, 0.85, 1.2]
HEAT_GLOW = np.array(
    [[0, 0.12, 1.2, 3.0, 4.8, 7.5], [0, 0.012, 0.22, 1.05, 2.8, 6.2], [0, 0.002, 0.02, 0.14, 0.85, 4.2]]
)


@dataclass
class Cloud:
    """What one frame shows. Colours are albedos; `heat` is added to each ball's own heat."""

    balls: np.ndarray
    smoke: tuple = (0.15, 0.13, 0.115)
    dust: tuple = (0.50, 0.41, 0.30)
    heat: float = -9.0
    crease_heat: float = 0.6  # how much hotter the creases are than the bumps
    thickness: float = 10.0  # extinction per unit
    origin: float = 0.0  # height from which the billows are carried outwards
    spread: float = 1.0  # how far they have been carried
    boil: float = 0.0  # how far they have changed
    loop: float = 0.0  # share of a loop: the billows rise by whole tiles of noise and end where they began
    feature: float = 5.2  # size of the largest billow
    upright: float = 1.0  # below 1 the billows are drawn out upwards
    relief: float = 0.7  # depth of the billows
    wear: float = 0.0  # 0 whole, 1 thinned to shreds
    edge: float = 0.1  # softness of the outline
    on_ground: bool = True
    haze: float = 0.0  # how much thinner dust is than smoke
    shadow: float = 0.4  # darkness of the shadow on the ground
    sun: np.ndarray = field(default_factory=lambda: SUN)
    sky_depth: float = 0.62  # how dark the deep creases get


class Grid:
    """The frame's pixels and the slices behind them: distances to the right, up the screen and away from the viewer."""

    def __init__(self, size, anchor, px_per_unit, slices=None):
        self.scale = px_per_unit
        width, height = size
        deep = slices or int(max(size) * 0.5)
        self.step = max(size) / px_per_unit / deep
        self.right = ((np.arange(width) + 0.5 - anchor[0]) / px_per_unit).astype(np.float32)
        self.up = ((anchor[1] - np.arange(height) - 0.5) / px_per_unit).astype(np.float32)
        self.away = ((np.arange(deep) + 0.5 - deep * 0.5) * self.step).astype(np.float32)

    def near(self, centre, reach):
        """The part of the grid within `reach` (one length, or one an axis) of a point given as (right, up, away)."""
        reach = np.broadcast_to(reach, 3)
        cuts = []
        for axis, i in ((self.up[::-1], 1), (self.right, 0), (self.away, 2)):
            cuts.append([int(np.searchsorted(axis, centre[i] + s * reach[i])) for s in (-1, 1)])
        rows = len(self.up)
        cuts[0] = [rows - cuts[0][1], rows - cuts[0][0]]
        return tuple(slice(a, b) for a, b in cuts)

    def crop(self, balls):
        """The smallest part of the grid that holds the balls, and where it starts (row, column)."""
        view, reach = to_view(balls[:, :3]), balls[:, 3:4] * REACH
        low, high = (view - reach).min(0), (view + reach).max(0)
        part = self.near((low + high) / 2, (high - low) / 2)
        small = Grid.__new__(Grid)
        small.scale, small.step = self.scale, self.step
        small.up, small.right, small.away = (a[s] for a, s in zip((self.up, self.right, self.away), part))
        return small, part[:2]

    @property
    def shape(self):
        return len(self.up), len(self.right), len(self.away)


def smooth(a, b, x):
    t = np.clip((x - a) / (b - a), 0, 1)
    return t * t * (3 - 2 * t)


def make_noise(seed=1):
    """Tiling noise of one size of feature."""
    rng, n, cut = np.random.default_rng(seed), NOISE_SIZE, 8
    k = np.fft.fftfreq(n) * n
    band = np.zeros((n, n, n // 2 + 1), np.complex64)
    keep = np.flatnonzero(np.abs(k) < cut)
    a = np.ix_(keep, keep, np.arange(cut))
    length = np.sqrt(k[keep][:, None, None] ** 2 + k[keep][None, :, None] ** 2 + np.arange(cut)[None, None, :] ** 2)
    band[a] = ((length >= 3) & (length <= 7)) * np.exp(2j * np.pi * rng.random(length.shape))
    noise = irfftn(band, s=(n, n, n), workers=2)
    return (noise / noise.std() / 2.2).astype(np.float32)


NOISE = make_noise()


def sample(points, feature, offset):
    """The noise at points (3, n), with features of about the given size; one tile is WAVES features long."""
    i = [
        ((p * (NOISE_SIZE / WAVES / feature) + o * 4).astype(np.int32)) & (NOISE_SIZE - 1)
        for p, o in zip(points, offset)
    ]
    return NOISE[i[0], i[1], i[2]]


def to_view(points):
    x, y, z = np.moveaxis(np.asarray(points, float), -1, 0)
    return np.stack([x, SIN * y + COS * z, COS * y - SIN * z], -1)


def melt(grid, balls):
    """The balls melted into one field (above 0 inside), with their heat and dust mixed by weight."""
    weight = np.full(grid.shape, math.exp(-MELT), np.float32)
    heat, dust = np.zeros_like(weight), np.zeros_like(weight)
    for centre, (r, firm, hot, dusty) in zip(to_view(balls[:, :3]), balls[:, 3:]):
        part = grid.near(centre, r * REACH)
        u, v, d = grid.right[part[1]] - centre[0], grid.up[part[0]] - centre[1], grid.away[part[2]] - centre[2]
        if not (len(u) and len(v) and len(d)):
            continue
        far = np.sqrt((v * v)[:, None, None] + (u * u)[None, :, None] + (d * d)[None, None, :]) / r
        w = np.maximum(np.exp(MELT * firm * (1 - far)) - math.exp(MELT * firm * (1 - REACH)), 0)  # ends without a step
        weight[part] += w
        heat[part] += w * hot
        dust[part] += w * dusty
    return np.log(weight) / MELT, heat / weight, dust / weight


def billow(cloud, points):
    """Round bumps with sharp creases, in four sizes; also the coarse noise that tears old smoke apart."""
    x, y, z = points
    carried = (x / cloud.spread, y / cloud.spread, (z - cloud.origin) / cloud.spread * cloud.upright)
    start = np.array([3.1, 7.7, 1.3])
    total, layers = 0, []
    for i, (size, share) in enumerate(((1, 0.46), (0.48, 0.34), (0.22, 0.19), (0.105, 0.10))):
        risen = np.array([0, 0, -cloud.loop * LOOP_TILES[i] * NOISE_SIZE / 4])
        n = sample(carried, cloud.feature * size, start * (i + 1) + cloud.boil * (3 + i) + risen)
        total = total + share * (2.2 * np.abs(n) - 0.75)
        layers.append(n)
    return total, layers[1] + 0.6 * layers[2]


def build(cloud, grid):
    """Density, temperature and dust of every voxel."""
    base, hot, dust = melt(grid, cloud.balls)
    on = base > -0.5
    density, heat = np.zeros_like(base), np.zeros_like(base)
    row, col, deep = np.nonzero(on)
    v, d = grid.up[row], grid.away[deep]
    height = COS * v - SIN * d
    bumps, tears = billow(cloud, (grid.right[col], SIN * v + COS * d, height))
    f = base[on]
    bumps = np.where(bumps > 0, bumps * smooth(-0.42, 0.1, f), bumps)
    dusty = np.clip(dust[on], 0, 1)
    relief = cloud.relief * (1 - 0.5 * cloud.haze * dusty)
    wear = cloud.wear * (0.3 + 0.42 * tears + 0.4 * cloud.haze * dusty)
    f = f + bumps * relief - 0.04 - wear
    solid = smooth(0, cloud.edge, f)
    if cloud.on_ground:
        solid = solid * (height > -0.1)
    density[on] = solid * (1 - cloud.haze * dusty)
    heat[on] = solid * np.clip(cloud.heat + hot[on] + 0.5 * (f - 0.12) - cloud.crease_heat * (bumps + 0.02), 0, 1.25)
    return density, heat, dust


def toward_sun(thick, start, sun, grid, half, steps, stride):
    """Smoke between each start point (indices into the half-size grid) and the sun."""
    s = to_view(sun)
    move = np.array([-s[1] * grid.scale / half, s[0] * grid.scale / half, s[2] / grid.step / half])
    total = 0
    for i in range(1, steps + 1):
        at = [a + m * stride * i for a, m in zip(start, move)]
        total = total + map_coordinates(thick, at, order=1, mode='constant', prefilter=False) * stride
    return total


def enlarge(a, shape):
    """Half size to full size, without steps."""
    for axis, n in enumerate(shape):
        a = np.repeat(a, 2, axis).take(range(n), axis)
    return gaussian_filter(a, 1.0, truncate=2)


def light(cloud, grid, thick, heat):
    """Sunlight, skylight and firelight that reach every voxel, worked out at half size."""
    half = 2
    small = thick[::half, ::half, ::half]
    soft = gaussian_filter(small, 0.7)
    lit = np.exp(-0.75 * toward_sun(soft, np.indices(small.shape, dtype=np.float32), cloud.sun, grid, half, 12, 0.55))
    open_sky = np.exp(-cloud.sky_depth * gaussian_filter(small, (5, 5, 4)))
    fire = gaussian_filter(heat[::half, ::half, ::half] ** 2, (2.5, 2.5, 1.5)) if heat.any() else np.zeros_like(small)
    return soft, [enlarge(a, thick.shape) for a in (lit, open_sky, fire)]


def ground_shadow(cloud, frame, grid, start, soft):
    """How much of the sun the cloud takes from the ground seen at each pixel of the whole frame."""
    row, col = np.indices((len(frame.up), len(frame.right)), dtype=np.float32)
    away = frame.up[:, None] * (COS / SIN) + 0 * col
    at = ((row - start[0].start) / 2, (col - start[1].start) / 2, (away - grid.away[0]) / grid.step / 2)
    smoke = toward_sun(soft, at, cloud.sun, grid, 2, 40, 1.0)
    return gaussian_filter(1 - np.exp(-0.5 * smoke), 1.5) * cloud.shadow


def film(colour):
    """Light to display values: a filmic curve, then gamma."""
    c = colour * 0.62
    return np.clip(c * (2.51 * c + 0.03) / (c * (2.43 * c + 0.59) + 0.14), 0, 1) ** (1 / 2.2)


def add_up(cloud, grid, density, heat, dust, lights):
    """Colour and cover of every pixel, summed from the viewer backwards."""
    lit, open_sky, fire = lights
    opacity = 1 - np.exp(-density * cloud.thickness * grid.step)
    through = np.cumprod(1 - opacity, axis=2)
    weight = opacity * np.concatenate([np.ones_like(through[..., :1]), through[..., :-1]], 2)
    cover = weight.sum(2)
    colour = np.zeros((*cover.shape, 3), np.float32)
    glowing = heat > 0.01
    for c in range(3):
        albedo = cloud.smoke[c] + (cloud.dust[c] - cloud.smoke[c]) * np.clip(dust, 0, 1)
        shine = albedo * (lit * SUN_LIGHT[c] + open_sky * SKY_LIGHT[c] + fire * FIRE_LIGHT[c])
        shine[glowing] += np.interp(heat[glowing], HEAT_STEPS, HEAT_GLOW[c])
        colour[..., c] = (shine * weight).sum(2)
    return film(colour / np.maximum(cover, 1e-4)[..., None]), cover


def picture(cloud, frame):
    """The frame as colour and opacity, 0 to 1, not premultiplied."""
    out = np.zeros((len(frame.up), len(frame.right), 4), np.float32)
    if not len(cloud.balls):
        return out
    grid, place = frame.crop(cloud.balls)
    density, heat, dust = build(cloud, grid)
    soft, lights = light(cloud, grid, density * cloud.thickness * 0.48, heat)
    colour, cover = add_up(cloud, grid, density, heat, dust, lights)
    if cloud.shadow:
        out[..., 3] = ground_shadow(cloud, frame, grid, place, soft)
    total = cover + (1 - cover) * out[place][..., 3]
    out[place] = np.dstack([colour * (cover / np.maximum(total, 1e-4))[..., None], total])
    return out
