"""How somebody looks: colours from 0 to 1, linear; shares from 0, none, to about 1."""

from collections.abc import Callable
from dataclasses import dataclass, field


@dataclass
class Looks:
    shape: dict  # see body.shape
    skin: tuple
    iris: tuple
    hair: tuple
    lips: tuple = None  # multiplies the skin's colour
    red: float = 1.0  # cheeks, nose and ears
    wrinkles: float = 0.0
    stubble: float = 0.0  # a shaven beard's grey
    under_beard: float = 0.0  # how dark the skin is below a grown one
    scalp: float = 0.6  # how dark the skin is below the hair
    brows: dict = field(default_factory=dict)  # thick, arch: multiples; up: decimetres
    lashes: float = 1.0  # their thickness
    dirt: Callable = None  # paints over the skin's colours


def man(old, seed, **more):
    return dict(sex='male', old=old, seed=seed, **more)


def woman(old, seed, **more):
    return dict(sex='female', old=old, seed=seed, **more)
