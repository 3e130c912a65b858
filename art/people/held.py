"""Things before the face or in the hand: breathing mask, studio microphone, survival radio."""

import numpy as np
from scipy.spatial.transform import Rotation

from common.sculpt import box, cut, egg, join, rod, shared
from people.body import BONES, WEIGHTS, frame, joint, moved
from people.clothes import sculpted
from people.materials import cloth, metal, plastic, rubber
from people.meshes import above, grid, mesh, normals, renumbered, subdivide, unit
from people.shapes import curve, folds, xyz

FINGERS = {'index': 2, 'middle': 3, 'ring': 4, 'pinky': 5, 'thumb': 1}  # their joints' numbers
GRIP = (58, 74, 42)  # degrees at a finger's three joints round something as thick as a radio
THUMB = (8, 22, 20)


def hanging_mask(wear, at, turn, hose_to):
    """A breathing mask that hangs open beside the face, its hose running down through some points."""

    def cup(p):
        nose = egg(p, (0, -0.08, 0.30), (0.17, 0.24, 0.30))
        face = join(egg(p, (0, 0, 0), (0.36, 0.34, 0.44)), nose, 0.16)
        face = join(face, rod(p, (0, -0.18, -0.10), (0, -0.48, -0.16), 0.18, 0.17), 0.06)
        return cut(join(face, egg(p, (0, -0.05, -0.35), (0.22, 0.22, 0.18)), 0.1), inside(p), 0.04)

    def inside(p):
        return egg(p, (0, 0.26, 0.02), (0.30, 0.30, 0.40))

    black, place = rubber(), wear.head @ frame(at, turn)
    sculpted('mask', cup, (-0.6, -0.7, -0.7), (0.6, 0.5, 0.8), 0.02, black, place)
    start = moved(np.array([(0, -0.42, -0.2), (0, -0.62, -0.45)]), place)
    hose([*start, *hose_to], black)


def hose(points, material, sides=18):
    """A ribbed rubber hose."""
    line = curve(points, 40)
    far = np.concatenate([[0], np.cumsum(np.linalg.norm(np.diff(line, axis=0), axis=1))])
    along = np.linspace(0, far[-1], int(far[-1] / 0.014))
    line = np.stack([np.interp(along, far, axis) for axis in line.T], 1)
    ahead = unit(np.gradient(line, axis=0))
    side = unit(np.cross(ahead, (0.3, 1, 0.2)))
    turn = (np.arange(sides) / sides * 2 * np.pi)[:, None]
    circle = np.cos(turn) * side[:, None] + np.sin(turn) * np.cross(ahead, side)[:, None]
    ribs = 0.125 + 0.022 * np.sin(along * 2 * np.pi / 0.085)
    skin = (line[:, None] + ribs[:, None, None] * circle).reshape(-1, 3)
    colours = np.tile(material['colour'], (len(skin), 1))
    mesh('hose', skin, grid(len(line), sides, closed=True), material, Col=colours)


def studio_microphone(at):
    """An old broadcaster's: grill, rings and a rib over its head."""

    def drum(p, radius, low, high, soft=0.03):
        x, y, z = xyz(p)
        return shared(np.hypot(x, y) - radius, np.maximum(low - z, z - high), soft)

    def grill(p):
        x, y, z = xyz(p)
        body = join(drum(p, 0.30, -0.05, 0.50, 0.10), egg(p, (0, 0, 0.50), (0.30, 0.30, 0.20)), 0.05)
        upright = (np.cos(np.arctan2(x, y) * 28) > 0.2) & (z < 0.48)
        return body + 0.010 * upright + 0.010 * (np.cos(z * 95) > 0.3)

    def rings(p):
        return np.minimum.reduce(
            [drum(p, 0.325, low, high, 0.015) for low, high in ((-0.09, -0.03), (0.20, 0.24), (0.475, 0.515))]
        )

    def rib(p):
        x, y, z = xyz(p - (0, 0, 0.46))
        return shared(np.abs(np.hypot(x, z) - 0.30) - 0.02, np.maximum(np.abs(y) - 0.045, -z), 0.01)

    def stand(p):
        return np.minimum(drum(p, 0.27, -0.95, -0.09, 0.05), drum(p, 0.10, -2.2, -0.9))

    place, chrome, dark = frame(at, (12, 0, 0)), metal((0.50, 0.49, 0.46), 0.22), metal((0.12, 0.12, 0.125), 0.4)
    sculpted('grill', grill, (-0.4, -0.4, -0.1), (0.4, 0.4, 0.8), 0.0095, dark, place, even=1)
    sculpted('rings', rings, (-0.4, -0.4, -0.2), (0.4, 0.4, 0.6), 0.012, chrome, place)
    sculpted('rib', rib, (-0.4, -0.2, 0.3), (0.4, 0.2, 0.9), 0.012, chrome, place)
    sculpted('stand', stand, (-0.4, -0.4, -2.2), (0.4, 0.4, -0.05), 0.018, chrome, place)


class Hand:
    """The right hand closed in a glove. Its own axes: x along the fingers, y towards the thumb, z off the palm or back."""

    def __init__(self, person):
        self.person = person
        self.wrist = self.joint('hand')
        along = unit(self.joint('finger-3-1') - self.wrist)
        across = self.joint('finger-2-1') - self.joint('finger-5-1')
        across = unit(across - along * (across @ along))
        self.axes = np.stack([along, across, np.cross(along, across)], 1)

    def joint(self, name):
        return joint(self.person.unposed, 'r-' + name)

    def own(self, points):
        return (points - self.wrist) @ self.axes

    def closed(self):
        """How each bone moves as the fingers close, and the palm not at all."""
        palm = -np.sign(self.own(self.joint('finger-1-4'))[2])  # where the thumb's tip is not
        bones = {'hand_r': np.eye(4)}
        for finger, number in FINGERS.items():
            thumb, chain = finger == 'thumb', np.eye(4)
            axis = unit(np.array((-0.5, 0.35, -0.6 * palm) if thumb else (0.0, 1, 0)))
            for i, degrees in enumerate(THUMB if thumb else GRIP):
                at = self.own(self.joint('finger-%d-%d' % (number, i + 1)))
                chain = chain @ turned_about(at, axis, palm * degrees)
                bones['%s_0%d_r' % (finger, i + 1)] = chain
        return bones

    def glove(self):
        """Points and faces in the hand's own axes."""
        rest, points, held = self.own(self.person.unposed), 0, 0
        for bone, movement in self.closed().items():
            share = WEIGHTS[:, BONES[bone], None]
            points, held = points + share * moved(rest, movement), held + share
        ids, faces = above(-99)
        used, faces = renumbered(ids[faces[(held[ids, 0][faces] > 0.35).all(1)]])
        points, faces = subdivide(points[used] / held[used], faces, 2)
        return points + normals(points, faces) * 0.035, faces


def turned_about(at, axis, degrees):
    """A turn about an axis through a point, as a matrix."""
    matrix = np.eye(4)
    matrix[:3, :3] = Rotation.from_rotvec(axis * degrees, degrees=True).as_matrix()
    matrix[:3, 3] = at - matrix[:3, :3] @ at
    return matrix


def survival_radio(wear, at=(0.12, -2.1, 5.74), turn=(90, -30, 8), colour=(0.075, 0.085, 0.055)):
    """Held up to the mouth in a gloved hand; the sleeve leads out of the picture."""
    points, faces = Hand(wear.person).glove()
    grip, fist = points[points[:, 0] > 0.5].mean(0), frame(at, turn)
    fist[:3, 3] -= fist[:3, :3] @ grip
    glove = cloth((0.075, 0.085, 0.06), 0.8, 120, 0.4)
    mesh('glove', moved(points, fist), faces, glove, Col=np.tile(glove['colour'], (len(points), 1)))

    def body(p):
        x, y, _ = xyz(p)
        case = join(box(p, (0, 0, 0), (0.27, 0.74, 0.155), 0.05), box(p, (0, 0.78, 0), (0.22, 0.06, 0.12), 0.04), 0.02)
        slots = (np.cos(x * 60) > 0.4) & (np.abs(y - 0.50) < 0.14) & (np.abs(x) < 0.18)
        return join(case, rod(p, (-0.13, 0.80, 0), (-0.13, 1.00, 0), 0.055), 0.02) - 0.012 * slots

    def stripe(p):
        return np.where(np.abs(p[:, 1:2] - 0.30) < 0.035, (0.45, 0.16, 0.015), tuple(case['colour']))

    def aerial(p):
        return rod(p, (0.14, 0.80, 0), (0.17, 1.75, -0.03), 0.030, 0.018)

    case, place = plastic((0.040, 0.045, 0.036), 0.5, 0.0), fist.copy()
    place[:3, 3] = moved(grip + (-0.08, 0.22, -0.16), fist)  # its long side runs across the palm
    sculpted('radio', body, (-0.4, -0.9, -0.3), (0.4, 1.15, 0.3), 0.014, case, place, paint=stripe)
    sculpted('aerial', aerial, (0, 0.7, -0.1), (0.3, 1.85, 0.1), 0.012, rubber(), place)
    wrist = moved(np.array((-0.02, 0, 0)), fist)
    elbow = wrist + (-1.15, 0.35, -1.5)
    low, high = np.minimum(wrist, elbow) - 0.6, np.maximum(wrist, elbow) + 0.5
    sculpted(
        'sleeve', lambda p: rod(p, wrist, elbow, 0.30, 0.46) - 1.6 * folds(p, 1.4, 3), low, high, 0.028, cloth(colour)
    )
