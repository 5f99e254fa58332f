"""Camera, sun, rendering, and the tone curve that ends the game's shaders."""
import math
import os

import bpy
import numpy as np
from mathutils import Vector

import materials
from toykit import lin

SUN, SUN_POWER, SUN_FROM = '#FFEFC9', 1.12, (-150, 50)      # azimuth and height in degrees


def begin():
    """An empty scene with the game's sun and sky."""
    bpy.ops.wm.read_factory_settings(use_empty=True)
    materials.sky()
    light = bpy.data.lights.new('Sun', 'SUN')
    light.color, light.energy, light.angle = lin(SUN), math.pi * SUN_POWER, math.radians(1.6)
    sun = bpy.data.objects.new('Sun', light)
    bpy.context.scene.collection.objects.link(sun)
    a, e = map(math.radians, SUN_FROM)
    sun.rotation_euler = Vector((math.sin(a) * math.cos(e), math.cos(a) * math.cos(e), math.sin(e))).to_track_quat('Z', 'Y').to_euler()


def camera(eye, target, fov):
    """fov is vertical, in degrees."""
    lens = bpy.data.cameras.new('Camera')
    lens.sensor_fit, lens.angle, lens.clip_end = 'VERTICAL', math.radians(fov), 3000
    o = bpy.data.objects.new('Camera', lens)
    bpy.context.scene.collection.objects.link(o)
    o.location = eye
    o.rotation_euler = (Vector(target) - Vector(eye)).to_track_quat('-Z', 'Y').to_euler()
    bpy.context.scene.camera = o


def tone(c, saturation=1.10, knee=.72):
    """Linear to sRGB: a little more saturation, straight up to the knee, then a soft shoulder that never clips."""
    luma = (c * np.array([.2126, .7152, .0722], np.float32)).sum(-1, keepdims=True)
    c = np.maximum(luma + (c - luma) * saturation, 0)
    c = np.where(c > knee, knee + (1 - knee) * (1 - np.exp(-np.maximum(c - knee, 0) / (1 - knee))), c)
    return np.where(c <= .0031308, c * 12.92, 1.055 * np.power(np.maximum(c, 1e-6), 1 / 2.4) - .055)


def shoot(path, size, samples, transparent=False):
    scene = bpy.context.scene
    scene.render.engine = 'CYCLES'
    cycles = scene.cycles
    cycles.samples, cycles.use_denoising = samples, False
    cycles.use_adaptive_sampling, cycles.adaptive_threshold = True, .012
    cycles.max_bounces, cycles.diffuse_bounces, cycles.glossy_bounces, cycles.transmission_bounces = 2, 1, 1, 0
    cycles.sample_clamp_indirect = 2
    image = scene.render
    image.resolution_x, image.resolution_y = size
    image.film_transparent = transparent
    image.image_settings.file_format, image.image_settings.color_depth, image.image_settings.color_mode = 'OPEN_EXR', '32', 'RGBA'
    image.filepath = path + '.exr'
    bpy.ops.render.render(write_still=True)
    develop(path, size, transparent)


def develop(path, size, transparent):
    """The rendered light with our tone curve, as PNG."""
    light = bpy.data.images.load(path + '.exr')
    a = np.empty(size[0] * size[1] * 4, np.float32)
    light.pixels.foreach_get(a)
    a = a.reshape(size[1], size[0], 4)
    rgb, alpha = a[..., :3], np.clip(a[..., 3:], 0, 1)
    if transparent:
        rgb = np.where(alpha > 1e-4, rgb / np.maximum(alpha, 1e-4), 0)
    out = bpy.data.images.new('out', *size, alpha=True)
    out.pixels.foreach_set(np.clip(np.concatenate([tone(rgb), alpha], -1), 0, 1).astype(np.float32).ravel())
    out.filepath_raw, out.file_format = path, 'PNG'
    out.save()
    os.remove(path + '.exr')
