"""People's bodies: the base mesh with its shape targets and bones (people/data), shaped and posed.

Units are decimetres; the face looks towards -y, z runs up. Everybody's eyes come to the same place.
"""

from pathlib import Path

import bpy
import numpy as np

D = dict(np.load(Path(__file__).parent / 'data/people.npz', allow_pickle=False))
D['eyes'] = np.unique(D['f'][np.char.endswith(D['g'], '-eye')])
D['head_part'] = np.unique(D['f'][D['g'] != 'body'])
NAMES = {n: i for i, n in enumerate(D['tn'])}
JOINT = dict(zip(D['jn'], D['ji']))
BONE = {name: i for i, name in enumerate(D['bones'])}


def upright(v):
    """The file's axes turned into Blender's."""
    return np.stack([v[:, 0], -v[:, 2], v[:, 1]], 1)


REST = upright(D['v'].astype(float))


def add(v, name, w):
    for n in (
        [name.replace('*', 'l-', 1), name.replace('*', 'r-', 1)]
        if name[0] == '*'
        else [name.replace('LR', 'Left'), name.replace('LR', 'Right')]
        if 'LR' in name
        else [name]
    ):
        if n not in NAMES:
            continue
        i = NAMES[n]
        a, b = D['ts'][i : i + 2]
        v[D['ti'][a:b]] += w * D['td'][a:b].astype(float)


def shape(sex='male', old=0.2, race=(1, 0, 0), muscle=0.3, weight=0.0, seed=0, vary=0.25, **kw):
    v = D['v'].astype(float).copy()
    for age, wa in (('young', 1 - old), ('old', old)):
        for r, wr in zip(('caucasian', 'african', 'asian'), race):
            if wa * wr > 0:
                add(v, '%s-%s-%s' % (r, sex, age), wa * wr)
        for m, wm in (('averagemuscle', 1 - muscle), ('maxmuscle', muscle)):
            for k, wk in (
                ('averageweight', 1 - abs(weight)),
                ('maxweight', max(weight, 0)),
                ('minweight', max(-weight, 0)),
            ):
                if wa * wm * wk > 0:
                    add(v, 'universal-%s-%s-%s-%s' % (sex, age, m, k), wa * wm * wk)
    rng = np.random.default_rng(seed)
    opp = (('decr', 'incr'), ('down', 'up'), ('in', 'out'), ('backward', 'forward'), ('concave', 'convex'))
    for n in sorted(NAMES):  # a face of one's own: small random steps along the paired targets
        for a, b in opp:
            if (
                n.endswith('-' + a)
                and n[: -len(a)] + b in NAMES
                and not n.startswith(('r-', 'asym', 'head-trans', 'head-age', 'neck', 'measure', 'head-scale', 'l-ear'))
                and 'units' not in n
                and 'trans' not in n
            ):
                w = rng.normal() * vary * (0.5 if 'eye' in n else 1)
                m = n if w < 0 else n[: -len(a)] + b
                add(v, '*' + m[2:] if m.startswith('l-') else m, abs(w))
    for n in sorted(NAMES):
        if n.startswith('asym') and rng.random() < 0.5:
            add(v, n, abs(rng.normal()) * 0.06)
    for n, w in {'eyeWideLR': 0.22 if sex == 'male' else 0.08, **kw.get('face', {})}.items():
        add(v, n, w)
    v = upright(v)
    e = v[D['eyes']].mean(0)
    return v + [0, -1.245 - e[1], 7.284 - e[2]]  # everybody's eyes at one place


def joint(v, n):
    return v[JOINT[n]].mean(0)


def rotation(rx, ry, rz):  # degrees: nod, tilt, turn
    a, b, c = np.radians([rx, ry, rz])
    X = np.array([[1, 0, 0], [0, np.cos(a), -np.sin(a)], [0, np.sin(a), np.cos(a)]])
    Y = np.array([[np.cos(b), 0, np.sin(b)], [0, 1, 0], [-np.sin(b), 0, np.cos(b)]])
    Z = np.array([[np.cos(c), -np.sin(c), 0], [np.sin(c), np.cos(c), 0], [0, 0, 1]])
    return Z @ Y @ X


def pose(v, turn=(0, 0, 0), arms=42):
    W = D['wt'].astype(float)
    out = v.copy()

    def bend(v0, bones, R, c):
        w = sum(W[:, BONE[b]] for b in bones)[:, None]
        return v0 + w * ((v0 - c) @ R.T + c - v0)

    for s, k in ((1, 'l'), (-1, 'r')):
        bs = [b for b in BONE if b.endswith('_' + k) and not b.startswith('clavicle')]
        out = bend(out, bs, rotation(0, s * arms, 0), joint(v, k + '-shoulder'))
    n, h = joint(v, 'neck'), joint(v, 'head')
    t = np.array(turn, float)
    R1, R2 = rotation(*(t * 0.45)), rotation(*(t * 0.55))
    hw = W[:, BONE['head']][:, None]
    nw = W[:, BONE['neck_01']][:, None] + hw
    hw[D['head_part']] = 1
    nw[D['head_part']] = 1
    a = out + hw * ((out - h) @ R2.T + h - out)
    a = a + nw * ((a - n) @ R1.T + n - a)
    M = np.eye(4)
    M[:3, :3] = R1 @ R2
    M[:3, 3] = R1 @ (h - R2 @ h - n) + n
    return a, M


def mesh(name, v, f, mat=None, attrs=None, smooth=True):
    me = bpy.data.meshes.new(name)
    v = np.asarray(v, np.float32)
    f = np.asarray(f, np.int32)
    k = f.shape[1]
    me.vertices.add(len(v))
    me.vertices.foreach_set('co', v.ravel())
    me.loops.add(f.size)
    me.loops.foreach_set('vertex_index', f.ravel())
    me.polygons.add(len(f))
    me.polygons.foreach_set('loop_start', np.arange(0, f.size, k, dtype=np.int32))
    me.polygons.foreach_set('loop_total', np.full(len(f), k, np.int32))
    me.polygons.foreach_set('use_smooth', np.full(len(f), smooth))
    me.update(calc_edges=True)
    for n, c in (attrs or {}).items():
        if c.ndim == 1:
            me.attributes.new(n, 'FLOAT', 'POINT').data.foreach_set('value', c.astype(np.float32))
        else:
            me.attributes.new(n, 'FLOAT_COLOR', 'POINT').data.foreach_set(
                'color', np.concatenate([c, np.ones((len(c), 1))], 1).astype(np.float32).ravel()
            )
    if mat:
        me.materials.append(mat)
    o = bpy.data.objects.new(name, me)
    bpy.context.scene.collection.objects.link(o)
    return o


def subdivide(v, f, level):  # returns the finer points and faces; same faces in -> same order out
    o = mesh('tmp', v, f)
    m = o.modifiers.new('s', 'SUBSURF')
    m.levels = m.render_levels = level
    e = o.evaluated_get(bpy.context.evaluated_depsgraph_get()).to_mesh()
    V = np.empty(len(e.vertices) * 3, np.float32)
    e.vertices.foreach_get('co', V)
    F = np.empty(len(e.polygons) * 4, np.int32)
    e.loops.foreach_get('vertex_index', F)
    bpy.data.objects.remove(o)
    return V.reshape(-1, 3).astype(float), F.reshape(-1, 4)


def part(name, zmin=-99):
    f = D['f'][D['g'] == name] if isinstance(name, str) else D['f'][np.isin(D['g'], name)]
    f = f[REST[f, 2].min(1) > zmin]
    u, i = np.unique(f, return_inverse=True)
    return u, i.reshape(-1, 4)


def unit(v):
    return v / np.maximum(np.linalg.norm(v, axis=-1, keepdims=True), 1e-9)


def normals(v, f):
    a = np.cross(v[f[:, 2]] - v[f[:, 0]], v[f[:, 3]] - v[f[:, 1]])
    n = np.zeros_like(v)
    [np.add.at(n, f[:, i], a) for i in range(4)]
    return unit(n)
