"""Shading data of a mesh: creased normals and baked ambient occlusion."""
import math

import numpy as np
from mathutils import Vector
from mathutils.bvhtree import BVHTree
from mathutils.geometry import tessellate_polygon

CREASE = math.cos(math.radians(48))


def triangles(geo):
    """Corner numbers (three a triangle) and the face of each triangle."""
    tri, owner, at = [], [], 0
    for i, f in enumerate(geo.f):
        n = len(f)
        if n == 3:
            tri.append((at, at + 1, at + 2))
        elif n == 4:
            tri += [(at, at + 1, at + 2), (at, at + 2, at + 3)]
        else:
            tri += _fan(geo, f, at)
        owner += [i] * (len(tri) - len(owner))
        at += n
    return np.array(tri, np.int32), np.array(owner, np.int32)


def _fan(geo, face, at):
    points = [Vector(geo.v[k]) for k in face]
    want = sum((a.cross(b) for a, b in zip(points, points[1:] + points[:1])), Vector())
    out = []
    for a, b, c in tessellate_polygon([points]):
        n = (points[b] - points[a]).cross(points[c] - points[a])
        out.append((at + a, at + b, at + c) if n.dot(want) >= 0 else (at + a, at + c, at + b))
    return out


def face_normals(geo):
    """Normal of each face with the face's area as length."""
    v = np.array(geo.v, float)
    out = np.zeros((len(geo.f), 3))
    for n in set(map(len, geo.f)):
        who = [i for i, f in enumerate(geo.f) if len(f) == n]
        p = v[np.array([geo.f[i] for i in who])]
        p = p - p[:, :1]
        out[who] = np.cross(p, np.roll(p, -1, 1)).sum(1) / 2
    return out


def corner_normals(geo):
    """One normal per face corner: faces that meet below the crease angle are averaged by their area, so that
    large flat faces stay flat and their bevels catch the light."""
    size = np.array([len(f) for f in geo.f])
    face = np.repeat(np.arange(len(geo.f)), size)
    vertex = np.concatenate([np.array(f) for f in geo.f])
    big = face_normals(geo)
    unit = big / np.maximum(np.linalg.norm(big, axis=1), 1e-12)[:, None]
    order = np.argsort(vertex, kind='stable')
    count = np.bincount(vertex, minlength=len(geo.v))
    start = np.concatenate([[0], np.cumsum(count)[:-1]])
    around = count[vertex]                                   # every corner meets all corners of its vertex
    a = np.repeat(np.arange(len(vertex)), around)
    b = order[np.repeat(start[vertex], around) + np.arange(len(a)) - np.repeat(np.cumsum(around) - around, around)]
    joined = (unit[face[a]] * unit[face[b]]).sum(1) > CREASE
    flat = np.array(geo.flat)[face[a]]
    joined = np.where(flat, a == b, joined)
    out = np.zeros((len(vertex), 3))
    np.add.at(out, a[joined], big[face[b[joined]]])
    given = [i for i, n in enumerate(geo.soft) if n is not None]
    if given:
        out[given] = [geo.soft[i] for i in given]
    return out / np.maximum(np.linalg.norm(out, axis=1), 1e-12)[:, None]


def _directions(rays):
    """Cosine-weighted directions round +z, the same for every point, so that no noise shows."""
    k = np.arange(rays) + 0.5
    r, a = np.sqrt(k / rays), k * 2.39996
    return [tuple(d) for d in np.stack([r * np.cos(a), r * np.sin(a), np.sqrt(1 - r * r)], 1)]


def bake_occlusion(placed, around=(), floor=None, reach=0.5, strength=0.9, rays=32):
    """Occlusion of each vertex (1 open, 0 closed) as geo.open, for (geo, matrix) pairs that shade each other.
    around: further pairs that only give shade. Rays start a third of the way from a corner to the middle of its
    face: a corner that is buried in its neighbour does not blacken the whole face."""
    verts, faces = [], []
    for geo, M in list(placed) + list(around):
        base = len(verts)
        verts += [M @ Vector(p) for p in geo.v]
        faces += [tuple(base + i for i in f) for f in geo.f]
    if floor is not None:
        base = len(verts)
        verts += [Vector((x, y, floor)) for x, y in ((-9, -9), (9, -9), (9, 9), (-9, 9))]
        faces.append((base, base + 1, base + 2, base + 3))
    tree, ways = BVHTree.FromPolygons(verts, faces), _directions(rays)
    for geo, M in placed:
        N = M.to_3x3().inverted().transposed()
        normals = corner_normals(geo)
        total, count, corner = np.zeros(len(geo.v)), np.zeros(len(geo.v)), 0
        for f in geo.f:
            middle = sum((Vector(geo.v[k]) for k in f), Vector()) / len(f)
            for k in f:
                n = (N @ Vector(normals[corner])).normalized()
                total[k] += _openness(tree, M @ Vector(geo.v[k]).lerp(middle, .33) + n * .006, n, ways, reach, strength)
                count[k] += 1
                corner += 1
        geo.open = total / np.maximum(count, 1)


def _openness(tree, p, n, ways, reach, strength):
    s = n.orthogonal().normalized()
    t = n.cross(s)
    hit = 0.0
    for a, b, c in ways:
        far = tree.ray_cast(p, s * a + t * b + n * c, reach)[3]
        if far is not None:
            hit += 1 - (far / reach) ** 2
    return 1 - strength * hit / len(ways)
