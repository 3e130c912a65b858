"""The main menu's looping clip, and a still of it to look at."""

import cv2
import numpy as np

from common import settings
from title import clip, ship
from title.sky import sky_map


def make(_name):
    """First the sky, which lights the ship; then the ship's still layers; then the sea and the steam, frame by frame."""
    turned = np.roll(sky_map(), 512, 1)  # to Blender's zero
    cv2.imwrite(settings.texture('title-sky.hdr'), turned[..., ::-1])
    width, rate = (640, 5) if settings.DRAFT else (1920, 24)
    ship.render(round(width * 1.08), settings.samples(18))
    clip.still(width, str(settings.folder('contact') / 'title-still.png'))
    clip.clip(width, rate)
