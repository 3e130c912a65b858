"""Where snow will lie on an airfield's roofs. The picture itself tells the game, in its opacity: 255 is bare, the seven
steps below it are snow from sunlit to shaded. Nobody sees a roof that lets a fortieth of the ground through."""

import numpy as np

from airfield.buildings import buildings, fuel
from airfield.plan import PICTURES, PX, to_map
from airfield.site import Site
from common.snow import lying

STEPS = 7


def faces(site, heading):
    """The site's faces as the camera has them; a sheet has two sides."""
    points = np.array(site.points, float)
    points = np.c_[to_map(points[:, :2], heading), points[:, 2]]
    for face, paint in zip(site.faces, site.used):
        corners = points[list(face)]
        yield corners, paint
        yield corners[::-1], paint


def marked(picture, heading):
    """The finished picture, as bytes, with its marks."""
    site = Site({})
    buildings(site)
    fuel(site)
    cover, light = lying(picture, faces(site, heading), PICTURES[heading][2:], PX)
    opacity = picture[..., 3]
    roof = (cover > 0.5) & (opacity > 200)
    step = 1 + np.round((STEPS - 1) * (1 - light))
    opacity = np.where(roof, 255 - step, np.where(opacity >= 255 - STEPS, 255, opacity))
    return np.dstack([picture[..., :3], opacity]).astype(np.uint8)
