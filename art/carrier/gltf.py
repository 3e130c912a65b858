"""Writes a glTF binary from painted faces: one mesh, one part for each material with its own JPEG."""

import json
import struct

import numpy as np

FLOAT, SHORT, LONG, CORNERS, INDICES, LINEAR, CLAMP = 5126, 5123, 5125, 34962, 34963, 9729, 33071


class Glb:
    """Textures are read without mip levels: they are as fine as the game's picture, and mip levels would blur the
    markings in the slanted view."""

    def __init__(self, name):
        self.blob = bytearray()
        self.doc = {
            'asset': {'version': '2.0'},
            'scene': 0,
            'scenes': [{'nodes': [0]}],
            'nodes': [{'mesh': 0, 'name': name}],
            'meshes': [{'primitives': []}],
            'samplers': [{'magFilter': LINEAR, 'minFilter': LINEAR, 'wrapS': CLAMP, 'wrapT': CLAMP}],
            **{k: [] for k in ('materials', 'images', 'textures', 'accessors', 'bufferViews')},
        }

    def view(self, data, **more):
        """Adds bytes and returns the number of their view."""
        self.blob += bytes(-len(self.blob) % 4)
        self.doc['bufferViews'].append({'buffer': 0, 'byteOffset': len(self.blob), 'byteLength': len(data), **more})
        self.blob += data
        return len(self.doc['bufferViews']) - 1

    def values(self, a, kind, code, target, **more):
        """Adds an array and returns the number of its accessor."""
        self.doc['accessors'].append(
            {
                'bufferView': self.view(a.tobytes(), target=target),
                'componentType': code,
                'count': len(a),
                'type': kind,
                **more,
            }
        )
        return len(self.doc['accessors']) - 1

    def material(self, name, roughness, jpeg):
        d = self.doc
        d['images'].append({'bufferView': self.view(jpeg), 'mimeType': 'image/jpeg'})
        d['textures'].append({'sampler': 0, 'source': len(d['images']) - 1})
        surface = {
            'baseColorTexture': {'index': len(d['textures']) - 1},
            'metallicFactor': 0,
            'roughnessFactor': roughness,
        }
        d['materials'].append({'name': name, 'doubleSided': True, 'pbrMetallicRoughness': surface})
        return len(d['materials']) - 1

    def part(self, material, points, normals, coords, counts):
        """Faces one after the other: their corners, normals and texture coordinates, and how many corners each has."""
        p, n, t = (np.ascontiguousarray(a, np.float32) for a in (points, normals, coords))
        starts = np.cumsum([0] + list(counts))
        index = np.array([(o, o + i, o + i + 1) for o, k in zip(starts, counts) for i in range(1, k - 1)]).ravel()
        short = len(p) < 65536
        corners = {
            'POSITION': self.values(p, 'VEC3', FLOAT, CORNERS, min=p.min(0).tolist(), max=p.max(0).tolist()),
            'NORMAL': self.values(n, 'VEC3', FLOAT, CORNERS),
            'TEXCOORD_0': self.values(t, 'VEC2', FLOAT, CORNERS),
        }
        indices = self.values(
            index.astype(np.uint16 if short else np.uint32), 'SCALAR', SHORT if short else LONG, INDICES
        )
        self.doc['meshes'][0]['primitives'].append({'attributes': corners, 'indices': indices, 'material': material})

    def save(self, path):
        self.blob += bytes(-len(self.blob) % 4)
        head = json.dumps({**self.doc, 'buffers': [{'byteLength': len(self.blob)}]}, separators=(',', ':')).encode()
        head += b' ' * (-len(head) % 4)
        with open(path, 'wb') as f:
            f.write(struct.pack('<4sII', b'glTF', 2, 28 + len(head) + len(self.blob)))
            f.write(struct.pack('<I4s', len(head), b'JSON') + head)
            f.write(struct.pack('<I4s', len(self.blob), b'BIN\0') + self.blob)
