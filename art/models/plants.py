"""Trees, bushes and what grows in desert and snow. Origin on the ground, z up.

Crowns are round puffs covered with small leaves that are all shaded by the crown's own soft normal. Leaves have the
material "leaf", which is seen from both sides and casts no shadow; the body below them casts it.
"""
import random

from palette import *
from toykit import *

FRESH, COOL = ('#2FA04A', '#8FDF4A'), ('#1E8F62', '#5FD07A')
SQUASH = np.array((1, 1, .9))
HEXAGON = [(-1, 0), (-.5, -.62), (.5, -.62), (1, 0), (.5, .62), (-.5, .62)]
DIAMOND = [(-1, 0), (0, -.66), (1, 0), (0, .66)]


def unit(v):
    return v / np.maximum(np.linalg.norm(v, axis=1), 1e-9)[:, None]


class Crown:
    """Several overlapping puffs, (x, y, z, radius) each."""

    def __init__(self, puffs, colours, seed):
        self.p = np.array(puffs, float)
        self.dark, self.light = (np.array(lin(c)) for c in colours)
        self.low, self.high = (self.p[:, 2] - self.p[:, 3]).min(), (self.p[:, 2] + self.p[:, 3]).max()
        self.middle = self.p[:, :3].mean(0)
        self.rng = np.random.default_rng(seed)

    def reach(self, way):
        """How far the puffs extend from the middle in some directions."""
        best = np.zeros(len(way))
        for x, y, z, r in self.p:
            o, d = (self.middle - (x, y, z)) / SQUASH, way / SQUASH
            a, b, c = (d * d).sum(1), (d * o).sum(1), (o * o).sum() - r * r
            best = np.maximum(best, (-b + np.sqrt(np.maximum(b * b - a * c, 0))) / a * (b * b > a * c))
        return best

    def tone(self, k):
        k = np.clip(k, 0, 1)[:, None]
        return self.dark * (1 - k) + self.light * k

    def body(self, g, sub, share=1.0, lift=0.0, patches=0.0):
        """One closed skin over all puffs; patches of light and dark hint at leaves."""
        v, f = sphere(1, sub)
        way = np.array(v)
        p = self.middle + way * (self.reach(way) * share)[:, None]
        k = (p[:, 2] - self.low) / (self.high - self.low) * .8 + way[:, 2] * .2 + lift
        k = k[np.array(f)].mean(1) + self.rng.uniform(-patches, patches, len(f))
        g.add((p.tolist(), f), [tuple(c) for c in self.tone(k)], mat='ground', soft=unit(way + (0, 0, .2)))

    def leaves(self, g, count, size, corners):
        """Flat leaves on the outside of the puffs."""
        rng, n = self.rng, count * 2
        who = rng.choice(len(self.p), n, p=self.p[:, 3] ** 2 / (self.p[:, 3] ** 2).sum())
        d = unit(rng.normal(size=(n, 3)))
        p = self.p[who, :3] + d * self.p[who, 3:] * SQUASH
        inside = np.zeros(n, bool)
        for i, q in enumerate(self.p):
            inside |= (who != i) & (np.linalg.norm((p - q[:3]) / SQUASH, axis=1) < q[3] * .93)
        keep = np.where(~inside)[0][:count]
        p, d, n, k = p[keep], d[keep], len(keep), len(corners)
        face = unit(d + rng.normal(size=(n, 3)) * .38)
        s = unit(np.cross(face, rng.normal(size=(n, 3))))
        t = np.cross(face, s)
        wide = size * rng.uniform(.75, 1.25, n)[:, None]
        v = np.stack([p + d * size * .12 + s * a * wide + t * b * wide - face * abs(a) * wide * .12 for a, b in corners], 1)
        height = (p[:, 2] - self.low) / (self.high - self.low)
        col = self.tone(height * .55 + (d[:, 2] * .5 + .5) * .55 - .08 + rng.uniform(-.06, .06, n))
        soft = unit(d * .6 + unit(p - self.middle) * .5 + (0, 0, .15))
        faces = [tuple(range(i * k, i * k + k)) for i in range(n)]
        g.add((v.reshape(-1, 3).tolist(), faces), np.repeat(col, k, 0), mat='leaf', soft=np.repeat(soft, k, 0))

    def grow(self, g, counts, size):
        """counts: leaves at the first two levels; from afar the bare body is enough."""
        if pick(0, 0, 1):
            return self.body(g, 2, 1.04, patches=.16)
        self.body(g, 3, pick(.93, .98), pick(-.12, -.03), pick(0, .15))
        self.leaves(g, pick(*counts), size * pick(1, 1.25), pick(HEXAGON, DIAMOND))


def trunk(g, height, col=TRUNK):
    g.add(tube([(0, 0, 0), (.03, 0, height * .5), (0, 0, height)], [.17, .12, .11], 10, cap=False), col, mat='ground')
    if pick(1, 1, 0):
        g.add(lathe([(.30, 0), (.19, .10), (.15, .3)], 12), col, mat='ground')


def oak(i):
    rnd, h = random.Random(i), 1.7
    puffs = [(0, 0, h + 1.25, 1.20)]
    for k in range(5):
        a = TAU * k / 5 + rnd.uniform(-.3, .3)
        puffs.append((math.cos(a) * .85, math.sin(a) * .85, h + .55 + rnd.uniform(-.15, .5), rnd.uniform(.72, .95)))
    puffs.append((rnd.uniform(-.2, .2), rnd.uniform(-.2, .2), h + 2.0, .85))
    g = Geo('ground')
    trunk(g, h + .6)
    Crown(puffs, FRESH if i % 2 else COOL, i).grow(g, (1100, 170), .18)
    return g


def bush(i):
    rnd, g = random.Random(i + 50), Geo('ground')
    puffs = [(0, 0, .38, .55), (.48, .1, .28, .40), (-.45, -.05, .30, .42), (.05, -.3, .25, .38)]
    puffs = [(x + rnd.uniform(-.1, .1), y + rnd.uniform(-.1, .1), z, r) for x, y, z, r in puffs]
    Crown(puffs, FRESH if i % 2 else COOL, i + 9).grow(g, (320, 60), .115)
    return g
