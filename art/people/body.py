"""People's bodies: the base mesh with its shape targets and bones (people/data), shaped and posed.

Units are decimetres; the face looks towards -y, z runs up. Everybody's eyes come to the same place.
"""

from pathlib import Path

import numpy as np
from scipy.spatial.transform import Rotation

DATA = dict(np.load(Path(__file__).parent / 'data/people.npz', allow_pickle=False))
FACES, GROUPS, WEIGHTS = DATA['f'], DATA['g'], DATA['wt'].astype(float)
TARGETS = {name: i for i, name in enumerate(DATA['tn'])}
JOINTS = dict(zip(DATA['jn'], DATA['ji']))
BONES = {name: i for i, name in enumerate(DATA['bones'])}
EYES = np.unique(FACES[np.char.endswith(GROUPS, '-eye')])
RIGID = np.unique(FACES[GROUPS != 'body'])  # eyes, lashes, teeth and tongue turn wholly with the head
EYE_PLACE = (-1.245, 7.284)  # y and z

OPPOSITES = (('decr', 'incr'), ('down', 'up'), ('in', 'out'), ('backward', 'forward'), ('concave', 'convex'))
KEPT = ('r-', 'asym', 'head-trans', 'head-age', 'neck', 'measure', 'head-scale', 'l-ear')  # no chance steps here


def upright(points):
    """The file's axes turned into Blender's."""
    return np.stack([points[:, 0], -points[:, 2], points[:, 1]], 1)


REST = upright(DATA['v'].astype(float))


def both_sides(name):
    """'*cheek…' stands for l-cheek… and r-cheek…, 'eyeWideLR' for eyeWideLeft and eyeWideRight."""
    if name[0] == '*':
        return [side + name[1:] for side in ('l-', 'r-')]
    return [name.replace('LR', side) for side in ('Left', 'Right')] if 'LR' in name else [name]


def stretch(points, name, amount):
    """Moves the file's points along a shape target."""
    for target in both_sides(name):
        if target in TARGETS:
            start, end = DATA['ts'][TARGETS[target] :][:2]
            points[DATA['ti'][start:end]] += amount * DATA['td'][start:end].astype(float)


def build(points, sex, old, race, muscle, weight):
    """The general figure: shares of the targets for age, race, muscle and weight."""
    muscles = (('averagemuscle', 1 - muscle), ('maxmuscle', muscle))
    weights = (('averageweight', 1 - abs(weight)), ('maxweight', max(weight, 0)), ('minweight', max(-weight, 0)))
    for age, aged in (('young', 1 - old), ('old', old)):
        for people, share in zip(('caucasian', 'african', 'asian'), race):
            stretch(points, '%s-%s-%s' % (people, sex, age), aged * share)
        for strength, strong in muscles:
            for size, heavy in weights:
                stretch(points, 'universal-%s-%s-%s-%s' % (sex, age, strength, size), aged * strong * heavy)


def own_face(points, rng, vary):
    """A face of one's own: small chance steps along the paired targets, and a little unevenness."""
    for name in sorted(TARGETS):
        for less, more in OPPOSITES:
            opposite = name.removesuffix(less) + more
            paired = name.endswith('-' + less) and opposite in TARGETS
            if paired and not name.startswith(KEPT) and 'units' not in name and 'trans' not in name:
                amount = rng.normal() * vary * (0.5 if 'eye' in name else 1)
                target = name if amount < 0 else opposite
                stretch(points, '*' + target[2:] if target.startswith('l-') else target, abs(amount))
    for name in sorted(TARGETS):
        if name.startswith('asym') and rng.random() < 0.5:
            stretch(points, name, abs(rng.normal()) * 0.06)


def shape(sex='male', old=0.2, race=(1, 0, 0), muscle=0.3, weight=0.0, seed=0, vary=0.25, face=None):
    """A body's points, standing with its arms out. `face` adds targets by hand."""
    points = DATA['v'].astype(float).copy()
    build(points, sex, old, race, muscle, weight)
    own_face(points, np.random.default_rng(seed), vary)
    for name, amount in {'eyeWideLR': 0.22 if sex == 'male' else 0.08, **(face or {})}.items():
        stretch(points, name, amount)
    points = upright(points)
    _, y, z = points[EYES].mean(0)
    return points + [0, EYE_PLACE[0] - y, EYE_PLACE[1] - z]


def joint(points, name):
    return points[JOINTS[name]].mean(0)


def rotation(nod, tilt, turn):
    """Degrees about x, y and z, one after the other."""
    return Rotation.from_euler('xyz', (nod, tilt, turn), degrees=True).as_matrix()


def frame(at, turn=(0, 0, 0)):
    """A place and its turn as one matrix."""
    matrix = np.eye(4)
    matrix[:3, :3], matrix[:3, 3] = rotation(*turn), at
    return matrix


def moved(points, matrix):
    return points @ matrix[:3, :3].T + matrix[:3, 3]


def bent(points, rest, centre, turn, share):
    """Each point turned about a centre by its share of the movement."""
    return points + share[:, None] * ((rest - centre) @ turn.T + centre - rest)


def pose(rest, turn=(0, 0, 0)):
    """Lets the arms hang and turns the head by degrees, the neck taking part; also gives the head's whole movement."""
    points = rest.copy()
    for side, way in (('l', 1), ('r', -1)):
        arm = [i for name, i in BONES.items() if name.endswith('_' + side) and not name.startswith('clavicle')]
        share = WEIGHTS[:, arm].sum(1)
        points = bent(points, rest, joint(rest, side + '-shoulder'), rotation(0, way * 42, 0), share)
    neck, head = joint(rest, 'neck'), joint(rest, 'head')
    below, above = rotation(*np.multiply(turn, 0.45)), rotation(*np.multiply(turn, 0.55))
    with_head = WEIGHTS[:, BONES['head']].copy()
    with_neck = WEIGHTS[:, BONES['neck_01']] + with_head
    with_head[RIGID] = with_neck[RIGID] = 1
    points = bent(points, points, head, above, with_head)
    points = bent(points, points, neck, below, with_neck)
    movement = np.eye(4)
    movement[:3, :3], movement[:3, 3] = below @ above, below @ (head - above @ head - neck) + neck
    return points, movement
