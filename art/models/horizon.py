"""One large thing for the horizon of each level, by which it is known. Unlit: light and haze are painted on. Origin on the ground, z up, front
towards -y."""
from palette import *
from toykit import *


def lit(dark, light, x=0, y=0):
    """Colours a round thing around x, y. The sun stands behind the player's left shoulder."""
    side = lambda p: .5 + .5 * math.sin(math.atan2(p[1] - y, p[0] - x) + math.radians(215))
    return lambda p: mix(dark, light, side(p))


def palace():
    """Of the king. 100 m high."""
    g, n = Geo('unlit'), pick(16, 12, 8)
    wall, roof, gold = ('#D9A6B8', '#FFF3E2'), ('#7A2A66', '#E0487A'), '#FFD65A'

    def tower(x, y, r, h, tip):
        g.add(lathe([(r, 0), (r, h), (r * 1.25, h + r * .4), (r * 1.25, h + r * .9), (0, h + r * .9)], n), lit(*wall), T(x, y, 0))
        g.add(lathe([(r * 1.45, h + r * .8), (r * .75, h + tip * .45), (0, h + tip)], n), lit(*roof), T(x, y, 0))
        g.add(ball(r * .28, 1), gold, T(x, y, h + tip))

    for x, w, h in ((0, 46, 40), (-38, 34, 26), (38, 34, 26)):
        g.add(rbox(w, 26, h, .5, 1), lambda p, h=h: mix(*wall, .55 + .4 * p[2] / h), T(x, 0, h / 2))
        for i in range(int(w / 8)):
            g.add(rbox(3.4, .6, h * .3, .3, 1), '#FFC861', T(x + (i - (int(w / 8) - 1) / 2) * 8, -13.2, h * .55))
    for x, y, r, h, tip in ((0, 4, 9, 62, 35), (-23, -8, 6, 46, 24), (23, -8, 6, 46, 24), (-56, -6, 7, 32, 24), (56, -6, 7, 32, 24)):
        tower(x, y, r, h, tip)
    return g
