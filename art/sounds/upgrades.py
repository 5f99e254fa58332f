"""How new parts are shown."""
import numpy as np

from synth import *


# The beats of a new part are one phrase: it opens in C, hangs on D and G, is slammed shut on G, and the name brings it home to C. Each
# leaves the next one room; where a beat lasts, its length is the one in UpgradePresentationCatalog.json.
def visual_upgrade_milestone():
    """Paid: higher and fuller than any single lamp, then a breath that is drawn in and held."""
    notes = mix((0, marimba(5, .6)), *row(0, .065, marimba, (10, 12, 13), .7), *row(0, .065, lambda step: bell(step, .35, .25), (15, 17, 18)))
    pop = mix((0, bubble(420, 880, .06) * .8), (0, puff(2500, 12000, .01, .5, 44)))
    return room(mix((0, pop), (0, notes), (.10, air(.26, 900, 4200, 45, .85) * .18)), .2, .08)


def bloom_intro():
    """The device leaves the ground."""
    leap = mix((0, whoop(220, 587, .28, .75) * .35), (0, air(.34, 700, 4500, 52, .6) * .16))
    return room(mix((0, marimba(3, .8)), (0, puff(500, 7000, .006, .4, 51)), (0, leap), (.12, marimba(6, .5))), .2, .08)


def whirlix_leap():
    """It whirrs as it turns, ever slower."""
    turn = whirr(.55, 44, 22, 53) * fall(times(.55), .25, .02)
    return room(mix((0, turn * .3), (0, bell(13, .35, .2)), (.06, bell(15, .25, .2))), .2, .08)


def launcher_rise():
    """A heavy latch, and the bands whip back into the horns."""
    latch = mix((0, wood(220, 1, .6)), (0, puff(250, 2200, .02, .4, 54)), (.05, wood(294, .6, .7)))
    return room(mix((0, warm(latch, 2)), (.01, rubber(150, 392, .16, 45) * .45), (.12, wood(392, .5)), (.135, wood(440, .4))), .2, .08)


def bloom_open():
    """The parts spring out to both sides, and what they leave hanging trembles."""
    pops = [(.022 * i, pan(bubble(330 * 1.17 ** i, 900 * 1.12 ** i, .05) * .6, (-1) ** i * .15 * i)) for i in range(6)]
    chord = mix(*row(.02, .03, marimba, (6, 8, 9), .5), *row(.03, .03, lambda step: bell(step, .2, .35), (11, 13, 16)))
    seconds = len(chord) / RATE
    trembling = chord * waves(seconds, (11 * seconds, .35, 0))
    return room(mix((0, wood(523, .8)), (0, puff(1500, 9000, .006, .5, 50)), *pops, (0, trembling)), .25, .1)


def bloom_part_leave():
    return room(mix((0, whoop(587, 294, .18, .3) * .5), (0, air(.2, 4000, 1200, 55, .2) * .14), (.13, bubble(660, 392, .04) * .5)), .15, .06)


def bloom_part_change():
    """A flash, then the new part grows out of it."""
    flash = mix((0, puff(2500, 12000, .012, .7, 56)), (0, bell(14, .6, .3)), (0, bell(18, .3, .3)), (0, marimba(9, .5)))
    grows = mix((0, whoop(392, 880, .22, .8) * .4), (.20, bubble(880, 1568, .05) * .6))
    return room(mix((0, flash), (.10, grows), *sparkle(57, 6, .02, .3)), .25, .1)


def bloom_close():
    """All is sucked in, ever faster and louder, and stops short: the slam comes right after it."""
    t = times(.30)
    swell = (t / .30) ** 1.6 * np.minimum(1, (.30 - t) / .012)
    rush = air(.60, 500, 7000, 58, .95)[:len(t)] * .5 + warm(glide(196, 784, .30, 1.3, np.ones_like)) * .35
    climb = row(0, .05, lambda step: marimba(step, .5), (6, 7, 8, 9, 11, 12))
    return room(mix((0, rush * swell), (0, mix(*climb)[:len(t)] * (.3 + swell) * np.minimum(1, (.30 - t) / .012))), .12, .03)


def upgrade_part_snap():
    """All parts at once: the hardest hit of the phrase."""
    thud = glide(330, 147, .30, .45, lambda t: fall(t, .055, .0008))
    hit = warm(mix((0, thud), (0, wood(392, 1, .7)), (0, wood(784, .6, .9)), (0, puff(300, 4000, .015, .5, 59))), 2.5)
    click = mix((0, wood(1568, .5)), (0, puff(3000, 12000, .004, .8, 60)))
    chord = row(.004, 0, marimba, (3, 8, 11), .45) + row(.01, .012, lambda step: bell(step, .22, .3), (13, 16, 18))
    return room(mix((0, hit), (0, click), *chord, *sparkle(62, 6, .03, .2)), .25, .1)


def whirlix_slam():
    """Steel on steel. It sets the whirlix spinning, and that is heard below the name until it stands."""
    steel = lambda step, level: struck(note(step), ((1, 1, .16), (2.76, .7, .10), (5.4, .4, .06), (8.9, .2, .03)), soft=.0006) * level
    spin = whirr(1.3, 44, 0, 66) * (1 - (times(1.3) / 1.3) ** 2) * .7
    return room(mix((0, steel(10, .7)), (0, steel(13, .5)), (0, puff(5000, 14000, .02, .5, 63)), (.03, steel(15, .25)), (.03, spin)), .25, .1)


def launcher_slam():
    """Heavy timber falls into place, and the bands shoot out and hum."""
    knocks = [(0, wood(196, 1, .5)), (0, wood(294, .8, .6)), (0, wood(392, .6, .6)), (.035, wood(220, .5, .6))]
    timber = mix((0, glide(262, 98, .40, .4, lambda t: fall(t, .09, .001))), *knocks)
    return room(mix((0, warm(timber, 3)), (0, puff(200, 2500, .03, .5, 64)), (.03, rubber(392, 196, .45, 30) * .35)), .25, .1)


def part_name():
    """Home: the chord that all of it led to."""
    chord = row(0, 0, marimba, (0, 5, 8, 10, 12), .5) + row(.01, .035, lambda step: bell(step, .34, .5), (12, 13, 15, 17, 20))
    return room(mix((0, bubble(520, 1046, .05) * .5), *chord, *sparkle(65, 10, .15, .6)), .3, .2)


def income_upgrade_impact():
    return room(mix((0, wood(262, .8, .8)), *coins(61, 8, 0, .22), *row(.03, .06, marimba, (8, 10, 12), .55)))
