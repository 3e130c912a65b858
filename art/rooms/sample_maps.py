"""Maps as the game might lay them on a room's surfaces, so that a render shows how they will look."""

import numpy as np
from PIL import Image, ImageDraw, ImageFont

from common.drawing import FONT, FONT_NARROW, FONT_OBLIQUE, Canvas
from common.scene import textured
from common.settings import texture
from desk.room import SECTORS
from desk.things import sheet


def chart():
    """A theatre as the laptop would show it: islands, a grid, a mark for each sector."""
    ground = Canvas(0, 1, 0, 1, 720)
    x, y = ground.grid()
    x = x + (ground.noise(0.25, 11, 5) - 0.5) * 0.26
    y = y + (ground.noise(0.25, 12, 5) - 0.5) * 0.26
    places = ((0.27, 0.70, 0.12), (0.64, 0.76, 0.10), (0.70, 0.42, 0.14), (0.33, 0.30, 0.12), (0.86, 0.16, 0.07))
    land = np.max([1.1 - np.hypot((x - a) * 0.85, y - b) / r for a, b, r in places], axis=0)
    high = land + (ground.noise(0.10, 5, 6) - 0.5) * 0.9
    down, along = np.gradient(high)
    light = np.clip(1 + (along - down) * 5, 0.7, 1.25)[..., None]
    depth = np.clip(1 + high * 1.1, 0, 1)[..., None] ** 2
    sea = np.array((20, 42, 66)) * (1 - depth) + np.array((48, 98, 120)) * depth
    rise = np.clip(high * 1.6, 0, 1)[..., None]
    soil = (np.array((112, 126, 82)) * (1 - rise) + np.array((168, 152, 116)) * rise) * light
    image = Image.fromarray(np.clip(np.where(high[..., None] > 0, soil, sea), 0, 255).astype(np.uint8))
    draw, font = ImageDraw.Draw(image), ImageFont.truetype(FONT_NARROW, 17)
    for i in range(1, 8):
        draw.line([(i * 90, 0), (i * 90, 720)], fill=(70, 96, 112))
        draw.line([(0, i * 90), (720, i * 90)], fill=(70, 96, 112))
    for i, (a, b, r) in enumerate(places):
        colour = ((255, 214, 107), (255, 90, 74), (95, 224, 122))[i % 3]
        px, py, pr = a * 720, (1 - b) * 720, r * 700
        draw.ellipse([px - pr, py - pr, px + pr, py + pr], outline=colour, width=4)
        draw.text((px, py - pr - 12), SECTORS[i], font=font, fill=colour, anchor='mm')
    return image


def draw_samples():
    """A pinned print, a laptop's page and a briefing slide, each with the chart."""
    live, r = chart(), np.random.default_rng(2)
    print_ = Image.new('RGB', (1280, 1000))
    speckle = r.integers(-9, 6, (1000, 1280, 1))
    paper = np.clip(np.array((226, 214, 184)) + speckle, 0, 255) / 255
    faded = 1 - (1 - np.asarray(live.resize((930, 930)), float) / 255) * 0.45
    paper[35:965, 175:1105] *= faded
    print_ = Image.fromarray((paper * 255).astype(np.uint8))
    draw = ImageDraw.Draw(print_)
    draw.rectangle([175, 35, 1105, 965], outline=(60, 60, 80), width=3)
    draw.text((1085, 937), 'CORRAK AO', font=ImageFont.truetype(FONT_OBLIQUE, 56), fill=(180, 20, 20), anchor='rs')
    print_.save(texture('print.png'))
    page = Image.new('RGB', (1280, 800), (10, 18, 26))
    draw = ImageDraw.Draw(page)
    draw.rectangle([0, 0, 1280, 36], fill=(27, 37, 48))
    draw.text(
        (16, 18), 'C2 MAP  |  LAYERS  |  TRACKS', font=ImageFont.truetype(FONT, 20), fill=(159, 176, 192), anchor='lm'
    )
    page.paste(live.resize((740, 740)), (270, 48))
    page.save(texture('page.png'))
    slide = Image.new('RGB', (1280, 720), (14, 28, 48))
    draw = ImageDraw.Draw(slide)
    for y in (0, 684):
        draw.rectangle([0, y, 1280, y + 36], fill=(190, 30, 30))
    slide.paste(live.resize((608, 608)), (644, 56))
    draw.text((40, 98), 'THEATER OVERVIEW', font=ImageFont.truetype(FONT, 40), fill=(230, 235, 240), anchor='ls')
    for i, words in enumerate(SECTORS):
        y = 206 + i * 44
        draw.rectangle([40, y - 16, 56, y], fill=((255, 214, 107), (255, 90, 74), (95, 224, 122))[i % 3])
        draw.text((68, y), words, font=ImageFont.truetype(FONT, 23), fill=(230, 235, 240), anchor='ls')
    slide.save(texture('briefing.png'))


def paper_map(wide):
    """The print, so many metres wide."""
    return sheet(textured('print', texture('print.png'), 0.8), wide, wide / 1.28)
