"""Large things beside the course, which are seen from afar and remembered. Origin on the ground, z up, faces towards -y."""
from palette import *
from toykit import *

GATE = 9.4                                                 # from the road's middle to a rock arch's feet
CABIN = (4.6, 3.8, 2.3)                                    # width, length, height of its walls


def rock_arch():
    """A gate through a table mountain, wide enough for the road and what is played on it. Its feet go deep, so that it may stand on a slope."""
    n, across = pick(44, 24, 14), pick((0, .08, .36, .64, .92, 1), (0, .1, .5, .9, 1), (0, .2, .8, 1))
    # Layers of rock stand out one above the other.
    layer = lambda z: math.sin(z * 1.9 + .5)
    v = []
    for i in range(n + 1):
        a = math.pi * (i / n * 1.2 - .1)
        c, s = math.cos(a), math.sin(a)
        rough = 1 + .025 * math.sin(a * 7 + 1)
        inner = np.array((-GATE * c * (1.06 - .1 * s), 8.8 * s)) * rough
        outer = np.array((-math.copysign(abs(c) ** .55, c) * (16.5 - 2.6 * s), math.copysign(abs(s) ** .5, s) * 13.2 + c))
        outer[0] *= 1 + .045 * layer(outer[1])
        if s < 0:
            inner[1] = outer[1] = s * 14
        deep = 2.3 + 1.2 * c * c + .3 * math.sin(a * 7)
        for side in (-1, 1):
            for t in across[::-side]:
                x, z = inner * (1 - t) + outer * t
                v.append((x, side * (deep * (1 + .09 * layer(z)) - (.7 if t in (0, 1) else 0)), z))
    m = 2 * len(across)
    f = [(i * m + j, i * m + m + j, i * m + m + (j + 1) % m, i * m + (j + 1) % m) for i in range(n) for j in range(m)]
    tone = lambda p: mix(mix('#C25528', '#FFB070', .5 + .5 * layer(p[2])), '#FFCB90', (p[2] - 11.2) / 1.2)
    return Geo('matte').add((v, f), tone)


def rock_arch_foot(side):
    """Reaches up to where nobody flies."""
    return convex([(side * x, y, z) for x, z in ((GATE + .3, -2), (16.5, -2), (GATE - .6, 4), (15, 8)) for y in (-3, 3)])


def cabin():
    """A log cabin with lit windows below thick snow."""
    g, (w, l, h) = Geo('matte'), CABIN
    for i in range(5):
        g.add(rbox(w, l, h / 5, .14), ('#B8702F', '#C98040')[i % 2], T(0, 0, h / 10 + i * h / 5))
    gable = [(-w / 2, 0), (w / 2, 0), (0, w * .42)]
    g.add(slab(gable, l - .2, .05, 1), '#C98040', T(0, 0, h) @ R(90, 'X'))
    for s in (-1, 1):
        M = T(0, 0, h + w * .42) @ R(s * 40, 'Y') @ T(s * 1.75, 0, 0)
        g.add(rbox(3.7, l + 1.0, .16, .05), WOOD_D, M @ T(0, 0, .08))
        g.add(rbox(3.75, l + 1.1, .42, .19, 3), '#F7FCFF', M @ T(0, 0, .34), mat='snow')
    top = h + w * .42 + .42
    g.add(tube([(0, -l / 2 - .5, top), (0, l / 2 + .5, top)], .27, 10), '#F7FCFF', mat='snow')
    g.add(rbox(1.0, .16, 1.6, .06), BLUE, T(0, -l / 2, .85))
    g.add(stud(.07), GOLD, T(.3, -l / 2 - .08, .85) @ R(90, 'X'))
    for x, z, s in ((-1.45, 1.3, .78), (1.45, 1.3, .78), (0, h + .62, .6)):
        g.add(rbox(s + .22, .14, s + .22, .05), CREAM, T(x, -l / 2 - .01, z))
        g.add(rbox(s, .14, s, .03), '#FFB72E', T(x, -l / 2 - .05, z), mat='glow')
        for a, b in ((.09, s), (s, .09)):
            g.add(rbox(a, .14, b, .02), CREAM, T(x, -l / 2 - .08, z))
    g.add(rbox(.75, .75, 1.7, .08), STEEL, T(1.2, .7, h + 1.75))
    return g.add(rbox(.95, .95, .34, .15, 3), '#F7FCFF', T(1.2, .7, h + 2.65), mat='snow')


def cabin_collider():
    w, l, h = CABIN
    return convex([(x * w / 2, y * l / 2, z) for x in (-1, 1) for y in (-1, 1) for z in (0, h)])


def crystals():
    """A cluster of ice as tall as a tree."""
    g = Geo('ice')
    for turn, lean, r, h in ((0, 4, .95, 6.2), (60, 20, .62, 4.3), (135, 27, .5, 3.3), (200, 17, .7, 4.8), (265, 30, .46, 2.7), (320, 24, .56, 3.7)):
        spike = [(r * .78, -.6), (r, h * .72), (r * .62, h * .86), (0, h)]
        M = R(turn) @ T(r * .9 if lean > 5 else 0, 0, 0) @ R(lean, 'Y')
        shape = lathe(spike, 6)
        tones = [mix('#3F9DF5', '#7FD0FF', (i * 5 % 6) / 5) for i in range(6)]
        g.add(shape, [tones[i % 6] if i < 6 else mix(tones[i % 6], '#F2FCFF', .45 if i < 12 else .75) for i in range(len(shape[1]))], M, flat=True)
    return g


def crystals_collider():
    return solid((1.5, 0), (1.9, 3), (.6, 6))
