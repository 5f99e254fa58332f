"""What players win, claim and spend."""
from synth import *


def finish_line():
    """The tape tears, confetti pops, and a call goes up and stays there."""
    tape = mix((0, puff(600, 11000, .02, .8, 46)), (0, air(.6, 900, 6000, 47, .2) * .16))
    pops = row(.05, .13, lambda i: warm(bubble(330 + 90 * i, 900, .08)) * .6, range(3))
    call = row(.04, .09, marimba, (5, 8, 10), .7) + row(.31, 0, marimba, (8, 10, 12, 13), .6)
    high = row(.31, .075, lambda i: bell((17, 20)[i % 2], .34 - .03 * i, .4), range(9))
    return room(mix((0, tape), *pops, *call, *high, *sparkle(48, 14, .4, 1.0)), .3, .2)


def game_won():
    """The longest of all calls, for the one moment that all runs were for: a fanfare in three steps, each higher, then a chord that stands while
    fireworks rise and burst around it."""
    low = row(0, .13, marimba, (5, 5, 5), .7) + row(.40, 0, marimba, (5, 8, 10), .7)
    middle = row(.72, .13, marimba, (7, 7, 7), .75) + row(1.12, 0, marimba, (7, 10, 12), .75)
    high = row(1.44, .10, marimba, (8, 10, 12, 13), .8) + row(1.88, 0, marimba, (5, 8, 10, 13, 15), .75) + row(1.90, .05, bell, (13, 15, 17, 20), .45)
    bells = row(2.3, .16, lambda i: bell((20, 17, 22, 20, 17, 15, 17, 20)[i], .34 - .02 * i, .5), range(8))
    drum = [(t, warm(wood(196, .8, .5))) for t in (0, .40, .72, 1.12, 1.44, 1.88)]
    rockets = [(t, mix((0, glide(500, 1500, .32, .12, lambda t: fall(t, .2, .02))), (.34, puff(300, 9000, .05, .45, 90 + i)))) for i, t in enumerate((1.7, 2.15, 2.75, 3.1))]
    stars = [sound for i, t in enumerate((2.05, 2.5, 3.1, 3.45)) for sound in sparkle(95 + i, 9, t, .6)]
    return room(mix(*low, *middle, *high, *bells, *drum, *rockets, *stars), .4, .25)


def finish_coin_blast():
    pop = mix((0, warm(bubble(262, 700, .10), 2)), (0, puff(400, 10000, .02, .6)), (0, air(.45, 5000, 2000, 41, .08) * .15))
    return room(mix((0, pop), *coins(42, 20, .04, 1.0)))


def chest_open():
    """It crouches and trembles, ever tighter. At 0.28 s, as in ChestPose, the lid bursts open and light pours out."""
    crouch = [(0, rubber(392, 262, .12, 40) * .3), *row(0, .028, lambda i: wood(330 + 22 * i, .22 + .03 * i, 1.3), range(10))]
    bang = warm(mix((0, wood(262, 1, .6)), (0, glide(392, 165, .2, .45, lambda t: fall(t, .04, .0008))), (0, puff(400, 9000, .012, .8, 49))), 2)
    chord = row(.28, 0, marimba, (5, 7, 8, 10), .55) + row(.30, .06, bell, (10, 12, 13, 15, 17), .45)
    glow = [(.28, air(1.0, 2500, 7500, 43) * .05), *sparkle(44, 12, .5, .8)]
    return room(mix(*crouch, (.28, bang * .9), *chord, *glow), .3, .2)


def chest_land():
    """A full chest comes down: wood, the lid that claps, and coins that slide about inside."""
    box = warm(mix((0, wood(277, 1, .6)), (0, wood(415, .5, .8)), (0, puff(300, 5000, .012, .4, 66)), (.022, wood(620, .45, 1.2))), 1.5)
    inside = scatter(67, 9, .015, .2, lambda i, r: clink(int(r.choice((10, 12, 13, 15))), r.uniform(.08, .22) * .9 ** i))
    return room(mix((0, box), *inside), .18, .06)


def chest_ready():
    """Heard from the idle screen: something knocks from inside, and calls."""
    knocks = [(0, wood(392, .8, .8)), (.1, wood(440, .9, .8))]
    call = row(.2, .07, marimba, (8, 10, 12), .6) + row(.2, .07, bell, (13, 15, 17), .45)
    return room(mix(*knocks, *call, *sparkle(68, 8, .35, .45)), .25, .12)


def chest_leave():
    """Back to the launcher: the lid falls shut behind, and the view swings home."""
    return room(mix((0, wood(392, .5, .9)), (.03, wood(294, .4, .9)), (.0, air(.38, 3200, 700, 69, .25) * .16), *row(.05, .07, marimba, (8, 7, 5), .45)), .2, .08)


def reward_counted():
    """The sum stands: a drawer rings open. Heard after every run, so it is short."""
    return room(mix((0, wood(523, .6, 1)), (0, puff(2500, 11000, .004, .5, 70)), *row(0, 0, marimba, (5, 8), .4), (.01, bell(15, .7, .3)), (.05, bell(17, .7, .3)), *sparkle(73, 4, .08, .2)), .2, .08)


def coin_land():
    """Onto a counter, ten in a row: over at once."""
    return mix((0, bell(10, .7, .07)), (.004, bell(13, .35, .05)), (0, wood(1046, .4, 2)), (0, puff(4000, 12000, .0015, .25, 74)))


def spark(step, level=1.0):
    """What energy sounds like: a drop that jumps up, with a crackle of electricity."""
    return level * mix((0, bubble(note(step) * .6, note(step), .05)), (0, bell(step + 5, .25, .12)), *((i * .007, puff(3000, 11000, .0015, .22, 75 + i)) for i in range(4)))


def energy_use():
    """A sip below the throw."""
    return mix((0, bubble(880, 440, .05)), (0, puff(2500, 9000, .002, .25, 79)), (.045, bubble(660, 392, .035) * .5))


def energy_back():
    return room(mix((0, spark(8)), (.08, spark(10, .9))), .15, .06)


def energy_refused():
    """Nothing in it: the starter turns twice and sighs, friendly and soft."""
    turn = lambda f, level: mix((0, wood(f, level, 1)), (0, whirr(.09, 30, 40, 80) * fall(times(.09), .03) * .1 * level))
    return room(mix((0, turn(440, .7)), (.10, turn(440, .5)), (.20, wood(330, .6, .5)), (.20, whoop(440, 330, .24, .2) * .3)), .2, .08)


def booster_unlock():
    """The first booster: its engine catches, and all that the upgrade's notes promise comes with it."""
    engine = [(i * .06, mix((0, wood(330 + 30 * i, .6, .9)), (0, puff(400, 5000, .012, .5, 81 + i)))) for i in range(3)]
    chord = row(.2, 0, marimba, (5, 8, 10, 12), .5) + row(.2, .05, bell, (12, 15, 17, 20), .4)
    return room(mix(*engine, (.18, air(.7, 900, 6000, 85, .3) * .16), *chord, *sparkle(86, 9, .3, .6)), .25, .15)


def timed_boost_start():
    """A clock is wound, and runs."""
    wound = row(0, .035, lambda i: wood(880 + 110 * i, .4 + .06 * i, 1.6), range(5))
    return room(mix(*wound, *row(.18, .06, marimba, (5, 8, 10), .7), *row(.18, .06, bell, (10, 13, 15), .4), *sparkle(87, 6, .35, .4)), .25, .12)


def timed_boost_end():
    """It has run down: the same notes on their way back, and a last tick."""
    return room(mix(*row(0, .09, marimba, (10, 8, 5), .6), (0, bell(15, .2, .2)), (.27, wood(880, .35, 1.6)), (.40, wood(784, .2, 1.6))), .2, .08)


def quest_progress():
    """A card slides in, and a counter on it runs up and slows down with the bar. Several follow each run, so it stays below all else."""
    card = mix((0, air(.3, 1400, 4200, 91, .6) * .14), (.26, wood(659, .45, 1.6)))
    counted = ((.28 + .7 * (1 - (1 - i / 6) ** .5), wood(810 + 70 * i, .83 - .08 * i, 1.8)) for i in range(1, 6))
    return mix((0, card), *counted)


def quest_done():
    """A check mark, drawn as it looks: a short stroke down, a long one up."""
    return room(mix((0, marimba(7, .7)), (0, wood(659, .4, 1.4)), (.085, marimba(10, .9)), (.085, bell(15, .35, .3))), .2, .08)


def all_quests():
    """Where the notes of any claim end, this goes on: a mark for each of eight quests, and all ring together as the diamonds begin to land."""
    marks = row(0, .055, lambda i: mix((0, bell(8 + i, .30 + .03 * i, .25)), (0, wood(523 + 60 * i, .3, 1.6))), range(8))
    arrival = [(0, puff(500, 9000, .01, .4, 92)), *row(0, 0, marimba, (5, 8, 10), .55), *row(.44, 0, marimba, (5, 8, 10, 12, 15), .6)]
    shine = [(.0, air(.5, 900, 6000, 93, .85) * .12), *row(.45, .05, bell, (15, 17, 20), .34), *sparkle(94, 12, .55, .9)]
    return room(mix(*marks, *arrival, *shine), .3, .2)


def reward_x3_coin_impact():
    return room(mix((0, wood(330, .6, .8)), (0, clink(12, .6)), (.025, clink(15, .6))), .2)


def reward_x3_appear():
    """Three of a kind pop up, one above the other."""
    pops = row(0, .11, lambda i: bubble(420 * 1.25 ** i, 900 * 1.25 ** i, .07), range(3), .7)
    return room(mix((0, air(.4, 900, 5000, 71, .5) * .12), *pops, *row(.01, .11, bell, (10, 12, 15), .5), *sparkle(72, 7, .25, .4)))
