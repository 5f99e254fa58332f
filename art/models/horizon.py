"""One large thing for the horizon of each level, by which it is known. Unlit: light and haze are painted on. Origin on the ground, z up, front
towards -y."""
from palette import *
from scenery import front
from toykit import *


def with_lamps(g, lamps, dimmed=1.0):
    """Joins a thing with what shines on it by itself. Alpha says how much the level's light and haze dim each of them."""
    g.open = np.repeat((dimmed, 0.0), (len(g.v), len(lamps.v)))
    return g.merge(lamps)


def faceted(g, shape, tones, M=None):
    """Adds a thing with flat faces. Three tones: in the shade, between, and where the low sun from the left finds it."""
    shape = ([tuple(M @ Vector(p)) for p in shape[0]], shape[1]) if M else shape
    at = lambda tone, p: tone(p) if callable(tone) else tone

    def paint(face):
        a, b, c = (Vector(shape[0][k]) for k in face[:3])
        light = 1 + 1.3 * (b - a).cross(c - a).normalized().dot(Vector((-.93, -.08, .35)))
        return lambda p: mix(at(tones[0], p), at(tones[1], p), light) if light < 1 else mix(at(tones[1], p), at(tones[2], p), light - 1)
    g.add(shape, [paint(f) for f in shape[1]])


def frustum(w0, w1, z0, z1, deep=1.0):
    """A block that is w0 wide below and w1 above. It has no top, which nobody sees from the road."""
    ring = lambda w, z: [(x * w / 2, y * w * deep / 2, z) for x, y in ((-1, -1), (1, -1), (1, 1), (-1, 1))]
    if not w1:
        return ring(w0, z0) + [(0, 0, z1)], [(i, (i + 1) % 4, 4) for i in range(4)]
    return ring(w0, z0) + ring(w1, z1), [(i, (i + 1) % 4, 4 + (i + 1) % 4, 4 + i) for i in range(4)]


def lit(dark, light, x=0, y=0):
    """Colours a round thing around x, y. The sun stands behind the player's left shoulder."""
    side = lambda p: .5 + .5 * math.sin(math.atan2(p[1] - y, p[0] - x) + math.radians(215))
    return lambda p: mix(dark, light, side(p))


def foliage(rng, r, rough=.07):
    """A puff of leaves with an uneven outline, to be painted."""
    v, f = sphere(r, 1 if r < 7 else 2)
    return [tuple(x * k for x in p) for p, k in zip(v, rng.uniform(1 - rough, 1 + rough, len(v)))], f


def palace():
    """Of the king. 100 m high."""
    g, lamps, n = Geo('unlit'), Geo('unlit'), pick(16, 12, 8)
    wall, roof, gold = ('#8A5AB4', '#FFF8E6'), ('#6A1F66', '#EE3F70'), '#FFC93A'

    def tower(x, y, r, h, tip):
        g.add(lathe([(r, 0), (r, h), (r * 1.25, h + r * .4), (r * 1.25, h + r * .9), (0, h + r * .9)], n), lit(*wall), T(x, y, 0))
        g.add(lathe([(r * 1.45, h + r * .8), (r * .75, h + tip * .45), (0, h + tip)], n), lit(*roof), T(x, y, 0))
        g.add(ball(r * .28, 1), gold, T(x, y, h + tip))

    for x, w, h in ((0, 46, 40), (-38, 34, 26), (38, 34, 26)):
        g.add(rbox(w, 26, h, .5, 1), grad_z('#74368C', '#C9788E', -h / 4, h / 2), T(x, 0, h / 2))
        g.add(rbox(w + 1.5, 28, 2, .5, 1), gold, T(x, 0, h))
        for i in range(int(w / 8)):
            arch = [(2 * a, 0, h * b) for a, b in ((-1, .38), (1, .38), (1, .64), (.7, .72), (0, .76), (-.7, .72), (-1, .64))]
            lamps.add((arch, [tuple(range(7))]), '#FFE07A', T(x + (i - (int(w / 8) - 1) / 2) * 8, -13.3, 0))
    for x, y, r, h, tip in ((0, 4, 9, 62, 35), (-23, -8, 6, 46, 24), (23, -8, 6, 46, 24), (-56, -6, 7, 32, 24), (56, -6, 7, 32, 24)):
        tower(x, y, r, h, tip)
    return with_lamps(g, lamps, .6)


def pyramids():
    """Two with golden tips, and a sphinx that watches the road. 100 m high."""
    g, rows = Geo('unlit'), 7
    gold, stone = ('#E07A1E', '#FFC22E', '#FFF2A0'), (('#8A4A74', '#D98A62', '#FFDF9E'), ('#7C4070', '#CC7A58', '#FFD084'))
    for x, y, w, h in ((26, 40, 150, 100), (96, 90, 100, 64)):
        for i in range(rows):
            low, high = i / rows, (i + 1) / rows
            faceted(g, frustum(w * (1 - low), w * (1 - high), h * low, h * high), gold if i == rows - 1 else stone[i % 2], T(x, y, 0) @ R(33))

    skin, blue = ('#964E66', '#E08C58', '#FFD692'), ('#1B4FB0', '#2C7BE8', '#5AB4FF')
    sphinx = T(-50, -30, -14) @ S(1.2)
    faceted(g, frustum(46, 34, 0, 44, 1.4), skin, sphinx @ T(0, 20, 0))
    for x in (-15, 15):
        faceted(g, rbox(13, 50, 14, 2), skin, sphinx @ T(x, -26, 20))
    for i, (w0, w1) in enumerate(((52, 48), (48, 44), (44, 40), (40, 36), (36, 31), (31, 20))):
        faceted(g, frustum(w0, w1, 38 + 6 * i, 44 + 6 * i, .5), gold if i % 2 else blue, sphinx)
    faceted(g, rbox(22, 12, 28, 5), skin, sphinx @ T(0, -13, 55))
    faceted(g, frustum(4, 7, 33, 43), blue, sphinx @ T(0, -18, 0))
    disc = lambda w, h, start: ([(w * math.cos(a), 0, h * math.sin(a)) for a in np.linspace(start, TAU, 9)], [tuple(range(9))])
    eye, smile = disc(2, 2.9, TAU / 9), disc(4.2, 3, math.pi)
    for x, z, shape in ((-4.6, 58, eye), (4.6, 58, eye), (0, 50, smile)):
        g.add(shape, '#7A3F52', sphinx @ T(x, -21.5, z))
    return g


def ice_palace():
    """Spires of ice with a light in them. 100 m high."""
    g, lamps = Geo('unlit'), Geo('unlit')
    ice = '#2A55D8', grad_z('#4F9CFF', '#58B8FF', 0, 100), '#FFF4C8'

    def spire(x, y, r, h, lean, lamp):
        M = T(x, y, 0) @ R(lean, 'Y')
        faceted(g, lathe([(r * .9, 0), (r, h - r * 2.4), (0, h)], 6), ice, M)
        if lamp:
            z = h - r * 3.2
            kite = [(0, 0, z - r * 1.7), (r * .32, 0, z), (0, 0, z + r * .8), (-r * .32, 0, z)]
            lamps.add((kite, [(0, 1, 2, 3)]), grad_z('#FF9A2E', '#FFF2A0', z - r * 2, z + r), M @ T(0, -r * 1.05, 0))

    for side in (-1, 1):
        for x, y, r, h, lean, lamp in ((19, -6, 10, 78, 3, True), (37, -4, 9, 60, 7, True), (53, -2, 8, 44, 12, False), (11, -18, 7, 50, 2, False),
                                       (28, -17, 6, 42, 5, False)):
            spire(side * x, y, r, h - 2 * (side + 1), side * lean, lamp)
    spire(0, 0, 14, 100, 0, True)
    return with_lamps(g, lamps)


def volcano():
    """A plume drifts from its glowing mouth. 100 m high with that."""
    g, lava, m, rows, top = Geo('unlit'), Geo('unlit'), pick(24, 18, 14), pick(8, 6, 4), 78
    wide = lambda a, t: (14 + 96 * t ** 1.5) * (1 + (.10 * math.sin(3 * a + 1) + .07 * math.sin(7 * a)) * t)
    at = lambda a, t, out=0: ((wide(a, t) + out) * math.cos(a), (wide(a, t) + out) * math.sin(a), top * (1 - t) + out)
    slope = [at(TAU * j / m, i / rows) for i in range(rows + 1) for j in range(m)]
    faces = [(i * m + j, i * m + m + j, i * m + m + (j + 1) % m, i * m + (j + 1) % m) for i in range(rows) for j in range(m)
             if math.sin(TAU * (j + .5) / m) < .3]                 # nobody sees the others
    g.add((slope, faces), lit('#4E2460', '#E0654E'))
    lava.add(lathe([(16, top - 2), (13, top + 3), (8, top - 3), (0, top - 4)], 24), grad_z('#FFF6A0', '#FF9A2E', top - 3, top + 3))

    steps = pick(8, 6, 5)
    for start, swing, end, w in ((-1.85, .30, .66, .24), (-1.20, -.16, .40, .17), (-2.60, .12, .34, .17)):
        way = [(start + swing * math.sin(5 * t), t, w * (1 - t / end) ** .7) for t in np.linspace(0, end, steps)]
        banks = [at(a + side * w, t, 2) for a, t, w in way for side in (-1, 1)]
        lava.add((banks, [(2 * i, 2 * i + 2, 2 * i + 3, 2 * i + 1) for i in range(steps - 1)]), grad_z('#FF4A2E', '#FFE868', top * (1 - end), top))

    for x, z, r in ((5, 86, 8), (17, 92, 11), (34, 95, 13), (53, 97, 10), (67, 98, 6)):
        g.add(sphere(r, 1 if r < 9 else pick(2, 2, 1)), lambda p, r=r: mix('#B888B0', '#FFF4E4', .5 + .6 * (p[2] - .6 * p[0]) / r), T(x, 0, z) @ S(1, 1, .75))
    return with_lamps(g, lava)


def balloon(r, gores, tones):
    """Its basket stands on the ground."""
    g = Geo('unlit')
    skin = [(.26, .62), (.34, .7), (.54, .94), (.76, 1.26), (.93, 1.62), (1, 2.02), (.94, 2.42), (.72, 2.76), (.38, 2.96), (0, 3.02)]
    shape = lathe([(a * r, b * r) for a, b in skin], gores * 2)

    def cloth(tone):
        light = lambda p: .78 * lit((0,) * 3, (1,) * 3)(p)[0] + .48 * min(1, max(0, (p[2] / r - .6) / 2))
        return lambda p: mix(mix('#3A4FA8', tone, .62), mix(tone, '#FFFFFF', .16), light(p))

    g.add(shape, [cloth(tones[i % (gores * 2) // 2 % len(tones)]) for i in range(len(shape[1]))])
    g.add(lathe([(.13 * r, 0), (.17 * r, .26 * r), (0, .26 * r)], 8), lit('#7A4520', '#C98845'))
    for side in (-1, 1):
        g.add(tube([(side * .15 * r, 0, .24 * r), (side * .27 * r, 0, .66 * r)], .025 * r, 4, cap=False), '#8A5A3A')
    return g


def balloons():
    """Of travellers, over the meadow. The largest hangs 50 m above the ground."""
    g = Geo('unlit')
    g.merge(balloon(23, 12, ('#FF5A4A', '#FF9B2E', '#FFD94A', '#4CC96A', '#35AEF5', '#8B5CF0')), T(0, 0, 50))
    g.merge(balloon(9.5, 8, ('#FF6A3D', '#FFF6E2')), T(-56, 40, 72))
    g.merge(balloon(7, 8, ('#8B5CF0', '#FFE9A6')), T(43, 60, 60))
    return front(g)


def snowman():
    """The one whom all others are children of. 100 m high."""
    g, snow = Geo('unlit'), lambda r: lambda p: mix('#86A9EE', '#FFFFFF', .62 + .5 * (p[2] - .75 * p[0] - .35 * p[1]) / r)
    for r, z in ((31, 20), (22, 52), (15.5, 75)):
        g.add(sphere(r, 3), snow(r), T(0, 0, z))
    scarf = lit('#D9480F', '#FF9B2E')
    g.add(ring(15.2, 4.4, 63.5, 20, 6), scarf)
    g.add(rbox(8, 4, 20, 1, 1), scarf, T(11, -17, 53) @ R(-10, 'Y') @ R(-14, 'X'))
    g.add(lathe([(3.4, 0), (0, 17)], 8), lambda p: mix('#E05A00', '#FFA63A', .5 + p[1] / 5), T(2, -14, 75) @ R(34) @ R(90, 'X'))
    for x, y, z, r in ((-5.4, -13.6, 80.5, 2), (6, -13.4, 80.5, 2), (0, -21.6, 57, 2.2), (0, -21.8, 49, 2.2)):
        g.add(sphere(r, 1), '#1E2A5E', T(x, y, z))
    hat = T(0, 0, 87) @ R(8, 'Y')
    g.add(lathe([(0, 0), (18, 0), (18, 2.6), (11.5, 2.8), (12.5, 17), (0, 17)], 16), lit('#1B2760', '#46589E'), hat)
    g.add(lathe([(12, 2.8), (12.4, 7)], 16), scarf, hat)
    for side, up in ((-1, 0), (1, 18)):
        hand = (side * 44, -4, 57 + up)
        g.add(tube([(side * 19, 0, 56), (side * 32, -3, 57 + up * .3), hand], (2, 1.7, 1.3), 5), lit('#5A3826', '#9A6238'))
        for x, z in ((3, 8), (9, 3)):
            g.add(tube([hand, (hand[0] + side * x, -4, hand[2] + z)], 1.1, 4), '#8A5A3A')
    return front(g)


def blossom_tree():
    """Two trunks that part and meet again in one crown. 100 m high, on a knoll."""
    g, rng = Geo('unlit'), np.random.default_rng(4)
    g.add(lathe([(95, 0), (78, 12), (46, 24), (18, 30), (0, 31)], 18), lambda p: mix('#B77FC0', '#F3B9D6', .5 - p[0] / 160))
    bark = lambda p: mix('#6B3A5C', '#B5708A', .5 - p[0] / 40)
    for side in (-1, 1):
        way = bend([(side * 9, 0, 26), (side * 17, 0, 40), (side * 3, side * 3, 54), (-side * 22, 0, 72)], 14, 3)
        g.add(tube(way, list(np.linspace(6.5, 3.2, len(way))), 6), bark)
        g.add(tube([(side * 13, 0, 46), (side * 34, 0, 66)], (3.6, 2.4), 6), bark)
    puffs = [(0, 2, 81, 20), (-23, 4, 78, 16), (25, 3, 76, 17), (-43, 2, 70, 13), (46, 2, 67, 14), (-9, -9, 68, 13), (12, -8, 71, 14),
             (-29, -8, 67, 13), (31, -8, 64, 11), (-59, 2, 62, 9), (62, 2, 60, 7), (-12, -6, 86, 11), (15, -3, 89, 10)]
    for x, y, z, r in puffs:
        tone = rng.uniform(-.07, .07)
        shine = lambda p, r=r, z=z, tone=tone: mix('#BE3F8C', '#FFDCEA', .44 + tone + .36 * (p[2] - .6 * p[0]) / r + (z - 72) / 70)
        g.add(foliage(rng, r), shine, T(x, y, z) @ S(1, 1, rng.uniform(.74, .88)))
    return front(g)


def keep(stone):
    """A round tower with battlements, from 44 m up."""
    g = Geo('unlit').add(lathe([(14, 44), (12, 56), (12, 88), (14, 91), (14, 95), (0, 95)], 14), stone)
    for a in range(22, 360, 45):
        place = R(a) @ T(11.6, 0, 97)
        g.add(rbox(5, 5, 6, 0), stone(place.translation), place)
    return g


def broken_tower(stone, inside, rim):
    """Open above; rim has the heights of its edge, once around."""
    n, rows = len(rim), ((11.5, 44), (10, 56), (10, None), (7, None), (7, 56))
    v = [(r * math.cos(TAU * i / n), r * math.sin(TAU * i / n), z or top) for r, z in rows for i, top in enumerate(rim)]
    f = [(k + i, k + (i + 1) % n, k + n + (i + 1) % n, k + n + i) for k in range(0, 4 * n, n) for i in range(n)]
    return Geo('unlit').add((v, f), [stone] * 2 * n + ['#EDB89C'] * n + [inside] * n)


def ruin():
    """A castle whose wall somebody broke through, above red woods. 100 m high."""
    g, rng = Geo('unlit'), np.random.default_rng(5)
    stone, inside = lit('#5B3F73', '#DDA08C'), '#553A68'
    g.add(lathe([(125, 0), (108, 18), (84, 36), (60, 47), (0, 50)], 20), lambda p: mix('#84506A', '#DE9257', .5 - p[0] / 190))
    g.merge(keep(stone), T(-43, 0, 0))
    g.merge(broken_tower(stone, inside, (73, 81, 81, 91, 91, 85, 85, 76, 64, 67, 61, 61)), T(41, 0, 0))

    for x, top in zip(range(-32, 36, 4), (75, 71, 75, 71, 75, 71, 74, 66, 58, 53, 0, 0, 54, 57, 65, 70, 75)):
        if top:
            g.add(rbox(4.02, 7, top - 44, 0), lambda p: mix('#7A5276', '#CC9488', .5 + p[2] / 40 - p[1] / 23), T(x, 4, (top + 44) / 2))
    for x, y, z in ((-46, -12.2, 78), (-38, -11.8, 66), (39, -10.2, 63)):
        g.add(rbox(3, 1, 7, 0), inside, T(x, y, z))

    tones = ('#A8321E', '#F2702C'), ('#B5481A', '#FFA63A'), ('#8E2440', '#E5503C')
    trees = ((-92, 6), (-80, 9), (-68, 7), (-57, 10), (-45, 6), (-34, 8), (-22, 6), (-13, 4), (18, 5), (28, 8), (42, 6), (53, 10), (67, 7), (80, 9))
    for i, (x, r) in enumerate(trees):
        leaves = lambda p, r=r, tone=tones[i % 3]: mix(*tone, .5 + .45 * (p[2] - .6 * p[0]) / r)
        g.add(foliage(rng, r), leaves, T(x, -22 - 4 * (i % 2), 50 - max(0, abs(x) - 45) * .42))
    return front(g)
