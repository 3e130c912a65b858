"""Blender's scene: meshes, materials, the game's camera, sun and sky, and the settings of a render."""

import math

import bmesh
import bpy
from mathutils import Matrix, Vector

from common.settings import THREADS
from common.view import ELEVATION, to_sun


def reset():
    """An empty scene that Cycles renders on the processor."""
    bpy.ops.wm.read_factory_settings(use_empty=True)
    scene = bpy.context.scene
    scene.render.engine, scene.cycles.device = 'CYCLES', 'CPU'
    scene.world = bpy.data.worlds.new('sky')
    scene.world.use_nodes = True
    return scene


def add(name, data=None):
    """Puts a mesh, curve, light, camera, or nothing at all, into the scene as an object."""
    thing = bpy.data.objects.new(name, data)
    bpy.context.scene.collection.objects.link(thing)
    return thing


def mesh(name, points, faces, material=None, smooth=35):
    """An object from points and faces; edges sharper than `smooth` degrees stay sharp."""
    data = bpy.data.meshes.new(name)
    data.from_pydata([tuple(p) for p in points], [], [tuple(f) for f in faces])
    data.validate()
    data.update()
    data['smooth'] = float(smooth)
    sharpen(data)
    if material:
        data.materials.append(material)
    return add(name, data)


def sharpen(data):
    """Rounds the shading over every edge that is blunter than the mesh's own angle."""
    if data['smooth']:
        data.shade_smooth()
        data.set_sharp_from_angle(angle=math.radians(data['smooth']))


def flat(name, material=None, half=400, z=0.0):
    """A level square about the origin: ground, sea, or what catches shadows."""
    corners = [(-half, -half, z), (half, -half, z), (half, half, z), (-half, half, z)]
    return mesh(name, corners, [(0, 1, 2, 3)], material, smooth=0)


def grid_faces(rows, across, closed=False, first=0):
    """Faces of a grid of rows; closed joins each row's ends."""
    faces = []
    for i in range(rows - 1):
        for j in range(across if closed else across - 1):
            a, b = first + i * across + j, first + i * across + (j + 1) % across
            faces.append((a, b, b + across, a + across))
    return faces


def fix_normals(thing):
    """Joins doubled points and turns all faces outwards."""
    work = bmesh.new()
    work.from_mesh(thing.data)
    bmesh.ops.remove_doubles(work, verts=work.verts, dist=1e-5)
    bmesh.ops.recalc_face_normals(work, faces=work.faces)
    work.to_mesh(thing.data)
    work.free()
    sharpen(thing.data)


def principled(name, color=(0.5, 0.5, 0.5), rough=0.5, metal=0.0, **more):
    """A plain material; `more` sets other inputs by their names, with _ for spaces."""
    m = bpy.data.materials.new(name)
    m.use_nodes = True
    surface = m.node_tree.nodes['Principled BSDF']
    surface.inputs['Base Color'].default_value = (*color, 1)
    surface.inputs['Roughness'].default_value, surface.inputs['Metallic'].default_value = rough, metal
    for key, value in more.items():
        surface.inputs[key.replace('_', ' ')].default_value = value
    return m


def textured(name, path, rough=0.8, glow=0.0):
    """A material that shows a picture by the mesh's own coordinates; it may shine by itself."""
    m = principled(name, (0.01, 0.01, 0.01), rough)
    surface, texture = m.node_tree.nodes['Principled BSDF'], m.node_tree.nodes.new('ShaderNodeTexImage')
    texture.image = bpy.data.images.load(path)
    surface.inputs['Emission Strength'].default_value = glow
    m.node_tree.links.new(texture.outputs[0], surface.inputs['Emission Color' if glow else 'Base Color'])
    return m


def glowing(name, color, strength):
    return principled(name, (0.01, 0.01, 0.01), 0.5, Emission_Color=(*color, 1), Emission_Strength=strength)


def sky(scene, zenith=(0.26, 0.38, 0.60), horizon=(0.85, 0.88, 0.92), below=(0.26, 0.25, 0.20), strength=1.0):
    """Light from all round. It must be strong: the sun stands behind things, and the sides that one sees are in shade."""
    tree = scene.world.node_tree
    tree.nodes.clear()
    place, split, share, ramp, back, out = (
        tree.nodes.new('ShaderNode' + kind)
        for kind in ('TexCoord', 'SeparateXYZ', 'MapRange', 'ValToRGB', 'Background', 'OutputWorld')
    )
    share.inputs['From Min'].default_value = -1
    stops = ramp.color_ramp.elements
    stops[0].color, stops[1].color = (*below, 1), (*zenith, 1)
    for at, color in ((0.47, below), (0.53, horizon)):
        stops.new(at).color = (*color, 1)
    back.inputs[1].default_value = strength
    for a, i, b, j in (
        (place, 'Generated', split, 0),
        (split, 'Z', share, 'Value'),
        (share, 0, ramp, 0),
        (ramp, 0, back, 0),
        (back, 0, out, 0),
    ):
        tree.links.new(a.outputs[i], b.inputs[j])


def sun(height, strength, soft=2.0, color=(1, 0.95, 0.87)):
    """The game's sun, `height` degrees above the horizon; `soft` widens it, which softens every shadow's edge."""
    light = bpy.data.lights.new('sun', 'SUN')
    light.energy, light.angle, light.color = strength, math.radians(soft), color
    thing = add('sun', light)
    thing.rotation_euler = Vector(to_sun(height)).to_track_quat('Z', 'Y').to_euler()
    return thing


def game_camera(metres, distance=60):
    """Looks north and down without perspective; the longer side of the picture shows so many metres."""
    data = bpy.data.cameras.new('camera')
    data.type, data.ortho_scale, data.clip_end = 'ORTHO', metres, 10 * distance
    camera = add('camera', data)
    camera.location = (0, -math.cos(ELEVATION) * distance, math.sin(ELEVATION) * distance)
    camera.rotation_euler = (math.pi / 2 - ELEVATION, 0, 0)
    bpy.context.scene.camera = camera
    return camera


def aim(camera, size, anchor, scale, distance=300):
    """Frames so many pixels at `scale` pixels a metre, with the origin on the anchor pixel."""
    (width, height), (x, y) = size, anchor
    camera.data.ortho_scale = max(width, height) / scale
    tilt = Matrix.Rotation(math.pi / 2 - ELEVATION, 3, 'X')
    camera.location = tilt @ Vector(((width / 2 - x) / scale, (y - height / 2) / scale, distance))


def quality(scene, width, height, samples, clear=True, denoise=False, look=('Standard', 'None', 0.0)):
    """Small frames do without the denoiser: at twice their size it costs more than it saves."""
    render, cycles, film = scene.render, scene.cycles, scene.view_settings
    render.resolution_x, render.resolution_y, render.resolution_percentage = width, height, 100
    render.film_transparent, render.use_persistent_data = clear, True
    render.image_settings.file_format, render.image_settings.compression = 'PNG', 15
    render.image_settings.color_mode = 'RGBA' if clear else 'RGB'
    render.threads_mode, render.threads = 'FIXED', THREADS
    cycles.samples, cycles.use_adaptive_sampling = samples, False
    cycles.use_denoising, cycles.denoiser = denoise, 'OPENIMAGEDENOISE'
    cycles.max_bounces, cycles.diffuse_bounces, cycles.glossy_bounces = 4, 2, 2
    cycles.sample_clamp_indirect, cycles.blur_glossy = 3, 1
    cycles.caustics_reflective = cycles.caustics_refractive = False
    film.view_transform, film.look, film.exposure = look


def shoot(scene, path):
    scene.render.filepath = str(path)
    bpy.ops.render.render(write_still=True)
