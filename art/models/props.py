"""Things on and beside the course. Origin on the ground, z up, faces towards -y where a front exists."""
import random

from palette import *
from toykit import *
from whirlix import convex

GOLD_L, GOLD_D = '#FFDE3D', '#FFA90A'


def coin(r=.34):
    """A standing coin; the raised star marks it as this game's money."""
    g = Geo('coin')
    p = pick(fillet([(0, -.035), (r * .78, -.035), (r * .80, -.06), (r, -.06), (r, .06), (r * .80, .06), (r * .78, .035), (0, .035)],
                    [0, .005, .02, .03, .03, .02, .005, 0], 3),
             [(0, -.04), (r * .79, -.04), (r * .9, -.06), (r, -.03), (r, .03), (r * .9, .06), (r * .79, .04), (0, .04)],
             [(0, -.05), (r * .79, -.05), (r, -.05), (r, .05), (r * .79, .05), (0, .05)])
    M = T(0, 0, r) @ R(90, 'X')
    g.add(lathe(p, pick(32, 30, 28)), lambda q: GOLD_L if math.hypot(q[0], q[1]) > r * pick(.785, .785, .81) else GOLD_D, M)
    out = star(5, r * .32, r * .62, math.pi / 2)
    if pick(0, 0, 1):
        for z, flip in ((.056, 1), (-.056, -1)):
            s = [(x, y, z) for x, y in out], [tuple(range(10))[::flip]]
            g.add(s, GOLD_L, M)
        return g
    return g.add(slab(rounded(out, r * .16, pick(4, 1)), .105, .012, 2), GOLD_L, M)


def diamond(r=.30):
    """Cut gem, eight sides, flat facets with one tone each."""
    shape = lathe([(0, 0), (r, r * 1.12), (r * .66, r * 1.62), (0, r * 1.62)], 8)
    tones = ['#FF5FE0', '#E01FBC', '#FF8CEB', '#C915A6', '#FF74E6', '#EB35C8', '#FFA3F0', '#D41FB2']
    return Geo('coin').add(shape, [tones[(i * 3 + i // 8) % 8] if i < 16 else '#FFD3FB' for i in range(len(shape[1]))], flat=True)


BOARD, FRAME, FRAME_L = '#C97A33', '#F2B05E', '#FFD08A'


def crate_shell(s=.8):
    """Dark panels in a light frame, so that the edges read from afar."""
    g = Geo('matte')
    w = s * .17
    g.add(rbox(s * .90, s * .90, s * .90, 0, 0), BOARD, T(0, 0, s / 2))
    for i in (-1, 1):
        for j in (-1, 1):
            d = s / 2 - w / 2
            g.add(rbox(s, w, w, .03), FRAME_L, T(0, i * d, j * d + s / 2))
            g.add(rbox(w, s * .999, w, .03), FRAME, T(i * d, 0, j * d + s / 2))
            g.add(rbox(w, w, s * .998, .03), FRAME, T(i * d, j * d, s / 2))
    for k in range(4):
        g.add(rbox(s * .96, .05, w * .9, .02), FRAME, T(0, 0, s / 2) @ R(90 * k) @ T(0, -s * .455, 0) @ R(45, 'Y'))
    return g


def crate_piece(s=.8):
    """Half of a side: a board with its part of the frame, lying flat round its own middle."""
    g = Geo('matte')
    w = s * .17
    g.add(rbox(s * .9, s * .42, .06, .015, 1), BOARD, T(0, -s * .02, 0))
    g.add(rbox(s, w, .11, .025, 1), FRAME_L, T(0, s * .25 - w / 2, 0))
    g.add(rbox(w, s * .33, .11, .025, 1), FRAME, T(-s / 2 + w / 2, -s * .08, 0))
    return g.add(rbox(w, s * .33, .11, .025, 1), FRAME, T(s / 2 - w / 2, -s * .08, 0))


def crate(s=.8):
    """The whole crate, and under the names that the breaking looks for its twelve pieces."""
    piece, d = crate_piece(s), s / 2 - .055
    sides = [T(0, 0, s / 2) @ turn for turn in (R(0), R(180, 'X'), R(90, 'X'), R(-90, 'X'), R(90, 'Y'), R(-90, 'Y'))]
    halves = [side @ T(0, 0, d) @ R(180 * k) @ T(0, s * .25, 0) for side in sides for k in (0, 1)]
    return Node('Crate', children=[Node('Shell', children=levels(lambda: crate_shell(s), 2)),
                                   *(Node(f'MDL_Crate.{i + 1:03}', piece, M) for i, M in enumerate(halves))])
