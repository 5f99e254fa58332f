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


def leaves(size=128, rows=13):
    """A dense crown, with gaps between its leaves; repeats, and is tinted by what it lies on."""
    y, x = np.mgrid[0:size, 0:size] / size
    rng, tone, alpha = np.random.default_rng(5), np.full((size, size), 165.), np.zeros((size, size))
    for i, place in enumerate(rng.permutation(rows * rows)):
        (down, right), turn = (np.divmod(place, rows) + rng.uniform(0, 1.3, 2)) / rows, rng.uniform(0, np.pi)
        u, v = (x - right + .5) % 1 - .5, (y - down + .5) % 1 - .5
        along, across = u * np.cos(turn) + v * np.sin(turn), v * np.cos(turn) - u * np.sin(turn)
        inside = np.clip((1 - (along / .075) ** 2 - np.abs(across) / .036) * 5, 0, 1)
        shade = 215 + 40 * i / rows ** 2 - 30 * np.exp(-(across / .005) ** 2)
        tone, alpha = tone + (shade - tone) * inside, np.maximum(alpha, inside)
    return np.concatenate([np.repeat(tone[..., None], 3, -1), 255 * alpha[..., None]], -1)


def night(height=128):
    """All around oneself in a moonlit night, for glossy things to mirror: the way along the course is in the middle."""
    y, x = np.mgrid[0:height, 0:2 * height]
    turn, up = np.radians((x + .5) / height * 180 - 180), np.radians(90 - (y + .5) / height * 180)
    way = np.stack([np.sin(turn) * np.cos(up), np.sin(up), np.cos(turn) * np.cos(up)], -1)
    tone = lambda colour: np.array([int(colour[i:i + 2], 16) for i in (0, 2, 4)], float)
    lay = lambda over, share, colour: over + (tone(colour) - over) * np.clip(share, 0, 1)[..., None]

    picture = lay(np.tile(tone('6F8CF0'), (height, 2 * height, 1)), way[..., 1] * 2.2, '141F66')
    rng = np.random.default_rng(4)
    for _ in range(9):                                     # clouds: a few puffs side by side, bright above
        at, high, wide = rng.uniform(-np.pi, np.pi), rng.uniform(.25, .75), rng.uniform(.10, .2)
        for k in range(-2, 3):
            aside = (turn - at - k * wide * .9 + np.pi) % (2 * np.pi) - np.pi
            r = np.hypot(aside * np.cos(high), (up - high) * 1.6) / (wide * (1.2 - .25 * abs(k)))
            picture = lay(picture, (1 - r) * 5 * .8, 'B9C8FF')
    moon = np.radians((-128, 44))                          # as in settings/Lighting/Night.json
    near = way @ np.array([np.sin(moon[0]) * np.cos(moon[1]), np.sin(moon[1]), np.cos(moon[0]) * np.cos(moon[1])])
    picture = lay(picture, np.exp((near - 1) * 14) * .8, 'C9D6FF')
    picture = lay(picture, (near - np.cos(.2)) * 200, 'FFFFFF')
    hills = .10 + .05 * np.sin(turn * 5) + .03 * np.sin(turn * 11 + 1)
    picture = lay(picture, (hills - up) * 30, '1B2A6B')
    picture = lay(picture, -up * 4, '24406A')
    return np.concatenate([picture, np.full((height, 2 * height, 1), 255)], -1)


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
    for name, make in (('Finish', finish), ('BlobShadow', blob), ('Heart', heart), ('Leaves', leaves), ('Night', night), *rain):
        write_png(os.path.join(sys.argv[1], name + '.png'), make())
