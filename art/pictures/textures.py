"""Writes the few pictures that stand in the world: python3 textures.py OUT"""
import os
import struct
import sys
import zlib

import numpy as np


def finish():
    """A chequered curtain of light across the land, dense below and fading upwards; it continues at its sides."""
    y, x = np.mgrid[0:256, 0:1024]
    white = (x // 64 + y // 64) % 2 == 0
    low = y / 256
    colour = np.where(white[..., None], (255, 255, 255), (44, 123, 255))
    edge = np.minimum(np.minimum(x % 64, 63 - x % 64), np.minimum(y % 64, 63 - y % 64)) < 2
    alpha = np.where(white, .72, .50) * low ** 1.3 + .25 * edge * low
    base = np.clip((y - 244) / 6, 0, 1)                    # a golden line where it meets the ground
    colour = colour * (1 - base[..., None]) + np.array((255, 210, 31)) * base[..., None]
    return np.concatenate([colour, (np.maximum(alpha, base * .95) * 255)[..., None]], -1)


def blob():
    """The soft shadow below things that stand still; to be laid on the ground."""
    y, x = np.mgrid[0:64, 0:64]
    r = np.hypot(x - 31.5, y - 31.5) / 32
    t = np.clip((1 - r) / .75, 0, 1)
    return np.concatenate([np.tile((20, 29, 71), (64, 64, 1)), (76 * t * t * (3 - 2 * t))[..., None]], -1)


def heart():
    """Where flowers grow in a bed, seen from above."""
    y, x = np.mgrid[0:64, 0:64]
    x, y = (x - 31.5) / 31, (36 - y) / 25
    inside = 1 - (x * x + (y - .75 * np.abs(x) ** .7) ** 2)
    white = np.clip(inside * 12 + .5, 0, 1) * 255
    return np.concatenate([np.repeat(white[..., None], 3, -1), np.full((64, 64, 1), 255)], -1)


def ripples(picture, count=8, size=128):
    """Rings that widen and fade where drops have hit water; repeats in space and, after count pictures, in time."""
    y, x = np.mgrid[0:size, 0:size] / size
    rng, alpha = np.random.default_rng(7), np.zeros((size, size))
    for _ in range(14):
        (u, v), start, widest = rng.uniform(0, 1, 2), rng.integers(count), rng.uniform(.05, .11)
        age = (picture - start) % count / count
        away = np.hypot((x - u + .5) % 1 - .5, (y - v + .5) % 1 - .5)
        for part, level in ((1, 1), (.5, .6)):
            ring = np.exp(-((away - widest * (.15 + age) * part) / .008) ** 2)
            alpha = np.maximum(alpha, ring * level * (1 - age) ** 1.2)
    return np.concatenate([np.full((size, size, 3), 255), 215 * alpha[..., None]], -1)


def write_png(path, pixels):
    rows = np.round(np.clip(pixels, 0, 255)).astype(np.uint8)
    h, w, _ = rows.shape
    chunk = lambda kind, data: struct.pack('>I', len(data)) + kind + data + struct.pack('>I', zlib.crc32(kind + data))
    filled = b''.join(b'\0' + row.tobytes() for row in rows)
    with open(path, 'wb') as f:
        f.write(b'\x89PNG\r\n\x1a\n' + chunk(b'IHDR', struct.pack('>IIBBBBB', w, h, 8, 6, 0, 0, 0)) + chunk(b'IDAT', zlib.compress(filled, 9)) + chunk(b'IEND', b''))


if __name__ == '__main__':
    os.makedirs(sys.argv[1], exist_ok=True)
    rain = [(f'Ripples_{i}', lambda i=i: ripples(i)) for i in range(8)]
    for name, make in (('Finish', finish), ('BlobShadow', blob), ('Heart', heart), *rain):
        write_png(os.path.join(sys.argv[1], name + '.png'), make())
