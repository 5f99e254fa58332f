using Engine.Content;

namespace Game.World.Courses;

/// <summary>The colours of a landscape, as "RRGGBB". Two tones of a ground alternate so that it is never one flat colour.</summary>
[SettingsFile("Palettes/*")]
public sealed record CoursePalette
{
    public string Ground { get; init; } = "57B836";

    public string Ground2 { get; init; } = "7ACB3C";

    /// <summary>The land far from the road fades into these.</summary>
    public string Hill { get; init; } = "7CCB5B";

    public string Hill2 { get; init; } = "55B07A";

    public string Road { get; init; } = "747DA6";

    public string RoadEdge { get; init; } = "F6F3EA";

    public string Dash { get; init; } = "FFF3C4";

    public string KerbA { get; init; } = "FFF8EA";

    public string KerbB { get; init; } = "35AEF5";

    /// <summary>How much the shadows of clouds darken the land.</summary>
    public float CloudShade { get; init; } = 0.24f;

    /// <summary>The base surface is soft and blows over the road's edge.</summary>
    public bool Drifts { get; init; }

    public string Sand { get; init; } = "F4BE6E";

    public string Sand2 { get; init; } = "FFD892";

    public string Rock { get; init; } = "A89A8C";

    public string Rock2 { get; init; } = "C4B49E";

    public string Snow { get; init; } = "E4EEFF";

    public string Snow2 { get; init; } = "FFFFFF";

    public string Ice { get; init; } = "9FD4F5";

    public string Ice2 { get; init; } = "CDEBFC";
}
