"""Things on and beside the course. Origin on the ground, z up, faces towards -y where a front exists."""
import random

from palette import *
from toykit import *

GOLD_L, GOLD_D, GOLD_S = '#FFC42E', '#FF9A12', '#FFE256'


def coin(r=.34):
    """A standing coin; the raised star marks it as this game's money."""
    g = Geo('coin')
    M = T(0, 0, r) @ R(90, 'X')
    if pick(0, 0, 0, 1):
        # Hundreds of them are seen from afar, a few pixels high.
        return g.add(lathe([(0, -.05), (r, 0), (0, .05)], 18), '#FFB422', M)
    p = pick(fillet([(0, -.035), (r * .78, -.035), (r * .80, -.06), (r, -.06), (r, .06), (r * .80, .06), (r * .78, .035), (0, .035)],
                    [0, .005, .02, .03, .03, .02, .005, 0], 3),
             [(0, -.035), (r * .78, -.035), (r * .82, -.06), (r * .95, -.06), (r, 0), (r * .95, .06), (r * .82, .06), (r * .78, .035), (0, .035)],
             [(0, -.05), (r * .78, -.05), (r, -.05), (r, .05), (r * .78, .05), (0, .05)])
    v, f = lathe(p, pick(32, 30, 26))
    g.add((v, f), [GOLD_L if max(math.hypot(*v[k][:2]) for k in q) > r * .785 else GOLD_D for q in f], M)
    out = star(5, r * .32, r * .62, math.pi / 2)
    if pick(0, 0, 1):
        for z, way in ((.052, 1), (-.052, -1)):
            g.add(([(x, y, z) for x, y in out], [tuple(range(10))[::way]]), GOLD_S, M)
        return g
    return g.add(slab(rounded(out, r * .16, 4) if pick(1, 0) else out, .105, .012, 2), GOLD_S, M)


def diamond(r=.30):
    """Cut gem, eight sides, flat facets with one tone each."""
    shape = lathe([(0, 0), (r, r * 1.12), (r * .66, r * 1.62), (0, r * 1.62)], 8)
    tones = ['#FF5FE0', '#E01FBC', '#FF8CEB', '#C915A6', '#FF74E6', '#EB35C8', '#FFA3F0', '#D41FB2']
    return Geo('coin').add(shape, [tones[(i * 3 + i // 8) % 8] if i < 16 else '#FFD3FB' for i in range(len(shape[1]))], flat=True)


# Boards, their frame, and its light edges.
WOOD = '#C97A33', '#F2B05E', '#FFD08A'
IRON = '#9A5A2A', '#71859C', '#A9BCD0'


def crate_shell(tones, s=.8):
    """Dark panels in a light frame, so that the edges read from afar."""
    g, (board, frame, edge) = Geo('matte'), tones
    w = s * .17
    if pick(0, 0, 1):
        return far_crate_shell(g, tones, s, w)

    g.add(rbox(s * .90, s * .90, s * .90, 0, 0), board, T(0, 0, s / 2))
    for i in (-1, 1):
        for j in (-1, 1):
            d = s / 2 - w / 2
            beam(g, s, w, w, .03, edge, T(0, i * d, j * d + s / 2))
            beam(g, w, s - 2 * w, w, .03, frame, T(i * d, 0, j * d + s / 2))
            beam(g, w, w, s - 2 * w, .03, frame, T(i * d, j * d, s / 2))
    for k in range(4):
        g.add(rbox(s * .90, .05, w * .9, .02), frame, T(0, 0, s / 2) @ R(90 * k) @ T(0, -s * .455, 0) @ R(45, 'Y'))
    return g


def far_crate_shell(g, tones, s, w):
    """The same painted on a box: walls of crates are seen from afar for long."""
    board, frame, edge = tones
    o, i = s / 2, s / 2 - w

    def sheet(x, z, to_x, to_z, colour, M):
        g.add(([(x, 0, z), (to_x, 0, z), (to_x, 0, to_z), (x, 0, to_z)], [(0, 1, 2, 3)]), colour, M)

    for turn in (R(0), R(90), R(180), R(270), R(-90, 'X')):
        M = T(0, 0, o) @ turn @ T(0, -o, 0)
        sheet(-o, -o, o, -i, edge, M)
        sheet(-o, i, o, o, edge, M)
        sheet(-o, -i, -i, i, frame, M)
        sheet(i, -i, o, i, frame, M)
        sheet(-i, -i, i, i, board, M)
    for k in range(4):
        sheet(-s * .42, -w * .45, s * .42, w * .45, frame, T(0, 0, o) @ R(90 * k) @ T(0, -o - .004, 0) @ R(45, 'Y'))
    return g


def crate_piece(tones, s=.8):
    """Half of a side: a board with its part of the frame, lying flat round its own middle."""
    g, (board, frame, edge) = Geo('matte'), tones
    w = s * .17
    # A wall that bursts throws more than a hundred of them: only the longest edge is round.
    g.add(rbox(s * .9, s * .42, .06, 0, 0), board, T(0, -s * .02, 0))
    g.add(rbox(s, w, .11, .025, 1), edge, T(0, s * .25 - w / 2, 0))
    g.add(rbox(w, s * .33, .11, 0, 0), frame, T(-s / 2 + w / 2, -s * .08, 0))
    return g.add(rbox(w, s * .33, .11, 0, 0), frame, T(s / 2 - w / 2, -s * .08, 0))


def crate(tones=WOOD, s=.8):
    """The whole crate, and under the names that the breaking looks for its twelve pieces."""
    piece, d = crate_piece(tones, s), s / 2 - .055
    sides = [T(0, 0, s / 2) @ turn for turn in (R(0), R(180, 'X'), R(90, 'X'), R(-90, 'X'), R(90, 'Y'), R(-90, 'Y'))]
    halves = [side @ T(0, 0, d) @ R(180 * k) @ T(0, s * .25, 0) for side in sides for k in (0, 1)]
    return Node('Crate', children=[Node('Shell', children=levels(lambda: crate_shell(tones, s), last=3)),
                                   *(Node(f'MDL_Crate.{i + 1:03}', piece, M) for i, M in enumerate(halves))])


def cone(h=.72):
    g = Geo('plastic')
    g.add(slab(plate(.54, .54, .08), .07, .025), '#FF6A00', T(0, 0, .035))
    for depth, (radius, colour) in enumerate([(.215, '#C24A00'), (.175, '#7A2C06'), (.10, '#4A1A08')]):  # It is hollow, which shows when it lies.
        n, z = 16, -.007 - .002 * depth
        g.add(([(radius * math.cos(math.tau * i / n), radius * math.sin(math.tau * i / n), z) for i in range(n)], [tuple(reversed(range(n)))]), colour)
    low, high = h * .36, h * .62
    rings = [(.205, .06), (.155, low), (.112, high), (.055, h * .97), (.03, h), (0, h)]
    shape = lathe(rings, 24)
    return g.add(shape, ['#FFFDF5' if low <= min(shape[0][k][2] for k in f) < high - .01 else '#FF7A12' for f in shape[1]])


def cone_collider(h=.72):
    return convex([(x * .27, y * .27, z) for x in (-1, 1) for y in (-1, 1) for z in (0, .07)] + [(.05 * math.cos(a), .05 * math.sin(a), h) for a in (0, 2, 4)])


def pole(h=2.6):
    g = Geo('plastic')
    return g.add(tube([(0, 0, 0), (0, 0, h)], .045, 10), CREAM).add(ball(.09, 2), '#FFC914', T(0, 0, h + .05))


def cloth(h=2.6):
    """White, because the game tints it."""
    nx, L, H = pick(10, 6, 3), 1.25, .78
    v = [(.05 + L * i / nx, .12 * math.sin(i / nx * 5.2) * i / nx, h - .08 - H * j * (1 - .15 * i / nx)) for i in range(nx + 1) for j in (0, 1)]
    f = [(2 * i, 2 * i + 1, 2 * i + 3, 2 * i + 2) for i in range(nx)]
    return Geo('Mat_Flag').add((v, f), lambda p: mix('#D8D8D8', '#FFFFFF', .6 + .4 * math.sin(p[0] * 4)))


def fence(n=3, step=1.5):
    """Low rail fence along the course."""
    g = Geo('matte')
    for i in range(n + 1):
        beam(g, .14, .14, .78, .045, CREAM, T(0, i * step, .36))
    for z in (.32, .58):
        beam(g, .07, n * step + .3, .11, .03, CREAM, T(0, n * step / 2, z))
    return g


def sign(turn):
    """Board with arrows into a curve: 1 to the right, -1 to the left."""
    g = Geo('plastic')
    for x in (-.45, .45):
        g.add(tube([(x, 0, 0), (x, 0, 1.0)], .05, 10), CREAM)
    g.add(slab(plate(1.6, .6, .1), .1, .03), RED, T(0, 0, 1.05) @ R(90, 'X'))
    arrow = [(-.12, -.2), (.06, -.2), (.24, 0), (.06, .2), (-.12, .2), (.06, 0)]
    arrow = [(x * turn, y) for x, y in arrow][::turn]
    for k in range(3):
        g.add(slab(arrow, .03, .005, 1, bottom=False), '#FFFFFF', T((-.48 + .42 * k) * turn, -.06, 1.05) @ R(90, 'X'))
    return g


def tower():
    g = Geo('matte')
    p = [(1.9, 0), (1.9, .5), (1.65, .6), (1.15, 5.2), (1.35, 5.4), (1.35, 5.7), (1.05, 6.3), (.5, 6.85), (0, 7.0)]
    shape = lathe(p, 24)
    low = [min(shape[0][k][2] for k in f) for f in shape[1]]
    g.add(shape, [STEEL if z < .55 else '#FFF4DC' if z < 5.1 else '#FF5B5B' for z in low])
    door = rounded([(-.45, 0), (.45, 0), (.45, 1.3), (0, 1.7), (-.45, 1.3)], .2)
    return g.add(slab(door, .2, .05), TRUNK, T(0, -1.75, .5) @ R(90, 'X'))


def sails():
    """Turn about the course's direction."""
    g = Geo('matte')
    g.add(ball(.38, 2), '#FFC914', mat='plastic')
    for k in range(4):
        M = R(90 * k + 20, 'Y')
        g.add(rbox(.16, .12, 4.2, .04), TRUNK, M @ T(0, 0, 2.1))
        g.add(rbox(1.0, .06, 3.0, .03), '#FFF8EA', M @ T(.42, 0, 2.6))
        for z in (1.6, 2.6, 3.6):
            g.add(rbox(1.02, .09, .12, .02), '#FF5B5B', M @ T(.42, 0, z))
    return g


def chest_box():
    g, wood, rim = Geo('coin'), '#C9682B', '#FFC21A'
    g.add(rbox(1.2, .8, .52, .07), wood, T(0, 0, .27), mat='matte')
    g.add(rbox(1.04, .64, .04, .01), '#FFE680', T(0, 0, .52), mat='glow')
    for x in (-.50, .50, 0):
        g.add(rbox(.17 if x else .20, .87, .56, .04), rim, T(x, 0, .27))
    return g.add(rbox(1.26, .86, .08, .03), rim, T(0, 0, .50))


def chest_lid():
    """Hinged at the back edge, which is its origin."""
    g, rim, n = Geo('coin'), '#FFC21A', pick(14, 10, 6)
    arc = [(.40 * math.cos(math.pi * i / n), .36 * math.sin(math.pi * i / n)) for i in range(n + 1)]
    lid = [(-.40, -.02), (.40, -.02)] + arc[1:-1]
    M = T(0, -.40, .02) @ R(90, 'Z') @ R(90, 'X')
    g.add(slab(lid, 1.2, .05, 3), '#E07A34', M, mat='matte')
    for x in (-.50, .50, 0):
        g.add(slab([(p * 1.07, q * 1.10) for p, q in lid], .17 if x else .20, .03, 2), rim, T(x, 0, 0) @ M)
    g.add(rbox(.30, .10, .34, .05), '#FFE680', T(0, -.86, -.05))
    return g.add(ball(.06, 2), '#7A3B12', T(0, -.91, -.02))


def rock(seed, colours, flat=.7):
    """A pebble with broad facets: a ball cut by some planes, then softened."""
    rnd = random.Random(seed)
    v, f = ball(1, 3)
    cuts = [Vector((rnd.uniform(-1, 1), rnd.uniform(-1, 1), rnd.uniform(-.4, 1))).normalized() for _ in range(11)]
    out = []
    for p in v:
        q = Vector(p)
        for d in cuts:
            q -= d * max(0, q.dot(d) - .74) * .9
        out.append((q.x, q.y, q.z * flat + .25))
    low = [p for p in f if max(out[k][2] for k in p) > -.05]
    return Geo('matte').add((out, low), grad_z(colours[0], colours[1], 0, .8))


def rock_collider(seed, flat=.7):
    with detail(2):
        return convex([p for p in rock(seed, ('#FFFFFF',) * 2, flat).v if p[2] > -.4])


def snowman():
    g = Geo('plastic')
    for r, z in ((.52, .45), (.38, 1.15), (.28, 1.68)):
        g.add(ball(r, 3), '#F7FCFF', T(0, 0, z), mat='snow')
    g.add(ring(.27, .085, 1.42, 24, 8), RED)
    g.add(rbox(.16, .08, .42, .03), RED, T(.16, -.30, 1.22) @ R(-8, 'Y'))
    g.add(lathe([(.06, 0), (.035, .16), (0, .30)], 12), '#FF8A1F', T(0, -.25, 1.68) @ R(90, 'X'))
    for p in ((-.1, -.255, 1.78), (.1, -.255, 1.78), (0, -.345, .95), (0, -.37, 1.12), (0, -.345, 1.28)):
        g.add(stud(.04), NAVY, T(*p) @ R(90, 'X'))
    g.add(lathe(fillet([(0, 1.86), (.34, 1.86), (.34, 1.91), (.22, 1.93), (.21, 2.2), (0, 2.2)], .03, 2), 20), NAVY)
    g.add(ring(.215, .03, 1.96, 20, 6), '#FFC914')
    for s in (-1, 1):
        g.add(tube([(s * .34, 0, 1.2), (s * .62, 0, 1.42), (s * .82, 0, 1.72)], .035, 8), '#8A5A3A', mat='matte')
    return g


def ice(seed=0, r=1.6):
    """Frozen puddle: rounded outline with a lip of snow and some painted glints."""
    rnd = random.Random(seed)
    a, b, c = (rnd.uniform(0, 6) for _ in range(3))
    far = lambda t: r * (1 + .16 * math.sin(2 * t + a) + .10 * math.sin(3 * t + b) + .05 * math.sin(5 * t + c))
    n = pick(48, 32, 20)
    out = [(far(TAU * i / n) * math.cos(TAU * i / n), far(TAU * i / n) * 1.35 * math.sin(TAU * i / n)) for i in range(n)]
    g = Geo('ice')
    g.add(slab(out, .03, .01, 1, bottom=False), lambda p: mix('#5CC9FF', '#B8F0FF', math.hypot(p[0], p[1] / 1.35) / r - .15), T(0, 0, .02))
    g.add(tube([(*p, .015) for p in out + out[:1]], .075, 8, cap=False), '#FFFFFF', mat='snow')
    for k, (x, L) in enumerate(((-.42, .9), (-.22, 1.3), (.30, .7))):
        g.add(slab(rounded([(-.04, -L / 2), (.04, -L / 2), (.04, L / 2), (-.04, L / 2)], .035, 3), .004, .001, 1, bottom=False), '#E9FBFF', T(x * r, .1 * k, .038) @ R(-32), mat='glow')
    return g


def candy_pole(h=1.5):
    """Road marker of the winter level."""
    g = Geo('plastic')
    g.add(*swirl([(.075, h * i / pick(12, 8, 4)) for i in range(pick(13, 9, 5))], 2, 5.0, '#FFFFFF', RED, .5, 8))
    g.add(ball(.14, 2), YELLOW, T(0, 0, h + .08), mat='glow')
    return g.add(lathe([(.2, 0), (.16, .07), (.07, .1)], 14), '#FFFFFF', mat='snow')


def podium():
    """A round stage, lit in its middle; what stands on it stands at its origin."""
    g, n = Geo('plastic'), pick(72, 48, 24)
    edge = fillet([(0, -.30), (1.22, -.30), (1.22, -.12), (1.08, -.12), (1.08, 0), (0, 0)], [0, .05, .05, .02, .05, 0], pick(5, 3, 1))
    g.add(lathe(edge, n), lambda p: mix('#DCC8FF', '#8F5BFF', math.hypot(p[0], p[1])) if p[2] > -.115 else '#5A28D0')
    return g.add(ring(1.085, .045, -.10, n, pick(10, 8, 6)), '#FFC21A', mat='coin')


def podium_lamps(colour, first):
    """Every other lamp around its edge."""
    g = Geo('glow')
    for i in range(first, 24, 2):
        a = math.tau * (i + .5) / 24
        g.add(ball(.042, 2), colour, T(1.215 * math.cos(a), 1.215 * math.sin(a), -.21))
    return g
