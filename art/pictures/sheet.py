"""Renders finished models side by side in the game's light:
blender -b --python sheet.py -- OUT.png [--level N] [--columns N] [--size WxH] MODEL.glb …

Each model is scaled to its cell. MODEL.glb+MODEL.glb stand in one place; MODEL.glb@X,Y,Z stands off it."""
import argparse
import math
import os
import sys

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), '..', 'models'))
import bpy
from mathutils import Matrix, Vector

import loading
import render
from toykit import lin


def arguments():
    ap = argparse.ArgumentParser()
    ap.add_argument('out')
    ap.add_argument('models', nargs='+')
    ap.add_argument('--level', type=int, default=0)
    ap.add_argument('--columns', type=int, default=4)
    ap.add_argument('--size', default='1200x700')
    ap.add_argument('--samples', type=int, default=24)
    ap.add_argument('--turn', type=float, default=-25, help='degrees')
    ap.add_argument('--pitch', type=float, default=22)
    return ap.parse_args(sys.argv[sys.argv.index('--') + 1:])


def place(spec, level, at, turn):
    """Loads what stands in one cell of 1 x 1."""
    roots = []
    for one in spec.split('+'):
        path, _, offset = one.partition('@')
        roots.append(loading.load(path, level))
        if offset:
            roots[-1].location += Vector(map(float, offset.split(',')))
    low, high = loading.bounds(roots)
    scale = .86 / max((high.xy - low.xy).length * .9, high.z - low.z)
    middle = (low + high) / 2
    M = Matrix.Translation(at) @ Matrix.Rotation(math.radians(turn), 4, 'Z') @ Matrix.Scale(scale, 4) @ Matrix.Translation((-middle.x, -middle.y, -low.z))
    for r in roots:
        r.matrix_world = M @ r.matrix_world


def floor():
    me = bpy.data.meshes.new('floor')
    me.from_pydata([(-99, -99, 0), (99, -99, 0), (99, 99, 0), (-99, 99, 0)], [], [(0, 1, 2, 3)])
    m = bpy.data.materials.new('floor')
    m.use_nodes = True
    m.node_tree.nodes['Principled BSDF'].inputs['Base Color'].default_value = (*lin('#5E8FE0'), 1)
    m.node_tree.nodes['Principled BSDF'].inputs['Roughness'].default_value = 1
    me.materials.append(m)
    bpy.context.scene.collection.objects.link(bpy.data.objects.new('floor', me))


def main():
    a = arguments()
    render.begin()
    floor()
    columns, pitch = min(a.columns, len(a.models)), math.radians(a.pitch)
    rows, deep = -(-len(a.models) // columns), 1.25 / math.sin(pitch)
    for i, spec in enumerate(a.models):
        place(spec, a.level, Vector((i % columns - (columns - 1) / 2, (rows - 1) / 2 * deep - i // columns * deep, 0)), a.turn)
    w, h = map(int, a.size.split('x'))
    tall = max(rows * 1.25 + .5, (columns + .1) * h / w)
    eye = Vector((0, -math.cos(pitch), math.sin(pitch))) * 60 + Vector((0, 0, .3))
    render.camera(eye, (0, 0, .3), math.degrees(2 * math.atan(tall / 2 / 60)))
    render.shoot(a.out, (w, h), a.samples)


main()
