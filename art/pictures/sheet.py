"""Renders finished models side by side in the game's light:
blender -b --python sheet.py -- OUT.png [--level N] [--theme NAME] [--columns N] [--size WxH] MODEL.glb[+MODEL.glb …] …
Models joined by + stand in one place. --level picks the level of detail."""
import argparse
import math
import os
import sys

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), '..', 'models'))
import bpy
from mathutils import Vector

import loading
import materials
import render
from themes import THEMES
from toykit import T, lin


def main():
    ap = argparse.ArgumentParser()
    ap.add_argument('out')
    ap.add_argument('models', nargs='+')
    ap.add_argument('--level', type=int, default=0)
    ap.add_argument('--theme', default='grass')
    ap.add_argument('--columns', type=int, default=0)
    ap.add_argument('--size', default='1200x700')
    ap.add_argument('--samples', type=int, default=24)
    ap.add_argument('--yaw', type=float, default=0)
    ap.add_argument('--pitch', type=float, default=20)
    a = ap.parse_args(sys.argv[sys.argv.index('--') + 1:])
    render.reset()
    theme = THEMES[a.theme]
    mats = materials.make(theme)
    materials.sky(theme)
    render.sun(theme)
    columns = a.columns or len(a.models)
    groups = []
    for m in a.models:
        roots = [loading.load(p, mats, a.level) for p in m.split('+')]
        groups.append((roots, *loading.bounds(roots)))
    step = max(max(h.x - l.x, h.y - l.y) for _, l, h in groups) * 1.15
    high = max(h.z - l.z for _, l, h in groups) * 1.2
    rows = -(-len(groups) // columns)
    for i, (roots, l, h) in enumerate(groups):
        x, y = (i % columns - (columns - 1) / 2) * step, (rows - 1 - i // columns) * max(step, high * 1.3)
        for r in roots:
            r.location = r.location + Vector((x - (l.x + h.x) / 2, y - (l.y + h.y) / 2, 0 if l.z < 2 else -l.z))
    ground(theme, step * (columns + rows * 4))
    w, hgt = map(int, a.size.split('x'))
    width, depth = step * columns, (rows - 1) * max(step, high * 1.3)
    fov = 30
    far = max(width * hgt / w, high + depth * .45) / (2 * math.tan(math.radians(fov / 2))) * 1.12 + depth / 2
    p, yaw = math.radians(a.pitch), math.radians(a.yaw)
    mid = Vector((0, depth / 2, high * .42))
    eye = mid + Vector((math.sin(yaw) * math.cos(p), -math.cos(yaw) * math.cos(p), math.sin(p))) * far
    render.camera(eye, mid, fov)
    render.shoot(a.out, (w, hgt), a.samples)


def ground(theme, size):
    me = bpy.data.meshes.new('ground')
    s = size * 3
    me.from_pydata([(-s, -s, 0), (s, -s, 0), (s, s, 0), (-s, s, 0)], [], [(0, 1, 2, 3)])
    m = bpy.data.materials.new('floor')
    m.use_nodes = True
    m.node_tree.nodes['Principled BSDF'].inputs['Base Color'].default_value = (*lin('#5E8FE0'), 1)
    m.node_tree.nodes['Principled BSDF'].inputs['Roughness'].default_value = 1
    me.materials.append(m)
    bpy.context.scene.collection.objects.link(bpy.data.objects.new('ground', me))


main()
