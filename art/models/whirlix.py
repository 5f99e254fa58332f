"""The whirlix: a spinning top built from exchangeable parts.

Origin at the tip of the pin, spin axis = z. The body is 1.10 m across and 1.6 to 1.75 m high with the crown; the cutting discs
reach 1.66 to 1.96 m. Parts are drawn where they sit, and written around the middle of their slot.
"""
import props
import surface
from palette import *
from toykit import *

# What each part looks like. The order of a slot's parts is the order of upgrades.
HULLS = {'Wooden': (WOOD, WOOD_D), 'Blue': (BLUE, BLUE_D)}
#                 stripes, gem, golden collar
DOMES = {'Wooden': (WOOD, WOOD_L, CREAM, False), 'Circus': (RED, CREAM, YELLOW, False),
         'Ocean': (BLUE, CYAN, PINK, True), 'Royal': (VIOLET, CREAM, CYAN, True)}
RINGS = {'Red': (RED, None), 'Studded': (CREAM, RED), 'Golden': (GOLD, CYAN), 'Winged': (GOLD, PINK)}
LAMPS = ('Red', 'Golden')
CROWNS = {'Ruby': (RED, 1), 'Diamond': (CYAN, 1.25)}
#          teeth, radius, depth, colour, its shade, colour of the second disc, where a tooth is highest
BLADES = {'Sun': (9, .74, .09, YELLOW, ORANGE, None, .74), 'Double': (9, .77, .12, YELLOW, ORANGE, ORANGE, .74),
          'Flame': (10, .79, .16, '#FF5A3C', RED_D, YELLOW, .74), 'Star': (8, .74, .24, CYAN, BLUE, GOLD, .5)}


def pin():
    p = fillet([(0, 0), (.04, 0.0), (.085, .08), (.07, .13), (.13, .16), (.16, .23), (.12, .27), (0, .27)], .03, 3)
    return Geo('hero').add(lathe(p, 24), STEEL, mat='metal')


def hull(name):
    """The bowl: two tones that climb in a swirl, so that spin can be read."""
    a, b = HULLS[name]
    p = fillet([(0, .22), (.14, .22), (.24, .30), (.46, .50), (.54, .66), (.54, .74), (.46, .78), (0, .78)], [0, .02, .07, .14, .09, .03, 0, 0], 4)
    return Geo('hero').add(*swirl(p, 4, 1.2, b, a))


def dome(name):
    """Top with the swirl that the chase camera sees, a gem in its collar. Its outline is a fine one: the ghosts of the spin lie on it."""
    a, b, gem, noble = DOMES[name]
    g = Geo('hero')
    p = fillet([(0, .84), (.50, .84), (.50, .90), (.47, 1.02), (.34, 1.15), (.20, 1.19), (.17, 1.19)], [0, 0, .03, .12, .12, .04, 0], 5, rough=.012)
    g.add(*swirl(p, 5, -1.0, a, b, .42))
    collar = fillet([(.21, 1.16), (.215, 1.235), (.16, 1.25), (.15, 1.20)], .025, 3)
    g.add(lathe(collar, 32), GOLD if noble else CREAM, mat='coin' if noble else 'hero')
    stone = fillet([(.165, 1.21), (.155, 1.26), (.10, 1.32), (0, 1.335)], .06, 4)
    return g.add(lathe(stone, 28), grad_r(mix(gem, '#FFFFFF', .65), gem, .02, .15), mat='glow' if noble else 'hero')


def waist(name):
    """The heavy ring round the waist, with studs."""
    col, studs = RINGS[name]
    g = Geo('hero')
    p = fillet([(.48, .80), (.575, .80), (.605, .865), (.575, .93), (.48, .93)], .04, 4)
    noble = col == GOLD
    g.add(lathe(p + p[:1], 48), col, mat='coin' if noble else 'hero')
    if name == 'Golden':                                   # large gems, or the gold of the lamps beside it swallows it
        g.radial(stud(.072), studs, 10, T(.562, 0, .915), mat='glow')
    elif studs:
        g.radial(stud(.036), studs, 10, T(.548, 0, .925) @ S(1, 1, .8), mat='glow' if noble else 'hero')
    if name == 'Winged':
        wing = slab(rounded([(-.03, 0), (.14, .01), (.27, .10), (.35, .40), (.17, .27), (.02, .10)], .03, 3), .07, .022, 2)
        g.radial(wing, lambda p: mix(GOLD, CREAM, p[1] / .4), 6, T(.59, 0, .87) @ R(90, 'X'), mat='coin', start=55)
    return g


def lamps(name):
    """Red ones light up the hull under the disc, golden ones lie on it, all around the waist: there nothing hides them."""
    g = Geo('hero')
    if name == 'Red':
        p = fillet([(.42, .46), (.50, .45), (.565, .53), (.565, .585), (.48, .59)], .03, 3)
        g.add(lathe(p + p[:1], 48), RED)
        return g.radial(rbox(.05, .13, .055, .02), CYAN, 8, T(.555, 0, .552), mat='glow')
    g.add(ring(.68, .038, .855, 32, 6), GOLD, mat='coin')
    bulb = lathe(fillet([(.075, -.03), (.09, .03), (.055, .09), (0, .10)], .03, 2), 10)
    return g.radial(bulb, grad_z(PINK, '#FFE3F8', .05, .13), 12, T(.70, 0, .86), mat='glow', start=10)


def teeth(n, r, depth, sharp):
    """Outline of a toy saw: soft swept teeth."""
    steps = pick([k / 14 for k in range(14)], [0, .34 * sharp, .6 * sharp, .84 * sharp, sharp, sharp + .06, .93],
                 [0, .6 * sharp, sharp], [0, .6 * sharp, sharp], [0, sharp])
    out = []
    for i in range(n):
        for p in steps:
            rise = p / sharp if p < sharp else 1 - (p - sharp) / (1 - sharp)
            h = rise * rise * (3 - 2 * rise) if p >= sharp else rise ** 1.35
            a = TAU * (i + p) / n
            out.append(((r + depth * h) * math.cos(a), (r + depth * h) * math.sin(a)))
    return out


def blade(name):
    """Cutting disc: one bold toothed plate reads better from afar than single blades."""
    n, r, depth, high, low, second, sharp = BLADES[name]
    g = Geo('coin' if name == 'Star' else 'hero')
    g.add(slab(teeth(n, r, depth, sharp), .085, .034, 3), grad_r(low, high, .55, r + depth * .5), T(0, 0, .745))
    if second:                                               # smaller, turned by half a tooth
        g.add(slab(teeth(n, r - .10, depth * .8, sharp), .07, .026, 3, bottom=False), second, T(0, 0, .805) @ R(180 / n))
    return g


def rays():
    """A disc of golden beams, wider than all others: what a later round brings."""
    return Geo('coin').add(slab(teeth(16, .78, .33, .5), .06, .024, 2), grad_r(ORANGE, '#FFF0A0', .75, 1.1), T(0, 0, .695) @ R(11))


def knob(col=RED):
    p = fillet([(0, 1.30), (.07, 1.30), (.055, 1.36), (.06, 1.41), (.115, 1.45), (.115, 1.52), (.06, 1.57), (0, 1.575)], [0, 0, .03, .04, .04, .05, .05, 0], 4)
    return Geo('hero').add(lathe(p, 24), col)


def crown(name):
    """That of diamonds is larger and holds one, as players collect them."""
    balls, size = CROWNS[name]
    g = Geo('hero')
    g.add(lathe(fillet([(0, 0), (.16, 0), (.175, .07), (.15, .09), (0, .09)], .025, 3), 28), GOLD, mat='coin')
    spike = slab(rounded([(-.085, 0), (.085, 0), (.05, .12), (0, .22), (-.05, .12)], .03, 3), .05, .018, 2)
    g.radial(spike, GOLD, 5, T(.145, 0, .06) @ R(13, 'Y') @ R(90, 'Z') @ R(90, 'X'), mat='coin')
    g.radial(ball(.045, 2), balls, 5, T(.205, 0, .295), mat='glow')
    if name == 'Diamond':
        g.merge(props.diamond(.15), T(0, 0, .10))
    else:
        g.add(ball(.12, 3), CYAN, T(0, 0, .11) @ S(1, 1, .9), mat='glow')
    return Geo('hero').merge(g, T(0, 0, 1.29) @ S(size))


def boosters():
    """Three rockets on a hoop right under the disc, far enough out to be seen past it: the fins of the launcher's sled pass below them.
    Turned so that whoever stands behind the launcher sees one at its full length."""
    g = Geo('hero').add(ring(.76, .022, .62, 48, 8), RED)
    pod = lathe(fillet([(0, -.20), (.06, -.18), (.10, -.06), (.10, .08), (.125, .17), (.09, .17), (.06, .09), (0, .09)], .035, 3), 20)
    flame = lathe(fillet([(.07, .14), (.085, .20), (.05, .36), (0, .50)], .06, 4), 16)
    M = T(.90, 0, .61) @ R(-90, 'X') @ S(1.05, 1.05, 1.2)
    g.radial(pod, lambda p: RED if p[2] < .08 else GOLD, 3, M, start=67)
    if pick(1, 1, 0):
        g.radial(ring(.102, .018, -.02, 18, 6), CREAM, 3, M, start=67)
    return g.radial(flame, grad_z('#FFF7B0', '#FF7A00', .14, .46), 3, M, mat='glow', start=67)


PARTS = {'Spinner_Steel_Pin': pin}
PARTS.update({f'Spinner_{n}_Hull': lambda n=n: hull(n) for n in HULLS})
PARTS.update({f'Spinner_{n}_Dome': lambda n=n: dome(n) for n in DOMES})
PARTS.update({f'Spinner_{n}_Ring': lambda n=n: waist(n) for n in RINGS})
PARTS.update({f'Spinner_{n}_Lamps': lambda n=n: lamps(n) for n in LAMPS})
PARTS.update({f'Spinner_{n}_Blade': lambda n=n: blade(n) for n in BLADES})
PARTS.update({f'Spinner_{n}_Crown': lambda n=n: crown(n) for n in CROWNS})
PARTS.update({'Spinner_Red_Knob': knob, 'Spinner_Rocket_Boosters': boosters, 'Spinner_Golden_Rays': rays})

# Where the slots are on the axis: in the middle of their parts, in the order in which these sit on the top.
DISC = .76
SLOTS = {'Pin': .135, 'Base': .43, 'Core': 1.08, 'Disk': .87, 'Walls': .50, 'Blades': DISC, 'Wing1': DISC, 'BitChip': 1.44,
         'Wing2': DISC, 'Wing3': DISC, 'Wing4': .86, 'Booster': .60}
SLOT_OF = {'Pin': 'Pin', 'Hull': 'Base', 'Red_Lamps': 'Walls', 'Golden_Lamps': 'Wing4', 'Boosters': 'Booster', 'Blade': 'Blades', 'Rays': 'Wing1', 'Ring': 'Disk', 'Dome': 'Core',
           'Knob': 'BitChip', 'Crown': 'BitChip'}


def part(name):
    """With three levels of detail and a shadow. Upgrades open the whirlix and show each part from all sides, so no neighbour may
    blacken what it covers. Only the brim of the cutting disc gives shade, which holds the closed whirlix together."""
    height = SLOTS[next(slot for ending, slot in SLOT_OF.items() if name.endswith(ending))]
    nodes, brim = [*levels(PARTS[name]), silhouette(PARTS[name])], Geo().add(lathe([(.56, DISC), (.82, DISC)], 24), CREAM)
    for n in nodes:
        surface.bake_occlusion([(n.geo, Matrix.Identity(4))], around=[(brim, Matrix.Identity(4))], floor=0.0)
        n.geo.v = [(x, y, z - height) for x, y, z in n.geo.v]
    return Node(name, children=nodes)


def shadow():
    """Coarse outline that casts the shadow alone where shadows must be cheap."""
    p = [(0, 0), (.16, .22), (.54, .60), (.54, .72), (.84, .74), (.84, .79), (.52, .92), (.34, 1.15), (.14, 1.3), (.14, 1.55), (0, 1.58)]
    return Geo().add(lathe(p, 16), '#FFFFFF')


def shell():
    """The whirlix without its parts: pivots, slots, collision shapes and the shadow caster."""
    spin = Node('VisualSpinPivot', children=[Node('Slot_' + s, M=T(0, 0, z)) for s, z in SLOTS.items()])
    running = Node('GameplayColliders', children=[Node('SpinnerCollider', solid((0, 0), (.09, .03), (.55, .60), (.60, .80), (.48, 1.02)))])
    landing = Node('LandingColliders', children=[Node('LandingCollider', solid((.22, .0), (.40, .10), (.60, .55), (.60, .85), (.40, 1.08)))])
    ending = Node('TerminalColliders', children=[Node('TerminalBody', solid((0, 0), (.09, .03), (.55, .60), (.50, .95), (.16, 1.25), (.12, 1.55))),
                                                  Node('TerminalDisc', solid((.80, .71), (.80, .79), seg=14))])
    return Node('Spinner_Base', children=[
        Node('CameraLookObject', M=T(0, 0, .9)),
        Node('UpgradeableParts', children=[Node('MotionOffsetPivot', children=[spin])]),
        running, landing, ending, Node('MDL_Spinner_ShadowCaster', shadow())])
