using System.Text.Json;
using System.Text.Json.Serialization;
using Engine.Content;
using Engine.Effects;
using QL.Sound;

namespace Environment.Props;

public enum AirKind
{
    /// <summary>Round and soft: snow, dust, seeds, rain. What flies fast, or past a fast camera, becomes a line.</summary>
    Flake,

    /// <summary>It tumbles, and so does a petal.</summary>
    Leaf,

    Petal,

    /// <summary>Brighter than what is behind it: fireflies, crystals in the sun.</summary>
    Spark,

    Butterfly,
}

/// <summary>What is in the air around the camera.</summary>
[SettingsFile("Air/*")]
public sealed record AirLook
{
    /// <summary>Each is a draw call.</summary>
    public IReadOnlyList<AirLayer> Layers { get; init; } = [];

    /// <summary>How much the heat bends the view of the horizon. 0.004 is a hot day.</summary>
    public float Shimmer { get; init; }

    public Wind Wind { get; init; } = new();

    /// <summary>For a theme: the light of its stretch, a file of settings/Lighting. The sun's place and the view's length stay as they are.</summary>
    public string? Lighting { get; init; }

    /// <summary>For a theme: the loop that is heard there.</summary>
    public SoundPresetId? Sound { get; init; }

    /// <summary>For the theme of rain.</summary>
    public RoadRings Rings { get; init; } = new();

    public ParticleVeil[] AddTo(SceneObject target) => [.. Layers.Select(layer => target.Add(layer.ToVeil()))];
}

/// <summary>Where drops hit the road.</summary>
public sealed record RoadRings
{
    /// <summary>Pictures a second, of the eight that a ring has.</summary>
    [From(0)]
    public float Speed { get; init; } = 10;
}

/// <summary>Many of a kind. The same of them are in the air at every speed, and more of them pass by.</summary>
public sealed record AirLayer : IJsonOnDeserialized
{
    public AirKind Kind { get; init; }

    /// <summary>In the whole box, on the higher tiers of quality. The lower ones have fewer.</summary>
    [From(0, to: 5000)]
    public int Count { get; init; } = 200;

    /// <summary>Of the box around the camera that is filled, in metres.</summary>
    public Vector3 Box { get; init; } = new(14, 7, 20);

    /// <summary>Middle of the box from the camera: up, and ahead.</summary>
    public Vector2 Offset { get; init; } = new(-1.4f, 9);

    /// <summary>Metres a second: to the right of the course, up, and along it.</summary>
    public Vector3 Velocity { get; init; }

    /// <summary>0 is an even wind; up to 1 it rests between gusts, and the air is emptier then.</summary>
    public float Gusts { get; init; }

    /// <summary>Radius of the circles that each flies on its way, in metres.</summary>
    public float Sway { get; init; }

    /// <summary>Times a second that each lights up and goes out.</summary>
    public float Blinking { get; init; }

    /// <summary>In metres.</summary>
    public FloatRange Size { get; init; } = 0.1f;

    /// <summary>Turned in a second. Butterflies beat their wings once a turn.</summary>
    public FloatRange SpinDegrees { get; init; }

    /// <summary>Seconds of its way that a flake is drawn out over.</summary>
    public float Stretch { get; init; } = 0.01f;

    /// <summary>Each has one of them, or one between two neighbours.</summary>
    public IReadOnlyList<Color> Colors { get; init; } = [Color.White];

    public ParticleVeil ToVeil() => new()
    {
        Material = Kind switch
        {
            AirKind.Flake => EffectMaterials.SoftDots(),
            AirKind.Spark => EffectMaterials.Glow(),
            AirKind.Butterfly => EffectMaterials.Flat().SetKeyword("PAINTED"),
            _ => EffectMaterials.Flat(),
        },
        Mesh = Kind switch
        {
            AirKind.Leaf => ParticleMeshes.Leaf,
            AirKind.Petal => ParticleMeshes.Petal,
            AirKind.Butterfly => ParticleMeshes.Butterfly,
            _ => ParticleMeshes.Quad,
        },
        Facing = Kind switch
        {
            AirKind.Leaf or AirKind.Petal => ParticleFacing.Tumbling,
            AirKind.Butterfly => ParticleFacing.Winged,
            _ => ParticleFacing.Stretched,
        },
        Count = Count,
        Size = Box,
        Offset = Offset,
        Velocity = Velocity,
        Gusts = Gusts,
        Sway = Sway,
        Blinking = Blinking,
        ParticleSize = Size,
        SpinDegrees = SpinDegrees,
        Stretch = Stretch,
        Colors = new ColorGradient([.. Colors.Select((color, i) => (i / MathF.Max(1, Colors.Count - 1), color))]),
    };

    void IJsonOnDeserialized.OnDeserialized()
    {
        if (Colors.Count == 0)
            throw new JsonException("It needs a colour.");
    }
}
