"""What goes on for as long as something lasts: the top on each ground, the booster, a pull."""
import numpy as np

from synth import *

HUM = note(-5)                                             # of the top


def pulses(seconds, rate, sharp, seed):
    """A flutter: this many beats a second, none quite as strong as the last."""
    t, rng = times(seconds), np.random.default_rng(seed)
    strength = rng.uniform(.6, 1, round(seconds * rate))
    beat = t * len(strength) / seconds
    return np.sin(np.pi * (beat % 1)) ** sharp * strength[beat.astype(int) % len(strength)]


def whole(frequency, seconds):
    """The nearest frequency that fits into a loop."""
    return round(frequency * seconds) / seconds


def grains(seconds, seed, rate, low, high, fade):
    """Small knocks of grass, sand or snow, spread over a loop."""
    rng = np.random.default_rng(seed)
    count = round(seconds * rate)
    at = (np.arange(count) + rng.uniform(0, 1, count)) / rate
    return circle(seconds, *((t, puff(low, high, fade * rng.uniform(.5, 1.5), rng.uniform(.2, 1) ** 2, seed * 1000 + i))
                             for i, t in enumerate(at)))


def sway(middle, octaves, *cycles):
    """Path that wanders round a frequency and comes back."""
    return lambda x: middle * 2 ** (octaves * sum(np.sin(2 * np.pi * (n * x + n * .37)) for n in cycles) / len(cycles))


def spinning_top():
    """The top itself, on every ground and in the air. Its teeth beat the air; the game plays it faster with the speed, so one hears that too."""
    s = 6.0
    t, beat = times(s), pulses(s, 9, 3, 80)
    body = sum(level * np.sin(2 * np.pi * whole(HUM * k, s) * t + k * k) for k, level in ((1.5, 1), (3, .6), (4.5, .3), (6, .2)))
    return (.6 * body + .35 * noise(s, 350, 1300, 81, -4)) * beat


def spinning_grass():
    """Soft: it brushes through, and stalks whip against the shell."""
    s, rng = 5.0, np.random.default_rng(82)
    brush = gusts(s, sway(2100, .45, 3, 7), .8, 81) * (.35 + pulses(s, 5, 2, 83))
    stalks = circle(s, *((at, puff(900, 4500, rng.uniform(.010, .024), rng.uniform(.2, 1), i)) for i, at in enumerate(rng.uniform(0, s, 75))))
    return .40 * brush + 1.3 * stalks + .10 * noise(s, 300, 1200, 88, -3)


def spinning_sand():
    """All hiss: thousands of grains fly up."""
    s = 5.0
    hiss = noise(s, 2600, 8500, 83, -3) * waves(s, (4, .25, .4), (11, .2, 0))
    return .40 * hiss + 1.2 * grains(s, 85, 150, 3000, 11000, .003)


def spinning_stones():
    """Bare earth and rock: pebbles rattle against each other."""
    s, rng = 5.0, np.random.default_rng(101)
    pebbles = circle(s, *((at, wood(rng.uniform(520, 1900), rng.uniform(.3, 1) ** 2, 1.6)) for at in np.arange(330) * s / 330 + rng.uniform(0, .03, 330)))
    return 1.2 * pebbles + .16 * noise(s, 300, 1400, 102, -3) * waves(s, (7, .3, 0), (13, .2, 0))


def spinning_asphalt():
    """Hard and rough: a low rumble, and grit that crackles below the tip."""
    s = 5.0
    rumble = noise(s, 380, 1100, 86, -4) * waves(s, (17, .3, 0), (29, .25, .3))
    return .26 * rumble + 1.5 * grains(s, 87, 60, 900, 4200, .004) + .06 * noise(s, 900, 4500, 89, -4)


def spinning_rail():
    """Steel: each joint sets it ringing, in pairs like a train's, and the tip grinds along."""
    s, rng = 6.0, np.random.default_rng(98)
    steel = lambda step, level: struck(note(step), ((1, 1, .11), (2.76, .6, .06), (5.4, .3, .03), (8.9, .12, .01)), soft=.0008) * level
    joints = ((at + late, mix((0, steel(step, level)), (0, wood(470, level * .8, 1.2))))
              for at in np.arange(0, s, .3) for late, step, level in ((0, int(rng.choice((5, 7, 8))), rng.uniform(.8, 1)), (.09, 5, rng.uniform(.4, .6))))
    grind = noise(s, 1100, 3600, 99, -4) * waves(s, (41, .4, 0), (9, .3, .2), (13, .2, 0))
    return .9 * circle(s, *joints) + .20 * grind


def spinning_wood():
    """The planks of a bridge: hollow knocks, one for each."""
    s, rng = 5.0, np.random.default_rng(107)
    planks = ((i / 11 + rng.uniform(0, .014), mix((0, wood(rng.choice((294, 330, 392, 440)), rng.uniform(.6, 1), .7)), (.018, wood(rng.uniform(500, 760), .3, 1))))
              for i in range(55))
    return warm(circle(s, *planks), 1.1) + .04 * noise(s, 250, 1100, 108, -4)


def snow():
    """It creaks as it is pressed together, and crunches, without any hiss."""
    s, rng = 5.0, np.random.default_rng(90)

    def creak(i):
        length, tone = rng.uniform(.05, .11), rng.uniform(620, 1050)
        slips = np.abs(np.sin(np.pi * rng.uniform(60, 95) * times(length))) ** 3
        return (glide(tone, tone * rng.uniform(1.1, 1.45), length) + .5 * glide(tone * 2.1, tone * 2.6, length)) * slips * rng.uniform(.35, 1)

    creaks = circle(s, *((at, creak(i)) for i, at in enumerate(np.arange(60) * s / 60 + rng.uniform(0, .05, 60))))
    return 1.1 * creaks + 1.5 * grains(s, 88, 46, 350, 2400, .016) + .22 * noise(s, 260, 1300, 91, -4)


def spinning_ice():
    """Smooth and bright: the ice sings like the rim of a glass, now here, now there, and small cracks run through it."""
    s = 6.0
    t, rng = times(s), np.random.default_rng(103)
    glass = sum(np.sin(2 * np.pi * whole(note(step), s) * t + 2 * np.sin(2 * np.pi * 5 * t + step)) * bump((t - at) % s, 1.9, .4)
                for at, step in ((0, 15), (.9, 17), (2.1, 18), (3.0, 15), (3.9, 20), (4.9, 17)))
    cracks = circle(s, *((at, struck(rng.uniform(2400, 5200), ((1, 1, .012), (1.62, .6, .008), (2.9, .3, .004)), soft=.0005) * rng.uniform(.1, 1) ** 2)
                         for at in rng.uniform(0, s, 55)))
    return .10 * glass + 1.3 * cracks + .11 * noise(s, 4200, 9000, 104, -3) * waves(s, (11, .3, 0), (3, .3, 0))


def flight_wind():
    """Air rushes past the top."""
    s = 6.0
    return gusts(s, sway(800, .4, 2, 5), .6, 105) + .35 * gusts(s, sway(2300, .3, 3, 4), 1.5, 106)


def grass_cutting():
    """The blades at work: snip after snip, each with its stalks, over a soft purr."""
    s, rng = 5.0, np.random.default_rng(92)
    snip = lambda i: mix((0, puff(2600, 10000, rng.uniform(.005, .010), rng.uniform(.6, 1), i)), (0, wood(rng.uniform(1500, 1800), .25, 2)))
    snips = circle(s, *((i / 18, snip(i)) for i in range(90)))
    purr = sum(np.sin(2 * np.pi * whole(HUM * 2 * k, s) * times(s) + k * k) / k for k in (1, 2, 3)) * pulses(s, 18, 2, 93)
    return 1.0 * snips + .10 * purr + .20 * gusts(s, sway(1900, .3, 3, 7), .8, 94)


def booster():
    """A small jet: roar, hiss, and a tone a fifth above the top's hum."""
    s = 4.0
    t = times(s)
    tone = sum(level * np.sin(2 * np.pi * (whole(HUM * 1.5 * k, s) + beat / s) * t)
               for k, level in ((1, 1), (2, .6), (3, .3), (5, .12)) for beat in (0, 3))
    roar = gusts(s, sway(620, .35, 3, 11), .7, 93) * waves(s, (88, .2, 0), (5, .08, .2))
    return .28 * tone + .9 * roar + .22 * noise(s, 2500, 10000, 94, -4) * waves(s, (88, .3, .1))


def launch_pull_stretch():
    """Rubber under tension: it sticks and slips, in groups."""
    s, count, rng = 4.0, 128, np.random.default_rng(95)
    slips = []
    for i in range(count):
        pull, drift = np.sin(2 * np.pi * 5 * i / count), np.sin(2 * np.pi * 2 * i / count)
        tone = 390 + 70 * drift + 40 * pull + rng.uniform(-12, 12)
        creak = struck(tone, ((1, 1, .022), (2.1, .6, .014), (3.4, .35, .009), (5.7, .16, .005)), soft=.0015)
        slip = mix((0, creak), (0, puff(1500, 7000, .002, .35, i + 1)))
        slips.append((i * s / count + rng.uniform(0, .008), slip * (.45 + .3 * pull + rng.uniform(-.1, .1))))
    return room(circle(s, *slips), .2, .06, ears=1, loop=True)


def level_end_money():
    """Money is counted in groups of four; the melody shifts, so that it doesn't wear out."""
    melody = (12, 14, 13, 15, 12, 14, 15, 17, 13, 15, 14, 17, 12, 15, 14, 13)
    counted = ((i * .075, clink(melody[(i + i // 16 * 3) % 16], .45 if i % 4 else .7)) for i in range(64))
    return room(circle(4.8, *counted), .15, .05, ears=1, loop=True)
