"""The launcher: a toy catapult. A red sled runs on two rails and is pulled back against two thick bands that hang
between the horns of a fork; the whirlix stands in the sled's cup.

Origin on the ground in the middle, launch direction +y. 3.7 m long, 3.0 m wide over the horns, 2.35 m high; with all
its parts 4.0 m wide and 3.65 m high.
"""
from typing import NamedTuple

import surface
from palette import *
from toykit import *

RAIL_Z, RAIL_X = .46, .46
SLED = T(0, .35, RAIL_Z)                                   # the sled at rest; pulling moves it up to 1.3 m back
HORN = Vector((1.27, 1.12, 1.84))                          # where a band leaves its horn
PEG = Vector((.70, .16, .24))                              # and where it holds the sled, seen from the sled
PENNANT = Vector((1.34, 1.54, 3.19))                       # where its cloth begins, on the right
STANDING = R(90) @ R(90, 'X')                              # a flat outline stands along the course: x ahead, y up

# Colours, in the order in which the functions below unpack them.
BASES = {'Blue': (BLUE, BLUE_D, CREAM), 'Violet': (VIOLET, VIOLET_D, CREAM), 'Royal': (VIOLET_D, GOLD, GOLD)}
HORNS = {'Yellow': (YELLOW, ORANGE, RED), 'Golden': (GOLD, '#FF8A00', CYAN), 'Crystal': (CYAN, BLUE, PINK)}
SLEDS = {'Red': (RED, CREAM, YELLOW, RED, YELLOW), 'Racing': (RED, CREAM, GOLD, YELLOW, CYAN), 'Royal': (GOLD, RED, GOLD, VIOLET, PINK)}
WHEELS = {'Big': (NAVY, CREAM, RED), 'Star': (VIOLET_D, GOLD, CYAN)}


class Slot(NamedTuple):
    """A place for parts that replace each other."""
    middle: tuple                                          # of its parts; on the sled as seen from the sled
    opens: tuple = (0, 0, 0)                               # how far they go when the launcher opens
    rides: bool = False                                    # on the sled


SLOTS = {
    'Base': Slot((0, 0, .25)),
    'Bot': Slot((0, .15, .42), (0, 0, -.25)),
    'Front': Slot((0, 1.12, 1.25), (0, .35, .45)),
    'Left': Slot((0, .27, .55), (0, -.10, .65)),
    'Right': Slot((0, 1.0, 1.35), (0, -.20, .85)),
    'Pin': Slot((0, -.25, .35), (0, 0, .35), True),
    'Pin1': Slot((0, -.25, .35), (0, 0, .35), True),
    'Pin2': Slot((0, -.73, .52), (0, -.30, .80), True),
    'Pin3': Slot((0, 1.45, 2.45), (0, .65, .45)),
    'Pin4': Slot((0, 0, .50), (0, 0, .80), True),
    'Pin5': Slot((0, 0, .50), (0, 0, .80), True),
    'Pin6': Slot((0, 0, .50), (0, 0, .80), True),
    'Pin7': Slot((0, 0, .50), (0, 0, .80), True),
    'Rear': Slot((0, -.48, .42), (0, 0, 1.05), True),
    'Top': Slot((0, 1.12, 2.60), (0, .35, .95)),
}


def base(name):
    top, feet, rim = BASES[name]
    royal = name == 'Royal'
    g = Geo('hero')
    g.add(slab(plate(2.05, 3.7, .42), .20, .07, 4), rim, T(0, 0, .10))
    g.add(slab(plate(1.78, 3.42, .34), .12, .05, 3, bottom=False), top, T(0, 0, .22))
    for s in (-1, 1):
        g.add(tube([(s * RAIL_X, -1.62, RAIL_Z), (s * RAIL_X, 1.50, RAIL_Z)], .065, 14), STEEL, mat='metal')
        for y in (-1.62, 1.50):
            g.add(ball(.10, 2), YELLOW, T(s * RAIL_X, y, RAIL_Z))
        for y in (-1.35, -.45, .45, 1.3):
            g.add(rbox(.17, .20, .20, .05), feet, T(s * RAIL_X, y, .34))
        for y in (-1.55, 1.55):
            g.add(lathe(fillet([(.09, .27), (.09, .32), (0, .33)], .02, 2), 6), YELLOW, T(s * .72, y, 0))
        if royal:
            g.add(lathe(fillet([(0, .27), (.15, .27), (.07, .36), (.07, .42), (0, .42)], .03, 3), 18), GOLD, T(s * .72, -1.55, 0))
            g.add(ball(.11, 2), CYAN, T(s * .72, -1.55, .49), mat='glow')
            for y in (-1.05, -.35, .35):
                g.add(slab(rounded(star(5, .07, .14, math.pi / 2), .02, 2), .03, .008, 1, bottom=False), YELLOW, T(s * .72, y, .285), mat='glow')
    if royal:                                              # a red carpet
        g.add(slab(plate(.62, 3.0, .08), .03, .01, 1, bottom=False), RED, T(0, 0, .282))
    for i in range(6):                                     # arrows between the rails show the way
        out = [(-.17, -.11), (0, .03), (.17, -.11), (.17, .01), (0, .15), (-.17, .01)]
        g.add(slab(out, .03, .008, 1, bottom=False), mix('#FFF2A0', ORANGE, 1 - i / 5), T(0, -1.05 + .42 * i, .285), mat='glow')
    for s in (-1, 1):                                      # lamps show the power
        for i, c in enumerate(('#37E06B', '#A6E93B', YELLOW, ORANGE, RED)):
            g.add(rbox(.05, .30, .09, .025), c, T(s * 1.02, .95 - .46 * i, .10), mat='glow')
    return g


def horns(name):
    col, low, top = HORNS[name]
    g = Geo('hero')
    for s in (-1, 1):
        path = bend([(s * .80, 1.12, .20), (s * 1.22, 1.12, .80), (s * 1.30, 1.12, 1.50), (s * 1.26, 1.12, 2.02)], .55)
        g.add(tube(path, [.20 - .07 * i / (len(path) - 1) for i in range(len(path))], 18), grad_z(low, col, .3, 1.3))
        g.add(lathe(fillet([(0, .21), (.26, .21), (.29, .28), (.24, .42), (.19, .46)], .04, 3), 24), CREAM, T(s * .83, 1.12, 0))
        g.add(ring(.155, .045, 0, 24, 8), CREAM, T(s * 1.275, 1.12, 1.84))
        g.add(ball(.225, 3), top, T(s * 1.26, 1.12, 2.13), mat='hero' if name == 'Yellow' else 'glow')
        if name == 'Crystal':
            for z, lean, long in ((1.56, 42, .40), (1.32, 58, .50), (1.06, 74, .36)):
                gem = lathe([(0, -.1), (.085, 0), (.105, long * .62), (0, long)], 6)
                g.add(gem, [mix(PINK, '#FFD3FB', i % 3 / 2) for i in range(len(gem[1]))], T(s * 1.36, 1.12, z) @ R(s * lean, 'Y'), mat='glow', flat=True)
    g.add(tube([(-.92, 1.12, .52), (.92, 1.12, .52)], .085, 14), col)
    return g.add(slab(rounded(star(5, .16, .30, math.pi / 2), .08, 4), .10, .018, 3), top, T(0, 1.08, .52) @ R(90, 'X'))


def springs():
    """One on each side between the base and its horn, so that they show beside the sled."""
    g = Geo('hero')
    for s in (-1, 1):
        foot, head = Vector((s * 1.0, -.42, .30)), Vector((s * 1.20, .95, .78))
        way = head - foot
        M, long = T(*foot) @ way.to_track_quat('Y', 'Z').to_matrix().to_4x4(), way.length
        g.add(tube([(0, .05, 0), (0, long / 2, 0), (0, long - .05, 0)], .062, 12, cap=False), RED, M)
        g.add(coil(.125, long - .28, 7, .040), STEEL, M @ T(0, .14, 0), mat='metal')
        for y in (0, long - .14):
            g.add(lathe(fillet([(0, 0), (.165, 0), (.165, .14), (0, .14)], .04, 3), 20), YELLOW, M @ T(0, y, 0) @ R(-90, 'X'))
    return g


def sled(name):
    """In the sled's own space: origin between its wheels on the rails' axis."""
    hull, seat, cup_col, bar, ends = SLEDS[name]
    g = Geo('hero')
    g.add(slab(rounded([(-.60, -.62), (.60, -.62), (.66, .0), (.44, .56), (-.44, .56), (-.66, .0)], .16, 5), .26, .09, 4), hull, T(0, 0, .22))
    g.add(slab(rounded([(-.46, -.50), (.46, -.50), (.50, .0), (.33, .42), (-.33, .42), (-.50, .0)], .12, 4), .06, .025, 3, bottom=False), seat, T(0, 0, .355))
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
        if name != 'Red':
            fin = rounded([(-.66, .30), (-.30, .30), (.10, .30), (-.18, .44), (-.46, .74), (-.84, .81)], .07, 4)
            g.add(slab(fin, .10, .035, 3), hull, T(s * .53, 0, 0) @ STANDING)
            g.add(lathe(fillet([(.12, 0), (.12, .065), (0, .065)], .02, 2), 24), seat, T(s * .53, -.50, .54) @ R(90 * s, 'Y'))
    if name == 'Royal':                                    # the cup is a crown
        for i in range(8):
            M = R(45 * i + 22.5) @ T(.47, 0, .67) @ R(24, 'Y')
            g.add(slab(rounded([(-.13, 0), (.13, 0), (.03, .15), (-.03, .15)], .025, 2), .06, .02, 2), GOLD, M @ STANDING)
            g.add(ball(.05, 1), CYAN if i % 2 else PINK, M @ T(0, 0, .16), mat='glow')
    return g


def rockets(name):
    """One on each side of the cup, in the sled's space."""
    g = Geo('hero')
    if name == 'Twin':
        pod = lathe(fillet([(0, -.42), (.07, -.42), (.16, -.30), (.17, .18), (.12, .40), (0, .56)], [0, .02, .05, .12, .1, 0], 4), 24)
        nozzle = lathe(fillet([(.06, -.42), (.12, -.54), (.15, -.54), (.10, -.40), (.06, -.36)], .02, 2), 20)
    else:
        pod = lathe(fillet([(0, -.46), (.10, -.46), (.20, -.34), (.22, .10), (.16, .30), (0, .46)], [0, .02, .05, .12, .1, 0], 4), 24)
        nozzle = lathe(fillet([(.08, -.44), (.17, -.66), (.21, -.66), (.14, -.44), (.08, -.40)], .02, 2), 22)
    for s in (-1, 1):
        M = T(s * .80, -.48, .42) @ R(-90, 'X') if name == 'Twin' else T(s * .87, -.50, .47) @ R(-90, 'X')
        g.add(pod, lambda p: RED if p[2] > .25 else CREAM, M)
        g.add(nozzle, GOLD, M, mat='metal')
        if name == 'Twin':
            g.add(ring(.172, .025, .02, 24, 8), YELLOW, M)
            continue
        g.add(lathe([(0, -.64), (.15, -.62), (.10, -.48)], 16), grad_r('#FFFFFF', CYAN, 0, .13), M, mat='glow')
        for z in (-.22, .08):
            g.add(ring(.222, .028, z, 24, 8), GOLD, M)
        fin = slab(rounded([(-.48, .16), (-.06, .16), (-.30, .40), (-.56, .44)], .05, 3), .07, .025, 3)
        for turn in (0, 75):
            g.add(fin, RED, M @ R(90, 'X') @ R(s * turn, 'Y') @ STANDING)
    return g


def wheels(name):
    """A big one behind and a small one ahead of each horn, on the ground."""
    tyre, rim, hub = WHEELS[name]
    star_wheel = name == 'Star'
    g = Geo('hero')
    for s in (-1, 1):
        for y, r in ((-1.22, .42), (1.64, .30)):
            g.add(rbox(.17, .26, r, .05), hub, T(s * .93, y, r / 2 + .14))
            g.add(tube([(s * .95, y, r), (s * 1.15, y, r)], .07, 10, cap=False), STEEL, mat='metal')
            g.add(lathe(fillet([(r * .6, -.10), (r, -.13), (r, .13), (r * .6, .10)], [0, .06, .06, 0], 3), 24), tyre, T(s * 1.25, y, r) @ R(90, 'Y'))
            for side in pick((-1, 1), (-1, 1), (-1, 1), (1,)):    # seen from within, too
                M = T(s * 1.25, y, r) @ R(90 * side, 'Y')
                if star_wheel:
                    g.add(lathe([(r * .64, .06), (0, .06)], 20), tyre, M)
                    g.add(slab(rounded(star(5, r * .28, r * .62), .03, 3), .06, .02, 2, bottom=False), rim, M @ T(0, 0, .09))
                    g.add(ring(r * .70, .035, .11, 26, 7), rim, M)
                else:
                    g.add(lathe(fillet([(r * .64, .06), (r * .60, .12), (r * .2, .15), (0, .15)], .03, 2), 24), rim, M)
                g.add(ball(r * .22, 2), hub, M @ T(0, 0, .13), mat='glow' if star_wheel else None)
    return g


def lamps():
    """A star on the tip of each horn."""
    g = Geo('hero')
    for s in (-1, 1):
        M = T(s * 1.26, 1.12, 2.13)
        g.add(lathe(fillet([(.15, .16), (.17, .20), (.07, .28), (.05, .36), (0, .36)], .03, 3), 20), GOLD, M)
        g.add(slab(rounded(star(5, .17, .34, math.pi / 2), .05, 4), .15, .05, 4), YELLOW, M @ T(0, 0, .60) @ R(90, 'X'), mat='glow')
    return g


def crowns():
    """A crown with a gem on the tip of each horn."""
    g = Geo('hero')
    spike = slab(rounded([(-.12, 0), (.12, 0), (.02, .30), (-.02, .30)], .018, 2), .06, .02, 2)
    gem = lathe([(0, -.24), (.19, .04), (.12, .15), (0, .15)], 8)
    for s in (-1, 1):
        M = T(s * 1.26, 1.12, 2.13)
        g.add(lathe(fillet([(.20, .08), (.26, .06), (.29, .24), (.24, .26), (0, .22)], .03, 3), 28), GOLD, M)
        g.add(ring(.27, .035, .09, 28, 8), CREAM, M)
        for i in range(6):
            P = M @ R(60 * i + 30) @ T(.265, 0, .20) @ R(16, 'Y')
            g.add(spike, GOLD, P @ STANDING)
            g.add(ball(.055, 1), PINK, P @ T(0, 0, .33), mat='glow')
        g.add(gem, [mix(CYAN, '#FFFFFF', (i * 3 % 8) / 10) for i in range(len(gem[1]))], M @ T(0, 0, .52), mat='glow', flat=True)
    return g


def propeller():
    """Behind the cup, over the handle, in the sled's space: what holds the rotor."""
    g = Geo('hero')
    g.add(tube(bend([(0, -.46, .32), (0, -.60, .56), (0, -.84, .56)], .12), .06, 12), STEEL, mat='metal')
    return g


def rotor():
    """Turns about y."""
    g = Geo('hero')
    g.add(lathe(fillet([(0, -.08), (.10, -.08), (.12, .02), (.07, .13), (0, .16)], .04, 3), 22), YELLOW, R(90, 'X'))
    blade = slab(rounded([(-.06, 0), (.06, 0), (.14, .23), (.10, .37), (-.10, .37), (-.14, .23)], .05, 4), .055, .02, 2)
    for turn in (0, 120, 240):
        g.add(blade, CYAN, R(turn, 'Y') @ R(24) @ R(90, 'X'))
    return g


def pennants():
    """A pole behind each horn."""
    g = Geo('hero')
    for s in (-1, 1):
        x, y, top = s * PENNANT.x, PENNANT.y, PENNANT.z + .36
        g.add(tube([(x, y, 1.30), (x, y, 2.4), (x, y, top)], .045, 10), CREAM)
        g.add(ball(.09, 2), YELLOW, T(x, y, top))
        g.add(rbox(.15, .42, .14, .04), GOLD, T(x - s * .03, y - .16, 1.42))
    return g


def pennant():
    """In the level's colour, to the right of its pole."""
    g = Geo('band')
    columns = pick(10, 6, 3)
    v, f = [], [(3, 2, 1, 0), tuple(4 * columns + k for k in range(4))]
    for i in range(columns + 1):
        t = i / columns
        wave, tall = .07 * math.sin(t * 5.5) * t, .25 * (1 - t) + .03
        v += [(.72 * t, wave + y, z * tall - .08 * t) for y, z in ((-.02, -1), (.02, -1), (.02, 1), (-.02, 1))]
    for i in range(columns):
        f += [(4 * i + k, 4 * i + (k + 1) % 4, 4 * i + 4 + (k + 1) % 4, 4 * i + 4 + k) for k in range(4)]
    g.add((v, f), '#FFFFFF')
    return g


def wings():
    """Golden feathers on the outside of the horns."""
    g = Geo('hero')
    for s in (-1, 1):
        M = S(s, 1, 1) @ T(1.40, 1.0, .98) @ R(-18)
        for i, (turn, long) in enumerate(((78, .98), (54, .88), (30, .72), (6, .54))):
            feather = rounded([(0, -.07), (long * .7, -.13), (long, .02), (long * .72, .12), (0, .07)], .06, 4)
            g.add(slab(feather, .09, .035, 3), YELLOW if i % 2 else GOLD, M @ T(0, -.03 * i, 0) @ R(90, 'X') @ R(turn))
        g.add(ball(.17, 3), GOLD, M)
        g.add(ball(.09, 2), CYAN, M @ T(0, -.14, 0), mat='glow')
    return g


# Every part with its slot.
PARTS = {
    **{f'Launcher_{n}_Base': ('Base', lambda n=n: base(n)) for n in BASES},
    **{f'Launcher_{n}_Horns': ('Front', lambda n=n: horns(n)) for n in HORNS},
    'Launcher_Steel_Springs': ('Left', springs),
    **{f'Launcher_{n}_Sled': ('Pin', lambda n=n: sled(n)) for n in SLEDS},
    **{f'Launcher_{n}_Rockets': ('Rear', lambda n=n: rockets(n)) for n in ('Twin', 'Turbo')},
    **{f'Launcher_{n}_Wheels': ('Bot', lambda n=n: wheels(n)) for n in WHEELS},
    'Launcher_Star_Lamps': ('Top', lamps), 'Launcher_Royal_Crowns': ('Top', crowns), 'Launcher_Propeller': ('Pin2', propeller),
    'Launcher_Pennants': ('Pin3', pennants), 'Launcher_Golden_Wings': ('Right', wings),
}

# What the game moves by itself: nodes of a part, each with its place in the part's own space.
MOVING = {
    'Launcher_Propeller': [('Rotor', T(0, -.86, .56), rotor)],
    'Launcher_Pennants': [('Pennant', T(s * PENNANT.x, PENNANT.y, PENNANT.z), pennant) for s in (-1, 1)],
}


def place(slot):
    """Where the middle of a slot stands in the launcher."""
    at = SLOTS[slot]
    return (SLED if at.rides else T()) @ T(*at.middle)


def part(name):
    """A part with three levels of detail and a shadow, around the middle of its slot. Nothing else shades it, since the launcher
    shows it from all sides when it opens."""
    slot, make = PARTS[name]
    home = T(*SLOTS[slot].middle).inverted()
    centred = lambda: Geo().merge(make(), home)
    nodes = [*levels(centred), silhouette(centred)]
    for n in nodes:
        surface.bake_occlusion([(n.geo, place(slot))], floor=0.0)
    moving = [Node(piece, M=home @ at, children=levels(shape)) for piece, at, shape in MOVING.get(name, ())]
    for n in (n for piece in moving for n in piece.children):
        surface.bake_occlusion([(n.geo, T())])
    return Node(name, children=[*moving, *nodes])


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
