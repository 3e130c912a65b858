"""Side pictures of the weapons and the gun for the payload page, all in the same studio light."""

import math

import numpy as np

from common.closeup import area_light
from common.scene import sky
from common.settings import game
from common.studio import camera, finish, start, take
from weapons.bombs import cbu105, gbu12, gbu31, mk82, mk84, sdb
from weapons.gun import cannon
from weapons.missiles import aesm, agm88, aim9x, aim120d, jagm, jassm, jatm, mako

WIDTH, HEIGHT, SUPER, SAMPLES = 1200, 480, 1.5, 32


PICTURES = {
    'aim9x': (aim9x, 3.0), 'aim120d': (aim120d, 3.66), 'jatm': (jatm, 3.75), 'mk82': (mk82, 2.2), 'mk84': (mk84, 3.3),
    'sdb': (sdb, 1.8), 'gbu12': (gbu12, 3.3), 'gbu31': (gbu31, 3.9), 'agm88': (agm88, 4.2), 'jassm': (jassm, 4.3),
    'mako': (mako, 3.95), 'cbu105': (cbu105, 2.35), 'jagm': (jagm, 1.8), 'aesm': (aesm, 4.0), 'cannon': (cannon, 2.3),
}  # fmt: skip


def picture(key):
    """One weapon, its nose to the right."""
    build, long = PICTURES[key]
    scene, k = start(int(WIDTH * SUPER), int(HEIGHT * SUPER), SAMPLES), long / 4
    sky(scene, zenith=(0.95, 0.97, 1.0), horizon=(0.42, 0.45, 0.50), below=(0.20, 0.21, 0.23), strength=0.42)
    build()
    # Long soft light over the back, a cool edge from behind, weak light from the front below
    area_light((0.4 * k, -1.6 * k, 3.4 * k), (0, 0, 0), 5.5 * k, 175 * k * k, (1, 0.97, 0.92), 0.8 * k)
    area_light((-1.5 * k, 3.0 * k, 1.0 * k), (0, 0, 0), 4.5 * k, 150 * k * k, (0.75, 0.87, 1), 0.5 * k)
    area_light((2.5 * k, -3.4 * k, -0.9 * k), (0, 0, 0), 2.5 * k, 34 * k * k, (1, 0.93, 0.85), 1.5 * k)
    share = 0.93 * min(1, (long / 4.2) ** 0.28)  # small weapons look a little smaller
    turn, rise = math.radians(13), math.radians(9)
    away = np.array([math.sin(turn) * math.cos(rise), -math.cos(turn) * math.cos(rise), math.sin(rise)])
    middle = np.array([0.0, 0, {'cannon': 0.11, 'jassm': 0.05}.get(key, 0)])
    eye = camera(long * math.cos(turn) / share, middle + away * 40, middle)
    eye.rotation_euler.rotate_axis('Z', -math.atan(math.tan(turn) * math.sin(rise)))  # the body lies level
    finish(take(), WIDTH, HEIGHT, game('images/cannon.png' if key == 'cannon' else 'images/models/%s.png' % key), 0.3)
