"""Draws ground seen from above (decks, runways) in metres: masks for paint, soft noise, mixing of colours in linear light."""

import cv2
import numpy as np
from PIL import Image, ImageDraw, ImageFont

FONT = '/usr/share/fonts/truetype/dejavu/DejaVuSans-Bold.ttf'
FONT_NARROW = '/usr/share/fonts/truetype/dejavu/DejaVuSansCondensed-Bold.ttf'
FONT_OBLIQUE = '/usr/share/fonts/truetype/dejavu/DejaVuSans-BoldOblique.ttf'
FONT_MONO = '/usr/share/fonts/truetype/dejavu/DejaVuSansMono-Bold.ttf'


class Canvas:
    """A rectangle of ground, x to the right and y up, drawn at `scale` pixels a metre."""

    def __init__(self, x0, x1, y0, y1, scale):
        self.x0, self.x1, self.y0, self.y1, self.scale = x0, x1, y0, y1, scale
        self.w, self.h = int((x1 - x0) * scale), int((y1 - y0) * scale)

    def layer(self, v=0):
        return Layer(self, v)

    def noise(self, cell, seed, octaves=4, stretch=(1, 1)):
        """Soft noise, 0..1; cell in metres; stretch lengthens it along y or x."""
        r = np.random.default_rng(seed)
        out = np.zeros((self.h, self.w), np.float32)
        total = 0
        for i in range(octaves):
            c = max(cell * self.scale * 0.5**i, 1.5)
            h, w = int(self.h / (c * stretch[0])) + 3, int(self.w / (c * stretch[1])) + 3
            out += 0.5**i * cv2.resize(
                r.random((h, w)).astype(np.float32), (self.w, self.h), interpolation=cv2.INTER_CUBIC
            )
            total += 0.5**i
        return out / total

    def grid(self):
        """x and y of every pixel in metres."""
        return np.meshgrid(
            (np.arange(self.w, dtype=np.float32) + 0.5) / self.scale + self.x0,
            self.y1 - (np.arange(self.h, dtype=np.float32) + 0.5) / self.scale,
        )


class Layer:
    """A mask drawn in metres."""

    def __init__(self, canvas, v=0):
        self.c = canvas
        self.im = Image.new('L', (canvas.w, canvas.h), v)
        self.d = ImageDraw.Draw(self.im)

    def q(self, p):
        return ((p[0] - self.c.x0) * self.c.scale, (self.c.y1 - p[1]) * self.c.scale)

    def line(self, pts, width, v=255):
        self.d.line([self.q(p) for p in pts], fill=v, width=max(1, round(width * self.c.scale)), joint='curve')
        return self

    def area(self, pts, v=255):
        self.d.polygon([self.q(p) for p in pts], fill=v)
        return self

    def rect(self, x0, x1, y0, y1, v=255):
        return self.area([(x0, y0), (x1, y0), (x1, y1), (x0, y1)], v)

    def disc(self, p, r, v=255, squash=1.0):
        x, y = self.q(p)
        r *= self.c.scale
        self.d.ellipse([x - r, y - r * squash, x + r, y + r * squash], fill=v)
        return self

    def ring(self, p, r, width, v=255):
        x, y = self.q(p)
        r *= self.c.scale
        self.d.ellipse([x - r, y - r, x + r, y + r], outline=v, width=max(1, round(width * self.c.scale)))
        return self

    def dashes(self, a, b, on, off, width):
        a, b = np.array(a, float), np.array(b, float)
        length = np.hypot(*(b - a))
        d = (b - a) / length
        for s in np.arange(0, length, on + off):
            self.line([a + d * s, a + d * min(length, s + on)], width)
        return self

    def text(self, s, p, size, degrees=0, stretch=1.0):
        """Text of a height in metres, centred at p, turned clockwise; stretch makes it taller, as on runways."""
        f = ImageFont.truetype(FONT, int(size * self.c.scale))
        b = f.getbbox(s)
        t = Image.new('L', (b[2] - b[0] + 8, b[3] - b[1] + 8), 0)
        ImageDraw.Draw(t).text((4 - b[0], 4 - b[1]), s, font=f, fill=255)
        t = t.resize((t.width, int(t.height * stretch)), Image.LANCZOS).rotate(
            -degrees, expand=True, resample=Image.BICUBIC
        )
        x, y = self.q(p)
        self.im.paste(255, (int(x - t.width / 2), int(y - t.height / 2)), t)
        self.d = ImageDraw.Draw(self.im)
        return self

    def a(self, blur=0):
        """The mask as numbers 0..1, softened by `blur` metres."""
        m = np.asarray(self.im, np.float32) / 255
        return cv2.GaussianBlur(m, (0, 0), blur * self.c.scale) if blur * self.c.scale > 0.3 else m


def mix(c, mask, colour):
    m = mask[..., None]
    return c * (1 - m) + np.asarray(colour, np.float32) * m


def srgb(c):
    c = np.clip(c, 0, 1)
    return np.where(c < 0.0031308, c * 12.92, 1.055 * np.maximum(c, 1e-9) ** (1 / 2.4) - 0.055)
