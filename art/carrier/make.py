"""The carrier: the model that the game turns and rocks, and the flat picture that it falls back to."""

import io

import cv2
import numpy as np
from PIL import Image

from carrier import check, deck, hull, island, parked
from carrier.ambient import bake
from carrier.gltf import Glb
from carrier.paint import FINE, paint_atlas
from carrier.painted import coated, surface
from carrier.plan import to_model
from carrier.shell import Shell, face_uv, patches
from common import settings
from common.drawing import srgb
from common.pictures import save
from common.stage import Stage

ATLAS = 2048  # the ship's texture is this wide; its height follows
FLAT = (882, 974)  # the flat picture: 2.1 model units wide, with the model's origin on this pixel
FLAT_ANCHOR = (441, 504)


def shaded_deck(faces, coords, others):
    """The deck's paint under the soft shade of all that stands on it."""
    w, h = deck.W // deck.OVER, deck.H // deck.OVER
    light = cv2.GaussianBlur(bake(faces, coords, (w // 2, h // 2), others), (0, 0), 0.8)
    light = np.clip(cv2.resize(light, (w, h), interpolation=cv2.INTER_CUBIC), 0, 1)
    return deck.paint() * (0.22 + 0.78 * light**1.2)[..., None]


def painted_parts():
    """Name, roughness, faces, texture coordinates, picture in linear light and its JPEG quality of each material."""
    ship = Shell()
    hull.build(ship)
    island.build(ship)
    top, (jets, jet_coords) = deck.faces(), parked.parked()
    top_coords = [deck.uv(f[0]) for f in top]
    height, placed = patches(ship.faces, lambda paint: FINE.get(paint, 6), ATLAS)
    coords = [face_uv(f, q, ATLAS, height) for f, q in zip(ship.faces, placed)]
    light = bake(ship.faces, coords, (ATLAS, height), top + jets)
    return [
        ('CV_Deck', 0.92, top, top_coords, shaded_deck(top, top_coords, ship.faces + jets), 90),
        ('CV_Ship', 0.72, ship.faces, coords, paint_atlas(ship.faces, placed, (ATLAS, height), light), 86),
        ('CV_Aircraft', 0.5, jets, jet_coords, parked.picture(), 90),
    ]


def add(file, name, rough, faces, coords, picture, quality):
    """One material with its picture and its faces, turned into the model's axes."""
    data = io.BytesIO()
    painted = Image.fromarray((srgb(picture) * 255 + 0.5).astype('uint8'))
    painted.save(data, 'JPEG', quality=quality, subsampling=0, optimize=True)
    normals = np.concatenate([f[1] for f in faces])[:, [0, 2, 1]] * (1, 1, -1)
    points = to_model(np.concatenate([f[0] for f in faces]))
    material = file.material(name, rough, data.getvalue())
    file.part(material, points, normals, np.concatenate(coords), [len(f[0]) for f in faces])


def flat_picture(parts):
    """The ship with her bow up, in the model's own frame."""
    stage = Stage(FLAT[0] / 210, land=False, samples=32)
    for name, rough, faces, coords, picture, _ in parts:
        thing = coated(name, faces, coords, surface(name, np.clip(picture * 1.9, 0, 1), rough))
        thing.location = (6.0, -0.36, 0)
    save(stage.frame(FLAT, FLAT_ANCHOR, shadow=False), settings.game('images/carrier.png'))


def make(_name):
    check.deck_is_free()
    parts, file = painted_parts(), Glb('Carrier')
    for part in parts:
        add(file, *part)
    file.save(settings.game('sprites/carrier.glb'))
    flat_picture(parts)
