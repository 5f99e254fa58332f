"""What a level's idea needs beside or on the road: to burst through, or to ride around. Origin on the ground, z up."""
import plants
from palette import *
from toykit import *

FALLEN = '#D23A1C', '#F26A22', '#FF9A24', '#FFC736', '#FFE06A', '#A8301E'


def leaf_heap():
    """Somebody has raked it together in the midst of the road. It ends in single leaves, or it would pass for a rock."""
    g, high, wide = Geo('ground'), .92, 1.3
    rng = np.random.default_rng(11)

    def height(r):
        return high * (.5 + .5 * math.cos(math.pi * min(r / wide, 1))) ** .8

    steps = pick(8, 6, 4)
    ground = lathe([(wide * (1 - i / steps), height(wide * (1 - i / steps))) for i in range(steps + 1)], pick(22, 16, 12))
    tones = [FALLEN[k] for k in rng.integers(0, 4, len(ground[1]))]
    g.add(ground, pick('#D9661F', '#DE6E22', tones))
    if not pick(1, 1, 0):
        return g
    # Densely on the heap, and ever fewer around it.
    n, size = pick((330, .15), (110, .2))
    on = rng.random(n) < .8
    r = np.where(on, wide * np.sqrt(rng.random(n)), wide * (.95 + .75 * rng.random(n) ** 1.5))
    for k in range(n):
        turn, tilt = rng.uniform(0, math.tau), .75 if on[k] else .12
        way = Vector((math.cos(turn), math.sin(turn), 0))
        slope = (height(r[k] + .05) - height(max(r[k] - .05, 0))) / .1
        up = (Vector((-slope * way.x, -slope * way.y, 1)).normalized() + Vector(rng.normal(size=3) * tilt * .5)).normalized()
        s = up.cross(Vector(rng.normal(size=3))).normalized()
        t = up.cross(s)
        at = way * r[k] + Vector((0, 0, height(r[k]) + .035))
        big = size * rng.uniform(.75, 1.3)
        leaf = [at + s * (a * big) + t * (b * big) + up * (abs(a) * big * .22) for a, b in pick(plants.HEXAGON, plants.DIAMOND)]
        soft = (Vector((-slope * way.x * .6, -slope * way.y * .6, 1.2))).normalized()
        g.add((leaf, [tuple(range(len(leaf)))]), FALLEN[rng.integers(0, len(FALLEN))], mat='leaf', soft=[soft] * len(leaf))
    return g


# (radius, height) of a rock needle's ledges, from its foot to its cap.
LEDGES = [(7.2, -5), (6.6, 1), (5.2, 2), (5.4, 6), (4.2, 7), (4.5, 11), (3.5, 12), (3.9, 16), (3.1, 17), (3.6, 19), (5.4, 21), (5.9, 24), (5.0, 25.6), (3.2, 26)]
BANDS = '#C25528', '#F0935A', '#D96C38', '#FFB070'


def rock_needle():
    """A pillar of layered rock that the wind has left standing, with a cap. Its foot goes deep, to stand on a slope."""
    seg, v, f, tones = pick(20, 14, 8), [], [], []
    for i, (r, z) in enumerate(LEDGES):
        for j in range(seg):
            a = math.tau * (j + .5 * (i % 2)) / seg
            rough = 1 + .09 * math.sin(a * 3 + i * .5) + .05 * math.sin(a * 5 - i)
            v.append((math.cos(a) * r * rough, math.sin(a) * r * rough, z + .35 * math.sin(a * 2 + i)))
    for i in range(len(LEDGES) - 1):
        for j in range(seg):
            k = (j + 1) % seg
            f.append((i * seg + j, i * seg + k, (i + 1) * seg + k, (i + 1) * seg + j))
            tones.append('#FFD09A' if i > 10 else mix(BANDS[i // 2 % 4], '#FFD09A', .55) if i % 2 else BANDS[i // 2 % 4])
    f.append(tuple((len(LEDGES) - 1) * seg + j for j in range(seg)))
    return Geo('matte').add((v, f), [*tones, '#FFD9A8'])


def rock_needle_collider():
    return solid((6.4, -5), (5.6, 2), (4.6, 12), seg=8)
