"""What people have who live in a hut: a stove, wet socks, and a dog."""

import math
import random

import bpy
import numpy as np
from mathutils import Matrix, Vector
from PIL import Image, ImageDraw, ImageFont

from common.closeup import box, lathe, pipe, place, plate
from common.drawing import FONT_NARROW
from common.scene import add, glowing, grid_faces, mesh, textured
from common.settings import texture
from desk.things import sheet
from rooms.building import HERE, turn
from rooms.bunks import hanging
from rooms.materials import cut_wood


def stove(frame, ceiling, glow, m):
    """A round iron stove with its pipe; `glow` is the fire's light in watts."""
    body = [(0, 0.16), (0.16, 0.16), (0.19, 0.20), (0.225, 0.34), (0.230, 0.46), (0.205, 0.60), (0.175, 0.68)]
    lathe(frame, [*body, (0.215, 0.69), (0.220, 0.705), (0.212, 0.718), (0, 0.72)], (0, 0, 0), m['soot'], sides=72)
    for z in (0.245, 0.585):
        lathe(
            frame, [(0.200, 0), (0.226, 0.004), (0.226, 0.022), (0.200, 0.026)], (0, 0, z - 0.013), m['soot'], sides=72
        )
    for i in range(3):
        a = math.radians(30 + i * 120)
        pipe(
            frame,
            [(0.13 * math.cos(a), 0.13 * math.sin(a), 0.18), (0.20 * math.cos(a), 0.20 * math.sin(a), 0)],
            0.016,
            m['soot'],
            False,
        )
    box(frame, (0.20, 0.04, 0.19), (0, -0.222, 0.40), m['soot'], 0.012)
    fire = glowing('fire', (1, 0.17, 0.02), 0.5 + 0.55 * glow)
    for i in range(5):
        box(frame, (0.013, 0.008, 0.12), (-0.056 + i * 0.028, -0.242, 0.405), fire, 0.003)
    box(frame, (0.12, 0.008, 0.016), (0, -0.215, 0.275), fire, 0.003)
    lathe(
        frame,
        [(0, 0.02), (0.010, 0.02), (0.012, 0.01), (0.006, 0)],
        (0.085, -0.245, 0.40),
        m['brushed'],
        (90, 0, 0),
        20,
    )
    lathe(
        frame,
        [(0.062, 0.70), (0.062, 1.45), (0.066, 1.452), (0.066, 1.47), (0.062, 1.472), (0.062, ceiling)],
        (0, 0.08, 0),
        m['soot'],
        sides=40,
    )
    box(frame, (0.80, 0.80, 0.012), (0, 0, 0.006), m['cabinet'][0], 0.004)
    for i in range(9):  # firewood
        at = (-0.47 + 0.02 * (i % 2), -0.03 + 0.085 * (i % 3), 0.05 + 0.075 * (i // 3))
        pipe(frame, [(at[0] - 0.13, *at[1:]), (at[0] + 0.13, *at[1:])], random.uniform(0.030, 0.042), m['bark'], False)
        ring = [(0, 0.001), (0.029, 0.001), (0.031, 0)]
        lathe(frame, ring, (at[0] + 0.131, *at[1:]), m['split'], (0, 90, 0), 20)
    light = bpy.data.lights.new('fire', 'AREA')
    light.energy, light.color, light.size = glow * 0.9, (1, 0.30, 0.07), 0.20
    one = add('fire light', light)
    one.matrix_world = frame @ Matrix.Translation((0, -0.27, 0.40)) @ turn(-90, 'X')
    one.visible_camera = False


def softened(outline, times=3):
    """An outline with its corners cut again and again, until they are round."""
    p = np.array(outline, float)
    for _ in range(times):
        after = np.roll(p, -1, 0)
        p = np.stack([0.75 * p + 0.25 * after, 0.25 * p + 0.75 * after], 1).reshape(-1, 2)
    return p.tolist()


def sock(frame, m, seed):
    """Hung over the line by its top, its toe forward."""
    r = random.Random(seed)
    outline = [(0, 0), (0.085, 0), (0.088, -0.15), (0.100, -0.215), (0.175, -0.250), (0.190, -0.285), (0.165, -0.315)]
    outline += [(0.060, -0.300), (0.015, -0.265), (0.006, -0.15)]
    wool, turned = m['grey_wool' if seed % 3 else 'wool'], (90 + r.uniform(-8, 8), 0, r.uniform(-25, 25))
    plate(frame, softened(outline), 0.024, (0, 0, 0.03), wool, 0.0115, turned)
    cuff = [(-0.002, 0.002), (0.087, 0.002), (0.088, -0.045), (-0.001, -0.045)]
    plate(frame, softened(cuff), 0.028, (0, 0, 0.03), m['linen'], 0.006, turned)
    box(frame, (0.014, 0.014, 0.062), (0.045, 0, 0.032), m['tape'], 0.002, (0, r.uniform(-9, 9), 0))


def washing(a, b, m):
    """Five socks on a string. They were all grey ones."""
    a, b = Vector(a), Vector(b)

    def on_line(t):
        return a.lerp(b, t) - Vector((0, 0, 0.32 * t * (1 - t)))

    pipe(HERE, [on_line(t) for t in np.linspace(0, 1, 9)], 0.0025, m['linen'])
    way = math.degrees(math.atan2(b.y - a.y, b.x - a.x))
    for i, t in enumerate((0.10, 0.20, 0.36, 0.46, 0.66)):
        sock(Matrix.Translation(on_line(t)) @ turn(way + 180), m, i + 1)


def bulb(at, power, m):
    """A bare bulb on its cable."""
    x, y, z = at
    pipe(HERE, [(x, y, z + 0.1), (x + 0.004, y, z - 0.08), (x, y, z - 0.20)], 0.004, m['black'])
    lathe(
        HERE,
        [(0, 0.065), (0.014, 0.062), (0.018, 0.045), (0.018, 0), (0, 0)],
        (x, y, z - 0.26),
        m['bakelite'],
        sides=32,
    )
    glass = [(0.013, 0), (0.016, -0.018), (0.029, -0.050), (0.031, -0.068), (0.022, -0.090), (0, -0.098)]
    material = glowing('lit bulb', (1, 0.60, 0.26), 26) if power else m['enamel']
    lathe(HERE, glass, (x, y, z - 0.26), material, sides=40).visible_shadow = False
    if power:
        light = bpy.data.lights.new('bulb', 'POINT')
        light.energy, light.color, light.shadow_soft_size = power, (1, 0.62, 0.32), 0.035
        one = add('bulb light', light)
        one.location, one.visible_camera = (x, y, z - 0.33), False


def lantern(hook, power, m):
    """A storm lantern that hangs from a hook in a beam."""
    frame = Matrix.Translation(hook)
    at = frame @ Matrix.Translation((0, 0, -0.37)) @ turn(35)
    tank = [
        (0, 0),
        (0.062, 0),
        (0.066, 0.006),
        (0.066, 0.040),
        (0.050, 0.054),
        (0.034, 0.060),
        (0.034, 0.074),
        (0, 0.074),
    ]
    lathe(at, tank, (0, 0, 0), m['red'], sides=56)
    hood = [(0.036, 0.178), (0.040, 0.186), (0.028, 0.205), (0.028, 0.226), (0.044, 0.232), (0.030, 0.250), (0, 0.254)]
    lathe(at, hood, (0, 0, 0), m['red'], sides=48)
    lathe(at, [(0.030, 0.074), (0.043, 0.100), (0.046, 0.126), (0.036, 0.180)], (0, 0, 0), m['clear'], sides=56)
    for side in (-1, 1):
        arm = [(side * 0.060, 0, 0.045), (side * 0.070, 0, 0.10), (side * 0.068, 0, 0.19), (side * 0.030, 0, 0.235)]
        pipe(at, arm, 0.0055, m['red'])
    pipe(
        at,
        [(-0.058, 0, 0.20), (-0.040, 0, 0.30), (0, 0, 0.345), (0.040, 0, 0.30), (0.058, 0, 0.20)],
        0.0018,
        m['steel'],
    )
    pipe(
        frame,
        [(0, 0, 0.02), (0, 0, -0.012), (0.008, 0, -0.026), (0, 0, -0.030), (-0.006, 0, -0.020)],
        0.003,
        m['steel'],
    )
    if power:
        flame = [(0, 0.084), (0.009, 0.094), (0.010, 0.104), (0.005, 0.122), (0, 0.138)]
        lathe(at, flame, (0, 0, 0), glowing('flame', (1, 0.50, 0.14), 26), sides=24).visible_shadow = False
        light = bpy.data.lights.new('flame', 'POINT')
        light.energy, light.color, light.shadow_soft_size = power, (1, 0.52, 0.20), 0.016
        one = add('flame light', light)
        one.matrix_world = at @ Matrix.Translation((0, 0, 0.112))
        one.visible_camera = False


def curtain(frame, hole, m):
    """A blanket for a curtain, pushed aside on its string."""
    x0, x1, _, z1 = hole
    pipe(
        frame,
        [(x0 - 0.12, -0.03, z1 + 0.07), ((x0 + x1) / 2, -0.035, z1 + 0.055), (x1 + 0.12, -0.03, z1 + 0.07)],
        0.003,
        m['linen'],
    )
    hanging(frame @ Matrix.Translation((x1 - 0.17, -0.045, z1 + 0.062)), 0.32, 1.02, m['wool'], 4, 0.030, 3)


def lead(frame, m):
    """A dog's lead on a nail, and its collar."""
    pipe(frame, [(0, 0.03, 0), (0, -0.02, 0.004)], 0.004, m['steel'], False)
    for k, (wide, long) in enumerate(((0.050, 0.44), (0.066, 0.36))):
        loop = [
            (
                wide * math.sin(a) * (0.4 + 0.6 * math.sin(a / 2) ** 2),
                -0.008 - 0.004 * k,
                -long / 2 + long / 2 * math.cos(a),
            )
            for a in np.linspace(0, 6.28, 26)
        ]
        pipe(frame, loop, 0.0048, m['leather'])
    lathe(frame, [(0.010, -0.002), (0.013, 0), (0.010, 0.002)], (0.0, -0.012, -0.44), m['brushed'], (90, 0, 0), 24)


def dog_corner(frame, m):
    """A folded blanket with a hollow in it, a bowl, and a ball."""
    x, y = np.linspace(-0.40, 0.40, 60), np.linspace(-0.28, 0.28, 44)
    r = np.random.default_rng(3)
    creases = [(r.uniform(0, 6.28), r.uniform(12, 40), r.uniform(0, 6.28)) for _ in range(7)]
    points = []
    for b in y:
        for a in x:
            out = ((a / 0.40) ** 4 + (b / 0.28) ** 4) ** 0.25
            up = 0.085 * min(1, (1 - min(1, out)) * 7) ** 0.5 - 0.045 * math.exp(-((a / 0.21) ** 2 + (b / 0.15) ** 2))
            up += sum(0.0028 * math.sin((a * math.cos(t) + b * math.sin(t)) * f + s) for t, f, s in creases)
            points.append((a, b, max(0.004, up)))
    place(mesh('dog bed', points, grid_faces(len(y), len(x)), m['grey_wool'], smooth=180), frame, (0, 0, 0), (0, 0, 12))
    bowl = [(0, 0.012), (0.070, 0.012), (0.086, 0.052), (0.090, 0.054), (0.092, 0.050), (0.108, 0.004), (0.104, 0)]
    lathe(frame, bowl, (-0.02, -0.46, 0), m['enamel'], sides=64)
    lathe(frame, [(0.0875, 0), (0.0925, 0.003), (0.0885, 0.006)], (-0.02, -0.46, 0.050), m['rim'], sides=64)
    lathe(frame, [(0, 0), (0.080, 0)], (-0.02, -0.46, 0.036), m['gloss'], sides=48)
    lathe(
        frame,
        [(0.034 * math.cos(a), 0.034 * math.sin(a)) for a in np.linspace(-1.57, 1.57, 16)],
        (0.25, -0.40, 0.034),
        m['red'],
        sides=32,
    )


def carving(frame, m):
    """What somebody cut into the table with a knife, night after night."""
    image = Image.new('L', (900, 360), 0)
    draw = ImageDraw.Draw(image)
    font = ImageFont.truetype(FONT_NARROW, 130)
    for i, letter in enumerate('JORIS'):
        draw.text((70 + i * 92, 100 + (i * 37) % 14), letter, font=font, fill=255, anchor='mm')
    for i in range(33):
        x, y = 60 + (i % 18) * 40 + (i % 18) // 5 * 14, 205 + (i // 18) * 78
        if i % 5 == 4:
            draw.line([(x - 172, y + 50), (x - 20, y + 8)], fill=230, width=7)
        else:
            draw.line([(x, y), (x + (i * 7) % 9 - 4, y + 58)], fill=230, width=7)
    image.save(texture('carving.png'))
    place(sheet(cut_wood(texture('carving.png')), 0.30, 0.12), frame, (0, 0, 0.0006))


def card_face(name, sign, colour):
    image = Image.new('RGB', (250, 350), (226, 220, 204))
    draw = ImageDraw.Draw(image)
    for x, y, size in ((36, 46, 54), (125, 175, 150), (214, 304, 54)):
        draw.text((x, y), sign, font=ImageFont.truetype(FONT_NARROW, size), fill=colour, anchor='mm')
    draw.rectangle([2, 2, 247, 347], outline=(150, 142, 128), width=3)
    image.save(texture(name))
    return textured(name, texture(name), 0.45)


def card_back(name):
    image = Image.new('RGB', (250, 350), (222, 214, 198))
    draw = ImageDraw.Draw(image)
    draw.rectangle([16, 16, 234, 334], fill=(118, 34, 34))
    for i in range(-350, 600, 22):
        draw.line([(i, 16), (i + 320, 334)], fill=(176, 92, 82), width=3)
        draw.line([(i + 320, 16), (i, 334)], fill=(176, 92, 82), width=3)
    draw.rectangle([0, 0, 249, 16], fill=(222, 214, 198))
    draw.rectangle([0, 334, 249, 349], fill=(222, 214, 198))
    image.save(texture(name))
    return textured(name, texture(name), 0.45)


def patience(frame, m):
    """A game for one, broken off in the middle."""
    red, black = (150, 30, 26), (28, 28, 32)
    faces = [
        card_face('card%d.png' % i, sign, red if i % 2 else black)
        for i, sign in enumerate(('K', 'D', '10', '9', '8', '7', 'A', '2'))
    ]
    back = card_back('card-back.png')
    for column, (hidden, shown) in enumerate(((1, (0, 1, 2)), (2, (3,)), (1, (4, 5)), (3, (7,)))):
        cards = [back] * hidden + [faces[i] for i in shown]
        for row, face in enumerate(cards):
            at = -0.115 + column * 0.075 + random.uniform(-0.002, 0.002), 0.06 - row * 0.021, 0.0008 + row * 0.0006
            place(sheet(face, 0.058, 0.081), frame, at, (0, 0, random.uniform(-3, 3)))
    place(sheet(faces[6], 0.058, 0.081), frame, (0.215, 0.062, 0.001), (0, 0, 4))
    for i in range(16):
        box(
            frame,
            (0.058, 0.081, 0.0006),
            (0.222 + random.uniform(-0.001, 0.001), -0.045, 0.0006 + i * 0.0007),
            m['tape'],
            0,
        )
    place(sheet(back, 0.058, 0.081), frame, (0.222, -0.045, 0.0122), (0, 0, 0))


def jam(frame, m):
    """A glass of it, nearly empty, with the spoon in it."""
    lathe(
        frame,
        [
            (0, 0.004),
            (0.034, 0),
            (0.037, 0.004),
            (0.037, 0.072),
            (0.031, 0.084),
            (0.031, 0.096),
            (0.029, 0.096),
            (0.029, 0.084),
            (0.034, 0.070),
            (0.034, 0.008),
            (0, 0.008),
        ],
        (0, 0, 0),
        m['clear'],
        sides=56,
    )
    lathe(
        frame, [(0, 0.030), (0.015, 0.028), (0.0335, 0.034), (0.0335, 0.009), (0, 0.009)], (0, 0, 0), m['jam'], sides=48
    )
    pipe(frame, [(0.008, 0, 0.022), (-0.022, 0.004, 0.100), (-0.048, 0.008, 0.160)], 0.0030, m['steel'])


def log_book(frame, m):
    """The tower's log, open where the last line was written."""
    image = Image.new('RGB', (1000, 700), (214, 206, 184))
    draw, pen = ImageDraw.Draw(image), random.Random(5)
    for side in (0, 500):
        for i in range(17):
            y = 70 + i * 36
            draw.line([(side + 36, y), (side + 464, y)], fill=(150, 164, 176), width=2)
            if side == 0 or i < 7:
                for x, long in ((44, 62), (126, 70), (222, pen.randint(60, 220))):
                    line = [
                        (side + x + k * 6, y - 9 + 7 * math.sin(k * 2.1 + i) * (k % 3 != 0)) for k in range(long // 6)
                    ]
                    draw.line(line, fill=(38, 46, 112), width=3)
        for x in (112, 206):
            draw.line([(side + x, 30), (side + x, 660)], fill=(176, 96, 92), width=2)
    for k in range(40):
        shade = int(60 * (1 - k / 40) ** 2)
        for x in (500 - k, 500 + k):
            draw.line([(x, 0), (x, 700)], fill=(214 - shade, 206 - shade, 184 - shade), width=1)
    image.save(texture('log.png'))
    box(frame, (0.302, 0.214, 0.006), (0, 0, 0.003), m['leather'], 0.002)
    box(frame, (0.290, 0.204, 0.010), (0, 0, 0.009), m['tape'], 0.002)
    page = sheet(textured('log', texture('log.png'), 0.8), 0.288, 0.202)
    place(page, frame, (0, 0, 0.0146))
    pipe(frame, [(0.030, -0.04, 0.019), (0.135, 0.03, 0.019)], 0.0038, m['rim'], False)
