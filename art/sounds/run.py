"""A run from the throw to the end, and what is met on the way."""
from synth import *


def launch_throw():
    """The latch clacks, rubber lets go, air rushes past."""
    snap = mix((0, wood(262, .7, .8)), (0, puff(900, 9000, .005, .8)), (.006, rubber(340, 130, .6)))
    return room(mix((0, warm(snap)), (.01, air(.85, 3200, 900, 11, .16) * .2)))


def launcher_mount():
    """Set down, pressed in, latched."""
    down = mix((0, wood(220, .9, .7)), (0, puff(200, 1800, .02, .3)))
    press = mix((0, wood(350, .7)), (0, rubber(190, 330, .14, 40) * .25))
    latch = mix((0, wood(700, .7)), (.005, puff(3000, 11000, .003, .4)))
    return room(warm(mix((0, down), (.09, press), (.19, latch))), .2)


def power_up():
    """A voice climbs, notes climb with it, air follows."""
    notes = row(0, .055, marimba, (5, 7, 8, 10, 12), .7) + [(.27, bell(17, .3))]
    return room(mix((0, puff(700, 8000, .006, .5)), (0, whoop(196, 784, .55, .7) * .25), *notes, (0, air(.7, 700, 5500, 12, .6) * .12)))


def boost_ignition():
    """A bang, a crackle, and a jet that shoots off."""
    bang = mix((0, glide(330, 98, .45, .4, lambda t: fall(t, .11, .001))), (0, wood(196, .8, .5)), (0, puff(250, 3500, .05, .9, 21)))
    crackle = scatter(22, 14, .02, .35, lambda i, r: puff(1500, 9000, r.uniform(.002, .006), r.uniform(.15, .4), i + 1))
    return room(mix((0, warm(bang, 3)), *crackle, (.01, air(.9, 3800, 700, 23, .1) * .28)), .25, .1)


def boost_ready():
    """A small engine is armed. It sounds together with the launcher's throw, so it stays above that."""
    return room(mix((0, wood(1568, .4, 1.5)), (0, bell(15, .6, .2)), (.06, bell(17, .7, .3)), (.0, whirr(.2, 60, 120, 27) * fall(times(.2), .06) * .12)), .15, .06)


def boost_cough():
    """No more fuel: three puffs, ever weaker and further apart."""
    cough = lambda f, level, seed: mix((0, glide(f, f * .6, .14, .5, lambda t: fall(t, .035, .001)) * .9), (0, wood(f * 1.5, .5, .8)), (0, puff(350, 3800, .022, .8, seed))) * level
    return room(warm(mix((0, cough(523, 1, 28)), (.12, cough(440, .6, 29)), (.29, cough(392, .35, 30))), 2), .25, .1)


def ramp_jump():
    knock = mix((0, wood(262, .7, .8)), (0, puff(500, 7000, .006, .4)))
    return room(mix((0, knock), (.01, whoop(262, 784, .34, .3) * .45), (.02, air(.6, 900, 4500, 13) * .14)))


def rail_enter():
    """The pin snaps into the rail: a knock, and steel that rings on for a moment."""
    ring = struck(note(5), ((1, .8, .10), (2.76, .7, .07), (5.4, .4, .04), (8.9, .2, .02)), soft=.0008)
    return room(mix((0, warm(wood(392, .9, .8))), (0, ring * .6), (0, puff(2500, 11000, .003, .5, 16)), (.045, ring * .3)), .2, .08)


def fall_impact():
    """A tick, a body that small loudspeakers can play too, and dust."""
    thud = glide(270, 120, .36, .45, lambda t: fall(t, .06, .001))
    body = warm(mix((0, thud), (0, wood(392, .8, .6)), (0, wood(660, .35, .7))), 2.5)
    return room(mix((0, body), (0, puff(900, 9000, .004, .45, 14)), (.008, puff(250, 4500, .06, .3, 15))), .3, .08, ears=1)


def death_crash():
    """A wooden toy falls to pieces."""
    pieces = scatter(21, 24, .03, .85, lambda i, r: wood(r.uniform(280, 1100), r.uniform(.3, .8) * .95 ** i, .8))
    return room(mix((0, fall_impact() * .7), (0, puff(300, 9000, .05, .5, 22)), *pieces, (.02, rubber(420, 170, .5) * .3)))


def stopped():
    """The top wobbles ever faster and lies down."""
    at, gap, hits = 0.0, .14, []
    while gap > .026:
        hits.append((at, wood(262 + 700 * (.14 - gap), .25 + 3.5 * gap, .9)))
        at, gap = at + gap, gap * .84
    flop = mix((0, wood(262, 1, .7)), (0, puff(250, 4000, .015, .3)), (.03, marimba(3, .4)))
    return room(mix(*hits, (0, air(at, 500, 2000, 23, .7) * .05), (at + .02, flop)), .2)


def crate_break():
    crack = mix((0, wood(220, 1, .7)), (0, puff(500, 10000, .012, .9, 32)), (.018, puff(900, 9000, .008, .6, 33)))
    planks = scatter(31, 18, .012, .42, lambda i, r: wood(r.uniform(330, 1500), r.uniform(.35, .8) * .93 ** i))
    return room(mix((0, warm(crack) * .7), *planks), .2)


def water_splash():
    """Falls in with a slap, drags air along, and the drops come down after it."""
    slap = mix((0, puff(350, 5000, .03, 1, 34)), (0, warm(bubble(420, 190, .12)) * .7))
    spray = air(.75, 5200, 1300, 35, .12) * .16
    gulps = scatter(36, 11, .10, .65, lambda i, r: bubble(r.uniform(380, 620), r.uniform(800, 1400), r.uniform(.03, .07)) * r.uniform(.2, .5))
    drips = scatter(37, 14, .30, .6, lambda i, r: bubble(r.uniform(1100, 1900), r.uniform(2000, 3000), .018) * r.uniform(.08, .22))
    return room(mix((0, slap), (.01, spray), *gulps, *drips), .2)


def bush_rustle():
    """A soft body brushes through leaves; some twigs snap."""
    leaves = scatter(51, 34, 0, .42, lambda i, r: puff(r.uniform(1500, 3200), r.uniform(6500, 11000), r.uniform(.008, .028), r.uniform(.35, 1) * .97 ** i, 52 + i))
    twigs = scatter(53, 4, .02, .2, lambda i, r: wood(r.uniform(900, 1700), .28, 1.8))
    return room(mix((0, air(.5, 2600, 4200, 54, .18) * .35), (0, puff(350, 2400, .05, .4, 55)), *leaves, *twigs), .12)


def cone_knock():
    """Hollow, soft plastic that hops on the road."""
    knock = lambda f, level: mix((0, wood(f, level, .9)), (0, glide(f * .9, f * .62, .09, .5, lambda t: fall(t, .028, .001)) * level * .8))
    return room(mix((0, warm(knock(392, 1))), (0, puff(500, 6000, .006, .5, 56)), (.11, knock(523, .35)), (.19, knock(587, .18))), .15, .08)


def collect():
    """A coin: two short bright notes."""
    return room(mix((0, bell(14, .8, .07)), (0, puff(4000, 12000, .0015, .2)), (.06, bell(16, .8, .20))), .15, .06, ears=1)
