"""Camera, sun, rendering and the tonemap that the game's last shader line repeats."""
import math
import os
import bpy
import numpy as np
from mathutils import Vector
from toykit import lin


def reset():
    bpy.ops.wm.read_factory_settings(use_empty=True)


def sun(theme, soft=1.6):
    az, el = theme['sun_dir']
    d = bpy.data.lights.new('Sun', 'SUN')
    d.color = lin(theme['sun'])
    d.energy = math.pi * theme['sun_power']          # so that albedo * sun_power is what a facing surface shows
    d.angle = math.radians(soft)                     # same softness as a filtered shadow map
    o = bpy.data.objects.new('Sun', d)
    bpy.context.scene.collection.objects.link(o)
    a, e = math.radians(az), math.radians(el)
    to_sun = Vector((math.sin(a) * math.cos(e), math.cos(a) * math.cos(e), math.sin(e)))
    o.rotation_euler = to_sun.to_track_quat('Z', 'Y').to_euler()
    return o


def camera(eye, target=None, fov=60, pitch=None, yaw=0.0, roll=0.0):
    """fov is vertical, in degrees. Either a target, or pitch (down positive) and yaw (right positive)."""
    d = bpy.data.cameras.new('Camera')
    d.sensor_fit, d.angle = 'VERTICAL', math.radians(fov)
    d.clip_end = 3000
    o = bpy.data.objects.new('Camera', d)
    bpy.context.scene.collection.objects.link(o)
    o.location = eye
    if target is not None:
        o.rotation_euler = (Vector(target) - Vector(eye)).to_track_quat('-Z', 'Y').to_euler()
    else:
        o.rotation_euler = (math.radians(90 - pitch), 0, math.radians(-yaw))
    if roll:
        o.rotation_euler.rotate_axis('Z', math.radians(roll))
    bpy.context.scene.camera = o
    return o


def tonemap(c, exposure=1.0, saturation=1.10, knee=.72):
    """Linear to sRGB: more saturation, straight up to the knee, then a soft shoulder that never clips hard.
    Keeps the palette's colours as they were picked."""
    c = c * exposure
    luma = (c * np.array([.2126, .7152, .0722], np.float32)).sum(-1, keepdims=True)
    c = np.maximum(luma + (c - luma) * saturation, 0)
    over = np.maximum(c - knee, 0)
    c = np.where(c > knee, knee + (1 - knee) * (1 - np.exp(-over / (1 - knee))), c)
    return np.where(c <= .0031308, c * 12.92, 1.055 * np.power(np.maximum(c, 1e-6), 1 / 2.4) - .055)


def shoot(path, size, samples=192, transparent=False, exposure=1.0):
    sc = bpy.context.scene
    sc.render.engine = 'CYCLES'
    c = sc.cycles
    c.device, c.samples, c.use_denoising = 'CPU', samples, False
    c.use_adaptive_sampling, c.adaptive_threshold = True, .012
    c.max_bounces, c.diffuse_bounces, c.glossy_bounces, c.transmission_bounces = 2, 1, 1, 0
    c.transparent_max_bounces = 16
    c.sample_clamp_indirect = 2
    c.pixel_filter_type, c.filter_width = 'BLACKMAN_HARRIS', 1.4
    sc.render.resolution_x, sc.render.resolution_y = size
    sc.render.resolution_percentage = 100
    sc.render.film_transparent = transparent
    sc.render.use_persistent_data = False
    sc.render.image_settings.file_format = 'OPEN_EXR'
    sc.render.image_settings.color_depth = '32'
    sc.render.image_settings.color_mode = 'RGBA'
    tmp = path + '.exr'
    sc.render.filepath = tmp
    bpy.ops.render.render(write_still=True)
    img = bpy.data.images.load(tmp)
    a = np.empty(size[0] * size[1] * 4, np.float32)
    img.pixels.foreach_get(a)
    a = a.reshape(size[1], size[0], 4)
    rgb, al = a[..., :3], np.clip(a[..., 3:], 0, 1)
    if transparent:
        rgb = np.where(al > 1e-4, rgb / np.maximum(al, 1e-4), 0)
    out = np.concatenate([tonemap(rgb, exposure), al], -1).astype(np.float32)
    res = bpy.data.images.new('out', size[0], size[1], alpha=True)
    res.pixels.foreach_set(np.clip(out, 0, 1).ravel())
    res.filepath_raw, res.file_format = path, 'PNG'
    res.save()
    os.remove(tmp)

