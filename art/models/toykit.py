"""Shapes of the toy look: every model of the game is put together from these.

Modelling axes: x right, y forward along the course, z up; metres. Colours are sRGB hex values of the palette and
become linear vertex colours, so no model needs a texture.
"""
import math
from contextlib import contextmanager

import bmesh
import numpy as np
from mathutils import Matrix, Vector

TAU = math.tau


# ------------------------------------------------------------------ level of detail
OUTLINE = 4                                                # what throws a shadow: only bulk counts
NOTHING = [], []                                           # a shape that is too small for it
_level = 0


@contextmanager
def detail(level):
    """Shapes made inside come out coarser: 0 as written, 1 about half the triangles, 2 an eighth, OUTLINE a thirtieth."""
    global _level
    before, _level = _level, level
    try:
        yield
    finally:
        _level = before


def pick(*by_level):
    """The value for the current level of detail; the last one serves all coarser levels."""
    return by_level[min(_level, len(by_level) - 1)]


def round_segments(n, r):
    """For something round of radius r that has n segments from close by."""
    if _level == OUTLINE:
        return 4 if r < .1 else 6 if r < .16 else 8 if r < .3 else 16
    return n if _level == 0 else max(6, 2 * round(n * pick(1, .8, .45) / 2))


# ------------------------------------------------------------------ colour
def lin(c):
    """'#RRGGBB' to a linear triple; triples pass unchanged."""
    if not isinstance(c, str):
        return tuple(c)
    c = c.lstrip('#')
    c = [int(c[i:i + 2], 16) / 255 for i in (0, 2, 4)]
    return tuple(x / 12.92 if x <= 0.04045 else ((x + 0.055) / 1.055) ** 2.4 for x in c)


def mix(a, b, t):
    a, b, t = lin(a), lin(b), min(1.0, max(0.0, t))
    return tuple(x + (y - x) * t for x, y in zip(a, b))


def grad_z(low, high, z0, z1):
    """Colour that runs from low at height z0 to high at z1, in the shape's own space."""
    return lambda p: mix(low, high, (p[2] - z0) / (z1 - z0))


def grad_r(inner, outer, r0, r1):
    return lambda p: mix(inner, outer, (math.hypot(p[0], p[1]) - r0) / (r1 - r0))


# ------------------------------------------------------------------ transforms
def T(x=0, y=0, z=0):
    return Matrix.Translation((x, y, z))


def R(degrees, axis='Z'):
    return Matrix.Rotation(math.radians(degrees), 4, axis)


def S(x, y=None, z=None):
    return Matrix.Diagonal((x, x if y is None else y, x if z is None else z, 1))


# ------------------------------------------------------------------ outlines and paths
def fillet(points, radius, n=3, rough=.035):
    """Rounds the inner corners of an open polyline; radius is one value or one per point.
    rough: how far an outline may be off."""
    out = [tuple(points[0])]
    for i in range(1, len(points) - 1):
        a, b, c = (np.array(points[j], float) for j in (i - 1, i, i + 1))
        r = radius[i] if isinstance(radius, (list, tuple)) else radius
        la, lc = np.linalg.norm(a - b), np.linalg.norm(c - b)
        d = min(r, la * 0.48, lc * 0.48)
        if d < pick(1e-5, .012, .032):
            out.append(tuple(b))
            continue
        p, q = b + (a - b) / la * d, b + (c - b) / lc * d
        steps = pick(n, max(1, (n + 1) // 2), 3 if d > .2 else 1)
        out += [tuple((1 - t) ** 2 * p + 2 * t * (1 - t) * b + t * t * q) for t in np.linspace(0, 1, steps + 1)]
    out.append(tuple(points[-1]))
    return straightened(out, rough) if _level == OUTLINE else out


def straightened(points, tolerance):
    """An open polyline without the points that it passes within the tolerance anyway."""
    a, b = (np.array(points[i], float) for i in (0, -1))
    way = b - a
    steps = [min(1, max(0, (np.array(p) - a).dot(way) / max(way.dot(way), 1e-9))) for p in points]
    off = [np.linalg.norm(a + way * t - p) for t, p in zip(steps, points)]
    i = int(np.argmax(off))
    return straightened(points[:i + 1], tolerance)[:-1] + straightened(points[i:], tolerance) if off[i] > tolerance else [points[0], points[-1]]


def rounded(outline, radius, n=4):
    """Rounds all corners of a closed outline."""
    if _level == OUTLINE:
        return outline
    p = [tuple(outline[-1])] + [tuple(q) for q in outline] + [tuple(outline[0])]
    return fillet(p, radius, n)[1:-1]


def star(n, r0, r1, phase=0.0):
    return [((r0 if i % 2 else r1) * math.cos(phase + TAU * i / (2 * n)),
             (r0 if i % 2 else r1) * math.sin(phase + TAU * i / (2 * n))) for i in range(2 * n)]


def plate(w, l, r):
    """Outline of a rounded rectangle."""
    return rounded([(-w / 2, -l / 2), (w / 2, -l / 2), (w / 2, l / 2), (-w / 2, l / 2)], r, 5)


# ------------------------------------------------------------------ shapes: each gives (vertices, faces)
def lathe(profile, seg=40, twist=0.0):
    """Turns (radius, height) pairs round the z axis, from the bottom up or from inside out.
    twist (radians over the whole profile) slants the columns."""
    return _lathe(profile, round_segments(seg, max(r for r, _ in profile)), twist)


def _lathe(profile, seg, twist):
    v, f, rows = [], [], []
    for i, (r, z) in enumerate(profile):
        if r < 1e-5:
            rows.append([len(v)])
            v.append((0, 0, z))
        else:
            rows.append(list(range(len(v), len(v) + seg)))
            turn = twist * i / (len(profile) - 1)
            v += [(r * math.cos(TAU * j / seg + turn), r * math.sin(TAU * j / seg + turn), z) for j in range(seg)]
    for a, b in zip(rows, rows[1:]):
        for j in range(seg):
            k = (j + 1) % seg
            if len(a) == 1 and len(b) == 1:
                continue
            if len(a) == 1:
                f.append((a[0], b[k], b[j]))
            elif len(b) == 1:
                f.append((a[j], a[k], b[0]))
            else:
                f.append((a[j], a[k], b[k], b[j]))
    return v, f


def swirl(profile, count, twist, a, b, share=.5, columns=12):
    """Lathe with count pairs of slanted stripes; share is the part that has colour b. Gives (shape, colours)."""
    columns = pick(columns, max(4, columns * 2 // 3), 4)
    shape = _lathe(profile, count * columns, twist)
    edge = round(columns * share)
    return shape, [b if i % columns < edge else a for i in range(len(shape[1]))]


def stud(r=.04):
    """Small half ball on a surface."""
    if _level == OUTLINE:
        return NOTHING
    if _level == 2:
        return _lathe([(r, 0), (r * .6, r * .7), (0, r * .8)], 5, 0)
    return sphere(r, 2 - _level)


def ring(r, tube, z=0.0, seg=40, tseg=10, squash=1.0):
    """Torus; squash below 1 flattens its height."""
    if _level == OUTLINE and tube < .037:
        return NOTHING
    seg, tseg = round_segments(seg, r), pick(tseg, max(5, tseg * 2 // 3), 4, 4, 3)
    v, f = [], []
    for j in range(seg):
        a = TAU * j / seg
        for i in range(tseg):
            b = TAU * i / tseg
            rr = r + tube * math.cos(b)
            v.append((rr * math.cos(a), rr * math.sin(a), z + tube * squash * math.sin(b)))
    for j in range(seg):
        for i in range(tseg):
            j2, i2 = (j + 1) % seg, (i + 1) % tseg
            f.append((j * tseg + i, j2 * tseg + i, j2 * tseg + i2, j * tseg + i2))
    return v, f


def _from_bmesh(make):
    bm = bmesh.new()
    make(bm)
    bm.verts.index_update()
    shape = [tuple(a.co) for a in bm.verts], [tuple(a.index for a in p.verts) for p in bm.faces]
    bm.free()
    return shape


def rbox(x, y, z, r=0.04, seg=2):
    """Box with rounded edges, centred."""
    seg = pick(seg, 1, 0)
    if _level == OUTLINE and sorted((x, y, z))[1] < .07:
        return NOTHING

    def make(bm):
        bmesh.ops.create_cube(bm, size=1)
        bmesh.ops.scale(bm, vec=(x, y, z), verts=bm.verts)
        if seg and r > 0:
            bmesh.ops.bevel(bm, geom=bm.edges[:], offset=min(r, x * .45, y * .45, z * .45), segments=seg, profile=0.5, affect='EDGES')
    return _from_bmesh(make)


def beam(g, x, y, z, r, col, M):
    """Adds a rbox that stands straight. From afar it has no bevels, but is lit as if it had."""
    shape = rbox(x, y, z, r)
    soft = [Vector([1 / a for a in p]).normalized() for p in shape[0]] if pick(0, 0, 1) else None
    g.add(shape, col, M, soft=soft)


def sphere(r, sub):
    """Icosphere of 20, 80, 320 … triangles, whatever the level of detail."""
    return _from_bmesh(lambda bm: bmesh.ops.create_icosphere(bm, subdivisions=sub, radius=r))


def ball(r=1.0, sub=2):
    if _level == OUTLINE:
        return sphere(r, 2 if r > .15 else 1) if r > .08 else NOTHING
    return sphere(r, pick(sub, max(min(sub, 2), sub - 1), 2 if r > .15 else 1))


def slab(outline, h, bevel=0.02, n=2, bottom=True):
    """A flat outline (x, y pairs, counter-clockwise) as a plate of height h with rounded edges.
    Round the outline's corners with a radius above the bevel, or the inset crosses itself."""
    if _level == OUTLINE:
        return _plate(outline, h) if bottom else NOTHING       # without one, it lies on something larger
    n = pick(n, 1, 1)
    p = np.array(outline, float)
    m = len(p)
    e = np.roll(p, -1, 0) - p
    e /= np.linalg.norm(e, axis=1)[:, None] + 1e-9
    normal = np.stack([e[:, 1], -e[:, 0]], 1)
    miter = normal + np.roll(normal, 1, 0)
    miter /= np.maximum(0.35, (miter * normal).sum(1))[:, None]
    steps = [(bevel * (1 - math.sin(a)), bevel * (1 - math.cos(a))) for a in np.linspace(0, math.pi / 2, n + 1)]
    rows = [(i, -h / 2 + z) for i, z in steps] if bottom else [(0, -h / 2)]
    rows += [(i, h / 2 - z) for i, z in reversed(steps)]
    if bottom and _level == 2:
        rows = rows[1:]                                      # from afar only the upper edge needs its bevel
    v, loops = [], []
    for inset, z in rows:
        loops.append(list(range(len(v), len(v) + m)))
        v += [(a, b, z) for a, b in p - miter * inset]
    f = [tuple(reversed(loops[0]))] if bottom else []
    f.append(tuple(loops[-1]))
    for a, b in zip(loops, loops[1:]):
        f += [(a[j], a[(j + 1) % m], b[(j + 1) % m], b[j]) for j in range(m)]
    return v, f


def _plate(outline, h):
    m = len(outline)
    v = [(x, y, z) for z in (-h / 2, h / 2) for x, y in outline]
    return v, [tuple(reversed(range(m))), tuple(range(m, 2 * m))] + [(j, (j + 1) % m, m + (j + 1) % m, m + j) for j in range(m)]


def tube(path, r, seg=10, cap=True):
    """Round bar along a list of points; r is one radius or one per point."""
    seg = pick(seg, max(5, seg * 2 // 3), max(4, seg * 2 // 5), 4)
    path = [Vector(p) for p in path]
    v, f, n = [], [], len(path)
    for i, p in enumerate(path):
        t = (path[min(i + 1, n - 1)] - path[max(i - 1, 0)]).normalized()
        if i == 0:
            s = t.cross(Vector((0, 0, 1)))
            s = s.normalized() if s.length > 1e-3 else Vector((1, 0, 0))
        s = (s - t * s.dot(t)).normalized()                  # carried along the path, so that the bar does not twist
        u = s.cross(t)
        rr = r[i] if isinstance(r, (list, tuple)) else r
        v += [tuple(p + (s * math.cos(TAU * j / seg) + u * math.sin(TAU * j / seg)) * rr) for j in range(seg)]
    for i in range(n - 1):
        for j in range(seg):
            k = (j + 1) % seg
            f.append((i * seg + j, (i + 1) * seg + j, (i + 1) * seg + k, i * seg + k))
    if cap:
        f += [tuple(range(seg)), tuple(reversed(range((n - 1) * seg, n * seg)))]
    return v, f


def bend(points, radius, n=6):
    """Path in space with rounded corners."""
    n = pick(n, max(3, n // 2 + 1), 3)
    p = [np.array(q, float) for q in points]
    out = [p[0]]
    for a, b, c in zip(p, p[1:], p[2:]):
        la, lc = np.linalg.norm(a - b), np.linalg.norm(c - b)
        d = min(radius, la * .5, lc * .5)
        s, e = b + (a - b) / la * d, b + (c - b) / lc * d
        out += [(1 - t) ** 2 * s + 2 * t * (1 - t) * b + t * t * e for t in np.linspace(0, 1, n)]
    return [tuple(q) for q in out + [p[-1]]]


def coil(r, length, turns, wire, seg=14, tseg=6):
    """Spring along +y."""
    if _level == OUTLINE:
        return tube([(0, 0, 0), (0, length, 0)], r)
    seg = pick(seg, 8, 5)
    pts = [(r * math.cos(TAU * i / seg), length * i / (seg * turns), r * math.sin(TAU * i / seg)) for i in range(seg * turns + 1)]
    return tube(pts, wire, tseg)


# ------------------------------------------------------------------ what a model is made of
class Geo:
    """A growing mesh with one colour per face corner and one material per face."""

    def __init__(self, mat='plastic'):
        self.v, self.f, self.c, self.m, self.flat, self.soft = [], [], [], [], [], []
        self.mat = mat

    def add(self, shape, col, M=None, mat=None, flat=False, soft=None):
        """col: hex, linear triple, function of the vertex's own position, a list with one of these per face, or an
        array with one colour per vertex.
        soft: one normal per vertex in the model's space, where the surface's own would look too hard."""
        v, f = shape
        base = len(self.v)
        self.v += [tuple(M @ Vector(p)) for p in v] if M is not None else [tuple(p) for p in v]
        mirrored = M is not None and M.determinant() < 0
        for i, face in enumerate(f):
            c = col[i] if isinstance(col, list) else col
            face = tuple(reversed(face)) if mirrored else face
            self.f.append(tuple(base + k for k in face))
            if isinstance(col, np.ndarray):
                self.c += [tuple(col[k]) for k in face]
            else:
                self.c += [lin(c(v[k])) for k in face] if callable(c) else [lin(c)] * len(face)
            self.m.append(mat or self.mat)
            self.flat.append(flat)
            self.soft += [None] * len(face) if soft is None else [tuple(soft[k - base]) for k in self.f[-1]]
        return self

    def merge(self, other, M=None):
        base = len(self.v)
        self.v += [tuple(M @ Vector(p)) for p in other.v] if M is not None else other.v
        self.f += [tuple(base + k for k in f) for f in other.f]
        self.c += other.c
        self.m += other.m
        self.flat += other.flat
        self.soft += other.soft
        return self

    def radial(self, shape, col, count, M, mat=None, flat=False, start=0.0):
        """count copies round the z axis."""
        for i in range(count):
            self.add(shape, col, R(start + 360 * i / count) @ M, mat, flat)
        return self


class Node:
    """A named place in a model, with or without a mesh."""

    def __init__(self, name, geo=None, M=None, children=()):
        self.name, self.geo, self.M, self.children = name, geo, M or Matrix.Identity(4), list(children)

    def add(self, *children):
        self.children += children
        return self

    def walk(self, M=None):
        """Every node below and including this one, with its matrix in the model."""
        M = (M or Matrix.Identity(4)) @ self.M
        yield self, M
        for c in self.children:
            yield from c.walk(M)


def levels(make, count=3, last=None):
    """The nodes LOD0, LOD1 … with what make() gives at each level of detail.
    last: a higher number for the last of them, so that it only comes when the thing is as small as that level says."""
    out = []
    for i in range(count):
        with detail(i):
            out.append(Node(f'LOD{last if last and i == count - 1 else i}', make()))
    return out


def silhouette(make):
    """The node Shadow with the bulk of what make() gives: it throws the shadow of all levels."""
    with detail(OUTLINE):
        return Node('Shadow', make())


# ------------------------------------------------------------------ collision shapes: meshes without a material
def convex(points):
    """The hull of some points."""
    def make(bm):
        for p in points:
            bm.verts.new(p)
        found = bmesh.ops.convex_hull(bm, input=bm.verts)
        inside = {x for x in found['geom_interior'] + found['geom_unused'] if isinstance(x, bmesh.types.BMVert)}
        bmesh.ops.delete(bm, geom=list(inside), context='VERTS')
        bmesh.ops.recalc_face_normals(bm, faces=bm.faces)
    return Geo(None).add(_from_bmesh(make), '#FFFFFF')


def solid(*rings, seg=10):
    """A convex body from (radius, height) pairs round the z axis."""
    return convex([(r * math.cos(TAU * j / seg), r * math.sin(TAU * j / seg), z) for r, z in rings for j in range(seg if r else 1)])
