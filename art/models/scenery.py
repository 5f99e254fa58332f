"""What stands on the horizon. Light and haze are painted into the colours: material "unlit", no fog."""
from mathutils import geometry

from toykit import *

THEMES = {'Grass': ('#BFE9FB', '#7FA9DB', '#F4FAFF'), 'Snow': ('#B9D8FA', '#5F86D6', '#FFFFFF'), 'Desert': ('#FFE0B0', '#D9694A', '#FFD9A0')}


def smooth(x, a, b):
    t = np.clip((x - a) / (b - a), 0, 1)
    return t * t * (3 - 2 * t)


def blend(a, b, t):
    return np.asarray(a) * (1 - t[:, None]) + np.asarray(b) * t[:, None]


def grid(v, n, m):
    """Faces of n closed rows of m points, from the top down."""
    return [(i * m + j, i * m + m + j, i * m + m + (j + 1) % m, i * m + (j + 1) % m) for i in range(n - 1) for j in range(m)]


def front(g):
    """Without the faces that are turned away: what moves along with the player is always seen from one side."""
    seen, corner = Geo(g.mat), 0
    seen.v = g.v
    for face, mat, flat in zip(g.f, g.m, g.flat):
        normal, end = geometry.normal([g.v[i] for i in face]), corner + len(face)
        if normal.y < .15:
            seen.f.append(face)
            seen.m.append(mat)
            seen.flat.append(flat)
            seen.c += g.c[corner:end]
            seen.soft += g.soft[corner:end]
        corner = end
    return seen


def peak(theme, seed, haze=.12):
    """A snow-capped mountain 100 m high, wrapped in haze at its foot."""
    fog, body, cap = (np.array(lin(c)) for c in THEMES[theme])
    rng, (n, m) = np.random.default_rng(seed), pick((12, 32), (8, 20), (5, 12))
    g = Geo('unlit')
    for x, y, h in ((0, 0, 100), (rng.uniform(60, 80), 20, rng.uniform(55, 75)), (-rng.uniform(60, 85), 10, rng.uniform(50, 70))):
        t = np.linspace(0, 1, n)[:, None] + np.zeros((1, m))
        a = np.linspace(0, TAU, m, endpoint=False)[None] + np.zeros((n, 1))
        ridge = 1 + (.22 * np.sin(a * 3 + x) + .13 * np.sin(a * 7 + 2 * x)) * np.sin(t * math.pi)
        r, z = h * 1.2 * t ** .92 * ridge, h * (1 - t) ** 1.12 * (1 - .08 * np.sin(a * 5 + x) * t)
        v = np.stack([x + r * np.cos(a), y + r * np.sin(a), z], -1).reshape(-1, 3)
        up, a = (z / h).ravel(), a.ravel()
        lit = .5 + .5 * np.cos(a - math.radians(142) + .3 * np.sin(t.ravel() * 9))
        c = blend(body * .82, np.minimum(body * 1.22, 1), lit)
        snow = smooth(up + .10 * np.sin(a * 6 + x), .60, .66)
        c = c * (1 - snow[:, None]) + blend(cap * .80, cap, lit) * snow[:, None]
        c = blend(c, fog, np.clip(1 - smooth(up, 0, .75) + haze, 0, .97))
        g.add((v.tolist(), grid(v, n, m)), c)
    return g


HILLS = {'Green': ('#BFE9FB', '#4F9FA6', '#94D69C'), 'Lilac': ('#FBDDE8', '#8F86CF', '#F0BBDD'), 'Rust': ('#FBE0B8', '#BC8290', '#F6C58A')}


def hills(theme):
    """A group of round hills, the highest 100 m, some 600 m wide. Turn it by its azimuth, so that it shows its front."""
    fog, dark, light = HILLS[theme]
    g, rows = Geo('unlit'), [(math.cos(a), math.sin(a)) for a in np.linspace(0, math.pi / 2, 6)]
    for x, y, w, h in ((0, 0, 210, 100), (-190, -30, 170, 66), (170, -40, 190, 74)):
        tone = lambda p, w=w, h=h: mix(fog, mix(dark, light, .5 + .3 * (p[2] / h - p[0] / w * 1.6)), .06 + .44 * p[2] / 100)
        g.add(lathe([(w * r, h * z * z * (1.6 - .6 * z)) for r, z in rows], 16), tone, T(x, y, 0))
    return front(g)


def mesa(seed, haze=.14):
    """A table mountain 70 m high with painted strata."""
    fog, body, cap = (np.array(lin(c)) for c in THEMES['Desert'])
    rng, m = np.random.default_rng(seed), pick(40, 24, 14)
    rows = [(2.1, 0, 1.0), (1.45, .22, .96), (1.12, .34, .92), (1.06, .36, 1.12), (1.02, .58, 1.06), (.98, .60, 1.2), (.90, .62, 1.24),
            (.86, .84, .98), (.84, .97, 1.02), (.78, 1.0, 1.3), (.01, 1.0, 1.35)][::-1]
    rows = pick(rows, rows, [rows[i] for i in (0, 1, 3, 6, 8, 10)])
    a = np.linspace(0, TAU, m, endpoint=False)
    p = rng.uniform(0, 6, 3)
    wave = 1 + .14 * np.sin(a * 2 + p[0]) + .09 * np.sin(a * 5 + p[1]) + .05 * np.sin(a * 11 + p[2])
    lit, r, v, c = .5 + .5 * np.cos(a - math.radians(160)), rng.uniform(24, 46), [], []
    for wide, high, band in rows:
        v.append(np.stack([wide * r * wave * np.cos(a), wide * r * wave * np.sin(a), np.full(m, high * 70)], 1))
        tone = blend(cap * .85, cap, lit) if high > .96 else blend(body * .74 * band, np.minimum(body * 1.28 * band + .03, 1), lit)
        k = min(1, (1 - high) * .45 + haze)
        c.append(tone * (1 - k) + fog * k)
    return Geo('unlit').add((np.concatenate(v).tolist(), grid(v, len(rows), m)), np.concatenate(c))


def cloud(seed, size=40):
    """Soft toy cloud, flat below, about 40 m half wide."""
    rng, g = np.random.default_rng(seed), Geo('unlit')
    white, under = np.array(lin('#FFFFFF')), np.array(mix('#BDEBFF', '#55B4FA', .35))
    for i in range(6):
        k = i / 5 * 2 - 1
        r = size * (.42 - .20 * abs(k) ** 1.5) * rng.uniform(.85, 1.15)
        v, f = sphere(1, pick(3, 2, 2))
        n = np.array(v)
        lit = smooth(np.clip(.62 + .45 * n[:, 2] - .18 * n[:, 0], 0, 1), .1, .85)
        p = n * r
        p[:, 2] = np.where(p[:, 2] < 0, p[:, 2] * .35, p[:, 2])
        g.add(((p + (k * size * .85, 0, r * .55 - size * .08)).tolist(), f), blend(under, white, lit))
    return g
