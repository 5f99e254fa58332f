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
from fontTools.pens.recordingPen import DecomposingRecordingPen
from fontTools.pens.transformPen import TransformPen
from fontTools.pens.ttGlyphPen import TTGlyphPen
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


def add_missing(font):
    """Both Latin fonts lack five Turkish letters and two signs of developers; they are put together from what is there."""
    glyphs, widths = font['glyf'], font['hmtx']
    names = font.getBestCmap()

    def contours(codepoint):
        pen = DecomposingRecordingPen(font.getGlyphSet())
        font.getGlyphSet()[names[codepoint]].draw(pen)
        return pen.value

    def box(codepoint):
        glyph = glyphs[names[codepoint]]
        return glyph.xMin, glyph.yMin, glyph.xMax, glyph.yMax

    def add(codepoint, name, base, draw_mark):
        pen = TTGlyphPen(None)
        for command, points in contours(base):
            getattr(pen, command)(*points)
        draw_mark(pen, *box(base))
        glyphs[name] = pen.glyph()
        widths[name] = widths[names[base]]
        for table in font['cmap'].tables:
            if table.isUnicode():
                table.cmap[codepoint] = name

    def cedilla(pen, left, bottom, right, top):
        own = box(0xB8)
        for command, points in contours(0xB8):
            getattr(TransformPen(pen, (1, 0, 0, 1, (left + right - own[0] - own[2]) / 2, 0)), command)(*points)

    gap = box(ord('i'))[3] - box(0x131)[3]                   # from the top of a letter to the top of its mark

    def dot(pen, left, bottom, right, top):
        parts, start = [], 0
        commands = contours(ord('i'))
        for index, (command, _) in enumerate(commands):
            if command == 'closePath':
                parts.append(commands[start:index + 1])
                start = index + 1
        highest = max(parts, key=lambda part: max(point[1] for _, points in part for point in points))
        for command, points in highest:
            shift = (left + right - box(ord('i'))[0] - box(ord('i'))[2]) / 2, top - box(0x131)[3]
            getattr(TransformPen(pen, (1, 0, 0, 1, *shift)), command)(*points)

    def breve(pen, left, bottom, right, top):
        middle, width, weight = (left + right) / 2, gap * 0.85, gap * 0.5
        low, high = top + gap * 0.22, top + gap
        pen.moveTo((middle - width, high))
        pen.lineTo((middle - width + weight * 0.9, high))
        pen.qCurveTo((middle - width * 0.35, low + weight), (middle, low + weight))
        pen.qCurveTo((middle + width * 0.35, low + weight), (middle + width - weight * 0.9, high))
        pen.lineTo((middle + width, high))
        pen.qCurveTo((middle + width * 0.8, low), (middle, low))
        pen.qCurveTo((middle - width * 0.8, low), (middle - width, high))
        pen.closePath()

    def head(pen, left, bottom, right, top):
        own = box(ord('>'))
        for command, points in contours(ord('>')):
            getattr(TransformPen(pen, (0.65, 0, 0, 0.8, right - own[2] * 0.55, (bottom + top - (own[1] + own[3]) * 0.8) / 2)), command)(*points)

    def second_wave(pen, left, bottom, right, top):
        for command, points in contours(ord('~')):
            getattr(TransformPen(pen, (1, 0, 0, 1, 0, (bottom - top) * 1.1)), command)(*points)

    add(0x2192, 'arrowright', 0x2212, head)
    add(0x2248, 'approxequal', ord('~'), second_wave)
    add(0x15E, 'Scedilla', ord('S'), cedilla)
    add(0x15F, 'scedilla', ord('s'), cedilla)
    add(0x130, 'Idotaccent', ord('I'), dot)
    add(0x11E, 'Gbreve', ord('G'), breve)
    add(0x11F, 'gbreve', ord('g'), breve)
    font.setGlyphOrder(glyphs.glyphOrder)


def merge_latin(stem, name):
    """The web packages cut a font into ranges; one file serves better."""
    parts = []
    for script in ('latin', 'latin-ext'):
        font = TTFont(os.path.join(SOURCE, f'{stem[0]}-{script}-{stem[1]}-normal.woff2'), recalcTimestamp=False)
        font.flavor = None
        parts.append(tempfile.mktemp('.ttf'))
        font.save(parts[-1])
    merged = Merger().merge(parts)
    add_missing(merged)
    save(merged, merged.getBestCmap().keys(), name)


def noto(file, characters, name, number=-1, features=('*',)):
    save(TTFont(os.path.join(SOURCE, file), fontNumber=number, recalcTimestamp=False), characters, name, features)


merge_latin(('lilita-one', '400'), 'Title-Latin.ttf')
merge_latin(('fredoka', '600'), 'Body-Latin.ttf')
for use, weight, cjk_weight in (('Title', 'Black', 'Black'), ('Body', 'SemiBold', 'Bold')):
    noto(f'NotoSans-{weight}.ttf', [*CYRILLIC, *GENERAL], f'{use}-Cyrillic.ttf')
    noto(f'NotoSansThai-{weight}.ttf', THAI, f'{use}-Thai.ttf')
    noto(f'NotoSansArabic-{weight}.ttf', ARABIC, f'{use}-Arabic.ttf')
    # Both collections begin with Japanese, then Korean.
    noto(f'NotoSansCJK-{cjk_weight}.ttc', JAPANESE, f'{use}-Japanese.otf', 0, ['kern', 'palt', 'ccmp'])
    noto(f'NotoSansCJK-{cjk_weight}.ttc', KOREAN, f'{use}-Korean.otf', 1, ['kern', 'ccmp'])
