"""Brings finished .glb models back into Blender, with the game's materials."""
import bpy
import numpy as np
from mathutils import Vector

import materials


np.bool = bool                                              # Blender 3.4's importer still asks for the old name


def load(path, level=0):
    """The model's root object; other levels of detail and collision shapes are removed."""
    before = set(bpy.data.objects)
    bpy.ops.import_scene.gltf(filepath=path, merge_vertices=False)
    new = [o for o in bpy.data.objects if o not in before]
    root = next(o for o in new if o.parent not in new)
    for o in [o for o in new if o.type == 'MESH']:
        base = o.name.split('.')[0]
        wanted = best(o, level) if base.startswith('LOD') else not base.startswith('MDL_')
        if not wanted or not o.data.materials:
            bpy.data.objects.remove(o)
            continue
        for i, m in enumerate(o.data.materials):
            o.data.materials[i] = painted(m.name.split('.')[0])
        prepare(o.data)
    return root


def painted(name):
    return bpy.data.materials.get(name + ' in the game') or materials.make(name)


def best(o, level):
    have = sorted(int(c.name.split('.')[0][3:]) for c in o.parent.children if c.name.startswith('LOD')) if o.parent else [0]
    return int(o.name.split('.')[0][3:]) == min(level, have[-1])


def prepare(me):
    """The look's materials read colours from "Col" and the soft normal of leaves from "Soft"."""
    me.color_attributes[0].name = 'Col'
    me.calc_normals_split()
    n = np.empty(len(me.loops) * 3, np.float32)
    me.loops.foreach_get('normal', n)
    vi = np.empty(len(me.loops), np.int32)
    me.loops.foreach_get('vertex_index', vi)
    soft = np.zeros((len(me.vertices), 3), np.float32)
    soft[vi] = n.reshape(-1, 3)
    me.attributes.new('Soft', 'FLOAT_VECTOR', 'POINT').data.foreach_set('vector', soft.ravel())


def bounds(roots):
    bpy.context.view_layer.update()
    low, high = Vector((1e9,) * 3), Vector((-1e9,) * 3)
    for r in roots:
        for o in [r, *r.children_recursive]:
            if o.type == 'MESH':
                for c in o.bound_box:
                    p = o.matrix_world @ Vector(c)
                    low, high = Vector(map(min, low, p)), Vector(map(max, high, p))
    return low, high
