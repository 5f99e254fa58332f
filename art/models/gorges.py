"""What stands in the gorges of the desert. Origin on the bottom, z up."""
from palette import *
from toykit import *

PILLAR = (26, 2.9)                                         # height, half the width of its head


def rock_pillar(seed):
    """A table of rock that wind has left standing, narrow below its head."""
    n, steps = pick(18, 12, 7), pick(17, 11, 6)
    height, half = PILLAR
    layer = lambda z: math.sin(z * 1.25 + seed * 2)
    v = []
    for j in range(steps + 1):
        z = height * j / steps
        up = j / steps
        radius = half * (1.25 - .62 * math.sin(math.pi * min(1, up * 1.08)) ** 2 + .09 * layer(z))
        for i in range(n):
            a = math.tau * i / n
            r = radius * (1 + .1 * math.sin(a * 3 + seed) + .06 * math.sin(a * 5 + z * .3))
            v.append((r * math.cos(a), r * math.sin(a) * .85, z))
    # A rounded rim, and a flat top that sand lies on.
    top = len(v) - n
    for inset, rise in ((.88, .35), (.0, .5)):
        v += [(x * inset, y * inset, height + rise) for x, y, _ in v[top:top + n]]
    rows = len(v) // n
    f = [(j * n + i, j * n + (i + 1) % n, (j + 1) * n + (i + 1) % n, (j + 1) * n + i) for j in range(rows - 1) for i in range(n)]
    tone = lambda p: mix(mix('#B24C26', '#F59C5E', .5 + .5 * layer(p[2])), '#FFDC9E', (p[2] - height + .4) / .6)
    return Geo('matte').add((v, f), tone)
