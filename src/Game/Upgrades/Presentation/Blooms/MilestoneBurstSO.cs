using Engine.Content;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>The burst of light in which players get a new part: a flash, streaks that run outwards in its plane, tumbling leaves.</summary>
[SettingsFile("WhirlixSettings/*_MilestoneBurst")]
public sealed record MilestoneBurstSO
{
    /// <summary>
    /// Where it bursts, seen from the middle of the part. Parts that come in pairs have one burst each; those of the launcher then grow
    /// at its sides.
    /// </summary>
    public IReadOnlyList<Vector3> Places { get; init; } = [Vector3.Zero];

    /// <summary>The edge of the flash.</summary>
    public Color FlashColor { get; init; } = Color.FromHex("FFA51F");

    /// <summary>In metres.</summary>
    public float FlashSize { get; init; } = 2.7f;

    /// <summary>Each streak has one of them.</summary>
    public IReadOnlyList<Color> StreakColors { get; init; } = [Color.White, Color.White, Color.FromHex("FFC21F")];

    public int Streaks { get; init; } = 36;

    /// <summary>Each leaf has one of them.</summary>
    public IReadOnlyList<Color> LeafColors { get; init; } =
        [Color.FromHex("FFD21F"), Color.FromHex("FFF6E2"), Color.FromHex("2FE0FF"), Color.FromHex("FF2D46")];

    public int Leaves { get; init; } = 22;
}
