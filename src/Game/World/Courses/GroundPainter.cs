namespace Game.World.Courses;

/// <summary>The colour of the land at a place: two-tone noise, patches, hazy hills and the shadows of clouds.</summary>
internal sealed class GroundPainter(CourseGround ground, CoursePalette palette)
{
    private readonly (Vector4 A, Vector4 B) land = Tones(palette.Ground, palette.Ground2);
    private readonly (Vector4 A, Vector4 B) hill = Tones(palette.Hill, palette.Hill2);
    private readonly (Vector4 A, Vector4 B) sand = Tones(palette.Sand, palette.Sand2);
    private readonly (Vector4 A, Vector4 B) rock = Tones(palette.Rock, palette.Rock2);
    private readonly (Vector4 A, Vector4 B) snow = Tones(palette.Snow, palette.Snow2);
    private readonly (Vector4 A, Vector4 B) ice = Tones(palette.Ice, palette.Ice2);

    /// <summary>With full light in alpha, where vertex colours keep their occlusion.</summary>
    public Color32 At(float x, float z)
    {
        var tone = Numbers.Clamp01((ValueNoise.At(x / 3.2f, z / 3.2f, 5) * 0.55f) + (ValueNoise.At(x / 11, z / 11, 6) * 0.75f) - 0.15f);
        var color = Vector4.Lerp(land.A, land.B, tone);
        var (kind, weight) = ground.PatchAt(x, z);
        if (weight > 0)
        {
            var patch = TonesOf(kind);
            color = Vector4.Lerp(color, Vector4.Lerp(patch.A, patch.B, tone), weight);
        }

        var far = ValueNoise.Step(ground.FromEdge(x, z), 30, 120);
        var hills = Vector4.Lerp(hill.A, hill.B, Numbers.Clamp01((ValueNoise.At(x / 38, z / 38, 8) * 1.5f) - 0.25f));
        color = Vector4.Lerp(color * CloudShade(x, z), hills, far);
        return (Color32)Color.FromLinear(color with { W = 1 });
    }

    private static (Vector4 A, Vector4 B) Tones(string a, string b) => (Color.FromHex(a).ToLinear(), Color.FromHex(b).ToLinear());

    private (Vector4 A, Vector4 B) TonesOf(GroundKind kind) => kind switch
    {
        GroundKind.Sand => sand,
        GroundKind.Rock => rock,
        GroundKind.Snow => snow,
        GroundKind.Ice => ice,
        _ => land,
    };

    private float CloudShade(float x, float z)
    {
        var cover = (ValueNoise.At((x / 15) + 2, z / 19, 51) * 0.8f) + (ValueNoise.At(x / 5, z / 6, 52) * 0.2f);
        return 1 - (palette.CloudShade * ValueNoise.Step(cover, 0.5f, 0.68f));
    }
}
