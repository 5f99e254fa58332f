using Engine.Content;
using Engine.Motion;

namespace Kestrun.Whirlix.Fx;

/// <summary>How the curtains of the record and of the finish open for whoever goes through: a hole grows until nothing is left.</summary>
[SettingsFile("WhirlixSettings/CurtainWipe")]
public sealed record CurtainWipeSettings
{
    [From(0)]
    public float DurationSeconds { get; init; } = 1.2f;

    public Ease Ease { get; init; } = Ease.OutCubic;

    /// <summary>Of the hole when it appears.</summary>
    [From(0)]
    public float FirstRadiusMeters { get; init; }

    /// <summary>How far the hole grows beyond the farthest corner, so that its soft edge and the rings around it leave too.</summary>
    [From(0)]
    public float RadiusPaddingMeters { get; init; } = 16;
}
