"""The rooms in which the squadron talks between sorties: the carrier's ready room, and an airfield's operations room and
crew room at three times of day each. The game draws its live map on their surfaces."""

from rooms import crew, operations, ship
from rooms.photograph import photograph
from rooms.sample_maps import draw_samples

ROOMS = dict(
    ship_day=(ship.build, 'day'),
    field_ops_morning=(operations.build, 'morning'),
    field_ops_noon=(operations.build, 'noon'),
    field_ops_dusk=(operations.build, 'dusk'),
    field_crew_day=(crew.build, 'day'),
    field_crew_evening=(crew.build, 'evening'),
    field_crew_night=(crew.build, 'night'),
)


def make(key):
    build, hour = ROOMS[key]
    draw_samples()
    scene, surfaces, look = build(hour)
    photograph(key, scene, surfaces, **look)
