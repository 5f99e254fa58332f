"""What is heard between the runs, and quietly below them."""
import numpy as np

from loops import sway
from synth import *


def wind(seconds, seed, *bands):
    """(level, path of the middle, width) of each band. Air on the left, air on the right, half of each on the other side."""
    sides = 0
    for i, (level, path, width) in enumerate(bands):
        swell = level * waves(seconds, (i + 1, .25, .5 + .3 * i), (i + 3, .15, .3 * i))
        sides += np.column_stack([swell * gusts(seconds, path, width, seed + 10 * i + side) for side in (0, 1)])
    return sides + .5 * sides[:, ::-1]


def idle_wind():
    return wind(12.0, 101, (1, sway(420, .8, 1, 3), .6), (.22, sway(1500, .7, 2, 3), .7))


def winter_wind():
    """Colder: thinner air, and a whistle round the corner."""
    return wind(16.0, 111, (1, sway(380, .9, 1, 2), .6), (.25, sway(2600, .6, 2, 3), .6), (.22, sway(720, .5, 1, 3), 14))


def bird(kind, side):
    """A few short calls, soft and far away."""
    calls = {'trill': [(i * .07, 3100 + 120 * (i % 2), 3500, .05) for i in range(6)],
             'two': [(0, 3600, 3000, .16), (.24, 2700, 2650, .20)],
             'up': [(0, 2300, 2900, .12), (.17, 2500, 3300, .12), (.34, 2500, 3600, .14)],
             'chirp': [(i * .16, 4300, 3300, .06) for i in range(3)]}[kind]
    return room(pan(mix(*((t, glide(a, b, d, 1, lambda q, d=d: bump(q, d, .3))) for t, a, b, d in calls)), side), 1.2, .3)


def forest_ambient():
    s = 18.0
    birds = ((1.1, 'trill', -.6, 1.8), (3.9, 'two', .5, 1.6), (6.0, 'chirp', -.2, 1.2), (8.3, 'up', .7, 1.6),
             (10.6, 'trill', .2, .8), (13.2, 'two', -.7, 1.6), (15.6, 'chirp', .6, 1.4))
    leaves = wind(s, 121, (1, sway(430, .7, 1, 3), .6), (.26, sway(3200, .5, 2, 5), .6))
    return leaves + circle(s, *((t, bird(kind, side) * level) for t, kind, side, level in birds))


def desert_wind():
    """Hot and dry: a low wind that carries sand along, and crickets."""
    s = 16.0
    sand = wind(s, 131, (1, sway(330, .6, 1, 2), .7), (.30, sway(5200, .4, 2, 5), .8))
    chirp = mix(*((i * .045, glide(4350, 4250, .03, 1)) for i in range(4)))
    rng = np.random.default_rng(132)
    crickets = ((start + i * .42, pan(chirp * level, side)) for start, side, level in ((.8, .6, .32), (5.9, -.7, .25), (11.2, .3, .28))
                for i in range(int(rng.integers(5, 9))))
    return sand + circle(s, *crickets)


def japanese_garden():
    """A thin stream runs over stones, drops ring in a jar, and a bamboo pipe tips over."""
    s, rng = 18.0, np.random.default_rng(141)
    stream = (pan(bubble(f := rng.uniform(500, 1700), f * rng.uniform(1.3, 1.9), rng.uniform(.012, .04)), rng.uniform(-.6, .6)) * rng.uniform(.1, .5)
              for _ in range(460))
    drops = ((at, pan(room(bell(step, .5, .5), .8, .3, ears=1), side)) for at, step, side in
             ((1.3, 14, -.3), (4.1, 12, .1), (6.2, 15, -.2), (9.9, 13, .2), (12.4, 17, -.1), (15.8, 12, 0)))
    pipe = room(mix((0, wood(392, 1, .5)), (0, wood(785, .4, .8)), (.16, wood(392, .25, .6))), .8, .25)
    leaves = wind(s, 142, (1, sway(520, .6, 1, 3), .6), (.35, sway(3800, .4, 2, 5), .7))
    return .6 * leaves + circle(s, *((t, y * 1.6) for t, y in zip(rng.uniform(0, s, 460), stream)), *drops, (7.6, pipe * 1.4), (16.9, pipe * 1.1))


def rain():
    """A warm shower: an even hiss with soft drops in it, some of which fall into puddles."""
    s, rng = 7.0, np.random.default_rng(151)
    hiss = np.column_stack([noise(s, 500, 7000, 152 + side, -5) * waves(s, (2, .12, .4 * side), (5, .08, .2)) for side in (0, 1)])
    drops = [(at, pan(puff(1500, 7000, rng.uniform(.002, .006), rng.uniform(.2, 1) ** 2, 1520 + i), rng.uniform(-.8, .8)))
             for i, at in enumerate(rng.uniform(0, s, 260))]
    puddles = [(at, pan(bubble(f := rng.uniform(700, 1900), f * 1.5, rng.uniform(.012, .03)), rng.uniform(-.7, .7)) * rng.uniform(.1, .4))
               for at in rng.uniform(0, s, 90)]
    return .5 * hiss + circle(s, *drops, *puddles)
