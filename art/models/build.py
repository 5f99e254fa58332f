"""Writes the game's models: blender -b --python build.py -- OUT [NAME ...]"""
import os
import sys

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
import gltf
import launcher
import plants
import props
import surface
import whirlix
from toykit import Matrix, Node, levels


def single(name, make, count=3, floor=0.0):
    """A model of one thing in several levels of detail."""
    def build():
        nodes = levels(make, count)
        for n in nodes:
            surface.bake_occlusion([(n.geo, Matrix.Identity(4))], floor=floor)
        return Node(name, children=nodes)
    return build


def crate():
    model = props.crate()
    for n in model.children[0].children + model.children[1:2]:
        surface.bake_occlusion([(n.geo, Matrix.Identity(4))], floor=0.0 if n.name.startswith('LOD') else None)
    return model


MODELS = {'whirlix/Spinner_Base': whirlix.shell, 'launcher/Launcher_2': launcher.shell, 'props/Crate': crate,
          'props/Coin': single('Coin', props.coin, floor=None), 'props/Diamond': single('Diamond', props.diamond, 1, None)}
MODELS.update({f'plants/Oak_{c}': single(f'Oak_{c}', lambda i=i: plants.oak(i)) for i, c in enumerate('ABC')})
MODELS.update({f'plants/Bush_{c}': single(f'Bush_{c}', lambda i=i: plants.bush(i)) for i, c in enumerate('ABC')})
SETS = {'whirlix/Spinner_': whirlix.parts, 'launcher/Launcher_': launcher.parts}


def report(name, root):
    counts = {}
    for n, _ in root.walk():
        if n.geo:
            counts[n.name] = gltf.triangle_count(n.geo)
    print('MODEL', name, counts)


def main(out, only):
    made = {k: make for k, make in MODELS.items() if not only or any(o in k for o in only)}
    for folder, make in SETS.items():
        if not only or any(o in folder or folder in o for o in only):
            made.update({folder.split('/')[0] + '/' + k: lambda n=n: n for k, n in make().items()})
    for name, make in made.items():
        path = os.path.join(out, name + '.glb')
        os.makedirs(os.path.dirname(path), exist_ok=True)
        root = make()
        gltf.write(path, root)
        report(name, root)


if __name__ == '__main__':
    main(*(lambda a: (a[0], a[1:]))(sys.argv[sys.argv.index('--') + 1:]))
