"""Makes the game's pictures: `npm run art -- SHEET` (see README.md)."""

import argparse
import importlib
import os
import shutil
import time

# Each folder holds one subject and makes these sheets
SUBJECTS = {
    'aircraft': """q71 q71-gear q71-pitch q71-mv fighter fighter-pitch interceptor interceptor-pitch mq25 fq42
        fq42-pitch drone heli""",
    'airfield': 'airport-305 airport-35 airport-95 airport-125 airport-215 airport-275',
    'bridges': 'bridges bridges-winter',
    'carrier': 'carrier',
    'cockpit': 'cockpit',
    'compounds': 'compound compound-winter vehicle',
    'desk': 'desk',
    'effects': 'fx',
    'ground': 'sea land grain',
    'hulls': 'ship boat tank turret tank-wreck',
    'parachute': 'parachute',
    'portraits': 'e_jeep e_apc e_gun_truck e_supply_truck e_sam_truck e_sam_site e_tank',
    'menus': 'controller icon',
    'people': """sabre skipper intel hatch halm kaval voice_of_varossa magic daver paddles tower jolly
        survivor""",
    'title': 'title',
    'rooms': """ship_day field_ops_morning field_ops_noon field_ops_dusk field_crew_day field_crew_evening
        field_crew_night""",
    'town': 'palm town town-winter',
    'weapons': 'weapons aim9x aim120d jatm mk82 mk84 sdb gbu12 gbu31 agm88 jassm mako cbu105 jagm aesm cannon',
    'wrecks': 'sea-wreck fighter-wreck',
    'world': 'world every-compound',
}


def arguments():
    parser = argparse.ArgumentParser(prog='npm run art --', description=__doc__)
    parser.add_argument('sheet', nargs='*', help='what to make; nothing lists all names')
    parser.add_argument('--draft', action='store_true', help='few frames and little light, to see whether it is right')
    parser.add_argument('--threads', default='4', help='processor threads (4)')
    parser.add_argument('--keep', action='store_true', help="put the finished files into the game's folder")
    return parser.parse_args()


def start_blender(threads):
    """Blender starts a worker for every processor that it sees, and idle workers spin: it may see only `threads`."""
    processors = os.sched_getaffinity(0) if hasattr(os, 'sched_getaffinity') else ()
    if processors:
        os.sched_setaffinity(0, sorted(processors)[:threads])
    import bpy  # noqa: F401  brings Blender's other modules with it

    if processors:
        os.sched_setaffinity(0, processors)


def main():
    given = arguments()
    if not given.sheet:
        for subject, names in SUBJECTS.items():
            print('%-10s %s' % (subject, ' '.join(names.split())))
        return
    os.environ['ART_THREADS'] = given.threads
    if given.draft:
        os.environ['ART_DRAFT'] = 'yes'
    start_blender(int(given.threads))

    from common import settings  # reads what was set above
    from common.contact import contact_sheet

    for sheet in given.sheet:
        subject = next((s for s, names in SUBJECTS.items() if sheet in names.split()), None)
        if not subject:
            raise SystemExit('There is no sheet called %s. Without a name, all are listed.' % sheet)
        start = time.time()
        settings.made.clear()
        importlib.import_module(subject + '.make').make(sheet)
        print('%s: %d s' % (sheet, time.time() - start))
        if not settings.made:  # only a picture to look at
            continue
        print('files in %s' % settings.made[0].parent)
        look = settings.folder('contact') / (sheet + '.png')
        if contact_sheet(settings.made, look):
            print('to look at: %s' % look)
        if given.keep and not given.draft:
            for file in settings.made:
                shutil.copy(file, settings.GAME / file.relative_to(settings.OUT / 'game'))


if __name__ == '__main__':
    main()
