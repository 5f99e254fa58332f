"""What stands in fields and lets a whirlix through."""
import math

from toykit import Geo, R, T, fillet, lathe, mix, pick, ring, tube

STRAW, SHADED_STRAW, TWINE = '#FFD25A', '#D9952B', '#FFF3CE'
RADIUS, HALF_WIDTH = .72, .58


def hay_bale():
    """Rolled up, with its round side to the players, so that it is known from afar."""
    g = Geo('ground')
    lying = T(0, 0, RADIUS - .04) @ R(24, 'Z') @ R(90, 'X')
    outline = [(0, -HALF_WIDTH), (RADIUS, -HALF_WIDTH), (RADIUS, HALF_WIDTH), (0, HALF_WIDTH)]
    g.add(lathe(fillet(outline, .12, 3), 28), lambda p: mix(SHADED_STRAW, STRAW, .35 + .45 * p[2] / RADIUS + .2 * math.sin(p[0] * 9 + p[2] * 5)), lying)
    for side in (-1, 1):
        turns = pick(30, 18, 10)
        roll = [(math.cos(t) * r, math.sin(t) * r, side * (HALF_WIDTH + .005)) for i in range(turns) for t, r in [(i * .62, .06 + .5 * i / turns)]]
        g.add(tube(roll, .035, 5), SHADED_STRAW, lying)
        g.add(ring(RADIUS, .035, side * .25, 28, 6), TWINE, lying)
    return g
