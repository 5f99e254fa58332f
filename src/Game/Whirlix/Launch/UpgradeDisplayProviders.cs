using Engine.Localization;

namespace Kestrun.Whirlix;

/// <summary>What a launcher at some level gives. All is 0 without a level to play.</summary>
/// <param name="EffectiveLaunchPower">With all upgrades.</param>
/// <param name="NextEffectiveLaunchPower">After one more upgrade of the launcher, if there is one.</param>
/// <param name="LaunchSpeedMps">Of a full pull, before that.</param>
/// <param name="HasStats">There is a level to play.</param>
public readonly record struct WhirlixLaunchDisplayData(
    float BaseLaunchPower, float EffectiveLaunchPower, float NextEffectiveLaunchPower, float LaunchSpeedMps, bool HasStats);

/// <summary>What a whirlix at some level can do, likewise.</summary>
public readonly record struct WhirlixSpinDisplayData(float MaxSpeedKmh, float LinearDampingBonus, bool HasStats)
{
    /// <summary>Drag is a small fraction. Players read it in thousandths, a short number that falls with each upgrade.</summary>
    private const float DragShown = 1000;

    /// <summary>What players read.</summary>
    public int Drag => (int)MathF.Round(LinearDampingBonus * DragShown, MidpointRounding.AwayFromZero);
}

/// <summary>What a launcher upgrade means in numbers, for its button.</summary>
public interface IWhirlixLaunchDisplayProvider
{
    WhirlixLaunchDisplayData GetLaunchDisplayData(int launcherLevel);

    /// <summary>The power of a launch and, in a second line, the speed that it gives.</summary>
    string FormatLaunchPowerWithSpeed(WhirlixLaunchDisplayData launch);

    string FormatLaunchPower(WhirlixLaunchDisplayData launch);
}

/// <summary>What a whirlix upgrade means in numbers, for its button.</summary>
public interface IWhirlixSpinDisplayProvider
{
    WhirlixSpinDisplayData GetSpinDisplayData(int whirlixLevel);

    /// <summary>The top speed and the drag.</summary>
    string FormatSpinStats(WhirlixSpinDisplayData spin);

    /// <summary>The same, saying that the speed is the highest.</summary>
    string FormatSpinStatsCapped(WhirlixSpinDisplayData spin);
}

public sealed class WhirlixLaunchDisplayProvider(ILaunchPowerEvaluator power, IWhirlixStatsProvider stats, SpeedUnit unit)
    : IWhirlixLaunchDisplayProvider
{
    public WhirlixLaunchDisplayData GetLaunchDisplayData(int launcherLevel)
    {
        if (stats.GetCurrentStats() is not { } level)
            return default;

        var whirlixLevel = stats.GetCurrentUpgradeLevel(WhirlixUpgradeChannel.Spinner);
        launcherLevel = level.ClampUpgradeLevel(launcherLevel);
        var now = power.Evaluate(launcherLevel, whirlixLevel, level);
        var next = power.Evaluate(level.ClampUpgradeLevel(launcherLevel + 1), whirlixLevel, level);
        return new WhirlixLaunchDisplayData(now.Base, now.Total, next.Total, now.LaunchSpeed, HasStats: true);
    }

    public string FormatLaunchPowerWithSpeed(WhirlixLaunchDisplayData launch) => launch.HasStats
        ? $"{FormatLaunchPower(launch)}\n{unit.Format(Speed.ToKmh(launch.LaunchSpeedMps))}"
        : FormatLaunchPower(launch);

    public string FormatLaunchPower(WhirlixLaunchDisplayData launch) => $"{launch.EffectiveLaunchPower:0.#}";
}

public sealed class WhirlixSpinDisplayProvider(IWhirlixStatsProvider stats, Texts texts, SpeedUnit unit)
    : IWhirlixSpinDisplayProvider
{
    public WhirlixSpinDisplayData GetSpinDisplayData(int whirlixLevel) => stats.GetCurrentStats() is { } level
        ? new WhirlixSpinDisplayData(level.GetMaxSpeedKmh(whirlixLevel), level.GetLinearDampingBonus(whirlixLevel), HasStats: true)
        : default;

    public string FormatSpinStats(WhirlixSpinDisplayData spin) => spin.HasStats ? Format("Generic/Damp", spin) : texts.Get("Generic/Spinner");

    public string FormatSpinStatsCapped(WhirlixSpinDisplayData spin) => spin.HasStats ? Format("Generic/DampCap", spin) : "—";

    private string Format(string term, WhirlixSpinDisplayData spin) =>
        texts.Get(term, ("Speed", unit.Format(spin.MaxSpeedKmh)), ("Drag", spin.Drag.ToString(CultureInfo.CurrentCulture)));
}
