"""Writes the game's models: blender -b --python build.py -- OUT [NAME ...]"""
import os
import sys

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
import course
import fields
import garden
import gltf
import gorges
import horizon
import landmarks
import launcher
import plants
import props
import scenery
import surface
import wayside
import whirlix
from toykit import Matrix, Node, T, levels


def thing(make, count=3, floor=0.0, shade=True, extra=lambda: ()):
    """A model of one thing in several levels of detail; extra gives further nodes."""
    def build(name):
        nodes = levels(make, count)
        for n in nodes if shade else ():
            surface.bake_occlusion([(n.geo, Matrix.Identity(4))], floor=floor)
        return Node(name, children=[*nodes, *extra()])
    return build


def shaded(nodes, floor=0.0):
    placed = [(n.geo, n.M) for n in nodes]
    surface.bake_occlusion(placed, floor=floor)
    return nodes


def crate(tones):
    model = props.crate(tones)
    shaded(model.children[0].children)
    shaded(model.children[1:2], None)
    return model


def part(name, make, M=None, count=2, last=None):
    """A named piece of a larger model with its own levels of detail."""
    nodes = levels(make, count, last)
    for n in nodes:
        surface.bake_occlusion([(n.geo, Matrix.Identity(4))])
    return Node(name, M=M, children=nodes)


def flag(name):
    return Node(name, children=[part('Pole', props.pole), Node('Cloth', children=levels(props.cloth, 2))])


def run_flag(name):
    return Node(name, children=[part('Pole', course.run_pole), Node('Cloth', children=levels(course.run_cloth, 2))])


def rail_post(name):
    return Node(name, children=[part('Head', course.post_head), part('Column', course.post_column, T(0, 0, -.45)), part('Foot', course.post_foot, T(0, 0, -1.45))])


def shaking(make):
    """Its crown is a node of its own, to be shaken about the ground; the trigger is felt and never stops anybody."""
    return lambda name: Node(name, children=[part('Crown', make, count=3, last=3), Node('Trigger', course.bush_trigger())])


def shaking_bush(*args, **more):
    return shaking(lambda: course.berry_bush(*args, **more))


def windmill(name):
    return Node(name, children=[part('Tower', props.tower, count=3), part('Blades', props.sails, T(0, -1.55, 5.6), 3)])


def chest(name):
    return Node(name, children=[part('Box', props.chest_box), part('Lid', props.chest_lid, T(0, .40, .56))])


def podium(name):
    """Its lamps are two nodes, which take turns to shine."""
    lamps = [part(f'Lamps{i}', lambda i=i, c=c: props.podium_lamps(c, i)) for i, c in enumerate(('#2FE0FF', '#FFF0A0'))]
    return Node(name, children=[part('Stage', props.podium), *lamps])


def variants(folder, name, makes, *args, **more):
    return {f'{folder}/{name}_{k}': thing(make, *args, **more) for k, make in makes.items()}


def rooted(r, h=2.0):
    """Options of a plant with a trunk to bump into."""
    return dict(extra=lambda: [Node('Collider', plants.stem(r, h))])


STONE, SAND, SNOWY = ('#A9B4C9', '#D8E0EC'), ('#E08A4E', '#FFC48A'), ('#8FA6CF', '#FFFFFF')

MODELS = {
    'whirlix/Spinner_Base': lambda _: whirlix.shell(),
    **{f'whirlix/{name}': whirlix.part for name in whirlix.PARTS},
    'launcher/Launcher_2': lambda _: launcher.shell(),
    **{'launcher/' + n: launcher.part for n in launcher.PARTS},
    'props/Crate': lambda _: crate(props.WOOD), 'props/Crate_Iron': lambda _: crate(props.IRON),
    'props/Flag': flag, 'props/Windmill': windmill, 'props/Chest': chest, 'props/Podium': podium,
    'props/Coin': thing(props.coin, 4, floor=None),
    'props/Diamond': thing(props.diamond, 1, None),
    'props/Cone': thing(props.cone, extra=lambda: [Node('Collider', props.cone_collider())]),
    'props/Ramp': thing(course.ramp, extra=lambda: [Node('RampSupport', course.SHORT.collider(12))]),
    'props/Ramp_Long': thing(course.ramp_long, extra=lambda: [Node('RampSupport', course.LONG.collider())]),
    'props/Ramp_Stunt': thing(course.ramp_stunt, extra=lambda: [Node('RampSupport', course.STUNT.collider())]),
    'props/Ramp_Rail': thing(course.ramp_rail, extra=lambda: [Node('RampSupport', course.RAIL_RAMP.collider()), Node('LipAnchor', M=T(0, 3.6, 1.15))]),
    'props/Rail_Piece': thing(course.rail_piece, 4, None),
    'props/Rail_Start': thing(course.rail_start, 2, None),
    'props/Rail_Gate': thing(course.rail_gate, 2, None),
    'props/Rail_End': thing(course.rail_end, 2, None),
    'props/Rail_Post': rail_post,
    'props/RunFlag': run_flag,
    'props/FinishArch': thing(course.arch, 2),
    'plants/BerryBush': shaking_bush(plants.FRESH, '#FF2D46'),
    'plants/SnowBush': shaking_bush(plants.COOL, '#FF2D46', 2, '#FFFFFF'),
    'plants/DryBush': shaking_bush(('#B5792F', '#F0C062'), '#FF5FA8', 3),
    'plants/AutumnBush': shaking_bush(('#D8431F', '#F8B030'), '#8E2F7A', 4),
    'plants/HayBush': shaking(fields.hay_bale),
    'plants/SnowmanBush': shaking(props.snowman),
    'plants/LeafHeap': lambda name: Node(name, children=[part('Crown', wayside.leaf_heap, count=3, last=3), Node('Trigger', course.bush_trigger())]),
    'props/RockNeedle': thing(wayside.rock_needle, extra=lambda: [Node('Collider', wayside.rock_needle_collider())]),
    'props/Pumpkin': thing(fields.pumpkin, shade=False), 'props/Scarecrow': thing(fields.scarecrow, shade=False),
    'props/Fence': thing(props.fence),
    'props/Sign_Left': thing(lambda: props.sign(-1), 2),
    'props/Sign_Right': thing(lambda: props.sign(1), 2),
    'props/Snowman': thing(props.snowman),
    'props/IcePuddle': thing(props.ice, 2),
    'props/CandyPole': thing(props.candy_pole),
    **{f'props/RockPillar_{i}': thing(lambda i=i: gorges.rock_pillar(i), 2) for i in (1, 2)},
    'props/RockArch': thing(landmarks.rock_arch, extra=lambda: [Node(f'Collider{i}', landmarks.rock_arch_foot(side)) for i, side in enumerate((-1, 1))]),
    'props/Hedge': thing(garden.hedge), 'props/Topiary': thing(garden.topiary),
    'props/Fountain': thing(garden.fountain, extra=lambda: [Node('Collider', garden.fountain_collider())]),
    'props/Cabin': thing(landmarks.cabin, extra=lambda: [Node('Collider', landmarks.cabin_collider())]),
    'props/IceCrystals': thing(landmarks.crystals, 2, extra=lambda: [Node('Collider', landmarks.crystals_collider())]),
    **{f'props/Rock_{k}_{i}': thing(lambda i=i, c=c: props.rock(i, c), 2, extra=lambda i=i: [Node('Collider', props.rock_collider(i))])
       for k, c in (('Stone', STONE), ('Sand', SAND), ('Snow', SNOWY)) for i in (1, 2)},
    **variants('plants', 'Oak', {c: lambda i=i: plants.oak(i) for i, c in enumerate('ABC')}, 4, **rooted(.2)),
    'plants/Birch': thing(lambda: plants.birch('cut-leaves', ('#2E8F3C', '#B6E04A')), 4, **rooted(.15)),
    'plants/Cherry': thing(lambda: plants.birch('cut-blossoms', ('#E0558F', '#FFC4DC')), 4, **rooted(.15)),
    **variants('plants', 'Bush', {c: lambda i=i: plants.bush(i) for i, c in enumerate('ABC')}, 4),
    **variants('plants', 'Fir', {'Snow_A': lambda: plants.fir(0), 'Snow_B': lambda: plants.fir(3), 'Green': lambda: plants.fir(5, None)}, **rooted(.3)),
    **variants('plants', 'Cactus', {c: lambda i=i: plants.cactus(i) for i, c in enumerate('AB')}, **rooted(.3)),
    **variants('plants', 'Palm', {c: lambda i=i: plants.palm(i) for i, c in enumerate('AB')}, **rooted(.2)),
    **variants('plants', 'Tuft', {t: lambda t=t: plants.tuft(t) for t in plants.BLADES}, shade=False),
    **variants('plants', 'Flowers', {n: lambda n=n: plants.flowers(n) for n in plants.FLOWERS}, shade=False),
    'plants/Sunflower': thing(plants.sunflower, 2, shade=False),
    **variants('scenery', 'Peak', {f'{t}_{i}': lambda t=t, i=i: scenery.peak(t, i) for t in ('Grass', 'Snow') for i in (1, 2)}, shade=False),
    **variants('scenery', 'Mesa', {str(i): lambda i=i: scenery.mesa(i) for i in (1, 2, 3)}, shade=False),
    **variants('scenery', 'Hills', {k: lambda k=k: scenery.hills(k) for k in scenery.HILLS}, 1, shade=False),
    'scenery/Palace': thing(horizon.palace, 2, shade=False),
    'scenery/Balloons': thing(horizon.balloons, 1, shade=False),
    'scenery/GiantSnowman': thing(horizon.snowman, 1, shade=False),
    'scenery/BlossomTree': thing(horizon.blossom_tree, 1, shade=False),
    'scenery/Ruin': thing(horizon.ruin, 1, shade=False),
    **variants('scenery', 'Cloud', {str(i): lambda i=i: scenery.cloud(i) for i in (1, 2)}, 2, shade=False),
    'scenery/Pyramids': thing(horizon.pyramids, 2, shade=False),
    'scenery/Volcano': thing(horizon.volcano, shade=False),
    'scenery/IcePalace': thing(horizon.ice_palace, 2, shade=False),
}


def wanted(only):
    """The models to make whose names contain one of the words, or all."""
    asked = lambda name: not only or any(o in name for o in only)
    for name, make in MODELS.items():
        if asked(name):
            yield name, make(name.split('/')[1])


def main(out, *only):
    for name, root in wanted(only):
        path = os.path.join(out, name + '.glb')
        os.makedirs(os.path.dirname(path), exist_ok=True)
        gltf.write(path, root)
        counts = [f'{n.name} {gltf.triangle_count(n.geo)}' for n, _ in root.walk() if n.geo]
        print('MODEL', name, os.path.getsize(path), ', '.join(dict.fromkeys(counts)))


if __name__ == '__main__':
    main(*sys.argv[sys.argv.index('--') + 1:])
