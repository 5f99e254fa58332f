"""The launcher: a toy catapult. A red sled runs on two rails and is pulled back against two thick bands that hang
between the horns of a fork; the whirlix stands in the sled's cup.

Origin on the ground in the middle, launch direction +y. 3.7 m long, 3.0 m wide over the horns, 2.35 m high.
"""
import surface
from palette import *
from toykit import *

RAIL_Z, RAIL_X = .46, .46
SLED = T(0, .35, RAIL_Z)                                   # the sled at rest; pulling moves it up to 1.3 m back
HORN = Vector((1.27, 1.12, 1.84))                          # where a band leaves its horn
PEG = Vector((.70, .16, .24))                              # and where it holds the sled, seen from the sled

BASES = {'Blue': (BLUE, BLUE_D), 'Violet': (VIOLET, VIOLET_D)}
HORNS = {'Yellow': (YELLOW, ORANGE, RED, False), 'Golden': (GOLD, '#FF8A00', CYAN, True)}
SLEDS = {'Red': (YELLOW, RED, YELLOW), 'Racing': (GOLD, YELLOW, CYAN)}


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
        g.add(lathe(fillet([(.26, .24), (.29, .28), (.24, .42), (.19, .46)], .04, 3), 24), CREAM, T(s * .83, 1.12, 0))
        g.add(ring(.155, .045, 0, 24, 8), CREAM, T(s * 1.275, 1.12, 1.84))
        g.add(ball(.225, 3), top, T(s * 1.26, 1.12, 2.13), mat='glow' if noble else 'hero')
    g.add(tube([(-.92, 1.12, .52), (.92, 1.12, .52)], .085, 14), col)
    return g.add(slab(rounded(star(5, .16, .30, math.pi / 2), .08, 4), .10, .018, 3), top, T(0, 1.02, .52) @ R(90, 'X'))


def springs():
    g = Geo('hero')
    for s in (-1, 1):
        g.add(coil(.12, .75, 6, .032), STEEL, T(s * RAIL_X, .70, RAIL_Z), mat='metal')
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
    return g


def rockets():
    """Two rockets beside the cup, in the sled's space."""
    g = Geo('hero')
    pod = lathe(fillet([(0, -.42), (.07, -.42), (.16, -.30), (.17, .18), (.12, .40), (0, .56)], [0, .02, .05, .12, .1, 0], 4), 24)
    nozzle = lathe(fillet([(.06, -.42), (.12, -.54), (.15, -.54), (.10, -.40), (.06, -.36)], .02, 2), 20)
    for s in (-1, 1):
        M = T(s * .80, -.22, .42) @ R(-90, 'X')
        g.add(pod, lambda p: RED if p[2] > .25 else CREAM, M)
        g.add(nozzle, GOLD, M, mat='metal')
        g.add(ring(.172, .025, .02, 24, 8), YELLOW, M)
    return g


PARTS = {f'Launcher_{n}_Base': (lambda n=n: base(n), False) for n in BASES}
PARTS.update({f'Launcher_{n}_Horns': (lambda n=n: horns(n), False) for n in HORNS})
PARTS.update({f'Launcher_{n}_Sled': (lambda n=n: sled(n), True) for n in SLEDS})
PARTS.update({'Launcher_Steel_Springs': (springs, False), 'Launcher_Twin_Rockets': (rockets, True)})

DRESSED = [('Blue_Base', 'Yellow_Horns', 'Red_Sled'),
           ('Violet_Base', 'Golden_Horns', 'Racing_Sled', 'Steel_Springs', 'Twin_Rockets')]


def parts():
    """Every part as a model with three levels of detail; those of the sled stand in the sled's space."""
    out = {}
    for worn in DRESSED:
        names = ['Launcher_' + n for n in worn]
        by_level = []
        for level in range(3):
            with detail(level):
                geos = [PARTS[n][0]() for n in names]
            surface.bake_occlusion([(g, SLED if PARTS[n][1] else Matrix.Identity(4)) for g, n in zip(geos, names)], floor=0.0)
            by_level.append(geos)
        for i, n in enumerate(names):
            out[n] = Node(n, children=[Node(f'LOD{k}', geos[i]) for k, geos in enumerate(by_level)])
    return out


def band(side):
    """A double band of 1 m along its own y axis: the game turns and stretches it from the horn to the sled.
    White, since its colour comes from the material, and so from the level."""
    g = Geo('band')
    for dz in (-.07, .07):
        g.add(tube([(0, 0, dz), (0, .5, dz), (0, 1, dz)], .07, 12, cap=False), '#FFFFFF')
    horn, peg = Vector((side * HORN.x, HORN.y, HORN.z)), SLED @ Vector((side * PEG.x, PEG.y, PEG.z))
    turn = (peg - horn).to_track_quat('Y', 'Z').to_matrix().to_4x4()
    return Node('BandLeft' if side < 0 else 'BandRight', g, T(*horn) @ turn @ S(1, (peg - horn).length, 1))


# Slots that ride on the sled; all others belong to the standing part.
RIDING = ('Pin', 'Pin1', 'Pin2', 'Pin3', 'Pin4', 'Pin5', 'Pin6', 'Pin7', 'Rear', 'Top')
STANDING = ('Base', 'Bot', 'Front', 'Left', 'Right')
OPEN = dict(Base=(0, 0, 0), Bot=(0, 0, -.2), Front=(0, .7, .5), Left=(-.8, 0, .3), Right=(.8, 0, .3), Rear=(0, -.8, .5), Top=(0, 0, 1.1))


def shell():
    """The launcher without its parts: sled, slots, marks of the bands and of the opened state."""
    pegs = [Node(n, M=T(s * PEG.x, PEG.y, PEG.z)) for n, s in (('BandPegLeft', -1), ('BandPegRight', 1))]
    moving = Node('LauncherMovingPart', M=SLED, children=[Node('WhirlixRestPoint', M=T(0, 0, .44)), *pegs, *(Node('Slot_' + s) for s in RIDING)])
    opened = [Node('Slot_' + s, M=(SLED if s in RIDING else Matrix.Identity(4)) @ T(*OPEN.get(s, (0, -.2, .8)))) for s in STANDING + RIDING]
    return Node('Launcher_2', children=[
        Node('PullAnchor', M=T(0, HORN.y, .9)),
        Node('LauncherStaticRoot', children=[Node('Slot_' + s) for s in STANDING]),
        moving, Node('LauncherBands', children=[band(-1), band(1)]),
        Node('BloomPresentation', children=[Node('Open', children=opened)])])
