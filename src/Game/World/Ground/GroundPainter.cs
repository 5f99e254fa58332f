using System.Runtime.CompilerServices;
using Game.World.Grass;
using Kestrun.Whirlix.Surface;

namespace Game.World.Ground;

/// <summary>The colour of the land at a place: two tones of each surface that lies there, hazy hills and the shadows of clouds.</summary>
/// <param name="fields">Whose plants give the ground another colour.</param>
internal sealed class GroundPainter(CourseSurfaces surfaces, CoursePalette palette, params PlantField[] fields)
{
    /// <summary>The slopes that close the land begin here.</summary>
    private const float ShadedFrom = 50;

    /// <summary>Beside the road grass is one soft lawn.</summary>
    private const float PastureFrom = 6;

    /// <summary>
    /// How far up the ground looks, 1 on a plain, where patterns end and where they are whole. On a bank they would run down as stripes.
    /// </summary>
    private const float SteepBelow = 0.72f;
    private const float FlatFrom = 0.88f;

    /// <summary>On slopes, as a part of the red. Without it a whole hill of dry grass is one flat yellow in the sun.</summary>
    private const float LeastBlue = 0.16f;

    /// <summary>Farther away they would lie so close above each other that they look like cracks.</summary>
    private const float DunesWithin = 44;

    /// <summary>
    /// Large slopes in their own shade, where only the blue light of the sky falls, would be dull walls without some more
    /// and warmer colour.
    /// </summary>
    private static readonly Vector4 ShadeRelief = new(2.2f, 2, 1.4f, 1);

    private readonly Tones[] tones =
        [.. Enumerable.Range(0, WhirlixSurfaceFamilies.TypeSlotCount).Select(i => Tones.Of(palette.LookOf((WhirlixSurfaceType)i)))];

    private (PlantField Field, Tones Tones)[] fieldTones = [.. fields.SelectMany(TonesOf)];

    private readonly (Vector4 Tone, Vector4 Other) hill = (palette.Hill.ToLinear(), palette.Hill2.ToLinear());

    /// <summary>What is painted from now on shows its ground too.</summary>
    public void Add(PlantField field) => fieldTones = [.. TonesOf(field), .. fieldTones];

    /// <summary>Linear; W is the grain.</summary>
    public Vector4 At(float x, float z, float fromEdge) => At(x, z, fromEdge, surfaces.LandAt(x, z));

    /// <summary>The same on the road, where it isn't paved. Wheels have left two ruts.</summary>
    public Vector4 BareRoadAt(float x, float z)
    {
        var rut = surfaces.RutAt(x, z);
        return At(x, z, 0, surfaces.BareRoadAt(x, z)) * new Vector4(rut, rut, rut, 1);
    }

    /// <summary>1 in the sun, less below a cloud.</summary>
    public float CloudLight(float x, float z)
    {
        var cover = (Noise.At((x / 15) + 2, z / 19, 51) * 0.8f) + (Noise.At(x / 5, z / 6, 52) * 0.2f);
        return 1 - (palette.CloudShade * Numbers.SmoothStep(0.5f, 0.68f, cover));
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private Vector4 At(float x, float z, float fromEdge, in WhirlixSurfaceWeightSet weights)
    {
        var slope = Numbers.SmoothStep(ShadedFrom, ShadedFrom + 12, fromEdge);
        var normal = slope == 0 ? Vector3.UnitY : Vector3.Lerp(Vector3.UnitY, surfaces.NormalAt(x, z), slope);
        var (shade, flatness) = (CourseSurfaces.ShadeOn(normal), Numbers.SmoothStep(SteepBelow, FlatFrom, normal.Y));
        var blobs = Numbers.Clamp01((Noise.At(x / 3.2f, z / 3.2f, 5) * 0.55f) + (Noise.At(x / 11, z / 11, 6) * 0.75f) - 0.15f);
        blobs = Numbers.Lerp(0.5f, blobs, flatness);
        var (color, dunes) = (Vector4.Zero, 0f);
        for (var i = 0; i < tones.Length; i++)
        {
            var weight = weights.WeightOf((WhirlixSurfaceType)i);
            if (weight == 0)
                continue;

            var tone = Vector4.Lerp(tones[i].Tone, tones[i].Other, blobs);
            color += ((WhirlixSurfaceType)i == WhirlixSurfaceType.Rock ? surfaces.Strata.Paint(tone, x, z) : tone)
                * (weight * (tones[i].Ripples == 0 ? 1 : 1 + (LandPatterns.Ripples(x, z) * tones[i].Ripples)));
            dunes += weight * tones[i].Dunes;
        }

        dunes *= Numbers.SmoothStep(DunesWithin, 0.5f * DunesWithin, fromEdge);
        if (dunes > 0)
            color = Vector4.Min(color * LandPatterns.Dunes(x, z, dunes), Vector4.One);

        var pasture = flatness * Numbers.SmoothStep(PastureFrom, PastureFrom + 8, fromEdge) * Overgrown(weights, slope);
        foreach (var (field, look) in fieldTones)
        {
            var weight = Numbers.SmoothStep(-0.3f, 0.4f, field.Inside(x, z)) * field.Suits(weights);
            color = Vector4.Lerp(color, Vector4.Lerp(look.Tone, look.Other, blobs), weight);
            pasture *= 1 - weight;
        }

        // Only the land itself has hazy hills. Bare rock keeps its colour, or nobody would see from afar how steep it is.
        var haze = Numbers.SmoothStep(30, 120, fromEdge) * weights.WeightOf(palette.Land);
        var lit = color * (CloudLight(x, z) * surfaces.DaylightAt(x, z));
        var shown = haze == 0 ? lit : Vector4.Lerp(lit, Hills(x, z, color, shade, flatness), haze);
        if (pasture > 0)
        {
            shown = Limit(shown * LandPatterns.Pastures(x, z, pasture, shade));
            shown.Z = MathF.Max(shown.Z, LeastBlue * slope * pasture * shown.X);
        }

        return shown with { W = color.W };
    }

    /// <summary>Too bright a colour keeps half of its hue. Merely cut off, each would end as the same flat yellow.</summary>
    private static Vector4 Limit(Vector4 color) =>
        Vector4.Lerp(Vector4.Min(color, Vector4.One), color / MathF.Max(1, color.AsVector3().Largest()), 0.5f);

    private static IEnumerable<(PlantField Field, Tones Tones)> TonesOf(PlantField field) =>
        field.Kind?.Ground is { } look ? [(field, Tones.Of(look))] : [];

    /// <summary>The bluffs round a land of grass are, too.</summary>
    private float Overgrown(in WhirlixSurfaceWeightSet weights, float slope) => weights.WeightOf(WhirlixSurfaceType.Grass)
        + (palette.Land == WhirlixSurfaceType.Grass ? slope * weights.WeightOf(WhirlixSurfaceType.Rock) : 0);

    private Vector4 Hills(float x, float z, Vector4 color, float shade, float flatness)
    {
        var hills = Vector4.Lerp(hill.Tone, hill.Other, Numbers.Clamp01((Noise.At(x / 38, z / 38, 8) * 1.5f) - 0.25f));
        // Meadows among the hills, so that a slope is no plain wall for those who end there.
        hills = Vector4.Lerp(hills, color * 1.15f, 0.7f * flatness * Numbers.SmoothStep(0.4f, 0.62f, Noise.At(x / 13, z / 13, 9)));
        return Limit(Vector4.Lerp(hills, hills * ShadeRelief, shade));
    }

    private readonly record struct Tones(Vector4 Tone, Vector4 Other, float Ripples, float Dunes)
    {
        public static Tones Of(GroundLook look) =>
            new(look.Tone.ToLinear() with { W = look.Grain }, look.OtherTone.ToLinear() with { W = look.Grain }, look.Ripples, look.Dunes);
    }
}
