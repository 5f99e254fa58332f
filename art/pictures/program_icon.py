"""Makes the icons that the system shows for the program from a picture of the game: python3 program_icon.py PICTURE OUT"""
import struct
import subprocess
import sys


def png(size):
    """The picture without its empty border, as large as a square allows."""
    return subprocess.run(['convert', sys.argv[1], '-trim', '+repage', '-background', 'none', '-filter', 'Lanczos', '-resize', f'{size}x{size}',
                           '-gravity', 'center', '-extent', f'{size}x{size}', '-strip', 'PNG32:-'], check=True, capture_output=True).stdout


def ico(sizes):
    """For Windows."""
    pictures = [png(size) for size in sizes]
    at, entries = 6 + 16 * len(sizes), b''
    for size, picture in zip(sizes, pictures):
        entries += struct.pack('<BBBBHHII', size % 256, size % 256, 0, 0, 1, 32, len(picture), at)
        at += len(picture)
    return struct.pack('<HHH', 0, 1, len(sizes)) + entries + b''.join(pictures)


def icns(kinds):
    """For macOS."""
    pictures = b''.join(kind + struct.pack('>I', 8 + len(picture)) + picture for kind, picture in ((kind, png(size)) for kind, size in kinds))
    return b'icns' + struct.pack('>I', 8 + len(pictures)) + pictures


for ending, data in (('.ico', ico((16, 24, 32, 48, 64, 256))), ('.icns', icns(((b'ic11', 32), (b'ic12', 64), (b'ic07', 128), (b'ic08', 256))))):
    with open(sys.argv[2] + ending, 'wb') as file:
        file.write(data)
