"""What stands in fields and lets a whirlix through."""
import math

from toykit import Geo, R, S, T, TAU, fillet, lathe, mix, pick, ring, tube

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


def pumpkin(ribs=8):
    """Grooves between fat ribs, and a stalk that leans. Its underside lies in the earth."""
    g = Geo('matte')
    outline = pick([(.34, -.1), (.48, .08), (.5, .26), (.36, .46), (.12, .5), (0, .45)], [(.4, -.06), (.5, .2), (.34, .45), (0, .48)])
    v, f, count = [], [], ribs * pick(3, 2, 1)
    for radius, z in outline[:-1]:
        for i in range(count):
            turn = TAU * i / count
            groove = pick(1, 1, 0) * (1 + math.cos(ribs * turn)) / 2
            out = radius * (1 - .16 * groove)
            v.append((math.cos(turn) * out, math.sin(turn) * out, z - .03 * groove))
    v.append((0, 0, outline[-1][1]))
    for row in range(len(outline) - 2):
        for i in range(count):
            a, b = row * count + i, row * count + (i + 1) % count
            f.append((a, b, b + count, a + count))
    top = (len(outline) - 2) * count
    f += [(top + i, top + (i + 1) % count, len(v) - 1) for i in range(count)]
    # Round at every distance, and bright on the side that players see.
    soft = [(x, y, z + .25) for x, y, z in v]
    g.add((v, f), lambda p: mix('#F0600F', '#FFAE35', min(1, max(0, p[2] * 1.6 + 3 * (math.hypot(p[0], p[1]) - .46)))), soft=soft)
    return g.add(tube([(0, 0, .42), (.03, 0, .56), (.13, 0, .66)], .06, pick(6, 4, 3)), '#7C8A2E')


def scarecrow():
    """Its arms are open to whoever drives through the field, and through it."""
    g = Geo('matte')
    g.add(tube([(0, 0, -.2), (0, 0, 1.7)], .05, pick(6, 4, 3)), '#9A6238')
    g.add(lathe([(.44, .62), (.3, 1.1), (.26, 1.5), (0, 1.6)], pick(12, 8, 6)), lambda p: mix('#1F6F86', '#3FB2B8', (p[2] - .6) / .9))
    for side in (-1, 1):
        hand = (side * 1.02, 0, 1.32)
        g.add(tube([(side * .1, 0, 1.42), (side * .86, 0, 1.34)], .13, pick(8, 5, 4)), '#3FB2B8')
        g.add(tube([(side * .8, 0, 1.34), hand], .09, pick(6, 4, 3)), STRAW)
    g.merge(pumpkin(), T(0, 0, 1.56) @ S(.86))
    g.add(lathe([(.52, 1.97), (.28, 1.99), (.22, 2.24), (0, 2.3)], pick(14, 9, 6)), lambda p: mix(SHADED_STRAW, STRAW, .3 + 2 * (p[2] - 1.9)))
    for side in (-1, 1) if pick(1, 1, 0) else ():
        g.add(([(side * .06, -.44, 1.73), (side * .22, -.41, 1.73), (side * .14, -.43, 1.86)], [(0, 1, 2) if side > 0 else (0, 2, 1)]), '#4A1E10')
    return g
