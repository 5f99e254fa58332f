"""Writes a model as .glb: positions, normals, vertex colours, and picture coordinates where a material has a picture.

COLOR_0 holds the linear albedo, its alpha the baked ambient occlusion. The materials carry names; the game knows
roughness, rim and own light of each. Meshes without a material are collision shapes. glTF's axes: y up, -z forward.
"""
import json
import os
import struct

import numpy as np
from mathutils import Matrix

import surface

TURN = Matrix(((1, 0, 0, 0), (0, 0, 1, 0), (0, -1, 0, 0), (0, 0, 0, 1)))   # z up to y up
MATERIALS = os.path.join(os.path.dirname(os.path.abspath(__file__)), '..', '..', 'content', 'materials')


def look(name):
    """The game's own material of that name, which must exist."""
    with open(os.path.join(MATERIALS, name + '.json')) as f:
        return json.load(f)


class Writer:
    def __init__(self):
        self.blob, self.views, self.accessors = bytearray(), [], []
        self.nodes, self.meshes, self.materials, self.known = [], [], [], {}

    def accessor(self, data, kind, target, **more):
        component = {'float32': 5126, 'uint16': 5123, 'uint32': 5125}[data.dtype.name]
        self.blob += b'\0' * (-len(self.blob) % 4)
        self.views.append(dict(buffer=0, byteOffset=len(self.blob), byteLength=data.nbytes, target=target))
        self.blob += data.tobytes()
        self.accessors.append(dict(bufferView=len(self.views) - 1, componentType=component, count=len(data), type=kind, **more))
        return len(self.accessors) - 1

    def material(self, name):
        if name not in [m['name'] for m in self.materials]:
            numbers = look(name).get('numbers', {})
            m = dict(name=name, pbrMetallicRoughness=dict(roughnessFactor=numbers.get('_Roughness', 1), metallicFactor=numbers.get('_Metallic', 0)))
            if look(name).get('cull') == 'None':
                m['doubleSided'] = True
            self.materials.append(m)
        return [m['name'] for m in self.materials].index(name)

    def primitive(self, points, normals, colours, uv, indices, material):
        low, high = points.min(0).tolist(), points.max(0).tolist()
        attributes = dict(POSITION=self.accessor(points, 'VEC3', 34962, min=low, max=high))
        if material:
            attributes['NORMAL'] = self.accessor(normals, 'VEC3', 34962)
            attributes['COLOR_0'] = self.accessor(colours, 'VEC4', 34962, normalized=True)
            if look(material).get('textures'):
                attributes['TEXCOORD_0'] = self.accessor(uv, 'VEC2', 34962)
        small = np.uint16 if len(points) < 65535 else np.uint32
        p = dict(attributes=attributes, indices=self.accessor(indices.astype(small).ravel(), 'SCALAR', 34963))
        return dict(p, material=self.material(material)) if material else p

    def mesh(self, geo):
        if id(geo) not in self.known:
            self.known[id(geo)] = len(self.meshes), geo       # kept alive, or its id might serve a second one
            self.meshes.append(dict(primitives=[self.primitive(*p) for p in split(geo)]))
        return self.known[id(geo)][0]

    def node(self, n):
        out, at = dict(name=n.name), len(self.nodes)
        self.nodes.append(out)
        move, turn, size = (TURN @ n.M @ TURN.inverted()).decompose()
        if move.length > 1e-6:
            out['translation'] = [round(x, 5) for x in move]
        if abs(turn.w) < 1 - 1e-7:
            out['rotation'] = [turn.x, turn.y, turn.z, turn.w]
        if any(abs(x - 1) > 1e-5 for x in size):
            out['scale'] = [round(x, 5) for x in size]
        if n.geo and n.geo.f:
            out['mesh'] = self.mesh(n.geo)
        if n.children:
            out['children'] = [self.node(c) for c in n.children]
        return at


def snap(values, steps):
    """To whole fractions of one, which packs better."""
    return (np.round(values * steps) / steps).astype(np.float32)


def from_all_sides(geo, points):
    """Picture coordinates: a picture a metre, laid on each face from the side that it looks to."""
    uv, at = np.zeros((len(points), 2), np.float32), 0
    for face in geo.f:
        p = points[at:at + len(face)]
        side = np.abs(np.cross(p[1] - p[0], p[2] - p[0])).argmax()
        uv[at:at + len(face)] = np.delete(p, side, 1) * (1, -1)
        at += len(face)
    return uv


def split(geo):
    """The mesh as one (points, normals, colours, uv, indices, material) for each material, equal corners shared."""
    corner = np.concatenate([np.array(f) for f in geo.f])
    points = snap(np.array(geo.v)[corner], 8192)
    normals = snap(surface.corner_normals(geo), 1024)
    openness = getattr(geo, 'open', np.ones(len(geo.v)))[corner]
    colours = np.concatenate([np.array(geo.c), openness[:, None]], 1)
    colours = np.round(np.clip(colours, 0, 1) * 65535).astype(np.uint16)
    tri, owner = surface.triangles(geo)
    uv = from_all_sides(geo, points)
    turned = lambda a: np.stack([a[:, 0], a[:, 2], -a[:, 1]], 1)
    for name in sorted(set(geo.m), key=lambda m: m or ''):
        t = tri[np.array([m == name for m in geo.m])[owner]]
        used, index = np.unique(t, return_inverse=True)
        key = [np.round(points[used] * 1e5)]
        if name:
            key += [np.round(normals[used] * 256), colours[used] // 64]
            if look(name).get('textures'):
                key += [np.round(uv[used] * 4096)]
        _, first, same = np.unique(np.concatenate(key, 1).astype(np.int64), axis=0, return_index=True, return_inverse=True)
        kept, place = np.unique(first, return_inverse=True)   # in the order of use, which is kind to vertex caches
        keep = used[kept]
        yield turned(points[keep]), turned(normals[keep]), colours[keep], uv[keep], place[same][index].reshape(-1, 3), name


def write(path, root):
    w = Writer()
    top = w.node(root)
    doc = dict(asset=dict(version='2.0'), scene=0, scenes=[dict(nodes=[top])], nodes=w.nodes)
    if w.meshes:
        doc.update(meshes=w.meshes, accessors=w.accessors, bufferViews=w.views, buffers=[dict(byteLength=len(w.blob))])
    if w.materials:
        doc['materials'] = w.materials
    text = json.dumps(doc, separators=(',', ':')).encode()
    text += b' ' * (-len(text) % 4)
    blob = bytes(w.blob) + b'\0' * (-len(w.blob) % 4)
    with open(path, 'wb') as f:
        f.write(struct.pack('<4sIII4s', b'glTF', 2, 12 + 8 + len(text) + (8 + len(blob) if blob else 0), len(text), b'JSON') + text)
        if blob:
            f.write(struct.pack('<I4s', len(blob), b'BIN\0') + blob)


def triangle_count(geo):
    return sum(len(f) - 2 for f in geo.f)
