"""The launcher: a toy catapult. A red sled runs on two rails and is pulled back against two thick bands that hang
between the horns of a fork; the whirlix stands in the sled's cup.

Origin on the ground in the middle, launch direction +y. 3.7 m long, 3.0 m wide over the horns, 2.35 m high.
"""
from typing import NamedTuple

import surface
from palette import *
from toykit import *

RAIL_Z, RAIL_X = .46, .46
SLED = T(0, .35, RAIL_Z)                                   # the sled at rest; pulling moves it up to 1.3 m back
HORN = Vector((1.27, 1.12, 1.84))                          # where a band leaves its horn
PEG = Vector((.70, .16, .24))                              # and where it holds the sled, seen from the sled
STANDING = R(90) @ R(90, 'X')                              # a flat outline stands along the course: x ahead, y up

BASES = {'Blue': (BLUE, BLUE_D), 'Violet': (VIOLET, VIOLET_D)}
HORNS = {'Yellow': (YELLOW, ORANGE, RED, False), 'Golden': (GOLD, '#FF8A00', CYAN, True)}
SPRINGS = {'Steel': (STEEL, RED, YELLOW)}
SLEDS = {'Red': (YELLOW, RED, YELLOW), 'Racing': (GOLD, YELLOW, CYAN)}


class Slot(NamedTuple):
    """A place for parts that replace each other."""
    middle: tuple                                          # of its parts; on the sled as seen from the sled
    opens: tuple = (0, 0, 0)                               # how far they go when the launcher opens
    rides: bool = False                                    # on the sled


SLOTS = {
    'Base': Slot((0, 0, .25)),
    'Bot': Slot((0, 0, .40), (0, 0, -.25)),
    'Front': Slot((0, 1.12, 1.25), (0, .35, .45)),
    'Left': Slot((0, .27, .55), (0, -.10, .65)),
    'Right': Slot((0, 1.12, 1.25), (0, .35, .45)),
    'Pin': Slot((0, -.25, .35), (0, 0, .35), True),
    'Pin1': Slot((0, -.25, .35), (0, 0, .35), True),
    'Pin2': Slot((0, -.85, .70), (0, -.30, .80), True),
    'Pin3': Slot((0, 0, .50), (0, 0, .80), True),
    'Pin4': Slot((0, 0, .50), (0, 0, .80), True),
    'Pin5': Slot((0, 0, .50), (0, 0, .80), True),
    'Pin6': Slot((0, 0, .50), (0, 0, .80), True),
    'Pin7': Slot((0, 0, .50), (0, 0, .80), True),
    'Rear': Slot((0, -.48, .42), (0, 0, 1.05), True),
    'Top': Slot((0, 1.12, 2.60), (0, .35, .90)),
}


def base(name):
    top, feet = BASES[name]
    g = Geo('hero')
    g.add(slab(plate(2.05, 3.7, .42), .20, .07, 4), CREAM, T(0, 0, .10))
    g.add(slab(plate(1.78, 3.42, .34), .12, .05, 3, bottom=False), top, T(0, 0, .22))
    for s in (-1, 1):
        g.add(tube([(s * RAIL_X, -1.62, RAIL_Z), (s * RAIL_X, 1.50, RAIL_Z)], .065, 14), STEEL, mat='metal')
        for y in (-1.62, 1.50):
            g.add(ball(.10, 2), YELLOW, T(s * RAIL_X, y, RAIL_Z))
        for y in (-1.35, -.45, .45, 1.3):
            g.add(rbox(.17, .20, .20, .05), feet, T(s * RAIL_X, y, .34))
        for y in (-1.55, 1.55):
            g.add(lathe(fillet([(.09, .27), (.09, .32), (0, .33)], .02, 2), 6), YELLOW, T(s * .72, y, 0))
    for i in range(6):                                     # arrows between the rails show the way
        out = [(-.17, -.11), (0, .03), (.17, -.11), (.17, .01), (0, .15), (-.17, .01)]
        g.add(slab(out, .03, .008, 1, bottom=False), mix('#FFF2A0', ORANGE, 1 - i / 5), T(0, -1.05 + .42 * i, .285), mat='glow')
    for s in (-1, 1):                                      # lamps show the power
        for i, c in enumerate(('#37E06B', '#A6E93B', YELLOW, ORANGE, RED)):
            g.add(rbox(.05, .30, .09, .025), c, T(s * 1.02, .95 - .46 * i, .10), mat='glow')
    return g


def horns(name):
    col, low, top, noble = HORNS[name]
    g = Geo('hero')
    for s in (-1, 1):
        path = bend([(s * .80, 1.12, .20), (s * 1.22, 1.12, .80), (s * 1.30, 1.12, 1.50), (s * 1.26, 1.12, 2.02)], .55)
        g.add(tube(path, [.20 - .07 * i / (len(path) - 1) for i in range(len(path))], 18), grad_z(low, col, .3, 1.3))
        g.add(lathe(fillet([(0, .21), (.26, .21), (.29, .28), (.24, .42), (.19, .46)], .04, 3), 24), CREAM, T(s * .83, 1.12, 0))
        g.add(ring(.155, .045, 0, 24, 8), CREAM, T(s * 1.275, 1.12, 1.84))
        g.add(ball(.225, 3), top, T(s * 1.26, 1.12, 2.13), mat='glow' if noble else 'hero')
    g.add(tube([(-.92, 1.12, .52), (.92, 1.12, .52)], .085, 14), col)
    return g.add(slab(rounded(star(5, .16, .30, math.pi / 2), .08, 4), .10, .018, 3), top, T(0, 1.08, .52) @ R(90, 'X'))


def springs(name):
    """One on each side between the base and its horn, so that they show beside the sled."""
    wire, rod, ends = SPRINGS[name]
    g = Geo('hero')
    for s in (-1, 1):
        foot, head = Vector((s * 1.0, -.42, .30)), Vector((s * 1.20, .95, .78))
        way = head - foot
        M, long = T(*foot) @ way.to_track_quat('Y', 'Z').to_matrix().to_4x4(), way.length
        g.add(tube([(0, 0, 0), (0, long / 2, 0), (0, long, 0)], .062, 12), rod, M)
        g.add(coil(.125, long - .28, 7, .040), wire, M @ T(0, .14, 0), mat='metal')
        for y in (0, long - .14):
            g.add(lathe(fillet([(0, 0), (.165, 0), (.165, .14), (0, .14)], .04, 3), 20), ends, M @ T(0, y, 0) @ R(-90, 'X'))
    return g


def sled(name):
    """In the sled's own space: origin between its wheels on the rails' axis."""
    cup_col, bar, ends = SLEDS[name]
    g = Geo('hero')
    g.add(slab(rounded([(-.60, -.62), (.60, -.62), (.66, .0), (.44, .56), (-.44, .56), (-.66, .0)], .16, 5), .26, .09, 4), RED, T(0, 0, .22))
    g.add(slab(rounded([(-.46, -.50), (.46, -.50), (.50, .0), (.33, .42), (-.33, .42), (-.50, .0)], .12, 4), .06, .025, 3, bottom=False), CREAM, T(0, 0, .355))
    for s in (-1, 1):
        for y in (-.42, .36):
            g.add(lathe(fillet([(0, -.07), (.15, -.07), (.15, .07), (0, .07)], .03, 3), 22), NAVY, T(s * RAIL_X, y, .08) @ R(90, 'Y'))
            g.add(lathe(fillet([(.075, .05), (.075, .09), (0, .09)], .02, 2), 16), YELLOW, T(s * RAIL_X, y, .08) @ R(90 * s, 'Y'))
        g.add(lathe(fillet([(.12, 0), (.12, .16), (0, .16)], .04, 3), 20), YELLOW, T(s * .56, PEG.y, PEG.z) @ R(90 * s, 'Y'))
    cup = fillet([(.31, .36), (.37, .38), (.40, .52), (.47, .70), (.44, .76), (.38, .74), (.30, .56), (.20, .46), (0, .44)], .045, 3)
    g.add(lathe(cup, 36), cup_col)
    g.add(ring(.445, .048, .73, 36, 10), CREAM)
    g.add(tube([(0, -.55, .24), (0, -.98, .24)], .075, 14), STEEL, mat='metal')
    g.add(lathe(fillet([(0, 0), (.13, 0), (.13, .04), (0, .04)], .02, 2), 20), CREAM, T(0, -.66, .24) @ R(90, 'X'))
    g.add(tube([(-.30, -1.02, .24), (.30, -1.02, .24)], .085, 14), bar)
    for s in (-1, 1):
        g.add(ball(.115, 2), ends, T(s * .32, -1.02, .24))
        if name == 'Racing':
            fin = rounded([(-.66, .30), (-.30, .30), (.10, .30), (-.16, .46), (-.44, .88), (-.78, .98)], .07, 4)
            g.add(slab(fin, .10, .035, 3), RED, T(s * .53, 0, 0) @ STANDING)
            g.add(lathe(fillet([(.13, 0), (.13, .065), (0, .065)], .02, 2), 24), CREAM, T(s * .53, -.45, .60) @ R(90 * s, 'Y'))
    return g


def rockets():
    """Two rockets beside the cup, in the sled's space."""
    g = Geo('hero')
    pod = lathe(fillet([(0, -.42), (.07, -.42), (.16, -.30), (.17, .18), (.12, .40), (0, .56)], [0, .02, .05, .12, .1, 0], 4), 24)
    nozzle = lathe(fillet([(.06, -.42), (.12, -.54), (.15, -.54), (.10, -.40), (.06, -.36)], .02, 2), 20)
    for s in (-1, 1):
        M = T(s * .80, -.48, .42) @ R(-90, 'X')
        g.add(pod, lambda p: RED if p[2] > .25 else CREAM, M)
        g.add(nozzle, GOLD, M, mat='metal')
        g.add(ring(.172, .025, .02, 24, 8), YELLOW, M)
    return g


# Every part with its slot.
PARTS = {
    **{f'Launcher_{n}_Base': ('Base', lambda n=n: base(n)) for n in BASES},
    **{f'Launcher_{n}_Horns': ('Front', lambda n=n: horns(n)) for n in HORNS},
    **{f'Launcher_{n}_Springs': ('Left', lambda n=n: springs(n)) for n in SPRINGS},
    **{f'Launcher_{n}_Sled': ('Pin', lambda n=n: sled(n)) for n in SLEDS},
    'Launcher_Twin_Rockets': ('Rear', rockets),
}


def place(slot):
    """Where the middle of a slot stands in the launcher."""
    at = SLOTS[slot]
    return (SLED if at.rides else T()) @ T(*at.middle)


def part(name):
    """A part with three levels of detail around the middle of its slot. Nothing else shades it, since the launcher shows it from all
    sides when it opens."""
    slot, make = PARTS[name]
    nodes = levels(lambda: Geo().merge(make(), T(*SLOTS[slot].middle).inverted()))
    for n in nodes:
        surface.bake_occlusion([(n.geo, place(slot))], floor=0.0)
    return Node(name, children=nodes)


def band(side):
    """A double band of 1 m along its own y axis: the game turns and stretches it from the horn to the sled.
    White, since its colour comes from the material, and so from the level."""
    g = Geo('band')
    for dz in (-.07, .07):
        g.add(tube([(0, 0, dz), (0, .5, dz), (0, 1, dz)], .07, 12, cap=False), '#FFFFFF')
    horn, peg = Vector((side * HORN.x, HORN.y, HORN.z)), SLED @ Vector((side * PEG.x, PEG.y, PEG.z))
    turn = (peg - horn).to_track_quat('Y', 'Z').to_matrix().to_4x4()
    return Node('BandLeft' if side < 0 else 'BandRight', g, T(*horn) @ turn @ S(1, (peg - horn).length, 1))


def shell():
    """The launcher without its parts: sled, slots, marks of the bands and of the opened state."""
    def slots(rides):
        return [Node('Slot_' + name, M=T(*at.middle)) for name, at in SLOTS.items() if at.rides == rides]

    pegs = [Node(n, M=T(s * PEG.x, PEG.y, PEG.z)) for n, s in (('BandPegLeft', -1), ('BandPegRight', 1))]
    opened = [Node('Slot_' + name, M=T(*at.opens) @ place(name)) for name, at in SLOTS.items()]
    return Node('Launcher_2', children=[
        Node('PullAnchor', M=T(0, HORN.y, .9)),
        Node('LauncherStaticRoot', children=slots(rides=False)),
        Node('LauncherMovingPart', M=SLED, children=[Node('WhirlixRestPoint', M=T(0, 0, .44)), *pegs, *slots(rides=True)]),
        Node('LauncherBands', children=[band(-1), band(1)]),
        Node('BloomPresentation', children=[Node('Open', children=opened)])])
