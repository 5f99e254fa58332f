"""What stands in the king's garden. Origin on the ground, z up, faces towards -y where a front exists."""
from palette import *
from toykit import *

LEAF, LEAF_L = '#1F8A4C', '#6CCB5A'
MARBLE, MARBLE_D = '#FFF4E4', '#E4CBB8'
TERRACOTTA = '#E07A4A'
WATER = '#3FC4F2'


def clipped(shape, low, high):
    """Leaves that shears have cut: light where the sun reaches them, with a little grain."""
    grain = lambda p: .5 + .5 * math.sin(p[0] * 9.1 + p[1] * 7.3 + p[2] * 8.7)
    return shape, lambda p: mix(LEAF, LEAF_L, min(1, max(0, (p[2] - low) / (high - low)) * .8 + .2 * grain(p)))


def hedge(length=4.5, h=.85, w=.7):
    """One length of it; a ball of leaves with a golden knob stands where the next begins."""
    g = Geo('ground')
    g.add(*clipped(rbox(w, length, h, .16, 3), -h / 2, h / 2), T(0, length / 2, h / 2))
    g.add(*clipped(rbox(w * 1.2, w * 1.2, h * 1.35, .14, 2), -h * .7, h * .7), T(0, 0, h * .67))
    g.add(ball(.26, 3), lambda p: mix(LEAF, LEAF_L, .6 + p[2] * 1.4), T(0, 0, h * 1.35 + .2))
    return g.add(ball(.09, 2), GOLD, T(0, 0, h * 1.35 + .49), mat='coin')


def topiary(balls=((.62, 1.15), (.45, 1.95), (.3, 2.55))):
    """Balls of leaves above each other, in a pot."""
    g = Geo('ground')
    pot = fillet([(0, 0), (.34, 0), (.46, .48), (.53, .48), (.53, .62), (.42, .62), (.40, .56), (0, .56)], [0, .04, .03, .03, .03, .02, 0, 0], pick(3, 2, 1))
    g.add(lathe(pot, pick(24, 16, 10)), TERRACOTTA, mat='matte')
    g.add(tube([(0, 0, .5), (0, 0, balls[-1][1])], .07, pick(10, 8, 5)), TRUNK)
    for r, z in balls:
        g.add(ball(r, 3), lambda p, r=r: mix(LEAF, LEAF_L, .5 + p[2] / r * .45 + .08 * math.sin(p[0] * 23 + p[1] * 19)), T(0, 0, z))
    return g.add(star_on_top(), GOLD, T(0, 0, balls[-1][1] + balls[-1][0] + .16), mat='coin')


def star_on_top():
    v, f = slab(rounded(star(5, .1, .21, math.pi / 2), .03, 2), .09, .02, 1)
    return [(x, z, y) for x, y, z in v], [tuple(reversed(p)) for p in f]


def fountain():
    """Two basins, water that falls from one into the other, and a crown of jets."""
    g, n = Geo('matte'), pick(40, 26, 14)
    rim = lambda r, z, h, t: fillet([(r - t, z), (r, z), (r, z + h), (r - t, z + h), (r - t, z + h * .55), (0, z + h * .55)], [0, .05, .07, .07, .03, 0], pick(3, 2, 1))
    g.add(lathe(rim(2.3, 0, .62, .3), n), lambda p: mix(MARBLE_D, MARBLE, p[2] / .5))
    g.add(ring(2.17, .09, .64, n, pick(8, 6, 4)), GOLD, mat='coin')
    g.add(lathe([(2.0, .47), (0, .47)], n), WATER, mat='glow')
    g.add(lathe(fillet([(.5, .3), (.24, .75), (.2, 1.3), (.95, 1.62), (1.02, 1.78), (.9, 1.78), (0, 1.7)], [0, .1, .1, .05, .04, .03, 0], pick(3, 2, 1)), n),
          lambda p: mix(MARBLE_D, MARBLE, (p[2] - .4) / 1.2))
    g.add(lathe([(.88, 1.75), (0, 1.75)], n), WATER, mat='glow')
    for i in range(8):
        a = TAU * i / 8
        fall = [(.25 + .8 * t, 1.74 + 2.1 * t * (1 - t) * 1.4 - 1.2 * t * t) for t in np.linspace(0, 1.12, pick(9, 6, 4))]
        g.add(tube([(math.cos(a) * r, math.sin(a) * r, z) for r, z in fall], .05, pick(6, 5, 3)), '#DDF7FF', mat='glow')
    g.add(lathe([(.12, 1.7), (.09, 2.5), (.16, 2.75), (0, 2.95)], pick(12, 8, 6)), '#EFFBFF', mat='glow')
    return g


def fountain_collider():
    return solid((2.3, 0), (2.3, .62), seg=12)
