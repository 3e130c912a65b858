"""Every effect set: how its frames are made, their size, scale and rate."""

from collections.abc import Callable
from dataclasses import dataclass

from effects.blasts import LARGE, MEDIUM, SMALL, air_burst, ground_burst, water_burst
from effects.craters import crater
from effects.smoke import fire_loop, smoke_puff, whiten
from effects.volume import Grid, picture


@dataclass
class Set:
    """A frame shows size / px_per_unit model units; the game sees only pixels a metre."""

    size: tuple  # full frame, px
    anchor: tuple  # the blast's point on the ground, px
    px_per_unit: float
    metres: float  # metres a model unit
    frames: int
    fps: float
    make: Callable  # (set, frame number) -> colour and opacity, 0 to 1

    @property
    def px_per_metre(self):
        return self.px_per_unit / self.metres

    def grid(self):
        return Grid(self.size, self.anchor, self.px_per_unit)


def played(cloud):
    """A flipbook that runs once: `cloud` of the share of its time."""
    return lambda s, k: picture(cloud((k + 0.6) / s.frames), s.grid())


def burst(kind):
    return played(lambda t: ground_burst(kind, t))


SETS = {
    'exp_small': Set((208, 192), (96, 132), 8.0, 0.95, 48, 30, burst(SMALL)),
    'exp_medium': Set((320, 288), (144, 192), 10.0, 1.35, 64, 28, burst(MEDIUM)),
    'exp_large': Set((420, 382), (176, 266), 11.0, 1.9, 80, 26, burst(LARGE)),
    'exp_air': Set((256, 256), (128, 128), 9.5, 1.3, 56, 30, played(air_burst)),
    'exp_water': Set((288, 352), (128, 280), 15.0, 2.1, 80, 28, played(water_burst)),
    'fire_loop': Set((128, 160), (64, 140), 19.0, 1.2, 48, 24, lambda s, k: picture(fire_loop(k / s.frames), s.grid())),
    'smoke_puffs': Set((160, 160), (80, 80), 70.0, 1.0, 64, 1, lambda s, k: whiten(picture(smoke_puff(k), s.grid()))),
    'craters': Set((256, 256), (128, 128), 80.0, 6.0, 16, 1, lambda s, k: crater(k, s.size[0])),
}
