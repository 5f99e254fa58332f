"""Renders the icons that show things of the game, with their own models and light, on transparent ground:
blender -b --python icons.py -- OUT [NAME ...]"""
import json
import math
import os
import sys
import tempfile

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), '..', 'models'))
import course
import gltf
import launcher
import loading
import props
import render
import whirlix
from palette import BLUE
from toykit import *

SIZE, SAMPLES = 256, 160
# Popups and the loading screen show some of them larger than others.
SIZES = {'guide': 640, 'whirlix-won': 768, 'spinner': 512, **dict.fromkeys(
    ('coin-pile', 'diamonds', 'energy', 'energy-few', 'energy-many', 'energy-empty',
     *(f'{device}-{i}' for device in ('whirlix', 'launcher') for i in range(1, 9))), 384)}
# The devices grow through the levels: as each begins, and with its first milestone.
def looks(profiles):
    return {**{f'{i}': (i, 0) for i in range(1, profiles + 1)}, **{f'{i}-5': (i, 5) for i in range(1, profiles + 1)}}


# With the second one a whirlix looks as on the next level, but a launcher still has the colour of this one.
WHIRLIX_LOOKS = {**looks(16), '17': (16, 10)}
LAUNCHER_LOOKS = {**looks(8), **{f'{i}-10': (i, 10) for i in range(1, 9)}}

# The colours of the launcher's bands and pennants, level by level, as in LauncherMaterialCatalog.json.
BANDS = launcher.ORANGE, '#FF3FA0', '#12CFC0'


def rod(g, a, b, r, col):
    """Bar with round ends."""
    g.add(tube([a, tuple((p + q) / 2 for p, q in zip(a, b)), b], r, 20), col)
    for p in (a, b):
        g.add(ball(r, 3), col, T(*p))


def dressed(parts):
    return Node('Spinner', children=[Node(n, whirlix.PARTS['Spinner_' + n]()) for n in parts])


def spinner():
    """The one in the game's emblem."""
    return dressed(('Steel_Pin', 'Blue_Hull', 'Circus_Dome', 'Studded_Ring', 'Sun_Blade')).add(Node('Knob', whirlix.knob(BLUE)))


def catapult(parts=('Blue_Base', 'Yellow_Horns', 'Red_Sled'), level=1, pull=.98):
    """Pulled back, with the bands under tension."""
    sled, colour = launcher.SLED @ T(0, -pull, 0), BANDS[(level - 1) % len(BANDS)]
    nodes = []
    for name in ('Launcher_' + n for n in parts):
        slot, make = launcher.PARTS[name]
        ride = sled if launcher.SLOTS[slot].rides else T()
        nodes.append(Node(slot, make(), ride))
        nodes += [Node(piece, painted(shape(), colour), ride @ at) for piece, at, shape in launcher.MOVING.get(name, ())]
    bands = Geo('hero')
    for s in (-1, 1):
        horn, peg = Vector((s * launcher.HORN.x, launcher.HORN.y, launcher.HORN.z)), sled @ Vector((s * launcher.PEG.x, launcher.PEG.y, launcher.PEG.z))
        for dz in (-.07, .07):
            bands.add(tube([tuple(horn.lerp(peg, t) + Vector((0, 0, dz))) for t in (0, .5, 1)], .066, 12), colour)
    return Node('Launcher', children=[*nodes, Node('Bands', bands)])


def painted(g, colour):
    """With the level's colour on what has none of its own."""
    return Geo('hero').add((g.v, g.f), colour) if set(g.m) == {'band'} else g


def stacks(places):
    """Coins in upright stacks, so many at each place."""
    g, coin = Geo('coin'), fillet([(0, 0), (.33, 0), (.33, .13), (.26, .13), (.25, .115), (0, .115)], .025, 3)
    for x, y, n in places:
        for i in range(n):
            g.add(lathe(coin, 32), lambda q: props.GOLD_L if math.hypot(q[0], q[1]) > .255 else props.GOLD_D, T(x + .02 * (i % 2), y, .135 * i))
    return g


def arrow(at):
    """Up: what it stands before gets better."""
    shape = rounded([(-.13, 0), (.13, 0), (.13, .36), (.32, .36), (0, .74), (-.32, .36), (-.13, .36)], .07, 4)
    return Geo('coin').add(slab(shape, .16, .035, 3), '#2FD65A', at @ R(90, 'X'))


def income():
    return Node('Income', children=[
        Node('Coins', stacks(((-.36, .1, 2), (.30, .22, 4), (0, -.32, 3)))), Node('Arrow', arrow(T(.40, -.42, .10)))])


def better(device, turn, at):
    return Node('Upgrade', children=[Node('Device', None, turn, [device]), Node('Arrow', arrow(at))])


def bag(colour, what):
    """From the shop, with the currency that was spent there."""
    g = Geo('plastic')
    g.add(rbox(1.0, .44, .96, .07, 4), colour, T(0, 0, .48))
    for y in (-.13, .13):
        g.add(tube([(.24 * math.cos(a), y, .93 + .30 * math.sin(a)) for a in (i * math.pi / 12 for i in range(13))], .038, 12), '#FFFFFF')
    return Node('Bag', children=[Node('Sides', g), what])


def flight():
    """The whirlix on wings."""
    g, edge = Geo('plastic'), [(0, -.20), (.42, -.20), (.56, .02), (.74, .02), (.80, .26), (.98, .30), (.96, .92), (.34, .56), (0, .24)]
    for side in (-1, 1):
        g.add(slab(rounded(edge, .08, 4), .16, .05, 3), '#6CCBFF', S(side, 1, 1) @ T(.46, .22, .98) @ R(90, 'X') @ R(26) @ S(.80))
    return Node('Flight', children=[Node('Wings', g), spinner()])


def pile(x, y, n, r=.34):
    """Coins that lie on each other, each a little out of line."""
    return [Node('Coin', props.coin(r), T(x + .022 * ((i * 7) % 3 - 1), y + .018 * ((i * 5) % 3 - 1), .06 + .125 * i) @ R(37 * i) @ R(90, 'X') @ T(0, 0, -r))
            for i in range(n)]


def coin_pile():
    front = [Node('Coin', props.coin(.36), T(x, y, 0) @ R(z) @ R(-14, 'X')) for x, y, z in ((-.30, -.46, 16), (.40, -.50, -22))]
    return Node('Coins', children=[*pile(-.62, .02, 4), *pile(-.12, .30, 8), *pile(.50, .12, 6), *pile(.93, -.22, 2, .30), *front])


def diamonds():
    return Node('Diamonds', children=[
        Node('A', props.diamond(.54), T(0, .20, -.02) @ R(14)),
        Node('B', props.diamond(.36), T(-.37, -.42, -.06) @ R(-26, 'Y') @ R(30)),
        Node('C', props.diamond(.40), T(.39, -.46, -.10) @ R(24, 'Y') @ R(5)),
    ])


def energy(col='#FFD21F', mat='coin'):
    """The tips are cut off: a bevel would cross itself in a sharper corner."""
    bolt = [(-.24, -.64), (-.12, -.67), (.46, .13), (.10, .13), (.24, .64), (.12, .67), (-.46, -.13), (-.10, -.13)]
    return Geo(mat).add(slab(rounded(bolt, .07, 5), .26, .034, 4), col, R(90, 'X'))


def bolts(*places):
    """Several, the farther up the redder; a place ends with the turn and the size."""
    return Node('Bolts', children=[
        Node('Bolt', energy('#FFD21F' if y < -.2 else '#FFAA12' if y < .2 else '#FF8A00'), T(x, y, z) @ R(turn, 'Y') @ S(k)) for x, y, z, turn, k in places])


def chest():
    return Node('Chest', children=[Node('Box', props.chest_box()), Node('Lid', props.chest_lid(), T(0, .40, .56))])


def finish():
    g = Geo('plastic')
    g.add(tube([(-.42, 0, -.1), (-.42, 0, 1.3)], .055, 14), '#FFFFFF')
    g.add(ball(.10, 3), '#FFC914', T(-.42, 0, 1.33))
    for i in range(5):
        for j in range(4):
            x, z = -.26 + i * .20, .55 + j * .20 + .03 * math.sin(i * 1.3)
            g.add(rbox(.204, .05, .204, .008, 1), '#FFFFFF' if (i + j) % 2 else '#27336B', T(x, .07 * math.sin((x - .1) * 6), z))
    return g


def quest():
    g = Geo('plastic')
    g.add(rbox(1.0, .16, 1.24, .07, 3), '#B5692E', mat='matte')
    g.add(rbox(.82, .06, 1.02, .03, 2), '#FFFDF5', T(0, -.08, -.04))
    g.add(rbox(.46, .14, .20, .05, 3), '#FFC21A', T(0, -.09, .56), mat='coin')
    g.add(ball(.10, 3), '#FFC21A', T(0, -.07, .68), mat='coin')
    for z in (.26, -.04, -.34):
        g.add(rbox(.36, .03, .085, .012, 1), '#A9B9D9', T(.16, -.115, z))
        if z > -.1:
            rod(g, (-.30, -.13, z), (-.24, -.13, z - .07), .035, '#28B53A')
            rod(g, (-.24, -.13, z - .07), (-.12, -.13, z + .09), .035, '#28B53A')
        else:
            g.add(rbox(.16, .03, .16, .03, 1), '#D5E3FB', T(-.21, -.115, z))
    return g


def rocket():
    g = Geo('plastic')
    body = lathe(fillet([(0, -.5), (.20, -.5), (.30, -.15), (.28, .25), (.14, .62), (0, .74)], [0, .05, .2, .2, .15, 0], 5), 36)
    g.add(body, lambda p: '#FF3049' if p[2] > .33 else '#FFFFFF')
    g.add(ring(.285, .035, -.05, 32, 8), '#FFC914')
    g.add(lathe(fillet([(0, 0), (.12, 0), (.12, .05), (0, .06)], .02, 2), 24), '#2FE0FF', T(0, -.27, .12) @ R(80, 'X'), mat='glow')
    fin = slab(rounded([(0, -.2), (.30, -.42), (.34, -.2), (.10, .22), (0, .25)], .05, 3), .09, .03, 3)
    for k in range(3):
        g.add(fin, '#FF3049', R(120 * k - 90) @ T(.20, 0, -.32) @ R(90, 'X'))
    flame = fillet([(.15, -.52), (.17, -.62), (.09, -.85), (0, -1.02)], .1, 4)[::-1]
    return g.add(lathe(flame, 24), grad_z('#FF7A00', '#FFF08A', -.95, -.55), mat='glow')


def cuff(g):
    return g.add(lathe(fillet([(0, 0), (.36, 0), (.40, .10), (.36, .20), (0, .20)], .05, 4), 36), '#35AEF5', T(.16, 0, -.62) @ S(1, .62, 1))


def hand():
    """Pointing glove for the pull hint."""
    g, white = Geo('plastic'), '#FFFFFF'
    rod(g, (-.09, 0, .05), (-.10, 0, .74), .14, white)
    for i, x in enumerate((.13, .34, .52)):
        rod(g, (x + .02, -.06, .0), (x + .02, -.08, .17 - .04 * i), .135 - .008 * i, white)
    rod(g, (-.12, -.10, -.24), (-.44, -.12, .08), .12, white)
    return cuff(g.add(rbox(.82, .34, .62, .16, 5), white, T(.16, 0, -.14)))


def glove(closed):
    """Reaches from below: fingers up, or bent over what they hold."""
    g, white = Geo('plastic'), '#FFFFFF'
    for x, long in ((-.18, .66), (.06, .74), (.30, .68), (.51, .52)):
        lean = (x - .16) * .16
        if closed:
            rod(g, (x, -.05, .08), (x + lean, -.14, .30), .135, white)
            rod(g, (x + lean, -.14, .30), (x + lean * .6, -.34, .14), .13, white)
        else:
            rod(g, (x, 0, .05), (x + lean * 1.6, .02, long), .13, white)
    if closed:
        rod(g, (-.22, -.10, -.26), (-.30, -.30, .02), .125, white)
        rod(g, (-.30, -.30, .02), (-.06, -.42, .06), .12, white)
    else:
        rod(g, (-.16, -.06, -.26), (-.56, -.10, .12), .125, white)
    return cuff(g.add(rbox(.86, .36, .62, .16, 5), white, T(.16, 0, -.14)))


def guide():
    """The whirlix that explains things: eyes on the dome, a smile on the hull, a glove beside it."""
    g = Geo('plastic')
    for s in (-1, 1):
        g.add(ball(.165, 3), '#FFFFFF', T(s * .185, -.43, 1.13) @ S(1, .55, 1.25))
        g.add(ball(.088, 3), '#1E2A5E', T(s * .165, -.505, 1.12) @ S(1, .5, 1.25))
        g.add(ball(.032, 2), '#FFFFFF', T(s * .165 - .03, -.545, 1.175))
    smile = [(x, -.545 + .35 * x * x, .47 + 3 * x * x) for x in (i * .038 - .19 for i in range(11))]
    g.add(tube(smile, .036, 12), '#FFFFFF')
    for p in (smile[0], smile[-1]):
        g.add(ball(.048, 2), '#FFFFFF', T(*p))
    body = Node('Body', None, R(-6, 'Y') @ R(10), [spinner(), Node('Face', g)])
    return Node('Guide', children=[body, Node('Glove', None, T(1, -.34, 1.02) @ R(20, 'Y') @ S(.5), [Node('Hand', hand())])])


PROFILES = os.path.join(os.path.dirname(os.path.abspath(__file__)), '..', '..', 'content', 'settings', 'WhirlixSettings')


def outfit(device, level, upgrade):
    """What a device wears on a level, by its upgrades. The latest of a group takes the place of the others."""
    with open(os.path.join(PROFILES, f'{device}{level}_UpgradeableParts.json')) as f:
        rows = [row for row in json.load(f)['slots'] if row.get('unlockLevel', 0) <= upgrade]
    worn = {row.get('exclusiveGroup', row['part']): row['part'] for row in sorted(rows, key=lambda row: row.get('unlockLevel', 0))}
    return [part.split(device + '_')[1] for part in worn.values()]


def tall(level, upgrade):
    """The middle and the height of a launcher's picture: it gets stars on its horns, then pennants."""
    level += upgrade == 10
    return ((0, 0, 1.08), 3.95) if level < 4 else ((0, 0, 1.36), 4.9) if level < 6 else ((.12, 0, 1.5), 5.4)


#       what, how it is turned, the point in the middle, height of the picture in metres
ICONS = {
    'coin': (lambda: props.coin(.5), R(-24), (0, 0, .5), 1.15),
    'diamond': (lambda: props.diamond(.5), R(12), (0, 0, .42), 1.15),
    'spinner': (spinner, R(-8, 'Y') @ R(14), (-.09, 0, .80), 1.95),
    'launcher': (catapult, R(-38), (0, 0, .98), 3.95),
    'income': (income, R(0), (.05, 0, .40), 1.5),
    'energy': (energy, R(-18), (0, 0, 0), 1.62),
    'chest': (chest, R(-26), (0, 0, .46), 1.55),
    'finish': (finish, R(-12), (.1, 0, .66), 1.72),
    'quest': (quest, R(-16), (0, 0, .06), 1.62),
    'rocket': (rocket, R(38, 'Y') @ R(10, 'X'), (-.05, 0, -.08), 1.6),
    'hand': (hand, R(-20, 'Y') @ R(8), (.02, 0, .06), 1.75),
    'ramp': (course.ramp, R(-34) @ T(0, -1.8, 0), (0, 0, .62), 5.1),
    'crate': (props.crate_shell, R(-28), (0, 0, .40), 1.30),
    'coins': (lambda: stacks(((-.34, .12, 3), (.34, .16, 5), (0, -.34, 4))), R(0), (0, 0, .32), 1.42),
    'coin-pile': (coin_pile, R(0), (.13, 0, .46), 2.28),
    'diamonds': (diamonds, R(0), (0, 0, .42), 1.95),
    'energy-empty': (lambda: energy('#8C9CCB', 'plastic'), R(-18), (0, 0, 0), 1.62),
    'energy-few': (lambda: bolts((-.42, .12, -.06, -14, .86), (.42, .12, -.06, 16, .86), (0, -.25, .02, 0, 1.05)), R(-6), (0, 0, -.01), 1.86),
    'energy-many': (lambda: bolts(
        (-.74, .40, .10, -24, .84), (-.26, .46, .24, -8, .92), (.28, .46, .24, 10, .92), (.76, .40, .10, 26, .84),
        (-.42, -.10, -.14, -12, .90), (.44, -.10, -.14, 14, .90), (0, -.42, -.12, 0, 1.1)), R(-6), (.03, 0, .03), 2.5),
    'upgrade': (lambda: arrow(T()), R(-16), (0, 0, .37), .92),
    'upgrade-launcher': (lambda: better(catapult(), R(-38), T(1.05, -2.4, -.10) @ S(2.0)), R(0), (.02, 0, .86), 4.0),
    'upgrade-whirlix': (lambda: better(spinner(), R(-8, 'Y') @ R(14), T(.54, -.9, .05) @ S(1.1)), R(0), (-.02, 0, .72), 2.0),
    'spend-coins': (lambda: bag('#35AEF5', Node('Coin', props.coin(.32), T(0, -.27, .14))), R(-20), (0, 0, .60), 1.5),
    'spend-diamonds': (lambda: bag('#8B4DF0', Node('Diamond', props.diamond(.36), T(0, -.36, .12))), R(-20), (0, 0, .60), 1.5),
    'flight': (flight, R(-8, 'Y') @ R(8), (-.25, 0, 1.06), 2.3),
    'hand-open': (lambda: glove(False), R(-10, 'Y') @ R(8), (.06, 0, .05), 1.75),
    'hand-closed': (lambda: glove(True), R(-10, 'Y') @ R(8), (.06, 0, .05), 1.75),
    'guide': (guide, R(0), (.17, 0, .80), 2.5),
    **{f'whirlix-{n}': (lambda at=at: dressed(outfit('Spinner', *at)), R(-8, 'Y') @ R(14), (-.09, 0, .84), 2.22) for n, at in WHIRLIX_LOOKS.items()},
    # Large, in the result of the last win.
    'whirlix-won': (lambda: dressed(outfit('Spinner', 8, 10)), R(-10, 'Y') @ R(20), (-.09, 0, .84), 2.22),
    **{f'launcher-{n}': (lambda at=at: catapult(outfit('Launcher', *at), at[0]), R(-38), *tall(*at)) for n, at in LAUNCHER_LOOKS.items()},
}


def shoot(name, path):
    make, turn, (x, y, z), height = ICONS[name]
    render.begin()
    model = make()
    with tempfile.TemporaryDirectory() as folder:
        file = os.path.join(folder, 'icon.glb')
        gltf.write(file, Node('Icon', None, turn, [model if isinstance(model, Node) else Node('Thing', model)]))
        loading.load(file)
    # One looks the guide in the eyes, and down on things.
    far, up = 14, math.radians(9 if name == 'guide' else 16)
    render.camera((x, y - far * math.cos(up), z + far * math.sin(up)), (x, y, z), math.degrees(2 * math.atan(height / 2 / far)))
    size = SIZES.get(name, SIZE)
    render.shoot(path, (size, size), SAMPLES, transparent=True)


if __name__ == '__main__':
    out, *only = sys.argv[sys.argv.index('--') + 1:]
    os.makedirs(out, exist_ok=True)
    for icon in only or ICONS:
        shoot(icon, os.path.join(out, icon + '.png'))
