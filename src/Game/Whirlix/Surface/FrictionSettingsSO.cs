using Engine.Content;

namespace Kestrun.Whirlix.Surface;

/// <summary>How much plain road brakes a whirlix. Together with the launch power it decides how far runs go.</summary>
[SettingsFile("WhirlixSettings/FrictionSettings")]
public sealed record FrictionSettingsSO
{
    private const float Usual = 0.4f;

    /// <summary>Dynamic friction by the whirlix's upgrade level, from 1; beyond the last level it stays.</summary>
    public IReadOnlyList<float> ByLevel { get; init; } = [Usual];

    public float FrictionAt(int whirlixLevel) => ByLevel.Count == 0 ? Usual : ByLevel[Math.Clamp(whirlixLevel - 1, 0, ByLevel.Count - 1)];
}
