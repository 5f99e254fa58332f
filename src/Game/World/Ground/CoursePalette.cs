using Engine.Content;
using Kestrun.Whirlix.Surface;

namespace Game.World.Ground;

/// <summary>The colours of a landscape. The defaults are a meadow.</summary>
[SettingsFile("Palettes/*")]
public sealed record CoursePalette
{
    /// <summary>What lies everywhere beside the road where a course says nothing else.</summary>
    public WhirlixSurfaceType Land { get; init; } = WhirlixSurfaceType.Grass;

    public GroundLook Grass { get; init; } = new(Color.FromHex("57B836"), Color.FromHex("7ACB3C"), 0.2f);

    public GroundLook Sand { get; init; } = new(Color.FromHex("F4BE6E"), Color.FromHex("FFD892"), 0.05f, 0.07f);

    public GroundLook Dirt { get; init; } = new(Color.FromHex("B98A5A"), Color.FromHex("D9B07C"), 0.28f, 0.15f);

    public GroundLook Rock { get; init; } = new(Color.FromHex("A89A8C"), Color.FromHex("C4B49E"), 0.1f);

    /// <summary>The layers of bare rock, from below, again and again. Without them it is all of one kind.</summary>
    public IReadOnlyList<Color> Strata { get; init; } = [];

    public GroundLook Snow { get; init; } = new(Color.FromHex("E4EEFF"), Color.FromHex("FFFFFF"), 0.02f);

    public GroundLook Ice { get; init; } = new(Color.FromHex("9FD4F5"), Color.FromHex("CDEBFC"), 0.02f);

    /// <summary>The land far from the road fades into these.</summary>
    public Color Hill { get; init; } = Color.FromHex("7CCB5B");

    public Color Hill2 { get; init; } = Color.FromHex("55B07A");

    public Color Road { get; init; } = Color.FromHex("747DA6");

    public Color RoadEdge { get; init; } = Color.FromHex("F6F3EA");

    public Color Dash { get; init; } = Color.FromHex("FFF3C4");

    /// <summary>What the wind leaves on the road, such as petals, leaves or grains of sand. They take turns.</summary>
    public IReadOnlyList<Color> Litter { get; init; } = [Color.FromHex("FFF6E2"), Color.FromHex("9BD450"), Color.FromHex("C9AEF2")];

    public Color KerbA { get; init; } = Color.FromHex("FFF8EA");

    public Color KerbB { get; init; } = Color.FromHex("35AEF5");

    /// <summary>Snow or sand that lies on crates, fences and stones. Its alpha says how much; most landscapes have none.</summary>
    public Color Settled { get; init; } = Color.Clear;

    /// <summary>The material of its lakes.</summary>
    public string Water { get; init; } = "water";

    /// <summary>How much the shadows of clouds darken the land.</summary>
    public float CloudShade { get; init; } = 0.24f;

    /// <summary>The land is soft and blows over the road's edge.</summary>
    public bool Drifts { get; init; }

    /// <summary>Takes the place of the plants' green, as in autumn. Kinds of plants take turns; none leaves them green.</summary>
    public IReadOnlyList<Color> Foliage { get; init; } = [];

    public GroundLook LookOf(WhirlixSurfaceType surface) => surface switch
    {
        WhirlixSurfaceType.Sand or WhirlixSurfaceType.Sand_Hard => Sand,
        WhirlixSurfaceType.Dirt or WhirlixSurfaceType.Mud => Dirt,
        WhirlixSurfaceType.Rock => Rock,
        WhirlixSurfaceType.Snow => Snow,
        WhirlixSurfaceType.Ice => Ice,
        WhirlixSurfaceType.Asphalt or WhirlixSurfaceType.Asphalt_2 => new GroundLook(Road, Road),
        _ => Grass,
    };
}

/// <summary>A kind of ground. Its two tones alternate in soft blobs, so that no field is ever one flat colour.</summary>
/// <param name="Grain">How much small strokes lighten and darken it, 0 to 1.</param>
/// <param name="Ripples">The same for the waves that wind leaves.</param>
/// <param name="Dunes">The same for low dunes, with a lit and a shaded side.</param>
public sealed record GroundLook(Color Tone, Color OtherTone, float Grain = 0, float Ripples = 0, float Dunes = 0);
