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

    def body(self, g, sub, share=1.0, lift=0.0, patches=0.0, mat='ground'):
        """One closed skin over all puffs; patches of light and dark hint at leaves."""
        v, f = sphere(1, sub)
        # The coarsest sphere would end in a tip: turned, it has an edge there.
        way = np.array([R(31.7, 'Y') @ Vector(p) for p in v] if sub == 1 else v)
        far = self.reach(way)
        if sub < 3:
            # So few corners can't follow each puff: halfway to an even egg they look round instead of cut.
            across = np.array([self.reach(np.array([d, -d])).mean() for d in np.eye(3)])
            far = (far + 1 / np.linalg.norm(way / across, axis=1)) / 2
        p = self.middle + way * (far * share)[:, None]
        k = (p[:, 2] - self.low) / (self.high - self.low) * .8 + way[:, 2] * .2 + lift
        col = self.tone(k)
        if patches:
            k = k[np.array(f)].mean(1) + self.rng.uniform(-patches, patches, len(f))
            col = [tuple(c) for c in self.tone(k)]
        g.add((p.tolist(), f), col, mat=mat, soft=unit(way + (0, 0, .2)))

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
            return self.body(g, *pick((), (), (2, 1.04), (1, 1.12)), patches=.16)
        self.body(g, 3, pick(.93, .98), pick(-.12, -.03), pick(0, .15))
        self.leaves(g, pick(*counts), size * pick(1, 1.25), pick(HEXAGON, DIAMOND))


def trunk(g, height, col=TRUNK):
    rings = [((0, 0, 0), .17), ((.03, 0, height * .5), .12), ((0, 0, height), .11)][::pick(1, 1, 1, 2)]
    g.add(tube([p for p, _ in rings], [r for _, r in rings], 10, cap=False), col, mat='ground')
    if pick(1, 1, 0):
        g.add(lathe([(.30, 0), (.19, .10), (.15, .3)], 12), col, mat='ground')


def stem(r, h):
    """What one bumps into: a straight trunk."""
    return solid((r, 0), (r, h), seg=6)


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


def birch(mat, colours):
    """Its leaves are cut out of a picture: two skins, one in the other, through which one sees the sky."""
    h, g = 1.9, Geo('ground')
    trunk(g, h + 2.2, '#F1EDE4')
    for z, a in ((.55, 0), (.95, 140), (1.3, 250), (1.7, 60)):
        g.add(rbox(.16, .03, .05), '#4A4652', R(a) @ T(0, -.12, z))
    crown = Crown([(0, 0, h + .9, 1.0), (.3, .1, h + .3, .7), (-.3, -.1, h + .45, .75), (0, .1, h + 1.9, .75), (.05, 0, h + 2.5, .45)], colours, 3)
    if pick(1, 1, 0):
        crown.body(g, pick(3, 2), .8, mat=mat)
        crown.body(g, pick(3, 2), mat=mat)
    else:
        crown.body(g, pick((), (), 2, 1), patches=.1)
    return g


def bush(i):
    rnd, g = random.Random(i + 50), Geo('ground')
    puffs = [(0, 0, .38, .55), (.48, .1, .28, .40), (-.45, -.05, .30, .42), (.05, -.3, .25, .38)]
    puffs = [(x + rnd.uniform(-.1, .1), y + rnd.uniform(-.1, .1), z, r) for x, y, z, r in puffs]
    Crown(puffs, FRESH if i % 2 else COOL, i + 9).grow(g, (320, 60), .115)
    return g


def fir(seed, snow='#FFFFFF', h=4.6, colours=('#0F7A5C', '#27B07C')):
    """Stacked skirts with scalloped hems; snow hangs over each in soft tongues."""
    rnd = random.Random(seed)
    g = Geo('matte')
    g.add(lathe([(.20, 0), (.17, .9)], 10), '#8A5A3A', mat='ground')
    mat, tiers, seg = 'snow' if snow else 'ground', 4, pick(40, 24, 8)
    for k in range(tiers):
        z0, r = .55 + k * (h - 1.0) / tiers * .92, 1.42 * (1 - k / tiers) ** .85 + .25
        t, phase = 1.75 - k * .17, rnd.uniform(0, 6)
        #        hem                        its top      edge and lip of the snow                            slope                         tip
        rows = [(r * .5, z0 + .12), (r * .97, z0), (r, z0 + .09), (r * .86, z0 + t * .20), (r * .87, z0 + t * .25), (r * .56, z0 + t * .52), (r * .27, z0 + t * .82), (0, z0 + t)]
        kept = pick(range(8), (1, 2, 3, 4, 5, 7), (1, 3, 7))
        with detail(0):
            v, f = lathe([rows[i] for i in kept], seg)
        out = []
        for i, (x, y, z) in enumerate(v):
            a, q, row = math.atan2(y, x), math.hypot(x, y), kept[min(i // seg, len(kept) - 1)]
            lobe, w = abs(math.sin(a * 4 + phase)), max(0, q / r - .35)
            m, dz = 1 + .10 * w * lobe, -.26 * w * lobe
            if row in (3, 4):                                # tongues of snow between the lobes of the hem
                s = abs(math.sin(a * 4 + phase + math.pi / 2)) ** 1.4 * (.8 + .4 * math.sin(a * 3 + seed))
                m, dz = m * (1 + .11 * s), dz - .13 * t * s
            out.append((x * m, y * m, z + dz))
        hem = {0: colours[0], 1: grad_z(colours[0], colours[1], z0 - .25, z0 + .15), 2: colours[1]}
        top = snow or grad_z(colours[1], '#74DDA4', z0, z0 + t * 1.2)
        g.add((out, f), [hem.get(kept[i // seg], top) for i in range(len(f))], mat=mat)
    return g


def cactus(seed, colours=('#1E9A63', '#56D07A')):
    rnd = random.Random(seed)
    g, seg = Geo('plastic'), pick(18, 12, 6)

    def limb(path, r):
        path = bend(path, .35)
        a, b = np.array(path[-2]), np.array(path[-1])        # closer rings where the end rounds off
        ends = pick((.4, .70, .85, .95, 1.0), (.6, .85, 1.0), (.8, 1.0))
        path = path[:-1] + [tuple(a + (b - a) * t) for t in ends]
        far = np.linalg.norm(b - a)
        radii = [r] * (len(path) - len(ends)) + [r * math.sqrt(max(.03, 1 - max(0, 1 - (1 - t) * far / r) ** 2)) for t in ends]
        with detail(0):
            v, f = tube(path, radii, seg, cap=False)
        middle = [Vector(p) for p in path for _ in range(seg)]
        ribs = [tuple(c + (Vector(p) - c) * (1 if i % 3 or seg < 12 else .80)) for i, (p, c) in enumerate(zip(v, middle))]
        g.add((ribs, f + [tuple(reversed(range(len(v) - seg, len(v))))]), grad_z(colours[0], colours[1], 0, 2.6))
    h, a = rnd.uniform(2.2, 3.0), rnd.uniform(-.3, .3)
    limb([(0, 0, 0), (0, 0, h * .5), (0, 0, h)], .30)
    limb([(0, 0, h * .38), (.72, a, h * .38), (.72, a, h * .82)], .19)
    limb([(0, 0, h * .52), (-.64, -a, h * .52), (-.64, -a, h * .86)], .17)
    for p in pick(((0, 0, h), (.72, a, h * .82)), ((0, 0, h),), ()):
        for k in range(6):
            g.add(ball(.075, 1), '#FF5FA8', T(*p) @ R(60 * k) @ T(.075, 0, .02))
        g.add(ball(.06, 1), '#FFD84A', T(*p) @ T(0, 0, .06))
    return g


def palm(seed, h=4.2, colours=('#1F9A5A', '#9BE05A')):
    rnd = random.Random(seed)
    g, lean, n = Geo('ground'), random.Random(seed + 7).uniform(.5, 1.0), pick(9, 5, 3)
    at = lambda t: Vector((lean * t * t, 0, h * t))
    for i in range(n):                                       # stacked rings, each a little cup
        a, b, r = at(i / n), at((i + 1) / n), .21 - .08 * i / n
        M = Matrix.Translation(a) @ (b - a).to_track_quat('Z', 'Y').to_matrix().to_4x4()
        g.add(lathe([(r * .82, 0), (r * 1.15, (b - a).length * .98), (r * .7, (b - a).length)], 14), '#C98A4E' if i % 2 else '#B5743C', M)
    top, m = at(1), pick(10, 6, 3)
    for k in range(pick(10, 10, 8)):
        turn, length = (36 if pick(1, 1, 0) else 45) * k + rnd.uniform(-8, 8), rnd.uniform(1.7, 2.1)
        up = rnd.uniform(.35, .75) if k % 2 else rnd.uniform(.05, .3)
        v = []
        for i in range(m + 1):
            t = i / m
            x, z = length * t * (1 - .12 * t), up * math.sin(t * 2.0) - 1.15 * t * t
            w = .34 * math.sin(math.pi * min(1, .12 + t * .88)) ** .75 * (1 if i % 2 or m < 6 else .74)
            v += [(x, -w, z - w * .45), (x, 0, z + .03), (x, w, z - w * .45)]
        f = [q for a in range(0, m * 3, 3) for q in ((a, a + 3, a + 4, a + 1), (a + 1, a + 4, a + 5, a + 2))]
        soft = unit(np.array(v) * (.5, .5, 0) + (0, 0, 1))
        M = Matrix.Translation(top) @ R(turn)
        soft = [tuple(M.to_3x3() @ Vector(s)) for s in soft]
        g.add((v, f), lambda p: mix(colours[0], colours[1], .25 + .75 * p[0] / length), M, mat='leaf', soft=soft)
    for k in range(pick(3, 3, 0)):
        g.add(ball(.13, 2), '#A8622E', Matrix.Translation(top) @ R(120 * k) @ T(.16, 0, -.12))
    return g


BLADES = {'Grass': ('#2F8F2E', '#66C436', '#B4EA52'), 'Desert': ('#8C9A34', '#B9BE4A', '#EFE07A')}


def tuft(theme, seed=3):
    """A wide tuft of blades, lit like the ground below it."""
    rng = np.random.default_rng(seed)
    root, middle, tip = (np.array(lin(c)) for c in BLADES[theme])
    n, wide, reach = pick((56, .05, .72), (20, .10, .66), (12, .23, .62))
    g = Geo('leaf')
    for i in range(n):
        a, r = i * 2.39996, reach * math.sqrt((i + .5) / n)
        x, y, h = r * math.cos(a), r * math.sin(a), rng.uniform(.22, .38) * (1.15 - .4 * r)
        # Most blades show their flat side to a camera that looks along the course.
        turn, bend_x, bend_y = rng.uniform(-.9, .9), rng.uniform(-.5, .5) * h, rng.uniform(-.5, .5) * h
        s = np.array((math.cos(turn), math.sin(turn), 0)) * wide / 2
        at = lambda q: np.array((x + bend_x * q ** 1.8, y + bend_y * q ** 1.8, h * q - .02))
        tone = rng.uniform(.86, 1.1)
        if pick(1, 1, 0):
            v = [at(0) - s * .85, at(0) + s * .85, at(.5) - s, at(.5) + s, at(1)]
            f, c = [(0, 1, 3, 2), (2, 3, 4)], [root, root, middle, middle, tip]
        else:
            v, f, c = [at(0) - s, at(0) + s, at(1)], [(0, 1, 2)], [root, root, tip]
        soft = unit(np.array([(bend_x, bend_y, h * 3)] * len(v)))
        g.add(([tuple(p) for p in v], f), np.array(c) * tone, soft=soft)
    g.open = np.array([.55 + .45 * min(1, max(0, p[2]) / .12) for p in g.v])
    return g


FLOWERS = {'White': ('#FFFFFF', '#FFC914'), 'Yellow': ('#FFE14D', '#FF9A1F'), 'Pink': ('#FF8AC4', '#FFF3C4')}


def flowers(name, seed=1):
    """A patch of daisies that look out of the grass; they have no stems."""
    rng, (petal, heart) = np.random.default_rng(seed), FLOWERS[name]
    g = Geo('leaf')
    for i in range(7):
        a, r, size = i * 2.4, .62 * math.sqrt((i + .3) / 7), rng.uniform(.065, .095)
        M = T(r * math.cos(a), r * math.sin(a), rng.uniform(.24, .36)) @ R(rng.uniform(-25, 10), 'X') @ R(rng.uniform(0, 60)) @ S(size)
        out = rounded(star(6, .48, 1.08), .25, 2) if pick(1, 0) else star(3, 1, 1)
        v = [(0, 0, 0)] + [(x, y, .12) for x, y in out]
        petals = [tuple(range(1, len(v)))] if pick(0, 0, 1) else [(0, k, k % len(out) + 1) for k in range(1, len(v))]
        up = [(0, 0, 1)]
        g.add((v, petals), petal, M, soft=up * len(v))
        n = pick(6, 6, 4)
        g.add(([(.34 * math.cos(t), .34 * math.sin(t), .14) for t in np.linspace(0, TAU, n + 1)[:-1]], [tuple(range(n))]), heart, M, soft=up * n)
    return g


def sunflower(h=1.1):
    """One that looks at whoever comes down the course. Thin parts have two sides of their own, so that one material does for all."""
    g = Geo('ground')
    head = T(0, -.07, h) @ R(66, 'X') @ S(1.2)

    def petals(n, inner, outer, low, high, thick, tones, turn):
        """A closed star that is thickest in its middle."""
        out = star(n, inner, outer, turn)
        v = [(0, 0, thick), (0, 0, -thick)] + [(x, y, .05 if math.hypot(x, y) > (inner + outer) / 2 else 0) for x, y in out]
        k = len(out)
        f = [(0, 2 + i, 2 + (i + 1) % k) for i in range(k)]
        if pick(1, 0):
            f += [(1, 2 + (i + 1) % k, 2 + i) for i in range(k)]
        else:
            # A field has thousands of them, and their backs are hardly seen.
            rim = [i for i, p in enumerate(out) if math.hypot(*p[:2]) > (inner + outer) / 2][::2]
            f += [(2 + rim[0], 2 + rim[i + 1], 2 + rim[i]) for i in range(1, len(rim) - 1)]
        M = head @ T(0, 0, low)
        # Lit like the whole head, or each petal would be a facet.
        front = (M.to_3x3() @ Vector((0, 0, 1)) + Vector((0, 0, .6))).normalized()
        g.add((v, f), lambda p: mix(tones[0], tones[1], min(1, math.hypot(p[0], p[1]) / outer)), M, soft=[tuple(front)] * len(v))

    if pick(1, 0, 0):
        petals(13, .15, .27, -.015, 0, .02, ('#E8801A', '#FFB01C'), .24)
    petals(pick(13, 9), .16, .28, .01, 0, .03, ('#FF9F1A', '#FFDD2E'), 0)
    heart = [(.135, .02), (.12, .065), (.05, .085), (0, .085)] if pick(1, 0) else [(.135, .02), (0, .09)]
    g.add(lathe(heart, pick(12, 5)), lambda p: mix('#4A2412', '#8A4A1E', math.hypot(p[0], p[1]) / .135), head)

    path = [(0, 0, -.03), (0, 0, .1), (.015, .02, h * .55), (0, 0, h - .03), (0, -.06, h)]
    corners = [(.04 * math.cos(a), .04 * math.sin(a)) for a in (0.5, 2.6, 4.7)]
    three_sided = ([(x, y + lean, z) for lean, z in ((0, -.03), (-.03, h)) for x, y in corners], [(0, 1, 4, 3), (1, 2, 5, 4), (2, 0, 3, 5)])
    g.add(tube(path, .034, 7, cap=False) if pick(1, 0) else three_sided, grad_z('#2C8A3A', '#6CC24A', 0, h))
    for z, turn, size in ((.2, 15, .46), (.36, 170, .44), (.52, -60, .38), (.68, 110, .3))[:pick(4, 2)]:
        leaf = [(0, 0, 0), (.4, -.38, .22), (.4, .38, .22), (1, 0, .02), (.45, 0, .12)]
        f = pick([(0, 1, 4), (1, 3, 4), (3, 2, 4), (2, 0, 4)], [(0, 1, 3), (0, 3, 2)])
        M = T(0, 0, z * h) @ R(turn) @ S(size)
        up = [(0, 0, 1)] * len(leaf)
        for side in (f, [tuple(reversed(t)) for t in f])[:pick(2, 1)]:
            g.add((leaf, side), lambda p: mix('#2F9440', '#8CDB55', p[0]), M, soft=up)
    return g
