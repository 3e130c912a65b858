"""The 24 town building types, each built to its width along the street, its depth and its height in metres."""

from common.model import Model
from town.houses import auto_garage, brownstone, corner_shop, corner_tenement, diner, shop_row, tenement, walkup
from town.huts import boat_shed, shack, tavern, warehouse, watchtower
from town.landmarks import church, fire_station, school, theater
from town.plan import SIZES
from town.towers import (
    bank,
    department_store,
    office_tower,
    parking_garage,
    postwar_slab,
    prewar_apartment,
    setback_tower,
)

BUILDERS = dict(
    office_tower=office_tower,
    setback_tower=setback_tower,
    postwar_slab=postwar_slab,
    prewar_apartment=prewar_apartment,
    department_store=department_store,
    bank=bank,
    parking_garage=parking_garage,
    tenement=tenement,
    corner_tenement=corner_tenement,
    walkup=walkup,
    brownstone=brownstone,
    corner_shop=corner_shop,
    shop_row=shop_row,
    diner=diner,
    auto_garage=auto_garage,
    church=church,
    school=school,
    fire_station=fire_station,
    theater=theater,
    shack=shack,
    tavern=tavern,
    warehouse=warehouse,
    boat_shed=boat_shed,
    watchtower=watchtower,
)


def town_building(key):
    """The model of a building type."""
    m = Model(sum(map(ord, key)))
    BUILDERS[key](m, *SIZES[key])
    return m
