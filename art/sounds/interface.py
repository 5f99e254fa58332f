"""What buttons, cards and the guide say."""
from synth import *


def button():
    return mix((0, bubble(640, 980, .065)), (0, wood(1300, .22, 1.5)))


def back_button():
    return mix((0, bubble(920, 560, .065)), (0, wood(980, .22, 1.5)))


def tab_click():
    """A card in a row of cards is pulled up."""
    return mix((0, wood(1180, .55, 1.3)), (.004, bubble(840, 1020, .045) * .6))


def counter():
    """A finger taps on the glass before what one owns."""
    return mix((0, bell(12, .45, .05)), (0, wood(980, .6, 1.4)))


def spray():
    return mix((0, puff(2500, 10000, .004, .5)), (0, air(.35, 6200, 3600, 6, .08) * .3))


def tuning():
    """A ratchet that gets tighter."""
    return mix(*((.28 * (1 - (1 - i / 7) ** 1.5), wood(700 + 90 * i, .5 + .08 * i, 1.6)) for i in range(7)))


def tick():
    return wood(1900, 1, 1.8)


def switch():
    return mix((0, wood(820, .8, 1.2)), (.05, wood(1240, .9, 1.2)), (.05, bubble(760, 1180, .04) * .4))


def countdown():
    return mix((0, marimba(8)), (0, wood(880, .35)), (0, bell(13, .12, .2)))


def locked():
    """Two dull knocks: it doesn't move."""
    return warm(mix((0, wood(330, 1, .8)), (.095, wood(277, 1, .7)), (.095, puff(300, 1800, .012, .35))))


def card_flip():
    return mix((0, puff(1800, 9000, .003, .8)), (0, air(.15, 1500, 4500, 5) * .35), (.10, puff(900, 6000, .004, .5)))


def popup():
    """Something comes up by itself: a breath of air, and a pop as it stands."""
    return room(mix((0, bubble(392, 660, .05) * .5), (0, air(.2, 900, 3600, 24, .6) * .12), (.07, bubble(587, 1046, .055)), (.07, wood(1046, .2, 1.6))), .15, .05)


def shop_open():
    """The awning unrolls, flap by flap, until its pole knocks; the bell above the door rings."""
    flaps = row(0, .045, lambda i: puff(500 + 90 * i, 5000 + 700 * i, .016, .8 + .1 * i, 88 + i), range(6))
    pole = mix((0, wood(523, .6, 1)), (0, wood(784, .3, 1.2)))
    door = row(.24, .085, lambda step: bell(step, .24, .3), (17, 15, 17))
    return room(mix((0, air(.3, 700, 3200, 87, .7) * .12), *flaps, (.26, pole), *door), .2, .08)


def guide_appear():
    """The guide whirrs in and says hello."""
    whirring = whirr(.42, 26, 44, 25) * bump(times(.42), .42, .3)
    return room(mix((0, bubble(523, 784, .05) * .6), (0, whirring * .22), (.16, marimba(5, .8)), (.27, marimba(8, .8)), (.27, bell(13, .25, .25))), .2, .08)


def guide_point():
    """A finger taps on what is shown."""
    return room(mix((0, wood(784, .5, 1.2)), (0, bell(12, .7, .35)), (.075, bell(15, .45, .4))), .2, .08)


def guide_done():
    """Well done: the guide's hello, answered from above."""
    notes = row(0, .085, marimba, (8, 10, 13), .7) + row(0, .085, bell, (13, 15, 18), .4)
    return room(mix(*notes, *sparkle(26, 6, .2, .35)), .25, .1)


def tutorial():
    return room(mix((0, marimba(7)), (.13, marimba(10)), (.13, bell(15, .22))))


def achieved():
    return room(mix(*row(0, .075, bell, (10, 12, 15), .7), *row(0, .075, marimba, (5, 7, 10), .35), *sparkle(1, 7, .18, .5)))


def success():
    """Da-da-daa: a rhythm of its own among all that rises."""
    chord = row(.24, 0, marimba, (5, 8, 10, 12), .6) + row(.25, .04, bell, (15, 17, 20), .28)
    return room(mix(*row(0, .12, marimba, (8, 8), .8), *chord, *sparkle(2, 8, .35, .5)))


def upgrade_step():
    """One rung of a ladder: when upgrades follow each other faster than the four notes last."""
    return mix((0, bubble(420, 880, .03) * .4), (0, marimba(5)), (0, bell(10, .3, .08)))[:round(.16 * RATE)]


def upgrade():
    """Heard very often, so it is short: a pop, four notes up, a sparkle."""
    notes = row(.015, .055, marimba, (5, 7, 8, 10), .8)
    return room(mix((0, bubble(420, 880, .06) * .8), *notes, (.18, bell(15, .35, .3)), *sparkle(3, 5, .2, .22)), .2)
