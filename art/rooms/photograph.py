"""Takes a room's pictures: the room itself, and what light falls on the surfaces that show the map in the game."""

import bpy
import cv2
import numpy as np
from mathutils import Vector
from PIL import Image

from common import settings
from common.corners import picture_point
from common.drawing import Canvas
from common.nodes import shader
from common.pictures import write
from common.scene import quality, shoot
from common.settings import texture

SIZE = (1920, 1080)
GREY = 0.2140  # in linear light; it is the picture's 0.5
SAMPLES = dict(paper=('print', 1.12), slide=('briefing', 0.9), tv=('briefing', 1), laptop=('page', 1))  # and their gain


def expose(scene, samples, exposure, clear=False):
    width, height = (side // 3 for side in SIZE) if settings.DRAFT else SIZE
    quality(scene, width, height, samples, clear, True, ('Filmic', 'Medium High Contrast', exposure))
    cycles = scene.cycles
    cycles.max_bounces, cycles.diffuse_bounces, cycles.glossy_bounces, cycles.transparent_max_bounces = 8, 4, 3, 12
    cycles.use_adaptive_sampling, cycles.adaptive_threshold = True, 0.03


def take(scene, name):
    path = settings.folder('rooms') / (name + '.png')
    shoot(scene, path)
    return np.asarray(Image.open(path).convert('RGBA'), np.float32) / 255


def places(surfaces):
    """Where each surface lies in the picture, for the room's file."""
    records, eye = [], bpy.context.scene.camera.matrix_world.translation
    for kind, thing in surfaces:
        corners = [thing.matrix_world @ thing.data.vertices[i].co for i in (3, 2, 1, 0)]
        quad = [[round(x / 1600, 5), round(y / 900, 5)] for x, y in (picture_point(p, (1600, 900)) for p in corners)]
        wide, high = ((corners[0] - corners[i]).length for i in (1, 3))
        away = (sum(corners, Vector()) / 4 - eye).length
        records.append(dict(quad=quad, kind=kind, aspect=round(wide / high, 4), dist=round(away, 3)))
    return records


def surface_passes(scene, surfaces, records):
    """The maps' places in plain grey and in black, all else held out."""
    shown = [thing for _, thing in surfaces]
    for thing in bpy.data.objects:
        thing.is_holdout = thing.type in ('MESH', 'CURVE') and thing not in shown
    scene.render.film_transparent, scene.render.image_settings.color_mode = True, 'RGBA'
    passes = []
    for name, tone in (('grey', GREY), ('black', 0.0)):
        for thing in shown:
            tree = thing.data.materials[0].node_tree
            surface = tree.nodes['Principled BSDF']
            socket = surface.inputs[
                'Emission Color' if surface.inputs['Emission Strength'].default_value else 'Base Color'
            ]
            for wire in list(socket.links):
                tree.links.remove(wire)
            socket.default_value = (tone, tone, tone, 1)
        passes.append(take_places(scene, name, records))
    return passes


def take_places(scene, name, records):
    """Renders only the stretches in which surfaces lie; the rest of the picture stays clear."""
    render, whole = scene.render, None
    render.use_border, render.use_crop_to_border = True, False
    for record in records:
        across, down = zip(*record['quad'])
        render.border_min_x, render.border_max_x = min(across) - 0.004, max(across) + 0.004
        render.border_min_y, render.border_max_y = 1 - max(down) - 0.006, 1 - min(down) + 0.006
        part = take(scene, name)
        whole = part if whole is None else np.where(part[..., 3:] > whole[..., 3:], part, whole)
    render.use_border = False
    return whole


def dust(scene):
    """The sunlit dust alone: nothing else shines or shows."""
    black, g = shader('nothing')
    g('OutputMaterial', Surface=g('BsdfDiffuse', Color=(0, 0, 0)))
    for thing in bpy.data.objects:
        shaft, thing.is_holdout = thing.name.startswith('shaft'), False
        thing.hide_render = thing.type == 'LIGHT'
        if thing.type in ('MESH', 'CURVE') and not shaft:
            for i in range(len(thing.data.materials)):
                thing.data.materials[i] = black
    scene.world.node_tree.nodes['Background'].inputs[1].default_value = 0
    quality(scene, scene.render.resolution_x, scene.render.resolution_y, 16, False, False, ('Raw', 'None', 0.0))
    return take(scene, 'dust')[..., :3]


def soft(a, share):
    return cv2.GaussianBlur(a, (0, 0), a.shape[1] * share)


def veil(plain, shafts, colour):
    """What lies over the picture like a breath: the dust in its colour, and the glow round what is bright."""
    height, width = plain.shape[:2]
    lit = np.zeros_like(plain)
    if shafts is not None:
        clouds = 0.6 + 0.8 * Canvas(0, 16, 0, 9, width / 16).noise(2.2, 3, 4, (0.6, 1.6))[:height, :width, None]
        lit = soft(np.minimum(shafts, 0.26), 0.007) * clouds * np.float32(colour)
    bright = np.clip(1 - (1 - plain) * (1 - lit) - 0.72, 0, 1)
    return 1 - (1 - lit) * (1 - 0.45 * soft(bright, 0.012) - 0.25 * soft(bright, 0.04))


def sample_on(record, size):
    """The sample map as it would lie on a surface in a picture of that size, and where that is."""
    name, gain = SAMPLES[record['kind']]
    quad = np.float32(np.multiply(record['quad'], size))
    w, h = (int(1.5 * np.linalg.norm(quad[0] - quad[i])) for i in (1, 3))
    image = Image.open(texture(name + '.png')).convert('RGB').resize((w, h), Image.LANCZOS)
    warp = cv2.getPerspectiveTransform(np.float32([(0, 0), (w, 0), (w, h), (0, h)]), quad)
    shown = cv2.warpPerspective(np.asarray(image, np.float32) / 255, warp, size, borderMode=cv2.BORDER_REPLICATE)
    inside = cv2.warpPerspective(np.ones((h, w), np.float32), warp, size)[..., None] > 0.5
    return shown * gain / 0.5, inside


def fit(picture, grey, black, records):
    """The film's curve flattens towards white: the light on each surface is brought to what the sample map showed there."""
    fitted = grey.copy()
    for record in sorted(records, key=lambda r: -r['dist']):
        shown, inside = sample_on(record, picture.shape[1::-1])
        there = (inside & (grey[..., 3:] > 0.99))[..., 0]
        light, dark = grey[there][:, :3], black[there][:, :3]
        laid, wanted = shown[there] * (light - dark), picture[there] - dark
        share = (laid * wanted).sum(0) / (laid * laid).sum(0)
        covered = (inside & (grey[..., 3:] > 0))[..., 0]
        fitted[covered, :3] = black[covered, :3] + (grey[covered, :3] - black[covered, :3]) * share
        print('%s: light %s' % (record['kind'], np.round(share, 2)), flush=True)
    return np.clip(fitted, 0, 1)


def lay_maps(picture, grey, black, records):
    """The same maps laid on the surfaces by the passes, as the game does it with the live one."""
    for record in sorted(records, key=lambda r: -r['dist']):
        shown, inside = sample_on(record, picture.shape[1::-1])
        lit = np.clip(black[..., :3] + shown * (grey[..., :3] - black[..., :3]), 0, 1)
        share = grey[..., 3:] * inside
        was, picture = picture, picture * (1 - share) + lit * share
        off = (np.abs(was - picture) * share).sum() / share.sum() / 3
        print('%s: off by %.3f of 1' % (record['kind'], off), flush=True)
    return picture


def save(colours, name, alpha=None, **more):
    grain = (
        np.random.default_rng(1).random(colours.shape[:2])[..., None] if alpha is None else 0.5
    )  # soft light shows no steps
    a = np.floor(np.clip(colours, 0, 1) * 255 + grain).clip(0, 255)
    if alpha is not None:
        a = np.dstack([a * (alpha[..., None] > 0), alpha * 255])
    Image.fromarray(a.astype(np.uint8)).save(settings.game('images/rooms/' + name), **more)


def photograph(key, scene, surfaces, exposure=0.75, samples=28, dusty=None):
    """Everything the game needs of a room, and one picture more with sample maps laid on; `dusty` is the colour of the
    dust that hangs in the sun."""
    expose(scene, settings.samples(samples), exposure)
    plain = take(scene, key)[..., :3]
    records = places(surfaces)
    expose(scene, settings.samples(samples // 2), exposure)
    passes = surface_passes(scene, surfaces, records)
    passes[0] = fit(plain, *passes, records)
    over = veil(plain, dust(scene) if dusty else None, dusty)
    jpeg = dict(quality=90, subsampling=0, optimize=True)
    save(1 - (1 - plain) * (1 - over), key + '.jpg', **jpeg)
    for a, name in zip(passes, ('_maps.png', '_maps0.png')):
        save(1 - (1 - a[..., :3]) * (1 - over), key + name, a[..., 3], optimize=True)
    names = dict(light=key + '_maps.png', black=key + '_maps0.png', grey=0.5)
    write(settings.game('images/rooms/%s.json' % key), dict(surfaces=records, **names))
    seen = 1 - (1 - lay_maps(plain, *passes, records)) * (1 - over)
    Image.fromarray((np.clip(seen, 0, 1) * 255).astype(np.uint8)).save(settings.folder('rooms') / (key + '_seen.jpg'))
