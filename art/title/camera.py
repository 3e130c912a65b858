"""The title's camera and time: a slow turn over the carrier's deck at dawn, closed after ten seconds.

Places are metres from the ship's middle at the waterline: x to starboard, y forward, z up.
"""

import math

import numpy as np

LOOP = 10.0  # seconds
SPEED = 10.0  # the ship's way in m/s: a whole number of foam tiles a loop
EYE = np.array([-62.0, 100.0, 33.0])
YAW, PITCH, LENS = 129.0, 0.5, 0.98  # degrees clockwise from forward, degrees up, focal length / picture width
SUN_YAW, SUN_UP = 106.0, 2.6
OVERSCAN = 1.06  # the ship's still layers are rendered this much wider than the picture


def direction(yaw, up):
    y, e = math.radians(yaw), math.radians(up)
    return np.array([math.sin(y) * math.cos(e), math.cos(y) * math.cos(e), math.sin(e)])


SUN = direction(SUN_YAW, SUN_UP)


def camera(t):
    """Yaw, pitch (degrees) and focal length at a moment of the loop: whole periods, so that it closes."""
    a = 2 * math.pi * t / LOOP
    return YAW + 0.9 * math.sin(a), PITCH + 0.22 * math.sin(a + 1.1), LENS * (1.018 - 0.018 * math.cos(a))


def axes(yaw, pitch):
    ahead = direction(yaw, pitch)
    right = np.cross(ahead, (0, 0, 1))
    right /= np.linalg.norm(right)
    return np.stack([right, np.cross(right, ahead), ahead])


def rays(width, height, view):
    yaw, pitch, lens = view
    x, y = np.meshgrid((np.arange(width) + 0.5) / width - 0.5, (height / 2 - np.arange(height) - 0.5) / width)
    d = np.stack([x, y, np.full_like(x, lens)], -1) @ axes(yaw, pitch)
    return (d / np.linalg.norm(d, axis=-1, keepdims=True)).astype(np.float32)
