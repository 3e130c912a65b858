"""Paints the ship's texture patch by patch: plates, streaks, rust, water line, nets, radars."""

import numpy as np
from PIL import Image, ImageDraw, ImageFont

from carrier.plan import NUMBER
from common.drawing import FONT

# fmt: off
# Pixels a metre for each paint; 6 when not named
FINE = {'island': 7, 'roof': 7, 'number': 12, 'array': 8, 'grid': 10, 'edge': 4, 'gallery': 4, 'grating': 4, 'net': 5, 'rail': 4, 'stop': 3, 'hull': 5, 'transom': 7}
# fmt: on
# Paint names: colour in linear light, unevenness, rust
PAINT = {
    'hull': ((0.135, 0.148, 0.160), 1.0, 0.8),
    'transom': ((0.125, 0.137, 0.149), 1.0, 0.8),
    'island': ((0.150, 0.162, 0.174), 0.8, 0.35),
    'edge': ((0.095, 0.105, 0.115), 0.8, 0.7),
    'gallery': ((0.080, 0.089, 0.098), 0.8, 0.7),
    'roof': ((0.085, 0.092, 0.099), 1.0, 0.3),
    'pale': ((0.180, 0.192, 0.203), 0.6, 0.4),
    'white': ((0.42, 0.43, 0.43), 0.4, 0.25),
    'grating': ((0.030, 0.033, 0.036), 0.6, 0.2),
    'rail': ((0.20, 0.21, 0.22), 0.4, 0.3),
    'net': ((0.062, 0.070, 0.078), 0.3, 0),
    'stop': ((0.26, 0.26, 0.25), 0.7, 0.4),
    'void': ((0.010, 0.011, 0.013), 0.3, 0),
    'glass': ((0.012, 0.020, 0.030), 0.2, 0),
    'lamp': ((0.75, 0.56, 0.28), 0.1, 0),
    'array': ((0.055, 0.062, 0.072), 0.3, 0),
    'grid': ((0.16, 0.17, 0.18), 0.3, 0),
    'number': ((0.155, 0.166, 0.178), 0.6, 0.2),
    'yellow': ((0.50, 0.33, 0.030), 0.5, 0.3),
    'amber': ((0.75, 0.36, 0.03), 0.1, 0),
    'red': ((0.42, 0.035, 0.025), 0.3, 0),
    'green': ((0.03, 0.36, 0.09), 0.2, 0),
    'blue': ((0.03, 0.08, 0.38), 0.2, 0),
    'purple': ((0.20, 0.05, 0.26), 0.2, 0),
    'brown': ((0.14, 0.07, 0.03), 0.2, 0),
    'navy': ((0.035, 0.045, 0.065), 0.3, 0),
    'orange': ((0.60, 0.15, 0.02), 0.3, 0.1),
    'crate': ((0.17, 0.16, 0.10), 0.6, 0.2),
    'jbd': ((0.13, 0.128, 0.12), 1.0, 0.5),
    'soot': ((0.030, 0.029, 0.028), 0.6, 0.2),
}
SEA, FOAM = np.array((0.030, 0.135, 0.195), np.float32), np.array((0.33, 0.46, 0.52), np.float32)


def grain(seed, n=1024):
    """A tiling noise picture with mean 0 and spread 1."""
    r = np.random.default_rng(seed)
    f = np.fft.fftfreq(n) * n
    k = np.hypot(*np.meshgrid(f, f))
    k[0, 0] = 1
    a = np.fft.ifft2(k**-1.35 * (k > 3) * np.exp(2j * np.pi * r.random((n, n)))).real
    return (a / a.std()).astype(np.float32)


def plates(colour, x, z, hull_side):
    """Welded plates: thin seams and a slightly different tone for each."""
    w, h = (7.5, 2.6) if hull_side else (4.2, 2.4)
    row = np.floor(z / h)
    col = np.floor(x / w + 0.5 * (row % 2))
    tone = np.sin(row * 127.1 + col * 311.7) * 43758.5
    tone -= np.floor(tone)
    seam = (np.abs(z / h - np.round(z / h)) * h < 0.11) | (
        np.abs(x / w + 0.5 * (row % 2) - np.round(x / w + 0.5 * (row % 2))) * w < 0.10
    )
    return colour * ((0.93 + 0.14 * tone) * np.where(seam, 0.82, 1))[..., None]


def paint_atlas(faces, placed, size, shade):
    """Colour of every patch: plates, blotches, streaks and rust by place in space, times the ambient shade."""
    img = np.zeros((size[1], size[0], 3), np.float32)
    g1, g2 = grain(1), grain(2)

    def at(g, a, b):
        return g[(np.floor(b) % 1024).astype(int), (np.floor(a) % 1024).astype(int)]

    for (p, n, paint), (x, y, w, h, o, across, up) in zip(faces, placed):
        colour, uneven, rust = PAINT[paint]
        u, v = np.meshgrid((np.arange(-1, w + 1) + 0.5) / w, 1 - (np.arange(-1, h + 1) + 0.5) / h)
        q = o + u[..., None] * across + v[..., None] * up
        along = q @ (across / np.linalg.norm(across))
        up_axis = q @ (up / np.linalg.norm(up))
        wall = abs(n[0][2]) < 0.8
        c = np.ones(u.shape + (3,), np.float32) * np.array(colour, np.float32)
        if paint in ('hull', 'transom', 'island', 'number') and wall:
            c = plates(c, along, q[..., 2], paint != 'island')
        blotch = at(g1, along * 9, up_axis * 9)
        streak = at(g2, along * 26, up_axis * (1.8 if wall else 9))
        c *= np.clip(1 + uneven * (0.085 * blotch + 0.075 * streak), 0.5, 1.6)[..., None]
        r = (
            rust
            * np.clip(at(g2, along * 22 + 300, up_axis * (1.5 if wall else 12)) - 1.15, 0, 1)
            * np.clip(0.9 + 0.5 * blotch, 0, 1)
            * 0.75
        )
        c = c * (1 - r[..., None]) + np.array((0.165, 0.078, 0.040), np.float32) * r[..., None]
        if paint in SPECIAL:
            c = SPECIAL[paint](c, u, v, q, blotch)
        img[y - 1 : y + h + 1, x - 1 : x + w + 1] = c
        if paint in ('hull', 'transom'):
            shade[y - 1 : y + h + 1, x - 1 : x + w + 1] = np.where(
                q[..., 2] < 0.2, 0.75, shade[y - 1 : y + h + 1, x - 1 : x + w + 1]
            )
    k = 0.34 + 0.66 * np.clip(shade[..., None] * 1.12, 0, 1) ** 1.15
    return img * k


def waterline(c, u, v, q, blotch):
    """Black boot-topping; below it foamy water, so that no bare edge shows when the ship rocks."""
    z = q[..., 2] + 0.22 * blotch
    c = np.where((z < 1.5)[..., None], np.array((0.020, 0.021, 0.023), np.float32) * (1 + 0.2 * blotch[..., None]), c)
    foam = np.clip(0.55 + 0.5 * blotch + 0.35 * np.minimum(z, 0), 0, 1)[..., None]
    return np.where((z < 0.25)[..., None], SEA * (1 - foam) + FOAM * foam, c)


def number(c, u, v, q, blotch):
    im = Image.new('L', (128, 96), 0)
    f = ImageFont.truetype(FONT, 92)
    ImageDraw.Draw(im).text((64, 48), NUMBER, font=f, fill=255, anchor='mm')
    m = np.asarray(im, np.float32) / 255
    k = m[np.clip((1 - v) * 96, 0, 95).astype(int), np.clip(u * 128, 0, 127).astype(int)][..., None] * 0.92
    return c * (1 - k) + np.array((0.55, 0.56, 0.55), np.float32) * k


def mesh_pattern(c, u, v, q, blotch):
    """Net: cords every 0.6 m and a frame every 3 m."""
    d = np.minimum(np.abs((q[..., 1] / 3) % 1 - 0.5) * 3, 9)
    return (
        c
        * np.where(
            d < 0.16,
            2.6,
            np.where(((q[..., 1] + q[..., 0]) % 0.9 < 0.3) | ((q[..., 1] - q[..., 0]) % 0.9 < 0.3), 1.35, 0.75),
        )[..., None]
    )


def radar_grid(c, u, v, q, blotch):
    return c * np.where((v * 6 % 1 < 0.38) | (u * 14 % 1 < 0.22), 1.25, 0.35)[..., None]


def radar_face(c, u, v, q, blotch):
    e = np.maximum(np.abs(u - 0.5), np.abs(v - 0.5))
    return c * np.where(e > 0.44, 2.3, np.where(e > 0.40, 0.6, 1))[..., None]


SPECIAL = {
    'hull': waterline,
    'transom': waterline,
    'number': number,
    'net': mesh_pattern,
    'grid': radar_grid,
    'array': radar_face,
}
