"""Makes the small fonts of content/fonts from complete ones.

/usr/bin/python3 art/fonts.py FOLDER
FOLDER holds the files of the npm packages @fontsource/lilita-one and @fontsource/fredoka (woff2), and from Debian's
fonts-noto-core, -extra, -cjk and -cjk-extra the files named below. Needs fonttools with brotli.
"""
import os
import sys
import tempfile
from fontTools import subset
from fontTools.merge import Merger
from fontTools.ttLib import TTFont

SOURCE = sys.argv[1]
TARGET = os.path.join(os.path.dirname(os.path.abspath(__file__)), '..', 'content', 'fonts')

CYRILLIC = range(0x400, 0x460)
THAI = range(0xE00, 0xE60)
ARABIC = [*range(0x600, 0x700), *range(0xFB50, 0xFE00), *range(0xFE70, 0xFF00)]
GENERAL = [*range(0x20, 0x7F), *range(0x2010, 0x2028), 0x20AC, 0x2122, 0x2116]


def encoded(codec, first_bytes, second_bytes):
    """All characters that a double-byte encoding has in some rows: the common ones of a language."""
    found = set()
    for first in first_bytes:
        for second in second_bytes:
            try:
                found.update(ord(c) for c in bytes((first, second)).decode(codec))
            except UnicodeDecodeError:
                pass
    return found


# Rows 1 to 8 hold signs and kana, 16 to 47 the 2965 usual kanji; in Korean 16 to 40 the 2350 usual syllables.
JAPANESE = encoded('euc_jp', [*range(0xA1, 0xA9), *range(0xB0, 0xD0)], range(0xA1, 0xFF))
KOREAN = encoded('euc_kr', [0xA1, *range(0xB0, 0xC9)], range(0xA1, 0xFF)) | set(range(0x3131, 0x3164))


def rename(font, name):
    """The licence keeps the original names for the original files."""
    for record in font['name'].names:
        if record.nameID in (1, 3, 4, 6):
            record.string = name
    if 'CFF ' in font:
        font['CFF '].cff.fontNames = [name]
        font['CFF '].cff[0].FullName = font['CFF '].cff[0].FamilyName = name


def save(font, characters, name, features=('*',)):
    options = subset.Options()
    options.layout_features = list(features)
    options.hinting = False
    options.desubroutinize = False
    options.name_IDs = [0, 1, 2, 3, 4, 5, 6, 13, 14]
    options.notdef_outline = True
    subsetter = subset.Subsetter(options)
    subsetter.populate(unicodes=characters)
    subsetter.subset(font)
    font.flavor = None
    rename(font, os.path.splitext(name)[0])
    path = os.path.join(TARGET, name)
    font.save(path)
    print(name, os.path.getsize(path) // 1000, 'kB')


def merge_latin(stem, name):
    """The web packages cut a font into ranges; one file serves better."""
    parts = []
    for script in ('latin', 'latin-ext'):
        font = TTFont(os.path.join(SOURCE, f'{stem[0]}-{script}-{stem[1]}-normal.woff2'))
        font.flavor = None
        parts.append(tempfile.mktemp('.ttf'))
        font.save(parts[-1])
    merged = Merger().merge(parts)
    save(merged, merged.getBestCmap().keys(), name)


def noto(file, characters, name, number=-1, features=('*',)):
    save(TTFont(os.path.join(SOURCE, file), fontNumber=number), characters, name, features)


merge_latin(('lilita-one', '400'), 'Title-Latin.ttf')
merge_latin(('fredoka', '600'), 'Body-Latin.ttf')
for use, weight, cjk_weight in (('Title', 'Black', 'Black'), ('Body', 'SemiBold', 'Bold')):
    noto(f'NotoSans-{weight}.ttf', [*CYRILLIC, *GENERAL], f'{use}-Cyrillic.ttf')
    noto(f'NotoSansThai-{weight}.ttf', THAI, f'{use}-Thai.ttf')
    noto(f'NotoSansArabic-{weight}.ttf', ARABIC, f'{use}-Arabic.ttf')
    # Both collections begin with Japanese, then Korean.
    noto(f'NotoSansCJK-{cjk_weight}.ttc', JAPANESE, f'{use}-Japanese.otf', 0, ['kern', 'palt', 'ccmp'])
    noto(f'NotoSansCJK-{cjk_weight}.ttc', KOREAN, f'{use}-Korean.otf', 1, ['kern', 'ccmp'])
