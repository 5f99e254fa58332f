using Engine.Content;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>The burst of light in which players get a new part: a glow, streaks that run outwards in its plane, tumbling leaves.</summary>
[SettingsFile("WhirlixSettings/*_MilestoneBurst")]
public sealed record MilestoneBurstSO
{
    public Color GlowColor { get; init; } = Color.FromHex("FFE2A0");

    /// <summary>In metres.</summary>
    public float GlowSize { get; init; } = 1.9f;

    public Color StreakColor { get; init; } = Color.White;

    public int Streaks { get; init; } = 36;

    /// <summary>Each leaf has one of them.</summary>
    public IReadOnlyList<Color> LeafColors { get; init; } =
        [Color.FromHex("FFD21F"), Color.FromHex("FFF6E2"), Color.FromHex("2FE0FF"), Color.FromHex("FF2D46")];

    public int Leaves { get; init; } = 22;
}
