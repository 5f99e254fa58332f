using System.Collections.Concurrent;
using Engine.Content;
using HarfBuzzSharp;
using SkiaSharp;

namespace Engine.UI;

/// <summary>One font file: its shapes for painting and its rules for setting letters side by side.</summary>
internal sealed class FontFace
{
    private static readonly ConcurrentDictionary<string, FontFace> Known = new();

    /// <summary>Not by its path: HarfBuzz finds no file on Windows whose folders have letters beyond the system's code page.</summary>
    private readonly Lazy<SKData> file;
    private readonly Lazy<SKTypeface> typeface;
    private readonly Lazy<HarfBuzzSharp.Font> shaper;
    private readonly Lazy<SKFont> letters;
    private readonly ConcurrentDictionary<int, bool> coverage = [];
    private readonly Lazy<SKFontMetrics> metrics;
    private readonly Lazy<bool> isUsable;

    private FontFace(string path)
    {
        file = new Lazy<SKData>(() => Read(path));
        typeface = new Lazy<SKTypeface>(() => SKTypeface.FromData(file.Value)
            ?? throw new ContentException($"'{Name(path)}' can't be read: it is no font, or a damaged one."));
        letters = new Lazy<SKFont>(() => new SKFont(Typeface, 1) { LinearMetrics = true });
        metrics = new Lazy<SKFontMetrics>(() => letters.Value.Metrics);
        isUsable = new Lazy<bool>(TryOpen);
        shaper = new Lazy<HarfBuzzSharp.Font>(OpenShaper);
    }

    public SKTypeface Typeface => typeface.Value;

    /// <summary>Sets letters in design units, <see cref="UnitsPerEm"/> to the size of the type.</summary>
    public HarfBuzzSharp.Font Shaper => shaper.Value;

    public int UnitsPerEm => Typeface.UnitsPerEm;

    /// <summary>Height above the baseline and depth below it, by size of the type.</summary>
    public (float Ascent, float Descent) Metrics => (-metrics.Value.Ascent, metrics.Value.Descent);

    public float CapitalHeight => metrics.Value.CapHeight;

    /// <summary>False for a file that is missing or damaged, which is told once.</summary>
    public bool IsUsable => isUsable.Value;

    public static FontFace Of(string path) => Known.GetOrAdd(path, static key => new FontFace(key));

    public bool Has(int codepoint)
    {
        if (coverage.TryGetValue(codepoint, out var known))
            return known;

        return coverage[codepoint] = letters.Value.ContainsGlyph(codepoint);
    }

    private static string Name(string path) => $"fonts/{Path.GetFileName(path)}";

    private static SKData Read(string path) => File.Exists(path)
        ? SKData.CreateCopy(File.ReadAllBytes(path))
        : throw new ContentException($"There is no content file '{Name(path)}'.");

    private bool TryOpen()
    {
        try
        {
            return typeface.Value is not null;
        }
        catch (ContentException exception)
        {
            Log.Warning($"{exception.Message} Other fonts take its place, where they have its letters.");
            return false;
        }
    }

    private HarfBuzzSharp.Font OpenShaper()
    {
        // Faces stay for good, and so does the memory that both libraries read.
        using var blob = new Blob(file.Value.Data, (int)file.Value.Size, MemoryMode.ReadOnly);
        var face = new Face(blob, 0);
        var font = new HarfBuzzSharp.Font(face);
        font.SetScale(UnitsPerEm, UnitsPerEm);
        font.SetFunctionsOpenType();
        return font;
    }
}
