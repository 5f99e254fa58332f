"""What a level's idea needs beside or on the road: to burst through, or to ride around. Origin on the ground, z up."""
import plants
from palette import *
from toykit import *

FALLEN = '#C83A1C', '#FFB92E'


def leaf_heap():
    """Somebody has raked it together in the midst of the road."""
    g = Geo('ground')
    puffs = [(0, 0, .22, .74), (.72, .10, .10, .52), (-.70, -.06, .10, .54), (.22, -.52, .08, .48), (-.18, .54, .08, .50)]
    plants.Crown(puffs, FALLEN, 11).grow(g, (260, 70), .17)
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
